/*
 * Plays a bonus with two picks. After the first, the characters go through their enlargements one
 * at a time; the second reveals the ages and leads to the outro. PlayNextCharacterAnimation,
 * WaitForRollup and OnRollupCompleted form the loop, which ends when currentEnlargmentIndex
 * reaches totalEnlargements, and a slam enters it at OnRollupCompleted. The controller chooses who
 * is next, while each character keeps its own step, value, clips and meter. AssignPickValues has
 * to hand out the values before a rollup or a reveal can show anything.
 */
#include "BQTReductionsPickController.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::BramboQuist {

using namespace DataForwarderUtility;

static const Registered<BQTReductionsPickController> registeredBQTReductionsPickController;

// Somebody famous

// The number that it counts may stand in the very text that tells the multiplier.
void BQTReductionsCharacter::LetCount(bool counts) const {
  if (rollupMeter) rollupMeter->SwitchOn(counts);
}

void BQTReductionsCharacter::SetPickData(const Counted<BasicPickValue>& value, bool isSelected, int highestMultiplier) {
  pickValue = value;
  selected = isSelected;
  Write(guessWhoMultiplierText, std::to_string(highestMultiplier) + "X");
}

Ref<Clip> BQTReductionsCharacter::GetCharacterRollupClip() const {
  const auto& own = animationsHolder.buttonSelectedRollupClips;
  const auto& others = animationsHolder.buttonUnselectedRollupClips;
  // The shorter list sets the limit, so one index suits both. With 3 and 4 clips last is 2: an
  // index of 5 gives clip 2, and the starting index of -1 gives clip 0.
  const int last = static_cast<int>(std::min(own.size(), others.size())) - 1;
  return At(selected ? own : others, std::max(std::min(animationIndex, last), 0));
}

float BQTReductionsCharacter::PlayRollupAnimation() {
  // Counting up comes first because the index starts at -1. With enlargements of 100, 250 and 400
  // the third call reaches index 2 and rolls to 400, after which HasRollupsLeft is false. Callers
  // ask HasRollupsLeft first, since Value() needs a pickValue.
  ++animationIndex;
  const float length = PlayFromStart(characterAnimation, GetCharacterRollupClip());
  if (rollupMeter) {
    rollupMeter->ChangeValue(At(Value().Enlargements, animationIndex));
    rollupMeter->RollupToChangedValue(length);
  }
  return length;
}

void BQTReductionsCharacter::SnapRollup() const {
  SnapCharacterRollupAnimations(false);
  if (!rollupMeter || !pickValue) return;
  rollupMeter->InterruptReset(false);
  rollupMeter->SetValue(At(Value().Enlargements, animationIndex));
}

void BQTReductionsCharacter::SnapCharacterRollupAnimations(bool forceClipPlayBeginning) const {
  ShowClip(characterAnimation, GetCharacterRollupClip(), forceClipPlayBeginning ? 0 : -1);
}

void BQTReductionsCharacter::PlayIdleAnimation(bool anyPicked) const {
  PlayFromStart(characterAnimation, !anyPicked ? animationsHolder.buttonIdleClip
                                    : selected ? animationsHolder.selectedGuessWhoFlipClip
                                               : animationsHolder.idleGuessWhoLoopClip);
}

// Where the guess was wrong, the others show that they would have been right.
float BQTReductionsCharacter::PlayAgeReveal(bool multiplierWon, bool snap) const {
  if (!pickValue) return 0;
  const bool isYounger = Value().Multiplier > 1;
  if (isYounger && selected) {
    // The meter goes off before the text is written, or it could put its number over the
    // multiplier.
    LetCount(false);
    Write(rollupTextArea, std::to_string(Value().Multiplier) + "X");
  }
  // After a wrong guess an unpicked character with a multiplier of 1 still gets the younger clip;
  // after a right one it gets the older clip. For the picked character its own multiplier alone
  // decides.
  const bool looksYounger = isYounger || (!selected && !multiplierWon);
  const auto& clips = looksYounger ? animationsHolder.youngerGuessWhoClips : animationsHolder.olderGuessWhoClips;
  const auto clip = At(clips, selected ? 1 : 0);
  if (!snap) return PlayFromStart(characterAnimation, clip);
  ShowClip(characterAnimation, clip);
  return 0;
}

