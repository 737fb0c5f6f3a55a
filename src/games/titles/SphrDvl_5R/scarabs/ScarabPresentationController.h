#pragma once

#include "ScarabData.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/TimedStep.h"

namespace Games::SphrDvl_5R {

// What the player cuts short falls silent, too.
void Silence(const std::vector<DelayObject>& sounds);

// A panel beside the reels with four locked symbols. When a scarab has come it lands on the last reel, the next symbol
// is unlocked, and a message says that it will be wild from now on.
class ScarabPresentationController : public TimedStep, public virtual ICleanup, public virtual IPowerhitListener {
 public:
  enum class ScarabStages { Initialize, Gameplay, CleanUp };
  // The places of their clips in symbolSwapAnimationNames.
  enum class SidePanelSymbolAnimations {
    Symbol_Locked,
    Symbol_Next,
    Symbol_Next_Intro,
    Symbol_Unlocked,
    Symbol_Unlocked_Intro
  };

  void Describe(Fields& fields) override;
  // All are locked again.
  void Cleanup() override;
  void OnPowerHitGameLoaded(const std::string&, const INetworkData&, const INetworkData&) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  // How many are unlocked, as far as the player has seen.
  int GetCurrentScarabLevel() const { return currentScarabLevel; }
  // "M1" is the first one.
  static bool IsUnlocked(const std::string& symbolName, int scarabLevel);

  Ref<ClipPlayer> scarab;  // with a clip for each row: "Scarab_R4P0"
  Ref<DovelFreeGamesScarabDataForwarder> scarabData;
  Ref<FreeGamesParametersForwarder> freeGamesParameters;
  std::vector<Ref<ClipPlayer>> sidepanelSymbolObjects;
  std::vector<std::string> symbolSwapAnimationNames;
  std::vector<Ref<SceneObject>> messageAssets, effectAssets, scarabLandingParticleBurst;  // for each symbol
  std::vector<Ref<ParticleSystem>> sidePanelMParticleBurst;
  Ref<ClipPlayer> sidePanelGlow;  // "M1_Glow"
  Ref<ClipPlayer> screenMessage;
  DelayObject firstRunData;                         // whenever a scarab comes
  ScarabStages gameStage = ScarabStages::Gameplay;  // to begin with, the step locks all symbols
  DelayObject scarabMoveAudio, scarabLandsAudio, scarabDestinationAudio, messageIntroAudio, messageOutroAudio;

 protected:
  void OnStarted() override { ShowLevel(0); }
  void Perform() override;
  Routine DelayForTime() override;
  void Rest() override;

 private:
  // The player has yet to see what the last scarab has unlocked.
  bool IsDue() const;
  // At once, and nothing else is to be seen.
  void ShowLevel(int level);
  void ShowSymbol(int level, SidePanelSymbolAnimations animation, bool snap);
  float LengthOf(SidePanelSymbolAnimations animation) const;
  void ShowAssets(int level, bool visible) const;
  // Over the one that is to be unlocked next.
  void PlayScarabGlow(int level) const;

  int currentScarabLevel = 0;
};

}  // namespace Games::SphrDvl_5R
