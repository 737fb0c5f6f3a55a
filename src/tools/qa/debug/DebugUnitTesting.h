#pragma once

#include "casino/buttons/Checkbox.h"
#include "casino/menus/ScrollingMenu.h"
#include "foundation/buttons/DebugButton.h"
#include "tools/qa/testing/GameTestingManager.h"

namespace Vorq::Casino::Debug {

using Foundation::DebugButton;
using Foundation::IAnalyticButton;
using Games::Shared::UnitTesting::GameTestingManager;
using Games::Shared::UnitTesting::TestingMode;

// Where a tester has games tested: which ones, how thoroughly, and how fast everything goes meanwhile.
class DebugUnitTesting final : public Component {
 public:
  void Describe(Fields& fields) override;

  void Init();
  // Those that are ticked, in the order of the lobby.
  std::vector<std::string> EnabledGames() const;

 protected:
  void OnStarted() override;

 private:
  void TestingButtonOnClickEvent(IAnalyticButton&);
  void ShortTestingButtonOnClickEvent(IAnalyticButton&) { BeginTesting(TestingMode::Short); }
  void FullTestingButtonOnClickEvent(IAnalyticButton&) { BeginTesting(TestingMode::Full); }
  void GameListButtonOnClickEvent(IAnalyticButton&);
  void TestSpeedToggleOnClickEvent(IAnalyticButton&);
  void TestingManagerOnTestingComplete() { testingButton->SetData("Tests", "Tests"); }

  void BeginTesting(TestingMode mode);
  SceneObject& StartButtons() const { return *shortTestingButton->Owner().Parent(); }
  void ShowSpeed();
  void MakeGameToggles();
  Ref<Checkbox> AddToggle(const std::string& name, const std::string& label, bool isOn);
  void ToggleAll(bool isOn);
  void ToggleGame(bool);

  Ref<DebugButton> testingButton, shortTestingButton, fullTestingButton, testSpeedToggle, gameListButton;
  Ref<VerticalScrollingMenu> gameScrollView;
  Ref<Checkbox> dummyGameEntry;  // of which the others are copies
  std::string speedButtonFormat = "Test Speed: {0}x";
  std::vector<std::string> currentGames;  // that are ticked from the beginning; all, when there are none
  std::vector<float> availableSpeeds = {5, 2, 1};

  Ref<GameTestingManager> testingManager;
  Ref<Checkbox> allGamesToggle;
  std::vector<Ref<Checkbox>> gameToggles;
  float testSpeed = GameTestingManager::TEST_SPEED;
};

}  // namespace Vorq::Casino::Debug