void BQTReductionsCharacter::SnapToFinalResult(int picksMade, bool isFirstPick) {
  // This lies past the last clip on purpose: GetCharacterRollupClip brings it back to the last
  // one, so the finished state shows.
  animationIndex = static_cast<int>(animationsHolder.buttonSelectedRollupClips.size());
  if (!pickValue) return;
  // The meter is set before PlayAgeReveal, which may switch it off and write the multiplier
  // instead.
  if (rollupMeter) rollupMeter->SetValue(Value().Value);
  if (picksMade == 1) return SnapCharacterRollupAnimations(false);
  if (isFirstPick) {
    ShowClip(characterAnimation, animationsHolder.selectedGuessWhoFlipClip);
  } else if (selected) {
    PlayAgeReveal(Value().Multiplier > 1, true);
  }
}

// pickValue stays as it is, because OnActivePowerhitLoad calls this before the first pick, when
// the values are still to be played. The controller's Cleanup drops it.
void BQTReductionsCharacter::Cleanup() {
  Write(guessWhoMultiplierText, "1X");
  Write(rollupTextArea, "");
  LetCount(true);
  if (rollupMeter) rollupMeter->SetValue(0);
  animationIndex = -1;
  selected = false;
  ShowClip(characterAnimation, animationsHolder.buttonResetClip, 0);
}

// The story

void BQTReductionsPickController::Describe(Fields& fields) {
  BQTTop5PickController::Describe(fields);
  fields(NAMED(rollupSound, rollupTerm, GuessWhoVO, LadyOlderVO, LadyYoungerVO, ManOlderVO, ManYoungerVO, growSound,
               awwwSound, pressedSound, magicSound, popSound, waitBetweenRollups, finalCreditsText, creditsWonText,
               characterAnimationsHolder, characters, powerHitRNG, firstPickMade));
}

void BQTReductionsPickController::OnStarted() {
  // Each character gets its own copy of the holder, so a later change to characterAnimationsHolder
  // doesn't reach them.
  for (BQTReductionsCharacter& character : characters) character.animationsHolder = characterAnimationsHolder;
}

// Null answers an index out of range, including the -1 that currentSelectedCharacter starts with.
// The pointer goes into the vector, so it doesn't outlast a change in its size.
BQTReductionsCharacter* BQTReductionsPickController::Character(int pickIndex) {
  return pickIndex >= 0 && pickIndex < static_cast<int>(characters.size()) ? &characters[static_cast<size_t>(pickIndex)]
                                                                           : nullptr;
}

void BQTReductionsPickController::ParseBonusData(const INetworkData& node) {
  pickCount = 2;
  currentEnlargmentIndex = totalEnlargements = 0;
  highestMultiplier = 1;
  const INetworkData picks = Find(node, "Rounds\\0\\AvailablePicks", DataType::ObjectArray);
  for (const INetworkData& pick : picks ? picks.GetObjectArrayData() : std::vector<INetworkData>()) {
    const int multiplier = static_cast<int>(LongAt(pick, "Multiplier"));
    const INetworkData steps = Find(pick, "Enlargements", DataType::IntArray);
    const std::vector<std::int64_t> enlargements = steps ? steps.GetLongArrayData() : std::vector<std::int64_t>();
    highestMultiplier = std::max(highestMultiplier, multiplier);
    totalEnlargements += static_cast<int>(enlargements.size());
    // An empty availablePicks marks the first entry, which AssignPickValues deals to the first
    // pick; its last enlargement is the amount won. The list therefore has to be empty before
    // parsing begins.
    if (availablePicks.empty() && !enlargements.empty()) Write(creditsWonText, CoinsWon(enlargements.back()));
    availablePicks.push_back(MakeCounted<BQTReductionsPickValue>(enlargements, multiplier));
  }
  // The text promises at least 2X: multipliers of 1, 1 and 1 show "2X", while 1, 3 and 1 show
  // "3X".
  if (highestMultiplier == 1) highestMultiplier = 2;
  Write(finalCreditsText, Format("{0:n0}", bonusTotalValue));
}

