#include <turbojpeg.h>

#include "WorldTest.h"
#include "engine/assets/Bundle.h"
#include "engine/drawing/Picture.h"
#include "engine/drawing/View.h"
#include "engine/sprites/DrawnPictures.h"
#include "engine/sprites/Sprite.h"

namespace {

using namespace std::string_literals;

// A part of a PNG: its name, and what it says.
std::string PngPart(const std::string& part) {
  const auto bytes = [](std::uint32_t number) {
    std::string text;
    for (const int shift : {24, 16, 8, 0}) text += static_cast<char>(number >> shift);
    return text;
  };
  std::uint32_t sum = ~0u;
  for (const char byte : part) {
    sum ^= static_cast<unsigned char>(byte);
    for (int bit = 0; bit < 8; ++bit) sum = sum >> 1 ^ (sum & 1 ? 0xEDB88320 : 0);
  }
  return bytes(static_cast<std::uint32_t>(part.size() - 4)) + part + bytes(~sum);
}

// The beginning of a PNG that claims a size.
std::string PngHead(std::string width, std::string height, const std::string& before = "") {
  return "\x89PNG\r\n\x1a\n" + before + PngPart("IHDR" + width + height + "\x08\x06\0\0\0"s) + "\0\0\0\x20IDAT"s;
}

// A red photograph, which may claim another size.
std::string Jpeg(glm::ivec2 size, glm::ivec2 claimed = {}) {
  std::vector<Pixel> pixels(static_cast<size_t>(size.x) * size.y, Pixel(255, 0, 0, 255));
  const tjhandle writer = tjInitCompress();
  unsigned char* bytes = nullptr;
  unsigned long count = 0;
  tjCompress2(writer, reinterpret_cast<unsigned char*>(pixels.data()), size.x, 0, size.y, TJPF_RGBA, &bytes, &count,
              TJSAMP_444, 90, 0);
  std::string file(reinterpret_cast<char*>(bytes), count);
  tjFree(bytes);
  tjDestroy(writer);
  if (claimed == glm::ivec2()) return file;
  const size_t frame = file.find("\xFF\xC0");
  for (const auto& [at, side] : {std::pair(frame + 5, claimed.y), std::pair(frame + 7, claimed.x)}) {
    file[at] = static_cast<char>(side >> 8);
    file[at + 1] = static_cast<char>(side);
  }
  return file;
}

// The same photograph, whose pixels are gone over so many times more.
std::string Rescanned(std::string jpeg, int times) {
  const size_t end = jpeg.size() - 2, scan = jpeg.rfind("\xFF\xDA");
  for (const std::string again = jpeg.substr(scan, end - scan); times > 0; --times) jpeg.insert(end, again);
  return jpeg;
}

class SpriteTest : public WorldTest {
 protected:
  SpriteTest() {
    DrawnPictures::folder.clear();  // what was drawn before a change doesn't show what that has done
    Screen::Set({100, 100});
    stage.AddChild("Camera").Add<Camera>();
  }
  Pixel Middle() { return Picture::OfScreen().At({50, 50}); }

  SpriteRenderer& shown = stage.AddChild("Shown").Add<SpriteRenderer>();
};

}  // namespace

TEST_F(SpriteTest, ReadsItsSizeAndRefusesWhatCannotBe) {
  const struct {
    std::string file;
    glm::vec2 size;  // 0 when it is refused
  } cases[] = {
      {R"(<svg width="60" height="40.5px"></svg>)", {60, 40.5f}},
      {R"(<?xml version="1.0"?><!-- a coin --><svg viewBox="0 0 32,16" xmlns="http://www.w3.org/2000/svg"/>)",
       {32, 16}},
      {R"(<svg width="100%" height="100%" viewBox="0 0 8 9"></svg>)", {8, 9}},
      {PngHead("\0\0\1\0"s, "\0\0\0\x10"s), {256, 16}},
      {Jpeg({32, 16}), {32, 16}},
      {Jpeg({32, 16}, {23000, 23000}), {}},
      {Rescanned(Jpeg({32, 16}), 10), {32, 16}},
      {Rescanned(Jpeg({32, 16}), 100), {}},
      {"", {}},
      {"no picture", {}},
      {"<svg width=\"5\"", {}},
      {R"(<svg width="-5" height="5"></svg>)", {}},
      {R"(<svg width="1e9" height="5"></svg>)", {}},
      {PngHead("\xFF\xFF\xFF\xFF"s, "\xFF\xFF\xFF\xFF"s), {}},
      {PngHead("\0\1\0\0"s, "\0\0\0\1"s), {}},
      {PngHead("\0\0\x20\0"s, "\0\0\x20\0"s), {}},
      {"\x89PNG", {}},
      {"\xFF\xD8\xFF\xE0\xFF\xFF"s, {}},
      {"\xFF\xD8\0\0"s, {}},
      {"P6\n# <svg width=\"10\" height=\"10\">\n1 1 255\nred", {}},
  };
  for (const auto& c : cases) {
    glm::vec2 size{};
    try {
      size = Sprite(c.file).Size();
    } catch (const std::exception&) {
    }
    EXPECT_EQ(size, c.size) << c.file;
  }
}

