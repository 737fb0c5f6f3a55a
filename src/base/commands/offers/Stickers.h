#pragma once

// The sticker card.
namespace ServerCommands {

// What is presented to the player, one after the other.
inline constexpr char TriggerStickerCardPopup[] = "TriggerStickerCardPopup";

// New values.
inline constexpr char StickerCardUpdate[] = "StickerCardUpdate";

}  // namespace ServerCommands
