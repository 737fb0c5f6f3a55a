#pragma once

#include "games/bonuses/jackpotmarks/legacy/LegacyMarksOnDemand.h"

namespace Games::QuintAral {

using namespace Shared;

// The marks of the shared jackpots, which lie there when the suns have had their say. Those that have won sparkle.
class QTALegacyGrommundJackpotOverlayController : public LegacyMarksOnDemand {
 public:
  using LegacyMarksOnDemand::Play;
  void Play(bool playAnimation) override;
};

}  // namespace Games::QuintAral
