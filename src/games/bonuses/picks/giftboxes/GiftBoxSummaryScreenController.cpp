/*
 * Plays the summary after an offer is accepted, then hands control back through the callback given
 * to StartSummaryDisplay. The accept clip runs first, then the win counts up while a wait of
 * summaryUpTime begins. Either the end of that wait or a press of FastForward leads to
 * SummaryComplete. summaryScreenSlammed is shared by these paths and keeps the late ones from
 * acting after a press.
 */
#include "GiftBoxSummaryScreenController.h"

#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

static const Registered<GiftBoxSummaryScreenController> registeredGiftBoxSummaryScreenController;

using ButtonType = GiftBoxButtonController::ButtonType;
using MediaName = ButtonSkinsComponent::MediaName;

void GiftBoxSummaryScreenController::Describe(Fields& fields) {
  GiftBoxScreenBase::Describe(fields);
  fields(NAMED(boxAwardText, lineBetText, currentOfferValue, summaryMusic, summaryDisplayedSound,
               summaryScreenParentObject, maxBetDimSprite, tryAgainDimSprite, summaryScreenAnimationPlayer,
               offersFadeOut, offerAccepted, totalWinFlash, summaryUpTime));
}

void GiftBoxSummaryScreenController::OnEnabled() {
  summaryDisplayedSound.Load();
  summaryMusic.Load();
  UpdateSummaryInfo();
}

void GiftBoxSummaryScreenController::OnDisabled() {
  Show(false);  // or it would cover the next bonus
  summaryDisplayedSound.Unload();
  if (summaryScreenParentObject) summaryScreenParentObject->SetActive(false);
  // When the wait ends without a press, the handler is still registered, and it is removed here.
  buttonController->Unregister(ButtonType::FastForward, {this, &GiftBoxSummaryScreenController::SlamSummaryScreen});
}

void GiftBoxSummaryScreenController::UpdateSummaryInfo() {
  const GiftBoxData& data = giftBoxDataForwarder->Data();
  // Pairs each label with its number, so that a game may leave out any of the three labels.
  const std::pair<Ref<Label>, std::int64_t> texts[] = {
      {boxAwardText, data.TotalOfWins()}, {lineBetText, data.BetMultiplier}, {currentOfferValue, data.CurrentOffer}};
  for (const auto& [text, number] : texts) {
    if (text) text->text = FormatNumber(number, "n0");
  }
}

void GiftBoxSummaryScreenController::StartSummaryDisplay(const Event<>& summaryCompleteCallback) {
  Cabinet().SetUseMultiplierInWinMeter(false);
  Integration::ICasinoManager::Instance()->EnableCoinMeterRollup(true);  // the offers were no coins yet
  // OnEnabled has already asked for the music. If it has arrived, the handler is called directly,
  // as no further load would report it.
  if (summaryMusic.IsLoaded()) {
    OnSummaryMusicLoaded(summaryMusic.ClipIndex(), true);
  } else {
    summaryMusic.Load({this, &GiftBoxSummaryScreenController::OnSummaryMusicLoaded});
  }
  // The callback and the cleared flag must be in place before ShowFinalSummary. Without a clip
  // that calls OfferAcceptedFadedIn at once, and a flag left from an earlier bonus would make it
  // return and leave the summary standing.
  summaryCompleteAction = summaryCompleteCallback;
  summaryScreenSlammed = false;
  for (const ButtonType button : {ButtonType::TakeOffer, ButtonType::TryAgain, ButtonType::FastForward}) {
    buttonController->Enable(button, false);
  }
  UpdateSummaryInfo();
  ShowFinalSummary();
}

void GiftBoxSummaryScreenController::OnSummaryMusicLoaded(int, bool) { StartRoutine(FadeMusic(1, 0, 1)); }

Routine GiftBoxSummaryScreenController::FadeMusic(float duration, float startVolume, float endVolume) {
  // This is no coroutine itself, so the music starts during the call, before the first step of the
  // fade.
  summaryMusic.Play();
  return summaryMusic.Fade(duration, startVolume, endVolume);
}

void GiftBoxSummaryScreenController::ShowFinalSummary() {
  const Event<> shown = {this, &GiftBoxSummaryScreenController::OfferAcceptedFadedIn};
  // A missing player or a clip of length 0 would never report its end, so the next step is then
  // called directly below.
  const bool hasClip = summaryScreenAnimationPlayer && summaryScreenAnimationPlayer->ClipDuration(offerAccepted) > 0;
  if (hasClip) summaryScreenAnimationPlayer->Play(offerAccepted, shown);
  buttonController->SetSkin(ButtonType::TryAgain, MediaName::Disabled, maxBetDimSprite);
  summaryDisplayedSound.Play();
  if (!hasClip) shown();
}

void GiftBoxSummaryScreenController::OfferAcceptedFadedIn() {
  if (summaryScreenSlammed) return;  // it also comes when a clip of the player is cut short
  // FastForward opens only now, so a press cannot come before the win starts to count.
  buttonController->Enable(ButtonType::FastForward, true);
  buttonController->Register(ButtonType::FastForward, {this, &GiftBoxSummaryScreenController::SlamSummaryScreen});
  SetWinMeter(true, giftBoxDataForwarder->Data().CurrentOffer);
  StartRoutine(WaitToFlash());
}

Routine GiftBoxSummaryScreenController::WaitToFlash() {
  co_await Seconds(summaryUpTime);
  // A press has already completed the summary while this was waiting.
  if (!summaryScreenSlammed) SummaryComplete();
}

void GiftBoxSummaryScreenController::SlamSummaryScreen() {
  buttonController->Enable(ButtonType::FastForward, false);
  buttonController->Unregister(ButtonType::FastForward, {this, &GiftBoxSummaryScreenController::SlamSummaryScreen});
  // Puts the same amount on the meter again, this time without counting: an offer of 500 caught at
  // 120 jumps to 500.
  SetWinMeter(false, giftBoxDataForwarder->Data().CurrentOffer);
  Cabinet().StopWinRollupAnimation();
  // Set before the player is stopped, since stopping can call OfferAcceptedFadedIn, which would
  // start the count and the wait afresh.
  summaryScreenSlammed = true;
  if (summaryScreenAnimationPlayer) summaryScreenAnimationPlayer->Stop(totalWinFlash);
  SummaryComplete();
}

void GiftBoxSummaryScreenController::SummaryComplete() {
  // The skin is put back before the callback, because the callback releases the buttons.
  buttonController->SetSkin(ButtonType::TryAgain, MediaName::Disabled, tryAgainDimSprite);
  summaryCompleteAction.Take()();
}

}  // namespace Games::Shared
