#pragma once

#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/reels/IReelContainer.h"
#include "tools/qa/testing/TestInputHelper.h"
#include "tools/qa/testing/UnitTest.h"

namespace Games::Shared::UnitTesting {

// One spin from the button to the last coin of its win, through whatever it leads to. Meanwhile somebody in a hurry
// takes what the game offers, and spins again when there was nothing to win. Every test of a spin is one of these.
class GameCycleTest : public UnitTestBase,
                      public virtual IServerMessageUnitTest,
                      public virtual ISimulatedInputUnitTest {
 public:
  void Describe(Fields& fields) override;

  std::string Name() const override { return "GameCycle"; }
  void Perform() override;
  void OnServerMessageEvent(const std::string& command, const INetworkData& data) override;
  void OnServerErrorEvent(const INetworkData& errorData) override;
  void SimulateInput() override;
  TestResult ForceStopTest(bool fireTestComplete) override;

 protected:
  void Cleanup() override;

  // Complains of what the scene lacks.
  virtual bool ValidateComponents();
  void Miss(const std::string& message) { onlyWhereOffered ? Note(message) : Complain(message); }
  // How the spin ends, by a name that the machine lists; nothing leaves that to the server.
  virtual std::optional<std::string> GetCheat() const;
  std::optional<std::string> NamedCheat() const { return cheatName.empty() ? std::nullopt : std::optional(cheatName); }
  virtual void HandleSpinResult(const INetworkData& spin);
  virtual void ReelContainerOnAllReelsStarted() { Note("Reel spin started"); }
  virtual void ReelContainerOnAllReelsStopped();
  // A win has been counted at home. Complains of what is wrong with it.
  virtual void Check() {}
  // A hand for games that want their own. Others are played by that of the scene, or by any.
  virtual Owned<TestInputHelper> CreateInputHelper() const { return {}; }
  // The name of a place in a reply: "FreeGames".
  static std::string PlaceIn(const INetworkData& spin, const char* where);
  bool LeadsToBase() const { return nextLocation.find("Base") != nextLocation.npos; }
  // Everything that the spin has led to is over, apart from its win.
  virtual bool IsHome() const;

  Ref<IReelContainer> reelContainer;  // the first of the scene, when there is none
  Ref<SceneObject> _inputHelper;      // may have a hand of its own
  Ref<ITestInputHelper> inputHelper;
  std::string cheatName;          // any, when there is none
  bool onlyWhereOffered = false;  // a game without that outcome passes, and one without reels is played all the same
  bool ignoreMissingPresentationComplete = false;
  bool needsReels = true;
  bool spinDataReceived = false, presentationCompleteReceived = true, rollingUp = false;
  std::string nextLocation;

 private:
  void AllPlayElementsFinished() { Note("All Play Elements Finished"); }
  void RollupStarted(float duration);
  void RollupCompleted(bool interrupted);
  Routine GuardRollup(float duration);
  void HearReels(bool listen);

  Owned<TestInputHelper> ownInputHelper;
  RoutineHandle rollupGuard;
};

// For games that bring no list of tests.
class DefaultSpinTest final : public GameCycleTest {
 public:
  std::string Name() const override { return "Default"; }

 protected:
  std::optional<std::string> GetCheat() const override { return {}; }
};

// A spin that wins, and nothing else.
class ReelSpinTest final : public GameCycleTest {
 public:
  std::string Name() const override { return "Reel Spin"; }

 protected:
  std::optional<std::string> GetCheat() const override { return NamedCheat(); }
};

// The reels show what the server has said: in its reply, or as the game has understood it, if the test has its window.
class SymbolWindowTest final : public GameCycleTest {
 public:
  void Describe(Fields& fields) override;
  std::string Name() const override { return "Symbol Window Test - " + Owner().name; }

 protected:
  std::optional<std::string> GetCheat() const override { return NamedCheat(); }
  void HandleSpinResult(const INetworkData& spin) override;
  void Check() override;

 private:
  Ref<SymbolWindowForwarder> symbolWindowForwarder;
  SymbolNames symbolWindow;  // of the reply
};

}  // namespace Games::Shared::UnitTesting
