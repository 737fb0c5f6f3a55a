/*
 * Plays the clips of one float and drives its two meters, a lit one for a picked float and a dim
 * one for the rest. The flag "selected" remembers the pose, so that enabling the component again
 * restores it. SetMeter gives the meters their value and EnableWinMeter brings one of them up,
 * each without the other; the step at the end brings up the lit meter, lets it roll and finishes
 * when the roll is done.
 */
#include "BobberPickDisplay.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::MarrOzzo_5R_720W {

using namespace AnimationExtensions;

static const Registered<BobberPickDisplay> registeredBobberPickDisplay;
static const Registered<BobberDisplayDelay> registeredBobberDisplayDelay;

static constexpr char STACKED_WILD[] = "WY";  // stacks by itself, without a crown

void BobberPickDisplay::Describe(Fields& fields) {
  fields(NAMED(idleAnimationPlayer, selectionAnimationPlayer, winMeterAnimationPlayer, pickingIdleAnimation,
               revealingIdleAnimation, selectedAnimation, notSelectedAnimation, winMeterIntroAnimation,
               winMeterIdleAnimation, highlight, winMeter, dimWinMeter, litSymbolAwards, dimSymbolAwards));
}

static bool Play(const Ref<ClipPlayer>& player, const Ref<Clip>& clip) {
  return EnsureClip(player, clip) && player->Play(clip->name);
}

void BobberPickDisplay::OnEnabled() {
  if (!selected) return StartPickingIdle();
  SnapSelected(false);
  StartRevealingIdle();
}

void BobberPickDisplay::DisplayHighlight(bool show) {
  if (highlight) highlight->SetActive(show);
}

// The float

void BobberPickDisplay::StartPickingIdle() { Play(idleAnimationPlayer, pickingIdleAnimation); }

// Goes on where the other one is, so that nothing jumps.
void BobberPickDisplay::StartRevealingIdle() {
  if (!EnsureClip(idleAnimationPlayer, revealingIdleAnimation)) return;
  if (EnsureClip(idleAnimationPlayer, pickingIdleAnimation)) {
    // Carried over as a share and not in seconds, so that clips of different length still match: 1
    // s into a clip of 4 s is 0.25, which is 0.5 s into one of 2 s.
    const float share = idleAnimationPlayer->State(pickingIdleAnimation->name)->NormalizedTime();
    idleAnimationPlayer->State(revealingIdleAnimation->name)->SetNormalizedTime(share);
  }
  idleAnimationPlayer->Play(revealingIdleAnimation->name);
}

void BobberPickDisplay::StopIdle() {
  if (idleAnimationPlayer) idleAnimationPlayer->Stop();
}

float BobberPickDisplay::PlaySelected() {
  // Set before the clip is tried, so that OnEnabled knows the float was picked even when there is
  // nothing to play and -1 comes back.
  selected = true;
  if (!Play(selectionAnimationPlayer, selectedAnimation)) return -1;
  StartRevealingIdle();
  return selectedAnimation->length;
}

float BobberPickDisplay::PlayNotSelected() {
  selected = false;
  return Play(selectionAnimationPlayer, notSelectedAnimation) ? notSelectedAnimation->length : -1;
}

void BobberPickDisplay::SnapSelected(bool snapToFirstFrame) {
  selected = !snapToFirstFrame;
  if (!EnsureClip(selectionAnimationPlayer, selectedAnimation)) return;
  selectionAnimationPlayer->Stop();
  SampleAnimationWithoutPlaying(selectionAnimationPlayer, selectedAnimation, snapToFirstFrame ? 0.0f : -1.0f);
}

void BobberPickDisplay::SnapNotSelected() {
  selected = false;
  if (EnsureClip(selectionAnimationPlayer, notSelectedAnimation)) {
    SampleAnimationWithoutPlaying(selectionAnimationPlayer, notSelectedAnimation);
  }
}

// What it has brought

