/*
 * Puts up the screens around free games: the intro, the news of more games and the summary. They
 * take their numbers from a FreeGamesParametersForwarder by subscribing to DataReceived, and start
 * when PerformDelayAction brings a callback to be told of the end. The intro runs through intro,
 * idle and outro; a tap, the spin button or a timer leads out of the idle stage. The Vesk7 and
 * multi-initiation screens add to one stage and leave the rest to their base.
 */
#include "FreeGamesScreens.h"

#include "games/core/WriteInto.h"
#include "games/core/steps/FlowUtility.h"

namespace Games::Shared::FreeGames {

static const Registered<PressToStartController> registeredPressToStartController;
static const Registered<IntroScreenController> registeredIntroScreenController;
static const Registered<Vesk7IntroScreenController> registeredVesk7IntroScreenController;
static const Registered<RetriggerScreenController> registeredRetriggerScreenController;
static const Registered<SummaryScreenController> registeredSummaryScreenController;
static const Registered<MultiInitiationSummaryScreenController> registeredMultiInitiationSummaryScreenController;
static const Registered<Vesk7SummaryScreenController> registeredVesk7SummaryScreenController;

static void Write(const std::vector<Ref<Label>>& texts, std::int64_t number) { WriteInto(texts, FormatNumber(number)); }

// The start

void PressToStartController::Describe(Fields& fields) {
  fields("inputCameras, dashButtonController", taps.inputCameras, dashButtonController);
}

// The handler is taken off before it may be put on, so enabling twice does not make one press
// count twice. Taps need no handler, since Update asks for them while lookForInput is set.
void PressToStartController::Enable(bool enableInput) {
  lookForInput = enableInput;
  if (!dashButtonController) return;
  dashButtonController->ButtonPressedEvent.Remove(this, &PressToStartController::InputFound);
  if (enableInput) dashButtonController->ButtonPressedEvent.Add(this, &PressToStartController::InputFound);
}

void PressToStartController::RequestSpinButton(bool requestControl) {
  if (!dashButtonController) return;
  requestControl ? dashButtonController->TakeControl(true) : dashButtonController->ReleaseControl();
}

void PressToStartController::Update() {
  if (lookForInput && taps.WasTapped()) InputFound();
}

void IntroScreenController::Describe(Fields& fields) {
  fields(NAMED(objectsToDisable, introMono, idleMono, outroMono, initiatedGamesText, multipleinitiatedGamesText,
               pressToStartController, freeGamesParametersForwarder));
}

void IntroScreenController::OnStarted() {
  if (!freeGamesParametersForwarder) return;
  freeGamesData = freeGamesParametersForwarder->CurrentData();  // the reply may have been there before this screen
  freeGamesParametersForwarder->DataReceived.Add(this, &IntroScreenController::FreeGamesParametersRecieved);
}

void IntroScreenController::PerformDelayAction(const DelayCallback& delayFinished) {
  waiting.Add(delayFinished);
  // Set before the intro starts, because IntroFinished and OutroFinished ignore whatever ends
  // while this is false.
  isPlaying = true;
  PlayIntro();
}

void IntroScreenController::PlayIntro() {
  // The button is taken only where an idle stage will let the player start the games.
  // InterruptReset gives it back under the same conditions, so the two must change together.
  if (idleMono && pressToStartController) pressToStartController->RequestSpinButton(true);
  for (const Ref<SceneObject>& object : objectsToDisable) {
    if (object) object->SetActive(false);
  }
  TellGames();
  introMono->PerformDelayAction({this, &IntroScreenController::IntroFinished});
}

void IntroScreenController::TellGames() {
  Write({initiatedGamesText}, freeGamesData.FreeGamesAwarded);
  Write(multipleinitiatedGamesText, freeGamesData.FreeGamesAwarded);
}

void IntroScreenController::WaitForInput() {
  // Without an idle stage the player is not asked, and neither input nor timer is set up.
  if (!idleMono) return PlayOutro();
  // The empty callback is enough, as the idle stage does not move the screen on by itself. The
  // input or the timer does that.
  idleMono->PerformDelayAction({});
  if (pressToStartController) {
    pressToStartController->InputReceived.AddUnique(this, &IntroScreenController::PressToStartController_InputReceived);
    pressToStartController->Enable(true);
  }
  constexpr float patience = 30;  // seconds
  StartRoutine(AutoStartFreeGames(patience));
}

Routine IntroScreenController::AutoStartFreeGames(float delay) {
  co_await Seconds(delay);
  StopWaiting();
  PlayOutro();
}

void IntroScreenController::PressToStartController_InputReceived() {
  StopWaiting();
  idleMono->InterruptReset(false);
  PlayOutro();
}

// Ends both ways of waiting, whichever came first. Without it, a tap after 10 seconds would be
// followed by a second outro at 30.
void IntroScreenController::StopWaiting() {
  StopRoutines();
  if (!pressToStartController) return;
  pressToStartController->InputReceived.Remove(this, &IntroScreenController::PressToStartController_InputReceived);
  pressToStartController->Enable(false);
}

void IntroScreenController::PlayOutro() {
  if (!outroMono) return OutroComplete();
  outroMono->PerformDelayAction({this, &IntroScreenController::OutroFinished});
}

// Serves the normal end as well, as OutroComplete calls it with true. isPlaying is cleared before
// the callback is dealt with, so that a listener who starts the screen again from there does not
// lose the flag afterwards.
void IntroScreenController::InterruptReset(bool callDelayFinished) {
  isPlaying = false;
  if (idleMono) {
    StopWaiting();
    if (pressToStartController) pressToStartController->RequestSpinButton(false);
  }
  FlowUtility::ProcessDelayFinishedEvent(*this, waiting, callDelayFinished);
}

void Vesk7IntroScreenController::Describe(Fields& fields) {
  IntroScreenController::Describe(fields);
  fields(NAMED(freeGamesAwarded));
}

void Vesk7IntroScreenController::FreeGamesLabel::Show(const std::vector<FreeGamesLabel>& labels,
                                                      std::int64_t freeGames) {
  // With entries for 0, 5 and 10, ten games turn on the picture for 10. Seven games have no
  // picture, so the entry for 0 is turned on and reads 7; without such an entry nothing is shown.
  const bool hasPicture = std::ranges::count(labels, freeGames, &FreeGamesLabel::numberOfFreeGames) > 0;
  for (const auto& [number, label] : labels) {
    if (!label) continue;
    label->SetActive(number == (hasPicture ? freeGames : 0));
    if (const auto text = label->Get<Label>(); text && number == 0) text->text = FormatNumber(freeGames);
  }
}

void Vesk7IntroScreenController::PlayIntro() {
  // The pictures stand in for this label. The base still writes into it, but it stays hidden. They
  // are chosen before the base starts the intro, which then begins with the right one.
  if (initiatedGamesText) initiatedGamesText->Owner().SetActive(false);
  FreeGamesLabel::Show(freeGamesAwarded, freeGamesData.FreeGamesAwarded);
  IntroScreenController::PlayIntro();
}

// More games

void RetriggerScreenController::Describe(Fields& fields) {
  fields(NAMED(standardRetriggerScreenMono, limitRetriggerScreenMono, numGamesRetriggeredText, maxFreeGamesText,
               freeGamesParametersForwarder));
}

// Unlike the intro, this does not ask for CurrentData. Until DataReceived comes, no screen is
// chosen and PerformDelayAction reports the end at once.
void RetriggerScreenController::OnCreated() {
  if (freeGamesParametersForwarder) {
    freeGamesParametersForwarder->DataReceived.Add(this, &RetriggerScreenController::FreeGamesParametersRecieved);
  }
}

void RetriggerScreenController::FreeGamesParametersRecieved(const IFreeGamesParameters& parameters) {
  Write(numGamesRetriggeredText, parameters.AdditionalFreeGamesAwarded);
  Write(maxFreeGamesText, parameters.MaxFreeGames);
  // A maximum of 0 means no limit. With a maximum of 50, 50 awarded games choose the limit screen
  // and 45 the standard one.
  const bool atLimit = parameters.MaxFreeGames > 0 && parameters.FreeGamesAwarded >= parameters.MaxFreeGames;
  currentScreenDelay = limitRetriggerScreenMono && atLimit ? limitRetriggerScreenMono : standardRetriggerScreenMono;
}

void RetriggerScreenController::PerformDelayAction(const DelayCallback& delayFinished) {
  if (!currentScreenDelay) return ExecuteDelayFinished(delayFinished);
  (*currentScreenDelay)->PerformDelayAction(delayFinished);
}

void RetriggerScreenController::InterruptReset(bool callDelayFinished) {
  // The chosen screen was given the callback, so the interrupt goes there. Where none was chosen,
  // the callback has already been called.
  if (currentScreenDelay) (*currentScreenDelay)->InterruptReset(callDelayFinished);
}

// The end

void SummaryScreenController::Describe(Fields& fields) {
  SummaryScreenControllerBase::Describe(fields);
  fields(NAMED(freeGamesParametersForwarder));
}

void SummaryScreenController::OnStarted() {
  if (!freeGamesParametersForwarder) return;
  freeGamesData = freeGamesParametersForwarder->CurrentData();
  freeGamesParametersForwarder->DataReceived.Add(this, &SummaryScreenController::FreeGamesParametersRecieved);
}

void MultiInitiationSummaryScreenController::Describe(Fields& fields) {
  SummaryScreenController::Describe(fields);
  fields(NAMED(unmultipliedValue, initiatingWaysValue));
}

void MultiInitiationSummaryScreenController::ForwardData(const INetworkData& count) {
  // A missing count, or one that is not an integer, becomes 1, and PerformDelayAction then leaves
  // the extra labels as they are.
  initiations = count && count.DataType() == Integration::DataType::Int ? count.GetIntData() : 1;
}

void MultiInitiationSummaryScreenController::PerformDelayAction(const DelayCallback& delayFinished) {
  if (initiations > 1) {
    // A total of 3000 from 3 initiations is shown as 1000 and 3. The division is in whole numbers
    // and drops a remainder.
    if (unmultipliedValue) unmultipliedValue->text = Written(GetWinAmount() / initiations);
    Write({initiatingWaysValue}, initiations);
  }
  SummaryScreenController::PerformDelayAction(delayFinished);
}

void Vesk7SummaryScreenController::Describe(Fields& fields) {
  SummaryScreenController::Describe(fields);
  fields("totalWinTexts", multipleTotalWinTexts);
}

void Vesk7SummaryScreenController::PerformDelayAction(const DelayCallback& delayFinished) {
  StopRoutines();  // the end of the last one
  // Shown at 20.0 seconds, the screen cannot be interrupted before 21.0.
  canBeInterruptedFrom = Clock::Now() + 1;
  SummaryScreenController::PerformDelayAction(delayFinished);
}

// The end of what is shown comes this way, too.
void Vesk7SummaryScreenController::InterruptReset(bool callDelayFinished) {
  if (Running() && Clock::Now() < canBeInterruptedFrom) {
    StopRoutines();  // the last word counts
    // An interrupt at 20.4 is held back for 0.6 seconds. Another one meanwhile takes its place,
    // with its own callDelayFinished but the same end.
    StartRoutine(InterruptWhenAllowed(callDelayFinished));
  } else {
    SummaryScreenController::InterruptReset(callDelayFinished);
  }
}

Routine Vesk7SummaryScreenController::InterruptWhenAllowed(bool callDelayFinished) {
  co_await Seconds(canBeInterruptedFrom - Clock::Now());
  // Goes straight to the base, past the check of the clock, so that the held interrupt is not put
  // off again.
  SummaryScreenController::InterruptReset(callDelayFinished);
}

}  // namespace Games::Shared::FreeGames
