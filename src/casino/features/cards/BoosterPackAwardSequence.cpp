/*
 * Lets the player open booster packs one at a time, with the animator and the server taking turns.
 * The presenter fills the popup and listens to it; a press on the open button, or an earlier tap
 * in the album, makes it send a request, and the answer brings the cards. The popup lays them out
 * and plays their reveal, and TriggerHiding later offers the next pack or ends the sequence. The
 * remaining count goes down with each accepted answer, and isOpening ties an answer or an error to
 * a request that is still waiting.
 */
#include "CardCollectCard.h"
#include "casino/buttons/BackKey.h"
#include "casino/features/Feature.h"
#include "casino/features/rewards/AwardSequencePopup.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "integration/INetworkManager.h"
#include "network/bundles/CasinoAssetBundles.h"
#include "network/requests/cards/CardCollectRequests.h"

namespace Vorq::Casino {

using Foundation::IAnalyticButton;
using Integration::ICasinoAssetBundleManager;

// Booster packs that the player opens one after the other, or keeps for later. Its animator leads through it with the
// states "Show", "OpenBooster", "HideCards5" (for five cards) and "ShowBooster" (the next one), "HideBooster" and
// "Hide"; the clips call PackHasCome, TabulateBalance, TriggerHiding and at the end AnimationComplete.
class BoosterPackAwardSequencePopup final : public AwardSequencePopup {
 public:
  void Describe(Fields& fields) override {
    AwardSequencePopup::Describe(fields);
    fields(NAMED(cardCollectDismissButton, cardCollectOpenNowButton, cardCollectOpenLaterButton));
    fields(NAMED(cardCollectAlbumContainer, cardCollectPackContainer, cardCollectDescriptionContainer));
    fields(NAMED(cardCollectCardContainers, cardCollectAnimator));
    fields("cardCollectSetCompleteAudio", setCompleteAudio.clip);
    fields("PackHasCome", &BoosterPackAwardSequencePopup::PackHasCome);
    fields("TabulateBalance", &BoosterPackAwardSequencePopup::TabulateBalance);
  }

  void SetCardCollectSequence(const std::string& albumId, bool forceOpen, const ProductDeliverableData& packs);
  void SetCardCollectOpenedBoosterPackCards(const std::vector<CardCollectCardData>& awardedCards, bool rewardPending);
  // The player has tapped this pack in his album, and need not say it twice.
  void OpenTheFirst() { isTapped = true; }
  // One press opens one pack. The player has so many.
  void LetOpen(int packs);
  // Puts the cards that are out into the album, or keeps the pack for later.
  void HandleBackKey() override {
    // The dismiss button comes first; the later button is tried only if the key could not click
    // that one.
    if (!ClickByBackKey(cardCollectDismissButton)) ClickByBackKey(cardCollectOpenLaterButton);
  }
  void HidePopup() override {
    Play("Hide");
    AwardSequencePopup::HidePopup();
  }

  Event<> CardCollectOpenBoosterPackEvent;

 protected:
  void OnCreated() override;
  void OnEnabled() override {
    AwardSequencePopup::OnEnabled();
    setCompleteAudio.Load();
  }
  void OnDisabled() override {
    setCompleteAudio.Unload();
    AwardSequencePopup::OnDisabled();
  }
  void Update() override {}  // the player taps his packs
  void TriggerHiding() override;

 private:
  // Gives null both for a missing container and for a prefab that did not load, so a layout may do
  // without one of the containers.
  static SceneObject* Place(const Ref<SceneObject>& container, const Integration::AssetData& assetData) {
    const auto original = container ? ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle(assetData) : nullptr;
    return original ? &original->Copy(*container) : nullptr;
  }
  void Play(const std::string& state) {
    if (cardCollectAnimator) cardCollectAnimator->Play(state);
  }
  void ShowPack() {
    if (pack) pack->SetData(packsLeft, promotion);
  }
  void TabulateBalance() {
    if (isRewardPending) setCompleteAudio.Play();
  }
  void PackHasCome() {
    // The exchange clears the tap on the first call, so the packs after it wait for a press.
    if (!std::exchange(isTapped, false) || !cardCollectOpenNowButton) return;
    cardCollectOpenNowButton->SetActive(false);
    if (cardCollectOpenLaterButton) cardCollectOpenLaterButton->SetActive(false);
    CardCollectOpenBoosterPackEvent();
  }
  // It is no longer the player's to keep, however long the answer takes.
  void OpenNowClickHandler(IAnalyticButton& button) {
    // Disabled before the request goes out, so a second press cannot ask for another pack while
    // the answer is pending. LetOpen enables both buttons again.
    button.Disable();
    if (cardCollectOpenLaterButton) cardCollectOpenLaterButton->Disable();
    CardCollectOpenBoosterPackEvent();
  }
  void OpenLaterClickHandler(IAnalyticButton&) {
    // Set before the animation, because TriggerHiding reads it afterwards and could otherwise
    // bring up the next pack.
    isForLater = true;
    Play("HideBooster");
  }
  // The number is that of the cards laid out, not of those awarded, so five cards on show play
  // "HideCards5".
  void DismissClickHandler(IAnalyticButton&) { Play("HideCards" + std::to_string(cards.size())); }

