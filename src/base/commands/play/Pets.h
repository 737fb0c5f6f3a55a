#pragma once

// Pets, and what they can do.
namespace ServerCommands {

// What the client asks. The answer has the same name.
inline constexpr char PetActionActivate[] = "pet/action/activate";
inline constexpr char PetActionFallAsleep[] = "pet/action/sleep";
inline constexpr char PetActionFeed[] = "pet/action/feed";
inline constexpr char PetActionLove[] = "pet/action/love";
inline constexpr char PetActionPerformTrick[] = "pet/action/use/trick";
inline constexpr char PetActionUseCosmetic[] = "pet/action/use/cosmetic";
inline constexpr char PetActionUsePerk[] = "pet/action/use/perk";
inline constexpr char PetActionUseToy[] = "pet/action/use/toy";
inline constexpr char PetActionWhistle[] = "pet/action/whistle";
inline constexpr char PetAllocateSupplies[] = "pet/action/supplies/allocate";
inline constexpr char PetPerkExpired[] = "pet/event/expired/perk";
inline constexpr char PetPowerUpActivate[] = "pet/action/powerUp/activate";
inline constexpr char PetPowerUpExpired[] = "pet/action/powerUp/expired";
inline constexpr char PetPowerUpLevelUp[] = "pet/action/powerUp/increase";
inline constexpr char PetPowerUpPause[] = "pet/action/powerUp/pause";
inline constexpr char PetSaveSettings[] = "pet/action/user/settings";

// What is presented to the player, one after the other.
inline constexpr char TriggerPetFeatureUnlockedPopup[] = "TriggerPetFeatureUnlocked";
inline constexpr char TriggerPetResourceAllocationPopup[] = "TriggerPetResourceAllocation";
inline constexpr char TriggerPetSaleAwardPopup[] = "TriggerPetSaleAwardPopup";
inline constexpr char TriggerPetUnlockedPopup[] = "TriggerPetUnlocked";

// What has happened, and is not shown by itself.
inline constexpr char PetAutoFeedComplete[] = "TriggerPetFoodDish";
inline constexpr char TriggerPetPerkExpiredEvent[] = "TriggerPetExpiredEvent";
inline constexpr char TriggerPetPowerUpContribute[] = "TriggerPetEarnedExtra";
inline constexpr char TriggerPetRewardedExperience[] = "TriggerPetRewardedXP";

// New values.
inline constexpr char PetUpdate[] = "PetCarouselUpdate";

}  // namespace ServerCommands