void BQTReductionsPickController::AssignPickValues() {
  assignedPicks.clear();
  size_t next = 0;
  // Values go to the picked buttons in order of picking, then to the others in button order. For
  // values A, B, C and a first pick of button 1, button 1 gets A, button 0 gets B and button 2
  // gets C; if button 2 is picked next, it takes B and button 0 gets C. Characters receive theirs
  // at once, as unpicked ones roll up too, but assignedPicks holds an unpicked value just after
  // the final pick.
  const auto assign = [&](int pickIndex, bool isSelected) {
    if (next >= availablePicks.size()) return;
    const auto value = availablePicks[next++];
    if (auto* const character = Character(pickIndex)) character->SetPickData(value, isSelected, highestMultiplier);
    if (isSelected || FinalPickSelected()) assignedPicks[pickIndex] = value;
  };
  for (const int picked : pickedIndices) assign(picked, true);
  for (const Ref<IPickButton>& button : pickButtons->PickButtons()) {
    if (button && !IsPicked(button->PickIndex())) assign(button->PickIndex(), false);
  }
}

void BQTReductionsPickController::EnterIdle() {
  BQTTop5PickController::EnterIdle();
  for (const BQTReductionsCharacter& character : characters) character.PlayIdleAnimation(!pickedIndices.empty());
  if (pickedIndices.empty()) return;
  BeginSound(magicSound);
  Sound(popSound);
  // The handle is kept so that OnPickSelected can stop the voice that is still to come if the
  // player is quicker.
  guessWho = StartRoutine(GuessWho());
}

Routine BQTReductionsPickController::GuessWho() {
  co_await Seconds(2.2f);
  BeginSound(GuessWhoVO);
  EndSound(growSound);
}

void BQTReductionsPickController::OnPickSelected(IPickButton& button) {
  BQTTop5PickController::OnPickSelected(button);
  guessWho.Stop();
  EndSound(GuessWhoVO);
  Sound(pressedSound);
  if (pickedIndices.size() == 1) {
    Tell(firstPickMade, true);
    // The index is still -1 here, so each character goes to the beginning of its first rollup
    // clip.
    for (const BQTReductionsCharacter& character : characters) character.SnapCharacterRollupAnimations(true);
    return PlayNextCharacterAnimation(button.PickIndex());
  }
  const auto* const value = ValueOf<BQTReductionsPickValue>(button.PickIndex());
  const bool isYounger = value && value->Multiplier > 1;
  float longest = 0;
  for (int i = 0; i < static_cast<int>(characters.size()); ++i) {
    // The first pick takes no part in the guess and is passed over. The wait lasts as long as the
    // longest of the other clips.
    if (i != pickedIndices.front()) longest = std::max(longest, Character(i)->PlayAgeReveal(isYounger, false));
  }
  RegisterSlamButton({this, &BQTReductionsPickController::OnRollupCompleted});
  StartRoutine(WaitForAges(longest));
  TellAge(button.PickIndex(), isYounger);
}

// One of them is a man.
void BQTReductionsPickController::TellAge(int pickIndex, bool isYounger) const {
  const bool isMan = pickIndex == 1;
  BeginSound(isYounger ? (isMan ? ManYoungerVO : LadyYoungerVO) : (isMan ? ManOlderVO : LadyOlderVO));
  if (!isYounger) BeginSound(awwwSound);
}

Routine BQTReductionsPickController::WaitForAges(float seconds) {
  co_await Seconds(seconds);
  OnRollupCompleted();
}

