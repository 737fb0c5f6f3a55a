/*
 * Chooses the one message that the card widget holds and counts what there is to look at.
 * UpdateWidget is the centre: it lets AnnounceNews pick among packs, new cards and trades, falls
 * back to a hint about the bet, then queues the tooltip. account.tooltipMessage is the current
 * choice, and account.tooltipMessagesPlayed holds the keys that may not be announced again.
 */
#include "CardCollectModel.h"

// What the button of the cards tells: each piece of news once until the app ends, and the best of what there is.
namespace Vorq::Casino {

static Ref<IWidgetModel> Widgets() { return ICasinoModel::Instance()->WidgetModel(); }

static bool IsAboutBets(CardCollectWidgetTooltipMessage message) {
  using Message = CardCollectWidgetTooltipMessage;
  // None counts too, so a bet hint may fill an empty place but does not push out news.
  return message == Message::None || message == Message::CardPackBestChance || message == Message::CardPackBetUp;
}

static int Total(const ICardCollectModel::BoosterPacks& packs) {
  int total = 0;
  for (const auto& [size, count] : packs) total += count;
  return total;
}

static int NewCards(const CardCollectAlbumData& album) {
  int total = 0;
  for (const CardCollectAlbumSetData& cardSet : album.AlbumSets) total += cardSet.NewlyAcquiredCards;
  return total;
}

int CardCollectModel::TooltipNotificationCount() const {
  const auto* const album = CurrentAlbum();
  if (!Unlocked() || !album || album->AlbumSets.empty()) return 0;
  // 2 packs, 3 new cards, 1 spare copy and 1 wild card make 7.
  return Total(account.boosterPacks) + NewCards(*album) + album->DuplicateCardCount + account.wildcards;
}

void CardCollectModel::ClearTooltip() {
  Widgets()->RemoveWidgetTooltipFromQueue(WidgetType::CardCollect);
  if (std::exchange(account.tooltipMessage, Message::None) != Message::None) DispatchDataUpdateEvent();
}

// Some messages count as one.
void CardCollectModel::Announce(Message message, Message key) {
  account.tooltipMessagesPlayed.insert(key);
  account.tooltipMessage = message;
}

void CardCollectModel::UpdateWidget() {
  const auto* const album = CurrentAlbum();
  if (!Unlocked()) return Widgets()->RemoveWidgetTooltipFromQueue(WidgetType::CardCollect);
  if (album && !album->AlbumSets.empty()) {
    AnnounceNews(*album);
    // AnnounceNews goes first: if it sets a message, IsAboutBets is false here and the hint waits
    // with its key unused.
    if (!account.tooltipMessagesPlayed.contains(Message::CardPackBetUp) && IsAboutBets(account.tooltipMessage)) {
      Announce(isMaxBet ? Message::CardPackBestChance : Message::CardPackBetUp, Message::CardPackBetUp);
    }
  }
  if (account.tooltipMessage == Message::None) return;
  Widgets()->AddWidgetTooltipToQueue(WidgetType::CardCollect, false);
  // Reached only with a message, so without one the flag stays as it is for the next update.
  account.checkForTooltipOnNextUpdate = false;
}

void CardCollectModel::AnnounceNews(const CardCollectAlbumData& album) {
  const bool canTrade = album.DuplicateCardCount > 0 && account.nextTrade <= ICasinoModel::Instance()->ServerTime();
  const bool tellsOfTrade = canTrade && !account.tooltipMessagesPlayed.contains(Message::DuplicatesAvailable);
  if (std::ranges::any_of(album.AlbumSets, &CardCollectAlbumSetData::CanBeCollected)) {
    // While a set's reward waits, packs and new cards are not marked as played, so they can still
    // be told later.
    if (tellsOfTrade) Announce(Message::DuplicatesAvailable, Message::DuplicatesAvailable);
    return;
  }
  if (!account.checkForTooltipOnNextUpdate) return;
  const int packs =
      account.tooltipMessagesPlayed.contains(Message::BoosterPackSingle) ? 0 : Total(account.boosterPacks);
  const int newCards = account.tooltipMessagesPlayed.contains(Message::NewCardsSingle) ? 0 : NewCards(album);
  if (packs > 0)
    Announce(packs > 1 ? Message::BoosterPackMultiple : Message::BoosterPackSingle, Message::BoosterPackSingle);
  if (newCards > 0)
    Announce(newCards > 1 ? Message::NewCardsMultiple : Message::NewCardsSingle, Message::NewCardsSingle);
  if (tellsOfTrade) Announce(Message::DuplicatesAvailable, Message::DuplicatesAvailable);
  // Each Announce replaces the message before it but leaves that one's key played. With 3 packs
  // and 1 new card the sum is 2, so WhatsNew stands for both.
  if ((packs > 0) + (newCards > 0) + tellsOfTrade > 1) account.tooltipMessage = Message::WhatsNew;
}

// The level may have made the feature unreachable.
void CardCollectModel::TakeUnlockLevel(const INetworkData& data) {
  if (!TakeValue(data["cardCollectUnlockLevel"], unlockLevel) || Unlocked()) return;
  account.tooltipMessage = Message::None;
  Widgets()->RemoveWidgetTooltipFromQueue(WidgetType::CardCollect);
}

// Every game may say once how its bet stands.
void CardCollectModel::GameOpened() {
  account.tooltipMessagesPlayed.erase(Message::CardPackBetUp);
  if (IsAboutBets(account.tooltipMessage)) UpdateWidget();
}

void CardCollectModel::BetIndexChangedHandler(int, bool maxBet) {
  // Kept even while the feature is locked, so that UpdateWidget can pick the fitting hint later.
  isMaxBet = maxBet;
  if (Unlocked() && IsAboutBets(account.tooltipMessage))
    account.tooltipMessage = maxBet ? Message::CardPackBestChance : Message::CardPackBetUp;
}

}  // namespace Vorq::Casino
