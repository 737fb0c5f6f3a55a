/*
 * Follows sounds through loading, playing, mixing and unloading, with two groupings that share one
 * clip. The listener writes each callback into a string, and the tests take that string after some
 * frames, because callbacks come with a later frame and not within the call that asked for them.
 * How loud things are is read from the samples the output has mixed but not yet played. A clip's
 * data stays as long as a grouping holds a reference or a playback still needs it.
 */
#include <fmt/format.h>

#include "TestSounds.h"
#include "WorldTest.h"
#include "foundation/audio/AudioManager.h"
#include "platform/Files.h"
#include "platform/sound/AudioOutput.h"

using namespace Foundation;

// Has no content, as only the type matters: it picks a grouping apart from the default one.
struct GameSounds {};

class SoundListener : public Object {
 public:
  void Loaded(int, bool loaded) { calls += loaded ? "loaded " : "failed "; }
  void Unloaded(int) { calls += "unloaded "; }
  void Finished(int, int playbackId) { calls += "finished " + std::to_string(playbackId) + " "; }
  // Empties the record, so that each check sees only what was called since the last one.
  std::string TakeCalls() { return std::exchange(calls, ""); }

  std::string calls;
};

class AudioManagerTest : public WorldTest {
 protected:
  // Loading ends some frames after the call, and until then PlayClip gives -1.
  int Load(AudioGrouping& grouping) {
    const int clipId = grouping.LoadAudioClip(&*clip);
    Frames(2);
    return clipId;
  }
  int Play(AudioGrouping& grouping, int clipId) {
    return grouping.PlayClip(clipId, {.playbackFinished = {&*listener, &SoundListener::Finished}});
  }
  int Loudness() {
    // Gives the fading parts time to end before the loudest sample is taken, rounded to whole
    // hundreds. One clip at full volume reads 100, two of them 200.
    Frames(12);  // what has stopped fades
    int loudness = 0;
    for (const int sample : Platform::AudioOutput::Unheard()) loudness = std::max(loudness, std::abs(sample));
    return (loudness + 50) / 100;
  }

  // Must stand before the clip, which is made from it; members are set up in the order they are
  // declared.
  const std::string file = SoundFileOf(1);
  Owned<AudioClip> clip = Make<AudioClip>(file);
  const Owned<SoundListener> listener = Make<SoundListener>();
  AudioGrouping& casino = AudioManager::GetGrouping();
  AudioGrouping& game = AudioManager::GetGrouping<GameSounds>();
};

TEST_F(AudioManagerTest, ClipsStayWhileSomebodyNeedsThem) {
  const Event<int, bool> loaded(&*listener, &SoundListener::Loaded);
  const Event<int> unloaded(&*listener, &SoundListener::Unloaded);
  const int clipId = casino.LoadAudioClip(&*clip, loaded);
  // The id belongs to the clip and not to the grouping, so both get the same one.
  EXPECT_EQ(game.LoadAudioClip(&*clip, loaded), clipId);
  EXPECT_EQ(casino.PlayClip(clipId), -1);
  EXPECT_EQ(listener->TakeCalls(), "");
  Frames(2);
  EXPECT_EQ(listener->TakeCalls(), "loaded loaded ");
  EXPECT_TRUE(casino.IsClipLoaded(clipId));

  casino.LoadAudioClip(&*clip, loaded);  // it is there already
  EXPECT_EQ(listener->TakeCalls(), "");
  Frames(2);
  EXPECT_EQ(listener->TakeCalls(), "loaded ");

  // The last reference goes while it plays.
  game.UnloadAudioClip(clipId, unloaded);
  game.UnloadAudioClip(clipId, unloaded);  // not its own
  // The casino has loaded the clip twice and still holds one reference after this. The next unload
  // takes that one, yet the data must outlast the playback: it runs for a second, is heard after
  // 30 frames and is over after 65.
  casino.UnloadAudioClip(clipId);
  const int playbackId = casino.PlayClip(clipId);
  casino.UnloadAudioClip(clipId);
  Frames(30);
  EXPECT_EQ(casino.PlayClip(clipId), -1);
  EXPECT_TRUE(casino.IsClipPlaying(clipId, playbackId));
  EXPECT_EQ(clip->DataState(), AudioClip::State::Loaded);
  EXPECT_EQ(listener->TakeCalls(), "");
  Frames(35);
  EXPECT_EQ(clip->DataState(), AudioClip::State::Unloaded);
  EXPECT_EQ(listener->TakeCalls(), "unloaded ");

  // Given back while it is being loaded, and asked for again while it goes.
  casino.LoadAudioClip(&*clip, loaded);
  // Loading isn't broken off. It ends and reports, and only then the data goes.
  casino.UnloadAudioClip(clipId, unloaded);
  Frames(2);
  EXPECT_EQ(listener->TakeCalls(), "loaded unloaded ");
  EXPECT_EQ(clip->DataState(), AudioClip::State::Unloaded);
  Load(casino);
  casino.UnloadAudioClip(clipId);
  // Asking again in the same frame keeps the clip. The one unload that follows must be enough to
  // free it, so no reference may be left over.
  Load(casino);
  casino.UnloadAudioClip(clipId);
  Frames(2);
  EXPECT_EQ(clip->DataState(), AudioClip::State::Unloaded);
}

