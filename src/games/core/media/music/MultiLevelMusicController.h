#pragma once

#include "MusicController.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Music that goes along with the game: calm while the player looks on, livelier while he plays, and another piece for
// the free games. Each is a level with a number. It begins at level 0, which may be silence.
class MultiLevelMusicController : public MusicController {
 public:
  struct MusicLevel {
    int levelNumber = 0;
    Ref<AudioClip> musicClip;
    bool musicTerminator = false;  // it ends the music
    void Describe(Fields& fields) { fields(NAMED(levelNumber, musicClip, musicTerminator)); }
  };

  void Describe(Fields& fields) override;

  void SetMusicLevel(int musicLevel);
  int CurrentMusicLevel() const { return currentMusicLevel; }

  std::vector<MusicLevel> levels;  // of two for one number the later one counts

 protected:
  void OnEnabled() override;

 private:
  const MusicLevel* Find(int musicLevel) const;

  int currentMusicLevel = 0;
};

class DelayedSetMusicLevel : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(musicController, musicLevel)); }

  Ref<MultiLevelMusicController> musicController;
  int musicLevel = 0;

 protected:
  void Perform() override;
};

}  // namespace Games::Shared
