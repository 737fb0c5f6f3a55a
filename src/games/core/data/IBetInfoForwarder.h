#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// What the last spin was played for.
struct IBetInfo {
  int LinesPlayed = 0;
  std::int64_t CreditsPerLine = 0;
  std::int64_t TotalWager = 0;
  int DefaultBetStop = 0;  // of a machine that is new to the player
  int CurrentBetStop = 0;
};

class IBetInfoForwarder {
 public:
  virtual ~IBetInfoForwarder() = default;
  // Takes a bet that somebody else has read.
  virtual void ForwardParsedData(const IBetInfo& parsedData) = 0;

  Event<const IBetInfo&> ForwardBetInfo;
};

}  // namespace Games::Shared
