/*
 * Runs the gift-box bonus as a chain of events. ShowScene takes the buttons and starts a round;
 * the end of the scramble opens the offer screen, which either restarts the cycle or leads to the
 * summary. OnSummaryComplete gives the buttons back and reports the play elements finished; a spin
 * without box data is routed to it through GoOnWithoutAnswer. The steps of a round remove their
 * own listeners before the next step starts. The transition controller refreshes a label and the
 * boxes as their data arrives.
 */
#include "GiftBoxSceneController.h"

#include "base/commands/play/Machines.h"
#include "games/core/flow/GoOnWithoutAnswer.h"
#include "integration/cabinet/GamePanel.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

using namespace Integration::CabinetInterface;
using ButtonType = GiftBoxButtonController::ButtonType;

static const Registered<GiftBoxSceneController> registeredGiftBoxSceneController;
static const Registered<GiftBoxTransitionController> registeredGiftBoxTransitionController;

// ShowScene takes control of these and OnSummaryComplete releases them, both by walking this list,
// so a button added here is taken and given back alike.
static constexpr ButtonType giftBoxButtons[] = {ButtonType::TakeOffer, ButtonType::TryAgain, ButtonType::FastForward};

static void ShowPanel(GamePanelDisplayMode mode) {
  ICabinetManager::Instance()->GamePanelManager()->ChangeDisplayMode(mode, DisplayModeChangeBehavior::Animate);
}

void GiftBoxSceneController::Describe(Fields& fields) {
  SceneControllerBase::Describe(fields);
  // The names are written out because the clip lies inside bonusMusic but is described as
  // bonusMusicClip. Names and values have to stay in the same order.
  fields("bonusMusicClip, giftBoxController, offerScreenController, summaryScreenController, buttonController",
         bonusMusic.clip, giftBoxController, offerScreenController, summaryScreenController, buttonController);
}

void GiftBoxSceneController::ShowScene() {
  SceneControllerBase::ShowScene();
  ICabinetManager::Instance()->ClearWinMeter();
  ShowPanel(
      GamePanelDisplayMode(int(GamePanelDisplayMode::InvisibleLeftHud) | int(GamePanelDisplayMode::InvisibleRightHud)));
  StartBonusMusic();
  for (const ButtonType button : giftBoxButtons) {
    if (buttonController) buttonController->TakeControl(button, false);
  }
  RestartGiftBoxCycle();
}

void GiftBoxSceneController::HideScene() {
  SceneControllerBase::HideScene();
  StopBonusMusic();
  ICabinetManager::Instance()->SetRollupEnabled(true);  // who skips the end of the bonus turns it off
  ShowPanel(GamePanelDisplayMode::Default);
}

// The rounds

void GiftBoxSceneController::HearOfferScreen(bool listen) {
  // Removing first, even when about to listen, keeps one registration for each event: calling this
  // twice with true does not make a choice count twice.
  offerScreenController->GiftBoxOfferScreenCompleteEvent.Remove(this, &GiftBoxSceneController::OnOfferScreenComplete);
  offerScreenController->RestartGiftBoxCycleEvent.Remove(this, &GiftBoxSceneController::RestartGiftBoxCycle);
  if (!listen) return;
  offerScreenController->GiftBoxOfferScreenCompleteEvent.Add(this, &GiftBoxSceneController::OnOfferScreenComplete);
  offerScreenController->RestartGiftBoxCycleEvent.Add(this, &GiftBoxSceneController::RestartGiftBoxCycle);
}

void GiftBoxSceneController::RestartGiftBoxCycle() {
  HearOfferScreen(false);
  // AddUnique, because the scene can be shown again while an earlier scramble still has its
  // handler attached; a second one would open the offer screen twice.
  giftBoxController->GiftBoxScrambleComplete.AddUnique(this, &GiftBoxSceneController::OnStartOfferScreen);
  giftBoxController->Owner().SetActive(true);
  giftBoxController->StartScramble();
  offerScreenController->ScrambleStarted();
}

