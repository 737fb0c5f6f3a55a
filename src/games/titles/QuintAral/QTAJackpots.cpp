/*
 * Lets a mark show only while the forwarder reports a win. The base class plays first, and the
 * sparkle follows only when animation is wanted.
 */
#include "QTAJackpots.h"

#include "games/core/TellEach.h"

namespace Games::QuintAral {

static const Registered<QTALegacyGrommundJackpotOverlayController> registeredQTALegacyGrommundJackpotOverlayController;

void QTALegacyGrommundJackpotOverlayController::Play(bool playAnimation) {
  if (!dataForwarder || !dataForwarder->Win()) return;
  LegacyMarksOnDemand::Play(playAnimation);
  if (!playAnimation) return;
  TellEach(overlaysOnReels, "PlaySparkleAnimation", [](JackpotMark& mark) { mark.PlaySparkleAnimation(); });
}

}  // namespace Games::QuintAral
