#pragma once

#include "SplenVarData.h"
#include "games/core/data/BetInfoForwarder.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/media/GameLayerAudioPlayer.h"
#include "games/core/reels/audio/ReelAudioPlayer.h"
#include "games/core/rules/GameRulesController.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

namespace Games::WelMarrow {

using namespace Shared;

// Reckons up what a zapped spin has paid: 3X of the bet and all that the reels have won.
class SplenVarSummaryController : public Step {
 public:
  void Describe(Fields& fields) override;

  DelayObject summary, splenVarClearDelay;
  Ref<SplenVarDataForwarder> splenVarDataForwarder;
  Ref<WinsForwarder> winsForwarder;
  Ref<BetInfoForwarder> betInfoForwarder;
  std::vector<Ref<Label>> multiplierTexts, totalBetTexts, normalWinTexts, totalBonusWinTexts;
  Ref<SceneObject> summaryObject;
  Ref<GameRulesController> gameRulesController;

 protected:
  void OnCreated() override;
  void OnDisabled() override;
  void Perform() override;
  void Rest() override { summary->InterruptReset(false); }

  virtual void SplenVarParametersReceived(const ISplenVarParameters& parameters);
  virtual void BetInfoReceived(const IBetInfo& betInfo);
  virtual void UpdateText();
  virtual void OnSummaryDelayFinished(IDelayElement&) { Finish(); }

 private:
  void WinsReceived(const WinList& wins);
  void GameRulesOpened();

  ISplenVarParameters parameters;
  std::optional<IBetInfo> bet;
  std::int64_t normalWin = 0;  // of the reels, before it is multiplied
};

// What is heard while the reels are being zapped, in the place of their own sound: each time another one.
class SplenVarSpinSoundController : public Step, public virtual ICleanup {
 public:
  struct SpinSound {
    Ref<AudioClip> clip;
    void Describe(Fields& fields) { fields(NAMED(clip)); }
  };

  void Describe(Fields& fields) override { fields(NAMED(reelAudioPlayer, spinSounds)); }
  void Cleanup() override;

  Ref<ReelAudioPlayer> reelAudioPlayer;
  std::vector<SpinSound> spinSounds;

 protected:
  void OnDisabled() override { spinSound.Unload(); }
  void Perform() override;
  virtual void PlaySpinSound();

 private:
  GameLayerAudioPlayer spinSound;
  int currentSpinSoundIndex = -1;
};

}  // namespace Games::WelMarrow
