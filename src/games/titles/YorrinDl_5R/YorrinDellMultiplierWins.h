#pragma once

#include "FloatingWildsController.h"
#include "games/core/wins/WinCycleSteps.h"
#include "games/core/wins/symbols/SymbolAnimationController.h"

// Wins are shown with the blossoms that multiply them, also those that lie somewhere else.
namespace Games::YorrinDl_5R {

template <class WinsStep>
class YorrinDellMultiplierWinsStep : public WinsStep {
 public:
  void Describe(Fields& fields) override {
    WinsStep::Describe(fields);
    fields(NAMED(floatingWildsController));
  }
  void PerformDelayAction(const DelayCallback& delayFinished) override {
    if (floatingWildsController) this->UpdateWinsList(floatingWildsController->WinDataWithMultipliers());
    WinsStep::PerformDelayAction(delayFinished);
  }

  Ref<FloatingWildsController> floatingWildsController;
};

class YorrinDellMultiplierAllWinsStep : public YorrinDellMultiplierWinsStep<AllWinsStep> {};
class YorrinDellMultiplierCycleWinsStep : public YorrinDellMultiplierWinsStep<CycleWinsStep> {};

// A blossom that multiplies from afar moves in a way of its own.
class YorrinDellMultiplerSymbolAnimationController : public SymbolAnimationController {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<SymbolAnimationHolder>> multiplierSymbolAnimationHolders;  // each for its first symbol
  Ref<FloatingWildsController> floatingWildsController;
  std::vector<std::string> multiplierSymbols;

 protected:
  using SymbolAnimationController::AnimateSymbol;
  using SymbolAnimationController::GetSymbolAnimation;
  virtual Ref<SymbolAnimationHolder> GetSymbolAnimation(const Ref<Symbol>& symbol, const Counted<IWinData>& win,
                                                        const SymbolLocation& symbolLocation) const;
  void AnimateSymbol(const SymbolLocation& symbolLocation, const Counted<IWinData>& win,
                     const WinCyclePresentationCallback& complete) override;
};

}  // namespace Games::YorrinDl_5R
