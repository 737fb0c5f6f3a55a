/*
 * Holds a spin open until two things are so: all reels turn, and it is known where they stop. Then
 * either the arrival step begins or the reels may land. Spin, AllReelsStarted, AllDataForwarded
 * and Slam all end in GoOn, which decides from the shared flags, so the two events may come in
 * either order. Once the state is There, GoOn does nothing until the next Spin.
 */
#include "ReelsAwaitWilds.h"

#include "engine/input/Collider2D.h"

namespace Games::Shared {

static const Registered<ReelsAwaitWilds> registeredReelsAwaitWilds;

void ReelsAwaitWilds::Describe(Fields& fields) {
  ReelController::Describe(fields);
  fields(NAMED(arrival));
}

void ReelsAwaitWilds::OnStarted() {
  ReelController::OnStarted();
  reelContainer->AllReelsStarted.Add(this, &ReelsAwaitWilds::AllReelsStarted);
}

// What comes before a spin may take longer than the reply.
void ReelsAwaitWilds::Spin() {
  // Cleared before the base class spins, so that what is reported during that call counts for the
  // new spin.
  allReelsStarted = stopsAreKnown = false;
  wilds = Wilds::Awaited;
  ReelController::Spin();
  PreventIndividualReelSlam(true);
  SpinForever(true);
  stopsAreKnown = reelContainer->WillLand();
  GoOn();
}

void ReelsAwaitWilds::AllReelsStarted() {
  allReelsStarted = true;
  GoOn();
}

void ReelsAwaitWilds::AllDataForwarded(const std::string& command) {
  // Asked before the base class handles the reply. One that comes before the reels spin is not
  // lost: Spin asks WillLand for it.
  const bool isForThisSpin = reelStopsReceived && IsSpinning();
  ReelController::AllDataForwarded(command);
  if (!isForThisSpin) return;
  stopsAreKnown = true;
  GoOn();
}

// Slammed reels land as soon as their stops are known.
void ReelsAwaitWilds::GoOn() {
  if (!stopsAreKnown || wilds == Wilds::There) return;
  // Holds while the wilds are arriving, too, so a slam cuts the step short.
  if (!IsSpinning() || HasAny(reelContainer->State(), ReelState::Slamming | ReelState::Bouncing)) {
    EndArrival();
  } else if (allReelsStarted && wilds == Wilds::Awaited) {
    // Set before the step begins, so that a GoOn in the meantime cannot start it twice.
    wilds = Wilds::Arriving;
    if (WildsArrive()) {
      arrival->PerformDelayAction({this, &ReelsAwaitWilds::Arrived});
    } else {
      Release();
    }
  }
}

void ReelsAwaitWilds::Release() {
  wilds = Wilds::There;
  PreventIndividualReelSlam(false);
  SpinForever(false);
}

// Comes when the reels show their last symbols, so that the step can change them.
void ReelsAwaitWilds::EndArrival() {
  wilds = Wilds::There;
  PreventIndividualReelSlam(false);
  arrival->InterruptReset(false);
}

bool ReelsAwaitWilds::Slam() {
  const bool slammed = ReelController::Slam();
  GoOn();
  return slammed;
}

void ReelsAwaitWilds::CancelSpin() {
  ReelController::CancelSpin();
  EndArrival();
}

void ReelsAwaitWilds::PreventIndividualReelSlam(bool prevent) {
  ReelController::PreventIndividualReelSlam(prevent);
  for (int i = 0; i < reelContainer->ReelCount(); ++i) {
    const auto reel = reelContainer->Reel(i).As<Component>();
    if (const auto area = reel ? reel->Get<Collider2D>() : nullptr) area->SwitchOn(!prevent);
  }
}

}  // namespace Games::Shared