void BQTReductionsPickController::PlayNextCharacterAnimation(int pickedIndex) {
  if (pickedIndex < 0) {
    std::vector<int> candidates;
    // Characters with no steps left drop out of the draw. The step number goes into the choice
    // along with their count, so the list has to be built in the same order each time.
    for (int i = 0; i < static_cast<int>(std::min(characters.size(), availablePicks.size())); ++i) {
      if (Character(i)->HasRollupsLeft()) candidates.push_back(i);
    }
    const int count = static_cast<int>(candidates.size());
    pickedIndex = At(candidates, powerHitRNG ? powerHitRNG->GetRandomValue(0, count, currentEnlargmentIndex) : 0);
  }
  currentSelectedCharacter = pickedIndex;
  // The count rises even if the character has nothing to play, and the wait below is then 0, so
  // the loop still comes to its end. Steps of 3, 2 and 2 make 7 rounds: one for the pick and six
  // drawn.
  ++currentEnlargmentIndex;
  RegisterSlamButton({this, &BQTReductionsPickController::OnRollupCompleted});
  Sound(growSound);
  auto* const character = Character(pickedIndex);
  StartRoutine(WaitForRollup(character && character->HasRollupsLeft() ? character->PlayRollupAnimation() : 0));
}

Routine BQTReductionsPickController::WaitForRollup(float rollupTime) {
  BeginSound(rollupSound);
  co_await Seconds(rollupTime);
  EndSound(rollupSound);
  Sound(rollupTerm);
  co_await Seconds(waitBetweenRollups);
  OnRollupCompleted();
}

void BQTReductionsPickController::StopSounds() const {
  // rollupTerm isn't in the list, so the sound that closes a rollup isn't cut off here.
  for (const auto& sound : {rollupSound, GuessWhoVO, LadyOlderVO, LadyYoungerVO, ManOlderVO, ManYoungerVO, growSound,
                            awwwSound, pressedSound, magicSound, popSound}) {
    EndSound(sound);
  }
}

// Timer and slam both end a step here, and stopping the routines first keeps the timer from ending
// it twice. A slam skips one rollup, not the whole series, because the next one registers the
// button anew.
void BQTReductionsPickController::OnRollupCompleted() {
  StopRoutines();
  StopSounds();
  UnregisterSlamButton();
  const auto* const character = Character(currentSelectedCharacter);
  // After the second pick this is left out, or the rollup clip would replace the age reveal.
  if (pickedIndices.size() == 1 && character) character->SnapRollup();
  if (currentEnlargmentIndex < totalEnlargements) return PlayNextCharacterAnimation(-1);
  FinalPickSelected() ? PlayOutro() : EnterIdle();
}

// The player comes back

void BQTReductionsPickController::OnActivePowerhitLoad() {
  BQTTop5PickController::OnActivePowerhitLoad();
  const int picks = static_cast<int>(pickedIndices.size());
  if (picks > 0) {
    Tell(firstPickMade, true);
    // The enlargements count as done, so a returning player doesn't see them again, and
    // OnRollupCompleted goes straight on after the next pick.
    currentEnlargmentIndex = totalEnlargements;
    const auto* const first = ValueOf<BQTReductionsPickValue>(pickedIndices.front());
    if (first) Write(creditsWonText, CoinsWon(first->Value));
  }
  for (int i = 0; i < static_cast<int>(characters.size()); ++i) {
    picks > 0 ? Character(i)->SnapToFinalResult(picks, i == pickedIndices.front()) : Character(i)->Cleanup();
  }
}

void BQTReductionsPickController::Cleanup() {
  BQTTop5PickController::Cleanup();
  Tell(firstPickMade, false);
  for (BQTReductionsCharacter& character : characters) {
    character.Cleanup();
    // Without its value a character reports no rollups left, and PlayAgeReveal does nothing until
    // new values are assigned.
    character.pickValue = nullptr;
  }
}

}  // namespace Games::BramboQuist
