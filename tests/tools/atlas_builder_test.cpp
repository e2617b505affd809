// Runs the built tool, whose path is in the environment variable ATLAS_BUILDER.

#include <gtest/gtest.h>
#include <png.h>
#include <sys/wait.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <string>
#include <vector>

namespace fs = std::filesystem;

namespace {

// Each test works under its own root, named after the process id and removed before and after it.
// Draw fills art, Run builds art into out, and Read and Pixel look at the results. The cache lies
// under the same root, so a second Run in one test meets what the first one left.
class AtlasBuilder : public testing::Test {
 protected:
  void SetUp() override {
    // A fatal failure here keeps the test body from running, and Run would otherwise build a
    // string from a null pointer.
    ASSERT_NE(std::getenv("ATLAS_BUILDER"), nullptr) << "ATLAS_BUILDER must name the tool";
    fs::remove_all(_root);
    fs::create_directories(_root);
  }
  void TearDown() override { fs::remove_all(_root); }

  // The path is relative to art. Its folder names the atlas, so a/red.svg ends up in out/a.atlas
  // as the sprite art/a/red. The stream is a temporary that closes at the end of the statement, so
  // the file is complete before Run.
  void Draw(const std::string& path, const std::string& attributes, const std::string& shapes) {
    fs::create_directories((_root / "art" / path).parent_path());
    std::ofstream(_root / "art" / path)
        << "<svg xmlns='http://www.w3.org/2000/svg' " << attributes << ">" << shapes << "</svg>";
  }

  int Run() {
    const std::string root = _root.string();
    const std::string command = std::string(std::getenv("ATLAS_BUILDER")) + " " + root + "/art " +
                                root + "/out --cache " + root + "/cache 2> " + root + "/errors";
    // std::system returns a wait status, not the exit code, so an exit with 1 has to be unpacked
    // before a test can compare it with 1.
    return WEXITSTATUS(std::system(command.c_str()));
  }

  // A file that doesn't exist reads as an empty text, so a comparison fails instead of the helper.
  std::string Read(const std::string& file) {
    std::ostringstream text;
    text << std::ifstream(_root / file).rdbuf();
    return text.str();
  }

  // Red, green, blue and alpha of one pixel, as 0xrrggbbaa.
  uint32_t Pixel(const std::string& file, int x, int y) {
    png_image png = {};
    png.version = PNG_IMAGE_VERSION;
    EXPECT_TRUE(png_image_begin_read_from_file(&png, (_root / file).c_str()));
    // The format may be set only after the header has been read, as reading the header fills it
    // in. libpng then converts whatever the page stores to four bytes per pixel.
    png.format = PNG_FORMAT_RGBA;
    std::vector<uint8_t> pixels(PNG_IMAGE_SIZE(png));
    EXPECT_TRUE(png_image_finish_read(&png, nullptr, pixels.data(), 0, nullptr));
    const uint8_t* at = &pixels[(size_t(y) * png.width + x) * 4];
    return uint32_t(at[0]) << 24 | uint32_t(at[1]) << 16 | uint32_t(at[2]) << 8 | at[3];
  }

