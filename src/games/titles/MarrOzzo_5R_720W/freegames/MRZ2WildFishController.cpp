/*
 * Sends pike to the cells that the floats have made wild, and puts wild symbols there once the
 * reels stand. Cells are queued on the pike first, then Perform starts them and keeps those under
 * way in animatingFish; when the last one arrives, OnAllFishToReelsComplete tells whoever waits. A
 * pike that arrives switches on an overlay, which covers its cell while the reel may still turn.
 * SwapReelSymbols later hides the overlays and spawns the symbols themselves. Outside the free
 * games, PikeRunDelay does the same for wilds that the symbol window has but the reels don't show.
 */
#include "MRZ2WildFishController.h"

#include "base/commands/play/Machines.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::MarrOzzo_5R_720W {

using namespace AnimationExtensions;

static const Registered<MRZ2WildFish> registeredMRZ2WildFish;
static const Registered<MRZ2WildFishController> registeredMRZ2WildFishController;
static const Registered<PikeRunDelay> registeredPikeRunDelay;

static constexpr char WILD[] = "WW";  // for the server, whatever the pike leave

// One pike

void MRZ2WildFish::Initialize() {
  moveAnimation = Get<ProgramaticAnimation>();
  if (moveAnimation) moveAnimation->SetObjectToAnimate(&Owner());
  for (const auto& clip : {resetClip, swimAnimation, fadeOutClip}) EnsureClip(animationPlayer, clip);
}

// Queues the pike and makes it visible. Without initializePosition it just waits there, and its
// flight has no new end yet.
void MRZ2WildFish::SetupForAward(const Ref<SceneObject>& overlay, int targetReel, bool initializePosition) {
  IsQueued = true;
  TargetReel = targetReel;
  wildOverlay = overlay;
  Owner().SetActive(true);
  if (!initializePosition || !moveAnimation || !overlay) return;
  glm::vec3 end = overlay->WorldPosition();
  // The pike keeps its own depth: one at z -3 bound for an overlay at (2, 5, 0) swims to (2, 5,
  // -3).
  end.z = Owner().WorldPosition().z;
  moveAnimation->Initialize(end);
}

void MRZ2WildFish::Perform() {
  // Without a flight the pike is there at once, so the overlay and the completion still come.
  if (!moveAnimation) return Arrive();
  moveAnimation->AnimationFinished.AddUnique(this, &MRZ2WildFish::Arrive);
  if (swimAnimation && animationPlayer) animationPlayer->Play(swimAnimation->name);
  moveAnimation->Play();
}

void MRZ2WildFish::Arrive() {
  if (moveAnimation) moveAnimation->AnimationFinished.Remove(this, &MRZ2WildFish::Arrive);
  // The cell is wild before the pike fades, so that nothing else shows beneath it.
  if (wildOverlay) wildOverlay->SetActive(true);
  fade = StartRoutine(FadeOut());
}

Routine MRZ2WildFish::FadeOut() {
  if (fadeOutClip && animationPlayer) {
    animationPlayer->Stop();
    SampleAnimationWithoutPlaying(animationPlayer, swimAnimation);
    animationPlayer->Play(fadeOutClip->name);
    co_await Seconds(fadeOutClip->length);
  }
  // The pike is put away before the event, so listeners may queue it again.
  Leave();
  OnMoveToReelsComplete(*this);
}

// Leaves the same picture as an arrival but raises no event; the caller has to keep its own list
// and waiters in order.
void MRZ2WildFish::Slam() {
  fade.Stop();
  if (moveAnimation) {
    // Unhooked before the stop, so that stopping can't count as an arrival and start a fade.
    moveAnimation->AnimationFinished.Remove(this, &MRZ2WildFish::Arrive);
    moveAnimation->Stop();
  }
  if (wildOverlay) wildOverlay->SetActive(true);
  Leave();
}

// Back to where it waits for the next time. A flight that is switched off jumps to its end.
void MRZ2WildFish::Leave() {
  SampleAnimationWithoutPlaying(animationPlayer, resetClip);
  Owner().SetActive(false);
  if (moveAnimation) moveAnimation->Cleanup();
}

// All of them

