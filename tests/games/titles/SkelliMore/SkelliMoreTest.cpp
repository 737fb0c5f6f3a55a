/*
 * Tests the picking bonuses of SkelliMore piece by piece and then in the running casino. The buoy
 * and Ferrick fixtures let their steps write to one shared diary, so the order of events can be
 * read as text. Server data brings the picks as lists, touches assign them to buttons, and each
 * finished reveal of a buoy brings up the next number. The casino tests kill the app in the middle
 * of a haul and change the bet, to see what is kept.
 */
#include "games/bonuses/picks/TouchedButtons.h"
#include "games/core/meters/TextMeters.h"
#include "games/titles/SkelliMore/BuoySteps.h"
#include "games/titles/SkelliMore/DelayedFerrickAnimation.h"
#include "games/titles/SkelliMore/ZazedazPreBonusPickController.h"
#include "games/titles/TitleInCasino.h"

namespace Games::SkelliMore {
namespace {

struct DashWithABet : Integration::CabinetInterface::TestCabinet {
  Integration::CabinetInterface::DashConfiguration GetCurrentDashConfiguration() const override {
    return {.WagerPerLine = 10};
  }
};

// Writes down what comes up from which buoy: "2:50 ".
struct Net : Component, virtual IParameterizedDelayElement<Ref<BuoyBonusBuoy>> {
  void SetParameter(Ref<BuoyBonusBuoy> value) override { TestStep::diary += std::to_string(value->PickIndex()) + ":"; }
  void PerformDelayAction(const DelayCallback&) override {}
  void InterruptReset(bool) override {}
};
// Completes the entry that Net begins: the buoy and a colon there, the coins and a space here.
struct Judge : Component, virtual IParameterizedDelayElement<std::int64_t> {
  void SetParameter(std::int64_t value) override { TestStep::diary += std::to_string(value) + " "; }
  void PerformDelayAction(const DelayCallback&) override {}
  void InterruptReset(bool) override {}
};
// Does nothing by itself; a test calls SlamInputReceived on it when the player is impatient.
struct Finger : Component, virtual ISlamInputDetector {
  void Initialize() override {}
  void Cleanup() override {}
  void Enable(bool) override {}
};

// Four buoys, of which the player may pull up two.
class SkelliMoreBuoysTest : public TouchedButtons {
 protected:
  SkelliMoreBuoysTest() {
    Integration::CabinetInterface::ICabinetManager::Use<DashWithABet>();
    Open();
    // The buttons have to be there before the buoys, as AddBuoy takes its button from the
    // container.
    AddButtons<PickButton>(4);
    SceneObject& object = stage.AddChild("Haul", false);
    bonus = &object.Add<ZazedazBuoyBonusPickController>();
    bonus->featureName = "BuoyBonus";
    bonus->pickButtons = container;
    bonus->rng = &object.Add<PowerhitRNG>();
    bonus->reveals.revealDelay = &up;
    bonus->reveals.slamDetector = &finger;
    bonus->buoyActionDelay = &object.Add<Net>();
    bonus->ferrickAnimationDelay = &object.Add<Judge>();
    // Added out of order, yet Buoys() has to give them by index, as Shown relies on that.
    for (const int index : {2, 0, 3, 1}) bonus->buoys.push_back(&AddBuoy(index));
    forwarder = &object.Add<PickControllerForwarder>();
    forwarder->pickController = bonus;
    forwarder->powerhitRNG = bonus->rng;
    object.SetActive(true);
    Frames(1);
    bonus->Initialize();
    bonus->Play();
    bonus->HandleServerData(data);
    Diary();
  }
  BuoyBonusBuoy& AddBuoy(int index) {
    SceneObject& object = stage.AddChild("Buoy" + std::to_string(index));
    auto& buoy = object.Add<BuoyBonusBuoy>();
    buoy.pickButton = container->Item(index);
    buoy.animation = &object.Add<ClipPlayer>();
    buoy.pullDownClip = &pullDown;
    auto& value = object.AddChild("Value", false);
    value.Add<Label>();
    buoy.displayValue = &value.Add<RichTextRollupMeter>();
    buoy.dimDisplayValue = &object.AddChild("Missed", false).Add<Label>();
    return buoy;
  }
  // What the player reads on the buoys: "50 (10) - 90".
  std::string Shown() {
    std::string shown;
    for (const auto& buoy : bonus->Buoys()) {
      const Ref<Label> value = buoy->displayValue->Get<Label>();
      // A missed value stands before the dash of the same buoy, so "(10) -" is one buoy, not two.
      if (buoy->dimDisplayValue->Owner().Active()) shown += "(" + buoy->dimDisplayValue->text + ") ";
      shown += value->Owner().Active() ? value->text + " " : "- ";
    }
    return shown;
  }
  std::string ComesUp(int times) {
    // Each finish ends the reveal under way and lets the next one begin, which writes its entry.
    // After the last there is nothing more to write.
    for (int i = 0; i < times; ++i) up.Finish();
    return Diary();
  }

