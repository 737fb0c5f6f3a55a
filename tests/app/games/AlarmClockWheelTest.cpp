#include <fmt/format.h>

#include "FromJson.h"
#include "PictureSheet.h"
#include "app/AppTest.h"
#include "games/bonuses/wheels/WheelSpinButton.h"
#include "games/bonuses/wheels/profiles/Wheel_Gen2.h"
#include "games/core/media/GameLayerAudio.h"
#include "integration/INetworkManager.h"
#include "integration/cabinet/ICabinetManager.h"

// The wheel of the hotel, which is an alarm clock. To be looked at: build/road/clock *.png.
class AlarmClockWheelTest : public AppTest {
 protected:
  void StartInTheHotel() {
    Start();
    player.emplace(*world, 1 / 40.0f);
    EnterTheLobby();
    OpenTheGame("ZnKra_5R");
  }
  void WinTheWheel(const std::string& outcome) {
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
    const bool waits = player->WaitUntil([&] { return WaitsForThePlayer(); }, 60);
    if (!waits) Look("far from the clock");
    ASSERT_TRUE(waits);
  }
  static Ref<SceneObject> Wheel() { return Scenes::Instance().Find("WheelBonus")->Child("WheelBonus"); }
  static bool WaitsForThePlayer() {
    const auto* hand = Wheel()->GetBelow<Games::Shared::WheelSpinButton>();
    return Wheel()->Active() && hand && hand->WaitsForThePlayer();
  }
  static int Wedge() {
    const float angle = Wheel()->GetBelow<Games::Shared::Wheel_Gen2>(true)->CurrentAngle();
    EXPECT_NEAR(std::remainder(angle, 30.0f), 0, 0.05f);
    return static_cast<int>(std::lround((360 - angle) / 30)) % 12;
  }
  static auto Cabinet() { return Integration::CabinetInterface::ICabinetManager::Instance(); }
  void ExpectTheEnd() {
    ComeHome();
    ExpectTheBalanceOfTheServer();
    const bool isGone = player->WaitUntil([&] { return !Wheel()->Active(); }, 10);
    if (!isGone) Look("clock at home");
    EXPECT_TRUE(isGone);
  }
};

TEST_F(AlarmClockWheelTest, TakesItsTimeOverTheLastPegs) {
  StartInTheHotel();
  WinTheWheel("wheel 7: coins");
  Look("clock waits");
  ASSERT_TRUE(player->Tap("Spin"));
  PictureSheet sheet(5);
  std::vector<float> angles;
  for (int i = 0; i < 25; ++i) {
    player->Watch(0.5f);
    sheet.Add();
    angles.push_back(Wheel()->GetBelow<Games::Shared::Wheel_Gen2>(true)->CurrentAngle());
  }
  sheet.Save("build/road/clock turns.png");
  const auto rest = std::ranges::find(angles, angles.back());
  ASSERT_GE(rest - angles.begin(), 4);
  EXPECT_LT(std::abs(std::remainder(rest[-4] - rest[0], 360.0f)), 30) << "one wedge in the last two seconds";
  EXPECT_EQ(Wedge(), 7);
  player->Watch(1);
  Look("clock summary");
  ExpectTheEnd();
}

// Between spins the hotel grows calm after a while. Who thinks about the wheel for so long hears only the wheel.
TEST_F(AlarmClockWheelTest, HasMusicOfItsOwn) {
  const auto isHeard = [](const char* piece) {
    const int clip = Bundle::Loaded("game_znkra_5r")->Get<AudioClip>(piece)->SoundId();
    return Games::Shared::GameLayerAudio::Grouping().IsClipPlaying(clip);
  };
  StartInTheHotel();
  WinTheWheel("wheel 7: coins");
  player->Watch(12);
  EXPECT_TRUE(isHeard("wheel_music"));
  EXPECT_FALSE(isHeard("music_calm") || isHeard("music_lively"));
  ASSERT_TRUE(player->Tap("Spin"));
  ExpectTheEnd();
  player->Watch(2);
  EXPECT_FALSE(isHeard("wheel_music"));
  EXPECT_TRUE(isHeard("music_calm"));
}

// What it brings besides coins, on a phone and on a tablet.
TEST_F(AlarmClockWheelTest, BringsMoreThanCoins) {
  for (const glm::ivec2 size : {glm::ivec2(1334, 750), glm::ivec2(2048, 1536)}) {
    Screen::Set(size);
    StartInTheHotel();
    const std::string device = size.x > 2000 ? " on a tablet" : "";
    for (const char* outcome : {"wheel 4: free games", "wheel 0: jackpot", "wheel 8: full house"}) {
      SCOPED_TRACE(outcome + device);
      const std::int64_t coins = server.Coins();
      WinTheWheel(outcome);
      ASSERT_TRUE(player->Tap("Spin"));
      player->Watch(7.5f);
      Look(std::string("clock ") + outcome[6] + " nearly stands" + device);
      const std::int64_t bet = Cabinet()->GetCurrentTotalWager();
      player->Tap("IncreaseBet");
      EXPECT_EQ(Cabinet()->GetCurrentTotalWager(), bet) << "the wheel turns for the old one";
      ASSERT_TRUE(player->WaitUntil([&] { return player->Find("Panel"); }, 10));
      player->Watch(2.5f);
      Look(std::string("clock ") + outcome[6] + " has paid" + device);
      ExpectTheEnd();
      const auto win = player->Find("Win")->Child("Amount")->Get<Label>();
      const auto shown = [&] { return Integration::CoinUtils::ConvertCoinStringToNumber(win->text); };
      const std::int64_t won = server.Coins() - coins + bet;
      EXPECT_TRUE(player->WaitUntil([&] { return shown() == won; }, 10)) << shown() << " instead of " << won;
    }
    Kill();
  }
  Screen::Set({1334, 750});
}

