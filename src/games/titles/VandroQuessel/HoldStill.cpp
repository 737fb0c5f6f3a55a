/*
 * When a reply asks for it, speeds up the reels, then stops those that will show a WX one by one,
 * with a mole, a bow and an arrow for each. ForwardData leaves a flag, Perform turns it into the
 * list left, DelayForTime works through that list, and Rest deals with whatever an interruption
 * leaves on it. Moles, bows and arrows are looked up by reel index, so each list needs an entry
 * for every reel that can have a target.
 */
#include "HoldStill.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::VandroQuessel {

using AnimationExtensions::PlayFromStart;

static const Registered<HoldStill> registeredHoldStill;

void HoldStill::Describe(Fields& fields) {
  fields(NAMED(reelContainer, reelStopsForwarder, moles, bows, arrows, shout, draw, hits));
}

void HoldStill::OnStarted() { reelContainer->ReelStarted.Add(this, &HoldStill::ReelStarted); }

void HoldStill::ForwardData(const INetworkData& reply) { runAway = reply.GetBoolData(); }

void HoldStill::ReelStarted(int reel) { arrows.at(reel)->Owner().SetActive(false); }

void HoldStill::Perform() {
  // Reading the flag uses it up, so one reply gives targets once. A list that still has entries is
  // kept, and the flag with it.
  if (left.empty() && std::exchange(runAway, false)) left = Targets();
  runs = !left.empty();
  runs ? TimedStep::Perform() : Finish();
}

// The upper half of a target has its eye, a little below the middle of the cell.
std::vector<HoldStill::Target> HoldStill::Targets() const {
  constexpr float rowHeight = 150, eyeHeight = -21;
  std::vector<Target> found;
  const std::vector<int>& stops = reelStopsForwarder->ReelStops();
  for (int i = 0; i < std::min(reelContainer->ReelCount(), static_cast<int>(stops.size())); ++i) {
    const Reel& reel = *reelContainer->reels[i];
    for (int row = 0; row < reel.ReelHeight(); ++row) {
      if (reel.ReelStrip()[reel.GetSafeReelStripIndex(stops[i] + row)] != "WX") continue;
      // With 3 rows the middle is 1, and rows 0, 1 and 2 give a y of 129, -21 and -171.
      const float middle = static_cast<float>(reel.ReelHeight() - 1) / 2;
      found.push_back(
          {i, {arrows.at(i)->Owner().localPosition.x, (middle - static_cast<float>(row)) * rowHeight + eyeHeight}});
      // One arrow per reel: the topmost WX is the target.
      break;
    }
  }
  return found;
}

Routine HoldStill::DelayForTime() {
  constexpr float listening = 0.75f, flight = 0.12f, cheering = 0.4f;
  Run(1.5f);
  shout->PerformDelayAction({});
  co_await Seconds(listening);
  for (size_t shot = 0; !left.empty(); ++shot) {
    // A copy, since the entry is erased before Hit reads it.
    const Target target = left.front();
    const Ref<ClipPlayer> mole = moles.at(target.reel);
    mole->Owner().SetActive(true);
    if (const auto& bow = bows.at(target.reel)) bow->HoldFrame("Crossbow_Sequence", 0);
    co_await Seconds(PlayFromStart(mole, "MoleComes"));
    draw->PerformDelayAction({});
    co_await Seconds(PlayFromStart(mole, "MoleShoots"));
    if (const auto& bow = bows.at(target.reel)) bow->Play("Crossbow_Sequence");
    const glm::vec3 from = arrows.at(target.reel)->Owner().Parent()->ToLocal(mole->Owner().WorldPosition());
    Aim(target);
    for (float time = 0; time < flight; time += Clock::FrameTime()) {
      SceneObject& arrow = arrows.at(target.reel)->Owner();
      arrow.localPosition.y = glm::mix(from.y, target.eye.y, time / flight);
      co_await NextFrame();
    }
    // Off the list before Hit, so that a Rest during the pauses below doesn't hit this reel again.
    left.erase(left.begin());
    Hit(target);
    // With two entries in hits, the third arrow and those after it repeat the second.
    if (!hits.empty()) hits[std::min(shot, hits.size() - 1)]->PerformDelayAction({});
    co_await Seconds(cheering);
    const float leaves = PlayFromStart(mole, "MoleGoes");
    // Earlier moles leave while the next one comes; the last one is waited for.
    if (left.empty()) co_await Seconds(leaves);
  }
}

void HoldStill::Rest() {
  TimedStep::Rest();
  if (!std::exchange(runs, false)) return;
  for (const Target& target : std::exchange(left, {})) Hit(target);
  for (const auto& mole : moles) {
    if (mole) mole->Owner().SetActive(false);
  }
  Run(1);
}

void HoldStill::Run(float speed) const {
  for (const auto& reel : reelContainer->reels) reel->ModifySpinSpeed(speed, 1);
}

void HoldStill::Aim(const Target& target) const {
  const auto& arrow = arrows.at(target.reel);
  arrow->Owner().SetActive(true);
  arrow->Pose("ArrowFlies");
}

// The reel lands there and then.
void HoldStill::Hit(const Target& target) const {
  Reel& reel = *reelContainer->reels.at(target.reel);
  reel.ModifySpinSpeed(1, 1);
  reel.SlamSpin(false, true, true);
  const auto& arrow = arrows.at(target.reel);
  arrow->Owner().SetActive(true);
  // The flight ends a frame short of the eye, and from Rest there is no flight at all, so the
  // height is set here.
  arrow->Owner().localPosition.y = target.eye.y;
  PlayFromStart(arrow, "ArrowSticks");
}

}  // namespace Games::VandroQuessel
