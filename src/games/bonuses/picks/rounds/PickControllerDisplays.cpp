/*
 * Keeps labels and conditions in step with a pick controller. Each component subscribes to
 * OnAwardUpdated when it starts, and reads what it needs from the controller that the event hands
 * over. Button values and the multiplier are reached through a dynamic_cast to an extra interface,
 * which a controller may lack. Only the total also draws itself at once, without waiting for the
 * first event.
 */
#include "PickControllerDisplays.h"

#include "games/core/WriteInto.h"
#include "games/core/data/ShortCoins.h"

namespace Games::Shared {

static const Registered<BasicPickValueDisplay> registeredBasicPickValueDisplay;
static const Registered<PickBonusTotalTextDisplay> registeredPickBonusTotalTextDisplay;
static const Registered<PickMultiplierCondition> registeredPickMultiplierCondition;
static const Registered<FinalPickSelectedCondition> registeredFinalPickSelectedCondition;

void BasicPickValueDisplay::PickDisplay::SetText(const std::string& text) const { WriteInto(textAreas, text); }

void BasicPickValueDisplay::OnStarted() {
  if (pickController) pickController->OnAwardUpdated.Add(this, &BasicPickValueDisplay::UpdateDisplays);
}

void BasicPickValueDisplay::UpdateDisplays(IPickController& controller) {
  // A controller that is no IPickValueHolder, such as MultiRoundPickController, leaves the labels
  // as they are.
  const auto values = dynamic_cast<IPickValueHolder<BasicPickValue>*>(&controller);
  if (!values) return;
  for (const PickDisplay& display : displays) {
    const auto value = values->GetPickValue(display.PickIndex);
    // Null means that the button has no value yet, and clears its labels. With the default format
    // a multiplier of 3 reads 3x.
    display.SetText(!value                ? ""
                    : value->IsMultiplier ? Format(multiplierFormat, value->Value)
                                          : Format(coinPickFormat, ShortCoins(value->Value)));
  }
}

void PickBonusTotalTextDisplay::OnStarted() {
  if (!pickController) return;
  pickController->OnAwardUpdated.Add(this, &PickBonusTotalTextDisplay::UpdateTotal);
  UpdateTotal(*pickController);
}

void PickBonusTotalTextDisplay::UpdateTotal(IPickController& controller) {
  const auto multiplier = dynamic_cast<IPickControllerMultiplier*>(&controller);
  // A sum of 500 with a multiplier of 3 shows ShortCoins(1500). A controller without a multiplier
  // counts as 1.
  const std::string text = ShortCoins(controller.TotalPickSum() * (multiplier ? multiplier->GlobalMultiplier() : 1));
  WriteInto(textAreas, text);
}

void PickBonusTotalTextDisplay::Cleanup() { WriteInto(textAreas, "0"); }

void PickMultiplierCondition::OnStarted() {
  if (pickControllerObject) {
    pickControllerObject->OnAwardUpdated.Add(this, &PickMultiplierCondition::CompareMultiplier);
  }
}

void PickMultiplierCondition::CompareMultiplier(IPickController& controller) {
  const auto multiplier = dynamic_cast<IPickControllerMultiplier*>(&controller);
  // If the controller has no multiplier, the condition keeps its last result.
  if (multiplier) SetPasses(ComparisonTypeUtils::Compare(comparison, multiplier->GlobalMultiplier(), multiplierValue));
}

void FinalPickSelectedCondition::OnStarted() {
  if (pickController) pickController->OnAwardUpdated.Add(this, &FinalPickSelectedCondition::AwardUpdated);
}

}  // namespace Games::Shared
