/*
 * Leads the player through a blackout card, from the opening of the popup to the full card.
 * ShowBlackoutBonusMessage is the hub: after the data is set, after a ball is dealt with and when
 * a finished card is shown, it reads the model and picks what to tell. Three flags carry the
 * notice about used-up plays from call to call: playTooManySpaces says that it is due,
 * pauseFastPlay holds the game while it lasts, and resumeBonusSequence turns the next press into
 * its answer. The end of the notice's animation comes back as an event and lets the game go on.
 */
#include "BlackoutBonusPopup.h"

#include "foundation/formats/CoinUtils.h"

// The card in the dark, and what it can win.
namespace Vorq::Casino {

using Foundation::IVisualComponent;
using enum Foundation::ISpinButton::SpinButtonSkin;

static const Registered<BlackoutBonusMessages> registeredBlackoutBonusMessages;
static const Registered<BlackoutBonusPopup> registeredBlackoutBonusPopup;

// Messages

static constexpr const char* messageStates[] = {"Message_BonusPrizeWinner", "Message_CompleteThePattern",
                                                "Message_PlayUntilYouWin", "Message_ProgressiveWinner",
                                                "Message_CompleteThePattern_TooManySpaces"};

void BlackoutBonusMessages::Describe(Fields& fields) {
  fields("MessageAnimator, PlayCountRedText, PlayCountWhiteText, PlayCountYellowText", messageAnimator,
         playCountRedText, playCountWhiteText, playCountYellowText);
  // Both methods raise TooManySpaces, AnimationComplete with true and PlayButtonReady with false.
  fields("AnimationComplete", &BlackoutBonusMessages::AnimationComplete);
  fields("PlayButtonReady", &BlackoutBonusMessages::PlayButtonReady);
}

void BlackoutBonusMessages::ShowMessage(BlackoutBonusMessage message) {
  // Out of the scene the message is not remembered, so it has to be asked for again. One that is
  // already up does not start over.
  if (!Owner().ActiveInScene() || currentMessage == message) return;
  currentMessage = message;
  // The enum value is the index into messageStates, so both must keep the same order.
  // TooManySpaces, the last, plays "Message_CompleteThePattern_TooManySpaces_Show".
  messageAnimator->Play(std::string(messageStates[static_cast<size_t>(message)]) + "_Show");
}

void BlackoutBonusMessages::HideMessage() {
  if (!currentMessage) return;
  // Emptying currentMessage makes a second call do nothing and lets the same message be shown
  // again later.
  const auto message = static_cast<size_t>(*std::exchange(currentMessage, {}));
  messageAnimator->Play(std::string(messageStates[message]) + "_Hide");
}

// The number changes while the message stays.
void BlackoutBonusMessages::ShowCompleteThePatternMessage(int plays, CompleteThePatternColor color) {
  using enum CompleteThePatternColor;
  // Each colour has a text of its own. All that exist get the number, and the one in the wanted
  // colour is active.
  for (const auto& [text, itsColor] :
       {std::pair{playCountWhiteText, White}, {playCountYellowText, Yellow}, {playCountRedText, Red}}) {
    if (!text) continue;
    text->SetText(std::to_string(plays) + " P");
    text->Owner().SetActive(color == itsColor);
  }
  ShowMessage(BlackoutBonusMessage::CompleteThePattern);
}

// The popup

void BlackoutBonusPopup::Describe(Fields& fields) {
  BingoPopup::Describe(fields);
  fields("BlackoutBonusMessages, IntroScreen, BlackoutWinnerResultsScreen, BonusWinnerResultsScreen",
         blackoutBonusMessages, introScreen, blackoutWinnerResultsScreen, bonusWinnerResultsScreen);
  fields("BonusPrizeCelebrationAnimation, PlaysRemainingCountBounds, JackpotValueBounds",
         bonusPrizeCelebrationAnimation, playsRemainingCountBounds, jackpotValueBounds);
  fields("ProgressiveJackpotContainer, BonusPrizeContainer, BonusPrizeText, ToastContainer",
         progressiveJackpotContainer, bonusPrizeContainer, bonusPrizeText, toastContainer);
  fields("ProgressiveJackpotText", progressiveJackpotText);
}

void BlackoutBonusPopup::SetData(const Ref<IBingoModel>& bingoModel) {
  // The base class comes first, since the lines below already use the model.
  BingoPopup::SetData(bingoModel);
  model->BlackoutJackpotWon.AddUnique(this, &BlackoutBonusPopup::BlackoutJackpotWonHandler);
  ShowBlackoutBonusMessage();
}

void BlackoutBonusPopup::Show(bool autoHide) {
  BingoPopup::Show(autoHide);
  // An unfinished card starts with the intro. What follows restores the picture of a card that was
  // full before the popup opened.
  if (!model->IsCompleted()) return ShowIntroScreen();
  bingoDash->DisableDash();
  blackoutBonusBallCount = model->BingoBallCount();
  bingoDash->SetBingoBallCount(blackoutBonusBallCount, false, false);
  // The prize starts without the share of the balls that are left. CelebrateFullCard does not
  // write it, so this number survives the call below.
  WritePrize(PrizeWithout(blackoutBonusBallCount));
  ShowBlackoutBonusMessage();
  Switch(cardOutlineAnimation, true);
}

void BlackoutBonusPopup::ComponentShown() {
  BingoPopup::ComponentShown();
  // If the intro is still up, IntroHiddenHandler starts the sequence instead. A running sequence
  // must not be started twice.
  const bool isReady = introScreen->VisualState() == Foundation::ComponentState::Hidden && !poweringUp;
  if (isReady && !model->ExpiryTime() && !model->IsCompleted()) StartPoweringUp();
}

// The card has begun, and nothing else happens.
bool BlackoutBonusPopup::IsWaitingForPlay() const {
  return model->ExpiryTime() && !model->IsCompleted() && !poweringUp;
}

void BlackoutBonusPopup::UpdateView() {
  if (!model || !Owner().ActiveInScene()) return;
  // Once the model has moved on, the popup keeps its last picture and merely learns that it may
  // close.
  if (model->CurrentState() != BingoState::BlackoutBonusGame) {
    allowExit = true;
    return;
  }
  BingoPopup::UpdateView();
  // A count of 0 shows the bonus prize, while no count at all leaves both containers as they are.
  if (const auto plays = model->BlackoutSpinsLeftForJackpot()) {
    Switch(progressiveJackpotContainer, *plays > 0);
    Switch(bonusPrizeContainer, *plays == 0);
  }
  // On a full card this would overwrite the reduced prize that Show has written.
  if (!model->IsCompleted()) WritePrize(model->BlackoutJackpot());
  if (IsWaitingForPlay()) bingoDash->EnableDash();
}

void BlackoutBonusPopup::BingoCardAnimatorOnComponentShownEvent(IVisualComponent&) { UpdateView(); }

// The prize

void BlackoutBonusPopup::WritePrize(std::int64_t coins) {
  if (bonusPrizeText) bonusPrizeText->SetText(Integration::CoinUtils::ConvertNumberToCoinString(coins));
}

std::int64_t BlackoutBonusPopup::PrizeWithout(int balls) const {
  // With a jackpot of 1000, 3 balls and a bonus of 50 for each, this gives 850.
  return model->BlackoutJackpot() - balls * model->BlackoutJackpotExtraBallBonus();
}

void BlackoutBonusPopup::ShowDisplay(bool isJackpot) {
  // The server may tell of the jackpot only with the card.
  if (isJackpot && progressiveJackpotText && progressiveJackpotText->text == jackpotOfCard) {
    jackpotOfCard = Integration::CoinUtils::ConvertNumberToCoinString(model->BlackoutJackpot());
    progressiveJackpotText->text = jackpotOfCard;
  }
  Switch(progressiveJackpotContainer, isJackpot);
  Switch(bonusPrizeContainer, !isJackpot);
}

void BlackoutBonusPopup::ShowBlackoutBonusMessage() {
  if (pauseFastPlay) return;  // only the end of that message lets the game go on
  const auto plays = model->BlackoutSpinsLeftForJackpot();
  // A full card is tested first, because a count of plays may still be there. That count is what
  // tells the jackpot from the bonus prize.
  if (model->IsCompleted()) return CelebrateFullCard(plays.has_value());
  if (plays) return ShowPlaysLeft(*plays);
  // This must come before the usual message, or the player would never hear that the plays are
  // used up.
  if (HasToTellOfUsedPlays()) return TellOfUsedPlays();
  blackoutBonusMessages->ShowMessage(BlackoutBonusMessage::PlayUntilYouWin);
  WritePrize(model->BlackoutJackpot());
  ShowDisplay(false);
}

void BlackoutBonusPopup::ShowPlaysLeft(int plays) {
  static constexpr int many = 31, few = 4;
  using enum CompleteThePatternColor;
  if (plays > 0) {
    // From 31 plays on the number is yellow, from 30 to 5 white, and from 4 to 1 red. At 0 the
    // message is left alone, but the jackpot stays on display.
    blackoutBonusMessages->ShowCompleteThePatternMessage(plays, plays >= many ? Yellow : plays > few ? White : Red);
  }
  ShowDisplay(true);
  // The jackpot was within reach, so its loss will have to be told once the model gives no count
  // any more.
  playTooManySpaces = true;
}

void BlackoutBonusPopup::CelebrateFullCard(bool isJackpot) {
  blackoutBonusMessages->ShowMessage(isJackpot ? BlackoutBonusMessage::ProgressiveWinner
                                               : BlackoutBonusMessage::BonusPrizeWinner);
  if (model->IsFastPlay() || bingoDash->AutoPlayActive()) bingoDash->SetPlayButtonSkin(Spin, false);
  ShowDisplay(isJackpot);
  Switch(cardCompleteCelebrationAnimation, true);
  bingoDash->DisableDash();
}

// The plays for the jackpot are used up

bool BlackoutBonusPopup::HasToTellOfUsedPlays() const {
  // The model must give no count at all. A count of 0 is not enough.
  return playTooManySpaces && !model->BlackoutSpinsLeftForJackpot() && !model->IsCompleted();
}

void BlackoutBonusPopup::TellOfUsedPlays() {
  // From here on ShowBlackoutBonusMessage returns at once, so no other message replaces this one.
  // Clearing the second flag keeps the notice from coming twice.
  pauseFastPlay = true;
  playTooManySpaces = false;
  bingoDash->SetPlayButtonSkin(Spin, false);
  bingoDash->DisableDash();
  HighlightRemainingSquares();
  blackoutBonusMessages->ShowMessage(BlackoutBonusMessage::TooManySpaces);
}

void BlackoutBonusPopup::BlackoutBonusMessagesOnTooManySpaces(bool complete) {
  // The animation has reached the point where it can be answered: the dash opens, and the next
  // press counts as the answer.
  if (!complete) {
    resumeBonusSequence = true;
    return bingoDash->EnableDash();
  }
  // An end that belongs to no pause, or comes a second time, is ignored.
  if (!std::exchange(pauseFastPlay, false)) return;
  // This has to be cleared before the game goes on, or BingoDashOnPlay below would take its own
  // call for the answer and draw nothing.
  resumeBonusSequence = false;
  Switch(bonusPrizeCelebrationAnimation, true);
  WritePrize(model->BlackoutJackpot());
  ShowDisplay(false);
  RefreshHighlights();
  if (model->IsFastPlay()) return BingoDashOnPlay();
  LetPlay();
}

// The press draws no ball.
bool BlackoutBonusPopup::HasAnsweredMessage() {
  // The exchange uses up the answer, so the press after it draws again. pauseFastPlay stays set
  // until the animation reports its end.
  if (!std::exchange(resumeBonusSequence, false)) return false;
  bingoDash->SetPlayButtonSkin(Spin, false);
  bingoDash->DisableDash();
  blackoutBonusMessages->HideMessage();
  return true;
}

void BlackoutBonusPopup::BingoDashOnPlay() {
  if (!HasAnsweredMessage()) BingoPopup::BingoDashOnPlay();
}

// A ball

void BlackoutBonusPopup::SetRedeemedBingoBall(int bingoBallCount, const BingoBallData& ball,
                                              const std::optional<BingoSquareData>& stampedSquare) {
  BingoPopup::SetRedeemedBingoBall(bingoBallCount, ball, stampedSquare);
  blackoutBonusBallCount = bingoBallCount;
}

void BlackoutBonusPopup::BingoHopperOnEnableInteraction() {
  // With a square still to be stamped, the message waits for DauberOnCompleteEvent.
  if (!queuedSquareToStamp) ShowBlackoutBonusMessage();
  // The flag is read after the message, because that call may just have set it.
  if (!pauseFastPlay) BingoPopup::BingoHopperOnEnableInteraction();
}

// Where the player has to be told something first, the next ball waits.
void BlackoutBonusPopup::DauberOnCompleteEvent(TrackEntry& entry) {
  // This has to be asked before ShowBlackoutBonusMessage, which clears the flag when it tells the
  // player.
  if (HasToTellOfUsedPlays()) {
    RefreshHighlights();
  } else {
    BingoPopup::DauberOnCompleteEvent(entry);
  }
  ShowBlackoutBonusMessage();
  if (model->IsCompleted()) Switch(cardOutlineAnimation, true);
}

// The rest is drawn by itself.
void BlackoutBonusPopup::BingoCardExpired() {
  // While the jackpot is within reach, or its loss is still to be told, the card does not play on
  // by itself.
  if (model->CurrentState() != BingoState::BlackoutBonusGame || playTooManySpaces || pauseFastPlay) return;
  bingoDash->SetPlayButtonSkin(AutoSpin, true);
  BingoDashOnPlay();
}

void BlackoutBonusPopup::OnApplicationFocus(bool focused) {
  BingoPopup::OnApplicationFocus(focused);
  const bool goesOnByItself = model && model->IsExpired() && !playTooManySpaces &&
                              model->CurrentState() == BingoState::BlackoutBonusGame && model->BingoBallCount() > 0;
  // An expired card with balls left is drawn without the player, so the dash is closed again after
  // the base class has handled the return.
  if (focused && goesOnByItself) bingoDash->DisableDash();
}

}  // namespace Vorq::Casino
