/*
 * Plays whole rounds in the running casino: a named outcome is dealt, places are tapped by their
 * path, and numbers are read back from the labels that a player sees. Kill and Open in the middle
 * of a bonus check that it goes on where it stood. Progress comes from data components, which are
 * looked up anew at each question, so that nothing found before a restart is used after it. The
 * balance is compared with the server's once the player has come home.
 */
#include "../TitleInCasino.h"
#include "games/core/legacyreels/LegacyReel.h"
#include "games/titles/GabbloWirth/gossip/GossipBonusData.h"
#include "games/titles/GabbloWirth/world/WorldBonusData.h"

// To be looked at: build/road/gabblo *.png.
namespace Games::GabbloWirth {

class GabbloWirthInCasinoTest : public TitleInCasino {
 protected:
  template <class T>
  T* Only() {
    const auto all = player->FindAll<T>();
    return all.empty() ? nullptr : all.front();
  }
  static std::int64_t Coins(const std::string& text) { return Integration::CoinUtils::ConvertStringToNumber(text); }
  std::int64_t Win() { return Coins(TextOf("Win/Amount")); }
  // Gives -1 while no call data is in the scene, so a loop that waits for Call() to reach a number
  // just goes on looking.
  int Call() {
    const auto* calls = Only<CurrentCallData>();
    return calls ? calls->CallsPresented() : -1;
  }
  int Spin() {
    const auto* spins = Only<CurrentSpinData>();
    return spins ? spins->CurrentSpinIndex : -1;
  }
  void BeginToGossip(const std::string& outcome) {
    Deal("GabbloWirth", outcome);
    ASSERT_TRUE(player->WaitFor("Middle/Ask", 40));
    player->Watch(0.3f);
    Look("gabblo who begins");
  }
};

// The total only grows, whoever calls again. Who comes back hears the next neighbour.
TEST_F(GabbloWirthInCasinoTest, LetsTheGossipComeRound) {
  BeginToGossip("gossip that comes round");
  const std::int64_t before = Win();
  ASSERT_TRUE(player->Tap("Ring/Place2"));
  std::int64_t total = 0;
  std::string looked;
  // Looks up to 800 times, 0.1 s apart, and stops once the wanted call is reached. Since total and
  // looked live outside, the second watch after the restart still expects at least the total of
  // the first.
  const auto watch = [&](int calls) {
    for (int look = 0; look < 800 && Call() < calls; ++look) {
      player->Watch(0.1f);
      for (const char* part : {"Bubble", "Total", "More", "Multiplier"}) {
        // looked is one string of joined names, so a new part whose name lies within the others
        // would be skipped.
        if (!player->Find(std::string("Middle/") + part) || looked.find(part) != looked.npos) continue;
        looked += part;
        player->Watch(0.4f);
        Look(std::string("gabblo ") + part);
      }
      if (!player->Find("Total/Texts/Solo")) continue;
      const std::int64_t now = Coins(TextOf("Total/Texts/Solo/Number"));
      EXPECT_GE(now, total) << "call " << Call();
      total = now;
      EXPECT_EQ(Win(), before) << "it is counted in the end";
    }
  };
  watch(4);
  // watch also ends when its looks run out, so the call has to be checked here.
  ASSERT_EQ(Call(), 4);
  player->Watch(0.3f);  // the server has to hear of it
  const std::int64_t balance = Coins(TextOf("Coins"));
  Kill();
  Open("GabbloWirth");
  EXPECT_EQ(Call(), 4);
  EXPECT_TRUE(player->WaitUntil([&] { return Coins(TextOf("Coins")) == balance; }, 5)) << TextOf("Coins");
  EXPECT_FALSE(player->Find("Middle/Ask"));
  Look("gabblo again");
  watch(9);
  ASSERT_TRUE(player->WaitFor("Total/Texts/Times", 60));
  Look("gabblo sum");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// A tap shows what all of them are worth, and another one ends that, too.
TEST_F(GabbloWirthInCasinoTest, TellsAHurriedPlayerAllAtOnce) {
  BeginToGossip("much gossip");
  ASSERT_TRUE(player->Tap("Ring/Place5"));
  player->Watch(1.5f);
  ASSERT_TRUE(player->Tap("Ring/Place0"));
  player->Watch(1);
  Look("gabblo quick");
  ASSERT_TRUE(player->WaitFor("Middle/Total", 10));
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// Who has not answered stands still, and what the others have brought is there after the app was closed.
TEST_F(GabbloWirthInCasinoTest, CallsUntilNobodyAnswers) {
  Open("GabbloWirth");
  const std::int64_t coins = server.Coins();
  server.DealNext({"busy lines"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitFor("Calls/Places", 30));
  player->Watch(1);
  Look("gabblo telephones");
  const std::int64_t before = Win();
  ASSERT_TRUE(player->WaitFor("Texts/Brings", 60));
  player->Watch(0.9f);
  Look("gabblo calls");
  ASSERT_TRUE(player->WaitUntil([&] { return Spin() == 1; }, 60));
  const auto stands = [&] {
    std::string strips;
    for (const auto* reel : player->FindAll<Shared::LegacyReel>()) strips += reel->GetSymbol(0)->symbolName + " ";
    return strips;
  };
  EXPECT_NE(stands().find("NA"), std::string::npos);
  ASSERT_TRUE(player->WaitUntil([&] { return Spin() == 2; }, 60));
  player->Watch(0.3f);
  Look("gabblo silent");
  EXPECT_EQ(Win(), before);
  Kill();

  Open("GabbloWirth");
  EXPECT_EQ(Spin(), 2);
  EXPECT_NE(stands().find("NA"), std::string::npos);
  Look("gabblo calls again");
  ASSERT_TRUE(player->WaitFor("World/Summary/Panel", 90));
  player->Watch(0.6f);
  Look("gabblo world pays");
  ComeHome();
  ExpectTheBalanceOfTheServer();
  // The label has to equal the growth of the balance plus 200: if the coins went from 5000 to
  // 6000, it reads 1200.
  EXPECT_EQ(Win(), server.Coins() - coins + 200);
}

}  // namespace Games::GabbloWirth
