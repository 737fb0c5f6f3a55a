#pragma once

// The piggy bank.
namespace ServerCommands {

// What is presented to the player, one after the other.
inline constexpr char PurchasePiggyBank[] = "PurchasePiggyBank";
inline constexpr char TriggerPiggyBankPopup[] = "TriggerPiggyBankPopup";
inline constexpr char TriggerPromoZubberLuneInfoPopup[] = "TriggerPromoZubberLuneInfoPopup";

// New values.
inline constexpr char PiggyBankData[] = "PiggyBankData";
inline constexpr char PiggyBankUpdate[] = "PiggyBankUpdate";

// News that the player sees in passing.
inline constexpr char PiggyBankCapped[] = "PiggyBankCapped";
inline constexpr char PiggyBankDealUpgrade[] = "PiggyBankDealUpgrade";
inline constexpr char PiggyBankExpiringSoon[] = "PiggyBankExpiringSoon";

}  // namespace ServerCommands