  // The lists go out in the order of touching, not by button, and count times the 10 coins on a
  // line. The first is worth 50, as "x" adds nothing, the second 20 + 30 + 40 = 90: together the
  // total of 140. The other two, 1,000 and 10, are left for the buoys nobody picked.
  const INetworkData data = FromJson(
      R"({"BuoyBonusTotalWin":140,"Rounds":{"0":{"PicksPerCycle":2,"AvailablePicks":[["5","x"],["2","3","4"],["100"],["1"]]}}})");
  Clip pullDown;
  TestStep& up = stage.AddChild("").Add<TestStep>();
  Finger& finger = stage.AddChild("Finger").Add<Finger>();
  Ref<ZazedazBuoyBonusPickController> bonus;
  Ref<PickControllerForwarder> forwarder;
};

class SkelliMoreFerrickTest : public GameTest {
 protected:
  SkelliMoreFerrickTest() {
    Integration::CabinetInterface::ICabinetManager::Use<DashWithABet>();
    SceneObject& object = stage.AddChild("Ferrick", false);
    ferrick = &object.Add<DelayedFerrickAnimation>();
    ferrick->cheatNameForwarder = &stage.Add<CheatNameForwarder>();
    // The 1,000 that the test passes in is past all three thresholds, so gator speaks unless a
    // cheat says otherwise.
    ferrick->delayThresholds = {{10, {{{}, Says("junk1 "), 1}, {{}, Says("junk2 "), 2}}},
                                {20, {{{}, Says("crab ")}}},
                                {50, {{{}, Says("gator ")}}}};
    object.SetActive(true);
    Frames(1);
  }
  Ref<TestStep> Says(const char* name) {
    auto& step = stage.AddChild(name).Add<TestStep>();
    step.finishesAtOnce = true;
    return &step;
  }
  std::string ToFourGators(const std::string& cheat) {
    // Each call begins a new spin before its cheat arrives, and empties the diary when it returns.
    ferrick->PreDataForwarded("machine/spin");
    ferrick->cheatNameForwarder->CheatNameReceived(cheat);
    ferrick->SetParameter(1000);
    for (int i = 0; i < 4; ++i) ferrick->PerformDelayAction({});
    return std::exchange(TestStep::diary, "");
  }

