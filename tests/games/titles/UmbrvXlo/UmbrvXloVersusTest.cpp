#include <fmt/format.h>

#include "FromJson.h"
#include "engine/input/Collider2D.h"
#include "games/bonuses/picks/TouchedButtons.h"
#include "games/core/dash/DiaryCabinet.h"
#include "games/core/flow/StaticObjectManager.h"
#include "games/titles/UmbrvXlo/sections/UVXSceneSteps.h"
#include "games/titles/UmbrvXlo/versus/UVXCoinPotController.h"
#include "games/titles/UmbrvXlo/versus/UVXVSFeatureConditions.h"
#include "games/titles/UmbrvXlo/versus/UVXVSFeatureSteps.h"
#include "games/titles/UmbrvXlo/wins/UVXBonusCompleteDashDataUpdater.h"

namespace Games::UmbrvXlo {
namespace {

// Reels that stop when the test says so, and remember where.
class Section : public ReelContainerBase {
 public:
  void Initialize(int, const SymbolNames&, const PaylinePatterns&, const std::vector<int>& stops) override {
    shown = stops;
  }
  void PrepareSpin() override {}
  void Spin() override { state = ReelState::Spinning; }
  void SetReelStops(const std::vector<int>& stops) override { next = stops; }
  void Slam() override { Stop(); }
  void CancelSpin() override { state = ReelState::Stopped; }
  void SpinForever(bool, const std::vector<int>&) override {}
  void SpinForever(bool, int) override {}
  bool WillLand() const override { return !next.empty(); }
  int ReelCount() const override { return 0; }
  Ref<IReel> Reel(int) const override { return {}; }
  std::vector<std::vector<Ref<Symbol>>> DisplayingSymbols() const override { return {}; }
  ReelState State() const override { return state; }

  void Stop() {
    shown = next;
    state = ReelState::Stopped;
    AllReelsStopped();
  }

  std::vector<int> shown, next;
  ReelState state = ReelState::Stopped;
};

// The feature with its flows, each section with a single reel.
class UmbrvXloVersusTest : public TouchedButtons {
 protected:
  UmbrvXloVersusTest() {
    Open();
    AddButtons<PickButton>(2);
    scene.pickButtonContainer = container;
    scene.featureDataForwarder = &feature;
    scene.trackerPanel = &tracker;
    const auto flow = [&](const char* name) {
      auto& step = stage.AddChild(name).Add<TestStep>();
      step.finishesAtOnce = true;
      return &step;
    };
    scene.pickPresentationDelay = flow("pick ");
    scene.presentResultsFlow = flow("results ");
    scene.respinFlow = &respins;
    for (Side* side : {&zozidu, &duvod}) {
      side->controller.reelContainer = &side->reels;
      side->controller.reelStripsForwarder = &side->strips;
      side->controller.reelStopsForwarder = &side->stops;
      side->controller.coldStopsForwarder = &side->stops;
      side->controller.respinReelStopsForwarder = &side->earlierStops;
      side->respin.reelController = &side->controller;
      side->respin.vsReelSceneController = &scene;
      side->respin.vsFeatureDataForwarder = &feature;
      scene.listOfReelControllers.push_back(&side->controller);
    }
    scene.zoziduReelController = &zozidu.controller;
    scene.duvodReelController = &duvod.controller;
    zozidu.wins.reelSectionName = "Zozidu";
    duvod.wins.reelSectionName = "Duvod";
    tracker.zoziduWinsForwarder = &zozidu.wins;
    tracker.duvodWinsForwarder = &duvod.wins;
    tracker.displays.resize(3);
    for (auto& display : tracker.displays) {
      display.zoziduWinDisplays = {&stage.AddChild("Zozidu").Add<Label>()};
      display.duvodWinDisplays = {&stage.AddChild("Duvod").Add<Label>()};
    }
    tracker.colors = {{0, 1, 0}, {1, 0, 0}, {1, 1, 1}};
    tracker.titleDisplays = {&stage.AddChild("Title").Add<Label>()};
    respins.onPerform = [this] { Respin(); };
    scene.AllPlayElementsFinished.Add({&writer, [] { TestStep::diary += "over "; }});
    parts.SetActive(true);
    Frames(1);
    for (Side* side : {&zozidu, &duvod}) {
      side->strips.ForwardData(FromJson(R"({"Rows":4,"Strips":{"0":["A","B"]}})"));
      side->controller.AllDataForwarded("machine/info");
    }
    scene.PerformSceneIntro({}, {});
    Diary();
  }

