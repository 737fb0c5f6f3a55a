#pragma once

#include "base/ServerRequest.h"
#include "base/commands/play/Bingo.h"

namespace Integration {

// Draws the next bingo ball, of the usual game or of its blackout.
struct BingoBallRedeemRequest : ServerRequest {
  explicit BingoBallRedeemRequest(bool blackout)
      : ServerRequest(blackout ? ServerCommands::BingoBlackoutBallRedeem : ServerCommands::BingoBallRedeem) {}
};

}  // namespace Integration
