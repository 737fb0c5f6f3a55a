#include "CountdownWins.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::SphrDvl_5R {

static const Registered<DovelSymbolWindowForwarder> registeredDovelSymbolWindowForwarder;
static const Registered<DelayedDovelSymbolSwap> registeredDelayedDovelSymbolSwap;
static const Registered<DovelSwapSymbolElement> registeredDovelSwapSymbolElement;
static const Registered<DovelSymbolAnimationController> registeredDovelSymbolAnimationController;
static const Registered<DovelHybridSymbolAnimationPlayer> registeredDovelHybridSymbolAnimationPlayer;

// Looks for a part anywhere in the name, so a name that lists several symbols matches each of
// them.
static bool Has(const std::string& name, std::string_view part) { return name.find(part) != std::string::npos; }

// Empty outside of the window.
static std::string NameAt(const SymbolNames& window, const SymbolLocation& place) {
  // A negative index becomes a huge unsigned number here and fails the size check below, so -1
  // gives an empty name too.
  const auto reel = static_cast<size_t>(place.reel), row = static_cast<size_t>(place.row);
  return reel < window.size() && row < window[reel].size() ? window[reel][row] : "";
}

static Ref<Symbol> SymbolAt(const ReelContainer& reels, const SymbolLocation& place) {
  const Ref<IReel> reel = reels.Reel(place.reel);
  return reel && place.row >= 0 && place.row < reel->ReelHeight() ? reel->GetSymbol(place.row) : nullptr;
}

// The window with the wilds

void DovelSymbolWindowForwarder::Describe(Fields& fields) {
  SymbolWindowForwarder::Describe(fields);
  fields(NAMED(cdWildDataForwarder));
}

void DovelSymbolWindowForwarder::OnCreated() {
  if (cdWildDataForwarder) cdWildDataForwarder->DataReceived.Add(this, &DovelSymbolWindowForwarder::OnWildData);
}

// Forgets both halves before new data comes, so that the wilds of one reply are never written into
// the window of another.
void DovelSymbolWindowForwarder::PreDataForwarded(const std::string&) {
  cdWildParameters.reset();
  symbolWindow.clear();
}

void DovelSymbolWindowForwarder::OnWildData(const ICountdownWildParameters& parameters) {
  cdWildParameters = parameters;
  // If the window is not there yet, the wilds just wait in cdWildParameters until
  // InvokeSymbolWindowChanged is called for it.
  if (!symbolWindow.empty()) InvokeSymbolWindowChanged(false);
}

void DovelSymbolWindowForwarder::InvokeSymbolWindowChanged(bool) {
  // Until the wilds are known the window is held back, and OnWildData calls again when they come.
  // An empty list of wilds is enough to let it through.
  if (!cdWildParameters) return;
  for (const DovelCountdownWildData& wild : cdWildParameters->CountdownWilds) {
    // A wild outside the window has no name there and is skipped. One at reel 1, row 2 overwrites
    // symbolWindow[1][2].
    if (!NameAt(symbolWindow, wild.wildLocation).empty()) {
      symbolWindow[static_cast<size_t>(wild.wildLocation.reel)][static_cast<size_t>(wild.wildLocation.row)] = "CW";
    }
  }
  SymbolWindowForwarder::InvokeSymbolWindowChanged(false);
}

// Before a bonus

void DelayedDovelSymbolSwap::Describe(Fields& fields) {
  fields(NAMED(reelContainer, cdController, symbolWindowForwarder, bonusSymbolSnapAnimationPlayer,
               bonusSymbolResetAnimationPlayer));
}

void DelayedDovelSymbolSwap::Perform() {
  for (int reel = 0; reel < reelContainer->ReelCount(); ++reel) {
    for (int row = 0; row < reelContainer->reels[reel]->ReelHeight(); ++row) {
      if (const auto wild = cdController->GetActiveWild({reel, row})) {
        Swap({reel, row}, *wild);
      } else {
        ShowWild({reel, row});
      }
    }
  }
  Finish();
}

void DelayedDovelSymbolSwap::Swap(const SymbolLocation& place, DovelCountdownWildSymbol& wild) {
  const Ref<Symbol> shown = SymbolAt(*reelContainer, place);
  if (!shown) return;
  if (std::ranges::none_of(cwSwappedSymbols, [&](const SwappedSymbol& each) { return each.place == place; })) {
    const std::string name = shown->symbolName;
    cwSwappedSymbols.push_back({place, name, &wild});
    const bool isBonus = name == "B1";
    // With a wild above, "SC" becomes "SW", "B1" becomes "BW" and everything else "CW".
    reelContainer->reels[place.reel]->SpawnSymbol(place.row, name == "SC" ? "SW" : isBonus ? "BW" : "CW");
    if (isBonus && bonusSymbolSnapAnimationPlayer) {
      bonusSymbolSnapAnimationPlayer->PerformAnimation(*SymbolAt(*reelContainer, place));
    }
  }
  // The symbol is looked up again because the one in shown may have been replaced by SpawnSymbol
  // above.
  cdController->SetupWildForWin(wild, SymbolAt(*reelContainer, place));
}