// Another player's portrait may be made to look like a small one: what comes first in it only looks like its size.
TEST_F(SpriteTest, KnowsHowLargeAPictureIsThatLies) {
  const auto disguised = [](const std::string& photograph) {
    return "\xFF\xD8\xFF\xFF\1\xFF\xFE\2\x58"s + std::string(506, ' ') + "\xFF\xC0\0\x0b\x08\0\x40\0\x40\1"s +
           std::string(82, ' ') + photograph.substr(2);
  };
  const std::string note = PngPart("noTe\0\0\0\x40\0\0\0\x40"s);
  EXPECT_THROW(Sprite(disguised(Jpeg({16, 16}, {23000, 23000}))), std::exception);
  EXPECT_THROW(Sprite(PngHead("\0\0\x60\0"s, "\0\0\x60\0"s, note)), std::exception);
  EXPECT_EQ(Sprite(PngHead("\0\0\4\0"s, "\0\0\0\1"s, note)).Size(), glm::vec2(1024, 1));
  Sprite flat(disguised(Jpeg({1000, 1})));
  EXPECT_EQ(flat.Size(), glm::vec2(1000, 1));
  const Patch& patch = flat.PatchFor({64, 64});
  const glm::vec2 pixels = patch.area.Size() * glm::vec2(patch.texture->Size());
  EXPECT_EQ(glm::round(glm::abs(pixels)), glm::vec2(1000, 1));
}

TEST_F(SpriteTest, DrawsWhateverNumbersAnSvgHas) {
  const char* const shapes[] = {
      R"-(<linearGradient id="g" gradientTransform="scale(1e12) scale(1e12) scale(1e12) scale(1e12)">
         <stop stop-color="#f00"/><stop offset="1"/></linearGradient><rect width="9" height="9" fill="url(#g)"/>)-",
      R"-(<radialGradient id="g"><stop stop-color="#f00"/><stop offset="1"/></radialGradient>
         <path d="M0 0L60 0L60 60zM9e37 5zL5 5z" fill="url(#g)"/>)-",
      R"-(<path d="M1,2L1e38-3z"/>)-",
      R"-(<path d="M0 0L90000 0" stroke="#000" stroke-dasharray="0.001 0"/>)-",
  };
  for (const std::string shape : shapes) {
    const PictureFile drawing(R"(<svg width="9" height="9">)" + shape + "</svg>");
    EXPECT_EQ(drawing.Load({90, 90}).size, glm::ivec2(90));
  }
}

TEST_F(SpriteTest, ShowsABoxForAMissingOrDamagedPictureAndSaysSoOnce) {
  const std::string torn = PngHead("\0\0\0\x20"s, "\0\0\0\x20"s);
  const Bundle bundle("shop", {{"empty.svg", "nothing"}, {"torn.png", torn}});
  const char* const files[] = {"gone", "empty", "torn"};
  const char* const logs[] = {"Coin cannot take its sprite \"gone\"\n",
                              "shop/empty.svg cannot be read: ", "torn cannot be drawn: "};
  for (int i = 0; i < 3; ++i) {
    SceneObject& object = stage.AddChild("Coin");
    object.Load(std::string(R"({ "components": [ { "Engine.SpriteRenderer": { "sprite": ")") + files[i] + "\" } } ] }",
                &bundle);
    EXPECT_NE(Middle(), Pixel(0, 0, 0, 255));
    Frames(10);
    Middle();
    const std::string log = TakeLog();
    EXPECT_NE(log.find(logs[i]), log.npos) << log;
    EXPECT_EQ(std::count(log.begin(), log.end(), '\n'), 1) << log;
    object.Destroy();
    Frames(1);
  }
}

