#include "FromJson.h"
#include "TestContent.h"
#include "engine/input/PointerDispatcher.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/flow/PlayedGame.h"
#include "games/core/flow/StaticObjectManager.h"
#include "games/titles/ZnKra_5R/wheel/WheelFeatureScene.h"
#include "games/titles/ZnKra_5R/wheel/ZNKWheelSummaries.h"
#include "games/titles/ZnKra_5R/wheel/ZNKWheelSummaryScreenController.h"
#include "games/titles/ZnKra_5R/wheel/ZenKoraWheel.h"

// The wheel of the hotel.
namespace Games::ZnKra_5R {
namespace {

class WheelLayer final : public Vorq::Cabinet::GameLayer {
 public:
  bool GameHasControl() const override { return true; }
};

class ZnKra_5RWheelDataTest : public GameTest {};

}  // namespace

TEST_F(ZnKra_5RWheelDataTest, JoinsWhatTheReplySaysInTwoPlaces) {
  auto& shared = stage.Add<WheelBonusParametersForwarder>();
  SceneObject& object = stage.AddChild("Award", false);
  auto& award = object.Add<ZnkWheelBonusParametersForwarder>();
  award.wheelBonusParametersForwarder = &shared;
  object.SetActive(true);
  std::string told;
  Object listener;
  award.DataReceived.Add({&listener, [&](const IZnkWheelBonusParameters& parameters) {
                            told += Format("{0} {1}", parameters.WheelStopIndex, parameters.InitiatingFreeGameWin);
                          }});
  const std::pair<const char*, const char*> cases[] = {
      {R"({"SpinResult":{"WheelBonusParameters":{"WedgeStops":3,"InitiatingFreeGameWin":700}}})", "3 700"},
      {R"({"SpinResult":{"WheelBonusParameters":{"WedgeStops":4}}})", "4 -1"},
      {R"({"SpinResult":{"WheelBonusParameters":{"WedgeStops":5,"InitiatingFreeGameWin":1}},
           "lastSpin":{"WheelBonusParameters":{"InitiatingFreeGameWin":2}}})",
       "5 2"},
      {R"({"SpinResult":{"Winnings":{}}})", ""}};
  for (const bool sharedComesFirst : {true, false}) {
    for (const auto& [reply, expected] : cases) {
      award.PreDataForwarded("machine/spin");
      if (sharedComesFirst) shared.ForwardData(FromJson(reply));
      award.ForwardData(FromJson(reply));
      if (!sharedComesFirst) shared.ForwardData(FromJson(reply));
      EXPECT_EQ(std::exchange(told, ""), expected);
    }
  }
}

TEST_F(ZnKra_5RWheelDataTest, WritesOnTheWedgesWhatTheyPay) {
  auto& wedges = stage.Add<WheelBonusValuePopulator>();
  auto& bet = stage.Add<ZenKoraBetMultiplierDataForwarder>();
  bet.wedgePopulator = &wedges;
  for (int i = 0; i < 6; ++i) wedges.creditWedges.push_back({{&stage.AddChild("Wedge").Add<Label>()}});
  const auto written = [&] {
    std::string texts;
    for (const auto& wedge : wedges.creditWedges) texts += wedge.textAreas[0]->text + " ";
    return texts;
  };
  bet.ForwardData(FromJson(R"({"CreditsPerLine":25})"));
  EXPECT_EQ(written(), "      ") << "nobody has said what";
  wedges.ForwardData(FromJson(R"({"Wheels":[[{"Type":4,"Value":200},{"Type":2,"Value":9},{"Type":4,"Value":50},
      {"Type":4,"Value":60},{"Type":4,"Value":70},{"Type":4,"Value":80}]]})")["Wheels"]);
  EXPECT_EQ(written(), "200 50 60 70 80 0 ");
  bet.ForwardData(FromJson(R"({"CreditsPerLine":25})"));
  EXPECT_EQ(written(), "5K 1.2K 1.5K 1.7K 2K 0 ");
  wedges.creditWedges.pop_back();
  wedges.SetWedgeValues(2);
  EXPECT_EQ(TakeLog(), "Amount of wedges to populate does not match the number of credit values\n");
}