  struct Side {
    explicit Side(SceneObject& object)
        : reels(object.Add<Section>()),
          controller(object.Add<UVXVSFeatureReelController>()),
          strips(object.Add<ReelStripsDataForwarder>()),
          stops(object.Add<ReelStopsDataForwarder>()),
          earlierStops(object.Add<UVXVSFeatureRespinReelStopForwarder>()),
          wins(object.Add<UVXVSFeatureWinsForwarder>()),
          respin(object.Add<UVXVSFeatureRespinDelay>()) {}
    Section& reels;
    UVXVSFeatureReelController& controller;
    ReelStripsDataForwarder& strips;
    ReelStopsDataForwarder& stops;
    UVXVSFeatureRespinReelStopForwarder& earlierStops;
    UVXVSFeatureWinsForwarder& wins;
    UVXVSFeatureRespinDelay& respin;
  };

  // Both sections spin again; the flow is over when both stand.
  void Respin() {
    for (Side* side : {&zozidu, &duvod}) side->respin.PerformDelayAction({});
    respins.onPerform = [this] { Respin(); };
  }
  void StopBoth() {
    zozidu.reels.Stop();
    duvod.reels.Stop();
  }
  // What the server says of the whole feature: where the sections stop, and what they win.
  void Forward(int respinsOfIt, std::int64_t zoziduWin, std::int64_t duvodWin, const char* command = "machine/spin") {
    feature.ForwardData(FromJson(fmt::format(R"({{"NumberOfRespins":{},"SelectionIndex":1}})", respinsOfIt)));
    std::string earlier;
    for (int i = 0; i < respinsOfIt; ++i) earlier += fmt::format("{}[{}]", i ? "," : "", i + 1);
    for (Side* side : {&zozidu, &duvod}) {
      side->stops.ForwardData(FromJson(R"({"at":[9]})")["at"]);
      side->earlierStops.ForwardData(FromJson(R"({"PreviousReelStops":[)" + earlier + "]}"));
      const std::int64_t win = side == &zozidu ? zoziduWin : duvodWin;
      const std::string wins = R"({"PaylineWins":{"0":{"WinType":2,"Amount":)" + std::to_string(win) + "}}}";
      side->wins.ForwardData(
          FromJson(R"({"SpinResult":{"Winnings":{")" + side->wins.reelSectionName + "\":" + wins + "}}}"));
      side->controller.AllDataForwarded(command);
    }
    tracker.AllDataForwarded(command);
  }
  void Taken(const char* next) {
    Answer(next);
    scene.AllDataForwarded("machine/spin");
  }
  // The requests since the last time, with how far they say that the player has come.
  std::string Saved() {
    std::string saved;
    for (const INetworkData& request : std::exchange(Server().requests, {})) {
      const INetworkData respinsCompleted = request["params"]["PowerHitData"]["GameData"]["RespinsCompleted"];
      saved += respinsCompleted ? std::to_string(respinsCompleted.GetIntData()) + " " : "";
    }
    return saved;
  }
  std::string Tracked() const {
    std::string text = ReplaceAll(tracker.titleDisplays[0]->text, "\n", " ") + ":";
    for (const auto& display : tracker.displays) {
      const auto& left = *display.zoziduWinDisplays[0];
      if (left.Owner().Active()) text += " " + left.text + "-" + display.duvodWinDisplays[0]->text;
    }
    return text;
  }

  SceneObject& parts = stage.AddChild("Parts", false);
  UVXVSFeatureDataForwarder& feature = parts.Add<UVXVSFeatureDataForwarder>();
  UVXvsTrackerPanel& tracker = parts.AddChild("Tracker").Add<UVXvsTrackerPanel>();
  UVXVSFeatureReelSceneController& scene = parts.Add<UVXVSFeatureReelSceneController>();
  TestStep& respins = parts.AddChild("respin ").Add<TestStep>();
  Side zozidu{parts.AddChild("Zozidu")};
  Side duvod{parts.AddChild("Duvod")};
};

}  // namespace

