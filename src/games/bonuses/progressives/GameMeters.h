#pragma once

#include "foundation/meters/OdoRollupMeter.h"
#include "foundation/meters/SimpleProgressiveMeter.h"
#include "integration/games/IGameLayer.h"

namespace Games::Shared {

// A meter that shows a jackpot of whichever game is loaded, so that games can share it.
template <class Meter>
class GameMeter : public Meter {
 protected:
  void OnEnabled() override {
    const auto games = Integration::IGameLayer::Instance();
    if (games) this->SetProgressive(games->LastLoadedGameName(), this->ProgressiveName());
    Meter::OnEnabled();
  }
};

class GameOdoRollupMeter : public GameMeter<Integration::ProgressiveInterface::OdoRollupMeter> {};
class GameSimpleProgressiveMeter : public GameMeter<Integration::ProgressiveInterface::SimpleProgressiveMeter> {};

}  // namespace Games::Shared
