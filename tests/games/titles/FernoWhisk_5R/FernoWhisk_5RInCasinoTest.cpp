#include "../TitleInCasino.h"

// To be looked at: build/road/auction *.png.
namespace Games::FernoWhisk_5R {

class FernoWhisk_5RInCasinoTest : public TitleInCasino {
 protected:
  // Takes whatever is offered on the way.
  bool GoTo(const std::string& what) {
    return player->WaitUntil(
        [&] {
          if (player->Find(what)) return true;
          Practice::TakesWhatIsOffered(*player);
          return false;
        },
        60, 0.25f);
  }
  bool Await(const std::string& what) {
    return player->WaitUntil([&] { return player->Find(what); }, 60, 0.1f);
  }
  void PickGems(std::initializer_list<const char*> gems) {
    ASSERT_TRUE(GoTo("Prices/Ask"));
    player->Watch(0.5f);
    for (const char* const gem : gems) {
      ASSERT_TRUE(player->Tap(gem));
      player->Watch(0.6f);
    }
  }
  // What each gem has brought, which ones are sold, and where arm and wheel stand.
  std::string Auction() {
    std::string all;
    for (int gem = 0; gem < 7; ++gem) {
      const std::string price = fmt::format("Prices/Price{}", gem);
      if (player->Find(price)) all += fmt::format("{} for {}, ", TextOf(price), gem);
      if (player->Find(fmt::format("Gem{}/Sold", gem))) all += fmt::format("{} is sold, ", gem);
    }
    const auto angle = [&](const char* name) { return std::lround(player->Find(name)->LocalAngles().z + 360) % 360; };
    return all + fmt::format("arm at {}, wheel at {}, won {}", angle("Arm/Joint"), angle("Mirror/Wheel/Pivot"),
                             TextOf("Win/Amount"));
  }
};

// Four stickers pay eight bets, and light their reels.
TEST_F(FernoWhisk_5RInCasinoTest, SellsWhatHasStickers) {
  Deal("FernoWhisk_5R", "sold twice");
  ASSERT_TRUE(player->WaitUntil(
      [&] {
        int lit = 0;
        for (int reel = 0; reel < 5; ++reel) lit += player->Find(fmt::format("Tracers/Tracer{}", reel)) != nullptr;
        return lit == 4;
      },
      20, 0.05f));
  player->Watch(0.2f);
  Look("auction sold");
  ComeHome();
  EXPECT_EQ(TextOf("Win/Amount"), "1,600");
}

// The arm points at the second gem, and the wheel has stopped at a box. Whoever leaves then finds all of that again.
TEST_F(FernoWhisk_5RInCasinoTest, GoesOnWhereThePlayerLeft) {
  Deal("FernoWhisk_5R", "a box");
  PickGems({"Gem5", "Gem0", "Gem3"});
  ASSERT_TRUE(Await("Boxes/Crate0"));
  player->Watch(0.5f);
  const std::string before = Auction();
  Look("auction box");
  EXPECT_NE(before.find("5 is sold, arm at 90, "), std::string::npos) << before;
  Kill();
  Open("FernoWhisk_5R");
  ASSERT_TRUE(Await("Boxes/Crate0"));
  player->Watch(0.5f);
  Look("auction again");
  EXPECT_EQ(Auction(), before);
  ASSERT_TRUE(player->Tap("Boxes/Crate2"));
  player->Watch(1.5f);
  Look("auction box opens");
  ASSERT_TRUE(Await("Summary/Panel"));
  player->Watch(1);
  Look("auction summary");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// Two gems are picked, and one is left to be picked.
TEST_F(FernoWhisk_5RInCasinoTest, KeepsTheGemsThatArePicked) {
  Deal("FernoWhisk_5R", "three gems");
  PickGems({"Gem6", "Gem1"});
  Kill();
  Open("FernoWhisk_5R");
  ASSERT_TRUE(Await("Prices/Ask"));
  player->Watch(1);
  Look("auction one more");
  EXPECT_EQ(TextOf("Prices/Ask"), "ONE MORE GEM!");
  ASSERT_TRUE(player->Tap("Gem2"));
  ASSERT_TRUE(Await("Prices/Price6"));
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// Four hammers, and everything is worth twice as much, as soon as the gems are picked.
TEST_F(FernoWhisk_5RInCasinoTest, RaisesThePricesWithTheBids) {
  Deal("FernoWhisk_5R", "two bids");
  ASSERT_TRUE(Await("Bonus/Things"));
  player->Watch(1);
  Look("auction offers");
  EXPECT_EQ(TextOf("Lot1/Number") + " " + TextOf("Lot2/Number") + " " + TextOf("Lot2/Times"), "15 7 2X");
  ASSERT_TRUE(player->Tap("Lot0"));
  ASSERT_TRUE(GoTo("Prices/Ask"));
  const std::string price = "Wedge_9/Price";
  EXPECT_EQ(TextOf(price), "2.0K");
  PickGems({"Gem2"});
  Kill();
  Open("FernoWhisk_5R");
  ASSERT_TRUE(Await("Prices/Ask"));
  EXPECT_EQ(TextOf(price), "2.0K");
  PickGems({"Gem3", "Gem4"});
  ASSERT_TRUE(Await("Prices/Two"));
  ASSERT_TRUE(player->WaitUntil([&] { return TextOf(price) == "4.0K"; }, 10, 0.1f)) << TextOf(price);
  Look("auction two bids");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// He pulls the sheet away, and flings what is under it. Whoever leaves before that finds the sheet over it again.
TEST_F(FernoWhisk_5RInCasinoTest, LetsThePlayerFlingTheWheel) {
  Deal("FernoWhisk_5R", "two gems");
  ASSERT_TRUE(Await("Bonus/Things"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Lot3"));
  ASSERT_TRUE(Await("Things/Sheet"));
  player->Watch(1);
  Look("auction sheet");
  player->Swipe({400, 0});  // beyond its edge
  player->Watch(1);
  EXPECT_TRUE(player->Find("Things/Stop"));
  Kill();
  Open("FernoWhisk_5R");
  ASSERT_TRUE(Await("Things/Sheet"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Things/Sheet"));
  player->Watch(1.5f);
  Look("auction wheel");
  player->Swipe({0, -160});
  player->Watch(1);
  Look("auction wheel turns");
  EXPECT_FALSE(player->Find("Things/Stop")) << "it has been spun";
  ASSERT_TRUE(Await("Things/Stop"));
  EXPECT_EQ(TextOf("Things/Stop/Text"), "START!");
  Look("auction wheel has stopped");
  ASSERT_TRUE(Await("Welcome/Screen/Panel"));
  player->Watch(1.5f);
  Look("auction free games");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

}  // namespace Games::FernoWhisk_5R
