/*
 * Draws what a pet has left or has reached: food and love, a power-up, experience and levels. The
 * SetData overloads store what they are given and bring texts, icons and bars into line with it.
 * Resource and power-up meters share one routine that redraws the bar frame by frame, and differ
 * in how they reckon the share that is left. That draining stops when a meter is disabled, and
 * OnEnabled takes it up again from the stored values. The level bar has a routine of its own that
 * runs to a fixed target.
 */
#include "PetMeters.h"

#include "PetNap.h"
#include "casino/icons/BundledPicture.h"
#include "casino/model/ICasinoModel.h"
#include "casino/views/Switch.h"
#include "engine/input/PointerDispatcher.h"
#include "engine/scenes/RectTransform.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

using Integration::CoinUtils;

static const Registered<PetResourceMeter> registeredPetResourceMeter;
static const Registered<PetPowerUpResourceMeter> registeredPetPowerUpResourceMeter;
static const Registered<PetExperienceMeter> registeredPetExperienceMeter;
static const Registered<PetProgressBar> registeredPetProgressBar;

// Food and love

void PetResourceMeter::Describe(Fields& fields) {
  AnimatedButton::Describe(fields);
  // Names and fields pair up by position, so both lists have to change together.
  fields("ProgressBar, CountdownClock, MeterActiveIcon, MeterDepletedIcon, ResourceCountTextField", progressBar,
         countdownClock, meterActiveIcon, meterDepletedIcon, resourceCountTextField);
  fields("ResourceCountTransform, StateAnimator, Tooltip", resourceCountTransform, stateAnimator, Tooltip);
}

void PetResourceMeter::OnCreated() {
  AnimatedButton::OnCreated();
  if (progressBar) progressBar->SetProgressBar(CalculateCurrentMeterPercentage());
}

void PetResourceMeter::OnEnabled() {
  AnimatedButton::OnEnabled();
  ShowProgress();
  if (stateAnimator && !StateAnimationToPlayOnEnable.empty()) stateAnimator->Play(StateAnimationToPlayOnEnable);
}

// The old routine is stopped first, so that two never write the same bar. An empty meter needs no
// routine, only one update of bar and icon.
void PetResourceMeter::ShowProgress() {
  depletion.Stop();
  if (CalculateCurrentMeterPercentage() > 0) {
    depletion = StartRoutine(DepleteResourceMeter(0));
  } else {
    if (progressBar) progressBar->SetProgressBar(0);
    ShowIcon(true);
  }
}

void PetResourceMeter::OnDisabled() {
  AnimatedButton::OnDisabled();
  depletion.Stop();
}

// The name is kept even when there is no animator, and OnEnabled plays it again.
void PetResourceMeter::PlayState(const char* state) {
  StateAnimationToPlayOnEnable = state;
  if (stateAnimator) stateAnimator->Play(state);
}

void PetResourceMeter::SetData(const PetData& petData, const PetResourceData& petResourceData) {
  // Both flags must be set before the other SetData is called, as that works out the percentage
  // from them. A nap counts as a pause, which keeps its far-off expiration time out of the
  // reckoning.
  PausedState = !petData.Active || !petData.Awake || IsNapping(petResourceData);
  petAsleep = !petData.Awake;
  SetData(petResourceData);
  if (countdownClock && petData.Awake) {
    if (PausedState) {
      // Milliseconds are cut to seconds, 90,000 to 90, and the clock is stopped at once, so that
      // the time left stands still.
      countdownClock->SetStartingTime(petResourceData.TimeRemaining / 1000);
      countdownClock->StopCountdown();
    } else {
      CountDown(countdownClock, petResourceData.ExpirationTime);
    }
  }
  // Sleep is asked first, since a sleeping pet is marked as paused too.
  PlayState(petAsleep ? "Inactive" : PausedState ? "Paused" : "Active");
}

void PetResourceMeter::SetData(const PetResourceData& petResourceData) {
  UpdateProgressBarDepletionValues(petResourceData.StartingPercentage, petResourceData.LastUpdatedTime,
                                   petResourceData.ExpirationTime);
  UpdateResourceCount(petResourceData.AvailableCount);
}

void PetResourceMeter::UpdateProgressBarDepletionValues(float startingPercent, std::int64_t startTime,
                                                        std::int64_t expirationTime) {
  static constexpr float glide = 0.75f;
  depletion.Stop();
  startingPercentage = startingPercent;
  depletionStartTime = startTime;
  depletionExpirationTime = expirationTime;
  // While the meter is not running the values are only kept. OnEnabled draws them later.
  if (!Running()) return;
  if (progressBar) progressBar->SetProgressBar(CalculateCurrentMeterPercentage(), glide, false);
  // The routine waits as long as the bar glides. Without the delay it would write over the glide
  // in the first frame.
  depletion = StartRoutine(DepleteResourceMeter(glide));
}

