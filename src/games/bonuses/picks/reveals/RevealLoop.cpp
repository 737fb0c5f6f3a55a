#include "RevealLoop.h"

namespace Games::Shared {

void RevealLoop::Start(int newCount, int alreadySeen) {
  Stop();
  count = newCount;
  seen = std::clamp(alreadySeen, 0, count);
  isRunning = true;
  if (slamDetector && seen < count) {
    slamDetector->SlamInputReceived.AddUnique(this, &RevealLoop::Slam);
    slamDetector->Initialize();
    slamDetector->Enable(true);
  }
  if (seen > 0 || count == 0) return ShowNext();
  introDelay->PerformDelayAction({this, &RevealLoop::IntroOver});
}

void RevealLoop::Stop() {
  if (!std::exchange(isRunning, false)) return;
  InterruptSteps();
  if (!slamDetector) return;
  slamDetector->SlamInputReceived.Remove(this, &RevealLoop::Slam);
  slamDetector->Enable(false);
  slamDetector->Cleanup();
}

void RevealLoop::InterruptSteps() {
  introDelay->InterruptReset(false);
  revealDelay->InterruptReset(false);
}

void RevealLoop::ShowNext() {
  if (seen >= count) {
    Stop();
    return Complete();
  }
  Showing(seen);
  if (isRunning) revealDelay->PerformDelayAction({this, &RevealLoop::RevealOver});
}

void RevealLoop::RevealOver(IDelayElement&) {
  HasSeen(++seen);
  if (isRunning && seen < count && Pausing) return Pausing();
  GoOn();
}

void RevealLoop::Slam() {
  if (slamsTo == seen) return MayNotSlam();
  InterruptSteps();
  Slammed();
  seen = slamsTo && *slamsTo > seen ? std::min(*slamsTo, count) : count;
  HasSeen(seen);
  if (isRunning) ShowNext();
}

}  // namespace Games::Shared
