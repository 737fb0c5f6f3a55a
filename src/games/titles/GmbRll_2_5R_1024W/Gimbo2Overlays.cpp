/*
 * Reads one flag for each reel, makes a lantern of each that is set, and tells the controller
 * which rows they hang in. The forwarder first leaves the rows open, then has the positions worked
 * out; the controller keeps the known rows by reel and falls back on its base class for the rest.
 */
#include "Gimbo2Overlays.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::GmbRll_2_5R_1024W {

using namespace DataForwarderUtility;

static const Registered<Gimbo2OverlayDataForwarder> registeredGimbo2OverlayDataForwarder;
static const Registered<Gimbo2ProgressiveOverlayController> registeredGimbo2ProgressiveOverlayController;

std::vector<DataForwardingSetting> Gimbo2OverlayDataForwarder::ForwarderSettings() const {
  static constexpr char overlays[] = "SpinResult\\Overlays";
  std::vector<DataForwardingSetting> settings = SpinOutcomeSettings(overlays);
  // The second path finds the same flags in the machine's saved state, so lanterns are also read
  // when a machine is loaded and not just after a spin.
  settings.push_back({ServerCommands::GetMachineInfo, std::string("data\\machineStates\\Base\\data\\") + overlays});
  return settings;
}

Counted<IOverlayDataParameters> Gimbo2OverlayDataForwarder::ExtractData(const INetworkData& data) {
  // Data of another type returns nothing and leaves the earlier lanterns untouched, since the list
  // is cleared only further down.
  if (!Is(data, DataType::BoolArray)) return {};
  if (!OverlayData) OverlayData = MakeCounted<IOverlayDataParameters>();
  OverlayData->OverlaySymbols.clear();
  int column = 0;
  for (const bool hasLantern : data.GetBoolArrayData()) {
    // The flags true, false, true give lanterns on reels 0 and 2. Row -1 means not placed yet, so
    // SetOverlayPositions has to run after the loop.
    if (hasLantern) OverlayData->OverlaySymbols.push_back(MakeCounted<IOverlaySymbolInfo>(column, -1, "PR"));
    ++column;
  }
  overlayDataReceived = true;
  SetOverlayPositions();
  return OverlayData;
}

void Gimbo2ProgressiveOverlayController::Describe(Fields& fields) {
  FishingProgressiveOverlayController::Describe(fields);
  fields("GMJOverlayPositions, overlayDataForwarder", OverlayPositions_, overlayDataForwarder);
}

void Gimbo2ProgressiveOverlayController::OnCreated() {
  FishingLinesProgressiveOverlayController::OnCreated();
  if (!overlayDataForwarder) return;
  overlayDataForwarder->OverlayPositionsCalculated.Add(this, &Gimbo2ProgressiveOverlayController::PlacesKnown);
}

void Gimbo2ProgressiveOverlayController::PlacesKnown(const Counted<IOverlayDataParameters>& overlays) {
  // Cleared first, or a reel without a lantern now would keep its row from before. Lanterns still
  // at -1 are left out, so that RowFor asks the base class for them.
  rows.clear();
  for (const auto& lantern : overlays->OverlaySymbols) {
    if (lantern->Row >= 0) rows[lantern->Column] = lantern->Row;
  }
}

int Gimbo2ProgressiveOverlayController::RowFor(int reel) const {
  const auto known = rows.find(reel);
  return known != rows.end() ? known->second : FishingLinesProgressiveOverlayController::RowFor(reel);
}

// Sorts a copy, because the place in the original list is the row. Priorities 5, 9, 7 sort to 9,
// 7, 5, and 7 stands in row 2. With fewer than two rows there is no second best.
std::optional<int> Gimbo2ProgressiveOverlayController::SecondBestRow(int reel) const {
  const std::vector<int> priorities = Priorities(reel);
  if (priorities.size() < 2) return {};
  std::vector<int> sorted = priorities;
  std::ranges::sort(sorted, std::greater());
  return static_cast<int>(std::ranges::find(priorities, sorted[1]) - priorities.begin());
}

// The player may stop the reels one by one.
void Gimbo2ProgressiveOverlayController::Slammed(int reel) {
  // The flag is down while the base class and PlaySmartSound run, and goes up only after a single
  // reel has been stopped. A negative reel leaves it down.
  reelSlammed = false;
  FishingLinesProgressiveOverlayController::Slammed(reel);
  if (reel < 0) return;
  PlaySmartSound(reel);
  reelSlammed = true;
}

}  // namespace Games::GmbRll_2_5R_1024W
