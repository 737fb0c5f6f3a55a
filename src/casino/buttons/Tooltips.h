#pragma once

#include "Checkbox.h"
#include "foundation/buttons/AnalyticButton.h"
#include "foundation/texts/PlaceholderText.h"
#include "foundation/views/SelfClosingAnimatedComponent.h"

namespace Vorq::Casino {

// Explains something when the player taps the button for it.
class ButtonTriggeredTooltip : public Component {
 public:
  void Describe(Fields& fields) override;

  void Show();
  void Hide();
  void Enable();
  void Disable();
  void SetTooltip(const Ref<Foundation::AnimatedComponent>& value) { tooltip = value; }

 protected:
  void OnCreated() override;
  void OnDisabled() override;

 private:
  void ClickHandler(Foundation::IAnalyticButton&) { Show(); }

  Ref<Foundation::AnalyticButton> button;
  Ref<Foundation::AnimatedComponent> tooltip;
};

// Says how many coins it is about.
class CoinAmountTooltip final : public ButtonTriggeredTooltip {
 public:
  void Describe(Fields& fields) override;
  void SetCoinAmount(std::int64_t coinAmount) {
    if (coinAmountText) coinAmountText->SetText(coinAmount);
  }

 private:
  Ref<PlaceholderNumberText> coinAmountText;
};

// Asks before something is done, with a box to tick so as not to be asked again.
class UserPromptTooltip final : public Foundation::SelfClosing<Foundation::AnimatedComponent>,
                                public virtual IPointerHandler {
 public:
  void Describe(Fields& fields) override;

  bool UserConfirmed() const { return confirmCheckbox && confirmCheckbox->CheckedState(); }

 protected:
  void OnCreated() override;
  void OnPointerClick(const PointerEvent&) override { StayOpen(); }
  // A touch anywhere beside it means no.
  bool CloseInput() const override { return closeOnClickOutside && SelfClosing::CloseInput(); }

 private:
  void AcceptClickHandler(Foundation::IAnalyticButton&) { Hide(); }
  void CheckboxHandler(bool) { StayOpen(); }

  bool closeOnClickOutside = false;
  Ref<Foundation::AnalyticButton> acceptButton;
  Ref<Checkbox> confirmCheckbox;
};

}  // namespace Vorq::Casino
