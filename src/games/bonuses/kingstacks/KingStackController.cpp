/*
 * Finds neighbouring reels that are filled with one symbol and have won, and tells listeners about
 * them. The forwarders only leave their parts behind: data for the strips, the visible window and
 * the reels with wins. AllDataForwarded puts them together, so they have to be there before it
 * runs: it updates the strips, reduces each column to one name, joins the names into a
 * KingStackInfo and fires the event. The conditionals keep the answer they got from that event,
 * while the win filter reads the current info whenever it is asked.
 */
#include "KingStackController.h"

#include "base/commands/play/Machines.h"
#include "engine/Contains.h"

namespace Games::Shared {

static const Registered<KingStackController> registeredKingStackController;
static const Registered<KingStackConditional> registeredKingStackConditional;
static const Registered<KingStackWinConditional> registeredKingStackWinConditional;
static const Registered<KingStackWinFilter> registeredKingStackWinFilter;

// The kind of a symbol, "M" or "D", and what it shows, "1". A name without them is like no other.
static std::string KindOf(const std::string& symbol) { return symbol.substr(0, 1); }
static bool ShowTheSame(const std::string& a, const std::string& b) {
  return a.size() > 1 && b.size() > 1 && a[1] == b[1];
}

const char* KingStackInfo::Side() const {
  // Reels 0 to 2 and 0 to 3 give "_Left", 1 to 3 "_Center", 2 to 4 and 1 to 4 "_Right".
  if (Width() != 3 && Width() != 4) return "";
  if (stackFirstReel == 0) return "_Left";
  return Width() == 3 && stackFirstReel == 1 ? "_Center" : "_Right";
}

void KingStackController::Describe(Fields& fields) {
  fields(NAMED(doubleSymbolLetter, highSymbolLetter));
  fields(NAMED(kingStackForwarder, symbolWindowForwarder, winsForwarder, reelStripDataForwarder, reels,
               minReelsForStack, wildSymbolNames, doubleSymbolPriority, doubleSymbolStackPriority, wildStackPriority,
               mergeOverlaySymbols, processAllDataForwardedCondition));
}

void KingStackController::OnCreated() {
  if (kingStackForwarder) kingStackForwarder->onDataReceived.Add(this, &KingStackController::OnKingStackDataUpdated);
  if (symbolWindowForwarder) {
    symbolWindowForwarder->SymbolWindowChanged.Add(this, &KingStackController::OnSymbolWindowUpdated);
  }
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &KingStackController::WinsForwarder_ForwardWins);
  if (reelStripDataForwarder) {
    reelStripDataForwarder->DataReceived.Add(this, &KingStackController::OnDefaultReelStripsReceived);
  }
  // The first reel stands for the whole spin: its start clears the info of the last one.
  if (reels.empty() || !reels[0]) return;
  // A reel that is slammed as it winds up tells of its start once more, when the reply is there already.
  reels[0]->SpinStarted.Add({this, [this](int reel) {
                               if (!reels[0]->KnowsItsStop()) OnReelSpinStart(reel);
                             }});
}

void KingStackController::OnDefaultReelStripsReceived(const IReelInfo& info) {
  for (size_t i = 0; i < std::min(reels.size(), info.ReelStrips.size()); ++i) {
    if (reels[i]) reels[i]->DefaultReelStrip = info.ReelStrips[i];
  }
}

void KingStackController::WinsForwarder_ForwardWins(const WinList& wins) {
  reelsWithWins.clear();
  for (const auto& win : wins) {
    // Overlay wins don't make a reel count as one that has won.
    if (win->WinType == WinType::OverlayWin) continue;
    for (const SymbolLocation& location : win->SymbolLocations) {
      if (!HasWins(location.reel)) reelsWithWins.push_back(location.reel);
    }
  }
}

void KingStackController::AllDataForwarded(const std::string& command) {
  if (command == ServerCommands::PresentationComplete) return;
  // Machine info is processed whatever the condition says. When the condition stops another
  // command, the data stays in currentData and the info stays as it is.
  if (command != ServerCommands::GetMachineInfo && !processAllDataForwardedCondition.Passes()) return;
  kingStackInfo = {};
  // Taken out as it is read, so the same data is never put into the strips twice. A reply without
  // data leaves the info empty, and the event below still fires to let listeners know.
  if (const auto data = std::exchange(currentData, {})) {
    for (const auto& reel : reels) {
      if (reel) reel->UpdateKingStacks(*data);
    }
    EvaluateKingStacks();
  }
  FireOnKingStacksUpdated();
}

