/*
 * Sends the blossoms of a spin to their cells one by one, swaps the symbols there for wilds and
 * adds the blossoms to the ways wins. Perform copies the list, and FloatToNextLocation moves
 * currentWildIndex along it, driven by the events of the blossom in flight or by the end of an
 * orb's step. Rest ends the sequence early and puts whatever is left in place. For the wins,
 * PreDataForwarded clears the old ones, OnWinsForwarded stores the new ones and AllDataForwarded
 * extends them, so they have to come in that order.
 */
#include "FloatingWildsController.h"

#include <fmt/format.h>

#include "base/commands/play/Machines.h"
#include "games/core/steps/DelayAccessor.h"
#include "platform/Log.h"

namespace Games::YorrinDl_5R {

static const Registered<FloatingWildsController> registeredFloatingWildsController;

void FloatingWildsController::Describe(Fields& fields) {
  fields(NAMED(floatingWildsDataForwarder, gvrDataForwarder, gvrSymbolDataForwarder, winsForwarder,
               gvrOverlayController, reelContainer, non43Condtiion, floatAnimations, floatStartedDelays,
               landStartedDelays, flowerParticleObjects, flowerParticleObjectsWide));
}

void FloatingWildsController::OnStarted() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &FloatingWildsController::OnWinsForwarded);
}

// The wins

void FloatingWildsController::PreDataForwarded(const std::string& command) {
  using namespace ServerCommands;
  if ((command != GetSpinResult && command != GetCheatSpinResult) || !Owner().ActiveInScene()) return;
  multiplierNonWildLocations.clear();
  winDataWithMultipliers.clear();
}

void FloatingWildsController::AllDataForwarded(const std::string& command) {
  // The reply that opens the machine is handled even while the owner is inactive. Its blossoms get
  // their places without a flight.
  const bool opens = command == ServerCommands::GetMachineInfo;
  if (!opens && !Owner().ActiveInScene()) return;
  AddWildsToWins();
  if (!opens) return;
  wilds = floatingWildsDataForwarder->FloatingWildsData();
  for (int i = 0; i < static_cast<int>(wilds.size()); ++i) PutInPlace(i);
}

void FloatingWildsController::AddWildsToWins() {
  for (const IFloatingWildData& wild : floatingWildsDataForwarder->FloatingWildsData()) {
    // The list is a filtered copy, but its entries point to the same wins, so what is pushed below
    // shows in winDataWithMultipliers.
    WinList ways = winDataWithMultipliers;
    std::erase_if(ways, [](const auto& win) { return win->WinType != WinType::WaysWin; });
    const auto lists = [&](const auto& win) { return std::ranges::count(win->SymbolLocations, wild.Location) > 0; };
    // One ways win that lists the cell is enough to leave all of them alone. If none does, each
    // gets the cell and the cell is remembered; with no ways wins at all it is remembered too.
    if (std::ranges::any_of(ways, lists)) continue;
    for (const auto& win : ways) win->SymbolLocations.push_back(wild.Location);
    multiplierNonWildLocations.push_back(wild.Location);
  }
}

bool FloatingWildsController::IsMultiplierNonWild(const SymbolLocation& location) const {
  return std::ranges::count(multiplierNonWildLocations, location) > 0;
}

// The flight

Ref<FloatingWildController> FloatingWildsController::ControllerFor(int multiplier) const {
  static constexpr std::array multipliers{2, 3, 4, 5, 10};
  // A multiplier of 5 gives place 3. An unknown one such as 7 gives 5, the size of the array, and
  // so null, as does a list of animations that is too short.
  const auto place = static_cast<size_t>(std::ranges::find(multipliers, multiplier) - multipliers.begin());
  return place < std::min(multipliers.size(), floatAnimations.size()) ? floatAnimations[place] : nullptr;
}

Ref<FloatingWildController> FloatingWildsController::CurrentFloatingWildController() const {
  return currentWildIndex < 0 ? nullptr : ControllerFor(wilds[currentWildIndex].Multiplier);
}

void FloatingWildsController::Perform() {
  wilds = floatingWildsDataForwarder->FloatingWildsData();
  FloatToNextLocation();
}

void FloatingWildsController::FloatToNextLocation() {
  DisableFlowerParticles();
  // This has to come before the index moves, while the index still names the old blossom. At -1
  // there is none, and ListenTo ignores null.
  ListenTo(CurrentFloatingWildController(), false);
  // With no wilds the index goes from -1 to 0, which equals the size, and the step finishes at
  // once.
  if (++currentWildIndex == static_cast<int>(wilds.size())) {
    currentWildIndex = -1;
    return Finish();
  }
  currentIsSwapped = false;
  const auto place = static_cast<size_t>(currentWildIndex);
  const auto [reel, row] = wilds[place].Location;
  const Ref<FloatingWildController> blossom = CurrentFloatingWildController();
  ListenTo(blossom, true);
  // Going through the completion handler still swaps the symbol and sees to an orb before the next
  // blossom starts.
  if (!blossom || !blossom->FloatToLocation(reel, row)) return FloatingWildsController_FloatComplete();
  ShowFlowerParticles(reel);
  if (place < floatStartedDelays.size()) {
    Start(floatStartedDelays[place], {this, &FloatingWildsController::OnActiveDelayFinished});
  }
}