TEST_F(SpriteTest, TurnsAVectorPictureIntoPixelsAtTheSizeInWhichItIsDrawn) {
  Sprite sprite(R"(<svg width="10" height="10"><rect width="10" height="10" fill="#f00"/></svg>)");
  const auto pixels = [&](float size) {
    const Patch& patch = sprite.PatchFor(glm::vec2(size));
    return std::round(patch.area.Size().x * static_cast<float>(patch.texture->Size().x));
  };
  EXPECT_EQ(pixels(50), 50);
  for (int size = 51; size < 100; ++size) {  // while it grows, what is there serves
    Frames(1);
    EXPECT_EQ(pixels(static_cast<float>(size)), 50);
  }
  for (int i = 0; i < 4; ++i) {
    pixels(99);
    Frames(1);
  }
  EXPECT_EQ(pixels(99), 99);
  EXPECT_EQ(pixels(1500), 99);  // it takes longer than a frame
  Frames(1);
  EXPECT_EQ(pixels(1500), 1500);
  Frames(700);
  EXPECT_EQ(pixels(1000), 1500) << "a popup that opens again has its pictures at once";

  shown.sprite = &sprite;
  shown.color = {1, 1, 1, 0.5f};
  EXPECT_EQ(Middle(), Pixel(128, 0, 0, 255));
}

// Small computers have graphics cards that take no more, and would show a box in its place.
TEST_F(SpriteTest, FitsIntoTheLargestTexture) {
  Texture::largestSide = 2048;
  const auto texture = [&](const std::string& file, glm::vec2 drawnSize) {
    Sprite sky(file);
    sky.PatchFor(drawnSize);
    Frames(1);
    return sky.PatchFor(drawnSize).texture->Size();
  };
  EXPECT_EQ(texture(R"(<svg width="1920" height="900"></svg>)", {2765, 1296}), glm::ivec2(2048, 1298));
  EXPECT_EQ(texture(R"(<svg width="1920" height="2700"></svg>)", {1920, 2700}), glm::ivec2(1922, 2048));
  EXPECT_EQ(PictureFile(PngHead("\0\0\x08\0"s, "\0\0\4\0"s)).PixelsFor({2048, 1024}), glm::ivec2(1024, 512));
}

TEST_F(SpriteTest, HasItsPixelsBeforeItIsSeenForWhoPreparesIt) {
  Sprite sprite(R"(<svg width="10" height="10"/>)");
  sprite.Prepare();
  Frames(1);
  const Patch& patch = sprite.PatchFor({15, 15});
  EXPECT_EQ(std::round(patch.area.Size().x * static_cast<float>(patch.texture->Size().x)), 10);
}

// A lobby that comes back after a long game has a hundred pictures to show, and nobody waits for them.
TEST_F(SpriteTest, KeepsASketchOfWhatNobodySees) {
  Sprite sky(R"(<svg width="1600" height="1600"><rect width="1600" height="1600" fill="#f00"/></svg>)");
  shown.sprite = &sky;
  const auto drawFor = [this](int frames) {
    DrawList list;
    for (int frame = 0; frame < frames; ++frame) {
      Frames(1);
      View::DrawAll(list);
    }
    return list.batches.empty() ? glm::ivec2() : list.batches.back().texture->Size();
  };
  EXPECT_EQ(drawFor(10), glm::ivec2(1602));
  const std::int64_t bytes = Texture::AllBytes();
  shown.Owner().SetActive(false);
  drawFor(20 * 60);
  EXPECT_EQ(Texture::AllBytes(), bytes) << "he may come back soon";
  drawFor(20 * 60);
  EXPECT_LT(Texture::AllBytes(), bytes);
  shown.Owner().SetActive(true);
  EXPECT_EQ(Middle(), Pixel(255, 0, 0, 255));
  EXPECT_EQ(drawFor(10), glm::ivec2(1602));
  drawFor(40 * 60);
  EXPECT_EQ(Texture::AllBytes(), bytes) << "what is seen stays, and nothing else";
}

TEST_F(SpriteTest, HasEnoughPixelsToGrowHoweverLongItWasAway) {
  Sprite banner(R"(<svg width="600" height="400"></svg>)");
  const auto pixels = [&](float width) {
    const Patch& patch = banner.PatchFor({width, width * 2 / 3});
    return std::round(patch.area.Size().x * static_cast<float>(patch.texture->Size().x));
  };
  DrawList list;
  for (const int seconds : {0, 60}) {
    for (int frame = 0; frame < seconds * 60; ++frame) {
      Frames(1);
      View::DrawAll(list);
    }
    pixels(6);
    Frames(1);
    EXPECT_EQ(pixels(60), 300) << "after " << seconds << " seconds";
  }
}

TEST_F(SpriteTest, FillsWithGradientsThatAreGivenInShares) {
  Sprite sprite(R"svg(<svg width="100" height="100"><defs><linearGradient id="g" x1="0" x2="1" y1="0" y2="0">
      <stop offset="0" stop-color="#f00"/><stop offset="1" stop-color="#00f"/></linearGradient></defs>
      <rect width="100" height="100" fill="url(#g)"/></svg>)svg");
  shown.sprite = &sprite;
  EXPECT_NEAR(Middle().r, 127, 4);
  EXPECT_NEAR(Middle().b, 127, 4);
}

TEST_F(SpriteTest, CutsGroupsOutAlongTheirShape) {
  Sprite sprite(R"svg(<svg width="100" height="100"><clipPath id="left"><rect width="40" height="100"/></clipPath>
      <rect width="100" height="100" fill="#00f"/>
      <g clip-path="url(#left)"><g><rect width="100" height="100" fill="#f00"/></g></g></svg>)svg");
  shown.sprite = &sprite;
  EXPECT_EQ(Middle(), Pixel(0, 0, 255, 255));
  EXPECT_EQ(Picture::OfScreen().At({20, 50}), Pixel(255, 0, 0, 255));
}

// On a page that something holds for good, such as a letter.
TEST_F(SpriteTest, PicturesThatHaveGoneLeaveRoomForLargerOnes) {
  const auto make = [](int height) {
    return Patch::Make({8, height}, std::vector<Pixel>(static_cast<size_t>(8) * height).data());
  };
  const auto letter = make(20);
  std::vector game = {make(1000), make(500), make(300)};
  game.clear();
  Frames(1);
  EXPECT_EQ(make(640)->texture, letter->texture);
}
