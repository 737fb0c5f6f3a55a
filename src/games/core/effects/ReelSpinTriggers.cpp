/*
 * Sets off steps at moments of a spin: when reels start, bounce, stop or are slammed.
 * ReelSpinTriggerBase finds a controller and hands its reel container to Register(), where the
 * subclasses add or remove their listeners. ReelEventDelay listens to a container directly and
 * keeps sets of the reels under way to tell which is the last. SpinMomentsDelay leaves the timing
 * to its spin object, which gets the container and word of each spin's reply.
 */
#include "ReelSpinTriggers.h"

#include "base/commands/play/Machines.h"
#include "games/core/flow/StaticObjectManager.h"

namespace Games::Shared {

static const Registered<ReelSpinStartDelay> registeredReelSpinStartDelay;
static const Registered<FirstReelSpinStartDelay> registeredFirstReelSpinStartDelay;
static const Registered<ReelSpinStartDelayController> registeredReelSpinStartDelayController;
static const Registered<ReelSpinStopDelay> registeredReelSpinStopDelay;
static const Registered<SpinMomentsDelay> registeredSpinMomentsDelay;
static const Registered<ReelEventDelay> registeredReelEventDelay;

// T and Args come from the object and the event alone, because type_identity_t keeps the method
// out of the deduction. A method inherited from a base class therefore converts to one of T
// instead of causing a conflict.
template <class... Args, class T>
static void Listen(Event<Args...>& event, T* object, std::type_identity_t<void (T::*)(Args...)> method,
                   bool registering) {
  if (registering) {
    event.AddUnique(object, method);
  } else {
    event.Remove(object, method);
  }
}

void ReelSpinTriggerBase::Describe(Fields& fields) { fields(NAMED(reelController, delay, registerOnStart)); }

void ReelSpinTriggerBase::OnEnabled() {
  if (!registerOnStart) Register(true);
}

void ReelSpinTriggerBase::OnStarted() {
  // Stays registered while the component is disabled, since OnDisabled() leaves it alone in this
  // mode.
  if (registerOnStart) Register(true);
}

void ReelSpinTriggerBase::OnDisabled() {
  if (!registerOnStart) Register(false);
}

void ReelSpinTriggerBase::Register(bool registering) {
  // Looked up anew on each call, so unregistering only reaches the listeners if it finds the same
  // controller again. Without a controller or its container nothing happens.
  const Ref<ReelController> controller = FindReelController();
  if (controller && controller->reelContainer) Register(*controller->reelContainer, registering);
}

void StaticReelSpinTriggerBase::Describe(Fields& fields) {
  ReelSpinTriggerBase::Describe(fields);
  fields(NAMED(staticObjectReelControllerName));
}

Ref<ReelController> StaticReelSpinTriggerBase::FindReelController() const {
  // A controller set directly goes before the one found by name.
  return reelController ? reelController
                        : StaticObjectManager::GetObject<ReelController>(staticObjectReelControllerName);
}

void ReelSpinStartDelay::Register(ReelContainerBase& reels, bool registering) {
  Listen(reels.AllReelsStarted, this, &ReelSpinStartDelay::PerformDelay, registering);
}

void FirstReelSpinStartDelay::Register(ReelContainerBase& reels, bool registering) {
  Listen(reels.FirstReelStarted, this, &FirstReelSpinStartDelay::PerformDelay, registering);
}

void ReelSpinStartDelayController::Register(ReelContainerBase& reels, bool registering) {
  Listen(reels.AllReelsStarted, this, &ReelSpinStartDelayController::PerformDelay, registering);
  Listen(reels.AllReelsStopped, this, &ReelSpinStartDelayController::AllReelsStopped, registering);
}

void ReelSpinStopDelay::Describe(Fields& fields) {
  StaticReelSpinTriggerBase::Describe(fields);
  fields(NAMED(executeOnAnyReelStopped));
}

void ReelSpinStopDelay::Register(ReelContainerBase& reels, bool registering) {
  Listen(reels.AllReelsStopped, this, &ReelSpinStopDelay::AllReelsStopped, registering);
  // Without executeOnAnyReelStopped this takes the other branch and removes the listener, so
  // anyReelStopped stays false and only AllReelsStopped() performs the delay.
  Listen(reels.ReelStopped, this, &ReelSpinStopDelay::ReelStopped, registering && executeOnAnyReelStopped);
}

void ReelSpinStopDelay::ReelStopped(int) {
  // Of five reels, the first to stop sets the flag and performs the delay; the other four find it
  // set and do nothing.
  if (!std::exchange(anyReelStopped, true)) PerformDelay();
}

void ReelSpinStopDelay::AllReelsStopped() {
  // Resets the flag for the next spin, and performs the delay only if no single reel has done so.
  // This counts on AllReelsStopped coming after the last ReelStopped; the other way round, that
  // reel would perform it again.
  if (!std::exchange(anyReelStopped, false)) PerformDelay();
}

void SpinMomentsDelay::OnStarted() {
  if (reelContainer) spin->Follow(*reelContainer);
  spin->LastSpinEnds.Add(this, &SpinMomentsDelay::LastSpinEnds);
  spin->ReplyIsDue.Add(this, &SpinMomentsDelay::ReplyIsDue);
}

void SpinMomentsDelay::AllDataForwarded(const std::string& command) {
  // Replies to other commands are not taken for the one that the spin waits for.
  if (Integration::IsSpin(command)) spin->TakeReply();
}

void ReelEventDelay::Describe(Fields& fields) {
  fields(NAMED(reelContainer, reelStartedDelay, reelStoppedDelay, reelBouncedDelay, reelSlammedDelay, perReelCondition,
               fireOnLastReelOnly, applicableReels));
}

void ReelEventDelay::OnStarted() {
  reelContainer->FirstReelStarted.Add(this, &ReelEventDelay::FirstReelStarted);
  reelContainer->ReelStarted.Add(this, &ReelEventDelay::ReelStarted);
  reelContainer->ReelBounced.Add(this, &ReelEventDelay::ReelBounced);
  reelContainer->ReelStopped.Add(this, &ReelEventDelay::ReelStopped);
  reelContainer->Slammed.Add(this, &ReelEventDelay::ReelSlammed);
}

bool ReelEventDelay::IsApplicable(int reel) const {
  // Fire() asks the condition about the reel set here, so a handler has to call this for its reel
  // before Fire().
  perReelCondition.SetParameter(reel);
  return applicableReels.empty() || std::ranges::count(applicableReels, reel) > 0;
}

void ReelEventDelay::Fire(const DelayObject& step, bool isLast) const {
  if (perReelCondition.Passes() && (isLast || !fireOnLastReelOnly)) step->PerformDelayAction({});
}

void ReelEventDelay::FirstReelStarted() {
  // Forgets reels left over from the spin before. This has to come before the first ReelStarted,
  // or that reel would be forgotten too.
  spinningReels.clear();
  movingReels.clear();
}

void ReelEventDelay::ReelStarted(int reel) {
  // One that is slammed while it winds up says it twice.
  if (!IsApplicable(reel) || !spinningReels.insert(reel).second) return;
  movingReels.insert(reel);
  // With reels 0, 2 and 4 listed, the third of them to start counts as the last, whatever their
  // order.
  Fire(reelStartedDelay, spinningReels.size() == applicableReels.size());
}

void ReelEventDelay::ReelBounced(int reel) {
  if (!IsApplicable(reel)) return;
  // Bounces and stops each empty a set of their own, so the last reel to bounce and the last to
  // stop are told apart, even if they are different reels.
  spinningReels.erase(reel);
  Fire(reelBouncedDelay, spinningReels.empty());
}

void ReelEventDelay::ReelStopped(int reel) {
  if (!IsApplicable(reel)) return;
  movingReels.erase(reel);
  Fire(reelStoppedDelay, movingReels.empty());
}

void ReelEventDelay::ReelSlammed(int reel) {
  // Each slam counts as a last one, so fireOnLastReelOnly does not hold it back; perReelCondition
  // still can.
  if (IsApplicable(reel)) Fire(reelSlammedDelay, true);
}

}  // namespace Games::Shared
