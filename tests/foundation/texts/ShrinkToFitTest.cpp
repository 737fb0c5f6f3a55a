/*
 * Gives labels texts of changing length, runs a frame and looks at the font size that the
 * shrinking component has left. The size in the JSON, 20, is what short texts must have, also
 * after a long one has made the letters smaller.
 */
#include "WorldTest.h"
#include "engine/scenes/RectTransform.h"

namespace {

class ShrinkToFitTest : public WorldTest {};

}  // namespace

TEST_F(ShrinkToFitTest, LongTextsStayInTheirPlace) {
  SceneObject& object = stage.AddChild("Announcement");
  object.Load(R"({ "rect": { "sizeDelta": [200, 60] }, "components": [
      { "Engine.Label": { "fontSize": 20 } }, { "Foundation.ShrinkToFit": {} } ] })");
  Label& label = *object.Get<Label>();
  // The counts are 1, 3, 9, 27, 81 and 243 words; the first two still fit at size 20, the others
  // must shrink.
  for (int words = 1; words < 300; words *= 3) {
    label.text.clear();
    for (int i = 0; i < words; ++i) label.text += "moon ";
    Frames(1);
    EXPECT_LE(label.TextBounds().Size().x, 200) << words;
    // Half a font size of extra height is allowed.
    EXPECT_LE(label.TextBounds().Size().y - label.fontSize / 2, 60) << words;
    EXPECT_EQ(label.fontSize == 20, words < 9) << words;
  }
}

TEST_F(ShrinkToFitTest, ALineIsAsLargeAsItCanBe) {
  SceneObject& object = stage.AddChild("Bet");
  object.Load(R"({ "rect": { "sizeDelta": [100, 60] }, "components": [
      { "Engine.Label": { "fontSize": 20, "wraps": false } }, { "Foundation.ShrinkToFit": {} } ] })");
  Label& label = *object.Get<Label>();
  const auto sizeOf = [&](const char* text) {
    label.text = text;
    Frames(1);
    EXPECT_LE(label.TextBounds().Size().x, 100.5f) << text;
    return label.fontSize;
  };
  EXPECT_EQ(sizeOf("200"), 20);
  EXPECT_LT(sizeOf("2,000,000,000,000"), 20);
  EXPECT_EQ(sizeOf("200"), 20);
}

TEST_F(ShrinkToFitTest, NumbersSideBySideHaveOneSize) {
  SceneObject& page = stage.AddChild("Page");
  page.Load(R"({ "children": [ { "name": "Number", "copies": 3, "rect": { "sizeDelta": [100, 60] }, "components": [
      { "Engine.Label": { "fontSize": 20, "wraps": false } }, { "Foundation.ShrinkToFit": { "alike": ".." } } ] } ] })");
  const auto numbers = page.AllBelow<Label>();
  const auto sizes = [&](const char* text) {
    // Just the middle label changes its text, yet its neighbours, joined to it by "alike", must
    // take over its size within the same frame.
    numbers[1]->text = text;
    Frames(1);
    EXPECT_EQ(numbers[0]->fontSize, numbers[1]->fontSize) << text;
    EXPECT_EQ(numbers[2]->fontSize, numbers[1]->fontSize) << text;
    return numbers[1]->fontSize;
  };
  EXPECT_EQ(sizes("200"), 20);
  EXPECT_LT(sizes("2,000,000,000,000"), 20);
  EXPECT_EQ(sizes("200"), 20);
}
