/*
 * Finds stacks of one symbol in half of the window and celebrates them. Two controllers split the
 * work through checkBottomHalf: each cuts its rows out of the window, keeps the wins, and
 * evaluates the stack when all data is there. The animation controller reads the resulting stack,
 * multiplies the wilds on its reels, and plays clips whose names are built from symbol, width and
 * side. Window and wins have to arrive before AllDataForwarded, which works with what was saved.
 */
#include "CRVKingStacks.h"

#include <fmt/format.h>

#include <charconv>

#include "base/commands/play/Machines.h"
#include "engine/Contains.h"
#include "engine/text/Label.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::CorVandi {

static const Registered<CRVKingStackController> registeredCRVKingStackController;
static const Registered<CRVKingStackAnimationController> registeredCRVKingStackAnimationController;

// Rows 0 to 3 are the upper half, and the lower one begins at row 4.
static constexpr int halfHeight = 4;

void CRVKingStackController::Describe(Fields& fields) {
  KingStackController::Describe(fields);
  fields("CheckBottomHalf", checkBottomHalf);
}

void CRVKingStackController::OnSymbolWindowUpdated(const SymbolNames& window, bool) {
  displayingSymbols.assign(window.size(), {});
  for (size_t reel = 0; reel < window.size(); ++reel) {
    const auto& symbols = window[reel];
    // The limit keeps the cut inside a short reel: with eight rows each half gets four, with three
    // the upper half gets all and the lower one none.
    const auto middle = symbols.begin() + std::min<std::ptrdiff_t>(halfHeight, std::ssize(symbols));
    displayingSymbols[reel] =
        checkBottomHalf ? std::vector(middle, symbols.end()) : std::vector(symbols.begin(), middle);
  }
}

// Notes the reels that have a win on this half, each once; row 5 counts for the bottom controller
// alone. Overlay wins add no reels but stay in savedWins.
void CRVKingStackController::WinsForwarder_ForwardWins(const WinList& wins) {
  reelsWithWins.clear();
  savedWins = wins;
  for (const auto& win : wins) {
    if (win->WinType == WinType::OverlayWin) continue;
    for (const SymbolLocation& cell : win->SymbolLocations) {
      if ((cell.row >= halfHeight) == checkBottomHalf && !Contains(reelsWithWins, cell.reel))
        reelsWithWins.push_back(cell.reel);
    }
  }
}

// Both have the same reels, so one of them is enough to put the stacks into their strips.
void CRVKingStackController::AllDataForwarded(const std::string& command) {
  if (command == ServerCommands::PresentationComplete) return;
  // A reply to GetMachineInfo is evaluated without asking the condition.
  if (command != ServerCommands::GetMachineInfo && !processAllDataForwardedCondition.Passes()) return;
  kingStackInfo = {};
  // The data is taken out as it is read, so it is used once. Without new data the stack stays
  // empty, and listeners are still told, which clears an older one.
  if (const auto data = std::exchange(currentData, {})) {
    for (const auto& reel : reels) {
      if (reel && !checkBottomHalf) reel->UpdateKingStacks(*data);
    }
    EvaluateKingStacks();
  }
  CheckForValidWin();
  FireOnKingStacksUpdated();
}

void CRVKingStackController::EvaluateKingStacks() {
  stackedReels.clear();
  for (const auto& column : displayingSymbols) {
    const std::string symbol = CheckColumnForStack(column);
    // Wilds differ by multiplier, so "WW_5" and "WW_3" are both cut down to "WW" and can count as
    // the same stack.
    stackedReels.push_back(symbol.starts_with("WW") ? "WW" : symbol);
  }
  UpdateKingStacksInfo();
}

// Drops a stack that pays nothing: one of a symbol needs a win of the same name. Wild stacks are
// kept without that test.
void CRVKingStackController::CheckForValidWin() {
  if (!kingStackInfo.Exists() || kingStackInfo.stackedSymbol == "WW") return;
  const auto isOfStack = [this](const auto& win) { return win->WinName == kingStackInfo.stackedSymbol; };
  if (std::ranges::none_of(savedWins, isOfStack)) kingStackInfo = {};
}

// Its celebration

void CRVKingStackAnimationController::Describe(Fields& fields) {
  KingStackAnimationController::Describe(fields);
  fields(NAMED(stackAnimation, symbolAnimation, multiplierParent, multiplierIntro, multiplierReset,
               symbolStackAnimationClips, multipliers));
}

void CRVKingStackAnimationController::SetupMultipliers() {
  // Filled once; later calls return while the list has entries. Each object's name is its number,
  // and a name that isn't one gives 0, the entry ShowMultiplier uses for numbers without an
  // object.
  if (!multipliers.empty() || !multiplierParent || multiplierParent->Owner().Children().empty()) return;
  for (const auto& child : multiplierParent->Owner().Children().front()->Children()) {
    multipliers.push_back({std::atoi(child->name.c_str()), child.get()});
  }
}

