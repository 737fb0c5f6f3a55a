#pragma once

#include "DailyBonusEvents.h"
#include "casino/buttons/BackKey.h"
#include "casino/features/Feature.h"
#include "casino/model/features/IDailyBonusModel.h"
#include "foundation/texts/SimpleTextField.h"

namespace Vorq::Casino {

// The wheel of the day. Its clips turn it: "Start", then rounds, until the server has said which wedge wins. Then the
// number "end_clip" leads to the clip that stops there. A hurried player gets "Ffwd_01" and so on in place of all that.
class DailyBonusWheel : public Foundation::AnimatedComponent {
 public:
  void Describe(Fields& fields) override;

  // One for each wedge. Where their number differs, the wheel keeps what is written on it.
  void SetWheelValues(const std::vector<std::int64_t>& values);
  static std::string FormatWedgeValue(std::int64_t amount);  // "2.5M"
  void SetDailyBonusResult(const DailyBonusResultData& result);

  void StartSpinAnimation() {
    disableInteraction = true;
    Play("Start");
  }
  // It no longer turns by itself.
  void PreventAutoTrigger();
  // Makes way for another wheel, and stays in sight.
  void TransitionOut();
  Rect CollectButtonBounds() const { return spinButton->Owner().EnsureRect().WorldRect(); }

  Event<> StartSpinEvent;
  Event<> SpinCompleteEvent;

 protected:
  void OnStarted() override;
  void ComponentShown() override;
  virtual void SpinButtonClickHandler(Foundation::IAnalyticButton& button);
  void Play(const std::string& state);

  Ref<Foundation::AnalyticButton> spinButton;
  bool autoSpinEnabled = true;
  bool disableInteraction = true;
  bool fastForwardTriggered = false;
  RoutineHandle autoSpin;

 private:
  using Labels = std::vector<Ref<SimpleTextFieldUI>>;

  Routine SpinByItself();
  void SkipButtonClickHandler(Foundation::IAnalyticButton& button);
  void StopWheel();
  // What the clips tell.
  void StartAnimationComplete() { StopWheel(); }
  void SpinAnimationComplete();
  void TriggerResultScreen() { SpinCompleteEvent(); }
  void TransitionOutComplete();

  Ref<Foundation::AnalyticButton> skipButton;
  // The wheel may be another one while it turns.
  Labels regularWheelWedgeFields, presentationWheelWedgeFields;
  // How high the greatest prize may be written, with many letters and with two.
  float topAwardDefaultMaxWidth = 0, topAwardSingleDigitMaxWidth = 0;
  int autoSpinDelay = 5;  // seconds
  int revolutionsBeforeStop = 0;

  int currentRevolutions = 0;
  bool wheelStopTriggered = false;
  int winIndex = -1;  // until the server has said it
};

// The wheel that is turned for money. It has to be bought first.
class DailyBonusPowerUpWheel final : public DailyBonusWheel {
 public:
  void Describe(Fields& fields) override;

  void SetData(const TriggerDailyBonusPowerUpEvent& offer);
  // In milliseconds of the server's clock. When it is over, the wheel is no longer sold.
  void StartCountdown(std::int64_t expirationTime);
  void Dismiss() { Play("Dismiss"); }
  // Whoever taps once more pays for no second turn.
  void AwaitTurn();
  void HandleBackKey() {
    if (!disableInteraction) ClickByBackKey(cancelButton);
  }

  Event<> DismissEvent;

 protected:
  void OnStarted() override;
  void SpinButtonClickHandler(Foundation::IAnalyticButton& button) override;

 private:
  void DismissAnimationComplete() { ComponentHidden(); }

  Ref<Foundation::AnalyticButton> cancelButton;
  Ref<CountdownClock> countdownClock;
  Ref<SceneObject> multiplierContainer;
  Ref<Foundation::TextFieldWrapper> multiplierField;
  Ref<PlaceholderText> priceField;
};

}  // namespace Vorq::Casino
