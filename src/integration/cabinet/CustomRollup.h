#pragma once

#include "engine/Engine.h"
#include "engine/assets/AudioClip.h"

namespace Integration::CabinetInterface {

// The sounds with which a game accompanies a counting win, in place of the dash's own. Of several that fit, the one
// with the highest priority is played.
struct CustomRollup {
  static constexpr int anyThreshold = -1;

  int priority = 0;
  int WinThreshold = anyThreshold;
  std::vector<Ref<AudioClip>> RollupSounds;  // one after another, the last one over and over
  std::vector<Ref<AudioClip>> TerminatorSounds;
};

}  // namespace Integration::CabinetInterface
