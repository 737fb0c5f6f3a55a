/*
 * Sells extra time for a bingo card and settles what becomes of the card if the player declines.
 * The popup draws itself from the bingo model and picks its texts by whether enough time is left,
 * whether a level would be lost and whether balls would be. The controller connects popup, model,
 * network and purchase dialogs: it notes the card's expiry time when a purchase starts and closes
 * the offer once a later one has arrived. Declining without enough time goes through a
 * confirmation dialog if there is one, and the controller reports a card whose time is up to the
 * server.
 */
#include "ExtraChanceOffer.h"

#include "BingoEvents.h"
#include "BingoViews.h"
#include "base/commands/offers/Store.h"
#include "base/commands/play/Bingo.h"
#include "foundation/formats/CasinoUtils.h"
#include "integration/INetworkManager.h"
#include "network/requests/game/CasinoPresentationCompleteRequest.h"

namespace Vorq::Casino {

static const Registered<ExtraChanceOfferPopup> registeredExtraChanceOfferPopup;
static const PopupControllerFor<ExtraChanceOfferPopupController> controller(
    PopupLayerComponentType::BingoExtraChanceOffer);

// What is at stake: with balls and without, on the first level and on others.
static constexpr char InitialPatternString[] = "\"%DT%\"";
static constexpr char InitialDescriptionActiveString[] = "Need more time to complete\nyour bingo pattern?";
// The first index is 1 if the player would drop a level, the second is 1 if he has balls to lose.
// Level 16 uses the first row just as level 1 does, because neither falls back.
static constexpr const char* descriptions[2][2] = {
    {"Purchase more time to complete your\nbingo pattern or you will LOSE\nyour current bingo pattern progress.",
     "Purchase more time to complete your\nbingo pattern or you will LOSE %DT2% bingo\nball%DT3%, and your bingo "
     "pattern progress."},
    {"Purchase more time to complete your bingo\npattern or you will go back to bingo level %DT%.",
     "Purchase more time to complete your\nbingo pattern or you will LOSE %DT2% bingo\nball%DT3% and go back to bingo "
     "level %DT%."}};
static constexpr const char* losses[2][2] = {
    {"You will LOSE your current bingo pattern progress.",
     "You will lose %DT2% bingo ball%DT3%, and your bingo pattern progress."},
    {"You will go back to bingo level %DT%.", "You will LOSE %DT2% bingo ball%DT3% and go back to bingo level %DT%."}};

void ExtraChanceOfferPopup::Describe(Fields& fields) {
  PopupComponent::Describe(fields);
  fields("CountdownClock, BingoPattern", countdownClock, bingoPattern);
  fields("LevelText, BonusTimeText, PriceText, DescriptionText, BallsRemainingText", levelText, bonusTimeText,
         priceText, descriptionText, ballsRemainingText);
  fields("BuyButton, NoThanksButton, KeepBingoBallsContainer, NoThanksBingoBallsContainer", buyButton, noThanksButton,
         keepBingoBallsContainer, noThanksBingoBallsContainer);
  fields("ConfirmationDialog, DialogBackground", confirmationDialog, dialogBackground);
}

void ExtraChanceOfferPopup::OnCreated() {
  PopupComponent::OnCreated();
  buyButton->ClickEvent.Add(this, &ExtraChanceOfferPopup::BuyClickHandler);
  if (noThanksButton) noThanksButton->ClickEvent.Add(this, &ExtraChanceOfferPopup::CloseClickHandler);
  if (confirmationDialog) {
    confirmationDialog->ComponentHidingEvent.Add(this, &ExtraChanceOfferPopup::ConfirmationHidingHandler);
  }
}

void ExtraChanceOfferPopup::OnEnabled() {
  PopupComponent::OnEnabled();
  UpdateView();
}

void ExtraChanceOfferPopup::SetData(const Ref<IBingoModel>& bingoModel) {
  model = bingoModel;
  UpdateView();
}

// FallBackLevel builds on this: level 15 falls to 14 and 17 to 16, while 1, 16 and 31 stay,
// because dividing them by 15 leaves 1. Without a card the level counts as 1.
int ExtraChanceOfferPopup::Level() const {
  const auto card = model->CurrentCardData();
  return card ? card->Level : 1;
}

// Every fifteenth level is safe.
int ExtraChanceOfferPopup::FallBackLevel() const { return Level() % 15 == 1 ? Level() : std::max(Level() - 1, 1); }

// Those just bought are lost as well, though they haven't rolled in yet.
int ExtraChanceOfferPopup::BallsAtStake() const { return model->BingoBallCount() + model->BingoBallsPending(); }

// At level 17 with 3 balls the last of the losses becomes "You will LOSE 3 bingo balls and go back
// to bingo level 16."; with a single ball the "s" is dropped. Text without placeholders comes back
// unchanged.
std::string ExtraChanceOfferPopup::Fill(const std::string& text) const {
  const int balls = BallsAtStake();
  const std::string withLevel = ReplaceAll(text, "%DT%", std::to_string(FallBackLevel()));
  const std::string withBalls = ReplaceAll(withLevel, "%DT2%", std::to_string(balls));
  return ReplaceAll(withBalls, "%DT3%", balls == 1 ? "" : "s");
}

void ExtraChanceOfferPopup::UpdateView() {
  // The popup may be enabled before SetData has handed over the model; SetData then draws the view
  // itself.
  if (!model) return;
  const int balls = BallsAtStake();
  for (const auto& text : ballsRemainingText) {
    text->SetText(std::to_string(balls));
    text->SetText("%DT2%", balls == 1 ? "" : "s");
  }
  if (noThanksBingoBallsContainer) noThanksBingoBallsContainer->SetActive(balls > 0);
  if (const auto card = model->CurrentCardData()) {
    if (bingoPattern) {
      bingoPattern->SetRotatingData(model->CurrentPattern());
      bingoPattern->SetPatternName(ReplaceAll(InitialPatternString, "%DT%", card->PatternName));
    }
    if (levelText) levelText->SetText(std::to_string(card->Level));
  }
  if (confirmationDialog) confirmationDialog->SetDynamicText(Fill(losses[FallBackLevel() < Level()][balls > 0]));
  const ProductData product = model->AddTimeProductData();
  const auto time = product.Deliverables.find(ProductDeliverableType::BingoTime);
  if (bonusTimeText && time != product.Deliverables.end()) {
    bonusTimeText->SetText(CasinoUtils::AbbreviateTime(static_cast<double>(time->second.Value)));
  }
  if (priceText) priceText->SetText(product.Price);
  if (buyButton) buyButton->SetActive(!product.ProductId.empty());  // not every server sells time
  if (countdownClock) ShowTimeOfCard(*countdownClock, *model);
  UpdateActiveState();
}

bool ExtraChanceOfferPopup::HasTimeEnough(const IBingoModel& model) {
  const std::int64_t now = ICasinoModel::Instance()->ServerTime();
  // Without an expiry time the answer is false. Otherwise the offer interval and a margin of 1000
  // are taken off the expiry: with 100000 and an interval of 30000, a server time of 68999 is
  // early enough and 69000 is not.
  return model.ExpiryTime() && now < *model.ExpiryTime() - model.ExtraChanceOfferInterval() - 1000;
}

// Also runs when the card expires or the model raises its offer event, so a popup that is already
// open changes from the mild text to the warning.
void ExtraChanceOfferPopup::UpdateActiveState() {
  if (!model) return;
  cardActive = HasTimeEnough(*model);
  const bool hasBalls = BallsAtStake() > 0;
  if (descriptionText) {
    descriptionText->SetText(
        Fill(cardActive ? InitialDescriptionActiveString : descriptions[FallBackLevel() < Level()][hasBalls]));
  }
  if (noThanksButton) noThanksButton->SetActive(!cardActive);
  if (keepBingoBallsContainer) keepBingoBallsContainer->SetActive(!cardActive && hasBalls);
}

// Nobody gives up his card by mistake.
void ExtraChanceOfferPopup::CloseClickHandler(Foundation::IAnalyticButton& button) {
  // With time enough on the card nothing is lost by closing, so the question is skipped, as it is
  // when the layout has no dialog.
  if (cardActive || !confirmationDialog) return PopupComponent::CloseClickHandler(button);
  if (dialogBackground) dialogBackground->Show();
  confirmationDialog->Show();
}

void ExtraChanceOfferPopup::ConfirmationHidingHandler(Foundation::IVisualComponent&) {
  if (dialogBackground) dialogBackground->Hide();
  // Only a CloseMethod of true gives up the card; false or no value leaves the offer open.
  if (!confirmationDialog->CloseMethod.value_or(false)) return;
  // The controller's CloseHandler reads this flag when the close event reaches it, so it is
  // cleared before the dispatch. Left true, it would lead an expired card back to bingo instead of
  // the lobby.
  ReturnToBingoPopup = false;
  DispatchCloseClickEvent();
  Hide();
}

// The controller

void ExtraChanceOfferPopupController::Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup,
                                           Counted<IEventData> eventData) {
  PurchasePopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
  offer = popupComponent.As<ExtraChanceOfferPopup>();
  // This return has to stay ahead of the subscriptions, because the handlers use offer without a
  // check.
  if (!offer) return LogIncompatibleComponentError();
  offer->CloseClickEvent.Add(this, &ExtraChanceOfferPopupController::CloseHandler);
  offer->PurchaseProduct.Add(this, &ExtraChanceOfferPopupController::PurchaseHandler);
  const auto model = ICasinoModel::Instance()->BingoModel();
  model->BingoCardExpired.Add(this, &ExtraChanceOfferPopupController::UpdateActiveStateHandler);
  model->ExtraChanceOffer.Add(this, &ExtraChanceOfferPopupController::UpdateActiveStateHandler);
  if (const auto wish = eventData.As<TriggerBingoExtraChanceOfferPopupEvent>()) {
    offer->SetLastLocation(wish->ReturnToBingoPopup);
  }
  offer->SetData(model);
  ICasinoModel::Instance()->NetworkDataReceivedEvent.Add(this, &ExtraChanceOfferPopupController::NetworkDataHandler);
}

