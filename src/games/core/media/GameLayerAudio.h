#pragma once

#include "foundation/audio/AudioManager.h"

namespace Games::Shared {

// Stands for the sounds of the open game. They have a grouping of their own, which is emptied when the game closes.
struct GameLayerAudio {
  static Foundation::AudioGrouping& Grouping() { return Foundation::AudioManager::GetGrouping<GameLayerAudio>(); }
};

}  // namespace Games::Shared
