#pragma once

#include "casino/model/FeatureModels.h"
#include "casino/popups/PopupComponent.h"

namespace Vorq::Casino {

// What is left to a player who cannot pay for the bet: a lower one, a spin for nothing, or another game.
class CrashOutPopup : public PopupComponent {
 public:
  void Describe(Fields& fields) override;

  // A shade of its own takes the place of the dimmed screen.
  bool ShowBackground() const override { return false; }
  void Init(const ICrashOutModel& model);

  Event<> DismissEvent, ReduceBetEvent, StartSpinAtMinimumBetEvent, SwitchGameEvent;

 protected:
  void OnCreated() override;

 private:
  using Button = Foundation::IAnalyticButton;
  void DismissHandler(Button&) { DismissEvent(); }
  void ReduceBetHandler(Button&) { ReduceBetEvent(); }
  void StartSpinAtMinimumBetHandler(Button&) { StartSpinAtMinimumBetEvent(); }
  void SwitchGameHandler(Button&) { SwitchGameEvent(); }

  Ref<Foundation::AnalyticButton> dismissButton, reduceBetButton, spinAtMinBetButton, switchGameButton;
  Ref<Foundation::AnalyticButton> overlay;  // the shade; a touch of it dismisses, too
};

}  // namespace Vorq::Casino
