#include "MultiLevelMusicController.h"

namespace Games::Shared {

static const Registered<MultiLevelMusicController> registeredMultiLevelMusicController;
static const Registered<DelayedSetMusicLevel> registeredDelayedSetMusicLevel;

void MultiLevelMusicController::Describe(Fields& fields) {
  MusicController::Describe(fields);
  fields(NAMED(levels));
}

// A piece that goes on comes before one that ends the music.
const MultiLevelMusicController::MusicLevel* MultiLevelMusicController::Find(int musicLevel) const {
  const MusicLevel* found = nullptr;
  for (const MusicLevel& level : levels) {
    const bool isBetter = !found || found->musicTerminator || !level.musicTerminator;
    if (level.levelNumber == musicLevel && isBetter) found = &level;
  }
  return found;
}

// It takes up again what has played on while it was switched off.
void MultiLevelMusicController::OnEnabled() {
  const MusicLevel* level = Find(currentMusicLevel);
  const bool playsOn =
      level && level->musicClip && GameLayerAudio::Grouping().IsClipPlaying(level->musicClip->SoundId());
  if (playsOn) PlayMusic(level->musicClip, true);
  MusicController::OnEnabled();
}

void MultiLevelMusicController::SetMusicLevel(int musicLevel) {
  if (std::exchange(currentMusicLevel, musicLevel) == musicLevel) return;
  const MusicLevel* level = Find(musicLevel);
  if (!level) return;
  if (level->musicTerminator) {
    TerminateMusic(level->musicClip);
  } else {
    PlayMusic(level->musicClip, true);
  }
}

void DelayedSetMusicLevel::Perform() {
  if (musicController) musicController->SetMusicLevel(musicLevel);
  Finish();
}

}  // namespace Games::Shared
