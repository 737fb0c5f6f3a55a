/*
 * Finds the place on a reel where a jackpot mark is laid. At the start it takes the settings from
 * the manager, if there is one, and then begins to listen. For each placement the names on the
 * reel are gathered, with the half stops above and below, and matched against the priority lists;
 * the row found is written to the mark and its scene object returned. Rows in names and places
 * count from the half stop above, but IsTaken counts from the first row of the window.
 */
#include "LegacyGrommundJackpotOverlayController.h"

#include "games/bonuses/overlays/BestRow.h"
#include "games/core/reels/symbols/Symbol.h"
#include "platform/Log.h"

namespace Games::Shared {

static const Registered<LegacyGrommundJackpotOverlayController> registeredLegacyGrommundJackpotOverlayController;

void LegacyGrommundJackpotOverlayController::Describe(Fields& fields) {
  JackpotMarkController::Describe(fields);
  fields(NAMED(winVoiceOverSound, rollupSoundsHelper, rollupSoundsCleanup, overlays, legacyGrommundJackpotManager,
               symbolWindowSender, reelContainer, gameRulesController, lastEligibleIndexOverride, symbolPriorityList,
               groupedSymbolPriorityList, randomizeSymbolPriorityList, reelStopPositions));
}

void LegacyGrommundJackpotOverlayController::OnStarted() {
  // A manager replaces all of these settings, even with empty ones, so values set here count just
  // where no manager is given.
  if (const auto manager = legacyGrommundJackpotManager) {
    reelContainer = manager->reelContainer;
    gameRulesController = manager->gameRulesController;
    lastEligibleIndexOverride = manager->lastEligibleIndexOverride;
    symbolPriorityList = manager->symbolPriorityList;
    groupedSymbolPriorityList = manager->groupedSymbolPriorityList;
    randomizeSymbolPriorityList = manager->randomizeSymbolPriorityList;
    reelStopPositions = manager->reelStopPositions;
  }
  const auto warn = [](bool isMissing, const std::string& what) {
    if (isMissing) Platform::Log::Warning("LegacyGrommundJackpotOverlayController - Missing " + what);
  };
  warn(!reelContainer, "ReelContainer reference.");
  warn(overlays.empty(), "Overlay Data");
  warn(!dataForwarder, "GrommundJackpotDataForwarder");
  if (symbolWindowSender) {
    symbolWindowSender->DataReceived.Add(this, &LegacyGrommundJackpotOverlayController::WindowHandler);
  }
  voiceOver.clip = winVoiceOverSound;
  voiceOver.Load();
  // Comes last, so that the settings and the voice-over are prepared before the controller starts
  // to listen.
  Listen();
}

void LegacyGrommundJackpotOverlayController::OnDestroyed() {
  JackpotMarkController::OnDestroyed();
  voiceOver.Unload();
}

void LegacyGrommundJackpotOverlayController::PlayVoiceOver() {
  if (voiceOver.IsLoaded()) voiceOver.Play();
}

Ref<JackpotMark> LegacyGrommundJackpotOverlayController::GetMatchingOverlay(int reelIndex) {
  // With an override of 2, reels 0 to 2 go on to the base and reel 3 gets no mark. A negative
  // value sets no limit here.
  if (lastEligibleIndexOverride >= 0 && lastEligibleIndexOverride < reelIndex) return {};
  return JackpotMarkController::GetMatchingOverlay(reelIndex);
}

// Where it goes

void LegacyGrommundJackpotOverlayController::ApplyOverlayPosition(OverlayPlacement placement,
                                                                  Ref<JackpotMark>& overlay) {
  const bool isOnSymbol = placement == OverlayPlacement::Overlay || placement == OverlayPlacement::OverlayIneligible;
  // Read before the mount point is sought: those methods get the mark by reference and a derived
  // one may clear it, which is why it is checked again below.
  const int reel = overlay->ReelNumber;
  const auto place = isOnSymbol ? GetSymbolMountPoint(reel, overlay) : GetHalfStopMountPoint(reel, overlay);
  if (overlay) LieOn(place, placement, *overlay);
}

// The window is known before the reel has landed there; what peeps in is not.
std::vector<std::string> LegacyGrommundJackpotOverlayController::NamesOn(int reelIndex) const {
  std::vector<std::string> names;
  const auto reel = reelContainer ? reelContainer->Reel(reelIndex) : nullptr;
  if (!reel) return names;
  for (const auto& symbol : reel->DisplayingSymbolsWithHalfStops()) names.push_back(symbol ? symbol->symbolName : "");
  // For three rows the reel gives five names, and the window's three replace entries 1 to 3. A
  // window of another size is ignored, and the symbols on the reel count.
  if (reelIndex < static_cast<int>(symbolWindow.size()) && symbolWindow[reelIndex].size() + 2 == names.size()) {
    std::ranges::copy(symbolWindow[reelIndex], names.begin() + 1);
  }
  // Empty places become "GH" just when marks may lie on them; otherwise "-" keeps a "GH" in the
  // priority lists from matching them.
  std::ranges::replace(names, "", allowOverlaysOnGhosts ? "GH" : "-");
  return names;
}

Ref<SceneObject> LegacyGrommundJackpotOverlayController::PlaceAt(int reelIndex, int row, JackpotMark& overlay) const {
  if (reelIndex < 0 || reelIndex >= static_cast<int>(reelStopPositions.size())) return {};
  const auto& places = reelStopPositions[reelIndex].reelPositions;
  if (row < 0 || row >= static_cast<int>(places.size())) return {};
  // Row 0 is the half stop above, so the first row of the window is 1. The mark keeps its old row
  // when the reel or row is out of range.
  overlay.RowNumber = row;
  return places[row];
}

Ref<SceneObject> LegacyGrommundJackpotOverlayController::GetSymbolMountPoint(int reelIndex, Ref<JackpotMark>& overlay) {
  std::vector<StringList> groups = groupedSymbolPriorityList;
  // A flat list takes precedence over the groups and is treated as a single group.
  if (!symbolPriorityList.empty()) groups = {{symbolPriorityList}};
  for (const StringList& group : groups) {
    // Shuffling stays within one group, so a symbol of a later group can't come before one of an
    // earlier group.
    const auto place = GetSymbolMountPoint(reelIndex, group.innerList, overlay, randomizeSymbolPriorityList);
    if (place) return place;
  }
  // A reel that has none of them, or any will do.
  std::vector<int> free;
  // An unknown reel has no names, which makes this -2; the loop is skipped and no place is
  // returned.
  const int rows = static_cast<int>(NamesOn(reelIndex).size()) - 2;
  for (int row = 1; row <= rows; ++row) {
    if (!IsTaken(reelIndex, row - 1)) free.push_back(row);
  }
  if (free.empty()) return {};
  const int any = Random::Shared().Range(0, static_cast<int>(free.size()));
  // With no list at all a random free row is taken. If there were lists but nothing matched, it is
  // the topmost free row.
  return PlaceAt(reelIndex, groups.empty() ? free[any] : free.front(), *overlay);
}

Ref<SceneObject> LegacyGrommundJackpotOverlayController::GetSymbolMountPoint(
    int reelIndex, const std::vector<std::string>& priorityList, Ref<JackpotMark>& overlay, bool useRandomization) {
  // A copy, so that shuffling doesn't disturb the configured order.
  std::vector<std::string> names = priorityList;
  if (useRandomization) Random::Shared().Shuffle(names);
  for (const std::string& name : names) {
    if (const auto place = GetSymbolMountPoint(reelIndex, name, overlay)) return place;
  }
  return {};
}

Ref<SceneObject> LegacyGrommundJackpotOverlayController::GetSymbolMountPoint(int reelIndex,
                                                                             const std::string& symbolName,
                                                                             Ref<JackpotMark>& overlay) {
  const std::vector<std::string> names = NamesOn(reelIndex);
  // Fewer than three names leave no row between the half stops, and the unsigned subtraction below
  // would wrap around for less than two.
  if (names.size() < 3) return {};
  const auto row = BestRow(std::vector{symbolName}, names.size() - 2, [&](const std::string& name, int each) {
    return names[each + 1] == name && !IsTaken(reelIndex, each);
  });
  // BestRow works with window rows from 0. For names A, K, Q, K, B the symbol Q is at window row
  // 1, which is place 2 here.
  return row ? PlaceAt(reelIndex, *row + 1, *overlay) : nullptr;
}

// Above the window or below it, by what peeps in there.
Ref<SceneObject> LegacyGrommundJackpotOverlayController::GetHalfStopMountPoint(int reelIndex,
                                                                               Ref<JackpotMark>& overlay) {
  const std::vector<std::string> names = NamesOn(reelIndex);
  if (names.empty()) return {};
  const int last = static_cast<int>(names.size()) - 1;
  // The order of the list decides before the side does: with W before K, a W below wins over a K
  // above. For the same name on both sides, the one above wins. The groups are not consulted here.
  for (const std::string& name : symbolPriorityList) {
    if (names.front() == name) return PlaceAt(reelIndex, 0, *overlay);
    if (names.back() == name) return PlaceAt(reelIndex, last, *overlay);
  }
  // The draw gives 0 or 1, and multiplied by the last index that is either the place above or the
  // one below.
  return PlaceAt(reelIndex, Random::Shared().Range(0, 2) * last, *overlay);
}

}  // namespace Games::Shared
