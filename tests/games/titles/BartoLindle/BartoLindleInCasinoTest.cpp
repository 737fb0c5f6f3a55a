/*
 * Leaves two pick bonuses halfway, closes the app, and expects the same picture when it opens
 * again. The tests read labels and positions before Kill, compare them after Open, then play on to
 * the end and check the balance. Picks go through a wait for open buttons, since taps during an
 * animation would find none.
 */
#include "../TitleInCasino.h"
#include "games/core/reels/ReelContainerBase.h"
#include "games/core/reels/symbols/Symbol.h"

// To be looked at: build/road/barto *.png.
namespace Games::BartoLindle {

class BartoLindleInCasinoTest : public TitleInCasino {
 protected:
  static std::int64_t Coins(const std::string& text) { return Integration::CoinUtils::ConvertStringToNumber(text); }
  std::int64_t Win() { return Coins(TextOf("Win/Amount")); }
  bool AwaitPicks() {
    return player->WaitUntil([&] { return !OpenPicks().empty(); }, 60);
  }
  void Pick(const std::string& button) {
    ASSERT_TRUE(AwaitPicks());
    player->Tap(*player->Find(button));
    player->Watch(0.3f);
  }
  // Each open toolbox lies on a symbol of its own.
  void ExpectToolsOnTheirSymbols(size_t count) {
    // The places are gathered reel by reel, and tool number i has to lie on the symbol found at i.
    // The order counts, not just the number.
    std::vector<glm::vec3> places;
    for (const auto& reel : player->Find("Window/Reels")->Get<Shared::ReelContainerBase>()->DisplayingSymbols()) {
      for (const auto& symbol : reel) {
        if (symbol->symbolName == "BN") places.push_back(symbol->Owner().WorldPosition());
      }
    }
    // The tools are looked up by the same index as the places, so the counts have to agree before
    // the loop.
    ASSERT_EQ(places.size(), count);
    for (size_t i = 0; i < count; ++i) {
      const glm::vec3 tool = player->Find("Tools/Tool" + std::to_string(i))->WorldPosition();
      EXPECT_NEAR(tool.x, places[i].x, 1) << i;
      EXPECT_NEAR(tool.y, places[i].y, 1) << i;
    }
  }
  // What lies open on the shelves.
  std::string Shown() {
    std::string shown;
    for (const auto& item : player->Find("Stage/Items")->Children()) {
      // A closed item gives a dash and an open one its price, in the order of the shelves. Two
      // equal strings therefore mean the same items open at the same prices.
      shown += item->Child("Tag")->Active() ? item->Child("Tag")->Child("Value")->Get<Label>()->text + " " : "- ";
    }
    return shown;
  }
};

TEST_F(BartoLindleInCasinoTest, OpensToolboxesWhereTheyLie) {
  Deal("BartoLindle", "four toolboxes");
  ASSERT_TRUE(AwaitPicks());
  ExpectToolsOnTheirSymbols(4);
  Look("barto tools");
  Pick("Tools/Tool2");
  ASSERT_TRUE(AwaitPicks());
  player->Watch(0.3f);
  const std::string coins = TextOf("Tools/Tool2/Value"), sum = TextOf("Tools/Sum/Text");
  Look("barto one tool");
  Kill();

  Open("BartoLindle");
  ASSERT_TRUE(AwaitPicks());
  player->Watch(1);
  ExpectToolsOnTheirSymbols(4);
  // One of four is open, and it must not be offered again.
  EXPECT_EQ(OpenPicks().size(), 3u);
  EXPECT_EQ(TextOf("Tools/Tool2/Value"), coins);
  EXPECT_EQ(TextOf("Tools/Sum/Text"), sum);
  Look("barto tools again");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// After three of four things the app is closed. The same ones have their prices, and in the end all is paid.
TEST_F(BartoLindleInCasinoTest, GoesOnShoppingTheNextDay) {
  Deal("BartoLindle", "four things");
  ASSERT_TRUE(AwaitPicks());
  Look("barto tags");
  Pick("Tags/Tag1");
  ASSERT_TRUE(player->WaitFor("Stage/Items", 30));
  player->Watch(2);
  Look("barto shop");
  for (const std::string item : {"Item01", "Item30", "Item11"}) {
    Pick(item);
    // A tap ends the scan, whatever it is, and the register says what the tag will.
    ASSERT_TRUE(player->WaitUntil([&] { return TextOf("Register/Text") == "? ? ? ?"; }, 5));
    // The tap goes to the sign and not to an item, so it hurries the scan without making another
    // pick.
    player->Tap(*player->Find("Stage/Sign"));
    player->Watch(0.15f);
    EXPECT_EQ(TextOf("Register/Text"), TextOf(item + "/Tag/Value"));
  }
  player->Watch(1);
  Look("barto checkout");
  ASSERT_TRUE(AwaitPicks());
  player->Watch(0.5f);
  const std::string shown = Shown();
  // Three open items and five dashes: the shelves hold eight.
  EXPECT_EQ(std::ranges::count(shown, '-'), 5) << shown;
  const std::int64_t win = Win();
  Look("barto three things");
  Kill();

  Open("BartoLindle");
  ASSERT_TRUE(AwaitPicks());
  player->Watch(1);
  EXPECT_EQ(Shown(), shown);
  EXPECT_EQ(Win(), win);
  // Four picks less the three made before the app was closed.
  EXPECT_EQ(TextOf("Title/Left/Number"), "1");
  Look("barto things again");
  Pick("Item20");
  ASSERT_TRUE(player->WaitFor("Finish/Labels", 1));
  ASSERT_TRUE(player->WaitUntil([&] { return player->Find("DimTag") != nullptr; }, 40));
  player->Watch(0.8f);
  Look("barto what is left");
  ASSERT_TRUE(player->WaitFor("Bill/Panel", 30));
  player->Watch(0.8f);
  Look("barto receipt");
  // The number is read while the bill is still open, before the way home goes on.
  const std::int64_t prize = Coins(TextOf("Bill/Panel/Number"));
  ComeHome();
  EXPECT_GT(prize, 0);
  ExpectTheBalanceOfTheServer();
}

}  // namespace Games::BartoLindle
