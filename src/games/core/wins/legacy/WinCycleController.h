#pragma once

#include "LegacyPaylineContainer.h"
#include "games/core/conditions/IConditional.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/flow/locations/FeatureNameDataForwarder.h"
#include "games/core/flow/transitions/TransitionController.h"
#include "games/core/rules/GameRulesController.h"
#include "games/core/steps/IDelayElement.h"

namespace Games::Shared {

// How older games show their wins: all lines together first, and then one win after another, the best first, until the
// next spin. The step ends when each has been shown once. Before a feature begins only the win that has triggered it is
// shown.
class WinCycleController : public Component, public virtual IDelayElement, public virtual IWinCycle {
 public:
  static constexpr int WIN_DISPLAY_ALIGN_LEFT = 0;
  static constexpr int WIN_DISPLAY_ALIGN_CENTER = 1;
  static constexpr int WIN_DISPLAY_ALIGN_RIGHT = 2;

  struct PatternCycleItem {
    int paylineIndex = -1;  // for other wins than those on lines, their number among their like
    std::vector<SymbolLocation> symbolLocations;
    std::int64_t pay = 0;
    std::int64_t multiplier = 1;
    float animationDuration = 0;  // how long it is shown at a time, in seconds
    std::string name;
    bool scatterPay = false;
    bool waysPay = false;
  };

  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  // The wins go on.
  void InterruptReset(bool callDelayFinished) override;
  // False when they are being shown already, or cannot be.
  bool StartWinCycle() override;
  // What is lit stays lit.
  void StopWinCycle() override;
  void ClearWins() override;

  Event<const std::string&, int> WinDisplayed;  // what a win pays, in words, and how to align them
  Event<> WinCycleFinished;                     // all have been shown once
  Event<> SingleIterationComplete;              // one has

  Ref<ISymbolAnimationController> symbolAnimationController;
  Ref<LegacyPaylineContainer> paylineContainer;
  Ref<WinsForwarder> winsForwarder;
  Ref<GameRulesController> gameRulesController;  // who has read the rules sees no old wins
  Ref<FeatureNameDataForwarder> featureNameDataForwarder;
  Ref<TransitionController> transitionController;

  int winToggleCount = 0;              // how often each win is shown again
  float winDisplayTime = 0.5f;         // in seconds
  bool overrideWinDisplayTime = true;  // it is shown for as long as its symbols move
  float delayBetweenWins = 0;          // in seconds
  float allPaylinesDisplayTime = 0;    // in seconds
  bool loopSymbolAnimations = false;   // all symbols move from the beginning to the end
  bool showPaylineAndBoxesForBonusComplete = false;

  std::vector<std::string> bonusWinNames;  // wins that trigger a feature
  Ref<IConditional> playBonusInitiationConditional;
  bool overrideBonusWinDisplayTime = false;
  bool showPaylineAndBoxesForBonusInit = true;
  bool onlyPlayBonusMoviesOnInitiation = false;
  bool loopBonusInitiatedSymbolAnimations = false;
  std::string bonusInitiationWinNamePostfix;  // names the animation with which the feature begins
  bool playInitiationThenLoop = false;

 protected:
  void OnCreated() override;
  void OnDisabled() override { winsCycling = false; }

  // Whether a feature is about to begin; bonusWin is then the win that has triggered it.
  virtual bool BonusInitiated();
  virtual bool UpdateBonusWin();
  virtual std::optional<PatternCycleItem> FetchBonusWin() const;
  virtual bool IsBonusWin(const PatternCycleItem& win) const;

  virtual Routine CycleWins();
  virtual Routine CycleAllWins();
  // Whether a win is shown by its line; else only its symbols are framed.
  virtual bool HasPayline(const PatternCycleItem& win) const;
  // Whether a frame passes between two wins, in which others can do something.
  virtual bool WaitsBetweenWins() const { return true; }
  virtual Routine CycleBonusInitiation(bool fireEventsOneIteration);
  virtual Routine PlayBonusInitiation(bool playIntroOnce);

  virtual void WinsForwarder_ForwardWins(const WinList& wins);
  virtual void AddWinToWinCycle(PatternCycleItem win) { cyclingWinPatterns.push_back(std::move(win)); }
  virtual void SortWins();
  virtual void GameRulesController_Opened() { ClearWins(); }
  virtual void HandleWinDisplayEvent(const PatternCycleItem& win);
  virtual void ShowAllWinningPaylines();
  virtual void StartAllAnimations(bool start);
  virtual void InvokeWinCycleFinished() { WinCycleFinished(); }
  virtual void InvokeSingleIterationComplete() { SingleIterationComplete(); }

  // For a course of its own.
  void ShowLights(const PatternCycleItem& win, bool asPayline);
  void HideLights(const PatternCycleItem& win, bool asPayline);
  void AnimateSymbols(const PatternCycleItem& win, const std::string& name);
  void StopAnimations();
  void FinishFirstPass();

  std::vector<PatternCycleItem> cyclingWinPatterns;  // all since they were cleared, the best first
  std::optional<PatternCycleItem> bonusWin;
  bool winsCycling = false;  // until each has been shown once

 private:
  float DisplayTime(const IWinData& win) const;

  DelayCallback DelayFinished;
};

}  // namespace Games::Shared