void CRVKingStackAnimationController::UpdateData(const ForwarderData& data) {
  // Cleared first, so data without "MathPosition" doesn't leave the last spin's wilds in force.
  multiplierData = {};
  if (const auto reels = data.FetchData<INetworkData>("MathPosition")) multiplierData = ReadWildNames(*reels);
}

// The greatest on this half of the reel: "EW_10" is ten.
int CRVKingStackAnimationController::MultiplierOf(int reel) const {
  // Needs multiplierData to be set, which AllDataForwarded checks. Reading starts behind the third
  // letter, so both digits of "EW_10" count; a name too short or without digits there gives 0.
  const auto* const half = dynamic_cast<const CRVKingStackController*>(kingStackController.Get());
  const int first = half && half->checkBottomHalf ? halfHeight : 0;
  int greatest = 0;
  for (int row = first; row < first + halfHeight; ++row) {
    const std::string& wild = multiplierData->at(reel)[row];
    int multiplier = 0;
    if (wild.size() > 3) std::from_chars(wild.data() + 3, wild.data() + wild.size(), multiplier);
    greatest = std::max(greatest, multiplier);
  }
  return greatest;
}

void CRVKingStackAnimationController::AllDataForwarded(const std::string& command) {
  if (!Integration::IsSpin(command)) return;
  // Back to 1 before the checks, so a spin without wilds or stack can't keep the old product.
  currentMultiplier = 1;
  if (!multiplierData || !kingStackController) return;
  const KingStackInfo& stack = kingStackController->GetKingStackInfo();
  for (int reel = stack.stackFirstReel; stack.Exists() && reel <= stack.stackLastReel; ++reel) {
    // Reels multiply each other: 5 on one and 3 on the next make 15, and a reel without a wild
    // counts as 1 instead of wiping out the product.
    currentMultiplier *= std::max(1, MultiplierOf(reel));
  }
}

// Shows the object made for this number, or else entry 0 with the number as text: if there is none
// for 15, it reads "15x!". With 0 all of them are hidden, which StopKingStack uses.
void CRVKingStackAnimationController::ShowMultiplier(int multiplier) const {
  const bool hasObject = std::ranges::count(multipliers, multiplier, &MultiplierObject::Multiplier) > 0;
  for (const auto& [number, object] : multipliers) {
    if (!object) continue;
    object->SetActive(number == 0 ? multiplier > 1 && !hasObject : number == multiplier);
    if (Label* const text = object->Get<Label>(); text && number == 0) text->text = std::to_string(multiplier) + "x!";
  }
}

void CRVKingStackAnimationController::PlayKingStack(const KingStackInfo& info) {
  // Finish is called on the ways out too, so a stack too narrow or without a clip doesn't keep the
  // presentation waiting.
  if (info.Width() < 3) return Finish();
  ShowMultiplier(currentMultiplier);
  const std::string name = info.stackedSymbol + "_Stack";
  const auto clip =
      std::ranges::find_if(symbolStackAnimationClips, [&](const auto& each) { return each && each->name == name; });
  if (clip == symbolStackAnimationClips.end()) return Finish();
  currentSymbolStackClip = *clip;
  // A stack three reels wide asks for "KS_4x3" followed by its side.
  if (stackAnimation) stackAnimation->Play(fmt::format("KS_4x{}{}", info.Width(), info.Side()));
  if (symbolAnimation) symbolAnimation->Play(name);
  if (currentMultiplier > 1 && multiplierParent && multiplierIntro) {
    multiplierParent->Play(multiplierIntro->name);
    Component::StartRoutine(EndIntro());
  }
  // The length of the symbol's clip decides when the celebration is over; the multiplier's intro
  // runs beside it and doesn't call Finish.
  StartRoutine(EndWithSymbol());
}

Routine CRVKingStackAnimationController::EndIntro() {
  co_await Seconds(multiplierIntro->length);
  if (multiplierReset) multiplierParent->Play(multiplierReset->name);
}

Routine CRVKingStackAnimationController::EndWithSymbol() {
  co_await Seconds(currentSymbolStackClip->length);
  Finish();
}

void CRVKingStackAnimationController::StopKingStack() {
  using AnimationExtensions::SampleAnimationWithoutPlaying;
  // Routines end first, so neither of them can play a clip or finish after the reset.
  StopRoutines();
  // Taking the clip out makes a second call skip this part, and so does a stack that never found
  // its clip.
  if (const Ref<Clip> clip = std::exchange(currentSymbolStackClip, {})) {
    if (stackAnimation) stackAnimation->Play("KingStackAssets_Reset");
    if (symbolAnimation) symbolAnimation->Stop();
    SampleAnimationWithoutPlaying(symbolAnimation, clip);
  }
  // PlayKingStack plays the multiplier's intro from 2 upwards, so below that there is nothing to
  // take back.
  if (currentMultiplier < 2) return;
  if (multiplierParent) multiplierParent->Stop();
  SampleAnimationWithoutPlaying(multiplierParent, multiplierReset);
  ShowMultiplier(0);
}

}  // namespace Games::CorVandi