TEST_F(ZnKra_5RWheelDataTest, KnowsWhoseWinsMultiplyNow) {
  using Wedge = ActiveMultiplierTypeCondition::ActiveMultiplierWedgeTypes;
  auto& forwarder = stage.Add<ActiveMultiplierTypeForwarder>();
  for (const Wedge wedge : {Wedge::All, Wedge::M1F4, Wedge::M2F5, Wedge::M3F6}) {
    auto& condition = stage.Add<ActiveMultiplierTypeCondition>();
    condition.amWedgeType = wedge;
    forwarder.conditions.push_back(&condition);
  }
  const std::pair<const char*, const char*> cases[] = {{R"({"ActivatedMultipliers":["M1","F4"]})", "-+--"},
                                                       {R"({"ActivatedMultipliers":["M3","F6"]})", "---+"},
                                                       {R"({"ActivatedMultipliers":["M1","M2"]})", "+---"},
                                                       {R"({"ActivatedMultipliers":[]})", "----"},
                                                       {R"({"Winnings":1})", "----"}};
  for (const auto& [spinResult, expected] : cases) {
    forwarder.ForwardData(FromJson(spinResult));
    std::string passes;
    for (const auto& condition : forwarder.conditions) passes += condition->Passes() ? '+' : '-';
    EXPECT_EQ(passes, expected) << spinResult;
  }
}

// The scene, with a wheel that is quicker than a player would like.
class ZnKra_5RWheelFeatureTest : public PlayedGame {
 protected:
  void SetUp() override {
    Open();
    SceneObject& object = stage.AddChild("WheelBonus", false);
    object.Load(R"({ "components": [
        { "Games.ZnKra_5R.WheelFeatureScene": { "sceneName": "WheelBonus", "featureName": "WheelBonus", "wheelForwarder": ".", "wheel": "Hand/Wheel", "spinButton": "Hand",
            "transitionInFlow": "In", "wheelIdleFlow": "Wait", "spinFlow": "Turn", "transitionOutFlow": "Out", "completeFlow": "End",
            "loadOnPowerHitPreSpin": "FoundWaiting", "runOnPowerHitPreSpin": "GoesOnWaiting", "loadOnPowerHitSummary": "FoundStopped", "runOnPowerHitSummary": "GoesOnStopped"
    }
    },
        { "Games.Shared.WheelBonusParametersForwarder": {} } ],
      "children": [
        { "copies": [ "In", "Wait", "Turn", "Out", "End", "FoundWaiting", "GoesOnWaiting", "FoundStopped", "GoesOnStopped" ], "components": [ { "Games.Shared.TestStep": {} } ] },
        { "name": "Hand", "components": [ { "Games.ZnKra_5R.ZenKoraWheelSpinButton": { "dummyWheelObject": ".", "dummyWheelPivot": "Wheel" } }, { "Games.Shared.MouseClickDetector": {} } ],
          "children": [ { "name": "Wheel", "components": [ { "Games.Shared.Wheel_Gen2": { "wedgeCount": 12, "spinForeverProfile": "../Run", "spinToStopProfile": "../Stop" } } ] },
                        { "name": "Run", "components": [ { "Games.Shared.SerializedWheelSpinProfile": { "spinElements": [ "." ] } }, { "Games.Shared.SerializedWheelSpinElement": { "speed": 400, "spinParameter": { "type": "Angle", "value": 90 } } } ] },
                        { "name": "Stop", "components": [ { "Games.Shared.SerializedWheelSpinProfile": { "spinElements": [ "." ] } }, { "Games.Shared.SerializedWheelSpinElement": { "speed": 400, "spinParameter": { "type": "Time", "value": 1 } } } ] } ] } ]
    })");
    object.SetActive(true);
    scene = object.Get<WheelFeatureScene>();
    scene->onFeatureComplete.Add({&listener, [](const std::string& name) { TestStep::diary += "!" + name; }});
    Frames(1);
    Server().TakeRequests();
    Diary();
  }
  void Finish(const char* step) { scene->Owner().Child(step)->Get<TestStep>()->Finish(); }
  void Reply(int wedge) {
    Forward(Format(R"({"SpinResult":{"WheelBonusParameters":{"WedgeStops":{0},"TotalBet":100}}})", wedge));
    scene->AllDataForwarded("machine/spin");
  }
  void Forward(const std::string& spin) { scene->wheelForwarder->ForwardData(FromJson(spin)); }
  void Press() { scene->spinButton->OnSpinButtonPressed(); }
  float Angle() const { return scene->wheel->CurrentAngle(); }

  Ref<WheelFeatureScene> scene;
  Object listener;
};

