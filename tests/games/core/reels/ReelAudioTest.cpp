#include "TestSounds.h"
#include "games/core/flow/PlayedGame.h"
#include "games/core/reels/ReelContainerBase.h"
#include "games/core/reels/SpinningReels.h"
#include "games/core/reels/audio/ReelSmartAudioPlayer.h"
#include "games/core/reels/audio/SoundOnReelStop.h"

namespace Games::Shared {

namespace {

// Three reels that do what the test says.
class TestArea : public Object, public virtual IReelContainer {
 public:
  int ReelCount() const override { return 3; }
  Ref<IReel> Reel(int) const override { return {}; }
  std::vector<std::vector<Ref<Symbol>>> DisplayingSymbols() const override { return {}; }
  SymbolNames SymbolWindow() const override { return {}; }
  ReelState State() const override { return ReelState::Spinning; }
};

class ReelAudioTest : public PlayedGame {
 protected:
  template <class Player>
  void Start(Player& player, const PaylinePatterns& paylines = {{1, 1, 1}, {0, 1, 2}}) {
    Open();
    player.loadOnStart = true;
    player.spinSounds = {&clips[0], &clips[1]};
    player.reelBounceSounds.soundClips = {&clips[2], &clips[3], &clips[4]};
    player.Init(&reels, paylines);
    player.Owner().SetActive(true);
    Frames(3);
  }
  // The numbers of the clips that are heard.
  std::string Heard() {
    Frames(2);
    std::string heard;
    for (size_t i = 0; i < std::size(clips); ++i) {
      const auto playbacks = GameLayerAudio::Grouping().GetPlaybackInstances(clips[i].SoundId());
      heard += std::string(playbacks.size(), static_cast<char>('0' + i));
    }
    return heard;
  }
  void Spin() {
    Frames(70);  // until the last spin is no longer heard
    reels.FirstReelStarted();
    reels.AllReelsStarted();
  }
  void Land(int reel) {
    reels.ReelBounced(reel);
    reels.ReelStopped(reel);
    if (reel == 2) reels.AllReelsStopped();
  }

  const std::string file = SoundFileOf(1);
  AudioClip clips[7] = {AudioClip(file), AudioClip(file), AudioClip(file), AudioClip(file),
                        AudioClip(file), AudioClip(file), AudioClip(file)};
  SceneObject& object = stage.AddChild("Sounds", false);
  TestArea reels;
};

}  // namespace

TEST_F(ReelAudioTest, PlaysALoopAndAThudForEachReel) {
  auto& player = object.Add<ReelAudioPlayer>();
  Start(player);
  for (const std::string loop : {"0", "1", "0"}) {
    Spin();
    EXPECT_EQ(Heard(), loop);
    Land(0);
    EXPECT_EQ(Heard(), loop + "3");
    Land(1);
    EXPECT_EQ(Heard(), loop + "34");
    Land(2);
    EXPECT_EQ(Heard(), "344");
  }
  player.reelBounceSounds.soundPerReel = true;
  Spin();
  Land(0);
  EXPECT_EQ(Heard(), "12");
  reels.Slammed(1);  // a single reel
  EXPECT_EQ(Heard(), "12");
  reels.Slammed(-1);
  Land(1);
  Land(2);
  EXPECT_EQ(Heard(), "4");
  Spin();
  Land(0);
  EXPECT_EQ(Heard(), "02");
}

TEST_F(ReelAudioTest, CutsAFadeShortWhenTheNextSpinStarts) {
  auto& player = object.Add<ReelAudioPlayer>();
  player.fadeOutSpinSounds = true;
  player.fadeOutDuration = 5;
  player.spinSoundsVolume = 0.5f;
  Start(player);
  Spin();
  reels.AllReelsStopped();
  EXPECT_EQ(Heard(), "0");
  const int clip = clips[0].SoundId(), playback = GameLayerAudio::Grouping().GetPlaybackInstances(clip).at(0);
  EXPECT_LT(GameLayerAudio::Grouping().GetPlaybackVolume(clip, playback), 0.5f) << "it never gets louder";
  reels.AllReelsStarted();
  EXPECT_EQ(Heard(), "1");
  object.Destroy();
  EXPECT_EQ(Heard(), "");
}

TEST_F(ReelAudioTest, TellsByEarWhatAReelShows) {
  auto& window = stage.AddChild("Window").Add<SymbolWindowForwarder>();
  auto& player = object.Add<ReelSmartAudioPlayer>();
  player.symbolWindowForwarder = &window;
  player.smartSounds.resize(2);
  player.smartSounds[0].applicableSymbols = {"SC"};
  player.smartSounds[0].mustBeOnPayline = true;
  player.smartSounds[0].soundClips = {&clips[5]};
  player.smartSounds[1].soundClips = {&clips[6]};
  Start(player);
  for (int spin = 0; spin < 2; ++spin) {
    Spin();
    window.SymbolWindowChanged({{"SC", "A", "A"}, {"SC", "A", "A"}, {"A", "A", "SC"}}, false);
    Land(0);  // the second line crosses its upper row
    EXPECT_EQ(Heard().substr(1), "35");
    Land(1);
    EXPECT_EQ(Heard().substr(1), "3456");
  }
}

TEST_F(ReelAudioTest, TellsNothingByEarWhereThereAreNoLines) {
  auto& player = object.Add<ReelSmartAudioPlayer>();
  player.smartSounds.resize(1);
  player.smartSounds[0].soundClips = {&clips[5]};
  Start(player, {});
  Spin();
  Land(0);
  EXPECT_EQ(Heard(), "");
}

// An A is a scatter.
TEST_F(SpinningReels, CountsScattersForTheEar) {
  const std::string file = SoundFileOf(20);
  AudioClip first(file), second(file);
  auto& sounds = parts.Add<SoundOnReelStop>();
  sounds.reelContainer = &reels.Owner();
  sounds.soundGroupings = {{{"A"}, {&first, &second}}};
  Begin();
  const auto heard = [&](const std::vector<int>& stops) {
    Spin(stops);
    std::string times;
    for (const AudioClip* clip : {&first, &second}) {
      times += std::to_string(GameLayerAudio::Grouping().GetPlaybackInstances(clip->SoundId()).size());
    }
    return times;
  };
  EXPECT_EQ(heard({0, 2, 6, 0}), "12") << "the last sound is repeated";
  EXPECT_EQ(heard({2, 2, 2, 2}), "12");
  EXPECT_EQ(heard({2, 2, 2, 0}), "22") << "each spin begins with the first one";
  parts.Destroy();
  Frames(2);
  EXPECT_TRUE(GameLayerAudio::Grouping().GetPlaybackInstances(first.SoundId()).empty());
}

}  // namespace Games::Shared
