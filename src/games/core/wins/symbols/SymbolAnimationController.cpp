/*
 * Moves the symbols of a win and reports the win once none moves for it. Display finds the symbol
 * at each place and its rule, and AnimateSymbol enters it in animatingSymbols before its player
 * starts. The player's end comes back through OnSymbolAnimationComplete to TakeOut, which removes
 * the entry and tells the wins that waited. Stop also ends in TakeOut, but the stopped win itself
 * is not told. Both put callBackLock back to its former value, so that they may be called within
 * each other.
 */
#include "SymbolAnimationController.h"

namespace Games::Shared {

static const Registered<SymbolAnimationController> registeredSymbolAnimationController;

void SymbolAnimationController::Describe(Fields& fields) { fields(NAMED(reelContainer, symbolAnimations)); }

void SymbolAnimationController::AnimatingSymbol::AddWin(const Counted<IWinData>& win,
                                                        const WinCyclePresentationCallback& callback) {
  // A win that is added again replaces its callback, so a symbol holds no more than one for each
  // win.
  std::erase_if(winCallbacks, [&](const auto& each) { return each.first == win; });
  winCallbacks.emplace_back(win, callback);
}

bool SymbolAnimationController::AnimatingSymbol::IsFor(const Counted<IWinData>& win) const {
  return std::any_of(winCallbacks.begin(), winCallbacks.end(), [&](const auto& each) { return each.first == win; });
}

auto SymbolAnimationController::SymbolsPlayingForWin(const Counted<IWinData>& win) const
    -> std::vector<AnimatingSymbol> {
  std::vector<AnimatingSymbol> playing;
  std::copy_if(animatingSymbols.begin(), animatingSymbols.end(), std::back_inserter(playing),
               [&](const AnimatingSymbol& each) { return each.IsFor(win); });
  return playing;
}

void SymbolAnimationController::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  // Players may call back before they return. If three symbols ended at once, each would leave
  // none moving for this win and report it; with the lock it is reported once, at the end of this
  // method.
  const auto outerLock = std::exchange(callBackLock, win);
  for (const SymbolLocation& location : win->SymbolLocations) AnimateSymbol(location, win, complete);
  callBackLock = outerLock;
  // Also true when no place is seen, no rule fits or the symbols are busy for other wins: there is
  // nothing to wait for.
  if (SymbolsPlayingForWin(win).empty()) complete(*this, win);
}

void SymbolAnimationController::Stop(const Counted<IWinData>& win) {
  const auto outerLock = std::exchange(callBackLock, win);
  // The list is a copy, so TakeOut may erase meanwhile. A symbol shared with another win stops
  // too, and that win is then reported if nothing else moves for it.
  for (const AnimatingSymbol& each : SymbolsPlayingForWin(win)) {
    const auto player = each.animationHolder ? each.animationHolder->animationPlayer : nullptr;
    if (player && each.symbol) player->StopAnimation(*each.symbol);
    TakeOut(each.symbol);
  }
  callBackLock = outerLock;
}

Ref<Symbol> SymbolAnimationController::GetSymbol(const SymbolLocation& location) const {
  if (!reelContainer) return nullptr;
  // Not the reel of that number: in some windows each cell is a reel.
  const auto window = reelContainer->DisplayingSymbols();
  // A negative number becomes a huge one in the cast, so the range check below turns it away as
  // well: reel -1 gives no symbol.
  const auto reel = static_cast<size_t>(location.reel), row = static_cast<size_t>(location.row);
  return reel < window.size() && row < window[reel].size() ? window[reel][row] : nullptr;
}

Ref<SymbolAnimationHolder> SymbolAnimationController::GetSymbolAnimation(const Ref<Symbol>& symbol,
                                                                         const Counted<IWinData>& win) const {
  Ref<SymbolAnimationHolder> highest;
  for (const auto& holder : symbolAnimations) {
    if (!symbol || !holder || !holder->animationPlayer || !holder->Validate(*symbol, win)) continue;
    // Only a strictly higher rule replaces the one found: of priorities 3, 5 and 5 the second is
    // taken.
    if (!highest || holder->Priority() > highest->Priority()) highest = holder;
  }
  return highest;
}

void SymbolAnimationController::AnimateSymbol(const SymbolLocation& location, const Counted<IWinData>& win,
                                              const WinCyclePresentationCallback& complete) {
  const Ref<Symbol> symbol = GetSymbol(location);
  AnimateSymbol(symbol, GetSymbolAnimation(symbol, win), win, complete);
}

void SymbolAnimationController::AnimateSymbol(const Ref<Symbol>& symbol, const Ref<SymbolAnimationHolder>& holder,
                                              const Counted<IWinData>& win,
                                              const WinCyclePresentationCallback& complete) {
  // An empty symbol has no rule either, which is why the symbol can be used below unchecked; an
  // override of GetSymbolAnimation must keep to that.
  if (!holder) return;
  auto entry = std::find_if(animatingSymbols.begin(), animatingSymbols.end(),
                            [&](const AnimatingSymbol& each) { return each.symbol == symbol; });
  // Inserting may move the entries, so the iterator is taken from its result.
  if (entry == animatingSymbols.end()) entry = animatingSymbols.insert(entry, {symbol, {}, {}});
  // A symbol that moves goes on, unless this win is worth more.
  if (entry->animationHolder && entry->animationHolder->Priority() >= holder->Priority()) return;
  // The wins that wait already stay in the entry, and from now on wait for the new animation.
  entry->AddWin(win, complete);
  const Ref<SymbolAnimationHolder> before = std::exchange(entry->animationHolder, holder);
  // Stopped before the new one starts: both rules may share a player, and a later stop would end
  // the new animation.
  if (before) before->animationPlayer->StopAnimation(*symbol);
  // This comes last, since an animation that ends at once has the entry erased before the call
  // returns.
  holder->animationPlayer->PerformAnimation(*symbol, {this, &SymbolAnimationController::OnSymbolAnimationComplete});
}

// Also a symbol whose animation has ended by itself is put to rest.
void SymbolAnimationController::OnSymbolAnimationComplete(ISymbolAnimationPlayer& animationPlayer, Symbol& symbol) {
  // Rest comes before TakeOut, whose callbacks may set the symbol moving again; a stop after them
  // would end that too.
  animationPlayer.StopAnimation(symbol);
  TakeOut(&symbol);
}

// Who waited for the symbol is told, unless another one still moves for the same win.
void SymbolAnimationController::TakeOut(const Ref<Symbol>& symbol) {
  const auto entry = std::find_if(animatingSymbols.begin(), animatingSymbols.end(),
                                  [&](const AnimatingSymbol& each) { return each.symbol == symbol; });
  if (entry == animatingSymbols.end()) return;
  // Moved out and erased before anybody is told: a callback may change animatingSymbols, and the
  // symbol must not count as moving any more when the wins are checked.
  const AnimatingSymbol finished = std::move(*entry);
  animatingSymbols.erase(entry);
  for (const auto& [win, callback] : finished.winCallbacks) {
    // If two symbols move for a win, the end of the first finds the second still listed and says
    // nothing; the end of the second calls back.
    if (win != callBackLock && SymbolsPlayingForWin(win).empty()) callback(*this, win);
  }
}

}  // namespace Games::Shared
