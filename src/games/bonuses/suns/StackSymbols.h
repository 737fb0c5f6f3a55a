#pragma once

#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/reels/symbols/StackedSymbols.h"

// Equal symbols below each other are drawn as one tall picture, by the lowest of them. What arrows become belongs to
// it.
namespace Games::Shared {

struct QTAStack {
  int bottomIndex = 0;  // of its lowest symbol
  int stackHeight = 0;  // two at least

  friend bool operator==(const QTAStack&, const QTAStack&) = default;
};

// Finds the stacks on the strips, and in the windows that the server tells of.
class QTASpinByStackHelper : public Component {
 public:
  using Stacks = std::vector<std::vector<QTAStack>>;  // those of each reel, the lowest first

  void Describe(Fields& fields) override;

  Stacks GetReelStripStacks() const;
  Stacks GetLandingStacks() const { return StacksIn(symbolWindowForwarder); }
  Stacks GetStacksIncludingTransformedArrowSymbols() const { return StacksIn(trueSymbolWindowForwarder); }
  Stacks GetBonusCompleteStacks() const { return StacksIn(bonusCompleteSymbolWindowForwarder); }
  Stacks GetStacksFromGrid(const SymbolNames& grid) const;

  Ref<ReelStripsDataForwarder> reelStripsForwarder;
  Ref<SymbolWindowForwarder> symbolWindowForwarder;               // as the reels land
  Ref<SymbolWindowForwarder> trueSymbolWindowForwarder;           // with what arrows have become
  Ref<SymbolWindowForwarder> bonusCompleteSymbolWindowForwarder;  // for who comes back from a bonus
  std::vector<std::string> stackSymbols;                          // that form stacks

 private:
  Stacks StacksIn(const Ref<SymbolWindowForwarder>& window) const;
};

// A symbol with a picture for each height.
class QTAStackSymbol : public Symbol {
 public:
  void Describe(Fields& fields) override;

  void ResetStack();
  // An arrow shows what lies beneath it in its place.
  void EnableStack(int newStackID, const std::string& underLyingSymbol = "");

  int stackID = -1;  // how many symbols it stands for
  Ref<SceneObject> oneStackGroup, twoStackGroup, threeStackGroup, fourStackGroup;

 protected:
  void OnDisabled() override;

 private:
  bool IsArrow() const { return symbolName == "AR"; }
};

// A reel on which stacks are tall while it turns.
class QTAStackReel : public Reel {
 public:
  void Describe(Fields& fields) override;

  Ref<QTASpinByStackHelper> stackHelper;

 protected:
  using Reel::SpawnSymbol;
  void SpawnSymbol(MountedSymbol& mount, int symbolReelStripIndex) override;

 private:
  void CutOffBelow(const MountedSymbol& arrived);
};

// Reels that land with stacks as tall as the window shows them.
class QTAReelContainer : public ReelContainer {
 public:
  void Describe(Fields& fields) override;

  // Who opens the game finds stacks as well.
  void Initialize(int reelHeight, const SymbolNames& reelStrips, const PaylinePatterns& paylinePatterns,
                  const std::vector<int>& coldReelStops) override;

  Ref<QTASpinByStackHelper> stackHelper;

 protected:
  void IndividualReelBouncedHandler(int reelIndex) override;

 private:
  void ShowStacks(int reelIndex, const QTASpinByStackHelper::Stacks& stacks) const;
};

}  // namespace Games::Shared
