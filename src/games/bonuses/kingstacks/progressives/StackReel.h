#pragma once

#include "games/bonuses/kingstacks/KingStackReel.h"
#include "games/bonuses/respins/BaseGameOrbs.h"

// Symbols of king stacks are larger than their cells, so it matters which row lies in front: the upper one.
namespace Games::Shared {

class DrvProgKingStackReel : public KingStackReel {
 public:
  void Initialize(int reelStop, SymbolPool& symbolPoolToUse, const std::vector<std::string>& reelStripToUse,
                  bool allowPendingSlam) override;

  // How far in front something on that row lies, or on the mount of that name. 0 where nothing is said of it.
  float GetZIndex(int row) const;
  float GetZIndex(const SceneObject& mountPoint) const;

 protected:
  void SpawnSpinningSymbol(MountedSymbol& mount) override;

 private:
  void SetSymbolDepths();
};

// An orb that lies as deep as its row.
class DrvProgGVROverlay : public GrandaVeloRespinsOverlay {
 public:
  void Describe(Fields& fields) override;

  bool adjustZIndex = false;

 protected:
  glm::vec3 PlaceOnSymbol() const override;
};

class DrvProgGVROverlayController : public GrandaVeloRespinsOverlayController {
 public:
  void AddOverlaysToReels(bool instant) override;
};

// Plays how it comes to rest, instead of being so at once.
class DrvProgHoldAndRespinOrbSymbol : public HoldAndRespinOrbSymbol {
 public:
  void ResetOrbAniamtion() override;
};

// Lets clips bring things to the front.
class DrvProgOrderInLayerAnimEvent : public Component {
 public:
  void Describe(Fields& fields) override;

  void ChangeOrderInLayer(int orderInLayer);

  std::vector<Ref<SceneObject>> ObjectsToChange;
};

}  // namespace Games::Shared
