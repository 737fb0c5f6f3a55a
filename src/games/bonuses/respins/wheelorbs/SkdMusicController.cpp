/*
 * Plays one loop at a time and chooses the next when the current one has run through, by how many
 * cells are still open. Begin loads the first loop and starts the routine that goes on from there,
 * asking GetNextLevel each time. The volume is shared by loops and fades, so a loop that starts
 * during a fade joins in at the level reached. PlayTerminator and Cleanup stop the routine before
 * they stop the loop. The steps at the end let a flow start, fade and finish the music.
 */
#include "SkdMusicController.h"

#include "games/core/flow/StaticObjectManager.h"

namespace Games::Shared {

static const Registered<SkdMusicController> registeredSkdMusicController;
static const Registered<DelayedSkdStartBgm> registeredDelayedSkdStartBgm;
static const Registered<SkdFadeBgmDelay> registeredSkdFadeBgmDelay;
static const Registered<DelayedSkdPlayTerminator> registeredDelayedSkdPlayTerminator;

void SkdMusicController::OnCreated() {
  if (!reelContainer) return;
  unlockedReels = reelContainer->ReelCount();
  reelContainer->ReelBounced.Add(this, &SkdMusicController::ReelBounced);
}

// Null also for a level without a loop, so callers can use loopHolder without a test of their own.
const SkdMusicController::BonusMusicLevel* SkdMusicController::LevelCalled(int level) const {
  const auto found = std::ranges::find(musicLevels, level, &BonusMusicLevel::level);
  return found == musicLevels.end() || !found->loopHolder ? nullptr : &*found;
}

void SkdMusicController::ReelBounced(int) {
  hasSpunReels = true;
  unlockedReels = 0;
  for (int i = 0; i < reelContainer->ReelCount(); ++i) {
    const auto& reel = reelContainer->reels[i];
    const SkdSymbolData* const symbol = dataForwarder ? dataForwarder->SymbolAt(i) : nullptr;
    // A cell that still spins counts as open even if the reply has locked it, so the music does
    // not run ahead of what the player sees.
    unlockedReels += (!reel->locked && !(symbol && symbol->Locked)) || reel->IsSpinning();
  }
}

// Up one by one, and down again when there are more open cells.
int SkdMusicController::GetNextLevel(int currentLevel) {
  // With no open cell there is no landing to set the flag.
  if (reelContainer && reelContainer->GetNumberOfUnlockedReels() == 0) hasSpunReels = true;
  if (IsWinCycle) return currentLevel == 1 ? 2 : 3;
  if (!hasSpunReels || unlockedReels > 7) return 1;
  // With 4 open cells, level 1 leads to 2 and then to 3. With 5 to 7 open it is 2, even coming
  // from 3, and above 7 it is 1.
  return currentLevel == 1 || unlockedReels > 4 ? 2 : 3;
}

void SkdMusicController::PlayLoop(const Ref<AudioHolder>& loop) {
  StopLoop();
  channel = loop;
  channel->loop = true;
  channel->Load(true, {this, [this](AudioHolder& loaded) {
                         // Loading may end after another loop has taken over, and then this one
                         // must stay silent.
                         if (channel == &loaded) loaded.Play(volume);
                       }});
}

void SkdMusicController::StopLoop() {
  if (const auto last = std::exchange(channel, nullptr)) last->Stop(false);
}

Routine SkdMusicController::ContinueOrStartNextBgm(int currentLevel) {
  while (channel && channel->clip) {
    // Waiting for the clip's length puts the change at the end of a round. The lower bound keeps a
    // clip without length from turning this into a busy loop.
    co_await RealSeconds(std::max(0.1f, channel->clip->Length()));
    const BonusMusicLevel* const next = LevelCalled(GetNextLevel(currentLevel));
    if (!next) co_return;
    currentLevel = next->level;
    // The same loop simply goes on, since restarting it would be heard.
    if (next->loopHolder != channel) PlayLoop(next->loopHolder);
  }
}

// As soon as it is loaded.
void SkdMusicController::Begin(int level, float startVolume, const Event<>& begun) {
  const BonusMusicLevel* const first = LevelCalled(level);
  if (!first) return begun();
  const Ref<AudioHolder> loop = first->loopHolder;
  loop->Load(true, {this, [this, loop, level, startVolume, begun](AudioHolder&) {
                      // If a loop was started while this one loaded, it is kept, and no second
                      // routine is begun. The caller is told either way.
                      if (!channel) {
                        volume = startVolume;
                        PlayLoop(loop);
                        StartRoutine(ContinueOrStartNextBgm(level));
                      }
                      begun();
                    }});
}

void SkdMusicController::StartInitialBgm(float fadeDuration, bool snap, const Event<>& callback) {
  if (!snap) {
    // Starts silent. If a snap came during loading, the fade is left out, as it would pull the
    // volume away from full.
    return Begin(
        1, 0, {this, [this, fadeDuration, callback] { snapped ? callback() : StartFade(1, fadeDuration, callback); }});
  }
  snapped = true;
  Begin(1, 1, {this, [this, callback] {
                 // Needed even after Begin, which leaves the volume alone when a loop already
                 // plays; it also ends a running fade.
                 SetBgmVolume(1);
                 callback();
               }});
}

void SkdMusicController::PlayTerminator(const Event<>& callback) {
  StopRoutines();
  fade = {};
  // The chord is found by the loop that plays, so this must come before StopLoop empties the
  // channel.
  const auto last = std::ranges::find(musicLevels, channel, &BonusMusicLevel::loopHolder);
  const Ref<AudioHolder> end = channel && last != musicLevels.end() ? last->termHolder : nullptr;
  StopLoop();
  if (!end) return callback();
  end->Play({this, [callback](AudioHolder&) { callback(); }});
}

void SkdMusicController::SetBgmVolume(float newVolume) {
  fade.Stop();
  volume = newVolume;
  if (channel) channel->SetPlaybackVolume(volume);
}

void SkdMusicController::StartFade(float endVol, float duration, const Event<>& callback) {
  fade.Stop();
  if (const auto started = StartRoutine(FadeBgmRoutine(endVol, duration, callback))) fade = started;
}

Routine SkdMusicController::FadeBgmRoutine(float endVol, float duration, Event<> callback) {
  const float startVol = volume;
  for (float elapsed = Clock::FrameTime(); elapsed < duration; elapsed += Clock::FrameTime()) {
    // From 0 to 1 over 2 seconds, the volume is 0.25 after half a second.
    volume = std::lerp(startVol, endVol, elapsed / duration);
    if (channel) channel->SetPlaybackVolume(volume);
    co_await NextFrame();
  }
  volume = endVol;
  if (channel) channel->SetPlaybackVolume(volume);
  // Cleared before the callback, so that a fade started from there keeps its handle.
  fade = {};
  callback();
}

// Swaps the clips and keeps the own holders, as the channel is compared by holder. Levels not
// given keep their clips.
void SkdMusicController::UpdateBgmClips(const std::vector<BonusMusicLevel>& levels) {
  const auto take = [](const Ref<AudioHolder>& own, const Ref<AudioHolder>& given) {
    if (!own || !given) return;
    own->clip = given->clip;
    own->Load(false);
  };
  for (const BonusMusicLevel& own : musicLevels) {
    const auto given = std::ranges::find(levels, own.level, &BonusMusicLevel::level);
    if (given == levels.end()) continue;
    take(own.loopHolder, given->loopHolder);
    take(own.termHolder, given->termHolder);
  }
}

void SkdMusicController::Cleanup() {
  StopRoutines();
  fade = {};
  hasSpunReels = snapped = IsWinCycle = false;
  StopLoop();
  for (const BonusMusicLevel& level : musicLevels) {
    if (level.loopHolder) level.loopHolder->Unload();
    if (level.termHolder) level.termHolder->Unload();
  }
}

void SkdMusicController::OnPowerHitGameLoaded(const std::string& feature, const INetworkData&, const INetworkData&) {
  if (feature.find("HoldAndRespin") == std::string::npos || !dataForwarder) return;
  unlockedReels = static_cast<int>(std::ranges::count(dataForwarder->SymbolData(), false, &SkdSymbolData::Locked));
  hasSpunReels = true;
  // No reel has landed after a return, so the count comes from the data. Minus 1 lets level 3
  // start directly: 8 open cells give 1, 6 give 2 and 4 give 3.
  Begin(GetNextLevel(-1), 1, {});
}

// Steps

void DelayedSkdStartBgm::Perform() {
  const auto music = StaticObjectManager::GetObject<SkdMusicController>();
  if (!music) return Step::InterruptReset(true);
  music->StartInitialBgm(fadeInDuration, false, {this, [this] { InterruptReset(true); }});
}

// Also the normal end of the step. Cut short, it brings the music to full volume at once, so what
// follows does not begin in silence.
void DelayedSkdStartBgm::InterruptReset(bool callDelayFinished) {
  if (const auto music = StaticObjectManager::GetObject<SkdMusicController>()) music->StartInitialBgm(0, true, {});
  Step::InterruptReset(callDelayFinished);
}

void SkdFadeBgmDelay::Perform() {
  if (!musicController) return Finish();
  musicController->FadeBgm(endVol, duration);
  // The fade runs in the controller; the step merely waits as long.
  StartRoutine(Wait());
}

Routine SkdFadeBgmDelay::Wait() {
  co_await Seconds(duration);
  Finish();
}

void SkdFadeBgmDelay::Rest() {
  StopRoutines();
  if (musicController) musicController->SetBgmVolume(endVol);
}

void DelayedSkdPlayTerminator::PerformDelayAction(const DelayCallback& delayFinished) {
  if (!musicController) return delayFinished(*this);
  musicController->PlayTerminator({this, [this, delayFinished] { delayFinished(*this); }});
}

}  // namespace Games::Shared
