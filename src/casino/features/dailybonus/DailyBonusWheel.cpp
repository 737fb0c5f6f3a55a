#include "DailyBonusWheel.h"

#include <fmt/format.h>

#include "base/commands/rewards/DailyBonus.h"
#include "casino/buttons/RestingButton.h"
#include "platform/Log.h"

namespace Vorq::Casino {

static const Registered<DailyBonusWheel> registeredDailyBonusWheel;
static const Registered<DailyBonusPowerUpWheel> registeredDailyBonusPowerUpWheel;

void DailyBonusWheel::Describe(Fields& fields) {
  AnimatedComponent::Describe(fields);
  fields("SpinButton, SkipButton, RegularWheelWedgeFields, PresentationWheelWedgeFields", spinButton, skipButton,
         regularWheelWedgeFields, presentationWheelWedgeFields);
  fields(NAMED(topAwardDefaultMaxWidth, topAwardSingleDigitMaxWidth, autoSpinDelay, revolutionsBeforeStop));
  fields("StartAnimationComplete", &DailyBonusWheel::StartAnimationComplete);
  fields("SpinAnimationComplete", &DailyBonusWheel::SpinAnimationComplete);
  fields("TriggerResultScreen", &DailyBonusWheel::TriggerResultScreen);
  fields("TransitionOutComplete", &DailyBonusWheel::TransitionOutComplete);
}

void DailyBonusWheel::OnStarted() {
  AnimatedComponent::OnStarted();
  if (spinButton) spinButton->ClickEvent.Add(this, &DailyBonusWheel::SpinButtonClickHandler);
  if (skipButton) skipButton->ClickEvent.Add(this, &DailyBonusWheel::SkipButtonClickHandler);
}

std::string DailyBonusWheel::FormatWedgeValue(std::int64_t amount) {
  static constexpr std::pair<float, const char*> units[] = {{1e9f, "B"}, {1e6f, "M"}, {1e3f, "K"}};
  for (const auto& [unit, letter] : units) {
    const float share = static_cast<float>(amount) / unit;
    if (share >= 1) return fmt::format("{:.7g}{}", share, letter);
  }
  return std::to_string(amount);
}

void DailyBonusWheel::SetWheelValues(const std::vector<std::int64_t>& values) {
  if (values.empty()) return;  // they come later
  for (const Labels* const wheel : {&regularWheelWedgeFields, &presentationWheelWedgeFields}) {
    if (wheel->size() == values.size()) continue;
    return Platform::Log::Warning(
        fmt::format("The daily wheel has {} wedges, but there are {} prizes", wheel->size(), values.size()));
  }
  for (size_t i = 0; i < values.size(); ++i) {
    const std::string text = FormatWedgeValue(values[i]);
    for (const Labels* const wheel : {&regularWheelWedgeFields, &presentationWheelWedgeFields}) {
      SimpleTextFieldUI& label = *(*wheel)[i];
      const bool isTopAward = i + 1 == values.size();
      if (isTopAward) label.SetMaxHeight(text.size() > 2 ? topAwardDefaultMaxWidth : topAwardSingleDigitMaxWidth);
      label.SetText(text);
    }
  }
}

// Before the player touches it

// Whoever hears that it is shown may have it turn at once, because that turn is paid already.
void DailyBonusWheel::ComponentShown() {
  disableInteraction = fastForwardTriggered = wheelStopTriggered = false;
  winIndex = -1;
  currentRevolutions = 0;
  autoSpin.Stop();
  AnimatedComponent::ComponentShown();
  if (autoSpinEnabled) autoSpin = StartRoutine(SpinByItself());
}

Routine DailyBonusWheel::SpinByItself() {
  co_await Seconds(static_cast<float>(autoSpinDelay));
  SpinButtonClickHandler(*spinButton);
}

void DailyBonusWheel::PreventAutoTrigger() {
  autoSpin.Stop();
  autoSpinEnabled = false;
}

void DailyBonusWheel::SpinButtonClickHandler(Foundation::IAnalyticButton&) {
  if (std::exchange(disableInteraction, true)) return;
  autoSpin.Stop();
  if (!fastForwardTriggered) StartSpinAnimation();
  StartSpinEvent();
}

void DailyBonusWheel::SkipButtonClickHandler(Foundation::IAnalyticButton& button) {
  if (disableInteraction) return;
  fastForwardTriggered = true;
  SpinButtonClickHandler(button);
}

// While it turns

void DailyBonusWheel::SetDailyBonusResult(const DailyBonusResultData& result) {
  const int last = std::max(static_cast<int>(regularWheelWedgeFields.size()) - 1, 0);
  winIndex = std::clamp(result.WinIndex, 0, last);  // without a wedge to stop at it would turn for ever
  StopWheel();
}

void DailyBonusWheel::SpinAnimationComplete() {
  ++currentRevolutions;
  StopWheel();
}

void DailyBonusWheel::StopWheel() {
  if (winIndex < 0) return;
  if (fastForwardTriggered) return Play(fmt::format("Ffwd_{:02}", winIndex + 1));
  if (currentRevolutions < revolutionsBeforeStop || std::exchange(wheelStopTriggered, true)) return;
  componentAnimator->Set("end_clip", winIndex + 1);
}

void DailyBonusWheel::Play(const std::string& state) {
  if (!componentAnimator) return;
  componentAnimator->Play(state);
  AdvanceAnimation();
}

void DailyBonusWheel::TransitionOut() {
  visualState = Foundation::ComponentState::Hiding;
  Play("TransitionOut");
  ComponentHiding();
}

void DailyBonusWheel::TransitionOutComplete() {
  const Ref<SceneObject> wheel = &Owner();
  ComponentHidden();
  if (wheel) wheel->SetActive(true);
}

// For money

void DailyBonusPowerUpWheel::Describe(Fields& fields) {
  DailyBonusWheel::Describe(fields);
  fields(NAMED(cancelButton, countdownClock, multiplierContainer, multiplierField, priceField));
  fields("DismissAnimationComplete", &DailyBonusPowerUpWheel::DismissAnimationComplete);
}

void DailyBonusPowerUpWheel::OnStarted() {
  DailyBonusWheel::OnStarted();
  autoSpinEnabled = false;
  if (cancelButton) cancelButton->ClickEvent.Add({this, [this](Foundation::IAnalyticButton&) { DismissEvent(); }});
  if (countdownClock) countdownClock->TimeExpiredEvent.Add({this, [this] { spinButton->Disable(); }});
}

void DailyBonusPowerUpWheel::SpinButtonClickHandler(Foundation::IAnalyticButton&) {
  if (disableInteraction) return;
  autoSpin.Stop();
  StartSpinEvent();
}

void DailyBonusPowerUpWheel::SetData(const TriggerDailyBonusPowerUpEvent& offer) {
  if (multiplierField) multiplierField->SetText(offer.PromoText);
  if (priceField) {
    priceField->SetText(offer.ProductData.Price);
    priceField->SetText("%DT2%", ProductCurrencyTypes::ConvertTypeEnumToString(offer.ProductData.CurrencyType));
  }
  if (multiplierContainer && offer.Multiplier <= 1) multiplierContainer->SetActive(false);
}

void DailyBonusPowerUpWheel::AwaitTurn() {
  if (spinButton->EnabledState()) RestUntilAnswered(*spinButton, ServerCommands::PurchaseDailyBonus);
}

void DailyBonusPowerUpWheel::StartCountdown(std::int64_t expirationTime) { CountDown(countdownClock, expirationTime); }

}  // namespace Vorq::Casino
