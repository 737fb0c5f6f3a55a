#include "GiftBoxButtonController.h"

namespace Games::Shared {

static const Registered<GiftBoxButtonController> registeredGiftBoxButtonController;

void GiftBoxButtonController::Describe(Fields& fields) {
  fields(NAMED(fastForwardButtonController, takeOfferButtonController, tryAgainButtonController, tryAgainEnabledSprite,
               tryAgainOverSprite, takeOfferEnabledSprite, takeOfferOverSprite));
}

Ref<TexturedDashButtonController> GiftBoxButtonController::Button(ButtonType type) const {
  switch (type) {
    case ButtonType::FastForward:
      return fastForwardButtonController;
    case ButtonType::TakeOffer:
      return takeOfferButtonController;
    case ButtonType::TryAgain:
      return tryAgainButtonController;
    case ButtonType::All:
      break;
  }
  return nullptr;
}

void GiftBoxButtonController::TakeControl(ButtonType type, bool enable) {
  if (const auto button = Button(type)) return button->TakeControl(enable);
  if (type != ButtonType::All) return;
  for (const ButtonType each : {ButtonType::FastForward, ButtonType::TryAgain, ButtonType::TakeOffer}) {
    if (const auto button = Button(each)) button->TakeControl(enable);
  }
}

void GiftBoxButtonController::Release(ButtonType type) {
  if (const auto button = Button(type)) return button->ReleaseControl();
  if (type != ButtonType::All) return;
  for (const ButtonType each : {ButtonType::FastForward, ButtonType::TakeOffer, ButtonType::TryAgain}) {
    if (const auto button = Button(each)) button->ReleaseControl();
  }
}

void GiftBoxButtonController::Enable(ButtonType type, bool enable) {
  if (const auto button = Button(type)) button->Enable(enable);
}

void GiftBoxButtonController::Register(ButtonType type, const Event<>& func) {
  if (const auto button = Button(type)) button->ButtonPressedEvent.Add(func);
}

void GiftBoxButtonController::Unregister(ButtonType type, const Event<>& func) {
  if (const auto button = Button(type)) button->ButtonPressedEvent.Remove(func);
}

void GiftBoxButtonController::SetSkin(ButtonType type, ButtonSkinsComponent::MediaName mediaName,
                                      const Ref<Sprite>& sprite) {
  if (const auto button = Button(type)) button->SetSkin(mediaName, sprite);
}

void GiftBoxButtonController::ShowChoices(bool over) {
  SetSkin(ButtonType::TryAgain, ButtonSkinsComponent::MediaName::Enabled,
          over ? tryAgainOverSprite : tryAgainEnabledSprite);
  SetSkin(ButtonType::TakeOffer, ButtonSkinsComponent::MediaName::Enabled,
          over ? takeOfferOverSprite : takeOfferEnabledSprite);
}

Routine GiftBoxButtonController::Flash(float interval) {
  for (bool over = false;; over = !over) {
    co_await Seconds(interval);
    ShowChoices(over);
  }
}

void GiftBoxButtonController::StopFlash() {
  StopRoutines();
  ShowChoices(false);
}

}  // namespace Games::Shared
