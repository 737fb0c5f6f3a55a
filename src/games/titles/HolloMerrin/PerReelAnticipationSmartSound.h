#pragma once

#include "games/core/anticipation/legacy/AnticipationSounds.h"

namespace Games::HolloMerrin {

// The voice of the hen: with each reel that brings a glass she sings one note higher, and begins anew with the next
// spin.
class PerReelAnticipationSmartSound : public Shared::AnticipationSmartSound {
 protected:
  void OnCreated() override;
  void EligibleReelFinished(const Shared::AnticipationStatus& status) override;
  virtual void AnticipationCleared() { trueReelIdx = 0; }

  int trueReelIdx = 0;  // of the next note
};

}  // namespace Games::HolloMerrin