void GiftBoxSceneController::OnStartOfferScreen(bool slammed) {
  // Heard once per round; the next RestartGiftBoxCycle attaches it again.
  giftBoxController->GiftBoxScrambleComplete.Remove(this, &GiftBoxSceneController::OnStartOfferScreen);
  HearOfferScreen(true);
  offerScreenController->StartOfferScreen(slammed);
}

void GiftBoxSceneController::OnOfferScreenComplete() {
  HearOfferScreen(false);
  // Shown before it is started: enabling the screen loads the sound that StartSummaryDisplay goes
  // on to play.
  summaryScreenController->Show(true);
  summaryScreenController->StartSummaryDisplay({this, &GiftBoxSceneController::OnSummaryComplete});
  StopBonusMusic();
}

void GiftBoxSceneController::AllDataForwarded(const std::string& command) {
  SceneControllerBase::AllDataForwarded(command);
  const auto& boxes = offerScreenController->giftBoxDataForwarder;
  // Goes on only for a spin whose reply brought no box data. No offer can follow then, so the
  // bonus is ended by the same handler as after a summary.
  if (!Integration::IsSpin(command) || boxes->DataReceived()) return;
  // WIN has shown offers, and counts coins now.
  const auto cabinet = ICabinetManager::Instance();
  cabinet->SetUseMultiplierInWinMeter(false);
  cabinet->SetRollupEnabled(true);
  StartRoutine(GoOnWithoutAnswer(*boxes, {this, &GiftBoxSceneController::OnSummaryComplete}));
}

void GiftBoxSceneController::OnSummaryComplete() {
  for (const ButtonType button : giftBoxButtons) {
    if (buttonController) buttonController->Release(button);
  }
  InvokeAllPlayElementsFinished();
}

// The music

void GiftBoxSceneController::StartBonusMusic() {
  // Unloaded music starts from the load callback instead. Music that already plays is left alone,
  // so showing the scene again does not start it over.
  if (!bonusMusic.IsLoaded()) return bonusMusic.Load({this, &GiftBoxSceneController::OnBonusMusicLoaded});
  if (!bonusMusic.IsPlaying()) PlayBonusMusic();
}

void GiftBoxSceneController::PlayBonusMusic() { bonusMusic.Play(Foundation::AudioPlaybackParameters{.loop = true}); }

void GiftBoxSceneController::StopBonusMusic() {
  if (!bonusMusic.IsPlaying()) return;
  // A fade is a routine and takes frames, so it is used only while the owner is active in the
  // scene; otherwise the music stops at once. The cast to void gives both branches the same type.
  Owner().ActiveInScene() ? void(StartRoutine(FadeMusic(2, 1, 0))) : bonusMusic.StopAll();
}

Routine GiftBoxSceneController::FadeMusic(float duration, float startVolume, float endVolume) {
  return bonusMusic.Fade(duration, startVolume, endVolume);
}

// The way there and back

void GiftBoxTransitionController::Describe(Fields& fields) {
  TransitionController::Describe(fields);
  fields(NAMED(textArea, giftBoxBonusDataForwarder, giftBoxController));
}

void GiftBoxTransitionController::OnStarted() {
  TransitionController::OnStarted();
  // Without a forwarder neither event is heard, which is why ShowCurrentOffer can read its data
  // without a check of its own.
  if (!giftBoxBonusDataForwarder) return;
  giftBoxBonusDataForwarder->GiftBoxParametersReceivedEvent.Add(this, &GiftBoxTransitionController::ShowCurrentOffer);
  giftBoxBonusDataForwarder->MachineInfoReceivedEvent.Add(this, &GiftBoxTransitionController::UpdateGiftBoxes);
}

void GiftBoxTransitionController::ShowCurrentOffer() {
  if (textArea) textArea->text = std::to_string(giftBoxBonusDataForwarder->Data().CurrentOffer);
}

void GiftBoxTransitionController::UpdateGiftBoxes() {
  if (giftBoxController) giftBoxController->UpdateGiftBoxValues();
}

}  // namespace Games::Shared
