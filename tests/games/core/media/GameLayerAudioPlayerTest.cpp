#include <fmt/format.h>

#include "TestSounds.h"
#include "foundation/audio/GameMusicVolume.h"
#include "games/core/flow/PlayedGame.h"
#include "games/core/media/GameLayerAudioPlayer.h"
#include "games/core/media/music/BasicMusicController.h"
#include "games/core/media/music/MultiLevelMusicController.h"
#include "games/core/media/music/MusicTerminator.h"
#include "games/core/media/music/ThemeMusicController.h"
#include "games/core/media/sounds/AudioClipSteps.h"
#include "games/core/media/sounds/AudioHolderSteps.h"
#include "games/core/media/sounds/DelayedAudio.h"
#include "games/core/media/sounds/DelayedOneShotAudio.h"
#include "games/core/wins/sounds/LegacyWinSounds.h"

namespace Games::Shared {

namespace {

class GameSoundsTest : public PlayedGame {
 protected:
  static int Playing(const AudioClip& clip) {
    return static_cast<int>(GameLayerAudio::Grouping().GetPlaybackInstances(clip.SoundId()).size());
  }

  static float Volume(const AudioClip& of) {
    const auto playbacks = GameLayerAudio::Grouping().GetPlaybackInstances(of.SoundId());
    return playbacks.empty() ? 0 : GameLayerAudio::Grouping().GetPlaybackVolume(of.SoundId(), playbacks.front());
  }
  AudioHolder& Holder(AudioClip& of) {
    auto& holder = stage.AddChild("Sound", false).Add<AudioHolder>();
    holder.clip = &of;
    holder.loadOnEnable = true;
    holder.Owner().SetActive(true);
    Frames(3);
    return holder;
  }
  template <class T>
  T& Step(bool active = true) {
    return stage.AddChild("Step", active).Add<T>();
  }
  DelayCallback Done() {
    return {&stage, [this](IDelayElement&) { ++done; }};
  }

