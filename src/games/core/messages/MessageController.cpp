/*
 * Turns two message indices into clips to play. The setters only store an index; Perform, or
 * ForceDisplayCurrentMessages without playing, asks TakeChanges which indices differ from the
 * displayed ones. That call also marks them as displayed, so its result has to be used right away.
 * The first change brings the intro too, and Reset makes everything count as new again.
 */
#include "MessageController.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::Shared {

static const Registered<MessageController> registeredMessageController;

void MessageController::Describe(Fields& fields) {
  DelayedAnimations::Describe(fields);
  fields(NAMED(introMessage, cyclicalMessages, sequentialMessages));
}

void MessageController::OnCreated() {
  DelayedAnimations::OnCreated();
  AnimationExtensions::EnsureClip(introMessage.animation, introMessage.clip);
  for (const auto& each : cyclicalMessages) AnimationExtensions::EnsureClip(each.animation, each.clip);
  for (const auto& each : sequentialMessages) AnimationExtensions::EnsureClip(each.animation, each.clip);
}

void MessageController::OnStarted() {
  JumpToEndOfAnimations(true);
  EmptyAnimations();
}

std::int64_t MessageController::Round(std::int64_t index) const {
  const auto count = static_cast<std::int64_t>(cyclicalMessages.size());
  // Adding count lifts a negative remainder: of three, -1 becomes (-1 + 3) % 3 = 2, and 3 becomes
  // 0.
  return count == 0 ? index : (index % count + count) % count;
}

std::vector<MessageController::AnimationPairing> MessageController::TakeChanges() {
  std::vector<AnimationPairing> changes;
  if (!cyclicalMessages.empty() && cyclicalMessageIndex >= 0 && cyclicalMessageIndex != displayedCyclicalMessage) {
    // Both fields get the rounded value, so 4 among three messages is kept as 1.
    displayedCyclicalMessage = cyclicalMessageIndex = Round(cyclicalMessageIndex);
    changes.push_back(cyclicalMessages[cyclicalMessageIndex]);
  }
  const bool isThere =
      sequentialMessageIndex >= 0 && sequentialMessageIndex < static_cast<std::int64_t>(sequentialMessages.size());
  // Unlike the cyclical index this one doesn't wrap; past the end it brings no change.
  if (isThere && sequentialMessageIndex != displayedSequentialMessage) {
    displayedSequentialMessage = sequentialMessageIndex;
    changes.push_back(sequentialMessages[sequentialMessageIndex]);
  }
  return changes;
}

// At first the intro is played, over messages that are there already.
void MessageController::Perform() {
  const std::vector<AnimationPairing> changes = TakeChanges();
  const auto add = [this](const AnimationPairing& each) {
    if (each.animation && each.clip) AddAnimationToPlay(each);
  };
  std::for_each(changes.begin(), changes.end(), add);
  if (!changes.empty() && !std::exchange(introMessageDisplayed, true)) {
    // The changed clips are taken to their end and dropped from the list, which leaves the intro
    // to play alone.
    JumpToEndOfAnimations(true);
    EmptyAnimations();
    add(introMessage);
  }
  DelayedAnimations::Perform();
}

void MessageController::Rest() {
  DelayedAnimations::Rest();
  EmptyAnimations();
}

void MessageController::ForceDisplayCurrentMessages() {
  std::vector<AnimationPairing> due = TakeChanges();
  // In front, so the due messages are sampled after the intro.
  if (!std::exchange(introMessageDisplayed, true)) due.insert(due.begin(), introMessage);
  for (const auto& [animation, clip] : due) AnimationExtensions::SampleAnimationWithoutPlaying(animation, clip);
}

void MessageController::Reset() {
  EmptyAnimations();
  introMessageDisplayed = false;
  cyclicalMessageIndex = sequentialMessageIndex = displayedCyclicalMessage = displayedSequentialMessage = -1;
}

}  // namespace Games::Shared
