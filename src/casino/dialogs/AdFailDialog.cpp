#include "GenericDialog.h"
#include "casino/services/proxies/IIntegratedAdsProxy.h"

namespace Vorq::Casino {

// The film that the player wanted to see did not come. He may try again as soon as there is one.
class AdFailDialog final : public UserPromptDialog {
 protected:
  void ComponentShowing() override {
    UserPromptDialog::ComponentShowing();
    if (const auto adverts = IIntegratedAdsProxy::Instance())
      adverts->AdAvailabilityChanged.AddUnique(this, &AdFailDialog::AdAvailabilityChangedHandler);
    AdAvailabilityChangedHandler();
  }
  void ComponentHiding() override {
    UserPromptDialog::ComponentHiding();
    if (const auto adverts = IIntegratedAdsProxy::Instance())
      adverts->AdAvailabilityChanged.Remove(this, &AdFailDialog::AdAvailabilityChangedHandler);
  }

 private:
  void AdAvailabilityChangedHandler() {
    const auto adverts = IIntegratedAdsProxy::Instance();
    if (acceptButton) acceptButton->SetActive(adverts && adverts->CheckReplayAvailability());
  }
};
static const Registered<AdFailDialog> registeredAdFailDialog;

}  // namespace Vorq::Casino
