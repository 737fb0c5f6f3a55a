/*
 * Turns reels that carry a wild stack into wilds and holds up what follows until that is done. The
 * forwarder reads a multiplier for each reel from the server's data and tells the controllers and
 * the monitor. On a bounce the anticipation controller has the reels spin on, and on a stop the
 * reel's controller plays its intro, swaps the cells one by one and fires WildExpansionComplete.
 * The monitor counts these signals and ends its step with the last one. A slam skips the routines,
 * puts the wilds in place and fires the same signal.
 */
#include "WildExpansion.h"

#include "base/commands/play/Machines.h"
#include "games/core/reels/symbols/DynamicMultiplierSymbol.h"

namespace Games::MazzoRin {

using Integration::INetworkData;

static const Registered<WildStackMultiplierDataForwarder> registeredWildStackMultiplierDataForwarder{
    "Games.MazzoRin.Shared_BG_FG.Control.WildStacks.WildStackMultiplierDataForwarder"};
static const Registered<WildExpansionController> registeredWildExpansionController{
    "Games.MazzoRin.Shared_BG_FG.Control.WildStacks.WildExpansionController"};
static const Registered<WildExpansionPresentationMonitor> registeredWildExpansionPresentationMonitor{
    "Games.MazzoRin.Shared_BG_FG.Control.WildStacks.WildExpansionPresentationMonitor"};
static const Registered<MazzoAnticipationController> registeredMazzoAnticipationController{
    "Games.MazzoRin.Shared_BG_FG.Control.Anticipation.MazzoAnticipationController"};

// What the server says

std::vector<Shared::DataForwardingSetting> WildStackMultiplierDataForwarder::ForwarderSettings() const {
  static constexpr char stacks[] = "SpinEffects\\WildStacksMultipliers";
  std::vector<Shared::DataForwardingSetting> settings = Shared::SpinOutcomeSettings(stacks);
  // The machine info holds the last spin under a longer path, so the multipliers are also there
  // when the game is opened again.
  settings.push_back(
      {ServerCommands::GetMachineInfo, std::string("data\\lastSpin\\NextLocation\\MachineState\\") + stacks});
  return settings;
}

void WildStackMultiplierDataForwarder::ForwardData(const INetworkData& data) {
  savedWildStackMultipliers.clear();
  for (const INetworkData& each : data.ChildData()) {
    // The name of a child is its reel index: a child "2" with a Multiplier of 3 becomes the pair
    // (2, 3).
    savedWildStackMultipliers.emplace_back(std::atoi(each.Name().c_str()), each["Multiplier"].GetIntData());
  }
  WildStackMultipliersReceived(savedWildStackMultipliers);
}

// A reel

void WildExpansionController::Describe(Fields& fields) {
  fields(NAMED(reelContainer, reel, wildStackMultiplierDataForwarder, expandingSymbolsForwarder, lineWinPatternObjects,
               introReelDelay, onSlamDelay, grandaVeloRespinsOverlayController, dimmerObjects, transformDelays,
               preSwapDelays));
}

void WildExpansionController::OnStarted() {
  wildStackMultiplierDataForwarder->WildStackMultipliersReceived.Add({this, [this](const auto& multipliers) {
                                                                        // A reel that is not in the list stays at -1 and
                                                                        // keeps nothing from an earlier spin.
                                                                        wildStackMultiplier = -1;
                                                                        for (const auto& [index, multiplier] :
                                                                             multipliers) {
                                                                          if (index == reel->reelIndex)
                                                                            wildStackMultiplier = multiplier;
                                                                        }
                                                                      }});
  expandingSymbolsForwarder->ExpandingSymbolsChanged.Add({this, [this](const auto& symbols) {
                                                            const int height = reel->ReelHeight();
                                                            expandingSymbol.reset();
                                                            for (const auto& each : symbols) {
                                                              // Keys are cell numbers counted reel by reel: at a
                                                              // height of 3, cell 7 belongs to reel 2. The first
                                                              // match is kept, and a height of 0 matches nothing.
                                                              if (!expandingSymbol && height > 0 &&
                                                                  each.first / height == reel->reelIndex)
                                                                expandingSymbol = each;
                                                            }
                                                          }});
}

void WildExpansionController::PreDataForwarded(const std::string&) {
  // Clearing presentationCompleteFired lets the completion signal fire once more.
  slammed = presentationCompleteFired = false;
  wildStackMultiplier = -1;
  expandingSymbol.reset();
}

// Who opens the game again finds the reel as it was.
void WildExpansionController::AllDataForwarded(const std::string& command) {
  if (command != ServerCommands::GetMachineInfo || !WillPresent()) return;
  // Marks the expansion as over, so that SpinForever and SnapWildExpansion return at once.
  slammed = true;
  for (int row = 0; row < reel->ReelHeight(); ++row) ShowWild(row);
  InvokeWildExpansionComplete();
}

// One pattern is enough, whether this reel could still add to it or already does.
bool WildExpansionController::ExpandStillEligible() const {
  return std::ranges::any_of(lineWinPatternObjects, [&](const auto& pattern) {
    const Shared::IAnticipationPatternLogic& logic = (*pattern)[reel->reelIndex];
    return logic.CanContribute(reel->reelIndex) || logic.IsContributing(reel->reelIndex);
  });
}

bool WildExpansionController::SpinForever() {
  if (slammed || !WillPresent()) return false;
  reelContainer->SpinForever(true, std::vector<int>());
  return true;
}

bool WildExpansionController::HandleReelStopped() {
  if (!HasWildStack()) return false;
  // A slam during the spin has already fired the completion and left only the symbols to be
  // swapped. False means that no presentation is running.
  if (slammed) {
    if (ExpandStillEligible()) SwapAll();  // it has landed only now
    return false;
  }
  if (!ExpandStillEligible()) {
    // The monitor has counted this reel by its multiplier alone, so the signal must come even
    // though nothing expands.
    InvokeWildExpansionComplete();
    return false;
  }
  // Dimmers are used only for a stack with multiplier 1.
  for (const int cell : expandingSymbol&& wildStackMultiplier == 1 ? expandingSymbol->second : std::vector<int>()) {
    // Turns the cell number into a row: on reel 2 at a height of 3, cell 7 is row 1. Cells of
    // other reels fall outside the range or have no dimmer.
    const int row = cell - reel->reelIndex * reel->ReelHeight();
    if (row >= 0 && row < static_cast<int>(dimmerObjects.size()))
      dimmerObjects[static_cast<size_t>(row)]->SetActive(true);
  }
  introReelDelay->PerformDelayAction({this, &WildExpansionController::OnIntroComplete});
  return true;
}

void WildExpansionController::OnIntroComplete(Shared::IDelayElement&) { StartRoutine(TransformReels()); }

// From the lowest row up.
Routine WildExpansionController::TransformReels() {
  static constexpr float betweenCells = 0.1f;
  // Set before the first Transform starts, since each of them counts it down.
  symbolsTransforming = reel->ReelHeight();
  for (int row = reel->ReelHeight() - 1; row >= 0; --row) {
    StartRoutine(Transform(row));
    co_await Seconds(betweenCells);
  }
}

// Rows start 0.1 seconds apart but take 2 seconds each, so they overlap. The symbol changes after
// 0.33 seconds, and whichever row ends last finishes for the whole reel.
Routine WildExpansionController::Transform(int row) {
  static constexpr float untilSwap = 0.33f, inAll = 2;
  const auto index = static_cast<size_t>(row);
  if (index < transformDelays.size()) transformDelays[index]->PerformDelayAction({});
  co_await Seconds(untilSwap);
  SwapToNewSymbol(row);
  co_await Seconds(inAll - untilSwap);
  if (--symbolsTransforming > 0) co_return;
  // Takes back the endless spin before listeners hear that the expansion is complete.
  reelContainer->SpinForever(false, std::vector<int>());
  InvokeWildExpansionComplete();
}

void WildExpansionController::SwapToNewSymbol(int row) {
  const auto index = static_cast<size_t>(row);
  // The delays for a row are optional; a list shorter than the reel just leaves rows without one.
  if (index < preSwapDelays.size()) preSwapDelays[index]->PerformDelayAction({});
  ShowWild(row);
}

void WildExpansionController::ShowWild(int row) {
  const auto index = static_cast<size_t>(row);
  if (index < dimmerObjects.size()) dimmerObjects[index]->SetActive(false);
  const auto orb = grandaVeloRespinsOverlayController
                       ? Shared::HoldAndRespinOverlaySymbol::At(reelContainer, {reel->reelIndex, row})
                       : nullptr;
  const bool hasOrb = orb && orb->SetHoldAndRespinOrbOverlay();
  // The orb's overlay has to come off before the new symbol is spawned and is placed again on the
  // wild afterwards.
  if (hasOrb) grandaVeloRespinsOverlayController->RemoveOverlayFromSymbol(reel->reelIndex, row, true);
  reel->SpawnSymbol(row, WILD_SYMBOL_ID);
  if (hasOrb) grandaVeloRespinsOverlayController->PlaceOverlayOnReel(reel->reelIndex, row, "", true, true);
  const auto wild = reel->GetSymbol(row).As<Shared::DynamicMultiplierSymbol>();
  // With a multiplier of 1 or none the wild stays plain.
  if (wild && wildStackMultiplier > 1) wild->SetupForMultiplier(wildStackMultiplier);
}

void WildExpansionController::SwapAll() {
  for (int row = reel->ReelHeight() - 1; row >= 0; --row) SwapToNewSymbol(row);
}

void WildExpansionController::SnapWildExpansion() {
  if (slammed || !WillPresent()) return;
  // Rows still under way must stop first, or they would go on swapping symbols and counting down
  // after the slam.
  StopRoutines();
  slammed = true;
  introReelDelay->InterruptReset(false);
  onSlamDelay->PerformDelayAction({});
  for (const auto& each : transformDelays) each->InterruptReset(false);
  // A reel that is still spinning gets its wilds from HandleReelStopped, which sees that slammed
  // is set.
  if (!reel->IsSpinning()) SwapAll();
  symbolsTransforming = 0;
  InvokeWildExpansionComplete();
}

void WildExpansionController::InvokeWildExpansionComplete() {
  // Fires once until PreDataForwarded clears the flag, so a slam after a normal end is not counted
  // twice by the monitor.
  if (!std::exchange(presentationCompleteFired, true)) WildExpansionComplete(reel->reelIndex);
}

// All of them

void WildExpansionPresentationMonitor::OnStarted() {
  wildStackMultiplierDataForwarder->WildStackMultipliersReceived.Add(
      this, &WildExpansionPresentationMonitor::MultipliersReceived);
  for (const auto& each : wildExpansionControllers) {
    each->WildExpansionComplete.Add(this, &WildExpansionPresentationMonitor::ExpansionComplete);
  }
}

// Only those count that will tell when they are done.
void WildExpansionPresentationMonitor::MultipliersReceived(
    const WildStackMultiplierDataForwarder::Multipliers& multipliers) {
  // With the pairs (1, 2) and (3, 0) only the controller of reel 1 counts, as the multiplier must
  // be at least 1.
  const auto burns = [&](const Ref<WildExpansionController>& fire) {
    return std::ranges::any_of(
        multipliers, [&](const auto& each) { return each.first == fire->reel->reelIndex && each.second >= 1; });
  };
  expansionsRemaining = static_cast<int>(std::ranges::count_if(wildExpansionControllers, burns));
}

void WildExpansionPresentationMonitor::ExpansionComplete(int) {
  // At 0 nothing is awaited and a signal is ignored, which also keeps the count from going
  // negative.
  if (expansionsRemaining == 0 || --expansionsRemaining > 0) return;
  // If the last signal comes before Perform, nothing is monitored yet, and Perform then finishes
  // at once by itself.
  if (std::exchange(monitoring, false)) Finish();
}

void WildExpansionPresentationMonitor::Perform() {
  monitoring = expansionsRemaining > 0;
  if (!monitoring) Finish();
}

void WildExpansionPresentationMonitor::Rest() {
  // The flag is cleared before the slam, so the signals that the slam fires cannot call Finish.
  if (std::exchange(monitoring, false)) SlamAll();
}

void WildExpansionPresentationMonitor::SlamAll() {
  for (const auto& each : wildExpansionControllers) each->Slam();
}

void WildExpansionPresentationMonitor::OnPowerHitGameLoaded(const std::string&, const INetworkData&,
                                                            const INetworkData&) {
  // Setting the count to 0 first makes ExpansionComplete ignore the signals from SlamAll below.
  if (std::exchange(expansionsRemaining, 0) == 0) return;
  monitoring = false;
  SlamAll();
}

// When they land

void MazzoAnticipationController::Describe(Fields& fields) {
  AnticipationController::Describe(fields);
  fields("_postWildExpandPresentationObjects", postWildExpandPresentationObjects);
  fields(NAMED(wildsExpansionControllers));
}

// Reels that burn count as wild, also where the server tells how they have landed.
void MazzoAnticipationController::AllDataForwarded(const std::string& command) {
  Shared::SymbolNames burnt = latestSymbolWindow;
  for (size_t reel = 0; reel < burnt.size(); ++reel) {
    const auto fire = At(static_cast<int>(reel));
    if (fire && fire->HasWildStack()) std::ranges::fill(burnt[reel], WildExpansionController::WILD_SYMBOL_ID);
  }
  // The altered window is passed on before the base class handles the command, and only if a reel
  // has really changed.
  if (burnt != latestSymbolWindow) SymbolWindowForwarder_SymbolWindowChanged(burnt, false);
  AnticipationController::AllDataForwarded(command);
}

Ref<WildExpansionController> MazzoAnticipationController::At(int reel) const {
  // An index that is negative or past the list gives null, which callers take as a reel without a
  // controller.
  const auto index = static_cast<size_t>(reel);
  return reel >= 0 && index < wildsExpansionControllers.size() ? wildsExpansionControllers[index] : nullptr;
}

void MazzoAnticipationController::ReelContainer_ReelBounced(int reel) {
  AnticipationController::ReelContainer_ReelBounced(reel);
  const auto fire = At(reel);
  // A reel with nothing to present goes straight on to the objects that follow; otherwise they
  // wait for its signal.
  if (!fire || !fire->WillPresent()) return PerformPostWildExpandPresentation(reel);
  // The handler is registered before the reels are told to spin on, and only once however often
  // the reel bounces.
  fire->WildExpansionComplete.AddUnique(this, &MazzoAnticipationController::PerformPostWildExpandPresentation);
  fire->SpinForever();
}

void MazzoAnticipationController::ReelContainer_ReelStopped(int reel) {
  // The controller goes first, so that after a slam its wilds are in place before the base class
  // deals with the stop.
  if (const auto fire = At(reel)) fire->HandleReelStopped();
  AnticipationController::ReelContainer_ReelStopped(reel);
}

void MazzoAnticipationController::ReelContainer_Slammed(int reel) {
  AnticipationController::ReelContainer_Slammed(reel);
  // Slamming a single reel leaves the expansions running; they are cut short only once all reels
  // are slammed.
  if (!allReelsSlammed) return;
  for (const auto& fire : wildsExpansionControllers) {
    if (fire) fire->Slam();
  }
}

void MazzoAnticipationController::PerformPostWildExpandPresentation(int reel) {
  if (const auto fire = At(reel)) {
    // The handler serves one presentation and is registered again at the next bounce that needs
    // it.
    fire->WildExpansionComplete.Remove(this, &MazzoAnticipationController::PerformPostWildExpandPresentation);
  }
  Perform(postWildExpandPresentationObjects, reel, allReelsSlammed);
}

}  // namespace Games::MazzoRin
