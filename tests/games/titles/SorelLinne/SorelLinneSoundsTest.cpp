/*
 * Checks two sound players by counting the playbacks of four clips in the audio grouping. One is
 * fed symbol windows and reel stops by hand and plays on from reel to reel while baskets land; the
 * other is fed wins, chooses one clip for them, and a delayed step then fades that clip out. The
 * components are wired on an inactive object and activated afterwards, so that they start with
 * their references set.
 */
#include "TestSounds.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/flow/PlayedGame.h"
#include "games/titles/SorelLinne/sounds/HarvestSounds.h"

namespace Games::SorelLinne {
namespace {

// Reels that land when the test says so.
class LandingReels : public Object, public virtual IReelContainer {
 public:
  int ReelCount() const override { return 5; }
  Ref<IReel> Reel(int) const override { return {}; }
  std::vector<std::vector<Ref<Symbol>>> DisplayingSymbols() const override { return {}; }
  SymbolNames SymbolWindow() const override { return {}; }
  // The state stays Spinning throughout, so a landing is told through ReelStopped alone.
  ReelState State() const override { return ReelState::Spinning; }
};

class SorelLinneSoundsTest : public PlayedGame {
 protected:
  // The numbers of the clips that are heard.
  std::string Heard() {
    Frames(2);
    std::string heard;
    for (size_t i = 0; i < std::size(clips); ++i) {
      const auto playbacks = GameLayerAudio::Grouping().GetPlaybackInstances(clips[i].SoundId());
      // Each playback adds the digit of its clip: "01" means clips 0 and 1 once each, and clip 0
      // playing twice would give "00".
      heard += std::string(playbacks.size(), static_cast<char>('0' + i));
    }
    return heard;
  }

  // All four clips come from one file, so they can be told apart by their SoundId but not by what
  // they play.
  const std::string file = SoundFileOf(1);
  AudioClip clips[4] = {AudioClip(file), AudioClip(file), AudioClip(file), AudioClip(file)};
  SceneObject& object = stage.AddChild("Sounds", false);
};

TEST_F(SorelLinneSoundsTest, SoundsUntilAReelHasNoBasket) {
  Open();
  LandingReels reels;
  auto& window = object.Add<SymbolWindowForwarder>();
  auto& sounds = object.Add<SorelLinneSmartSoundPlayer>();
  sounds.reelContainer = &reels;
  sounds.symbolWindowForwarder = &window;
  for (AudioClip& clip : clips) sounds.listOfSmartSounds.push_back({&clip});
  object.SetActive(true);
  Frames(3);
  const auto spin = [&](const SymbolNames& symbols) {
    window.SymbolWindowChanged(symbols, false);
    for (int reel = 0; reel < 5; ++reel) reels.ReelStopped(reel);
    // It has to be read before the long wait, which lets the clips end so that they are not
    // counted again in the next spin.
    const std::string heard = Heard();
    Frames(70);  // until it is silent
    return heard;
  };
  // Reels 0 and 1 have a basket and play clips 0 and 1. Reel 2 has none, which silences reels 3
  // and 4 although baskets land there.
  EXPECT_EQ(spin({{"F1", "BN"}, {"BN", "F1"}, {"F1", "F2"}, {"BN", "F1"}, {"BN", "F1"}}), "01");
  // The first reel already breaks the row, so four baskets after it are not heard.
  EXPECT_EQ(spin({{"F1", "F2"}, {"BN", "F1"}, {"BN", "F1"}, {"BN", "F1"}, {"BN", "F1"}}), "");
  EXPECT_EQ(spin({{"BN"}, {"BN"}, {"BN"}, {"BN"}, {"BN"}}), "0123") << "there is no sound for the last one";
}

TEST_F(SorelLinneSoundsTest, SoundsByTheHighestWin) {
  Open();
  auto& wins = object.Add<WinsForwarder>();
  auto& sounds = object.Add<WaysSymbolSoundController>();
  sounds.winsForwarder = &wins;
  sounds.symbolAudioEntries.resize(3);
  for (size_t i = 0; i < 3; ++i) sounds.symbolAudioEntries[i].symbolAudioClip = &clips[i];
  sounds.symbolAudioEntries[0].winName = "Corn";
  sounds.symbolAudioEntries[0].symbolCount = 3;
  sounds.symbolAudioEntries[1].winName = "Corn";
  sounds.symbolAudioEntries[1].symbolCount = 5;
  sounds.symbolAudioEntries[2].winName = "Peas";
  auto& fade = object.AddChild("Fade").Add<DelayedFadeOutSymbolSounds>();
  fade.symbolSoundController = &sounds;
  fade.fadeToVolume = 0;
  fade.fadeDuration = 0.5f;
  fade.debug = true;
  object.SetActive(true);
  Frames(3);
  const auto win = [](const std::string& name, size_t symbols, std::int64_t award) {
    auto won = MakeCounted<IWinData>();
    won->WinName = name;
    won->SymbolLocations.resize(symbols);
    won->AwardValue = award;
    return won;
  };
  // The wins go in first, then the notice that all data has come, and only the delayed step starts
  // the sound.
  const auto choose = [&](const WinList& list) {
    wins.ForwardWins(list);
    sounds.AllDataForwarded("");
    sounds.PerformDelayAction({});
    return Heard();
  };
  EXPECT_EQ(choose({}), "");
  // The award of 50 loses to the two of 200, and of those the first in the list is heard. Corn
  // with 8 symbols takes the entry for 5, so the counts need not be equal.
  EXPECT_EQ(choose({win("Corn", 3, 50), win("Corn", 8, 200), win("Peas", 3, 200)}), "1");

  int done = 0;
  fade.PerformDelayAction({&stage, [&](IDelayElement&) { ++done; }});
  EXPECT_EQ(TakeLog(), Format("DelayedFadeOutSymbolSounds in PerformDelayAction() isPlaying True\n"
                              "DelayedFadeOutSymbolSounds in PerformDelayAction() clipID {0}\tplaybackInstance: {1}\n",
                              sounds.GetCurrentClipID(), sounds.GetCurrentPlaybackInstance()));
  // The fade takes half a second, which is 30 frames at 60 a second. After 15 the volume is about
  // half, and after 35 the step has reported its end once.
  Frames(15);
  const auto& grouping = GameLayerAudio::Grouping();
  EXPECT_NEAR(grouping.GetPlaybackVolume(sounds.GetCurrentClipID(), sounds.GetCurrentPlaybackInstance()), 0.5f, 0.1f);
  EXPECT_EQ(done, 0);
  Frames(20);
  EXPECT_EQ(done, 1);
}

}  // namespace
}  // namespace Games::SorelLinne
