/*
 * Runs the page of one card set. SetData copies the set, then shows the prize, makes or refreshes
 * a view for each card and settles the detail view; the other setters refresh parts of the same
 * page. The index of a card ties it together: it finds the view in cards, the slot in
 * cardContainers and, through currentCardIndex, the card in front, which a tap sets and the
 * detail's close button clears. Closing the page and using a wild card leave as events for others
 * to act on.
 */
#include "CardCollectPopupSet.h"

#include "base/commands/play/Cards.h"
#include "casino/buttons/BackKey.h"
#include "casino/buttons/RestingButton.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

using Integration::CoinUtils;

static const Registered<CardCollectPopupSet> registeredCardCollectPopupSet;

void CardCollectPopupSet::Describe(Fields& fields) {
  fields(NAMED(closeButton, cardDetailCloseButton, useWildCardButton, transitionAnimator, headerThumbnail));
  // The animators sit inside the two states, so their names are written out in the order of the
  // arguments: the first goes to prizeState, the second to promoState.
  fields("coinAwardStateAnimator, stateAnimator", prizeState.animator, promoState.animator);
  fields(NAMED(coinAwardRegularText, coinAwardText, cardDetailDescription, cardDetailAnimator));
  fields(NAMED(cardDetailDescriptionContainer, cardDetailInstructionsContainer, cardContainers));
  fields("HideAnimationComplete", &CardCollectPopupSet::HideAnimationComplete);
}

void CardCollectPopupSet::OnCreated() {
  if (headerThumbnail) headerThumbnail->Disable();
  if (closeButton) closeButton->ClickEvent.Add(this, &CardCollectPopupSet::CloseClickHandler);
  if (cardDetailCloseButton) {
    cardDetailCloseButton->ClickEvent.Add(this, &CardCollectPopupSet::DetailCloseClickHandler);
  }
  if (useWildCardButton) useWildCardButton->ClickEvent.Add(this, &CardCollectPopupSet::UseWildCardClickHandler);
}

void CardCollectPopupSet::OnEnabled() {
  prizeState.Enter();
  promoState.Enter();
  // The exchange empties the queue before playing, so the same transition does not play again when
  // the page is next enabled.
  if (!queuedTransition.empty()) PlayTransitionAnimation(std::exchange(queuedTransition, {}));
}

void CardCollectPopupSet::PlayTransitionAnimation(const std::string& name) {
  if (!Running()) {
    // One name is kept, so of two requests made while the page is off only the later one plays.
    queuedTransition = name;
  } else if (transitionAnimator) {
    transitionAnimator->Play(name);
  }
}

void CardCollectPopupSet::HandleBackKey() const {
  if (!ClickByBackKey(cardDetailCloseButton)) ClickByBackKey(closeButton);
}

void CardCollectPopupSet::SetData(const CardCollectAlbumSetData& cardSet) {
  data = cardSet;
  if (headerThumbnail) headerThumbnail->SetData(data);
  ShowPrize();
  // The list grows but does not shrink, so views made for an earlier set are reused. It must be
  // long enough before ShowCard runs, whose at() throws for an index beyond it.
  cards.resize(std::max(cards.size(), data.Cards.size()));
  for (const CardCollectCardData& card : data.Cards) ShowCard(card);
  RefreshDetail();
  if (data.Complete || data.Archived) SetActivePromotion(CardCollectPromoType::None);
}

// The letter stands for a picture, as the asterisk for a coin.
void CardCollectPopupSet::ShowPrize() {
  // Archived wins when both flags are set. The coin texts keep what they had, as this returns
  // before touching them.
  if (data.Archived || data.Complete) return prizeState.Set(data.Archived ? "ArchivedAlbum" : "SetCompleted");
  if (coinAwardText) {
    // With an award of 1000 and a bonus of 500 this text is made from 1500, the regular one below
    // from 1000.
    coinAwardText->SetText("X*" + CoinUtils::ConvertNumberToCoinString(data.CoinAward + data.CoinAwardBonus));
  }
  if (coinAwardRegularText) coinAwardRegularText->SetText(CoinUtils::ConvertNumberToCoinString(data.CoinAward));
  prizeState.Set("PrizeAvailable");
}

