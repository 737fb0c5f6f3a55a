#pragma once

#include "games/core/GameTest.h"
#include "games/core/flow/GameController.h"
#include "games/core/reels/IReelController.h"
#include "games/core/steps/StepTest.h"

namespace Games::Shared {

// Reels that stop when the test says so.
class TestReels : public Component, public virtual IReelController, public virtual IReelContainer {
 public:
  Ref<IReelContainer> ReelContainer() const override { return const_cast<TestReels*>(this); }
  bool IsSpinning() const override { return state != ReelState::Stopped; }
  bool WillLand() const override { return IsSpinning(); }
  bool AwaitsStrips() const override { return awaitsStrips; }
  void PrepareSpin() override { Change("prepare ", ReelState::PreparedForSpin); }
  void Spin() override { Change("spin ", ReelState::Spinning); }
  void CancelSpin() override {
    if (IsSpinning()) Change("cancel ", ReelState::Stopped);
  }
  bool Slam() override {
    if (!IsSpinning()) return false;
    Stop();
    return true;
  }
  void Stop() {
    Change("stop ", ReelState::Stopped);
    AllReelsStopped();
  }

  int ReelCount() const override { return 0; }
  Ref<IReel> Reel(int) const override { return {}; }
  std::vector<std::vector<Ref<Symbol>>> DisplayingSymbols() const override { return {}; }
  SymbolNames SymbolWindow() const override { return {}; }
  ReelState State() const override { return state; }

  // As before the server has described them, or after it has done so badly.
  void BeEmpty(bool areDamaged) {
    state = ReelState::None;
    awaitsStrips = !areDamaged;
  }

 private:
  void Change(const char* what, ReelState newState) {
    TestStep::diary += what;
    state = newState;
  }

  ReelState state = ReelState::Stopped;
  bool awaitsStrips = false;
};

// A small game as content would have it, with a base game, free games and a sky that is shown along with them. What
// reels and flows do stands in the diary.
class PlayedGame : public GameTest {
 protected:
  explicit PlayedGame(bool withTransitions = false);

  // The game's scenes come in and ask for the machine.
  void Load();
  // And the server describes it.
  void Open(const std::string& machineInfo = "{}");
  GameController& Game() { return *GameController::Instance(); }
  void Play();
  // The server's reply to a spin.
  void Answer(const std::string& next, const std::string& place = "Base");
  TestReels& Reels(const char* scene = "BaseGame") {
    return *Scenes::Instance().Find(scene)->Child(scene)->Get<TestReels>();
  }
  TestStep& Flow(const char* name, const char* scene = "BaseGame") {
    return *Scenes::Instance().Find(scene)->Child(scene)->Child(name)->Get<TestStep>();
  }
  std::string Shown();  // the scenes that are to be seen
  std::string Diary() { return std::exchange(TestStep::diary, ""); }

 private:
  int requestId = 0;
  std::string baseGame;
  std::string freeGames;
  Bundle bundle;
};

}  // namespace Games::Shared