// The price may change, and time that was bought may come late.
void ExtraChanceOfferPopupController::NetworkDataHandler(const INetworkData& message) {
  const std::string command = TextOf(message["command"]);
  if (command == ServerCommands::StoreInventory || command == ServerCommands::BingoCardUpdate) offer->UpdateView();
  // A dialog that is still on screen is not cut short; HandleDialogClosed makes the same check
  // once it ends the purchase.
  if (!IDialogController::Instance()->DialogShown()) CloseWhenPaid();
}

void ExtraChanceOfferPopupController::PurchaseHandler(const ProductData& product) {
  // Holding a value marks a purchase in progress, even when that value is 0 for a card without an
  // expiry time.
  endBeforePurchase = ICasinoModel::Instance()->BingoModel()->ExpiryTime().value_or(0);
  BuyForDiamonds(product, offer->DiamondBalanceBounds(), offer->PurchaseButtonBounds());
}

// What is shown over the offer may be diamonds.
void ExtraChanceOfferPopupController::ChildEventPopupShowingHandler(Foundation::IVisualComponent& child) {
  PurchasePopupComponentController::ChildEventPopupShowingHandler(child);
  ShowDiamonds(0);
}

// It closes with the time that was bought. Without that the player may try again.
void ExtraChanceOfferPopupController::HandleDialogClosed(DialogType dialogType) {
  PurchasePopupComponentController::HandleDialogClosed(dialogType);
  if (EndsPurchase(dialogType)) CloseWhenPaid();
}

