#pragma once

#include "ActiveMultipliersDataForwarder.h"
#include "games/core/reels/Reel.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/Step.h"

namespace Games::ZnKra_5R {

// A symbol that can have a room in the hotel. While it has one, that is seen on the first reel, where its wins begin.
class ZenKoraSymbol : public Symbol {
 public:
  void Describe(Fields& fields) override;

  void OnSpawn() override;
  void OnRemoval() override;

  void EnableOverlay(bool enable);
  void PlaySmart();
  void ResetSymbol();

  Ref<SceneObject> overlay;
  Ref<Clip> smartClip, resetClip;
  Ref<ClipPlayer> animationComponent;

 protected:
  void OnDisabled() override;
};

// The reel on which that is seen. It counts the spin that begins by itself, as the server's reply comes later.
class ZenKoraReel : public Reel {
 public:
  using Reel::SpawnSymbol;

  void Describe(Fields& fields) override;

  void UpdateAllOverlaysEnableStatus();

  Ref<ActiveMultipliersDataForwarder> dataForwarder;  // else that of the game
  DelayObject betChangedPreSwap;

 protected:
  void OnStarted() override;
  void OnEnabled() override;
  void SpawnSymbol(MountedSymbol& mount, const std::string& symbolName) override;
  void PlayBounceAnimation(bool snapToStop) override;

 private:
  using Data = ActiveMultipliersDataForwarder;

  Ref<Data> DataForwarder();
  void UpdateSavedData();
  void UpdateSymbolOverlayEnabledStatus(const Ref<ZenKoraSymbol>& symbol);
  bool IsStaying(const std::string& symbolName) const;

  void GameLoaded();
  void DataForwardedEvent() { UpdateSavedData(); }
  void BetChanged(int);
  void UpdateDataForSpin(int);

  std::optional<Data::MultiplierList> data;  // a copy
  const Owned<ChosenBet> bet = Make<ChosenBet>();
};

// Looks anew who has a room.
class DelayedActiveMultOverlaysAction : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(zenKoraReel)); }

  Ref<ZenKoraReel> zenKoraReel;

 protected:
  void Perform() override;
};

}  // namespace Games::ZnKra_5R