void PetResourceMeter::UpdateResourceCount(int count) {
  if (resourceCountTextField) resourceCountTextField->SetText(CoinUtils::ConvertNumberToCoinString(count));
  Switch(resourceCountTransform, count > 0);
}

// A straight line from startingPercentage at the start time down to 0 at the expiration time. With
// 0.8 at 1,000 and the end at 5,000, a server time of 2,000 gives 0.8 - 0.8 * 0.25 = 0.6. A
// sleeping pet reads as empty, a paused one keeps its starting value.
float PetResourceMeter::CalculateCurrentMeterPercentage() const {
  if (petAsleep) return 0;
  if (PausedState || startingPercentage == 0) return startingPercentage;
  const std::int64_t now = ICasinoModel::Instance()->ServerTime();
  if (now >= depletionExpirationTime) return 0;
  return startingPercentage - startingPercentage * (static_cast<float>(now - depletionStartTime) /
                                                    static_cast<float>(depletionExpirationTime - depletionStartTime));
}

// Draws at least once, even when paused, so that bar and icon fit new data. Each frame reckons
// afresh from the server's time, so slow frames add no error. The pass that reaches 0 still draws
// the empty bar and swaps the icons before the loop ends.
Routine PetResourceMeter::DepleteResourceMeter(float delay) {
  if (delay > 0) co_await Seconds(delay);
  for (bool goesOn = true; goesOn;) {
    const float percentage = CalculateCurrentMeterPercentage();
    if (progressBar) progressBar->SetProgressBar(percentage);
    ShowIcon(percentage <= 0);
    goesOn = !PausedState && percentage > 0;
    if (goesOn) co_await NextFrame();
  }
}

void PetResourceMeter::ShowIcon(bool isDepleted) {
  if (!meterActiveIcon || !meterDepletedIcon) return;
  meterActiveIcon->SetActive(!isDepleted);
  meterDepletedIcon->SetActive(isDepleted);
}

// Power-ups

void PetPowerUpResourceMeter::Describe(Fields& fields) {
  PetResourceMeter::Describe(fields);
  fields(NAMED(iconContainer, activeStateTransform, activeGlowStateTransform, inactiveStateTransform));
  fields(NAMED(bingoPausedTooltip, bingoLowBetTooltip, bingoMaxBallsTooltip, increasedPlayerExperiencePausedTooltip,
               increasedVipExperiencePausedTooltip, increasedWinsPausedTooltip, tournamentPausedTooltip,
               tournamentIntermissionTooltip));
}

// The data and the pause flag are stored before ShowProgress, which reads the share from them.
// Without a power-up the bar is emptied and the clock stopped, and nothing below that is touched.
void PetPowerUpResourceMeter::SetData(const std::optional<PetPowerUpData>& powerUp) {
  currentPowerUpData = powerUp;
  PausedState = powerUp && powerUp->Paused;
  ShowProgress();
  Switch(activeStateTransform, powerUp.has_value());
  Switch(inactiveStateTransform, !powerUp);
  Switch(activeGlowStateTransform, powerUp && powerUp->AssignedToPet && !powerUp->Paused);
  if (!powerUp) {
    if (countdownClock) countdownClock->StopCountdown();
    return;
  }
  if (iconContainer) BundledPicture::Show(*iconContainer, powerUp->ThumbnailAssetData);
  PlayIcon();
  UpdateResourceCount(powerUp->AvailableCount);
  // An unassigned power-up gets its picture and count, but leaves before the clock is set.
  if (!powerUp->AssignedToPet) return PlayState("Inactive");
  if (countdownClock && powerUp->Paused) {
    countdownClock->SetStartingTime(powerUp->TimeRemaining / 1000);
    countdownClock->StopCountdown();
  } else {
    CountDown(countdownClock, powerUp->ExpirationTime);
  }
  PlayState(powerUp->Paused ? "Paused" : "Active");
}

// The animator sits on the picture and not on its container, so nothing plays while there is no
// picture.
void PetPowerUpResourceMeter::PlayIcon() {
  const Ref<BundledPicture> icon = iconContainer ? iconContainer->Get<BundledPicture>() : nullptr;
  const Ref<Animator> animator = icon && icon->Picture() ? icon->Picture()->Get<Animator>() : nullptr;
  if (animator) animator->Play("Enabled");
}

