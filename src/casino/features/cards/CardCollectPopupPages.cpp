/*
 * Creates, exchanges and destroys the pages by copying prefabs from asset bundles, and keeps the
 * list of albums and the wildcard controls in step with them. An album whose bundle is not loaded
 * is queued, and shown when the load reports back. Visible pages leave in two steps: they hide
 * first, and the handler of the hidden event destroys them. ShowAlbum, ShowSetHandler and
 * SetAvailableWildcardCount all end in UpdateWildcardButtonState, because whether a wildcard can
 * be used depends on the count and on the album shown.
 */
#include "CardCollectPopup.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "network/bundles/CasinoPrefabs.h"

// The pages of the albums, and what wildcards do on them.
namespace Vorq::Casino {

using Integration::ICasinoAssetBundleManager;

static constexpr size_t leastAlbumTiles = 4;

// Albums

Ref<CardCollectPopupAlbum> CardCollectPopup::CreateAlbumPage(const CardCollectAlbumData& album) {
  if (album.Id.empty() || !albumContainer) return nullptr;
  const auto original =
      ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle<CardCollectPopupAlbum>(album.AssetData);
  if (!original) return nullptr;
  const Ref<CardCollectPopupAlbum> page = original->Owner().Copy(*albumContainer).Get<CardCollectPopupAlbum>();
  // The data has to come before the promotion, which looks at whether the album is archived.
  page->SetData(album);
  page->SetActivePromotion(activePromotionType, activePromotionEnd);
  page->SetSelectedEvent.Add(this, &CardCollectPopup::ShowSetHandler);
  // In a popup that is not active yet, the page is simply switched on and appears together with
  // it. In an active one, ShowAlbum brings it in with Show.
  if (!Owner().ActiveInScene()) page->SetActive(true);
  return page;
}

void CardCollectPopup::ShowAlbum(const CardCollectAlbumData& album) {
  if (ShowsAlbum(album.Id)) return;
  if (ICasinoAssetBundleManager::Instance()->IsAssetBundleLoaded(album.AssetData.BundleId)) {
    HideSetPage();
    if (currentAlbum && currentAlbum->ShownOrShowing()) {
      // By the time the old page is hidden, currentAlbum is already the new one, so the handler
      // destroys the page it is handed. AddUnique keeps it from being attached twice.
      currentAlbum->ComponentHiddenEvent.AddUnique(this, &CardCollectPopup::AlbumHiddenHandler);
      currentAlbum->Hide();
    } else if (currentAlbum) {
      // The album was hidden when a set was opened over it. No hidden event is to be expected from
      // it any more, so it is destroyed directly.
      currentAlbum->Owner().Destroy();
    }
    currentAlbum = CreateAlbumPage(album);
    if (currentAlbum) currentAlbum->Show();
    // Has to follow the change of currentAlbum: coming from an archived album to the current one
    // can make the tooltip due.
    ShowWildCardTooltip();
  } else {
    LoadAlbum(album);
  }
  UpdateWildcardButtonState();
}

void CardCollectPopup::LoadAlbum(const CardCollectAlbumData& album) {
  const auto bundles = ICasinoAssetBundleManager::Instance();
  // Only the last wish is kept. If the player picks B while A is loading, B replaces A, and the
  // report for A is then ignored. The wish and the listener are in place before the load starts,
  // so a report during that call would be handled too.
  queuedAlbum = album;
  bundles->ImmediateAssetBundleLoadCompleteEvent.AddUnique(this, &CardCollectPopup::BundleLoadedHandler);
  if (loadingSpinner) loadingSpinner->Show();
  bundles->ImmediatelyLoadAssetBundle(album.AssetData.BundleId);
}

// Who cannot have that album goes on with the one that is open, and may ask for it again.
void CardCollectPopup::BundleLoadedHandler(const std::string& bundleId, bool loaded) {
  // The event names a bundle, which need not be the one waited for here.
  if (!queuedAlbum || queuedAlbum->AssetData.BundleId != bundleId) return;
  // The wish is taken out before ShowAlbum runs, since ShowAlbum may queue the album again.
  const CardCollectAlbumData album = *std::exchange(queuedAlbum, std::nullopt);
  if (loadingSpinner) loadingSpinner->Hide();
  if (loaded) ShowAlbum(album);
}

void CardCollectPopup::AlbumHiddenHandler(Foundation::IVisualComponent& page) {
  dynamic_cast<CardCollectPopupAlbum&>(page).Owner().Destroy();
}

// The tiles stay where they are: an album that comes to an end meanwhile has its place the next time.
void CardCollectPopup::FillAlbumList(const CardCollectAlbumData& currentAlbumData,
                                     const std::vector<CardCollectAlbumData>& archivedAlbums) {
  using Network::CasinoPrefabs;
  if (!albumSelectPopupThumbnailContainer) return;
  // The number of places is settled once: one archived album gives max(4, 2) = 4, and five give
  // max(4, 6) = 6.
  if (albumTiles.empty()) albumTiles.resize(std::max(leastAlbumTiles, archivedAlbums.size() + 1));
  for (size_t i = 0; i < albumTiles.size(); ++i) {
    // With two archived albums and four places, place 0 is the current album, 1 and 2 are the
    // archived ones, and 3 is a placeholder.
    const auto* const album = i == 0                       ? &currentAlbumData
                              : i <= archivedAlbums.size() ? &archivedAlbums[i - 1]
                                                           : nullptr;
    const bool isNew = !albumTiles[i];
    if (isNew) {
      const std::string name = CasinoPrefabs::GetCardCollectPopupAlbumThumbnailId(album ? album->Id : "ComingSoon");
      const auto original = ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle({"casino_cardcollect", name});
      // The place stays empty, and the next call tries again.
      if (!original) continue;
      albumTiles[i] = &original->Copy(*albumSelectPopupThumbnailContainer);
    }
    const auto tile = albumTiles[i]->Get<CardCollectAlbumThumbnail>();
    if (!album || !tile) continue;
    if (isNew) tile->ClickEvent.Add(this, &CardCollectPopup::AlbumClickHandler);
    // An existing tile takes new data only for the album it already stands for, as the albums may
    // have moved to other places in the list.
    if (isNew || tile->Data().Id == album->Id) tile->SetData(*album);
  }
}

void CardCollectPopup::AlbumClickHandler(Foundation::IAnalyticButton& button) {
  // The list closes even when the album picked is already open, in which case ShowAlbum does
  // nothing.
  albumSelectPopup->Hide();
  if (const auto tile = dynamic_cast<const CardCollectAlbumThumbnail*>(&button)) ShowAlbum(tile->Data());
}

// Sets

void CardCollectPopup::ShowSetHandler(int setIndex) {
  const CardCollectAlbumData& album = currentAlbum->Data();
  ClearNewCardsEvent(album.Id, setIndex);
  // The new page is created before anything is hidden, so if that fails the player simply stays on
  // the album.
  const auto page = CreateSetPage(album.AlbumSets.at(static_cast<size_t>(setIndex)));
  if (!page) return;
  // Works on currentSet, so it must run before the new page is stored there.
  HideSetPage();
  currentAlbum->Hide();
  currentSet = page;
  page->PlayTransitionAnimation(CardCollectPopupSet::animationShow);
  UpdateWildcardButtonState();
}

// The page comes back filled but not yet brought in: the caller plays the transition. It gets the
// promotion and the wildcard state from the fields, as it was not there when they were set.
Ref<CardCollectPopupSet> CardCollectPopup::CreateSetPage(const CardCollectAlbumSetData& cardSet) {
  const auto original =
      ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle<CardCollectPopupSet>(cardSet.AssetData);
  if (!original || !setContainer) return nullptr;
  const Ref<CardCollectPopupSet> page = original->Owner().Copy(*setContainer).Get<CardCollectPopupSet>();
  page->SetActivePromotion(activePromotionType);
  page->SetData(cardSet);
  page->SetWildcardAvailable(WildcardAvailable());
  page->CloseSetEvent.Add(this, &CardCollectPopup::CloseSetHandler);
  page->UseWildCardEvent.Add(this, &CardCollectPopup::UseWildCardHandler);
  return page;
}

void CardCollectPopup::HideSetPage() {
  if (!currentSet) return;
  // A page can be asked to hide again while it is still hiding. AddUnique keeps SetHiddenHandler
  // from destroying it twice.
  currentSet->SetHiddenEvent.AddUnique(this, &CardCollectPopup::SetHiddenHandler);
  currentSet->PlayTransitionAnimation(CardCollectPopupSet::animationHide);
}

void CardCollectPopup::SetHiddenHandler(CardCollectPopupSet& page) {
  // Another set may have been opened during the animation. Then currentSet is the new page and has
  // to stay.
  if (currentSet.Get() == &page) currentSet = nullptr;
  page.Owner().Destroy();
}

// Also called by HideAllOverlays when no set is open, and then it just shows the album.
void CardCollectPopup::CloseSetHandler() {
  HideSetPage();
  if (currentAlbum) currentAlbum->Show();
}

// Wildcards

bool CardCollectPopup::WildcardAvailable() const {
  // Archived albums take no wildcards: with 3 in hand the answer is still false there.
  return availableWildcardCount > 0 && currentAlbum && !currentAlbum->Data().Archived;
}

void CardCollectPopup::SetAvailableWildcardCount(int count) {
  availableWildcardCount = count;
  UpdateWildcardButtonState();
}

void CardCollectPopup::UpdateWildcardButtonState() {
  // The numbers are shown regardless of the album, while the button and the open set go by
  // WildcardAvailable.
  if (wildcardNotification) wildcardNotification->SetCount(availableWildcardCount);
  if (wildcardInfoPopupNotification) wildcardInfoPopupNotification->SetCount(availableWildcardCount);
  if (wildcardInfoButton) wildcardInfoButton->SetActive(WildcardAvailable());
  if (currentSet) currentSet->SetWildcardAvailable(WildcardAvailable());
}

void CardCollectPopup::ShowWildCardTooltip() {
  // Tried when the popup appears and after a change of album, so it has to check for itself
  // whether the tooltip is due.
  if (wildCardTooltip && !wildCardTooltipShown && WildcardAvailable()) wildCardTooltip->Show();
}

void CardCollectPopup::UseWildCardHandler(int setIndex, int cardIndex) {
  if (currentAlbum) UseWildCardEvent(currentAlbum->Data().Id, setIndex, cardIndex);
}

void CardCollectPopup::ShowWildCardUsedPresentation(const CardCollectCardData& card) {
  if (wildCardUsedAwardSequence) wildCardUsedAwardSequence->Owner().Destroy();
  const auto original =
      ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle<CardCollectWildCardUsedAwardSequence>(
          {"casino_cardcollect", "ItemCelebration_WildCard"});
  if (!original || !OverlayContainer()) return;
  SceneObject& celebration = original->Owner().Copy(*OverlayContainer());
  wildCardUsedAwardSequence = celebration.Get<CardCollectWildCardUsedAwardSequence>();
  // The two handlers share the work: on hiding, the card on the page of the set is updated, and
  // once hidden, the end is reported. They and the card are in place before Show.
  wildCardUsedAwardSequence->ComponentHidingEvent.Add(this, &CardCollectPopup::WildCardHidingHandler);
  wildCardUsedAwardSequence->ComponentHiddenEvent.Add(this, &CardCollectPopup::WildCardHiddenHandler);
  wildCardUsedAwardSequence->SetData(card);
  wildCardUsedAwardSequence->Show();
}

void CardCollectPopup::WildCardHidingHandler(Foundation::IVisualComponent&) {
  // The card changes as the celebration begins to leave, so the page beneath already has it when
  // it comes into sight. The player may have closed the set by then.
  if (currentSet) currentSet->UpdateCardData(wildCardUsedAwardSequence->CardData());
}

}  // namespace Vorq::Casino
