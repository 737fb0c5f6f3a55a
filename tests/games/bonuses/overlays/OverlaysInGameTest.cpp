#include <fmt/format.h>
#include <fmt/ranges.h>

#include <set>

#include "app/AppTest.h"
#include "games/bonuses/overlays/Overlay.h"
#include "games/core/media/AudioHolder.h"

// The embers of a game, as its players see them. Pictures are in build/road.
class OverlaysInGameTest : public AppTest {
 protected:
  void OpenTheGameWithEmbers() {
    EnterTheLobby();
    OpenTheGame("KlVnr_5R");
  }
  // How many embers lie on the reels.
  size_t Embers() { return player->Find("Reels")->AllBelow<Games::Shared::Overlay>().size(); }
  // Waits for the end of the spin, and tells which of their sounds have played.
  std::string ListenToTheSpin() {
    std::set<std::string> heard;
    EXPECT_TRUE(player->WaitUntil([&] {
      for (const auto* sound : player->Find("Sound0")->Parent()->AllBelow<Games::Shared::AudioHolder>()) {
        if (sound->isPlaying) heard.insert(sound->Owner().name);
      }
      return !State()->SpinActive();
    }));
    return fmt::format("{}", fmt::join(heard, " "));
  }
};

TEST_F(OverlaysInGameTest, StayUntilTheNextSpin) {
  Start();
  OpenTheGameWithEmbers();
  EXPECT_EQ(Embers(), 0);
  for (const bool slammed : {false, true}) {
    SCOPED_TRACE(slammed);
    server.DealNext({"embers"});
    ASSERT_TRUE(player->Tap("Spin"));
    if (slammed) {
      player->Watch(0.3f);
      player->Tap("Spin");
    }
    EXPECT_EQ(ListenToTheSpin(), "Sound0 Sound1");  // two reels side by side, and one apart from them
    player->Watch(0.5f);
    EXPECT_EQ(Embers(), 3);
    Look(slammed ? "embers-slammed" : "embers");
  }
  ExpectTheBalanceOfTheServer();
  Screen::Set({2048, 1536});
  player->Watch(0.5f);
  Look("embers-resized");
  EXPECT_EQ(Embers(), 3);

  // The game opens as it was left.
  Kill();
  Screen::Set({1334, 750});
  Start();
  OpenTheGameWithEmbers();
  EXPECT_EQ(Embers(), 3);
  Look("embers-again");
  Spin("loss");
  EXPECT_EQ(Embers(), 0);
  ExpectTheBalanceOfTheServer();
}