  const std::string file = SoundFileOf(1);
  AudioClip clip{file}, next{file}, last{file};
  int done = 0;
};

}  // namespace

TEST_F(GameSoundsTest, RemembersWhatItPlays) {
  GameLayerAudioPlayer player;
  EXPECT_EQ(player.Play(), -1);
  player.clip = &clip;
  player.defaultVolume = 0.4f;
  EXPECT_EQ(player.Play(), -1);  // not loaded yet
  player.LoadAndPlay();
  player.LoadAndPlay({{.volume = 0.7f, .loop = true}});
  EXPECT_FALSE(player.IsPlaying());
  Frames(3);
  EXPECT_EQ(Playing(clip), 2);
  EXPECT_FLOAT_EQ(player.GetPlayingVolume(), 0.4f);
  Frames(70);  // the first is over
  EXPECT_FLOAT_EQ(player.GetPlayingVolume(), 0.7f);
  player.SetLoop(false);
  Frames(70);
  EXPECT_FALSE(player.IsPlaying());
  EXPECT_EQ(player.GetPlayingVolume(), -1);

  player.Play();
  player.Unload();
  Frames(3);
  EXPECT_FALSE(player.IsLoaded() || player.IsPlaying());
}

TEST_F(GameSoundsTest, FadesFromOnePieceOfMusicToTheNext) {
  SceneObject& object = stage.AddChild("Music", false);
  auto& music = object.Add<BasicMusicController>();
  music.allPossibleClipsToLoad = {&clip, &next, &last};
  music.musicLoop = &clip;
  music.musicTerminator = &last;
  music.maxMusicVolume = 0.8f;
  music.crossFadeDuration = 1;
  object.SetActive(true);
  Frames(5);
  EXPECT_EQ(Playing(clip), 0);  // no music before there is a game
  Open();
  Frames(100);
  EXPECT_EQ(Playing(clip), 1);

  music.PlayMusic(&next, true);
  Frames(15);
  EXPECT_NEAR(Volume(clip), 0.6f, 0.03f);
  EXPECT_NEAR(Volume(next), 0.2f, 0.03f);
  music.PlayMusic(&last, true);  // the louder one makes room for it
  Frames(2);
  EXPECT_EQ(Playing(clip), 0);
  EXPECT_NEAR(Volume(last), 0.6f, 0.05f);
  Frames(60);
  EXPECT_EQ(Playing(next), 0);
  EXPECT_FLOAT_EQ(Volume(last), 0.8f);

  music.FadeOut();
  Frames(62);
  EXPECT_EQ(Playing(last), 0);
}

// A calm and a lively version of one piece. The casino turns it down while something covers the game.
TEST_F(GameSoundsTest, GoesAlongWithTheGame) {
  Open();
  SceneObject& object = stage.AddChild("Music", false);
  auto& music = object.Add<MultiLevelMusicController>();
  music.allPossibleClipsToLoad = {&clip, &next};
  music.levels = {{1, &clip}, {2, &next}};
  music.crossFadeDuration = 0.4f;
  music.maxMusicVolume = 0.5f;
  object.SetActive(true);
  EXPECT_TRUE(Foundation::GameMusicVolume::IsClaimed());
  music.SetMusicLevel(1);
  Frames(20);
  EXPECT_FLOAT_EQ(Volume(clip), 0.5f);
  music.SetMusicLevel(2);
  const int first = GameLayerAudio::Grouping().GetPlaybackInstances(clip.SoundId()).front();
  const int second = GameLayerAudio::Grouping().GetPlaybackInstances(next.SoundId()).front();
  EXPECT_NEAR(GameLayerAudio::Grouping().GetPlaybackTime(clip.SoundId(), first),
              GameLayerAudio::Grouping().GetPlaybackTime(next.SoundId(), second), 0.05f);
  Foundation::GameMusicVolume::SetShare(0.5f);
  Frames(60);
  EXPECT_EQ(Playing(clip), 0);
  EXPECT_FLOAT_EQ(Volume(next), 0.5f);
  music.softerDuringSpins = true;
  Frames(60);
  EXPECT_FLOAT_EQ(Volume(next), 0.25f);

  music.SetMusicLevel(1);
  Frames(5);
  object.SetActive(false);  // in the middle of the fade
  Frames(2);
  EXPECT_EQ(Playing(next), 0);
  object.SetActive(true);
  Frames(5);
  music.SetMusicLevel(2);
  Frames(60);
  EXPECT_EQ(Playing(clip) * 10 + Playing(next), 1) << "never two at once";
  Foundation::GameMusicVolume::SetShare(1);

  auto& end = Step<MusicTerminator>();
  end.musicToTerminate = &next;
  end.fadeOutDuration = 1;
  end.PerformDelayAction(Done());
  EXPECT_EQ(done, 1);
  Frames(30);
  EXPECT_EQ(Playing(next), 1);
  Frames(35);
  EXPECT_EQ(Playing(next), 0);
}

TEST_F(GameSoundsTest, EndsMusicThatHasJustBegun) {
  SceneObject& object = stage.AddChild("Music", false);
  auto& music = object.Add<MultiLevelMusicController>();
  music.allPossibleClipsToLoad = {&clip, &last};
  music.levels = {{1, &clip}, {2, &last, true}};
  music.crossFadeDuration = 0.5f;
  object.SetActive(true);
  Frames(3);
  music.SetMusicLevel(1);
  Frames(10);
  for (int time = 0; time < 2; ++time) {
    music.SetMusicLevel(2);
    EXPECT_EQ(Playing(last), 1) << "each time that it is asked for";
    Frames(70);
    EXPECT_EQ(Playing(clip) + Playing(last), 0);
    music.SetMusicLevel(0);
  }
}

// A scene that goes takes only its own sounds along.
TEST_F(GameSoundsTest, LeavesTheMusicOfOtherScenesAlone) {
  AudioHolder& music = Holder(clip);
  music.loop = true;
  music.Play();
  auto& end = Step<MusicTerminator>();
  end.musicToTerminate = &clip;
  auto& change = Step<DelayedCrossfadeAudio>();
  change.fadeFromAudioClip = &clip;
  end.Owner().SetActive(false);
  change.Owner().SetActive(false);
  Frames(3);
  EXPECT_TRUE(music.IsClipLoaded());
  EXPECT_EQ(Playing(clip), 1);
}

TEST_F(GameSoundsTest, PlaysForFlows) {
  AudioHolder& holder = Holder(clip);
  auto& play = Step<DelayedPlayAudio>();
  play.audioHolder = &holder;
  play.PerformDelayAction(Done());
  Frames(50);
  EXPECT_EQ(done, 0);
  Frames(15);
  EXPECT_EQ(done, 1) << "the sound is over";
  play.PerformDelayAction(Done());
  play.InterruptReset(false);
  Frames(2);
  EXPECT_EQ(Playing(clip), 0);
  play.waitForClipEnd = false;
  play.PerformDelayAction(Done());
  EXPECT_EQ(done, 2);
  EXPECT_EQ(Playing(clip), 1);

  auto& fade = Step<DelayedFadeAudio>();
  fade.audioHolder = &holder;
  fade.PerformDelayAction(Done());
  Frames(15);
  EXPECT_NEAR(Volume(clip), 0.5f, 0.05f);
  fade.InterruptReset(true);
  EXPECT_EQ(Volume(clip), 0);
  auto& stop = Step<DelayedStopAudio>();
  stop.audioHolder = &holder;
  stop.PerformDelayAction(Done());
  EXPECT_EQ(done, 4);

  auto& row = Step<DelayedIncrementalAudio>();
  row.audioHolders = {&Holder(next), &Holder(last)};
  for (int i = 0; i < 2; ++i) row.PerformDelayAction(Done());
  EXPECT_EQ(Playing(next) + Playing(last), 2) << "one after the other, and nobody waits";
  row.InterruptReset(false);
  Frames(2);
  EXPECT_EQ(Playing(next) + Playing(last), 0);
  EXPECT_EQ(done, 6);

  for (AudioHolder* each : {&holder, &Holder(next)}) {
    play.audioHolder = each;
    play.PerformDelayAction({});
    Frames(33);
  }
  EXPECT_EQ(Playing(clip) * 10 + Playing(next), 1) << "the end of one sound isn't that of the next";
}

TEST_F(GameSoundsTest, LoadsWhatItPlays) {
  auto& holder = stage.AddChild("Sound").Add<AudioHolder>();
  holder.clip = &clip;
  auto& play = Step<DelayedPlayAudio>();
  play.audioHolder = &holder;
  play.PerformDelayAction(Done());
  play.Cleanup();
  Frames(3);
  EXPECT_EQ(Playing(clip) * 10 + done, 1) << "cleaned up before it was heard";
  play.PerformDelayAction(Done());
  Frames(5);
  play.Cleanup();
  Frames(3);
  EXPECT_EQ(Playing(clip) * 10 + done, 2);
  EXPECT_FALSE(holder.IsClipLoaded());

  holder.loop = true;
  play.PerformDelayAction(Done());
  play.InterruptReset(false);
  Frames(3);
  EXPECT_EQ(Playing(clip) * 10 + done, 12) << "music plays also when its flow is cut short";
  play.Cleanup();
  Frames(3);
  EXPECT_FALSE(holder.IsClipLoaded());
}

TEST_F(GameSoundsTest, PlaysForOlderFlows) {
  Open();
  auto& sound = Step<DelayedAudio>(false);
  sound.audioClip = &clip;
  sound.Owner().SetActive(true);
  sound.PerformDelayAction(Done());
  Frames(45);
  EXPECT_EQ(Playing(clip), 1);
  Frames(20);
  EXPECT_EQ(Playing(clip) * 10 + done, 1);

  sound.loop = true;
  for (int i = 0; i < 2; ++i) sound.PerformDelayAction(Done());
  EXPECT_EQ(Playing(clip) * 10 + std::exchange(done, 1), 13) << "nobody waits for a sound without end";
  sound.Cleanup();
  Frames(2);
  sound.loop = false;
  sound.PerformDelayAction(Done());
  Frames(2);
  sound.Cleanup();
  EXPECT_EQ(std::exchange(done, 1), 2) << "nobody waits for a sound that is silenced";

  auto& row = Step<DelayedSequentialAudio>(false);
  row.audioClips = {&next, &last};
  row.Owner().SetActive(true);
  row.PerformDelayAction(Done());
  Frames(30);
  EXPECT_EQ(Playing(next) * 10 + Playing(last), 10);
  Frames(60);
  EXPECT_EQ(Playing(next) * 10 + Playing(last), 1);
  Frames(40);
  EXPECT_EQ(done, 2);

  auto& once = Step<DelayedOneShotAudio>(false);
  once.audioClip = &clip;
  once.Owner().SetActive(true);
  once.PerformDelayAction(Done());
  Frames(3);
  EXPECT_EQ(Playing(clip) * 10 + done, 13) << "it ends as soon as it is heard";

  auto& change = Step<DelayedCrossfadeAudio>(false);
  change.fadeFromAudioClip = &clip;
  change.fadeToAudioClip = &next;
  change.Owner().SetActive(true);
  Frames(3);
  change.PerformDelayAction(Done());
  Frames(33);
  EXPECT_EQ(Playing(clip) * 10 + done, 4);
  EXPECT_EQ(Volume(next), 1);
}

TEST_F(GameSoundsTest, ChoosesTheSoundOfTheHighestWin) {
  Open();
  SceneObject& object = stage.AddChild("Wins", false);
  auto& wins = object.Add<WinsForwarder>();
  auto& sounds = object.Add<LegacySymbolSoundController>();
  sounds.winsForwarder = &wins;
  sounds.symbolAudioEntries.resize(3);
  sounds.symbolAudioEntries[0].winName = "Cherry";
  sounds.symbolAudioEntries[0].symbolAudioClip = &clip;
  sounds.symbolAudioEntries[1].winName = "Seven";
  sounds.symbolAudioEntries[1].symbolAudioClip = &next;
  sounds.symbolAudioEntries[2].winName = "Scatter";
  sounds.symbolAudioEntries[2].symbolAudioClip = &last;
  sounds.symbolAudioEntries[2].prioritySound = true;
  object.SetActive(true);
  Frames(3);
  const auto heard = [&](const std::vector<std::string>& names) {
    WinList list;
    for (const std::string& name : names) {
      list.push_back(MakeCounted<IWinData>());
      list.back()->WinName = name;
      list.back()->AwardValue = name == "3 Sevens" ? 500 : 200;
    }
    wins.ForwardWins(list);
    sounds.AllDataForwarded("");
    sounds.PerformDelayAction({});
    const std::string playing = fmt::format("{}{}{}", Playing(clip), Playing(next), Playing(last));
    sounds.InterruptReset(false);
    Frames(2);
    return playing;
  };
  EXPECT_EQ(heard({"3 Cherrys", "3 Sevens"}), "010");
  EXPECT_EQ(heard({"3 Sevens", "3 Scatters"}), "001") << "a scatter comes first";
  EXPECT_EQ(heard({"3 Bells"}), "000");
}

TEST_F(GameSoundsTest, HoldsItsBreathForFlows) {
  AudioHolder& sound = Holder(clip);
  const auto stepFor = [&]<class T>(T& step) -> T& {
    step.audioHolder = &sound;
    return step;
  };
  sound.Play();
  Frames(30);
  stepFor(Step<DelayedPauseContinuousAudio>()).InterruptReset(false);
  Frames(60);
  stepFor(Step<DelayedPlayContinuousAudio>()).PerformDelayAction(Done());
  stepFor(Step<DelayedWaitForAudioHolder>()).PerformDelayAction(Done());
  auto& volume = stepFor(Step<DelayedSetVolume>());
  volume.volume = 0.25f;
  volume.PerformDelayAction(Done());
  EXPECT_EQ(done, 2);
  Frames(20);
  EXPECT_EQ(Playing(clip) * 10 + done, 12) << "the other half of it";
  EXPECT_FLOAT_EQ(Volume(clip), 0.25f);
  Frames(20);
  EXPECT_EQ(Playing(clip) * 10 + done, 3);

  auto& half = stepFor(Step<DelayedWaitForAudioTime>());
  half.percentPlayedTime = 0.5f;
  half.PerformDelayAction(Done());
  Frames(25);
  EXPECT_EQ(done, 3);
  Frames(10);
  EXPECT_EQ(done, 4) << "whether it is heard or not";
}

TEST_F(GameSoundsTest, FetchesSoundsForFlows) {
  auto& sound = stage.AddChild("Sound").Add<AudioHolder>();
  sound.clip = &clip;
  auto& wait = Step<DelayedWaitForAudioLoaded>();
  auto& load = Step<DelayedLoadAudio>();
  auto& unload = Step<DelayedUnloadAudio>();
  for (AudioHolderStep* step : std::initializer_list<AudioHolderStep*>{&wait, &load, &unload})
    step->audioHolder = &sound;
  wait.PerformDelayAction(Done());
  Frames(5);
  load.PerformDelayAction(Done());
  EXPECT_EQ(done, 0);
  Frames(5);
  EXPECT_EQ(done, 2);
  unload.waitForUnloadToInterrupt = true;
  unload.PerformDelayAction(Done());
  Frames(5);
  EXPECT_EQ(done, 3);
  EXPECT_FALSE(sound.IsClipLoaded());

  // Older flows do without a holder.
  auto& fetch = Step<DelayedLoadAudioClips>();
  auto& play = Step<DelayedPlayAudioClip>();
  play.clip = &next;
  play.PerformDelayAction(Done());
  EXPECT_EQ(Playing(next) * 10 + done, 4) << "nobody has fetched it";
  fetch.clipsToLoad = {&next, {}};
  fetch.PerformDelayAction(Done());
  Frames(5);
  EXPECT_EQ(done, 5);
  play.fadeInSettings = {.fade = true, .startVol = 0, .endVol = 0.8f, .fadeDuration = 0.5f};
  play.PerformDelayAction(Done());
  Frames(15);
  EXPECT_NEAR(Volume(next), 0.4f, 0.05f);
  Frames(20);
  EXPECT_EQ(Playing(next) * 10 + done, 16);
  play.fadeOutSettings = {.fade = true, .startVol = 0.8f, .endVol = 0, .fadeDuration = 0.2f};
  play.Cleanup();
  Frames(15);
  EXPECT_EQ(Playing(next), 0);
  play.PerformDelayAction(Done());
  EXPECT_EQ(Playing(next), 1) << "music that has faded out may be heard again";
  play.Cleanup();
  EXPECT_EQ(done, 7) << "nobody waits for a fade that was cut short";
  fetch.Cleanup();
  Frames(15);
  EXPECT_EQ(Playing(next), 0);
  EXPECT_FALSE(Foundation::AudioGrouping::IsClipLoaded(next.SoundId()));

  // The one who should have loaded it has not.
  auto& once = Step<DelayedOneShotAudio>();
  once.loadOnEnable = false;
  once.audioClip = &last;
  once.PerformDelayAction(Done());
  Frames(5);
  EXPECT_EQ(Playing(last) * 10 + done, 18);

  Holder(clip);
  sound.Load(true);
  Frames(5);
  unload.PerformDelayAction(Done());
  EXPECT_EQ(done, 9) << "another one still needs the sound";
  once.audioClip = &clip;
  once.Owner().SetActive(false);
  once.PerformDelayAction(Done());
  EXPECT_EQ(Playing(clip) * 10 + done, 20) << "and plays it also where it is switched off";
}

TEST_F(GameSoundsTest, FadesTheThemeOfAScene) {
  auto& theme = stage.AddChild("Theme").Add<ThemeMusicController>();
  theme.clip = &clip;
  theme.PerformDelayAction(Done());
  Frames(3);
  theme.OnShowScene();
  auto& fade = Step<ThemeMusicFadeDelay>();
  fade.musicController = &theme;
  fade.fadeLength = 1;
  fade.startVolume = -1;
  fade.PerformDelayAction(Done());
  Frames(30);
  EXPECT_NEAR(Volume(clip), 0.5f, 0.05f);
  Frames(35);
  EXPECT_EQ(Playing(clip) * 10 + done, 2) << "a silent theme ends";
}

TEST_F(GameSoundsTest, KnowsTheSoundOfAWinByItsNameAndType) {
  Open();
  auto& wins = stage.Add<WinsForwarder>();
  SceneObject& object = stage.AddChild("Wins", false);
  auto& step = object.Add<DelayedWinAudio>();
  step.winsForwarder = &wins;
  step.winAudioEntries = {{"Bonus", &clip, WinType::ScatterWin}, {"Seven", &next, WinType::LineWin}};
  object.SetActive(true);
  Frames(3);
  const auto heard = [&](const std::vector<std::pair<const char*, WinType>>& won) {
    WinList list;
    for (const auto& [name, type] : won) {
      list.push_back(MakeCounted<IWinData>());
      list.back()->WinName = name;
      list.back()->WinType = type;
    }
    wins.ForwardWins(list);
    Frames(3);
    step.PerformDelayAction(Done());
    Frames(3);
    const std::string playing = fmt::format("{}{}", Playing(clip), Playing(next));
    step.InterruptReset(false);
    step.Cleanup();
    Frames(3);
    return playing;
  };
  EXPECT_EQ(heard({{"Seven", WinType::LineWin}, {"Bonus", WinType::ScatterWin}}), "01") << "the last entry counts";
  EXPECT_EQ(heard({{"Bonus", WinType::ScatterWin}}), "10");
  EXPECT_EQ(heard({{"Bonus", WinType::LineWin}}), "00");
}

// The next scene goes on with it.
TEST_F(GameSoundsTest, LeavesASoundToOthers) {
  for (const bool whenPassedOver : {false, true}) {
    AudioHolder& sound = Holder(clip);
    sound.Play();
    auto& step = Step<DelayedClearAudioReferences>();
    step.audioHolder = &sound;
    step.performInInterupt = whenPassedOver;
    if (whenPassedOver) {
      step.InterruptReset(false);
    } else {
      step.PerformDelayAction(Done());
      EXPECT_EQ(done, 1);
    }
    sound.Owner().Destroy();
    Frames(5);
    EXPECT_EQ(Playing(clip), 1);
    Frames(70);
  }
}

}  // namespace Games::Shared