TEST_F(UmbrvXloVersusTest, SpinsAsOftenAsTheServerSays) {
  Touch(1);
  EXPECT_EQ(scene.GetPickedReelSection(), 1);
  EXPECT_EQ(Server().requests[0]["params"]["ClientResponse"]["pick"].GetStringData(), "1");
  Frames(3);
  EXPECT_EQ(zozidu.reels.state, ReelState::Stopped) << "the server has yet to take the pick";
  Taken("Base");
  Frames(1);
  EXPECT_EQ(Saved(), "0 ");
  Forward(2, 500, 1'200'000);
  Taken("Base");
  StopBoth();
  EXPECT_EQ(zozidu.reels.shown, std::vector{1});
  EXPECT_EQ(Saved(), "0 ");
  StopBoth();
  EXPECT_EQ(duvod.reels.shown, std::vector{2});
  EXPECT_EQ(Diary(), "pick respin ");
  respins.Finish();
  EXPECT_EQ(Saved(), "1 ");
  StopBoth();
  EXPECT_EQ(zozidu.reels.shown, std::vector{9}) << "where the reply says";
  respins.Finish();
  EXPECT_EQ(Saved(), "2 ");
  EXPECT_EQ(Diary(), "respin results over ");
  EXPECT_EQ(Tracked(), "PREVIOUS GAME PLAYED: 500-1.2M");
}

// Otherwise the player could neither go on nor leave.
TEST_F(UmbrvXloVersusTest, AsksAgainWhenItIsRefused) {
  const char* const refusal = R"({"command":"machine/spin","requestId":"1"})";
  Touch(0);
  Server().TakeRequests();
  Server().Refuse(refusal);
  Frames(2, 1);
  EXPECT_EQ(Server().TakeRequests(), "");
  Frames(2, 1);
  EXPECT_EQ(Server().requests.at(0)["params"]["ClientResponse"]["pick"].GetStringData(), "0");
  Taken("Base");
  Frames(1);
  Saved();
  EXPECT_EQ(zozidu.reels.state, ReelState::Spinning);
  Server().Refuse(refusal);
  EXPECT_EQ(zozidu.reels.state, ReelState::Stopped);
  Frames(4, 1);
  EXPECT_EQ(Saved(), "0 ");
  EXPECT_EQ(zozidu.reels.state, ReelState::Spinning);
  Forward(0, 1, 2);
  EXPECT_EQ(Tracked(), "PREVIOUS GAME PLAYED: 1-2");
  Diary();
}

TEST_F(UmbrvXloVersusTest, GoesOnWhereThePlayerHasLeft) {
  const struct {
    const char* saved;
    int respins;
    std::vector<int> shown;
    int spin;
    const char* played;
  } cases[] = {{R"({"GameData":{"RespinsCompleted":0}})", 2, {1}, 1, "respin "},
               {R"({"GameData":{"RespinsCompleted":1}})", 3, {2}, 2, "respin "},
               {R"({"GameData":{"RespinsCompleted":2}})", 2, {9}, 3, "results over "}};
  scene.OnPowerHitGameLoaded("VSFeature", {}, {});
  scene.OnPowerHitGameReceivedControl("VSFeature", {}, {});
  EXPECT_EQ(Diary(), "") << "the player has yet to pick";
  for (const auto& [saved, respinsOfIt, shown, spin, played] : cases) {
    SCOPED_TRACE(saved);
    Forward(respinsOfIt, 0, 0, "machine/info");
    scene.OnPowerHitGameLoaded("VSFeature", FromJson(saved), {});
    EXPECT_EQ(duvod.reels.shown, shown);
    EXPECT_EQ(scene.CurrentSpinIndex(), spin);
    scene.OnPowerHitGameReceivedControl("VSFeature", FromJson(saved), {});
    EXPECT_EQ(Diary(), played);
    respins.InterruptReset(false);
    Diary();
  }
  scene.OnPowerHitGameLoaded("VSFeature", {}, {});
  Saved();
  scene.OnPowerHitGameReceivedControl("VSFeature", {}, {});
  Frames(1);
  EXPECT_EQ(Saved(), "0 ") << "picked, but not spun";
}

