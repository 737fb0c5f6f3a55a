/*
 * Shows the player the spare cards he traded, the card a wildcard became, and the reward of a
 * finished set or album. The spare card popup must get its cards before Show, which starts the
 * sequence only when they have been set. Two timelines then run side by side, the cards that
 * appear in turn and the meter that counts the coins. BalanceSetHandler closes both, and its
 * stopAnimation flag holds back whatever is still waiting. The reward popup fills the same icon
 * containers with either the sets of an album or the cards of a set.
 */
#include "CardAwards.h"

#include "CardCollectThumbnails.h"
#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "foundation/formats/CoinUtils.h"
#include "integration/ICasinoAssetBundleManager.h"

namespace Vorq::Casino {

using Foundation::IVisualComponent;
using Integration::ICasinoAssetBundleManager;

static const Registered<DuplicateCardContainer> registeredDuplicateCardContainer;
static const Registered<DuplicateCardsAwardSequencePopup> registeredDuplicateCardsAwardSequencePopup;
static const Registered<CardCollectWildCardUsedAwardSequence> registeredCardCollectWildCardUsedAwardSequence;
static const Registered<CardCollectPendingRewardPopup> registeredCardCollectPendingRewardPopup;

// Spare cards

void DuplicateCardContainer::Describe(Fields& fields) {
  AnimatedComponent::Describe(fields);
  fields(NAMED(cardContainer));
}

Ref<CardCollectCard> DuplicateCardContainer::SetCard(const CardCollectCardData& card) {
  const auto view = cardContainer ? CardCollectCard::CreateIn(*cardContainer) : nullptr;
  if (!view) return nullptr;
  // Only the third angle varies, anywhere from -4 to 4.
  view->Owner().SetLocalAngles({0, 0, Random::Shared().Range(-4, 4)});
  CardCollectCardData data = card;
  // CardCollectCard::SetData switches on the flag for new cards, so the mark is taken off a copy
  // and the caller's card stays as it was.
  data.NewlyAcquired = false;
  view->SetData(data);
  return view;
}

void DuplicateCardsAwardSequencePopup::Describe(Fields& fields) {
  PopupCTAComponent::Describe(fields);
  fields(NAMED(cardCollectDuplicateCardsContainer, collectButton, skipButton, showCardStartDelay, showCardDelay));
  fields(NAMED(tallyStartDelay, tallyLinger, tallyMeter));
}

void DuplicateCardsAwardSequencePopup::OnCreated() {
  PopupCTAComponent::OnCreated();
  if (collectButton) collectButton->ClickEvent.Add(this, &DuplicateCardsAwardSequencePopup::CollectClickHandler);
  if (skipButton) skipButton->ClickEvent.Add(this, &DuplicateCardsAwardSequencePopup::SkipClickHandler);
}

void DuplicateCardsAwardSequencePopup::SetCardCollectDuplicateCardsSequence(
    const std::vector<CardCollectCardData>& cards, std::int64_t reward) {
  duplicateCards = cards;
  tallyAmount = reward;
  isCardCollectDuplicateCardsSequence = true;
  // The meter goes to zero before PlaySequence attaches BalanceSetHandler, so this balance cannot
  // be mistaken for the end of the count.
  if (tallyMeter) tallyMeter->SetBalance(0, false, false);
}

void DuplicateCardsAwardSequencePopup::Show(bool autoHide) {
  PopupCTAComponent::Show(autoHide);
  if (isCardCollectDuplicateCardsSequence) PlaySequence();
}

// The counting ends with the last card.
void DuplicateCardsAwardSequencePopup::PlaySequence() {
  // With the default times and three cards, the cards show after 1, 1.5 and 2 seconds and rollUp
  // ends at 2.5. The value of tallyLinger remains only when no card could be shown.
  float delay = showCardStartDelay, rollUp = tallyLinger;
  const auto holder = ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle<DuplicateCardContainer>(
      {"casino_cardcollect", "DuplicateCard_Container"});
  for (const CardCollectCardData& card : duplicateCards) {
    if (!holder || !cardCollectDuplicateCardsContainer) break;
    SceneObject& copy = holder->Owner().Copy(*cardCollectDuplicateCardsContainer);
    // Each copy moves to the front of the siblings, so the first card ends up behind all later
    // ones in that order.
    copy.SetSiblingIndex(0);
    const Ref<DuplicateCardContainer> container = copy.Get<DuplicateCardContainer>();
    container->ComponentShownEvent.Add(this, &DuplicateCardsAwardSequencePopup::CardShownHandler);
    cardContainers.push_back(container);
    // A card without a view takes no time: delay stays as it is, and the next card gets that
    // moment.
    if (!container->SetCard(card)) continue;
    StartRoutine(ShowCard(container, delay));
    rollUp = delay += showCardDelay;
  }
  // Without a meter no event would ever end the sequence, so it ends here. The card routines
  // started above then find stopAnimation set after their wait.
  if (!tallyMeter) return BalanceSetHandler();
  tallyMeter->SetTallyDuration(rollUp);
  tallyMeter->BalanceSetEvent.AddUnique(this, &DuplicateCardsAwardSequencePopup::BalanceSetHandler);
  StartRoutine(StartTally());
}

Routine DuplicateCardsAwardSequencePopup::ShowCard(Ref<DuplicateCardContainer> card, float delay) {
  co_await Seconds(delay);
  // Tested after the wait and not before it, because a skip may have come in the meantime.
  if (!stopAnimation && card) card->Show();
}

Routine DuplicateCardsAwardSequencePopup::StartTally() {
  co_await Seconds(tallyStartDelay);
  // The meter needs no test here, since PlaySequence starts this routine only when there is one.
  if (!stopAnimation) tallyMeter->SetBalance(tallyAmount, true, false);
}

void DuplicateCardsAwardSequencePopup::CardShownHandler(IVisualComponent& shown) {
  const auto isIt = [&](const auto& card) { return card.Get() == &shown; };
  const auto found = std::ranges::find_if(cardContainers, isIt);
  // Skip empties the list, so a container that reports after it is no longer found and is left
  // alone.
  if (found == cardContainers.end()) return;
  // Erasing makes the iterator invalid, so the reference is copied out first and used for the
  // destruction.
  const Ref<DuplicateCardContainer> card = *found;
  cardContainers.erase(found);
  card->Owner().Destroy();
}

void DuplicateCardsAwardSequencePopup::BalanceSetHandler() {
  // Detached before the balance is set below, so that this call cannot lead back into the handler.
  if (tallyMeter) tallyMeter->BalanceSetEvent.Remove(this, &DuplicateCardsAwardSequencePopup::BalanceSetHandler);
  stopAnimation = true;
  if (tallyMeter) tallyMeter->SetBalance(tallyAmount, false, false);
  if (componentAnimator) componentAnimator->Play("Collect");
}

void DuplicateCardsAwardSequencePopup::Update() {
  PopupCTAComponent::Update();
  // Once the count is over, a tap no longer skips, and only the collect button is left to act.
  if (Input::Released() && VisualState() == Foundation::ComponentState::Shown && !stopAnimation) Skip();
}

void DuplicateCardsAwardSequencePopup::Skip() {
  // The list is emptied before the first container goes, so nothing that happens during the
  // destruction can disturb the loop. A second skip finds no cards.
  for (const auto& card : std::exchange(cardContainers, {})) card->Owner().Destroy();
  // Skip does not set stopAnimation itself. It relies on the meter's BalanceSetEvent to reach
  // BalanceSetHandler, which does.
  if (tallyMeter) tallyMeter->SetBalance(tallyAmount, false, false);
}

// Wildcards

void CardCollectWildCardUsedAwardSequence::Describe(Fields& fields) {
  AnimatedComponent::Describe(fields);
  fields(NAMED(background, card, collectButton));
}

void CardCollectWildCardUsedAwardSequence::OnCreated() {
  AnimatedComponent::OnCreated();
  if (collectButton) collectButton->ClickEvent.Add(this, &CardCollectWildCardUsedAwardSequence::CollectClickHandler);
}

void CardCollectWildCardUsedAwardSequence::SetData(const CardCollectCardData& unlocked) {
  // Kept apart from the view, so that CardData answers even when there is no card to draw on.
  cardData = unlocked;
  if (card) card->SetData(unlocked);
}

void CardCollectWildCardUsedAwardSequence::Show(bool autoHide) {
  AnimatedComponent::Show(autoHide);
  // The background is a component of its own and does not follow by itself, so Show and Hide both
  // pass the call on.
  if (background) background->Show();
}

void CardCollectWildCardUsedAwardSequence::Hide() {
  AnimatedComponent::Hide();
  if (background) background->Hide();
}

// Sets and albums

void CardCollectPendingRewardPopup::Describe(Fields& fields) {
  PopupCTAComponent::Describe(fields);
  fields(NAMED(iconContainers));
  // The animator sits inside promoState, so its field name is spelled out here.
  fields("promoStateAnimator", promoState.animator);
}

void CardCollectPendingRewardPopup::OnEnabled() {
  PopupCTAComponent::OnEnabled();
  promoState.Enter();
}

void CardCollectPendingRewardPopup::SetActivePromotion(std::optional<CardCollectPromoType> type) {
  promoState.Set(type ? CardCollectPromoTypes::ConvertEnumToString(*type) : "");
}

SceneObject* CardCollectPendingRewardPopup::IconContainer(int index) const {
  // The index must not be negative. One beyond the end gives nullptr, such as 3 with three
  // containers, and the callers then leave that icon out.
  return index < std::ssize(iconContainers) ? iconContainers[static_cast<size_t>(index)].Get() : nullptr;
}

void CardCollectPendingRewardPopup::SetData(const CardCollectAlbumData& album) {
  albumData = album;
  const std::string& bundle = album.AssetData.BundleId;
  const auto picture = ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle({bundle, "Album_Thumbnail"});
  if (picture && DynamicImageContainer()) picture->Copy(*DynamicImageContainer());
  // With 4 sets and 6 containers, the first 4 are switched on and the last 2 off.
  for (size_t i = 0; i < iconContainers.size(); ++i) Switch(iconContainers[i], i < album.AlbumSets.size());
  for (const CardCollectAlbumSetData& cardSet : album.AlbumSets) {
    // The place follows from the set's own Index, not from its position in the list.
    SceneObject* const place = IconContainer(cardSet.Index);
    const auto icon = place ? CardCollectSetThumbnail::CreateIn(*place, bundle, cardSet.Index) : nullptr;
    if (!icon) continue;
    icon->Disable();
    icon->SetData(cardSet);
    icon->ConfigureForPendingRewardPopup();
  }
  SetCoinAwardAmount(album.CoinAward);
}

void CardCollectPendingRewardPopup::SetData(const CardCollectAlbumSetData& cardSet) {
  setData = cardSet;
  const auto place = DynamicImageContainer();
  const auto picture =
      place ? CardCollectSetThumbnail::CreateIn(*place, cardSet.AssetData.BundleId, cardSet.Index) : nullptr;
  if (picture) {
    picture->SetData(cardSet);
    picture->ConfigureForPendingRewardPopup();
  }
  for (size_t i = 0; i < iconContainers.size(); ++i) Switch(iconContainers[i], i < cardSet.Cards.size());
  for (const CardCollectCardData& card : cardSet.Cards) {
    SceneObject* const slot = IconContainer(card.Index);
    const auto icon = slot ? CardCollectCard::CreateIn(*slot) : nullptr;
    if (!icon) continue;
    icon->SetData(card);
    icon->Disable();
    // Must come after SetData, which would bring back the count of duplicates and the flag for new
    // cards.
    icon->ConfigureForPendingRewardPopup();
  }
  // The main amount includes the bonus. An award of 1000 with a bonus of 500 shows 1500, and
  // CoinAwardRegular shows the 1000.
  SetCoinAwardAmount(cardSet.CoinAward + cardSet.CoinAwardBonus);
  if (cardSet.CoinAwardBonus > 0) {
    SetText("CoinAwardRegular", Integration::CoinUtils::ConvertNumberToCoinString(cardSet.CoinAward));
  }
}

}  // namespace Vorq::Casino
