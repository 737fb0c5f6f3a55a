#include "WorldTest.h"
#include "engine/input/Input.h"
#include "engine/text/TextInput.h"
#include "engine/ui/ColorRect.h"

namespace {

class TextInputTest : public WorldTest {
 protected:
  TextInputTest() {
    Screen::Set({400, 100});
    stage.Load(R"({ "children": [ { "name": "Camera", "components": [ { "Engine.Camera": {} } ] } ] })");
    input.TextChanged.Add({&input, [this](const std::string& text) { changes += text + " "; }});
  }
  TextInput& Load() {
    SceneObject& object = stage.AddChild("Name");
    object.Load(R"({ "position": [-100, 0], "components": [ { "Engine.ColorRect": {}, "Engine.TextInput": {
        "label": "Label", "placeholder": "Hint", "characterLimit": 5 } } ], "children": [
      { "name": "Label", "rect": { "sizeDelta": [90, 30] }, "components": [ { "Engine.Label": { "fontSize": 30 } } ] },
      { "name": "Hint" } ] })");
    return *object.Get<TextInput>();
  }
  void Tap(float x) {
    Input::Press(0, {x, 50});
    Input::Release(0, {x, 50});
    Frames(1);
  }
  void Type(const char* text) {
    Input::Type(text);
    Frames(1);
  }

  TextInput& input = Load();
  const std::string& shown = input.Owner().Child("Label")->Get<Label>()->text;
  std::string changes;
};

}  // namespace

TEST_F(TextInputTest, TakesWhatIsTyped) {
  Type("lost");
  EXPECT_EQ(shown, "");
  EXPECT_TRUE(input.Owner().Child("Hint")->Active());
  Tap(100);
  Type("Zoë");
  Type("\b");
  Type("\b\b\b<b>");
  EXPECT_FALSE(input.Owner().Child("Hint")->Active());
  EXPECT_EQ(shown, "<b>|");
  Type("cdef");
  EXPECT_EQ(input.Text(), "<b>cd");
  EXPECT_EQ(shown, "b>cd|");  // there is no room for more
  EXPECT_EQ(changes, "Zoë Zo <b> <b>cd ");
  Tap(300);
  EXPECT_FALSE(input.HasFocus());
  Type("\b");
  EXPECT_EQ(input.Text(), "<b>cd");
}

TEST_F(TextInputTest, TakesOnlyWhatFits) {
  input.keyboard = TextInput::Keyboard::Digits;
  input.Focus();
  Type("1a2\n");
  EXPECT_EQ(input.Text(), "12");
  EXPECT_FALSE(input.HasFocus());
  input.SetText("12");
  EXPECT_EQ(changes, "12 ");
  input.interactable = false;
  Tap(100);
  EXPECT_FALSE(input.HasFocus());
}
