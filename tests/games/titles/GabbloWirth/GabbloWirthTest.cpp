/*
 * Tests the game's components on a bare stage: replies are fed in as JSON through forwarders, time
 * passes by Frames, and what happened is compared as a short string. Objects whose parts need each
 * other from the start are built inactive, wired, and switched on last. The fixtures keep
 * references to what their helpers build, so the order of calls matters: Tell before Resume for
 * the gossip, Phones before Win and Tell for the telephones. The crow is wired by the constructor
 * of its fixture.
 */
#include "FromJson.h"
#include "games/core/flow/PlayedGame.h"
#include "games/core/steps/StepTest.h"
#include "games/titles/GabbloWirth/GabbloWirthCrowController.h"
#include "games/titles/GabbloWirth/gossip/GossipAwards.h"
#include "games/titles/GabbloWirth/gossip/GossipScene.h"
#include "games/titles/GabbloWirth/world/WorldFeature.h"
#include "games/titles/GabbloWirth/world/WorldSteps.h"

namespace Games::GabbloWirth {
namespace {

// What the gossip of a ring comes to: "4 calls: 1000 1750 2250 2250".
struct Ring {
  const char* name;
  int picked, calls;
  const char* values;
  // Pairs of place and total so far, one for each call, each followed by a blank.
  const char* gossip;
};

class GabbloWirthGossipTest : public PlayedGame {
 protected:
  void Tell(const std::string& parameters) {
    SceneObject& object = stage.AddChild("Gossip");
    calls = &object.Add<CurrentCallData>();
    auto& forwarder = object.Add<GossipBonusParametersForwarder>();
    forwarder.dataListeners = {{}, calls};
    forwarder.ForwardData(FromJson(R"({"SpinResult":{"GossipBonusParameters":{)" + parameters + "}}}"));
  }
  // Takes the way of a game that is opened again: the saved Iteration becomes the current call.
  // Tell has to come first, since it creates calls.
  void Resume(int call) {
    calls->OnPowerHitGameLoaded("", FromJson(R"({"GameData":{"Iteration":)" + std::to_string(call) + "}}"), {});
  }

