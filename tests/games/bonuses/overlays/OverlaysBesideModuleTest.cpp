/*
 * Checks where progressive badges land when another module's marks share the reels, and how wins
 * and game locations are handled around them. Badges builds a controller, hands it a symbol
 * window, the marks and a flag per reel, then reports the data complete; Rows turns the chosen
 * places into digits. The second test passes the same places to a box container, and the third
 * counts how often a marks controller starts its disabling step.
 */
#include "FromJson.h"
#include "TestCabinet.h"
#include "WorldTest.h"
#include "games/bonuses/overlays/progressive/OverlayWins.h"
#include "games/bonuses/overlays/progressive/OverlaysBesideModule.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "games/titles/GmbRll_2_5R_1024W/Gimbo2Overlays.h"

namespace Games::Shared {
namespace {

struct Window : Component, virtual ISymbolWindowForwarder {
  void ForwardData(const INetworkData&) override {}
};

// One badge on each of five reels, which all show the same.
class OverlaysBesideModuleTest : public WorldTest {
 protected:
  OverlaysBesideModuleTest() {
    Integration::CabinetInterface::ICabinetManager::Use<Integration::CabinetInterface::TestCabinet>();
  }
  template <class T>
  T& Badges(std::vector<std::string> reel, const std::string& module) {
    // Inactive until its references and priorities are set, so that the components don't wake half
    // wired. The stage keeps the object, so the returned reference stays good for the test.
    SceneObject& object = stage.AddChild("Badges", false);
    auto& marks = object.Add<GenericDataForwarder>();
    for (const char* name : {"Presence", "FLGDOverlays"}) {
      marks.dataPieces.push_back({.name = name, .paths = {name}, .type = Integration::DataType::IntArray});
    }
    auto& badges = object.Add<T>();
    badges.OverlayPositions_ = &marks;
    badges.symbolPriorities = {{"A", 5}, {"B", 9}, {"D", 7}};
    auto& window = object.Add<Window>();
    badges.symbolWindowForwarderObject = &window;
    object.SetActive(true);
    window.SymbolWindowChanged(SymbolNames(5, std::move(reel)), false);
    marks.ForwardData(FromJson(module));
    badges.ForwardData(FromJson(R"({"reels":[true,true,true,true,true]})")["reels"]);
    badges.AllDataForwarded("machine/spin");
    return badges;
  }
  // Places count down one reel after the other, so the remainder is the row: with three rows,
  // place 5 is reel 1, row 2. Rows must stay below ten to give one digit per reel.
  static std::string Rows(const FishingProgressiveOverlayController& badges, int rows) {
    std::string text;
    for (const int place : badges.OverlayPositions()) text += std::to_string(place % rows);
    return text;
  }
};

}  // namespace

TEST_F(OverlaysBesideModuleTest, LeaveTheBestSymbolToTheMarks) {
  using Gimbo2 = GmbRll_2_5R_1024W::Gimbo2ProgressiveOverlayController;
  // B is best, in row 1, and D second, in row 2. Marks 1 and 3 on reels 0 and 2 push the badge to
  // D, while 0 and 2 leave it on B; the FLP controller does the reverse. The shorter list belongs
  // to reels 1 to 3, so it moves the badges of reels 1 and 3.
  const std::string marks = R"({"Presence":[1,0,3,2,0]})", inTheMiddle = R"({"FLGDOverlays":[1,0,1]})";
  EXPECT_EQ(Rows(Badges<FishingLinesProgressiveOverlayController>({"A", "B", "D"}, marks), 3), "21211");
  EXPECT_EQ(Rows(Badges<FishingLinesProgressiveOverlayController>({"A", "B", "D"}, inTheMiddle), 3), "12121");
  EXPECT_EQ(Rows(Badges<FishingFLPProgressiveOverlayController>({"A", "B", "D"}, marks), 3), "12122");
  EXPECT_EQ(Rows(Badges<Gimbo2>({"A", "B", "D"}, marks), 3), "21211");
  EXPECT_EQ(Rows(Badges<Gimbo2>({"A", "B", "C", "B"}, marks), 4), "11111") << "two are equally good";
}

TEST_F(OverlaysBesideModuleTest, AreFramedWhereTheyHaveWonAJackpot) {
  auto& badges = Badges<FishingLinesProgressiveOverlayController>({"A", "B", "D"}, "{}");
  auto& boxes = stage.AddChild("Boxes").Add<MarrelOzzoWinBoxContainer>();
  boxes.overlayController = &badges;
  // A box has the number reel * 3 + row, so the win at [0,0] and [1,2] lights 0 and 5. The
  // progressive win names no places and is framed at the badges instead, in row 1 of each reel.
  for (int i = 0; i < 15; ++i) {
    SceneObject& box = stage.AddChild("Box", false);
    boxes.winBoxes.push_back(&box.Add<LineRenderer>());
  }
  const auto framed = [&] {
    std::string text;
    for (int i = 0; i < 15; ++i) text += boxes.winBoxes[i]->Owner().Active() ? std::to_string(i) + " " : "";
    return text;
  };
  auto& wins = stage.AddChild("Wins").Add<TempMRZWinsForwarder>();
  struct Listener : Component {
    void Hear(const WinList& wins) { last = wins; }
    WinList last;
  };
  auto& listener = stage.AddChild("Listener").Add<Listener>();
  wins.ForwardWins.Add(&listener, &Listener::Hear);
  wins.ForwardData(FromJson(R"({"SpinResult":{"Winnings":{"WaysWins":{"0":{"WinType":3,"Locations":[[0,0],[1,2]]}},)"
                            R"("ProgressiveWins":{"0":{"WinType":4,"ProgressiveLevelName":"Mini"}}}}})"));
  ASSERT_EQ(listener.last.size(), 2u);
  boxes.Display(listener.last[0], {});
  EXPECT_EQ(framed(), "0 5 ");
  boxes.Stop(listener.last[0]);
  boxes.Display(listener.last[1], {});
  EXPECT_EQ(framed(), "1 4 7 10 13 ");
  // The badges leave before the win stops, so Stop can't find its boxes by their present places.
  badges.ForwardData(FromJson(R"({"reels":[false,false,false,false,false]})")["reels"]);
  badges.AllDataForwarded("machine/spin");
  boxes.Stop(listener.last[1]);
  EXPECT_EQ(framed(), "") << "also when they have gone";
}

// The shared jackpot's marks belong to the reels of the base game.
TEST_F(OverlaysBesideModuleTest, LetThePlayerComeBackToABonusWithoutMarks) {
  struct Disable : DynamicExtensionDelay {
    void PerformDelayAction(const DelayCallback&) override { ++times; }
    int times = 0;
  };
  auto& locations = stage.Add<GameLocationManager>();
  auto& disable = stage.Add<Disable>();
  auto& marks = stage.Add<MarrelOzzoLinesGMJOverlayController>();
  marks.DisableGMJ = &disable;
  // Neither an unknown location nor the base game starts the step. In the free games loading and
  // receiving control start it once each, which makes two.
  marks.OnPowerHitGameLoaded("", {}, {});
  locations.SetGameLocation("", "Base", std::string("Base"));
  marks.OnPowerHitGameLoaded("", {}, {});
  EXPECT_EQ(disable.times, 0);
  locations.SetGameLocation("Base", "FreeGames", std::string("FreeGames"));
  marks.OnPowerHitGameLoaded("", {}, {});
  marks.OnPowerHitGameReceivedControl("", {}, {});
  EXPECT_EQ(disable.times, 2);
}

}  // namespace Games::Shared
