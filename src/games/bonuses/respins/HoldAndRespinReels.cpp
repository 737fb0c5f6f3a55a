/*
 * Gives each cell of the grid its strip and each orb its value. The container looks up the record
 * of a cell through InfoFor, and from it come the lock, the strip and what a resting orb shows.
 * Initialize and ShowCells set out the whole grid, new data only exchanges the strips of cells,
 * and OnAllReelsStopped brings the locks up to date for the next turn. While a cell turns, its
 * SpawnSymbol picks the value of each orb that comes into view.
 */
#include "HoldAndRespinReels.h"

#include "platform/Log.h"

namespace Games::Shared {

static const Registered<HoldAndRespinReel> registeredHoldAndRespinReel;
static const Registered<HoldAndRespinReelContainer> registeredHoldAndRespinReelContainer;

// One cell

void HoldAndRespinReel::Describe(Fields& fields) {
  Reel::Describe(fields);
  fields(NAMED(holdAndRespinDataForwarder, holdAndRespinSymbolValuesForwarder));
}

void HoldAndRespinReel::ChangeReelStrip(const std::vector<std::string>& reelStripToUse, bool snapToColdStop) {
  reelStrip = reelStripToUse;
  if (!snapToColdStop) return;
  MarkSpawnedBeforeStopSet();  // the same place shows something else now
  // The snap comes after the mark: it goes to a stop where the cell may already be, whose symbol
  // would otherwise be taken as still right.
  SnapToStop(0);
}

static Ref<HoldAndRespinOrbSymbol> OrbOf(const Ref<Symbol>& symbol) {
  return symbol ? symbol->Owner().GetBelow<HoldAndRespinOrbSymbol>(true) : nullptr;
}

Ref<HoldAndRespinOrbSymbol> HoldAndRespinReel::Orb() const { return OrbOf(GetSymbol(0)); }

void HoldAndRespinReel::SpawnSymbol(MountedSymbol& mount, int symbolReelStripIndex) {
  Reel::SpawnSymbol(mount, symbolReelStripIndex);
  const Ref<HoldAndRespinOrbSymbol> orb = OrbOf(mount.symbol);
  if (!orb) return;
  // An orb that is spawned while the reel splices, bounces or is slammed is the one that will lie
  // there; any other only passes.
  const bool lands = snappingForSlam || HasAny(reelState, ReelState::Splicing | ReelState::Bouncing);
  if (lands && holdAndRespinDataForwarder) {
    const IHoldAndRespinSymbolInfo info = holdAndRespinDataForwarder->GetInfoForSymbol(reelIndex, true);
    // A landing orb of which the server has said nothing worthwhile gets a random value, so that
    // it doesn't lie there blank.
    orb->SetSymbolValue(IsValidInfo(info) ? info : holdAndRespinDataForwarder->GetRandomUnlockedInfo());
  } else if (!lands && holdAndRespinSymbolValuesForwarder) {
    // A passing orb is looked up by its place on the strip, not by its cell, so the same place
    // shows the same value each time it comes round, as long as that value is known.
    const auto passing = holdAndRespinSymbolValuesForwarder->GetSymbolData(reelIndex, symbolReelStripIndex);
    // Who comes back to the bonus may hear of no others than those that lie there.
    const bool isKnown = passing.HasWorth() || !holdAndRespinDataForwarder;
    orb->SetSymbolValue(isKnown ? passing : holdAndRespinDataForwarder->GetRandomUnlockedInfo());
  }
}

// All cells

void HoldAndRespinReelContainer::Describe(Fields& fields) {
  HeldReelContainer::Describe(fields);
  fields(NAMED(holdAndRespinDataForwarder, reelStripDataForwarder));
}

void HoldAndRespinReelContainer::OnStarted() {
  HeldReelContainer::OnStarted();
  AllReelsStopped.Add(this, &HoldAndRespinReelContainer::OnAllReelsStopped);
  if (!holdAndRespinDataForwarder) return;
  holdAndRespinDataForwarder->DataReceived.Add(this, &HoldAndRespinReelContainer::OnHoldAndRespinDataRecieved);
}

// A cell without a record counts as locked, and so does every cell when there is no forwarder. It
// is then given no turn until the server speaks of it.
IHoldAndRespinSymbolInfo HoldAndRespinReelContainer::InfoFor(int reelIndex) const {
  if (holdAndRespinDataForwarder) return holdAndRespinDataForwarder->GetInfoForSymbol(reelIndex, true);
  IHoldAndRespinSymbolInfo unknown;
  unknown.Locked = true;
  return unknown;
}

Ref<HoldAndRespinReel> HoldAndRespinReelContainer::Cell(int reelIndex) const {
  return Reel(reelIndex).As<HoldAndRespinReel>();
}

void HoldAndRespinReelContainer::Initialize(int, const SymbolNames& reelStrips, const PaylinePatterns& paylinePatterns,
                                            const std::vector<int>&) {
  if (!symbolPool || reelStrips.empty()) {
    return Platform::Log::Error("Error: Invalid reel container initialization data.");
  }
  int next = 0;
  for (int i = 0; i < ReelCount(); ++i) {
    const auto& reel = reels[i];
    const IHoldAndRespinSymbolInfo info = InfoFor(i);
    reel->locked = info.Locked;
    if (!reel->locked) {
      // There may be fewer strips than open cells: whoever comes back finds those that the server names for them.
      const int strip = info.ReelIndex < 0 ? next : info.ReelIndex;
      ++next;
      const size_t last = reelStrips.size() - 1;
      // Open cells without a strip of their own take the next one, and the last strip serves for
      // the rest. With cell 0 locked, cells 1 to 3 open and two strips, next is 0, 1 and 2, so
      // they get strips 0, 1 and 1.
      reel->Initialize(0, *symbolPool, reelStrips[std::min(static_cast<size_t>(strip), last)], allowSlamQueue);
      continue;
    }
    // A locked cell needs its symbol pool, too, before the orb can be put on it. Its strip doesn't
    // matter while it is held, so the first will do, and it takes no part in slams.
    reel->Initialize(0, *symbolPool, reelStrips.front(), false);
    if (const auto cell = Cell(i)) {
      cell->SetReelToOrbSymbol();
      if (const auto orb = cell->Orb()) orb->SetSymbolValue(info);
    }
  }
  if (reelAudioPlayer) reelAudioPlayer->Init(this, paylinePatterns);
}

void HoldAndRespinReelContainer::ShowCells() {
  int unlocked = 0;
  const SymbolNames strips = reelStripDataForwarder ? reelStripDataForwarder->ReelStrips() : SymbolNames();
  for (int i = 0; i < ReelCount(); ++i) {
    const IHoldAndRespinSymbolInfo info = InfoFor(i);
    reels[i]->locked = info.Locked;
    const auto cell = Cell(i);
    if (info.Locked) {
      if (cell) cell->SetReelToOrbSymbol();
      const auto orb = cell ? cell->Orb() : nullptr;
      if (!orb) continue;
      orb->SetSymbolValue(info);
      orb->PlayOrbLoopSpriteSequence();
      continue;
    }
    // Only open cells are counted: with cells 0 and 2 locked, cells 1 and 3 get strips 0 and 1.
    // Unlike in Initialize, a cell whose number is past the last strip keeps what it has.
    const auto strip = static_cast<size_t>(info.ReelIndex == -1 ? unlocked : info.ReelIndex);
    if (cell && strip < strips.size()) cell->ChangeReelStrip(strips[strip], true);
    ++unlocked;
  }
}

void HoldAndRespinReelContainer::OnHoldAndRespinDataRecieved(
    const HoldAndRespinDataForwarder::HoldAndRespinParameters& parameters) {
  // The strips are read as they are at this moment, so they have to be received before this event
  // is raised.
  const SymbolNames strips = reelStripDataForwarder ? reelStripDataForwarder->ReelStrips() : SymbolNames();
  for (const IHoldAndRespinSymbolInfo& info : parameters.WindowPositionSymbols) {
    const auto cell = Cell(info.Position);
    if (!cell || info.ReelIndex < 0 || info.ReelIndex >= static_cast<int>(strips.size())) continue;
    // No snap here, since the cell may be turning; the new strip comes into view as it goes on.
    // The lock isn't touched either.
    cell->ChangeReelStrip(strips[info.ReelIndex], false);
  }
}

void HoldAndRespinReelContainer::SetReelStops(const std::vector<int>& newReelStops) {
  const std::vector<int> unlocked = UnlockedCells();
  // The stops are meant for the cells that were open when this turn began, in the order of
  // UnlockedCells. With all cells locked there is nothing to set, and no number of stops is wrong.
  if (unlocked.empty() || GiveStops(unlocked, newReelStops)) return;
  Platform::Log::Warning("Error: Invalid number of reel stops: " + std::to_string(newReelStops.size()));
}

void HoldAndRespinReelContainer::IndividualReelBouncedHandler(int reelIndex) {
  if (const auto cell = Cell(reelIndex)) {
    if (const auto orb = cell->Orb()) orb->PlayOrbLoopSpriteSequence();
  }
  HeldReelContainer::IndividualReelBouncedHandler(reelIndex);
}

// A cell that has caught an orb stays from the next turn on: the stops of this one were still meant for it, too.
void HoldAndRespinReelContainer::OnAllReelsStopped() {
  for (int i = 0; i < ReelCount(); ++i) {
    const IHoldAndRespinSymbolInfo info = InfoFor(i);
    reels[i]->locked = info.Locked;
    const auto cell = Cell(i);
    const auto orb = cell ? cell->Orb() : nullptr;
    // An orb without a known worth keeps the value that it was given as it landed, instead of
    // being overwritten with nothing.
    if (orb && info.HasWorth()) orb->SetSymbolValue(info);
  }
}

void HoldAndRespinReelContainer::OnPowerHitGameLoaded(const std::string&, const INetworkData&, const INetworkData&) {
  for (int i = 0; i < ReelCount(); ++i) {
    const IHoldAndRespinSymbolInfo info = InfoFor(i);
    // A negative stop means that none is known, and the cell then rests at the beginning of its
    // strip. Locked cells keep their orbs.
    if (!info.Locked) reels[i]->SetReelStop(std::max(0, info.ReelStop));
  }
}

}  // namespace Games::Shared