TEST_F(ZnKra_5RWheelFeatureTest, GoesFromTheWayInToTheEnd) {
  scene->ShowScene();
  scene->TransitionToFeature();
  Press();
  PointerDispatcher::Touch(&scene->wheel->Owner());
  EXPECT_EQ(Diary(), "In") << "it is not the player's turn";
  Finish("In");
  Press();
  EXPECT_EQ(Diary(), "WaitWait/Turn");
  EXPECT_EQ(Server().TakeRequests(), "machine/spin");
  scene->spinButton->ButtonSlammedEvent();
  Frames(100);
  EXPECT_TRUE(scene->wheel->SpinningForever()) << "nobody knows where to stop";
  Reply(5);
  Frames(200);
  EXPECT_EQ(Diary(), "Out");
  EXPECT_NEAR(Angle(), 360 - 5 * 30, 0.01f);
  Finish("Out");
  Finish("End");
  EXPECT_EQ(Diary(), "End!WheelBonus");
}

TEST_F(ZnKra_5RWheelFeatureTest, StopsWhenThePlayerHasSeenEnough) {
  scene->ShowScene();
  scene->TransitionToFeature();
  Finish("In");
  Press();
  Reply(2);
  Frames(3);
  Diary();
  scene->spinButton->ButtonSlammedEvent();
  Frames(2);
  EXPECT_EQ(Diary(), "Turn/Out");
  EXPECT_NEAR(Angle(), 300, 0.01f);
}

TEST_F(ZnKra_5RWheelFeatureTest, LetsThePlayerAskAgainWhenTheServerRefuses) {
  scene->ShowScene();
  scene->TransitionToFeature();
  Finish("In");
  Press();
  EXPECT_EQ(Server().TakeRequests(), "machine/spin");
  Server().Refuse(R"({"command":"machine/spin"})");
  Press();
  EXPECT_EQ(Server().TakeRequests(), "machine/spin");
  Reply(7);
  Frames(300);
  EXPECT_NEAR(Angle(), 150, 0.01f);
}

TEST_F(ZnKra_5RWheelFeatureTest, TakesUpWhoeverHasLeft) {
  const INetworkData saved = FromJson(R"({"ID":1})");
  scene->LoadOnPowerHit({});
  scene->RunOnPowerHit({});
  EXPECT_EQ(Diary(), "FoundWaitingGoesOnWaiting");
  Press();
  EXPECT_EQ(Diary(), "Wait/Turn");
  Forward(R"({"SpinResult":{"WheelBonusParameters":{"WedgeStops":4,"TotalBet":100}}})");
  scene->wheel->SetWheelStop(4);
  scene->wheel->Slam();
  Frames(2);
  Diary();
  scene->LoadOnPowerHit(saved);
  EXPECT_NEAR(Angle(), 240, 0.01f);
  scene->RunOnPowerHit(saved);
  Finish("GoesOnStopped");
  Finish("End");
  EXPECT_EQ(Diary(), "FoundStoppedGoesOnStoppedEnd!WheelBonus");
}

// The wheels of both designs, at the speed of a clock that nobody waits for.
class ZnKra_5RWheelTurnsTest : public GameTest {
 protected:
  ZnKra_5RWheelTurnsTest() { IGameLayer::Use<WheelLayer>(); }

  Random random{11};
  Object listener;
  int stops = 0;
};

// The wheel itself, as it is in the scene.
TEST_F(ZnKra_5RWheelTurnsTest, EndOnTheNamedWedge) {
  const Bundle settings = LoadContent("settings"), sprites = LoadContent("casino_shared_sprites"),
               sounds = LoadContent("casino_shared_audio"), fonts = LoadContent("casino_shared_fonts"),
               shared = LoadContent("games_shared"), game = LoadContent("game_znkra_5r");
  ASSERT_TRUE(Scenes::Instance().Load("WheelBonus"));
  Frames(2);
  SceneObject& scene = *Scenes::Instance().Find("WheelBonus")->Child("WheelBonus");
  const Ref<Wheel_Gen2> wheel = scene.GetBelow<Wheel_Gen2>(true);
  wheel->_pointerController = nullptr;
  wheel->Owner().SetParent(stage);
  for (const auto& each : wheel->Owner().Children()) each->SetActive(false);
  scene.SetActive(false);
  TakeCaught();  // there is no jackpot without a casino
  wheel->WheelSpinComplete.Take();
  wheel->WheelSpinComplete.Add({&listener, [this](Wheel_Gen2&) { ++stops; }});
  for (int turn = 0; turn < 1000; ++turn) {
    const int wedge = random.Range(0, 12);
    const float frame = random.Range(0.1f, 0.4f);
    const float speed = random.Range(0, 4) == 0 ? 0 : random.Range(0.0f, 1500.0f);
    wheel->Spin(speed, random.Range(0, 2) ? WheelRotation::Clockwise : WheelRotation::CounterClockwise);
    stops = 0;
    Frames(random.Range(0, 10), frame);
    wheel->SetWheelStop(wedge);
    for (float seconds = 0; stops == 0 && seconds < 20; seconds += frame) Frames(1, frame);
    ASSERT_EQ(stops, 1) << turn;
    ASSERT_NEAR(std::remainder(wheel->CurrentAngle() + 30 * static_cast<float>(wedge), 360.0f), 0, 0.05f) << turn;
  }
  scene.Destroy();
  Frames(1);
}

