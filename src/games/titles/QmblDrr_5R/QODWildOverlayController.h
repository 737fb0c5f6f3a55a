#pragma once

#include "WildOverlayData.h"
#include "games/bonuses/wilds/WildOnCell.h"
#include "games/core/anticipation/presentations/SmartSoundsPresentation.h"
#include "games/core/media/animation/ProgramaticAnimation.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/wins/WinBoxContainer.h"

namespace Games::QmblDrr_5R {

// A wild that the crier has thrown onto the reels. Sparks fly above and below those that lie together.
class QODWildOverlay final : public WildOnCell {
 public:
  void Describe(Fields& fields) override;

  void PlayTopBurst() { StartRoutine(Burst(topBurstPlayer, topBurstClip)); }
  void PlayBottomBurst() { StartRoutine(Burst(bottomBurstPlayer, bottomBurstClip)); }
  void StopWin() override;

  Ref<ClipPlayer> topBurstPlayer, bottomBurstPlayer;
  Ref<Clip> topBurstClip, bottomBurstClip;

 protected:
  void OnDisabled() override { HideBursts(); }

 private:
  Routine Burst(Ref<ClipPlayer> player, Ref<Clip> clip);
  void HideBursts() const;
};

// Throws wilds onto the reels, one after another, while these still turn. With the next spin they leave as symbols of
// their reels. Those that belong to another bet than the player has chosen are dim.
class QODWildOverlayController final : public Component,
                                       public virtual IWinCyclePresentationElement,
                                       public virtual ICleanup {
 public:
  static constexpr int ROWS = 4;

  void Describe(Fields& fields) override;

  // The reels begin to turn.
  void PreSpinUpdate();
  // What the reply has brought, one after another.
  void PlaceOverlays();
  // All at once: what the reply has brought, and what still flies.
  void SlamActiveOverlays() { SnapUpdate(true); }
  void SnapUpdate(bool playLandAnimations);
  // The player has chosen a bet. Those that he has left there are back; where he has left none, the others stay.
  void ShowBet(int betStop);
  // From then on the spin shows what its reply says.
  void TakeReply();

  // False where no wild lies.
  bool ShowWinBox(const SymbolLocation& location, const Color& color);
  void HideWinBox(const SymbolLocation& location);

  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;
  void Cleanup() override;

  Event<> WildOverlayPlacementCompleteEvent;

  std::string spinOffSymbolNameLit = "WW_FAKE";
  std::string spinOffSymbolNameDim = "WW_FAKE_DIM";
  Ref<ReelContainer> reelContainer;
  Ref<QodWIldOverlayDataForwarder> overlayForwarder;
  Ref<SceneObject> overlayToMove;  // flies to each place
  Ref<Clip> overlayIntroClip;
  Ref<ProgramaticAnimation> translationAnimation;
  std::vector<Ref<QODWildOverlay>> wildObjects;  // reel by reel, from the top row down
  std::vector<Ref<AudioHolder>> overlaySounds;   // in turn
  float dieTime = 5;                             // how long the sparks of a flight live on

 protected:
  void OnCreated() override;

 private:
  void OnReelBounced(int reelIndex);
  void OnReelSlammed(int) { SnapUpdate(true); }
  Ref<QODWildOverlay> At(int reel, int row) const;
  std::vector<Ref<QODWildOverlay>> WildsOf(const IWinData& win) const;
  bool LiesAt(int reel, int row) const;
  void SetLit() const;
  Routine Place();
  Routine FadeOut(Ref<ParticleSystem> sparks);
  void InterruptActiveTranslation();

  OverlaysOfSpin overlayParameters;  // those that are shown, or fly there
  int lastSpinBetStop = 0;           // to which they belong
  int currentBetStop = 0;
  size_t currentSoundIndex = 0;
  bool placing = false;
  Ref<SceneObject> flying;
  std::vector<Ref<SceneObject>> dyingParticles;
};

// Frames wins. Where a wild lies the frame is its own.
class QodWinBoxMapping final : public WinBoxContainer {
 public:
  void Describe(Fields& fields) override;
  void DisplayWinBox(const SymbolLocation& location, WinType winType, int winIndex) override;
  void HideWinBox(const SymbolLocation& location) override;

  Ref<QODWildOverlayController> overlayController;
  Ref<WinBoxContainer> defaultWinBoxes;  // else it has boxes of its own

 protected:
  void OnCreated() override;
};

// Sounds when a reel has landed that is nearly full of wilds.
class QodWildAnticipation final : public SmartSoundsPresentation {
 public:
  void Describe(Fields& fields) override;
  bool Perform(int stoppedReel, bool allReelsSlammed, bool lastReel) override;

  std::vector<std::string> wildNames;
  Ref<ReelContainer> reelContainer;
  Ref<QodWIldOverlayDataForwarder> overlayForwarder;  // what lies over the symbols
};

}  // namespace Games::QmblDrr_5R
