#include "casino/popups/PopupCTAComponent.h"

namespace Vorq::Casino {

// Asks the player to like the casino's page. Whether he has is told when the popup closes.
class FacebookLikePopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields("Toggle", toggle);
  }

 protected:
  void CloseClickHandler(Foundation::IAnalyticButton& button) override {
    if (const auto analytic = CloseAnalytic())
      analytic->parameters.Description = toggle->CheckedState() ? "True" : "False";
    PopupCTAComponent::CloseClickHandler(button);
  }

 private:
  Ref<Checkbox> toggle;
};
static const Registered<FacebookLikePopup> registeredFacebookLikePopup;

}  // namespace Vorq::Casino
