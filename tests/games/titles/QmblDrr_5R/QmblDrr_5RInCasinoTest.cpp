#include "FromJson.h"
#include "TestSounds.h"
#include "games/core/GameTest.h"
#include "games/titles/QmblDrr_5R/QodMultiplierPresentation.h"
#include "games/titles/QmblDrr_5R/QuimbleDarroPickController.h"
#include "games/titles/TitleInCasino.h"

namespace Games::QmblDrr_5R {

// The crier's promises: they queue beside the reels, and are others at each bet.
class QmblDrr_5RInCasinoTest : public TitleInCasino {
 protected:
  // "5x+2 3x+3" are two that wait, "4x!" is the first one, and "4x$" has just paid.
  std::string Promises() {
    std::vector<const QodMultiplier*> all;
    for (const auto* each : player->FindAll<QodMultiplier>()) all.push_back(each);
    std::ranges::sort(all, {}, [](const auto* each) { return -each->Owner().WorldPosition().y; });
    std::string text;
    for (const auto* each : all) {
      const MultiplierData& data = each->Data();
      text += Format("{0}x", data.currentMultiplier) +
              (data.applied  ? "$"
               : data.active ? "!"
                             : Format("+{0}", data.spinsRemaining)) +
              " ";
    }
    return text;
  }
  std::string Said() {
    for (const char* each : {"AllWins", "NextWin", "Guaranteed"}) {
      if (const SceneObject* const said = player->Find(std::string("Beat/") + each); said && said->ActiveInScene())
        return each;
    }
    return "";
  }
  std::string Spins() { return player->Find("Message")->Get<Label>()->text; }
};

TEST_F(QmblDrr_5RInCasinoTest, PromisesMoveUpUntilAWinTakesThem) {
  Open("QmblDrr_5R");
  const struct {
    const char* outcome;
    const char* promises;
    const char* spins;  // until the next one; nothing while one counts
    const char* said;
  } course[] = {{"loss with a quick promise", "4x+2 ", "2\nSPINS", ""},
                {"loss with a promise", "4x+1 3x+3 ", "1\nSPIN", "Guaranteed"},
                {"loss", "4x! 3x+2 ", "", "NextWin"},
                {"loss", "5x! 3x+2 ", "", "NextWin"},
                {"win", "6x$ 3x+2 ", "", "AllWins"},
                {"loss", "3x+1 ", "1\nSPIN", "Guaranteed"}};
  for (const auto& [outcome, promises, spins, said] : course) {
    SCOPED_TRACE(promises);
    Spin(outcome);
    player->Watch(2);
    EXPECT_EQ(Promises(), promises);
    EXPECT_EQ(Said(), said);
    EXPECT_TRUE(!*spins || Spins() == spins) << Spins();
    Look(std::string("promises ") + promises);
  }
  ExpectTheBalanceOfTheServer();
}

TEST_F(QmblDrr_5RInCasinoTest, PromisesWaitForThePlayerAtEachBet) {
  Open("QmblDrr_5R");
  Spin("loss with a promise");
  player->Watch(2);
  player->Tap("IncreaseBet");
  player->Watch(0.5f);
  EXPECT_EQ(Promises(), "");
  Spin("loss with a quick promise");
  player->Watch(2);
  EXPECT_EQ(Promises(), "4x+2 ");
  player->Tap("DecreaseBet");
  player->Watch(0.5f);
  EXPECT_EQ(Promises(), "3x+3 ");
  Kill();
  Open("QmblDrr_5R");
  EXPECT_EQ(Promises(), "4x+2 ") << "the last bet that he has played";
  player->Tap("DecreaseBet");
  player->Watch(0.5f);
  EXPECT_EQ(Promises(), "3x+3 ");
  Spin("loss");
  EXPECT_EQ(Promises(), "3x+2 ");
}

// A great promise holds the reels, throws wilds and is announced. The reels land whenever the player stops them, or one
// of them, and show what the server says.
TEST_F(QmblDrr_5RInCasinoTest, ReelsLandWheneverThePlayerStopsThem) {
  Open("QmblDrr_5R");
  const auto reels = player->Find("Machine/Window/Reels")->Get<IReelContainer>();
  const auto wilds = [&] {
    return std::ranges::count_if(player->FindAll<QODWildOverlay>(), [](const auto* wild) { return wild->IsThere(); });
  };
  for (int round = 0; round < 12; ++round) {
    SCOPED_TRACE(round);
    for (const char* outcome : {"loss with a great promise", "loss", "loss", "loss", "a promise comes true"}) {
      server.DealNext({outcome});
      ASSERT_TRUE(player->Tap("Spin"));
      const bool isDue = std::string_view(outcome).starts_with("a promise");
      player->Watch(isDue ? 0.35f * static_cast<float>(round) : 0.1f);
      if (isDue && round == 7) Look("wilds fly");
      if (isDue && round % 3 == 1) {
        player->Tap(*player->Find("Reel1"));
      } else if (!isDue || round % 3 == 0) {
        player->Tap("Spin");
      }
      AwaitTheEndOfTheSpin();
    }
    EXPECT_EQ(wilds(), 2);
    EXPECT_TRUE(Promises().starts_with("8x$")) << Promises();
    if (round == 2) Look("a promise has come true");
    ASSERT_TRUE(Is(reels->State(), ReelState::Stopped));
  }
  ExpectTheBalanceOfTheServer();
}

// Whatever is found last, and also when it is worth nothing.
TEST_F(QmblDrr_5RInCasinoTest, GrabsEndWithWhateverIsFoundLast) {
  Open("QmblDrr_5R");
  for (const char* last : {R"({ "Type": "Credit", "Value": 0 })", R"({ "Type": "ExtraPicks", "Value": 2 })",
                           R"({ "Type": "Jackpot2", "Value": 5000 })"}) {
    SCOPED_TRACE(last);
    server.DealNext({"cash grab"});
    ASSERT_TRUE(player->Tap("Spin"));
    ASSERT_TRUE(player->WaitUntil([] { return !IOffer::AllWaiting().empty(); }, 30));
    SceneObject& air = *IOffer::AllWaiting().front()->WhatToTouch();
    for (int grab = 0; grab < 5; ++grab) player->Tap(air);
    auto& controller = *player->FindAll<QuimbleDarroPickController>().front();
    EXPECT_GT(controller.TotalPickSum(), 0);
    Look("five grabs");
    const std::string coins = R"({ "Type": "Credit", "Value": 70 }, )";
    controller.HandleServerData(
        FromJson(R"({ "PicksMade": [ )" + coins + coins + coins + coins + coins + last + " ] }"));
    player->Tap(air);
    EXPECT_TRUE(controller.FinalPickSelected());
    player->Watch(2);
    Look("the last grab");
    if (std::string_view(last).find("Jackpot") != std::string_view::npos) {
      player->Watch(2);
      EXPECT_TRUE(player->Find("Celebration")) << "coins that still count don't cut it short";
    }
    ComeHome();
    ExpectTheBalanceOfTheServer();
  }
}

// A jackpot is celebrated for long. Whoever has seen enough grabs on, or goes home.
TEST_F(QmblDrr_5RInCasinoTest, ACelebrationCanBeCutShort) {
  Open("QmblDrr_5R");
  const std::string jackpot = R"({ "Type": "Jackpot2", "Value": 5000 })",
                    coins = R"({ "Type": "Credit", "Value": 70 })";
  for (const std::string& grabs : {jackpot + ", " + coins + ", " + coins, coins + ", " + coins + ", " + jackpot}) {
    SCOPED_TRACE(grabs);
    server.DealNext({"cash grab"});
    ASSERT_TRUE(player->Tap("Spin"));
    ASSERT_TRUE(player->WaitUntil([] { return !IOffer::AllWaiting().empty(); }, 30));
    SceneObject& air = *IOffer::AllWaiting().front()->WhatToTouch();
    auto& controller = *player->FindAll<QuimbleDarroPickController>().front();
    controller.HandleServerData(FromJson(R"({ "PicksMade": [ )" + grabs + " ] }"));
    const bool isCelebrated = player->WaitUntil(
        [&] {
          if (!player->Find("Celebration")) player->Tap(air);
          return player->Find("Celebration") != nullptr;
        },
        10);
    ASSERT_TRUE(isCelebrated);
    player->Watch(0.5f);
    ASSERT_TRUE(player->Tap("Skip"));
    EXPECT_FALSE(player->Find("Celebration"));
    ComeHome();
    ExpectTheBalanceOfTheServer();
  }
}

class QmblDrr_5RMeterTest : public GameTest {};

// Whoever hears that the last count is over sets the meter once more.
TEST_F(QmblDrr_5RMeterTest, SoundsAtTheEndOfACount) {
  const std::string file = SoundFileOf(0.5f);
  const Owned<AudioClip> clip = Make<AudioClip>(file);
  auto& end = stage.AddChild("Counted", false).Add<AudioHolder>();
  end.clip = &*clip;
  end.loadOnEnable = true;
  end.Owner().SetActive(true);
  auto& meter = stage.AddChild("Won").Add<QuimbleDarroWinMeter>();
  meter.rollupTerminatorAudio = &end;
  meter.rollupTime = 0.1f;
  Object listener;
  meter.OnRollupComplete.Add({&listener, [&](std::int64_t won) { meter.SetDisplay(won, false); }});
  Frames(2);
  meter.SetDisplay(100, true);
  Frames(12);
  EXPECT_FALSE(meter.RollingUp());
  EXPECT_TRUE(end.isPlaying);
  meter.SetDisplay(200, true);
  EXPECT_FALSE(end.isPlaying) << "it counts again";
}

}  // namespace Games::QmblDrr_5R
