/*
 * Plays three games through the whole app with outcomes dealt in advance in which the held symbols
 * fill the grid, and compares the sums on the screens with the sum of the totals in the server's
 * replies. The fixture opens the game and then listens to the replies. Each outcome starts with
 * paid at zero, and the listener adds to it while the player goes on. The table entry of a game
 * says which texts to read, which screens to wait for, and whether the player has to press on.
 */
#include "app/AppTest.h"
#include "integration/INetworkManager.h"

using Integration::CoinUtils;

struct GameWithGrid {
  const char* id;
  std::vector<std::string> outcomes;  // full from the beginning, and with the last one that lands
  const char *turnsLeft, *won;
  std::vector<const char*> screens;  // one after another
  bool turnsByItself;
};

// Things that stay on the reels, and in the end on all of them. Nothing is left to turn. Whatever the game still asks
// for costs nothing. Pictures are in build/road.
class FullGridTest : public AppTest, public testing::WithParamInterface<GameWithGrid> {
 protected:
  void SetUp() override {
    Start();
    player.emplace(*world, 0.05f);
    EnterTheLobby();
    OpenTheGame(GetParam().id);
    using namespace Integration;
    INetworkManager::Instance()
        ->SelectProxy(ServerProxy::RGS)
        ->ServerMessageEvent.Add({&listener, [this](const INetworkData& reply) {
                                    // Where the lookup finds no total in a reply, total tests
                                    // false and nothing is added.
                                    const INetworkData total =
                                        reply["data"]["spinResult"]["SpinResult"]["Winnings"]["Total"];
                                    // Added up, since a bonus brings several replies: totals of
                                    // 200, 0 and 500 make 700.
                                    paid += total ? total.GetLongData() : 0;
                                  }});
  }
  // A look that also acts: in games that wait for presses it first takes whatever is offered, so
  // that WaitUntil plays the bonus on while it waits for the screen.
  bool Sees(const char* screen) {
    if (!GetParam().turnsByItself) Practice::TakesWhatIsOffered(*player);
    return player->Find(screen) != nullptr;
  }

  Object listener;
  std::int64_t paid = 0;
};

// That a full grid of pearls has won the GRAND, too, the player hears before everything is counted.
INSTANTIATE_TEST_SUITE_P(Games, FullGridTest,
                         testing::Values(GameWithGrid{.id = "MrSld_5R",
                                                      .outcomes = {"pearls everywhere", "all pearls"},
                                                      .turnsLeft = "Title/Left/Number",
                                                      .won = "Title/Won/Number",
                                                      .screens = {"Jackpot/Screen/Panel", "Summary/Panel"},
                                                      .turnsByItself = true},
                                         GameWithGrid{.id = "NmbrFrGms",
                                                      .outcomes = {"a frog on every leaf", "frogs on all leaves"},
                                                      .turnsLeft = "Meters/Left/Number",
                                                      .won = "Meters/Won/Number",
                                                      .screens = {"Summary/Panel"},
                                                      .turnsByItself = false},
                                         GameWithGrid{.id = "OmbreVashaClones",
                                                      .outcomes = {"balls everywhere", "all balls"},
                                                      .turnsLeft = "Title/Left/Number",
                                                      .won = "Summary/Tell/Panel/Number",
                                                      .screens = {"Summary/Tell/Panel"},
                                                      .turnsByItself = false}),
                         [](const auto& each) { return std::string(each.param.id); });

TEST_P(FullGridTest, IsPaidAsItIsCounted) {
  for (const std::string& outcome : GetParam().outcomes) {
    SCOPED_TRACE(outcome);
    // Set back for each outcome, because both are played in the same session and the listener only
    // adds.
    paid = 0;
    // Taken before the press, while the stake is still in it.
    const std::int64_t before = server.Coins();
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
    for (const char* screen : GetParam().screens) {
      // The screens have to come in the order of the list: after the pearls, the jackpot screen is
      // awaited before the summary.
      ASSERT_TRUE(player->WaitUntil([&] { return Sees(screen); }, 120)) << screen << "\n" << AwaitedSteps();
    }
    // Both texts are read while the last screen is up, before ComeHome plays on. One of the games
    // shows its win on that very screen.
    EXPECT_EQ(TextOf(GetParam().turnsLeft), "0") << "there were two when the last one landed";
    EXPECT_EQ(CoinUtils::ConvertCoinStringToNumber(TextOf(GetParam().won)), paid);
    Look(outcome);
    ComeHome();
    ExpectTheBalanceOfTheServer();
    // 200 is the stake of the one spin that is paid for. With 1000 before and 700 paid, 1500
    // remain.
    EXPECT_EQ(server.Coins(), before - 200 + paid);
    EXPECT_EQ(CoinUtils::ConvertCoinStringToNumber(TextOf("Win/Amount")), paid);
  }
}
