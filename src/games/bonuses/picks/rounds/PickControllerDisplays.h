/*
 * Declares components that show or test the state of a pick controller: two write into labels, and
 * two are conditions. They are wired up through the fields they describe, and from then on
 * OnAwardUpdated drives them.
 */
#pragma once

#include "SinglePickController.h"
#include "games/core/conditions/ComparisonTypes.h"
#include "games/core/conditions/ConditionalBase.h"

// What follows a pick controller through its award.
namespace Games::Shared {

// What lies behind the buttons.
class BasicPickValueDisplay : public Component {
 public:
  struct PickDisplay {
    void Describe(Fields& fields) { fields("pickIndex, textAreas", PickIndex, textAreas); }
    void SetText(const std::string& text) const;

    // Goes to GetPickValue as it is, so it means the button's own pick index and not a place in
    // displays.
    int PickIndex = 0;
    std::vector<Ref<Label>> textAreas;
  };

  void Describe(Fields& fields) override { fields(NAMED(pickController, coinPickFormat, multiplierFormat, displays)); }

  Ref<IPickController> pickController;
  // Here {0} takes the amount as ShortCoins gives it, while multiplierFormat gets the plain
  // number.
  std::string coinPickFormat = "{0}";
  std::string multiplierFormat = "{0}x";
  std::vector<PickDisplay> displays;

 protected:
  void OnStarted() override;
  virtual void UpdateDisplays(IPickController& controller);
};

// What the bonus has won.
class PickBonusTotalTextDisplay : public Component, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(pickController, textAreas)); }

  void Cleanup() override;

  Ref<IPickController> pickController;
  std::vector<Ref<Label>> textAreas;

 protected:
  void OnStarted() override;

 private:
  void UpdateTotal(IPickController& controller);
};

// Compares the controller's GlobalMultiplier, as the left side, with multiplierValue. With Equal
// and 3 it passes when an award update finds a multiplier of 3. Nothing is compared at the start.
class PickMultiplierCondition : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(pickControllerObject, multiplierValue, comparison)); }

  Ref<IPickController> pickControllerObject;
  int multiplierValue = 0;
  ComparisonTypes comparison = ComparisonTypes::Equal;

 protected:
  void OnStarted() override;
  virtual void CompareMultiplier(IPickController& controller);
};

// Takes over FinalPickSelected at each award update. An IdleButtonsPickController sends that
// update as soon as a button is selected, so this can pass before the button's flow is over.
class FinalPickSelectedCondition : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(pickController)); }

  Ref<IPickController> pickController;

 protected:
  void OnStarted() override;

 private:
  void AwardUpdated(IPickController& controller) { SetPasses(controller.FinalPickSelected()); }
};

}  // namespace Games::Shared
