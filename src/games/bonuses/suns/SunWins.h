#pragma once

#include "StackSymbols.h"
#include "SunFeatureData.h"
#include "TrueSymbols.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/wins/symbols/SymbolAnimationController.h"
#include "games/core/wins/symbols/SymbolAnimationPlayerBase.h"

// How symbols move in a win when some of them are arrows, and others are tall.
namespace Games::Shared {

// Moves arrows as what they have become.
class QTASunFeatureWinCycleDelay : public SymbolAnimationController {
 public:
  void Describe(Fields& fields) override;

  TrueSymbols trueSymbols;
  Ref<QTAArrowFeatureForwarder> arrowFeatureDataForwarder;

 protected:
  void AnimateSymbol(const SymbolLocation& location, const Counted<IWinData>& win,
                     const WinCyclePresentationCallback& complete) override;
  using SymbolAnimationController::GetSymbolAnimation;
  // The highest rule for a symbol of that name.
  Ref<SymbolAnimationHolder> GetSymbolAnimation(const std::string& symbolName, int symbolCount) const;

 private:
  bool Multiplies(const SymbolLocation& location) const;
};

// Moves a stack once, by its lowest symbol. Those above it make room for its picture.
class QTASymbolAnimationController : public SymbolAnimationController, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  TrueSymbols trueSymbols;

 protected:
  void AnimateSymbol(const SymbolLocation& location, const Counted<IWinData>& win,
                     const WinCyclePresentationCallback& complete) override;

 private:
  bool IsWithinStack(const Symbol& symbol, const SymbolLocation& location, const IWinData& win) const;

  std::vector<SymbolLocation> activeSymbols;  // that make room
};

// Has a clip for each height.
class QTAStackSymbolAnimationPlayer : public SymbolAnimationPlayerBase {
 public:
  void Describe(Fields& fields) override;

  using SymbolAnimationPlayerBase::PerformAnimation;
  void PerformAnimation(Symbol& symbol) override;
  void BasicStopAnimation(Symbol& symbol) override;

  Ref<Clip> oneStackAnimation, twoStackAnimation, threeStackAnimation, fourStackAnimation;
  Ref<Clip> oneStackResetAnimation, twoStackResetAnimation, threeStackResetAnimation, fourStackResetAnimation;

 protected:
  struct Movement {
    Ref<ClipPlayer> player;
    Ref<Clip> animation, reset;
  };
  virtual Movement GetAnimationPlayer(Symbol& symbol) const;
  std::optional<float> DurationOn(Symbol& symbol) const override;
};

}  // namespace Games::Shared
