/*
 * Feeds a line of text through Input as a player would and compares three views of it: the text it
 * stores, what its label shows and the changes it announces. The fixture builds a canvas with one
 * input limited to five characters, and its helpers run a frame after each tap or batch of keys so
 * that these take effect. The tests share no state, as each gets a fresh stage.
 */
#include "WorldTest.h"
#include "engine/input/Input.h"
#include "engine/input/LineKeys.h"
#include "engine/text/TextInput.h"
#include "engine/ui/ColorRect.h"

namespace {

class TextInputTest : public WorldTest {
 protected:
  TextInputTest() {
    Screen::Set({400, 100});
    stage.Load(R"({ "children": [ { "name": "Camera", "components": [ { "Engine.Camera": {} } ] } ] })");
    input.TextChanged.Add({&input, [this](const std::string& text) { changes += text + " "; }});
    Frames(1);  // the canvas finds its place
  }
  TextInput& Load() {
    stage.AddChild("Canvas").Load(R"({ "components": [ { "Engine.Canvas": {} } ] })");
    SceneObject& object = stage.Child("Canvas")->AddChild("Name");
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

  // These are set before the constructor's body runs, so the line exists when the body subscribes
  // to its changes.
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
  // One backspace more than there are letters does no harm, and the whole batch is announced as
  // one change.
  Type("\b\b\b<b>");
  EXPECT_FALSE(input.Owner().Child("Hint")->Active());
  EXPECT_EQ(shown, "<b>|");
  // Three of the five characters are taken by "<b>", so only "cd" gets in. The label has room for
  // five signs, the cursor among them, and therefore drops the first.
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
  // The letter is no digit and is left out; the line break ends the input instead of becoming part
  // of it.
  Type("1a2\n");
  EXPECT_EQ(input.Text(), "12");
  EXPECT_FALSE(input.HasFocus());
  // Setting the text it has already is not announced again.
  input.SetText("12");
  EXPECT_EQ(changes, "12 ");
  input.interactable = false;
  Tap(100);
  EXPECT_FALSE(input.HasFocus());
}

TEST_F(TextInputTest, LetsThePlayerMendWhatHeHasTyped) {
  constexpr char left = LineKeys::left, right = LineKeys::right, home = LineKeys::home, end = LineKeys::end;
  constexpr char remove = LineKeys::remove;
  const auto press = [&](std::initializer_list<char> keys) { Type(std::string(keys).c_str()); };
  Tap(100);
  Type("Jöe");
  press({left, left});
  EXPECT_EQ(shown, "J|öe");
  // From "J|öe" this leads to "Jo|e", then to "Joy|". With the cursor at the very start, left and
  // backspace do nothing, so the "a" lands in front.
  press({remove, 'o'});
  press({end, '\b', 'y'});
  press({home, left, '\b', 'a'});
  EXPECT_EQ(input.Text(), "aJoy");
  press({home, right, right, right, right, right, '\b'});
  EXPECT_EQ(input.Text(), "aJo");
  Tap(56);  // where the line begins
  press({remove});
  EXPECT_EQ(input.Text(), "Jo");
}

// An accent may be a character of its own, and a family of three has five.
TEST_F(TextInputTest, NeverLeavesHalfALetter) {
  Tap(100);
  // Two code points make one letter here, so the second of the two backspaces below must take
  // both.
  Type("e\u0301");
  Type("x");
  Type("\b\b");
  EXPECT_EQ(input.Text(), "");
  Type("👍🏽");
  // Type wants a string that ends with a zero. One step left must pass the thumb together with its
  // skin tone.
  const char back[] = {LineKeys::left, 'a', 0};
  Type(back);
  EXPECT_EQ(input.Text(), "a👍🏽");
}

TEST_F(TextInputTest, DropsWhatNobodySees) {
  Tap(100);
  Type(" \u200Eab\u202E ");
  Tap(145);  // behind the letters
  // The blank typed after "ab" was kept, for a word might follow; the one after "c" is left out of
  // Text() as long as nothing does.
  Type("c ");
  EXPECT_EQ(input.Text(), "ab c") << "a button may send it while the line has the focus";
  Tap(300);
  EXPECT_EQ(shown, "ab c");
}

TEST_F(TextInputTest, GoesOnToTheNextLine) {
  stage.Child("Canvas")->AddChild("Other").Load(R"({ "components": [ { "Engine.TextInput": {} } ] })");
  const auto& other = *stage.Child("Canvas")->Child("Other")->Get<TextInput>();
  input.Focus();
  // A tab hands the focus on, while a line break only gives it up.
  Type("a\t");
  EXPECT_TRUE(other.HasFocus());
  Type("b\n");
  EXPECT_FALSE(other.HasFocus());
  EXPECT_EQ(input.Text() + other.Text(), "ab");
}
