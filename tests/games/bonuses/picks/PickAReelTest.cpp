/*
 * Plays a reel game in which the server may name reels that keep turning until the player touches
 * one of three buttons. The reply is read first; Spin then turns the five reels and hands out
 * their stops. A named reel and those behind it wait while three extra reels show what can be
 * picked. The tests read the result as one letter per reel.
 */
#include "games/bonuses/picks/TouchedButtons.h"
#include "games/bonuses/picks/reels/PickAReelController.h"
#include "games/bonuses/picks/reels/PickAReelReelController.h"
#include "games/bonuses/picks/reels/PickAReelSteps.h"

namespace Games::Shared {
namespace {

// Five reels over strips from A to G, and the three that come up. What is shown of them takes no time.
class PickAReelTest : public TouchedButtons {
 protected:
  // Both objects are created switched off and switched on once their components are wired, so
  // nothing starts half connected. The strips must be read before Initialize takes them, and the
  // requests made so far are dropped at the end.
  PickAReelTest() {
    Open();
    auto& list = symbols.Add<SymbolList>();
    for (const std::string& name : strip) {
      auto& symbol = symbols.AddChild(name).Add<Symbol>();
      symbol.symbolName = name;
      list.allSymbolReferences.push_back(&symbol);
    }
    pool.symbolList = &list;
    symbols.SetActive(true);
    Read(R"({"Rows":3,"Strips":{"0":["A","B","C","D","E","F","G"],"1":["A","B","C","D","E","F","G"],)"
         R"("2":["A","B","C","D","E","F","G"],"3":["G","F","E","D","C","B","A"],"4":["A","B","C","D","E","F","G"]}})",
         strips);

    reels.symbolPool = &pool;
    reels.pickAReelDataForwarder = &data;
    for (int i = 0; i < 5; ++i) reels.reels.push_back(&AddReel<Reel>());
    controller.reelContainer = &reels;
    controller.pickAReelDataForwarder = &data;
    for (int i = 0; i < 3; ++i) lifts.Reels.push_back(&AddReel<PickAReelReel>());
    lifts.baseGameSymbolPool = &pool;
    lifts.baseGameReelStripsDataForwarder = &strips;
    lifts.pickButtonContainer = &AddButtons<PickButton>(3);
    auto& spin = area.Add<PickAReelSpinReelsDelay>();
    spin.pickAReelController = &lifts;
    lifts.IntroFlow = &spin;
    lifts.PickSelectionFlow = &area.Add<PickAReelStopReelsDelay>();
    area.SetActive(true);
    Frames(1);
    reels.Initialize(3, strips.ReelStrips(), {}, {0, 0, 0, 0, 0});
    Server().TakeRequests();
  }

  template <class T>
  static void Read(const std::string& json, T& forwarder) {
    forwarder.ForwardData(FromJson(json));
  }
  template <class T>
  Reel& AddReel() {
    Reel& reel = area.AddChild("Reel").Add<T>();
    reel.visibleReelHeight = 3;
    reel.spinDuration = 0.3f;
    reel.Owner().Add<BoxCollider2D>();
    // Five mounts serve three visible rows: row -1 lies at y 100, above the window, rows 0 to 2 at
    // 0, -100 and -200, and row 3 at -300, below it.
    for (int row = -1; row <= 3; ++row) {
      reel.Owner().AddChild("Mount").localPosition.y = static_cast<float>(-100 * row);
    }
    return reel;
  }
  // The stops arrive when the reels have already turned for two frames. A reel that still turns
  // 300 frames later is being held, not merely slow.
  void Spin(const std::vector<int>& stops, bool slams = false) {
    reels.PrepareSpin();
    reels.Spin();
    Frames(2);
    reels.SetReelStops(stops);
    if (slams) reels.Slam();
    Frames(300);
  }
  // The first symbol of each reel that has landed.
  static std::string Landed(const std::vector<Ref<Reel>>& which) {
    std::string landed;
    for (const auto& reel : which) landed += reel->IsIdle() ? reel->GetSymbol(0)->symbolName : "-";
    return landed;
  }

