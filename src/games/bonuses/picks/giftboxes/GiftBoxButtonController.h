#pragma once

#include "games/core/dash/DashButtonController.h"

namespace Games::Shared {

// The buttons of the dash in the parts that they play in a gift-box bonus.
class GiftBoxButtonController : public Component {
 public:
  enum class ButtonType { FastForward, TakeOffer, TryAgain, All };

  void Describe(Fields& fields) override;

  void TakeControl(ButtonType type, bool enable);
  void Release(ButtonType type);
  // The others act on one button only.
  void Enable(ButtonType type, bool enable);
  void Register(ButtonType type, const Event<>& func);
  void Unregister(ButtonType type, const Event<>& func);
  void SetSkin(ButtonType type, ButtonSkinsComponent::MediaName mediaName, const Ref<Sprite>& sprite);

  // The two choices blink.
  void FlashButtons(float interval) { StartRoutine(Flash(interval)); }
  void StopFlash();

  Ref<TexturedDashButtonController> fastForwardButtonController, takeOfferButtonController, tryAgainButtonController;
  Ref<Sprite> tryAgainEnabledSprite, tryAgainOverSprite;
  Ref<Sprite> takeOfferEnabledSprite, takeOfferOverSprite;

 private:
  Ref<TexturedDashButtonController> Button(ButtonType type) const;
  Routine Flash(float interval);
  void ShowChoices(bool over);
};

}  // namespace Games::Shared