void DelayedDovelSymbolSwap::ShowWild(const SymbolLocation& place) const {
  const Ref<Symbol> shown = SymbolAt(*reelContainer, place);
  const bool isWild = symbolWindowForwarder && Has(NameAt(symbolWindowForwarder->SymbolWindow(), place), "WW");
  // Spawns only where the reel does not show a "WW" already. These cells are not noted in
  // cwSwappedSymbols, so Cleanup leaves them as they are.
  if (isWild && shown && !Has(shown->symbolName, "WW")) reelContainer->reels[place.reel]->SpawnSymbol(place.row, "WW");
}

void DelayedDovelSymbolSwap::Cleanup() {
  // The list is emptied first, so a second Cleanup finds nothing to do.
  for (const auto& [place, name, wild] : std::exchange(cwSwappedSymbols, {})) {
    if (const Ref<Symbol> shown = SymbolAt(*reelContainer, place);
        shown && name == "B1" && bonusSymbolResetAnimationPlayer) {
      bonusSymbolResetAnimationPlayer->PerformAnimation(*shown);
    }
    reelContainer->reels[place.reel]->SpawnSymbol(place.row, name);
    cdController->TurnOnWild(wild);
  }
}

// While a win is shown

void DovelSwapSymbolParameters::Describe(Fields& fields) {
  fields(NAMED(name, symbolSpriteMoviePlayer, symbolAnimationPlayer));
  fields("UseSpriteSequences", useSpriteSequences);
}

void DovelSwapSymbolElement::Describe(Fields& fields) {
  SwapSymbolElement::Describe(fields);
  fields(NAMED(applicableSymboList, winsForwarder, cdController, scarabController));
  fields("TotalWinCondition", totalWinCondition);
}

void DovelSwapSymbolElement::OnCreated() {
  SwapSymbolElement::OnCreated();
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &DovelSwapSymbolElement::OnWins);
}

// Whether what the player sees there is something else than what has landed. In free games wilds are everywhere.
bool DovelSwapSymbolElement::HasChangedReels(const IWinData& win) const {
  // Without a scarabController only the wilds of this very win matter. With one, any active wild
  // or a scarab level above 0 is enough, wherever the win lies.
  if (!scarabController) return cdController->CheckWinForWild(win);
  return !cdController->GetActiveWilds().empty() || scarabController->GetCurrentScarabLevel() > 0;
}

// Scatter and bonus wins use showSymbolWindow even if no wild is involved, and other wins only
// when HasChangedReels says so. The callback is called at once and does not wait for the
// animations started here.
void DovelSwapSymbolElement::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  const bool isBeneath = Has(win->WinName, "SC") || Has(win->WinName, "B1");
  if (showSymbolWindowForwarder) {
    ChangeSymbols(*win, isBeneath || HasChangedReels(*win) ? showSymbolWindow : hideSymbolWindow);
  }
  complete(*this, win);
}

void DovelSwapSymbolElement::Stop(const Counted<IWinData>& win) {
  if (!hideSymbolWindowForwarder) return;
  for (const SymbolLocation& place : win->SymbolLocations) {
    if (!Has(win->WinName, "SC") || !cdController->GetActiveWild(place)) ChangeSymbol(*win, place, hideSymbolWindow);
  }
}

void DovelSwapSymbolElement::ChangeSymbols(const IWinData& win, const SymbolNames& symbolWindow) {
  for (const SymbolLocation& place : win.SymbolLocations) ChangeSymbol(win, place, symbolWindow);
}

bool DovelSwapSymbolElement::HasWon(const char* winName) const {
  return std::ranges::any_of(wins, [&](const auto& win) { return Has(win->WinName, winName); });
}

// What the reel shows where a wild lies over such a symbol.
std::string DovelSwapSymbolElement::NameOver(const IWinData& win, const std::string& beneath) const {
  // The second half looks at all wins, not just the one on show. A line win over a cell with "SC"
  // shows "SW" if scatters have won too, and "CW" if not. Scatter is asked before bonus.
  if (Has(win.WinName, "SC") || (beneath == "SC" && HasWon("SC"))) return "SW";
  if (Has(win.WinName, "B1") || (beneath == "B1" && HasWon("B1"))) return "BW";
  return "CW";
}

