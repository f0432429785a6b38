#include "Engine/Audio/AudioClip.h"
#include "Engine/Device/Folders.h"
#include "PackedContent.h"
#include "Rules/Data/Import/Audio.h"
#include <gtest/gtest.h>
#include <set>

using namespace VRN2;

TEST(SoundContent, EveryNameHasItsFileAndEveryFileAName) {
    std::set<std::string> used;
    for (const Audio* row : PackedContent().GetMetadataCollectionArray<Audio>(EMetadataType::Audio)) {
        SCOPED_TRACE(row->Name);
        if (!used.insert(row->File).second) continue;
        const auto clip = Engine::AudioClip::Load(row->File);
        ASSERT_TRUE(clip);
        // Short ones may stand in a list that waits for their end; music must have something to tell.
        if (row->Type == Audio::EType::Music)
            EXPECT_GT(clip->Length(), 45);
        else
            EXPECT_LT(clip->Length(), 30);
    }
    std::set<std::string> files;
    for (const auto& file : Engine::ListFiles(Engine::Folders::Content() / "sounds"))
        files.insert(file.stem().string());
    EXPECT_EQ(files, used);
}
