#include "games/bonuses/wilds/growing/DewReels.h"
#include "games/titles/HathRn_5R/DewsWithOverlays.h"

namespace Games::HathRn_5R {
namespace {

class WindowSource : public Component, public virtual IDataReceived<SymbolNames> {};

// Drops on reels where orbs and prizes lie, too.
class HathRn_5ROverlaysTest : public DewReels<GVRDewController> {
 protected:
  template <class T>
  T& AddOverlays() {
    SceneObject& object = parts.AddChild("Overlays", false);
    auto& controller = object.Add<T>();
    auto& lent = object.AddChild("Pool").Add<OverlayPool>();
    lent.overlayToClone = &object.AddChild("Overlay", false).Add<Overlay>();
    controller.overlayPool = &lent;
    controller.reelContainer = &reels;
    controller.removeOverlaysOnSpinStart = false;
    object.SetActive(true);
    return controller;
  }
};

}  // namespace

// The best place is where a drop is about to come, and the next one has an orb.
TEST_F(HathRn_5ROverlaysTest, LieWhereNeitherDropsNorOrbsDo) {
  auto& window = parts.AddChild("Window").Add<WindowSource>();
  auto& orbs = parts.AddChild("Orbs").Add<OverlayDataForwarder>();
  SceneObject& object = parts.AddChild("Prizes", false);
  auto& prizes = object.Add<GVRDewOverlayDataForwarder>();
  prizes.symbolWindowForwarder = &window;
  prizes.dewDataForwarder = &data;
  prizes.additionalOverlayDataForwarder = &orbs;
  prizes.symbolPriorities = {"A", "B"};
  int row = -1;
  prizes.OverlayPositionsCalculated.Add(
      {&writer, [&](const Counted<IOverlayDataParameters>& all) { row = all->OverlaySymbols.at(0)->Row; }});
  object.SetActive(true);
  Frames(1);
  const struct {
    std::vector<int> orbRows;
    int row;
  } spins[] = {{{}, 1}, {{1}, 2}, {{1, 2}, 1}};
  for (const auto& [orbRows, expected] : spins) {
    SCOPED_TRACE(orbRows.size());
    row = -1;
    prizes.PreDataForwarded("machine/spin");
    window.DataReceived({{}, {}, {"A", "A", "B"}});
    prizes.ForwardData(FromJson(R"({ "Overlays": { "PresentationPosition": { "2": ["PR"] } } })"));
    Reply(R"({ "2": [ { "ActiveWilds": [ { "Row": 1, "Name": "WX" } ], "AddedRow": 1, "NextRow": 0 } ] })");
    EXPECT_EQ(row, -1) << "the orbs are not known yet";
    const auto places = MakeCounted<IOverlayDataParameters>();
    for (const int each : orbRows) places->OverlaySymbols.push_back(MakeCounted<IOverlaySymbolInfo>(2, each, ""));
    orbs.OverlayPositionsCalculated(places);
    EXPECT_EQ(row, expected);
  }
}

TEST_F(HathRn_5ROverlaysTest, StayWhereASymbolBecomesWild) {
  dews.overlayController = &AddOverlays<OverlayController>();
  dews.gvrOverlayController = &AddOverlays<GrandaVeloRespinsOverlayController>();
  Frames(1);
  Reply(R"({ "2": [ { "ActiveWilds": [ { "Row": 0, "Name": "WX" } ], "AddedRow": 0, "NextRow": 1 } ] })");
  StartSpin();
  reels.ReelStopped.Add({&writer, [&](int reel) {
                           if (reel != 2) return;
                           dews.overlayController->PlaceOverlayOnReel(2, 0, "PR", true, false);
                           dews.gvrOverlayController->PlaceOverlayOnReel(2, 0, "", true, false);
                         }});
  reels.SetReelStops({0, 0, 0, 0});
  WaitForAll();
  Frames(2);
  const Ref<Symbol> wild = reels.Reel(2)->GetSymbol(0);
  ASSERT_EQ(wild->symbolName, "WX");
  const auto holder = wild->Get<OverlaySymbol>();
  EXPECT_TRUE(holder->ContainsOverlay("PR"));
  EXPECT_TRUE(holder->ContainsOverlay(""));
}

}  // namespace Games::HathRn_5R
