/*
 * Starts and stops the bonus music, chooses the sound of a spin's highest win, fades that sound,
 * and plays basket sounds as reels stop. The win controller picks the clip when the win data has
 * arrived, and the fade step asks it for the clip and playback instance to soften. The basket
 * player marks its reels when the symbol window changes and uses those marks at each stop, so the
 * window has to come before the stops.
 */
#include "HarvestSounds.h"

#include "platform/Log.h"

namespace Games::SorelLinne {

static const Registered<DelayedMultiSceneBonusMusic> registeredDelayedMultiSceneBonusMusic;
static const Registered<WaysSymbolSoundController> registeredWaysSymbolSoundController;
static const Registered<DelayedFadeOutSymbolSounds> registeredDelayedFadeOutSymbolSounds;
static const Registered<SorelLinneSmartSoundPlayer> registeredSorelLinneSmartSoundPlayer;

static Foundation::AudioGrouping& Sounds() { return GameLayerAudio::Grouping(); }

// Music

void DelayedMultiSceneBonusMusic::Perform() {
  // The stop has to come before the check below, since music that still plays keeps bonusMusic
  // from starting.
  if (stopBeforePlaying) BonusMusicController::StopMusic();
  if (bonusMusic && !BonusMusicController::CheckForIsPlaying()) BonusMusicController::PlayMusic(bonusMusic, true, 1);
  Finish();
}

void DelayedMultiSceneBonusMusic::Cleanup() {
  if (BonusMusicController::CheckForIsPlaying()) BonusMusicController::StopMusic();
}

// Wins

void WaysSymbolSoundController::AllDataForwarded(const std::string&) {
  // Cleared first, so that a spin without wins, or without a fitting entry, does not keep the clip
  // of an earlier one.
  clipToPlay = nullptr;
  // Among equally high wins the first one is taken.
  const auto highest = std::max_element(currentWinData.begin(), currentWinData.end(),
                                        [](const auto& a, const auto& b) { return a->AwardValue < b->AwardValue; });
  if (highest == currentWinData.end()) return;
  const IWinData& win = **highest;
  const int count = std::min(static_cast<int>(win.SymbolLocations.size()), 5);
  const std::vector<std::string> symbols = GetSymbolsInWin(win);
  const auto choose = [&](const auto& fits) {
    for (const SymbolAudioClipEntry& entry : symbolAudioEntries) {
      const bool counts = entry.symbolCount == -1 || entry.symbolCount == count;
      // The first fitting entry with a clip stays chosen, because later ones find clipToPlay set.
      // This also ranks the two passes: a match by win name beats one by symbol name, wherever
      // they stand in the list. A symbolCount of -1 fits any count.
      if (!clipToPlay && counts && fits(entry)) clipToPlay = entry.symbolAudioClip;
    }
  };
  choose([&](const auto& entry) {
    return !entry.winName.empty() && win.WinName.find(entry.winName) != std::string::npos;
  });
  choose([&](const auto& entry) {
    return !entry.symbolName.empty() && std::count(symbols.begin(), symbols.end(), entry.symbolName) > 0;
  });
}

void DelayedFadeOutSymbolSounds::Perform() {
  const int clipID = symbolSoundController ? symbolSoundController->GetCurrentClipID() : -1;
  const int playbackInstance = symbolSoundController ? symbolSoundController->GetCurrentPlaybackInstance() : -1;
  const bool isPlaying = Sounds().IsClipPlaying(clipID, playbackInstance);
  if (debug) {
    const std::string name = "DelayedFadeOutSymbolSounds in PerformDelayAction() ";
    Platform::Log::Write(Platform::LogLevel::Log, name + "isPlaying " + (isPlaying ? "True" : "False"));
    Platform::Log::Write(Platform::LogLevel::Log,
                         Format("{0}clipID {1}\tplaybackInstance: {2}", name, clipID, playbackInstance));
  }
  if (!isPlaying) return Finish();
  // An earlier fade is ended first, or two routines would set the volume of the same sound in
  // turn.
  StopRoutines();
  StartRoutine(FadeAudio(clipID, playbackInstance));
}

Routine DelayedFadeOutSymbolSounds::FadeAudio(int clipID, int playbackInstance) {
  const float from = Sounds().GetPlaybackVolume(clipID, playbackInstance);
  for (float elapsed = 0; elapsed < fadeDuration; elapsed += Clock::FrameTime()) {
    // Starts from the volume found at the beginning, not from full. From 1 to 0.5 in 2 seconds,
    // the volume is 0.75 after one second.
    Sounds().SetPlaybackVolume(clipID, playbackInstance, std::lerp(from, fadeToVolume, elapsed / fadeDuration));
    co_await NextFrame();
  }
  Finish();
}

// Baskets

void SorelLinneSmartSoundPlayer::OnCreated() {
  if (reelContainer) reelContainer->ReelStopped.Add(this, &SorelLinneSmartSoundPlayer::ReelStopped);
  if (!symbolWindowForwarder) return;
  symbolWindowForwarder->SymbolWindowChanged.Add(this, &SorelLinneSmartSoundPlayer::SymbolWindowChanged);
}

void SorelLinneSmartSoundPlayer::OnEnabled() {
  // The clips are held from here until OnDestroyed releases them.
  for (const SmartSound& each : listOfSmartSounds) heldClips.Hold(each.sound);
}

void SorelLinneSmartSoundPlayer::SymbolWindowChanged(const SymbolNames& symbolWindow, bool) {
  // Runs over the sounds rather than the window, so that the marks of each are renewed for the new
  // spin. A reel the window does not have counts as one without a basket.
  for (size_t reel = 0; reel < listOfSmartSounds.size(); ++reel) {
    SmartSound& sound = listOfSmartSounds[reel];
    sound.hasPlayed = false;
    sound.shouldPlay =
        reel < symbolWindow.size() && std::count(symbolWindow[reel].begin(), symbolWindow[reel].end(), "BN");
  }
}

void SorelLinneSmartSoundPlayer::ReelStopped(int reelIndex) {
  const auto reel = static_cast<size_t>(reelIndex);
  // A negative index becomes a very large number in the cast and is turned away here too.
  if (reel >= listOfSmartSounds.size() || !listOfSmartSounds[reel].shouldPlay) return;
  // A reel sounds only if the one before it has. With baskets on reels 0, 1 and 3, the first two
  // sound and reel 3 stays silent, because reel 2 has not played. This relies on the reels
  // stopping from left to right.
  if (reel == 0 || listOfSmartSounds[reel - 1].hasPlayed) PlaySmartSound(listOfSmartSounds[reel]);
}

void SorelLinneSmartSoundPlayer::PlaySmartSound(SmartSound& sound) {
  // Marked even when there is no clip, so that a reel without a sound does not break the chain for
  // the next one.
  sound.hasPlayed = true;
  if (sound.sound) Sounds().PlayClip(sound.sound->SoundId());
}

}  // namespace Games::SorelLinne
