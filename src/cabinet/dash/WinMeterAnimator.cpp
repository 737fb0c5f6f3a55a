#include "WinMeterAnimator.h"

namespace Vorq::Cabinet {

using Foundation::AudioManager;

static const Registered<WinMeterAnimator> registeredWinMeterAnimator;

void WinMeterAnimator::Describe(Fields& fields) {
  fields("WinAnimator", winAnimator);
  fields("WinAnimationNames", winAnimationNames);
  fields("WinLoopSounds", winLoopSounds);
  fields("WinCompleteSounds", winCompleteSounds);
  fields("WinAnimEndStart", &WinMeterAnimator::WinAnimEndStart);
  fields("WinAnimComplete", &WinMeterAnimator::WinAnimComplete);
}

static void Load(const std::vector<Ref<AudioClip>>& clips) {
  for (const auto& clip : clips) {
    if (clip) AudioManager::GetGrouping().LoadAudioClip(clip);
  }
}

static void Unload(const std::vector<Ref<AudioClip>>& clips) {
  for (const auto& clip : clips) {
    if (clip) AudioManager::GetGrouping().UnloadAudioClip(clip->SoundId());
  }
}

void WinMeterAnimator::OnEnabled() {
  Load(winLoopSounds);
  Load(winCompleteSounds);
  Rest();
}

// As it is without a win, whatever its animator would begin with.
void WinMeterAnimator::Rest() {
  if (!winAnimator) return;
  winAnimator->Play("Idle");
  winAnimator->speed = 0;
  winAnimator->Evaluate();
}

void WinMeterAnimator::OnDisabled() {
  StopLoop();
  if (const auto sound = TerminatorSound()) AudioManager::GetGrouping().StopAllPlayback(sound->SoundId());
  Unload(winLoopSounds);
  Unload(winCompleteSounds);
}

void WinMeterAnimator::SetCustomRollupSounds(Ref<AudioClip> rollup, Ref<AudioClip> terminator) {
  Unload({customRollupSound, customRollupTerminatorSound});
  customRollupSound = rollup;
  customRollupTerminatorSound = terminator;
  Load({customRollupSound, customRollupTerminatorSound});
}

void WinMeterAnimator::AddCustomRollupSound(const Counted<CustomRollup>& rollup) {
  if (std::find(customRollupSounds.begin(), customRollupSounds.end(), rollup) != customRollupSounds.end()) return;
  customRollupSounds.push_back(rollup);
  Load(rollup->RollupSounds);
  Load(rollup->TerminatorSounds);
}

void WinMeterAnimator::RemoveCustomRollupSound(const Counted<CustomRollup>& rollup) {
  if (std::erase(customRollupSounds, rollup) == 0) return;
  Unload(rollup->RollupSounds);
  Unload(rollup->TerminatorSounds);
}

Counted<CustomRollup> WinMeterAnimator::GetMatchingCustomRollup(int winThresholdId) const {
  Counted<CustomRollup> best;
  for (const auto& rollup : customRollupSounds) {
    const bool fits = rollup->WinThreshold == winThresholdId || rollup->WinThreshold == CustomRollup::anyThreshold;
    if (fits && (!best || rollup->priority > best->priority)) best = rollup;
  }
  return best;
}

// The sound for this size of win. The last one stands for all that have none.
static Ref<AudioClip> SoundFor(size_t animation, const std::vector<Ref<AudioClip>>& sounds) {
  if (animation < sounds.size() && sounds[animation]) return sounds[animation];
  return sounds.empty() ? Ref<AudioClip>() : sounds.back();
}

float WinMeterAnimator::PlayWinAnimation(int winThresholdId) {
  if (!winAnimator || winAnimationNames.empty()) return 0;
  const auto count = static_cast<int>(winAnimationNames.size());
  currentAnimation = winThresholdId >= 1 && winThresholdId <= count ? static_cast<size_t>(winThresholdId - 1) : 0;
  winAnimator->speed = 1;
  winAnimator->Play(winAnimationNames[currentAnimation]);
  winAnimator->Evaluate();

  StopLoop();
  currentCustomRollup = GetMatchingCustomRollup(winThresholdId);
  if (!muteRollupSounds) {
    if (currentCustomRollup) {
      sequence = StartRoutine(PlayCustomRollupSounds(currentCustomRollup));
    } else {
      PlayLoop(customRollupSound ? customRollupSound : SoundFor(currentAnimation, winLoopSounds), true);
    }
  }
  return winAnimator->CurrentState().length;
}

Routine WinMeterAnimator::PlayCustomRollupSounds(Counted<CustomRollup> rollup) {
  const Clips& clips = rollup->RollupSounds;
  for (currentClip = 0; currentClip < clips.size(); ++currentClip) {
    const bool isLast = currentClip + 1 == clips.size();
    PlayLoop(clips[currentClip], isLast);
    if (isLast) co_return;
    co_await Seconds(clips[currentClip] ? clips[currentClip]->Length() : 0);
  }
}

Ref<AudioClip> WinMeterAnimator::TerminatorSound() const {
  if (!currentCustomRollup) {
    return customRollupTerminatorSound ? customRollupTerminatorSound : SoundFor(currentAnimation, winCompleteSounds);
  }
  const Clips& clips = currentCustomRollup->TerminatorSounds;
  if (clips.size() == 1) return clips[0];
  return currentClip < clips.size() ? clips[currentClip] : Ref<AudioClip>();
}

void WinMeterAnimator::WinAnimEndStart() {
  const auto sound = TerminatorSound();
  if (!muteRollupSounds && sound) AudioManager::GetGrouping().PlayClip(sound->SoundId());
  muteRollupSounds = false;
}

void WinMeterAnimator::StopWinAnimation() {
  if (Running()) Rest();
  StopLoop();
  muteRollupSounds = false;
}

void WinMeterAnimator::PlayLoop(const Ref<AudioClip>& clip, bool loop) {
  currentLoop = clip;
  if (clip) AudioManager::GetGrouping().PlayClip(clip->SoundId(), {.loop = loop});
}

void WinMeterAnimator::StopLoop() {
  sequence.Stop();
  if (currentLoop) AudioManager::GetGrouping().StopAllPlayback(currentLoop->SoundId());
  currentLoop = nullptr;
}

}  // namespace Vorq::Cabinet
