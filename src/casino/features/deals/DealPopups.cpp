#include "casino/events/server/OfferEvents.h"
#include "casino/features/Feature.h"

namespace Vorq::Casino {

static const SellingPopup deal(PopupLayerComponentType::Deal);

// One product, cheaper for a short time.
class GenericDeal : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields("BadgeAnimator, BonusPercentText, BonusPercentSuffixText, Vips", badgeAnimator, bonusPercentText,
           bonusPercentSuffixText, vips);
  }

  void SetData(const Counted<IEventData>& eventData) override {
    PopupCTAComponent::SetData(eventData);
    const auto offer = eventData.As<TriggerDealEvent>();
    if (!offer) return;
    SetProductData(offer->ProductData);
    for (size_t level = 0; level < vips.size(); ++level) {
      if (vips[level]) vips[level]->SetActive(level == static_cast<size_t>(offer->VipLevel));
    }
    if (offer->PromoText.empty()) {
      badgeIndex = offer->BadgeIndex;
      return DescribeOpening("array entry " + std::to_string(*badgeIndex));
    }
    // "50% MORE": the two words are written apart.
    const size_t end = offer->PromoText.find(' ');
    if (end == std::string::npos) return;
    if (bonusPercentText) bonusPercentText->SetText(offer->PromoText.substr(0, end));
    if (bonusPercentSuffixText) {
      const std::string rest = offer->PromoText.substr(end + 1);
      bonusPercentSuffixText->SetText(rest.substr(0, rest.find(' ')));
    }
    DescribeOpening(offer->PromoText);
  }

 protected:
  void OnEnabled() override {
    PopupCTAComponent::OnEnabled();
    if (badgeAnimator) badgeAnimator->Play(badgeIndex ? "Badge_Text" + std::to_string(*badgeIndex) : "Default");
  }

 private:
  void DescribeOpening(const std::string& badge) {
    if (!OpenAnalytic()) return;
    OpenAnalytic()->parameters.Value = badge;
    OpenAnalytic()->parameters.Description = ProductData().Price;
  }

  Ref<Animator> badgeAnimator;  // with a state for each badge
  Ref<Foundation::TextFieldWrapper> bonusPercentText, bonusPercentSuffixText;
  std::vector<Ref<SceneObject>> vips;  // one for each tier
  std::optional<int> badgeIndex;
};
static const Registered<GenericDeal> registeredGenericDeal;

// Shows how long it lasts. Who has it open when its time is up may still take it.
class TimedDeal final : public GenericDeal {
 public:
  void Describe(Fields& fields) override {
    GenericDeal::Describe(fields);
    fields("ExpirationClock", expirationClock);
  }

  void SetData(const Counted<IEventData>& eventData) override {
    GenericDeal::SetData(eventData);
    const auto offer = eventData.As<TriggerDealEvent>();
    if (!offer || !expirationClock || offer->ExpiryTime <= 0) return;
    expirationClock->SetTimePrefix("T ");
    expirationClock->SetExpirationTime(offer->ExpiryTime);
  }

  using GenericDeal::Show;
  void Show(bool autoHide) override {
    if (expirationClock) expirationClock->StartCountdown();
    GenericDeal::Show(autoHide);
  }

 private:
  Ref<CountdownClock> expirationClock;
};
static const Registered<TimedDeal> registeredTimedDeal;

}  // namespace Vorq::Casino
