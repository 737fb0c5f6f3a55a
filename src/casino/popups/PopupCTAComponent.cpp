#include "PopupCTAComponent.h"

#include "casino/buttons/RestingButton.h"
#include "casino/events/server/GameUnlockEvents.h"
#include "casino/model/ICasinoModel.h"
#include "casino/services/proxies/IFacebookProxy.h"
#include "network/analytics/ClickAnalytic.h"
#include "platform/Log.h"

namespace Vorq::Casino {

static const Registered<PopupCTAComponent> registeredPopupCTAComponent;
static const Registered<PopupCTALaunchGameComponent> registeredPopupCTALaunchGameComponent;

static constexpr char contentShared[] = "ContentShared";

static bool ShareEnabled() {
  const auto proxy = IShareProxy::Instance();
  return proxy && proxy->ShareEnabled();
}

void PopupCTAComponent::Describe(Fields& fields) {
  PopupComponent::Describe(fields);
  fields(NAMED(CTAButton));
  fields("TextKeys, TextValues, TextContainers", textKeys, textValues, textContainers);
  fields("TallyMeter, AnimateBalance, DisableTallyOnShow", tallyMeter, animateBalance, disableTallyOnShow);
  fields("CountdownClock, CloseOnExpiration, ImageContainer", countdownClock, closeOnExpiration, imageContainer);
  fields("TextInputField, ErrorMessageDialog, ScreenDim", textInputField, errorMessageDialog, screenDim);
  fields("ShareCheckbox, ProductDetails", shareCheckbox, productDetails);
}

void PopupCTAComponent::OnCreated() {
  if (errorMessageDialog) {
    errorMessageDialog->ComponentHidingEvent.Add(this, &PopupCTAComponent::ErrorMessageDialogHidingHandler);
  }
  if (countdownClock) countdownClock->TimeExpiredEvent.Add(this, &PopupCTAComponent::CountdownExpiredHandler);
  if (shareCheckbox) {
    shareCheckbox->SetCheckedState(ICasinoModel::Instance()->ShareFlag());
    shareCheckbox->ChangeCheckboxState.Add(this, &PopupCTAComponent::ShareChoiceHandler);
  }
  PopupComponent::OnCreated();
}

void PopupCTAComponent::OnEnabled() {
  PopupComponent::OnEnabled();
  if (shareCheckbox) shareCheckbox->Owner().SetActive(ShareEnabled());
  if (!CTAButton) return;
  CTAButton->Enable();
  CTAButton->ClickEvent.AddUnique(this, &PopupCTAComponent::CTAClickHandler);
}

void PopupCTAComponent::OnDisabled() {
  PopupComponent::OnDisabled();
  if (!CTAButton) return;
  CTAButton->Disable();
  CTAButton->ClickEvent.Remove(this, &PopupCTAComponent::CTAClickHandler);
}

// It may have gone behind a transition, without closing.
void PopupCTAComponent::OnDestroyed() {
  keptCoins = 0;
  PopupComponent::OnDestroyed();
}

void PopupCTAComponent::ComponentShown() {
  PopupComponent::ComponentShown();
  if (shareCheckbox) DescribeClick(ShareEnabled());
}

// Whoever leaves while the coins are still being counted sees how many there are.
void PopupCTAComponent::ComponentHiding() {
  if (CountsCoins()) tallyMeter->SetBalance(coinAwardAmount, false, false);
  keptCoins = 0;
  PopupComponent::ComponentHiding();
}

void PopupCTAComponent::CTAClickHandler(Foundation::IAnalyticButton&) {
  // A tap on a price that just comes up was for what it covers.
  if (VisualState() == Foundation::ComponentState::Showing && !productData.ProductId.empty()) return;
  if (shareCheckbox && AttemptToShareContent()) return;
  DispatchCTAClickEvent();
}

void PopupCTAComponent::DispatchCTAClickEvent() {
  SetExitCondition(Integration::AnalyticsManager::UIExitCondition::CTA);
  CTAClickEvent(*this);
}

bool PopupCTAComponent::RestUntilAnswered(std::string_view command) {
  return !CTAButton || Casino::RestUntilAnswered(*CTAButton, command);
}

void PopupCTAComponent::Show(bool autoHide) {
  PopupComponent::Show(autoHide);
  if (!disableTallyOnShow) PlayCoinBalanceAnimation();
}

void PopupCTAComponent::SetActive(bool active) {
  PopupComponent::SetActive(active);
  if (tallyMeter) tallyMeter->SetBalance(coinAwardAmount, false, false);
}

void PopupCTAComponent::PlayCoinBalanceAnimation() {
  if (!tallyMeter) return;
  tallyMeter->SetBalance(0, false, false);
  tallyMeter->SetBalance(coinAwardAmount, animateBalance, animateBalance);
}

const PopupCTAComponent::TextStruct* PopupCTAComponent::FindText(const std::string& id) {
  if (texts.empty()) {
    const size_t count = std::min({textKeys.size(), textValues.size(), textContainers.size()});
    for (size_t i = 0; i < count; ++i) texts[textKeys[i]] = {textContainers[i], textValues[i]};
  }
  const auto found = texts.find(id);
  return found == texts.end() ? nullptr : &found->second;
}

void PopupCTAComponent::SetText(const std::string& id, const std::string& value, bool required) {
  const TextStruct* const text = FindText(id);
  if (text && text->Text) return text->Text->SetText(value);
  if (required) Platform::Log::Write(Platform::LogLevel::Log, "Unable to SetText(" + id + ", " + value + ")");
}

void PopupCTAComponent::SetText(const std::string& id, const std::string& placeholderString, const std::string& value,
                                bool initialize) {
  const TextStruct* const text = FindText(id);
  if (text && text->Text) text->Text->SetText(placeholderString, value, initialize);
}

void PopupCTAComponent::ShowText(const std::string& id, bool show) {
  const TextStruct* const text = FindText(id);
  if (text && text->Container) text->Container->SetActive(show);
}

void PopupCTAComponent::SetProductData(const Casino::ProductData& product) {
  productData = product;
  if (productDetails) productDetails->SetData(product);
}

// Not everything has an end. The server leaves its time out then, which reads as 0.
void PopupCTAComponent::SetExpirationTime(std::int64_t timestamp) {
  if (timestamp > 0) CountDown(countdownClock, timestamp);
}

void PopupCTAComponent::CountdownExpiredHandler() {
  CountdownExpiredEvent();
  if (closeOnExpiration) Hide();
}

void PopupCTAComponent::SetData(const Counted<IEventData>& eventData) {
  if (const auto shareable = eventData.As<ShareableEventData>()) shareUrl = shareable->ShareUrl();
  if (eventData) coinAwardAmount = eventData->TotalCoinsAwarded();
  const auto fromServer = eventData.As<ServerEventData>();
  bringsItsCoins = !fromServer || !fromServer->IsInBalance;
}

bool PopupCTAComponent::AttemptToShareContent() {
  CTAButton->Disable();
  if (closeButton) closeButton->Disable();
  if (!shareCheckbox->Owner().ActiveInScene() || !shareCheckbox->CheckedState()) return false;
  const auto proxy = IShareProxy::Instance();
  if (shareUrl.empty() || !proxy) {
    Platform::Log::Error("Unable to find share url for " + Owner().name);
    return false;
  }
  proxy->ContentSharedEvent.AddUnique(this, &PopupCTAComponent::ContentSharedHandler);
  proxy->ShareContent(shareUrl);
  return true;
}

void PopupCTAComponent::ContentSharedHandler(const std::string&) {
  IShareProxy::Instance()->ContentSharedEvent.Remove(this, &PopupCTAComponent::ContentSharedHandler);
  if (const auto analytic = CloseAnalytic()) analytic->parameters.Description = contentShared;
  DispatchCTAClickEvent();
}

// The choice holds for all that comes after this popup, too.
void PopupCTAComponent::ShareChoiceHandler(bool share) {
  ICasinoModel::Instance()->SetShareFlag(share);
  DescribeClick(share);
}

void PopupCTAComponent::DescribeClick(bool isShared) {
  const auto analytic = CTAButton ? CTAButton->Get<Integration::ClickAnalytic>() : nullptr;
  if (analytic) analytic->parameters.Description = isShared ? contentShared : "";
}

void PopupCTAComponent::SetFocusToInput() {
  if (textInputField) textInputField->Focus();
}

void PopupCTAComponent::ShowErrorMessageDialog() {
  if (errorMessageDialog) errorMessageDialog->Show();
  if (screenDim && screenDim->HiddenOrHiding()) screenDim->Show();
}

void PopupCTAComponent::ErrorMessageDialogHidingHandler(Foundation::IVisualComponent&) {
  if (screenDim && screenDim->ShownOrShowing()) screenDim->Hide();
}

void PopupCTALaunchGameComponent::SetData(const Counted<IEventData>& eventData) {
  PopupCTAComponent::SetData(eventData);
  if (const auto open = eventData.As<TriggerPromoGameUnlockPopupEvent>(); open && !open->Machines.empty()) {
    gameId = open->Machines[0];
  }
  if (const auto unlocked = eventData.As<SlotUnlockedEvent>()) gameId = unlocked->MachineId;
}

}  // namespace Vorq::Casino
