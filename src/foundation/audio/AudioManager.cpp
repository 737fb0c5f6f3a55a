/*
 * Creates the shared ClipCoordinator on first use, puts new groupings below its object, and passes
 * the master volume on to the audio output.
 */
#include "AudioManager.h"

#include "platform/sound/AudioOutput.h"

namespace Foundation {

ClipCoordinator& AudioManager::Clips() {
  static Ref<ClipCoordinator> clips;
  if (!clips) clips = &World::Instance().Root().AddChild("AudioManager").Add<ClipCoordinator>();
  return *clips;
}

AudioGrouping& AudioManager::MakeGrouping(const std::string& category) {
  // Keeps what follows the last colon, so "A::B" gives "B". Without a colon, rfind returns npos,
  // and adding 1 wraps to 0, which keeps the whole name.
  const std::string name = category.substr(category.rfind(':') + 1);
  return Clips().Owner().AddChild(name).Add<AudioGrouping>();
}

float AudioManager::GetMasterVolume() { return Platform::AudioOutput::Volume(); }
void AudioManager::SetMasterVolume(float volume) { Platform::AudioOutput::SetVolume(volume); }

}  // namespace Foundation
