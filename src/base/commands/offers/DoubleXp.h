#pragma once

// Experience that counts double.
namespace ServerCommands {

// What is presented to the player, one after the other.
inline constexpr char TriggerDoubleXpZandorActivatedPopup[] = "TriggerDoubleXpZandorActivate";
inline constexpr char TriggerDoubleXpZandorSaleInfoPopup[] = "TriggerDoubleXpZandorSaleInfoPopup";

// New values.
inline constexpr char DoubleXpZandorProgressUpdate[] = "DoubleXpZandorProgressUpdate";

}  // namespace ServerCommands
