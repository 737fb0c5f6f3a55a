#pragma once

#include "games/core/wins/legacy/LegacyPaylineContainer.h"
#include "games/core/wins/legacy/LegacySymbolAnimationController.h"

namespace Games::Shared {

// Frames wilds with what they bring along, in the colour of the win. A game says what that is.
class WildFramePaylines : public PaylineContainerwithCustomWinbox {
 public:
  // The picture of that name on a wild, or the one called "WMWinBox". Warns when there is neither.
  static Ref<SpriteRenderer> FindFrame(const SceneObject& wild, const std::string& name = "");

 protected:
  void DisplayWildBoxes(int winIndex, const std::vector<SymbolLocation>& winLocations, bool scatterWin,
                        bool showAll) override;
  void HideWildWinBoxes() override;

  // Begins what the wild does meanwhile, and finds its frame. Empty when it has none.
  virtual Ref<SpriteRenderer> FrameOf(const Symbol& wild) = 0;

 private:
  Ref<Symbol> WildAt(const SymbolLocation& location) const;

  std::vector<Ref<SpriteRenderer>> activeWildObjects;
};

// The frame is the second picture of the wild, mostly a flip-book. It also goes around wins that have no line.
class DrvProgPaylineContainer : public WildFramePaylines {
 public:
  void ShowWinBoxes(int winIndex, const std::vector<SymbolLocation>& winLocations, bool scatterWin) override;

 protected:
  Ref<SpriteRenderer> FrameOf(const Symbol& wild) override;
};

// Two of an animal move for as long as one does, and wilds come further to the front than others.
class DrvProgSymbolAnimationController : public LegacySymbolAnimationController {
 public:
  void Describe(Fields& fields) override;

  float GetSymbolAnimationDuration(const std::string& symbolName, int symbolCount,
                                   const std::string& winName) const override;

  int wildOffset = 10;

 protected:
  float OffsetOf(const Symbol& symbol) const override;
};

}  // namespace Games::Shared