  Ref<DelayedFerrickAnimation> ferrick;
};

class SkelliMoreTrapsTest : public TouchedButtons {};

}  // namespace

// The player leaves when two have come up, and finds everything as it was.
TEST_F(SkelliMoreBuoysTest, BringsUpTheSameAfterABreak) {
  Touch(3);
  // One pick isn't enough: the haul begins only with the second.
  EXPECT_EQ(Diary(), "");
  Touch(1);
  const std::string first = Diary() + ComesUp(1);
  const std::string second = ComesUp(1);
  // Saved while the third of five numbers comes up. After the break that one comes up once more,
  // so it belongs to the rest.
  const INetworkData saved = Server().requests.back()["params"]["PowerHitData"];
  const std::string rest = second + ComesUp(2);
  const std::string values = Shown(), all = first + rest;
  EXPECT_EQ(values, "- - - - ") << "nobody has shown them";
  for (const char* each : {"3:50 ", "3:0 ", "1:20 ", "1:30 ", "1:40 "})
    EXPECT_NE(all.find(each), std::string::npos) << all;

  bonus->Cleanup();
  Diary();
  // The data comes first, then the saved state, then control. Loading already shows the earlier
  // numbers; once control is back the haul goes on.
  forwarder->ForwardData(data);
  forwarder->AllDataForwarded("machine/info");
  forwarder->OnPowerHitGameLoaded("BuoyBonus", saved, {});
  EXPECT_NE(Shown(), "- - - - ") << "what had come up by then";
  forwarder->OnPowerHitGameReceivedControl("BuoyBonus", saved, {});
  EXPECT_EQ(Diary() + ComesUp(2), rest);
  ComesUp(1);
  EXPECT_EQ(Shown(), "- 90 - 50 ");
}

TEST_F(SkelliMoreBuoysTest, EndsWithATap) {
  bool isOver = false;
  bonus->OnPresentationComplete.Add({&writer, [&](IPickController&) { isOver = true; }});
  Touch(0);
  Touch(2);
  finger.SlamInputReceived();
  EXPECT_TRUE(isOver);
  EXPECT_EQ(Shown(), "50 - 90 - ");
  // All five entries count as shown: two from buoy 0 and three from buoy 2.
  EXPECT_EQ(bonus->PowerhitData()["DisplayIndex"].GetIntData(), 5);

  auto& others = stage.Add<DelayedAllBuoyAction>();
  others.pickController = bonus;
  others.buoySelection = DelayedAllBuoyAction::BuoySelection::Unselected;
  // The lists left over go to the unpicked buoys in order: 100 * 10 reads 1K on buoy 1, and 1 * 10
  // reads 10 on buoy 3.
  others.buoyAction = BuoyActionType::DisplayTotalValue;
  others.PerformDelayAction({});
  EXPECT_EQ(Shown(), "50 (1K) - 90 (10) - ");
}

// A new round takes the place of the last one, and nobody has to pick more than there is.
TEST_F(SkelliMoreBuoysTest, BelievesTheLastReply) {
  // Nine picks are asked for where four buttons exist, so the fourth must be the final one. The 70
  // is 7 * 10 from this reply, not the 50 of the fixture's data.
  bonus->HandleServerData(
      FromJson(R"({"Rounds":{"0":{"PicksPerCycle":9,"AvailablePicks":[["7"],["7"],["7"],["7"]]}}})"));
  for (int i = 0; i < 4; ++i) Touch(i);
  EXPECT_TRUE(bonus->FinalPickSelected());
  EXPECT_EQ(bonus->GetPickValue(0)->totalWin, 70);
}

TEST_F(SkelliMoreBuoysTest, GoesUnderTogether) {
  pullDown.length = 1;
  Touch(0);
  Touch(1);
  auto& all = stage.Add<DelayedAllBuoyAction>();
  all.pickController = bonus;
  all.buoyAction = BuoyActionType::PlayPullDown;
  bool isOver = false;
  all.PerformDelayAction({&writer, [&](IDelayElement&) { isOver = true; }});
  // After 0.8 seconds the clip of 1 second still runs; after 1.6 it is over and the action must
  // have reported its end.
  Frames(2, 0.4f);
  EXPECT_FALSE(isOver);
  Frames(2, 0.4f);
  EXPECT_TRUE(isOver);
}

TEST_F(SkelliMoreFerrickTest, SaysWhatTestersWantToHear) {
  EXPECT_EQ(ToFourGators("four buoys"), "gator gator gator gator ");
  // Under this cheat junk2 comes before junk1, each once; after that the threshold decides again.
  EXPECT_EQ(ToFourGators(DelayedFerrickAnimation::ALL_JUNK_CHEAT), "junk2 junk1 gator gator ");
  EXPECT_EQ(ToFourGators(DelayedFerrickAnimation::ZAZEDAZS1_CHEAT), "crab gator gator gator ");
  EXPECT_EQ(ToFourGators(DelayedFerrickAnimation::ZAZEDAZS2_CHEAT), "gator gator gator gator ");
}

TEST_F(SkelliMoreTrapsTest, ShowWhatWasInThem) {
  Open();
  std::map<int, SceneObject*> lit, dim;
  AddButtons<ZazedazSymbolPickButton>(3, [&](ZazedazSymbolPickButton& button) {
    lit[button.pickIndex] = &button.Owner().AddChild("Five", false);
    dim[button.pickIndex] = &button.Owner().AddChild("FiveMissed", false);
    // Only an amount of 5 has pictures here, one lit for a picked trap and one dim for a missed
    // one.
    button.pickAmounts = {{5, lit[button.pickIndex], dim[button.pickIndex]}};
  });
  auto& traps = stage.Add<ZazedazPreBonusPickController>();
  traps.featureName = "Traps";
  traps.pickButtons = container;
  traps.Initialize();
  traps.Play();
  // Until the data arrives no trap may open, and there is nothing to save.
  EXPECT_FALSE(IsOpen(0));
  EXPECT_FALSE(traps.PowerhitData());
  traps.HandleServerData(FromJson(R"({"Rounds":{"0":{"AvailablePicks":[["3"],["x"],["5"],["4"]]}}})"));
  EXPECT_TRUE(IsOpen(0));
  // The first pick, 3, goes to trap 2 and has no picture. Of the rest "x" is passed over, so 5
  // falls to trap 0 and shows as missed, and 4 to trap 1, again without a picture.
  Touch(2);
  EXPECT_FALSE(lit[2]->Active());
  EXPECT_TRUE(dim[0]->Active()) << "the player has missed it";
  EXPECT_FALSE(dim[1]->Active());
  EXPECT_EQ(traps.PowerhitData()["PickedIndex"].GetIntData(), 2);
}

}  // namespace Games::SkelliMore

