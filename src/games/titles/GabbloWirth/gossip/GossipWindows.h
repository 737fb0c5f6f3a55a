#pragma once

#include "GossipBonusData.h"
#include "games/core/steps/DelayObject.h"

// The windows in which the gossip is counted.
namespace Games::GabbloWirth {

// A sound for each multiple that the summary counts.
class MultiplierSummaryCountDelays : public Component {
 public:
  void Describe(Fields& fields) override { fields("multiplierSummaryCountDelayMonos", multiplierSummaryCountDelays); }

  void RunDelay(int multiplierIndex);

  std::vector<DelayObject> multiplierSummaryCountDelays;
};

// Somebody makes all of it worth more.
class MultiplierWindowController : public Component {
 public:
  static constexpr float MULTIPLIER_WINDOW_DISPLAY_DURATION = 3.053f;

  void Describe(Fields& fields) override;

  // Returns for how many seconds.
  virtual float ShowMultiplierWindow(int multiplier);
  virtual void HideMultiplierWindow();

  Ref<SceneObject> multiplierWindowRoot;
  Ref<Label> multiplierText;
  DelayObject onShowMultiplier;
};

// What all of it is worth so far. In the end it is counted once more, multiple by multiple.
class TotalBonusTextController : public Component {
 public:
  static constexpr float MULTIPLIER_DISPLAY_TIME = 1, HOLD_TIME_AFTER_ROLLUP = 1;

  void Describe(Fields& fields) override;

  // Returns for how many seconds. The window stays until somebody hides it.
  virtual float ShowAndRollupCredits(std::int64_t startingCredits, std::int64_t endingCredits);
  virtual void PresentSoloCreditSummary(std::int64_t credits);
  virtual void PresentMultiplierSummary(std::int64_t finalCredits, int multiplier);
  virtual void HideTotalBonusWindow();
  virtual void SlamAwardPresentation(bool lastCall);
  virtual void SlamSummaryPresentation();

  Event<> SummaryComplete;

  Ref<GossipThresholdValues> thresholdValues;
  Ref<SceneObject> background, totalBonusTextRoot, soloCreditRoot, multipliedCreditRoot;
  std::vector<Ref<Label>> creditValues;
  Ref<Label> multiplyInfo;
  Ref<ClipPlayer> creditValueAnimation, creditValueFlashAnimation, multipliedCreditAnimation, multipliedFlashAnimation;
  Ref<Clip> rollupColorSnapClip, colorCycleClip, summaryFlashClip;
  DelayObject onSlam, onRollupStarted, onRollupFinished;
  Ref<MultiplierSummaryCountDelays> multiplierSummaryCountDelays;

 protected:
  virtual Routine RollUp(std::int64_t startingCredits, std::int64_t endingCredits, float duration);
  virtual Routine SoloCreditSummary();
  virtual Routine MultiplierSummary(std::int64_t baseCredits, int multiplier);
  virtual void InvokeSummaryComplete() { SummaryComplete(); }

 private:
  void ShowWindow(const Ref<SceneObject>& creditRoot);
  void WriteCredits(std::int64_t credits);
  // Its colours run through, and then it flashes.
  Routine Cheer(Ref<ClipPlayer> colors, Ref<ClipPlayer> flash);
};

}  // namespace Games::GabbloWirth
