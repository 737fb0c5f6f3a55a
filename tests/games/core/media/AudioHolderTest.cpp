#include "TestSounds.h"
#include "WorldTest.h"
#include "games/core/media/AudioHolder.h"

namespace Games::Shared {

namespace {

// A holder of a sound that lasts a second.
class AudioHolderTest : public WorldTest {
 protected:
  AudioHolder& AddTo(SceneObject& owner) {
    owner.SetActive(false);
    auto& added = owner.Add<AudioHolder>();
    added.clip = &*clip;
    added.loadOnEnable = true;
    owner.SetActive(true);
    Frames(2);
    return added;
  }
  AudioHolder::Callback Say(const std::string& what) {
    return {&writer, [this, what](AudioHolder&) { diary += what + " "; }};
  }
  std::string Diary() { return std::exchange(diary, ""); }
  float Volume() const { return GameLayerAudio::Grouping().GetPlaybackVolume(holder.clipId, holder.playbackInstance); }

  const std::string file = SoundFileOf(1);
  const Owned<AudioClip> clip = Make<AudioClip>(file);
  SceneObject& object = stage.AddChild("Sound");
  AudioHolder& holder = AddTo(object);
  Object writer;
  std::string diary;
};

}  // namespace

TEST_F(AudioHolderTest, TellsOnceWhenItsSoundIsOver) {
  holder.Play(Say("first"));
  holder.Play(Say("second"));  // the sound goes on, and only the second hears of it
  Frames(50);
  EXPECT_EQ(Diary(), "");
  Frames(15);
  EXPECT_EQ(Diary(), "second ");

  holder.Play(0.3f, Say("stopped"));
  EXPECT_FLOAT_EQ(Volume(), 0.3f);
  holder.StartFade(0, 1, Say("faded"));
  holder.Stop(true);
  EXPECT_EQ(Diary(), "stopped faded ");
  holder.Play(Say("dropped"));
  holder.Stop(false);
  Frames(70);
  EXPECT_EQ(Diary(), "");

  object.SetActive(false);
  holder.Play(Say("silent"));
  EXPECT_EQ(Diary(), "silent ");
}

TEST_F(AudioHolderTest, FadesForAsLongAsThereIsWayToGo) {
  holder.loop = true;
  holder.Play();
  holder.SetPlaybackVolume(0.5f);
  holder.StartDynamicFade(1, 0, 2, Say("faded"));
  Frames(30);
  EXPECT_NEAR(Volume(), 0.25f, 0.02f);
  EXPECT_EQ(Diary(), "");
  Frames(32);
  EXPECT_EQ(Diary(), "faded ");
  EXPECT_EQ(Volume(), 0);
  holder.StartFade(0.7f, 0, Say("at once"));
  EXPECT_EQ(Diary(), "at once ");
  EXPECT_FLOAT_EQ(Volume(), 0.7f);
}

TEST_F(AudioHolderTest, LeavesTheSoundToOthersWhoNeedIt) {
  SceneObject& other = stage.AddChild("Other");
  AudioHolder& second = AddTo(other);
  object.SetActive(false);
  Frames(3);
  EXPECT_TRUE(second.IsClipLoaded());
  second.Unload();
  Frames(3);
  EXPECT_FALSE(second.IsClipLoaded());
  second.Load(false);
  second.Load(true, Say("loaded"));
  EXPECT_EQ(Diary(), "");
  Frames(3);
  EXPECT_EQ(Diary(), "loaded ");
}

TEST_F(AudioHolderTest, PlaysAgainWhileAnotherOnePlaysTheSame) {
  AudioHolder& second = AddTo(stage.AddChild("Other"));
  holder.Play();
  Frames(70);
  second.Play();
  holder.Play();
  EXPECT_TRUE(holder.isPlaying);
  EXPECT_EQ(GameLayerAudio::Grouping().GetPlaybackInstances(clip->SoundId()).size(), 2U);
}

TEST_F(AudioHolderTest, TakesOverWhatAnotherSceneHasStarted) {
  holder.loop = true;
  holder.Play();
  AudioHolder& next = AddTo(stage.AddChild("Next"));
  next.crossScene = true;
  next.Stop(true);
  Frames(2);
  EXPECT_FALSE(GameLayerAudio::Grouping().IsClipPlaying(clip->SoundId()));
}

TEST_F(AudioHolderTest, LeavesItsSoundToTheNextScene) {
  holder.loop = holder.crossScene = true;
  holder.Play();
  holder.ClearClipReferences();
  object.SetActive(false);
  Frames(2);
  EXPECT_TRUE(GameLayerAudio::Grouping().IsClipPlaying(clip->SoundId()));
}

TEST_F(AudioHolderTest, GoesOnAfterALongPause) {
  holder.Play();
  Frames(30);
  holder.Pause();
  Frames(60);
  holder.Continue();
  EXPECT_EQ(GameLayerAudio::Grouping().GetPlaybackInstances(clip->SoundId()).size(), 1U);
  Frames(25);
  EXPECT_TRUE(GameLayerAudio::Grouping().IsClipPlaying(clip->SoundId()));
  Frames(10);
  EXPECT_FALSE(GameLayerAudio::Grouping().IsClipPlaying(clip->SoundId())) << "only the second half was left";
}

}  // namespace Games::Shared
