#pragma once

#include "ZNKWheelSummaryBase.h"
#include "games/bonuses/coinpot/CoinPotController.h"
#include "games/bonuses/freegames/FreeGamesCounter.h"
#include "games/core/conditions/ConditionObject.h"
#include "games/core/media/animation/ProgramaticAnimation.h"
#include "games/core/wins/celebration/WinThresholdsHelper.h"

// A summary for each kind of thing that the wheel pays.
namespace Games::ZnKra_5R {

class ActiveMultipliersHelper;

class ZNKWheelSummaryCredits : public ZNKWheelSummaryBase {
 public:
  void StopSummary() override;

 protected:
  void SummaryOutro() override;

 private:
  void OnSummaryTextOutroComplete();
};

// Free games, or more of them: then their counter counts up, and doors close behind the summary.
class ZNKWheelSummaryFreeGames : public ZNKWheelSummaryBase {
 public:
  void Describe(Fields& fields) override;

  void InitializeSummary() override;
  void StartSummary() override;
  void StopSummary() override;
  void CleanupSummary() override {}  // it stays until the scene has gone

  Ref<AnimationHandler> retriggerAnimationHandler;  // what is shown in the free games
  ConditionObject freeGamesPreviousCondition;       // whether there is a way out
  DelayObject closeDoorsDelay, openDoorsDelay;
  DelayObject fadeInFreeGamesCounter;

 protected:
  void OnDisabled() override;

  void OnIntroComplete() override;
  void OnWinMeterRollupComplete(bool interrupted) override;
  void CheckStartOutro() override;
  void SummaryOutro() override;
  void OnSummaryOutroComplete() override { InvokeSummaryComplete(); }
  virtual void OnDoorsClosedComplete(IDelayElement&);
  virtual void OnDisplayModeChanged(IDelayElement&);
  virtual void OnDoorsOpenedComplete(IDelayElement&) { OnSummaryOutroComplete(); }

 private:
  const Ref<AnimationHandler>& Screen() const {
    return InFreeGames() && retriggerAnimationHandler ? retriggerAnimationHandler : summaryAnimationSetup;
  }
  void Reset();
  void OnCounterRollupComplete();

  bool freeGamesCounterRollupComplete = false;
};

// Fills the whole screen: first dash and casino make room and the background comes.
class ZNKFullScreenWheelSummary : public ZNKWheelSummaryBase {
 public:
  void Describe(Fields& fields) override;

  void StartSummary() override;
  void StopSummary() override;
  void CleanupSummary() override;

  Ref<AnimationHandler> summaryBackgroundSetup;
  Ref<DelayedChangeDisplayMode> changeDisplayMode;  // outside the free games

 protected:
  void SummaryOutro() override;
  virtual void StartIntro() { ZNKWheelSummaryBase::StartSummary(); }

 private:
  void OnDisplayModeChanged(IDelayElement&) { StartIntro(); }
  DelayObject RoomMaker() const {
    return InFreeGames() ? DelayObject(changeDisplayModeFg) : DelayObject(changeDisplayMode);
  }
};

// The jackpot. The pot beside the reels pours out, and music of its own takes the place of the wheel's for a while.
class ZNKWheelSummaryProgressive : public ZNKFullScreenWheelSummary {
 public:
  void Describe(Fields& fields) override;

  void StopSummary() override;
  void CleanupSummary() override;

  Ref<AudioHolder> jackpotMusic, bonusMusic, coinsFallingSound;
  Ref<WinThresholdsHelper> winThresholdsHelper;

 protected:
  void OnDisabled() override;

  void StartIntro() override;
  void OnIntroComplete() override;
  void OnWinMeterRollupComplete(bool interrupted) override;
  void SummaryOutro() override;
  void SetTextValues() override;
  int GetWinthreshold(std::int64_t) const override { return 5; }

 private:
  static Ref<CoinPotController> Pot();
  void EmptyPot();
  void OnPotOutroComplete() { ZNKFullScreenWheelSummary::SummaryOutro(); }
  Routine PlayJackpotMusic();

  static constexpr float bonusVolume = 0.8f;
};

// Symbols fly to their windows beside the reels, where they multiply wins from now on. The coins are counted
// afterwards.
class ZNKWheelSummaryActiveMultipliers : public ZNKFullScreenWheelSummary {
 public:
  struct SymbolAnimation {
    Ref<IProgramaticAnimation> programaticAnimationObject;
    Ref<SceneObject> endPos;
    float startDelay = 0;  // after the symbol before
    void Describe(Fields& fields) { fields(NAMED(programaticAnimationObject, endPos, startDelay)); }
    void Initialize() const { programaticAnimationObject->Initialize(endPos->WorldPosition()); }
  };

  void Describe(Fields& fields) override;

  void InitializeSummary() override;
  void StopSummary() override;
  void CleanupSummary() override;

  std::vector<SymbolAnimation> symbolAnimations;
  std::vector<Ref<AudioHolder>> whooshSounds;  // one for each symbol, and again from the first

 protected:
  void OnIntroComplete() override;

 private:
  Routine SendSymbols();
  void OnWindowsShown();
  void OnSymbolsArrived();
  void CountWhenAllAreThere();

  bool activeMultiplierWindowPresentationComplete = false;
  bool activeMultiplierSymbolPresentationComplete = false;
  size_t whooshSoundIndex = 0;
};

}  // namespace Games::ZnKra_5R
