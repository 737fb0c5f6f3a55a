#pragma once

#include "games/core/dash/returns/BonusCompleteDashDataUpdater.h"

namespace Games::UmbrvXlo {

using namespace Shared;

// Coins may lead to two features at once. The free games come last, so the total that they bring home counts.
class UVXBonusCompleteDashDataUpdater : public BonusCompleteDashDataUpdater {
 protected:
  void ReturnFromFeature() override;
};

}  // namespace Games::UmbrvXlo
