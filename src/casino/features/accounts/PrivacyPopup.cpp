#include "casino/buttons/TextButton.h"
#include "casino/events/server/MessageEvents.h"
#include "casino/features/Feature.h"
#include "casino/services/IExternalServicesManager.h"
#include "casino/services/proxies/IIntegratedAdsProxy.h"
#include "integration/INetworkManager.h"
#include "network/requests/account/PrivacyTermsAcceptedRequest.h"
#include "platform/device/Device.h"

namespace Vorq::Casino {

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

static const PopupRoute acceptance(PopupLayerComponentType::PrivacyTerms, [](CasinoController&,
                                                                             PopupCTAComponent& popup) {
  const auto terms = dynamic_cast<PrivacyPopup*>(&popup);
  if (!terms) return;
  Integration::INetworkManager::Send(Integration::PrivacyTermsAcceptedRequest(terms->CallbackId()));
  if (const auto adverts = IExternalServicesManager::Instance()->IntegratedAdsProxy())
    adverts->SetAdvertiserTracking(true);
});

}  // namespace Vorq::Casino
