/*
 * Presents one fall of a cascade with three steps: one bounces the winning overlay symbols in
 * turn, one plays dust where symbols are removed, and one chooses the sound for the fall. The
 * first two work in DelayForTime, a routine whose waits set the length of the step, and keep what
 * is playing in members so that Rest can put it back. The dust and the sound ask
 * cascadingWinController for the current fall; the bounces depend on winsForwarder for their wins.
 */
#include "GlmBrCascadeSteps.h"

#include "games/core/media/animation/AnimationExtensions.h"
#include "platform/Log.h"

namespace Games::GlmBrsk {

static const Registered<GlmBrDelayedPresentOverlayWins> registeredGlmBrDelayedPresentOverlayWins;
static const Registered<GlmBrRemoveCascadeSymbolsPresentation> registeredGlmBrRemoveCascadeSymbolsPresentation;
static const Registered<GlmBrCascadingAudioPlayer> registeredGlmBrCascadingAudioPlayer;

// The winners

void GlmBrDelayedPresentOverlayWins::Describe(Fields& fields) {
  fields(NAMED(overlayController, winsForwarder, reelContainer, overlayConditions, overlayPriority, bounceAnimationClip,
               audioHolders, waitBetweenOverlayAnimations));
}

void GlmBrDelayedPresentOverlayWins::OnStarted() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &GlmBrDelayedPresentOverlayWins::UpdateWinsList);
}

Counted<IWinData> GlmBrDelayedPresentOverlayWins::WinToShow() const {
  static constexpr const char* prefixes[] = {"CascadingOverlay_Bonus", "P", "CascadingOverlay_Credits"};
  std::string prefix;
  for (size_t i = 0; prefix.empty() && i < std::min(overlayConditions.size(), overlayPriority.size()); ++i) {
    // The priority's number is the index into prefixes, so both orders must agree. The first
    // condition that passes decides.
    if (overlayConditions[i] && overlayConditions[i]->Passes()) prefix = prefixes[static_cast<int>(overlayPriority[i])];
  }
  // If no condition passes, prefix is empty and starts_with holds for any name, so the first
  // overlay win is taken.
  const auto win = std::ranges::find_if(winData, [&](const auto& each) {
    return each->WinType == WinType::OverlayWin && each->WinName.starts_with(prefix);
  });
  return win == winData.end() ? Counted<IWinData>() : *win;
}

Ref<ClipPlayer> GlmBrDelayedPresentOverlayWins::PlayerAt(const SymbolLocation& location) const {
  const auto place = overlayController ? overlayController->GetCascadingOverlaySymbol(location.reel, location.row, -1)
                                       : Ref<OverlaySymbol>();
  if (!place || !bounceAnimationClip) return nullptr;
  for (ClipPlayer* player : place->Owner().AllBelow<ClipPlayer>()) {
    if (player->State(bounceAnimationClip->name)) return player;
  }
  return nullptr;
}

Routine GlmBrDelayedPresentOverlayWins::DelayForTime() {
  const Counted<IWinData> win = WinToShow();
  if (!win) co_return;
  std::vector<SymbolLocation> locations = win->SymbolLocations;
  // From the lowest reel up; stable, so locations on one reel keep the order of the win.
  std::ranges::stable_sort(locations, {}, &SymbolLocation::reel);
  size_t bounced = 0;
  for (const SymbolLocation& location : locations) {
    currentOverlayPlayer = PlayerAt(location);
    if (!currentOverlayPlayer) continue;
    currentOverlayPlayer->Play(bounceAnimationClip->name);
    if (!audioHolders.empty()) {
      // The last sound serves for the bounces beyond the list: with three sounds the fifth bounce
      // takes index 2. Places without a player do not count.
      if (const auto audio = audioHolders[std::min(bounced, audioHolders.size() - 1)]) audio->Play();
    }
    ++bounced;
    co_await Seconds(bounceAnimationClip->length);
    // Cleared for the pause, so that a Rest during it finds no symbol to put back.
    currentOverlayPlayer = nullptr;
    co_await Seconds(waitBetweenOverlayAnimations);
  }
}

void GlmBrDelayedPresentOverlayWins::Rest() {
  TimedStep::Rest();
  const auto player = std::exchange(currentOverlayPlayer, nullptr);
  if (!player) return;
  AnimationExtensions::SampleAnimationWithoutPlaying(player, bounceAnimationClip);
  for (const auto& audio : audioHolders) {
    if (audio) audio->Stop(true);
  }
}

