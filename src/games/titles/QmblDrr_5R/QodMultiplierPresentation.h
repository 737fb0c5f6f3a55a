#pragma once

#include "QODWildOverlayController.h"
#include "QodMessageController.h"
#include "QodMultiplierController.h"
#include "games/bonuses/wilds/LastingWilds.h"

namespace Games::QmblDrr_5R {

// Announces the active multiplier when it is a great one, while the reels still turn: "Next win!"
class QodMultiplierAnticipation final : public Component {
 public:
  void Describe(Fields& fields) override;

  void StartAnticipation();
  // Nobody is told.
  void StopAnticipation();

  Event<> AnticipationCompleteEvent;

  Ref<QodMultiplierDataForwarder> multiplierDataForwarder;
  Ref<FreeGamesParametersForwarder> freeGamesParametersForwarder;
  Ref<ClipPlayer> onNextWinAnimation, multiplierAnimation;
  Ref<Clip> onNextWinIntro, onNextWinOutro;
  Ref<Clip> multiplierIntro, multiplierLoop, multiplierOutro;
  int loopCount = 2;
  std::vector<Ref<ParticleSystem>> multiplierParticles;  // one of them
  Ref<QodMultiplierSprites> multiplierSprites;
  Ref<QodMultiplierDisplay> multiplierDisplay;
  Ref<AudioHolder> anticipationAudio;
  float fadeOutDuration = 0.5f;  // of the sound, in seconds

 private:
  Routine Announce();
  Routine Sound();
  void Hide();
};

// The course of a spin: the reels turn on until the first multiplier has moved up, wilds lie where they belong, and a
// great multiplier has been announced.
class QodMultiplierPresentation final : public LastingWilds {
 public:
  void Describe(Fields& fields) override;

  void AllDataForwarded(const std::string& command) override;
  // Everything as the player has left it with this bet, at once.
  void SnapUpdate();

  Ref<QodMultiplierDataForwarder> multiplierDataForwarder;
  DelayObject stopWinCycle;
  int minAnticipationMultiplier = 7;
  Ref<QodMultiplierAnticipation> multiplierAnticipation;
  Ref<QODWildOverlayController> wildOverlayController;
  Ref<QodMultiplierController> multiplierController;
  Ref<QodMessageController> messageController;
  Ref<QodColumnMessagesController> columnMessages;       // where the multipliers don't say when it is their turn
  Ref<FreeGamesParametersForwarder> freeGamesForwarder;  // when all this belongs to free games

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void CoverReels() override;
  void EndLastSpin() override;
  void ShowReply() override;
  void ShowAtRest() override { SnapUpdate(); }
  void ShowBet(int betStop) override;

 private:
  void ForgetLastFreeGames();
  void OnSlammed(int reel);
  void OnAllReelsStopped();
  void MultiplierIsActive();
  void WildsAreThere();
  void ReleaseReels();
  Routine ReleaseInTheEnd();
  void StopListening();

  RoutineHandle holding;   // the reels turn on as long
  bool isKnown = false;    // what the machine says of itself
  bool isSlammed = false;  // the player does not want to wait
};

}  // namespace Games::QmblDrr_5R