  Ref<Foundation::AnalyticButton> cardCollectDismissButton, cardCollectOpenNowButton, cardCollectOpenLaterButton;
  Ref<SceneObject> cardCollectAlbumContainer, cardCollectPackContainer, cardCollectDescriptionContainer;
  std::vector<Ref<SceneObject>> cardCollectCardContainers;
  Ref<Animator> cardCollectAnimator;
  Foundation::Sound setCompleteAudio;  // the pack had the last card of a set

  Ref<CardCollectBoosterPack> pack;
  std::vector<Ref<CardCollectCard>> cards;  // of the pack that was opened last
  int packsLeft = 0;
  std::string promotion;
  // Once a pack has been opened, mustOpen or isRewardPending ends the sequence even if packs are
  // left; isForLater ends it with the pack unopened.
  bool mustOpen = false, isTapped = false, isForLater = false, isRewardPending = false;
};
static const Registered<BoosterPackAwardSequencePopup> registeredBoosterPackAwardSequencePopup;

void BoosterPackAwardSequencePopup::OnCreated() {
  AwardSequencePopup::OnCreated();
  if (cardCollectOpenNowButton) {
    cardCollectOpenNowButton->ClickEvent.Add(this, &BoosterPackAwardSequencePopup::OpenNowClickHandler);
  }
  if (cardCollectOpenLaterButton) {
    cardCollectOpenLaterButton->ClickEvent.Add(this, &BoosterPackAwardSequencePopup::OpenLaterClickHandler);
  }
  if (cardCollectDismissButton) {
    cardCollectDismissButton->ClickEvent.Add(this, &BoosterPackAwardSequencePopup::DismissClickHandler);
  }
}

void BoosterPackAwardSequencePopup::SetCardCollectSequence(const std::string& albumId, bool forceOpen,
                                                           const ProductDeliverableData& packs) {
  // Large gives 1, medium 2 and anything else, small included, 3. A medium pack thus loads
  // "CardBooster_2" and "CardBooster_2_Caption".
  const int look = packs.Type == ProductDeliverableType::CardCollectBoosterPackLarge    ? 1
                   : packs.Type == ProductDeliverableType::CardCollectBoosterPackMedium ? 2
                                                                                        : 3;
  const std::string name = "CardBooster_" + std::to_string(look);
  packsLeft = static_cast<int>(packs.Value);
  promotion = packs.Id;
  mustOpen = forceOpen;
  if (const auto copy = Place(cardCollectPackContainer, {"casino_cardcollect", name})) {
    pack = copy->Get<CardCollectBoosterPack>();
  }
  Place(cardCollectDescriptionContainer, {"casino_cardcollect", name + "_Caption"});
  Place(cardCollectAlbumContainer,
        {Network::CasinoAssetBundles::GetCardCollectAlbumBundleId(albumId), "Album_Thumbnail"});
  ShowPack();
  if (cardCollectOpenLaterButton) cardCollectOpenLaterButton->SetActive(!forceOpen);
}

void BoosterPackAwardSequencePopup::LetOpen(int packs) {
  // The number passed in can lower the count but not raise it: 3 left here and 1 passed gives 1,
  // while 0 ends the sequence.
  packsLeft = std::min(packsLeft, packs);
  if (packsLeft < 1) return AwardSequencePopup::TriggerHiding();
  if (cardCollectOpenNowButton) {
    // Both steps are needed, since OpenNowClickHandler disables the button and PackHasCome hides
    // it.
    cardCollectOpenNowButton->Enable();
    cardCollectOpenNowButton->SetActive(true);
  }
  if (!cardCollectOpenLaterButton) return;
  cardCollectOpenLaterButton->Enable();
  cardCollectOpenLaterButton->SetActive(true);
}

void BoosterPackAwardSequencePopup::SetCardCollectOpenedBoosterPackCards(
    const std::vector<CardCollectCardData>& awardedCards, bool rewardPending) {
  isRewardPending = rewardPending;
  --packsLeft;
  // The cards of the previous pack sit in the same containers and would stay there among the new
  // ones.
  for (const auto& card : std::exchange(cards, {})) card->Owner().Destroy();
  // Containers without a card are switched off: three cards for five containers leave the first
  // three on. Cards beyond the number of containers are not shown.
  for (size_t i = 0; i < cardCollectCardContainers.size(); ++i) {
    cardCollectCardContainers[i]->SetActive(i < awardedCards.size());
  }
  for (size_t i = 0; i < std::min(awardedCards.size(), cardCollectCardContainers.size()); ++i) {
    const auto card = CardCollectCard::CreateIn(*cardCollectCardContainers[i]);
    if (!card) break;
    card->Disable();
    card->SetData(awardedCards[i]);
    card->ConfigureForAwardSequence();
    cards.push_back(card);
  }
  if (cardCollectAnimator) cardCollectAnimator->Set("CardCount", cards.size());
  Play("OpenBooster");
}

// The next pack, as long as there is one and nothing is more important.
void BoosterPackAwardSequencePopup::TriggerHiding() {
  // With three packs the count is 2 after the first, so the next one is shown; after the third it
  // is 0 and the base class takes over.
  if (isRewardPending || isForLater || mustOpen || packsLeft < 1) return AwardSequencePopup::TriggerHiding();
  // Passing its own count leaves the number as it is; the call is there to make the buttons usable
  // again.
  LetOpen(packsLeft);
  ShowPack();
  Play("ShowBooster");
}

// Opens the packs on the server.
class BoosterPackPresenter final : public AwardPresenter {
 public:
  void Present(AwardSequencePopup& shown, const ProductDeliverableData& goods,
               const TriggerAwardSequencePresentationEvent& award) override {
    popup = dynamic_cast<BoosterPackAwardSequencePopup*>(&shown);
    if (!popup) return;
    size = goods.Type;
    const auto casino = ICasinoModel::Instance();
    const auto collection = casino->CardCollectModel();
    popup->SetCardCollectSequence(collection->CurrentAlbumData().Id, award.ForceConsume, goods);
    // The tap is only noted here. PackHasCome acts on it when the animation calls it, and by then
    // OpenHandler must be subscribed or the request would not go out.
    if (!award.CameUnasked()) popup->OpenTheFirst();
    popup->CardCollectOpenBoosterPackEvent.Add(this, &BoosterPackPresenter::OpenHandler);
    collection->BoosterPackOpenedEvent.Add(this, &BoosterPackPresenter::OpenedHandler);
    casino->NetworkDataErrorEvent.Add(this, &BoosterPackPresenter::NetworkDataErrorHandler);
  }

