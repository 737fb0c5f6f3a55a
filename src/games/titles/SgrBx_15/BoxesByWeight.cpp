/*
 * Opens the closed boxes in the order of ClosedCells(), each with its own step, and lets Await()
 * hold the routine until that step is over. With a mouth, the last box of the order is swallowed
 * at the start and given back just before its turn. The running step is kept in current, which
 * StepOver() empties and Rest() uses to interrupt it.
 */
#include "BoxesByWeight.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::SgrBx_15 {

static const Registered<BoxesByWeight> registeredBoxesByWeight;

// The lightest first, and last the one that is swallowed: the heaviest of those that hold coins.
std::vector<int> BoxesByWeight::ClosedCells() const {
  std::vector<int> cells;
  // Without a forwarder the loop doesn't run and the list stays empty, so info below, which uses
  // it unchecked, is never called.
  for (int cell = 0; holdAndRespinDataForwarder && cell < static_cast<int>(boxes.size()); ++cell) {
    if (holdAndRespinDataForwarder->OrbExistsAndLockedAtPosition(cell)) cells.push_back(cell);
  }
  const auto info = [&](int cell) { return holdAndRespinDataForwarder->GetInfoForSymbol(cell, true); };
  // Boxes of equal value stay in the order of their cells.
  std::ranges::stable_sort(cells, std::less(), [&](int cell) { return info(cell).Value; });
  const auto heaviest =
      std::find_if(cells.rbegin(), cells.rend(), [&](int cell) { return info(cell).ProgressiveAward < 0; });
  // Moves the last box without a progressive award to the end. Say cell 3 holds 5, cell 0 holds
  // 10, and cell 7 holds 50 with an award: 3, 0, 7 becomes 3, 7, 0. If all have awards, the order
  // by value stays.
  if (heaviest != cells.rend()) std::rotate(heaviest.base() - 1, heaviest.base(), cells.end());
  return cells;
}

Routine BoxesByWeight::DelayForTime() {
  const std::vector<int> cells = ClosedCells();
  if (cells.empty()) co_return;
  const int heaviest = cells.back();
  const IHoldAndRespinSymbolData worth = holdAndRespinDataForwarder->GetInfoForSymbol(heaviest, true);
  if (mouth) {
    const Ref<HoldAndRespinOrbSymbol> box = BoxIn(heaviest);
    const std::string lettering = "?";
    co_await mouth->Swallow(box, lettering, worth);
    co_await Seconds(0.8);
  }
  for (const int cell : cells) {
    if (cell == heaviest) {
      if (mouth) co_await mouth->GiveBack();
      Shake(heaviest);
      co_await Await(beforeHeaviest);
    }
    co_await Await(boxes[static_cast<size_t>(cell)]);
  }
}

Routine BoxesByWeight::Await(DelayObject step) {
  // Set before the step starts: one that ends at once calls StepOver() inside the next call, and
  // setting it afterwards would make the wait endless.
  current = step;
  step->PerformDelayAction({this, &BoxesByWeight::StepOver});
  co_await Until([this] { return !current; });
}

Ref<HoldAndRespinOrbSymbol> BoxesByWeight::BoxIn(int cell) const {
  const auto reel = reelContainer ? reelContainer->Reel(cell).As<HoldAndRespinReel>() : nullptr;
  return reel ? reel->Orb() : nullptr;
}

void BoxesByWeight::Shake(int cell) const {
  const Ref<HoldAndRespinOrbSymbol> box = BoxIn(cell);
  const Ref<ClipPlayer> animation = box ? box->Get<ClipPlayer>() : nullptr;
  if (AnimationExtensions::EnsureClip(animation, shakes)) animation->Play(shakes->name);
}

void BoxesByWeight::Rest() {
  TimedStep::Rest();
  if (mouth) mouth->Shut();
  // Emptied before the interruption, so that whatever this sets off finds no step running.
  if (const DelayObject running = std::exchange(current, {})) running->InterruptReset(false);
}

}  // namespace Games::SgrBx_15