  Ref<CurrentCallData> calls;
};

class GabbloWirthGossipDataTest : public GabbloWirthGossipTest, public testing::WithParamInterface<Ring> {};

// Resumes at one call after another, as if the game had been closed at each. The total before a
// call has to equal the total after the one before it, or the loop ends.
TEST_P(GabbloWirthGossipDataTest, CountsCallByCall) {
  const Ring& ring = GetParam();
  Tell(Format(R"("PickedIndex":{0},"InitialCalls":{1},"CallValues":[{2}],"TotalBonusWin":1)", ring.picked, ring.calls,
              ring.values));
  std::string gossip;
  std::int64_t before = 0;
  for (int call = 0; call < 12; ++call) {
    Resume(call);
    if (calls->PreviousCallTotalBonusValue() != before) break;
    before = calls->CurrentCallTotalBonusValue();
    gossip += Format("{0}:{1} ", calls->CurrentCallIndex(), before);
  }
  EXPECT_EQ(gossip.substr(0, std::string_view(ring.gossip).size()), ring.gossip);
}

// In AddsCalls the ring has four places and begins at 2: 1000 there, with two calls added to the
// first 2, then 1750 at 3, 2250 at 0, and at 1 the 2X leaves 2250. ComesRound passes place 0 twice
// in its 5 calls, so its 100 counts twice: 100 + 10 + 10 + 100 + 10 = 230.
INSTANTIATE_TEST_SUITE_P(
    All, GabbloWirthGossipDataTest,
    testing::Values(Ring{"AddsCalls", 2, 2, R"("500","2X","1000_2","750")", "2:1000 3:1750 0:2250 1:2250 "},
                    // The first one has told his twice, and the total has only grown.
                    Ring{"ComesRound", 0, 5, R"("100","10","10")", "0:100 1:110 2:120 0:220 1:230 "},
                    Ring{"Nobody", 1, 0, R"("100","200")", "1:0 "}),
    [](const auto& info) { return info.param.name; });

// Keeps TotalCalls for each time data arrives, so a reply that is not passed on leaves no entry.
struct HeardGossip : Component, virtual IDataListener<IGossipBonusParameters> {
  void UpdateData(const IGossipBonusParameters& data) override { calls.push_back(data.TotalCalls); }
  std::vector<int> calls;
};

TEST_F(GabbloWirthGossipTest, EndsHoweverManyCallsTheyAdd) {
  auto& heard = stage.AddChild("Heard").Add<HeardGossip>();
  auto& forwarder = stage.AddChild("Gossip").Add<GossipBonusParametersForwarder>();
  forwarder.dataListeners = {&heard};
  const auto tell = [&](const std::string& parameters) {
    forwarder.ForwardData(FromJson(R"({"SpinResult":{"GossipBonusParameters":{)" + parameters + "}}}"));
  };
  // 2 calls and one added by each of the three make 5. The fourth and fifth reach places 0 and 1
  // again, and if they added once more there, the ring would go on for ever.
  tell(R"("PickedIndex":0,"InitialCalls":2,"CallValues":["1_1","1_1","1_1"])");
  // The four calls given at the start go to 0, 1, 2 and 0, and the one added counts both times: 4
  // + 1 + 1 = 6.
  tell(R"("PickedIndex":0,"InitialCalls":4,"CallValues":["1_1","1","1"])");  // passes the first one twice
  tell(R"("InitialCalls":4,"CallValues":["1"])");                            // nobody has been picked yet
  tell(R"("PickedIndex":3,"InitialCalls":4,"CallValues":["1"])");            // nobody lives there
  tell(R"("PickedIndex":0,"InitialCalls":2000000000,"CallValues":["1_1","1","1"])");
  // 1 + 2000000000 + 2000000000 is more than a 32-bit int can hold, so the limit of 1000 has to
  // apply before the sum overflows.
  tell(R"("PickedIndex":0,"InitialCalls":1,"CallValues":["1_2000000000","1_2000000000"])");
  EXPECT_EQ(heard.calls, (std::vector{5, 6, 1000, 1000}));
}

TEST_F(GabbloWirthGossipTest, SavesEachCallOnce) {
  Open();
  Tell(R"("PickedIndex":0,"InitialCalls":2,"CallValues":["1","1"])");
  Server().requests.clear();
  calls->IncrementCurrentCall();
  ASSERT_EQ(Server().requests.size(), 1);
  EXPECT_EQ(Server().requests[0]["params"]["PowerHitData"]["GameData"]["Iteration"].GetIntData(), 1);
}

TEST_F(GabbloWirthGossipTest, TakesTheTimeOfTheSameAwardOrTheSmallest) {
  SceneObject& object = stage.AddChild("Times", false);
  auto& times = object.Add<GossipThresholdValues>();
  times.betInfoForwarder = &object.Add<BetInfoForwarder>();
  // Not in order, so neither the first entry nor the last is the smallest. With a wager of 100,
  // 1000 is 10 times the bet and takes 3; 1500 is 15 times, which no entry has, and falls back to
  // the 2 of the smallest, 5.
  times.thresholdValues = {{25, 4}, {5, 2}, {10, 3}};
  object.SetActive(true);
  EXPECT_EQ(times.FindRollupDuration(1000), 2) << "before the first bet";
  times.betInfoForwarder->ForwardBetInfo({.TotalWager = 100});
  EXPECT_EQ(times.FindRollupDuration(1000), 3);
  EXPECT_EQ(times.FindRollupDuration(1500), 2);
}

// The way back

TEST_F(GabbloWirthGossipTest, ShowsTheWayBackRoundTheRing) {
  auto& way = stage.AddChild("Way").Add<ArrowDisplayController>();
  for (int slot = 0; slot < 8; ++slot) {
    SceneObject& object = stage.AddChild("Piece", false);
    auto& piece = object.Add<ArrowObjects>();
    piece.arrow = &object.AddChild("Arrow");
    piece.dash = &object.AddChild("Dash");
    way.arrowObjects.push_back(&piece);
  }
  // Gives the time that the way takes and one sign for each slot: '>' for the arrow, '-' for a
  // dash, '.' for a piece that is off. Hiding them at the end lets the next way start empty.
  const auto shown = [&](int from, int to) {
    std::string pieces = Format("{0}s ", way.DisplayArrowObjects(from, to));
    Frames(150);
    for (const auto& piece : way.arrowObjects) {
      pieces += !piece->Owner().Active() ? '.' : piece->arrow->Active() ? '>' : '-';
    }
    way.InterruptAndHide();
    return pieces;
  };
  // From 5 to 1 the way runs on over the end of the ring: dashes at 6 and 7, the arrow at 0, just
  // before the goal. Three pieces take 1.5 s, and neither end gets one.
  EXPECT_EQ(shown(5, 1), "1.5s >.....--");
  EXPECT_EQ(shown(1, 5), "1.5s ..-->...");
  EXPECT_EQ(shown(2, 2), "0s ........");
  EXPECT_EQ(shown(9, 2), "0s ........");
}

TEST_F(GabbloWirthGossipTest, MarksWhoIsSureToBeCalled) {
  const auto marks = [](int picked, int calls) {
    std::string marks;
    for (const bool mark : GuaranteedCallController::MarksAfter(picked, calls, {0, 2, 0, 0, 1}))
      marks += mark ? 'x' : '.';
    return marks;
  };
  EXPECT_EQ(marks(1, 0), ".....");
  // One step from place 1 leads to 2. The 2 calls of place 1 reach 2 and 3, and so 3 is left to
  // mark.
  EXPECT_EQ(marks(1, 1), "...x.") << "the next one has been called already";
  EXPECT_EQ(marks(1, 2), ".....");
  EXPECT_EQ(marks(4, 3), "...x.");
}

// The telephones

class GabbloWirthWorldBonusTest : public PlayedGame {
 protected:
  // One telephone on each reel. Their reels land as soon as they know where.
  template <class Controller>
  Controller& Phones(int count) {
    SceneObject& object = stage.AddChild("Calls", false);
    auto& list = object.Add<SymbolList>();
    auto& pool = object.Add<SymbolPool>();
    pool.symbolList = &list;
    world = &object.Add<WorldBonusParametersForwarder>();
    wins = &object.Add<WinsForwarder>();
    spins = &object.Add<CurrentSpinData>();
    auto& phones = object.Add<Controller>();
    phones.worldBonusForwarder = world;
    phones.currentSpinData = spins;
    phones.winsForwarder = wins;
    for (int i = 0; i < count; ++i) {
      SceneObject& place = object.AddChild("Column");
      auto& reels = place.Add<LegacyReelContainer>();
      reels.symbolPool = &pool;
      reels.spinSettings.spinTime = 0.1f;
      reels.reels.emplace_back().reelReference = &place.AddChild("Reel").Add<LegacyReel>();
      auto& column = place.Add<WorldColumnController>();
      column.columnIndex = i;
      column.reelContainer = &reels;
      column.defaultParent = &object;
      column.columnRootTransform = &place.AddChild("Root");
      // The row of a win picks one of these: location {2, 1} puts the root of column 2 under Row1.
      column.mountPoints = {&place.AddChild("Row0"), &place.AddChild("Row1")};
      auto& strip = place.Add<WorldReelStopGenerator>();
      strip.reelStripString = "CA BU CA NA B2 CA B2";
      column.reelStopGenerator = &strip;
      column.symbolAnimationController = &place.Add<WorldSymbolAnimationController>();
      column.meterController = &place.Add<WorldMeterController>();
      phones.columnControllers.push_back(&column);
    }
    // Both events write into seen: "spin20 " means that columns 2 and 0 started, in this order,
    // and "done " that the spin is over.
    phones.ReelSpinStarted.Add({&listener, [this](const std::vector<int>& columns) {
                                  seen += "spin";
                                  for (const int column : columns) seen += std::to_string(column);
                                  seen += ' ';
                                }});
    phones.SpinComplete.Add({&listener, [this] { seen += "done "; }});
    object.SetActive(true);
    Frames(1);
    return phones;
  }
  // Takes one inner list for each spin. Its entries follow the order of the places in Win, not the
  // numbers of the columns.
  void Tell(const std::string& values) {
    world->ForwardData(FromJson(R"({"SpinResult":{"WorldBonusParameters":{"SymbolValues":)" + values + "}}}"));
  }
  void Win(std::vector<SymbolLocation> places) {
    auto win = MakeCounted<IWinData>();
    win->WinName = "B2";
    win->SymbolLocations = std::move(places);
    wins->ForwardWins({win});
  }
  // Empties the record, so a check covers just what happened since the last one.
  std::string Seen() { return std::exchange(seen, ""); }