  const fs::path _root =
      fs::temp_directory_path() / ("atlas_builder_test" + std::to_string(getpid()));
};

const std::string kRed = "<rect x='20' y='10' width='30' height='20' fill='#f00'/>";

TEST_F(AtlasBuilder, TrimsPicturesAndKeepsTheirPlaces) {
  Draw("a/red.svg", "width='100' height='50' data-scale='2' data-pivot='0.5 0'", kRed);
  Draw("a/panel.svg", "width='60' height='40' data-scale='1' data-border='8 9 10 11'", kRed);
  ASSERT_EQ(Run(), 0) << Read("errors");
  // The red rectangle is 30 x 20 at (20, 10). At scale 2 that is 60 x 40 pixels, and one empty
  // pixel on each side makes 62 x 42, starting at 20 - 0.5 = 19.5. The panel has a border and
  // stays whole at 60 x 40. The next picture starts at 2 + 62 + 4 = 68, and the page is 68 + 60 +
  // 2 = 130 wide.
  EXPECT_EQ(Read("out/a.atlas"),
            "page a_0.png 130 46\n"
            "sprite art/a/panel 0 68 2 60 40  1 0 0 60 40 0.5 0.5 8 9 10 11\n"
            "sprite art/a/red 0 2 2 62 42  2 19.5 9.5 100 50 0.5 0 0 0 0 0\n");
  EXPECT_EQ(Pixel("out/a_0.png", 3, 3), 0xff0000ff);
  // The picture starts at (2, 2) with its empty margin. Smooth scaling mixes neighbouring pixels,
  // so a black margin would darken the edge even with an alpha of 0.
  EXPECT_EQ(Pixel("out/a_0.png", 2, 2), 0xff000000) << "an empty neighbour must have its colour";
}

TEST_F(AtlasBuilder, GivesALargePictureItsOwnPage) {
  // The circle touches all four sides, so trimming takes nothing away and each page is the picture
  // plus 2 pixels on each side: 404 and 44.
  const std::string ball = "<circle cx='50%' cy='50%' r='50%' fill='#f00'/>";
  Draw("a/portrait.svg", "width='400' height='400' data-scale='1'", ball);
  Draw("a/icon.svg", "width='40' height='40' data-scale='1'", ball);
  ASSERT_EQ(Run(), 0) << Read("errors");
  EXPECT_TRUE(Read("out/a.atlas").starts_with("page a_0.png 404 404\npage a_1.png 44 44\n"))
      << Read("out/a.atlas");
}

TEST_F(AtlasBuilder, RepeatsTheEdgesOfTiles) {
  // A grid of 10 cuts the 20 x 10 sheet into two tiles, which are numbered from data-first:
  // sheet_7 and sheet_8.
  Draw("a/sheet.svg", "width='20' height='10' data-grid='10' data-first='7' data-scale='1'",
       "<rect width='10' height='10' fill='#f00'/><rect x='10' width='10' height='10' "
       "fill='#00f'/>");
  ASSERT_EQ(Run(), 0) << Read("errors");
  EXPECT_NE(Read("out/a.atlas").find("sprite art/a/sheet_7 0 2 2 10 10  1 0 0 10 10 "),
            std::string::npos);
  EXPECT_NE(Read("out/a.atlas").find("sprite art/a/sheet_8 0 16 2 10 10  1 0 0 10 10 "),
            std::string::npos);
  // The first tile covers 2 to 11 and repeats its edge in 12 and 13. The second starts at 16 and
  // repeats its edge in 14 and 15. Both pixels also lie two rows outside their tiles, so the
  // corners are checked too.
  EXPECT_EQ(Pixel("out/a_0.png", 13, 13), 0xff0000ff);
  EXPECT_EQ(Pixel("out/a_0.png", 14, 0), 0x0000ffff);
}

TEST_F(AtlasBuilder, NamesBrokenFilesAndBuildsTheRest) {
  Draw("a/good.svg", "width='100' height='50'", kRed);
  Draw("a/broken.svg", "width='100' height='50'", "<rect");
  // The fields of an atlas line are separated by spaces, so a name with a space can't be written
  // there.
  Draw("a/two words.svg", "width='100' height='50'", kRed);
  Draw("a/sizeless.svg", "", kRed);
  // The second run finds the cache of the first and must still name the broken files and fail.
  for (int run = 0; run < 2; ++run) {
    EXPECT_EQ(Run(), 1);
    for (const char* name : {"broken.svg: ", "two words.svg: ", "sizeless.svg: "}) {
      EXPECT_NE(Read("errors").find(name), std::string::npos) << name;
    }
    EXPECT_NE(Read("out/a.atlas").find("art/a/good "), std::string::npos);
  }
}

TEST_F(AtlasBuilder, RewritesOnlyWhatChanged) {
  Draw("a/one.svg", "width='100' height='50'", kRed);
  Draw("b/one.svg", "width='100' height='50'", kRed);
  Draw("c/one.svg", "width='100' height='50'", kRed);
  ASSERT_EQ(Run(), 0) << Read("errors");
  // An hour is far more than the resolution of file times, so a page written again can't end up
  // with the same time by chance.
  const auto old = fs::file_time_type::clock::now() - std::chrono::hours(1);
  for (const char* page : {"a_0.png", "b_0.png"}) fs::last_write_time(_root / "out" / page, old);

  // A picture without any shapes still gets its sprite line, and it changes the atlas of b alone.
  Draw("b/two.svg", "width='10' height='10'", "");
  fs::remove_all(_root / "art/c");
  ASSERT_EQ(Run(), 0) << Read("errors");
  EXPECT_EQ(fs::last_write_time(_root / "out/a_0.png"), old);
  EXPECT_NE(fs::last_write_time(_root / "out/b_0.png"), old);
  EXPECT_NE(Read("out/b.atlas").find("art/b/two "), std::string::npos);
  // The outputs of a folder that has gone must go with it.
  EXPECT_FALSE(fs::exists(_root / "out/c.atlas") || fs::exists(_root / "out/c_0.png"));
}

}  // namespace
