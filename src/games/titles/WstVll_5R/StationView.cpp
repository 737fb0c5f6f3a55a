#include "StationView.h"

#include "games/core/flow/StaticObjectManager.h"

namespace Games::WstVll_5R {

static const Registered<StationView> registeredStationView;

// The way to the free games has led to the first one already, and down it goes only at their end.
void StationView::SetMultiplier(int multiplier) {
  if (multiplier <= station) return;
  station = multiplier;
  const auto view = Shared::StaticObjectManager::GetObject<ClipPlayer>(viewName);
  if (view) view->Play(clipName + std::to_string(multiplier));
}

}  // namespace Games::WstVll_5R
