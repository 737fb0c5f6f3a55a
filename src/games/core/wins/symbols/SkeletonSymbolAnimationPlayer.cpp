/*
 * Plays a named animation on the skeletons below a symbol and calls back when the last of those
 * that play it once is done. PerformAnimation offers it to each skeleton through Play, which
 * starts a routine and notes it in activeWaits. The routine takes its note out at the end and
 * calls back if none is left for the symbol. StopAnimation drops the notes without a call and
 * poses the skeletons by resetMode.
 */
#include "SkeletonSymbolAnimationPlayer.h"

namespace Games::Shared {

static const Registered<SkeletonSymbolAnimationPlayer> registeredSkeletonSymbolAnimationPlayer;

void SkeletonSymbolAnimationPlayer::Describe(Fields& fields) {
  fields(NAMED(animationStateName, animationObjectName, loopMode, resetMode, toggleSkeletonObjectActive));
  fields.Formerly("toggleSpineObjectActive", toggleSkeletonObjectActive);
}

Ref<Clip> SkeletonSymbolAnimationPlayer::GetAnimationOnPlayer(const Skeleton& skeleton) const {
  return skeleton.FindAnimation(animationStateName);
}

void SkeletonSymbolAnimationPlayer::PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) {
  bool anyPlays = false;
  // The |= calls Play for each skeleton; a short-circuiting || would skip those after the first
  // that plays.
  for (Skeleton* skeleton : symbol.Owner().AllBelow<Skeleton>(true)) anyPlays |= Play(*skeleton, symbol, complete);
  if (!anyPlays) complete(*this, symbol);
}

bool SkeletonSymbolAnimationPlayer::Play(Skeleton& skeleton, Symbol& symbol, const SymbolAnimationCallback& complete) {
  const Ref<Clip> animation = GetAnimationOnPlayer(skeleton);
  if (!animation) return false;
  const bool isChosen = animationObjectName.empty() || skeleton.Owner().name == animationObjectName;
  if (toggleSkeletonObjectActive || (isChosen && !animationObjectName.empty())) skeleton.Owner().SetActive(true);
  if (!isChosen) return false;
  if (!skeleton.Running()) {  // its time stands still, so its end would never come
    skeleton.SetAnimation(0, animation, loopMode == LoopMode::Loop);
    return false;
  }
  const bool loops = loopMode == LoopMode::Loop || (loopMode == LoopMode::UseAnim && skeleton.loop);
  // A looping figure counts as playing but gets no Wait, so it never calls back; if another figure
  // of the symbol plays once, the end of that one is enough. When this player is not active in the
  // scene, a figure that doesn't loop is set going without a routine and counts as not playing.
  if (loops || !Owner().ActiveInScene()) {
    skeleton.SetAnimation(0, animation, loops);
    return loops;
  }
  SymbolAnimationCallback callbacks;  // who waits for it already waits on, for what it does now
  for (Wait& each : activeWaits) {
    if (each.skeleton.Get() != &skeleton) continue;
    // The new routine calls back for old and new waiters alike, so the old one must not run on
    // beside it.
    each.routine.Stop();
    callbacks = each.complete;
  }
  callbacks.Add(complete);
  std::erase_if(activeWaits, [&](const Wait& each) { return each.skeleton.Get() == &skeleton; });
  // Noted before the routine starts: should it run to its end inside StartRoutine, it must find
  // its Wait to erase. For the same reason the handle is stored by a new search, which may find
  // nothing.
  activeWaits.push_back({&symbol, &skeleton, {}, callbacks});
  const auto routine = StartRoutine(WaitForSkeletonAnimation(&skeleton, animation, &symbol, callbacks));
  for (Wait& each : activeWaits) {
    if (each.skeleton.Get() == &skeleton) each.routine = routine;
  }
  return true;
}

// The symbol is done when the last of its figures is. One that is hidden meanwhile has nothing more to show.
Routine SkeletonSymbolAnimationPlayer::WaitForSkeletonAnimation(Ref<Skeleton> skeleton, Ref<Clip> animation,
                                                                Ref<Symbol> symbol, SymbolAnimationCallback complete) {
  const Ref<TrackEntry> entry = &skeleton->SetAnimation(0, animation, false);
  while (entry && !entry->IsComplete() && skeleton && skeleton->Running()) co_await NextFrame();
  if (skeleton) skeleton->ClearTracks();
  // Its own Wait goes first, or the symbol would never count as done. With figures of 1 s and 2 s,
  // one Wait is left after 1 s and nobody is told; after 2 s none is left and the callers are.
  std::erase_if(activeWaits, [&](const Wait& each) { return each.skeleton == skeleton; });
  const bool isLast =
      std::none_of(activeWaits.begin(), activeWaits.end(), [&](const Wait& each) { return each.symbol == symbol; });
  if (isLast && symbol) complete(*this, *symbol);
}

void SkeletonSymbolAnimationPlayer::StopAnimation(Symbol& symbol) {
  // The routines stop before the figures are posed, so that none of them clears the tracks or
  // calls back afterwards.
  for (Wait& each : activeWaits) {
    if (each.symbol.Get() == &symbol) each.routine.Stop();
  }
  std::erase_if(activeWaits, [&](const Wait& each) { return each.symbol.Get() == &symbol; });
  for (Skeleton* skeleton : symbol.Owner().AllBelow<Skeleton>(true)) Reset(*skeleton);
}

void SkeletonSymbolAnimationPlayer::Reset(Skeleton& skeleton) const {
  const Ref<Clip> animation = GetAnimationOnPlayer(skeleton);
  skeleton.ClearTracks();
  // A figure that lacks the animation has no frame to stand in, so it gets the empty pose whatever
  // resetMode says.
  if (resetMode == ResetMode::Empty || !animation) {
    skeleton.SetEmptyAnimation(0);
    skeleton.Advance(0);
    skeleton.ClearTracks();
  } else {
    TrackEntry& entry = skeleton.SetAnimation(0, animation, false);
    entry.timeScale = 0;
    // The timeScale of 0 keeps the figure still: a 2 s clip is held at 2 for LastFrame and at 0
    // for FirstFrame.
    entry.time = resetMode == ResetMode::LastFrame ? entry.Length() : 0;
    skeleton.Advance(0);
  }
  if (toggleSkeletonObjectActive) skeleton.Owner().SetActive(false);
}

}  // namespace Games::Shared