 private:
  void OpenHandler() {
    // Set before sending, so that the answer finds it however soon it comes.
    isOpening = true;
    Integration::INetworkManager::Send(Integration::CardCollectOpenBoosterPackRequest(size));
  }
  // An answer that comes twice opens nothing more.
  void OpenedHandler(const std::vector<CardCollectCardData>& cards) {
    if (!std::exchange(isOpening, false)) return;
    // A waiting album or set reward makes TriggerHiding end the sequence after this pack, even if
    // more packs are left.
    const auto queue = ICasinoModel::Instance()->EventQueueModel();
    popup->SetCardCollectOpenedBoosterPackCards(
        cards, queue->CheckEventQueueForType(ServerCommands::CardCollectPendingAlbumReward) ||
                   queue->CheckEventQueueForType(ServerCommands::CardCollectPendingSetReward));
  }

  // The pack stays shut, and the player may try again.
  void NetworkDataErrorHandler(const INetworkData& message) {
    // Errors of other commands arrive through the same event and must not touch the buttons. One
    // for this command counts only while a request is waiting.
    if (TextOf(message["command"]) != ServerCommands::CardCollectOpenBoosterPack) return;
    if (std::exchange(isOpening, false)) {
      popup->LetOpen(ICasinoModel::Instance()->CardCollectModel()->AvailableBoosterPacks()[size]);
    }
  }

  Ref<BoosterPackAwardSequencePopup> popup;
  ProductDeliverableType size = ProductDeliverableType::Unknown;
  bool isOpening = false;
};
// The three sizes share this presenter. Another size would need an entry here and its own case in
// SetCardCollectSequence, or it would get the look of the small pack.
static const AwardPresenterFor<BoosterPackPresenter> packs({ProductDeliverableType::CardCollectBoosterPackSmall,
                                                            ProductDeliverableType::CardCollectBoosterPackMedium,
                                                            ProductDeliverableType::CardCollectBoosterPackLarge});

}  // namespace Vorq::Casino
