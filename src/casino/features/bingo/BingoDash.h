#pragma once

#include "BingoViews.h"
#include "casino/buttons/Tooltips.h"
#include "casino/model/features/IBingoModel.h"
#include "foundation/buttons/ISpinButton.h"
#include "foundation/texts/TallyMeter.h"

namespace Vorq::Casino {

// The strip below the card: the button that draws a ball, or one after the other when it is held, the balls that are
// left, and the ways to more of them. It says what the player wants, and does nothing of it.
class BingoDash final : public Component {
 public:
  using SpinButtonSkin = Foundation::ISpinButton::SpinButtonSkin;

  void Describe(Fields& fields) override;
  void Init(const Ref<IBingoModel>& bingoModel);

  void SetBingoBallCount(int count, bool animate, bool playSounds);
  void SetPowerUpBallCount(int count);
  void PlayPowerUpsSequence(bool show);

  void ShowMessage(const std::string& assetId);
  void ShowMessage(const std::string& bingoBall, bool hit);
  void HideMessage();
  void PauseMessage(bool pause);
  void CompletedCard();
  void ShowMessageToolTip(const std::string& text);

  void EnableDash();
  void DisableDash();
  // Stop ends playing by itself, and Spin lets the player play. In fast play nobody can stop it.
  void SetPlayButtonSkin(SpinButtonSkin skin, bool isFastPlay);
  bool AutoPlayActive() const { return autoPlayActive; }
  bool DashEnabled() const { return dashEnabled; }

  // From where balls fly. In the world.
  Rect BingoBallIconBounds() const { return bingoBallIconRectTransform->EnsureRect().WorldRect(); }
  Rect PowerUpBallIconBounds() const { return powerUpBallIconRectTransform->EnsureRect().WorldRect(); }

  Event<> Play;
  Event<> AutoPlay;
  Event<> OpenStore;
  Event<> OpenInfoPopup;
  Event<> AddTime;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnDestroyed() override;

 private:
  using Button = Foundation::IAnalyticButton;

  void DataUpdateHandler();
  void PlayButtonClickHandler(Button&);
  void PlayButtonLongPressHandler();
  void AddTimeClickHandler(Button&) { AddTime(); }
  void BuyClickHandler(Button&) { OpenStore(); }
  void InfoClickHandler(Button&) { OpenInfoPopup(); }
  void HideTooltips();
  void HideIdleNudge();
  void CheckNudge();
  Routine NudgeToEarn();
  Routine NudgeToPlay();

  Ref<Foundation::ISpinButton> playButton;
  Ref<BingoStoreButton> buyButton;
  Ref<Foundation::AnalyticButton> infoButton, addTimeButton, closeButton;
  std::vector<Ref<TallyMeter>> bingoBallsText;
  std::vector<Ref<Foundation::TextFieldWrapper>> powerUpsText;
  Ref<Animator> powerUpsAnimator;
  Ref<BingoMessagingArea> messagingArea;
  Ref<Foundation::SelfClosingAnimatedComponent> messageToolTip, bingoBallsToolTip, powerUpsToolTip;
  Ref<Foundation::TextFieldWrapper> messageToolTipText;
  Ref<Foundation::AnimatedComponent> idleNudgeAnimatedComponent;
  Foundation::Sound idleNudgeAudio;
  Ref<SceneObject> bingoBallIconRectTransform, powerUpBallIconRectTransform;
  Ref<ButtonTriggeredTooltip> bingoBallSelfTriggeredTooltip;

  Ref<IBingoModel> model;
  bool autoPlayActive = false, dashEnabled = true;
  int bingoBallCount = 0, powerUpBallCount = 0;  // as they are shown
  bool lastPlayButtonState = true;               // whether the player may play while the dash is enabled
  RoutineHandle message;
};

}  // namespace Vorq::Casino