// What is new stays so while the page is open, although the server knows already that it was seen. What comes
// meanwhile is new on the next visit.
void CardCollectPopupSet::ShowCard(CardCollectCardData card) {
  const auto place = static_cast<size_t>(card.Index);
  Ref<CardCollectCard>& view = cards.at(place);
  if (view) {
    // The view's flag outlives a new SetData. UpdateCardData does not come through here and hands
    // on the card's own flag.
    card.NewlyAcquired = view->Data().NewlyAcquired;
  } else if (place < cardContainers.size() && cardContainers[place]) {
    view = CardCollectCard::CreateIn(cardContainers[place]->Owner());
    if (view) view->Enable();
    if (view) view->ClickEvent.Add(this, &CardCollectPopupSet::CardClickHandler);
  }
  if (!view) return;
  view->SetData(card);
  view->SetWildcardAvailable(wildCardAvailable);
}

Ref<CardCollectCard> CardCollectPopupSet::CardAt(int index) const {
  return index >= 0 && index < std::ssize(cards) ? cards[static_cast<size_t>(index)] : nullptr;
}

void CardCollectPopupSet::UpdateCardData(const CardCollectCardData& card) {
  if (const auto view = CardAt(card.Index)) view->SetData(card);
  RefreshDetail();
}

void CardCollectPopupSet::SetWildcardAvailable(bool available) {
  wildCardAvailable = available;
  RefreshDetail();
  for (const auto& view : cards) {
    if (view) view->SetWildcardAvailable(available);
  }
}

void CardCollectPopupSet::SetActivePromotion(std::optional<CardCollectPromoType> type) {
  const bool paysNoMore = data.Complete || data.Archived;
  promoState.Set(type && !paysNoMore ? CardCollectPromoTypes::ConvertEnumToString(*type) : "Default");
  if (promoState.animator) promoState.animator->Evaluate();
}

// One card in front

void CardCollectPopupSet::ShowDetail(const CardCollectCardData& card) {
  // With 2 copies the description shows, with 0 and a wild card at hand the button, with 0 and no
  // wild card the instructions.
  const bool canBeHad = wildCardAvailable && card.CollectCount == 0;
  Switch(cardDetailDescriptionContainer, card.CollectCount > 0);
  Switch(cardDetailInstructionsContainer, card.CollectCount == 0 && !wildCardAvailable);
  if (useWildCardButton) useWildCardButton->SetActive(canBeHad);
}

void CardCollectPopupSet::RefreshDetail() {
  const auto view = currentCardIndex ? CardAt(*currentCardIndex) : nullptr;
  if (view) ShowDetail(view->Data());
}

void CardCollectPopupSet::CardClickHandler(Foundation::IAnalyticButton& button) {
  const auto card = dynamic_cast<CardCollectCard*>(&button);
  if (!card) return;
  if (cardDetailDescription) cardDetailDescription->SetText(card->Data().Description);
  currentCardIndex = card->Data().Index;
  ShowDetail(card->Data());
  Animator& slot = *cardContainers.at(static_cast<size_t>(*currentCardIndex));
  const auto last = [](const SceneObject& object) { return static_cast<int>(object.Parent()->Children().size()) - 1; };
  if (cardDetailAnimator) cardDetailAnimator->Owner().SetSiblingIndex(last(cardDetailAnimator->Owner()));
  // Moved after the detail view, so that under a common parent the slot ends up last: of 10
  // children the detail goes to 9, then the slot takes 9 and the detail slips to 8.
  slot.Owner().SetSiblingIndex(last(slot.Owner()));
  slot.Play("ShowDetailView");
  if (cardDetailAnimator) cardDetailAnimator->Show();
  // Stays off while it is in front; DetailCloseClickHandler turns it on again.
  card->Disable();
}

void CardCollectPopupSet::DetailCloseClickHandler(Foundation::IAnalyticButton&) {
  if (cardDetailAnimator) cardDetailAnimator->Hide();
  if (!currentCardIndex) return;
  cardContainers.at(static_cast<size_t>(*currentCardIndex))->Play("HideDetailView");
  if (const auto card = CardAt(*currentCardIndex)) card->Enable();
  currentCardIndex.reset();
}

void CardCollectPopupSet::UseWildCardClickHandler(Foundation::IAnalyticButton&) {
  // The left side is tested first, so without a card in front the button is not put to rest.
  const bool isNew = currentCardIndex && RestUntilAnswered(*useWildCardButton, ServerCommands::CardCollectUseWildcard);
  if (isNew) UseWildCardEvent(data.Index, *currentCardIndex);
}

}  // namespace Vorq::Casino
