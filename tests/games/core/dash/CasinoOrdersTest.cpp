/*
 * Checks the orders that steps and controllers give to the casino and the cabinet, and what they
 * do when they are run, passed over or cleaned up. The two test doubles and the callback done
 * write into the one static diary of TestStep, so words from all sides stand in the order in which
 * they were said. Diary returns that text and empties it, and a "." in it marks where a step
 * called back. What leaves no word, such as a bet or a button's owner, is checked on the object
 * itself.
 */
#include "cabinet/dash/DashButtonManager.h"
#include "games/core/dash/DashButtonController.h"
#include "games/core/dash/DashDataUpdater.h"
#include "games/core/dash/cabinet/CasinoSteps.h"
#include "games/core/dash/cabinet/DashSteps.h"
#include "games/core/dash/slams/InputSteps.h"
#include "games/core/flow/PlayedGame.h"

namespace Games::Shared {

namespace {

// Each word ends with a space, so that several orders can be compared as one string, such as
// "popups+ complete+ ".
void Hear(const std::string& what, bool on) { TestStep::diary += what + (on ? "+ " : "- "); }

// Writes an order down instead of carrying it out, so a step's effect shows only in the diary. The
// completion of a spin gets a word of its own only when it is true, which keeps plain popup orders
// short.
struct HearingCasino : Integration::TestCasino {
  void AllowPopups(bool allow, bool spinIsComplete) override {
    Hear("popups", allow);
    if (spinIsComplete) Hear("complete", true);
  }
  void ConfigureInterfaceForGameLocation(GameLocation place) override {
    TestStep::diary += std::string(NameOf(place)) + " ";
  }
  void EnableCasinoHud(bool enable, bool) override { Hear("hud", enable); }
  void EnableWidgetInteraction(bool enable) override { Hear("widgets", enable); }
  void PauseTournamentPanelUpdates(bool pause) override { Hear("pause", pause); }
  void EnableCoinMeterRollup(bool enable) override { Hear("counting", enable); }
  bool CoinStreamActive() const override { return coinsFly; }

  // Set by the test. Changing it raises no event, so a test that wants a waiting step to go on
  // must also raise CoinStreamEndPointReachedEvent.
  bool coinsFly = false;
};

struct HearingCabinet : TestCabinet {
  void EnableDash(bool allowSpinStart) override { Hear("dash with spin", allowSpinStart); }
  void DisableDash() override { Hear("dash", false); }
  void DisableNonSpinButtons() override { TestStep::diary += "only spin "; }
  void SetTransitioning(bool transitioning) override { Hear("way", transitioning); }
  void StopAutoPlay() override { TestStep::diary += "no auto "; }
  void SetForceSpinButtonTextureName(const std::string& name) override { TestStep::diary += "spin=" + name + " "; }
  void SetGameControlledSkin(ControlCategory, DashButtonType, const std::vector<MediaContainer>& media) override {
    // An empty list gives the button its own skin back, and the loop would write nothing for it,
    // so it needs its own word.
    if (media.empty()) TestStep::diary += "own skin ";
    for (const auto& each : media) TestStep::diary += each.MediaName + " ";
  }
  void ClearWinMeter() override { TestStep::diary += "win off "; }
  void FadeOutWinMeter() override { TestStep::diary += "win fades "; }
  void StopWinRollupAnimation() override { TestStep::diary += "count ends "; }
  Ref<IDashButtonManager> DashButtons() const override { return buttons; }

  // Not owned here. The test that sets it keeps the manager on its stage.
  Ref<Vorq::Cabinet::DashButtonManager> buttons;
};

class CasinoOrdersTest : public PlayedGame {
 protected:
  CasinoOrdersTest() {
    // Both doubles have to be in place before the game opens, so that whatever it orders goes to
    // them. Diary then drops those words, and each test starts with an empty text.
    ICasinoManager::Use<HearingCasino>();
    ICabinetManager::Use<HearingCabinet>();
    Open();
    Diary();
  }

