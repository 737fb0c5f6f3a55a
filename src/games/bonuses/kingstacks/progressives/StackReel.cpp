/*
 * Keeps symbols and orbs of a king stack reel at depths that go by row, not by mount. The reel
 * sets them again after it is set up and after each symbol spawned in a spin, and gives out the
 * depth of a row through GetZIndex. The overlay asks for it when it places itself on a symbol, the
 * overlay controller when it puts orbs on the reels. Apart from that, an orb symbol plays its
 * resting clip, and a component hands a drawing order to canvases and sprites.
 */
#include "StackReel.h"

#include "engine/ui/Canvas.h"

namespace Games::Shared {

static const Registered<DrvProgKingStackReel> registeredDrvProgKingStackReel;
static const Registered<DrvProgGVROverlay> registeredDrvProgGVROverlay;
static const Registered<DrvProgGVROverlayController> registeredDrvProgGVROverlayController;
static const Registered<DrvProgHoldAndRespinOrbSymbol> registeredDrvProgHoldAndRespinOrbSymbol;
static const Registered<DrvProgOrderInLayerAnimEvent> registeredDrvProgOrderInLayerAnimEvent;

void DrvProgKingStackReel::Initialize(int reelStop, SymbolPool& symbolPoolToUse,
                                      const std::vector<std::string>& reelStripToUse, bool allowPendingSlam) {
  KingStackReel::Initialize(reelStop, symbolPoolToUse, reelStripToUse, allowPendingSlam);
  SetSymbolDepths();
}

void DrvProgKingStackReel::SpawnSpinningSymbol(MountedSymbol& mount) {
  KingStackReel::SpawnSpinningSymbol(mount);
  // Goes over all mounts, not just this one, since a depth hangs on mountIndex and not on the
  // mount.
  SetSymbolDepths();
}

// What is said of the reel's depths counts for what lies on the symbols.
void DrvProgKingStackReel::SetSymbolDepths() {
  // The lookup is shifted by one: row -1 reads 0, row 0 reads -2, row 3 reads -0.5. An index below
  // -1 becomes a huge unsigned number, so one size test covers both ends. A mount outside the
  // table keeps its depth.
  static constexpr float symbolZIndices[] = {0, -2, -1.5f, -1, -0.5f, 0};  // from the row above the window down
  for (const MountedSymbol& mount : symbolMounts) {
    const auto row = static_cast<size_t>(mount.mountIndex + 1);
    if (row < std::size(symbolZIndices)) mount.mountPoint->localPosition.z = symbolZIndices[row];
    const auto part = mount.symbol ? mount.symbol->GetSubSymbol<OverlaySymbol>() : nullptr;
    // This table starts at minMountIndex: with -1 there, row 0 reads its second entry.
    const auto depth = static_cast<size_t>(mount.mountIndex - minMountIndex);
    if (part && part->HasOverlay() && depth < customSymbolZDepth.size()) {
      part->OverlayObject()->Owner().localPosition.z = customSymbolZDepth[depth];
    }
  }
}

float DrvProgKingStackReel::GetZIndex(int row) const {
  const auto depth = static_cast<size_t>(row - minMountIndex);
  return depth < customSymbolZDepth.size() ? customSymbolZDepth[depth] : 0;
}

float DrvProgKingStackReel::GetZIndex(const SceneObject& mountPoint) const {
  // Mounts are matched by name, and the first match counts, so names must differ within a reel.
  const auto mount = std::ranges::find_if(
      symbolMounts, [&](const auto& each) { return each.mountPoint && each.mountPoint->name == mountPoint.name; });
  return mount == symbolMounts.end() ? 0 : GetZIndex(mount->mountIndex);
}

// Orbs

void DrvProgGVROverlay::Describe(Fields& fields) {
  GrandaVeloRespinsOverlay::Describe(fields);
  fields(NAMED(adjustZIndex));
}

glm::vec3 DrvProgGVROverlay::PlaceOnSymbol() const {
  glm::vec3 place = GrandaVeloRespinsOverlay::PlaceOnSymbol();
  // Climbs from the orb to symbol, mount and reel. If a step is missing, or the reel is of another
  // class, the base's place stays as it is.
  const SceneObject* const symbol = Owner().Parent();
  const SceneObject* const mount = symbol ? symbol->Parent() : nullptr;
  const auto* const reel = mount && mount->Parent() ? mount->Parent()->Get<DrvProgKingStackReel>() : nullptr;
  if (adjustZIndex && reel) place.z = reel->GetZIndex(*mount);
  return place;
}

void DrvProgGVROverlayController::AddOverlaysToReels(bool instant) {
  if (!overlayData) return;
  // Goes through a copy, so the loop holds even if placing an orb changes the list.
  for (const auto& info : std::vector(overlayData->OverlaySymbols)) {
    const auto overlay = PlaceOverlayOnReel(info->Column, info->Row, info->OverlayName, instant, false);
    const auto reel = reelContainer->Reel(info->Column).As<DrvProgKingStackReel>();
    if (!reel) continue;
    manualOverlayZIndex = reel->GetZIndex(info->Row);
    SetOverlayZIndex(overlay);
  }
}

// One that is switched off plays nothing, and would come back from the pool as it is.
void DrvProgHoldAndRespinOrbSymbol::ResetOrbAniamtion() {
  const auto clips = Get<ClipPlayer>();
  if (resetAnimation && clips && !clips->Play(resetAnimation->name)) clips->Pose(resetAnimation->name);
}

// The drawing order

void DrvProgOrderInLayerAnimEvent::Describe(Fields& fields) {
  fields(NAMED(ObjectsToChange));
  fields("ChangeOrderInLayer", &DrvProgOrderInLayerAnimEvent::ChangeOrderInLayer);
}

void DrvProgOrderInLayerAnimEvent::ChangeOrderInLayer(int orderInLayer) {
  for (const auto& object : ObjectsToChange) {
    if (!object) continue;
    // The canvas goes first: an object with both gets the number on its canvas only, and one with
    // neither is passed over.
    if (const auto canvas = object->Get<Canvas>()) {
      canvas->sortingOrder = orderInLayer;
    } else if (const auto sprite = object->Get<SpriteRenderer>()) {
      sprite->sortingOrder = orderInLayer;
    }
  }
}

}  // namespace Games::Shared
