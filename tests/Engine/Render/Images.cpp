/*
 * Takes images through PNG and JPEG, files, cropping and resizing, and compares pixels with a
 * small sample picture. Damaged or cut data must give an empty result instead of an image, with
 * some leeway for JPEG.
 */
#include "Engine/Device/Folders.h"
#include "Engine/Render/Image.h"
#include <gtest/gtest.h>

using namespace Engine;

namespace {

// Red follows x and green follows y, so a swapped or shifted pixel shows. The largest values, 39 *
// 6 = 234 and 29 * 8 = 232, still fit a byte.
Image Sample() {
    Image image(40, 30);
    for (int y = 0; y < 30; ++y) {
        for (int x = 0; x < 40; ++x)
            image.At(x, y) = {static_cast<std::uint8_t>(x * 6), static_cast<std::uint8_t>(y * 8), 100,
                static_cast<std::uint8_t>(255 - y)};
    }
    return image;
}

}

TEST(Images, PngKeepsEveryPixel) {
    const Image image = Sample();
    const auto read = Image::Decode(image.ToPng());
    ASSERT_TRUE(read);
    EXPECT_EQ(read->Width(), 40);
    EXPECT_TRUE(std::ranges::equal(read->Pixels(), image.Pixels()));
}

TEST(Images, JpegComesClose) {
    const Image image = Sample();
    const auto read = Image::Decode(image.ToJpeg(95));
    ASSERT_TRUE(read);
    for (int i = 0; i < 30; ++i) {
        // JPEG loses detail, hence the tolerance, and has no alpha, so that comes back as 255.
        EXPECT_NEAR(read->At(i, i).r, image.At(i, i).r, 12);
        EXPECT_NEAR(read->At(i, i).g, image.At(i, i).g, 12);
        EXPECT_EQ(read->At(i, i).a, 255);
    }
}

TEST(Images, FilesChooseTheirFormByName) {
    const Folders::Temporary folder;
    for (const char* name : {"picture.png", "picture.jpg"}) {
        ASSERT_TRUE(Sample().Save(folder.Path() / name));
        EXPECT_TRUE(Image::Load(folder.Path() / name));
    }
    // Saving doesn't create folders that aren't there.
    EXPECT_FALSE(Sample().Save(folder.Path() / "no folder" / "picture.png"));
    EXPECT_FALSE(Image::Load(folder.Path() / "nothing.png"));
}

TEST(Images, DamagedDataIsRefused) {
    const auto png = Sample().ToPng(), jpeg = Sample().ToJpeg();
    EXPECT_FALSE(Image::Decode({}));
    EXPECT_FALSE(Image::Decode(std::vector<std::uint8_t>(1000, 'x')));
    for (std::size_t length = 0; length < png.size() / 2; length += 7)
        EXPECT_FALSE(Image::Decode(std::span(png).first(length)));
    // Nothing is expected of the result; the loop only shows that decoding returns for each
    // length.
    for (std::size_t length = 0; length < jpeg.size(); length += 7)
        Image::Decode(std::span(jpeg).first(length)); // half a picture is allowed
    auto huge = png;
    // A PNG has 8 bytes of signature, then 4 of length and 4 of kind, so the sizes start at byte
    // 16. Each becomes 0x10101010, about 269 million pixels.
    for (int i = 16; i < 24; ++i)
        huge[i] = 0x10; // width and height in the header
    EXPECT_FALSE(Image::Decode(huge));
}

TEST(Images, CropMayReachOutside) {
    const Image image = Sample();
    // Pixel (x, y) of the part is (x - 2, y + 28) of the image, so columns 0 and 1 and rows from 2
    // on lie outside and turn transparent.
    const Image part = image.Crop(-2, 28, 10, 5);
    EXPECT_EQ(part.At(1, 0), Pixel(0, 0, 0, 0));
    EXPECT_EQ(part.At(2, 0), image.At(0, 28));
    EXPECT_EQ(part.At(9, 1), image.At(7, 29));
    EXPECT_EQ(part.At(5, 2), Pixel(0, 0, 0, 0));
}

TEST(Images, SmallerPicturesMixWithoutDarkEdges) {
    Image image(64, 64, {0, 0, 0, 0});
    for (int y = 0; y < 64; ++y) {
        for (int x = 0; x < 32; ++x)
            image.At(x, y) = {255, 200, 0, 255};
    }
    const Image small = image.Resized(9, 9);
    // Pixel 4 of 9 covers x 28.4 to 35.6 and so straddles the edge at 32. Alpha is halved, but red
    // must stay full: transparent black may not darken it.
    EXPECT_NEAR(small.At(4, 4).r, 255, 3);
    EXPECT_NEAR(small.At(4, 4).a, 128, 20);
}
