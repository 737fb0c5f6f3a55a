#include "GlobalPlayerCoinBalance.h"

#include "casino/model/IAnimationOverlayController.h"

namespace Vorq::Casino {

static const Registered<GlobalPlayerCoinBalance> registeredGlobalPlayerCoinBalance;

void GlobalPlayerCoinBalance::Describe(Fields& fields) {
  ReversableAnimatedComponent::Describe(fields);
  fields(NAMED(tallyMeter, coinIcon, flushBarBounds));
}

void GlobalPlayerCoinBalance::OnCreated() {
  ReversableAnimatedComponent::OnCreated();
  if (tallyMeter) tallyMeter->BalanceSetEvent.Add(this, &GlobalPlayerCoinBalance::BalanceSetHandler);
}

void GlobalPlayerCoinBalance::OnEnabled() {
  ReversableAnimatedComponent::OnEnabled();
  SetOverrideSortingValue(overrideSorting);
}

void GlobalPlayerCoinBalance::SetOverrideSortingValue(bool enable) {
  overrideSorting = enable;
  if (const auto canvas = Get<Canvas>()) canvas->overrideSorting = enable;
}

void GlobalPlayerCoinBalance::SetBalance(std::int64_t balance, float duration, bool playSounds, bool autoHide) {
  if (!tallyMeter) return;
  hideOnRollupComplete = autoHide;
  tallyMeter->SetTallyDuration(duration);
  tallyMeter->SetBalance(balance, duration > 0 && balance != RenderedBalance(), playSounds);
}

// The coins of a second present are still flying when those of both are counted. With the last one it is set once more.
void GlobalPlayerCoinBalance::BalanceSetHandler() {
  const bool isAwaited =
      IAnimationOverlayController::Instance()->IsAnimationPlaying({AnimationOverlayType::CoinStream});
  if (hideOnRollupComplete && !isAwaited) Hide();
  RollupCompleteEvent();
}

Rect GlobalPlayerCoinBalance::CoinIconBounds() const { return coinIcon ? coinIcon->WorldRect() : Rect(); }

Rect GlobalPlayerCoinBalance::Padding() const {
  return flushBarBounds ? Rect{flushBarBounds->OffsetMin(), flushBarBounds->OffsetMax()} : Rect();
}

}  // namespace Vorq::Casino
