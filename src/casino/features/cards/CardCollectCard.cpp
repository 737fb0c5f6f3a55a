/*
 * Draws a single card and a stack of booster packs from the data handed to them. CreateIn copies
 * the card template into a place, and SetData then sets every part of the view, with the picture
 * loaded only for a card the player owns. The Configure methods take parts away again, so they
 * belong after SetData. Packs turn their count into an animator state and play it at a time shared
 * through AnimatorSynchronizer.
 */
#include "CardCollectCard.h"

#include "foundation/views/AnimatorSynchronizer.h"
#include "integration/ICasinoAssetBundleManager.h"

namespace Vorq::Casino {

using Integration::ICasinoAssetBundleManager;
using Utils::AnimatorSynchronizer;

static const Registered<CardCollectCard> registeredCardCollectCard;
static const Registered<CardCollectBoosterPack> registeredCardCollectBoosterPack;

Ref<CardCollectCard> CardCollectCard::CreateIn(SceneObject& place) {
  const auto original =
      ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle<CardCollectCard>({"casino_cardcollect", "Card"});
  return original ? original->Owner().Copy(place).Get<CardCollectCard>() : nullptr;
}

void CardCollectCard::Describe(Fields& fields) {
  AnimatedButton::Describe(fields);
  fields(NAMED(cardImageContainer, newCardFlag, wildcardHighlight, wildcardClickToOpenBadge));
  // One string holds both names, in the same order as the two animators after it.
  fields("collectedStateAnimator, promoStateAnimator", collectedState.animator, promoState.animator);
  fields(NAMED(duplicateNotification, nameText, rarityStates));
}

void CardCollectCard::OnEnabled() {
  AnimatedButton::OnEnabled();
  collectedState.Enter();
  promoState.Enter();
}

void CardCollectCard::Enable() {
  AnimatedButton::Enable();
  Switch(wildcardClickToOpenBadge, true);
}

void CardCollectCard::Disable() {
  AnimatedButton::Disable();
  Switch(wildcardClickToOpenBadge, false);
}

void CardCollectCard::SetData(const CardCollectCardData& card) {
  data = card;
  if (duplicateNotification) duplicateNotification->SetCount(data.CollectCount, 1);
  if (nameText) nameText->SetText(data.Name);
  Switch(newCardFlag, data.NewlyAcquired);
  ShowHighlight();
  collectedState.Set(data.CollectCount > 0 ? "Enabled" : "Disabled");
  promoState.Set(data.PromoAnimatorStateId);
  // Rarity counts from 1, so rarity 3 switches on only the entry at index 2. A rarity of 0 or one
  // beyond the list switches on none.
  for (size_t i = 0; i < rarityStates.size(); ++i) Switch(rarityStates[i], std::cmp_equal(i + 1, data.Rarity));
  ShowPicture();
}

void CardCollectCard::ShowPicture() {
  // A card not yet collected wants empty asset data, which also removes a picture left from an
  // earlier card.
  const auto wanted = data.CollectCount > 0 ? data.AssetData : Integration::AssetData();
  // The same picture is kept rather than loaded again. If the last load failed, picture is empty
  // and the next SetData tries once more.
  if (picture && pictured == wanted) return;
  if (picture) {
    // Hidden first, so that the old picture is out of sight even if the destruction takes effect
    // later.
    picture->SetActive(false);
    picture->Destroy();
  }
  picture = nullptr;
  pictured = wanted;
  if (wanted.BundleId.empty() || !cardImageContainer) return;
  const auto original = ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle(wanted);
  if (original) picture = &original->Copy(*cardImageContainer);
}

void CardCollectCard::SetWildcardAvailable(bool available) {
  wildcardAvailable = available;
  // SetData refreshes the highlight too, so the two may be called in either order.
  ShowHighlight();
}

void CardCollectCard::ConfigureForAwardSequence() {
  if (duplicateNotification) duplicateNotification->Hide();
}

void CardCollectCard::ConfigureForPendingRewardPopup() {
  ConfigureForAwardSequence();
  Switch(newCardFlag, false);
}

// Packs

static constexpr char tapToOpen[] = "CardCollectBoosterPackTapToOpen";

void CardCollectBoosterPack::Describe(Fields& fields) {
  fields(NAMED(notificationCount, countStateAnimator));
  fields("promoStateAnimator", promoState.animator);
}

void CardCollectBoosterPack::OnCreated() {
  if (countStateAnimator) {
    AnimatorSynchronizer::Instance().RegisterAnimator(tapToOpen, &countStateAnimator->Owner(), "OnePack");
  }
}

void CardCollectBoosterPack::OnEnabled() {
  // Plays the state again whenever the pack is enabled. Before the first SetData countState is
  // empty, and nothing plays.
  ShowCount();
  promoState.Enter();
}

void CardCollectBoosterPack::SetData(int count, const std::string& promotion) {
  if (notificationCount) notificationCount->SetCount(count);
  // A count of 0 gives NoPacks, 1 gives OnePack, and 2 or more give MultiplePacks.
  countState = count == 0 ? "NoPacks" : count > 1 ? "MultiplePacks" : "OnePack";
  ShowCount();
  promoState.Set(promotion);
}

void CardCollectBoosterPack::ShowCount() const {
  if (!countStateAnimator || countState.empty()) return;
  const bool isEmpty = countState == "NoPacks";
  // An empty stack starts at 0. The others join at the shared time, so a pack that changes state
  // stays in step with the rest.
  countStateAnimator->Play(countState,
                           isEmpty ? 0 : AnimatorSynchronizer::Instance().GetSynchronizedPlaybackTime(tapToOpen));
}

}  // namespace Vorq::Casino
