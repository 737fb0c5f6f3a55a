#include "../TitleInCasino.h"
#include "PictureSheet.h"
#include "games/bonuses/wheels/WheelMusic.h"
#include "games/titles/Vesk7_Kaldora/Vesk7WheelRing.h"

namespace Games::Vesk7_Kaldora {

class Vesk7_KaldoraInCasinoTest : public TitleInCasino {
 protected:
  static constexpr const char* game = "Vesk7_Kaldora";

  void WinTheWheel(const std::string& outcome) {
    Deal(game, outcome);
    ASSERT_TRUE(player->WaitUntil([&] { return player->Find("Pivot") && !player->Find("Curtain"); }, 60));
    player->Watch(1);
  }
  bool IsInTheFreeGames() { return player->Find("Times/Number") && !player->Find("Curtain"); }
};

// To be looked at: build/road/pizza stops.png.
TEST_F(Vesk7_KaldoraInCasinoTest, PointsAtEverySlice) {
  WinTheWheel("wheel 0");
  Vesk7WheelRing* const ring = player->FindAll<Vesk7WheelRing>().front();
  ASSERT_EQ(ring->wheelSegments.size(), 12);
  PictureSheet sheet(4);
  for (int i = 0; i < 12; ++i) {
    ring->SegmentOffset = i;
    ring->SnapWheel();
    const auto wedge = ring->wheelSegments[static_cast<size_t>(i)].As<Vesk7WheelSegment>();
    const float middle = wedge->Owner().LocalAngles().z + ring->pivotPoint->LocalAngles().z;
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
  ASSERT_TRUE(player->WaitFor("FreeGames/Fourteen", 30));
  EXPECT_FALSE(player->Find("FreeGames/Seven"));
  player->Watch(0.6f);
  Look("pizza brings free games");
  ASSERT_TRUE(player->WaitUntil([&] { return IsInTheFreeGames(); }, 30));
  EXPECT_TRUE(Shared::WheelMusicController::CheckForIsPlaying());
  player->Watch(12);
  Look("pizza free games");
  ComeHome();
  ExpectTheBalanceOfTheServer();
  EXPECT_FALSE(Shared::WheelMusicController::CheckForIsPlaying());
}

// Whoever leaves while the wheel turns gets what it has brought.
TEST_F(Vesk7_KaldoraInCasinoTest, GoesOnWhenOpenedAgain) {
  for (const std::string outcome : {"wheel 10", "wheel 2"}) {
    SCOPED_TRACE(outcome);
    WinTheWheel(outcome);
    ASSERT_TRUE(player->Tap("Spin"));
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