void MRZ2WildFishController::Describe(Fields& fields) {
  fields(NAMED(leftFish, rightFish, replaceSymbolName, reelContainer, symbolWindowForwarder, overlays));
}

// The order matters, as cells are handed out along it: left pike first, then right.
std::vector<Ref<MRZ2WildFish>> MRZ2WildFishController::AllFish() const {
  std::vector<Ref<MRZ2WildFish>> all = leftFish;
  all.insert(all.end(), rightFish.begin(), rightFish.end());
  std::erase(all, nullptr);
  return all;
}

void MRZ2WildFishController::OnStarted() {
  for (const auto& fish : AllFish()) {
    fish->Initialize();
    fish->OnMoveToReelsComplete.Add(this, &MRZ2WildFishController::FishArrived);
  }
}

MRZ2WildFishController::WildInfo::WildInfo(std::span<const MRZ2TotalBobberValue> bobbers) {
  for (const auto& bobber : bobbers) {
    stacks.insert(stacks.end(), bobber.WildStackPositions.begin(), bobber.WildStackPositions.end());
    singles.insert(singles.end(), bobber.IndividualWildPositions.begin(), bobber.IndividualWildPositions.end());
  }
}

// Null for a place without an overlay, also outside the grid; such a cell gets no pike.
Ref<SceneObject> MRZ2WildFishController::Overlay(int reel, int row) const {
  if (reel < 0 || reel >= static_cast<int>(overlays.size())) return nullptr;
  const auto& rows = overlays[reel].list;
  return row >= 0 && row < static_cast<int>(rows.size()) ? rows[row] : nullptr;
}

// The middle reel comes first, as it is the highest. The outer ones become wild without any pike.
void MRZ2WildFishController::SetupForSpin(const MRZ2BonusData& data, bool initializePosition) {
  const WildInfo wilds(data.Current());
  std::vector<Cell> cells;
  // With stacks on reels 0 and 2, four overlay rows and a single at (3, 1), the cells are (2, 0)
  // to (2, 3) and then (3, 1). Reel 0 is left to SwapReelSymbols.
  for (const int reel : {2, 1, 3}) {
    if (std::ranges::count(wilds.stacks, reel) == 0 || reel >= static_cast<int>(overlays.size())) continue;
    for (int row = 0; row < static_cast<int>(overlays[reel].list.size()); ++row) cells.emplace_back(reel, row);
  }
  cells.insert(cells.end(), wilds.singles.begin(), wilds.singles.end());
  SetupForCells(cells, initializePosition);
}

void MRZ2WildFishController::SetupForCells(const std::vector<Cell>& cells, bool initializePosition) {
  const auto fish = AllFish();
  // When there are more cells than pike, the last cells go without one. They still become wild in
  // SwapReelSymbols, which doesn't depend on the pike.
  for (size_t i = 0; i < std::min(cells.size(), fish.size()); ++i) {
    const auto [reel, row] = cells[i];
    if (const auto overlay = Overlay(reel, row)) fish[i]->SetupForAward(overlay, reel, initializePosition);
  }
}

bool MRZ2WildFishController::Perform() {
  for (const auto& fish : AllFish()) {
    // Taken out of the queue at once, so that another Perform doesn't send the same pike again.
    if (!std::exchange(fish->IsQueued, false)) continue;
    animatingFish.push_back(fish);
    IsPerforming = true;
    fish->Perform();
  }
  // Asks the list and not how many were started, as a pike without flight or fade may already have
  // arrived.
  return !animatingFish.empty();
}

void MRZ2WildFishController::FishArrived(MRZ2WildFish& fish) {
  std::erase(animatingFish, Ref<MRZ2WildFish>(&fish));
  IsPerforming = !animatingFish.empty();
  if (!IsPerforming) OnAllFishToReelsComplete();
}

// Raises no completion event, so whoever slams has to go on by himself.
void MRZ2WildFishController::Slam() {
  IsPerforming = false;
  for (const auto& fish : std::exchange(animatingFish, {})) fish->Slam();
}

