#pragma once

namespace Games::Shared {

// What the size of a win is measured by: all wins against the whole wager, or the best one against the bet on a line.
enum class ThresholdType { TotalWin, LineWin };

}  // namespace Games::Shared
