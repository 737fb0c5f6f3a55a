/*
 * Runs the picking itself: buttons wait in idle, a pick takes them out of it, and when the
 * button's flow is over the controller goes idle again or plays the outro. pickedIndices and
 * isIdle carry the state, while derived classes decide through AssignPickValues and
 * FinalPickSelected what a button holds and which pick is the last. For a returning player
 * HandlePowerhitData, OnActivePowerhitLoad and OnActivePowerhitControl lead back onto the same
 * path.
 */
#include "PickControllerWithIdleButtonsBase.h"

#include "games/core/TellEach.h"

namespace Games::Shared {

void IdleButtonsPickController::Describe(Fields& fields) {
  PickControllerBase::Describe(fields);
  fields(NAMED(pickButtons, idleFlow, idleCleanupFlow, autoRevealDimAmounts, unpickedRevealTiming));
}

// Nobody picks while the way in is still shown.
void IdleButtonsPickController::Initialize() {
  pickButtons->EnableAll(false);
  pickButtons->OnPickSelected.AddUnique(this, &IdleButtonsPickController::OnPickSelected);
  pickButtons->OnPickSelectedFlowComplete.AddUnique(this, &IdleButtonsPickController::OnPickButtonFlowComplete);
}

void IdleButtonsPickController::Cleanup() {
  SetTotalPickSum(0);
  // Set directly and not through ExitIdle, so idleCleanupFlow doesn't play.
  isIdle = false;
  TellEach(pickButtons->PickButtons(), "Cleanup", [](IPickButton& button) { button.Cleanup(); });
  pickButtons->OnPickSelected.Remove(this, &IdleButtonsPickController::OnPickSelected);
  pickButtons->OnPickSelectedFlowComplete.Remove(this, &IdleButtonsPickController::OnPickButtonFlowComplete);
  pickedIndices.clear();
}

void IdleButtonsPickController::HandleServerData(const INetworkData&) {
  // A reply that comes while the buttons already wait unlocks them. Outside idle they stay as they
  // are, for example locked during a pick.
  if (isIdle) EnablePickButtons(HasRequiredData());
}

// Waiting for the player

void IdleButtonsPickController::OnIntroComplete() { EnterIdle(); }

void IdleButtonsPickController::EnablePickButtons(bool enable) {
  TellEach(pickButtons->AvailablePickButtons(), "Enable", [&](IPickButton& button) { button.Enable(enable); });
}

void IdleButtonsPickController::EnterIdle() {
  // A second call while idle doesn't replay the flow, but still brings the buttons up to date.
  if (!std::exchange(isIdle, true)) {
    idleFlow->PerformDelayAction({});
    TellEach(pickButtons->PickButtons(), "EnterIdle", [](IPickButton& button) { button.EnterIdle(); });
  }
  EnablePickButtons(HasRequiredData());
}

void IdleButtonsPickController::ExitIdle() {
  EnablePickButtons(false);
  if (!std::exchange(isIdle, false)) return;
  idleCleanupFlow->PerformDelayAction({});
  TellEach(pickButtons->PickButtons(), "ExitIdle", [](IPickButton& button) {
    button.Enable(false);
    button.ExitIdle();
  });
}

// A pick

void IdleButtonsPickController::OnPickSelected(IPickButton& button) {
  // The buttons are locked before anything else, so that no second pick slips in. The index must
  // be stored before AssignPickValues, and the values assigned before InvokeAwardUpdated, whose
  // listeners read them through GetPickValue.
  ExitIdle();
  if (!IsPicked(button.PickIndex())) pickedIndices.push_back(button.PickIndex());
  AssignPickValues();
  InvokeAwardUpdated();
  InvokePowerhitDataChanged();
}

void IdleButtonsPickController::OnPickButtonFlowComplete(IPickButton&) {
  FinalPickSelected() ? PlayOutro() : EnterIdle();
}

void IdleButtonsPickController::PlayOutro() {
  if (autoRevealDimAmounts && Running()) {
    StartRoutine(RevealUncpickedValues());
  } else {
    PickControllerBase::PlayOutro();
  }
}

Routine IdleButtonsPickController::RevealUncpickedValues() {
  const IPickButtonContainer::Buttons buttons = pickButtons->PickButtons();
  bool isFirst = true;
  for (const Ref<IPickButton>& button : buttons) {
    if (!button || IsPicked(button->PickIndex())) continue;
    // The first one shows at once. With 0.5, three unpicked buttons start at 0, 0.5 and 1 second,
    // and the outro follows the last without a wait. The default of -1 leaves out the waits.
    if (!std::exchange(isFirst, false) && unpickedRevealTiming > 0) co_await Seconds(unpickedRevealTiming);
    // Asked again, as the button may have gone during the wait.
    if (button) Guard(*this, "PlayUnpickedRevealFlow", [&] { button->PlayUnpickedRevealFlow(); });
  }
  // Names the base class, because the virtual PlayOutro would start the reveal all over.
  PickControllerBase::PlayOutro();
}

// The player comes back

void IdleButtonsPickController::HandlePowerhitData(const INetworkData&) {
  // Derived classes must restore pickedIndices before they call this.
  for (const Ref<IPickButton>& button : pickButtons->PickButtons()) {
    if (button && IsPicked(button->PickIndex())) button->SetPicked(true);
  }
  AssignPickValues();
}

void IdleButtonsPickController::OnActivePowerhitLoad() {
  PickControllerBase::OnActivePowerhitLoad();
  // Values may have arrived since HandlePowerhitData, as when MultiRoundPickController gets its
  // reply late.
  AssignPickValues();
  if (pickedIndices.empty()) return;
  TellEach(pickButtons->PickButtons(), "PlayPowerhitPickedFlow", [&](IPickButton& button) {
    if (IsPicked(button.PickIndex())) button.PlayPowerhitPickedFlow();
    // Locks picked and unpicked buttons alike. If picks remain, EnterIdle enables the available
    // ones once control comes.
    button.Enable(false);
  });
}

void IdleButtonsPickController::OnActivePowerhitControl() {
  PickControllerBase::OnActivePowerhitControl();
  FinalPickSelected() ? PlayOutro() : EnterIdle();
}

}  // namespace Games::Shared
