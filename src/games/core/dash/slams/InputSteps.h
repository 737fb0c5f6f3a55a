#pragma once

#include "ISlamInputDetector.h"
#include "games/core/conditions/ConditionObject.h"
#include "games/core/dash/Button.h"
#include "games/core/dash/DashButtonController.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

// Where flows meet the player: he cuts them short, or they wait for him.
namespace Games::Shared {

// A step that the player can cut short. Another one then takes its place, such as the end of the same animation.
class InputSlammableDelayElement : public Step {
 public:
  void Describe(Fields& fields) override;

  Ref<ISlamInputDetector> slamInputDetector;
  DelayObject delayElement;
  DelayObject slamDelayElement;
  bool enableInputOnPerform = true;
  ConditionObject enableInputCondition;           // when a slam counts
  ConditionObject initializeInputCondition;       // when the detector may have its input at all
  bool enableInputOnInitializeCondition = false;  // if that comes later

 protected:
  void Perform() override;
  void Rest() override;

  virtual void OnSlamInputReceived();

 private:
  void Play(const DelayObject& step);
  void StepFinishedHandler(IDelayElement&);
  void InterruptCurrentStep();
  void Attach(bool enable);
  void Detach();
  void SlamHandler() { OnSlamInputReceived(); }
  void InitializeConditionChangedHandler(bool passes);
  void EnableConditionChangedHandler(bool passes);

  DelayObject currentPerformingDelay;
  bool attached = false;
};

// Another step begins with the slam, before the running one ends.
class PreInterruptSlammableDelayElement : public InputSlammableDelayElement {
 public:
  void Describe(Fields& fields) override;

  DelayObject slamDelayPreInterrupt;

 protected:
  void OnSlamInputReceived() override;
};

// Waits until the player acts.
class DelayedWaitForInputDetector : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(handleInputEnabled, inputDetector)); }
  void Cleanup() override { InterruptReset(false); }

  Ref<ISlamInputDetector> inputDetector;
  bool handleInputEnabled = true;  // else somebody else initializes and enables it

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void InputHandler() { Finish(); }
};

// Waits for a button of the game, or one of the dash, or either of them.
class DelayedWaitForInput : public Step {
 public:
  void Describe(Fields& fields) override;

  Ref<Button> targetButton;
  Ref<TexturedDashButtonController> dashButtonController;  // when there is no other button
  bool useBothButtons = false;
  float maxWaitTime = 0;  // in seconds; 0 is for ever

 protected:
  void Perform() override;
  void Rest() override;

  virtual void ButtonPressed(const std::string&) { ButtonPressed(); }
  virtual void ButtonPressed() { Finish(); }
  virtual Routine InterruptAfterMaxWaitTime();

 private:
  void TargetButtonHandler(const std::string& action) { ButtonPressed(action); }
  void DashButtonHandler() { ButtonPressed(); }

  std::optional<bool> buttonPreviousState;  // while it waits
  std::optional<bool> casinoButtonPreviousState;
};

// Lets slams count, or not.
class DelayedEnableSlamInputDetector : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(slamInputDetector, enable, performInterrupt)); }

  Ref<ISlamInputDetector> slamInputDetector;
  bool enable = false;
  bool performInterrupt = true;  // also when the flow passes over this step

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void Apply() const;
};

// Gives a button of the dash the game's look again, until the clean-up.
class DelayedSkinButton : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(texturedDashButtonController)); }
  void Cleanup() override;

  Ref<TexturedDashButtonController> texturedDashButtonController;

 protected:
  void Perform() override;
};

// Runs a step whenever one of the buttons is pressed.
class OnButtonPressedDelay : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(buttons, delayToExecute)); }

  std::vector<Ref<Button>> buttons;
  DelayObject delayToExecute;

 protected:
  void OnCreated() override;
  virtual void ButtonPressed() { delayToExecute->PerformDelayAction({}); }

 private:
  void ButtonPressedHandler(const std::string&) { ButtonPressed(); }
};

}  // namespace Games::Shared
