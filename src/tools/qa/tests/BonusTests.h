#pragma once

#include "GameCycleTest.h"
#include "games/bonuses/picks/buttons/PickButton.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/flow/features/FeatureController.h"
#include "games/core/flow/transitions/TransitionController.h"

// Tests of spins that lead somewhere.
namespace Games::Shared::UnitTesting {

// A spin that leads away from the base game, and the way back. Without a name it is any that does.
class BonusSpinTest : public GameCycleTest {
 public:
  void Describe(Fields& fields) override;

  bool RequiresCheats() const override { return true; }
  std::string Name() const override { return "Bonus Spin - " + Owner().name; }
  void Perform() override;

 protected:
  void Cleanup() override;
  std::optional<std::string> GetCheat() const override;
  void HandleSpinResult(const INetworkData& spin) override;
  virtual void FinishedTransition(const std::string& sceneName);

  int bonusCheatIndex = -1;  // in place of a name
  bool checkBaseGameNextLocation = true;
  Ref<TransitionController> transitionController;  // the game's, when there is none
};

// The same for a feature inside a scene.
class FeatureSpinTest final : public BonusSpinTest {
 public:
  void Describe(Fields& fields) override;
  std::string Name() const override { return "Feature Spin - " + Owner().name; }

 protected:
  bool ValidateComponents() override;
  void Cleanup() override;

 private:
  void AllFeaturesComplete(const std::string& name) { Note("Feature '" + name + "' completed."); }

  Ref<FeatureController> featureController;
};

// A bonus in which the tester has a certain thing picked.
class BonusTestWithPickScreen : public BonusSpinTest {
 public:
  void Describe(Fields& fields) override;
  std::string Name() const override { return "Bonus w/ Pick Screen -> " + pickButtonName; }
  void SimulateInput() override;

 protected:
  bool ValidateComponents() override;
  void FinishedTransition(const std::string& sceneName) override;

 private:
  std::string pickScreenSceneName = "PickScreen", pickButtonName;
  Ref<PickButton> pickButton;
  bool waitingForPickButton = false;
};

// A jackpot pays what the server says that it holds.
class ProgressiveWinTest : public GameCycleTest {
 public:
  void Describe(Fields& fields) override;
  bool RequiresCheats() const override { return true; }
  std::string Name() const override { return "Progressive Win - " + progressiveLevelName; }
  void Perform() override;

 protected:
  void Cleanup() override;
  void HandleSpinResult(const INetworkData& spin) override;

 private:
  struct ProgressiveWin {
    std::int64_t WinAmount;
    std::string Level;
  };
  void CollectLevels(const INetworkData& levels, const std::string& what);
  void CheckWinnings(const INetworkData& winnings);
  void ForwardWins(const WinList& wins);
  // True when it is there and pays that much.
  void Compare(const std::string& level, std::int64_t amount);

  Ref<WinsForwarder> winsForwarder;  // without one the reply itself is looked at
  std::string progressiveLevelName;
  std::vector<ProgressiveWin> triggeredProgressives;
};

// Three alike win a jackpot: the server, the picks and the popup agree on which.
class Match3JackpotTest final : public BonusSpinTest {
 public:
  std::string Name() const override { return Owner().name; }
  void Perform() override;
  void OnServerMessageEvent(const std::string& command, const INetworkData& data) override;

 protected:
  void HandleSpinResult(const INetworkData& spin) override;
  void Check() override;

 private:
  std::int64_t match3Win = 0;
  bool jackpotEventHit = false;
};

}  // namespace Games::Shared::UnitTesting
