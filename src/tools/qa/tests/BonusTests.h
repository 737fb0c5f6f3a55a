#pragma once

#include "GameCycleTest.h"
#include "games/bonuses/picks/buttons/IPickButton.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/flow/features/FeatureController.h"
#include "games/core/flow/transitions/TransitionController.h"

// Tests of spins that lead somewhere.
namespace Games::Shared::UnitTesting {

// A spin that leads away from the base game, and the way back. Without a name it is the first that does.
class BonusSpinTest : public GameCycleTest {
 public:
  void Describe(Fields& fields) override;

  bool RequiresCheats() const override { return true; }
  std::string Name() const override { return "Bonus Spin - " + Owner().name; }

 protected:
  bool ValidateComponents() override;
  void Cleanup() override;
  std::optional<std::string> GetCheat() const override;
  // Whether it is this bonus that the test is for, by the machine's name of it.
  virtual bool IsMeant(const std::string& feature) const { return true; }
  virtual std::string Destination() const { return "bonus"; }
  void HandleSpinResult(const INetworkData& spin) override;
  virtual void FinishedTransition(const std::string& sceneName);

  int bonusCheatIndex = -1;  // in place of a name
  std::string baseSceneName = "BaseGame";
  bool checkBaseGameNextLocation = true;
  Ref<TransitionController> transitionController;  // the game's, when there is none
};

// The same for a feature inside a scene, such as a wheel over the reels.
class FeatureSpinTest final : public BonusSpinTest {
 public:
  void Describe(Fields& fields) override;
  std::string Name() const override { return "Feature Spin - " + Owner().name; }

 protected:
  bool ValidateComponents() override;
  void Cleanup() override;
  bool IsMeant(const std::string& feature) const override { return featureController->HasFeature(feature); }
  std::string Destination() const override { return "feature"; }
  bool IsHome() const override;

 private:
  void AllFeaturesComplete(const std::string& name) { Note("Feature '" + name + "' completed."); }

  Ref<FeatureController> featureController;  // the first of the scene, when there is none
};

// A bonus in which the tester has a certain thing picked.
class BonusTestWithPickScreen : public BonusSpinTest {
 public:
  void Describe(Fields& fields) override;
  std::string Name() const override { return "Bonus w/ Pick Screen -> " + pickButtonName; }
  void SimulateInput() override;

 protected:
  bool ValidateComponents() override;
  bool IsMeant(const std::string& feature) const override { return feature == pickScreenSceneName; }
  void FinishedTransition(const std::string& sceneName) override;

 private:
  std::string pickScreenSceneName = "PickScreen", pickButtonName;
  Ref<IPickButton> pickButton;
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
  Match3JackpotTest() { cheatName = "Match 3 >Trigger >Random"; }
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
