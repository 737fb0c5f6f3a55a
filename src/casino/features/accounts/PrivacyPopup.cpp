#include "base/commands/players/Account.h"
#include "casino/buttons/TextButton.h"
#include "casino/features/Feature.h"
#include "casino/services/proxies/IIntegratedAdsProxy.h"
#include "integration/INetworkManager.h"
#include "network/requests/account/PrivacyTermsAcceptedRequest.h"
#include "platform/device/Device.h"

namespace Vorq::Casino {

class TriggerPrivacyPopupEvent final : public ServerEventData {
 public:
  TriggerPrivacyPopupEvent()
      : ServerEventData(ServerCommands::TriggerPrivacyPopup, EventPriority::TriggerPrivacyPopup) {}
  void ParseData(const INetworkData& data) override {
    SetView("casino_onboarding_privacypopup/Popup_Privacy");
    TakeValue(data["id"], CallbackId);
    TakeValue(data["header"], Header);
    TakeValue(data["description"], Description);
    TakeValue(data["urlPrivacy"], PrivacyPolicyUrl);
    TakeValue(data["urlTOS"], TermsOfServiceUrl);
  }

  std::string CallbackId, Description, Header, PrivacyPolicyUrl, TermsOfServiceUrl;
};
static const ServerEvent<TriggerPrivacyPopupEvent> newTerms(ServerCommands::TriggerPrivacyPopup);

// The terms have changed. The player can read them before he accepts.
class PrivacyPopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields("DescriptionText, HeaderText, PrivacyButton, TermsButton", descriptionText, headerText, privacyButton,
           termsButton);
  }

  void SetData(const Counted<IEventData>& eventData) override {
    PopupCTAComponent::SetData(eventData);
    event = eventData.As<TriggerPrivacyPopupEvent>();
    if (!event) return;
    if (descriptionText) descriptionText->SetText(event->Description);
    if (headerText) headerText->SetText(event->Header);
  }
  std::string CallbackId() const { return event ? event->CallbackId : ""; }

 protected:
  void OnCreated() override {
    PopupCTAComponent::OnCreated();
    if (privacyButton) privacyButton->ClickEvent.Add(this, &PrivacyPopup::PrivacyClickHandler);
    if (termsButton) termsButton->ClickEvent.Add(this, &PrivacyPopup::TermsClickHandler);
  }

 private:
  void PrivacyClickHandler(TextButton&) { Platform::Device::OpenLink(event->PrivacyPolicyUrl); }
  void TermsClickHandler(TextButton&) { Platform::Device::OpenLink(event->TermsOfServiceUrl); }

  Ref<Foundation::TextFieldWrapper> descriptionText, headerText;
  Ref<TextButton> privacyButton, termsButton;
  Counted<TriggerPrivacyPopupEvent> event;
};
static const Registered<PrivacyPopup> registeredPrivacyPopup;

static const PopupRoute acceptance(PopupLayerComponentType::PrivacyTerms, [](CasinoHub&, PopupCTAComponent& popup) {
  const auto terms = dynamic_cast<PrivacyPopup*>(&popup);
  if (!terms) return;
  Integration::INetworkManager::Send(Integration::PrivacyTermsAcceptedRequest(terms->CallbackId()));
  if (const auto adverts = IIntegratedAdsProxy::Instance()) adverts->SetAdvertiserTracking(true);
});

}  // namespace Vorq::Casino
