/*
 * Spins the small reels together and lets them land on what the data says. The wins decide which
 * columns are active, and their order there is the telephone's number in the data. reelsSpinning
 * holds the indices of those still turning; while it isn't empty, no new spin starts and nobody is
 * moved. When the last one stops, the waiting callbacks are told first and then SpinComplete. The
 * module variant may start before the reply is there and sets the stops once it has come.
 */
#include "WorldReelsController.h"

#include "base/commands/play/Machines.h"
#include "games/core/TellEach.h"
#include "games/core/flow/GameController.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"
#include "games/core/steps/FlowUtility.h"

namespace Games::GabbloWirth {

static const Registered<WorldReelsController> registeredWorldReelsController;
static const Registered<ModuleWorldReelsController> registeredModuleWorldReelsController;

void WorldReelsController::Describe(Fields& fields) {
  fields(NAMED(columnControllers, worldBonusForwarder, currentSpinData, winsForwarder));
  fields("activeColumnListenerMonos, onSpinStartDelayMono, onSpinStopDelayMono, onReelStopDelayMono",
         activeColumnListeners, onSpinStartDelay, onSpinStopDelay, onReelStopDelay);
}

void WorldReelsController::OnCreated() {
  if (worldBonusForwarder) {
    worldBonusForwarder->DataReceived.Add(this, &WorldReelsController::WorldBonusForwarder_DataReceived);
  }
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &WorldReelsController::WinsForwarder_ForwardWins);
  SetupReelStopEvents();
}

// They have one reel each, so it is the last one, too. Then they can turn again at once.
void WorldReelsController::SetupReelStopEvents() {
  for (const auto& column : columnControllers) {
    const auto container = column->ReelContainer();
    if (!container || container->ReelCount() != 1) {
      throw std::runtime_error("All reel containers must have exactly one reel.");
    }
    // Copied for the callback, which lives longer than this loop. It must be the column's place in
    // columnControllers, since InterruptReset looks it up by that.
    const int columnIndex = column->columnIndex;
    container->AllReelsStopped.Add({this, [this, columnIndex] { ReelContainer_Stopped(columnIndex); }});
  }
}

// Where they lie

// While they turn they stay there: the reply that they wait for may tell of it once more.
void WorldReelsController::WinsForwarder_ForwardWins(const WinList& wins) {
  if (!reelsSpinning.empty()) return;
  for (const auto& win : wins) {
    if (win->WinName.find(BONUS_WIN_NAME) == std::string::npos) continue;
    // All go home first, so none stays behind where the new win has no symbol.
    for (const auto& column : columnControllers) column->RemoveSymbolFromReels();
    activeColumnControllers.clear();
    std::vector<int> columns;
    for (const SymbolLocation& location : win->SymbolLocations) {
      const auto& column = columnControllers.at(static_cast<size_t>(location.reel));
      column->RelocateSymbol(location.row);
      // The order of the locations counts: the first is telephone 0 in types, values and totals.
      activeColumnControllers.push_back(column);
      columns.push_back(location.reel);
    }
    UpdateActiveColumnListeners(columns);
  }
}

void WorldReelsController::UpdateActiveColumnListeners(const std::vector<int>& columns) {
  TellEach(activeColumnListeners, "active columns", [&](auto& listener) { listener.SetActiveColumns(columns); });
}

std::vector<Ref<Symbol>> WorldReelsController::DisplayingSymbols() const {
  std::vector<Ref<Symbol>> symbols;
  for (const auto& column : activeColumnControllers) {
    symbols.push_back(column->ReelContainer()->DisplayingSymbols().at(0).at(0));
  }
  return symbols;
}

void WorldReelsController::Initialize() {
  for (const auto& column : columnControllers) column->InitializeReelContainer();
}

void WorldReelsController::Powerhit() {
  // The saved index is that of the spin to come, so the one before it is restored: index 3 shows
  // row 2. For index 0 this is -1, TypesIn returns nothing and the loop below never reaches
  // RunningTotals.
  const int last = currentSpinData->CurrentSpinIndex - 1;
  const auto types = currentWorldBonusData.TypesIn(last);
  for (size_t phone = 0; phone < std::min(types.size(), activeColumnControllers.size()); ++phone) {
    using enum WorldBonusResultType;
    const std::int64_t total = currentWorldBonusData.RunningTotals[static_cast<size_t>(last)][phone];
    activeColumnControllers[phone]->Powerhit(total, types[phone] == NoResult || types[phone] == NoAnswer);
  }
}

void WorldReelsController::Cleanup() {
  for (const auto& column : activeColumnControllers) column->Cleanup();
}

// A spin

void WorldReelsController::PerformDelayAction(const DelayCallback& delayFinished) {
  savedCallDelayFinished = true;
  // Before SpinReels, which may finish at once. If the reels are still turning, no new spin starts
  // and this callback is told when they stop.
  DelayFinished.Add(delayFinished);
  SpinReels();
}

void WorldReelsController::InterruptReset(bool callDelayFinished) {
  savedCallDelayFinished = callDelayFinished;
  // Goes through a copy, since a reel that stops takes itself out of reelsSpinning.
  for (const int column : std::vector(reelsSpinning)) {
    columnControllers.at(static_cast<size_t>(column))->ReelContainer()->Slam();
  }
}

// Stopping alone would leave the symbol in the middle of a movement.
void WorldReelsController::CalmDown(const WorldColumnController& column) {
  column.SymbolAnimationController()->StopAnimation();
  column.SymbolAnimationController()->PlayFirstFrame();
}

