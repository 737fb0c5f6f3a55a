#pragma once

#include "AudioGrouping.h"

namespace Foundation {

// The one door through which every sound of the app is loaded and played:
//
//   openSoundId = AudioManager::GetGrouping().LoadAudioClip(openSound);
//   AudioManager::GetGrouping().PlayClip(openSoundId);
//
// The sounds of the open game have a grouping of their own, which ends with the game:
//
//   AudioManager::GetGrouping<GameLayerAudio>().PlayClip(reelStopId, {.volume = 0.5f});
class AudioManager {
 public:
  struct Default {};

  // The grouping of a category, which is any class that stands for it.
  template <class Category = Default>
  static AudioGrouping& GetGrouping() {
    static Ref<AudioGrouping> grouping;
    if (!grouping) grouping = &MakeGrouping(ClassName(typeid(Category)));
    return *grouping;
  }

  // Of everything together, from 0 to 1. The player switches the sound on and off with it.
  static float GetMasterVolume();
  static void SetMasterVolume(float volume);

  static ClipCoordinator& Clips();

 private:
  static AudioGrouping& MakeGrouping(const std::string& category);
};

}  // namespace Foundation
