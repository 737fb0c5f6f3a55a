/*
 * Keeps the counter wilds that lie over the reels in step with the server's replies. A reply waits
 * in nextParameters until ShowReply moves it into wildParameters; wilds already lying there learn
 * their numbers at once, new ones come in when their own reel stops. activeWilds says which wilds
 * count as present, and the conditions, the win checks and the countdown all read it. In a spin
 * CountDown comes first, then ShowReply, then the reel stops, and FinishReInitiatedWilds last.
 */
#include "DovelCountdownWildController.h"

#include "base/commands/play/Machines.h"

namespace Games::SphrDvl_5R {

static const Registered<DovelCountdownWildController> registeredDovelCountdownWildController;

void DovelCountdownWildController::Describe(Fields& fields) {
  LastingWilds::Describe(fields);
  fields(NAMED(wildDataForwarder, freeGamesParameters, betStopChangedFlow, betStopChangedClearWincycle, wildGrid,
               wildsInitiatedCondition, wildsThereCondition, wildsReInitiatedCondition, inFreeGames));
  fields("ScarabController", scarabController);
  fields.Formerly("reelController", reelContainer);  // both stand on one object
}

void DovelCountdownWildController::OnCreated() {
  LastingWilds::OnCreated();
  // The place in wildGrid becomes the reel number, so the list has to be in the order of the
  // reels.
  for (size_t reel = 0; reel < wildGrid.size(); ++reel) wildGrid[reel]->TellPlaces(static_cast<int>(reel));
  if (wildDataForwarder) wildDataForwarder->DataReceived.Add(this, &DovelCountdownWildController::OnWildData);
  if (freeGamesParameters) {
    freeGamesParameters->WildDataReceived.Add(this, &DovelCountdownWildController::OnFirstWild);
  }
  reelContainer->ReelStopped.Add(this, &DovelCountdownWildController::OnReelStopped);
  reelContainer->AllReelsStopped.Add(this, &DovelCountdownWildController::OnAllReelsStopped);
}

// Where they are

auto DovelCountdownWildController::At(const SymbolLocation& location) const -> Wild {
  // A reel of -1, as an unplaced wild reports, turns into a huge unsigned number here and fails
  // the bounds check, so the result is empty.
  const auto reel = static_cast<size_t>(location.reel);
  return reel < wildGrid.size() && wildGrid[reel] ? wildGrid[reel]->GetSymbol(location.row) : nullptr;
}

auto DovelCountdownWildController::GetActiveWild(const SymbolLocation& location) const -> Wild {
  const Wild wild = At(location);
  // The list decides, not what can be seen: a wild hidden while a symbol stands in for it is still
  // found.
  return std::ranges::count(activeWilds, wild) > 0 ? wild : nullptr;
}

bool DovelCountdownWildController::CheckWinForWild(const IWinData& win) const {
  return std::ranges::any_of(win.SymbolLocations, [this](const auto& place) { return bool(GetActiveWild(place)); });
}

Ref<DovelReel> DovelCountdownWildController::ReelOf(const SymbolLocation& location) const {
  return reelContainer->Reel(location.reel).As<DovelReel>();
}

// At rest

void DovelCountdownWildController::DeactivateCurrentActiveWilds() {
  reInitiatedWilds.clear();
  wildsToSwap.clear();
  // The list is emptied before the loop, and the swaps and rewound wilds still waiting are dropped
  // with it, so nothing from the old state can come back later.
  for (const Wild& wild : std::exchange(activeWilds, {})) {
    const SymbolLocation place = wild->Location();
    wild->SetActive(false);
    const Ref<DovelReel> reel = ReelOf(place);
    // A win may have put the wild onto the reel as well.
    const Ref<Symbol> shown = reel ? reel->GetSymbol(place.row) : nullptr;
    if (shown && shown->Get<DovelCountdownWildSymbol>()) reel->ResetSymbolOnMount(place.row);
    ShowGoldenAt(place, false);  // as it has landed there
  }
}

void DovelCountdownWildController::PowerHitReInitialize(const ICountdownWildParameters& parameters) {
  DeactivateCurrentActiveWilds();
  wildParameters = parameters;
  for (const DovelCountdownWildData& data : WildsOf(wildParameters)) {
    const Wild wild = At(data.wildLocation);
    // If two entries name the same cell, the first one wins and the wild gets into activeWilds
    // just once.
    if (!wild || wild->CheckActive()) continue;
    wild->InitializeWilds(data, false);
    activeWilds.push_back(wild);
  }
  TellOfWilds(!activeWilds.empty());
}

void DovelCountdownWildController::TellOfWilds(bool haveCome) const {
  if (wildsInitiatedCondition) wildsInitiatedCondition->SetPasses(haveCome);
  if (wildsThereCondition) wildsThereCondition->SetPasses(!activeWilds.empty());
}

// Free games begin with a wild. Some servers name it again in each of them.
void DovelCountdownWildController::OnFirstWild(const ICountdownWildParameters& parameters) {
  if (activeWilds.empty()) PowerHitReInitialize(parameters);
}

void DovelCountdownWildController::ShowStateOf(int betStop) {
  const ICountdownWildParameters* const left = wildDataForwarder ? wildDataForwarder->StateAt(betStop) : nullptr;
  // A bet without a kept state gets empty parameters, which takes away the wilds of the bet shown
  // before.
  PowerHitReInitialize(left ? *left : ICountdownWildParameters());
}

void DovelCountdownWildController::ShowBet(int betStop) {
  betStopChangedFlow->PerformDelayAction({});
  betStopChangedClearWincycle->PerformDelayAction({});
  ShowStateOf(betStop);
}

void DovelCountdownWildController::ShowGoldenAt(SymbolLocation place, bool isGolden) const {
  if (const auto symbol = SymbolAt(place.reel, place.row).As<DovelWildSymbol>()) symbol->ShowCountDownAssets(isGolden);
}

// What is true of them when a reply says nothing.
static ICountdownWildParameters OneSpinLater(ICountdownWildParameters parameters) {
  for (auto* const wilds : {&parameters.CountdownWilds, &parameters.FreeGamesCountdownWilds}) {
    for (DovelCountdownWildData& wild : *wilds) --wild.SpinsRemaing;
    // A wild with 1 spin left goes to 0 and stays for its last spin; one with 0 goes to -1 and is
    // dropped. DecrementWild draws the line at the same number.
    std::erase_if(*wilds, [](const DovelCountdownWildData& wild) { return wild.SpinsRemaing < 0; });
  }
  return parameters;
}

void DovelCountdownWildController::AllDataForwarded(const std::string& command) {
  LastingWilds::AllDataForwarded(command);
  if (command == ServerCommands::GetMachineInfo) {
    nextParameters.reset();  // no spin has brought it
    if (canChangeBetStop && !inFreeGames) ShowStateOf(BetStop());
    return;
  }
  if (!Integration::IsSpin(command)) return;
  // A spin reply without wild data ages the wilds only if these reels are in the scene and
  // turning. Otherwise nothing is taken from it.
  const bool isForThem = reelContainer->Owner().ActiveInScene() && !Is(reelContainer->State(), ReelState::Stopped);
  if (!nextParameters && isForThem) nextParameters = OneSpinLater(wildParameters);
  if (!nextParameters) return;
  // This has to happen before ShowReply, which empties nextParameters.
  if (canChangeBetStop) wildDataForwarder->Keep(BetStop(), *nextParameters);
  TakeReply();
}

// The spin

void DovelCountdownWildController::CountDown() {
  AwaitReply();
  for (const Wild& wild : activeWilds) {
    wild->SetActive(true);  // a symbol may have stood in for it
    wild->DecrementWild();
  }
  // Wilds leave only after the loop, because Leave erases from the list that it walks through.
  RemoveExpiredWilds();
}

// The reel takes them along.
void DovelCountdownWildController::RemoveExpiredWilds() {
  // A copy is walked through, since Leave changes activeWilds. A wild that showed 1 now shows 0
  // and stays for this spin; one that showed 0 is at -1, no longer active, and leaves.
  for (const Wild& wild : std::vector(activeWilds)) {
    const SymbolLocation place = wild->Location();
    const Ref<DovelReel> reel = ReelOf(place);
    if (!wild->CheckActive()) {
      Leave(*wild);
    } else if (reel) {
      // The wild stays, so the cell beneath it gets its symbol from the strip again, in place of
      // one that a win may have put there.
      reel->ResetSymbolOnMount(place.row);
    }
  }
}

void DovelCountdownWildController::Leave(DovelCountdownWildSymbol& wild) {
  const SymbolLocation place = wild.Location();
  LeaveOnReel(place.reel, place.row, "WW");
  // The golden look goes to the symbol that stands in the cell at this moment, so it comes after
  // LeaveOnReel.
  ShowGoldenAt(place, true);
  wild.SetActive(false);
  std::erase(activeWilds, Wild(&wild));
}

// What was true of the last spin only becomes false. wildsThereCondition is worked out from the
// list again and stays true while wilds remain.
void DovelCountdownWildController::EndLastSpin() {
  TellOfWilds(false);
  if (wildsReInitiatedCondition) wildsReInitiatedCondition->SetPasses(false);
}

void DovelCountdownWildController::ShowReply() {
  // Needs a reply in nextParameters; AllDataForwarded returns early when there is none.
  wildParameters = *std::exchange(nextParameters, std::nullopt);
  // Starts with all active wilds and loses each one that the reply names. With wilds on reels 0
  // and 3 and a reply naming 3 and 4, the one on 0 is switched off, the one on 3 is updated, and
  // the one on 4 waits for OnReelStopped.
  std::vector<Wild> unknown = activeWilds;
  for (const DovelCountdownWildData& data : WildsOf(wildParameters)) {
    const Wild wild = GetActiveWild(data.wildLocation);
    if (!wild) continue;  // it comes when its reel has landed
    std::erase(unknown, wild);
    if (wild->UpdateWilds(data)) reInitiatedWilds.push_back(wild);
  }
  for (const Wild& wild : unknown) {
    wild->SetActive(false);
    std::erase(activeWilds, wild);
  }
}

void DovelCountdownWildController::OnReelStopped(int reel) {
  if (!ReplyIsShown()) return;
  const bool wereNone = activeWilds.empty();
  for (const DovelCountdownWildData& data : WildsOf(wildParameters)) {
    const Wild wild = At(data.wildLocation);
    // The swap check must stay last: it puts the wild on the waiting list as it answers, which may
    // only happen for a new wild on this reel.
    if (data.wildLocation.reel != reel || !wild || wild->CheckActive() || ScarabFeatureWildSwap(data, wild)) continue;
    wild->InitializeWilds(data, true);
    // Comes after InitializeWilds, whose SetActive starts the idle clip and would cut off the
    // intro.
    wild->IntroWild();
    activeWilds.push_back(wild);
  }
  // Told only when the first wild arrives on empty reels, not when more join those already there.
  if (wereNone && !activeWilds.empty()) TellOfWilds(true);
}

// Wound up

auto DovelCountdownWildController::GetReInitiatedWilds() const -> std::vector<Wild> {
  std::vector<Wild> wilds = reInitiatedWilds;
  std::ranges::sort(wilds, {}, [](const Wild& wild) { return wild->Location(); });
  return wilds;
}

void DovelCountdownWildController::FinishReInitiatedWilds() {
  // Taking the list out makes a second call harmless: if this has run early, OnAllReelsStopped
  // finds nothing left to do.
  const auto wilds = std::exchange(reInitiatedWilds, {});
  for (const Wild& wild : wilds) wild->SetCounterValue(wild->GetWildData().SpinsRemaing);
  if (!wilds.empty() && wildsReInitiatedCondition) wildsReInitiatedCondition->SetPasses(true);
}

// In a win

void DovelCountdownWildController::SetupWildForWin(DovelCountdownWildSymbol& wild, const Ref<Symbol>& cycleSymbol) {
  if (auto* const standIn = cycleSymbol ? cycleSymbol->Get<DovelCountdownWildSymbol>() : nullptr) {
    standIn->SetCounterValue(wild.GetCounterValue());
    standIn->EnableMultiplier(wild.GetMutltiplier(), true);
  }
  // Only the scene object is hidden. The wild stays active and on the list, so TurnOnWild or the
  // next CountDown can show it again.
  wild.Owner().SetActive(false);
}

void DovelCountdownWildController::TurnOnWild(const Wild& wild) {
  // A wild that has left the list meanwhile is not brought back.
  if (wild && GetActiveWild(wild->Location())) wild->SetActive(true);
}

// On symbols that turn

bool DovelCountdownWildController::ScarabFeatureWildSwap(const DovelCountdownWildData& wild, const Wild& symbol) {
  const Ref<Symbol> shown = SymbolAt(wild.wildLocation.reel, wild.wildLocation.row);
  if (!inFreeGames || !scarabController || !shown) return false;
  if (!ScarabPresentationController::IsUnlocked(shown->symbolName, scarabController->GetCurrentScarabLevel()))
    return false;
  wildsToSwap.push_back({symbol, wild});
  return true;
}

void DovelCountdownWildController::EnableScarabSwapWilds(const ScarabSwapSymbols& swap) {
  // Entries stay in wildsToSwap after their wild has been enabled, so FinishSwaps comes by them
  // again; this keeps them from being listed twice.
  if (swap.symbol->CheckActive()) return;
  swap.symbol->InitializeWilds(swap.data, false);
  activeWilds.push_back(swap.symbol);
}

void DovelCountdownWildController::FinishSwaps() {
  for (const ScarabSwapSymbols& swap : std::exchange(wildsToSwap, {})) EnableScarabSwapWilds(swap);
}

}  // namespace Games::SphrDvl_5R
