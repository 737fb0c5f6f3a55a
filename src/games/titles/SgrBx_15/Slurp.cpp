/*
 * Puts wilds in the place of the sweets, one at a time, while the tongue goes out to each and
 * back. ForwardData() fills told, and Perform() or the machine info moves it to left, so that each
 * list serves once. Eat() takes the first of left and brings its wild; Rest() calls it until none
 * is left, so an interrupted step ends with the same wilds.
 */
#include "Slurp.h"

#include "base/commands/play/Machines.h"

namespace Games::SgrBx_15 {

static const Registered<Slurp> registeredSlurp;

// Whoever comes back finds the wilds that she has left.
void Slurp::AllDataForwarded(const std::string& command) {
  if (command != ServerCommands::GetMachineInfo) return;
  left = std::exchange(told, {});
  Rest();
}

void Slurp::Perform() {
  left = std::exchange(told, {});
  left.empty() ? Finish() : TimedStep::Perform();
}

Routine Slurp::DelayForTime() {
  constexpr float out = 0.2f, back = 0.34f, swallowing = 0.3f;
  while (!left.empty()) {
    // A copy, since Eat() removes the entry while the tongue still needs the place for its way
    // back.
    const SymbolLocation place = left.front().Location;
    eachSweet->PerformDelayAction({});
    for (float time = 0; time < out; time += Clock::FrameTime()) {
      Reach(place, time / out);
      co_await NextFrame();
    }
    // Done at the turn, when the tongue covers the cell: the sweet sticks to it and the wild is
    // there as it draws back.
    Eat();
    for (float time = back; time > 0; time -= Clock::FrameTime()) {
      Reach(place, time / back);
      co_await NextFrame();
    }
    Reach(place, 0);
    co_await Seconds(swallowing);
  }
}

void Slurp::Rest() {
  TimedStep::Rest();
  while (!left.empty()) Eat();
  Reach({}, 0);
}

Ref<IReel> Slurp::CellOf(const SymbolLocation& place) const {
  // Each cell is a reel of its own, counted down one column after another: with 3 rows, reel 2 and
  // row 1 give 7.
  return reelContainer ? reelContainer->Reel(place.reel * reelContainer->rowCount + place.row) : nullptr;
}

void Slurp::Reach(const SymbolLocation& place, float part) {
  const auto cell = part > 0 ? CellOf(place).As<Component>() : nullptr;
  if (mouth) mouth->Reach(cell ? &cell->Owner() : nullptr, part, morsel ? &morsel->Owner() : nullptr);
}

void Slurp::Eat() {
  const Ref<IReel> cell = CellOf(left.front().Location);
  left.erase(left.begin());
  // The picture is read before BringWild() puts another symbol into the cell.
  const Ref<Symbol> sweet = cell ? cell->GetSymbol(0) : nullptr;
  const auto* const picture = sweet ? sweet->Get<SpriteRenderer>() : nullptr;
  if (morsel && picture) {
    morsel->sprite = picture->sprite;
    morsel->Owner().SetActive(true);
  }
  BringWild(cell, 0, "WD");
}

}  // namespace Games::SgrBx_15