TEST_F(ZnKra_5RWheelTurnsTest, OfTheOtherDesignEndThereToo) {
  auto& info = stage.Add<WheelSpinInfo>();
  info.maxRotationSpeed = 420;
  info.acceleration = 260;
  info.wheelInfo = {4, 3};
  info.maxCreepSegments = 3;
  info.creepSpeed = 30;
  auto& controller = stage.Add<ZenKoraWheelRotationController>();
  controller.wheelCenter = &stage.AddChild("Wheel");
  controller.wheelSpinInfo = &info;
  controller.numberOfWheelSegments = 12;
  controller.WheelSpinComplete.Add({&listener, [this] { ++stops; }});
  for (int turn = 0; turn < 1000; ++turn) {
    const int wedge = random.Range(0, 12);
    const float speed = random.Range(-900.0f, 900.0f);
    stops = 0;
    controller.Spin(wedge, speed, speed < 0 ? WheelRotation::CounterClockwise : WheelRotation::Clockwise, turn % 2);
    for (int i = 0; stops == 0 && i < 200; ++i) Frames(1, 0.2f);
    ASSERT_EQ(stops, 1) << turn;
    ASSERT_NEAR(std::remainder(controller.wheelCenter->LocalAngles().z + 30 * static_cast<float>(wedge), 360.0f), 0,
                0.05f)
        << turn;
  }
}

TEST_F(ZnKra_5RWheelTurnsTest, ClickOnceAtEachPeg) {
  SceneObject& object = stage.AddChild("Pointer", false);
  auto& hand = stage.AddChild("Hand", false).Add<ZenKoraWheelSpinButton>();
  auto& pointer = object.Add<ZenKoraWheelPointer>();
  pointer.spinningAssets = &stage.AddChild("Wheel");
  pointer.wheelSpinButton = &hand;
  pointer.wheelClickSound = &stage.AddChild("c").Add<TestStep>();
  pointer.pegs.assign(16, &object);
  object.SetActive(true);
  Frames(1);
  for (int step = 1; step <= 72; ++step) {
    pointer.spinningAssets->SetLocalAngles({0, 0, static_cast<float>(step) * 5});
    Frames(1);
  }
  EXPECT_EQ(std::ranges::count(std::exchange(TestStep::diary, ""), 'c'), 16 * 2) << "each time the last click ends";
}

// The summaries

class CountingCabinet : public TestCabinet {
 public:
  void SetSpinResult(const SpinResult& result) override {
    told += Format("{0}+{1}/{2} ", result.TotalWinnings, result.SpinWinnings, result.WinThreshold);
  }
  void SlamRollup() override { WinRollupCompleteEvent(true); }
  std::string told;
};

class ZnKra_5RWheelSummaryTest : public GameTest {
 protected:
  ZnKra_5RWheelSummaryTest() { ICabinetManager::Use<CountingCabinet>(); }

  template <class T>
  T& Summary() {
    SceneObject& object = stage.AddChild("Summary", false);
    auto& summary = object.Add<T>();
    summary.wheelBonusData = &award;
    summary.featureNameForwarder = &place;
    SceneObject& screen = object.AddChild("Screen");
    auto& animation = screen.Add<AnimationHandler>();
    animation.animationComponent = &screen.Add<ClipPlayer>();
    for (auto clip :
         {&AnimationHandler::intro, &AnimationHandler::loop, &AnimationHandler::outro, &AnimationHandler::reset})
      animation.*clip = HalfASecond();
    animation.animationComponent->Add(HalfASecond());
    summary.summaryAnimationSetup = &animation;
    summary.winMeterTextValue = &object.AddChild("Meter").Add<Label>();
    object.SetActive(true);
    summary.SummaryComplete.Add({&listener, [this] { ++completed; }});
    return summary;
  }
  static Ref<Clip> HalfASecond() {
    static const Bundle clips("summary_clips", {{"Half.clip.json", R"({ "length": 0.5 })"}});
    return clips.Get<Clip>("Half");
  }
  CountingCabinet& Counter() { return dynamic_cast<CountingCabinet&>(*ICabinetManager::Instance()); }
  void Win(std::int64_t coins, std::int64_t initiating = -1) {
    IZnkWheelBonusParameters won;
    won.TotalBonusWin = coins;
    won.TotalBet = 100;
    won.InitiatingFreeGameWin = initiating;
    award.DataReceived(won);
  }

