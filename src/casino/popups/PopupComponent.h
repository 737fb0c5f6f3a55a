#pragma once

#include "PopupLayerComponent.h"
#include "foundation/buttons/AnalyticButton.h"
#include "foundation/texts/PlaceholderText.h"

namespace Vorq::Casino {

// A popup that can be closed. Its close button appears once the player has left the screen alone for a moment, so that
// nobody taps an award away before it is seen.
class PopupComponent : public PopupLayerComponent {
 public:
  void Describe(Fields& fields) override;

  using PopupLayerComponent::Show;
  void Show(bool autoHide) override;
  void Hide() override;

  void HandleBackKey() override;

  Ref<SceneObject> OverlayContainer() const { return overlayContainer; }
  void SetCloseButtonShowDelay(float seconds) { closeButtonShowDelay = seconds; }

  // Offers to watch an advert, as long as there is one to be had.
  void ShowWatchAd(bool show);
  void SetWatchAdMachineId(const std::string& machineId) { watchAdMachineId = machineId; }

  Event<> CloseClickEvent;

 protected:
  void OnCreated() override;
  void OnDestroyed() override;
  void Update() override;
  void ComponentShown() override;
  virtual void CloseClickHandler(Foundation::IAnalyticButton& button);
  void DispatchCloseClickEvent();

  Ref<Foundation::AnalyticButton> closeButton;

 private:
  Routine RevealCloseButton();
  void AdAvailabilityChangedHandler() { ShowWatchAd(true); }
  void WatchAdClickHandler(Foundation::IAnalyticButton&) { WatchAd(watchAdMachineId, watchAdType); }

  Ref<Animator> closeButtonAnimator;  // without one the button is there from the beginning
  float closeButtonShowDelay = 0;     // seconds
  Ref<SceneObject> overlayContainer;
  bool closeButtonShown = false;
  RoutineHandle reveal;

  Ref<SceneObject> watchAdContainer, watchAdUnavailableContainer;
  Ref<Foundation::AnalyticButton> watchAdButton;
  Ref<PlaceholderNumberText> watchAdText;  // what it pays
  AdType watchAdType = AdType::BingoPlay;
  std::string watchAdMachineId;
};

}  // namespace Vorq::Casino
