/*
 * Walks the cows that are still out to the centre cell once the free games used equal those
 * awarded; otherwise the step finishes at once. Perform starts WalkBack, which sends them off
 * together, moves them in a straight line, hides them, sets the meter to 0 and runs outroDelay
 * before finishing. Rest cuts this short and puts cells, figures and meter into their end state
 * directly.
 */
#include "GrizzelThrummMaxGamesDelay.h"

#include "games/bonuses/wilds/ArrivingWilds.h"
#include "games/core/reels/symbols/Symbol.h"

namespace Games::Fennoway_5R {

static const Registered<GrizzelThrummMaxGamesDelay> registeredGrizzelThrummMaxGamesDelay;

static constexpr int rows = GrizzelThrummController::COLUMNS;
static constexpr int home = GrizzelThrummController::CENTER_REEL_INDEX;

void GrizzelThrummMaxGamesDelay::Describe(Fields& fields) {
  fields(NAMED(grizzelThrummController, reelContainer, freeGamesParameters, symbolWindowForwarder, moveDuration,
               moveDelay, leftSequence, rightSequence, upSequence, downSequence, outroDelay, grizzelThrumms));
}

void GrizzelThrummMaxGamesDelay::OnCreated() {
  // Without this source isMaxFreeGames stays false, and Perform has nothing to do.
  if (!freeGamesParameters) return;
  freeGamesParameters->DataReceived.Add(this, &GrizzelThrummMaxGamesDelay::OnFreeGamesParameters);
}

void GrizzelThrummMaxGamesDelay::OnStarted() {
  for (const auto& cow : grizzelThrumms) {
    // Both lists are filled in step with grizzelThrumms, so one cell index serves all three. No
    // entry may be empty here.
    grizzelThrummPlayers.push_back(PlayerBelow(*cow));
    startPositions.push_back(cow->localPosition);
  }
}

void GrizzelThrummMaxGamesDelay::Perform() {
  const Ref<IReel> barn = isMaxFreeGames ? reelContainer->Reel(home) : nullptr;
  const Ref<Symbol> symbol = barn ? barn->GetSymbol(0) : nullptr;
  if (!symbol) return Finish();
  StartRoutine(WalkBack(symbol->Owner().WorldPosition()));
}

Routine GrizzelThrummMaxGamesDelay::WalkBack(glm::vec3 target) {
  const auto positions = grizzelThrummController->CurrentPositions();
  std::vector<Walker> walkers;
  if (!positions.IsWxCenter()) walkers.push_back(SetOut(positions.WxThrummReel(), true));
  if (!positions.IsWyCenter()) walkers.push_back(SetOut(positions.WyThrummReel(), false));
  if (walkers.empty()) {
    Finish();
    co_return;
  }
  co_await Seconds(moveDelay);
  // All walkers take the depth of the first one as their goal, not that of the symbol; a single
  // walker so keeps her depth all the way.
  target.z = walkers.front().from.z;
  for (float elapsed = 0; elapsed <= moveDuration; elapsed += Clock::FrameTime()) {
    // With the default 0.6 seconds, 0.3 elapsed is half the way. A duration of zero goes straight
    // to the target instead of dividing by it.
    const float way = moveDuration > 0 ? std::clamp(elapsed / moveDuration, 0.0f, 1.0f) : 1;
    for (const Walker& each : walkers) each.cow->SetWorldPosition(glm::mix(each.from, target, way));
    co_await NextFrame();
  }
  for (const Walker& each : walkers) {
    // She is hidden before she is put back on her own cell, so the jump is not seen.
    each.cow->SetActive(false);
    each.cow->SetWorldPosition(each.from);
  }
  grizzelThrummController->ShowCows(0);
  // Kept while it runs, so that Rest can interrupt it; OutroFinished lets go of it.
  subDelay = outroDelay;
  outroDelay->PerformDelayAction({this, &GrizzelThrummMaxGamesDelay::OutroFinished});
}

void GrizzelThrummMaxGamesDelay::OutroFinished(IDelayElement&) {
  subDelay = {};
  Finish();
}

GrizzelThrummMaxGamesDelay::Walker GrizzelThrummMaxGamesDelay::SetOut(int reel, bool isWx) {
  const Ref<SceneObject> cow = grizzelThrumms.at(reel);
  cow->SetActive(true);
  grizzelThrummController->WearBell(reel, isWx);
  const auto& player = grizzelThrummPlayers.at(reel);
  const Ref<SpriteSequence> sequence = GetMovementSequence(reel, player);
  UnSwapSymbol(reel);
  if (player) player->Play(sequence);
  return {cow, cow->WorldPosition()};
}

Ref<SpriteSequence> GrizzelThrummMaxGamesDelay::GetMovementSequence(int reel,
                                                                    const Ref<SpriteSequencePlayer>& player) const {
  // Cells two or less from 12 are in the middle column. 16 is 4 away and walks left, 7 is -5 and
  // walks right, 13 goes up and 10 goes down. This also turns the picture to the matching side.
  const int fromHome = reel - home;
  const bool isRightOfHome = fromHome > rows / 2;
  LookLeft(player, isRightOfHome);
  if (isRightOfHome) return leftSequence;
  if (fromHome < -(rows / 2)) return rightSequence;
  return fromHome >= 0 ? upSequence : downSequence;
}

void GrizzelThrummMaxGamesDelay::UnSwapSymbol(int reel) {
  const SymbolNames& window = symbolWindowForwarder->SymbolWindow();
  if (reel / rows < static_cast<int>(window.size())) {
    // The window is read by column, then row: cell 17 is column 3, row 2. Its symbol takes the
    // place of the wild that the cow had brought.
    BringWild(reelContainer->Reel(reel), 0, window[reel / rows].at(reel % rows));
  }
}

void GrizzelThrummMaxGamesDelay::SnapThrumm(int reel) {
  UnSwapSymbol(reel);
  const auto& cow = grizzelThrumms.at(reel);
  cow->SetActive(false);
  // WalkBack may have been stopped halfway, so the place noted at the start is restored.
  cow->localPosition = startPositions.at(reel);
  const auto& player = grizzelThrummPlayers.at(reel);
  LookLeft(player, false);
  if (player) player->Stop();
}

void GrizzelThrummMaxGamesDelay::Rest() {
  // In any other game Perform has started nothing, so there is nothing to stop or put right.
  if (!isMaxFreeGames) return;
  StopRoutines();
  std::exchange(subDelay, {})->InterruptReset(false);
  const auto positions = grizzelThrummController->CurrentPositions();
  if (!positions.IsWxCenter()) SnapThrumm(positions.WxThrummReel());
  if (!positions.IsWyCenter()) SnapThrumm(positions.WyThrummReel());
  if (!positions.IsWxCenter() || !positions.IsWyCenter()) grizzelThrummController->ShowCows(0);
}

}  // namespace Games::Fennoway_5R
