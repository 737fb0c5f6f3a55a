#include "games/bonuses/picks/TouchedButtons.h"
#include "games/core/steps/StepTest.h"
#include "games/titles/PttGrolle_6R/bills/CharacterReactionController.h"
#include "games/titles/PttGrolle_6R/bills/EnvelopePresentation.h"
#include "games/titles/PttGrolle_6R/bills/EyeExamRounds.h"
#include "games/titles/PttGrolle_6R/bills/HospitalChargesSceneConstants.h"
#include "games/titles/PttGrolle_6R/bills/TypoPickController.h"
#include "games/titles/PttGrolle_6R/funnies/DailyFunnies.h"

namespace Games::PttGrolle_6R {
namespace {

class PttGrolle_6RBillsTest : public TouchedButtons {
 protected:
  PttGrolle_6RBillsTest() { Open(); }

  template <class Controller>
  Controller& Add(const char* name) {
    SceneObject& object = stage.AddChild(name, false);
    auto& controller = object.Add<Controller>();
    controller.featureName = name;
    controller.pickButtons = container;
    return controller;
  }
};

}  // namespace

// An envelope with something to play counts once that has been played. What ends the bill gives the rest away.
TEST_F(PttGrolle_6RBillsTest, PayWhatHasBeenPlayed) {
  PickButtonContainer& films = AddButtons<PickButton>(3);
  auto& xRay = Add<SinglePickController>("XRay");
  xRay.pickType = PickType::Multiplier;
  xRay.Owner().SetActive(true);
  AddButtons<PickButton>(5);
  auto& bill = Add<PettiGrollePickController>("Bill");
  bill.subFeatures = {&xRay};
  bill.Owner().SetActive(true);
  bill.Initialize();
  bill.HandleServerData(FromJson(R"({"AvailablePicks":[{"PickValue":100},{"SubBonus":"XRay"},{"PickValue":250},
      {"PickValue":7,"EndRound":true},{"PickValue":9}],"SubBonusData":{"XRay":{"PickValues":[3,2,5]}}})"));
  bill.Play();
  Touch(4);
  EXPECT_EQ(bill.TotalPickSum(), 100);
  Touch(2);
  EXPECT_EQ(bill.GlobalMultiplier(), 1) << "nobody has looked at it";
  EXPECT_FALSE(IsOpen(0)) << "the X-ray comes first";
  const INetworkData saved = bill.PowerhitData();
  dynamic_cast<PickButton&>(*films.Item(1)).OnColliderClick();
  EXPECT_EQ(bill.GlobalMultiplier(), 3);
  EXPECT_EQ(bill.GetPickValue(2)->Multiplier(), 3);
  Touch(0);
  Touch(1);
  EXPECT_EQ(bill.TotalPickSum(), 357);
  EXPECT_EQ(bill.GetPickValue(3)->PickSum(), 9);

  // The app had been closed before the X-ray.
  bill.Cleanup();
  bill.Initialize();
  bill.HandleServerData(FromJson(R"({"AvailablePicks":[{"PickValue":100},{"SubBonus":"XRay"},{"PickValue":250}],
      "SubBonusData":{"XRay":{"PickValues":[3,2,5]}}})"));
  bill.HandlePowerhitData(saved);
  bill.OnActivePowerhitControl();
  EXPECT_EQ(bill.TotalPickSum(), 100);
  dynamic_cast<PickButton&>(*films.Item(0)).OnColliderClick();
  EXPECT_EQ(bill.GlobalMultiplier(), 3);
  EXPECT_TRUE(IsOpen(0));
}

// Both amounts have to be known, and the better one is the greater.
TEST_F(PttGrolle_6RBillsTest, TellAfterwardsWhetherThereWasATypo) {
  AddButtons<PickButton>(2);
  auto& typo = Add<TypoPickController>("Typo");
  auto& isGood = stage.AddChild("IsGood").Add<SetableCondition>();
  typo.goodPickCondition = &isGood;
  typo.Owner().SetActive(true);
  struct Case {
    int button;
    const char* answer;
    std::int64_t won;
    bool good;
  };
  for (const Case& each : {Case{0, R"({"AcceptValue":5000,"DeclineValue":2000})", 5000, true},
                           Case{1, R"({"AcceptValue":5000,"DeclineValue":2000})", 2000, false},
                           Case{1, R"({"DeclineValue":8000})", 8000, true},
                           Case{0, R"({"AcceptValue":5000,"DeclineValue":5000})", 5000, false},
                           Case{0, R"({"AcceptValue":5000})", 0, false}}) {
    typo.Cleanup();
    typo.Initialize();
    typo.SetAcceptedAmount(FromJson(R"({"AcceptValue":5000})"), true);
    typo.Play();
    EXPECT_EQ(typo.CurrentDisplay(), 5000);
    Touch(each.button);
    EXPECT_EQ(typo.TotalPickSum(), 0) << "the answer is on its way";
    typo.HandleServerData(FromJson(each.answer));
    EXPECT_EQ(typo.TotalPickSum(), each.won) << each.answer;
    EXPECT_EQ(isGood.Passes(), each.good) << each.answer;
  }
}

