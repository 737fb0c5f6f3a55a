/*
 * Holds the state and the callbacks of a celebration that goes through an intro, a loop and an
 * outro, each kept as a delay object. The callbacks take in wins, the count of the win, the reels
 * and the parameters of the free games. The end of the count is only noted in a flag, while the
 * start of all reels ends the celebration at once. A second class, a controller of the win cycle,
 * keeps a reference to the first.
 */
#pragma once

#include "games/bonuses/freegames/FreeGamesParametersForwarder.h"
#include "games/bonuses/freegames/FreeGamesWinCycle.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/steps/DelayObject.h"

namespace Games::TrpMavrin_PM {

// Everybody dances while a win of the free games is counted. The next game waits for them.
class PartyMultipliersCelebrationController : public Component {
 public:
  void Describe(Fields& fields) override;

  virtual void PlayCelebration();
  virtual void StopCelebration(bool updateAutoPlay);

  Shared::DelayObject celebrationIntro;
  Shared::DelayObject celebrationLoop;  // again and again, until all is counted
  Shared::DelayObject celebrationOutro;
  Shared::DelayObject onEnable;
  Ref<Shared::WinsForwarder> winsForwarder;
  Ref<Shared::IReelContainer> reelContainer;
  Ref<Shared::FreeGamesParametersForwarder> freeGamesParametersForwarder;

 protected:
  void OnCreated() override;
  void OnEnabled() override { onEnable->PerformDelayAction({}); }
  void OnDisabled() override;

  virtual void OnCelebrationIntroComplete(Shared::IDelayElement& step);
  virtual void LoopCelebration(Shared::IDelayElement& step);
  virtual void UpdateAutoPlay(bool newValue);

 private:
  void WinsForwarder_ForwardWins(const Shared::WinList& wins);
  // The celebration ends here whatever the flags say, and updateAutoPlay gets false.
  void ReelContainer_AllReelsStarted() { StopCelebration(false); }
  void Casino_RollupStarted(float seconds);
  // Only the flag falls here and nothing is stopped, so whoever waits for the count has to look at
  // the flag.
  void Casino_RollupComplete(bool) { rollingUp = false; }
  void FreeGamesParametersForwarder_FreeGamesParametersRecieved(const Shared::IFreeGamesParameters& parameters);
  Routine StopWhenCounted();

  Shared::IFreeGamesParameters freeGamesData;
  bool celebrationPlaying = false;
  bool rollingUp = false;
  bool shouldPlayCelebration = false;
  bool loopBegins = false;
};

// Lets them begin with the wins.
class PartyMultipliersWinCycleController : public Shared::FreeGamesWinCycleController {
 public:
  void Describe(Fields& fields) override;

  bool StartWinCycle() override;

  Ref<PartyMultipliersCelebrationController> celebrationController;
};

}  // namespace Games::TrpMavrin_PM
