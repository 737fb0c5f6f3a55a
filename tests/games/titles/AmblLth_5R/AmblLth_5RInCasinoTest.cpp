#include "games/bonuses/kingstacks/KingStackController.h"
#include "games/bonuses/wheels/profiles/WheelSpinButton_Gen2.h"
#include "games/core/reels/ReelContainer.h"
#include "games/titles/TitleInCasino.h"

using namespace Games::Shared;

// The fitting as the player sees it. Pictures are in build/road.
class AmblLth_5RInCasinoTest : public TitleInCasino {
 protected:
  bool Await(const std::string& path, float seconds = 20) {
    return player->WaitUntil([&] { return player->Find(path) != nullptr; }, seconds);
  }
  // Spins once more.
  void Next(const std::string& outcome) {
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
  }
  bool WheelWaits() {
    SceneObject* const disc = player->Find("Wheel/Body/Disc");
    return disc && disc->Get<WheelSpinButton_Gen2>()->WaitsForThePlayer();
  }
  void SpinTheWheel() {
    ASSERT_TRUE(player->WaitUntil([&] { return WheelWaits(); }, 30));
    ASSERT_TRUE(player->Tap("Wheel/Body/Disc"));
  }
  // How many reels, from the left, show nothing but that symbol.
  int FullReels(const std::string& symbol) {
    int full = 0;
    for (const auto& reel : player->Find("Machine/Window/Reels")->Get<ReelContainer>()->SymbolWindow()) {
      if (std::ranges::count(reel, symbol) == 4) ++full;
    }
    return full;
  }
  SymbolNames Symbols() { return player->Find("Machine/Window/Reels")->Get<ReelContainer>()->SymbolWindow(); }
  std::string Win() { return TextOf("Win/Amount"); }
};

TEST_F(AmblLth_5RInCasinoTest, TheWheelMakesTheStackWider) {
  Deal("AmblLth_5R", "one to the right");
  ASSERT_TRUE(player->WaitUntil([&] { return WheelWaits(); }, 30));
  const std::string customer = Symbols()[0][0];
  EXPECT_EQ(FullReels(customer), 3);
  Look("a fitting");
  SpinTheWheel();
  ASSERT_TRUE(Await("Badge/let_out"));
  EXPECT_TRUE(player->Find("face_8/more_8_R1")) << "one more, to the right";
  Look("one to the right");
  SpinTheWheel();
  EXPECT_EQ(FullReels(customer), 4);
  Look("one size up");
  AwaitTheEndOfTheSpin();
  EXPECT_FALSE(player->Find("Room/Customers/" + customer));
  EXPECT_EQ(FullReels(customer), 4);
  Look("it fits");
  ExpectTheBalanceOfTheServer();
  Next("loss");
  player->Watch(0.5f);
  for (const char* tag : {"Tags/Tag0", "Tags/Tag1", "Tags/Tag2"}) EXPECT_FALSE(player->Find(tag)) << tag;
  AwaitTheEndOfTheSpin();
}

// Three reels of patches are a customer, too. The last of them says that they pay more.
TEST_F(AmblLth_5RInCasinoTest, PatchesAreFittedAsWell) {
  Deal("AmblLth_5R", "three reels of patches");
  SpinTheWheel();
  ASSERT_TRUE(player->WaitUntil([&] { return FullReels("WX") == 1; }, 20));
  Look("patches are multiplied");
  EXPECT_EQ(FullReels("WW"), 2);
  EXPECT_EQ(Symbols()[3][0], "WX");
  EXPECT_TRUE(player->Find("Tags/Tag1"));
  AwaitTheEndOfTheSpin();
  ExpectTheBalanceOfTheServer();
}

// Who taps all the time sees less of it, and wins the same.
TEST_F(AmblLth_5RInCasinoTest, AFittingCanBeHurried) {
  Open("AmblLth_5R");
  for (const char* outcome : {"let out twice", "four or five at once", "a customer pays more"}) {
    SCOPED_TRACE(outcome);
    Next(outcome);
    int taps = 0;
    for (; taps < 300 && !Practice::ComeHome(*player, 0.15f); ++taps) player->Tap("Spin");
    ASSERT_LT(taps, 300);
    for (const char* left : {"Wheel/Body", "Curtain/Cloth", "Badge/let_out", "Customers/M4"}) {
      EXPECT_FALSE(player->Find(left)) << left;
    }
    ExpectTheBalanceOfTheServer();
  }
}

// At any moment the app may be closed, the line break or the server refuse something: the player sees the rest of the
// fitting, and has what it has won.
TEST_F(AmblLth_5RInCasinoTest, AFittingGoesOnWhereItWas) {
  Open("AmblLth_5R");
  const char* const outcomes[] = {"let out twice", "one to each side", "three reels of patches"};
  for (int i = 0; i < 15; ++i) {
    const std::string outcome = outcomes[i % 3];
    const float after = 1.5f * static_cast<float>(i);
    SCOPED_TRACE(fmt::format("{} after {} s", outcome, after));
    Next(outcome);
    Practice::ComeHome(*player, after);
    switch (i % 5) {
      case 0:
        server.DropConnections();
        break;
      case 1:
        server.RefuseNext("machine/presentationComplete");
        break;
      default:
        Kill();
        Open("AmblLth_5R");
    }
    ComeHome();
    if (HasFatalFailure()) return;
    ExpectTheBalanceOfTheServer();
    const SymbolNames symbols = Symbols();
    player->Watch(0.5f);
    Kill();
    Open("AmblLth_5R");
    EXPECT_TRUE(Practice::ComeHome(*player, 0)) << "he has seen it";
    EXPECT_EQ(Symbols(), symbols);
    TakeLog();  // it says what was lost
  }
}

// Nothing of it waits any more, but he has seen neither where the wheel stood nor what it has brought.
TEST_F(AmblLth_5RInCasinoTest, TellsTheWinToWhoeverHasLeftDuringTheLastTurn) {
  Deal("AmblLth_5R", "one to each side");
  const std::int64_t coins = server.Coins();
  SpinTheWheel();
  SpinTheWheel();
  player->Watch(1);
  Kill();
  Open("AmblLth_5R");
  EXPECT_FALSE(WheelWaits());
  EXPECT_GT(Integration::CoinUtils::ConvertCoinStringToNumber(Win()), 1800);
  EXPECT_EQ(server.Acknowledged("BigWinEvent AmblLth_5R"), 1) << "and it is a great one";
  EXPECT_EQ(server.Coins(), coins);
  ExpectTheBalanceOfTheServer();
  Look("told after a fitting");
}

TEST_F(AmblLth_5RInCasinoTest, AWildFillsItsReelHoweverHurriedThePlayerIs) {
  Open("AmblLth_5R");
  for (int i = 0; i < 8; ++i) {
    SCOPED_TRACE(i);
    Next("a reel of patches");
    player->Watch(0.1f + 0.35f * static_cast<float>(i));
    if (i < 7) player->Tap("Spin");
    if (i == 7) Look("a reel of patches");
    AwaitTheEndOfTheSpin();
    EXPECT_GT(FullReels("WW"), 0);
  }
  ExpectTheBalanceOfTheServer();
  const SymbolNames symbols = Symbols();
  Kill();
  Open("AmblLth_5R");
  EXPECT_EQ(Symbols(), symbols);
}
