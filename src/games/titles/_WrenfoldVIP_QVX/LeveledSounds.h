#pragma once

#include "games/bonuses/freegames/MultiplierController.h"
#include "games/core/anticipation/legacy/AnticipationSounds.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/meters/MeterBase.h"
#include "games/core/reels/audio/ReelSmartAudioPlayer.h"

// The higher the multiplier of a free game, the dearer it sounds.
namespace Games::WrenfoldVIP_QVX {

using namespace Shared;

// The sounds of reels that land.
class LeveledReelSmartAudioPlayer : public ReelSmartAudioPlayer, public virtual IMultiplierDisplayElement {
 public:
  struct LeveledAudioList {
    int level = 0;  // the multiplier
    std::vector<Ref<AudioClip>> audio;
    void Describe(Fields& fields) { fields(NAMED(level, audio)); }
  };
  struct LeveledSmartSound {
    std::string name;
    bool soundPerReel = false;
    std::vector<LeveledAudioList> soundClips;
    bool symbolPerReel = false;
    std::vector<std::string> applicableSymbols;
    bool mustBeOnPayline = false;
    void Describe(Fields& fields);
  };

  void Describe(Fields& fields) override;

  // From the next spin on.
  void SetMultiplier(int multiplier) override;

  std::vector<LeveledSmartSound> leveledSounds;

 protected:
  void ResetReelStopSounds() override;

 private:
  std::vector<Ref<AudioClip>> clipsOfBefore;  // this spin may still play them
};

// Those of symbols that bring a win nearer. A multiplier without sounds of its own has the common ones.
class LeveledAnticipationSmartSound : public AnticipationSmartSound, public virtual IMultiplierDisplayElement {
 public:
  struct LeveledSmartAudioClips {
    int level = 0;
    std::vector<SmartSound> smartSounds;
    void Describe(Fields& fields) { fields(NAMED(level, smartSounds)); }
  };

  void Describe(Fields& fields) override;
  void SetMultiplier(int multiplier) override;

  std::vector<LeveledSmartAudioClips> leveledSmartSounds;

 protected:
  void OnCreated() override;

 private:
  std::vector<SmartSound> defaultAudio;
};

// Counts in a summary what several parts of the game have won. Where only one has, the sum would say the same again.
class FGSummaryScreenDisplay : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(meter, dataForwarder, winNames, sumTexts)); }

  Ref<MeterBase> meter;
  Ref<GenericDataForwarderBase> dataForwarder;
  std::vector<std::string> winNames;
  std::vector<Ref<Label>> sumTexts;

 protected:
  void OnCreated() override;

 private:
  void OnDataReceived(const ForwarderData& data);
};

}  // namespace Games::WrenfoldVIP_QVX
