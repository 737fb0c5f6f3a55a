#pragma once

// The store, and how a purchase goes.
namespace ServerCommands {

// What the client asks. The answer has the same name.
inline constexpr char SetDefaultCasinoStorePage[] = "account/store/tab";
inline constexpr char CancelPendingPurchase[] = "ecommerce/cancel/pending";
inline constexpr char InGamePurchase[] = "ecommerce/ingame/purchase";
inline constexpr char NotifyPendingPurchase[] = "ecommerce/notify/pending";
inline constexpr char ValidatePurchaseReceipt[] = "ecommerce/validate/receipt";

// What is presented to the player, one after the other.
inline constexpr char CasinoStoreLevelUp[] = "NewStoreSectionLevel";
inline constexpr char TriggerDiamondCrashout[] = "TriggerDiamondCrashout";
inline constexpr char TriggerDiamondOnboarding[] = "TriggerDiamondOnboarding";
inline constexpr char TriggerPromoSaleInfoPopup[] = "TriggerPromoSaleInfoPopup";
inline constexpr char TriggerSalePopup[] = "TriggerSalePopup";

// What has happened, and is not shown by itself.
inline constexpr char BatchedProductDelivery[] = "BatchedProductDelivery";
inline constexpr char ClearPurchaseStoreId[] = "ClearPurchaseStoreId";
inline constexpr char PurchaseCoins[] = "PurchaseCoins";
inline constexpr char PurchaseValidationFailure[] = "PurchaseValidationFailure";
inline constexpr char PurchaseValidationSuccess[] = "PurchaseValidationSuccess";
inline constexpr char TriggerPromoSaleActivatedPopup[] = "TriggerPromoSaleActivatedPopup";

// New values.
inline constexpr char StoreInventory[] = "StoreInventoryUpdate";

}  // namespace ServerCommands
