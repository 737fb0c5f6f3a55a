#pragma once

#include "games/core/anticipation/IAnticipationPattern.h"
#include "games/core/anticipation/IAnticipationPresentation.h"
#include "games/core/media/AudioHolder.h"

namespace Games::Shared {

// Lets each symbol that brings a win nearer sound higher than the one before. When the player slams the reels, only the
// highest of them is heard, at the end.
class SmartSoundsPresentation : public Component, public virtual IAnticipationPresentation {
 public:
  // What chooses the sound: how many symbols have landed, on which reel the last one did, or on how many reels.
  enum class AnticipationTypes { HitCount, ReelBased, HitReels };

  struct AudioClipReelAssociation {
    int reelIndex = 0;
    Ref<AudioHolder> audioClip;
    void Describe(Fields& fields) { fields(NAMED(reelIndex, audioClip)); }
  };

  void Describe(Fields& fields) override;
  bool Perform(int stoppedReel, bool allReelsSlammed, bool lastReel) override;
  void Cleanup() override { prioritiesToClips.clear(); }

  std::vector<Ref<IAnticipationPattern>> applicablePatterns;
  std::vector<Ref<IAnticipationPattern>> dependentPatterns;  // a symbol must count for all of these too
  std::vector<Ref<IAnticipationPattern>> excludingPatterns;  // and for none of these
  bool excludeIfOnReel = false;                              // which then must not have any on that reel
  std::vector<Ref<AudioHolder>> clipsToPlayPerHit;
  bool playFirstSoundForAllHits = false;
  bool playHighestSoundOnSlam = true;
  AnticipationTypes anticipationType = AnticipationTypes::HitCount;
  std::vector<AudioClipReelAssociation> clipsToPlayPerReel;

 protected:
  // All return whether something sounds.
  virtual bool PlayHitCountClip(int hitCount, bool allReelsSlammed, bool lastReel);
  virtual bool PlayReelIndexClip(int reelIndex, bool allReelsSlammed, bool lastReel);
  virtual bool PlayAudioClip(const Ref<AudioHolder>& clipToPlay, bool allReelsSlammed, bool lastReel, int priority);
  virtual void PlayAudioClip(const Ref<AudioHolder>& clipToPlay);
  virtual bool PlayClipOnSlam();

 private:
  bool IsSilenced(const std::vector<int>& rows, int reel) const;

  Ref<AudioHolder> currentlyPlayingAudioHolder;
  std::vector<std::pair<int, Ref<AudioHolder>>> prioritiesToClips;  // that a slam has kept back
};

}  // namespace Games::Shared