  const std::vector<std::string> strip{"A", "B", "C", "D", "E", "F", "G"};
  // Members are initialised in the order of their declaration, so both objects must stand above
  // the components that are added to them.
  SceneObject& symbols = stage.AddChild("Symbols", false);
  SceneObject& area = stage.AddChild("Area", false);
  SymbolPool& pool = symbols.Add<SymbolPool>();
  ReelStripsDataForwarder& strips = area.Add<ReelStripsDataForwarder>();
  PickAReelDataForwarder& data = area.Add<PickAReelDataForwarder>();
  PickAReelReelContainer& reels = area.Add<PickAReelReelContainer>();
  PickAReelController& controller = area.Add<PickAReelController>();
  PickAReelReelController& lifts = area.Add<PickAReelReelController>();
};

std::string Info(const std::string& stops) {
  std::string info;
  // Each character is one stop, so only 0 to 9 can be written: "34" gives two entries, with
  // ReelStop 3 and ReelStop 4.
  for (const char stop : stops)
    info += std::string(info.empty() ? "" : ",") + R"({"GoodPick":true,"ReelStop":)" + stop + "}";
  return "[" + info + "]";
}

std::string PickReels(const std::vector<std::pair<int, std::string>>& reels) {
  std::string all;
  for (const auto& [reel, stops] : reels) {
    all += (all.empty() ? "" : ",") + (R"({"ReelIndex":)" + std::to_string(reel)) + R"(,"Info":)" + Info(stops) + "}";
  }
  return R"({"Type":"BigWin","Reels":[)" + all + "]}";
}

}  // namespace

TEST_F(PickAReelTest, OneReelAfterTheOtherWaitsForThePlayer) {
  Read(PickReels({{2, "345"}, {3, "012"}}), data);
  // Reel 4 has no pick of its own but must wait for those before it. It lands on F, stop 5 of its
  // strip, once reel 3 is done.
  Spin({1, 2, 3, 0, 5});
  // Nothing else lands them.
  reels.SpinForever(false, std::vector<int>());
  reels.Slam();
  Frames(300);
  EXPECT_EQ(Landed(reels.reels), "BC---");
  EXPECT_FALSE(reels.reels[2]->Get<Collider2D>()->SwitchedOn());

  Touch(1);
  EXPECT_EQ(Server().requests.back()["params"]["PowerHitData"]["GameData"]["PickAReelsPerformed"].GetIntData(), 1);
  EXPECT_EQ(Landed(reels.reels), "BCD--");
  EXPECT_EQ(lifts.PickAReelReelIndex(), 3);
  Frames(300);
  EXPECT_EQ(Landed(reels.reels), "BCD--");

  // The player gets the first one wherever he picks, and the others lie beside it. This strip runs the other way.
  Touch(2);
  // Stops 0, 1 and 2 of strip 3 are G, F and E. G goes to place 2, which was touched, and F and E
  // fill places 0 and 1.
  EXPECT_EQ(Landed(lifts.Reels), "FEG");
  EXPECT_EQ(Server().requests.back()["params"]["PowerHitData"]["GameData"]["PickAReelsPerformed"].GetIntData(), 2);
  Frames(300);
  EXPECT_EQ(Landed(reels.reels), "BCDGF");
  EXPECT_FALSE(controller.IsPickAReelActive());

  // The next spin has none.
  data.OnDataPathFailed("machine/spin");
  Spin({6, 5, 4, 3, 2});
  EXPECT_EQ(Landed(reels.reels), "GFEDC");
}

TEST_F(PickAReelTest, NoTwoToPickFromTurnInStep) {
  Read(PickReels({{2, "345"}}), data);
  lifts.IntroFlow = {};  // they would turn already
  for (int i = 0; i < 30; ++i) {
    // Set up repeatedly from the same data, so that an arrangement which varies is caught too.
    // Stops 3, 4 and 5 must show three different letters at once; two alike would shrink the set.
    lifts.SetUpReels(false, 2, data.Info());
    const std::string first = Landed(lifts.Reels);
    EXPECT_EQ(std::set<char>(first.begin(), first.end()).size(), 3) << first;
  }
}

// Whether he may is up to the scene: here its buttons are always open, and its reels come up until he has picked.
TEST_F(PickAReelTest, LetsThePlayerPickDuringTheIntro) {
  struct Endless : Step {
    void Perform() override {}
  };
  // This step doesn't report its end, so a pick that waited for the intro would leave reels 2 to 4
  // turning.
  lifts.IntroFlow = &area.Add<Endless>();
  Read(PickReels({{2, "345"}}), data);
  Spin({1, 2, 3, 0, 5});
  ASSERT_TRUE(IsOpen(1));
  Touch(1);
  Frames(300);
  EXPECT_EQ(Landed(reels.reels), "BCDGF");
}

TEST_F(PickAReelTest, LandsByItselfWhatThePlayerCannotPick) {
  // In turn: the very first reel is named, only two stops are given for three buttons, the reel
  // doesn't exist, there are no reels, and a reel comes without stops.
  for (const auto& reply : {PickReels({{0, "123"}}), PickReels({{2, "12"}}), PickReels({{9, "123"}}),
                            std::string(R"({"Type":"BigWin"})"), std::string(R"({"Reels":[{"ReelIndex":2}]})")}) {
    SCOPED_TRACE(reply);
    Read(reply, data);
    Spin({6, 5, 4, 3, 2});
    EXPECT_EQ(Landed(reels.reels), "GFEDC");
    Spin({1, 2, 3, 3, 4}, true);
    EXPECT_EQ(Landed(reels.reels), "BCDDE");
  }
  TakeLog();
}

}  // namespace Games::Shared
