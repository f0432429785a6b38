/*
 * Checks the path, file and folder helpers on a temporary folder, and the framing that pads data
 * to whole blocks. A frame is a header, the data's length and the data, filled up with zeros;
 * DeBlock undoes it and returns anything else unchanged. The header is shared state.
 */
#include "LogCapture.h"
#include "TVK/FileSystem/FileDataPadding.h"
#include "TemporaryData.h"
#include <gtest/gtest.h>

using namespace TVK::FileSystem;

TEST(FileSystem, CombinesPaths) {
    EXPECT_EQ(Path::Combine("a\\b", "c"), "a/b/c");
    EXPECT_EQ(Path::Combine("a/", "b", "c.txt"), "a/b/c.txt");
    // An absolute part discards what comes before it.
    EXPECT_EQ(Path::Combine("a", "/abs"), "/abs");
    EXPECT_EQ(Path::Combine("a\\b"), "a/b");
}

TEST(FileSystem, FilesAndFolders) {
    const TemporaryData data;
    const LogCapture log;
    const std::string folder = data.Path("one/two");
    Directory::CreateDirectory(folder);
    // Creating a folder that exists is no error.
    Directory::CreateDirectory(folder);
    const std::string file = Path::Combine(folder, "a.txt");
    File::WriteAllText(file, "Zoë");
    File::AppendAllText(file, "!");
    EXPECT_EQ(File::ReadAllText(file), "Zoë!");
    File::WriteAllBytes(file, "\xFF\xFEZ\0\xEB\0");
    // The length is given because the bytes contain zeros, where a plain literal would end. The
    // first two mark UTF-16 in little-endian order, and ReadAllText converts it.
    File::WriteAllBytes(file, std::string_view("\xFF\xFEZ\0\xEB\0", 6));
    EXPECT_EQ(File::ReadAllText(file), "Zë");

    const std::string copy = Path::Combine(folder, "b.txt");
    File::Copy(file, copy);
    EXPECT_ANY_THROW(File::Copy(file, copy));
    EXPECT_ANY_THROW(File::Move(file, copy));
    EXPECT_EQ(Directory::GetFiles(folder), (std::vector{file, copy}));
    EXPECT_EQ(Directory::GetDirectories(data.Path("one")), std::vector{folder});
    File::Delete(copy);
    // Deleting a file that is already gone is no error either.
    File::Delete(copy);
    File::Move(file, copy);
    EXPECT_FALSE(File::Exists(file));
    EXPECT_FALSE(File::Exists(folder));
    EXPECT_ANY_THROW(File::ReadAllBytes(file));
    // A folder with content is only deleted when the second argument is true.
    EXPECT_ANY_THROW(Directory::Delete(folder));
    Directory::Delete(folder, true);
    EXPECT_FALSE(Directory::Exists(folder));
}

TEST(FileDataPadding, FramesDataInWholeBlocks) {
    using namespace FileDataPadding;
    const std::string ten = "0123456789";
    const std::string frame = Block(ten, 16);
    // Four header bytes, eight for the length (10, lowest byte first) and ten of data make 22, so
    // ten zeros fill two blocks of 16.
    EXPECT_EQ(frame, std::string("TFBS\x0A\0\0\0\0\0\0\0", 12) + ten + std::string(10, '\0'));
    EXPECT_EQ(Block("", 16, 4).size(), 64u);
    EXPECT_EQ(Block(std::string(16, 'x'), 32).size(), 64u); // one block more even where it would just fit
    EXPECT_EQ(DeBlock(frame), ten);
    EXPECT_EQ(DeBlock(Block("", 16)), "");
    for (const std::string& unframed :
        {std::string("TFBS, but short"), std::string("another header, and more")})
        EXPECT_EQ(DeBlock(unframed), unframed);
    std::string damaged = frame;
    // Byte 11 is the highest of the length, which no longer fits the data.
    damaged[11] = '\xFF';
    EXPECT_EQ(DeBlock(damaged), damaged);

    SetHeader("HEADER");
    EXPECT_EQ(Reserved(), 20);
    // A block of 7 is smaller than the reserved 20 bytes, so the header itself spans several.
    EXPECT_EQ(DeBlock(Block(ten, 7)), ten);
    SetHeader("TFBS");
}