void ExtraChanceOfferPopupController::CloseWhenPaid() {
  const auto end = ICasinoModel::Instance()->BingoModel()->ExpiryTime();
  // A missing expiry compares as less than any value, so it does not count as paid. If the
  // purchase began at 5000, an end of 5000 keeps the offer open and 35000 closes it, unless
  // another popup lies over it.
  if (!endBeforePurchase || end <= endBeforePurchase || CurrentChildEventPopupComponent()) return;
  endBeforePurchase.reset();
  offer->ReturnToBingoPopup = true;
  CloseHandler();
  offer->Hide();
}

// Whoever leaves a card whose time is up gives it up.
void ExtraChanceOfferPopupController::CloseHandler() {
  const auto casino = ICasinoModel::Instance();
  const auto end = casino->BingoModel()->ExpiryTime();
  // There is no margin here, unlike in HasTimeEnough: a card in its last moments still has time
  // and is not reported as expired.
  const bool hasTime = end && *end >= casino->ServerTime();
  if (!hasTime) Integration::INetworkManager::Send(Integration::PresentationCompleteBingoTimeExpiredRequest());
  const bool returnToLobby = !hasTime && !offer->ReturnToBingoPopup;
  if (offer->ReturnToBingoPopup && RootLevelPopup()) Queue(MakeCounted<LaunchPopupEvent>("TriggerBingoPopup"));
  CloseExtraChanceOffer(returnToLobby);
}

}  // namespace Vorq::Casino
