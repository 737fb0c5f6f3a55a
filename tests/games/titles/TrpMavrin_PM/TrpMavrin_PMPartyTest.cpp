#include "Interpreter.h"
#include "TestCabinet.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/steps/StepTest.h"
#include "games/titles/TitleInCasino.h"
#include "games/titles/TrpMavrin_PM/PartyMultipliersCelebrationController.h"
#include "games/titles/TrpMavrin_PM/PartyMultipliersDisplay.h"
#include "practice/server/Json.h"

namespace Games::TrpMavrin_PM {

class PartyCabinet : public Integration::CabinetInterface::TestCabinet {
 public:
  Integration::CabinetInterface::DashConfiguration GetCurrentDashConfiguration() const override {
    return {.AutoPlayEnabled = autoPlay == "spin"};
  }
};

// The party begins with A, goes on with B and ends with C.
class TrpMavrin_PMPartyTest : public Shared::StepTest {
 protected:
  TrpMavrin_PMPartyTest() {
    Integration::CabinetInterface::ICabinetManager::Use<PartyCabinet>();
    party->celebrationIntro = &Step('A');
    party->celebrationLoop = &Step('B');
    party->celebrationOutro = &Step('c');
    party->winsForwarder = &wins;
    party->reelContainer = &reels;
    party->freeGamesParametersForwarder = &freeGames;
    party->Owner().SetActive(true);
  }

  void Tell(std::int64_t award, int gamesLeft) {
    const auto win = MakeCounted<Shared::IWinData>();
    win->AwardValue = award;
    wins.ForwardWins({win});
    Shared::IFreeGamesParameters parameters;
    parameters.FreeGamesRemaining = gamesLeft;
    freeGames.DataReceived(parameters);
  }
  static std::string AutoPlay() { return Cabinet().autoPlay; }
  static PartyCabinet& Cabinet() {
    return dynamic_cast<PartyCabinet&>(*Integration::CabinetInterface::ICabinetManager::Instance());
  }

  Shared::WinsForwarder& wins = stage.Add<Shared::WinsForwarder>();
  Shared::ReelContainer& reels = stage.AddChild("Reels", false).Add<Shared::ReelContainer>();
  Shared::FreeGamesParametersForwarder& freeGames = stage.Add<Shared::FreeGamesParametersForwarder>();
  Ref<PartyMultipliersCelebrationController> party =
      &stage.AddChild("Party", false).Add<PartyMultipliersCelebrationController>();
};

TEST_F(TrpMavrin_PMPartyTest, DancesUntilTheWinIsCountedAndThenPlaysOn) {
  Tell(0, 3);
  party->PlayCelebration();
  EXPECT_EQ(Diary() + AutoPlay(), "spin") << "nothing has been won";
  Tell(20, 2);
  party->PlayCelebration();
  EXPECT_EQ(Diary() + AutoPlay(), "Aoff");
  Step('A').Finish();
  Step('B').Finish();
  EXPECT_EQ(Diary(), "BB") << "it is still being counted";
  Cabinet().WinRollupCompleteEvent(false);
  EXPECT_EQ(Diary() + AutoPlay(), "off") << "the dance is finished first";
  Step('B').Finish();
  EXPECT_EQ(Diary() + AutoPlay(), "A/B/cspin");
}

TEST_F(TrpMavrin_PMPartyTest, LetsAClipThatLoopsPlayUntilTheWinIsCounted) {
  party->celebrationLoop = &Step('b');
  Tell(20, 2);
  party->PlayCelebration();
  Step('A').Finish();
  Frames(3);
  EXPECT_EQ(Diary() + AutoPlay(), "Aboff");
  Cabinet().WinRollupCompleteEvent(false);
  Frames(2);
  EXPECT_EQ(Diary() + AutoPlay(), "A/b/cspin");
}

TEST_F(TrpMavrin_PMPartyTest, DoesNotPlayOnByItselfWhenTheGamesAreOver) {
  Tell(20, 0);
  party->PlayCelebration();
  reels.AllReelsStarted();
  EXPECT_EQ(Diary() + AutoPlay(), "AA/B/c") << "the next spin ends the party";
  party->Owner().SetActive(false);
  Tell(0, 8);
  EXPECT_EQ(AutoPlay(), "") << "the games begin only in their own scene";
}

TEST_F(TrpMavrin_PMPartyTest, BeginsWithTheCountAndOnlyOnce) {
  Tell(20, 2);
  Cabinet().WinRollupStartedEvent(0);
  EXPECT_EQ(Diary(), "") << "nothing is counted";
  Cabinet().WinRollupStartedEvent(0.8f);
  Cabinet().WinRollupCompleteEvent(false);
  Step('A').Finish();
  Step('B').Finish();
  EXPECT_EQ(Diary(), "ABA/B/c");
  party->PlayCelebration();
  EXPECT_EQ(Diary() + AutoPlay(), "spin") << "the win cycle comes later";
}

TEST_F(TrpMavrin_PMPartyTest, ShowsTheNumberThatMultiplies) {
  SceneObject &two = stage.AddChild("2x"), &three = stage.AddChild("3x");
  auto& objects = stage.Add<PartyMultipliersObjectEnable>();
  objects.multiplierList = {{2, {&two}}, {3, {&three}}};
  auto& display = stage.Add<PartyMultipliersDisplayController>();
  display.objectEnable = &objects;
  display.introDelay = &Step('i');
  display.transitionDelay = &Step('t');
  const auto show = [&](int multiplier) {
    objects.SetMultiplier(multiplier);
    display.SetMultiplier(multiplier);
    objects.PerformDelayAction({});
    return Diary() + (two.Active() ? "2" : "") + (three.Active() ? "3" : "");
  };
  EXPECT_EQ(show(1), "t");
  EXPECT_EQ(show(3), "i3");
  EXPECT_EQ(show(2), "t2");
  EXPECT_EQ(show(5), "t") << "nobody stands for it";
}

}  // namespace Games::TrpMavrin_PM

// Another server gives more games in the first one, which wins nothing.
class MoreGamesForNothing final : public Interpreter {
 public:
  MoreGamesForNothing() { onTheLine = this; }
  ~MoreGamesForNothing() override { onTheLine = nullptr; }
  std::string Retell(const std::string& text) override {
    Practice::Json reply = Practice::Json::Parse(text);
    if (reply["command"].Text() != "machine/spin") return text;
    Practice::Json& result = reply["data"]["spinResult"]["SpinResult"];
    if (result["FreeGamesParameters"]["FreeGamesUsed"].Int() != 1) return text;
    EXPECT_EQ(result["Winnings"]["Total"].Int(), 0);
    result["FreeGamesParameters"]["AdditionalFreeGamesAwarded"] = 3;
    ++times;
    return reply.Write();
  }
  int times = 0;
};

class TrpMavrin_PMInCasinoTest : public TitleInCasino {};

TEST_F(TrpMavrin_PMInCasinoTest, GoesOnWhenMoreGamesComeWithoutADance) {
  MoreGamesForNothing server;
  Deal("TrpMavrin_PM", "party");
  ComeHome();
  EXPECT_EQ(server.times, 1);
  ExpectTheBalanceOfTheServer();
}
