/*
 * Fits win frames, symbol animations, king stacks and anticipation to wilds that lie over the
 * reels. Apart from the clip names of king stacks, which depend on the symbol alone, the classes
 * read the parameters of a shared container at the time of each call, so they follow the current
 * spin. Cells and reels that the wilds do not touch are left to the base classes.
 */
#include "AroundCrashingWilds.h"

#include "engine/Contains.h"

namespace Games::Shared {

static const Registered<QRLAnticipateNextReelDelay> registeredQRLAnticipateNextReelDelay;
static const Registered<QRLExtendedReelSpinPresentation> registeredQRLExtendedReelSpinPresentation;
static const Registered<QRLCustomWinBoxContainer> registeredQRLCustomWinBoxContainer;
static const Registered<QRLSymbolAnimationController> registeredQRLSymbolAnimationController;
static const Registered<QRLKingStackAnimationController> registeredQRLKingStackAnimationController;
static const Registered<QRLKingStackAnticipationPattern> registeredQRLKingStackAnticipationPattern;

void QRLCustomWinBoxContainer::Describe(Fields& fields) {
  WinBoxContainer::Describe(fields);
  fields(NAMED(container, customWinBox));
}

// Without a customWinBox no cell passes, and the wild's own cell gets the usual frame as well.
bool QRLCustomWinBoxContainer::IsRoamingWild(const SymbolLocation& location) const {
  const auto wild = container ? container->crashingWildParameters : ICrashingWildParameters();
  return wild.Triggered && customWinBox && location == wild.FinalLocation();
}

void QRLCustomWinBoxContainer::DisplayWinBox(const SymbolLocation& location, WinType winType, int winIndex) {
  if (!IsRoamingWild(location)) return WinBoxContainer::DisplayWinBox(location, winType, winIndex);
  customWinBox->ShowWinBox(GetWinBoxColor(winType, winIndex));
}

void QRLCustomWinBoxContainer::HideWinBox(const SymbolLocation& location) {
  // Asks the same question as DisplayWinBox. The parameters must not change between the two calls,
  // or the other kind of frame would be hidden.
  IsRoamingWild(location) ? customWinBox->HideWinBox() : WinBoxContainer::HideWinBox(location);
}

void QRLSymbolAnimationController::Describe(Fields& fields) {
  SymbolAnimationController::Describe(fields);
  fields(NAMED(container));
}

void QRLSymbolAnimationController::AnimateSymbol(const SymbolLocation& location, const Counted<IWinData>& win,
                                                 const WinCyclePresentationCallback& complete) {
  const auto wilds = container ? container->crashingWildParameters : ICrashingWildParameters();
  // The full reel is left out in every row, the single wild only in its one cell. For these
  // complete is not called.
  if (location.reel == wilds.FullReelIndex || location == wilds.LastNamedLocation()) return;
  SymbolAnimationController::AnimateSymbol(location, win, complete);
}

// King stacks

void QRLKingStackAnimationController::Describe(Fields& fields) {
  KingStackShow::Describe(fields);
  fields(NAMED(symbolOverridesList));
}

std::string QRLKingStackAnimationController::GetAnimationName(const KingStackInfo& stack) const {
  // A pattern without {4} is filled in by the base class.
  if (kingStackAnimationString.find("{4}") == std::string::npos) return KingStackShow::GetAnimationName(stack);
  const std::string& symbol = stack.stackedSymbol;
  const bool isNamed = Contains(symbolOverridesList, symbol);
  // With the pattern "{0}{1}_{5}{4}" and a width of 3, a listed M1 gives "3_High_FG_M1", a listed
  // M4 "3_High_M4", and a symbol that is not listed "3_Low". {3} is always empty.
  return Format(kingStackAnimationString, stack.Width(), isNamed ? "_High" : "", stack.Side(), "",
                isNamed ? symbol : "Low", isNamed && symbol != "M4" ? "FG_" : "");
}

// The list is asked first, so a listed symbol is a kind of its own even if it begins with F. Of
// the others F5 and BN are "Low", and M2 is "High".
std::string QRLKingStackAnimationController::KindOf(const std::string& symbol) const {
  if (Contains(symbolOverridesList, symbol)) return symbol;
  return symbol.starts_with('F') || symbol == "BN" ? "Low" : "High";
}

void QRLKingStackAnticipationPattern::Describe(Fields& fields) {
  KingStackAnticipationPattern::Describe(fields);
  fields(NAMED(container));
}

namespace {

class QRLKSAnticipationPatternLogic : public KingStackAnticipationPatternLogic {
 public:
  explicit QRLKSAnticipationPatternLogic(const QRLKingStackAnticipationPattern& pattern)
      : KingStackAnticipationPatternLogic(pattern), container(pattern.container) {}

  bool CanContribute(int reelToCheck) const override {
    // Read at each question rather than kept from the constructor, since the logic may be older
    // than the present parameters.
    const auto wilds = container ? container->crashingWildParameters : ICrashingWildParameters();
    // With Triggered set and a FullReelIndex of 2, reel 2 brings nothing, whatever the base class
    // would say. Without Triggered the index is ignored and the base class decides for each reel.
    return !(wilds.Triggered && wilds.FullReelIndex == reelToCheck) &&
           KingStackAnticipationPatternLogic::CanContribute(reelToCheck);
  }

 private:
  Ref<QRLCollidingWildObjectContainer> container;
};

}  // namespace

std::unique_ptr<AnticipationPatternLogicBase> QRLKingStackAnticipationPattern::GenerateNewInstance() const {
  return std::make_unique<QRLKSAnticipationPatternLogic>(*this);
}

}  // namespace Games::Shared