void KingStackController::EvaluateKingStacks() {
  stackedReels.clear();
  for (const auto& column : displayingSymbols) stackedReels.push_back(CheckColumnForStack(column));
  UpdateKingStacksInfo();
}

// One reel

bool KingStackController::IsWild(const std::string& symbol) const { return Contains(wildSymbolNames, symbol); }

// With "W2" before "W1" in the list, the two give "W2" in either order. The result may refer to an
// argument, so it has to be copied while that still lives.
const std::string& KingStackController::HigherWild(const std::string& a, const std::string& b) const {
  const auto higher = std::find_if(wildSymbolNames.begin(), wildSymbolNames.end(),
                                   [&](const std::string& each) { return each == a || each == b; });
  return higher == wildSymbolNames.end() ? b : *higher;
}

// With the default letters, "M1", "D1", "M1" gives "M1", or "D1" if the double symbol has
// priority. With "W" as a wild, "W", "M1", "W" gives "M1", while "W", "M1", "M2" gives nothing.
std::string KingStackController::CheckColumnForStack(const std::vector<std::string>& column) const {
  std::string stacked;
  for (const std::string& symbol : column) {
    const bool isSame = symbol == stacked || (KindOf(symbol) == KindOf(stacked) && ShowTheSame(symbol, stacked));
    if (isSame) continue;
    if (stacked.empty()) {
      stacked = symbol;
    } else if (IsWild(stacked)) {
      // Wilds take the name of the first other symbol; among themselves the higher one stays.
      stacked = IsWild(symbol) ? HigherWild(stacked, symbol) : symbol;
    } else if (ShowTheSame(symbol, stacked)) {
      stacked = (doubleSymbolPriority ? doubleSymbolLetter : highSymbolLetter) + stacked[1];
    } else if (const std::string both = Together(stacked, symbol); !both.empty()) {
      stacked = both;
    } else if (!IsWild(symbol)) {
      return {};
    }
  }
  // What several have become has a name of its own, of which every letter counts.
  return mergeOverlaySymbols && Contains(column, stacked) ? stacked.substr(0, 2) : stacked;
}

// All reels

bool KingStackController::HasWins(int reel) const { return Contains(reelsWithWins, reel); }

// Goes on with a stack as long as the reels fit, and begins another one where they don't, if it can still be long
// enough.
void KingStackController::UpdateKingStacksInfo() {
  // When no run of wilds is long enough, the usual search goes on.
  if (wildStackPriority && wildStackPriority.Passes() && CheckForWildStack()) return;
  const auto merges = [this](const std::string& a, const std::string& b) {
    const auto isMerged = [this](const std::string& kind) {
      return kind == doubleSymbolLetter || kind == highSymbolLetter;
    };
    // Stricter than within a column: both must be of the double or high kind, so "X1" and "M1"
    // don't merge across reels.
    return ShowTheSame(a, b) && isMerged(KindOf(a)) && isMerged(KindOf(b));
  };
  KingStackInfo run;
  const int count = static_cast<int>(stackedReels.size());
  for (int reel = 0; reel < count; ++reel) {
    const std::string& symbol = stackedReels[reel];
    // Of five reels with a minimum of 3, reels 0 to 2 may begin a run, so one that has reached
    // three reels can't be replaced. With a minimum of 2, reel 2 may still begin one and takes the
    // place of a run on 0 and 1.
    const bool mayBegin = ReelsFrom(reel) >= minReelsForStack;
    if (!HasWins(reel)) {
      if (mayBegin) run = {reel, reel, 0, symbol};
    } else if (!symbol.empty() && symbol == run.stackedSymbol) {
      run.stackLastReel = reel;
    } else if (run.stackedSymbol.empty()) {
      // Reached when there is no run yet or it began on a reel of several symbols. It may begin
      // too late here; the check of the length sorts that out.
      run = {reel, reel, 0, symbol};
    } else if (const std::string both = Together(run.stackedSymbol, symbol); !both.empty()) {
      run.stackLastReel = reel;
      run.stackedSymbol = both;
    } else if (IsWild(run.stackedSymbol) && !symbol.empty()) {
      run.stackLastReel = reel;
      run.stackedSymbol = symbol;
    } else if (merges(symbol, run.stackedSymbol)) {
      run.stackLastReel = reel;
      run.stackedSymbol = (doubleSymbolStackPriority ? doubleSymbolLetter : highSymbolLetter) + run.stackedSymbol[1];
    } else if (IsWild(symbol)) {
      run.stackLastReel = reel;
    } else if (mayBegin) {
      run = {reel, reel, 0, symbol};
    } else {
      break;
    }
  }
  // Counts over all reels, not just those of the run.
  for (int reel = 0; reel < count; ++reel) run.wildStackCount += HasWins(reel) && IsWild(stackedReels[reel]);
  const int length = run.stackLastReel - run.stackFirstReel + 1;
  // The first check of the length keeps a single reel from being a stack when the minimum is 1 or
  // less.
  const bool isStack = run.Exists() && length > 1 && length >= minReelsForStack;
  kingStackInfo = isStack ? run : KingStackInfo();
}

