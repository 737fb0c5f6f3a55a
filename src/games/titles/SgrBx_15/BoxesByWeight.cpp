#include "BoxesByWeight.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::SgrBx_15 {

static const Registered<BoxesByWeight> registeredBoxesByWeight;

void BoxesByWeight::Perform() {
  closed.clear();
  heaviestIsNext = false;
  for (int cell = 0; holdAndRespinDataForwarder && cell < static_cast<int>(boxes.size()); ++cell) {
    if (holdAndRespinDataForwarder->OrbExistsAndLockedAtPosition(cell)) closed.push_back(cell);
  }
  std::ranges::stable_sort(closed, std::greater(),
                           [&](int cell) { return holdAndRespinDataForwarder->GetInfoForSymbol(cell, true).Value; });
  GoOn();
}

void BoxesByWeight::GoOn() {
  if (closed.empty()) return Finish();
  if (closed.size() == 1 && !std::exchange(heaviestIsNext, true)) {
    Shake(closed.back());
    current = beforeHeaviest;
  } else {
    current = boxes[closed.back()];
    closed.pop_back();
  }
  current->PerformDelayAction({this, &BoxesByWeight::StepOver});
}

void BoxesByWeight::Shake(int cell) const {
  const auto reel = reelContainer ? reelContainer->Reel(cell).As<HoldAndRespinReel>() : nullptr;
  const Ref<HoldAndRespinOrbSymbol> box = reel ? reel->Orb() : nullptr;
  const Ref<ClipPlayer> animation = box ? box->Get<ClipPlayer>() : nullptr;
  if (AnimationExtensions::EnsureClip(animation, shakes)) animation->Play(shakes->name);
}

void BoxesByWeight::Rest() {
  closed.clear();
  if (const DelayObject running = std::exchange(current, {})) running->InterruptReset(false);
}

}  // namespace Games::SgrBx_15
