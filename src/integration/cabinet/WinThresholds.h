#pragma once

#include "engine/Engine.h"

namespace Integration::CabinetInterface {

// A win counts as this kind when it is more than so many times the bet.
struct WinThreshold {
  int winThresholdId = 0;
  int multiplier = 0;

  void Describe(Fields& fields) { fields(NAMED(winThresholdId, multiplier)); }
};

// From how many bets on a win is celebrated, and how. The dash has its own; a game may bring others, and those of the
// highest priority hold.
class WinThresholds : public DataAsset {
 public:
  void Describe(Fields& fields) override { fields(NAMED(priority, winThresholds)); }

  // The highest threshold that the win exceeds, if it exceeds any.
  std::optional<WinThreshold> GetWinThreshold(double bet, double totalWin) const;

  int priority = 0;
  std::vector<WinThreshold> winThresholds;
};

}  // namespace Integration::CabinetInterface