TEST_F(AudioManagerTest, ClipsMayFailOrGo) {
  // The first 44 bytes alone are not enough to load a sound.
  const std::string nothing = file.substr(0, 44);
  const Owned<AudioClip> damaged = Make<AudioClip>(nothing);
  const int damagedId = casino.LoadAudioClip(&*damaged, {&*listener, &SoundListener::Loaded});
  Frames(2);
  EXPECT_EQ(listener->TakeCalls(), "failed ");
  EXPECT_EQ(casino.PlayClip(damagedId), -1);
  EXPECT_NE(TakeCaught(), "");

  const int clipId = Load(casino);
  Play(casino, clipId);
  // One playback runs and one is paused when the clip is destroyed, as both must come to an end.
  casino.PausePlayback(clipId, Play(casino, clipId));
  clip.reset();
  Frames(2);
  EXPECT_FALSE(casino.IsClipPlaying(clipId));
  EXPECT_FALSE(casino.IsClipLoaded(clipId));
  casino.UnloadAudioClip(clipId, {&*listener, &SoundListener::Unloaded});
  Frames(2);
  // The ends of the playbacks may be reported in the same string, so only this call is looked for.
  EXPECT_NE(listener->TakeCalls().find("unloaded"), std::string::npos);
}

TEST_F(AudioManagerTest, EveryPlaybackHasItsOwnEnd) {
  const int clipId = Load(casino);
  const int first = Play(casino, clipId), second = Play(casino, clipId), third = Play(casino, clipId);
  EXPECT_EQ(casino.GetPlaybackInstances(clipId), std::vector<int>({first, second, third}));
  // The loop keeps the third from ending by itself, so that StopAllPlayback still finds it at the
  // end.
  EXPECT_TRUE(casino.SetPlaybackLoop(clipId, third, true));
  Frames(30);
  casino.PausePlayback(clipId, second);
  // A stopped playback counts as playing until its end has been handled, and its callback waits
  // for that too.
  casino.StopPlayback(clipId, first);
  EXPECT_TRUE(casino.IsClipPlaying(clipId, first));
  EXPECT_EQ(listener->TakeCalls(), "");
  Frames(2);
  EXPECT_EQ(listener->TakeCalls(), fmt::format("finished {} ", first));
  EXPECT_FALSE(casino.IsClipPlaying(clipId, first));
  EXPECT_FALSE(casino.SetPlaybackVolume(clipId, first, 1));

  // Paused time doesn't count. The second has played for 30 frames, so after 25 more it still runs
  // and after 35 it is over.
  Frames(60);
  casino.ResumePlayback(clipId, second);
  Frames(25);
  EXPECT_EQ(listener->TakeCalls(), "");
  Frames(10);
  EXPECT_EQ(listener->TakeCalls(), fmt::format("finished {} ", second));

  EXPECT_EQ(Play(casino, clipId), first);  // what waited longest plays next
  casino.StopAllPlayback(clipId);
  Frames(2);
  // The third comes before the first, whose id was given out again for a newer playback.
  EXPECT_EQ(listener->TakeCalls(), fmt::format("finished {} finished {} ", third, first));
  EXPECT_FALSE(casino.IsClipPlaying(clipId));
}