void WorldReelsController::SpinReels() {
  if (!reelsSpinning.empty()) return;
  // The first spin resets everyone; later ones only those who still take part, so a telephone that
  // has hung up keeps its last picture.
  if (currentSpinData->CurrentSpinIndex == 0) {
    for (const auto& column : activeColumnControllers) CalmDown(*column);
  }
  std::vector<Ref<WorldColumnController>> columns;
  const auto types = currentWorldBonusData.TypesIn(currentSpinData->CurrentSpinIndex);
  // Data and active columns may differ in number; only telephones that have both are used.
  for (size_t phone = 0; phone < std::min(types.size(), activeColumnControllers.size()); ++phone) {
    if (types[phone] == WorldBonusResultType::NoResult) continue;
    columns.push_back(activeColumnControllers[phone]);
    CalmDown(*columns.back());
  }
  GenerateReelStops();
  SpinColumns(columns);
}

// Marks all as spinning before the first one starts, so an early stop can't look like the last
// one.
void WorldReelsController::SpinColumns(const std::vector<Ref<WorldColumnController>>& columns) {
  static constexpr float STOP_DELAYS[] = {0, 0.5f, 1, 1.5f, 2};
  for (const auto& column : columns) reelsSpinning.push_back(column->columnIndex);
  // A copy, as reels may already stop while the others are started. Listeners get the whole list,
  // and the check at the end asks whether any were started, not whether any still turn; else the
  // end could be told twice.
  const std::vector<int> spinning = reelsSpinning;
  for (size_t i = 0; i < columns.size(); ++i) {
    // Counted among those that spin: if only telephones 0 and 3 are left, they wait 0 and 0.5
    // seconds. From the fifth on it stays at 2.
    columns[i]->ReelContainer()->SetStopDelay(0, STOP_DELAYS[std::min(i, std::size(STOP_DELAYS) - 1)]);
    columns[i]->ReelContainer()->Spin();
  }
  ReelSpinStarted(spinning);
  onSpinStartDelay->PerformDelayAction({});
  if (spinning.empty()) AllStopped();  // nobody is left to call
}

// Only the kind of result chooses the stop, at random among those of that kind. The amount has no
// influence on which pay symbol is shown.
void WorldReelsController::GenerateReelStops() {
  const auto types = currentWorldBonusData.TypesIn(currentSpinData->CurrentSpinIndex);
  for (size_t phone = 0; phone < std::min(types.size(), activeColumnControllers.size()); ++phone) {
    using enum WorldBonusResultType;
    if (types[phone] == NoResult) continue;
    const auto& column = *activeColumnControllers[phone];
    const auto& stops = *column.ReelStopGenerator();
    column.ReelContainer()->SetReelStops({types[phone] == NoAnswer ? stops.GetRandomNoAnswerStop()
                                          : types[phone] == Redial ? stops.GetRandomRedialStop()
                                                                   : stops.GetRandomPayStop()});
  }
}

void WorldReelsController::ReelContainer_Stopped(int columnIndex) {
  // Taken out before anyone is told, so listeners see only those that still turn, and the check
  // below finds the last one.
  std::erase(reelsSpinning, columnIndex);
  ReelStopped(columnIndex);
  onReelStopDelay->PerformDelayAction({});
  if (reelsSpinning.empty()) AllStopped();
}

void WorldReelsController::AllStopped() {
  // Before SpinComplete, whose listeners may start the next spin: a callback added there belongs
  // to that spin and mustn't be told with this one.
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, savedCallDelayFinished);
  SpinComplete();
  onSpinStopDelay->PerformDelayAction({});
}

// With a question to the server

void ModuleWorldReelsController::PerformDelayAction(const DelayCallback& delayFinished) {
  if (HasData()) return WorldReelsController::PerformDelayAction(delayFinished);
  savedCallDelayFinished = true;
  DelayFinished.Add(delayFinished);
  // Set before the request goes out, so the reply finds it. Meanwhile the reels already turn,
  // without stops.
  waitingForData = true;
  SpinReels();
  GameController::Instance()->RequestManager().AdditionalRequestData["ExpectedGame"] =
      Integration::StringData("ExpectedGame", "CallAroundTheWorldBonus");
  PowerHitFlows::SendSpin({Integration::IntData("CurrentSpin", 0)});
}

void ModuleWorldReelsController::InterruptReset(bool callDelayFinished) {
  // Without data there are no stops to slam to, so the reels keep turning and the wish is dropped.
  if (HasData()) WorldReelsController::InterruptReset(callDelayFinished);
}

void ModuleWorldReelsController::SpinReels() {
  if (HasData()) return WorldReelsController::SpinReels();
  if (!reelsSpinning.empty()) return;
  // Nobody's result is known yet, so all active telephones turn, not only those with something to
  // come.
  for (const auto& column : activeColumnControllers) CalmDown(*column);
  SpinColumns(activeColumnControllers);
}

void ModuleWorldReelsController::Cleanup() {
  WorldReelsController::Cleanup();
  // Otherwise later requests would still name this bonus.
  if (const auto game = GameController::Instance()) game->RequestManager().AdditionalRequestData.erase("ExpectedGame");
}

void ModuleWorldReelsController::PreDataForwarded(const std::string& command) {
  // Clears the last game's results before the new reply is read, so a reply without bonus data
  // doesn't leave old ones standing.
  if (Integration::IsSpin(command) || command == ServerCommands::GetMachineInfo) currentWorldBonusData = {};
}

// They land on what it has said.
void ModuleWorldReelsController::AllDataForwarded(const std::string& command) {
  if (!Integration::IsSpin(command) && command != ServerCommands::GetMachineInfo) return;
  // Once for each request: a reply that no spin waits for changes no stops. It comes after all
  // data is forwarded, when the result types are already stored.
  if (std::exchange(waitingForData, false)) GenerateReelStops();
}

}  // namespace Games::GabbloWirth
