/*
 * Shows the spare cards of an album and lets the player trade them once the waiting time is over.
 * SetData fills the view and chooses between the button and the countdown. A click freezes the
 * view and raises ConvertCardsToCoins; updates are then ignored until SetPauseViewUpdate(false).
 */
#include "CardCollectFreeCoins.h"

#include "base/commands/play/Cards.h"
#include "casino/buttons/RestingButton.h"
#include "casino/model/ICasinoModel.h"

namespace Vorq::Casino {

static const Registered<CardCollectFreeCoins> registeredCardCollectFreeCoins;

void CardCollectFreeCoins::Describe(Fields& fields) {
  PopupComponent::Describe(fields);
  fields(NAMED(convertNowButton, countdownToAvailability, countdownToAvailabilityContainer, duplicateCardContainers));
  fields(NAMED(duplicatesAvailableContainer, duplicatesNotAvailableContainer, duplicateCardsText));
}

void CardCollectFreeCoins::OnCreated() {
  PopupComponent::OnCreated();
  if (convertNowButton) convertNowButton->ClickEvent.Add(this, &CardCollectFreeCoins::ConvertClickHandler);
  // The button opens when the clock runs out, without waiting for new data.
  if (countdownToAvailability) countdownToAvailability->TimeExpiredEvent.Add({this, [this] { OpenTrade(true); }});
}

void CardCollectFreeCoins::SetData(const CardCollectAlbumData& album, std::int64_t nextTrade) {
  // Data that comes during the pause is dropped, not stored, so SetData has to be called again
  // afterwards.
  if (pauseViewUpdate) return;
  currentAlbumId = album.Id;
  const int count = album.DuplicateCardCount;
  Switch(duplicatesAvailableContainer, count > 0);
  Switch(duplicatesNotAvailableContainer, count < 1);
  ShowCards(album.DuplicateCards);
  ShowTime(nextTrade);
  if (!duplicateCardsText) return;
  // A count of 1 ends in "duplicate card!" and 3 in "duplicate cards!".
  duplicateCardsText->SetText(count < 1 ? "You currently have no duplicates."
                                        : "You have " + std::to_string(count) + " duplicate card" +
                                              (count == 1 ? "!" : "s!"));
}

void CardCollectFreeCoins::ShowCards(const std::vector<CardCollectCardData>& duplicates) {
  for (const auto& card : std::exchange(cards, {})) card->Owner().Destroy();
  for (size_t i = 0; i < duplicateCardContainers.size(); ++i) Switch(duplicateCardContainers[i], i < duplicates.size());
  // Five duplicates in three containers show three cards, while the text still gives the full
  // count.
  for (size_t i = 0; i < std::min(duplicates.size(), duplicateCardContainers.size()); ++i) {
    const auto card = CardCollectCard::CreateIn(*duplicateCardContainers[i]);
    // Every card uses the same template, so if one cannot be made the rest are not tried.
    if (!card) return;
    CardCollectCardData data = duplicates[i];
    data.NewlyAcquired = false;
    card->SetData(data);
    cards.push_back(card);
  }
}

void CardCollectFreeCoins::ShowTime(std::int64_t nextTrade) {
  // The trade opens only after nextTrade has passed; at exactly that time it is still closed.
  const bool canTrade = nextTrade < ICasinoModel::Instance()->ServerTime();
  // Set before the clock starts, so that an expiry reported at once is not overwritten by the
  // closed state.
  OpenTrade(canTrade);
  if (!canTrade) CountDown(countdownToAvailability, nextTrade);
}

void CardCollectFreeCoins::OpenTrade(bool isOpen) {
  if (convertNowButton) convertNowButton->SetActive(isOpen);
  Switch(countdownToAvailabilityContainer, !isOpen);
}

void CardCollectFreeCoins::ConvertClickHandler(Foundation::IAnalyticButton&) {
  if (!RestUntilAnswered(*convertNowButton, ServerCommands::CardCollectTradeDuplicates)) return;
  // Set before the event, so that data sent in answer to it cannot clear the cards being traded.
  pauseViewUpdate = true;
  ConvertCardsToCoins(currentAlbumId);
}

}  // namespace Vorq::Casino
