#pragma once

#include "QVXParametersForwarder.h"
#include "games/bonuses/picks/BonusPickScreenSceneController.h"
#include "games/core/data/BetInfoForwarder.h"
#include "games/core/media/GameLayerAudioPlayer.h"
#include "games/core/steps/TimedStep.h"

// What comes before the rings, and after them.
namespace Games::SharedBonuses::QVX {

// The player chooses what becomes of the three values.
class QVXWheelTypePickScreenSceneController : public BonusPickScreenSceneController {
 public:
  void Describe(Fields& fields) override;

  void ShowScene() override;
  void PerformSceneOutro(Ref<IScene> nextScene, const Event<>& transitionFinished) override;

  Ref<SceneObject> transitionComponent;
  DelayObject qvxIntroFlow;  // leads over to the rings, and goes on while they come
  GameLayerAudioPlayer transitionSound;

 protected:
  void OnDestroyed() override { transitionSound.Unload(); }
  void OnTransitionOutFlowComplete(IDelayElement& step) override;
};

// Also silences a sound when the player has seen enough.
class QVXBonusPickScreenSlammableDelay : public BonusPickScreenSlammableDelay {
 public:
  void Describe(Fields& fields) override;

  Ref<AudioClip> clipToStopOnSlam;

 protected:
  void Slam() override;
};

// Says what the rings have paid: 250X, with 500 coins on a line, makes 125,000.
class QVXSummaryScreenController : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override { presentationDelay->InterruptReset(callDelayFinished); }

  DelayObject presentationDelay;
  std::vector<Ref<Label>> wheelWinText, lineBetText, totalWinText;
  Ref<QVXParametersForwarder> qvxParametersForwarder;
  Ref<BetInfoForwarder> betInfoForwarder;

 protected:
  void OnCreated() override;

 private:
  void OnBetInfoReceived(const IBetInfo& betInfo) { betAmountFactor = betInfo.CreditsPerLine; }

  std::int64_t betAmountFactor = 0;
};

// Waits for as long as a clip lasts that somebody else plays.
class DelayedAnimationLength : public TimedStep {
 public:
  void Describe(Fields& fields) override { fields(NAMED(delayTime)); }

  Ref<Clip> delayTime;

 protected:
  Routine DelayForTime() override;
};

}  // namespace Games::SharedBonuses::QVX
