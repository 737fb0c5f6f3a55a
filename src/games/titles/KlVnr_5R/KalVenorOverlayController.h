#pragma once

#include "KalVenorFlames.h"
#include "KalVenorWildOverlay.h"
#include "games/bonuses/overlays/OverlayDataForwarder.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/wins/WinCyclePresentation.h"
#include "games/core/wins/symbols/ISymbolAnimationPlayer.h"

namespace Games::KlVnr_5R {

using namespace Shared;

// The wilds of the free games, which multiply wins. They lie over the reels, may stay for the next spin, and set each
// other on fire where they touch. As a condition it passes while nothing of that goes on.
class KalVenorOverlayController : public ConditionalBase,
                                  public virtual IPreDataForwardedListener,
                                  public virtual IAllDataForwardedListener,
                                  public virtual IWinCyclePresentationElement,
                                  public virtual ICleanup {
 public:
  KalVenorOverlayController() { passes = true; }
  void Describe(Fields& fields) override;

  void PreDataForwarded(const std::string& command) override;
  void AllDataForwarded(const std::string& command) override;

  // The wilds of the win burn, with the sound of the highest.
  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;
  void Cleanup() override;

  // Wilds may lie on what has led to a bonus. They make way, and come back.
  void HideBonusWilds();
  void ResetBonusWilds();
  void StopFlameSound();

  // Where a multiplier stands in the lists of animations and sounds.
  static size_t GetSpineAnimationIndex(int mult);

  int reelHeight = 4;
  Ref<OverlayDataForwarderBase> overlayDataForwarder;
  Ref<IReelContainer> reelContainer;
  Ref<WinsForwarder> winForwarder;
  Ref<Clip> wildIntroClip, wildOutroClip, wildResetClip;
  Ref<IBasicSymbolAnimationPlayer> bonusResetPlayer;
  std::vector<std::string> spineAnimations = {"FeatureWild_Pay", "2xWild_Pay", "3xWild_Pay", "5xWild_Pay",
                                              "6xWild_Pay",      "8xWild_Pay", "10xWild_Pay"};
  Ref<AudioHolder> overlayIntroSound, overlayLoopSound, overlayWinSound;
  std::vector<Ref<AudioHolder>> overlayPaySounds;
  std::vector<Ref<KalVenorWildOverlay>> overlayObjects;  // reel by reel; without a list all below "WildGrid"
  Ref<KalVenorFlames> spawnParent;

 protected:
  void OnStarted() override;
  void OnDisabled() override;

 private:
  void SetupWildGrid();
  Ref<KalVenorWildOverlay> WildAt(int reel, int row) const;
  std::vector<Ref<KalVenorWildOverlay>> ActiveWildsOf(const Counted<IWinData>& win) const;
  const std::string& SpineAnimation(int mult) const { return spineAnimations.at(GetSpineAnimationIndex(mult)); }
  WildGrid CompareWilds() const;

  void OnOverlayData(const Counted<IOverlayDataParameters>& data) { overlayParameters = data; }
  void OnWins(const WinList& wins);
  void OnReelSlammed(int reel);
  Routine HideAndDisplayWilds();
  void DisplayWilds(bool snap);
  void IntroSoundFinished(AudioHolder&);
  void PaySoundLoaded(AudioHolder& sound) { sound.Play(); }

  WildGrid activeWilds;
  Counted<IOverlayDataParameters> overlayParameters;  // of the last reply
  Counted<IWinData> bonusWin;                         // likewise
};

}  // namespace Games::KlVnr_5R
