#include "GiftBoxOfferScreenController.h"

#include "engine/scenes/Switch.h"
#include "games/core/WriteInto.h"
#include "games/core/dash/ButtonOnDash.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

static const Registered<GiftBoxOfferLabelController> registeredGiftBoxOfferLabelController;
static const Registered<GiftBoxOfferScreenController> registeredGiftBoxOfferScreenController;

using ButtonType = GiftBoxButtonController::ButtonType;

void GiftBoxOfferLabelController::SetLabel(int offersUsed) {
  if (!offerTextArea || offersUsed < 0 || offersUsed >= static_cast<int>(offerLabels.size())) return;
  offerTextArea->text = offerLabels[static_cast<size_t>(offersUsed)];
}

void GiftBoxOfferLabelController::Show(bool show) { Switch(offerTextArea, show); }

void GiftBoxOfferScreenController::Describe(Fields& fields) {
  GiftBoxScreenBase::Describe(fields);
  fields(NAMED(giftBoxController, offerLabelController, offerTextObject, tryAgainTextObject, acceptOfferTextObject,
               offerLabelsAnimationPlayer, recommendationAnimationPlayer, offerToTryAgainClip, tryAgainToOfferClip,
               offerToAcceptClip, acceptToOfferClip, offerAcceptedClip, offerLabels, flashWinMeterWithNag, nagWaitTime,
               nagInterval, thresholdsPerRound, holdFinalOfferTime, winRollupDuration));
}

// The course of an offer

void GiftBoxOfferScreenController::OnEnabled() {
  ResetOfferText();
  Cabinet().SetUseMultiplierInWinMeter(true);
  UpdateGiftBoxParams();
}

// Whoever leaves may still have waited for an answer.
void GiftBoxOfferScreenController::OnDisabled() {
  Cabinet().SetUseMultiplierInWinMeter(false);
  giftBoxDataForwarder->GiftBoxParametersReceivedEvent.Remove(this,
                                                              &GiftBoxOfferScreenController::OnSpinResultReceived);
}

void GiftBoxOfferScreenController::ScrambleStarted() {
  UpdateGiftBoxParams();
  // Whoever comes back also sees what he has refused before.
  shuffleSlammed = true;
  for (int offer = 0; offer < replaysUsed; ++offer) DisplayOffer(offer);
  DimOffers();
  shuffleSlammed = false;
  UpdateOfferValues();
  if (offerLabelController) offerLabelController->Show();
}

void GiftBoxOfferScreenController::StartOfferScreen(bool slammed) {
  if (giftBoxDataForwarder->Data().ReplaysRemaining() > 0) {
    Integration::ICasinoManager::Instance()->PauseTournamentPanelUpdates(false);
  }
  shuffleSlammed = slammed;
  SetWinMeter(!slammed, -1);
  slammed ? RollupComplete() : void(StartRoutine(WaitForWinRollup()));
}

Routine GiftBoxOfferScreenController::WaitForWinRollup() {
  co_await Seconds(winRollupDuration);
  RollupComplete();
}

void GiftBoxOfferScreenController::RollupComplete() {
  const GiftBoxData& data = giftBoxDataForwarder->Data();
  DisplayOffer(data.ReplaysUsed);
  UpdateOfferValues();
  LightCurrentOffer();
  if (data.ReplaysRemaining() < 1) {
    StartRoutine(HoldFinalOffer());
    return;
  }
  DisplayRecommendation(false);
  EnableButtons();
  RegisterButtonEvents();
  StartNag();
}

Routine GiftBoxOfferScreenController::HoldFinalOffer() {
  co_await Seconds(holdFinalOfferTime);
  OnTakeOfferPressed();
}

void GiftBoxOfferScreenController::OnTakeOfferPressed() {
  UnregisterButtonEvents();
  StopNag();
  giftBoxController->StopFinalBoxAnimation();
  Choose("TakeOffer");
}

