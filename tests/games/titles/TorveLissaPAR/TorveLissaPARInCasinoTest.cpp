#include "../TitleInCasino.h"
#include "games/core/meters/TextMeters.h"
#include "games/titles/TorveLissaPAR/TorveLissaDoorPickController.h"

namespace Games::TorveLissaPAR {

// To be looked at: build/road/temple *.png.
class TorveLissaPARInCasinoTest : public TitleInCasino {
 protected:
  // What the player knows of his coins: the balance, and what WIN says.
  std::string ShownCoins() {
    const Label& won = *player->Find("Win")->Child("Amount")->Get<Label>();
    return TextOf("Coins") + ", won " + (won.color.a > 0 ? won.text : "nothing");
  }
  template <class Button>
  std::vector<Button*> Offered() {
    std::vector<Button*> offered;
    for (Button* const each : player->FindAll<Button>()) {
      if (each->WaitsForThePlayer()) offered.push_back(each);
    }
    return offered;
  }
  template <class Button>
  void Await() {
    ASSERT_TRUE(player->WaitUntil([&] { return !Offered<Button>().empty(); }, 60)) << AwaitedSteps();
  }
  void OpenADoor(size_t door) {
    Await<TorveLissaDoorPickButton>();
    player->Tap(Offered<TorveLissaDoorPickButton>().at(door)->GameObject());
    Await<TorveLissaBlockPickButton>();
  }
  size_t BrokenBlocks() {
    return std::ranges::count_if(player->FindAll<TorveLissaBlockPickButton>(), [](const auto* block) {
      return block->valueParent->ActiveInScene() || block->keyParent->ActiveInScene();
    });
  }
  // The room, its wall, who guards it, what is left to break, and what has been won.
  std::string Seen() {
    std::string seen;
    for (const char* meter : {"Room/Number", "Left/Number", "Won/Number"}) {
      seen += player->Find("Title/" + std::string(meter))->Get<Label>()->text + " ";
    }
    for (const char* thing : {"Wall0", "Wall1", "Wall2", "Wall3", "Jaguar0", "Boa0"}) {
      if (player->Find(thing)) seen += thing + std::string(" ");
    }
    return seen;
  }
};

TEST_F(TorveLissaPARInCasinoTest, BreaksBlocksInTheirTurn) {
  Deal("TorveLissaPAR", "two rooms");
  Await<TorveLissaDoorPickButton>();
  player->Watch(0.5f);
  Look("temple outside");
  OpenADoor(0);
  player->Watch(0.5f);
  Look("temple blocks");
  EXPECT_FALSE(player->Find("Hurry/Ribbon")) << "there is nothing to wait for";
  for (int i = 0; i < 3; ++i) player->Tap(Offered<TorveLissaBlockPickButton>().front()->GameObject());
  EXPECT_TRUE(player->Find("Hurry/Ribbon"));
  EXPECT_EQ(BrokenBlocks(), 1) << "the others wait";
  player->Watch(1);
  Look("temple three at once");
  EXPECT_TRUE(player->WaitUntil([&] { return BrokenBlocks() == 2; }, 10));
  EXPECT_TRUE(player->WaitUntil([&] { return BrokenBlocks() == 3; }, 10));
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// He was in the second room when the battery was empty.
TEST_F(TorveLissaPARInCasinoTest, FindsTheSameRoomAgain) {
  Deal("TorveLissaPAR", "three rooms");
  OpenADoor(2);
  while (!Offered<TorveLissaBlockPickButton>().empty()) {
    player->Tap(Offered<TorveLissaBlockPickButton>().back()->GameObject());
    player->Watch(0.1f);
  }
  Await<TorveLissaDoorPickButton>();
  player->Watch(0.5f);
  Look("temple inner doors");
  OpenADoor(1);
  player->Tap(Offered<TorveLissaBlockPickButton>().front()->GameObject());
  player->Watch(8);
  Look("temple second room");
  const std::string before = Seen(), coins = ShownCoins();
  EXPECT_EQ(before.substr(0, 2), "2 ");
  Kill();
  Open("TorveLissaPAR");
  Await<TorveLissaBlockPickButton>();
  player->Watch(1);
  Look("temple again");
  EXPECT_EQ(Seen(), before);
  EXPECT_EQ(ShownCoins(), coins);
  EXPECT_EQ(BrokenBlocks(), 1);
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// Each door holds as many as the others.
TEST_F(TorveLissaPARInCasinoTest, DoesNotGiveTheNumberOfBlocksAwayToWhoComesBack) {
  Deal("TorveLissaPAR", "one room");
  Await<TorveLissaDoorPickButton>();
  Kill();
  Start();
  EnterTheLobby();
  Vorq::Casino::ICarouselController::Instance()->MoveTo("TorveLissaPAR", false);
  player->Watch(1);
  ASSERT_TRUE(player->Tap(Practice::TileOf("TorveLissaPAR")));
  std::set<std::string> seen;
  EXPECT_TRUE(player->WaitUntil([&] {
    if (!player->Find("LoadingSlate_TorveLissaPAR(Clone)")) seen.insert(TextOf("Title/Left/Number"));
    return player->Find("Before/Hint") != nullptr;
  }));
  EXPECT_EQ(seen, std::set<std::string>{"?"});
}

// Five games for each line, which he can read on its sun.
TEST_F(TorveLissaPARInCasinoTest, CountsGamesByLinesOfSuns) {
  Deal("TorveLissaPAR", "free games on two lines");
  ASSERT_TRUE(player->WaitFor("Suns/Sun1"));
  player->Watch(0.5f);
  Look("temple suns");
  EXPECT_EQ(player->Find("Screen/Panel/Number")->Get<Label>()->text, "10");
  const auto line = [&](const char* sun) { return std::stoi(player->Find(sun)->Child("Line")->Get<Label>()->text); };
  EXPECT_GT(line("Suns/Sun0"), 0);
  EXPECT_LT(line("Suns/Sun0"), line("Suns/Sun1"));
  EXPECT_FALSE(player->Find("Suns/Sun2"));
}

}  // namespace Games::TorveLissaPAR
