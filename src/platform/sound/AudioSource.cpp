/*
 * Plays sounds on OpenAL sources, here called voices, which an AudioSource borrows from Play to
 * Stop. Stop silences the voice and puts it on the fading list, and a poller later moves it to the
 * free list for whoever plays next. Volume, pitch, looping and start time are also kept in the
 * object, so they can be set without a voice. The lists are shared and have no lock.
 */
#include "AudioSource.h"

#include <AL/al.h>

#include <algorithm>
#include <utility>
#include <vector>

#include "AudioOutput.h"
#include "SoundData.h"
#include "platform/MainThread.h"
#include "platform/Time.h"

namespace Platform {

// A sound that stops in the middle clicks. So it fades, for longer than the output needs to hear of it, while its
// source is free for the next one.
struct FadingVoice {
  unsigned voice;
  // OpenAL refuses to delete a buffer that a source still holds, so the data must outlive the
  // fading.
  std::shared_ptr<const void> data;
  double end;
};
static constexpr double fadeSeconds = 0.1;
static std::vector<FadingVoice> fadingVoices;
static std::vector<unsigned> freeVoices;

static void FreeFadedVoices() {
  std::erase_if(fadingVoices, [](const FadingVoice& each) {
    if (Time::Now() < each.end) return false;
    alSourceStop(each.voice);
    alSourcei(each.voice, AL_BUFFER, 0);
    freeVoices.push_back(each.voice);
    return true;
  });
}

static unsigned TakeVoice() {
  static const Poller poller(&FreeFadedVoices);
  unsigned voice = 0;
  if (freeVoices.empty()) {
    alGenSources(1, &voice);
  } else {
    voice = freeVoices.back();
    freeVoices.pop_back();
  }
  return voice;
}

AudioSource::AudioSource() {
  static int last = 0;
  id = ++last;
}

void AudioSource::SetSound(const Sound* sound) {
  // Must come before the data changes, because Stop hands the old data to the fading voice.
  Stop();
  data = sound ? sound->data : nullptr;
}

void AudioSource::Play() {
  Stop();
  if (!data || data->state != Sound::State::Loaded) return;
  voice = TakeVoice();
  alSourcei(voice, AL_BUFFER, static_cast<int>(data->buffer));
  alSourcef(voice, AL_GAIN, volume);
  alSourcef(voice, AL_PITCH, pitch);
  alSourcei(voice, AL_LOOPING, loops);
  // The voice is there by now, so this moves the voice itself. The start time counts once: the
  // next Play begins at 0 again.
  SetTime(std::exchange(startTime, 0));
  alSourcePlay(voice);
}

void AudioSource::Pause() {
  if (IsPlaying()) alSourcePause(voice);
}

static bool IsIn(unsigned voice, int wanted) {
  // Without a voice this stays the answer, so such a source neither plays nor is paused.
  int state = AL_INITIAL;
  if (voice) alGetSourcei(voice, AL_SOURCE_STATE, &state);
  return state == wanted;
}

void AudioSource::Resume() {
  if (IsIn(voice, AL_PAUSED)) alSourcePlay(voice);
}

void AudioSource::Stop() {
  if (!voice) return;
  alSourcef(voice, AL_GAIN, 0);
  fadingVoices.push_back({std::exchange(voice, 0), data, Platform::Time::Now() + fadeSeconds});
}

bool AudioSource::IsPlaying() const { return IsIn(voice, AL_PLAYING); }

void AudioSource::SetVolume(float value) {
  volume = value;
  if (voice) alSourcef(voice, AL_GAIN, volume);
}

void AudioSource::SetPitch(float value) {
  pitch = value;
  if (voice) alSourcef(voice, AL_PITCH, pitch);
}

void AudioSource::SetLoops(bool value) {
  loops = value;
  if (voice) alSourcei(voice, AL_LOOPING, loops);
}

float AudioSource::Time() const {
  float seconds = startTime;
  if (voice) alGetSourcef(voice, AL_SEC_OFFSET, &seconds);
  return seconds;
}

void AudioSource::SetTime(float seconds) {
  if (!voice) {
    startTime = seconds;
    return;
  }
  int size = 0, rate = 0;
  alGetBufferi(data->buffer, AL_SIZE, &size);
  alGetBufferi(data->buffer, AL_FREQUENCY, &rate);
  // One second at 44100 has 176400 bytes, so the last place is 44099. OpenAL would refuse an
  // offset beyond the end.
  const int last = size / 4 - 1;  // of two samples at two bytes
  alSourcei(voice, AL_SAMPLE_OFFSET, std::clamp(static_cast<int>(seconds * static_cast<float>(rate)), 0, last));
}

}  // namespace Platform
