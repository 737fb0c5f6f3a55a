#pragma once

#include "games/core/data/reels/PaylinesForwarder.h"
#include "games/core/flow/scenes/OlderWinPresentations.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/wins/PaylineContainer.h"
#include "games/core/wins/WinBoxContainer.h"

// The lines and frames of older games.
namespace Games::Shared {

// One line in a colour of its own, with frames that stand along it, one for each reel.
class LegacyPayline : public Payline {
 public:
  void Describe(Fields& fields) override;

  // With the frames at these places. False when it is shown already.
  virtual bool ShowPayline(const std::vector<SymbolLocation>& winIndexes);
  using Payline::ShowPayline;

  Ref<SceneObject> chiclet;  // the marker beside the reels
  std::vector<Ref<LineRenderer>> winBoxes;

 protected:
  void OnCreated() override { initialLocation = Owner().localPosition; }
  void OnEnabled() override;
  void OnDisabled() override;

  void SetPaylineColor(Color) override {}
  // A line with an offset is always there, and comes into sight.
  void ChangeDisplay(bool displayStatus) override;
  virtual void DisplayChanged(bool displayStatus, bool controlPayline);

 private:
  bool Moves() const { return enableOffset != glm::vec3(); }

  glm::vec3 initialLocation{};
};

// All lines of an older game, and a frame for each place of its window.
class LegacyPaylineContainer : public PaylineContainerBase<LegacyPayline>, public virtual IPaylineDisplay {
 public:
  void Describe(Fields& fields) override;

  // False when nothing changes.
  virtual bool ShowPayline(int paylineNumber, const std::vector<SymbolLocation>& winIndexes);
  virtual bool ShowAllPaylines();
  bool HideAllPaylines(bool hideAllWinBoxes) override;

  virtual void ShowWinBoxes(int winIndex, const std::vector<SymbolLocation>& winLocations, bool scatterWin);
  virtual void HideWinBoxes(const std::vector<SymbolLocation>& winLocations);
  virtual void HideAllWinBoxes();

  // White for a line that isn't there.
  virtual Color GetPaylineColor(int paylineNumber) const;
  virtual Color GetScatterColor(int winIndex) const { return GetPaylineColor(winIndex); }

  Event<const SymbolLocation&> WinBoxShown;
  Event<> WinBoxesHidden;

  std::vector<Ref<LineRenderer>> winBoxes;  // reel by reel, from the top row down
  int reelHeight = 0;                       // without one there are no frames
  // With both, the lines run as the server describes them, along these boxes, and not as the content has drawn them.
  Ref<IPaylinesForwarder> paylinesForwarder;
  Ref<WinBoxContainer> boxesOnTheWay;

 protected:
  void OnCreated() override;
  void OnStarted() override { HideAllPaylines(true); }

 private:
  void PaylinesChangedHandler(const PaylinePatterns& patterns);
};

// For games that pay ways: each win has the next colour.
class WaysPaylineContainer : public LegacyPaylineContainer {
 public:
  void Describe(Fields& fields) override;

  Color GetPaylineColor(int winIndex) const override { return ColorOf(waysWinColors, winIndex); }
  Color GetScatterColor(int winIndex) const override { return ColorOf(scatterWinColors, winIndex); }

  std::vector<Color> waysWinColors = {
      {1, 0, 0}, {0, 1, 0}, {0, 0, 1}, {1, 1, 0}, {247 / 255.0f, 148 / 255.0f, 28 / 255.0f}};
  std::vector<Color> scatterWinColors = {{1, 0, 220 / 255.0f}, {80 / 255.0f, 120 / 255.0f, 64 / 255.0f}};

 private:
  static Color ColorOf(const std::vector<Color>& colors, int index);
};

// For games whose wilds have frames of their own.
class PaylineContainerwithCustomWinbox : public LegacyPaylineContainer {
 public:
  void Describe(Fields& fields) override;

  bool ShowPayline(int paylineNumber, const std::vector<SymbolLocation>& winIndexes) override;
  bool HidePayline(int paylineNumber) override;
  void HideWinBoxes(const std::vector<SymbolLocation>& winLocations) override;
  void HideAllWinBoxes() override;

  Ref<IReelContainer> reelContainer;

 protected:
  virtual void DisplayWildBoxes(int winIndex, const std::vector<SymbolLocation>& winLocations, bool scatterWin,
                                bool showAll) {}
  virtual void HideWildWinBoxes() {}
};

// Lets a game with the newer win cycle keep its older lines.
class LegacyPaylineWinboxElement : public Component, public virtual IWinCyclePresentationElement {
 public:
  void Describe(Fields& fields) override { fields(NAMED(paylineContainer)); }
  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;

  Ref<LegacyPaylineContainer> paylineContainer;
};

}  // namespace Games::Shared