void FloatingWildsController::ListenTo(const Ref<FloatingWildController>& controller, bool listen) {
  if (!controller) return;
  // Removed even when about to listen, so that no handler is added twice. Blossoms with the same
  // multiplier share one controller.
  controller->LandStarted.Remove(this, &FloatingWildsController::FloatingWildsController_LandStarted);
  controller->ReadyToSwap.Remove(this, &FloatingWildsController::FloatingWildsController_ReadyToSwap);
  controller->FloatComplete.Remove(this, &FloatingWildsController::FloatingWildsController_FloatComplete);
  if (!listen) return;
  controller->LandStarted.Add(this, &FloatingWildsController::FloatingWildsController_LandStarted);
  controller->ReadyToSwap.Add(this, &FloatingWildsController::FloatingWildsController_ReadyToSwap);
  controller->FloatComplete.Add(this, &FloatingWildsController::FloatingWildsController_FloatComplete);
}

void FloatingWildsController::ShowFlowerParticles(int reel) const {
  const auto& particles = non43Condtiion.Passes() ? flowerParticleObjectsWide : flowerParticleObjects;
  const auto place = static_cast<size_t>(reel);
  if (place < particles.size() && particles[place]) particles[place]->SetActive(true);
}

void FloatingWildsController::DisableFlowerParticles() const {
  for (const auto* const particles : {&flowerParticleObjects, &flowerParticleObjectsWide}) {
    for (const auto& each : *particles) {
      if (each) each->SetActive(false);
    }
  }
}

void FloatingWildsController::FloatingWildsController_LandStarted() {
  const auto place = static_cast<size_t>(currentWildIndex);
  if (place >= landStartedDelays.size()) return;
  Start(landStartedDelays[place], {this, &FloatingWildsController::OnActiveDelayFinished});
}

void FloatingWildsController::FloatingWildsController_ReadyToSwap() {
  currentIsSwapped = true;
  SwapToWild(currentWildIndex, false);
}

// A blossom without a way to its cell comes here at once.
void FloatingWildsController::FloatingWildsController_FloatComplete() {
  // The landing may be over before the wait for the swap is. The wild must be on the reel by now,
  // since the orb's step is looked up on it.
  if (!currentIsSwapped) FloatingWildsController_ReadyToSwap();
  if (const auto blossom = CurrentFloatingWildController()) blossom->ResetFloatAnimation();
  // If an orb's step has started, TransformToGvrFinished continues the sequence; otherwise it
  // continues here.
  if (!HandleGvrOverlap(wilds[currentWildIndex].Location)) FloatToNextLocation();
}

void FloatingWildsController::Start(const DelayObject& delay, const DelayCallback& finished) {
  if (!delay) return;
  // Listed before it is performed, so that a step which finishes at once finds its entry to erase.
  activeDelayElements.push_back(delay);
  delay->PerformDelayAction(finished);
}

void FloatingWildsController::Rest() {
  // The exchange empties the member first, so a callback that erases from it can't disturb this
  // loop.
  for (const auto& delay : std::exchange(activeDelayElements, {})) {
    if (delay) delay->InterruptReset(false);
  }
  DisableFlowerParticles();
  // Must precede PutInPlace, whose swaps start routines of their own that would be stopped as
  // well.
  StopRoutines();
  if (currentWildIndex < 0) return;
  // From here on no event of the blossom may advance the index, as the loop below takes over the
  // rest.
  ListenTo(CurrentFloatingWildController(), false);
  // Begins with the blossom in flight: of four wilds with index 1, it places 1, 2 and 3. Wild 0
  // has been dealt with already.
  for (int i = std::exchange(currentWildIndex, -1); i < static_cast<int>(wilds.size()); ++i) {
    const auto& [location, multiplier] = wilds[i];
    const Ref<FloatingWildController> blossom = ControllerFor(multiplier);
    if (blossom) blossom->SnapToLocation(location.reel, location.row);
    PutInPlace(i);
    if (blossom) blossom->ResetFloatAnimation();
  }
}

// The symbols

void FloatingWildsController::PutInPlace(int wildIndex) {
  // The swap comes first, because FindTransformToGvr searches the symbol that lies on the reel by
  // then.
  SwapToWild(wildIndex, true);
  const SymbolLocation location = wilds[wildIndex].Location;
  if (!LocationHasGvr(location)) return;
  gvrOverlayController->PlaceOverlayOnReel(location.reel, location.row, "", true, true);
  FindTransformToGvr(location, "INTERRUPT", "data.Location")->InterruptReset(false);
}

