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
  for (int words = 1; words < 300; words *= 3) {
    label.text.clear();
    for (int i = 0; i < words; ++i) label.text += "moon ";
    Frames(1);
    EXPECT_LE(label.TextBounds().Size().x, 200) << words;
    EXPECT_LE(label.TextBounds().Size().y - label.fontSize / 2, 60) << words;
    EXPECT_EQ(label.fontSize == 20, words < 9) << words;
  }
}
