#pragma once

namespace Vorq::Casino {

// Hints that the player has seen already. The server keeps them, for good and for the day.
struct AccountFlags {
  bool CoinStoreLevelTooltipShown = false;
};
struct PlayerDailySessionFlags {
  bool StickerCardTooltipShown = false;
};

// Whether the device's advertising id may be used.
enum class IDFAActionType { MaybeLater, OptIn, OptOut };

}  // namespace Vorq::Casino
