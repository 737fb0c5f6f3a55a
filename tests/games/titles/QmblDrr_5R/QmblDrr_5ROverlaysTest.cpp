#include "FromJson.h"
#include "TestCabinet.h"
#include "WorldTest.h"
#include "games/titles/QmblDrr_5R/WildOverlayData.h"

namespace Games::QmblDrr_5R {

class QmblDrr_5ROverlaysTest : public WorldTest {};

// Some servers say null where nothing lies, others an empty list. A spin that says nothing of wilds leaves none.
TEST_F(QmblDrr_5ROverlaysTest, LieWhereTheServerSays) {
  Integration::CabinetInterface::ICabinetManager::Use<Integration::CabinetInterface::TestCabinet>();
  auto& wilds = stage.AddChild("Wilds").Add<QodWIldOverlayDataForwarder>();
  const auto places = [&] {
    std::string text;
    const OverlaysOfSpin all = wilds.Overlays();
    if (!all) return std::string("none");
    for (const auto& each : all->OverlaySymbols)
      text += Format("{0}/{1} {2} ", each->Column, each->Row, each->OverlayName);
    return text;
  };
  const auto spin = [&](const char* state) {
    wilds.PreDataForwarded("machine/spin");
    wilds.ForwardData(FromJson(state));
    wilds.AllDataForwarded("machine/spin");
  };
  wilds.SetCurrentBetIndex(3, false);
  spin(R"({ "WildOverlays": { "2": [ null, [ "A" ], null, [ "B", "C" ] ], "4": [ [], [], [ "A" ] ] } })");
  EXPECT_EQ(places(), "2/1 A 2/3 B 4/2 A ");
  wilds.SetCurrentBetIndex(1, false);
  EXPECT_EQ(places(), "none");
  spin("{}");
  wilds.SetCurrentBetIndex(3, false);
  EXPECT_EQ(places(), "2/1 A 2/3 B 4/2 A ") << "they wait for the player at their bet";
  spin("{}");
  EXPECT_EQ(places(), "none");
}

}  // namespace Games::QmblDrr_5R
