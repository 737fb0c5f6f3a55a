#include "TestContent.h"
#include "WorldTest.h"
#include "cabinet/dash/SpinButton.h"
#include "engine/drawing/Picture.h"
#include "engine/input/Input.h"

namespace Vorq::Cabinet {

// The dash of the practice content many times over, each time with its buttons in another state.
class DashLooksTest : public WorldTest {
 protected:
  DashLooksTest() {
    Screen::Set({1920, 1536});
    World::Instance().Root().AddChild("Camera").Add<Camera>();
    screen.Add<Canvas>();
  }

  std::vector<DashButton*> AddRow() {
    SceneObject& row = screen.AddChild("Row");
    row.EnsureRect().SetSizeDelta({1920, 150});
    row.localPosition.y = 768 - 170 * (static_cast<float>(++rows) - 0.45f);
    return cabinet.Template("Dash")->Child("Body")->Copy(row).AllBelow<DashButton>();
  }
  static SpinButton& SpinOf(const std::vector<DashButton*>& row) { return dynamic_cast<SpinButton&>(*row.back()); }
  void Point(const std::vector<DashButton*>& row, void (*action)(int, glm::vec2)) {
    for (const DashButton* button : row) {
      action(++pointers, glm::vec2(Camera::Main()->WorldToScreen(button->Owner().WorldPosition())));
    }
  }

  const Bundle settings = LoadContent("settings"), application = LoadContent("application"),
               sprites = LoadContent("casino_shared_sprites"), audio = LoadContent("casino_shared_audio"),
               fonts = LoadContent("casino_shared_fonts"), cabinet = LoadContent("cabinet_configuration_default");
  SceneObject& screen = stage.AddChild("Screen");
  int rows = 0, pointers = 0;
};

// To be looked at: build/dash/looks.png
TEST_F(DashLooksTest, EveryStateOfAButtonCanBeTold) {
  using enum SpinButton::SpinButtonSkin;
  std::vector<std::vector<DashButton*>> looks;
  for (int i = 0; i < 9; ++i) looks.push_back(AddRow());
  Frames(2);
  Point(looks[1], &Input::Move);
  Point(looks[2], &Input::Press);
  for (DashButton* button : looks[3]) button->Disable();
  for (DashButton* button : looks[4]) {
    const auto bet = dynamic_cast<IncrementBetButton*>(button);
    if (bet) bet->SetButtonSkin(IncrementBetButton::IncrementBetButtonSkin::LimitReached);
  }
  for (int i : {4, 5, 6}) SpinOf(looks[i]).SetButtonSkin(Stop);
  for (int i : {7, 8}) SpinOf(looks[i]).SetButtonSkin(AutoSpin);
  Point({looks[5].back(), looks[7].back()}, &Input::Move);
  Point({looks[6].back(), looks[8].back()}, &Input::Press);
  Frames(40);
  std::filesystem::create_directories("build/dash");
  Picture::OfScreen().Save("build/dash/looks.png");

  for (size_t button = 0; button < looks[0].size(); ++button) {
    std::set<const Sprite*> pictures;
    for (const auto& row : looks) pictures.insert(row[button]->Get<Image>()->sprite.Get());
    const size_t expected = button < 2 ? 5 : button + 1 == looks[0].size() ? 9 : 4;
    EXPECT_EQ(pictures.size(), expected) << looks[0][button]->ButtonName();
    EXPECT_FALSE(pictures.contains(nullptr)) << looks[0][button]->ButtonName();
  }
}

}  // namespace Vorq::Cabinet
