/*
 * Lets the player pick pickCount floats and then reveals what they bring. Picks gather in
 * pickedIndices; the last one assigns the values and plays the selection, after which the end of
 * the celebration or a slam, whichever comes first, starts the reveals. Their completion leads to
 * the outro. The count comes from the forwarder or the server's round, and Cleanup sets it back to
 * 0. A restored round joins this path according to the saved picks and revealsCompleted.
 */
#include "BobberBonusPickController.h"

#include "games/core/WriteInto.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/data/ShortCoins.h"

namespace Games::MarrOzzo_5R_720W {

using namespace DataForwarderUtility;

static const Registered<BobberBonusPickController> registeredBobberBonusPickController;

static constexpr char REVEALS_COMPLETED_POWERHIT[] = "CompletedReveals";
static constexpr char PICKED_INDICES_POWERHIT[] = "PickedIndices";
static constexpr char PICK_COUNT_DATA[] = "PickCount";

void BobberBonusPickController::Describe(Fields& fields) {
  PickControllerWithIdleButtonsBase::Describe(fields);
  fields(NAMED(pickCountForwarder, slamInputDetector, bobberRevealController, ozzoController, pickSelectedAudioDelay,
               bobberDisplays, picksLeftGameObject, picksLeftTextAreas, totalBonusWinTextAreas, bobberBonusValueText,
               initiationsValueText));
}

// How many picks there are

void BobberBonusPickController::OnStarted() {
  if (pickCountForwarder) {
    pickCountForwarder->onDataReceived.Add(this, &BobberBonusPickController::PickCountReceived);
  }
}

void BobberBonusPickController::PickCountReceived(const ForwarderData& data) {
  // A message without a count keeps the old one, but the text is written anew all the same.
  if (const auto count = data.FetchData<int>(PICK_COUNT_DATA)) pickCount = *count;
  TellPicksLeft();
}

// The reply that has led here has said it already.
void BobberBonusPickController::Initialize() {
  PickControllerWithIdleButtonsBase::Initialize();
  if (pickCountForwarder) PickCountReceived(pickCountForwarder->LastData());
}

void BobberBonusPickController::TellPicksLeft() {
  // With 3 picks allowed and 1 made, the text says 2.
  WriteInto(picksLeftTextAreas, std::to_string(pickCount - static_cast<int>(pickedIndices.size())));
  if (picksLeftGameObject && FinalPickSelected()) picksLeftGameObject->SetActive(false);
}

bool BobberBonusPickController::HasRequiredData() const {
  // There must be more floats than picks: 3 picks need at least 4 floats.
  return pickCount >= 1 && pickCount < static_cast<int>(availablePicks.size());
}

bool BobberBonusPickController::FinalPickSelected() const {
  // Without the first test, 0 picks of an unknown count of 0 would pass as complete.
  return pickCount >= 1 && static_cast<int>(pickedIndices.size()) == pickCount;
}

// The server

INetworkData BobberBonusPickController::PowerhitData() const {
  return Integration::ObjectData(featureName, {Integration::IntArrayData(PICKED_INDICES_POWERHIT, pickedIndices),
                                               Integration::BoolData(REVEALS_COMPLETED_POWERHIT, revealsCompleted)});
}

void BobberBonusPickController::HandleServerData(const INetworkData& data) {
  if (!data) return;
  const INetworkData round = Find(data, "Rounds\\0");
  // If the round doesn't give a count, the one from the forwarder stays.
  pickCount = static_cast<int>(LongAt(round, "PicksPerCycle", pickCount));
  TellPicksLeft();
  if (const INetworkData picks = Find(round, "AvailablePicks", DataType::Array)) {
    // Cleared only when a new list has come, so a reply without one keeps the floats known so far.
    // Each entry is a list of coin amounts.
    availablePicks.clear();
    for (const INetworkData& pick : picks.ChildData()) {
      availablePicks.push_back(MakeCounted<std::vector<std::int64_t>>(pick.GetLongArrayData()));
    }
  }
  if (const INetworkData initiations = Find(data, "Initiations", DataType::Int)) {
    if (initiationsValueText) initiationsValueText->text = std::to_string(initiations.GetIntData());
    const INetworkData total = Find(data, "PickBonusTotalWin", DataType::Int);
    const std::int64_t ways = initiations.GetLongData();
    if (total && bobberBonusValueText) {
      // The total is shared among the initiations in whole coins: 1000 over 3 gives 333. With 0
      // initiations it shows 0 and doesn't divide.
      bobberBonusValueText->text = ShortCoins(ways > 0 ? total.GetLongData() / ways : 0);
    }
  }
  if (const INetworkData total = Find(data, "TotalBonusWin", DataType::Int)) {
    WriteInto(totalBonusWinTextAreas, ShortCoins(total.GetLongData()));
  }
  // The base comes last, when the count and the floats are already up to date.
  PickControllerWithIdleButtonsBase::HandleServerData(data);
}

// Picks

void BobberBonusPickController::OnPickSelected(IPickButton& button) {
  ExitIdle();
  const int index = button.PickIndex();
  // A float counts once. A duplicate would use up a pick and complete the round too early.
  if (!IsPicked(index)) pickedIndices.push_back(index);
  TellPicksLeft();
  // Comes after the pick is stored, so that PowerhitData contains it.
  InvokePowerhitDataChanged();
  if (FinalPickSelected()) {
    // The values must be assigned before the routine starts, as SetupBobberReveals reads them when
    // it gets to the reveals.
    AssignPickValues();
    StartRoutine(ShowSelection());
  } else {
    EnterIdle();
  }
  if (index < static_cast<int>(bobberDisplays.size())) bobberDisplays[index]->DisplayHighlight(true);
  pickSelectedAudioDelay->PerformDelayAction({});
}

Routine BobberBonusPickController::ShowSelection() {
  // Ends up as the length of the last picked display in the list, and stays 0 if none is picked.
  // The wait below can't be negative.
  float length = 0;
  for (int i = 0; i < static_cast<int>(bobberDisplays.size()); ++i) {
    if (IsPicked(i)) {
      length = bobberDisplays[i]->PlaySelected();
    } else {
      bobberDisplays[i]->PlayNotSelected();
    }
  }
  co_await Seconds(std::max(0.0f, length));
  for (int i = 0; i < static_cast<int>(bobberDisplays.size()); ++i) {
    IsPicked(i) ? bobberDisplays[i]->SnapSelected(false) : bobberDisplays[i]->SnapNotSelected();
  }
  // Without a celebration there is nothing to wait for, so the reveals start at once.
  if (!ozzoController) {
    Reveal();
    co_return;
  }
  // Listening starts before the animation, so that its end can't be missed.
  ListenForOzzo(true);
  ozzoController->PlayEndIntroAnimation(pickCount);
}

// Whatever comes first: he is ready, or the player is.
void BobberBonusPickController::ListenForOzzo(bool listen) {
  if (ozzoController) {
    // Removing first keeps a repeated call from adding the handler twice; with listen false it is
    // all that happens.
    ozzoController->OnOzzoCelebrationComplete.Remove(this, &BobberBonusPickController::BeginReveals);
    if (listen) ozzoController->OnOzzoCelebrationComplete.Add(this, &BobberBonusPickController::BeginReveals);
  }
  if (!slamInputDetector) return;
  slamInputDetector->SlamInputReceived.Remove(this, &BobberBonusPickController::BeginReveals);
  if (listen) slamInputDetector->SlamInputReceived.Add(this, &BobberBonusPickController::BeginReveals);
  if (listen) slamInputDetector->Initialize();
  slamInputDetector->Enable(listen);
}

void BobberBonusPickController::BeginReveals() {
  // Both sources are let go first, or the other one would start the reveals a second time.
  // ozzoController exists here, because ShowSelection listens only when it does.
  ListenForOzzo(false);
  ozzoController->StopOzzoCelebration();
  Reveal();
}

// What they bring

MRZ2BobberRevealController::BobberValues BobberBonusPickController::SetupBobberReveals() const {
  // The player's floats come first, in the order he picked them, then the others as they stand in
  // assignedPicks. After picks 4 and 1 the order begins 4, 1, so with all picks made the first
  // pickCount entries are his.
  std::vector<int> order = pickedIndices;
  for (const auto& [index, values] : assignedPicks) {
    if (!IsPicked(index)) order.push_back(index);
  }
  MRZ2BobberRevealController::BobberValues bobbers;
  for (const int index : order) {
    MRZ2TotalBobberValue::Values values;
    // A float without values still gets its entry, with an empty list and thus 0 credits.
    const auto picked = GetPickValue(index);
    for (const std::int64_t coins : picked ? *picked : std::vector<std::int64_t>()) {
      values.push_back(MakeCounted<MRZ2LongPickValue>(index, coins));
    }
    bobbers.emplace_back(index, std::move(values));
  }
  return bobbers;
}

void BobberBonusPickController::Reveal() {
  for (int i = 0; i < static_cast<int>(bobberDisplays.size()); ++i) {
    // Needed for a restored round, which gets here without ShowSelection.
    if (!IsPicked(i)) bobberDisplays[i]->PlayNotSelected();
  }
  bobberRevealController->OnBobberRevealsComplete.AddUnique(this, &BobberBonusPickController::OnPickRevealsComplete);
  bobberRevealController->BeginBobberReveals(SetupBobberReveals(), false, pickCount);
}

void BobberBonusPickController::OnPickRevealsComplete() {
  bobberRevealController->OnBobberRevealsComplete.Remove(this, &BobberBonusPickController::OnPickRevealsComplete);
  // Set before the change is announced, so that the saved data says the reveals have been seen and
  // a return leads straight to the outro.
  revealsCompleted = true;
  InvokePowerhitDataChanged();
  PlayOutro();
}

void BobberBonusPickController::Cleanup() {
  // Stops a selection still playing or a wait for data, which would otherwise go on into the
  // reveals of a round already cleared.
  StopRoutines();
  ListenForOzzo(false);
  if (bobberRevealController) {
    bobberRevealController->OnBobberRevealsComplete.Remove(this, &BobberBonusPickController::OnPickRevealsComplete);
    bobberRevealController->Cleanup();
  }
  pickCount = 0;
  revealsCompleted = false;
  availablePicks.clear();
  assignedPicks.clear();
  PickControllerWithIdleButtonsBase::Cleanup();
}

// The player comes back

void BobberBonusPickController::HandlePowerhitData(const INetworkData& data) {
  // Either entry may be missing, and then its field stays as it is.
  if (const INetworkData seen = Find(data, REVEALS_COMPLETED_POWERHIT, DataType::Bool)) {
    revealsCompleted = seen.GetBoolData();
  }
  if (const INetworkData picked = Find(data, PICKED_INDICES_POWERHIT, DataType::IntArray)) {
    pickedIndices = picked.GetIntArrayData();
  }
  PickControllerWithIdleButtonsBase::HandlePowerhitData(data);
}

void BobberBonusPickController::OnActivePowerhitLoad() {
  PickControllerWithIdleButtonsBase::OnActivePowerhitLoad();
  TellPicksLeft();
  const bool isFinal = FinalPickSelected();
  for (int i = 0; i < static_cast<int>(bobberDisplays.size()); ++i) {
    BobberPickDisplay& display = *bobberDisplays[i];
    // While picks are left, the picked floats are only highlighted, as OnPickSelected does.
    if (!isFinal) {
      if (IsPicked(i)) display.DisplayHighlight(true);
      continue;
    }
    // With all picks made, each display goes straight to the state in which ShowSelection leaves
    // it, and the picked ones also idle for the reveal.
    display.StopIdle();
    display.StartPickingIdle();
    if (IsPicked(i)) {
      display.SnapSelected(false);
      display.StartRevealingIdle();
    } else {
      display.SnapNotSelected();
    }
  }
  // Reveals already seen aren't played again; the floats come in the same order as for
  // BeginBobberReveals.
  if (revealsCompleted) bobberRevealController->SnapAllReveals(SetupBobberReveals(), pickCount);
}

void BobberBonusPickController::OnActivePowerhitControl() {
  // The round goes on only when this flow is complete.
  powerhitControlFlow->PerformDelayAction({this, &BobberBonusPickController::PowerhitControlComplete});
}

void BobberBonusPickController::PowerhitControlComplete(IDelayElement&) { StartRoutine(GoOnWithData()); }

// Waits frame by frame until the count and enough floats are known. The saved data holds only
// indices and a flag, so the values of a finished choice have to be assigned anew before the
// reveals.
Routine BobberBonusPickController::GoOnWithData() {
  while (!HasRequiredData()) co_await NextFrame();
  if (revealsCompleted) {
    OnPickRevealsComplete();
  } else if (FinalPickSelected()) {
    AssignPickValues();
    Reveal();
  } else {
    EnterIdle();
  }
}

}  // namespace Games::MarrOzzo_5R_720W