// Puts the right symbol on one cell and starts its animations. The name comes from the given
// window, but an active wild on the cell changes it through NameOver, and a longer name with "WW"
// in it is cut down to "WW".
void DovelSwapSymbolElement::ChangeSymbol(const IWinData& win, const SymbolLocation& place,
                                          const SymbolNames& symbolWindow) {
  const std::string there = NameAt(symbolWindow, place);
  const Ref<Symbol> shown = SymbolAt(*reelContainer, place);
  if (there.empty() || !shown) return;
  const auto wild = cdController->GetActiveWild(place);
  const std::string name = wild ? NameOver(win, there) : Has(there, "WW") ? "WW" : there;
  // A cell that already shows the right symbol is left alone, its animation included. "BW" is the
  // exception: it is spawned and started anew each time.
  if (shown->symbolName == name && name != "BW") return;
  // The old symbol must be stopped before the spawn, as PlayersOf picks its players by the name it
  // still has.
  StopSymbol(*shown);
  shown->Owner().localPosition = {};
  reelContainer->reels[place.reel]->SpawnSymbol(place.row, name);
  const Ref<Symbol> symbol = SymbolAt(*reelContainer, place);
  if (!symbol) return;
  // Once something else has stood in for the wild, nobody sees it.
  if (wild && (name != "CW" || !wild->Owner().Active() || totalWinCondition.Passes())) {
    // Kept for Cleanup, which turns the wild on again. A "CW" over a wild that is still active
    // does not get here unless totalWinCondition passes.
    swappedWilds.push_back(wild);
    cdController->SetupWildForWin(*wild, symbol);
  }
  for (const auto& player : PlayersOf(*symbol)) player->PerformAnimation(*symbol);
}

// The last entry that names it counts, and one with sprites before all others.
auto DovelSwapSymbolElement::PlayersOf(const Symbol& symbol) const -> DovelSwapSymbolParameters::Players {
  DovelSwapSymbolParameters found;
  for (const DovelSwapSymbolParameters& each : applicableSymboList) {
    // False counts as less than true, so an entry with clips replaces another with clips but never
    // one with sprites. If no entry matches, the list of players is empty and the symbol stays
    // still.
    if (Has(each.name, symbol.symbolName) && each.useSpriteSequences >= found.useSpriteSequences) found = each;
  }
  return found.useSpriteSequences ? found.symbolSpriteMoviePlayer : found.symbolAnimationPlayer;
}

void DovelSwapSymbolElement::StopSymbol(Symbol& symbol) const {
  for (const auto& player : PlayersOf(symbol)) player->BasicStopAnimation(symbol);
}

// Stops every symbol on display, not just those of the last win, and turns the swapped wilds on.
// It does not change symbols back; that is left to Stop.
void DovelSwapSymbolElement::Cleanup() {
  for (const auto& reel : reelContainer->DisplayingSymbols()) {
    for (const Ref<Symbol>& symbol : reel) {
      if (symbol) StopSymbol(*symbol);
    }
  }
  for (const auto& wild : std::exchange(swappedWilds, {})) cdController->TurnOnWild(wild);
}

// How wilds move in a win

void DovelSymbolAnimationController::CountdownWildAnimation::Describe(Fields& fields) {
  fields("WinType", winType);
  fields("AnimationPlayer", animationPlayer);
}

void DovelSymbolAnimationController::Describe(Fields& fields) {
  SymbolAnimationController::Describe(fields);
  fields(NAMED(winsForwarder, cwController, cwAnimations));
}

void DovelSymbolAnimationController::OnStarted() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &DovelSymbolAnimationController::OnWins);
}

// A wild that nobody sees has a symbol on the reel that stands in for it.
Ref<Symbol> DovelSymbolAnimationController::GetSymbol(const SymbolLocation& location) const {
  const auto wild = cwController ? cwController->GetActiveWild(location) : nullptr;
  // Returning the wild itself lets GetSymbolAnimation recognise it and choose from cwAnimations.
  return wild && wild->Owner().Active() ? Ref<Symbol>(wild) : SymbolAnimationController::GetSymbol(location);
}

Ref<SymbolAnimationHolder> DovelSymbolAnimationController::GetSymbolAnimation(const Ref<Symbol>& symbol,
                                                                              const Counted<IWinData>& win) const {
  const auto wild = symbol.As<DovelCountdownWildSymbol>();
  // An ordinary symbol gives no wild in the cast, and a wild that is no longer the active one on
  // its cell is treated like an ordinary symbol.
  if (wild && cwController && cwController->GetActiveWild(wild->Location()) == wild) {
    const CountdownWildWinType type = DetermineWildWinType(*wild);
    for (const CountdownWildAnimation& each : cwAnimations) {
      // If no entry has this type, the choice falls to the base class below.
      if (each.winType == type) return each.animationPlayer;
    }
  }
  return SymbolAnimationController::GetSymbolAnimation(symbol, win);
}

