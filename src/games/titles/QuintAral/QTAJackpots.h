#pragma once

#include "games/bonuses/jackpotmarks/legacy/LegacyMarksOnDemand.h"

namespace Games::QuintAral {

using namespace Shared;

// The marks of the shared jackpots, which lie there when the suns have had their say. Only those that have won are
// seen, and they sparkle.
class QTALegacyGrommundJackpotOverlayController : public LegacyMarksOnDemand {
 public:
  using LegacyMarksOnDemand::Play;
  void Play(bool playAnimation) override;
};

}  // namespace Games::QuintAral
