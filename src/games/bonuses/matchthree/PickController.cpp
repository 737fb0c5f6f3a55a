/*
 * Runs a pick game in which the player turns over chips until a jackpot level is complete. The
 * server's list gives the levels in the order of picking; ReadPicks derives from it the winning
 * level and the number of picks. Each picked chip is given its level, and the winning ones are
 * gathered in winningPicks. On the way out the flow delay starts one piece at a time on the
 * controller, which reports its end through an event. progressiveWinIndex outlives Cleanup and is
 * reset only when the outro is complete.
 */
#include "PickController.h"

#include "games/core/TellEach.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"
#include "platform/Log.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<Match3ChipPresentation> registeredMatch3ChipPresentation;
static const Registered<Match3PickController> registeredMatch3PickController;
static const Registered<Match3PickWinFlowDelay> registeredMatch3PickWinFlowDelay;

// A chip

void Match3ChipPresentation::Describe(Fields& fields) {
  PickButtonPresentation::Describe(fields);
  fields(NAMED(faces, allPicksCompleteFlow, winFlow, winMoveAnimation));
}

void Match3ChipPresentation::OnStarted() {
  if (winMoveAnimation) winMoveAnimation->AnimationFinished.Add(this, &Match3ChipPresentation::MovedHandler);
}

static void Tell(const DelayObject& flow, int index) {
  // Flows that take no int parameter are left as they are.
  if (const auto parameterized = flow.As<IParameterizedDelayElement<int>>()) parameterized->SetParameter(index);
}

void Match3ChipPresentation::SetProgressiveIndex(int index) {
  progressiveIndex = index;
  Tell(selectedFlow, index);
  Tell(powerhitSelectedFlow, index);
  Tell(winFlow, index);
  Tell(unpickedRevealFlow, index);
  SetMissedIndex(index);
}

void Match3ChipPresentation::SetMissedIndex(int index) {
  // Shows the one face that matches and hides the others; an index without a face hides them all.
  // progressiveIndex isn't touched, so a chip can show a level that it doesn't count for.
  for (int face = 0; face < static_cast<int>(faces.size()); ++face) {
    if (faces[face]) faces[face]->SetActive(face == index);
  }
}

void Match3ChipPresentation::StartWinFlow() { winFlow->PerformDelayAction({this, &Match3ChipPresentation::WinShown}); }

void Match3ChipPresentation::StartWinMoveAnimation(glm::vec3 endPos) {
  // Without an animation the chip counts as moved at once, so that whoever waits still gets an
  // answer.
  if (!winMoveAnimation) return MovedHandler();
  // Cleanup puts the chip back here. It stays empty for chips that never moved, whose position is
  // then left alone.
  home = Owner().localPosition;
  winMoveAnimation->Initialize(endPos);
  winMoveAnimation->Play();
}

void Match3ChipPresentation::MovedHandler() {
  if (Running()) StartRoutine(HideSoon());
  // Reported right away, while the chip stays visible for another half second.
  WinMoveAnimationComplete(*this);
}

Routine Match3ChipPresentation::HideSoon() {
  co_await Seconds(0.5f);
  Owner().SetActive(false);
}

// Only those that lie face down tempt the player.
void Match3ChipPresentation::EnterIdle() {
  if (!picked) PickButtonPresentation::EnterIdle();
}

void Match3ChipPresentation::ExitIdle() {
  if (!picked) PickButtonPresentation::ExitIdle();
}

void Match3ChipPresentation::Cleanup() {
  // Comes first, because a HideSoon that is still waiting would hide the chip again after it has
  // been shown.
  StopRoutines();
  Owner().SetActive(true);
  if (home) Owner().localPosition = *std::exchange(home, {});
  PickButtonPresentation::Cleanup();
}

// All of them

void Match3PickController::ProgressiveCelebration::SetWon(int wonProgressiveIndex) const {
  if (progressiveWonCondition) progressiveWonCondition->SetPasses(wonProgressiveIndex == progressiveIndex);
}

