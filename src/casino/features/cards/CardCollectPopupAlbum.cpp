/*
 * Fills the page of one album and reports which of its sets was clicked. SetData keeps a copy of
 * the album, chooses between the active and the archived look, and creates tiles for sets that
 * have none, while existing tiles are only updated. The promotion comes by its own call, which
 * looks at the stored album, so SetData has to go first. Its name is kept for tiles that are
 * created later.
 */
#include "CardCollectPopupAlbum.h"

#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

static const Registered<CardCollectPopupAlbum> registeredCardCollectPopupAlbum;

void CardCollectPopupAlbum::Describe(Fields& fields) {
  AnimatedComponent::Describe(fields);
  fields(NAMED(albumCompleteTooltipActiveState, albumCompleteTooltipArchivedState, setContainer, expirationClock));
  fields(NAMED(promoClock, collectCount, setMenu, coinAwardText));
  fields("coinAwardStateAnimator, promoStateAnimator", prizeState.animator, promoState.animator);
}

void CardCollectPopupAlbum::OnCreated() {
  AnimatedComponent::OnCreated();
  if (setMenu) setMenu->HideNavigationArrows(true);
}

void CardCollectPopupAlbum::OnEnabled() {
  AnimatedComponent::OnEnabled();
  promoState.Enter();
  prizeState.Enter();
}

void CardCollectPopupAlbum::SetData(const CardCollectAlbumData& album) {
  data = album;
  if (collectCount) collectCount->SetCount(data.CollectCount);
  Switch(albumCompleteTooltipActiveState, !data.Archived);
  Switch(albumCompleteTooltipArchivedState, data.Archived);
  ShowPrize();
  // Places can be empty when a tile could not be created, so the filled ones are counted and not
  // the size. With 12 sets the first call goes from 0 to 12 and lays out the menu; the next one
  // finds 12 again and leaves it alone.
  const auto shown = std::ranges::count_if(tiles, [](const auto& tile) { return bool(tile); });
  // Only ever grows, so an album with fewer sets does not drop tiles that are there.
  tiles.resize(std::max(tiles.size(), data.AlbumSets.size()));
  for (const CardCollectAlbumSetData& cardSet : data.AlbumSets) ShowSet(cardSet);
  const bool hasNewTiles = std::ranges::count_if(tiles, [](const auto& tile) { return bool(tile); }) > shown;
  if (hasNewTiles && setMenu) setMenu->UpdateMenuLayout(true);
  CountDown(expirationClock, data.ExpirationTime);
}

// The letter stands for a picture, as the asterisk for a coin.
void CardCollectPopupAlbum::ShowPrize() {
  if (coinAwardText && !data.Archived) {
    coinAwardText->SetText("W\n*" + Integration::CoinUtils::ConvertNumberToCoinString(data.CoinAward));
  }
  prizeState.Set(data.Archived ? "ArchivedAlbum" : "PrizeAvailable");
}

void CardCollectPopupAlbum::ShowSet(const CardCollectAlbumSetData& cardSet) {
  // The index of a set must lie below the size reached in SetData: 0 to 11 for 12 sets. Anything
  // else, a negative one included, makes at() throw.
  Ref<CardCollectSetThumbnail>& tile = tiles.at(static_cast<size_t>(cardSet.Index));
  if (!tile && setContainer) {
    // The bundle comes from the stored album, which is why SetData copies it before it shows the
    // sets.
    tile = CardCollectSetThumbnail::CreateIn(*setContainer, data.AssetData.BundleId, cardSet.Index);
    // SetActivePromotion reaches only tiles that exist at that moment, so a new one gets the name
    // here.
    if (tile) tile->SetPromoId(promotion);
    if (tile) tile->ClickEvent.Add(this, &CardCollectPopupAlbum::SetClickHandler);
  }
  if (tile) tile->SetData(cardSet);
}

void CardCollectPopupAlbum::SetActivePromotion(std::optional<CardCollectPromoType> type,
                                               std::optional<std::int64_t> end) {
  promotion = type ? CardCollectPromoTypes::ConvertEnumToString(*type) : "";
  // An archived album keeps the default look even while a promotion runs, though its tiles still
  // get the name.
  promoState.Set(type && !data.Archived ? promotion : "Default");
  CountDown(promoClock, end);
  for (const auto& tile : tiles) {
    if (tile) tile->SetPromoId(promotion);
  }
}

void CardCollectPopupAlbum::SetClickHandler(Foundation::IAnalyticButton& button) {
  // The event hands over only the button's interface, so the index is read from the tile behind
  // it.
  if (const auto tile = dynamic_cast<const CardCollectSetThumbnail*>(&button)) SetSelectedEvent(tile->Data().Index);
}

}  // namespace Vorq::Casino
