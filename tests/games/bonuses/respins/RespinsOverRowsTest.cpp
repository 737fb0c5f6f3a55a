/*
 * Plays the bonus with the staying frogs through the whole app: whether the frogs stay as they
 * landed, how the turns are counted, whether free games beneath go on with their own count, and
 * whether everything is back after a restart. A turn may wait for a press, so many of the waits
 * here also play, tapping or taking what is offered inside their condition. FrogsOn writes reels
 * as text, so that those of the window and those shown in the bonus can be compared.
 */
#include <fmt/format.h>

#include "app/AppTest.h"
#include "games/bonuses/respins/extension/HoldAndRespinGameplayController.h"

using namespace Games::Shared;

// Frogs that stay over the reels on which they have landed, in the base game and in free games.
class RespinsOverRowsTest : public AppTest {
 protected:
  void Open() {
    Start();
    player.emplace(*world, 0.05f);
    EnterTheLobby();
    OpenTheGame("NmbrFrGms");
  }
  // Until the player has to begin the second turn.
  void LetThemStay(const std::string& outcome) {
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
    ASSERT_TRUE(player->WaitUntil([&] { return IsAwaited(); }, 60)) << AwaitedSteps();
  }
  // One waiting controller is enough. With none in the scene the answer is no.
  bool IsAwaited() {
    return std::ranges::any_of(player->FindAll<HoldAndRespinGameplayController>(),
                               [](const auto* frogs) { return frogs->WaitsForThePlayer(); });
  }

  // By cell: "0 200, 7 MINI, "
  std::string FrogsOn(std::string_view name) {
    const auto* const reels = player->Find(name)->Get<ReelContainer>();
    std::string frogs;
    // Runs on through all the reels and also counts places without a frog. With three rows each,
    // row 1 of reel 2 is cell 2 * 3 + 1 = 7, and reels of a single cell get the same numbers.
    int cell = 0;
    for (int i = 0; i < reels->ReelCount(); ++i) {
      for (int row = 0; row < reels->Reel(i)->ReelHeight(); ++row, ++cell) {
        // Symbols of another kind give nothing here and are passed over.
        const Ref<CreditSymbol> frog = reels->Reel(i)->GetSymbol(row).As<CreditSymbol>();
        if (frog) frogs += fmt::format("{} {}, ", cell, TextOn(*frog));
      }
    }
    return frogs;
  }
  // The first jackpot label that is on decides. The credit is read only if there is none.
  static std::string TextOn(const CreditSymbol& frog) {
    for (const auto& jackpot : frog.progressiveLabels) {
      if (jackpot.labelObject->Active()) return jackpot.labelObject->Get<Label>()->text;
    }
    return frog.creditText[0]->Owner().Active() ? frog.creditText[0]->text : "nothing";
  }
  std::string TurnsLeft() { return TextOf("Meters/Left/Number"); }
};

TEST_F(RespinsOverRowsTest, StayAsTheyHaveLanded) {
  Open();
  server.DealNext({"six frogs stay"});
  ASSERT_TRUE(player->Tap("Spin"));
  const auto* const reels = player->Find("Window/Reels")->Get<ReelContainer>();
  ASSERT_TRUE(player->WaitUntil([&] { return reels->State() == ReelState::Stopped; }));
  const std::string landed = FrogsOn("Window/Reels");
  EXPECT_EQ(std::ranges::count(landed, ','), 6) << landed;

  // None comes in the first turn. The next one waits for the player.
  ASSERT_TRUE(player->WaitUntil([&] { return IsAwaited(); }, 60)) << AwaitedSteps();
  EXPECT_EQ(FrogsOn("Shown/Reels"), landed);
  // Nothing is tapped in this time, so a turn that began by itself would show in the next check.
  player->Watch(20);
  EXPECT_TRUE(IsAwaited());

  // One lands in the last turn of all, and the count begins anew.
  std::string counted;
  // Notes each new number and taps whenever a turn is awaited, until seven are noted. The first
  // turn is over, so it begins with 2: then 1, a frog and 3 again, then 2, 1, 0, and 3 with the
  // last frog. An empty text adds nothing, because every string ends with an empty one.
  player->WaitUntil([&] {
    const std::string now = TurnsLeft();
    if (!counted.ends_with(now)) counted += now;
    if (IsAwaited()) player->Tap("Spin");
    return counted.size() > 6;
  });
  EXPECT_EQ(counted, "2132103");
  ComeHome();
  ExpectTheBalanceOfTheServer();
  EXPECT_EQ(FrogsOn("Window/Reels"), landed) << "they sit there again";
}

TEST_F(RespinsOverRowsTest, LeaveAsManyFreeGamesAsThereWere) {
  Open();
  // The number is how many free games are still left while the frogs stay.
  for (const auto& [outcome, left] :
       {std::pair{"frogs stay in free games", 5}, {"frogs stay in the last free game", 0}}) {
    SCOPED_TRACE(outcome);
    LetThemStay(outcome);
    const auto gamesLeft = [&] { return TextOf("Title/Left/Number"); };
    EXPECT_EQ(gamesLeft(), std::to_string(left));
    std::string counted = gamesLeft();
    // The title of the free games is empty once they are over, and that ends the wait.
    ASSERT_TRUE(player->WaitUntil(
        [&] {
          Practice::TakesWhatIsOffered(*player);
          const std::string now = gamesLeft();
          if (!now.empty() && !counted.ends_with(now)) counted += now;
          return now.empty();
        },
        200));
    // The count has to go down from the number left without a gap: 5 gives substr(0), "543210",
    // and 0 gives substr(5), "0". A bonus that used up or added a free game would break the row.
    EXPECT_EQ(counted, std::string("543210").substr(5 - left));
    ComeHome();
    ExpectTheBalanceOfTheServer();
  }
}

TEST_F(RespinsOverRowsTest, AreThereAgainAfterTheAppWasClosed) {
  Open();
  for (const char* outcome : {"seven frogs stay", "frogs stay in free games"}) {
    SCOPED_TRACE(outcome);
    LetThemStay(outcome);
    // Noted when the second turn is awaited. One turn has been played by then, so a count that
    // simply began anew would not match.
    const std::string held = FrogsOn("Shown/Reels"), turns = TurnsLeft();
    Kill();
    Open();
    ASSERT_TRUE(player->WaitUntil([&] { return IsAwaited(); })) << AwaitedSteps();
    EXPECT_EQ(FrogsOn("Shown/Reels"), held);
    EXPECT_EQ(TurnsLeft(), turns);
    Look(std::string(outcome) + " again");
    // Looks and plays in one: takes what is offered, turn after turn, until the summary is up. The
    // app is then closed there, before the player has left the bonus.
    const auto areCounted = [&] {
      Practice::TakesWhatIsOffered(*player);
      return player->Find("Summary/Panel") != nullptr;
    };
    ASSERT_TRUE(player->WaitUntil(areCounted, 60));
    Kill();  // nothing more is to be asked of the server
    Open();
    ComeHome();
    ExpectTheBalanceOfTheServer();
  }
}
