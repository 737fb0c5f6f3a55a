#define AL_ALEXT_PROTOTYPES
#include "AudioOutput.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <SDL.h>

#include <algorithm>
#include <memory>
#include <utility>

#include "platform/Log.h"
#include "platform/MainThread.h"
#include "platform/Time.h"
#include "platform/device/Device.h"

namespace Platform {

namespace {

constexpr int mostVoices = 4096;                       // at once; more than anybody can tell apart
constexpr int heardRate = 44100, unheardRate = 22050;  // samples a second

// What all sounds are mixed on, to the end of the program, and the loudspeakers that fetch them from there. Those can
// be pulled out and come back, and the sounds go on meanwhile.
struct Mixer {
  explicit Mixer(int rate) : rate(rate) {
    const ALCint attributes[] = {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT,
                                 ALC_SHORT_SOFT,           ALC_FREQUENCY,   rate,
                                 ALC_MONO_SOURCES,         mostVoices,      0};
    context = alcCreateContext(device, attributes);
    alcMakeContextCurrent(context);
  }
  ~Mixer() {
    SDL_CloseAudioDevice(speakers);
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context);
    alcCloseDevice(device);
  }

  const int rate;
  ALCdevice* const device = alcLoopbackOpenDeviceSOFT(nullptr);
  ALCcontext* context;
  SDL_AudioDeviceID speakers = 0;
};
std::unique_ptr<Mixer> mixer;
std::vector<std::int16_t> unheard;
double playedUntil = 0;
bool isPaused = false;

void Mix(void* device, Uint8* samples, int size) {
  alcRenderSamplesSOFT(static_cast<ALCdevice*>(device), samples, size / 4);  // of two samples at two bytes
}

// After a night in which the device slept, nobody waits for all that would have been heard in it.
void PlayUnheard() {
  static constexpr double mostAtOnce = 10;  // seconds
  playedUntil = std::max(playedUntil, Time::Now() - mostAtOnce);
  const int count = static_cast<int>((Time::Now() - playedUntil) * mixer->rate);
  playedUntil += static_cast<double>(count) / mixer->rate;
  unheard.resize(static_cast<size_t>(count) * 2);
  alcRenderSamplesSOFT(mixer->device, unheard.data(), count);
}

// A phone would otherwise play on in its owner's pocket.
void Pause(bool paused) {
  isPaused = paused;
  SDL_PauseAudioDevice(mixer->speakers, paused);
}

void OpenSpeakers() {
  SDL_AudioSpec format{};
  format.freq = mixer->rate;
  format.format = AUDIO_S16SYS;
  format.channels = 2;
  format.samples = 1024;
  format.callback = &Mix;
  format.userdata = mixer->device;
  mixer->speakers = SDL_OpenAudioDevice(nullptr, 0, &format, nullptr, 0);
  if (!mixer->speakers) return;
  unheard.clear();
  Pause(isPaused);
  Device::About().hasSound = true;
}

// Others than before may be reached by another way.
void SearchAllWays() {
  // To quit what has not begun would end the window's events.
  if (SDL_WasInit(SDL_INIT_AUDIO)) SDL_QuitSubSystem(SDL_INIT_AUDIO);
  SDL_InitSubSystem(SDL_INIT_AUDIO);
  if (SDL_GetNumAudioDevices(0) != 0) OpenSpeakers();
}

double nextSearch = 0;

// That search takes as long as several frames. What is plugged in is mostly found without it.
void LookForSpeakers() {
  static constexpr double pause = 60;  // seconds
  if (SDL_GetNumAudioDevices(0) > 0) OpenSpeakers();
  if (mixer->speakers || Time::Now() < nextSearch) return;
  nextSearch = Time::Now() + pause;
  SearchAllWays();
}

// The player may have switched them on meanwhile.
void Return(bool focused) {
  if (focused) nextSearch = 0;
}

void WatchSpeakers() {
  static constexpr double pause = 3;  // seconds
  static double nextLook = 0;
  if (SDL_GetAudioDeviceStatus(mixer->speakers) != SDL_AUDIO_STOPPED) {
    playedUntil = Time::Now();
    return;
  }
  SDL_CloseAudioDevice(std::exchange(mixer->speakers, 0));
  PlayUnheard();
  if (Time::Now() < nextLook) return;
  nextLook = Time::Now() + pause;
  LookForSpeakers();
}

}  // namespace

void AudioOutput::Open() {
  if (mixer) return;
  playedUntil = Time::Now();
  mixer = std::make_unique<Mixer>(Device::hasWindow ? heardRate : unheardRate);
  static const Poller poller(Device::hasWindow ? &WatchSpeakers : &PlayUnheard);
  if (!Device::hasWindow) return;
  static const Notice<bool>::Listener pauses{Device::Paused, &Pause};
  static const Notice<bool>::Listener returns{Device::Focused, &Return};
  SDL_InitSubSystem(SDL_INIT_AUDIO);
  OpenSpeakers();
  if (!mixer->speakers) Log::Warning("This device has no loudspeakers that could be used.");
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
