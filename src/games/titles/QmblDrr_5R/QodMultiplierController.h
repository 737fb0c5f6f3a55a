#pragma once

#include "QodColumnMessage.h"
#include "QodMultiplier.h"
#include "WildOverlayData.h"
#include "games/bonuses/freegames/FreeGamesParametersForwarder.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/steps/DelayObject.h"

namespace Games::QmblDrr_5R {

// Lets a new multiplier land on the symbol on which the server has laid it, and fly to the end of the queue.
class QodMultiplierOverlayElement : public Component {
 public:
  void Describe(Fields& fields) override;

  void OnIndividualReelStopped(int reelIndex);
  // It is there at once, and nobody is told.
  void SlamPostSpin();
  bool PostSpinPresenting() const { return bool(activeSubSymbol); }

  Event<> MultiplierOverlayPresentationComplete;

  Ref<ReelContainer> reelContainer;
  Ref<QODOverlayDataForwarder> overlayDataForwarder;
  Ref<QodMultiplierDataForwarder> multiplierDataForwarder;
  Ref<QodMultiplierSprites> sprites;
  std::vector<Ref<SceneObject>> futureMultiplierPosition;  // the queue, the next one first

 protected:
  void OnCreated() override;
  virtual void InvokeMultiplierPresentationElementComplete() { MultiplierOverlayPresentationComplete(); }

 private:
  void ReachedColumn();

  Ref<QodMultiplierOverlay> activeSubSymbol;  // on its way
};

// The multipliers beside the reels: the active one above, and below it those that wait for their turn. It keeps to what
// the player has been told: the next reply may be there while he still looks at the last spin.
class QodMultiplierController final : public QodMultiplierOverlayElement {
 public:
  void Describe(Fields& fields) override;

  // Everything is at its place at once.
  void SnapUpdate(bool destroyCurrentMultipliers);
  // The reels turn: the one that has paid goes.
  void HandleSpinStarted();
  // The reply is to be shown.
  void HandleUpdatedData();
  // The first one moves up, and all others after it.
  void ActivateNewMultiplier();
  void SlamMultiplierActivation();
  // The reels stand.
  void CheckPlayWin();
  // How the active one shines, or empty.
  Ref<ClipState> GetActiveMultiplierFlashState() const;

  Event<> OnMultiplierActivated;

  Ref<FreeGamesParametersForwarder> freeGamesDataForwarder;
  Ref<QodColumnMessage> columnMessage;
  Ref<QodMultiplier> multiplierTemplate;
  Ref<SceneObject> activeMultiplierParent;
  DelayObject fmActivatedAudio, fmIncrementedAudio;
  Ref<QodMessageAnimationSync> messageSync;

 protected:
  void OnCreated() override;
  void OnEnabled() override { SnapUpdate(true); }
  void OnDisabled() override { Clear(); }
  void InvokeMultiplierPresentationElementComplete() override;

 private:
  void Clear();
  void Take();
  int PlaceOf(int id) const;
  QodMultiplier* Find(int id) const;
  QodMultiplier& Add(const MultiplierData& data, bool goldGlow);
  void AddMissing(bool isNew);
  void MessageIsThere();
  void SlamPreviousPresentation();
  void HandleColumnMessage(bool snap, bool spawningMultiplier);
  bool IsGold(const MultiplierData& data) const;
  void SynchronizeFlash();
  Routine WaitForActivation(float seconds);

  MultiplierList shown;  // what the player has been told
  std::vector<Ref<QodMultiplier>> multipliers;
  bool waitsForMessage = false;  // one has landed, and the message still moves
  bool isTold = false;           // the reply to this spin is shown
};

// Lets what the crier says beat in step with the active multiplier.
class QodMessageAnimationSync final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(multiplierController, animationPlayer, animationClip)); }

  // Empty while it doesn't play.
  Ref<ClipState> GetCurrentState() const;

  Ref<QodMultiplierController> multiplierController;
  Ref<ClipPlayer> animationPlayer;
  Ref<Clip> animationClip;

 protected:
  void OnEnabled() override;
};

}  // namespace Games::QmblDrr_5R