void BobberPickDisplay::EnableWinMeter(bool enable, bool snap, bool enableDimMeter) {
  const auto show = [](const Ref<RollupMeterBase>& meter, bool isShown) {
    if (meter) meter->Owner().SetActive(isShown);
  };
  if (!enable) {
    winMeterIntro.Stop();
    show(winMeter, false);
    return show(dimWinMeter, false);
  }
  // The dim meter gets neither intro nor beat, and the lit one stays as it is.
  if (enableDimMeter) return show(dimWinMeter, true);
  if (!winMeter) return;
  const bool wasHidden = !winMeter->Owner().Active();
  // Up already and no intro held: a repeated call must not start the beat again. With an intro
  // still held the call goes on and cuts it short, even without "snap".
  if (!wasHidden && !winMeterIntro) return;
  show(winMeter, true);
  if (wasHidden && !snap) {
    winMeterIntro = StartRoutine(ShowWinMeter());
    return;
  }
  // Stopped first, or its wait would run out later and start the beat a second time.
  winMeterIntro.Stop();
  SampleAnimationWithoutPlaying(winMeterAnimationPlayer, winMeterIntroAnimation);
  BeatInTime();
}

Routine BobberPickDisplay::ShowWinMeter() {
  if (Play(winMeterAnimationPlayer, winMeterIntroAnimation)) co_await Seconds(winMeterIntroAnimation->length);
  BeatInTime();
}

void BobberPickDisplay::BeatInTime() {
  if (!EnsureClip(winMeterAnimationPlayer, winMeterIdleAnimation)) return;
  const std::string& idle = winMeterIdleAnimation->name;
  const Ref<ClipState> leader =
      ActiveWinMeter && ActiveWinMeter != winMeterAnimationPlayer ? ActiveWinMeter->State(idle) : Ref<ClipState>();
  // Copied before Play: when the other meter is 0.3 s into its beat, this one joins in at 0.3 s.
  // Without another meter it plays from its own state.
  if (leader) winMeterAnimationPlayer->State(idle)->time = leader->time;
  winMeterAnimationPlayer->Play(idle);
}

void BobberPickDisplay::SetMeter(std::int64_t meterValue, bool dontSnap) {
  if (dimWinMeter) dimWinMeter->SetValue(meterValue);
  if (winMeter) dontSnap ? winMeter->ChangeValue(meterValue) : winMeter->SetValue(meterValue);
}

void BobberPickDisplay::ResetDisplay(bool resetSelected) {
  SetMeter(0, false);
  // With "enable" false the other two arguments don't matter: both meters go.
  EnableWinMeter(false, true, true);
  DisplayHighlight(false);
  if (resetSelected) SnapSelected(true);
  for (const auto& awards : {litSymbolAwards, dimSymbolAwards}) {
    if (awards) awards->ResetDisplay();
  }
}

void BobberPickDisplay::DisplayMultiplier(int multiplier, bool lit) {
  if (Awards(lit)) Awards(lit)->ShowMultiplier(multiplier);
}

void BobberPickDisplay::DisplayFreeGames(int gamesAwarded, bool lit) {
  if (Awards(lit)) Awards(lit)->ShowExtraSpins(gamesAwarded);
}

void BobberPickDisplay::DisplayKingStack(const std::string& stackedSymbol, bool lit) {
  // A lit symbol gets its crown whichever it is, a dim one unless it is WY. The crown is animated
  // just for the lit one.
  if (Awards(lit)) Awards(lit)->ShowSymbol(stackedSymbol, lit || stackedSymbol != STACKED_WILD, lit);
}

void BobberPickDisplay::DisplayWild(bool lit) {
  if (Awards(lit)) Awards(lit)->ShowWild();
}

// The step

void BobberDisplayDelay::Perform() {
  currentDelay = bobberPickDisplay ? bobberPickDisplay->WinMeter() : nullptr;
  // Without a float or a lit meter the step finishes at once, so that whoever waits for it is not
  // held up.
  if (displayAction != DisplayAction::Rollup || !currentDelay) return Finish();
  bobberPickDisplay->EnableWinMeter(true, false, false);
  currentDelay->PerformDelayAction({this, &BobberDisplayDelay::RolledUp});
}

void BobberDisplayDelay::RolledUp(IDelayElement&) {
  // Emptied before Finish, so that a Rest coming after it finds no roll to interrupt.
  currentDelay = {};
  Finish();
}

void BobberDisplayDelay::Rest() {
  if (const auto rolling = std::exchange(currentDelay, {})) rolling->InterruptReset(false);
}

}  // namespace Games::MarrOzzo_5R_720W
