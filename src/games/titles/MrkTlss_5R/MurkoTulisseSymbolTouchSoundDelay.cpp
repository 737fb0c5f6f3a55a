#include "MurkoTulisseSymbolTouchSoundDelay.h"

namespace Games::MrkTlss_5R {

static const Registered<MurkoTulisseSymbolTouchSoundDelay> registeredMurkoTulisseSymbolTouchSoundDelay;

void MurkoTulisseSymbolTouchSoundDelay::Perform() {
  if (!SoundPlaying()) {
    const bool isLast = ++touchCount >= sequentialTouchCount;
    (isLast ? sequentialTouchSound : touchSound)->Play();
    if (isLast) touchCount = 0;
  }
  Finish();
}

void MurkoTulisseSymbolTouchSoundDelay::Cleanup() {
  touchCount = 0;
  if (!stopSoundsOnCleanup) return;
  for (const auto& sound : {touchSound, sequentialTouchSound}) {
    if (sound->isPlaying) sound->Stop(true);
  }
}

}  // namespace Games::MrkTlss_5R