TEST_F(UmbrvXloVersusTest, RemembersHowTheLastOnesHaveEnded) {
  tracker.OnPowerHitGameLoaded("Base", {}, {});
  EXPECT_EQ(Tracked(), "PREVIOUS GAMES PLAYED:");
  Forward(0, 5, 5);  // as the reply to a pick
  const std::pair<int, int> games[] = {{900, 0}, {0, 0}, {10, 2000}, {7, 8}};
  for (const auto& [left, right] : games) {
    tracker.AddEntry();
    Forward(0, left, right);
  }
  EXPECT_EQ(Tracked(), "PREVIOUS 3 GAMES PLAYED: 7-8 10-2K 0-0");
  EXPECT_EQ(tracker.displays[0].duvodWinDisplays[0]->color, tracker.colors.winColor);
  EXPECT_EQ(tracker.displays[0].zoziduWinDisplays[0]->color, tracker.colors.loseColor);
  EXPECT_EQ(tracker.displays[2].zoziduWinDisplays[0]->color, tracker.colors.drawColor);

  const INetworkData kept = Integration::ObjectData(
      "", {Integration::ObjectData("GameData", {Integration::ObjectData(UVXCoinPotController::PERSISTENT_DATA_KEY,
                                                                        {tracker.PowerhitData()})})});
  tracker.AddEntry();
  tracker.OnPowerHitGameLoaded("Base", {}, kept);
  EXPECT_EQ(Tracked(), "PREVIOUS 3 GAMES PLAYED: 7-8 10-2K 0-0");
}

// The server keeps both under one name: one that is written without the other would wipe it out.
TEST_F(UmbrvXloVersusTest, KeepsTheCoinsInThePotTogetherWithTheResults) {
  struct Pot : UVXCoinPotController {
    using UVXCoinPotController::SaveCoinCount;
  };
  auto& pot = stage.Add<Pot>();
  pot.trackerPanel = &tracker;
  Frames(1);
  const auto kept = [&] {
    const INetworkData data = Game().RequestManager().AdditionalRequestData["PersistentData"];
    return data ? data["GameData"][UVXCoinPotController::PERSISTENT_DATA_KEY] : INetworkData();
  };
  pot.SaveCoinCount(7, false);
  EXPECT_FALSE(kept()) << "the results have yet to be read";
  tracker.OnPowerHitGameLoaded("Base", {}, {});
  ASSERT_TRUE(kept());
  EXPECT_EQ(kept()["CoinsInPot"].GetIntData(), 7);
  EXPECT_TRUE(kept()["TrackerValues"].GetObjectArrayData().empty());
  tracker.AddEntry();
  Forward(0, 3, 4);
  EXPECT_EQ(kept()["CoinsInPot"].GetIntData(), 7);
  EXPECT_EQ(kept()["TrackerValues"].GetObjectArrayData().at(0)["DuvodWin"].GetLongData(), 4);
}

TEST_F(UmbrvXloVersusTest, BranchesByWhoIsBackedAndWhoWins) {
  std::string passing;
  const auto ask = [&](const char* name, const IConditional& condition) {
    if (condition.Passes()) passing += std::string(name) + " ";
  };
  auto& backed = stage.Add<UVXVSReelSectionSelectedConditional>();
  backed.vsFeatureDataForwarder = &feature;
  backed.reelSection = UVXConstants::ReelSection::DUVOD;
  std::vector<UVXVSReelSectionWinConditional*> wins;
  for (int i = 0; i < 3; ++i) {
    wins.push_back(&stage.Add<UVXVSReelSectionWinConditional>());
    wins[i]->zoziduVSWinForwarder = &zozidu.wins;
    wins[i]->duvodVSWinForwarder = &duvod.wins;
    wins[i]->comparison = UVXVSReelSectionWinConditional::ReelSectionWins(i);
  }
  Frames(1);
  const std::tuple<int, int, const char*> cases[] = {
      {2, 1, "duvod backed, zozidu wins "}, {1, 2, "duvod backed, duvod wins "}, {3, 3, "duvod backed, draw "}};
  for (const auto& [left, right, expected] : cases) {
    Forward(0, left, right);
    for (const auto& each : wins) each->AllDataForwarded("machine/spin");
    ask("duvod backed,", backed);
    ask("zozidu wins", *wins[0]);
    ask("duvod wins", *wins[1]);
    ask("draw", *wins[2]);
    EXPECT_EQ(std::exchange(passing, ""), expected);
  }
}

