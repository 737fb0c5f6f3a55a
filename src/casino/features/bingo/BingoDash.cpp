#include "BingoDash.h"

namespace Vorq::Casino {

using enum Foundation::ISpinButton::SpinButtonSkin;

static const Registered<BingoDash> registeredBingoDash;

static constexpr char completed[] = "Complete Bingo cards\nto get higher rewards!";
static constexpr char playNow[] = "You have bingo balls!\nPLAY NOW!";
static constexpr char spinToEarn[] = "Spin your favorite slots\nto earn additional\nBingo Balls!";
static constexpr float nudgeDelay = 7;
static constexpr int ballsWorthANudge = 6;

void BingoDash::Describe(Fields& fields) {
  fields("PlayButton, BuyButton, InfoButton, AddTimeButton, CloseButton", playButton, buyButton, infoButton,
         addTimeButton, closeButton);
  fields("BingoBallsText, PowerUpsText, PowerUpsAnimator, MessagingArea", bingoBallsText, powerUpsText,
         powerUpsAnimator, messagingArea);
  fields("MessageToolTip, BingoBallsToolTip, PowerUpsToolTip, MessageToolTipText", messageToolTip, bingoBallsToolTip,
         powerUpsToolTip, messageToolTipText);
  fields("IdleNudgeAnimatedComponent, IdleNudgeAudioClip", idleNudgeAnimatedComponent, idleNudgeAudio.clip);
  fields("BingoBallIconRectTransform, PowerUpBallIconRectTransform, BingoBallSelfTriggeredTooltip",
         bingoBallIconRectTransform, powerUpBallIconRectTransform, bingoBallSelfTriggeredTooltip);
}

void BingoDash::OnCreated() {
  if (addTimeButton) addTimeButton->ClickEvent.Add(this, &BingoDash::AddTimeClickHandler);
  if (buyButton) buyButton->ClickEvent.Add(this, &BingoDash::BuyClickHandler);
  infoButton->ClickEvent.Add(this, &BingoDash::InfoClickHandler);
  playButton->ClickEvent.Add(this, &BingoDash::PlayButtonClickHandler);
  playButton->HeldEvent.Add(this, &BingoDash::PlayButtonLongPressHandler);
  playButton->SetButtonSkin(Spin);
  idleNudgeAudio.Load();
}

void BingoDash::OnEnabled() { DataUpdateHandler(); }

void BingoDash::OnDisabled() { message.Stop(); }

void BingoDash::OnDestroyed() { idleNudgeAudio.Unload(); }

void BingoDash::Init(const Ref<IBingoModel>& bingoModel) {
  model = bingoModel;
  DataUpdateHandler();
}

void BingoDash::DataUpdateHandler() {
  if (!model || !Running()) return;
  SetBingoBallCount(model->BingoBallCount(), false, false);
  SetPowerUpBallCount(model->PowerUpBallCount());
}

void BingoDash::SetBingoBallCount(int count, bool animate, bool playSounds) {
  for (const auto& text : bingoBallsText) text->SetBalance(count, animate, playSounds);
  bingoBallCount = count;
  CheckNudge();
}

void BingoDash::SetPowerUpBallCount(int count) {
  static constexpr int most = 75;
  for (const auto& text : powerUpsText) text->SetText("P" + std::to_string(count));
  powerUpBallCount = count;
  if (bingoBallSelfTriggeredTooltip) {
    bingoBallSelfTriggeredTooltip->SetTooltip(count >= most ? bingoBallsToolTip : messageToolTip);
  }
  const bool isSaying = messageToolTip && messageToolTip->ShownOrShowing();
  if (count < most && messageToolTipText && !isSaying) messageToolTipText->SetText(spinToEarn);
}

void BingoDash::PlayPowerUpsSequence(bool show) {
  if (powerUpsAnimator) powerUpsAnimator->Play(show ? "Show" : "Hide");
}

// Messages

void BingoDash::ShowMessage(const std::string& assetId) {
  if (messagingArea) messagingArea->ShowMessage(assetId);
}

void BingoDash::ShowMessage(const std::string& bingoBall, bool hit) {
  if (messagingArea && !autoPlayActive) messagingArea->ShowMessage(bingoBall, hit);
}

void BingoDash::HideMessage() {
  if (messagingArea) messagingArea->HideMessage();
}

void BingoDash::PauseMessage(bool pause) {
  if (messagingArea) messagingArea->PauseMessage(pause);
}

void BingoDash::HideTooltips() {
  for (const auto& tooltip : {bingoBallsToolTip, powerUpsToolTip}) {
    if (tooltip && tooltip->ShownOrShowing()) tooltip->Hide();
  }
}

void BingoDash::CompletedCard() { ShowMessageToolTip(completed); }

void BingoDash::ShowMessageToolTip(const std::string& text) {
  HideTooltips();
  if (messageToolTip) messageToolTip->Show();
  if (messageToolTipText) messageToolTipText->SetText(text);
}

// Playing

void BingoDash::EnableDash() {
  dashEnabled = true;
  for (const auto& button : {addTimeButton, closeButton, infoButton}) {
    if (button) button->Enable();
  }
  if (lastPlayButtonState) playButton->Enable();
  if (buyButton) {
    buyButton->ShowFlash(model && model->BingoBallCount() + model->BingoBallsPending() < 1);
    buyButton->Enable();
  }
  CheckNudge();
}

void BingoDash::DisableDash() {
  message.Stop();
  dashEnabled = false;
  for (const auto& button : {addTimeButton, closeButton, infoButton}) {
    if (button) button->Disable();
  }
  if (!autoPlayActive) playButton->Disable();
  HideIdleNudge();
  if (!buyButton) return;
  buyButton->ShowFlash(false);
  buyButton->Disable();
}

void BingoDash::SetPlayButtonSkin(SpinButtonSkin skin, bool isFastPlay) {
  autoPlayActive = skin == AutoSpin;
  lastPlayButtonState = skin == Spin || (skin == AutoSpin && !isFastPlay);
  if (lastPlayButtonState) {
    playButton->Enable();
  } else {
    playButton->Disable();
  }
  playButton->SetButtonSkin(skin);
}

// A tap while balls are drawn by themselves ends that, and draws none.
void BingoDash::PlayButtonClickHandler(Button&) {
  HideIdleNudge();
  if (bingoBallCount < 1) {
    if (messageToolTip && !messageToolTip->ShownOrShowing()) ShowMessageToolTip(spinToEarn);
    return;
  }
  const bool wasPlaying = autoPlayActive;
  SetPlayButtonSkin(Stop, false);
  if (!wasPlaying) Play();
}

void BingoDash::PlayButtonLongPressHandler() {
  if (autoPlayActive) return SetPlayButtonSkin(Stop, false);
  HideIdleNudge();
  if (bingoBallCount < 1) return ShowMessageToolTip(spinToEarn);
  SetPlayButtonSkin(AutoSpin, false);
  AutoPlay();
}

// Nudges

void BingoDash::HideIdleNudge() {
  if (idleNudgeAnimatedComponent && idleNudgeAnimatedComponent->ShownOrShowing()) idleNudgeAnimatedComponent->Hide();
}

void BingoDash::CheckNudge() {
  message.Stop();
  if (!dashEnabled || !Running()) return;
  if (model && model->CurrentState() != BingoState::BaseGame) return;
  if (bingoBallCount < 1) {
    message = StartRoutine(NudgeToEarn());
  } else if (bingoBallCount >= ballsWorthANudge) {
    message = StartRoutine(NudgeToPlay());
  }
}

Routine BingoDash::NudgeToEarn() {
  co_await Seconds(nudgeDelay);
  HideIdleNudge();
  ShowMessageToolTip(spinToEarn);
}

Routine BingoDash::NudgeToPlay() {
  co_await Seconds(nudgeDelay);
  idleNudgeAudio.Play();
  if (idleNudgeAnimatedComponent) idleNudgeAnimatedComponent->Show();
  ShowMessageToolTip(playNow);
}

}  // namespace Vorq::Casino
