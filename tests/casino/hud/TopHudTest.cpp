#include "HudTest.h"
#include "TestCasino.h"
#include "app/AppTest.h"
#include "casino/hud/TopHudController.h"
#include "foundation/audio/AudioManager.h"

namespace Vorq::Casino {
namespace {

using Integration::CabinetInterface::GamePanelDisplayMode;

class TopHudTest : public HudTest {
 protected:
  TopHudTest() {
    hud->Show();
    hud->SetLobbyState();
    hud->SetLevel(5);
    hud->SetLevelProgress(0.2f, 0);
    hud->SetBalance(100'000);
    Seconds(1);
  }
  std::string TextOf(std::string_view name) {
    SceneObject* const object = player.Find(name);
    const Label* const label = object ? object->GetBelow<Label>() : nullptr;
    return label ? label->text : "none";
  }
  // Where the free balance stands on the screen; nothing while it is hidden.
  std::optional<Rect> FreeBalance() {
    SceneObject* const balance = player.Find("GlobalPlayerBalance(Clone)");
    return balance ? std::optional(balance->Rect()->WorldRect()) : std::nullopt;
  }

  Owned<TopHudController> hud = Make<TopHudController>();
};

}  // namespace

TEST_F(TopHudTest, CountsToTheNewBalance) {
  EXPECT_EQ(TextOf("Coins"), "100,000");
  EXPECT_FALSE(FreeBalance());
  EXPECT_TRUE(hud->SetBalance(150'000, 1));
  Seconds(0.5f);
  const std::string midway = TextOf("Coins");
  EXPECT_GT(midway, "110,000");
  EXPECT_LT(midway, "140,000");
  ASSERT_TRUE(FreeBalance());
  const Rect inBar = player.Find("Coins")->Rect()->WorldRect();
  EXPECT_NEAR(FreeBalance()->min.x, inBar.min.x, 0.1f) << "nobody sees that there are two";
  EXPECT_NEAR(FreeBalance()->min.y, inBar.min.y, 0.1f);
  Look("hud-counting");
  Seconds(0.6f);
  EXPECT_EQ(TextOf("Coins"), "150,000");
  EXPECT_FALSE(FreeBalance());

  hud->DisableInteraction();  // as in a bonus, which pays all the same
  hud->SetBalance(160'000, 1);
  Frames(2);
  ASSERT_TRUE(FreeBalance());
  EXPECT_NEAR(FreeBalance()->min.x, inBar.min.x, 0.1f) << "it does not grow out of the bar";
  Seconds(1.6f);
  hud->SetBalance(150'000);

  EXPECT_FALSE(hud->SetBalance(150'000, 1)) << "there is nothing to count";
  EXPECT_TRUE(hud->SetBalance(-5, 0.1f));
  Seconds(0.3f);
  EXPECT_EQ(TextOf("Coins"), "0");
  hud->EnableCoinMeterRollup(false);
  EXPECT_FALSE(hud->CheckNewBalanceWillTriggerRollup(7));
  EXPECT_FALSE(hud->SetBalance(7, 1));
  EXPECT_EQ(TextOf("Coins"), "0");
}

// A game may end the count of a win before the first coin has arrived.
TEST_F(TopHudTest, IsRightAfterCoinsThatNeverArrived) {
  Receive(R"({"command": "machine/spin", "data": {"player": {"coins": 150000}}})");
  const auto overlay = IAnimationOverlayController::Instance();
  overlay->StreamAnimationStartedEvent(AnimationOverlayType::CoinStream);
  EXPECT_TRUE(FreeBalance());
  overlay->StreamAnimationCompleteEvent(AnimationOverlayType::CoinStream, UIAnimationPoint::TopHudCoinBalance);
  Seconds(1);
  EXPECT_EQ(TextOf("Coins"), "150,000");
  EXPECT_FALSE(FreeBalance()) << "it would cover the button beside it";
}

// Over a popup, what the second present brings is counted with the first.
TEST_F(TopHudTest, StaysUntilTheLastCoinHasArrived) {
  Integration::ICasinoManager::Use<Integration::TestCasino>();
  Integration::ICasinoManager::Instance().As<Integration::TestCasino>()->popupActive = true;
  Receive(R"({"command": "machine/spin", "data": {"player": {"coins": 150000}}})");
  const auto overlay = IAnimationOverlayController::Instance();
  const auto isFlying = [&] { return overlay->IsAnimationPlaying({AnimationOverlayType::CoinStream}); };
  for (int present = 0; present < 2; ++present) {
    overlay->BringCoins({{0, 0}, {10, 10}});
    Seconds(2);
  }
  for (; isFlying(); Frames(1)) ASSERT_TRUE(FreeBalance());
  Seconds(1);
  EXPECT_FALSE(FreeBalance());
}

TEST_F(TopHudTest, HasRoomForTheRichest) {
  hud->SetBalance(987'654'321'098);
  hud->SetDiamondBalance(9'876'543, 0);
  hud->SetLevel(1234);
  Seconds(1);
  EXPECT_EQ(TextOf("Coins"), "987,654,321,098");
  for (const char* const meter : {"Coins", "Diamonds", "Badge"}) {
    const Label& amount = *player.Find(meter)->GetBelow<Label>();
    EXPECT_LE(amount.TextBounds().Size().x, amount.Area().Size().x + 1) << amount.text;
  }
}

TEST_F(TopHudTest, LeavesTheBalanceToAGameThatWantsTheWholeScreen) {
  const float width = player.Find("Coins")->Rect()->WorldRect().Size().x;
  ChangeDisplayMode(GamePanelDisplayMode::HideTopHud);
  Seconds(1);
  EXPECT_EQ(player.Find("TopHud(Clone)"), nullptr);
  EXPECT_FALSE(FreeBalance());
  using enum GamePanelDisplayMode;
  const auto both = [](GamePanelDisplayMode a, GamePanelDisplayMode b) {
    return static_cast<GamePanelDisplayMode>(static_cast<int>(a) | static_cast<int>(b));
  };
  for (const GamePanelDisplayMode place : {MinimalTopHudLeft, MinimalTopHudFlushRight}) {
    ChangeDisplayMode(Default);
    Seconds(1);
    EXPECT_TRUE(player.Find("TopHud(Clone)"));
    ChangeDisplayMode(both(HideTopHud, place));
    Seconds(1);
    EXPECT_EQ(player.Find("TopHud(Clone)"), nullptr);
    ASSERT_TRUE(FreeBalance());
    const float left = 667 + FreeBalance()->min.x, right = 667 - FreeBalance()->max.x;
    EXPECT_NEAR(place == MinimalTopHudLeft ? left : right, place == MinimalTopHudLeft ? 0 : 25, 1);
    EXPECT_NEAR(FreeBalance()->Size().x, width, 1);
    hud->SetBalance(120'000, 0.1f);
    Seconds(0.5f);
    EXPECT_TRUE(FreeBalance()) << "it stays";
    ChangeDisplayMode(both(HideTopHud, place));
    Seconds(1);
    EXPECT_TRUE(FreeBalance()) << "also when the next scene of the game wants the same";
  }
  Look("hud-minimal");
}

TEST_F(TopHudTest, FillsUpAndBeginsAnewWithTheNextLevel) {
  const auto bar = player.Find("Fill")->Get<Image>();
  hud->SetLevelProgress(0.8f, 1);
  Seconds(0.5f);
  EXPECT_NEAR(bar->fillAmount, 0.5f, 0.02f);
  Seconds(0.6f);
  EXPECT_FLOAT_EQ(bar->fillAmount, 0.8f);
  hud->SetLevelProgress(0.4f, 1);
  Seconds(0.5f);
  EXPECT_NEAR(bar->fillAmount, 0.2f, 0.02f);
  hud->SetActive(false);
  hud->SetActive(true);
  EXPECT_FLOAT_EQ(bar->fillAmount, 0.4f);
}

TEST_F(TopHudTest, CountsDoubleExperienceWhenTheReelsStand) {
  Receive(R"({"command": "DoubleXpZandorProgressUpdate", "data": {"accountId": "", "endTime": 9000000000000}})");
  Receive(R"({"command": "machine/spin", "data": {"player": {"levelProgress": 0.8}}})");
  Seconds(1);
  const auto bar = player.Find("DoubleXp/Bar/Fill")->Get<Image>();
  EXPECT_FLOAT_EQ(bar->fillAmount, 0.2f) << "the reels still turn";
  hud->SetLevelProgress(0.8f, 0.5f);
  Seconds(0.6f);
  EXPECT_FLOAT_EQ(bar->fillAmount, 0.8f);
}

TEST_F(TopHudTest, TellsWhatTheNextLevelBrings) {
  Receive(R"({"command": "LevelUp", "data": {"player": {"coins": 1, "nextLevel": {
              "completionCoinReward": 270246773450, "completionVIPReward": 20, "completionBetStopUnlocked": 1000,
              "completionMachineUnlocked": [{"machineId": "A"}, {"machineId": "B"}]}}}})");
  Receive(R"({"command": "machine/spin", "data": {"player": {"coins": 2}}})");  // in the same breath
  player.Tap("Level");
  Seconds(0.5f);
  Look("hud-next-level");
  EXPECT_EQ(TextOf("Way"), "20% of the way to level 6");
  EXPECT_TRUE(TextOf("Coins(Clone)").ends_with("+270,246,773,450"));
  EXPECT_EQ(TextOf("Points"), "+20 VIP");
  EXPECT_EQ(TextOf("Bet(Clone)"), "Bet up to 1,000");
  const SceneObject& panel = *player.Find("NextLevel/Panel");
  ASSERT_EQ(panel.Children().size(), 5u);
  EXPECT_GT(panel.Children().back()->Rect()->WorldRect().min.y, panel.Rect()->WorldRect().min.y)
      << "it has room for all";
  Receive(R"({"command": "LevelUp", "data": {"player": {"nextLevel": {
              "completionCoinReward": 0, "completionVIPReward": 10}}}})");
  Seconds(0.1f);
  EXPECT_EQ(player.Find("Coins(Clone)/Amount"), nullptr) << "no coins";
  EXPECT_EQ(TextOf("Points"), "+10 VIP");
  player.Tap("Level");
  Seconds(0.5f);
  EXPECT_EQ(player.Find("Way"), nullptr);
}

TEST_F(TopHudTest, OpensItsMenuUntilThePlayerTouchesSomethingElse) {
  player.Tap("Settings");
  Seconds(0.5f);
  Look("hud-settings");
  player.Tap("Sound");
  EXPECT_EQ(Foundation::AudioManager::GetMasterVolume(), 0);
  EXPECT_TRUE(player.Find("SettingsMenu(Clone)"));
  Look("hud-muted");
  player.Tap("Sound");
  EXPECT_EQ(Foundation::AudioManager::GetMasterVolume(), 1);
  player.Tap("Emblem");
  Seconds(0.5f);
  EXPECT_EQ(player.Find("SettingsMenu(Clone)"), nullptr);

  hud->DisableInteraction();
  player.Tap("Settings");
  EXPECT_EQ(player.Find("SettingsMenu(Clone)"), nullptr);
}

class SoundTest : public AppTest {};

TEST_F(SoundTest, CanBeSwitchedOffWhileTheGamePlaysOnAndOn) {
  Start();
  EnterTheLobby();
  OpenTheGame();
  ASSERT_TRUE(player->Tap("Spin", 1.2f));
  ASSERT_TRUE(player->WaitUntil([] { return State()->SpinActive(); }));
  player->Tap("Settings");
  player->Watch(0.5f);
  Look("sound-in-auto-play");
  player->Tap("Sound");
  EXPECT_EQ(Foundation::AudioManager::GetMasterVolume(), 0);
}

TEST_F(SoundTest, StaysOffAfterARestart) {
  const auto volume = [] { return Foundation::AudioManager::GetMasterVolume(); };
  Start();
  EnterTheLobby();
  player->Watch(1);
  EXPECT_EQ(volume(), 1);
  player->Tap("Settings");
  player->Watch(0.5f);
  player->Tap("Sound");
  EXPECT_EQ(volume(), 0);
  Kill();

  Start();
  EnterTheLobby();
  player->Watch(1);
  EXPECT_EQ(volume(), 0);
  player->Tap("Settings");
  player->Watch(0.5f);
  Look("restart-muted");
}

}  // namespace Vorq::Casino
