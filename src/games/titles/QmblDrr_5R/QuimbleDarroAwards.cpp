/*
 * Takes a touch, shows what it brought and counts the coins. A pick button turns the touch into a
 * world position and raises an event. For a grab the pool copies an award from its pattern, which
 * animates and moves from that position and reports back when its clips are over. The pool then
 * drops the award and passes its value on, while the win meter rolls up to whatever total it is
 * given. An award leaves the pool's list before listeners hear of it, so it is reported at most
 * once.
 */
#include "QuimbleDarroAwards.h"

#include "engine/input/Input.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/data/ShortCoins.h"

namespace Games::QmblDrr_5R {

static const Registered<QuimbleDarroPickButton> registeredQuimbleDarroPickButton;
static const Registered<QuimbleDarroAward> registeredQuimbleDarroAward;
static const Registered<QuimbleDarroAwardPool> registeredQuimbleDarroAwardPool;
static const Registered<QuimbleDarroWinMeter> registeredQuimbleDarroWinMeter;

// Where the player touches

void QuimbleDarroPickButton::Describe(Fields& fields) { fields(NAMED(buttonCollider)); }

Ref<Collider2D> QuimbleDarroPickButton::Area() const {
  return buttonCollider ? buttonCollider : Ref<Collider2D>(Get<Collider2D>());
}

bool QuimbleDarroPickButton::Enabled() const {
  const Ref<Collider2D> area = Area();
  return area && area->SwitchedOn();
}

void QuimbleDarroPickButton::Enable(bool enable) {
  if (const Ref<Collider2D> area = Area()) area->SwitchOn(enable);
}

bool QuimbleDarroPickButton::WaitsForThePlayer() const {
  // The camera has to be set through Initialize first, since OnColliderDown uses it right after
  // this test.
  return Running() && Enabled() && displayCamera && GameLoadUtility::GameHasControl();
}

void QuimbleDarroPickButton::OnColliderDown() {
  if (WaitsForThePlayer()) OnPickMade(displayCamera->ScreenToWorld({Input::Position(), 0}));
}

// What he has grabbed

void QuimbleDarroAward::Describe(Fields& fields) {
  fields(NAMED(creditDisplay, quattrixJackpotDisplay, richesJackpotDisplay, additionalPicksDisplay, introAnimation,
               outroAnimation, valueHold, awardMovements));
}

void QuimbleDarroAward::Perform(const QuimbleDarroPickValue& pickValue, glm::vec2 position) {
  using enum QuimbleDarroPickType;
  PickValue = pickValue;
  Owner().SetWorldPosition({position, Owner().WorldPosition().z});
  Owner().SetActive(true);
  const std::pair<QuimbleDarroPickType, Ref<SceneObject>> displays[] = {
      {Credits, creditDisplay ? &creditDisplay->Owner() : nullptr},
      {QuattrixJackpot, quattrixJackpotDisplay},
      {RichesJackpot, richesJackpotDisplay},
      {AdditionalPicks, additionalPicksDisplay}};
  Ref<SceneObject> shown;
  for (const auto& [type, display] : displays) {
    if (display) display->SetActive(type == pickValue.PickType);
    if (type == pickValue.PickType) shown = display;
  }
  if (creditDisplay && pickValue.PickType == Credits) {
    creditDisplay->text = ShortCoins(pickValue.PickValue);
  }
  // Both run side by side, but Animate alone ends the presentation. With an intro of 1 s, a hold
  // of 0.5 s and an outro of 0.5 s that is after 2 s, and the pool then destroys the award even if
  // a movement is still under way.
  StartRoutine(Move());
  StartRoutine(Animate(shown ? shown->Get<ClipPlayer>() : nullptr));
}

Routine QuimbleDarroAward::Animate(Ref<ClipPlayer> player) {
  if (player && introAnimation) {
    player->Play(introAnimation->name);
    co_await Seconds(introAnimation->length + std::max(0.0f, valueHold));
  }
  if (player && outroAnimation) {
    player->Play(outroAnimation->name);
    co_await Seconds(outroAnimation->length);
  }
  OnPresentationComplete(*this);
}

glm::vec3 QuimbleDarroAward::AwardMovement::EndFrom(glm::vec3 start) const {
  const glm::vec3 way = endingPositionReference ? endingPositionReference->WorldPosition() - start : glm::vec3(0);
  const float length = glm::length(way);
  // Shortens the way but keeps its direction: from (0, 0, 0) to (6, 8, 0) the length is 10, so a
  // maxMovement of 5 halves it and ends at (3, 4, 0).
  return start + (maxMovement > 0 && length > maxMovement ? way * (maxMovement / length) : way);
}

Routine QuimbleDarroAward::Move() {
  // One after another, each from where the last one ended. A movement with a duration of 0 is
  // skipped, without a jump to its end.
  for (size_t i = 0; i < awardMovements.size(); ++i) {
    const AwardMovement movement = awardMovements[i];
    if (!movement.AppliesTo(PickValue.PickType)) continue;
    const glm::vec3 start = Owner().WorldPosition(), end = movement.EndFrom(start);
    for (float passed = 0; passed < movement.duration;) {
      co_await NextFrame();
      passed += Clock::FrameTime();
      Owner().SetWorldPosition(glm::mix(start, end, std::min(passed / movement.duration, 1.0f)));
    }
  }
}

void QuimbleDarroAward::Slam(bool invokeEvent) {
  StopRoutines();
  Owner().SetActive(false);
  if (invokeEvent) OnPresentationComplete(*this);
}

// All of it

void QuimbleDarroAwardPool::Perform(const QuimbleDarroPickValue& pickValue, glm::vec2 position) {
  QuimbleDarroAward& award = *pattern->Owner().Copy(*cloneParent).Get<QuimbleDarroAward>();
  // Listed and listened to before it performs, because an award with nothing to play completes
  // without waiting, and AwardShown ignores one that is not in the list.
  activeAwards.push_back(&award);
  award.OnPresentationComplete.Add(this, &QuimbleDarroAwardPool::AwardShown);
  award.Perform(pickValue, position);
}

void QuimbleDarroAwardPool::AwardShown(QuimbleDarroAward& award) {
  if (std::erase(activeAwards, &award) == 0) return;
  const QuimbleDarroPickValue value = award.PickValue;
  award.Owner().Destroy();
  OnAwardPresentationComplete(value, false);
  if (activeAwards.empty()) OnAllPresentationComplete(false);
}

void QuimbleDarroAwardPool::SlamAll(bool invokeIndividualEvents, bool invokeFinalEvent) {
  // The list is emptied first, so listeners called below find HasActiveAwards false, and an award
  // they add does not disturb this loop.
  const auto awards = std::exchange(activeAwards, {});
  for (const auto& award : awards) {
    if (!award) continue;
    const QuimbleDarroPickValue value = award->PickValue;
    award->Slam(false);
    award->Owner().Destroy();
    if (invokeIndividualEvents) OnAwardPresentationComplete(value, true);
  }
  if (!awards.empty() && invokeFinalEvent) OnAllPresentationComplete(true);
}

// The count

QuimbleDarroWinMeter::QuimbleDarroWinMeter() {
  rollupTime = 1;
  useCommaSeparation = true;
}

void QuimbleDarroWinMeter::Describe(Fields& fields) {
  TextRollupMeter::Describe(fields);
  fields(NAMED(showZero, rollupLoopingAudio, rollupTerminatorAudio));
  fields.Formerly("abbreviate", useNumberAbbreviation);
  fields.Formerly("rollupDuration", rollupTime);
  fields.Formerly("textAreas", textComponents);
}

void QuimbleDarroWinMeter::SetRollupAudio(const Ref<AudioHolder>& loopingAudio,
                                          const Ref<AudioHolder>& terminatorAudio) {
  const auto use = [](Ref<AudioHolder>& current, const Ref<AudioHolder>& next) {
    if (current && current != next) current->Stop(false);
    current = next;
  };
  use(loop, loopingAudio ? loopingAudio : rollupLoopingAudio);
  use(terminator, terminatorAudio ? terminatorAudio : rollupTerminatorAudio);
}

void QuimbleDarroWinMeter::SetDisplay(std::int64_t value, bool rollUp, float customRollupDuration,
                                      const Ref<AudioHolder>& loopingAudio, const Ref<AudioHolder>& terminatorAudio) {
  SetRollupAudio(loopingAudio, terminatorAudio);
  // Decided before the value changes, against the target so far: from 400, a value of 650 rolls,
  // while 400 or 300 is shown at once.
  const bool rolls = rollUp && value > Target() && Running();
  ChangeValue(value);
  if (!rolls) {
    // A count still under way is closed with its end sound and its event, so that whoever waits
    // for OnRollupComplete still gets it.
    if (counts) return InterruptReset(true);
    return SetValue(value);
  }
  counts = true;
  if (terminator) terminator->Stop(false);
  if (loop) loop->Play();
  RollupToChangedValue(customRollupDuration > 0 ? customRollupDuration : rollupTime);
}

void QuimbleDarroWinMeter::InterruptReset(bool callDelayFinished) {
  TextRollupMeter::InterruptReset(callDelayFinished);
  // Cleared before the event, so a count ends once and a listener may start the next one from
  // OnRollupComplete.
  if (!std::exchange(counts, false)) return;
  if (loop) loop->Stop(false);
  if (terminator) terminator->Play();
  if (callDelayFinished) OnRollupComplete(Target());
}

void QuimbleDarroWinMeter::UpdateTextValue(std::int64_t value, bool keepZeros) {
  TextRollupMeter::UpdateTextValue(value, keepZeros);
  for (const auto& text : textComponents) {
    // The meter's own object is left alone, since switching it off would switch off the meter too.
    if (text && &text->Owner() != &Owner()) text->Owner().SetActive(value >= 1 || showZero);
  }
}

}  // namespace Games::QmblDrr_5R
