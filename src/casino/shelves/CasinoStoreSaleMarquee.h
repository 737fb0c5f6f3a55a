#pragma once

#include "casino/model/features/ICasinoStoreModel.h"
#include "casino/texts/CountdownClock.h"
#include "casino/views/PromoBigWinnerBonusStateAnimator.h"
#include "foundation/buttons/AnalyticButton.h"
#include "foundation/texts/PlaceholderText.h"

namespace Vorq::Casino {

// Stands over the shelves while there is a sale, and counts down to its end.
class CasinoStoreSaleMarquee : public Component {
 public:
  void Describe(Fields& fields) override;

  void SetData(const CasinoStoreSectionData& data);
  // In milliseconds of the server's clock.
  void UpdateCountdownTimer(std::int64_t expirationTime);

  Event<> CTAButtonClickedEvent;

 protected:
  void OnCreated() override;
  void DispatchCTAButtonClickedEvent() { CTAButtonClickedEvent(); }

 private:
  void CTAButtonClickedHandler(Foundation::IAnalyticButton&) { CTAButtonClickedEvent(); }

  Ref<CountdownClock> countdownClock;
  Ref<PlaceholderText> primaryPromoText, secondaryPromoText;
  Ref<Foundation::AnalyticButton> ctaButton;
};

// Stands there for a promotion, which may be over while it is seen. A touch anywhere counts.
class CasinoStorePromoMarquee final : public CasinoStoreSaleMarquee, public virtual IPointerHandler {
 public:
  void Describe(Fields& fields) override;

  void UpdatePromotionState(bool promoActive, std::optional<std::int64_t> expirationTime);
  void OnPointerClick(const PointerEvent&) override { DispatchCTAButtonClickedEvent(); }

 protected:
  void OnEnabled() override { ShowState(); }

 private:
  void ShowState();

  Ref<Animator> stateAnimator;
  bool promotionActive = false;
};

// Stands there while the largest win of these days is paid a second time, and says how much that is by now.
class PromoBigWinnerBonusCasinoStoreMarquee final : public CasinoStoreSaleMarquee, public virtual IPointerHandler {
 public:
  void Describe(Fields& fields) override;

  void UpdateActivePromotionValues(const IPromoBigWinnerBonusModel& promotion);
  void OnPointerClick(const PointerEvent&) override { DispatchCTAButtonClickedEvent(); }

 private:
  Ref<Foundation::TextFieldWrapper> coinAwardText;
  Ref<PromoBigWinnerBonusStateAnimator> stateAnimator;
};

}  // namespace Vorq::Casino
