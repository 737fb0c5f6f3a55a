/*
 * Shows the coins of a toolbox bonus and runs each toolbox's looks and sounds. A reply becomes a
 * map from toolbox to coins, which the text controller writes on the labels. A step moves one
 * button into a state: Perform starts whatever has a length and waits for it, and Rest leaves the
 * button as it should stay. The looks share one sequence player and one flashing routine, so the
 * flashing is stopped before another look takes over. What a button draws and plays depends on the
 * reel it lands on.
 */
#include "HandyMan.h"

namespace Games::BartoLindle {

static const Registered<HandyManDataForwarder> registeredHandyManDataForwarder;
static const Registered<HandyManBonusTextController> registeredHandyManBonusTextController;
static const Registered<HandyManButtonPresentation> registeredHandyManButtonPresentation;
static const Registered<DelayedHandyManPickButtonPresentation> registeredDelayedHandyManPickButtonPresentation;
static const Registered<HandyManFeatureController> registeredHandyManFeatureController;

// What he has

void HandyManDataForwarder::ForwardData(const INetworkData& networkData) {
  // SaveAmount only writes entries, so without this a toolbox that the new reply leaves out would
  // keep its old coins. The event comes last, when the map is filled.
  pickAmountData.pickValues.clear();
  AvailablePicksForwarder::ForwardData(networkData);
  HandyManDataReceived(pickAmountData);
}

void HandyManBonusTextController::AllDataForwarded(const std::string&) {
  if (!dataForwarder) return;
  for (const auto& [pick, coins] : dataForwarder->PickAmountData().pickValues) {
    for (const auto* areas : {&textAreas, &dimTextAreas}) {
      // The two lists may differ in length, so a pick is tested against each one alone. With five
      // textAreas and three dimTextAreas, pick 4 is written only in the first.
      if (pick < 0 || pick >= std::ssize(*areas)) continue;
      if (const Ref<Label>& area = (*areas)[static_cast<size_t>(pick)]) area->text = ShortCoins(coins);
    }
  }
  if (!totalAmountText) return;
  const auto& data = dataForwarder->Data();  // a server may tell nothing before the first toolbox
  totalAmountText->SetText(ShortCoins(data ? data->TotalBonusWin : 0));
}

// A toolbox

void HandyManButtonPresentation::Describe(Fields& fields) {
  fields(NAMED(symbolRenderer, dimSymbolRenderer, sequencePlayer, winBox, idleFlashTime));
}

void HandyManButtonPresentation::SetSprite(const Ref<SpriteRenderer>& renderer, const Ref<Sprite>& sprite) {
  // The sequence ends even if there is no sprite to set; the renderer then keeps the picture it
  // had.
  if (sequencePlayer) sequencePlayer->Stop();
  if (!renderer || !sprite) return;
  EnableRenderer(renderer, true, true);
  renderer->sprite = sprite;
}

void HandyManButtonPresentation::EnableRenderer(const Ref<SpriteRenderer>& renderer, bool activate, bool enable) {
  if (!renderer) return;
  // Activity of the object and drawing by the renderer are two switches. SetDim needs both: the
  // object stays active while its picture is not drawn.
  renderer->Owner().SetActive(activate);
  renderer->SwitchOn(enable);
}

void HandyManButtonPresentation::EnableWinBox(bool enable) {
  if (winBox) winBox->SetActive(enable);
}

float HandyManButtonPresentation::PlaySequence(const Ref<SpriteSequence>& sequence) {
  // -1 also stands for a sequence that is running already. It is not started again, and a step
  // that asked for it does not wait.
  if (!sequencePlayer || (sequence && sequencePlayer->IsPlaying(sequence))) return -1;
  sequencePlayer->Stop();
  return sequencePlayer->Play(sequence) ? sequence->Duration() : -1;
}

void HandyManButtonPresentation::Initialize() {
  StopRoutines();
  if (PresentationComponents) SetSprite(symbolRenderer, PresentationComponents->defaultSprite);
  EnableRenderer(dimSymbolRenderer, false, false);
  EnableWinBox(false);
}

void HandyManButtonPresentation::SetDim() {
  StopRoutines();
  EnableWinBox(true);
  if (PresentationComponents) SetSprite(dimSymbolRenderer, PresentationComponents->defaultSprite);
  // Comes after the dim picture is on, and turns off only the drawing of the normal one.
  EnableRenderer(symbolRenderer, true, false);
}

void HandyManButtonPresentation::SetDisabled() {
  StopRoutines();
  if (PresentationComponents) PlaySequence(PresentationComponents->idleSequence);
  EnableWinBox(true);
}

void HandyManButtonPresentation::PlayIdle() {
  if (PresentationComponents) PlaySequence(PresentationComponents->idleSequence);
  // Ends an earlier Flash first, or two of them would switch the same win box against each other.
  StopRoutines();
  StartRoutine(Flash());
}

// Begins with the box on and changes it after each idleFlashTime. It has no end of its own; the
// StopRoutines of the next state ends it.
Routine HandyManButtonPresentation::Flash() {
  for (bool isOn = true;; isOn = !isOn) {
    EnableWinBox(isOn);
    co_await Seconds(idleFlashTime);
  }
}

float HandyManButtonPresentation::PlayPicked() {
  StopRoutines();
  EnableWinBox(true);
  return PresentationComponents ? PlaySequence(PresentationComponents->pickedSequence) : -1;
}

void HandyManButtonPresentation::PlayPostPick() {
  StopRoutines();
  EnableWinBox(true);
  if (PresentationComponents) PlaySequence(PresentationComponents->postPickSequence);
}

void HandyManButtonPresentation::SlamPickPresentation() {
  if (!sequencePlayer) return;
  sequencePlayer->Stop();
  const Ref<SpriteSequence> picked = PresentationComponents ? PresentationComponents->pickedSequence : nullptr;
  // Shows the last frame at once, so a pick that is cut short looks like one that has played out.
  // Of 12 frames that is number 11.
  if (picked) sequencePlayer->JumpToFrame(picked, picked->Count() - 1);
}

float HandyManButtonPresentation::PlayPickedAudio() {
  // The old clip has to be stopped and unloaded while audio still points at it.
  StopAudio();
  audio.clip = PresentationComponents ? PresentationComponents->selectionAudio : nullptr;
  if (!audio.clip) return -1;
  audio.LoadAndPlay();
  return audio.Duration();
}

void HandyManButtonPresentation::StopAudio() {
  if (!audio.clip) return;
  audio.StopAll();
  audio.Unload();
}

void DelayedHandyManPickButtonPresentation::Perform() {
  // Only Pick and Audio have a length. The other types get 0 and finish at once, as does a -1 from
  // the button; their effect comes from Rest. duration must be set before TimedStep::Perform,
  // because DelayForTime reads it.
  duration = delayType == DelayType::Pick    ? button->PlayPicked()
             : delayType == DelayType::Audio ? button->PlayPickedAudio()
                                             : 0;
  if (duration <= 0) return Finish();
  TimedStep::Perform();
}

Routine DelayedHandyManPickButtonPresentation::DelayForTime() { co_await Seconds(duration); }

void DelayedHandyManPickButtonPresentation::Rest() {
  TimedStep::Rest();
  switch (delayType) {
    case DelayType::Reset:
      return button->Initialize();
    case DelayType::Dim:
      return button->SetDim();
    case DelayType::Idle:
      return button->PlayIdle();
    case DelayType::Pick:
      return button->SlamPickPresentation();
    case DelayType::PostPick:
      return button->PlayPostPick();
    case DelayType::Audio:
      return button->StopAudio();
    case DelayType::Disable:
      return button->SetDisabled();
  }
}

// All of them

void HandyManFeatureController::Describe(Fields& fields) {
  BonusSymbolPickFeatureController::Describe(fields);
  fields(NAMED(buttonPresentationByReel, buttonPresentationContainers));
}

// It has its looks before it is seen.
void HandyManFeatureController::SetButtonPosition(int buttonIndex, SymbolLocation symbolLocation) {
  const auto button = static_cast<size_t>(buttonIndex), reel = static_cast<size_t>(symbolLocation.reel);
  // A negative index turns into a huge one in the cast, so this test refuses it too. A toolbox 2
  // on reel 4 gets the looks at index 4; the position is set even if no looks are found.
  if (button < buttonPresentationContainers.size() && reel < buttonPresentationByReel.size()) {
    buttonPresentationContainers[button]->PresentationComponents = buttonPresentationByReel[reel];
  }
  BonusSymbolPickFeatureController::SetButtonPosition(buttonIndex, symbolLocation);
}

}  // namespace Games::BartoLindle
