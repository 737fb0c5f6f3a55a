#pragma once

#include "ColorsContainer.h"
#include "WinCyclePresentation.h"
#include "games/core/conditions/ConditionalBase.h"

namespace Games::Shared {

// Frames the symbols of a win, wherever they are: on a line or scattered. Where two wins share a symbol, they share its
// frame.
class WinBoxContainerBase : public Component, public virtual IWinCyclePresentationElement {
 public:
  // Which colours wins of a type have.
  struct WinTypeColorsContainer {
    WinType type = WinType::Unknown;  // which stands for all
    Ref<ColorsContainer> colors;
    void Describe(Fields& fields);
    bool Fits(WinType winType) const { return colors && (type == WinType::Unknown || type == winType); }
  };

  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;
  virtual void DisplayWinBox(const SymbolLocation& location, WinType winType, int winIndex);
  virtual void HideWinBox(const SymbolLocation& location);

 protected:
  // Empty where there is none.
  virtual Ref<LineRenderer> GetWinBox(int reel, int row) const = 0;
  virtual Color GetWinBoxColor(WinType winType, int winIndex) const = 0;
};

// For reels that all have the same height.
class WinBoxContainer : public WinBoxContainerBase {
 public:
  void Describe(Fields& fields) override;

  // Reel by reel, from the top row down. Empty where there is none.
  static Ref<LineRenderer> FindWinBox(const std::vector<Ref<LineRenderer>>& winBoxes, int reelHeight,
                                      const SymbolLocation& location);
  // Those of a line that crosses each reel at such a row. Empty where there is none.
  std::vector<Ref<LineRenderer>> BoxesAlong(const std::vector<int>& rows) const;
  // The line itself, as "place" sees it: through the middles of its boxes, and from one edge of the reels to the other.
  std::vector<glm::vec2> LineAlong(const std::vector<int>& rows, const SceneObject& place) const;

  int reelHeight = 3;
  std::vector<Ref<LineRenderer>> winBoxes;                    // reel by reel, from the top row down
  std::vector<WinTypeColorsContainer> listOfColorsContainer;  // the first that fits counts

 protected:
  Ref<LineRenderer> GetWinBox(int reel, int row) const override;
  Color GetWinBoxColor(WinType winType, int winIndex) const override;
};

// For reels of any height, with colours that may depend on how the game stands.
class WinBoxContainer_Gen2 : public WinBoxContainerBase {
 public:
  struct ReelBoxes {
    std::vector<Ref<LineRenderer>> winBoxes;  // from the top row down
    void Describe(Fields& fields) { fields(NAMED(winBoxes)); }
  };
  struct ConditionalColorsContainer : WinTypeColorsContainer {
    Ref<ConditionalBase> condition;  // without one it always counts
    void Describe(Fields& fields);
    // That of the first one that counts, or white.
    static Color ColorOf(const std::vector<ConditionalColorsContainer>& containers, WinType winType, int winIndex);
  };

  void Describe(Fields& fields) override { fields(NAMED(colorContainers, winBoxes)); }

  int Count() const;  // of all boxes

  std::vector<ConditionalColorsContainer> colorContainers;  // the first that fits counts
  std::vector<ReelBoxes> winBoxes;

 protected:
  Ref<LineRenderer> GetWinBox(int reel, int row) const override;
  Color GetWinBoxColor(WinType winType, int winIndex) const override {
    return ConditionalColorsContainer::ColorOf(colorContainers, winType, winIndex);
  }
};

}  // namespace Games::Shared