class SkelliMoreInCasinoTest : public TitleInCasino {};

// The app is closed in the middle of a haul, and then the player is in a hurry.
TEST_F(SkelliMoreInCasinoTest, GoesOnHauling) {
  using Games::SkelliMore::ZazedazBuoyBonusPickController;
  Open("SkelliMore");
  server.DealNext({"five buoys"});
  ASSERT_TRUE(player->Tap("Spin"));
  const auto seen = [&] {
    const auto bonus = player->FindAll<ZazedazBuoyBonusPickController>();
    return bonus.empty() ? 0 : bonus[0]->reveals.Seen();
  };
  // Plays on in steps of 0.2 seconds, about 80 seconds at most, until three numbers are up, so
  // that the kill falls into the haul.
  for (int look = 0; look < 400 && seen() < 3; ++look) Practice::ComeHome(*player, 0.2f);
  ASSERT_GE(seen(), 3);
  const std::string won = TextOf("Won/Number");
  const int before = seen();
  Kill();
  Open("SkelliMore");
  ASSERT_TRUE(player->WaitFor("Net"));
  EXPECT_EQ(seen(), before);
  // The amount may have grown meanwhile, but its text must not be shorter than before.
  EXPECT_GE(TextOf("Won/Number").size(), won.size());
  Look("skelli hauling");
  player->Tap("Title");
  player->Watch(0.5f);
  Look("skelli in a hurry");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// What waits there is only for the bet at which the boat has begun to leak.
TEST_F(SkelliMoreInCasinoTest, LeaksAtOneBet) {
  Open("SkelliMore");
  Spin("loss with a leak");
  EXPECT_TRUE(player->Find("Depths/depth_1_lit"));
  // Up first, then back: the lit depth must vanish at the higher bet and return at the old one.
  for (const char* button : {"IncreaseBet", "DecreaseBet"}) {
    ASSERT_TRUE(player->Tap(button));
    player->Watch(1);
    Look(std::string("skelli ") + button);
    EXPECT_EQ(player->Find("Depths/depth_1_lit") != nullptr, button == std::string("DecreaseBet"));
  }
}
