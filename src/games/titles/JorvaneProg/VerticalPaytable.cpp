/*
 * Scrolls a list of wins up and down and plays the clip of the best win on its entry. Dragging,
 * the arrows and the step itself all end in Move(), which keeps the position between 0 and
 * maxScrollDistance and updates the arrows. The wins arrive through ForwardWinsHandler() and stay
 * in currentWins, from which WinningEntry() finds the entry both for the scroll and for the
 * animation. ResetPayAnimation() clears them. closestIndex remembers the entry that the arrows
 * last went to, with -1 for none.
 */
#include "VerticalPaytable.h"

#include <fmt/format.h>

#include "engine/math/Easing.h"
#include "games/core/media/animation/AnimationExtensions.h"
#include "platform/Log.h"

namespace Games::JorvaneProg {

using Shared::AnimationExtensions::EnsureClip;

static const Registered<VerticalPaytableDragComponent> registeredVerticalPaytableDragComponent{
    "Games.JorvaneProg.Shared.Scripts.VerticalPaytableDragComponent"};
static const Registered<JorvaneProgResetPatableScrollDelay> registeredJorvaneProgResetPatableScrollDelay{
    "Games.JorvaneProg.Shared.Scripts.JorvaneProgResetPatableScrollDelay"};

void VerticalPaytableDragComponent::Describe(Fields& fields) {
  fields("Camera", camera);
  fields("MaxScrollDistance", maxScrollDistance);
  fields("AutoScrollTime", autoScrollTime);
  fields("WinAnimationClip", winAnimationClip);
  fields("ProgressiveAnimationClip", progressiveAnimationClip);
  fields(NAMED(winsForwarder, separatorLineResetInfos, winAnimationOff, winsByName, upArrow, downArrow,
               arrowDisableThreshold, centeredItemYOffset, itemsUntilCentered, elementsInWindow, winCycleController));
}

void VerticalPaytableDragComponent::OnStarted() {
  // When two entries have the same name the later one is found.
  for (const WinAnimation& entry : winsByName) winsByNameDictionary[entry.winName] = entry.animation;
  // -1 stands for the whole list. The value has to be settled before the arrows are used, since
  // their limits are reckoned from it.
  if (elementsInWindow == -1) elementsInWindow = static_cast<int>(winsByName.size());
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &VerticalPaytableDragComponent::ForwardWinsHandler);
  if (winCycleController) winCycleController->WinDisplayed.Add(this, &VerticalPaytableDragComponent::WinDisplayed);
  if (upArrow) upArrow->ClickEvent.Add(this, &VerticalPaytableDragComponent::UpArrow_ClickEvent);
  if (downArrow) downArrow->ClickEvent.Add(this, &VerticalPaytableDragComponent::DownArrow_ClickEvent);
  UpdateArrows();
}

// Moving

void VerticalPaytableDragComponent::Move(float distance) {
  // A larger height moves the list up and brings lower entries into view. With a maximum of 500, a
  // move by 80 from 450 ends at 500.
  Owner().localPosition.y = std::clamp(Y() + distance, 0.0f, maxScrollDistance);
  UpdateArrows();
}

void VerticalPaytableDragComponent::UpdateArrows() {
  // With a maximum of 500 and a threshold of 5, the up arrow shows above 5 and the down arrow
  // below 495. The margin hides an arrow when the list has all but reached its end.
  if (upArrow) upArrow->SetActive(Y() > arrowDisableThreshold);
  if (downArrow) downArrow->SetActive(Y() < maxScrollDistance - arrowDisableThreshold);
}

void VerticalPaytableDragComponent::OnBeginDrag(const PointerEvent& event) {
  prevMousePosition = event.position;
  Finish();  // nobody waits for a list that the player has pulled away
  // After a drag the remembered entry no longer fits, so the next arrow click measures afresh.
  closestIndex = -1;
}

// The list stays below the finger, however large it is drawn.
void VerticalPaytableDragComponent::OnDrag(const PointerEvent& event) {
  // Both positions are converted to the space of the parent, in which localPosition is measured.
  // Only their difference is used, so it does not matter where on the list the finger lies.
  const auto heightOf = [this](glm::vec2 position) {
    const glm::vec3 place = camera ? camera->ScreenToWorld({position, 0}) : glm::vec3(position, 0);
    return Owner().Parent() ? Owner().Parent()->ToLocal(place).y : place.y;
  };
  Move(heightOf(event.position) - heightOf(prevMousePosition));
  prevMousePosition = event.position;
}

void VerticalPaytableDragComponent::ScrollTo(const Ref<ClipPlayer>& entry) {
  // A scroll that is still under way is stopped first, or two routines would pull the list to
  // different goals.
  StopRoutines();
  StartRoutine(Scroll(entry));
}

Routine VerticalPaytableDragComponent::Scroll(Ref<ClipPlayer> entry) {
  // An entry at -400 with an offset of 100 gives the goal 500, for 500 - 400 puts it at the height
  // of 100.
  const float goal = centeredItemYOffset - entry->Owner().localPosition.y;
  float current = Y(), velocity = 0;
  // The movement slows down as it nears the goal, so being within 1 is taken as arrived.
  while (std::abs(current - goal) > 1) {
    const float next = SmoothDamp(current, goal, velocity, autoScrollTime * 0.2f, Clock::FrameTime());
    Move(next - current);
    current = next;  // also where the list is at its end
    co_await NextFrame();
  }
  // The step stays unfinished for the length of the win clip, so whoever waits for it leaves the
  // entry in view that long.
  if (winAnimationClip) co_await Seconds(winAnimationClip->length);
  Finish();
}

