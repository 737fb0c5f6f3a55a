#include "TestClips.h"
#include "WorldTest.h"
#include "casino/buttons/Checkbox.h"
#include "casino/buttons/TextButton.h"
#include "casino/buttons/Tooltips.h"
#include "casino/buttons/UrlButton.h"
#include "engine/input/Input.h"
#include "platform/device/Device.h"

namespace Vorq::Casino {
namespace {

// Small things to tap, 100 units wide, side by side from the left edge of the screen.
class ButtonsTest : public WorldTest {
 protected:
  ButtonsTest() {
    Screen::Set({1334, 750});
    World::Instance().Root().AddChild("Camera").Add<Camera>();
    stage.Add<Canvas>();
  }

  SceneObject& Add(const std::string& json) {
    SceneObject& object = stage.AddChild("Part" + std::to_string(count), false);
    auto& rect = object.EnsureRect();
    rect.SetAnchors({0, 0}, {0, 0});
    rect.SetAnchoredPosition({50 + 100 * count++, 50});
    object.Load(json);
    object.SetActive(true);
    Frames(1);
    return object;
  }
  // On the part of that number. The next free place is empty.
  void Press(int part) {
    Input::Press(0, {50 + 100 * part, 50});
    Frames(1);
  }
  void Tap(int part) {
    Press(part);
    Input::Release(0, {50 + 100 * part, 50});
    Frames(1);
  }

  const Bundle& clips = TestClips();
  int count = 0;
};

}  // namespace

TEST_F(ButtonsTest, APressCanBeSeen) {
  auto& image =
      *Add(R"({ "components": [ { "Engine.Image": { "color": "#FF8000" } }, { "Foundation.AnalyticButton": {} } ] })")
           .Get<Image>();
  const Color light = image.color;
  Press(0);
  EXPECT_LT(image.color.r, light.r) << "as the finger comes down";
  Input::Release(0, {50, 50});
  Frames(1);
  EXPECT_EQ(image.color, light);
  Press(0);
  image.Owner().SetActive(false);
  EXPECT_EQ(image.color, light) << "it has closed its popup, which may open again";
}

TEST_F(ButtonsTest, ATextAnswersToTheTouch) {
  auto& button =
      *Add(R"({ "components": [ { "Engine.Label": { "text": "Terms", "raycastTarget": true } }, { "Vorq.Casino.TextButton": {} } ] })")
           .Get<TextButton>();
  int clicks = 0;
  button.ClickEvent.Add({&button, [&](TextButton&) { ++clicks; }});
  Press(0);
  EXPECT_EQ(clicks, 1);
  Input::Release(0, {50, 50});
  Frames(1);
  button.Disable();
  Tap(0);
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(button.Text(), "Terms");
}

TEST_F(ButtonsTest, AnAddressIsOpened) {
  auto& button =
      *Add(R"({ "components": [ { "Engine.ColorRect": {} }, { "Vorq.Casino.UrlButton": {} } ] })").Get<UrlButton>();
  Tap(0);
  EXPECT_EQ(Platform::Device::requests.link, "");
  button.SetUrl("https://help.example");
  Tap(0);
  EXPECT_EQ(Platform::Device::requests.link, "https://help.example");
}

TEST_F(ButtonsTest, ACheckboxRemembersWhatItWasToldBeforeItIsSeen) {
  SceneObject& object = Add(R"({ "active": false,
    "components": [ { "Engine.ColorRect": {} }, { "Vorq.Casino.Checkbox": { "DefaultToCheckedState": true, "Checked": "Tick" } } ],
    "children": [ { "name": "Tick" } ] })");
  auto& unseen = stage.AddChild("Unseen", false).Add<Checkbox>();
  unseen.SetCheckedState(true);
  auto& checkbox = *object.Get<Checkbox>();
  EXPECT_TRUE(checkbox.CheckedState());
  std::vector<bool> choices;
  checkbox.ChangeCheckboxState.Add({&checkbox, [&](bool checked) { choices.push_back(checked); }});
  Tap(0);
  EXPECT_FALSE(object.Child("Tick")->Active());
  Tap(0);
  EXPECT_EQ(choices, (std::vector<bool>{false, true}));
  unseen.Owner().SetActive(true);
  EXPECT_TRUE(unseen.CheckedState()) << "its default is another";
}

TEST_F(ButtonsTest, AQuestionGoesWithATouchBesideIt) {
  SceneObject& object = Add(R"({
    "components": [ { "Engine.ColorRect": {} }, { "Engine.Animator": { "controller": "test_clips/View" } },
                    { "Vorq.Casino.UserPromptTooltip": { "ComponentAnimator": ".", "closeOnClickOutside": true, "confirmCheckbox": "Box" } } ],
    "children": [ { "name": "Box", "rect": { "sizeDelta": [20, 20] }, "components": [ { "Engine.ColorRect": {} }, { "Vorq.Casino.Checkbox": {} } ] } ] })");
  auto& tooltip = *object.Get<UserPromptTooltip>();
  tooltip.Show();
  Frames(70);
  Tap(0);
  EXPECT_TRUE(tooltip.ShownOrShowing());
  EXPECT_TRUE(tooltip.UserConfirmed());
  Input::Press(0, {20, 20});
  Frames(1);
  Input::Release(0, {20, 20});
  Frames(1);
  EXPECT_TRUE(tooltip.ShownOrShowing());
  Tap(1);
  EXPECT_FALSE(tooltip.ShownOrShowing());
}

TEST_F(ButtonsTest, AButtonExplainsSomething) {
  SceneObject& object = Add(R"({
    "components": [ { "Engine.ColorRect": {} }, { "Foundation.ImageButton": {} },
                    { "Vorq.Casino.CoinAmountTooltip": { "button": ".", "tooltip": "Tooltip", "coinAmountText": "Tooltip" } } ],
    "children": [ { "name": "Tooltip", "components": [
        { "Engine.Label": {} }, { "Vorq.Casino.CasinoTextFieldTMP": {} }, { "Engine.Animator": { "controller": "test_clips/View" } },
        { "Vorq.Casino.PlaceholderNumberText": { "textfield": ".", "initialText": "Worth %DT%", "formatString": "ConvertToCoinString" } },
        { "Foundation.SelfClosingAnimatedComponent": { "ComponentAnimator": "." } } ] } ] })");
  auto& explained = *object.Get<CoinAmountTooltip>();
  const SceneObject& tooltip = *object.Child("Tooltip");
  EXPECT_FALSE(tooltip.Active());
  explained.SetCoinAmount(25'000);
  Tap(0);
  EXPECT_TRUE(tooltip.Active());
  EXPECT_EQ(tooltip.Get<Label>()->text, "Worth 25,000");
  object.SetActive(false);
  EXPECT_FALSE(tooltip.Active());
}

}  // namespace Vorq::Casino
