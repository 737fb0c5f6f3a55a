/*
 * Decides when a respin plays by itself and which reels turn backwards in one. The controller
 * keeps a win flag from the jackpot event and a trigger flag from the respin data; both together
 * switch on autoplay. The step asks the controller about the respin and gives each reel its
 * direction, so a reel turned back in a respin goes forward again at the next call without one.
 */
#include "FizzoWickleRespin.h"

namespace Games::FizzoWickle {

static const Registered<FizzoWickleRespinController> registeredFizzoWickleRespinController{
    "Assets.Games.FizzoWickle.BaseGame.Control.FizzoWickleRespinController"};
static const Registered<RespinDirectionChange> registeredRespinDirectionChange{
    "Assets.Games.FizzoWickle.BaseGame.Control.RespinDirectionChange"};

void FizzoWickleRespinController::Describe(Fields& fields) {
  RespinController::Describe(fields);
  fields(NAMED(gmjDataForwader));
}

void FizzoWickleRespinController::OnStarted() {
  RespinController::OnStarted();
  if (!gmjDataForwader) return;
  gmjDataForwader->GrommundJackpotDataReceivedEvent.Add(this, &FizzoWickleRespinController::OnGMJDataReceived);
}

void FizzoWickleRespinController::OnGMJDataReceived() {
  gmjWon = gmjDataForwader->Win();
  DisablePopups();
}

void FizzoWickleRespinController::RespinForwarder_ForwardRespinData(const std::optional<IRespinData>& data) {
  if (!data) return;
  respinTriggered = data->RespinTriggered;
  RespinController::RespinForwarder_ForwardRespinData(data);
  // This is evaluated only here, so the jackpot data must have come before the respin data. The
  // flag is raised but not lowered.
  activateAutoPlay |= respinTriggered && gmjWon;
  DisablePopups();
}

void RespinDirectionChange::SetReelDirections() {
  const bool isRespin = respinController && respinController->CheckForRespinTriggered();
  for (int i = 0; i < static_cast<int>(reels.size()); ++i) {
    const bool turnsBack = isRespin && std::ranges::count(backwardsReels, i) > 0;
    if (reels[i]) reels[i]->SetSpinDirection(turnsBack ? SpinDirection::BACKWARD : SpinDirection::FORWARD);
  }
}

}  // namespace Games::FizzoWickle
