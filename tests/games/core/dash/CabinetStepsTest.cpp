/*
 * Runs the steps that drive the cabinet's dash against a DiaryCabinet, which writes down what it
 * is told, and compares that text with the expected words. Told hands the text over and empties
 * it, so an expectation covers what has happened since the last call, and a bare Told() throws
 * away what the set-up caused. The shared callback done writes into the same text, so its place
 * there shows whether a step ended before or after its orders. Tests pass time with Frames and end
 * a count themselves with CountingEnds. Steps of type TestStep report to a second text, which is
 * read with Diary.
 */
#include <fmt/format.h>

#include "DiaryCabinet.h"
#include "FromJson.h"
#include "cabinet/panels/PanelLayoutManager.h"
#include "games/bonuses/respins/again/RespinWins.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/dash/cabinet/CasinoSteps.h"
#include "games/core/dash/cabinet/DashSteps.h"
#include "games/core/dash/cabinet/DelayedSetCabinetState.h"
#include "games/core/dash/returns/BonusCompleteDashDataUpdater.h"
#include "games/core/dash/returns/LegacyDashDataUpdaters.h"
#include "games/core/dash/rollups/CustomRollupHelpers.h"
#include "games/core/dash/rollups/MeterSteps.h"
#include "games/core/dash/rollups/RollupReactions.h"
#include "games/core/dash/rollups/RollupSteps.h"
#include "games/core/dash/rollups/SetRollupValues.h"
#include "games/core/flow/PlayedGame.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "games/core/meters/TextMeters.h"

namespace Games::Shared {

namespace {

// The cabinet is put in place by the constructor, before a test adds its first step. A test that
// needs more of the cabinet derives from DiaryCabinet and calls Use again at its start; Dash and
// Told go on working because the cast accepts the derived type.
class CabinetStepsTest : public PlayedGame {
 protected:
  CabinetStepsTest() { ICabinetManager::Use<DiaryCabinet>(); }

  // The cast is to a reference, so a cabinet that is no DiaryCabinet throws std::bad_cast here
  // instead of giving a null pointer.
  DiaryCabinet& Dash() { return dynamic_cast<DiaryCabinet&>(Cabinet()); }
  std::string Told() { return std::exchange(Dash().diary, ""); }
  void CountingEnds(bool interrupted = false) { Dash().WinRollupCompleteEvent(interrupted); }

  // Sets the name and the award and leaves the rest at its defaults. A test that needs a win type
  // or a jackpot level sets it on the returned win before forwarding it.
  static Counted<IWinData> Win(const std::string& name, std::int64_t award) {
    const auto win = MakeCounted<IWinData>();
    win->WinName = name;
    win->AwardValue = award;
    return win;
  }

  // A number that a game picks out of its replies.
  GenericDataForwarder& Number(const std::string& name, std::int64_t value) {
    // The piece looks for its value under its own name, and the value is forwarded at once, so a
    // step can read it as soon as this returns. 64 bits are needed for sums such as the
    // 5'000'000'000 further down. The reference lets a test forward another value later.
    auto& forwarder = stage.AddChild(name).Add<GenericDataForwarder>();
    forwarder.dataPieces = {{.name = name, .paths = {name}, .type = DataType::Int, .use64Bit = true}};
    forwarder.ForwardData(ObjectData("", {LongData(name, value)}));
    return forwarder;
  }

