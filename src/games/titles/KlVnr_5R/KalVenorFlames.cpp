/*
 * Shows flames where a new wild touches another wild, then puts them out. They come from two lists
 * or, when both are empty, from child objects. HandleFlameSpawns goes through the wilds of the
 * spin with a grid of their status, claims each flame through GetSpawn, and lasts as long as the
 * show. Whoever stops that routine midway has to call HideFlameSpawns, as the fade at its end is
 * then missed.
 */
#include "KalVenorFlames.h"

#include "engine/text/Format.h"

namespace Games::KlVnr_5R {

static const Registered<KalVenorFlames> registeredKalVenorFlames;

void KalVenorFlames::Describe(Fields& fields) {
  fields(
      NAMED(verticalSpawns, horizontalSpawns, spawnUpFormat, spawnDownFormat, horizontalFadeOutClip, flameSpawnSound));
}

void KalVenorFlames::OnCreated() {
  if (verticalSpawns.empty() && horizontalSpawns.empty()) SetupSpawns();
}

void KalVenorFlames::SetupSpawns() {
  const auto spawnsBelow = [&](const char* name) {
    std::vector<FlameSpawn> edges;
    const SceneObject* const all = Owner().Child(name);
    if (!all) return edges;
    for (const auto& edge : all->Children()) {
      const auto flames = edge->AllBelow<ClipPlayer>(true);
      edges.push_back({{flames.begin(), flames.end()}});
    }
    return edges;
  };
  verticalSpawns = spawnsBelow("Vertical");
  horizontalSpawns = spawnsBelow("Horizontal");
}

Ref<ClipPlayer> KalVenorFlames::GetSpawn(const std::vector<FlameSpawn>& edges, int edge, int place, Flames& used) {
  // A place beyond the lists gives no flame, so short lists only leave some edges dark.
  if (edge >= int(edges.size()) || place >= int(edges[edge].spawns.size())) return {};
  const Ref<ClipPlayer>& flame = edges[edge].spawns[place];
  if (!flame || std::count(used.begin(), used.end(), flame)) return {};
  used.push_back(flame);
  return flame;
}

void KalVenorFlames::Run(int reel, int boundary, const std::string& format, Flames& used) const {
  // The right edge of a reel is the left edge of the next, so five reels need six edges. Two wilds
  // side by side can ask for the same flame, and the second gets none. Clip names count from 1:
  // boundary 1, between rows 0 and 1, plays "2_Up".
  for (const int edge : {reel, reel + 1}) {
    if (const auto flame = GetSpawn(verticalSpawns, edge, boundary, used)) flame->Play(Format(format, boundary + 1));
  }
}

Routine KalVenorFlames::HandleFlameSpawns(Counted<Shared::IOverlayDataParameters> wilds, WildGrid status) {
  const auto isWild = [&](int reel, int row) {
    return reel >= 0 && reel < int(status.size()) && row >= 0 && row < int(status[reel].size()) && status[reel][row];
  };
  Flames running, burning;
  for (const auto& wild : wilds->OverlaySymbols) {
    const int reel = wild->Column, row = wild->Row;
    // A wild that stays starts no flames, but a new one beside it can.
    if (!isWild(reel, row) || status[reel][row] == BothWild) continue;
    // Only the first neighbour found counts. Old wilds count too, even those about to leave.
    if (isWild(reel, row + 1)) {
      Run(reel, row + 1, spawnUpFormat, running);
    } else if (isWild(reel, row - 1)) {
      Run(reel, row, spawnDownFormat, running);
    } else if (isWild(reel - 1, row)) {
      // Horizontal edge 2 lies between reels 1 and 2. The call is made for what it adds to
      // burning.
      GetSpawn(horizontalSpawns, reel, row, burning);
    } else if (isWild(reel + 1, row)) {
      GetSpawn(horizontalSpawns, reel + 1, row, burning);
    }
  }
  if (running.empty() && burning.empty()) co_return;
  const std::string fade = horizontalFadeOutClip ? horizontalFadeOutClip->name : "";
  // The fade is held at its start while the flames burn, and plays after the wait.
  for (const auto& flame : burning) flame->Pose(fade, 0);
  if (flameSpawnSound) flameSpawnSound->Play();
  co_await Seconds(running.empty() ? 0.5 : 1);
  for (const auto& flame : burning) flame->Play(fade);
}

void KalVenorFlames::HideFlameSpawns() {
  for (const FlameSpawn& edge : horizontalSpawns) {
    for (const auto& flame : edge.spawns) {
      if (flame && horizontalFadeOutClip) flame->Pose(horizontalFadeOutClip->name);
    }
  }
  for (const FlameSpawn& edge : verticalSpawns) {
    for (size_t boundary = 0; boundary < edge.spawns.size(); ++boundary) {
      const auto& flame = edge.spawns[boundary];
      if (!flame || !flame->IsPlaying()) continue;
      const std::string up = Format(spawnUpFormat, boundary + 1);
      // Only one of the two clips can be posed: the down one where the player has no state for the
      // up one.
      flame->Pose(flame->State(up) ? up : Format(spawnDownFormat, boundary + 1));
    }
  }
}

}  // namespace Games::KlVnr_5R
