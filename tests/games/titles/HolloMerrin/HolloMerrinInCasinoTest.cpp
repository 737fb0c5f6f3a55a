#include "games/core/media/GameLayerAudio.h"
#include "games/titles/HolloMerrin/PerReelAnticipationSmartSound.h"
#include "games/titles/TitleInCasino.h"

class HolloMerrinInCasinoTest : public TitleInCasino {
 protected:
  // The notes in the order in which they begin, until the reels rest and the win is shown.
  std::string Sung() {
    std::string sung;
    for (int look = 0; look < 100; ++look) {
      for (const auto* voice : player->FindAll<Games::HolloMerrin::PerReelAnticipationSmartSound>()) {
        for (size_t i = 0; i < voice->smartSounds.size(); ++i) {
          const int note = voice->smartSounds[i].smartSoundToPlay->SoundId();
          const char name = static_cast<char>('1' + i);
          if (Games::Shared::GameLayerAudio::Grouping().IsClipPlaying(note) && sung.find(name) == std::string::npos)
            sung += name;
        }
      }
      player->Watch(0.05f);
    }
    return sung;
  }
};

TEST_F(HolloMerrinInCasinoTest, SingsWithEachGlassAndBeginsAnew) {
  Deal("HolloMerrin", "three glasses");
  EXPECT_EQ(Sung(), "123");
  Look("hollo glasses");
  ComeHome();
  server.DealNext({"three glasses"});
  ASSERT_TRUE(player->Tap("Spin"));
  EXPECT_EQ(Sung(), "123");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}