void VerticalPaytableDragComponent::ResetScrollPosition() {
  InterruptReset(true);
  closestIndex = -1;
  // Moving by the negative height leads to exactly 0, at once and with the arrows updated.
  Move(-Y());
}

// The arrows

int VerticalPaytableDragComponent::FindClosestIndex() const {
  int closest = 0;
  float nearest = HUGE_VALF;
  for (int i = 0; i < std::ssize(winsByName); ++i) {
    if (!winsByName[i].animation) continue;
    // This is the distance of the entry from the centre at the present scroll height. Of two that
    // are equally near, the first is kept.
    const float distance = std::abs(winsByName[i].animation->Owner().localPosition.y + Y() - centeredItemYOffset);
    if (distance >= nearest) continue;
    nearest = distance;
    closest = i;
  }
  // The first and last entries cannot be centred. With 10 elements and 2 until centred, the result
  // lies between 2 and 7.
  return std::min(std::max(closest, itemsUntilCentered), elementsInWindow - itemsUntilCentered - 1);
}

void VerticalPaytableDragComponent::UpArrow_ClickEvent(Foundation::IAnalyticButton&) {
  StepBy(-PAYTABLE_ITEMS_TO_SCROLL);
}

void VerticalPaytableDragComponent::DownArrow_ClickEvent(Foundation::IAnalyticButton&) {
  StepBy(PAYTABLE_ITEMS_TO_SCROLL);
}

void VerticalPaytableDragComponent::StepBy(int entries) {
  // Further clicks count from the remembered goal and not from where the moving list happens to
  // be, so quick clicks add up.
  if (closestIndex == -1) closestIndex = FindClosestIndex();
  const int last = elementsInWindow - itemsUntilCentered - 1;
  const bool isAtEnd = entries < 0 ? closestIndex <= itemsUntilCentered : closestIndex >= last;
  if (isAtEnd) return;
  // A step that would pass the limit is shortened: with 7 as the last, a step of 3 from 6 leads to
  // 7.
  closestIndex = std::max(std::min(closestIndex + entries, last), itemsUntilCentered);
  if (const auto& entry = winsByName.at(closestIndex).animation) ScrollTo(entry);
}

// The wins

void VerticalPaytableDragComponent::ForwardWinsHandler(const Shared::WinList& wins) {
  currentWins = wins;
  // The highest award comes first, because WinningEntry() looks at the first win alone. Wins of
  // equal worth keep the order in which they came.
  std::ranges::stable_sort(currentWins, std::greater(), [](const auto& win) { return win->AwardValue; });
}

Ref<ClipPlayer> VerticalPaytableDragComponent::WinningEntry() const {
  if (currentWins.empty()) return {};
  // The key is made of the name and the number of symbols: a win "Bell" on 4 places looks for
  // "Bell.4".
  const std::string key = fmt::format("{}.{}", currentWins[0]->WinName, currentWins[0]->SymbolLocations.size());
  const auto entry = winsByNameDictionary.find(key);
  if (entry != winsByNameDictionary.end()) return entry->second;
  Platform::Log::Error(fmt::format("Win name, {}, is not configured in the VerticalPaytableDragComponent.", key));
  return {};
}

void VerticalPaytableDragComponent::Perform() {
  const Ref<ClipPlayer> entry = Running() ? WinningEntry() : nullptr;
  // Without an entry to show the step ends at once, so that nobody waits for a scroll that does
  // not come.
  if (!entry) return Finish();
  closestIndex = -1;  // the player's arrows go on from here
  ScrollTo(entry);
}

void VerticalPaytableDragComponent::WinDisplayed(const std::string&, int) {
  const Ref<ClipPlayer> entry = WinningEntry();
  if (!entry) return;
  std::string name = entry->Owner().name;
  // The name is put in small letters so that "Prog" and "PROG" are found as well.
  std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
  const Ref<Clip> clip = name.find("prog") != std::string::npos ? progressiveAnimationClip : winAnimationClip;
  // Stopping first lets the clip begin anew when the same win is displayed again.
  entry->Stop();
  if (EnsureClip(entry, clip)) entry->Play(clip->name);
}

void VerticalPaytableDragComponent::ResetPayAnimation() {
  const Ref<ClipPlayer> entry = WinningEntry();
  if (entry) entry->Stop();
  if (EnsureClip(entry, winAnimationOff)) entry->Pose(winAnimationOff->name);
  // The wins are cleared last, since WinningEntry() needs them above to find the entry that has to
  // be stopped.
  currentWins = {};
}

void JorvaneProgResetPatableScrollDelay::Perform() {
  if (paytable) {
    // Both resets are done immediately, so the step can finish in the same call.
    paytable->ResetScrollPosition();
    paytable->ResetPayAnimation();
  }
  Finish();
}

}  // namespace Games::JorvaneProg
