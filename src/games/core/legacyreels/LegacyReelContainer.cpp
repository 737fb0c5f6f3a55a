/*
 * Starts a row of reels one after another, waits for both the spin time and the stops, and lands
 * them in order. DelaySpinStarts does the starting; once no reel is waiting or winding up,
 * TellWhenAllHaveStarted sets off WaitForSpin, which does the landing. The reels answer through
 * events, and the handlers here turn these into events for the whole row. Since a reel may answer
 * within the very call that starts or stops it, counters and flags are changed before such calls.
 * The last reel to rest clears everything for the next spin.
 */
#include "LegacyReelContainer.h"

#include "platform/Log.h"

namespace Games::Shared {

static const Registered<LegacyReelContainer> registeredLegacyReelContainer;

void LegacyReelContainer::ReelSpinSettings::Describe(Fields& fields) {
  LegacyReel::SpinSettings::Describe(fields);
  fields(NAMED(reelReference));
}

void LegacyReelContainer::Describe(Fields& fields) {
  fields(NAMED(symbolPool, reelAudioPlayer, spinSettings, reels, allowSlamQueue));
}

void LegacyReelContainer::OnCreated() {
  if (!symbolPool) Platform::Log::Error("Unable to use ReelContainer without SymbolPool.");
  // Entries without a reel go first, so that the indices given next have no gaps. The handlers use
  // a reel's index to find it in this list, and nothing later checks the reference.
  std::erase_if(reels, [](const auto& reel) { return !reel.reelReference; });
  for (int i = 0; i < ReelCount(); ++i) reels[i].reelReference->reelIndex = i;
}

void LegacyReelContainer::OnStarted() {
  for (const auto& settings : reels) {
    LegacyReel& reel = *settings.reelReference;
    reel.SpinStopped.Add(this, &LegacyReelContainer::IndividualReelStopped_Handler);
    reel.SpinStarted.Add(this, &LegacyReelContainer::IndividualReelStarted_Handler);
    reel.Slammed.Add(this, &LegacyReelContainer::IndividualReelSlammed_Handler);
    reel.Bounced.Add(this, &LegacyReelContainer::IndividualReelBounced_Handler);
    reel.SpinForeverChanged.Add(this, &LegacyReelContainer::IndividualReelSpinForeverChanged_Handler);
    reel.allowSlamQueue = allowSlamQueue;
  }
}

void LegacyReelContainer::Initialize(int reelHeight, const SymbolNames& reelStrips,
                                     const PaylinePatterns& paylinePatterns, const std::vector<int>& coldReelStops) {
  if (reelStrips.size() != reels.size() || coldReelStops.size() != reels.size()) {
    Platform::Log::Error("Invalid initialization data.");
    return;
  }
  for (size_t i = 0; symbolPool && i < reels.size(); ++i) {
    LegacyReel& reel = *reels[i].reelReference;
    // The settings bring the clip that Initialize needs to put the ring at its first stop.
    reel.SetSpinSettings(reels[i]);
    reel.Initialize(*symbolPool, reelHeight, reelStrips[i], coldReelStops[i], spinSettings.spinSpeed,
                    spinSettings.spinDirection);
  }
  if (reelAudioPlayer) reelAudioPlayer->Init(this, paylinePatterns);
}

Ref<IReel> LegacyReelContainer::Reel(int reelIndex) const {
  return reelIndex >= 0 && reelIndex < ReelCount() ? reels[reelIndex].reelReference : nullptr;
}

// They start

// Stops that have come while they stood still belong to a spin elsewhere, such as a free game.
void LegacyReelContainer::PrepareSpin() {
  if (Is(State(), ReelState::Stopped)) ClearSpin();
}

void LegacyReelContainer::Spin() {
  remainingSpinTime = SpinTime();
  // While the final symbols come in, the clip goes round once more.
  if (spinSettings.spinSpeed > 0 && !reels.empty() && reels.front().spinAnimation) {
    // A clip of 1 second at speed 2 takes 0.5 off, so a spin time of 3 leaves 2.5. If nothing is
    // left, only the stops are waited for.
    remainingSpinTime -= reels.front().spinAnimation->length / spinSettings.spinSpeed;
  }
  startedReels = 0;
  allHaveStarted = false;
  StartSpin();
}

void LegacyReelContainer::StartSpin() { spinStarts = StartRoutine(DelaySpinStarts()); }

Routine LegacyReelContainer::DelaySpinStarts() {
  while (startedReels < reels.size()) {
    const float delay = reels[startedReels].startDelay;
    if (delay > 0 && !StaysLocked(static_cast<int>(startedReels))) co_await Seconds(delay);
    StartNextReel();
  }
}

void LegacyReelContainer::StartNextReel() {
  // Counted before the reel spins, because one without a wind-up may report its start at once, and
  // CheckForIndividualReelNotStarted would still take it for waiting.
  const size_t reel = startedReels++;
  if (!StaysLocked(static_cast<int>(reel))) return reels[reel].reelReference->Spin(spinSettings.spinSpeed);
  // A locked reel sends no start event, so nobody else would ask whether the row is complete.
  TellWhenAllHaveStarted();  // it may be the last one
}

bool LegacyReelContainer::CheckForIndividualReelNotStarted(int reel) const {
  return reel >= static_cast<int>(startedReels) || Has(reels.at(reel).reelReference->State(), ReelState::Winding);
}

void LegacyReelContainer::IndividualReelStarted_Handler(int reelIndex) {
  if (!std::exchange(reelsAreSpinning, true)) InvokeFirstReelStarted();
  InvokeReelStarted(reelIndex);
  // It was slammed while it wound up, and the stops have come meanwhile.
  LegacyReel& reel = *reels.at(reelIndex).reelReference;
  if (!reelStops.empty() && Has(reel.State(), ReelState::Slamming)) reel.SlamToStop();
  TellWhenAllHaveStarted();
}

void LegacyReelContainer::TellWhenAllHaveStarted() {
  if (!reelsAreSpinning || allHaveStarted) return;
  for (int i = 0; i < ReelCount(); ++i) {
    if (CheckForIndividualReelNotStarted(i)) return;
  }
  // Set before the event, so that a listener whose action leads back here doesn't cause it a
  // second time.
  allHaveStarted = true;
  InvokeAllReelsStarted();
  MonitorSpin();
}

// They land

void LegacyReelContainer::SetReelStops(const std::vector<int>& newReelStops) {
  if (newReelStops.size() != reels.size()) {
    Platform::Log::Error("Invalid number of reel stops: " + std::to_string(newReelStops.size()));
    return;
  }
  for (size_t i = 0; i < reels.size(); ++i) reels[i].reelReference->SetReelStop(newReelStops[i]);
  // WaitForSpin takes a filled list as the sign to land, so it is filled after the reels have
  // their stops.
  reelStops = newReelStops;
}

void LegacyReelContainer::MonitorSpin() {
  // Two of these routines would land reels twice over. The remaining time is a member, so the new
  // one goes on counting where the old one was.
  spinStops.Stop();
  spinStops = StartRoutine(WaitForSpin());
}

Routine LegacyReelContainer::WaitForSpin() {
  while (remainingSpinTime > 0) {
    co_await NextFrame();
    remainingSpinTime -= Clock::FrameTime();
  }
  while (reelStops.empty()) co_await NextFrame();
  for (const auto& reel : reels) {
    if (Has(reel.reelReference->State(), ReelState::Spinning | ReelState::Slamming)) reel.reelReference->SlamToStop();
  }
  // Reels that are held are passed over, and looked at again until they are let go.
  for (bool someAreHeld = true; someAreHeld;) {
    someAreHeld = false;
    for (size_t i = 0; i < reels.size(); ++i) {
      const Ref<LegacyReel> reel = reels[i].reelReference;
      if (Has(reel->State(), ReelState::SpinForever)) {
        someAreHeld = true;
      } else if (Has(reel->State(), ReelState::Spinning)) {
        if (reels[i].stopDelay > 0) co_await Seconds(reels[i].stopDelay);
        // The reel may have been slammed during the delay. If it was held or has landed meanwhile,
        // SpinToStop itself does nothing.
        if (!Has(reel->State(), ReelState::Slamming)) reel->SpinToStop();
        // The search begins again at the first reel. If reel 0 is held while reel 1 lands, and is
        // then let go, it lands before reel 2.
        if (someAreHeld) break;  // one before it may have been let go
      }
    }
    if (someAreHeld) co_await NextFrame();
  }
}

void LegacyReelContainer::Slam() {
  if (!reelsAreSpinning || PreventSlam) return;
  remainingSpinTime = 0;
  spinStarts.Stop();
  while (startedReels < reels.size()) StartNextReel();
  allHaveStarted |= WillLand();  // at once, so that nobody hears of the start any more
  bool slammed = false;
  for (const auto& settings : reels) {
    LegacyReel& reel = *settings.reelReference;
    if (HasAny(reel.State(), ReelState::Stopped | ReelState::Bouncing | ReelState::Slamming)) continue;
    // Asked before the slam: without a bounce the last reel may come to rest inside that call, and
    // ClearSpin would have made it forget its stop.
    slammed |= reel.KnowsItsStop() || reel.allowSlamQueue;
    reel.SlamToStop();
  }
  if (slammed) InvokeSlam(-1);
  // Reels that couldn't be slammed yet are landed by this routine as soon as the stops are there,
  // since no spin time is left.
  if (reelsAreSpinning) MonitorSpin();
}

void LegacyReelContainer::IndividualReelStopped_Handler(int reelIndex) {
  InvokeReelStopped(reelIndex);
  const auto rests = [](const auto& reel) { return Has(reel.reelReference->State(), ReelState::Stopped); };
  // A reel slammed while winding up never reports a start. Its stop may therefore be what
  // completes the row, and so the question is asked here too.
  if (startedReels < reels.size() || !std::ranges::all_of(reels, rests)) return TellWhenAllHaveStarted();
  // All is cleared before the last event, because a listener may begin the next spin from it, and
  // clearing afterwards would wipe that out.
  ClearSpin();
  startedReels = 0;  // whoever heard of this one may have stopped the others, and is answered already
  reelsAreSpinning = false;
  InvokeAllReelsStopped();
}

void LegacyReelContainer::ClearSpin() {
  StopRoutines();
  reelStops.clear();
  for (const auto& reel : reels) reel.reelReference->ClearSpin();
}

void LegacyReelContainer::CancelSpin() {
  if (reelAudioPlayer) reelAudioPlayer->StopSpinSound();
  StopRoutines();
  // Reels that never started count as started, or the handler would not take the last stop for the
  // end of the spin.
  startedReels = reels.size();
  allHaveStarted = true;  // nobody hears of it any more
  for (const auto& reel : reels) reel.reelReference->CancelSpin();
}

void LegacyReelContainer::IndividualReelSlammed_Handler(int reelIndex) {
  if (reelsAreSpinning) InvokeSlam(reelIndex);
}

void LegacyReelContainer::IndividualReelBounced_Handler(int reelIndex) {
  if (reelsAreSpinning) InvokeReelBounced(reelIndex);
}

// They are held

void LegacyReelContainer::SpinForever(bool spinForever, const std::vector<int>& reelIndices) {
  queueingSpinForever = true;
  if (reelIndices.empty()) {
    for (int i = 0; i < ReelCount(); ++i) SpinForever(spinForever, i);
  } else {
    for (const int i : reelIndices) SpinForever(spinForever, i);
  }
  queueingSpinForever = false;
  // While the flag was set, the single changes did not restart the routine. Holding five reels
  // thus restarts it once, not five times.
  IndividualReelSpinForeverChanged_Handler(-1, spinForever);
}

void LegacyReelContainer::SpinForever(bool spinForever, int reelIndex) {
  if (reelIndex >= 0 && reelIndex < ReelCount()) reels[reelIndex].reelReference->SpinForever(spinForever);
}

// One that was about to land is held now.
void LegacyReelContainer::IndividualReelSpinForeverChanged_Handler(int, bool spinForever) {
  // WaitForSpin ends once no reel is left to be told to land, even if some are still splicing. One
  // that is held then needs it anew, while letting go needs nothing, as held reels are looked at
  // in every frame.
  if (spinForever && !queueingSpinForever && reelsAreSpinning && allHaveStarted) MonitorSpin();
}

void LegacyReelContainer::PreventIndividualReelSlam(bool prevent) {
  for (const auto& reel : reels) reel.reelReference->PreventIndividualSlam = prevent;
}

}  // namespace Games::Shared
