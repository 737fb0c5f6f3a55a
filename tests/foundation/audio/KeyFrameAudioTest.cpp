/*
 * Plays animation clips whose events start and stop sounds, and counts the playbacks that result.
 * A bundle holds the sounds and the clips; ClipPlayer fires the events by name, KeyFrameAudio
 * answers them, and the playbacks run in AudioManager's default grouping, where the tests count
 * them by the id of the sound.
 */
#include "TestSounds.h"
#include "WorldTest.h"
#include "foundation/audio/AudioManager.h"
#include "foundation/audio/KeyFrameAudio.h"

using Foundation::AudioManager;
using Vorq::Casino::Extras::Audio::KeyFrameAudio;

class KeyFrameAudioTest : public WorldTest {
 protected:
  KeyFrameAudioTest() {
    view.Load(R"({ "components": [
        { "Engine.ClipPlayer": { "clips": ["Show", "Hide"] } },
        { "Vorq.Casino.Extras.Audio.KeyFrameAudio": { "AudioClips": ["whoosh", "music"] } } ] })",
              &bundle);
  }
  void Play(const char* clip) { view.Get<ClipPlayer>()->Play(clip); }
  size_t Playing(const char* name) const {
    const int id = bundle.Get<AudioClip>(name)->SoundId();
    return AudioManager::GetGrouping().GetPlaybackInstances(id).size();
  }

  const std::string sound = SoundFileOf(1);
  // Has to be there before the constructor's body loads the view from it. The events come at 0 and
  // 0.1 seconds, so ten frames are enough to reach both.
  const Bundle bundle{
      "sounds",
      {{"whoosh.ogg", sound},
       {"music.ogg", sound},
       {"Show.clip.json", R"({ "events": [ [0, "KFA_PlaySound", "whoosh"], [0.1, "KFA_PlayLoopSound", "music"] ] })"},
       {"Hide.clip.json", R"({ "events": [ [0, "KFA_StopSound", "whoosh"], [0.1, "KFA_StopSound", "music"] ] })"}}};
  SceneObject& view = stage.AddChild("View");
};

TEST_F(KeyFrameAudioTest, ClipsPlayAndStopSounds) {
  Play("Show");
  Frames(10);
  EXPECT_EQ(Playing("whoosh"), 1);
  EXPECT_EQ(Playing("music"), 1);
  // Long enough for the whoosh to end by itself, while the loop goes on.
  Frames(70);
  EXPECT_EQ(Playing("whoosh"), 0);
  EXPECT_EQ(Playing("music"), 1);
  // A second loop joins the first, and one stop event must end both.
  Play("Show");
  Frames(10);
  EXPECT_EQ(Playing("music"), 2);
  Play("Hide");
  Frames(12);
  EXPECT_EQ(Playing("whoosh") + Playing("music"), 0);
}

TEST_F(KeyFrameAudioTest, ASoundPlaysWhenItHasBeenLoaded) {
  auto& audio = *view.Get<KeyFrameAudio>();
  const Ref<AudioClip> whoosh = bundle.Get<AudioClip>("whoosh"), music = bundle.Get<AudioClip>("music");
  audio.KFA_PlaySound(whoosh);
  // Asked for twice before it is loaded, the sound still plays once. The stop below likewise
  // cancels the loop that is waiting.
  audio.KFA_PlaySound(whoosh);
  audio.KFA_PlayLoopSound(music);
  audio.KFA_StopSound(music);
  EXPECT_EQ(Playing("whoosh"), 0);
  Frames(3);
  EXPECT_EQ(Playing("whoosh"), 1);
  EXPECT_EQ(Playing("music"), 0);

  // Switching the object off ends its sounds and gives back its clips, so the data can go.
  view.SetActive(false);
  Frames(3);
  EXPECT_EQ(Playing("whoosh"), 0);
  EXPECT_EQ(whoosh->DataState(), AudioClip::State::Unloaded);
}

// The shared clip's event names the whoosh of its own bundle, but the component lists the game's
// sound of that name, and this one is played instead.
TEST_F(KeyFrameAudioTest, AGameMayHaveASoundOfItsOwnForASharedClip) {
  const Bundle game("game", {{"whoosh.ogg", sound}});
  stage.AddChild("Game").Load(R"({ "components": [
      { "Engine.ClipPlayer": { "defaultClip": "sounds/Show", "clips": ["sounds/Show"], "playOnEnable": true } },
      { "Vorq.Casino.Extras.Audio.KeyFrameAudio": { "AudioClips": ["whoosh", "sounds/music"] } } ] })",
                              &game);
  Frames(10);
  const int own = game.Get<AudioClip>("whoosh")->SoundId();
  EXPECT_EQ(AudioManager::GetGrouping().GetPlaybackInstances(own).size(), 1u);
  EXPECT_EQ(Playing("whoosh"), 0);
}
