#include "FromJson.h"
#include "games/bonuses/massiveways/MassiveWaysReelController.h"
#include "games/core/reels/ReelArea.h"

namespace Games::Shared {

namespace {

// Three reels over a strip from A to G, in a window from 456 down to -440.
class MassiveWaysReelTest : public ReelArea {
 protected:
  MassiveWaysReelTest() {
    for (int i = 0; i < 3; ++i) {
      auto& reel = area.AddChild("Reel").Add<MassiveWaysReel>();
      reel.visibleReelHeight = 3;
      reel.spinDuration = 0.3f;
      for (int mount = 0; mount < 18; ++mount) reel.Owner().AddChild("Mount");
      reels.reels.push_back(&reel);
    }
    reels.symbolPool = &pool;
    reels.allowSlamQueue = true;
    controller.reelContainer = &reels;
    controller.reelHeightsForwarder = &heights;
    heights.dataPieces = {{"ReelHeights", {"ReelHeights"}, Integration::DataType::IntArray}};
    controller.reelStripsForwarder = &strips;
    controller.reelStopsForwarder = &stops;
    area.SetActive(true);
    Frames(1);
    Say("machine/info", "[4,4,4]", "[0,0,0]",
        R"({"Rows":4,"Strips":{"0":["A","B","C","D","E","F","G"],"1":["A","B","C","D","E","F","G"],)"
        R"("2":["A","B","C","D","E","F","G"]}})");
  }

  void Say(const std::string& command, const std::string& newHeights, const std::string& newStops,
           const std::string& newStrips = "") {
    if (!newStrips.empty()) strips.ForwardData(FromJson(newStrips));
    heights.ForwardData(FromJson(R"({"ReelHeights":)" + newHeights + "}"));
    stops.ForwardData(FromJson(R"({"s":)" + newStops + "}")["s"]);
    controller.AllDataForwarded(command);
  }

  MassiveWaysReel& ReelAt(int index) {
    return dynamic_cast<MassiveWaysReel&>(*reels.reels[static_cast<size_t>(index)]);
  }
  // From above the window to below it. What is not where its row is has a mark.
  std::string Shown(int index) {
    std::string shown;
    MassiveWaysReel& reel = ReelAt(index);
    const float size = 896.0f / static_cast<float>(reel.ReelHeight());
    for (int row = -1; row <= reel.ReelHeight(); ++row) {
      const auto* const mount = reel.GetSymbolMount(row);
      const bool isThere = mount && mount->symbol && mount->symbol->Owner().ActiveInScene();
      shown += isThere ? mount->symbol->symbolName : "-";
      const float center = 456 - (static_cast<float>(row) + 0.5f) * size;
      if (mount && std::abs(mount->mountPoint->localPosition.y - center) > 0.01f) shown += "!";
    }
    return shown;
  }
  void Spin() {
    controller.PrepareSpin();
    controller.Spin();
  }
  void Wait() {
    for (int frame = 0; frame < 600 && controller.IsSpinning(); ++frame) Frames(1);
    ASSERT_FALSE(controller.IsSpinning());
  }