// Back in the hotel the player sees what he has won, and not how it is counted again, even if something opens before.
TEST_F(AlarmClockWheelTest, CountsItsCoinsOnce) {
  StartInTheHotel();
  WinTheWheel("wheel 7: coins");
  server.Give("PlayerLevel", 12);  // opens the room for high bets
  ASSERT_TRUE(player->Tap("Spin"));
  const Label& win = *player->Find("Win")->Child("Amount")->Get<Label>();
  std::int64_t shown = 0;
  for (int atHome = 0; atHome < 10; atHome += Practice::ComeHome(*player, 0)) {
    if (Integration::ICasinoManager::Instance()->PopupActive()) Practice::PutsAside(*player);
    player->Watch(0.2f);
    const std::int64_t now = Integration::CoinUtils::ConvertCoinStringToNumber(win.text);
    ASSERT_GE(now, shown);
    shown = now;
  }
  EXPECT_GE(shown, 5000);
}

// Free games go on counting what they and the wheel have won, and how many of them there are.
TEST_F(AlarmClockWheelTest, AddsToFreeGames) {
  StartInTheHotel();
  WinTheWheel("night wheel 4: free games");
  const std::int64_t coins = server.Coins();
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return player->Find("Panel"); }, 20));
  player->Watch(2.5f);
  const std::int64_t won = server.Coins() - coins;
  EXPECT_EQ(won, 400);
  EXPECT_GT(Integration::CoinUtils::ConvertCoinStringToNumber(TextOf("Sum")), won);
  ASSERT_TRUE(player->WaitUntil([&] { return !Wheel()->Active(); }, 20));
  player->Watch(0.5f);
  EXPECT_EQ(TextOf("Total"), "16") << "free games";
  ExpectTheEnd();
}

// What has come back from a purchase waits for the end of the wheel. Then the player takes it, and spins on.
TEST_F(AlarmClockWheelTest, LeavesTimeForNewsAfterwards) {
  StartInTheHotel();
  WinTheWheel("wheel 7: coins");
  const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
  gameServer->ServerMessageEvent(
      FromJson(R"({"command": "TriggerPromoBOGORewardPopup", "type": "EVENT", "requestId": "1",
                   "data": {"assetId": "casino_offers/Popup_BuyOneGetOne_Reward"}})"));
  ASSERT_TRUE(player->Tap("Spin"));
  const auto isTold = [&] {  // after he has been praised
    return Practice::HasCollected(*player) && Integration::ICasinoManager::Instance()->PopupActive();
  };
  ASSERT_TRUE(player->WaitUntil(isTold, 30));
  player->Watch(1);
  ASSERT_TRUE(Practice::PutsAside(*player));
  ExpectTheEnd();
  Spin("loss");
  ExpectTheBalanceOfTheServer();
}

// Nothing covers the wheel. What has come meanwhile is told behind it, and leaves the way open for the next news.
TEST_F(AlarmClockWheelTest, KeepsNewsBackUntilItsEnd) {
  StartInTheHotel();
  const char* const present = "ItemCelebration_PetFood(Clone)";
  const auto bring = [&](const char* id) {
    const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
    gameServer->ServerMessageEvent(FromJson(
        fmt::format(R"({{"command": "TriggerAwardSequencePresentationEvent", "type": "EVENT", "requestId": "{}",
                        "data": {{"deliverables": [{{"type": "PetFood", "amount": 1}}]}}}})",
                    id)));
    return player->WaitFor(present, 3);
  };
  WinTheWheel("wheel 7: coins");
  EXPECT_FALSE(bring("during the wheel"));
  const auto isTold = [&] {
    Practice::TakesWhatIsOffered(*player);
    return player->Find(present) != nullptr;
  };
  EXPECT_TRUE(player->WaitUntil(isTold, 60, 0.5f));
  ExpectTheEnd();
  EXPECT_TRUE(bring("after the wheel"));
}

// Each tap ends what is being shown: the spin, the cheers and the summary.
TEST_F(AlarmClockWheelTest, IsCutShortByWhoHasSeenEnough) {
  StartInTheHotel();
  for (const char* outcome : {"wheel 7: coins", "wheel 8: full house", "night wheel 0: jackpot"}) {
    SCOPED_TRACE(outcome);
    WinTheWheel(outcome);
    int taps = 0;
    for (; taps < 10 && Wheel()->Active(); ++taps) {
      player->Tap("Spin");
      player->Watch(0.3f);
    }
    EXPECT_LT(taps, 10);
    ExpectTheEnd();
  }
}

// Closed at any stage, the game opens there again, by day and by night.
TEST_F(AlarmClockWheelTest, IsFoundAsItWasLeft) {
  const std::pair<const char*, int> outcomes[] = {{"wheel 2: sloth and frogs", 2}, {"night wheel 8: full house", 8}};
  for (const auto& [outcome, wedge] : outcomes) {
    SCOPED_TRACE(outcome);
    StartInTheHotel();
    WinTheWheel(outcome);
    Kill();
    StartInTheHotel();
    player->Watch(2);
    Look("clock waits again");
    ASSERT_TRUE(WaitsForThePlayer());
    ASSERT_TRUE(player->Tap("Spin"));
    player->Watch(2);
    Kill();
    StartInTheHotel();
    player->Watch(1);
    EXPECT_EQ(Wedge(), wedge);
    Look("clock summary again");
    ExpectTheEnd();
    Kill();
  }
}
