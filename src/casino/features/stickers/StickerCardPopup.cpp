#include "StickerCardPopup.h"

#include "base/commands/Session.h"
#include "base/commands/rewards/Presents.h"
#include "casino/buttons/RestingButton.h"
#include "casino/events/ClientEvents.h"
#include "casino/features/Feature.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "integration/INetworkManager.h"
#include "network/requests/rewards/CollectRewardRequest.h"

namespace Vorq::Casino {

static const Registered<StickerCardPopup> registeredStickerCardPopup;

void StickerCardPopup::Describe(Fields& fields) {
  PopupComponent::Describe(fields);
  fields(NAMED(completeButton, openStoreButton, countdownClock, prizeText, stickerReset, countdownContainer));
  fields(NAMED(noStickersContainer, openStoreContainer, stickersContainer, stickerCardContainer));
  fields(NAMED(revealStickerDelay, showStickerDelay, tallyLinger));
  fields("TriggerStickers", &StickerCardPopup::TriggerStickers);
  fields("SetPrize", &StickerCardPopup::SetPrize);
}

void StickerCardPopup::OnCreated() {
  PopupComponent::OnCreated();
  if (completeButton) completeButton->ClickEvent.Add(this, &StickerCardPopup::CompleteClickHandler);
  if (openStoreButton) openStoreButton->ClickEvent.Add(this, &StickerCardPopup::OpenStoreClickHandler);
}

void StickerCardPopup::SetData(const StickerCardData& data, int pending, int acquiredInLastPurchase, bool isRootPopup) {
  card = data;
  pendingStickerCount = pending;
  stickersAcquired = acquiredInLastPurchase;
  CountDown(countdownClock, card.ExpirationTime);
  if (prizeText) prizeText->SetBalance(card.EstimatedCoinAward, false, false);
  SetStickerCard(card.AssetData);
  const std::int64_t days = card.StartingDuration / (24 * 60 * 60 * 1000);
  if (stickerReset) stickerReset->SetText(days);
  Switch(stickerReset, days > 1);  // the server need not say how long a card lasts
  if (card.StickerCount < 1) {
    SetState(StickerCardState::NoStickers);
  } else if (!IsFull() && isRootPopup) {
    SetState(StickerCardState::Login);
  }
  if (card.ExpirationTime <= 0 || IsFull()) Switch(countdownContainer, false);  // it has no end
}

void StickerCardPopup::SetStickerCard(const Integration::AssetData& theme) {
  if (stickerCard) stickerCard->Owner().Destroy();
  stickerCard = nullptr;
  if (theme.BundleId.empty() || !stickerCardContainer) return;
  const auto original =
      Integration::ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle<StickerCardTheme>(theme);
  if (!original) return;
  stickerCard = original->Owner().Copy(*stickerCardContainer).Get<StickerCardTheme>();
  stickerCard->SetPlaces(card.RequiredStickersToComplete);
}

void StickerCardPopup::SetState(StickerCardState state) {
  using enum StickerCardState;
  if (state == StickerCardState::Complete) {
    if (componentAnimator) componentAnimator->Play("Complete");
    return;
  }
  Switch(countdownContainer, state != NoStickers);
  Switch(noStickersContainer, state == NoStickers);
  Switch(openStoreContainer, state == Login);
  Switch(stickersContainer, state != NoStickers);
}

void StickerCardPopup::SetPrize(Prize step) {
  prizeRoutine.Stop();
  if (step.prize < 0) step.prize = card.EstimatedCoinAward;
  if (Running()) {
    prizeRoutine = StartRoutine(ShowPrize(step));
  } else if (prizeText) {
    prizeText->SetBalance(step.prize, false, false);
  }
}

Routine StickerCardPopup::ShowPrize(Prize step) {
  if (step.delay > 0) co_await Seconds(step.delay);
  if (prizeText) prizeText->SetBalance(step.prize, step.animate, step.animate);
}

// What is new comes one after the other. Without news the card remembers, more slowly, how it was filled.
void StickerCardPopup::TriggerStickers() {
  const int filled = std::min(card.StickerCount, card.RequiredStickersToComplete);
  const bool hasNews = pendingStickerCount > 0;
  float delay = 0;
  for (int i = 0; stickerCard && i < filled; ++i) {
    if (hasNews && i < filled - pendingStickerCount) {
      stickerCard->Show(i, Sticker::showImmediate, 0);
      continue;
    }
    const bool isOld = i < filled - stickersAcquired;
    stickerCard->Show(i,
                      hasNews ? Sticker::showPending
                      : isOld ? Sticker::showCollected
                              : Sticker::showCollectedThisSession,
                      delay);
    delay += hasNews ? revealStickerDelay : showStickerDelay;
  }
  if (!IsFull() || filled < 1) return;
  completion.Stop();
  const auto lastOne = stickerCard ? stickerCard->GetAnimationDuration(filled - 1, Sticker::showPending) : std::nullopt;
  completion = StartRoutine(Complete(delay + tallyLinger + lastOne.value_or(0)));
}

Routine StickerCardPopup::Complete(float delay) {
  co_await Seconds(delay);
  SetState(StickerCardState::Complete);
}

void StickerCardPopup::Hide() {
  completion.Stop();
  PopupComponent::Hide();
}

void StickerCardPopup::CloseClickHandler(Foundation::IAnalyticButton& button) {
  IsFull() ? CompleteClickHandler(button) : PopupComponent::CloseClickHandler(button);
}

void StickerCardPopup::CompleteClickHandler(Foundation::IAnalyticButton&) {
  if (!completeButton || RestUntilAnswered(*completeButton, ServerCommands::CollectReward)) CollectEvent();
}

void StickerCardPopup::OpenStoreClickHandler(Foundation::IAnalyticButton&) {
  OpenCoinStore();
  Hide();
}

class StickerCardPopupController final : public PopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override {
    PopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
    popup = popupComponent.As<StickerCardPopup>();
    if (!popup) return LogIncompatibleComponentError();
    const auto casino = ICasinoModel::Instance();
    const auto model = casino->StickerCardModel();
    popup->SetData(model->StickerCardData(), model->PendingStickerCount(),
                   model->StickersAcquiredInLastPurchaseThisSession(), rootLevelPopup);
    popup->CollectEvent.Add(this, &StickerCardPopupController::CollectHandler);
    popup->OpenCoinStore.Add(this, &StickerCardPopupController::OpenCoinStoreHandler);
    model->StickerCardCollectedEvent.Add(this, &StickerCardPopupController::Close);
    model->StickerCardExpiredEvent.Add(this, &StickerCardPopupController::Close);
    casino->NetworkDataErrorEvent.Add(this, &StickerCardPopupController::MessageHandler);
    casino->NetworkDataReceivedEvent.Add(this, &StickerCardPopupController::MessageHandler);
    model->ClearPendingValues();  // the player sees them now
  }

 private:
  void CollectHandler() {
    if (std::exchange(collectRequestOutbound, true)) return;
    Integration::INetworkManager::Send(Integration::CollectRewardRequest(RewardedActionType::StickerCardComplete));
  }
  void OpenCoinStoreHandler() { Queue(MakeCounted<TriggerCasinoStorePopupEvent>(CasinoStoreSection::CoinStore)); }
  void Close() { popup->Hide(); }
  // A full card cannot be closed otherwise. The player may try again whenever he opens it.
  void MessageHandler(const INetworkData& message) {
    if (collectRequestOutbound && TextOf(message["command"]) == ServerCommands::CollectReward) Close();
  }

  Ref<StickerCardPopup> popup;
  bool collectRequestOutbound = false;
};
static const PopupControllerFor<StickerCardPopupController> stickers(PopupLayerComponentType::StickerCard);

}  // namespace Vorq::Casino