void MRZ2WildFishController::SlamFishOnReel(int reelIndex) {
  const auto there = [&](const Ref<MRZ2WildFish>& fish) { return fish->TargetReel == reelIndex; };
  for (const auto& fish : std::vector(animatingFish)) {
    if (there(fish)) fish->Slam();
  }
  // The event comes only if this reel had pike under way and they were the last. A reel without
  // any must not report completion again.
  if (std::erase_if(animatingFish, there) == 0 || !animatingFish.empty()) return;
  IsPerforming = false;
  OnAllFishToReelsComplete();  // the other reels wait for it
}

void MRZ2WildFishController::Cleanup() {
  for (const auto& fish : AllFish()) fish->Cleanup();
}

// What they leave

void MRZ2WildFishController::Replace(int reel, int row) {
  if (reel < 0 || reel >= reelContainer->ReelCount() || row < 0 || row >= reelContainer->reels[reel]->ReelHeight())
    return;
  reelContainer->reels[reel]->SpawnSymbol(row, replaceSymbolName);
}

void MRZ2WildFishController::HideOverlays(std::optional<int> reelIndex) {
  for (int reel = 0; reel < static_cast<int>(overlays.size()); ++reel) {
    if (reelIndex && *reelIndex != reel) continue;
    for (const auto& overlay : overlays[reel].list) {
      if (overlay) overlay->SetActive(false);
    }
  }
}

void MRZ2WildFishController::SwapReelSymbols(const MRZ2BonusData& data, std::optional<int> reelIndex) {
  HideOverlays(reelIndex);
  // Last and not Current: the answer to the spin is in by now, so what was in force for this game
  // has moved one back. SetupForSpin ran before it and used Current.
  const WildInfo wilds(data.Last());
  for (const auto& [reel, row] : wilds.singles) {
    if (!reelIndex || *reelIndex == reel) Replace(reel, row);
  }
  for (const int reel : wilds.stacks) {
    // Here a stack on any reel counts, the outer ones too, and fills the whole height.
    if ((reelIndex && *reelIndex != reel) || reel < 0 || reel >= reelContainer->ReelCount()) continue;
    for (int row = 0; row < reelContainer->reels[reel]->ReelHeight(); ++row) Replace(reel, row);
  }
}

// The strips know nothing of them: who comes back sees them again.
void MRZ2WildFishController::AllDataForwarded(const std::string& command) {
  if (command == ServerCommands::GetMachineInfo) ShowMissingWilds();
}

std::vector<MRZ2WildFishController::Cell> MRZ2WildFishController::MissingWilds() const {
  std::vector<Cell> cells;
  const SymbolNames window = symbolWindowForwarder ? symbolWindowForwarder->SymbolWindow() : SymbolNames();
  for (int reel = 0; reel < std::min(static_cast<int>(window.size()), reelContainer->ReelCount()); ++reel) {
    for (int row = 0; row < static_cast<int>(window[reel].size()); ++row) {
      const Ref<Symbol> symbol = reelContainer->reels[reel]->GetSymbol(row);
      // A replacement counts as wild as well; otherwise the same cell would be found missing each
      // time.
      const bool isWild = symbol && (symbol->symbolName == WILD || symbol->symbolName == replaceSymbolName);
      if (window[reel][row] == WILD && !isWild) cells.emplace_back(reel, row);
    }
  }
  return cells;
}

void MRZ2WildFishController::ShowMissingWilds() {
  HideOverlays();
  for (const auto& [reel, row] : MissingWilds()) Replace(reel, row);
}

// After an ordinary spin

void PikeRunDelay::Perform() {
  const auto cells = wildFish->MissingWilds();
  // Nothing to fly for, so the game goes on without delay.
  if (cells.empty()) return Finish();
  // Hooked up before the pike start, so that the last arrival can't be missed.
  wildFish->OnAllFishToReelsComplete.AddUnique(this, &PikeRunDelay::AllThere);
  wildFish->SetupForCells(cells, true);
  if (!wildFish->Perform()) Finish();
}

// The pike are slammed first, which switches their overlays on. ShowMissingWilds then hides these
// and spawns the symbols, also in cells for which there was no pike.
void PikeRunDelay::Rest() {
  wildFish->OnAllFishToReelsComplete.Remove(this, &PikeRunDelay::AllThere);
  wildFish->Slam();
  wildFish->ShowMissingWilds();
}

}  // namespace Games::MarrOzzo_5R_720W
