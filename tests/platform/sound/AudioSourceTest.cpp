#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "TemporaryFolder.h"
#include "TestSounds.h"
#include "platform/Files.h"
#include "platform/Log.h"
#include "platform/Time.h"
#include "platform/device/Device.h"
#include "platform/sound/AudioOutput.h"
#include "platform/sound/AudioSource.h"

using Platform::AudioOutput;
using Platform::AudioSource;
using Platform::Sound;

// Sounds on a device without a sound card.
class AudioSourceTest : public testing::Test {
 protected:
  void Frames(int count, double seconds = 1 / 60.0) {
    loudest = 0;
    for (int i = 0; i < count; ++i) {
      Platform::Time::Advance(seconds);
      Platform::RunPosted();
      for (const int sample : AudioOutput::Unheard()) {
        loudest = std::max(loudest, std::abs(sample));
      }
    }
  }
  void Load(Sound& sound) {
    sound.LoadData();
    EXPECT_EQ(sound.DataState(), Sound::State::Loading);
    while (sound.DataState() == Sound::State::Loading) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      Frames(1);
    }
  }

  std::string log;
  const Platform::Log::Listener listener{Platform::Log::Written,
                                         [this](Platform::LogLevel, const std::string& text) { log += text; }};
  int loudest = 0;  // in the last frames
  const std::string file = SoundFileOf(1);
  Sound sound{file};
  AudioSource source;
};

// The first loudspeakers break off at once, and others are plugged in later.
TEST_F(AudioSourceTest, GoesOnWithOtherLoudspeakers) {
  const TemporaryFolder folder;
  const std::string heard = folder.path / "heard";
  setenv("SDL_AUDIODRIVER", "disk", 1);
  setenv("SDL_DISKAUDIOFILE", "/dev/full", 1);
  Platform::Device::hasWindow = true;
  Load(sound);
  source.SetSound(&sound);
  source.SetLoops(true);
  source.Play();
  const auto wait = [&](const auto& until) {
    for (int i = 0; i < 5000 && !until(); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      Frames(1, 0.001);
    }
    return until();
  };
  ASSERT_TRUE(wait([] { return !AudioOutput::Unheard().empty(); }));
  Frames(10);
  EXPECT_GT(loudest, 9000) << "it goes on unheard";

  setenv("SDL_DISKAUDIOFILE", heard.c_str(), 1);
  Frames(200);
  EXPECT_TRUE(AudioOutput::Unheard().empty());
  EXPECT_TRUE(wait([&] { return Platform::ReadFile(heard).find_first_not_of('\0') != std::string::npos; }));
  EXPECT_TRUE(source.IsPlaying());
}

TEST_F(AudioSourceTest, PlaysToTheEndAndSaysWhere) {
  EXPECT_FLOAT_EQ(sound.Length(), 1);
  source.SetSound(&sound);
  source.Play();
  EXPECT_FALSE(source.IsPlaying());  // not loaded

  Load(sound);
  source.SetSound(&sound);
  source.Play();
  EXPECT_TRUE(source.IsPlaying());
  Frames(30);
  EXPECT_NEAR(source.Time(), 0.5, 0.001);
  EXPECT_NEAR(loudest, 10000, 500);
  source.Pause();
  EXPECT_FALSE(source.IsPlaying());
  Frames(60);
  EXPECT_NEAR(source.Time(), 0.5, 0.001);
  source.Resume();
  EXPECT_TRUE(source.IsPlaying());
  sound.UnloadData();  // what plays, plays on
  Frames(29);
  EXPECT_TRUE(source.IsPlaying());
  EXPECT_GT(loudest, 9000);
  Frames(2);
  EXPECT_FALSE(source.IsPlaying());
  source.Resume();  // too late
  EXPECT_FALSE(source.IsPlaying());
  Frames(10);
  EXPECT_LE(loudest, 1);
}

TEST_F(AudioSourceTest, LoopsSeeksAndPlaysFaster) {
  Load(sound);
  source.SetSound(&sound);
  source.SetTime(0.25f);
  source.Play();
  source.SetLoops(true);
  EXPECT_NEAR(source.Time(), 0.25, 0.001);
  Frames(60);
  EXPECT_NEAR(source.Time(), 0.25, 0.001);
  source.SetPitch(2);
  Frames(15);
  EXPECT_NEAR(source.Time(), 0.75, 0.001);
  source.SetLoops(false);
  source.SetTime(source.Time() + 99);
  Frames(1);
  EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioSourceTest, VolumesMultiplyAndNothingClicks) {
  Load(sound);
  std::vector<std::unique_ptr<AudioSource>> sources;
  for (int i = 0; i < 300; ++i) {
    sources.push_back(std::make_unique<AudioSource>());
    sources.back()->SetSound(&sound);
    sources.back()->SetVolume(0.5f / 300);
    sources.back()->Play();
    EXPECT_TRUE(sources.back()->IsPlaying());
  }
  Frames(10);
  EXPECT_NEAR(loudest, 5000, 300);
  AudioOutput::SetVolume(0.5f);
  Frames(1);
  Frames(10);
  EXPECT_NEAR(loudest, 2500, 200);

  // The hum itself moves by a tenth of its height from sample to sample.
  int last = 0, jump = 0;
  const auto listen = [&] {
    Frames(1);
    for (size_t i = 0; i < AudioOutput::Unheard().size(); i += 2) {
      jump = std::max(jump, std::abs(AudioOutput::Unheard()[i] - std::exchange(last, AudioOutput::Unheard()[i])));
    }
  };
  listen();
  jump = 0;
  AudioOutput::SetVolume(1);
  for (int i = 0; i < 3; ++i) listen();
  sources.clear();
  for (int i = 0; i < 10; ++i) listen();
  EXPECT_LT(jump, 600);
  EXPECT_LE(std::abs(last), 1);
}

// The device has slept. All that nobody heard meanwhile would not even fit into its memory.
TEST_F(AudioSourceTest, GoesOnAtOnceAfterANight) {
  Frames(1);
  Frames(1, 30 * 60 * 60);
  EXPECT_LT(AudioOutput::Unheard().size(), 1'000'000u);
}

TEST_F(AudioSourceTest, DamagedFilesFailInOneOfTwoPlaces) {
  EXPECT_THROW(Sound("no sound"), std::exception);
  EXPECT_THROW(Sound(std::string_view(file).substr(0, 20)), std::exception);
  Sound cut(std::string_view(file).substr(0, 44));
  Load(cut);
  EXPECT_EQ(cut.DataState(), Sound::State::Failed);
  EXPECT_NE(log, "");
}