void PetPowerUpResourceMeter::UpdateResourceCount(int count) {
  PetResourceMeter::UpdateResourceCount(count);
  // The base shows the container for a count above 0, so it has to be hidden after that call, not
  // before.
  Switch(resourceCountTransform, false);
}

// The share of StartingDuration that is left: 150,000 of 600,000 gives 0.25. A paused power-up
// reads its stored remainder, so the server's clock does not drain it. Past the end the difference
// is negative and is held at 0, which also ends the routine.
float PetPowerUpResourceMeter::CalculateCurrentMeterPercentage() const {
  if (!currentPowerUpData || currentPowerUpData->StartingDuration <= 0) return 0;
  const PetPowerUpData& powerUp = *currentPowerUpData;
  const std::int64_t left =
      powerUp.Paused ? powerUp.TimeRemaining : powerUp.ExpirationTime - ICasinoModel::Instance()->ServerTime();
  return std::max(static_cast<float>(left) / static_cast<float>(powerUp.StartingDuration), 0.0f);
}

void PetPowerUpResourceMeter::OnEnabled() {
  PetResourceMeter::OnEnabled();
  for (const auto& tooltip : StateTooltips()) tooltip->SetActive(false);
  if (currentPowerUpData) PlayIcon();
}

void PetPowerUpResourceMeter::OnInputClick() {
  // The base hears of the click only when no tooltip was shown or hidden by it.
  if (!ShowPausedPowerUpTooltip()) PetResourceMeter::OnInputClick();
}

// Only those that there are.
PetPowerUpResourceMeter::Tooltips PetPowerUpResourceMeter::StateTooltips() const {
  Tooltips all{bingoPausedTooltip,
               bingoLowBetTooltip,
               bingoMaxBallsTooltip,
               increasedPlayerExperiencePausedTooltip,
               increasedVipExperiencePausedTooltip,
               increasedWinsPausedTooltip,
               tournamentIntermissionTooltip,
               tournamentPausedTooltip};
  // Missing tooltips are dropped here, so that callers can use the references unchecked.
  std::erase_if(all, [](const auto& tooltip) { return !tooltip; });
  return all;
}

// The tap that takes it away does nothing else.
bool PetPowerUpResourceMeter::TooltipShowing() const {
  using enum Foundation::ComponentState;
  return std::ranges::any_of(StateTooltips(), [](const auto& tooltip) { return tooltip->VisualState() != Hidden; });
}

// The type decides first, then the reason for the pause. Where the view lacks a special tooltip
// the general one steps in. The result can still be null, and then the tap counts as an ordinary
// click.
Ref<Foundation::AnimatedComponent> PetPowerUpResourceMeter::TooltipFor(const PetPowerUpData& powerUp) const {
  const auto either = [](const auto& special, const auto& general) { return special ? special : general; };
  switch (powerUp.PowerUpType) {
    case PetPowerUpType::ExtraBingoBalls:
      if (powerUp.PauseReason == PetPowerUpPauseReason::InvalidBet)
        return either(bingoLowBetTooltip, bingoPausedTooltip);
      if (powerUp.PauseReason == PetPowerUpPauseReason::DeliverableAtMaximum) {
        return either(bingoMaxBallsTooltip, bingoPausedTooltip);
      }
      return bingoPausedTooltip;
    case PetPowerUpType::IncreasedTournamentPoints:
      return powerUp.PauseReason == PetPowerUpPauseReason::InvalidTournamentState
                 ? either(tournamentIntermissionTooltip, tournamentPausedTooltip)
                 : tournamentPausedTooltip;
    case PetPowerUpType::ExtraVIPExperience:
      return increasedVipExperiencePausedTooltip;
    case PetPowerUpType::IncreasedPlayerExperience:
      return increasedPlayerExperiencePausedTooltip;
    case PetPowerUpType::IncreasedWins:
      return increasedWinsPausedTooltip;
    default:
      return {};
  }
}

bool PetPowerUpResourceMeter::ShowPausedPowerUpTooltip() {
  if (!currentPowerUpData || !currentPowerUpData->Paused) return false;
  const auto tooltip = TooltipFor(*currentPowerUpData);
  if (!tooltip) return false;
  // The tap that opens and the tap that closes both pass here, and the handler must be added only
  // once or the event would be raised twice.
  tooltip->ComponentHiddenEvent.AddUnique(this, &PetPowerUpResourceMeter::TooltipHiddenHandler);
  if (tooltip->ShownOrShowing()) {
    tooltip->Hide();
  } else {
    tooltip->Show();
    PointerDispatcher::Renew(this);  // many tap twice
  }
  return true;
}

