/*
 * Runs one room of blocks, from the server's values to the fade-out. Each pick is recorded at
 * once, but only one block is revealed at a time, and the others wait in queuedPicks. When the
 * last reveal is over, the outro shows what was missed, fades the blocks and sends the won keys to
 * the centre before it reports the end. A returning player gets the same state from the recorded
 * indices, with each block shown as finished. The container has to be set before a round can use
 * its blocks, and Cleanup lets it go again.
 */
#include "TorveLissaBlockPickController.h"

#include "TorveLissaDoorPickController.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/data/DataForwarderUtility.h"
#include "integration/cabinet/ICabinetManager.h"
#include "platform/Log.h"

namespace Games::TorveLissaPAR {

using namespace DataForwarderUtility;

static const Registered<TorveLissaBlockPickController> registeredTorveLissaBlockPickController;

void TorveLissaBlockPickController::Describe(Fields& fields) {
  PickControllerWithIdleButtonsBase::Describe(fields);
  fields(NAMED(unpickedKeyRevealTiming, waitBetweenUnpickedKeysCredits, doorPickController, isFinalRoundCondition,
               picksRemainingText));
}

Ref<TorveLissaBlockPickHelper> TorveLissaBlockPickController::FindHelper() {
  // Other methods use blockHelper without asking, so Initialize or HandlePowerhitData has to come
  // before them.
  if (!blockHelper) blockHelper = TorveLissaBlockPickHelper::Instance();
  return blockHelper;
}

std::vector<Ref<TorveLissaBlockPickButton>> TorveLissaBlockPickController::Blocks() const {
  std::vector<Ref<Block>> blocks;
  for (const auto& button : pickButtons ? pickButtons->PickButtons() : IPickButtonContainer::Buttons()) {
    // Null or foreign buttons are left out, so callers can use each block unchecked. Without a
    // container the list is empty.
    if (const auto block = button.As<Block>()) {
      blocks.push_back(block);
    } else {
      Platform::Log::Warning("!!! PICK BUTTON WRONG TYPE OR NULL !!!");
    }
  }
  return blocks;
}

// Nobody can break a block before he is in the room.
void TorveLissaBlockPickController::SetBlockPickContainer(const Ref<IPickButtonContainer>& container) {
  if (pickButtons) {
    // Otherwise the blocks of the room left behind could still report picks to this one.
    pickButtons->OnPickSelected.Remove(this, &TorveLissaBlockPickController::OnPickSelected);
    pickButtons->OnPickSelectedFlowComplete.Remove(this, &TorveLissaBlockPickController::OnPickButtonFlowComplete);
  }
  pickButtons = container;
  if (pickButtons) pickButtons->EnableAll(false);
}

// The server

void TorveLissaBlockPickController::HandleServerData(const INetworkData& round) {
  // Without a round the earlier values stay. totalPicks is read before the loop, which needs it to
  // tell opened values from missed ones.
  if (!round) return;
  currentMultiplier = static_cast<int>(LongAt(round, "Multiplier", 1));
  totalPicks = static_cast<int>(LongAt(round, "PicksPerCycle"));
  availablePicks.clear();
  const INetworkData picks = Find(round, "AvailablePicks", DataType::ObjectArray);
  for (const INetworkData& pick : picks ? picks.GetObjectArrayData() : std::vector<INetworkData>()) {
    const std::int64_t total = LongAt(pick, "TotalAward");
    // What the player has not opened adds nothing, whatever it says.
    if (static_cast<int>(availablePicks.size()) < totalPicks) SetTotalPickSum(std::max(TotalPickSum(), total));
    availablePicks.push_back(MakeCounted<TorveLissaBlockPickValue>(
        LongAt(pick, "PickValue"), total, LongAt(pick, "PickSum"), false, TextAt(pick, "PickType") == "NextRound"));
  }
  PickControllerWithIdleButtonsBase::HandleServerData(round);
}

INetworkData TorveLissaBlockPickController::PowerhitData() const {
  // The indices are enough: the values come from the server's round again, and HandlePowerhitData
  // reads this same field.
  return Integration::ObjectData(featureName, {Integration::IntArrayData("PickedIndices", pickedIndices)});
}

bool TorveLissaBlockPickController::HasRequiredData() const {
  // Three picks with only two values are not enough to go on.
  return !availablePicks.empty() && availablePicks.size() >= pickedIndices.size();
}

// Nobody waits for blocks that aren't there.
bool TorveLissaBlockPickController::FinalPickSelected() const {
  // Of 5 picks in a room with 4 blocks, the fourth is the last. Before any round has come,
  // totalPicks is 0 and this is true as well.
  if (static_cast<int>(pickedIndices.size()) >= totalPicks) return true;
  return !pickedIndices.empty() && pickButtons && pickButtons->AvailablePickButtons().empty();
}

// Picks

void TorveLissaBlockPickController::TellPicksLeft() {
  if (picksRemainingText)
    picksRemainingText->text = std::to_string(totalPicks - static_cast<int>(pickedIndices.size()));
}

void TorveLissaBlockPickController::Initialize() {
  TellPicksLeft();
  if (FindHelper()) blockHelper->ResetKeysWonConditions();
  Integration::CabinetInterface::ICabinetManager::Instance()->SetIncrementScore(true);
  queuedPicks.clear();
  if (pickButtons) PickControllerWithIdleButtonsBase::Initialize();
}

void TorveLissaBlockPickController::OnIntroComplete() {
  if (doorPickController) doorPickController->Cleanup();
  // A round that is already complete goes straight to its outro. The data is asked for first,
  // since without any the final pick would seem to have been made.
  if (HasRequiredData() && FinalPickSelected()) return PlayOutro();
  PickControllerWithIdleButtonsBase::OnIntroComplete();
}

// There is nothing to cut short yet.
void TorveLissaBlockPickController::EnterIdle() {
  PickControllerWithIdleButtonsBase::EnterIdle();
  if (!currentPlayingButtonReveal) blockHelper->EnableSlamButton(false);
}

void TorveLissaBlockPickController::OnPickSelected(IPickButton& pick) {
  // Recorded before all else, as the picks left, the final pick and the saved record depend on it.
  // An index that is already there is not counted twice.
  if (!IsPicked(pick.PickIndex())) pickedIndices.push_back(pick.PickIndex());
  if (pickedIndices.size() == 1) blockHelper->UpdateMessages(true, true);
  TellPicksLeft();
  if (FinalPickSelected()) ExitIdle();
  AssignPickValues();
  InvokeAwardUpdated();
  InvokePowerhitDataChanged();
  const auto block = dynamic_cast<Block*>(&pick);
  if (!block) return;
  block->Enable(false);
  // While another block is being revealed, this one only shows that it has been chosen, and
  // OnPickRevealComplete gets to it later.
  if (currentPlayingButtonReveal) {
    block->PlaySelectedAnimation();
    queuedPicks.push_back(block);
  } else {
    blockHelper->StartAudio(TvLiPresType::BlockSelect);
    PlayPickButtonReveal(block);
  }
}

void TorveLissaBlockPickController::PlayPickButtonReveal(const Ref<Block>& block) {
  // Must be set before the reveal, which can call back at once. Set afterwards, it would stay
  // behind, and each later pick would be queued with nothing left to start it.
  currentPlayingButtonReveal = block;
  block->RevealPickedValues({this, &TorveLissaBlockPickController::OnPickRevealComplete},
                            GetPickValue(block->PickIndex()), currentMultiplier);
}

void TorveLissaBlockPickController::OnPickRevealComplete() {
  currentPlayingButtonReveal = {};
  // The queue goes first: even after the final pick, the outro waits until each chosen block has
  // had its reveal. With picks still left and none queued, nothing happens here.
  if (!queuedPicks.empty()) {
    GameLoadUtility::RunAfterGameReceivesControl({this, &TorveLissaBlockPickController::PlayQueuedPickButtonReveal});
  } else if (FinalPickSelected()) {
    GameLoadUtility::RunAfterGameReceivesControl({this, &TorveLissaBlockPickController::RevealOver});
  }
}

void TorveLissaBlockPickController::PlayQueuedPickButtonReveal() {
  // The call was put off, and Cleanup may have emptied the queue since then.
  if (queuedPicks.empty()) return;
  const Ref<Block> next = queuedPicks.front();
  queuedPicks.erase(queuedPicks.begin());
  // A block that has gone counts as revealed, so the next one gets its turn.
  next ? PlayPickButtonReveal(next) : OnPickRevealComplete();
}

// In the end those that he has not broken hold something, too.
void TorveLissaBlockPickController::AssignPickValues() {
  PickControllerWithIdleButtonsBase::AssignPickValues();
  if (!FinalPickSelected()) return;
  for (const auto& block : Blocks()) {
    if (!block->Picked()) block->SetPickValues(GetPickValue(block->PickIndex()), currentMultiplier);
  }
}

// What he has missed

void TorveLissaBlockPickController::PlayOutro() {
  blockHelper->UpdateMessages(false, false);
  if (!autoRevealDimAmounts) return PickControllerBase::PlayOutro();  // the wall stays as it is
  blockHelper->EnableSlamButton(true, {this, &TorveLissaBlockPickController::OnUnpickedRevealSlammed});
  if (Running()) {
    StartRoutine(RevealUncpickedValues());
  } else {
    // Without routines the missed values are passed over.
    PlayOutroStep();
  }
}

// Goes through the missed blocks twice, first for the keys and then for the coins of all, those
// with keys included. The first of each pass doesn't wait: with a timing of 0.5, three keys show
// at 0, 0.5 and 1 second. Blocks are checked again after each wait, since they may have gone by
// then.
Routine TorveLissaBlockPickController::RevealUncpickedValues() {
  std::vector<Ref<Block>> missed = Blocks();
  std::erase_if(missed, [](const Ref<Block>& block) { return block->Picked(); });
  bool isFirst = true;
  for (const Ref<Block>& block : missed) {
    const auto value = block ? GetPickValue(block->PickIndex()) : nullptr;
    if (!value || !value->NextRoundAwarded) continue;
    if (!std::exchange(isFirst, false) && unpickedKeyRevealTiming > 0) co_await Seconds(unpickedKeyRevealTiming);
    if (block) block->DisplayKey(false);
  }
  co_await Seconds(waitBetweenUnpickedKeysCredits);
  isFirst = true;
  for (const Ref<Block>& block : missed) {
    if (!std::exchange(isFirst, false) && unpickedRevealTiming > 0) co_await Seconds(unpickedRevealTiming);
    if (block) block->DisplayCreditsValue(false);
  }
  PlayOutroStep();
}

void TorveLissaBlockPickController::OnUnpickedRevealSlammed() {
  // Must come first, or the routine would go on revealing and reach PlayOutroStep a second time.
  StopRoutines();
  for (const auto& block : Blocks()) {
    if (block->Picked()) continue;
    const auto value = GetPickValue(block->PickIndex());
    value && value->NextRoundAwarded ? block->DisplayKey(true) : block->DisplayCreditsValue(true);
  }
  PlayOutroStep();
}

void TorveLissaBlockPickController::PlayOutroStep() {
  // From here on a slam could start the outro again.
  blockHelper->EnableSlamButton(false);
  outroDelay->PerformDelayAction({this, &TorveLissaBlockPickController::StartBlockFadeOut});
}

void TorveLissaBlockPickController::StartBlockFadeOut(IDelayElement&) {
  const bool isLast = isFinalRoundCondition && isFinalRoundCondition->Passes();
  // After the final room no fade is played and no key flies.
  if (isLast || !Running()) return InvokePresentationComplete();
  float longest = 0;
  // All fade together, so the wait is that of the slowest: 0.5 and 0.8 seconds give 0.8.
  for (const auto& block : Blocks()) longest = std::max(longest, block->PlayFadeOut(false));
  StartRoutine(WaitForBLockFadeOut(longest));
}

Routine TorveLissaBlockPickController::WaitForBLockFadeOut(float waitTime) {
  co_await Seconds(waitTime);
  std::vector<Ref<SceneObject>> keys;
  for (const auto& block : Blocks()) {
    const auto value = GetPickValue(block->PickIndex());
    // Only keys that the player has won take part; missed ones have just faded.
    if (block->Picked() && value && value->NextRoundAwarded) keys.push_back(&block->Owner());
  }
  const float flight = blockHelper->AnimateKeysToCenter(keys);
  co_await Seconds(flight);
  InvokePresentationComplete();
}

void TorveLissaBlockPickController::Cleanup() {
  StopRoutines();
  // The base class cleans up while the container is still set; after that it is let go.
  if (pickButtons) PickControllerWithIdleButtonsBase::Cleanup();
  pickButtons = {};
  queuedPicks.clear();
  currentPlayingButtonReveal = {};
  if (blockHelper) blockHelper->Cleanup();
}

// The player comes back

void TorveLissaBlockPickController::HandlePowerhitData(const INetworkData& record) {
  const INetworkData picked = Find(record, "PickedIndices", DataType::IntArray);
  // Without a record this is a room with no picks yet.
  pickedIndices = picked ? picked.GetIntArrayData() : std::vector<int>();
  if (pickButtons) PickControllerWithIdleButtonsBase::HandlePowerhitData(record);
  TellPicksLeft();
  if (FindHelper()) blockHelper->ResetKeysWonConditions();
  queuedPicks.clear();
}

void TorveLissaBlockPickController::OnActivePowerhitLoad() {
  PickControllerBase::OnActivePowerhitLoad();
  TellPicksLeft();
  AssignPickValues();
  std::int64_t won = 0;
  for (const auto& block : Blocks()) {
    const auto value = block->Picked() ? GetPickValue(block->PickIndex()) : nullptr;
    if (!value) continue;
    // Done again for the picked blocks, so that each has its value before it is drawn in its final
    // state.
    block->SetPickValues(value, currentMultiplier);
    // The meter takes the highest total, not their sum: 100 and 300 give 300.
    won = std::max(won, value->TotalAward);
    if (value->NextRoundAwarded) {
      // Keys are counted one by one here and displayed together after the loop.
      blockHelper->IncrementKeysAwarded(false);
      block->DisplayKey(true);
    } else {
      block->DisplayCreditsValue(true);
    }
  }
  if (won > 0) blockHelper->SnapWinRollupMeter(won);
  blockHelper->DisplayKeysAwarded(true);
  blockHelper->UpdateMessages(true, !pickedIndices.empty());
}

void TorveLissaBlockPickController::OnActivePowerhitControl() {
  // The base version is called on purpose, past this class's own: that one would reset the keys
  // just counted in OnActivePowerhitLoad.
  if (pickButtons) PickControllerWithIdleButtonsBase::Initialize();
  PickControllerWithIdleButtonsBase::OnActivePowerhitControl();
}

}  // namespace Games::TorveLissaPAR
