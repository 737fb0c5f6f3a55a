#include "Gimbo2Overlays.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::GmbRll_2_5R_1024W {

using namespace DataForwarderUtility;

static const Registered<Gimbo2OverlayDataForwarder> registeredGimbo2OverlayDataForwarder;
static const Registered<DriftingLantern> registeredDriftingLantern;
static const Registered<Gimbo2ProgressiveOverlayController> registeredGimbo2ProgressiveOverlayController;

std::vector<DataForwardingSetting> Gimbo2OverlayDataForwarder::ForwarderSettings() const {
  static constexpr char overlays[] = "SpinResult\\Overlays";
  std::vector<DataForwardingSetting> settings = SpinOutcomeSettings(overlays);
  settings.push_back({ServerCommands::GetMachineInfo, std::string("data\\machineStates\\Base\\data\\") + overlays});
  return settings;
}

Counted<IOverlayDataParameters> Gimbo2OverlayDataForwarder::ExtractData(const INetworkData& data) {
  if (!Is(data, DataType::BoolArray)) return {};
  if (!OverlayData) OverlayData = MakeCounted<IOverlayDataParameters>();
  OverlayData->OverlaySymbols.clear();
  int column = 0;
  for (const bool hasLantern : data.GetBoolArrayData()) {
    if (hasLantern) OverlayData->OverlaySymbols.push_back(MakeCounted<IOverlaySymbolInfo>(column, -1, "PR"));
    ++column;
  }
  overlayDataReceived = true;
  SetOverlayPositions();
  return OverlayData;
}

float DriftingLantern::DisplayOverlay(bool animate) {
  return animate && Displaying() ? 0 : FishingOverlaySymbol::DisplayOverlay(animate);
}

void Gimbo2ProgressiveOverlayController::Describe(Fields& fields) {
  FishingProgressiveOverlayController::Describe(fields);
  fields("GMJOverlayPositions, overlayDataForwarder, savedStateForwarder", OverlayPositions_, overlayDataForwarder,
         savedStateForwarder);
}

void Gimbo2ProgressiveOverlayController::OnCreated() {
  if (reelContainerObject) spin->Follow(*reelContainerObject);  // hears of each reel first
  spin->ReplyIsDue.Add(this, &Gimbo2ProgressiveOverlayController::Drift);
  KeptForEachBet::OnCreated();
  if (!overlayDataForwarder) return;
  overlayDataForwarder->OverlayPositionsCalculated.Add(this, &Gimbo2ProgressiveOverlayController::PlacesKnown);
}

void Gimbo2ProgressiveOverlayController::ForwardData(const INetworkData& node) {
  lanterns = node;
  KeptForEachBet::ForwardData(node);
}

// Those of the last spin may belong to another bet than the game opens with, where the server keeps some for each.
void Gimbo2ProgressiveOverlayController::AllDataForwarded(const std::string& command) {
  if (command == ServerCommands::GetMachineInfo && !StatePerBetStop().empty()) return BetChosen();
  KeptForEachBet::AllDataForwarded(command);
  if (!Integration::IsSpin(command)) return;
  if (savedStateForwarder) Keep(lanterns);
  spin->TakeReply();
}

std::optional<INetworkData> Gimbo2ProgressiveOverlayController::ReadState(const INetworkData& savedState) const {
  return Find(savedState, "Lanterns", DataType::BoolArray);
}

// Where the server has no lantern any more, none arrives.
void Gimbo2ProgressiveOverlayController::Drift() {
  for (int place = 0; place < std::ssize(overlaySymbolObjects); ++place) {
    const auto& lantern = overlaySymbolObjects[place];
    if (!lantern || !lantern->Displaying()) continue;
    const int reel = place / static_cast<int>(symbolWindow.front().size());
    lantern->HideOverlay(reel == 0);
    PlaceOverlayOnReel(reel - 1, true);
  }
}

// Shown as if the game opened with it. Where the machine keeps none for each bet, those of the last spin stay.
void Gimbo2ProgressiveOverlayController::BetChosen() {
  if (symbolWindow.empty() || StatePerBetStop().empty()) return;
  HideAllOverlays(false);
  const Integration::BoolArrayData none("", std::vector<bool>(symbolWindow.size()));
  ForwardData(Left() ? *Left() : none);
  KeptForEachBet::AllDataForwarded(ServerCommands::GetMachineInfo);
}

void Gimbo2ProgressiveOverlayController::PlacesKnown(const Counted<IOverlayDataParameters>& overlays) {
  rows.clear();
  for (const auto& lantern : overlays->OverlaySymbols) {
    if (lantern->Row >= 0) rows[lantern->Column] = lantern->Row;
  }
}

int Gimbo2ProgressiveOverlayController::RowFor(int reel) const {
  const auto known = rows.find(reel);
  return known != rows.end() ? known->second : FishingLinesProgressiveOverlayController::RowFor(reel);
}

std::optional<int> Gimbo2ProgressiveOverlayController::SecondBestRow(int reel) const {
  const std::vector<int> priorities = Priorities(reel);
  if (priorities.size() < 2) return {};
  std::vector<int> sorted = priorities;
  std::ranges::sort(sorted, std::greater());
  return static_cast<int>(std::ranges::find(priorities, sorted[1]) - priorities.begin());
}

// The player may stop the reels one by one.
void Gimbo2ProgressiveOverlayController::Slammed(int reel) {
  reelSlammed = false;
  FishingLinesProgressiveOverlayController::Slammed(reel);
  if (reel < 0) return;
  PlaySmartSound(reel);
  reelSlammed = true;
}

}  // namespace Games::GmbRll_2_5R_1024W