void Match3PickController::ProgressiveCelebration::SetValueText(std::int64_t winValue) const {
  for (const Ref<Label>& label : summaryTextAreas) {
    if (label) label->text = Format("{0:n0}", winValue);
  }
}

void Match3PickController::Describe(Fields& fields) {
  PickControllerWithIdleButtonsBase::Describe(fields);
  fields(NAMED(winMeter, summaryCelebrations, chipChosenHolder, megaChipHolder, winPickEndPoints));
}

INetworkData Match3PickController::PowerhitData() const {
  return Integration::ObjectData(featureName, {Integration::IntArrayData("PickedIndices", pickedIndices)});
}

bool Match3PickController::FinalPickSelected() const {
  // Before the server's picks are read pickCount may be 0, which would otherwise match an empty
  // list and end the game before it began.
  if (pickedIndices.empty()) return false;
  return static_cast<int>(pickedIndices.size()) == pickCount || pickButtons->AvailablePickButtons().empty();
}

void Match3PickController::HandleServerData(const INetworkData& data) {
  if (const INetworkData picks = Find(data, "Picks", DataType::IntArray)) {
    // The order matters: ReadPicks may determine progressiveWinIndex, by which the celebrations
    // are chosen, and the sum must be set before it is shown as text.
    ReadPicks(picks.GetIntArrayData());
    SetTotalPickSum(LongAt(data, "TotalBonusWin"));
    for (const ProgressiveCelebration& celebration : summaryCelebrations) {
      celebration.SetWon(progressiveWinIndex);
      if (celebration.progressiveIndex == progressiveWinIndex) celebration.SetValueText(TotalPickSum());
    }
    if (winMeter) winMeter->ChangeValue(TotalPickSum());
  } else if (const INetworkData won = Find(data, "ProgWon", DataType::Int)) {
    // Names the winning level ahead of the picks; ReadPicks then looks for this level instead of
    // counting.
    progressiveWinIndex = won.GetIntData();
  }
  PickControllerWithIdleButtonsBase::HandleServerData(data);
}

// The first level that is there three times has won, unless the server has named one before.
void Match3PickController::ReadPicks(const std::vector<int>& picks) {
  availablePicks.clear();
  for (const int level : picks) availablePicks.push_back(MakeCounted<int>(level));
  const auto last = std::ranges::find(picks.rbegin(), picks.rend(), progressiveWinIndex);
  // Counts up to and including the last chip of the named level. In [2, 0, 1, 2, 0, 2] with level
  // 0 named, that is the fifth pick, so pickCount is 5. If the level isn't in the list the result
  // is 0, and the loop below decides.
  pickCount = static_cast<int>(picks.rend() - last);
  std::map<int, int> found;
  for (int pick = 0; pick < static_cast<int>(picks.size()) && pickCount == 0; ++pick) {
    // With no level named, the same list reaches its third 2 at index 5, so level 2 wins and
    // pickCount is 6. If no level comes up three times, pickCount stays 0.
    if (++found[picks[pick]] < 3) continue;
    progressiveWinIndex = picks[pick];
    pickCount = pick + 1;
  }
}

// A pick

void Match3PickController::OnPickSelected(IPickButton& pick) {
  PickControllerWithIdleButtonsBase::OnPickSelected(pick);
  const Counted<int> value = GetPickValue(pick.PickIndex());
  // Level 0 has a sound of its own; a pick without a value gets the ordinary one.
  const Ref<AudioHolder>& sound = value && *value == 0 ? megaChipHolder : chipChosenHolder;
  if (sound) sound->PlayOneShot();  // the last one may still be heard
  RememberWinningChip(&pick);
}

void Match3PickController::RememberWinningChip(const Ref<IPickButton>& pick) {
  const auto chip = pick.As<Chip>();
  // Compares the level that the chip has been given, so it must be called after
  // SetProgressiveIndex.
  if (chip && chip->ProgressiveIndex() == progressiveWinIndex) winningPicks.push_back(chip);
}

