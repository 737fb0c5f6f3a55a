/*
 * Shows one round of the record and assigns its values to the buttons. The server's list starts
 * with what the player finds, whichever button he presses; the other entries are spread over the
 * other buttons in order. The round controller fills PickTypes and availablePicks side by side and
 * stores the pressed button in the reveal flow, which chooses clips and sounds from them. When the
 * cow is found, the flow also has the record reveal the later rounds before it finishes.
 */
#include "BQTWorldRecordRound.h"

#include "BQTWorldRecordPickController.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::BramboQuist {

using namespace DataForwarderUtility;

static const Registered<BQTWorldRecordRoundRevealFlow> registeredBQTWorldRecordRoundRevealFlow;
static const Registered<BQTWorldRecordSingleRoundController> registeredBQTWorldRecordSingleRoundController;

constexpr char Cow[] = "EndPick", ChowDown[] = "AllPick", Burger[] = "Value";
// Rounds count from 0, so this is the fifth.
constexpr int lastRound = 4;

// The table

void BQTWorldRecordRoundRevealFlow::Describe(Fields& fields) {
  fields(NAMED(cow, chowDown, burger, pressed, tile, roundIndex, buttonAnimators, pickController));
}

void BQTWorldRecordRoundRevealFlow::Perform() {
  Sound(pressed);
  // The chow-down is heard at once, while the burger's sound comes a second later, in Wait.
  if (PickedType() == ChowDown) {
    Sound(tile);
    Sound(chowDown);
  }
  PlaySymbolRevealAnimations();
}

static std::string Unselected(const std::string& type) {
  return type == Cow        ? "Button_Cow_Unselected"
         : type == ChowDown ? "Button_ChowDown_Unselected"
                            : "Button_Burger_Unselected";
}

std::string BQTWorldRecordRoundRevealFlow::ClipAt(int position, const std::string& type) const {
  const std::string picked = PickedType();
  if (position != pickedIndex) {
    // A chow-down takes everything on the table, so the other buttons appear as selected too, with
    // a clip of its own for the cow. After any other pick they appear as unselected.
    if (picked != ChowDown) return Unselected(type);
    return type == Cow ? "Button_ChowDown_Selected_Cow" : "Button_ChowDown_Selected_Burger";
  }
  return picked == ChowDown ? "Button_ChowDown_Selected"
         : picked == Cow    ? "Button_Cow_Unselected"
                            : "Button_Burger_Selected";
}

static void ShowButton(const Ref<ClipPlayer>& button, const std::string& clip, bool slam) {
  if (!button) return;
  button->Stop();
  // Play's result is discarded so that both branches have the type void.
  slam ? button->Pose(clip) : void(button->Play(clip));
}

void BQTWorldRecordRoundRevealFlow::ShowAll(bool slam) {
  int next = 1;
  for (int position = 0; position < static_cast<int>(buttonAnimators.size()); ++position) {
    const bool isPicked = position == pickedIndex;
    const bool isCow = isPicked && PickedType() == Cow;
    // Entry 0 belongs to the picked button, and next moves on only for the others. With button 2
    // picked out of four, buttons 0, 1 and 3 take entries 1, 2 and 3. ClipAt ignores the type for
    // the picked one.
    const std::string clip = ClipAt(position, isPicked ? "" : At(PickTypes, next++));
    // A slam skips Wait and with it the lighting of the cow, so the cow is posed as selected
    // straight away.
    ShowButton(At(buttonAnimators, position), slam && isCow ? "Button_Cow_Selected" : clip, slam);
    if (isCow) cowAnimation = At(buttonAnimators, position);
  }
}

void BQTWorldRecordRoundRevealFlow::PlaySymbolRevealAnimations() {
  // Without a pick there is nothing to show, but the step must still finish or the flow would stay
  // here.
  if (pickedIndex == -1) return Finish();
  ShowAll(false);
  StartRoutine(Wait());
}

void BQTWorldRecordRoundRevealFlow::SlamSymbolRevealAnimations() { ShowAll(true); }

Routine BQTWorldRecordRoundRevealFlow::Wait() {
  if (PickedType() != Cow) {
    co_await Seconds(1);
    if (PickedType() == Burger) Sound(burger);
    co_await Seconds(3.5f);
  } else {
    // A cow in round 2 waits 0.5 seconds, reveals rounds 3 and 4 a second apart, lights up after
    // another second and ends 2 seconds later, 5.5 in all. In round 4 nothing is left to reveal,
    // and it takes 3.
    if (roundIndex < lastRound) co_await Seconds(0.5f);
    for (int round = roundIndex + 1; round <= lastRound; ++round) {
      co_await Seconds(1);
      if (pickController) pickController->SummaryRevealAnimation(round);
    }
    co_await Seconds(1);
    LightTheCow();
    co_await Seconds(2);
  }
  Finish();
}

void BQTWorldRecordRoundRevealFlow::LightTheCow() {
  ShowButton(cowAnimation, "Button_Cow_Lit", false);
  Sound(cow);
}

