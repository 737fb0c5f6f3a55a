/*
 * Puts the jackpot symbol and the match-three chips onto the reels. The forwarder turns a reply
 * into an overlay, real or fake; the reel carries the fake one past the window during its last
 * symbols; the delay and the animation steps draw attention to the real cell. The chips are placed
 * last, once the symbol window, the wild names and the jackpot's cell can all be taken into
 * account. The fixed cell below ties these parts together.
 */
#include "CRVJackpots.h"

#include "engine/Contains.h"
#include "games/bonuses/overlays/BestRow.h"
#include "games/core/data/DataForwarderUtility.h"
#include "platform/Log.h"

namespace Games::CorVandi {

static const Registered<CRVJackpotOverlayForwarder> registeredCRVJackpotOverlayForwarder;
static const Registered<CRVJackpotReel> registeredCRVJackpotReel;
static const Registered<CRVJackpotAntipicateNextReelDelay> registeredCRVJackpotAntipicateNextReelDelay;
static const Registered<CRVAnimateJackpotOverlaySymbol> registeredCRVAnimateJackpotOverlaySymbol;
static const Registered<CRVMatch3OverlayDataForwarder> registeredCRVMatch3OverlayDataForwarder;

// Reel 2, row 7, both counted from 0.
static constexpr SymbolLocation jackpotCell{2, 7};

// The carrot

void CRVJackpotOverlayForwarder::Describe(Fields& fields) {
  OverlayDataForwarderBase::Describe(fields);
  fields(NAMED(showFakeJackpotCondition));
}

// A reply without one says so, too: that of the last spin has to go.
Counted<IOverlayDataParameters> CRVJackpotOverlayForwarder::ExtractData(const INetworkData& winnings) {
  using namespace DataForwarderUtility;
  // The object is reused and emptied before the reply is even looked at, so one that isn't an
  // object clears the old overlay too.
  if (!OverlayData) OverlayData = MakeCounted<IOverlayDataParameters>();
  OverlayData->OverlaySymbols.clear();
  if (!Is(winnings, DataType::Object)) return {};
  const INetworkData wins = Find(winnings, "PaylineWins", DataType::Object);
  const bool isWon = wins && std::ranges::any_of(wins.ChildData(), [](const INetworkData& win) {
                       return TextAt(win, "WinName").find("ProgWin") != std::string::npos;
                     });
  // A real win comes before the fake. The fake gets row -1, which is no cell in the window, as
  // CRVJackpotReel brings it in by itself. With neither, the list stays empty and still counts as
  // received.
  if (isWon) {
    OverlayData->OverlaySymbols = {MakeCounted<IOverlaySymbolInfo>(jackpotCell.reel, jackpotCell.row, "JKPT")};
  } else if (showFakeJackpotCondition && showFakeJackpotCondition.Passes()) {
    OverlayData->OverlaySymbols = {MakeCounted<IOverlaySymbolInfo>(jackpotCell.reel, -1, "FJKPT")};
  }
  overlayDataReceived = true;
  SetOverlayPositions();
  return OverlayData;
}

void CRVJackpotReel::Describe(Fields& fields) {
  KingStackReel::Describe(fields);
  fields(NAMED(overlayPool, showFakeJackpotCondition));
}

void CRVJackpotReel::PrepareSpin() {
  KingStackReel::PrepareSpin();
  // Forgets a fake that was never placed, so it can't turn up in the next spin.
  fakeOverlayStripIndex = -1;
}

// Chooses the strip place that will carry the fake: with a stop at 10 and a height of 8 it is 19,
// brought into the strip by GetSafeReelStripIndex.
void CRVJackpotReel::SetReelStop(int stopIndex) {
  KingStackReel::SetReelStop(stopIndex);
  if (ShowsFake()) fakeOverlayStripIndex = GetSafeReelStripIndex(stopIndex + ReelHeight() + 1);
}

// The last symbols begin two places earlier, so that it passes the window before the reel lands.
void CRVJackpotReel::StartReelSplice() {
  // Has to be read before the base call, which may change the state. Just the call that goes from
  // Spinning to Splicing adds symbols; otherwise the count would grow again and again.
  const bool begins = Is(reelState, ReelState::Spinning);  // it is asked with each frame
  KingStackReel::StartReelSplice();
  if (!begins || !Is(reelState, ReelState::Splicing) || fakeOverlayStripIndex < 0) return;
  // The distance is taken around the end of the strip: with 100 symbols, the next at 98 and the
  // fake at 3, it is -95 + 100 = 5, so five more symbols are spawned and the splice begins at 3.
  int more = fakeOverlayStripIndex - nextSymbolSpawnReelStripIndex;
  if (more < 0) more += static_cast<int>(ReelStrip().size());
  splicingSpawnCount += more;
  nextSymbolSpawnReelStripIndex = fakeOverlayStripIndex;
}

void CRVJackpotReel::SpawnSymbol(MountedSymbol& mount, int symbolReelStripIndex) {
  // The base call comes first, since the test below reads the symbol and strip index of the mount
  // after it.
  KingStackReel::SpawnSymbol(mount, symbolReelStripIndex);
  if (fakeOverlayStripIndex < 0 || mount.symbolReelStripIndex != fakeOverlayStripIndex || !mount.symbol) return;
  const auto carrier = mount.symbol->GetSubSymbol<OverlaySymbol>();
  if (!carrier || !overlayPool) return;
  carrier->PlaceOverlayOnSymbol(overlayPool->GetOverlay(), "FJKPT", true, false);
  // Marks it as placed, so the same strip place won't get a second one if it comes round again. If
  // the symbol can't carry an overlay, the index is kept.
  fakeOverlayStripIndex = -1;
}

void CRVJackpotAntipicateNextReelDelay::Describe(Fields& fields) {
  AnticipateNextReelDelay::Describe(fields);
  fields(NAMED(anticipateJackpotCondition));
}

// Plays when the reel to stop next is the jackpot's and nothing has been performed yet; the
// stopped reel isn't looked at. Returns true if at least one pattern was there to play.
bool CRVJackpotAntipicateNextReelDelay::Perform(int, bool allReelsSlammed, bool) {
  if ((allReelsSlammed && !performOnAllReelsSlammed) || !anticipateJackpotCondition.Passes()) return false;
  if (NextReel() != jackpotCell.reel || !performedItems.empty()) return false;
  bool performed = false;
  for (const auto& pattern : applicablePatterns) {
    if (!pattern) continue;
    performed = true;
    PerformNextReelAnticipation(jackpotCell.reel, pattern);
    // Without PerformPerPattern the first pattern that isn't null is enough.
    if (!PerformPerPattern()) break;
  }
  return performed;
}

void CRVAnimateJackpotOverlaySymbol::Describe(Fields& fields) {
  DelayedAnimateSymbols::Describe(fields);
  fields(NAMED(symbolWindowForwarder, wildSymbolAnimationHolder));
}

// Callers must have checked symbolWindowForwarder, as it is used here without a test. A reel or
// row outside the window counts as not wild, and a negative reel does as well, because the cast
// makes it huge.
Ref<SymbolAnimationHolder> CRVAnimateJackpotOverlaySymbol::GetSymbolAnimationHolder(int row) const {
  const auto reel = static_cast<size_t>(reelIndexToAnimate);
  const SymbolNames& window = symbolWindowForwarder->SymbolWindow();
  const bool isWild = reel < window.size() && row < static_cast<int>(window[reel].size()) &&
                      window[reel][row].find("WW") != std::string::npos;
  if (isWild) return wildSymbolAnimationHolder;
  return symbolAnimationHolders.empty() ? nullptr : symbolAnimationHolders.front();
}

void CRVAnimateJackpotOverlaySymbol::AnimateReel(const IReel& reel) {
  if (reel.IsSpinning() || !symbolWindowForwarder || symbolWindowForwarder->SymbolWindow().empty()) return;
  int row = 0;
  for (const Ref<Symbol>& symbol : reel.DisplayingSymbols()) {
    // The row is counted up for an empty place too, so that the rows after it still match the
    // window.
    const auto holder = GetSymbolAnimationHolder(row++);
    if (symbol) AnimateSymbol(*symbol, holder);
  }
}

// Symbols without an overlay are left alone. On the others the first particle object under the
// jackpot's second child is switched off before the animation starts.
void CRVAnimateJackpotOverlaySymbol::AnimateSymbol(Symbol& symbol, const Ref<SymbolAnimationHolder>& holder) {
  const auto carrier = symbol.GetSubSymbol<OverlaySymbol>();
  if (!holder || !holder->animationPlayer || !carrier || !carrier->HasOverlay()) return;
  for (const auto& child : symbol.Owner().Children()) {
    if (child->name != "JackpotAndParticle(Clone)" || child->Children().size() < 2) continue;
    const auto& particles = child->Children()[1]->Children();
    if (!particles.empty()) particles.front()->SetActive(false);
  }
  Animate(symbol, holder->animationPlayer);
}

// Finds the holder for each row by the same rule as AnimateReel and stops its player, whether or
// not the symbol carries an overlay.
void CRVAnimateJackpotOverlaySymbol::Cleanup() {
  if (!symbolWindowForwarder || symbolWindowForwarder->SymbolWindow().empty()) return;
  for (const auto& reel : ChosenReels()) {
    int row = 0;
    for (const Ref<Symbol>& symbol : reel->DisplayingSymbols()) {
      const auto holder = GetSymbolAnimationHolder(row++);
      if (symbol && holder && holder->animationPlayer) holder->animationPlayer->StopAnimation(*symbol);
    }
  }
}

// The chips

void CRVMatch3OverlayDataForwarder::Describe(Fields& fields) {
  Match3OverlayDataForwarder::Describe(fields);
  fields(NAMED(progressiveWonCondition, movingWildController));
}

// Both values belong to one spin. With allDataForwarded back at false, AllDataRecevied holds the
// chips back until the next command.
void CRVMatch3OverlayDataForwarder::ResetDataRecevied() {
  Match3OverlayDataForwarder::ResetDataRecevied();
  allDataForwarded = false;
  wildArrayData = {};
}

void CRVMatch3OverlayDataForwarder::AllDataForwarded(const std::string&) {
  // The flag must be set before the call, as AllDataRecevied asks for it.
  allDataForwarded = true;
  SetOverlayPositions();
}

// Gives the chips their rows one after another. Each cell found joins the used ones, so later
// chips are tested against it; the jackpot's cell is in there from the start if a progressive was
// won.
void CRVMatch3OverlayDataForwarder::CalculateOverlayPositions() {
  if (movingWildController) wildArrayData = movingWildController->GetWildArray();
  Cells used;
  if (progressiveWonCondition && progressiveWonCondition->Passes())
    used.emplace_back(jackpotCell.reel, jackpotCell.row);
  for (const auto& chip : OverlayData->OverlaySymbols) {
    const int reel = chip->Column;
    if (reel < 0 || reel >= static_cast<int>(symbolWindow.size())) continue;
    const auto row = BestRow(symbolPriorities, symbolWindow[reel].size(), [&](const std::string& priority, int each) {
      return SymbolQualifies(priority, reel, each, used);
    });
    // A chip for which no symbol qualifies keeps the row it had.
    if (!row) continue;
    used.emplace_back(reel, *row);
    chip->SetRow(*row);
  }
}

// On such a reel the fourth letter counts, which says how many times a wild pays: "WW_5", "EW_5".
bool CRVMatch3OverlayDataForwarder::SymbolQualifies(const std::string& prioritySymbolName, int symbolColToTest,
                                                    int symbolRowToTest, const Cells& locationsInUse) const {
  // On a reel that is wild all over, the window just says "WW", so the wild's own name is looked
  // up instead. A priority "WW_5" fits a wild "EW_5", as both have '5' in fourth place, but not
  // "EW_3". Used cells aren't asked about on this path, while the base class gets them for other
  // symbols.
  const std::string& symbol = symbolWindow[symbolColToTest][symbolRowToTest];
  const bool isOnWildReel =
      movingWildController && symbol == "WW" && movingWildController->IsExpanding(symbolColToTest);
  if (!isOnWildReel) {
    return Match3OverlayDataForwarder::SymbolQualifies(prioritySymbolName, symbolColToTest, symbolRowToTest,
                                                       locationsInUse);
  }
  if (prioritySymbolName.find(symbol) == std::string::npos) return false;
  if (!wildArrayData) {
    Platform::Log::Warning("No wild data found!");
    return false;
  }
  const std::string& wild = wildArrayData->at(symbolColToTest).at(symbolRowToTest);
  // The sizes are tested first: a bare "WW" has no fourth letter and never fits here.
  return wild.size() > 3 && prioritySymbolName.size() > 3 && wild[3] == prioritySymbolName[3];
}

}  // namespace Games::CorVandi
