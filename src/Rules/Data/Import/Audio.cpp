/*
 * Tells the type system how a sound record is stored and filled from its content table.
 */
#include "Rules/Data/Import/Audio.h"
#include "Rules/Data/AudioFiles.h"
#include "Rules/Data/Import/Columns.h"

namespace VRN2 {

void Audio::Describe(Engine::TypeBuilder<Audio>& type) {
    type.Namespace("VRN2.Data.Import").Base<Metadata>();
    // Name identifies the row and also carries the list of AudioFiles as constants.
    type.WrittenField(
        "Name", &Audio::Name, Columns::Name(), TVK::CreateConstantsAttribute("AudioFiles", AudioFiles.All()));
    // The clip is kept as the text of its path, which is why File can be a plain string.
    type.WrittenField("File", &Audio::File, Columns::Sound());
    type.WrittenField("Type", &Audio::Type, Columns::Simple());
    type.WrittenField("VolumeScale", &Audio::VolumeScale, Columns::Simple());
    type.WrittenField("Channels", &Audio::Channels, Columns::Simple());
    type.WrittenField("Mutes", &Audio::Mutes, Columns::Simple());
    type.WrittenField("ExcludeOnPlatforms", &Audio::ExcludeOnPlatforms, Columns::Simple());
}

}
