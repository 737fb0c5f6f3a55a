/*
 * Turns the order of the player's picks into the kinds listed by the server and shows them.
 * ScratchCard does the lookup: the position of a spot among the previously picked indices is its
 * position in the forwarder's PickList. The steps and the condition build on that, and treat -1 as
 * nothing to show.
 */
#include "ScratchCardPicks.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::WynDrll_5R {

static const Registered<ScratchCardPickButton> registeredScratchCardPickButton;
static const Registered<DelayedSetPickButtonType> registeredDelayedSetPickButtonType;
static const Registered<DelayedPlayIconRevealSound> registeredDelayedPlayIconRevealSound;
static const Registered<DelayedSetPowerHitPick> registeredDelayedSetPowerHitPick;
static const Registered<PickWinCondition> registeredPickWinCondition;

// Nothing for a kind that the scene doesn't know.
template <class T>
static T ForType(const std::vector<T>& list, int type) {
  return type >= 0 && type < int(list.size()) ? list[type] : T();
}

void ScratchCardPickButton::Describe(Fields& fields) {
  PickButton::Describe(fields);
  fields(NAMED(dataForwarder, animationComponent, clips));
}

void ScratchCardPickButton::PerformSelectionFlow() {
  SetButtonType();
  InvokeSelectionFlowComplete();
}

void ScratchCardPickButton::SetButtonType() {
  if (!dataForwarder) return;
  // Reads the last pick of the cycle, not the current one: with six picks per cycle that is entry
  // 5. Without picks the index is -1, no clip is found and nothing plays.
  WinType = dataForwarder->TypeOfPick(dataForwarder->PicksPerCycle - 1);
  const Ref<Clip> clip = ForType(clips, WinType);
  if (clip && animationComponent) animationComponent->Play(clip->name);
}

// The card

int ScratchCard::CurrentType() const {
  const auto picks = Picks();
  // The pick just made is the last in the list, hence size minus one; before the first pick this
  // asks for -1 and gets -1.
  return picks && dataForwarder ? dataForwarder->TypeOfPick(int(picks->PreviouslyPickedIndices.size()) - 1) : -1;
}

int ScratchCard::TypeOfButton(int pickIndex) const {
  const auto picks = Picks();
  if (!picks || !dataForwarder) return -1;
  const auto& indices = picks->PreviouslyPickedIndices;
  const auto found = std::find(indices.begin(), indices.end(), pickIndex);
  // If spots 7 and 3 were scratched in that order and the list is {2, 0, 1}, spot 3 stands at
  // position 1 and shows kind 0.
  return found == indices.end() ? -1 : dataForwarder->TypeOfPick(int(found - indices.begin()));
}

// Steps

void DelayedSetPickButtonType::Describe(Fields& fields) {
  card.Describe(fields);
  fields(NAMED(pickButton, clips));
}

Routine DelayedSetPickButtonType::DelayForTime() {
  const Ref<Clip> clip = ForType(clips, card.CurrentType());
  ClipPlayer* const player = pickButton->Get<ClipPlayer>();
  if (clip && player) player->Play(clip->name);
  // Waits for the length of the clip even when there is no player for it; without a clip the wait
  // is zero.
  co_await Seconds(clip ? clip->length : 0);
}

void DelayedPlayIconRevealSound::Describe(Fields& fields) {
  card.Describe(fields);
  fields(NAMED(iconRevealDelays, scratchCardWinSound));
}

void DelayedPlayIconRevealSound::Perform() {
  ForType(iconRevealDelays, card.CurrentType())->PerformDelayAction({});
  const auto picks = card.Picks();
  // No picks remaining means that this was the last spot of the card.
  if (picks && picks->PicksRemaining() == 0) scratchCardWinSound->PerformDelayAction({});
  Finish();
}

void DelayedSetPowerHitPick::Describe(Fields& fields) {
  card.Describe(fields);
  fields(NAMED(pickIndex, animationComponent, scratchClip, setTypeClips));
}

void DelayedSetPowerHitPick::Perform() {
  const auto* const spot = Owner().GetAbove<IPickButton>();
  // A set pickIndex goes before the button above. With neither, the lookup gets -1.
  const int type = card.TypeOfButton(pickIndex < 0 && spot ? spot->PickIndex() : pickIndex);
  if (type >= 0) {
    // The order matters: the scratched state is applied first and the look of the kind on top of
    // it. Both are sampled, so the spot appears finished without replaying.
    AnimationExtensions::SampleAnimationWithoutPlaying(animationComponent, scratchClip);
    AnimationExtensions::SampleAnimationWithoutPlaying(animationComponent, ForType(setTypeClips, type));
  }
  Finish();
}

void PickWinCondition::Describe(Fields& fields) {
  card.Describe(fields);
  fields(NAMED(pickButton));
}

bool PickWinCondition::Passes() const {
  if (!pickButton || !pickButton->Picked()) return false;
  const int type = card.TypeOfButton(pickButton->PickIndex());
  // A type of zero or more also proves that dataForwarder is set, because TypeOfButton returns -1
  // without it.
  return type >= 0 && type == card.dataForwarder->WinType;
}

}  // namespace Games::WynDrll_5R
