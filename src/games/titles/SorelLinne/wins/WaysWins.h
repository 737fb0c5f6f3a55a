#pragma once

#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/wins/legacy/LegacySymbolAnimationController.h"
#include "games/core/wins/legacy/WinCycleController.h"

// How the wins of a harvest are shown. There may be more than five symbols in one.
namespace Games::SorelLinne {

using namespace Shared;

// More than five move like five.
class SorelLinneSymbolAnimationController : public LegacySymbolAnimationController {
 public:
  float GetSymbolAnimationDuration(const std::string& symbolName, int symbolCount,
                                   const std::string& winName) const override;

 protected:
  void UpdateCurrentAnimation(Cell& cell, int symbolCount, const std::string& winName, bool playIntros) override;
};

// In the free games baskets have a flip-book below them. As a step it puts these away.
class SorelLinneFreeGamesSymbolAnimationController : public SorelLinneSymbolAnimationController,
                                                     public virtual IDelayElement {
 public:
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool) override {}

  virtual void AnimateBonusSymbols(const std::vector<SymbolLocation>& symbolsToAnimate, const std::string& winName);

 protected:
  // False when the cell has no such flip-book.
  virtual bool UpdateBonusAnimation(Cell& cell, int symbolCount, const std::string& winName);
  void ResetAnimation(Cell& cell) override;
};

// All wins are framed together first, and then each of them three times. A single one needs neither.
class SorelLinneFreeGamesWinCycleController : public WinCycleController {
 public:
  void Describe(Fields& fields) override;

  // Lets the baskets move that bring more free games. Returns for how many seconds: 0 when there are none.
  float PlayBonusAnimations();

  Ref<SorelLinneFreeGamesSymbolAnimationController> waysSymbolAnimationController;

 protected:
  Routine CycleWins() override;
  void ShowAllWinningPaylines() override;
};

class DelayedPlayBonusSymbolAnimations : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(symbolAnimationController, winCycleController)); }
  void Cleanup() override { InterruptReset(true); }

  Ref<ISymbolAnimationController> symbolAnimationController;
  Ref<SorelLinneFreeGamesWinCycleController> winCycleController;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  Routine WaitToCallDelayedFinished(float duration);
};

// Rests on a picture of its own when it is switched off.
class BonusSpriteSequencePlayer : public SpriteSequencePlayer {
 public:
  void Describe(Fields& fields) override;

  Ref<Sprite> disableResetSprite;

 protected:
  void OnDisabled() override;
};

// Compares a number of the reply, which is 0 when it is missing.
class WinThresholdCondition : public ConditionalBase {
 public:
  enum class Condition { GreaterThan, LessThan, Equals };

  void Describe(Fields& fields) override { fields(NAMED(dataForwarder, condition, value, pathName)); }

  Ref<GenericDataForwarderBase> dataForwarder;
  Condition condition = Condition::GreaterThan;
  int value = 0;
  std::string pathName = "WinThreshold";

 protected:
  void OnCreated() override;

 private:
  void DataForwarder_onDataReceived(const ForwarderData& data);
};

}  // namespace Games::SorelLinne
