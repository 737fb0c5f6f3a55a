/*
 * Runs the show of a bonus in which several strips are picked. A coloured mark moves onto each
 * strip chosen, as long as there are marks left; then the picks are revealed one after another in
 * the order they were made, and other displays are dimmed in turn. The rollup meters get their
 * numbers from the value display and are run by the reveal steps. These steps load their sounds in
 * Perform; Rest stops and unloads them and brings the meters to their end state, however far the
 * show has come. Smaller parts switch the page a cheat asks for and dress the reels from a symbol
 * window.
 */
#include "DailyFunnies.h"

#include "games/core/TellEach.h"
#include "games/core/media/GameLayerAudio.h"

namespace Games::PttGrolle_6R {

static const Registered<PettiGrolleSimultaneousPickBonusPresentation>
    registeredPettiGrolleSimultaneousPickBonusPresentation;
static const Registered<PettiGrolleDFPickValueDisplay> registeredPettiGrolleDFPickValueDisplay;
static const Registered<DailyFunniesPicksReveal> registeredDailyFunniesPicksReveal{"DailyFunniesPicksReveal"};
static const Registered<DailyFunniesDimReveal> registeredDailyFunniesDimReveal;
static const Registered<DailyFunniesCheatedPresentation> registeredDailyFunniesCheatedPresentation;
static const Registered<PettiGrolleDelayedSetPickSymbols> registeredPettiGrolleDelayedSetPickSymbols;
static const Registered<SnapReplaceFLPOverlays> registeredSnapReplaceFLPOverlays;

// Picks

void PettiGrolleSimultaneousPickBonusPresentation::Describe(Fields& fields) {
  SimultaneousPickBonusPresentation::Describe(fields);
  fields(NAMED(summaryRollupMeter, pickColorParentObject, pickColorObjects, pickValueParents));
}

void PettiGrolleSimultaneousPickBonusPresentation::OnStarted() {
  // Taken before any mark has moved, since OnOutroCompleted puts each one back by the same index.
  for (const Ref<SceneObject>& mark : pickColorObjects) defaultColorPositions.push_back(mark->localPosition);
}

// Hands out the marks in the order of picking, so the third pick gets pickColorObjects[2],
// whichever strip it is. An index without a place uses up no mark, and once all are given out
// further picks go without.
void PettiGrolleSimultaneousPickBonusPresentation::Mark(int pickIndex) {
  const bool hasPlace = pickIndex >= 0 && pickIndex < static_cast<int>(pickValueParents.size());
  if (!hasPlace || pickColorIndex >= pickColorObjects.size()) return;
  SceneObject& mark = *pickColorObjects[pickColorIndex++];
  mark.SetParent(*pickValueParents[static_cast<size_t>(pickIndex)]);
  // The position counts from the new parent, so zero puts the mark right on the strip's place.
  mark.localPosition = {0, 0, 0};
}

void PettiGrolleSimultaneousPickBonusPresentation::OnPickSelected(IPickButton& button) {
  SimultaneousPickBonusPresentation::OnPickSelected(button);
  // Asked after the base has had the button, so a press that leaves it unpicked takes no mark.
  if (button.Picked()) Mark(button.PickIndex());
}

void PettiGrolleSimultaneousPickBonusPresentation::StartSummary() {
  if (summaryRollupMeter) {
    // Back to 0 first, or the count could start from the total of the bonus before.
    summaryRollupMeter->SetValue(0);
    summaryRollupMeter->ChangeValue(totalBonusWin);
  }
  SimultaneousPickBonusPresentation::StartSummary();
}

void PettiGrolleSimultaneousPickBonusPresentation::OnOutroCompleted(IDelayElement& delay) {
  SimultaneousPickBonusPresentation::OnOutroCompleted(delay);
  for (size_t i = 0; i < defaultColorPositions.size(); ++i) {
    pickColorObjects[i]->SetParent(*pickColorParentObject);
    pickColorObjects[i]->localPosition = defaultColorPositions[i];
  }
  // Without this the next bonus would find the marks used up.
  pickColorIndex = 0;
}

void PettiGrolleSimultaneousPickBonusPresentation::LoadOnPowerHit() {
  // Going through the picks in their stored order gives each strip the same mark as before the
  // interruption.
  for (const int index : pickedIndices) Mark(index);
  SimultaneousPickBonusPresentation::LoadOnPowerHit();
}

// What they are worth

void PettiGrolleDFPickValueDisplay::Describe(Fields& fields) {
  LongWithMultiplierPickValueDisplay::Describe(fields);
  fields(NAMED(rollupMeters));
}

// More than a getter: it also feeds the meter of that strip. A multiplier of 3 becomes "3X" if the
// strip has a meter; credits, and strips without one, get the text of the base.
std::string PettiGrolleDFPickValueDisplay::GetTextForPick(int pickIndex, const LongPickMultiplierValue& value) const {
  if (pickIndex >= 0 && pickIndex < static_cast<int>(rollupMeters.size())) {
    rollupMeters[static_cast<size_t>(pickIndex)]->SetData(value.IsMultiplier, value.PickValue);
    if (value.IsMultiplier) return Format("{0}X", value.PickValue);
  }
  return LongWithMultiplierPickValueDisplay::GetTextForPick(pickIndex, value);
}

// Strips on which nothing else is written have a meter all the same.
void PettiGrolleDFPickValueDisplay::UpdateTextAreas(const Picks& pickData) {
  // The text is dropped here; the call is made for the meter it fills.
  for (const auto& [index, value] : pickData) GetTextForPick(index, value);
  LongWithMultiplierPickValueDisplay::UpdateTextAreas(pickData);
}

void DailyFunniesPicksReveal::Describe(Fields& fields) {
  fields(NAMED(waitForRollupTerm, rollupAudio, rollupTerminator, creditRevealAudio, multiplierRevealAudio,
               buttonRevealFlows, pickRollups));
}

// Leads from the order of revealing to the strip: with picks 4 and 0, the first reveal uses
// pickRollups[4]. No pick or no meter gives null, which ends PlayPicks but is merely skipped in
// Rest.
Ref<PettiGrolleRollupMeter> DailyFunniesPicksReveal::CurrentRollup() const {
  const int index = currentRevealIndex < pickedIndices.size() ? pickedIndices[currentRevealIndex] : -1;
  return index >= 0 && index < static_cast<int>(pickRollups.size()) ? pickRollups[static_cast<size_t>(index)] : nullptr;
}

void DailyFunniesPicksReveal::SoundLoaded(AudioHolder& sound) {
  --soundsToLoad;
  // A reveal sound that wasn't ready when its turn came is made up for as soon as it has loaded.
  if (awaitedRevealAudio.Get() == &sound) PlayRevealAudio();
}

// Callers make sure that a sound is awaited. It is cleared as it is played, so a later load can't
// start it again.
void DailyFunniesPicksReveal::PlayRevealAudio() { std::exchange(awaitedRevealAudio, nullptr)->Play(); }

void DailyFunniesPicksReveal::Perform() {
  if (!Running()) return Finish();
  soundsToLoad = 0;
  for (const auto& sound : {rollupAudio, rollupTerminator, creditRevealAudio, multiplierRevealAudio}) {
    if (!sound) continue;
    ++soundsToLoad;
    // The routine starts without waiting for these; PlayPicks deals with sounds that are still on
    // their way.
    sound->Load(true, {this, &DailyFunniesPicksReveal::SoundLoaded});
  }
  currentRevealIndex = 0;
  StartRoutine(PlayPicks());
}

Routine DailyFunniesPicksReveal::PlayPicks() {
  for (; currentRevealIndex < buttonRevealFlows.size(); ++currentRevealIndex) {
    const auto rollup = CurrentRollup();
    // There may be fewer picks than flows, and then the show ends here.
    if (!rollup) break;
    for (const auto& sound : {creditRevealAudio, multiplierRevealAudio}) {
      if (sound) sound->StopAll(true);
    }
    awaitedRevealAudio = rollup->isMultiplier ? multiplierRevealAudio : creditRevealAudio;
    if (awaitedRevealAudio && awaitedRevealAudio->IsClipLoaded()) PlayRevealAudio();
    // Raised before the call: if the flow finished at once, raising it afterwards would leave the
    // loop waiting for good.
    isWaiting = true;
    buttonRevealFlows[currentRevealIndex]->PerformDelayAction({this, &DailyFunniesPicksReveal::StepOver});
    while (isWaiting) co_await NextFrame();
    awaitedRevealAudio = {};  // it would come too late

    while (IsLoading(rollupAudio)) co_await NextFrame();
    // Unless waitForRollupTerm is set, the closing sound of the pick before may still be ringing.
    if (currentRevealIndex > 0 && rollupTerminator) rollupTerminator->StopAll(true);
    const bool isCredit = !rollup->isMultiplier;
    // Multipliers have neither the rolling sound nor the closing one.
    if (isCredit && rollupAudio) rollupAudio->Play();
    rollup->SetPickOrder(static_cast<int>(currentRevealIndex));
    isWaiting = true;
    rollup->PerformDelayAction({this, &DailyFunniesPicksReveal::StepOver});
    while (isWaiting) co_await NextFrame();

    if (rollupAudio) rollupAudio->StopAll(true);
    if (!isCredit || !rollupTerminator) continue;
    while (IsLoading(rollupTerminator)) co_await NextFrame();
    rollupTerminator->Play();
    const bool isLast = currentRevealIndex + 1 >= buttonRevealFlows.size();
    // With three flows, three credit picks and waitForRollupTerm off, only the third waits for its
    // closing sound to end; the others go straight on.
    if ((isLast || waitForRollupTerm) && rollupTerminator->clip) co_await Seconds(rollupTerminator->clip->Length());
  }
  Finish();
}

// However far it has come, all of them show what they are worth.
void DailyFunniesPicksReveal::Rest() {
  // The routine and the awaited sound go first, so that neither can play anything once the sounds
  // are unloaded.
  StopRoutines();
  awaitedRevealAudio = {};
  for (const auto& sound : {rollupAudio, rollupTerminator, creditRevealAudio, multiplierRevealAudio}) {
    if (!sound) continue;
    sound->Stop(false);
    sound->Unload();
  }
  TellEach(buttonRevealFlows, "InterruptReset", [](IDelayElement& flow) { flow.InterruptReset(false); });
  // The member itself is the counter, because CurrentRollup reads it. The order is set again for
  // each meter, since the routine may not have got that far.
  for (currentRevealIndex = 0; currentRevealIndex < pickedIndices.size(); ++currentRevealIndex) {
    const auto rollup = CurrentRollup();
    if (!rollup) continue;
    rollup->SetPickOrder(static_cast<int>(currentRevealIndex));
    rollup->InterruptReset(false);
  }
}

// The others

void DailyFunniesDimReveal::Perform() {
  if (!Running()) return Finish();
  isPlaying = true;
  // Without a clip the callback is called directly, so the dimming runs silently.
  if (!revealAudio) return AudioLoaded(-1, false);
  revealAudioID = GameLayerAudio::Grouping().LoadAudioClip(revealAudio, {this, &DailyFunniesDimReveal::AudioLoaded});
}

void DailyFunniesDimReveal::AudioLoaded(int, bool) {
  // The clip may arrive after Rest has ended the show, and then nothing must start.
  if (isPlaying) StartRoutine(Reveal());
}

Routine DailyFunniesDimReveal::Reveal() {
  for (const Ref<PettiGrolleRollupMeter>& display : std::vector(pickDisplays)) {
    // A display whose ShowDim returns false costs neither a sound nor a pause.
    if (!display || !display->ShowDim()) continue;
    if (revealAudioID >= 0) {
      // Cuts off the sound of the display before, so that they don't pile up when the clip is
      // longer than the pause.
      GameLayerAudio::Grouping().StopAllPlayback(revealAudioID);
      GameLayerAudio::Grouping().PlayClip(revealAudioID);
    }
    co_await Seconds(timeBetweenReveal);
  }
  // Part of the last sound has passed in the pause above: a clip of 1 second with pauses of 0.25
  // needs 0.75 more. A shorter clip adds nothing.
  if (revealAudio) co_await Seconds(std::max(0.f, revealAudio->Length() - timeBetweenReveal));
  Finish();
}

void DailyFunniesDimReveal::Rest() {
  StopRoutines();
  isPlaying = false;
  // The ID is given up as it is read, so a second Rest doesn't unload the clip twice.
  if (const int sound = std::exchange(revealAudioID, -1); sound >= 0) {
    GameLayerAudio::Grouping().StopAllPlayback(sound);
    GameLayerAudio::Grouping().UnloadAudioClip(sound);
  }
  // Also reaches the displays the routine had not come to.
  TellEach(pickDisplays, "ShowDim", [](PettiGrolleRollupMeter& display) { display.ShowDim(); });
}

void DailyFunniesDimReveal::Cleanup() {
  TellEach(pickDisplays, "Cleanup", [](PettiGrolleRollupMeter& display) { display.Cleanup(); });
}

// The page

void DailyFunniesCheatedPresentation::OnStarted() {
  if (cheatForwarder) {
    cheatForwarder->CheatNameReceived.Add(this, &DailyFunniesCheatedPresentation::OnCheatNameReceived);
  }
}

// The highest first: 12 is not 1.
void DailyFunniesCheatedPresentation::OnCheatNameReceived(const std::string& cheatName) {
  displayToCheat = {};
  // "Comic12" contains "Comic1" as well, so with twelve pages the search must meet 12 first and
  // stop there. A name that fits no page leaves no choice.
  for (size_t number = availableDisplays.size(); number > 0 && !displayToCheat; --number) {
    if (cheatName.find("Comic" + std::to_string(number)) == std::string::npos) continue;
    displayToCheat = availableDisplays[number - 1];
  }
}

void DailyFunniesCheatedPresentation::Rest() {
  // A choice serves once. Without one the pages stay as they are.
  const auto chosen = std::exchange(displayToCheat, nullptr);
  if (!chosen) return;
  for (const Ref<SceneObject>& display : availableDisplays) {
    if (display) display->SetActive(display == chosen);
  }
}

// The reels

void PettiGrolleDelayedSetPickSymbols::Describe(Fields& fields) {
  fields(NAMED(symbolWindowForwarder, symbolSprites, spriteRenderers, litColor, dimColor, b2SymbolAnimation));
}

void PettiGrolleDelayedSetPickSymbols::OnStarted() {
  if (!symbolWindowForwarder) return;
  symbolWindowForwarder->SymbolWindowChanged.Add(this, &PettiGrolleDelayedSetPickSymbols::OnSymbolWindowChanged);
}

void PettiGrolleDelayedSetPickSymbols::ShowSymbol(const std::string& name, SpriteRenderer& picture) const {
  // An unknown symbol keeps the picture that was there, but its colour is set all the same.
  const auto found = std::ranges::find(symbolSprites, name, &SymbolSprite::symbol);
  if (found != symbolSprites.end()) picture.sprite = found->sprite;
  const bool isLit = name == "B2";
  picture.color = isLit ? litColor : dimColor;
  const auto player = picture.Get<SpriteSequencePlayer>();
  if (isLit && player && b2SymbolAnimation) player->Play(b2SymbolAnimation);
}

void PettiGrolleDelayedSetPickSymbols::Perform() {
  for (size_t column = 0; column < symbolWindow.size(); ++column) {
    const size_t rows = symbolWindow[column].size();
    for (size_t row = 0; row < rows; ++row) {
      // The renderers are listed column by column: with three rows, column 2 and row 1 give cell
      // 7. This holds only if all columns have the same height.
      const size_t cell = column * rows + row;
      if (cell < spriteRenderers.size() && spriteRenderers[cell]) {
        ShowSymbol(symbolWindow[column][row], *spriteRenderers[cell]);
      }
    }
  }
  StartRoutine(WaitSymbolAnimation());
}

Routine PettiGrolleDelayedSetPickSymbols::WaitSymbolAnimation() {
  // Waits the length of the animation whether or not a B2 has come up; without an animation the
  // step ends at once.
  if (b2SymbolAnimation) co_await Seconds(b2SymbolAnimation->Duration());
  Finish();
}

void SnapReplaceFLPOverlays::Perform() {
  // Borrows the handler for a resumed game with nothing to hand over, and finishes without waiting
  // for the overlays.
  if (overlayController) overlayController->OnPowerHitGameLoaded("", nullptr, nullptr);
  Finish();
}

}  // namespace Games::PttGrolle_6R