  SceneObject& area = stage.AddChild("Reels", false);
  ReelContainer& reels = area.Add<ReelContainer>();
  GenericDataForwarder& heights = area.Add<GenericDataForwarder>();
  ReelStripsDataForwarder& strips = area.Add<ReelStripsDataForwarder>();
  ReelStopsDataForwarder& stops = area.Add<ReelStopsDataForwarder>();
  MassiveWaysReelController& controller = area.Add<MassiveWaysReelController>();
};

}  // namespace

// However high they were, and whenever the reply comes or the player loses his patience.
TEST_F(MassiveWaysReelTest, LandsWithTheRowsThatTheServerWants) {
  EXPECT_EQ(Shown(0), "GABCDE");
  const struct {
    const char* heights;
    int framesBeforeReply;  // below 0 it is there before the reels start
    int framesBeforeSlam;
    const char* shown[3];
  } spins[] = {{"[2,7,4]", 20, -1, {"ABCD", "ABCDEFGAB", "ABCDEF"}},
               {"[7,2,4]", 80, -1, {"ABCDEFGAB", "ABCD", "ABCDEF"}},
               {"[7,7,7]", 0, -1, {"ABCDEFGAB", "ABCDEFGAB", "ABCDEFGAB"}},
               {"[2,3,5]", -1, -1, {"ABCD", "ABCDE", "ABCDEFG"}},
               {"[6,2,2]", 20, 3, {"ABCDEFGA", "ABCD", "ABCD"}},
               {"[3,6,7]", -1, 0, {"ABCDE", "ABCDEFGA", "ABCDEFGAB"}},
               {"[1,1]", 20, -1, {"ABCDE", "ABCDE", "ABCDE"}},  // a wrong number: they are as at first
               {"[4,2147483647,4]", 20, -1, {"ABCDE", "ABCDE", "ABCDE"}}};
  for (const auto& spin : spins) {
    SCOPED_TRACE(spin.heights);
    controller.PrepareSpin();
    if (spin.framesBeforeReply < 0) Say("machine/spin", spin.heights, "[1,1,1]");
    const int before = ReelAt(0).ReelHeight();
    controller.Spin();
    Frames(std::max(1, spin.framesBeforeReply));
    EXPECT_EQ(ReelAt(0).ReelHeight(), before) << "until it has landed";
    if (spin.framesBeforeReply >= 0) Say("machine/spin", spin.heights, "[1,1,1]");
    if (spin.framesBeforeSlam >= 0) {
      Frames(spin.framesBeforeSlam);
      controller.Slam();
    }
    Wait();
    for (int reel = 0; reel < 3; ++reel) EXPECT_EQ(Shown(reel), spin.shown[reel]) << reel;
  }
}

// Also when each of them has symbols of another size.
TEST_F(MassiveWaysReelTest, LandsInAnEvenBeat) {
  for (int reel = 0; reel < 3; ++reel) ReelAt(reel).landingDuration = 0.3f;
  std::vector<double> landings;
  Object listener;
  reels.ReelBounced.Add({&listener, [&](int) { landings.push_back(Clock::Now()); }});
  for (const char* rows : {"[2,7,3]", "[7,2,6]", "[3,3,7]"}) {
    landings.clear();
    Spin();
    Frames(10);
    Say("machine/spin", rows, "[3,5,1]");
    Wait();
    ASSERT_EQ(landings.size(), 3);
    EXPECT_NEAR(landings[1] - landings[0], 0.3, 0.035) << rows;
    EXPECT_NEAR(landings[2] - landings[1], 0.3, 0.035) << rows;
  }
}

// B and D are taken out of A to E. What is above the strip's stop comes after them, whatever the strip has there.
TEST_F(MassiveWaysReelTest, LetsSymbolsFall) {
  Spin();
  Say("machine/spin", "[5,5,5]", "[0,0,0]");
  Wait();
  bool isOver = false;
  Object listener;
  const Event<> over{&listener, [&] { isOver = true; }};
  const SymbolNames window = {{"F", "G", "A", "C", "E"}, {"A", "B", "C", "D", "E"}, {"C", "A", "B", "C", "D"}};
  const std::vector<std::vector<int>> removed = {{1, 3}, {}, {4}};

  controller.CascadeReels(window, removed, 0.5f, 0.2f, 0.1f, over, false);
  EXPECT_EQ(Shown(1), "GABCDEF");
  Frames(15);  // a quarter of a second: the first one falls, the third one waits
  EXPECT_NE(Shown(0), "EFGACE-");
  EXPECT_FALSE(isOver);
  Frames(31);
  EXPECT_FALSE(isOver) << "0.3 s for the third reel, and 0.5 s more";
  Frames(4);
  EXPECT_TRUE(isOver);
  EXPECT_EQ(Shown(0), "EFGACEF");
  EXPECT_EQ(Shown(2), "FCABCDF") << "the server's C, not the G of the strip";

  // In a hurry, again. Nobody is called any more.
  isOver = false;
  controller.CascadeReels({{"D", "E", "F", "G", "A"}, {}, {}}, {{3, 4, 4, 9}, {}, {}}, 0.5f, 0, 0, over, false);
  Frames(5);
  controller.SlamCascades();
  EXPECT_EQ(Shown(0), "CDEFGAF");
  Frames(60);
  EXPECT_FALSE(isOver);

  // The window of the whole spin, as its controller shows it in the end: nothing moves.
  controller.SnapSymbolWindow({{"D", "E", "F", "G", "A"}, window[1], window[2]}, {-4, 0, -1});
  EXPECT_EQ(Shown(0), "CDEFGAF");

  // A spin that is refused leaves what has fallen.
  Spin();
  Frames(30);
  controller.CancelSpin();
  EXPECT_EQ(Shown(0), "CDEFGAB");
  EXPECT_EQ(Shown(2), "FCABCDE");

  // And the next one lands as any other.
  Spin();
  Say("machine/spin", "[3,3,3]", "[2,2,2]");
  Wait();
  EXPECT_EQ(Shown(0), "BCDEF");
}

}  // namespace Games::Shared