bool KingStackController::CheckForWildStack() {
  KingStackInfo run;
  for (int reel = 0; reel < static_cast<int>(stackedReels.size()); ++reel) {
    const std::string& symbol = stackedReels[reel];
    if (HasWins(reel) && IsWild(symbol)) {
      if (run.stackFirstReel < 0) run.stackFirstReel = reel;
      run.stackLastReel = reel;
      run.stackedSymbol = HigherWild(run.stackedSymbol, symbol);
      ++run.wildStackCount;
    } else if (ReelsFrom(reel) < minReelsForStack) {
      // Stops before the reset below could lose a finished run: with "W", "W", "W", "M1", "W" and
      // a minimum of 3, reel 3 ends the search and reels 0 to 2 remain.
      break;
    } else {
      run = {};
    }
  }
  if (run.wildStackCount < minReelsForStack) return false;
  kingStackInfo = run;
  return true;
}

// Who asks

void KingStackConditional::Describe(Fields& fields) {
  fields(NAMED(kingStackController, checkType, stackSymbols, stackFirstReel, stackLastReel));
}

void KingStackConditional::OnStarted() {
  if (kingStackController) kingStackController->OnKingStacksUpdated.Add(this, &KingStackConditional::KingStacksUpdated);
}

// The start of a spin clears the controller's info without firing, so the answer holds until the
// next update.
void KingStackConditional::KingStacksUpdated(KingStackController&, const KingStackInfo& info) {
  const bool asksForSymbols =
      checkType == CheckStackType::CheckOnlySymbols || checkType == CheckStackType::CheckStackAndReels;
  const bool asksForReels =
      checkType == CheckStackType::CheckOnlyReels || checkType == CheckStackType::CheckStackAndReels;
  // Both ends have to match: a stack on reels 0 to 3 doesn't pass for 0 to 2.
  const bool isThere = info.stackFirstReel == stackFirstReel && info.stackLastReel == stackLastReel;
  SetPasses(info.Exists() && (!asksForSymbols || Contains(stackSymbols, info.stackedSymbol)) &&
            (!asksForReels || isThere));
}

void KingStackWinConditional::OnStarted() {
  if (!kingStackController) return;
  kingStackController->OnKingStacksUpdated.Add(this, &KingStackWinConditional::KingStacksUpdated);
}

void KingStackWinConditional::KingStacksUpdated(KingStackController&, const KingStackInfo& info) {
  SetPasses(info.Exists() && Contains(stackSymbols, info.stackedSymbol));
}

WinList KingStackWinFilter::AdjustWinsList(const WinList& wins) {
  const std::string stacked = kingStackController ? kingStackController->GetKingStackInfo().stackedSymbol : "";
  // Looks for the wild's name anywhere in the stacked one, as a joined name may contain it.
  // Without a stack the name is empty and the usual filter is used.
  const bool isWild = std::any_of(wildSymbolNames.begin(), wildSymbolNames.end(),
                                  [&](const std::string& name) { return stacked.find(name) != std::string::npos; });
  return isWild && wildSymbolFilter ? wildSymbolFilter->AdjustWinsList(wins) : WinFilterBase::AdjustWinsList(wins);
}

bool KingStackWinFilter::ValidateWin(const IWinData& win) const {
  if (!kingStackController) return false;
  const KingStackInfo& info = kingStackController->GetKingStackInfo();
  // A part of the name is enough, so a stack whose joined name contains "M1" keeps the wins called
  // "M1".
  return info.Exists() && info.stackedSymbol.find(win.WinName) != std::string::npos;
}

}  // namespace Games::Shared
