#pragma once

#include "WinCyclePresentation.h"
#include "games/core/reels/IReelController.h"

namespace Games::Shared {

// Colours for wins, by their number. The last one stands for all beyond.
class ColorsContainer : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(listOfColors)); }
  Color GetColorForIndex(int index) const;

  std::vector<Color> listOfColors = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}, {1, 1, 0}, {0.97f, 0.58f, 0.11f}};
};

// One line across the reels. It is seen while a win on it is shown.
class Payline : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(paylineNumber, outline)); }

  // False when it is so already.
  bool ShowPayline(Color paylineColor);
  bool HidePayline();
  bool Displaying() const { return displaying; }

 private:
  void ChangeDisplay(bool display);

  int paylineNumber = -1;
  Ref<LineRenderer> outline;
  bool displaying = false;
};

// Lights the line of a win.
class PaylineContainer : public Component, public virtual IWinCyclePresentationElement {
 public:
  void Describe(Fields& fields) override { fields(NAMED(paylineColors, paylines)); }

  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;
  bool ShowPayline(int paylineNumber);
  bool HidePayline(int paylineNumber);

  Event<int> PaylineShown;
  Event<int> PaylineHidden;

 private:
  Ref<Payline> Find(int paylineNumber) const;

  Ref<ColorsContainer> paylineColors;
  std::vector<Ref<Payline>> paylines;  // in the order of their numbers
};

// Frames the symbols of a win.
class WinBoxContainer : public Component, public virtual IWinCyclePresentationElement {
 public:
  struct WinTypeColorsContainer {
    WinType type = WinType::Unknown;  // which stands for all
    Ref<Shared::ColorsContainer> colors;
    void Describe(Fields& fields) { fields(NAMED(type, colors)); }
  };

  void Describe(Fields& fields) override;

  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;

 private:
  Ref<LineRenderer> GetWinBox(const SymbolLocation& location) const;
  Color GetWinBoxColor(const IWinData& win) const;

  int reelHeight = 3;
  std::vector<Ref<LineRenderer>> winBoxes;  // reel by reel, from the top row down
  std::vector<WinTypeColorsContainer> listOfColorsContainer;
};

// Has the symbols of a win play their clip, over and over while the win is shown.
class SymbolWinAnimations : public Component, public virtual IWinCyclePresentationElement {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelController, clipName)); }

  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;

 private:
  std::vector<Ref<ClipPlayer>> PlayersOf(const IWinData& win) const;

  Ref<IReelController> reelController;
  std::string clipName = "Win";
};

}  // namespace Games::Shared
