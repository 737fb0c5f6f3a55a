#include "TestContent.h"
#include "WorldTest.h"
#include "engine/drawing/Picture.h"
#include "engine/text/Label.h"
#include "engine/text/TextLayout.h"

namespace {

class LabelTest : public WorldTest {
 protected:
  const Bundle settings = LoadContent("settings"), sprites = LoadContent("casino_shared_sprites"),
               fonts = LoadContent("casino_shared_fonts");
  const Bundle broken{"broken", {{"Missing.font.json", R"({ "file": "Nowhere.ttf" })"}}};
};

}  // namespace

// To be looked at: build/labels.png.
TEST_F(LabelTest, ShowsFontsColoursAndPictures) {
  Screen::Set({1000, 700});
  stage.Load(R"({ "children": [
    { "name": "Camera", "components": [ { "Engine.Camera": {} } ] },
    { "name": "Canvas", "components": [ { "Engine.Canvas": {}, "Engine.ColorRect": { "color": "#26304F" } } ], "children": [
      { "name": "BigWin", "position": [0, 270], "rect": { "sizeDelta": [900, 140] },
        "components": [ { "Engine.Label": { "text": "BIG WIN *1,234,567", "font": "Gold", "fontSize": 90, "glyphs": "TextSprite_Coin" } } ] },
      { "name": "Small", "position": [0, 200], "rect": { "sizeDelta": [900, 30] },
        "components": [ { "Engine.Label": { "text": "Small plain text, AVATAR, 18 px: the quick brown fox jumps over the lazy dog. Übergrößen €5", "font": "Plain", "fontSize": 18 } } ] },
      { "name": "Back", "position": [-320, 40], "rect": { "sizeDelta": [300, 220] }, "components": [ { "Engine.ColorRect": { "color": "#00000060" } } ], "children": [
         { "name": "Wrapped", "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "sizeDelta": [0, 0] },
           "components": [ { "Engine.Label": { "text": "Wrapped at the left of its box, with <color=#FFD700>gold</color> and <color=#6CF>blue</color> words, <size=150%>large</size> and <size=16>small</size> ones, and a coin <sprite name=\"Coin\"> among them.", "font": "Plain", "fontSize": 26,
             "alignment": "Left", "verticalAlignment": "Top", "glyphs": "TextSprite_Coin" } } ] } ] },
      { "name": "Back2", "position": [0, 40], "rect": { "sizeDelta": [300, 220] }, "components": [ { "Engine.ColorRect": { "color": "#00000060" } } ], "children": [
         { "name": "Wrapped", "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "sizeDelta": [0, 0] },
           "components": [ { "Engine.Label": { "text": "Centred\nin the middle", "fontSize": 40 } } ] } ] },
      { "name": "Back3", "position": [320, 40], "rect": { "sizeDelta": [300, 220] }, "components": [ { "Engine.ColorRect": { "color": "#00000060" } } ], "children": [
         { "name": "Wrapped", "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "sizeDelta": [0, 0] },
           "components": [ { "Engine.Label": { "text": "<size=60>7\n<size=40>V\n<line-height=50%>E\nR</line-height>\nT", "fontSize": 30, "alignment": "Right", "verticalAlignment": "Bottom", "font": "Gold" } } ] } ] },
      { "name": "Missing", "position": [-250, -130], "rect": { "sizeDelta": [400, 60] },
        "components": [ { "Engine.Label": { "text": "No font", "font": "broken/Missing", "color": "#F88" } } ] },
      { "name": "Faded", "position": [200, -130], "rect": { "sizeDelta": [400, 60] },
        "components": [ { "Engine.Label": { "text": "+25 free spins", "font": "Gold", "fontSize": 48, "color": "#FFFFFF80" } } ] } ] },
    { "name": "InScene", "position": [0, -230], "angle": 8, "rect": { "sizeDelta": [600, 60] },
      "components": [ { "Engine.Label": { "text": "Turned, in the scene 1x 2x 10x", "font": "White", "fontSize": 40, "color": "#A0FFA0" } } ] }
  ] })",
             &fonts);
  Frames(1);
  Picture::OfScreen().Save("build/labels.png");
  EXPECT_EQ(TakeLog(), "broken/Missing.font.json names a font file that this device lacks\n");
}

// Friends write their names in many scripts, and the font of titles knows only one.
TEST_F(LabelTest, ShowsLettersThatItsFontLacks) {
  Screen::Set({400, 100});
  stage.Load(R"({ "children": [
    { "name": "Camera", "components": [ { "Engine.Camera": {} } ] },
    { "name": "Canvas", "components": [ { "Engine.Canvas": {} } ], "children": [
      { "name": "Name", "rect": { "sizeDelta": [380, 90] }, "components": [ { "Engine.Label": { "font": "Gold" } } ] } ] } ] })",
             &fonts);
  for (const char* text : {"Иван", "Ελένη", "李"}) {
    stage.GetBelow<Label>()->text = text;
    Frames(1);
    const Picture screen = Picture::OfScreen();
    int ink = 0;
    for (int place = 0; place < 400 * 100; ++place) ink += screen.At({place % 400, place / 400}).r > 128;
    EXPECT_GT(ink, 50) << text;
  }
}

// Only its first digit may move.
TEST_F(LabelTest, StandsStillWhileItCounts) {
  const auto placesOf = [&](const char* number) {
    const TextLayout layout(number, {fonts.Get<Engine::Font>("Gold"), nullptr, 100});
    std::vector<float> places;
    for (const auto& letter : layout.Letters()) places.push_back(letter.x);
    places.push_back(layout.Bounds().Size().x);
    return places;
  };
  const std::vector<float> usual = placesOf("25,638"), ones = placesOf("11,111");
  EXPECT_GT(ones[0], usual[0]) << "it read \"1 1,111\"";
  EXPECT_EQ(std::vector(ones.begin() + 1, ones.end()), std::vector(usual.begin() + 1, usual.end()));
  for (const char* prize : {"+11,500", "x11", "12:11"}) {
    const std::vector<float> places = placesOf(prize), others = placesOf(ReplaceAll(prize, "11", "12").c_str());
    const size_t first = std::string_view(prize).find("11");
    EXPECT_GT(places[first], others[first]) << prize;
    EXPECT_EQ(places[first + 1], others[first + 1]) << prize;
  }
}

TEST_F(LabelTest, LeavesNoWordAloneBelowTheOthers) {
  stage.Load(R"({ "children": [ { "name": "Text", "rect": { "sizeDelta": [400, 200] }, "components": [
    { "Engine.Label": { "font": "Plain", "fontSize": 30, "text": "All is as you have always known it." } } ] } ] })",
             &fonts);
  auto& label = *stage.GetBelow<Label>();
  label.alignment = Label::Alignment::Left;
  const glm::vec2 asItComes = label.TextBounds().Size();
  label.alignment = Label::Alignment::Center;
  const glm::vec2 centred = label.TextBounds().Size();
  EXPECT_LT(centred.x, 0.8f * asItComes.x);
  EXPECT_EQ(centred.y, asItComes.y);
}
