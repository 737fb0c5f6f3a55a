/*
 * Shows one wild with its counter, its multiplier and its clips. SpinsRemaining drives the
 * picture: above 0 it is written as a number, at 0 the wild is in its last spin and idles with
 * another clip, and below 0 it is no longer active. Each longer movement runs as a single routine
 * held in moving, which returns to the idle clip at its end.
 */
#include "DovelCountdownWildSymbol.h"

#include "games/core/WriteInto.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::SphrDvl_5R {

using AnimationExtensions::SampleAnimationWithoutPlaying;

static const Registered<DovelCountdownWildSymbol> registeredDovelCountdownWildSymbol;
static const Registered<DovelCountdownWildSymbolContainer> registeredDovelCountdownWildSymbolContainer;

void DovelCountdownWildSymbol::Describe(Fields& fields) {
  Symbol::Describe(fields);
  fields("counter_ParentObject", counter);
  fields("countdownWild_ParentObject", countdownWild);
  fields("DisplayLocation", displayLocation);
  fields(NAMED(counterValue, wildText, MultText_2x, MultText_3x, audioDelay));
}

SymbolLocation DovelCountdownWildSymbol::Location() const {
  // Without a full place it reports -1, -1, for which the controller finds no wild.
  return displayLocation.size() < 2 ? SymbolLocation{-1, -1} : SymbolLocation{displayLocation[0], displayLocation[1]};
}

// What it shows

void DovelCountdownWildSymbol::InitializeWilds(const DovelCountdownWildData& newData, bool playAudio) {
  const bool isNew = !wildActive;
  SetupSwapWilds(newData);
  // A wild already there has taken the new numbers but does not start its idle clip or its sound
  // again.
  if (!isNew) return;
  SetActive(true);
  if (playAudio) audioDelay->PerformDelayAction({});
}

void DovelCountdownWildSymbol::SetupSwapWilds(const DovelCountdownWildData& newData) {
  currentCountdownWildData = newData;
  MaxLifeTime = newData.MaxLifeTime;
  SetCounterValue(newData.SpinsRemaing);
  EnableMultiplier(newData.Multiplier, true);
}

bool DovelCountdownWildSymbol::UpdateWilds(const DovelCountdownWildData& newData) {
  currentCountdownWildData = newData;
  // Showing 1 when the server says 3, it keeps the 1 and returns true, so that the rewinding can
  // be played first. If the server says 0, it shows that at once.
  if (newData.SpinsRemaing > SpinsRemaining) return true;
  if (newData.SpinsRemaing < SpinsRemaining) SetCounterValue(newData.SpinsRemaing);
  return false;
}

void DovelCountdownWildSymbol::SetCounterValue(int value) {
  SpinsRemaining = value;
  // A negative value is remembered, which DecrementWild relies on, but nothing is drawn for it.
  if (value < 0) return;
  SampleAnimationWithoutPlaying(counter, value == 0 ? "CWCounter_Reset" : "CWCounter_Idle");
  if (value > 0) WriteInto(counterValue, std::to_string(value));
}

bool DovelCountdownWildSymbol::IncrementWild() {
  if (SpinsRemaining + 1 > MaxLifeTime) return false;
  SetCounterValue(SpinsRemaining + 1);
  PlayCounterMovie("CWCounter_Bounce");
  PlayNonIdleAnimation("CW_Retrigger");
  return true;
}

void DovelCountdownWildSymbol::DecrementWild() {
  SetCounterValue(SpinsRemaining - 1);
  if (SpinsRemaining < 0) wildActive = false;
  PlayCounterMovie(SpinsRemaining < 1 ? "CWCounter_Reset" : "CWCounter_Bounce");
  // A movement under way is left alone; its routine goes back to the idle clip by itself.
  if (wildActive && !moving) PlayWildMovie("CW_Idle");
}

void DovelCountdownWildSymbol::SetActive(bool active) {
  wildActive = active;
  if (wildText) wildText->SetActive(active);
  Owner().SetActive(active);
  if (active) SetCounterValue(SpinsRemaining), PlayWildMovie("CW_Idle");
}

void DovelCountdownWildSymbol::EnableMultiplier(int multValue, bool active) {
  Multiplier = multValue;
  if (MultText_2x) MultText_2x->SetActive(active && multValue == 2);
  if (MultText_3x) MultText_3x->SetActive(active && multValue == 3);
}

// How it moves

float DovelCountdownWildSymbol::PlayWildMovie(const std::string& movieName) {
  // Asking for the idle clip gives CW_Final when no spins remain, so callers need not look at the
  // counter.
  return AnimationExtensions::PlayFromStart(countdownWild, movieName == "CW_Idle" ? IdleMovie() : movieName);
}

void DovelCountdownWildSymbol::PlayCounterMovie(const std::string& movieName) {
  if (counter && counter->Find(movieName)) counter->Play(movieName);
}

float DovelCountdownWildSymbol::PlayNonIdleAnimation(const std::string& animationName) {
  // The old routine has to end first, or it would start the idle clip in the middle of the new
  // movement.
  moving.Stop();
  moving = StartRoutine(NonIdleAnimation(animationName));
  const Ref<Clip> clip = countdownWild ? countdownWild->Find(animationName) : nullptr;
  return clip ? clip->length : 0;
}

// The name is taken by value because the routine outlives the call that started it.
Routine DovelCountdownWildSymbol::NonIdleAnimation(std::string animationName) {
  SampleAnimationWithoutPlaying(countdownWild, "CW_Idle");
  co_await Seconds(PlayWildMovie(animationName));
  while (countdownWild && countdownWild->IsPlaying(animationName)) co_await NextFrame();
  moving = {};
  // If another clip has been started meanwhile, it goes on playing.
  if (countdownWild && !countdownWild->IsPlaying()) PlayWildMovie("CW_Idle");
}

void DovelCountdownWildSymbol::OnEnabled() {
  Symbol::OnEnabled();
  if (countdownWild && !countdownWild->IsPlaying()) PlayWildMovie("CW_Idle");
}

}  // namespace Games::SphrDvl_5R
