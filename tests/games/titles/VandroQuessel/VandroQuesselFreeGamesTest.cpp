/*
 * Tells counts of free games and wins to forwarders by hand and checks what a meter and two
 * conditions make of them. Each listener is added to an inactive object, is given its forwarder
 * and only then switched on, so that what the test forwards afterwards reaches it. The answer is
 * read from the meter's diary or from Passes.
 */
#include "WorldTest.h"
#include "games/bonuses/arrows/VoQWinAmountCondition.h"
#include "games/core/meters/TextMeters.h"
#include "games/titles/VandroQuessel/VoQFreeGames.h"

namespace Games::VandroQuessel {

class VandroQuesselFreeGamesTest : public WorldTest {
 protected:
  void Tell(int awarded, int used, int added) {
    Shared::IFreeGamesParameters told;
    told.FreeGamesAwarded = awarded;
    told.FreeGamesUsed = used;
    told.AdditionalFreeGamesAwarded = added;
    forwarder.DataReceived(told);
  }

  Shared::FreeGamesParametersForwarder& forwarder = stage.Add<Shared::FreeGamesParametersForwarder>();
};

// Writes down whether it has been set or has gone there.
class DiaryMeter : public Shared::MeterBase {
 public:
  void SetValue(std::int64_t value) override { Note("=", value); }
  void ChangeValue(std::int64_t value) override { Note(">", value); }
  std::string diary;

 private:
  void Note(const std::string& how, std::int64_t value) {
    diary += how + std::to_string(value);
    // The displayed value has to follow, as the test reads it back with CurrentDisplayValue.
    SetCurrentDisplayValue(value);
  }
};

TEST_F(VandroQuesselFreeGamesTest, CountsGamesThatAreWonAgain) {
  auto& left = stage.AddChild("Left").Add<DiaryMeter>();
  auto& meters = stage.AddChild("Meters", false).Add<VoQMetersController>();
  meters.freeGamesParametersForwarder = &forwarder;
  meters.remainingGamesMeter = &left;
  meters.Owner().SetActive(true);
  Tell(8, 3, 0);
  EXPECT_EQ(left.CurrentDisplayValue(), 5);
  left.diary.clear();
  // 8 awarded less 3 used had left 5. Now 13 less 4 makes 9, so the meter is set to the 5 it
  // showed and goes up to 9; the delay action then takes it down to 8.
  Tell(13, 4, 5);
  EXPECT_TRUE(left.diary.ends_with("=5>9")) << left.diary;
  meters.PerformDelayAction({});
  EXPECT_TRUE(left.diary.ends_with(">8")) << left.diary;
}

TEST_F(VandroQuesselFreeGamesTest, KnowsHowManyGamesThereAreAndWhetherOneHasPaid) {
  using enum FreeGamesAwardedCondition::TypeOfAward;
  auto& games = stage.AddChild("Games", false).Add<FreeGamesAwardedCondition>();
  games.freeGamesParametersForwarder = &forwarder;
  games.Owner().SetActive(true);
  const auto passes = [&](auto type, int amount) {
    games.amountTypeToCheck = type;
    games.amountOfFreeGamesToMatch = amount;
    return games.Passes();
  };
  // No added games would match 0, so this tells missing data from a told zero: the same question
  // passes once 8, 1 and 0 have arrived.
  EXPECT_FALSE(passes(RETRIGGER_GAMES, 0)) << "nobody has said anything";
  Tell(8, 1, 0);
  EXPECT_TRUE(passes(TOTAL_GAMES, 8));
  EXPECT_TRUE(passes(RETRIGGER_GAMES, 0));
  Tell(13, 2, 5);
  EXPECT_FALSE(passes(TOTAL_GAMES, 8));
  EXPECT_TRUE(passes(RETRIGGER_GAMES, 5));

  auto& wins = stage.Add<Shared::WinsForwarder>();
  auto& paid = stage.AddChild("Paid", false).Add<Shared::VoQWinAmountCondition>();
  paid.winsForwarder = &wins;
  paid.Owner().SetActive(true);
  const auto win = MakeCounted<Shared::IWinData>();
  // The same win is forwarded twice, first with no award set and then with 20. The empty list
  // afterwards takes the pass back, so an earlier paying win must not linger.
  wins.ForwardWins({win});
  EXPECT_FALSE(paid.Passes());
  win->AwardValue = 20;
  wins.ForwardWins({win});
  EXPECT_TRUE(paid.Passes());
  wins.ForwardWins({});
  EXPECT_FALSE(paid.Passes());
}

}  // namespace Games::VandroQuessel