void GiftBoxOfferScreenController::OnTryAgainPressed() {
  UnregisterButtonEvents();
  StopNag();
  DimOffers();
  Choose("TryAgain");
}

void GiftBoxOfferScreenController::Choose(const char* message) {
  giftBoxDataForwarder->GiftBoxParametersReceivedEvent.AddUnique(this,
                                                                 &GiftBoxOfferScreenController::OnSpinResultReceived);
  giftBoxDataForwarder->RequestNewData(message);
}

void GiftBoxOfferScreenController::OnSpinResultReceived() {
  giftBoxDataForwarder->GiftBoxParametersReceivedEvent.Remove(this,
                                                              &GiftBoxOfferScreenController::OnSpinResultReceived);
  if (giftBoxDataForwarder->Data().BonusComplete) return GiftBoxOfferScreenCompleteEvent();
  UpdateOfferValues();
  DisplayRecommendation(true);
  SetWinMeter(false, 0);
  RestartGiftBoxCycleEvent();
}

// The buttons

void GiftBoxOfferScreenController::RegisterButtonEvents() {
  StartRoutine(HearTakeOffer());
  buttonController->Register(ButtonType::TryAgain, {this, &GiftBoxOfferScreenController::OnTryAgainPressed});
  isChoosing = true;
}

// It may stand where the player has just skipped the scramble. Who taps on there has not seen the offer yet, so it
// stays dark for a moment.
Routine GiftBoxOfferScreenController::HearTakeOffer() {
  if (shuffleSlammed) {
    buttonController->Enable(ButtonType::TakeOffer, false);
    co_await Seconds(1);
    buttonController->Enable(ButtonType::TakeOffer, true);
  }
  buttonController->Register(ButtonType::TakeOffer, {this, &GiftBoxOfferScreenController::OnTakeOfferPressed});
}

SceneObject* GiftBoxOfferScreenController::WhatToTouch() const {
  return ButtonOnDash(buttonController->takeOfferButtonController->controlType);
}

void GiftBoxOfferScreenController::UnregisterButtonEvents() {
  isChoosing = false;
  buttonController->Unregister(ButtonType::TakeOffer, {this, &GiftBoxOfferScreenController::OnTakeOfferPressed});
  buttonController->Unregister(ButtonType::TryAgain, {this, &GiftBoxOfferScreenController::OnTryAgainPressed});
}

void GiftBoxOfferScreenController::EnableChoices(bool enable) {
  buttonController->Enable(ButtonType::TakeOffer, enable);
  buttonController->Enable(ButtonType::TryAgain, enable);
}

// The offers

void GiftBoxOfferScreenController::ResetOfferText() {
  for (const OfferLabel& label : offerLabels) {
    WriteInto({label.offerValueDimText, label.offerValueLitText}, "");
    for (const Ref<Label>& text :
         {label.offerDimText, label.offerLitText, label.offerValueDimText, label.offerValueLitText}) {
      Switch(text, false);
    }
    if (offerLabelsAnimationPlayer && label.fadeInAnimationClip) {
      offerLabelsAnimationPlayer->Reset(label.fadeInAnimationClip->name);
    }
  }
  if (offerLabelController) offerLabelController->SetLabel(0);
  for (const Ref<Clip>& clip : {acceptToOfferClip, tryAgainToOfferClip}) ResetAnimation(clip, -1);
}

void GiftBoxOfferScreenController::UpdateOfferValues() {
  const GiftBoxData& data = giftBoxDataForwarder->Data();
  for (size_t i = 0; i < std::min(data.OfferHistory.size(), offerLabels.size()); ++i) {
    WriteInto({offerLabels[i].offerValueDimText, offerLabels[i].offerValueLitText},
              std::to_string(data.OfferHistory[i]) + "x");
  }
  if (offerLabelController) offerLabelController->SetLabel(data.ReplaysUsed);
}

