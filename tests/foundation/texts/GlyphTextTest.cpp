/*
 * Checks texts that are put together from copies of letter objects: where the letters stand, their
 * colours and scale, and when they are used again. Load builds a field with the given class and
 * settings next to a set of inactive template letters, and Shown reads back the places of the
 * visible copies. The expected places follow from the sizes of the templates and the field of 400
 * by 200. The last test draws real glyphs from a font and saves a picture to look at.
 */
#include "WorldTest.h"
#include "engine/drawing/Picture.h"
#include "engine/ui/ColorRect.h"
#include "foundation/texts/CasinoTextFields.h"
#include "platform/bundles/BundleArchive.h"

using namespace Vorq::Casino;

namespace {

// Digits are 100 x 100, the blank is 50 wide, and the comma 40 x 60.
constexpr const char* content = R"({ "children": [
  { "name": "Letters", "active": false, "children": [
    { "name": "1", "components": [ { "Engine.ColorRect": {} } ] }, { "name": "2", "components": [ { "Engine.ColorRect": {} } ] },
    { "name": "blank", "components": [ { "Engine.ColorRect": {} } ], "rect": { "sizeDelta": [50, 100] } },
    { "name": "comma", "components": [ { "Engine.ColorRect": {} } ], "rect": { "sizeDelta": [40, 60] } } ] },
  { "name": "Field", "rect": { "sizeDelta": [400, 200] }, "components": [ { "%CLASS%": {
    "Glyphs": "12 ,", "Definitions": ["../Letters/1", "../Letters/2", "../Letters/blank", "../Letters/comma"], %SETTINGS% } } ] }
] })";

class GlyphTextTest : public WorldTest {
 protected:
  // The class name comes from the type, so that one content serves both kinds of field. The
  // settings are JSON members that follow a comma, so they must not be empty. Each call adds
  // another set to the stage, and field points to the newest.
  template <class Field>
  Field& Load(const std::string& settings) {
    const std::string filled = ReplaceAll(content, "%CLASS%", ContentName(typeid(Field)));
    SceneObject& set = stage.AddChild("Set");
    set.Load(ReplaceAll(filled, "%SETTINGS%", settings));
    field = set.Child("Field");
    return *field->Get<Field>();
  }
  // The places of all letters that are seen.
  std::string Shown() const {
    std::string shown;
    for (const auto& child : field->Children()) {
      // Blanks take up room but show nothing. They are told by their name, which the copies have
      // from their template.
      if (!child->Active() || child->name.starts_with("blank")) continue;
      const glm::vec2 place = child->Rect()->AnchoredPosition();
      shown += Format("{0}{1},{2}", shown.empty() ? "" : " ", place.x, place.y);
    }
    return shown;
  }

  // Null until Load has been called, which a test must do before Shown.
  SceneObject* field = nullptr;
};

}  // namespace

TEST_F(GlyphTextTest, ArrangesLetters) {
  struct Case {
    const char *settings, *text, *shown;
  };
  // With a kerning of 10, "1,2" puts the comma at 100 + 10 = 110 and the 2 at 110 + 40 + 10 = 160;
  // the comma sits 20 lower, half of what it lacks in height. Eight digits need 800 and shrink to
  // half. A blank at the end counts for the right edge: 400 - 50 - 100 = 250.
  for (const auto& [settings, text, shown] : std::initializer_list<Case>{
           {R"("Kerning": 10)", "1,2", "0,0 110,-20 160,0"},
           {R"("Kerning": 10)", "1 2", "0,0 170,0"},
           {R"("Kerning": 0)", "11111111", "0,0 50,0 100,0 150,0 200,0 250,0 300,0 350,0"},
           {R"("HorizontalAlignment": "Right")", " 1 ", "250,0"},
           {R"("HorizontalAlignment": "Center", "VerticalAlignment": "Middle")", "12", "100,-50 200,-50"},
           {R"("VerticalAlignment": "Bottom", "Padding": { "left": 5, "bottom": 10 })", "1", "5,-90"},
           {R"("Multiline": true, "LineHeight": 20, "AutoSize": false, "TextSize": 0.5)", "1\\n2\n\n1",
            "0,0 0,-60 0,-180"},
           {R"("Multiline": true, "AutoSize": false)", "11 22 1111 2",
            "0,0 100,0 0,-100 100,-100 0,-200 100,-200 200,-200 300,-200 0,-300"},
           {R"("AutoSize": false)", "1\n2\\n", "0,0 100,0"},
           {R"("OverrideMaxSize": true, "OverrideMaxWidth": 800, "OverrideMaxHeight": 100, "OverrideMaxCharacters": 3)",
            "12", "0,0 50,0"},
           {R"("OverrideMaxSize": true, "OverrideMaxWidth": 800, "OverrideMaxHeight": 100, "OverrideMaxCharacters": 3)",
            "1212", "0,0 100,0 200,0 300,0"},
       }) {
    // A line break may be a real one or a backslash with an n, and single lines drop both. At half
    // size a row takes (100 + 20) / 2 = 60, and the empty row counts too. When wrapping, "11 22"
    // would need 450 and breaks, while 1111 fills the 400 exactly.
    Load<SimpleTextFieldPro>(settings).SetText(text);
    EXPECT_EQ(Shown(), shown) << text << " with " << settings;
  }
}

