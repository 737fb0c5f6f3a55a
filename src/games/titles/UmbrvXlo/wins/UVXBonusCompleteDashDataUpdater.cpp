/*
 * Moves wins named FreeGames to the front before the base class handles the return.
 */
#include "UVXBonusCompleteDashDataUpdater.h"

namespace Games::UmbrvXlo {

static const Registered<UVXBonusCompleteDashDataUpdater> registeredUVXBonusCompleteDashDataUpdater;

void UVXBonusCompleteDashDataUpdater::ReturnFromFeature() {
  // Both groups keep their order.
  std::ranges::stable_partition(currentWinsData, [](const auto& win) { return win->WinName == "FreeGames"; });
  BonusCompleteDashDataUpdater::ReturnFromFeature();
}

}  // namespace Games::UmbrvXlo