  ZnkWheelBonusParametersForwarder& award = stage.Add<ZnkWheelBonusParametersForwarder>();
  FeatureNameDataForwarder& place = stage.Add<FeatureNameDataForwarder>();
  Object listener;
  int completed = 0;
};

TEST_F(ZnKra_5RWheelSummaryTest, CountsTheLongerTheGreaterTheWinIs) {
  auto& summary = Summary<ZNKWheelSummaryCredits>();
  const std::pair<std::int64_t, int> cases[] = {{2500, 1}, {6000, 3}, {10000, 4}, {90000, 4}};
  for (const auto& [coins, seconds] : cases) {
    SCOPED_TRACE(coins);
    Win(coins);
    completed = 0;
    summary.InitializeSummary();
    summary.StartSummary();
    Frames(40);
    EXPECT_EQ(Counter().told, Format("{0}+{0}/{1} ", coins, seconds));
    Frames(seconds * 60 - 40);
    EXPECT_NE(summary.winMeterTextValue->text, FormatNumber(coins, "n0"));
    Frames(40);
    EXPECT_EQ(summary.winMeterTextValue->text, FormatNumber(coins, "n0"));
    Frames(40);
    EXPECT_EQ(completed, 1);
    Counter().SlamRollup();
    Counter().told.clear();
  }
}

TEST_F(ZnKra_5RWheelSummaryTest, GoesOnCountingInFreeGames) {
  auto& freeGames = stage.AddChild("FreeGames").Add<FreeGamesParametersForwarder>();
  Shared::StaticObjectManager::AddObject(freeGames.Owner(), "FreeGames");
  freeGames.ForwardData(
      FromJson(R"({"SpinResult":{"FreeGamesParameters":{"FreeGamesAwarded":8,"TotalFreeGamesWin":50000}}})"));
  place.ForwardData(
      FromJson(R"({"command":"machine/spin","data":{"spinResult":{"Location":{"Game":"FreeGames.WheelBonus"}}}})"));
  auto& summary = Summary<ZNKWheelSummaryCredits>();
  Win(5000, 1000);
  summary.InitializeSummary();
  summary.StartSummary();
  Frames(32);
  EXPECT_EQ(Counter().told, "49000+5000/2 ");
  EXPECT_EQ(summary.winMeterTextValue->text.substr(0, 2), "44");
  Counter().told.clear();
  Counter().SlamRollup();
  EXPECT_EQ(Counter().told, "50000+1000/1 ");
}

// Whatever the screen is doing: it ends once, and counts no more.
TEST_F(ZnKra_5RWheelSummaryTest, EndsAtOnceWhenAskedTo) {
  auto& summary = Summary<ZNKWheelSummaryProgressive>();
  auto& steps = stage.Add<ZNKWheelSummaryScreenController>();
  auto& isJackpot = stage.Add<Shared::SetableCondition>();
  steps.summaryScreens = {{nullptr, nullptr}, {&isJackpot, &summary}};
  int finished = 0;
  const DelayCallback done{&listener, [&](IDelayElement&) { ++finished; }};
  steps.PerformDelayAction(done);
  EXPECT_EQ(finished, 1) << "there is nothing to tell";
  isJackpot.SetPasses(true);
  Win(70000);
  for (const int frames : {0, 10, 45, 200, 325}) {
    finished = 0;
    steps.PerformDelayAction(done);
    Frames(frames);
    EXPECT_EQ(finished, 0) << frames;
    steps.InterruptReset(true);
    EXPECT_EQ(summary.winMeterTextValue->text, "70,000");
    Frames(500);
    EXPECT_EQ(finished, 1) << frames;
  }
  steps.PerformDelayAction(done);
  Frames(500);
  EXPECT_EQ(finished, 2) << "and left alone it ends, too";
}

}  // namespace Games::ZnKra_5R
