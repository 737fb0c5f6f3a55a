/*
 * Shows a set or an album as a small button filled from its data. Both thumbnails keep a copy of
 * what SetData gets and write it to those parts that are there; the one for a set also holds a
 * promotion state, which falls back to the default when the set is complete or archived.
 */
#include "CardCollectThumbnails.h"

#include "integration/ICasinoAssetBundleManager.h"
#include "network/bundles/CasinoPrefabs.h"

namespace Vorq::Casino {

static const Registered<CardCollectSetThumbnail> registeredCardCollectSetThumbnail;
static const Registered<CardCollectAlbumThumbnail> registeredCardCollectAlbumThumbnail;

Ref<CardCollectSetThumbnail> CardCollectSetThumbnail::CreateIn(SceneObject& place, const std::string& albumBundle,
                                                               int setIndex) {
  const auto original =
      Integration::ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle<CardCollectSetThumbnail>(
          {albumBundle, Network::CasinoPrefabs::GetCardCollectPopupSetThumbnailId(setIndex)});
  // The loaded prefab is only the pattern; its copy goes into the place.
  return original ? original->Owner().Copy(place).Get<CardCollectSetThumbnail>() : nullptr;
}

void CardCollectSetThumbnail::Describe(Fields& fields) {
  AnimatedButton::Describe(fields);
  fields(NAMED(collectCount, completeStateOverlay, setNameText, cardsCollectedText));
  fields("promoStateAnimator", promoState.animator);
}

void CardCollectSetThumbnail::OnEnabled() {
  AnimatedButton::OnEnabled();
  promoState.Enter();
}

void CardCollectSetThumbnail::SetData(const CardCollectAlbumSetData& cardSet) {
  data = cardSet;
  if (setNameText) setNameText->SetText(data.Name);
  if (cardsCollectedText) {
    cardsCollectedText->SetText(std::to_string(data.CardsCollected) + " of " + std::to_string(data.Cards.size()));
  }
  if (collectCount) collectCount->SetCount(data.NewlyAcquiredCards);
  // A complete set whose reward still waits has no overlay yet; it appears once CanBeCollected is
  // false.
  Switch(completeStateOverlay, data.Complete && !data.CanBeCollected);
  if (data.Complete || data.Archived) SetPromoId("");
}

// Overrides what SetData chose for the overlay, so it must come after it: a later SetData decides
// anew.
void CardCollectSetThumbnail::ConfigureForPendingRewardPopup() {
  if (collectCount) collectCount->Hide();
  Switch(completeStateOverlay, true);
}

void CardCollectAlbumThumbnail::Describe(Fields& fields) {
  AnimatedButton::Describe(fields);
  fields(NAMED(completeCount));
}

void CardCollectAlbumThumbnail::SetData(const CardCollectAlbumData& album) {
  data = album;
  if (completeCount) completeCount->SetCount(data.CollectCount);
}

}  // namespace Vorq::Casino
