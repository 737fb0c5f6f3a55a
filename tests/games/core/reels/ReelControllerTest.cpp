#include "FromJson.h"
#include "ReelArea.h"
#include "games/core/reels/ReelController.h"

namespace Games::Shared {

namespace {

// A controller with two reels, and the forwarders that it learns from.
class ReelControllerTest : public ReelArea {
 protected:
  ReelController& AddController() {
    SceneObject& object = stage.AddChild("Reels", false);
    auto& container = object.Add<ReelContainer>();
    container.symbolPool = &pool;
    for (int i = 0; i < 2; ++i) container.reels.push_back(&AddReel(i));
    auto& controller = object.Add<ReelController>();
    controller.reelContainer = &container;
    controller.reelStripsForwarder = &strips;
    controller.reelStopsForwarder = &stops;
    object.SetActive(true);
    Frames(1);
    return controller;
  }

  void Receive(const std::string& command, const std::string& reelStops, const std::string& reels = "") {
    if (!reels.empty()) strips.ForwardData(FromJson(reels));
    if (!reelStops.empty()) stops.ForwardData(FromJson(R"({"at":)" + reelStops + "}")["at"]);
    for (ReelController* controller : stage.AllBelow<ReelController>()) controller->AllDataForwarded(command);
  }
  static std::string Window(const ReelController& controller) {
    std::string window;
    for (const auto& reel : controller.reelContainer->SymbolWindow()) {
      for (const std::string& name : reel) window += name;
      window += " ";
    }
    return window;
  }

  const std::string machine = R"({"Rows":3,"Strips":{"0":["A","B","C","D"],"1":["E","F","G"]}})";
  ReelStripsDataForwarder& strips = stage.AddChild("Strips").Add<ReelStripsDataForwarder>();
  ReelStopsDataForwarder& stops = stage.AddChild("Stops").Add<ReelStopsDataForwarder>();
};

}  // namespace

TEST_F(ReelControllerTest, FollowsTheServersReplies) {
  ReelController& controller = AddController();
  EXPECT_FALSE(controller.IsSpinning());
  Receive("machine/spin", "[1,1]");  // before the machine is known
  EXPECT_EQ(Window(controller), "  ");
  Receive("machine/info", "[3,2]", machine);
  EXPECT_EQ(Window(controller), "DAB GEF ");
  EXPECT_FALSE(controller.Slam());

  controller.PrepareSpin();
  controller.Spin();
  Receive("machine/presentationComplete", "");
  Frames(120);
  EXPECT_TRUE(controller.IsSpinning());
  Receive("machine/spin", "[1,0]");
  EXPECT_TRUE(controller.Slam());
  EXPECT_FALSE(controller.IsSpinning());
  EXPECT_EQ(Window(controller), "BCD EFG ");
  controller.SnapSymbolWindow({{"G"}, {"A", "A", "A"}});
  EXPECT_EQ(Window(controller), "GCD AAA ");
}

TEST_F(ReelControllerTest, StandsSomewhereWhenTheServerDoesNotSay) {
  ReelController& controller = AddController();
  Receive("machine/info", "", machine);
  EXPECT_TRUE(controller.HasBeenInitialized());
  EXPECT_EQ(Window(controller).size(), 8);
}

TEST_F(ReelControllerTest, WaitsForStripsThatComeWithASpin) {
  ReelController& controller = AddController();
  Receive("machine/info", "");
  EXPECT_TRUE(controller.AwaitsStrips());
  controller.PrepareSpin();
  controller.Spin();
  Frames(10);
  EXPECT_FALSE(controller.IsSpinning());
  Receive("machine/spin", "[3,2]", machine);
  EXPECT_EQ(Window(controller), "DAB GEF ");
  for (const auto& reel : stage.AllBelow<Reel>()) ExpectAtRest(*reel);
}

TEST_F(ReelControllerTest, ShowsWhereAnotherAreaHasStopped) {
  ReelController& base = AddController();
  base.saveSharedReelStops = true;
  ReelController& feature = AddController();
  feature.useSharedReelStops = true;
  Receive("machine/info", "[0,0]", machine);
  feature.Owner().SetActive(false);
  Receive("machine/spin", "[2,1]");
  feature.Owner().SetActive(true);
  EXPECT_EQ(Window(feature), "CDA FGE ");
}

}  // namespace Games::Shared