// The server may ask for fewer letters than stand on the chart.
TEST_F(PttGrolle_6RBillsTest, PayForLettersThatWereReadBeforeTheAppWasClosed) {
  AddButtons<PickButton>(2);
  auto& exam = Add<EyeExamPickController>("EyeExam");
  auto& scene = stage.AddChild("Scene").Add<HospitalChargesSceneConstants>();
  scene.eyeExamConstants = &stage.AddChild("Constants").Add<EyeExamConstants>();
  scene.eyeExamConstants->pickController = &exam;
  for (int i = 0; i < 4; ++i) {
    exam.roundFlows.emplace_back(&stage.AddChild("Letter").Add<EyeExamRoundPresentation>())->roundIndex = i;
  }
  exam.HandleServerData(FromJson(R"({"PickValues":[500,800],"SuccessfulPicks":[true,true]})"));
  exam.HandlePowerhitData(FromJson(R"({"Picks":[1,0]})"));
  EXPECT_EQ(exam.TotalPickSum(), 1300);
}

// A name with a 12 in it does not mean the first one, and one without a comic means none.
TEST_F(PttGrolle_6RBillsTest, OpenTheNewspaperWhereTestersWantIt) {
  auto& cheats = stage.AddChild("Cheats").Add<CheatNameForwarder>();
  SceneObject& object = stage.AddChild("Asked", false);
  auto& page = object.Add<DailyFunniesCheatedPresentation>();
  page.cheatForwarder = &cheats;
  for (int i = 1; i <= 12; ++i) page.availableDisplays.emplace_back(&stage.AddChild(std::to_string(i)));
  object.SetActive(true);
  Frames(1);
  const auto shown = [&](const char* cheat) {
    if (cheat) cheats.CheatNameReceived(cheat);
    page.PerformDelayAction({});
    std::string names;
    for (const auto& display : page.availableDisplays) names += display->Active() ? display->name + " " : "";
    return names;
  };
  EXPECT_EQ(shown("FunniesComic12"), "12 ");
  EXPECT_EQ(shown("Comic2"), "2 ");
  EXPECT_EQ(shown("Comic13"), "1 ");
  cheats.CheatNameReceived("Comic5");
  EXPECT_EQ(shown("Wheel"), "1 ");
  EXPECT_EQ(shown(nullptr), "1 ");
}

class TestBet final : public Component, public virtual IBetInfoForwarder {
 public:
  void ForwardParsedData(const IBetInfo& info) override { ForwardBetInfo(info); }
};

// What is much on the bill depends on the bet. Of less the two don't always talk.
class PttGrolle_6RReactionsTest : public StepTest {
 protected:
  PttGrolle_6RReactionsTest() {
    auto& bet = stage.AddChild("Bet").Add<TestBet>();
    stage.AddChild("Bill").Add<HospitalChargesSceneConstants>().betInfoForwarder = &bet;
    reactions.pickController = &stage.AddChild("Rounds", false).Add<MultiRoundPickController>();
    reactions.threshholds = {{.medium = 5, .high = 20}};
    reactions.nurseJump = &Step('j'), reactions.nurseBodyMovements = &Step('b');
    reactions.nurseHighPickReactions = &Step('n'), reactions.joeHighPickReactions = &Step('h');
    reactions.nurseMediumLowPickReactions = &Step('t'), reactions.joeMediumPickReactions = &Step('m');
    reactions.joeLowPickReactions = &Step('l');
    Frames(1);
    IBetInfo info;
    info.CreditsPerLine = 50;
    bet.ForwardParsedData(info);
  }
  std::string To(std::int64_t coins, int odds = 1) {
    reactions.oddsReactionOccurs = {odds, 1};
    reactions.Play(coins, {&caller, [] { TestStep::diary += "."; }});
    return Diary();
  }

  CharacterReactionController& reactions = stage.AddChild("Reactions").Add<CharacterReactionController>();
};

TEST_F(PttGrolle_6RReactionsTest, FitTheAmountAndTheBet) {
  EXPECT_EQ(To(1000), "jnh.");
  EXPECT_EQ(To(999), "btm.");
  EXPECT_EQ(To(249), "btl.");
  EXPECT_EQ(To(1000, 0) + To(999, 0) + To(249, 0), "jnh.b.b.");
  reactions.threshholds.clear();
  EXPECT_EQ(To(1000), "btl.") << "nobody knows what is much in this round";
}

TEST_F(PttGrolle_6RReactionsTest, EndAtOnceAndCallNobodyBack) {
  reactions.nurseHighPickReactions = &Step('N');
  EXPECT_EQ(To(1000), "jN");
  reactions.Slam();
  EXPECT_EQ(Diary(), "N/");
  reactions.Slam();
  EXPECT_EQ(Diary(), "");
}

}  // namespace Games::PttGrolle_6R