void Match3PickController::AssignPickValues() {
  PickControllerWithIdleButtonsBase::AssignPickValues();
  for (const Ref<IPickButton>& button : pickButtons->PickButtons()) {
    const auto chip = button.As<Chip>();
    if (!chip) continue;
    const Counted<int> value = GetPickValue(chip->PickIndex());
    const bool isPicked = value && IsPicked(chip->PickIndex());
    // A chip that wasn't picked stays unrevealed, so it doesn't count as a winner, yet it already
    // carries the face of its value. SetProgressiveIndex also sets the face, so SetMissedIndex has
    // to follow it.
    chip->SetProgressiveIndex(isPicked ? *value : Chip::unrevealed);
    if (value) chip->SetMissedIndex(*value);
  }
}

// The player comes back

void Match3PickController::HandlePowerhitData(const INetworkData& data) {
  if (const INetworkData saved = Find(data, "PickedIndices", DataType::IntArray)) {
    const std::vector<int> picked = saved.GetIntArrayData();
    // Needs pickCount, so the server's picks must have been read before. With a pickCount of 5,
    // six saved picks can't belong to this round; they are forgotten, and pickedIndices stays as
    // it was.
    if (static_cast<int>(picked.size()) <= pickCount) {
      pickedIndices = picked;
    } else {
      PowerHitFlows::Forget();
      Platform::Log::Error(Format("Invalid power hit data.  Power hit count: {0}.  Max this round: {1}",
                                  static_cast<int>(picked.size()), pickCount));
    }
  }
  PickControllerWithIdleButtonsBase::HandlePowerhitData(data);
  // Restored picks don't pass through OnPickSelected, so the winners are gathered anew from the
  // saved indices.
  winningPicks.clear();
  for (const int index : pickedIndices) RememberWinningChip(pickButtons->Item(index));
}

// The server may have named the jackpot already, with the spin that leads here.
void Match3PickController::Cleanup() {
  PickControllerWithIdleButtonsBase::Cleanup();
  availablePicks.clear();
  winningPicks.clear();
  if (!winMeter) return;
  winMeter->ChangeValue(0);
  winMeter->InterruptReset(false);
}

void Match3PickController::OnOutroComplete() {
  // Only now may the level go; until here the win flow, the reveal and the celebrations depend on
  // it.
  progressiveWinIndex = -1;
  PickControllerWithIdleButtonsBase::OnOutroComplete();
}

// The way out

void Match3PickController::PlayOutro() {
  for (const Ref<IPickButton>& button : pickButtons->AvailablePickButtons()) {
    if (const auto chip = button.As<Chip>()) chip->OnAllPicksCompleted();
  }
  if (winPickEndPoints.size() > 1 && winPickEndPoints[1]) {
    const glm::vec3 center = winPickEndPoints[1]->WorldPosition();
    // Puts the chip farthest from the middle end point first. Chips at distances 1, 5 and 3 end up
    // as 5, 3, 1 and move to end points 0, 1 and 2 in that order. The first one also reports for
    // all. This happens before the base class starts the outro, which relies on the order.
    std::ranges::stable_sort(winningPicks, std::ranges::greater(), [&](const Ref<Chip>& chip) {
      return glm::distance(chip->Owner().WorldPosition(), center);
    });
  }
  PickControllerWithIdleButtonsBase::PlayOutro();
}

void Match3PickController::StartWinFlow() {
  if (winningPicks.empty()) return WinFlowComplete();
  // Only the first chip reports, and it is connected before the flows start, since one may end at
  // once. The flows run over a copy, so that a change to winningPicks meanwhile does no harm.
  winningPicks.front()->WinFlowComplete.AddUnique(this, &Match3PickController::WinShown);
  TellEach(std::vector(winningPicks), "StartWinFlow", [](Chip& chip) { chip.StartWinFlow(); });
}