TEST_F(GlyphTextTest, ColoursPartsOfIt) {
  // The colour may stand in quotes or without them.
  for (const std::string tag : {"<color=#FF0000>", "<color=\"#FF0000\">"}) {
    auto& text = Load<SimpleTextFieldPro>(R"("TextColor": "#0F0")");
    text.SetText(tag + "12</color>1<b>2</b>");
    std::string reds;
    // One red value for each letter: the first two are in the tag, the others have the green of
    // TextColor. Four values also prove that the tags themselves, <b> included, made no letters.
    for (const auto& letter : field->Children()) reds += FormatNumber(letter->Get<ColorRect>()->color.r);
    EXPECT_EQ(reds, "1100") << tag;
    text.SetColor({1, 1, 1, 1});
    // Setting a colour overrides the one from the tag as well.
    for (const auto& letter : field->Children()) EXPECT_EQ(letter->Get<ColorRect>()->color, Color(1, 1, 1, 1));
  }
}

TEST_F(GlyphTextTest, UsesLettersAgain) {
  auto& text = Load<SimpleTextFieldPro>(R"("TextCache": "Cache", "PreviewText": "1,2")");
  const size_t letters = field->Children().size();
  EXPECT_EQ(Shown(), "0,0 100,-20 140,0");
  text.SetText("2,1");
  Frames(1);
  EXPECT_EQ(field->Children().size(), letters);
  text.PrecacheDynamicValue("1,111");
  // Reserves enough for the widest use of every digit, so the next text needs no new copies.
  EXPECT_EQ(field->Children().size(), 9u);  // four of each digit, and the comma
  text.SetText("1,122");
  Frames(1);
  EXPECT_EQ(field->Children().size(), 9u);

  auto& other = Load<SimpleTextFieldPro>(R"("PreviewText": "1,2")");
  other.SetText("2");
  Frames(1);
  // Without a cache the letters no longer needed are gone after a frame.
  EXPECT_EQ(field->Children().size(), 1u);
}

TEST_F(GlyphTextTest, KeepsItsTextWhenItsRectangleChanges) {
  auto& text = Load<SimpleTextFieldPro>(R"("PreviewText": "1")");
  text.SetText("1212");
  field->Rect()->SetSize({200, 200});
  Frames(1);
  // Four digits in a width of 200 stand 50 apart. It is the text set last that is fitted again,
  // not the preview.
  EXPECT_EQ(Shown(), "0,0 50,0 100,0 150,0");
}

TEST_F(GlyphTextTest, ScalesSingleLines) {
  struct Case {
    const char *settings, *text, *shown;
    float scale;
  };
  // Here the places are the middles of the letters, and the scale goes to the field, so the places
  // stay unscaled. The first row needs 400, and 200.5 / 400 comes out as 0.5. In the second the
  // height decides, 25 / 100. ForceScale wins over MaxWidth, and the kerning of 10 moves the first
  // letter from -150 to -160.
  for (const auto& [settings, text, shown, scale] : std::initializer_list<Case>{
           {R"("MaxWidth": 200.5)", "1212", "-150,0 -50,0 50,0 150,0", 0.5f},
           {R"("MaxWidth": 402, "MaxHeight": 25, "TextAlign": "LEFT")", "12", "50,0 150,0", 0.25f},
           {R"("ForceScale": 2, "MaxWidth": 10, "TextAlign": "RIGHT", "TextKerning": 10)", "12", "-160,0 -50,0", 2},
           {R"("TextAlign": "LEFT")", "1,2", "50,0 120,0 190,0", 1},
       }) {
    Load<SimpleTextFieldUI>(settings).SetText(text);
    EXPECT_EQ(Shown(), shown) << settings;
    EXPECT_EQ(field->localScale.x, scale) << settings;
  }
}

TEST_F(GlyphTextTest, ReportsWrongLetters) {
  // An unknown character is only logged, whereas the unequal lists below raise an error while
  // loading.
  Load<SimpleTextFieldUI>(R"("CacheOn": true, "Text": "3")");
  EXPECT_EQ(TakeLog(), "Character not found 3\n");
  stage.Load(R"({ "components": [ { "Vorq.Casino.SimpleTextFieldPro": { "Glyphs": "12" } } ] })");
  EXPECT_NE(TakeCaught().find("Glyphs and Definitions arrays must be equal in size."), std::string::npos);
}

// To be looked at: build/glyph-texts.png.
TEST_F(GlyphTextTest, ShowsPicturesOfLetters) {
  const Bundle fonts("fonts", {{"Win.font.json", R"({ "file": "LeagueSpartan-Bold.otf", "topColor": "#FFF6B0",
      "bottomColor": "#F09A12", "outline": 0.06, "outlineColor": "#3B1405" })"}});
  const Ref<Font> font = fonts.Get<Font>("Win");
  static constexpr std::string_view glyphs = "0123456789, !WINCOSBGFREPAYULMT";
  SceneObject& letters = stage.AddChild("Letters", false);
  std::string definitions;
  for (const char glyph : glyphs) {
    // The length of the list so far serves as a number: Letter0, then Letter20. It grows with each
    // letter, so no name occurs twice.
    SceneObject& letter = letters.AddChild(Format("Letter{0}", definitions.size()));
    auto& label = letter.Add<Label>();
    label.text = glyph;
    label.font = font;
    label.fontSize = 80;
    letter.EnsureRect().SetSizeDelta({font->Advance(static_cast<char32_t>(glyph)) * 80, 80});
    // The paths must be in the order of the glyphs, as the two lists are matched by position.
    definitions += (definitions.empty() ? "\"../Letters/" : ", \"../Letters/") + letter.name + "\"";
  }
  Screen::Set({900, 500});
  // Leaves its braces open; the content closes them after adding its own settings.
  const std::string text =
      R"({ "Vorq.Casino.SimpleTextFieldPro": { "Glyphs": "%GLYPHS%", "Definitions": [%DEFINITIONS%], )";
  const std::string content = R"({ "children": [
    { "name": "Camera", "components": [ { "Engine.Camera": {} } ] },
    { "name": "Fitted", "position": [0, 170], "rect": { "sizeDelta": [800, 100] }, "components": [
      { "Engine.ColorRect": { "color": "#26304F" } },
      %TEXT% "HorizontalAlignment": "Center", "PreviewText": "BIG WIN 1,234,567 COINS!" } } ] },
    { "name": "Wrapped", "position": [0, -60], "rect": { "sizeDelta": [800, 320] }, "components": [
      { "Engine.ColorRect": { "color": "#26304F" } },
      %TEXT% "HorizontalAlignment": "Center", "VerticalAlignment": "Middle", "Multiline": true, "AutoSize": false,
        "PreviewText": "SPIN <color=#8F8>25 FREE</color> GAMES FOR UP\\nTO 1,000,000 COINS!" } } ] } ] })";
  stage.Load(
      ReplaceAll(ReplaceAll(ReplaceAll(content, "%TEXT%", text), "%GLYPHS%", glyphs), "%DEFINITIONS%", definitions));
  Frames(1);
  Picture::OfScreen().Save("build/glyph-texts.png");
}