void BQTWorldRecordRoundRevealFlow::RevealSummary(bool slam) const {
  for (int position = 0; position < static_cast<int>(buttonAnimators.size()); ++position) {
    // Nobody has picked here, so entries match positions directly, without the shift that ShowAll
    // makes. Buttons beyond the list are left as they are.
    if (position >= static_cast<int>(PickTypes.size())) return;
    ShowButton(At(buttonAnimators, position), Unselected(At(PickTypes, position)), slam);
  }
}

void BQTWorldRecordRoundRevealFlow::Rest() {
  StopRoutines();
  if (pickedIndex != -1) {
    SlamSymbolRevealAnimations();
  } else if (pickController && pickController->HasRequiredData() && pickController->CurrentRound() != 0) {
    SlamSummaryRevealAnimations();
  }
  for (const auto& sound : {burger, cow, chowDown, pressed, tile}) EndSound(sound);
}

void BQTWorldRecordRoundRevealFlow::Cleanup() {
  StopRoutines();
  PickTypes.clear();
  pickedIndex = -1;
  cowAnimation = nullptr;
  for (const Ref<ClipPlayer>& button : buttonAnimators) {
    if (button) button->Stop();
    AnimationExtensions::SampleAnimationWithoutPlaying(button, "Button_Reset", 0);
  }
}

// The round

void BQTWorldRecordSingleRoundController::Describe(Fields& fields) {
  SinglePickController::Describe(fields);
  fields(NAMED(buttonValues, revealFlowController, updatePowerhitPresentation));
}

void BQTWorldRecordSingleRoundController::WriteValue(int pickIndex, size_t value) {
  // Buttons for which there is no value keep their text.
  if (value < availablePicks.size()) Write(At(buttonValues, pickIndex), ShortCoins(availablePicks[value]->Value));
}

void BQTWorldRecordSingleRoundController::HandleServerData(const INetworkData& node) {
  if (node) {
    // Both lists are emptied and refilled together, so that an index means the same find in each.
    // A null node skips this and only writes the existing values again.
    revealFlowController->PickTypes.clear();
    availablePicks.clear();
    const INetworkData picks = Find(node, "AvailablePicks", DataType::ObjectArray);
    for (const INetworkData& pick : picks ? picks.GetObjectArrayData() : std::vector<INetworkData>()) {
      availablePicks.push_back(MakeCounted<BasicPickValue>(LongAt(pick, "PickValue"), false));
      revealFlowController->PickTypes.push_back(TextAt(pick, "PickType"));
    }
  }
  size_t next = 0;
  // Until something is picked, the values simply follow the order of the buttons. AssignPickValues
  // rewrites them afterwards.
  for (const Ref<IPickButton>& button : pickButtons->PickButtons()) WriteValue(button->PickIndex(), next++);
  if (isIdle) EnablePickButtons(HasRequiredData());
}

void BQTWorldRecordSingleRoundController::OnPickSelected(IPickButton& button) {
  ExitIdle();
  if (!IsPicked(button.PickIndex())) pickedIndices.push_back(button.PickIndex());
  // Must be set before the save on the next line, which reads the pick from the reveal flow. The
  // change is announced last, when the pick, the saved round and the values are all in place.
  revealFlowController->pickedIndex = button.PickIndex();
  if (revealFlowController->pickController) revealFlowController->pickController->InvokePreviousRoundPickSave(*this);
  AssignPickValues();
  InvokeAwardUpdated();
  InvokePowerhitDataChanged();
}

void BQTWorldRecordSingleRoundController::AssignPickValues() {
  if (pickedIndices.empty()) return;
  assignedPicks.clear();
  const int picked = pickedIndices.front();
  size_t next = 1;
  for (const Ref<IPickButton>& button : pickButtons->PickButtons()) {
    // The picked button gets value 0 and the others count up from 1. If the second of three is
    // picked, they get 1, 0 and 2, in line with the clips in ShowAll.
    const size_t value = button->PickIndex() == picked ? 0 : next++;
    if (value >= availablePicks.size()) continue;
    assignedPicks[button->PickIndex()] = availablePicks[value];
    WriteValue(button->PickIndex(), value);
  }
  CalculateWin();
}

void BQTWorldRecordSingleRoundController::UpdateAfterPowerhit(const INetworkData& node) {
  HandleServerData(node);
  // The caller has put the saved button into the reveal flow. AssignPickValues needs it here, as
  // it does nothing while pickedIndices is empty.
  pickedIndices = {revealFlowController->pickedIndex};
  AssignPickValues();
  const auto record = revealFlowController->pickController;
  // Only rounds other than the current one get this presentation; the record restores the current
  // round through its own HandlePowerhitData.
  if (record && record->CurrentRound() != revealFlowController->roundIndex) {
    updatePowerhitPresentation->PerformDelayAction({});
  }
}

}  // namespace Games::BramboQuist
