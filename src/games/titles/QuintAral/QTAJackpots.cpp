#include "QTAJackpots.h"

#include "games/core/TellEach.h"

namespace Games::QuintAral {

static const Registered<QTALegacyGrommundJackpotOverlayController> registeredQTALegacyGrommundJackpotOverlayController;

void QTALegacyGrommundJackpotOverlayController::Play(bool playAnimation) {
  LegacyMarksOnDemand::Play(playAnimation);
  if (!playAnimation || !dataForwarder || !dataForwarder->Win()) return;
  TellEach(overlaysOnReels, "PlaySparkleAnimation", [](JackpotMark& mark) { mark.PlaySparkleAnimation(); });
}

}  // namespace Games::QuintAral
