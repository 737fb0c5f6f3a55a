#pragma once

namespace Integration::CabinetInterface {

// What a button on the dash does. A button without a name of its own goes by the name of its type.
enum class DashButtonType { Custom, DecreaseBet, IncreaseBet, Info, MaxBet, NextBetUnlock, Spin };

// The texts on the dash whose font a game may replace.
enum class DashTextField {
  BetMeter,
  MaxBetTooltipCoinAmount,
  MaxBetTooltipDescription,
  NextBetStopTooltipCoinAmount,
  NextBetStopTooltipDescription,
  PaylineTooltipCoinAmount,
  PaylineTooltipPlayingLines,
  WinMeter,
  WinMeterSubMesh
};

}  // namespace Integration::CabinetInterface