// Sorts a win into one of the three simple kinds. A plain scatter win counts as bonus if its name
// contains "B1", and whatever is not a scatter win counts as a win with wilds.
static CountdownWildWinType TypeOf(const IWinData& win) {
  if (win.WinType == WinType::BonusTriggerScatterWin) return CountdownWildWinType::Bonus;
  if (win.WinType != WinType::ScatterWin) return CountdownWildWinType::Wild;
  return Has(win.WinName, "B1") ? CountdownWildWinType::Bonus : CountdownWildWinType::Scatter;
}

// A hybrid is the sum of its parts.
CountdownWildWinType DovelSymbolAnimationController::DetermineWildWinType(const DovelCountdownWildSymbol& wild) const {
  int type = 0;
  for (const auto& win : wins) {
    if (std::ranges::count(win->SymbolLocations, wild.Location()) == 0) continue;
    const int other = static_cast<int>(TypeOf(*win));
    // A kind seen twice in a row is not added again: two line wins stay at 2. A line win and a
    // scatter win make 2 + 3 = 5, a line win and a bonus 2 + 4 = 6.
    if (type != other) type += other;
    // Stops once two kinds are in the sum. Otherwise another line win after 5 would make it 7.
    if (type >= static_cast<int>(CountdownWildWinType::ScatterWildHybrid)) break;
  }
  return static_cast<CountdownWildWinType>(type);
}

// Two in one

Ref<ClipPlayer> DovelHybridSymbolAnimationPlayer::GetAnimationFromSymbol(const Symbol& symbol) const {
  if (cyclingClips.empty() && !resetAnimationClip) return nullptr;
  for (ClipPlayer* player : symbol.Owner().AllBelow<ClipPlayer>()) {
    // A clip that is not set counts as present, so a missing reset clip does not rule a player
    // out.
    const auto has = [&](const Ref<Clip>& clip) { return !clip || player->State(clip->name); };
    // Takes the first player below the symbol that knows all the clips; one with only some of them
    // is passed over.
    if (has(resetAnimationClip) && std::ranges::all_of(cyclingClips, has)) return player;
  }
  return nullptr;
}

void DovelHybridSymbolAnimationPlayer::PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) {
  const auto moves = [&](const Cycle& each) { return each.symbol.Get() == &symbol && each.routine; };
  // A symbol that is already cycling goes on undisturbed, and the caller is told at once.
  if (std::ranges::any_of(cycles, moves)) return complete(*this, symbol);
  const Ref<ClipPlayer> player = GetAnimationFromSymbol(symbol);
  if (!player || cyclingClips.empty()) {
    // With nothing to play, the symbol is put to rest and the callback still comes, so whoever
    // waits is not stuck.
    StopAnimation(symbol);
    return complete(*this, symbol);
  }
  cycles.push_back({&symbol, StartRoutine(PlayClips(&symbol, player, complete))});
}

// Repeats the clips until StopAnimation ends the routine or the symbol or player is gone.
Routine DovelHybridSymbolAnimationPlayer::PlayClips(Ref<Symbol> symbol, Ref<ClipPlayer> player,
                                                    SymbolAnimationCallback complete) {
  while (symbol && player) {
    for (const auto& clip : cyclingClips) {
      player->Stop();
      player->Play(clip->name);
      co_await Seconds(clip->length);
    }
    // Reports after the first full round: clips of 1 and 1.5 seconds call back after about 2.5.
    // Take gives the callback away, so later rounds do not report again.
    if (symbol) complete.Take()(*this, *symbol);
    // Lets a frame pass in each round, even if the clips have no length.
    co_await NextFrame();
  }
}

void DovelHybridSymbolAnimationPlayer::StopAnimation(Symbol& symbol) {
  for (Cycle& cycle : cycles) {
    if (cycle.symbol.Get() == &symbol) cycle.routine.Stop();
  }
  // Also drops entries whose symbol no longer exists, so the list does not grow with them.
  std::erase_if(cycles, [&](const Cycle& each) { return !each.symbol || each.symbol.Get() == &symbol; });
  const Ref<ClipPlayer> player = GetAnimationFromSymbol(symbol);
  if (!player) return;
  player->Stop();
  // Stopping alone could leave the symbol in the middle of a clip; sampling the reset clip
  // afterwards puts it into its resting pose.
  if (resetAnimationClip) AnimationExtensions::SampleAnimationWithoutPlaying(player, resetAnimationClip);
}

}  // namespace Games::SphrDvl_5R
