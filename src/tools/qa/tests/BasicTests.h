#pragma once

#include "foundation/buttons/SkinnableButton.h"
#include "games/core/rules/GameRulesController.h"
#include "tools/qa/testing/UnitTest.h"

namespace Vorq::Cabinet {
class IncrementBetButton;
}

// Tests of what any game has, apart from its spins.
namespace Games::Shared::UnitTesting {

// Opens a game as its tile in the lobby does. It is there when it takes touches.
class GameLoadTest final : public UnitTestBase {
 public:
  using UnitTestBase::Perform;
  void Perform(const std::string& newGameID);
  std::string Name() const override { return "Game Load"; }

 protected:
  void Cleanup() override;

 private:
  void ErrorLoading(const std::string& game);
  void FinishedLoading(const std::string& game);
  void GameReceivedControl(const std::string& game, bool loaded);

  std::string gameID;
};

// Leaves it as the button in the corner does.
class GameUnloadTest final : public UnitTestBase {
 public:
  using UnitTestBase::Perform;
  void Perform(const std::string& newGameID);
  std::string Name() const override { return "Game Unload"; }
  // The game does not go. Nothing else can be tested.
  void GiveUp() { InvokeTestComplete(TestFailLevel::AppFail); }

 protected:
  void Cleanup() override;

 private:
  void FinishedUnloading(const std::string& game);

  std::string gameID;
};

// Whatever the scenes of the game want of each other is there.
class StaticObjectTest final : public UnitTestBase {
 public:
  void Describe(Fields& fields) override;
  void Perform() override;
  std::string Name() const override { return "Static Object"; }

 private:
  std::vector<std::string> namesToIgnore;
};

// The bet can be raised as far as it goes.
class MaxBetTest final : public UnitTestBase {
 public:
  void Describe(Fields& fields) override;
  void Perform() override;
  std::string Name() const override { return "Max Bet"; }

 protected:
  void Cleanup() override;

 private:
  Routine Raise();

  std::optional<int> betBefore;  // which the player has chosen

  std::string plusButtonName = "Button_Plus";
  Ref<Vorq::Cabinet::IncrementBetButton> plusButton;
};

// The rules open, can be leafed through to the end and back, and close.
class GameRulesTest final : public UnitTestBase {
 public:
  void Describe(Fields& fields) override;
  void Perform() override;
  std::string Name() const override { return "Game Rules"; }

 protected:
  void Cleanup() override;

 private:
  void Opened();
  void Closed();
  Routine Leaf();

  Ref<GameRulesController> gameRulesController;
  Ref<Foundation::ImageButton> closeButton, nextButton, backButton;
};

}  // namespace Games::Shared::UnitTesting
