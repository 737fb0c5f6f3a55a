/*
 * Plays the sounds of a wheel game with players that are made once, at the start, from what the
 * scene describes. Sounds are kept by type, and each ring has one for spinning and one for
 * stopping. These are loaded and unloaded together, while a spoken comment is loaded only for its
 * own turn. Starting the sound of a ring also starts a comment, and stopping it ends the comment.
 * Apart from that, a step plays a random clip and waits for as long as the clip lasts.
 */
#include "QVXAudioPlayer.h"

#include "games/core/GameLoadUtility.h"

namespace Games::SharedBonuses::QVX {

static const Registered<QVXAudioPlayer> registeredQVXAudioPlayer;
static const Registered<QVXDelayedRandomAudio> registeredQVXDelayedRandomAudio;

void QVXAudioPlayer::Describe(Fields& fields) {
  fields(NAMED(delayBeforeWheelDialog, genericAudio, ringAudio, wheelSpinDialogs, audioUsers));
}

auto QVXAudioPlayer::MakePlayer(const Sound& sound) -> Player {
  auto player = Make<GameLayerAudioPlayer>();
  player->clip = sound.clip;
  player->defaultVolume = sound.defaultVolume;
  return player;
}

void QVXAudioPlayer::OnStarted() {
  for (const auto& user : audioUsers) {
    if (!user) continue;
    const auto itself = user.As<IQVXAudioUser>();  // else another part of its object
    if (const auto each = itself ? itself : Ref<IQVXAudioUser>(user->Get<IQVXAudioUser>())) each->SetAudioPlayer(this);
  }
  // Entries of the same type gather in one list, from which Play() picks.
  for (const QVXAudio& each : genericAudio) sounds[each.type].push_back(MakePlayer(each.audioPlayer));
  for (const QVXRingAudio& each : ringAudio) {
    const auto ring = static_cast<WheelRingValues>(each.ring);
    // The first description of a ring counts; later ones for the same ring are passed over.
    if (rings.contains(ring)) continue;
    rings[ring] = {
        MakePlayer(each.spinSound), MakePlayer(each.stopSound), each.spinPlayLength, each.spinFadeLength, {}};
  }
  for (const Sound& each : wheelSpinDialogs) dialogs.push_back(MakePlayer(each));
}

// The comments are left out here, because Speak() loads the one it needs.
void QVXAudioPlayer::LoadAudio() {
  for (const auto& [type, players] : sounds) {
    for (const Player& each : players) each->Load();
  }
  for (const auto& [ring, players] : rings) {
    players.spin->Load();
    players.stop->Load();
  }
}

void QVXAudioPlayer::UnloadAudio() {
  for (const auto& [type, players] : sounds) {
    for (const Player& each : players) each->Unload();
  }
  for (const auto& [ring, players] : rings) {
    players.spin->Unload();
    players.stop->Unload();
  }
  // Also unloads the comments, even one that is just being spoken.
  EndWheelDialogs();
}

// What the parts ask for

void QVXAudioPlayer::Play(AudioType type) {
  // Sounds of one type replace each other instead of overlapping.
  Stop(type);
  const auto& players = sounds[type];
  if (players.empty()) return;
  // The first time, the first sound of the list is played.
  size_t next = 0;
  const auto previous = previousSoundsPlayed.find(type);
  if (previous != previousSoundsPlayed.end() && players.size() > 1) {
    // The upper end is not included. With 3 sounds and number 1 played last, it goes 1 or 2
    // further, to 2 or 0, and so never repeats the last one.
    const int further = Random::Shared().Range(1, static_cast<int>(players.size()));
    next = (previous->second + static_cast<size_t>(further)) % players.size();
  }
  players[next]->Play();
  previousSoundsPlayed[type] = next;
}

void QVXAudioPlayer::Stop(AudioType type) {
  for (const Player& each : sounds[type]) each->StopAll();
}

void QVXAudioPlayer::FadeAudio(AudioType type, float fadeLength) {
  for (const Player& each : sounds[type]) {
    if (each->IsPlaying()) StartRoutine(Fade(each.get(), 0, fadeLength));
  }
}

// A sound that has been started anew meanwhile is left alone.
Routine QVXAudioPlayer::Fade(Ref<GameLayerAudioPlayer> player, float delay, float seconds) {
  if (delay > 0) co_await Seconds(delay);
  // Read after the delay, so that the fade begins at the volume the sound has by then.
  const float volume = player->GetPlayingVolume();
  // With a length of 0 the loop is skipped, which also avoids the division, and the sound stops at
  // once.
  for (float elapsed = 0, last = volume; elapsed < seconds && player->IsPlaying();) {
    // If the fade had set 0.4 and the volume is now 1, somebody else has raised it. The margin
    // allows for rounding.
    if (player->GetPlayingVolume() > last + 0.01f) co_return;
    // From a volume of 0.8 over 2 seconds, half a second leaves 0.8 * 0.75 = 0.6.
    last = volume * (1 - elapsed / seconds);
    player->SetVolume(last);
    co_await NextFrame();
    elapsed += Clock::FrameTime();
  }
  player->StopAll();
}

// The rings

void QVXAudioPlayer::PlayRingSound(WheelRingValues ring) {
  const auto found = rings.find(ring);
  if (found == rings.end()) return;
  PlayWheelDialog();
  playingRing = ring;
  RingPlayers& players = found->second;
  // A fade left from the last spin would lower the new sound and then stop it.
  players.fade.Stop();
  players.spin->Play();
  // Looped, so that the clip may be shorter than the play length; the fade below brings it to an
  // end.
  players.spin->SetLoop(true);
  players.fade = StartRoutine(Fade(players.spin.get(), players.playLength, players.fadeLength));
}

void QVXAudioPlayer::StopRingSound(WheelRingValues ring) {
  // Comes before the search, so the comment also ends for a ring without sounds.
  EndWheelDialogs();
  const auto found = rings.find(ring);
  if (found == rings.end()) return;
  found->second.fade.Stop();
  found->second.spin->StopAll();
  // Only the ring started last is heard stopping, so several that are stopped together don't all
  // sound at once.
  if (ring == playingRing) found->second.stop->Play();
}

// The comments

void QVXAudioPlayer::PlayWheelDialog() {
  static constexpr size_t DIALOG_MEMORY_COUNT = 2;
  if (availableWheelDialogs.empty()) ShuffleDialogs();
  // Still empty after shuffling when there are no comments at all.
  if (availableWheelDialogs.empty()) return;
  const int next = availableWheelDialogs.front();
  availableWheelDialogs.pop_front();
  speaking.Stop();
  speaking = StartRoutine(Speak(dialogs[static_cast<size_t>(next)].get()));
  recentlyPlayedWheelDialog.push_back(next);
  if (recentlyPlayedWheelDialog.size() > DIALOG_MEMORY_COUNT) recentlyPlayedWheelDialog.pop_front();
}

// What was said last comes back only after others.
void QVXAudioPlayer::ShuffleDialogs() {
  // With no more comments than are remembered there would be no candidate, and nothing would be
  // said any more.
  if (recentlyPlayedWheelDialog.size() >= dialogs.size()) recentlyPlayedWheelDialog.clear();
  std::vector<int> candidates;
  for (int i = 0; i < std::ssize(dialogs); ++i) {
    if (!std::ranges::count(recentlyPlayedWheelDialog, i)) candidates.push_back(i);
  }
  while (!candidates.empty()) {
    const auto chosen = candidates.begin() + Random::Shared().Range(0, static_cast<int>(candidates.size()));
    availableWheelDialogs.push_back(*chosen);
    candidates.erase(chosen);
    if (recentlyPlayedWheelDialog.empty()) continue;
    // Each draw lets the oldest remembered one join. With 5 comments, of which 3 and then 1 were
    // played last, the first draw is among 0, 2 and 4; 3 can come second at the earliest, and 1
    // third.
    candidates.push_back(recentlyPlayedWheelDialog.front());
    recentlyPlayedWheelDialog.pop_front();
  }
}

Routine QVXAudioPlayer::Speak(Ref<GameLayerAudioPlayer> dialog) {
  // Loaded before the wait, which gives it time to be ready.
  dialog->Load();
  co_await Seconds(delayBeforeWheelDialog);
  dialog->Play();
  co_await Seconds(dialog->Duration());
  dialog->Unload();
}

void QVXAudioPlayer::EndWheelDialogs() {
  // Stopped first, or Speak() could go on to play a comment that has just been unloaded.
  speaking.Stop();
  for (const Player& each : dialogs) each->Unload();
}

// As a step

void QVXDelayedRandomAudio::OnEnabled() {
  GameLoadUtility::RunAfterGameLoaded({this, &QVXDelayedRandomAudio::AfterGameLoaded});
}

void QVXDelayedRandomAudio::AfterGameLoaded() {
  // The step may be over before the game has loaded. Clips held after that would have missed the
  // release in OnDisabled().
  if (!Running()) return;
  for (const auto& clip : audioClips) heldClips.Hold(clip);
}

void QVXDelayedRandomAudio::OnDisabled() {
  // Ends the step while its clips are still held.
  Finish();
  heldClips.ReleaseAll();
}

Routine QVXDelayedRandomAudio::DelayForTime() {
  std::vector<int> choices;
  for (int i = 0; i < std::ssize(audioClips); ++i) {
    // A single clip may repeat even with noRepeats, as there would be no choice left otherwise.
    if (!noRepeats || i != previous || audioClips.size() == 1) choices.push_back(i);
  }
  if (choices.empty()) co_return;
  previous = choices[static_cast<size_t>(Random::Shared().Range(0, static_cast<int>(choices.size())))];
  const Ref<AudioClip> clip = audioClips[static_cast<size_t>(previous)];
  // Without a loaded clip the step is over at once, with no sound and no wait.
  if (!clip || !Foundation::AudioGrouping::IsClipLoaded(clip->SoundId())) co_return;
  // Remembered for Rest(), which has to stop the sound if the step ends during the wait below.
  playingClip = clip;
  playbackInstance = GameLayerAudio::Grouping().PlayClip(clip->SoundId());
  co_await Seconds(clip->Length());
}

void QVXDelayedRandomAudio::Rest() {
  TimedStep::Rest();
  // Both values are cleared as they are read, so a second call finds nothing to stop.
  if (const Ref<AudioClip> clip = std::exchange(playingClip, nullptr)) {
    GameLayerAudio::Grouping().StopPlayback(clip->SoundId(), std::exchange(playbackInstance, -1));
  }
}

}  // namespace Games::SharedBonuses::QVX
