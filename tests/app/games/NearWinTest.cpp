#include "PictureSheet.h"
#include "app/AppTest.h"
#include "casino/lobby/ICarouselController.h"
#include "games/core/anticipation/presentations/SymbolSpinAnticipations.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/media/sounds/DelayedAudio.h"
#include "games/core/reels/ReelContainer.h"

using Games::Shared::ReelContainer;
using Games::Shared::SymbolSpinSpeedAnticipation;

// Two scatters are down: how long the others run on, and how that looks. To be looked at: build/road/near win *.png.
class NearWinInGameTest : public AppTest {
 protected:
  ReelContainer& Reels() { return *player->Find("Reels")->Get<ReelContainer>(); }
  bool IsLit(int reel) { return player->Find("Light" + std::to_string(reel))->Child("Edge")->Active(); }
  const Games::Shared::DelayedAudio& Tone() {
    return *player->Find("Tone")->Child("Rise")->Get<Games::Shared::DelayedAudio>();
  }
  bool IsHeard() { return Tone().IsPlaying(); }
  void StartSpin(const std::string& outcome) {
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
  }
  // Until the light has come to that reel.
  bool WaitForLight(int reel) {
    return player->WaitUntil([&] { return IsLit(reel); }, 5);
  }
};

TEST_F(NearWinInGameTest, ThirdReelRunsOnInALightUntilItLandsOrIsSlammed) {
  Start();
  EnterTheLobby();
  OpenTheGame();
  PictureSheet sheet(3);
  StartSpin("loss with two scatters");
  ASSERT_TRUE(WaitForLight(2));
  EXPECT_FALSE(IsLit(3));
  const float landing = Reels().reels[3]->GetSpliceDuration();
  const float slowed = landing / player->Find("Passing")->Get<SymbolSpinSpeedAnticipation>()->speedModifier;
  EXPECT_LT(slowed + 0.05f, Reels().reels[3]->SpinDuration() + landing) << "the next reel would overtake it";
  const int rising = Tone().PlaybackInstance();
  for (int i = 0; i < 4; ++i) {
    sheet.Add();
    player->Watch(0.35f);
  }
  EXPECT_TRUE(Reels().reels[2]->IsSpinning());
  ASSERT_TRUE(WaitForLight(3));
  sheet.Add();
  player->Watch(0.3f);
  EXPECT_FALSE(IsLit(2));
  EXPECT_TRUE(IsHeard());
  EXPECT_EQ(Tone().PlaybackInstance(), rising) << "it rises on";
  sheet.Add();
  sheet.Save("build/road/near win.png");
  ASSERT_TRUE(player->Tap("Spin"));  // slams the rest
  player->Watch(0.7f);
  EXPECT_EQ(Reels().State(), Games::Shared::ReelState::Stopped);
  EXPECT_FALSE(IsLit(3));
  EXPECT_FALSE(IsHeard());
  AwaitTheEndOfTheSpin();
  ExpectTheBalanceOfTheServer();
}

// Each has its own idea of what is worth the wait, and shows it in its own way.
TEST_F(NearWinInGameTest, EveryMachineHasItsOwn) {
  const struct {
    const char *game, *outcome, *sign;
  } nearWins[] = {{"TrpOstrano7", "loss with two on the line", "Light2/Edge"},
                  {"TrpOstrano7", "wheel 0", "Light2/Edge"},
                  {"PrlTde_5R", "loss with two scatters", "Reel2/Bubbles"},
                  {"PrlTde_5R", "three pearls", "Light3/Edge"}};
  Start();
  EnterTheLobby();
  std::string open;
  PictureSheet sheet(2);
  for (const auto& [game, outcome, sign] : nearWins) {
    SCOPED_TRACE(outcome);
    if (open != game) {
      if (!open.empty()) GoHome();
      Vorq::Casino::ICarouselController::Instance()->MoveTo(game, false);
      player->Watch(2);
      OpenTheGame(open = game);
    }
    const auto isSeen = [&] { return player->Find(sign) != nullptr; };
    StartSpin(outcome);
    ASSERT_TRUE(player->WaitUntil(isSeen, 8));
    EXPECT_TRUE(IsHeard());
    player->Watch(0.5f);
    sheet.Add();
    ComeHome();
    player->Watch(2);
    EXPECT_FALSE(isSeen());
    EXPECT_FALSE(IsHeard());
    ExpectTheBalanceOfTheServer();
  }
  sheet.Save("build/road/near wins.png");
}

class TouchedSymbolsTest : public AppTest {};

TEST_F(TouchedSymbolsTest, MakeASoundBetweenSpins) {
  Start();
  EnterTheLobby();
  OpenTheGame("PrlTde_5R");
  const auto touch = [&] {
    const glm::vec2 place(Camera::Main()->WorldToScreen(player->Find("Reel2")->WorldPosition()));
    Input::Press(0, place);
    player->Frame();
    Input::Release(0, place);
    player->Frame();
    const auto sounds = player->FindAll<Games::Shared::AudioHolder>();
    return std::ranges::any_of(sounds, [](auto* each) { return each->Owner().name == "Touch" && each->isPlaying; });
  };
  EXPECT_TRUE(touch());
  player->Watch(1);
  server.DealNext({"loss"});
  ASSERT_TRUE(player->Tap("Spin"));
  EXPECT_FALSE(touch());  // it stops the reel instead
  AwaitTheEndOfTheSpin();
}
