#pragma once

#include "GrommundDynamicExtension.h"
#include "games/bonuses/jackpotmarks/MarkData.h"
#include "games/bonuses/overlays/OverlayDataForwarder.h"
#include "games/core/reels/IndividualReelContainer.h"

namespace Games::Shared {

// Knows where in a column a mark may lie: the server only names the column. The controller of the marks asks one after
// another.
class IGrommundOverlayPlacement {
 public:
  virtual ~IGrommundOverlayPlacement() = default;

  // Whether the game wants marks to be laid in this way.
  virtual bool Eligible() const = 0;
  virtual const std::vector<GrommundOverlayPlacementMethods>& OverlayPlacementMethods() const = 0;
  virtual Ref<IReel> GetReelForColumn(int columnIndex) = 0;
  virtual std::vector<std::string> GetSymbolsInColumn(int columnIndex) const = 0;
  // Empty when there is no place for it.
  virtual Ref<SceneObject> GetMountPointForOverlay(OverlayPlacement overlayPlacement, int columnIndex,
                                                   const Ref<IReel>& reelToPlaceOn) = 0;
};

// On the best symbol, by the game's priorities. Without any, each place is as good.
class GrommundOverlayPlacementBase : public Component,
                                     public virtual IGrommundOverlayPlacement,
                                     public virtual IDynamicExtensionBlueprintInitializer {
 public:
  void Initialize(IDynamicExtensionBlueprint& blueprint) override;

  bool Eligible() const override { return eligible; }
  void SetEligible(bool isEligible) { eligible = isEligible; }
  const std::vector<GrommundOverlayPlacementMethods>& OverlayPlacementMethods() const override { return methods; }
  Ref<IReel> GetReelForColumn(int columnIndex) override { return reelContainer->Reel(columnIndex); }
  std::vector<std::string> GetSymbolsInColumn(int columnIndex) const override;
  Ref<SceneObject> GetMountPointForOverlay(OverlayPlacement overlayPlacement, int columnIndex,
                                           const Ref<IReel>& reelToPlaceOn) override;

 protected:
  virtual GrommundOverlayPlacementMethods Method() const = 0;
  virtual bool IsTaken(int columnIndex, int row) const { return false; }
  Ref<SceneObject> PlaceAt(int columnIndex, int row) const;

  Ref<IReelContainer> reelContainer;
  std::vector<SymbolPriorityGrouping> symbolPriorities;
  std::vector<OverlayPosition> overlayPositions;
  Ref<SymbolWindowForwarder> symbolWindowForwarder;

 private:
  std::vector<GrommundOverlayPlacementMethods> methods;
  bool eligible = false;
};

class GrommundStandardReelPlacement : public GrommundOverlayPlacementBase {
 protected:
  GrommundOverlayPlacementMethods Method() const override { return GrommundOverlayPlacementMethods::Standard; }
};

// Marks that peep in above or below the window. Nobody has said where those lie.
class GrommundHalfStopPlacement : public GrommundOverlayPlacementBase {
 public:
  std::vector<std::string> GetSymbolsInColumn(int columnIndex) const override;
  Ref<SceneObject> GetMountPointForOverlay(OverlayPlacement, int, const Ref<IReel>&) override { return {}; }

 protected:
  GrommundOverlayPlacementMethods Method() const override { return GrommundOverlayPlacementMethods::HalfStops; }
};

// Where each cell is a reel of its own. The same window always has its marks on the same cells.
class GrommundIndividualReelPlacement : public GrommundOverlayPlacementBase {
 public:
  void Initialize(IDynamicExtensionBlueprint& blueprint) override;

  Ref<IReel> GetReelForColumn(int columnIndex) override;
  std::vector<std::string> GetSymbolsInColumn(int columnIndex) const override;
  Ref<SceneObject> GetMountPointForOverlay(OverlayPlacement overlayPlacement, int columnIndex,
                                           const Ref<IReel>& reelToPlaceOn) override;
  virtual int SimpleStringHash(const std::string& text) const;

 protected:
  GrommundOverlayPlacementMethods Method() const override {
    return GrommundOverlayPlacementMethods::MultipleReelsPerColumn;
  }

 private:
  std::vector<std::vector<Ref<IReel>>> reelsByColumn;
};

// Leaves alone what the game itself lays on its symbols. It stands in the scene of the game, which may have another
// way.
class GrommundGameSpecificOverlayPlacement : public GrommundOverlayPlacementBase,
                                             public virtual IPreDataForwardedListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(gameSpecificOverlayDataForwarder)); }
  void PreDataForwarded(const std::string&) override { overlaySymbols.clear(); }

  Ref<OverlayDataForwarderBase> gameSpecificOverlayDataForwarder;

 protected:
  void OnStarted() override;
  GrommundOverlayPlacementMethods Method() const override { return GrommundOverlayPlacementMethods::GameSpecific; }
  bool IsTaken(int columnIndex, int row) const override;

  std::vector<Counted<IOverlaySymbolInfo>> overlaySymbols;  // of this reply

 private:
  void PositionsHandler(const Counted<IOverlayDataParameters>& overlays) { overlaySymbols = overlays->OverlaySymbols; }
};

}  // namespace Games::Shared