void GiftBoxOfferScreenController::DisplayOffer(int offerIndex) {
  if (offerIndex < 0 || offerIndex >= static_cast<int>(offerLabels.size())) return;
  const OfferLabel label = offerLabels[static_cast<size_t>(offerIndex)];
  for (const Ref<Label>& text :
       {label.offerLitText, label.offerDimText, label.offerValueDimText, label.offerValueLitText}) {
    Switch(text, true);
  }
  if (!offerLabelsAnimationPlayer || !label.fadeInAnimationClip) return;
  const std::string& clip = label.fadeInAnimationClip->name;
  shuffleSlammed ? offerLabelsAnimationPlayer->Reset(clip, -1) : offerLabelsAnimationPlayer->Play(clip);
}

void GiftBoxOfferScreenController::LightCurrentOffer() {
  const size_t offers = giftBoxDataForwarder->Data().OfferHistory.size();
  if (offers < 1 || offers > offerLabels.size()) return;
  const OfferLabel& label = offerLabels[offers - 1];
  for (const Ref<Label>& text : {label.offerLitText, label.offerValueDimText, label.offerValueLitText}) {
    Switch(text, true);
  }
}

void GiftBoxOfferScreenController::DimOffers() {
  const size_t offers = std::min(giftBoxDataForwarder->Data().OfferHistory.size(), offerLabels.size());
  for (size_t i = 0; i < offers; ++i) {
    Switch(offerLabels[i].offerLitText, false);
    Switch(offerLabels[i].offerValueLitText, false);
  }
}

// What is recommended

void GiftBoxOfferScreenController::UpdateGiftBoxParams() {
  totalOfWins = giftBoxDataForwarder->Data().TotalOfWins();
  replaysUsed = giftBoxDataForwarder->Data().ReplaysUsed;
}

bool GiftBoxOfferScreenController::DetermineRecommendation() const {
  return replaysUsed >= 0 && replaysUsed < static_cast<int>(thresholdsPerRound.size()) &&
         totalOfWins >= thresholdsPerRound[static_cast<size_t>(replaysUsed)];
}

void GiftBoxOfferScreenController::DisplayRecommendation(bool showOfferText) {
  const bool accept = DetermineRecommendation();
  if (!showOfferText) return accept ? PlayOfferToAccept() : PlayOfferToTryAgain();
  accept ? PlayAcceptToOffer() : PlayTryAgainToOffer();
  UpdateGiftBoxParams();
}

void GiftBoxOfferScreenController::PlayRecommendation(const Ref<Clip>& clip) {
  shuffleSlammed ? ResetAnimation(clip, -1) : PlayAnimation(clip);
}

void GiftBoxOfferScreenController::PlayAnimation(const Ref<Clip>& clip, const Event<>& callback) {
  if (recommendationAnimationPlayer && clip) recommendationAnimationPlayer->Play(clip->name, callback);
}

void GiftBoxOfferScreenController::ResetAnimation(const Ref<Clip>& clip, float time) {
  if (recommendationAnimationPlayer && clip) recommendationAnimationPlayer->Reset(clip->name, time);
}

Routine GiftBoxOfferScreenController::Nag() {
  co_await Seconds(nagWaitTime);
  nagPlaying = true;
  if (flashWinMeterWithNag) Cabinet().FlashWinMeter(true, nagInterval, 0);
  buttonController->FlashButtons(nagInterval);
  while (true) {
    co_await Seconds(nagInterval);
    if (const auto text = RecommendedText()) text->SetActive(!text->Active());
  }
}

void GiftBoxOfferScreenController::StopNag() {
  StopRoutines();
  if (const auto text = RecommendedText()) text->SetActive(true);
  if (flashWinMeterWithNag) Cabinet().FlashWinMeter(false, 1, 0);
  if (std::exchange(nagPlaying, false)) buttonController->StopFlash();
}

}  // namespace Games::Shared