TEST_F(AudioManagerTest, VolumesMultiply) {
  const int clipId = Load(casino);
  // Volume and pitch are brought into their ranges, here to 1 and 3. The loop keeps the sound
  // going through all the measurements below.
  const int playbackId = casino.PlayClip(clipId, {.volume = 2, .pitch = 9, .loop = true, .startTime = -1});
  EXPECT_EQ(casino.GetPlaybackVolume(clipId, playbackId), 1);
  EXPECT_EQ(casino.GetPlaybackPitch(clipId, playbackId), 3);
  EXPECT_EQ(Loudness(), 100);
  casino.SetAllPlaybackVolume(clipId, 0.5f);
  EXPECT_EQ(Loudness(), 50);
  casino.SetVolume(0.5f);
  EXPECT_EQ(Loudness(), 25);
  // The grouping remembers the 2 but mixes as if it were 1, so the playback's own 0.5 is what is
  // heard.
  casino.SetVolume(2);
  EXPECT_EQ(casino.GetVolume(), 2);
  EXPECT_EQ(Loudness(), 50);
  AudioManager::SetMasterVolume(0);
  EXPECT_EQ(Loudness(), 0);
  // Group and master volume are applied on top and leave the playback's own value as it was.
  EXPECT_EQ(casino.GetPlaybackVolume(clipId, playbackId), 0.5f);
}

// As when a game comes back and shows all its marks in one frame.
TEST_F(AudioManagerTest, SeveralThatBeginTogetherAreHeardAsOne) {
  const int clipId = Load(casino);
  // Without this rule seven equal sounds would add up to 700.
  for (int i = 0; i < 7; ++i) Play(casino, clipId);
  EXPECT_EQ(Loudness(), 100);
  casino.SetAllPlaybackVolume(clipId, 0.5f);
  EXPECT_EQ(Loudness(), 50) << "also while they fade";
  Frames(60);
  const std::string calls = listener->TakeCalls();
  // The letter occurs once in "finished", so counting it counts the calls.
  EXPECT_EQ(std::ranges::count(calls, 'f'), 7) << "each has its end";
}

TEST_F(AudioManagerTest, AGameTakesItsSoundsAlong) {
  const int clipId = Load(casino);
  game.LoadAudioClip(&*clip);
  game.LoadAudioClip(&*clip);
  Play(game, clipId);
  const int playbackId = Play(casino, clipId);
  // Sounds are only merged within a grouping, so these two add up.
  EXPECT_EQ(Loudness(), 200);
  // Gives back both references of the game at once and ends its playback without a callback. The
  // casino's reference keeps the clip.
  game.UnloadGroup();
  EXPECT_FALSE(game.IsClipPlaying(clipId));
  EXPECT_EQ(Loudness(), 100);
  EXPECT_TRUE(casino.IsClipPlaying(clipId, playbackId));
  EXPECT_EQ(listener->TakeCalls(), "");
  casino.UnloadGroup();
  Frames(2);
  EXPECT_EQ(clip->DataState(), AudioClip::State::Unloaded);
}

TEST_F(AudioManagerTest, EverySoundOfTheContentCanBeHeard) {
  int sounds = 0;
  // The path is relative, so the test has to run from the directory that holds the content.
  for (const auto& each : std::filesystem::recursive_directory_iterator("practice/content")) {
    if (each.path().extension() != ".ogg") continue;
    SCOPED_TRACE(each.path());
    const std::string bytes = Platform::ReadFile(each.path());
    const Bundle bundle("sounds", {{"sound.ogg", bytes}});
    const Ref<AudioClip> sound = bundle.Get<AudioClip>("sound");
    ASSERT_TRUE(sound);
    const int clipId = casino.LoadAudioClip(sound);
    Frames(2);
    const int playbackId = casino.PlayClip(clipId);
    // A sound of 12 seconds is passed in 1 + 2 = 3 frames of 3.99 seconds each. That ends 0.02
    // seconds before its end, which the three short frames then cross.
    const int parts = 1 + static_cast<int>(sound->Length() / 5);  // a longer time at once counts as sleep
    Frames(parts, (sound->Length() - 0.02f) / static_cast<float>(parts));
    EXPECT_TRUE(casino.IsClipPlaying(clipId, playbackId));
    Frames(3, 0.02f);
    EXPECT_FALSE(casino.IsClipPlaying(clipId, playbackId));
    ++sounds;
  }
  // An empty folder would otherwise pass without a single sound tried.
  EXPECT_GT(sounds, 0);
}
