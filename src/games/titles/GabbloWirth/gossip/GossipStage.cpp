/*
 * Puts the neighbours in their places and plays what is seen of them: the flip, calls and answers,
 * outlines, the arrow back to the beginner and the message bubble. Nearly everything is addressed
 * by slot and looked up through At, where a slot outside the list, such as -1, gives an empty Ref.
 * Methods that return a time start something and come back at once, leaving the wait to the
 * caller. SetupCharacters has to seat the characters before the animations find anybody.
 */
#include "GossipStage.h"

#include "../ClipParts.h"
#include "../GabbloWirthUtilities.h"

namespace Games::GabbloWirth {

static const Registered<CharacterMessages> registeredCharacterMessages;
static const Registered<GossipBonusCharacter> registeredGossipBonusCharacter;
static const Registered<CharacterContainer> registeredCharacterContainer;
static const Registered<CharacterSlotsController> registeredCharacterSlotsController;
static const Registered<CharacterAnimationsController> registeredCharacterAnimationsController;
static const Registered<DimController> registeredDimController;
static const Registered<OutlinesController> registeredOutlinesController;
static const Registered<ArrowObjects> registeredArrowObjects;
static const Registered<ArrowDisplayController> registeredArrowDisplayController;
static const Registered<MessageBubbleController> registeredMessageBubbleController;

// The entry of a list that has one for each place in the ring.
template <class T>
static Ref<T> At(const std::vector<Ref<T>>& list, int slot) {
  return slot >= 0 && slot < static_cast<int>(list.size()) ? list[static_cast<size_t>(slot)] : Ref<T>();
}

// The neighbours

void GossipBonusCharacter::Describe(Fields& fields) {
  fields(NAMED(introDuration, answerDuration, callDuration, holdBeginningOfIntroDelay, introDelay,
               jumpToEndOfIntroDelay, answerDelay, callDelay, characterMessages));
  fields("onPlayCallMono", onPlayCall);
}

// Starts the animation and returns at once. The duration is a set value, not measured, so it has
// to match what introDelay plays; the same goes for the answer and the call.
float GossipBonusCharacter::PlayIntro() {
  introDelay->PerformDelayAction({});
  return introDuration;
}

float GossipBonusCharacter::PlayAnswer() {
  answerDelay->PerformDelayAction({});
  return answerDuration;
}

float GossipBonusCharacter::PlayCall() {
  callDelay->PerformDelayAction({});
  onPlayCall->PerformDelayAction({});
  return callDuration;
}

void GossipBonusCharacter::SlamCharacterPresentation() {
  // The intro isn't among these, so a flip under way is left to finish.
  for (const DelayObject& step : {onPlayCall, answerDelay, callDelay}) step->InterruptReset(false);
}

void CharacterContainer::SetCurrentCharacter(const Ref<GossipBonusCharacter>& character) {
  currentCharacter = character;
  if (!character || !characterMountPoint) return;
  character->Owner().SetParent(*characterMountPoint);
  // Local positions count from the parent, so this comes after the move and puts the character
  // right on the mount.
  character->Owner().localPosition = {};
}

Ref<GossipBonusCharacter> CharacterSlotsController::CharacterAt(int slot) const {
  const auto container = At(characterSlots, slot);
  return container ? container->CurrentCharacter() : Ref<GossipBonusCharacter>();
}

void CharacterSlotsController::SetupCharacters() {
  // All places are emptied before any is filled. Done one by one, clearing a later container could
  // send a character back to the pool that has just been seated in an earlier one.
  for (const auto& container : characterSlots) ClearCharacterContainer(*container);
  std::vector<int> currentCharacterIndices;
  for (const auto& container : characterSlots) {
    AssignNewCharacter(*container, currentCharacterIndices, false);
    if (const auto character = container->CurrentCharacter()) character->HoldIntroFirstFrame();
  }
}

void CharacterSlotsController::AssignNewCharacter(CharacterContainer& containerToAssign,
                                                  std::vector<int>& currentCharacterIndices, bool assignRandomly) {
  const int count = static_cast<int>(characters.size());
  if (static_cast<int>(currentCharacterIndices.size()) >= count) return;  // all of them have a place
  // In order, the next index follows the last one given: 0 for an empty list, then 1, then 2. That
  // fits only a list filled in order from the start.
  int index = currentCharacterIndices.empty() ? 0 : currentCharacterIndices.back() + 1;
  while (assignRandomly) {
    index = Random::Shared().Range(0, count);
    // Draws until the index is one not yet used. The return above makes sure that one is left, or
    // this would never end.
    assignRandomly = std::ranges::count(currentCharacterIndices, index) > 0;
  }
  currentCharacterIndices.push_back(index);
  containerToAssign.SetCurrentCharacter(At(characters, index));
}

void CharacterSlotsController::ClearCharacterContainer(CharacterContainer& container) {
  const Ref<GossipBonusCharacter> character = container.CurrentCharacter();
  container.SetCurrentCharacter({});
  if (!character || !characterPoolTransform) return;
  character->Owner().SetParent(*characterPoolTransform);
  character->Owner().localPosition = {};
}

float CharacterAnimationsController::FlipCharacters() {
  float longest = 0;
  for (int slot = 0; slot < characterSlotsController->NumCharacterSlots(); ++slot) {
    if (const auto character = characterSlotsController->CharacterAt(slot)) {
      // All flip at the same time, so the wait is the longest of them: 1.0, 1.5 and 1.2 seconds
      // take 1.5.
      longest = std::max(longest, character->PlayIntro());
    }
  }
  return longest;
}

void CharacterAnimationsController::FlipCharactersInstantly() {
  for (int slot = 0; slot < characterSlotsController->NumCharacterSlots(); ++slot) {
    if (const auto character = characterSlotsController->CharacterAt(slot)) character->HoldIntroLastFrame();
  }
}

float CharacterAnimationsController::PlayCallAnimation(int slot) {
  const auto character = characterSlotsController->CharacterAt(slot);
  return character ? character->PlayCall() : 0;
}

float CharacterAnimationsController::PlayAnswerAnimation(int slot) {
  const auto character = characterSlotsController->CharacterAt(slot);
  return character ? character->PlayAnswer() : 0;
}

float CharacterAnimationsController::GetAnswerDuration(int slot) const {
  const auto character = characterSlotsController->CharacterAt(slot);
  return character ? character->AnswerDuration() : 0;
}

void CharacterAnimationsController::SlamCharacterPresentation(int slot) {
  if (const auto character = characterSlotsController->CharacterAt(slot)) character->SlamCharacterPresentation();
}

// Light

void DimController::DimCharacters(bool dim) {
  for (const auto& dimmer : dimmers) Switch(dimmer, dim);
}

void DimController::SetDimState(int slot, bool dim) { Switch(At(dimmers, slot), dim); }

void OutlinesController::SetAllOutlinesColor(const Color& color) {
  for (int slot = 0; slot < static_cast<int>(colorOutlines.size()); ++slot) SetOutlineColor(slot, color);
}

void OutlinesController::SetOutlineColor(int characterIndex, const Color& color) {
  if (const auto outline = At(colorOutlines, characterIndex)) outline->color = color;
}

void OutlinesController::SetOutlineActive(int characterIndex, bool active) {
  Switch(At(colorOutlines, characterIndex), active);
}

void OutlinesController::SetAllOutlinesActive(bool active) {
  for (const auto& outline : colorOutlines) Switch(outline, active);
}

void OutlinesController::FlashOutlines(float singleFlashDisplayTime) {
  // A flash still running would go on beside the new one, and the two would switch the outlines
  // against each other.
  StopRoutines();
  StartRoutine(Flash(singleFlashDisplayTime));
}

Routine OutlinesController::Flash(float singleFlashDisplayTime) {
  // Has no end of its own and runs until StopRoutines. A time of 0.5 is half a second lit and half
  // a second dark, beginning lit.
  for (bool active = true;; active = !active) {
    SetAllOutlinesActive(active);
    co_await Seconds(singleFlashDisplayTime);
  }
}

void OutlinesController::StopFlash(bool activate) {
  StopRoutines();
  // The flash may have been stopped lit or dark, so the state is set outright.
  SetAllOutlinesActive(activate);
}

// The way back

void ArrowObjects::ShowPiece(bool isEnd) {
  Owner().SetActive(true);
  Switch(arrow, isEnd);
  Switch(dash, !isEnd);
}

void ArrowDisplayController::Describe(Fields& fields) {
  fields(NAMED(arrowObjects));
  fields("onArrowDisplayMono", onArrowDisplay);
}

float ArrowDisplayController::DisplayArrowObjects(int finalCharacterIndex, int selectedCharacterIndex) {
  const int slots = static_cast<int>(arrowObjects.size());
  const auto isThere = [&](int slot) { return slot >= 0 && slot < slots; };
  // With the same slot at both ends there is no way to go; this also keeps steps from being 0
  // below.
  if (finalCharacterIndex == selectedCharacterIndex || !isThere(finalCharacterIndex) ||
      !isThere(selectedCharacterIndex)) {
    return 0;
  }
  const int steps = selectedCharacterIndex - finalCharacterIndex;
  // Counts the places strictly between the two, going forward round the ring. From 3 to 1 of 5
  // slots, -2 becomes 3 and leaves 2 pieces, at 4 and 0. From a slot to the very next one there
  // are none, and it takes no time.
  const int count = (steps > 0 ? steps : steps + slots) - 1;
  StartRoutine(DisplayArrows(GossipBonusUtilities::GetNextCharacterIndex(finalCharacterIndex, slots), count));
  // The routine waits only between pieces; the time returned has one more wait, after the last
  // piece.
  return static_cast<float>(count) * ARROW_DISPLAY_DURATION;
}

Routine ArrowDisplayController::DisplayArrows(int firstSlot, int count) {
  int slot = firstSlot;
  for (int left = count; left > 0; --left) {
    const Ref<ArrowObjects> piece = At(arrowObjects, slot);
    if (piece && left == 1) piece->ShowArrow();
    if (piece && left > 1) piece->ShowDash();
    // A missing piece still takes its turn and its time, which keeps to the length that
    // DisplayArrowObjects has returned.
    onArrowDisplay->PerformDelayAction({});
    if (left > 1) co_await Seconds(ARROW_DISPLAY_DURATION);
    slot = GossipBonusUtilities::GetNextCharacterIndex(slot, static_cast<int>(arrowObjects.size()));
  }
}

void ArrowDisplayController::HideArrowObjects() {
  for (const auto& piece : arrowObjects) {
    if (piece) piece->HideArrowObjects();
  }
}

void ArrowDisplayController::InterruptAndHide() {
  // The routine has to stop first, or it would show its next piece after all were hidden.
  StopRoutines();
  HideArrowObjects();
}

// The bubble

void MessageBubbleController::OnCreated() { Write(multiplierTextObjects.fourthLine, "more!"); }

// Turns on the tail and one of two sets of texts, but turns nothing off: HideMessageBubble has to
// come between two bubbles. SetMessageText fills the other lines and must be given the same choice
// of multiplier, or it writes into the set that isn't shown.
void MessageBubbleController::ShowMessageBubble(int slot, GossipBonusAwardType awardType, std::int64_t awardValue) {
  const bool multiplier = awardType == GossipBonusAwardType::Multiplier;
  const MessageBubbleTextObjects& texts = TextsFor(multiplier);
  Switch(At(messageBubbleTails, slot), true);
  Write(texts.messageValue,
        multiplier ? Format("{0}X", awardValue) : GabbloWirthUtilities::GetCreditDisplayValue(awardValue));
  Switch(messageBubbleRoot, true);
  Switch(texts.messageBubbleRoot, true);
}

void MessageBubbleController::SetMessageText(const CharacterMessages& characterMessages, bool firstCall, bool lastCall,
                                             bool multiplier) {
  const auto& rumors = characterMessages.possibleRumors;
  // The first call wins over the last, so a single call gets the start message.
  MessageFormat message = firstCall ? characterMessages.startMessage : characterMessages.endMessage;
  if (!firstCall && !lastCall) {
    // Without rumors the lines are blank, and GetRumorIndex isn't asked to choose from none.
    message =
        rumors.empty() ? MessageFormat() : rumors[static_cast<size_t>(GetRumorIndex(static_cast<int>(rumors.size())))];
  }
  const MessageBubbleTextObjects& texts = TextsFor(multiplier);
  Write(texts.firstLine, message.firstLine);
  Write(texts.secondLine, message.secondLine);
}

int MessageBubbleController::GetRumorIndex(int numberOfIndices) {
  const int before = lastRumorIndex;
  // Draws again until the rumor differs from the one before. With only one to choose from that
  // might never happen, so a single draw stands.
  do {
    lastRumorIndex = Random::Shared().Range(0, numberOfIndices);
  } while (lastRumorIndex == before && numberOfIndices > 1);
  return lastRumorIndex;
}

void MessageBubbleController::HideMessageBubble() {
  Switch(messageBubbleRoot, false);
  Switch(creditTextObjects.messageBubbleRoot, false);
  Switch(multiplierTextObjects.messageBubbleRoot, false);
  for (const auto& tail : messageBubbleTails) Switch(tail, false);
}

}  // namespace Games::GabbloWirth
