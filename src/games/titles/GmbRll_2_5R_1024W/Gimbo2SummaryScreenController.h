#pragma once

#include "games/bonuses/freegames/FreeGamesScreens.h"
#include "games/core/data/ShortCoins.h"

namespace Games::GmbRll_2_5R_1024W {

using namespace Shared;

// What the fête has paid. Free games that several ways have won pay for each of them.
class Gimbo2SummaryScreenController final : public FreeGames::MultiInitiationSummaryScreenController {
 public:
  void Describe(Fields& fields) override;
  void PerformDelayAction(const DelayCallback& delayFinished) override;

  Ref<Label> multiTotalWinValue;

 protected:
  std::string Written(std::int64_t amount) const override { return ShortCoins(amount); }
};

}  // namespace Games::GmbRll_2_5R_1024W
