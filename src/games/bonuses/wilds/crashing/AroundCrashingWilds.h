#pragma once

#include "CrashingWilds.h"
#include "games/bonuses/kingstacks/KingStackAnticipation.h"
#include "games/bonuses/kingstacks/KingStackShow.h"
#include "games/core/anticipation/presentations/AnticipateNextReelDelay.h"
#include "games/core/anticipation/presentations/ExtendedReelSpinPresentation.h"
#include "games/core/wins/CustomWinBox.h"
#include "games/core/wins/symbols/SymbolAnimationController.h"

// What games do otherwise where wilds lie over their reels.
namespace Games::Shared {

// A reel that somebody fills with wilds is not waited for.
template <class Base>
class ExceptFullWildReel : public Base {
 public:
  void Describe(Fields& fields) override {
    Base::Describe(fields);
    fields(NAMED(container));
  }

  Ref<QRLCollidingWildObjectContainer> container;

 protected:
  bool IsFull(int reel) const { return container && container->crashingWildParameters.FullReelIndex == reel; }
  void PerformNextReelAnticipation(int reelToAnticipate, const Ref<IAnticipationPattern>& pattern) override {
    if (!IsFull(reelToAnticipate)) Base::PerformNextReelAnticipation(reelToAnticipate, pattern);
  }
};

class QRLAnticipateNextReelDelay : public ExceptFullWildReel<AnticipateNextReelDelay> {
 protected:
  void PerformNextReelAnticipationCleanup(int reelToAnticipate, const Ref<IAnticipationPattern>& pattern) override {
    if (!IsFull(reelToAnticipate)) ExceptFullWildReel::PerformNextReelAnticipationCleanup(reelToAnticipate, pattern);
  }
};

class QRLExtendedReelSpinPresentation : public ExceptFullWildReel<ExtendedReelSpinPresentation> {};

// The single wild has a frame of its own.
class QRLCustomWinBoxContainer : public WinBoxContainer {
 public:
  void Describe(Fields& fields) override;
  void DisplayWinBox(const SymbolLocation& location, WinType winType, int winIndex) override;
  void HideWinBox(const SymbolLocation& location) override;

  Ref<QRLCollidingWildObjectContainer> container;
  Ref<CustomWinBox> customWinBox;

 private:
  bool IsRoamingWild(const SymbolLocation& location) const;
};

// What lies beneath the wilds lies still.
class QRLSymbolAnimationController : public SymbolAnimationController {
 public:
  void Describe(Fields& fields) override;

  Ref<QRLCollidingWildObjectContainer> container;

 protected:
  using SymbolAnimationController::AnimateSymbol;
  void AnimateSymbol(const SymbolLocation& location, const Counted<IWinData>& win,
                     const WinCyclePresentationCallback& complete) override;
};

// Celebrates a king stack with a clip of its own for high symbols, for low ones, and for some by their names.
class QRLKingStackAnimationController : public KingStackShow {
 public:
  void Describe(Fields& fields) override;
  // In a pattern with {4} only those named symbols are high. {4} is their name, else "Low", and {5} a "FG_" before it,
  // which M4 has not.
  std::string GetAnimationName(const KingStackInfo& stack) const override;

  std::vector<std::string> symbolOverridesList;

 protected:
  std::string KindOf(const std::string& symbol) const override;
};

// Enough reels full of one symbol. The one that is full of wilds brings none.
class QRLKingStackAnticipationPattern : public KingStackAnticipationPattern {
 public:
  void Describe(Fields& fields) override;

  Ref<QRLCollidingWildObjectContainer> container;

 protected:
  std::unique_ptr<AnticipationPatternLogicBase> GenerateNewInstance() const override;
};

}  // namespace Games::Shared