  Ref<WorldBonusParametersForwarder> world;
  Ref<WinsForwarder> wins;
  Ref<CurrentSpinData> spins;
  Object listener;
  std::string seen;
};

TEST_F(GabbloWirthWorldBonusTest, ReadsWhatEachCallBrings) {
  auto& forwarder = stage.AddChild("World").Add<WorldBonusParametersForwarder>();
  std::string heard;
  forwarder.DataReceived.Add({&listener, [&](const IWorldBonusParameters& data) {
                                for (int spin = 0; spin < data.Spins(); ++spin) {
                                  for (const auto type : data.TypesIn(spin)) heard += "-CRN"[static_cast<int>(type)];
                                  for (const auto total : data.RunningTotals[static_cast<size_t>(spin)]) {
                                    heard += Format(" {0}", total);
                                  }
                                  heard += ", ";
                                }
                                heard += std::to_string(data.TotalWorldBonusWin);
                              }});
  forwarder.ForwardData(FromJson(R"({"SpinResult":{}})"));
  forwarder.ForwardData(FromJson(
      R"({"SpinResult":{"WorldBonusParameters":{"SymbolValues":[["100","N","R"],["N","N","250"],["N","N","N"]]}}})"));
  // Whoever gets N is out of the spins after it, but keeps what he has brought: place 0 stays at
  // 100. No total is in the reply, so 350 comes from 100 + 250.
  EXPECT_EQ(heard, "CNR 100 0 0, N-C 100 0 250, --N 100 0 250, 350");
}

// A golden 0 would look like a prize.
TEST_F(GabbloWirthWorldBonusTest, ShowsWhatCallsHaveBroughtOnlyWhenTheyHave) {
  Open();
  auto& column = *Phones<WorldReelsController>(1).columnControllers[0];
  column.totalCreditAwardText = &stage.AddChild("Total").Add<Label>();
  for (const std::int64_t total : {0, 700}) {
    column.DisplayTotalCreditOverSymbol(total);
    EXPECT_EQ(column.totalCreditAwardText->Owner().ActiveInScene(), total > 0) << total;
  }
}

TEST_F(GabbloWirthWorldBonusTest, SpinsOnlyThoseThatStillCall) {
  Open();
  auto& phones = Phones<WorldReelsController>(3);
  Win({{2, 1}, {0, 0}});
  EXPECT_EQ(phones.columnControllers[2]->columnRootTransform->Parent()->name, "Row1");
  Tell(R"([["5","N"],["R","N"],["N","N"]])");
  phones.Initialize();
  int finished = 0;
  const DelayCallback done(&listener, [&](IDelayElement&) { ++finished; });
  phones.PerformDelayAction(done);
  phones.SpinReels();  // which they do already
  Frames(120);
  EXPECT_EQ(Seen(), "spin20 done ");
  // The first N went to column 0, so column 2 alone goes on. Nothing here moves the index but the
  // test.
  spins->CurrentSpinIndex = 1;
  phones.PerformDelayAction(done);
  Frames(60);
  EXPECT_EQ(Seen(), "spin2 done ");
  // Where nobody is left, nobody waits for ever.
  spins->CurrentSpinIndex = 3;
  // Index 3 lies behind the three spins of the reply, so "done " has to come within the call, with
  // no frame played.
  phones.PerformDelayAction(done);
  EXPECT_EQ(Seen(), "spin done ");
  EXPECT_EQ(finished, 3);
}

// They turn until the server has said who answers.
TEST_F(GabbloWirthWorldBonusTest, AsksTheServerWhoAnswers) {
  Open();
  auto& phones = Phones<ModuleWorldReelsController>(2);
  Win({{0, 0}, {1, 0}});
  phones.PreDataForwarded("machine/spin");
  phones.Initialize();
  Server().requests.clear();
  phones.PerformDelayAction({});
  Frames(120);
  phones.InterruptReset(true);  // in vain
  Frames(10);
  // Time has passed and an interrupt has come, and still there is no "done ": neither may end the
  // spin before the reply.
  EXPECT_EQ(Seen(), "spin01 ");
  ASSERT_EQ(Server().requests.size(), 1);
  EXPECT_EQ(Server().requests[0]["params"]["PowerHitData"]["GameData"]["CurrentSpin"].GetIntData(), 0);
  auto& along = Game().RequestManager().AdditionalRequestData;
  EXPECT_EQ(along["ExpectedGame"].GetStringData(), "CallAroundTheWorldBonus");
  phones.PreDataForwarded("machine/spin");
  Win({{1, 1}, {0, 1}});  // they stay where they are
  Tell(R"([["5","N"]])");
  phones.AllDataForwarded("machine/spin");
  Frames(120);
  EXPECT_EQ(Seen(), "done ");
  EXPECT_EQ(phones.columnControllers[0]->columnRootTransform->Parent()->name, "Row0");
  phones.Cleanup();
  EXPECT_FALSE(along.contains("ExpectedGame"));
}

// As long as a module feature goes on, the casino keeps its news to itself.
TEST_F(GabbloWirthWorldBonusTest, PlaysSpinAfterSpinUntilNobodyAnswers) {
  Open();
  auto& phones = Phones<ModuleWorldReelsController>(1);
  Win({{0, 0}});
  SceneObject& object = stage.AddChild("Feature", false);
  auto& awards = object.Add<DelayedWorldAwards>();
  awards.currentSpinData = spins;
  awards.worldBonusForwarder = world;
  awards.reelsController = &phones;
  awards.columnControllers = phones.columnControllers;
  awards.SetActiveColumns({0});
  auto& feature = object.Add<ModuleWorldFeature>();
  feature.featureName = "World";
  feature.worldBonusParameters = world;
  feature.reelsController = &phones;
  feature.currentSpinData = spins;
  feature.spinReels = &phones;
  feature.worldAwards = &awards;
  feature.onFeatureComplete.Add({&listener, [this](const std::string& name) { seen += name; }});
  object.SetActive(true);
  // 5, R and N take three spins. The fourth has no column left and gives "spin done ", after which
  // the feature reports its name.
  Tell(R"([["5"],["R"],["N"],["N"]])");
  phones.Initialize();
  feature.TransitionToFeature();
  Frames(60 * 12);
  EXPECT_EQ(Seen(), "spin0 done spin0 done spin0 done spin done World");
}

// Reels whose spins begin the calls on the spot ask for them each time that the game opens.
TEST_F(GabbloWirthWorldBonusTest, EndsNothingThatHasNotBegun) {
  Open();
  auto& feature = stage.AddChild("Feature").Add<WorldFeature>();
  feature.onFeatureComplete.Add({&listener, [this](const std::string& name) { seen += name; }});
  for (const char* name : {"World", "Base"}) {
    feature.featureName = name;
    feature.RunOnPowerHit({});
  }
  EXPECT_EQ(Seen(), "Base");
}

// The crow

class GabbloWirthCrowTest : public PlayedGame {
 protected:
  GabbloWirthCrowTest() {
    Open();
    SceneObject& object = stage.AddChild("Crow", false);
    object.Add<BoxCollider2D>();
    crow = &object.Add<GabbloWirthCrowController>();
    crow->messageCycleManager = &stage.AddChild("Messages").Add<MessageCycleManager>();
    crow->reelContainer = &reels;
    // Both ends at 2 take the chance out: two spins without a flight, then one with it, so the
    // crow flies at spins 3 and 6.
    crow->randomSpinFlyRange = {2, 2};
    crow->flyingFlow = &Step("flies ");
    for (const char* reaction : {"hops ", "nods "}) crow->pokedFlow.push_back(&Step(reaction));
    object.SetActive(true);
  }
  TestStep& Step(const std::string& name) {
    auto& step = stage.AddChild(name).Add<TestStep>();
    step.finishesAtOnce = true;
    return step;
  }
  bool CanBePoked() const { return crow->Get<Collider2D>()->SwitchedOn(); }

