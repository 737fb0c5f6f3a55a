/*
 * Plays the game through the casino with dealt outcomes and checks what a player sees and hears
 * around the wheel, from the symbols that go wild before it to the free games after it.
 * WinTheWheel leaves the player in front of a wheel that nobody has thrown yet, so a test then
 * taps Spin or turns the ring itself. Tests that play their round out go home at the end and
 * compare the balance with the server's.
 */
#include "../TitleInCasino.h"
#include "PictureSheet.h"
#include "games/bonuses/wheels/WheelMusic.h"
#include "games/core/media/GameLayerAudio.h"
#include "games/core/reels/IReel.h"
#include "games/core/reels/symbols/Symbol.h"
#include "games/titles/Vesk7_Kaldora/Vesk7WheelRing.h"

namespace Games::Vesk7_Kaldora {

class Vesk7_KaldoraInCasinoTest : public TitleInCasino {
 protected:
  static constexpr const char* game = "Vesk7_Kaldora";

  void WinTheWheel(const std::string& outcome) {
    Deal(game, outcome);
    // The pivot can be there while the curtain still covers it, so the wait asks for both.
    ASSERT_TRUE(player->WaitUntil([&] { return player->Find("Pivot") && !player->Find("Curtain"); }, 60));
    player->Watch(1);
  }
  static bool IsHeard(const char* piece) {
    const int clip = Bundle::Loaded("game_vesk7_kaldora")->Get<AudioClip>(piece)->SoundId();
    return Shared::GameLayerAudio::Grouping().IsClipPlaying(clip);
  }
  // How many symbols in view play that.
  int Moving(const char* clip) {
    int count = 0;
    for (const auto* reel : player->FindAll<Shared::IReel>()) {
      // IsPlaying adds 0 or 1, so three symbols playing the clip give 3, on whichever reels they
      // stand.
      for (const auto& symbol : reel->DisplayingSymbols()) count += symbol->Get<ClipPlayer>()->IsPlaying(clip);
    }
    return count;
  }
  bool IsInTheFreeGames() { return player->Find("Times/Number") && !player->Find("Curtain"); }
};

// To be looked at: build/road/pizza goes wild.png.
TEST_F(Vesk7_KaldoraInCasinoTest, GoesWildBeforeTheWheel) {
  Deal(game, "wheel 4");
  ASSERT_TRUE(player->WaitUntil([&] { return Moving("Frenzy") > 0; }, 30));
  EXPECT_EQ(Moving("Frenzy"), 3);
  EXPECT_TRUE(player->Find("Machine")->Get<ClipPlayer>()->IsPlaying("StageFrenzy"));
  PictureSheet sheet(4);
  for (int i = 0; i < 8; ++i) {
    sheet.Add();
    player->Watch(0.2f);
  }
  sheet.Save("build/road/pizza goes wild.png");
  ComeHome();
  EXPECT_EQ(Moving("Frenzy"), 0);
  ExpectTheBalanceOfTheServer();
}

// To be looked at: build/road/pizza stops.png.
TEST_F(Vesk7_KaldoraInCasinoTest, PointsAtEverySlice) {
  WinTheWheel("wheel 0");
  Vesk7WheelRing* const ring = player->FindAll<Vesk7WheelRing>().front();
  ASSERT_EQ(ring->wheelSegments.size(), 12);
  PictureSheet sheet(4);
  for (int i = 0; i < 12; ++i) {
    // SnapWheel takes no target, so the slice has to be set before it.
    ring->SegmentOffset = i;
    ring->SnapWheel();
    const auto wedge = ring->wheelSegments[static_cast<size_t>(i)].As<Vesk7WheelSegment>();
    const float middle = wedge->Owner().LocalAngles().z + ring->pivotPoint->LocalAngles().z;
    // A wedge angle is a share of the circle, so times 180 it is half the slice in degrees. A
    // slice of a twelfth reaches 15 to either side, and its middle must then lie less than 10 from
    // zero. The remainder turns 350 into -10, so both directions count alike.
    EXPECT_LT(std::abs(std::remainder(middle, 360.0f)) + 5, wedge->normalizedWedgeAngle * 180) << i;
    player->Watch(0.1f);
    sheet.Add();
  }
  sheet.Save("build/road/pizza stops.png");
}

// The music of the wheel goes on there, and ends with them.
TEST_F(Vesk7_KaldoraInCasinoTest, LeadsToFreeGames) {
  WinTheWheel("wheel 7");
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return TextOf("Summary/FreeGames/Number") == "14"; }, 30));
  player->Watch(0.6f);
  Look("pizza brings free games");
  ASSERT_TRUE(player->WaitUntil([&] { return IsInTheFreeGames(); }, 30));
  EXPECT_TRUE(IsHeard("wheel_music"));
  player->Watch(12);
  Look("pizza free games");
  // The free games play themselves out here, hence the long limit.
  ASSERT_TRUE(player->WaitUntil([&] { return IsHeard("pizza_is_served"); }, 300));
  EXPECT_FALSE(IsHeard("wheel_music"));
  player->Watch(1);
  Look("pizza is served");
  ComeHome();
  ExpectTheBalanceOfTheServer();
  EXPECT_FALSE(Shared::WheelMusicController::CheckForIsPlaying());
}

// Who has seen enough cuts the turn short, the slice and the sum.
TEST_F(Vesk7_KaldoraInCasinoTest, IsCutShort) {
  WinTheWheel("wheel 10");
  ASSERT_TRUE(player->Tap("Spin"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Spin"));
  player->Watch(0.3f);
  // The second tap ends the turn, yet the sum must not be up this soon after it. The third tap
  // goes on to the sum and the fourth ends that too.
  EXPECT_FALSE(player->Find("Summary"));
  ASSERT_TRUE(player->Tap("Spin"));
  player->Watch(1);
  ASSERT_TRUE(player->Find("Summary"));
  EXPECT_TRUE(IsHeard("pizza_is_served"));
  ASSERT_TRUE(player->Tap("Spin"));
  player->Watch(0.8f);
  EXPECT_FALSE(IsHeard("pizza_is_served") || IsHeard("wheel_music"));
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// Whoever leaves while the wheel turns gets what it has brought.
TEST_F(Vesk7_KaldoraInCasinoTest, GoesOnWhenOpenedAgain) {
  for (const std::string outcome : {"wheel 10", "wheel 2"}) {
    SCOPED_TRACE(outcome);
    WinTheWheel(outcome);
    ASSERT_TRUE(player->Tap("Spin"));
    // Long enough for the wheel to be thrown, so the game is killed with the round begun but not
    // paid out to the player.
    player->Watch(3);
    Kill();
    Open(game);
    player->Watch(2);
    Look("pizza again " + outcome);
    ComeHome();
    ExpectTheBalanceOfTheServer();
    Kill();
  }
}

}  // namespace Games::Vesk7_Kaldora
