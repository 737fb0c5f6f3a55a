#define AL_ALEXT_PROTOTYPES
#include "AudioOutput.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <algorithm>
#include <memory>

#include "platform/Log.h"
#include "platform/MainThread.h"
#include "platform/Time.h"
#include "platform/device/Device.h"

namespace Platform {

namespace {

constexpr int mostVoices = 4096;    // at once; more than anybody can tell apart
constexpr int unheardRate = 22050;  // samples a second

// What all sounds are mixed on, to the end of the program.
struct Mixer {
  Mixer(ALCdevice* device, const ALCint* attributes) : device(device), context(alcCreateContext(device, attributes)) {
    alcMakeContextCurrent(context);
  }
  ~Mixer() {
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context);
    alcCloseDevice(device);
  }

  ALCdevice* device;
  ALCcontext* context;
};
std::unique_ptr<Mixer> mixer;
std::vector<std::int16_t> unheard;

// A phone would otherwise play on in its owner's pocket.
void Pause(bool paused) {
  if (paused) {
    alcDevicePauseSOFT(mixer->device);
  } else {
    alcDeviceResumeSOFT(mixer->device);
  }
}

// After a night in which the device slept, nobody waits for all that would have been heard in it.
void PlayUnheard() {
  static constexpr double mostAtOnce = 10;  // seconds
  static double playedUntil = Time::Now();
  playedUntil = std::max(playedUntil, Time::Now() - mostAtOnce);
  const int count = static_cast<int>((Time::Now() - playedUntil) * unheardRate);
  playedUntil += static_cast<double>(count) / unheardRate;
  unheard.resize(static_cast<size_t>(count) * 2);
  alcRenderSamplesSOFT(mixer->device, unheard.data(), count);
}

void OpenSpeakers() {
  ALCdevice* speakers = alcOpenDevice(nullptr);
  if (!speakers) return Log::Warning("This device has no loudspeakers that could be used.");
  static constexpr ALCint attributes[] = {ALC_MONO_SOURCES, mostVoices, 0};
  mixer = std::make_unique<Mixer>(speakers, attributes);
  static const Notice<bool>::Listener pauses{Device::Paused, &Pause};
  Device::About().hasSound = true;
}

}  // namespace

void AudioOutput::Open() {
  if (!mixer && Device::hasWindow) OpenSpeakers();
  if (mixer) return;
  static constexpr ALCint attributes[] = {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT,
                                          ALC_SHORT_SOFT,           ALC_FREQUENCY,   unheardRate,
                                          ALC_MONO_SOURCES,         mostVoices,      0};
  mixer = std::make_unique<Mixer>(alcLoopbackOpenDeviceSOFT(nullptr), attributes);
  static const Poller poller(&PlayUnheard);
}

const std::vector<std::int16_t>& AudioOutput::Unheard() { return unheard; }

float AudioOutput::Volume() {
  Open();
  float volume = 1;
  alGetListenerf(AL_GAIN, &volume);
  return volume;
}

void AudioOutput::SetVolume(float volume) {
  Open();
  alListenerf(AL_GAIN, volume);
}

}  // namespace Platform
