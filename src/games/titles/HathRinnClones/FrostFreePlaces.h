#pragma once

#include "games/bonuses/jackpotmarks/dice/FLGDOverlays.h"
#include "games/bonuses/jackpotmarks/extension/MarkPlaces.h"
#include "games/bonuses/wilds/growing/NextDews.h"

// What lies on the window keeps off the cells into which the frost is about to grow.
namespace Games::HathRinnClones {

using namespace Shared;

// Marks of the shared jackpots. The name "DEW_Arrow" among the game's priorities says from where on such a cell will
// do.
class HathRinnGMJOverlayPlacement : public GrommundGameSpecificOverlayPlacement {
 public:
  void Describe(Fields& fields) override;
  void PreDataForwarded(const std::string& command) override;
  Ref<SceneObject> GetMountPointForOverlay(OverlayPlacement overlayPlacement, int columnIndex,
                                           const Ref<IReel>& reelToPlaceOn) override;

  Ref<DewDataForwarder> dewDataForwarder;
  Ref<IBetInfoForwarder> betInfoForwarder;

 protected:
  void OnCreated() override;
  bool IsTaken(int columnIndex, int row) const override;

 private:
  const Owned<NextDews> nextDews = Make<NextDews>();
};

// Burning dice.
class HTRFLPOverlayController : public FLGDOverlayController, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;
  void PreDataForwarded(const std::string& command) override;
  void AllDataForwarded(const std::string&) override { nextDews->ForgetMachineInfo(); }
  int GetSymbolRowOnPriority(int reelIndex) const override;

  Ref<DewDataForwarder> dewDataForwarder;
  Ref<IBetInfoForwarder> betInfoForwarder;
  Ref<IDataReceived<SymbolNames>> symbolWindowForwarder;

 protected:
  void OnCreated() override;

 private:
  void OnSymbolWindow(const SymbolNames& window) { symbolWindow = window; }

  const Owned<NextDews> nextDews = Make<NextDews>();
  SymbolNames symbolWindow;
};

}  // namespace Games::HathRinnClones
