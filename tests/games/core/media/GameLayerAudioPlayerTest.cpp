#include "TestSounds.h"
#include "games/core/flow/PlayedGame.h"
#include "games/core/media/GameLayerAudioPlayer.h"
#include "games/core/media/music/BasicMusicController.h"

namespace Games::Shared {

namespace {

class GameSoundsTest : public PlayedGame {
 protected:
  static int Playing(const AudioClip& clip) {
    return static_cast<int>(GameLayerAudio::Grouping().GetPlaybackInstances(clip.SoundId()).size());
  }

  const std::string file = SoundFileOf(1);
  AudioClip clip{file}, next{file}, last{file};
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

  const auto volume = [](const AudioClip& of) {
    const auto playbacks = GameLayerAudio::Grouping().GetPlaybackInstances(of.SoundId());
    return playbacks.empty() ? 0 : GameLayerAudio::Grouping().GetPlaybackVolume(of.SoundId(), playbacks.front());
  };
  music.PlayMusic(&next, true);
  Frames(15);
  EXPECT_NEAR(volume(clip), 0.6f, 0.03f);
  EXPECT_NEAR(volume(next), 0.2f, 0.03f);
  music.PlayMusic(&last, true);  // the louder one makes room for it
  Frames(2);
  EXPECT_EQ(Playing(clip), 0);
  EXPECT_NEAR(volume(last), 0.6f, 0.05f);
  Frames(60);
  EXPECT_EQ(Playing(next), 0);
  EXPECT_FLOAT_EQ(volume(last), 0.8f);

  music.FadeOut();
  Frames(62);
  EXPECT_EQ(Playing(last), 0);
}

}  // namespace Games::Shared