  // Members are initialised before the body of the constructor, so reels exists when the crow gets
  // its address.
  LegacyReelContainer& reels = stage.AddChild("Reels", false).Add<LegacyReelContainer>();
  Ref<GabbloWirthCrowController> crow;
};

TEST_F(GabbloWirthCrowTest, DoesSomethingElseEachTimeAndFliesNowAndThen) {
  crow->crowMessageIndices = {0};
  // Reading the diary empties it, so this drops what the setup has written.
  Diary();
  for (int poke = 0; poke < 3; ++poke) crow->OnColliderDown();
  EXPECT_EQ(Diary(), "hops nods hops ");
  for (int spin = 1; spin <= 6; ++spin) {
    reels.AllReelsStarted();
    EXPECT_FALSE(CanBePoked());
    EXPECT_EQ(Diary(), spin % 3 == 0 ? "flies " : "") << spin;
    reels.AllReelsStopped();
    EXPECT_TRUE(CanBePoked());
  }
}

TEST_F(GabbloWirthCrowTest, IsOnlyThereWithItsMessage) {
  crow->crowMessageIndices = {1};
  Diary();
  crow->OnColliderDown();
  EXPECT_FALSE(CanBePoked());
  for (int spin = 0; spin < 4; ++spin) reels.AllReelsStarted();
  reels.AllReelsStopped();
  EXPECT_FALSE(CanBePoked());
  EXPECT_EQ(Diary(), "");
}

}  // namespace
}  // namespace Games::GabbloWirth
