/*
 * Binds the popup's scene fields, turns clicks into overlays or outgoing events, and takes in the
 * album, promotion and pack state pushed from outside. SetData creates the first album page and
 * afterwards refreshes only pages that belong to the album it is given, because the player may be
 * browsing another one. The pack sizes share one array, so binding, counting and clicks all go
 * through the same three entries.
 */
#include "CardCollectPopup.h"

namespace Vorq::Casino {

static const Registered<CardCollectPopup> registeredCardCollectPopup;

void CardCollectPopup::Describe(Fields& fields) {
  PopupComponent::Describe(fields);
  fields(NAMED(albumContainer, setContainer, albumSelectPopupThumbnailContainer));
  fields(NAMED(infoButton, openBoosterPackButton, switchAlbumButton, tradeDuplicatesButton, wildcardInfoButton));
  fields(NAMED(openBoosterPackButtonNotification, tradeDuplicatesButtonNotification, wildcardNotification));
  fields(NAMED(wildCardTooltip, loadingSpinner, infoPopup, wildcardInfoPopup, boosterPackPopup, albumSelectPopup));
  fields(NAMED(wildcardInfoPopupNotification, tradeDuplicatesPopup, tradeDuplicatesPopupCTAButton));
  fields(NAMED(boosterPackPopupStoreAvailableContainer, boosterPackPopupStoreUnavailableContainer));
  fields(NAMED(boosterPackPopupStoreStateAnimator, boosterPackPopupOpenStoreButton));
  // The elements of packs have no names of their own, so the names stand in the string, in the
  // same order as the references behind it. Swapping two of them would tie a button to another
  // pack size.
  fields("boosterPackPopupOpenSmallButton, boosterPackPopupOpenMediumButton, boosterPackPopupOpenLargeButton",
         packs[0].open, packs[1].open, packs[2].open);
  fields("boosterPackPopupSmallNotificationCount, boosterPackPopupMediumNotificationCount", packs[0].counter,
         packs[1].counter);
  fields("boosterPackPopupLargeNotificationCount", packs[2].counter);
}

void CardCollectPopup::OnCreated() {
  PopupComponent::OnCreated();
  // A scene without one of the buttons is allowed: the missing one is passed over and its handler
  // is never attached.
  const auto listen = [this](const Button& button, void (CardCollectPopup::*handler)(Foundation::IAnalyticButton&)) {
    if (button) button->ClickEvent.Add(this, handler);
  };
  listen(infoButton, &CardCollectPopup::InfoClickHandler);
  listen(switchAlbumButton, &CardCollectPopup::SwitchAlbumClickHandler);
  listen(tradeDuplicatesButton, &CardCollectPopup::TradeDuplicatesClickHandler);
  listen(wildcardInfoButton, &CardCollectPopup::WildcardInfoClickHandler);
  listen(openBoosterPackButton, &CardCollectPopup::BoosterPackClickHandler);
  listen(boosterPackPopupOpenStoreButton, &CardCollectPopup::OpenStoreClickHandler);
  // The three sizes share a handler, which finds out by the button's address which one was
  // clicked.
  for (const Pack& pack : packs) listen(pack.open, &CardCollectPopup::OpenPackClickHandler);
  if (tradeDuplicatesPopup) tradeDuplicatesPopup->ConvertCardsToCoins.Add(this, &CardCollectPopup::ConvertCardsHandler);
  if (wildCardTooltip) {
    wildCardTooltip->ComponentShownEvent.Add(this, &CardCollectPopup::WildCardTooltipShownHandler);
  }
}

void CardCollectPopup::ComponentShown() {
  PopupComponent::ComponentShown();
  ShowWildCardTooltip();
}

void CardCollectPopup::SetData(const CardCollectAlbumData& currentAlbumData,
                               const std::vector<CardCollectAlbumData>& archivedAlbums, std::int64_t nextTrade,
                               bool wildCardTooltipWasShown) {
  // While there is no page yet, each call tries to create it, since CreateAlbumPage may return
  // null. A page of another album, such as an archived one, is left alone.
  if (!currentAlbum) {
    currentAlbum = CreateAlbumPage(currentAlbumData);
  } else if (ShowsAlbum(currentAlbumData.Id)) {
    currentAlbum->SetData(currentAlbumData);
  }
  FillAlbumList(currentAlbumData, archivedAlbums);
  // A card that a wildcard has become is seen on its page when the celebration ends.
  const bool celebrates = wildCardUsedAwardSequence && wildCardUsedAwardSequence->ShownOrShowing();
  // An index counts only within its album. Without the check of the album, set 3 of an archived
  // album would be overwritten with set 3 of the current one.
  if (ShowsAlbum(currentAlbumData.Id) && currentSet && !celebrates) {
    const auto& sets = currentAlbumData.AlbumSets;
    const auto open = std::ranges::find(sets, currentSet->Data().Index, &CardCollectAlbumSetData::Index);
    // A set that the new data no longer holds keeps the page as it was.
    if (open != sets.end()) currentSet->SetData(*open);
  }
  const int duplicates = currentAlbumData.DuplicateCardCount;
  if (tradeDuplicatesButtonNotification) tradeDuplicatesButtonNotification->SetCount(duplicates);
  if (tradeDuplicatesPopup) tradeDuplicatesPopup->SetData(currentAlbumData, nextTrade);
  wildCardTooltipShown = wildCardTooltipWasShown;
}

// Both values are also kept, since pages created later get them from here. The page of a set takes
// only the type, as it is given no end to count down to.
void CardCollectPopup::SetActivePromotion(std::optional<CardCollectPromoType> type, std::optional<std::int64_t> end) {
  activePromotionType = type;
  activePromotionEnd = end;
  if (currentAlbum) currentAlbum->SetActivePromotion(type, end);
  if (currentSet) currentSet->SetActivePromotion(type);
}

void CardCollectPopup::ResetAfterAlbumCollected(const CardCollectAlbumData& album) {
  // This also guards the next line, because ShowsAlbum is false when there is no page.
  if (!ShowsAlbum(album.Id)) return;
  currentAlbum->SetData(album);
  if (tradeDuplicatesButtonNotification) tradeDuplicatesButtonNotification->SetCount(album.DuplicateCardCount);
}

// The player may be looking at an old album meanwhile.
void CardCollectPopup::ResetAfterSetCollected(const CardCollectAlbumSetData& cardSet) {
  // The assets are compared and not the index, as the index alone does not tell which album the
  // set belongs to.
  if (currentSet && currentSet->Data().AssetData == cardSet.AssetData) currentSet->SetData(cardSet);
}

void CardCollectPopup::HideAllOverlays() {
  // The array may hold nulls for popups the scene does not have.
  for (const auto& overlay : Overlays()) {
    if (overlay && overlay->ShownOrShowing()) overlay->Hide();
  }
  CloseSetHandler();
}

// The page of a set goes before the album.
void CardCollectPopup::HandleBackKey() {
  // currentSet stays filled until the page has reported the end of its hide animation, so a second
  // key press during it still goes to that page.
  if (currentSet) return currentSet->HandleBackKey();
  PopupComponent::HandleBackKey();
}

// The bar

void CardCollectPopup::BoosterPackClickHandler(Foundation::IAnalyticButton&) {
  boosterPackPopup->Show();
  // SetAvailableBoosterPacks leaves the animator alone while this popup is hidden, so the state
  // has to be played on opening.
  ShowPackState();
}

// Without any, the way to the store beats.
void CardCollectPopup::ShowPackState() {
  // Counts of 0, 2 and 0 give "Idle", and 0, 0 and 0 give "Pulse".
  const bool hasPacks = std::ranges::any_of(packs, [](const Pack& pack) { return pack.count > 0; });
  if (boosterPackPopupStoreStateAnimator) boosterPackPopupStoreStateAnimator->Play(hasPacks ? "Idle" : "Pulse");
}

void CardCollectPopup::SetAvailableBoosterPacks(const ICardCollectModel::BoosterPacks& available, bool storeHasPacks) {
  Switch(boosterPackPopupStoreAvailableContainer, storeHasPacks);
  Switch(boosterPackPopupStoreUnavailableContainer, !storeHasPacks);
  int total = 0;
  for (Pack& pack : packs) {
    const auto found = available.find(pack.size);
    // A size that is not in the map counts as none. With two small packs and one large, the counts
    // become 2, 0 and 1, and the button shows a total of 3.
    pack.count = found == available.end() ? 0 : found->second;
    total += pack.count;
    if (pack.counter) pack.counter->SetData(pack.count);
  }
  if (openBoosterPackButtonNotification) openBoosterPackButtonNotification->SetCount(total);
  if (boosterPackPopup && boosterPackPopup->ShownOrShowing()) ShowPackState();
}

void CardCollectPopup::OpenPackClickHandler(Foundation::IAnalyticButton& button) {
  const auto isIt = [&](const Pack& pack) { return pack.open.Get() == &button; };
  // The result is used without a check, which holds as long as this handler is attached to nothing
  // but the buttons in packs.
  const Pack& pack = *std::ranges::find_if(packs, isIt);
  // The count goes along even when it is 0: the listener decides what happens then, and the
  // controller opens the store.
  OpenBoosterPackEvent(pack.size, pack.count);
}

void CardCollectPopup::SetPauseViewUpdateOnTradeDuplicatesPopup(bool pause) {
  if (tradeDuplicatesPopup) tradeDuplicatesPopup->SetPauseViewUpdate(pause);
}

}  // namespace Vorq::Casino
