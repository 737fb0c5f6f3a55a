/*
 * Gives a result view one tournament result after another and compares which named parts are
 * active and what they say. The stage is loaded once for all results, so each one also has to hide
 * what belonged to the one before.
 */
#include "WorldTest.h"
#include "casino/features/tournaments/Leaderboard.h"

namespace Vorq::Casino {

class LeaderboardTest : public WorldTest {
 protected:
  // What is seen of the views by these names.
  std::string Seen() {
    std::string seen;
    // A part without a text field below it gives its name alone; one with an empty text gives
    // "Unpaid=".
    for (const auto& child : stage.Children()) {
      if (!child->Active()) continue;
      const auto text = child->GetBelow<Foundation::TextFieldWrapper>();
      seen += child->name + (text ? "=" + text->GetText() : "") + " ";
    }
    return seen;
  }
};

TEST_F(LeaderboardTest, TellsThePlayerHowHeHasDone) {
  const std::string field = R"("components": [ { "Engine.Label": {} }, { "Vorq.Casino.CasinoTextFieldTMP": {} } ])";
  stage.Load(R"({ "components": [ { "Vorq.Casino.TournamentResultInfo": {
        "firstPlace": "First", "secondPlace": "Second", "thirdPlace": "Third", "prizeQualified": "Paid", "prizeNonQualified": "Unpaid",
        "tournamentPositionQualifiedField": "Paid", "tournamentPositionNonQualifiedField": "Unpaid", "tournamentWinningsField": "Coins" } } ],
      "children": [ { "name": "First" }, { "name": "Second" }, { "name": "Third" },
                    { "name": "Paid", )" +
             field + R"( }, { "name": "Unpaid", )" + field + R"( }, { "name": "Coins", )" + field + " } ] }");
  // With coins, the first three places have a part of their own and later ones share "Paid".
  // Without coins even the second place is "Unpaid". 22 takes "nd", but 13 and 112 take "th", as
  // their last two digits lie between 11 and 13. Zero and negative places give no text.
  const struct {
    int position;
    std::int64_t coins;
    const char* seen;
  } results[] = {{1, 8000, "First Coins=*8,000 "},
                 {3, 10, "Third Coins=*10 "},
                 {4, 10, "Paid=4th Coins=*10 "},
                 {22, 10, "Paid=22nd Coins=*10 "},
                 {112, 10, "Paid=112th Coins=*10 "},
                 {2, 0, "Unpaid=2nd "},
                 {13, 0, "Unpaid=13th "},
                 {0, 0, "Unpaid= "},
                 {-1, 0, "Unpaid= "}};
  for (const auto& [position, coins, seen] : results) {
    stage.Get<TournamentResultInfo>()->SetResult({.CoinsAwarded = coins, .Position = position, .TournamentId = ""});
    EXPECT_EQ(Seen(), seen);
  }
}

}  // namespace Vorq::Casino