  const DelayCallback done{&stage, [](IDelayElement&) { TestStep::diary += "."; }};
};

}  // namespace

// What the casino hears when a step runs, when its flow only passes over it, and with the clean-up.
TEST_F(CasinoOrdersTest, AreGivenByFlows) {
  // One row for each step: its class name, its fields as JSON, and the words expected when it is
  // run, passed over and cleaned up. Empty fields test the defaults, and an empty expectation
  // means that nothing may be said.
  struct Order {
    std::string step, fields, heard, passedOver = "", cleanedUp = "";
  };
  // Some steps stand here twice because a field changes more than one word.
  // DelayedEnableCoinMeterRollup repeats its order when it is passed over, unless
  // executeInInterrupt is false.
  const Order orders[] = {
      {"DelayedPauseTournamentPanels", "", "pause+ "},
      {"DelayedSetProgressiveTooltip", R"("tooltip": "FreeGames")", "FreeGames ", "FreeGames ", "Base "},
      {"DelayedEnableTopHud", "", "hud- "},
      {"DelayedEnablePanelWidgets", "", "widgets+ "},
      {"DelayedEnableCoinMeterRollup", R"("enableRollup": false)", "counting- ", "counting- "},
      {"DelayedEnableCoinMeterRollup", R"("executeInInterrupt": false)", "counting+ "},
      {"DelayedEnablePopups", "", "popups- "},
      {"DelayedEnablePopups", R"("enablePopups": true, "markCasinoSpinComplete": true)", "popups+ complete+ "},
      {"DelayedEnableDash", R"("AllowSpinStart": false)", "dash with spin- "},
      {"DelayedEnableDash", R"("enableDash": false)", "dash- "},
      {"DelayedDisableNonSpinButtons", "", "only spin "},
      {"DelayedDashTransition", "", "way+ "},
      {"DelayedStopPlayerAutoPlay", "", "no auto "},
      {"DelayedForceSpinButtonTexture", R"("forcedSpinButtonTexture": "Stop")", "spin=Stop own skin ", "",
       "spin= own skin "},
      {"DelayedForceSpinButtonTexture", R"("forcedSpinButtonTexture": "Stop", "updateTexture": false)", "spin=Stop ",
       "", "spin= "},
      {"DelayedClearWinMeter", "", "win off count ends "},
      {"DelayedClearWinMeter", R"("fade": true)", "win fades count ends "}};
  for (const Order& order : orders) {
    SCOPED_TRACE(order.step + " " + order.fields);
    SceneObject& object = stage.AddChild("Order");
    // Loads the step by its name, as content would, so a renamed class or field fails here as
    // well.
    object.Load(R"({ "components": [ { "Games.Shared.)" + order.step + R"(": { )" + order.fields + " } } ] }");
    const Ref<IDelayElement> step = object.Get<IDelayElement>();
    // ASSERT ends the test at a step that couldn't be loaded, before the empty reference is used.
    ASSERT_TRUE(step);
    step->PerformDelayAction(done);
    EXPECT_EQ(Diary(), order.heard + ".");
    // Works on the same step, which has already run. The tooltip's row, for example, gives
    // "FreeGames ." above, "FreeGames " here and "Base " with the clean-up.
    step->InterruptReset(false);
    EXPECT_EQ(Diary(), order.passedOver);
    // Not every step can be cleaned up. For one that can't, the diary stays empty and the row's
    // default of "" fits.
    if (const Ref<ICleanup> cleanup = object.Get<ICleanup>()) cleanup->Cleanup();
    EXPECT_EQ(Diary(), order.cleanedUp);
  }
  // Kept out of the table because its effect is a state of the panel and not a word. It has to
  // take effect even when the step is only passed over.
  auto& background = stage.Add<DelayedShowFauxCabinet>();
  background.enableFauxCabinet = true;
  background.InterruptReset(false);
  EXPECT_TRUE(Cabinet().panel.fauxBackgroundVisible);
}

TEST_F(CasinoOrdersTest, WaitForPopupsAndCoins) {
  auto& casino = dynamic_cast<HearingCasino&>(Casino());
  auto& dash = stage.Add<DelayedEnableDash>();
  casino.popupActive = true;
  // The step ends at once and gives no order, so the dash isn't switched on underneath an active
  // popup.
  dash.PerformDelayAction(done);
  EXPECT_EQ(Diary(), ".") << "the popup has the dash";
  auto& coins = stage.Add<DelayedWaitForCoinStream>();
  coins.PerformDelayAction(done);
  EXPECT_EQ(Diary(), ".") << "none are on their way";
  casino.coinsFly = true;
  coins.PerformDelayAction(done);
  EXPECT_EQ(Diary(), "");
  casino.CoinStreamEndPointReachedEvent();
  // The second coin arrives when the step is done already, and a single "." shows that it calls
  // back once.
  casino.CoinStreamEndPointReachedEvent();
  EXPECT_EQ(Diary(), ".");
}

TEST_F(CasinoOrdersTest, FollowTheBet) {
  auto& reaction = stage.AddChild("Reaction").Add<BetStopChangedDelay>();
  reaction.onBetIndexChangedDelay = &stage.AddChild("Gasp").Add<TestStep>();
  Cabinet().BetIndexChangedEvent(3, true);
  EXPECT_EQ(Diary(), "Gasp");

  // Whoever comes back to a feature plays it with the bet that has led there.
  auto& bet = stage.Add<PowerhitBetIndexUpdater>();
  // Loaded without any reply first, so no bet may be set. Once 7 has been forwarded, the same call
  // passes it on to the cabinet.
  bet.OnPowerHitGameLoaded("", {}, {});
  EXPECT_FALSE(Cabinet().betIndex) << "there was no spin before";
  bet.ForwardData(IntData("", 7));
  bet.OnPowerHitGameLoaded("", {}, {});
  EXPECT_EQ(Cabinet().betIndex, 7);
}

TEST_F(CasinoOrdersTest, HoldButtonsOfTheDash) {
  const Ref<Vorq::Cabinet::DashButtonManager> buttons = &stage.Add<Vorq::Cabinet::DashButtonManager>();
  // The cabinet needs the manager before the disabler is switched on, since that is where the
  // buttons are looked up.
  dynamic_cast<HearingCabinet&>(Cabinet()).buttons = buttons;
  auto& maxBet = stage.AddChild("MaxBet").Add<Vorq::Cabinet::DashButton>();
  buttons->AddButton(maxBet);
  // Asks on behalf of the cabinet's own layer, so false means that somebody else holds the button.
  const auto isTheCabinets = [&] {
    return buttons->ButtonIsAvailable(typeid(Integration::CabinetLayerCategory), maxBet.ButtonName());
  };
  SceneObject& object = stage.AddChild("Bonus", false);
  object.Add<DashButtonDisabler>().buttonsToDisable = {DashButtonType::Custom};
  // Opens and closes twice, because a hold that wasn't given back the first time would show only
  // in the second round.
  for (const bool isOpen : {true, false, true, false}) {
    object.SetActive(isOpen);
    EXPECT_EQ(isTheCabinets(), !isOpen);
  }
}

TEST_F(CasinoOrdersTest, DressAButtonOfTheDash) {
  auto& button = stage.Add<TexturedDashButtonController>();
  button.controlType = DashButtonType::MaxBet;
  button.mediaComponents.emplace_back();
  // The controller takes the button before the step dresses it. What this says is dropped below,
  // so the expectation covers the step alone.
  button.TakeControl(true);
  auto& step = stage.Add<DelayedSkinButton>();
  step.texturedDashButtonController = &button;
  Diary();
  step.PerformDelayAction(done);
  EXPECT_EQ(Diary(), std::string(NameOf(button.mediaComponents[0].mediaName)) + " .");
  // The clean-up passes an empty list of media, which HearingCabinet writes as "own skin ".
  step.Cleanup();
  EXPECT_EQ(Diary(), "own skin ");
}

}  // namespace Games::Shared
