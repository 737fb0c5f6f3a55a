#include "ChoiceController.h"

#include "games/core/TellEach.h"
#include "games/core/flow/GameController.h"

namespace Games::Shared {

static const Registered<ChoiceController> registeredChoiceController;

void ChoiceController::Describe(Fields& fields) {
  fields(NAMED(featureName, pickButtons, introFlow, outroFlow, idleFlow, powerhitLoadedFlow));
}

void ChoiceController::OnStarted() {
  pickButtons->OnPickSelected.Add(this, &ChoiceController::PickSelected);
  pickButtons->OnPickSelectedFlowComplete.Add(this, &ChoiceController::PickSelectedFlowComplete);
}

void ChoiceController::Initialize() { outroComplete = hasRequiredData = false; }

void ChoiceController::Play() {
  introFlow->PerformDelayAction({this, &ChoiceController::OnIntroComplete});
  pickButtons->EnableAll(true);
}

// Also for a player who comes back, and has seen no way in.
void ChoiceController::EnterIdle() {
  pickButtons->EnableAll(true);
  idleFlow->PerformDelayAction({});
  TellEach(pickButtons->PickButtons(), "EnterIdle", [](IPickButton& button) { button.EnterIdle(); });
}

void ChoiceController::PickSelected(IPickButton& button) {
  introFlow->InterruptReset(false);
  idleFlow->InterruptReset(false);
  pickButtons->EnableAll(false);
  hasRequiredData = false;  // whoever comes back has heard the answers to earlier requests
  GameController::Instance()->RequestManager().SendPick(std::to_string(button.PickIndex()));
  TellEach(pickButtons->PickButtons(), "ExitIdle", [](IPickButton& each) { each.ExitIdle(); });
}

void ChoiceController::PickSelectedFlowComplete(IPickButton&) {
  const auto others = pickButtons->AvailablePickButtons();
  if (others.empty()) return PlayOutro();
  others.front()->OnUnpickedRevealFlowComplete.AddUnique(this, &ChoiceController::UnpickedRevealFlowComplete);
  TellEach(others, "PlayUnpickedRevealFlow", [](IPickButton& each) { each.PlayUnpickedRevealFlow(); });
}

void ChoiceController::UnpickedRevealFlowComplete(IPickButton& button) {
  button.OnUnpickedRevealFlowComplete.Remove(this, &ChoiceController::UnpickedRevealFlowComplete);
  PlayOutro();
}

void ChoiceController::OnOutroFlowComplete(IDelayElement&) {
  outroComplete = true;
  CompleteWhenBothAreThere();
}

void ChoiceController::HandleServerData(const INetworkData&) {
  hasRequiredData = true;
  CompleteWhenBothAreThere();
}

void ChoiceController::CompleteWhenBothAreThere() {
  if (outroComplete && hasRequiredData) OnPresentationComplete(*this);
}

void ChoiceController::Cleanup() {
  TellEach(pickButtons->PickButtons(), "Cleanup", [](IPickButton& button) { button.Cleanup(); });
}

}  // namespace Games::Shared