  const DelayCallback done{&stage, [this](IDelayElement&) { Dash().diary += "done "; }};
};

// A game's own, whose feature has counted its coins already.
class CountedFeature : public BonusCompleteDashDataUpdater {
 protected:
  void ReturnFromFeature() override {
    // The first number lands before the slash in the diary and the second behind it, here 0/15000.
    // Both must be set before the cycle is checked, because that check starts the count.
    SetReturnedWin(0, GetBonusTotalWin("Scatter"));
    CheckPerformReturnedWinCycle();
  }
};

}  // namespace

TEST_F(CabinetStepsTest, SetTheWholeCabinet) {
  using enum DelayedSetCabinetState::SetState;
  // With its fields untouched the step gives no order and ends within the call, so a flow may hold
  // one that isn't configured.
  auto& step = stage.Add<DelayedSetCabinetState>();
  step.PerformDelayAction(done);
  EXPECT_EQ(Told(), "done ") << "nothing is to be changed";

  step.displayMode = step.rollupState = step.popups = Enabled;
  step.dashState = step.casinoHud = Disabled;
  // The listed modes are joined bit by bit into one display mode, which is why the check below
  // combines both values with |.
  step.displayModeChange.displayModes = {DisplayModeChange::Name::HideTopHud,
                                         DisplayModeChange::Name::MinimalTopHudFlushRight};
  step.displayModeChange.displayChangeBehavior = DisplayModeChangeBehavior::Animate;
  step.displayModeChange.waitForAnimation = step.waitForRollup = true;
  // Set against what the step is to do, so that the check below can't pass on the value that was
  // there before.
  Casino().popupsAllowed = false;
  step.PerformDelayAction(done);
  EXPECT_EQ(Told(), "off count ");
  EXPECT_EQ(Cabinet().panel.displayMode, GamePanelDisplayMode(int(GamePanelDisplayMode::HideTopHud) |
                                                              int(GamePanelDisplayMode::MinimalTopHudFlushRight)));
  EXPECT_TRUE(Casino().popupsAllowed && !Casino().hudEnabled);
  // The step waits for two things, the count and the panels. The count ends first here, and done
  // is still held back until the animation is over, which happens between frame 35 and frame 45.
  CountingEnds();
  Frames(35);
  EXPECT_EQ(Told(), "") << "the panels are still moving";
  Frames(10);
  EXPECT_EQ(Told(), "done ");

  step.PerformDelayAction(done);
  // Passing over a running step slams its count and drops the callback. The 60 frames are longer
  // than the animation took above, so a late done would show up in the diary.
  step.InterruptReset(false);
  Frames(60);
  EXPECT_EQ(Told(), "off count slam ") << "a win that is cut short is counted all the same";
  Casino().popupActive = true;
  // dashState is still Disabled, yet no "off" is written while a popup is active. The count and
  // the display mode are taken out so that nothing else writes or waits.
  step.rollupState = step.displayMode = NoAction;
  step.PerformDelayAction(done);
  EXPECT_EQ(Told(), "done ") << "the popup has the dash";
}

TEST_F(CabinetStepsTest, WaitForPopups) {
  Open();
  Told();
  auto& wait = stage.Add<DelayedWaitForPopup>();
  wait.PerformDelayAction(done);
  EXPECT_EQ(Told(), "done ");
  Casino().popupActive = true;
  wait.PerformDelayAction(done);
  EXPECT_EQ(Told(), "");
  // The first enabling event ends the wait and the second must not call done again, so the step
  // has to stop listening once it has finished.
  Dash().EnablingControlEvent(DashButtonType::Spin);
  Dash().EnablingControlEvent(DashButtonType::Spin);
  EXPECT_EQ(Told(), "done ");

  // Added inactive and switched on after its fields are set, so the component finds them filled in
  // when it becomes active. Other tests here build their objects in the same order.
  SceneObject& object = stage.AddChild("Reaction", false);
  auto& reaction = object.Add<PopupOpenedDelayController>();
  reaction.popupDelay = &stage.AddChild("Dim").Add<TestStep>();
  reaction.popupQueueFinishedDelay = &stage.AddChild("Light").Add<TestStep>();
  object.SetActive(true);
  Diary();
  // Opening twice in a row dims once, closing lights up, and the next opening dims again: four
  // events, three words.
  for (const bool opens : {true, true, false, true}) Casino().SetPopup(opens);
  EXPECT_EQ(Diary(), "DimLightDim") << "once for all that follow each other";
}

TEST_F(CabinetStepsTest, CountWins) {
  // Without waitForRollup the step starts the count and ends in the same call, so "count done "
  // comes with no CountingEnds.
  auto& count = stage.Add<DelayedRollup>();
  count.PerformDelayAction(done);
  EXPECT_EQ(Told(), "count done ");
  count.waitForRollup = true;
  // The value comes from the forwarder by name and serves as both numbers, the win and the total:
  // 700/700.
  count.winToCount.dataForwarder = &Number("Coins", 700);
  count.winToCount.winDataName = "Coins";
  count.PerformDelayAction(done);
  EXPECT_EQ(Told(), "700/700 count ");
  // An interrupted end releases the waiting step just as a full one does.
  CountingEnds(true);
  EXPECT_EQ(Told(), "done ");
  count.PerformDelayAction(done);
  // The count is slammed and done stays out: whoever passes over a step must not expect its
  // callback.
  count.InterruptReset(false);
  EXPECT_EQ(Told(), "700/700 count slam ");

  // This variant remembers that a count has run to its end. The first call counts, CountingEnds
  // marks it, and the second call goes straight to done.
  auto& once = stage.Add<DelayedRollupWithChecks>();
  Frames(1);
  once.PerformDelayAction(done);
  EXPECT_EQ(Told(), "count done ");
  CountingEnds();
  once.PerformDelayAction(done);
  EXPECT_EQ(Told(), "done ") << "it has been counted";

  SceneObject& object = stage.AddChild("Some", false);
  auto& some = object.Add<DelayedRollupWins>();
  auto& wins = stage.Add<WinsForwarder>();
  some.winsForwarder = &wins;
  object.SetActive(true);
  // The awards are added up before they are told: 10 + 20 + 30 makes 60/60.
  wins.ForwardWins({Win("a", 10), Win("b", 20), Win("c", 30)});
  some.PerformDelayAction(done);
  EXPECT_EQ(Told(), "60/60 count done ");
}

TEST_F(CabinetStepsTest, SayWhatIsToBeCounted) {
  auto& wins = stage.Add<WinsForwarder>();
  auto& values = stage.Add<DelayedSetRollupValues>();
  // One forwarder plays both parts: DataReceived gives it the total of 1000, ForwardWins the list
  // in which the win is looked up.
  values.winsForwarder = &wins;
  values.totalWinForwarder = &wins;
  // The name needs to be only a part of the win's name: "Scatter" finds "3 Scatters" with its 200
  // and skips "Line".
  values.winName = "Scatter";
  Frames(1);
  wins.DataReceived(1000);
  wins.ForwardWins({Win("Line", 300), Win("3 Scatters", 200)});
  values.PerformDelayAction(done);
  EXPECT_EQ(Told(), "200/1000 done ");
  // What the count doesn't show yet is withheld from the balance: 1000 - 200 = 800.
  EXPECT_EQ(Casino().withheldCoins, 800);
  // Now the rest is counted, 1000 - 200 = 800, and as the count reaches the total, no coins stay
  // withheld.
  values.rollFromSpinToTotal = true;
  values.PerformDelayAction(done);
  EXPECT_EQ(Told(), "800/1000 done ") << "from this win to the total";
  EXPECT_EQ(Casino().withheldCoins, 0);
  // The forwarder holds "Won", but the step asks for "Missing" and has no other source for the
  // total. It then sets no values at all and still ends, so the flow isn't held up.
  values.customValuesForwarder = &Number("Won", 70);
  values.totalWinForwarder = {};
  values.totalWinningsName = "Missing";
  values.PerformDelayAction(done);
  EXPECT_EQ(Told(), "done ");
}

TEST_F(CabinetStepsTest, FollowTheCount) {
  auto& after = stage.Add<RollupCompleteDelayElement>();
  after.rollupFinishedCondition = RollupFinishedConditions::NotInterrupted;
  after.rollupCompleteDelay = &stage.AddChild("Cheer").Add<TestStep>();
  Diary();
  // The step starts during the count and ends with it. NotInterrupted keeps Cheer from running
  // when the count is cut short, and done follows directly.
  Dash().WinRollupStartedEvent(1);
  after.PerformDelayAction(done);
  CountingEnds(true);
  EXPECT_EQ(Told() + Diary(), "done ") << "the player was in a hurry";
  Dash().WinRollupStartedEvent(1);
  // This time the count is over before the step runs. The step remembers how it ended, so Cheer
  // still runs.
  CountingEnds();
  after.PerformDelayAction(done);
  EXPECT_EQ(Told() + Diary(), "Cheer");

  auto& copier = stage.Add<WinMeterRollupCopier>();
  std::vector<Ref<RichTextRollupMeter>> meters;
  // The meters have times of their own, 1 and 3 seconds, to show that the copier replaces them
  // with the 2 seconds of the running count. After 30 frames both stand near 50, half way, and
  // after 62 both have reached 100.
  for (const float time : {1.0f, 3.0f}) {
    auto& meter = stage.AddChild("Meter").Add<RichTextRollupMeter>();
    meter.rollupTime = time;
    meter.ChangeValue(100);
    meters.emplace_back(&meter);
    copier.rollupMeters.emplace_back(&meter);
  }
  Dash().WinRollupStartedEvent(2);
  copier.PerformDelayAction(done);
  Frames(30);
  for (const auto& meter : meters) EXPECT_NEAR(double(meter->CurrentDisplayValue()), 50, 2);
  Frames(32);
  EXPECT_EQ(Told(), "done ");
  for (const auto& meter : meters) EXPECT_EQ(meter->CurrentDisplayValue(), 100);

  auto& more = stage.Add<DelayedIncrementMeterValue>();
  // Goes on from the 100 that the count above has left on this meter, so this part depends on the
  // one before it.
  more.meters = {meters[0]};
  more.PerformDelayAction(done);
  more.InterruptReset(false);
  EXPECT_EQ(meters[0]->CurrentDisplayValue(), 102);
}

// The spin that opened the feature has won 2000, and the feature 15000.
TEST_F(CabinetStepsTest, CountAFeatureWhenThePlayerIsBack) {
  Open();
  SceneObject& object = stage.AddChild("Dash", false);
  auto& dash = object.Add<JackpotBonusCompleteDashDataUpdater>();
  auto& wins = stage.Add<WinsForwarder>();
  // The same forwarder supplies ordinary wins and jackpots, so the updater itself has to keep the
  // OverlayWin out of the sum.
  dash.winsForwarder = dash.jackpotWinsForwarder = &wins;
  dash.bonusWinNames = {"Scatter"};
  dash.settledWinPaths = {"Settled"};
  dash.customDataList = {{"Scatter", &Number("Total", 15'000), {"Total"}}};
  object.SetActive(true);
  Frames(1);
  Told();
  const auto jackpot = Win("OverlayWin", 50'000);
  jackpot->WinType = WinType::OverlayWin;
  jackpot->ProgressiveLevelName = "Major";
  wins.ForwardWins({Win("Line", 2000), Win("Scatter", 0), jackpot});
  // The spin's total of 52000 contains the jackpot's 50000. The dash is told 17000, which is the
  // line win of 2000 and the feature's 15000. The jackpot is left out.
  const auto spin = FromJson(R"({"SpinResult":{"Winnings":{"Total":52000}}})");
  dash.ForwardData(spin);
  // Not every server settles the feature with its spin.
  const auto pick = FromJson(R"({"Location":{"Game":"Pick"},"SpinResult":{"Winnings":{"Total":8000}}})");
  dash.ForwardData(pick);
  // While a popup is queued the values are set and the step ends, but the count has to wait. It
  // starts when the queue is finished, and the second event must not start it again.
  Casino().popupQueued = true;
  dash.PerformDelayAction(done);
  EXPECT_EQ(Told(), "17000/17000 done ");
  Casino().popupQueued = false;
  Casino().PopupQueueFinishedEvent();
  Casino().PopupQueueFinishedEvent();
  EXPECT_EQ(Told(), "count ");

  // Under auto-play the dash is switched off and taken before the count starts. It is released and
  // switched on only some frames after the count has ended, so CountingEnds alone isn't enough
  // here.
  Dash().autoPlays = true;
  dash.ForwardData(spin);
  dash.PerformDelayAction(done);
  EXPECT_EQ(Told(), "17000/17000 off take count done ");
  CountingEnds();
  Frames(30);
  EXPECT_EQ(Told(), "release on ") << "auto-play goes on";

  // Without a named value for the feature, the totals of the picks are added instead: 2000 + 2 *
  // 8000 = 18000. In the rounds above the named 15000 took precedence and the pick's 8000 was
  // ignored.
  dash.customDataList[0].itemValueNames.clear();
  dash.ForwardData(spin);
  for (int picks = 0; picks < 2; ++picks) dash.ForwardData(pick);
  dash.PerformDelayAction(done);
  EXPECT_TRUE(Told().starts_with("18000/18000 ")) << "its server leaves it to us to add up the picks";
}

TEST_F(CabinetStepsTest, ComeBackInTheWayOfTheirGame) {
  Open();
  auto& dash = stage.AddChild("Dash").Add<CountedFeature>();
  dash.customDataList = {{"Scatter", &Number("Total", 15'000), {"Total"}}};
  Frames(1);
  Told();
  // No popup is queued, so the count starts within this call and stands before done.
  dash.PerformDelayAction(done);
  EXPECT_EQ(Told(), "0/15000 count done ");
}

TEST_F(CabinetStepsTest, HearOfAWinFromTwoSidesInOlderGames) {
  Open();
  SceneObject& object = stage.AddChild("Dash", false);
  auto& dash = object.Add<LegacyDashDataUpdater>();
  // Starts at 0, so the spin's reply alone gives 200/0. The word "all" follows only when the total
  // has been forwarded too.
  auto& total = Number("Total", 0);
  dash.customDataList = {{"CurrentWinMeterValue", &total, {"Total"}}};
  object.SetActive(true);
  Told();
  const auto spin = FromJson(R"({"SpinResult":{"Winnings":{"Total":200}}})");
  dash.ForwardData(spin);
  EXPECT_EQ(Told(), "200/0 ");
  total.ForwardData(ObjectData("", {LongData("Total", 900)}));
  EXPECT_EQ(Told(), "200/900 all ");
}

TEST_F(CabinetStepsTest, AddUpWhatRespinsPayWhereTheirServerDoesNot) {
  Open();
  SceneObject& object = stage.AddChild("Dash", false);
  auto& dash = object.Add<RespinDashDataUpdater>();
  auto& total = Number("Total", 0);
  dash.customDataList = {{"CurrentWinMeterValue", &total, {"Total"}}};
  object.SetActive(true);
  // Plays one reply and returns what it alone has caused. isFollowed is text because it goes into
  // the JSON as it is, and the doubled braces are how fmt writes a single one.
  const auto hear = [&](int won, const char* isFollowed) {
    Told();
    dash.ForwardData(FromJson(fmt::format(
        R"({{"SpinResult":{{"Winnings":{{"Total":{}}}}},"NextLocation":{{"UseSameBet":{}}}}})", won, isFollowed)));
    // An object without "Total" leaves the total unknown, so the updater has to work it out, and
    // its arrival completes the pair of messages.
    total.ForwardData(ObjectData("", {}));
    return Told();
  };
  EXPECT_EQ(hear(200, "true"), "200/200 200/200 all ");
  // The spin before said that a respin follows, so its 200 is kept and 50 is added to make 250.
  // This reply says "false", so the next one starts afresh with 7/7.
  EXPECT_EQ(hear(50, "false"), "50/250 50/250 all ");
  EXPECT_EQ(hear(7, "false"), "7/7 7/7 all ") << "the player's own spin";
}

TEST_F(CabinetStepsTest, CountAFeatureOnceInOlderGames) {
  Open();
  SceneObject& object = stage.AddChild("Dash", false);
  auto& dash = object.Add<LegacyBonusCompleteDashDataUpdater>();
  auto& wins = stage.Add<WinsForwarder>();
  dash.winsForwarder = &wins;
  dash.featureNameDataForwarder = &stage.Add<FeatureNameDataForwarder>();
  dash.bonusWinNames = {"Scatter"};
  dash.customDataList = {{"Scatter", &Number("Total", 8000), {"Total"}}};
  object.SetActive(true);
  Frames(1);
  wins.ForwardWins({Win("Scatter", 0)});
  const std::string baseGame = "BaseGame";
  GameLocationManager::Instance()->SetGameLocation(baseGame, baseGame, baseGame);
  Game().StartingTransition("BaseGame");
  // The object is off while the old words are dropped, so what is read next was said on switching
  // it back on.
  object.SetActive(false);
  Told();
  object.SetActive(true);
  EXPECT_EQ(Told(), "0/0 8000/8000 count ");
  // the next reply, before its wins are known
  dash.ForwardData(FromJson(R"({"SpinResult":{"Winnings":{"Total":200}}})"));
  // The feature's 8000 is still in its forwarder, but it has been counted, so the next spin is
  // told with its own 200 and no count starts.
  EXPECT_EQ(Told(), "200/0 all ");
}

TEST_F(CabinetStepsTest, PutContentOnTheWholeScreen) {
  struct Screen : DiaryCabinet {
    // Hands out a reference only. The cabinet owns the layout, which therefore lives as long as
    // this cabinet does.
    Ref<Integration::CabinetInterface::IPanelLayoutManager> PanelLayoutManager() const override { return layout.get(); }
    const Owned<Vorq::Cabinet::PanelLayoutManager> layout = Make<Vorq::Cabinet::PanelLayoutManager>();
  };
  ICabinetManager::Use<Screen>();
  const auto& layout = dynamic_cast<Screen&>(Cabinet()).layout;
  layout->Init();
  SceneObject& panel = stage.AddChild("Panel");
  panel.EnsureRect();
  // The step below is given no panel name, so this has to be the one that it asks for by itself.
  panel.Add<Vorq::Cabinet::NamedCabinetPanel>().panelName = "Fullscreen_FrontOfUI";
  layout->SwitchPanelLayouts(stage);

  SceneObject& object = stage.AddChild("Step");
  SceneObject& art = object.AddChild("Art");
  auto& step = object.Add<DelayedPanelControl>();
  step.content = {&art};
  step.PerformDelayAction(done);  // before its first frame
  Frames(1);
  EXPECT_EQ(Told(), "done ");
  // The art is moved under another parent and stays active, so it no longer hangs on the step's
  // own object.
  EXPECT_TRUE(art.Parent() != &object && art.ActiveInScene());
  object.Destroy();
  Frames(1);
  EXPECT_TRUE(layout->RequestControl("Fullscreen_FrontOfUI", {})->IsPoweredOn()) << "the panel is free again";
}

TEST_F(CabinetStepsTest, GiveTheDashTheSoundsOfTheGame) {
  struct Sounds : DiaryCabinet {
    void AddCustomRollupSound(const Counted<CustomRollup>& rollup) override {
      // The priority serves as the name of a sound, so the diary shows which helper's sound comes
      // and goes.
      diary += fmt::format("+{} ", rollup->priority);
    }
    void RemoveCustomRollupSound(const Counted<CustomRollup>& rollup) override {
      diary += fmt::format("-{} ", rollup->priority);
    }
  };
  ICabinetManager::Use<Sounds>();
  const auto helper = [this](int priority) {
    auto& added = stage.AddChild("Sounds").Add<CustomRollupHelper>();
    added.customRollups.resize(1);
    added.customRollups[0].priority = priority;
    return Ref<CustomRollupHelper>(&added);
  };
  SceneObject& object = stage.AddChild("Choice", false);
  auto& choice = object.Add<ConditionalCustomRollupHelper>();
  auto& condition = stage.Add<SetableCondition>();
  auto& reels = stage.AddChild("Reels").Add<TestReels>();
  choice.reelContainer = &reels;
  choice.defaultHelper = helper(1);
  choice.rollupHelpers = {{&condition, helper(2)}};
  object.SetActive(true);
  Frames(1);
  for (const bool isSpecial : {false, true}) {
    condition.SetPasses(isSpecial);
    reels.ReelStopped(0);
    // The condition is turned round between the two reels to show that only its state at the first
    // stop matters. Round one keeps the default helper, round two changes to the second, hence "+1
    // -1 +2 ". The end of the count lets the next round choose again.
    condition.SetPasses(!isSpecial);
    reels.ReelStopped(1);  // the choice is made
    CountingEnds();
  }
  EXPECT_EQ(Told(), "+1 -1 +2 ");
}

TEST_F(CabinetStepsTest, ReactToEveryCount) {
  SceneObject& object = stage.AddChild("Reaction", false);
  auto& reaction = object.Add<RollupDelayController>();
  reaction.rollupStartedCondition = RollupDelayController::RollupStartedConditions::WithRollupOnly;
  reaction.rollupStartedDelay = &stage.AddChild("Drum").Add<TestStep>();
  reaction.rollupFinishedCondition = RollupFinishedConditions::Interrupted;
  reaction.rollupFinishedDelay = &stage.AddChild("Boo").Add<TestStep>();
  object.SetActive(true);
  Diary();
  // A count of 0 seconds is a start without a rollup, which WithRollupOnly filters out, so one
  // Drum comes from two events.
  for (const float seconds : {0.0f, 2.0f}) Dash().WinRollupStartedEvent(seconds);
  EXPECT_EQ(Diary(), "Drum") << "there was nothing to count at first";
  for (const bool interrupted : {false, true}) CountingEnds(interrupted);
  EXPECT_EQ(Diary(), "Boo");
  // Once switched off, the reaction no longer hears the cabinet, so the next start leaves no Drum.
  object.SetActive(false);
  Dash().WinRollupStartedEvent(2);
  EXPECT_EQ(Diary(), "");
}

// What has not been counted yet is not in the balance either.
TEST_F(CabinetStepsTest, CountNumbersOfAnySource) {
  auto& values = stage.Add<DelayedSetLongRollupValues>();
  auto& total = stage.AddChild("Total").Add<WinsForwarder>();
  auto& spin = stage.AddChild("Spin").Add<WinsForwarder>();
  values.totalWinForwarder = &total;
  values.spinWinForwarder = &spin;
  auto& change = stage.Add<DelayedChangeMeterValues>();
  auto& meter = stage.AddChild("Meter").Add<RichTextRollupMeter>();
  auto& number = Number("Coins", 0);
  change.genericDataForwarder = &number;
  change.genericDataName = "Coins";
  // 5'000'000'000 doesn't fit into 32 bits, whose largest signed value is 2'147'483'647, so the
  // step has to read the value as a long.
  change.useLong = true;
  change.meters = {&meter};
  Frames(1);
  total.DataReceived(1000);
  spin.DataReceived(300);
  values.PerformDelayAction(done);
  EXPECT_EQ(Told(), "300/1000 done ");
  // The total of 1000 less the spin's 300 leaves 700 withheld.
  EXPECT_EQ(Casino().withheldCoins, 700);

  number.ForwardData(ObjectData("", {LongData("Coins", 5'000'000'000)}));
  change.PerformDelayAction(done);
  EXPECT_EQ(Told(), "done ");
  EXPECT_EQ(meter.CurrentDisplayValue(), 0) << "it counts when its turn comes";
  meter.PerformDelayAction(done);
  // Passing over the meter takes it straight to its target without any frames in between.
  meter.InterruptReset(false);
  EXPECT_EQ(meter.CurrentDisplayValue(), 5'000'000'000);
}

// Of several jackpots the first one counts.
TEST_F(CabinetStepsTest, CountAJackpotInOlderGames) {
  Open();
  SceneObject& object = stage.AddChild("Dash", false);
  auto& dash = object.Add<ProgressiveDashDataUpdater>();
  auto& jackpots = stage.AddChild("Jackpots").Add<GenericDataForwarder>();
  // The levels are std::string because "Trigger_" + level wouldn't compile with two plain
  // literals.
  for (const std::string level : {"P1", "P2", "P3"}) {
    jackpots.dataPieces.push_back({.name = "Trigger_" + level, .paths = {"Trigger_" + level}, .type = DataType::Bool});
    jackpots.dataPieces.push_back(
        {.name = "Amount_" + level, .paths = {"Amount_" + level}, .type = DataType::Int, .use64Bit = true});
  }
  dash.dataForwarder = &jackpots;
  object.SetActive(true);
  Frames(1);
  Told();
  // P1 isn't triggered, so its 9 is skipped. P2 is the first that is, and its 70000 is told. P3 is
  // triggered as well, but its 5 is neither added nor preferred.
  jackpots.ForwardData(FromJson(
      R"({"Trigger_P1":false,"Amount_P1":9,"Trigger_P2":true,"Amount_P2":70000,"Trigger_P3":true,"Amount_P3":5})"));
  EXPECT_EQ(Told(), "70000/0 all ");
}

}  // namespace Games::Shared