// The dust

void GlmBrRemoveCascadeSymbolsPresentation::Describe(Fields& fields) {
  fields(NAMED(cascadingWinController, symbolRemovalHolders, animationName));
}

// Each fall has its own dust, however soon it comes.
void GlmBrRemoveCascadeSymbolsPresentation::Perform() {
  // Takes away dust that is still playing from the fall before, so playingAnimations starts empty.
  Rest();
  TimedStep::Perform();
}

// Tells how many seconds it takes.
float GlmBrRemoveCascadeSymbolsPresentation::Burst(size_t reel, size_t height, int row) {
  if (reel >= symbolRemovalHolders.size()) return 0;
  const auto& holders = symbolRemovalHolders[reel].animationHolders;
  // Heights count from 1: a height of 4 takes holders[3] and the clip whose name ends in 4. A
  // place without dust costs no time.
  if (height < 1 || height > holders.size()) return 0;
  const auto& players = holders[height - 1].particleAnimations;
  const Ref<ClipPlayer> player =
      row >= 0 && row < static_cast<int>(players.size()) ? players[static_cast<size_t>(row)] : nullptr;
  const std::string clip = animationName + std::to_string(height);
  const Ref<ClipState> state = player ? player->State(clip) : nullptr;
  if (!state) return 0;
  // Rest switches the object off, so it is switched on again before the clip plays.
  player->Owner().SetActive(true);
  player->Play(clip);
  playingAnimations.push_back(player);
  return state->clip->length;
}

Routine GlmBrRemoveCascadeSymbolsPresentation::DelayForTime() {
  float seconds = 0;
  if (const auto* const fall = cascadingWinController ? cascadingWinController->CurrentCascadeData() : nullptr) {
    for (size_t reel = 0; reel < std::min(fall->symbolWindow.size(), fall->removedSymbols.size()); ++reel) {
      for (const int row : fall->removedSymbols[reel]) {
        // The bursts run at the same time, so the longest counts: 0.5, 0.8 and 0.6 seconds make
        // 0.8.
        seconds = std::max(seconds, Burst(reel, fall->symbolWindow[reel].size(), row));
      }
    }
  }
  co_await Seconds(seconds);
}

void GlmBrRemoveCascadeSymbolsPresentation::Rest() {
  TimedStep::Rest();
  for (const auto& player : std::exchange(playingAnimations, {})) {
    if (!player) continue;
    player->Stop();
    player->Owner().SetActive(false);
  }
}

// The rumble

void GlmBrCascadingAudioPlayer::Describe(Fields& fields) {
  DelayedPlayAudio::Describe(fields);
  fields(NAMED(cascadingWinController, cascadingAudioHolders));
  fields("StopAllClips", &GlmBrCascadingAudioPlayer::StopAllClips);
}

bool GlmBrCascadingAudioPlayer::SetupAudioClip() {
  const int fall = cascadingWinController ? cascadingWinController->CurrentCascadeIndex() : -1;
  const auto last = static_cast<int>(cascadingAudioHolders.size()) - 1;
  // Falls beyond the list take the last sound: with three holders, fall 5 gets index 2. A fall of
  // -1 gets none.
  audioHolder = fall >= 0 && last >= 0 ? cascadingAudioHolders[static_cast<size_t>(std::min(fall, last))] : nullptr;
  if (!audioHolder) Platform::Log::Warning("WARNING: sound clip not found or index invalid");
  return bool(audioHolder);
}

void GlmBrCascadingAudioPlayer::Perform() {
  if (!SetupAudioClip()) return Finish();
  DelayedPlayAudio::Perform();
}

void GlmBrCascadingAudioPlayer::Cleanup() {
  if (audioHolder) DelayedPlayAudio::Cleanup();
  // Dropped, so a second Cleanup does nothing until a new sound is chosen.
  audioHolder = nullptr;
}

// Goes through the whole list, since sounds of earlier falls may still be playing and audioHolder
// knows just the latest one.
void GlmBrCascadingAudioPlayer::StopAllClips() {
  for (const auto& audio : cascadingAudioHolders) {
    if (audio) audio->Stop(true);
  }
}

}  // namespace Games::GlmBrsk