void FloatingWildsController::SwapToWild(int wildIndex, bool slam) {
  const auto [location, multiplier] = wilds[wildIndex];
  const Ref<IReel> reel = reelContainer->Reel(location.reel);
  const Ref<Symbol> before = reel ? reel->GetSymbol(location.row) : nullptr;
  const std::string name = "W" + std::to_string(multiplier);
  // For multiplier 3 a name that begins with B gives BW3, one with R gives RW3, and others give
  // W3. The first letter survives, so swapping a cell a second time, as a slam may do, arrives at
  // the same name.
  const char kind = before && !before->symbolName.empty() ? before->symbolName.front() : ' ';
  const bool isBonus = kind == 'B', isRespin = kind == 'R';
  const Ref<Symbol> wild = BringWild(reel, location.row, isBonus || isRespin ? kind + name : name, multiplier);
  if (!wild) return;
  if (isBonus) {
    for (ClipPlayer* const animation : wild->Owner().AllBelow<ClipPlayer>(true)) {
      // Only the first player that knows the still clip is used. With multiplier 3 its landing
      // clip is 3x_B1_Hybrid_Land.
      if (!animation->Find("B1_Still")) continue;
      Component::StartRoutine(
          PlaySwapAnimation(animation, "B1_Still", fmt::format("{}x_B1_Hybrid_Land", multiplier), slam));
      return;
    }
  } else if (isRespin) {
    const Ref<ClipPlayer> animation = wild->Get<ClipPlayer>();
    Component::StartRoutine(
        PlaySwapAnimation(animation, "FG_RS_Still", fmt::format("{}x_R1_Hybrid_Land", multiplier), slam));
  }
}

// Takes its arguments by value, because the routine goes on after the caller's temporary strings
// are gone.
Routine FloatingWildsController::PlaySwapAnimation(Ref<ClipPlayer> animation, std::string still, std::string land,
                                                   bool slam) {
  if (!animation) co_return;
  animation->Play(still);
  co_await NextFrame();
  // The player is tested again, as it may have vanished during the frame. A slam, or a missing
  // landing clip, leaves the still pose.
  const Ref<Clip> clip = animation && !slam ? animation->Find(land) : nullptr;
  if (!clip) co_return;
  animation->Play(land);
  co_await Seconds(clip->length);
}

// Orbs that lie beneath a blossom

bool FloatingWildsController::LocationHasGvr(const SymbolLocation& location) const {
  const auto [reel, row] = location;
  if (!gvrOverlayController) return false;
  // Either source is enough: a locked orb of the base game or a value at that place on the reels.
  return (gvrDataForwarder && gvrDataForwarder->OrbExistsAndLockedAtBaseGamePosition(reel, row)) ||
         (gvrSymbolDataForwarder && gvrSymbolDataForwarder->ReelLocationHasValue(reel, row));
}

bool FloatingWildsController::HandleGvrOverlap(const SymbolLocation& location) {
  if (!LocationHasGvr(location)) return false;
  gvrOverlayController->PlaceOverlayOnReel(location.reel, location.row, "", true, false);
  const DelayObject transform = FindTransformToGvr(location, "HANDLE OVERLAP", "wildLocation");
  // False lets the caller go on to the next blossom; waiting for a step that doesn't exist would
  // hold up the sequence for good.
  if (!transform) return false;
  Start(transform, {this, &FloatingWildsController::TransformToGvrFinished});
  return true;
}

DelayObject FloatingWildsController::FindTransformToGvr(const SymbolLocation& location, const char* situation,
                                                        const char* locationName) const {
  const Ref<IReel> reel = reelContainer->Reel(location.reel);
  const Ref<Symbol> symbol = reel ? reel->GetSymbol(location.row) : nullptr;
  const Ref<DelayAccessor> symbolDelays = symbol ? symbol->Get<DelayAccessor>() : nullptr;
  if (symbolDelays) {
    // An entry may exist and still hold no step, so both are tested. Callers get an empty result
    // after the warning.
    const auto found = symbolDelays->DelayMappings().find("TransformToGvr");
    if (found != symbolDelays->DelayMappings().end() && found->second) return found->second;
  }
  Platform::Log::Warning(fmt::format("ERROR WITH GVR + FLOATING WILD {0}, {1}.Key: {2} {1}.Value: {3} symbol: {4} {5}",
                                     situation, locationName, location.reel, location.row,
                                     symbol ? symbol->symbolName : "",
                                     symbolDelays ? "DelayMappings[TransformToGvr] null" : "symbolDelays null"));
  return {};
}

void FloatingWildsController::TransformToGvrFinished(IDelayElement& delay) {
  // Taken off the list first, since the next blossom may add steps of its own or finish the whole
  // sequence.
  OnActiveDelayFinished(delay);
  FloatToNextLocation();
}

}  // namespace Games::YorrinDl_5R