TEST_F(UmbrvXloVersusTest, ReadsTheWildsOfEachSpin) {
  auto& wilds = stage.Add<UVXVSFeatureWildOverlayDataForwarder>();
  std::string told;
  wilds.DataReceived.Add({&writer, [&](const IUVXWildOverlayDataParameters& data) {
                            for (const auto& spin : data.WildOverlayInfo) {
                              for (const auto& each : spin) told += fmt::format("{}.{} ", each.reel, each.row);
                              told += "| ";
                            }
                          }});
  wilds.ForwardData(FromJson(R"({"RespinResults":{"PreviousWildOverlays":[{},{"MathPosition":{"1":[[],["WW"]]}}]},
                             "WildOverlays":{"MathPosition":{"2":[["WW","WW"]]}}})"));
  EXPECT_EQ(told, "| 1.1 | 2.0 2.1 | ");
  wilds.ForwardData(FromJson(R"({"RespinResults":{}})"));
  EXPECT_EQ(told, "| 1.1 | 2.0 2.1 | ") << "a reply of another kind";
}

TEST_F(UmbrvXloVersusTest, DressesItsSceneAndItsReels) {
  Sprite day, night;
  auto& picture = stage.AddChild("Picture").Add<Image>();
  auto& swap = stage.Add<UVXBackgroundSwapDelay>();
  swap.images = {&picture, {}};
  swap.vsBackground = &night;
  swap.normalBackground = &day;
  auto& collider = stage.AddChild("Reel").Add<BoxCollider2D>();
  auto& touch = stage.Add<UVXReelColliderEnableChangeDelay>();
  touch.reelColliders = {&collider, {}};
  for (const bool isOn : {true, false}) {
    swap.showVSBackground = touch.enableColliders = isOn;
    swap.PerformDelayAction({});
    touch.PerformDelayAction({});
    EXPECT_EQ(picture.sprite, Ref<Sprite>(isOn ? &night : &day));
    EXPECT_EQ(collider.SwitchedOn(), isOn);
  }
}

TEST_F(UmbrvXloVersusTest, KnowsWhetherItSpinsAgain) {
  auto& reels = stage.AddChild("Scene", false).Add<UVXVSFeatureReelSceneController>();
  auto& stops = stage.Add<UVXVSFeatureRespinReelStopForwarder>();
  SceneObject& object = stage.AddChild("Condition", false);
  auto& spinsAgain = object.Add<UVXVSRespinReelsConditional>();
  spinsAgain.respinDataForwarder = &stops;
  spinsAgain.reelSceneController = &reels;
  object.SetActive(true);
  stops.DataReceived({.RespinReelStops = {{1}, {2}}});
  std::string passes;
  for (int index = -1; index < 3; ++index) {
    reels.CurrentRespinIndexUpdated(index);
    passes += spinsAgain.Passes() ? "+" : "-";
  }
  EXPECT_EQ(passes, "-++-");
}

// Coins have opened both. What the free games bring home has the other's win in it.
TEST_F(UmbrvXloVersusTest, FreeGamesBringBothWinsHome) {
  ICabinetManager::Use<DiaryCabinet>();
  SceneObject& object = stage.AddChild("Dash", false);
  auto& dash = object.Add<UVXBonusCompleteDashDataUpdater>();
  auto& wins = stage.Add<WinsForwarder>();
  dash.winsForwarder = &wins;
  dash.bonusWinNames = {"VS", "FreeGames"};
  for (const auto& [name, total] : {std::pair("VS", 300), {"FreeGames", 5000}}) {
    auto& forwarder = stage.AddChild(name).Add<GenericDataForwarder>();
    forwarder.dataPieces = {{.name = "Total", .paths = {"Total"}, .type = DataType::Int, .use64Bit = true}};
    forwarder.ForwardData(ObjectData("", {LongData("Total", total)}));
    dash.customDataList.push_back({name, &forwarder, {"Total"}});
  }
  object.SetActive(true);
  Frames(1);
  WinList list;
  for (const char* name : {"VS", "FreeGames"}) {
    list.push_back(MakeCounted<IWinData>());
    list.back()->WinName = name;
  }
  wins.ForwardWins(list);
  auto& told = dynamic_cast<DiaryCabinet&>(Cabinet()).diary;
  told = "";
  dash.PerformDelayAction({});
  EXPECT_TRUE(told.starts_with("5000/5000 ")) << told;
}

}  // namespace Games::UmbrvXlo