void Match3PickController::WinShown(Chip& chip) {
  // Disconnected before the report, so that a later win flow of the same chip doesn't report for
  // this one.
  chip.WinFlowComplete.Remove(this, &Match3PickController::WinShown);
  WinFlowComplete();
}

void Match3PickController::MoveWinningChipsToCenter() {
  const std::vector<Ref<Chip>> chips = winningPicks;
  // Each chip needs an end point of its own. With three chips and two points none of them moves,
  // and the step is over at once.
  if (chips.empty() || winPickEndPoints.size() < chips.size()) return WinMoveAnimationComplete();
  chips.front()->WinMoveAnimationComplete.AddUnique(this, &Match3PickController::Moved);
  for (size_t i = 0; i < chips.size(); ++i) {
    if (chips[i] && winPickEndPoints[i]) chips[i]->StartWinMoveAnimation(winPickEndPoints[i]->WorldPosition());
  }
}

void Match3PickController::Moved(Chip& chip) {
  chip.WinMoveAnimationComplete.Remove(this, &Match3PickController::Moved);
  WinMoveAnimationComplete();
}

std::vector<Ref<Match3ChipPresentation>> Match3PickController::OtherChips() const {
  std::vector<Ref<Chip>> others;
  for (const Ref<IPickButton>& button : pickButtons->PickButtons()) {
    const auto chip = button.As<Chip>();
    // Takes picked chips of other levels as well as those that are still unrevealed.
    if (chip && chip->ProgressiveIndex() != progressiveWinIndex) others.push_back(chip);
  }
  return others;
}

// All at once; the first of them says when they are gone.
void Match3PickController::PlayUnpickedReveal() {
  const std::vector<Ref<Chip>> others = OtherChips();
  if (others.empty()) return OnUnpickedRevealFlowComplete();
  // Set before the flows start, because Revealed compares with it and may be called immediately.
  lastRevealed = others.front();
  for (const Ref<Chip>& chip : others) {
    chip->OnUnpickedRevealFlowComplete.AddUnique(this, &Match3PickController::Revealed);
  }
  TellEach(others, "PlayUnpickedRevealFlow", [](Chip& chip) { chip.PlayUnpickedRevealFlow(); });
}

void Match3PickController::Revealed(IPickButton& button) {
  button.OnUnpickedRevealFlowComplete.Remove(this, &Match3PickController::Revealed);
  // Each chip hides itself when its own flow ends, but only the remembered one ends the whole
  // reveal.
  button.GameObject().SetActive(false);
  if (lastRevealed.Get() == &button) OnUnpickedRevealFlowComplete();
}

void Match3PickWinFlowDelay::OnStarted() {
  if (!pickController) return;
  // pickAction serves as the index, so the order here must follow the values of PickAction. Hide
  // has no event and must not be looked up.
  Event<>* const over[] = {&pickController->WinFlowComplete, &pickController->OnUnpickedRevealFlowComplete,
                           &pickController->WinMoveAnimationComplete};
  if (pickAction != PickAction::Hide) {
    over[static_cast<size_t>(pickAction)]->Add(this, &Match3PickWinFlowDelay::PieceOver);
  }
}

void Match3PickWinFlowDelay::Perform() {
  // Hide has nothing to wait for and finishes here, as does a delay without a controller. The
  // other actions are over when the controller raises the event connected in OnStarted.
  if (!pickController || pickAction == PickAction::Hide) return Finish();
  if (pickAction == PickAction::StartWinFlow) pickController->StartWinFlow();
  if (pickAction == PickAction::PlayUnpickedReveal) pickController->PlayUnpickedReveal();
  if (pickAction == PickAction::MoveToCenter) pickController->MoveWinningChipsToCenter();
}

void Match3PickWinFlowDelay::Rest() {
  // The hiding itself is done here and not in Perform. It covers all buttons, picked or not.
  if (pickAction != PickAction::Hide || !pickButtons) return;
  for (const Ref<IPickButton>& button : pickButtons->PickButtons()) {
    if (button) button->GameObject().SetActive(false);
  }
}

}  // namespace Games::Shared
