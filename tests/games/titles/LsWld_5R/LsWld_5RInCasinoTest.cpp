/*
 * Deals nine outcomes in turn to one open game and follows each through its spin: the show of the
 * symbol appears, is still there 1.1 seconds later, is followed by the news and is gone once the
 * player is home.
 */
#include "../TitleInCasino.h"

namespace Games::LsWld_5R {

class LsWld_5RInCasinoTest : public TitleInCasino {};

// To be looked at: build/road/show *.png.
TEST_F(LsWld_5RInCasinoTest, HasAShowForEachSymbol) {
  Open("LsWld_5R");
  const std::pair<const char*, const char*> shows[] = {
      {"to the moon", "M1"},   {"the big fight", "M2"}, {"bake it again", "M3"},
      {"karaoke night", "M4"}, {"the weather", "F5"},   {"car chase", "F6"},
      {"green fingers", "F7"}, {"get fit", "F8"},       {"high noon", "F9"}};
  for (const auto& [outcome, symbol] : shows) {
    SCOPED_TRACE(outcome);
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
    ASSERT_TRUE(player->WaitFor(std::string("Shows/") + symbol));
    player->Watch(1.1f);
    EXPECT_TRUE(player->Find(std::string("Shows/") + symbol));
    Look(std::string("show ") + outcome);
    ASSERT_TRUE(player->WaitFor("News/news_3"));
    player->Watch(0.6f);
    if (std::string(symbol) == "M1") Look("show news");
    ComeHome();
    EXPECT_FALSE(player->Find("Tube/Shows"));
    EXPECT_TRUE(player->Find("SubSymbol_3x"));
  }
  // Compared once at the end, so it covers the nine spins together.
  ExpectTheBalanceOfTheServer();
}

}  // namespace Games::LsWld_5R