void PetPowerUpResourceMeter::TooltipHiddenHandler(Foundation::IVisualComponent& tooltip) {
  // The handler takes itself off, so one hiding raises one event. The next tap adds it again.
  tooltip.ComponentHiddenEvent.Remove(this, &PetPowerUpResourceMeter::TooltipHiddenHandler);
  PausedTooltipHiddenEvent();
}

// Experience

void PetExperienceMeter::Describe(Fields& fields) {
  AnimatedButton::Describe(fields);
  fields(NAMED(iconBounds, petExperienceText));
}

void PetExperienceMeter::SetData(std::int64_t petExperience) {
  if (petExperienceText) petExperienceText->SetText(CoinUtils::ConvertNumberToCoinString(petExperience));
}

RectTransform& PetExperienceMeter::IconBounds() const { return (iconBounds ? *iconBounds : Owner()).EnsureRect(); }

// Levels

void PetProgressBar::Describe(Fields& fields) {
  AnimatedButton::Describe(fields);
  fields(NAMED(levelText, progressBar, maxLevelBar, levelPrefix, levelBarAnimator));
}

// A full bar where there is no next level.
static float Share(std::int64_t part, std::int64_t whole) {
  // 30 of 120 gives 0.25. The test also keeps a whole of 0 out of the division.
  return whole > 0 ? static_cast<float>(part) / static_cast<float>(whole) : 1;
}

void PetProgressBar::SetData(const PetData& petData, float duration) {
  Show(petData.CurrentLevel, Share(petData.CurrentLevelExperience, petData.NextLevelExperience), duration, " ");
}

void PetProgressBar::SetData(const PetPowerUpData& powerUp, float duration) {
  maxLevel = powerUp.MaxLevel;
  Show(powerUp.Level, Share(powerUp.CurrentExperience, powerUp.NextLevelExperience), duration, "");
}

void PetProgressBar::Show(int level, float percent, float duration, const char* gap) {
  // Stores the new level and compares it with the old one in one step. As currentLevel begins at
  // 0, the first data with a higher level counts as a rise too.
  const bool isHigher = level > std::exchange(currentLevel, level);
  target = percent;
  // The old routine must end before anything else writes the same bar.
  filling.Stop();
  if (duration > 0 && Running() && progressBar) {
    filling = StartRoutine(AnimateBarProgress(percent, duration, isHigher));
    return;
  }
  if (progressBar) progressBar->fillAmount = percent;
  ShowLevel(gap);
}

void PetProgressBar::ShowLevel(const char* gap) {
  if (levelText) levelText->SetText(levelPrefix + gap + std::to_string(currentLevel));
  // For a pet maxLevel stays at -1, and the first test then keeps this bar hidden.
  Switch(maxLevelBar, maxLevel >= 0 && currentLevel >= maxLevel);
}

// Nobody sees it grow any more.
void PetProgressBar::OnDisabled() {
  AnimatedButton::OnDisabled();
  // A fill that was cut short jumps to its end, so that the bar is not found halfway later.
  if (progressBar && filling) progressBar->fillAmount = target;
}

// A new level begins with an empty bar, after the old one has been filled.
Routine PetProgressBar::AnimateBarProgress(float percent, float duration, bool forceFillBar) {
  if (levelBarAnimator) levelBarAnimator->Play("ProgressIncrease");
  const float start = std::clamp(progressBar->fillAmount, 0.0f, 1.0f);
  if (!forceFillBar) {
    // Without a new level a smaller share is filled from empty, so the bar does not run backwards.
    co_await Fill(percent < start ? 0 : start, percent, duration);
    co_return;
  }
  const float toFull = 1 - start;
  // The time is split by distance, so that both parts run equally fast. From 0.6 to 0.2 of the
  // next level in 3 seconds, the 0.4 up to full take 2 seconds and the 0.2 take the last one. A
  // full bar that goes to 0 has no distance, and the test avoids dividing by it.
  const float fillTime = toFull + percent > 0 ? duration * toFull / (toFull + percent) : 0;
  co_await Fill(start, 1, fillTime);
  ShowLevel("");
  if (levelBarAnimator) levelBarAnimator->Play("ProgressFull");
  co_await Fill(0, percent, duration - fillTime);
}

// The loop ends short of the goal, so the exact value is written after it. A duration of 0 skips
// the loop and sets the bar at once. The bar is not tested here, as Show starts the animation only
// when there is one.
Routine PetProgressBar::Fill(float from, float to, float duration) {
  for (float elapsed = 0; elapsed < duration; elapsed += Clock::FrameTime()) {
    progressBar->fillAmount = std::lerp(from, to, elapsed / duration);
    co_await NextFrame();
  }
  progressBar->fillAmount = to;
}

}  // namespace Vorq::Casino
