/*
 * Plays skeleton animations whose events start and stop sounds, and checks what can be heard after
 * a number of frames. The animated component plays and reports completion, while the audio
 * component turns event names into clips. Both sit on the stage with the skeleton.
 */
#include "TestSounds.h"
#include "WorldTest.h"
#include "foundation/views/SpineAnimatedComponent.h"
#include "foundation/views/SpineAudioComponent.h"

namespace Foundation {
namespace {

// A pet that barks when it jumps and hums while it walks.
class SpineComponentsTest : public WorldTest {
 protected:
  // The starting animation, Jump, runs from the loading on, without any call of Play.
  SpineComponentsTest() {
    stage.Load(R"({ "components": [
        { "Engine.Skeleton": { "animations": ["Jump", "Walk"], "startingAnimation": "Jump" } },
        { "Foundation.SpineAnimatedComponent": {} },
        { "Foundation.SpineAudioComponent": { "SpineAudioClips": [
            { "Event": "Bark", "AudioClip": "bark" }, { "Event": "Hum", "AudioClip": "hum", "Loop": true },
            { "Event": "Quiet", "AudioClip": "bark", "Stop": true } ] } } ] })",
               &bundle);
    pet = stage.Get<SpineAnimatedComponent>();
    skeleton = stage.Get<Skeleton>();
    pet->CompleteEvent.Add({&writer, [this](TrackEntry&) { ++completed; }});
  }
  void Play(const char* animation) { pet->Play(skeleton->FindAnimation(animation), false); }
  std::string Playing() const {
    std::string names;
    for (const char* name : {"bark", "hum"}) {
      if (AudioManager::GetGrouping().IsClipPlaying(bundle.Get<AudioClip>(name)->SoundId())) names += name;
    }
    return names;
  }

  const std::string sound = SoundFileOf(0.5f);
  // The sound must be made before the bundle that takes it in. "Unheard" has no clip in the
  // component and must pass without effect.
  const Bundle bundle{"pet",
                      {{"bark.ogg", sound},
                       {"hum.ogg", sound},
                       {"Jump.clip.json", R"({ "events": [ [0, "Bark"], [0.1, "Unheard"], [0.3, "Quiet"] ] })"},
                       {"Walk.clip.json", R"({ "length": 2, "events": [ [0, "Hum"] ] })"}}};
  Object writer;
  int completed = 0;
  Ref<SpineAnimatedComponent> pet;
  Ref<Skeleton> skeleton;
};

}  // namespace

TEST_F(SpineComponentsTest, SpeaksOnlyOfWhatItWasToldToPlay) {
  Frames(60);
  // Jump has run, but as the starting animation, so its end is not reported.
  EXPECT_EQ(completed, 0);
  Play("Jump");
  Frames(60);
  EXPECT_EQ(completed, 1);
}

TEST_F(SpineComponentsTest, SoundsWithItsAnimations) {
  Frames(10);
  EXPECT_EQ(Playing(), "bark");
  Frames(15);
  // 25 frames are about 0.42 seconds. The bark lasts 0.5, so its silence comes from the event
  // Quiet at 0.3.
  EXPECT_EQ(Playing(), "");
  Play("Walk");
  Frames(100);
  // After 100 frames a sound of half a second is still heard because it loops.
  EXPECT_EQ(Playing(), "hum");
  pet->Stop();
  Frames(60);
  EXPECT_EQ(Playing(), "");
}

TEST_F(SpineComponentsTest, FadesItsSounds) {
  Play("Walk");
  Frames(10);
  SpineAudioComponent& audio = *stage.Get<SpineAudioComponent>();
  const int hum = bundle.Get<AudioClip>("hum")->SoundId();
  const auto volume = [&] {
    return AudioManager::GetGrouping().GetPlaybackVolume(hum,
                                                         AudioManager::GetGrouping().GetPlaybackInstances(hum).at(0));
  };
  audio.SetVolume(0.2f, 1);
  Frames(30);
  // Half of the second has passed, so the volume is halfway from 1 to 0.2.
  EXPECT_NEAR(volume(), 0.6f, 0.05f);
  Frames(40);
  EXPECT_EQ(volume(), 0.2f);
  // A duration of 0 takes effect without a frame.
  audio.SetVolume(0.5f, 0);
  EXPECT_EQ(volume(), 0.5f);
}

}  // namespace Foundation
