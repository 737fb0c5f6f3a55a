/*
 * Answers questions about the player's albums and keeps track of when that data runs out. The
 * earlier end of promotion and album becomes dataExpiryTime; when it passes, HandleDataExpiration
 * asks the server for news and works out the next time. Albums are handed out as copies, so
 * callers do not hold on to the model's own data.
 */
#include "CardCollectModel.h"

#include "integration/INetworkManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "network/requests/rewards/RefreshPromoRequest.h"

namespace Vorq::Casino {

using Integration::CabinetInterface::ICabinetManager;

static const ModelFor<ICardCollectModel, CardCollectModel> cardCollectModel;

static void Renew(const char* promotion) {
  Integration::INetworkManager::Send(Integration::RefreshPromoRequest(promotion));
}

void CardCollectModel::OnCreated() {
  DataExpirationModel::OnCreated();
  const auto cabinet = ICabinetManager::Instance();
  if (cabinet) cabinet->BetIndexChangedEvent.Add(this, &CardCollectModel::BetIndexChangedHandler);
}

// The buttons lose their lock while the player goes on playing.
void CardCollectModel::OnStarted() {
  DataExpirationModel::OnStarted();
  const auto playerChanged = [this] {
    const bool isUnlocked = Unlocked();
    // Player data changes often, so the event goes out only when the answer flips. wasUnlocked
    // starts as false, so a player already past the level causes one event at the first change.
    if (std::exchange(wasUnlocked, isUnlocked) != isUnlocked) DispatchDataUpdateEvent();
  };
  ICasinoModel::Instance()->PlayerModel()->DataUpdateEvent.Add({this, playerChanged});
}

bool CardCollectModel::Unlocked() const { return ICasinoModel::Instance()->PlayerModel()->Level() >= unlockLevel; }

// Albums

CardCollectAlbumData CardCollectModel::CurrentAlbumData() const {
  return GetAlbumData(account.currentAlbumId).value_or(CardCollectAlbumData());
}

std::vector<CardCollectAlbumData> CardCollectModel::ArchivedAlbumsData() const {
  std::vector<CardCollectAlbumData> archived;
  std::ranges::copy_if(account.albums, std::back_inserter(archived), &CardCollectAlbumData::Archived);
  return archived;
}

std::optional<CardCollectAlbumData> CardCollectModel::GetAlbumData(const std::string& albumId) const {
  const auto* const album = Find(account.albums, albumId);
  return album ? std::optional(*album) : std::nullopt;
}

std::optional<CardCollectCardData> CardCollectModel::GetCardData(const std::string& albumId, int setIndex,
                                                                 int cardIndex) const {
  const auto* const album = Find(account.albums, albumId);
  if (!album || setIndex < 0 || setIndex >= std::ssize(album->AlbumSets)) return {};
  // Both indices are positions in the lists, checked at either end; outside them the result is
  // empty.
  const auto& cards = album->AlbumSets[static_cast<size_t>(setIndex)].Cards;
  if (cardIndex < 0 || cardIndex >= std::ssize(cards)) return {};
  return cards[static_cast<size_t>(cardIndex)];
}

void CardCollectModel::ClearDuplicates() {
  if (auto* const album = CurrentAlbum()) {
    album->DuplicateCardCount = 0;
    album->DuplicateCards.clear();
  }
  DispatchDataUpdateEvent();
}

// Time

// The clock here may be a little ahead of the server's. Asked too early, that has no other album yet, and sets still
// pay double there.
static std::optional<std::int64_t> TimeToAsk(std::optional<std::int64_t> end) {
  // An end of 50000 becomes 51000, and no end stays no end.
  return end ? std::optional(*end + 1000) : std::nullopt;
}

void CardCollectModel::CalculateNextDataExpirationTime() {
  if (IsExpired()) return;  // news has come at that very moment
  const std::int64_t now = ICasinoModel::Instance()->ServerTime();
  const auto* const album = CurrentAlbum();
  dataExpiryTime = TimeToAsk(promotion.end);
  const auto next = album ? TimeToAsk(album->ExpirationTime) : std::nullopt;
  // With now at 10000, a promotion ending at 20000 gives 21000 and an album ending at 15000 gives
  // 16000, so 16000 wins. An album time already past is left out, or it would expire again at
  // once. An empty next is never greater than now.
  if (next > now && (!dataExpiryTime || next < dataExpiryTime)) dataExpiryTime = next;
}

void CardCollectModel::HandleDataExpiration() {
  const std::int64_t now = ICasinoModel::Instance()->ServerTime();
  const auto isOver = [now](std::optional<std::int64_t> end) { return end && *TimeToAsk(end) <= now; };
  // Cleared first, so that the old time does not stop CalculateNextDataExpirationTime at its
  // IsExpired check.
  dataExpiryTime.reset();
  if (isOver(promotion.end)) {
    // The type has to be read before HandlePromotionEnded wipes it.
    if (promotion.type) Renew("CardRewards");
    HandlePromotionEnded();
  }
  const auto* const album = CurrentAlbum();
  const bool isAlbumOver = album && isOver(album->ExpirationTime);
  // The flag goes up only when the album is really over, and while it is up no second request is
  // sent.
  if (isAlbumOver && !std::exchange(account.albumExpiredRequestOutbound, true)) Renew("CardCollect");
  CalculateNextDataExpirationTime();
}

void CardCollectModel::HandlePromotionEnded() {
  // Emptied before the event, so that listeners who ask the model already find no promotion.
  promotion = {};
  ActivePromotionStateChangedEvent();
}

}  // namespace Vorq::Casino
