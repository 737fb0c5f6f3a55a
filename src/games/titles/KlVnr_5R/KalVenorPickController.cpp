#include "KalVenorPickController.h"

#include "games/core/TellEach.h"
#include "games/core/flow/GameController.h"

namespace Games::KlVnr_5R {

static const Registered<KalVenorPickController> registeredKalVenorPickController;

void KalVenorPickController::Describe(Fields& fields) {
  fields(NAMED(featureName, pickButtons, introFlow, outroFlow, idleFlow, powerhitLoadedFlow));
}

void KalVenorPickController::OnStarted() {
  pickButtons->OnPickSelected.Add(this, &KalVenorPickController::PickSelected);
  pickButtons->OnPickSelectedFlowComplete.Add(this, &KalVenorPickController::PickSelectedFlowComplete);
}

void KalVenorPickController::Initialize() { outroComplete = hasRequiredData = false; }

void KalVenorPickController::Play() {
  introFlow->PerformDelayAction({this, &KalVenorPickController::OnIntroComplete});
  pickButtons->EnableAll(true);
}

// Also for a player who comes back, and has seen no way in.
void KalVenorPickController::EnterIdle() {
  pickButtons->EnableAll(true);
  idleFlow->PerformDelayAction({});
  TellEach(pickButtons->PickButtons(), "EnterIdle", [](IPickButton& button) { button.EnterIdle(); });
}

void KalVenorPickController::PickSelected(IPickButton& button) {
  introFlow->InterruptReset(false);
  idleFlow->InterruptReset(false);
  pickButtons->EnableAll(false);
  GameController::Instance()->RequestManager().SendPick(std::to_string(button.PickIndex()));
  TellEach(pickButtons->PickButtons(), "ExitIdle", [](IPickButton& each) { each.ExitIdle(); });
}

void KalVenorPickController::PickSelectedFlowComplete(IPickButton&) {
  const auto others = pickButtons->AvailablePickButtons();
  if (others.empty()) return PlayOutro();
  others.front()->OnUnpickedRevealFlowComplete.AddUnique(this, &KalVenorPickController::UnpickedRevealFlowComplete);
  TellEach(others, "PlayUnpickedRevealFlow", [](IPickButton& each) { each.PlayUnpickedRevealFlow(); });
}

void KalVenorPickController::UnpickedRevealFlowComplete(IPickButton& button) {
  button.OnUnpickedRevealFlowComplete.Remove(this, &KalVenorPickController::UnpickedRevealFlowComplete);
  PlayOutro();
}

void KalVenorPickController::OnOutroFlowComplete(IDelayElement&) {
  outroComplete = true;
  CompleteWhenBothAreThere();
}

void KalVenorPickController::HandleServerData(const INetworkData&) {
  hasRequiredData = true;
  CompleteWhenBothAreThere();
}

void KalVenorPickController::CompleteWhenBothAreThere() {
  if (outroComplete && hasRequiredData) OnPresentationComplete(*this);
}

void KalVenorPickController::Cleanup() {
  TellEach(pickButtons->PickButtons(), "Cleanup", [](IPickButton& button) { button.Cleanup(); });
}

}  // namespace Games::KlVnr_5R
