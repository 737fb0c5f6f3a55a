/*
 * Runs a grid in which each cell is a reel of its own, from the server's reply to the sound of
 * landing. SkdReelController receives the data and hands strips, stops and locks to the container,
 * which sets the reels up once for each triggering game. Machine info and that game's symbols may
 * come in either order, so both AllDataForwarded and SymbolListUpdated try the setup, and stops
 * wait in currentReelStops until it has worked. The container lengthens the spins of the last two
 * cells, while the anticipation controller holds back later columns when landed orbs leave few
 * cells open.
 */
#include "SkdReels.h"

#include "base/commands/play/Machines.h"
#include "platform/Log.h"

namespace Games::Shared {

using namespace Integration;

static const Registered<SkdReel> registeredSkdReel;
static const Registered<SkdReelContainer> registeredSkdReelContainer;
static const Registered<SkdReelController> registeredSkdReelController;
static const Registered<SkdReelAnticipationController> registeredSkdReelAnticipationController;

// One cell

void SkdReel::SpawnSymbol(MountedSymbol& mount, const std::string& symbolName) {
  Reel::SpawnSymbol(mount, symbolName);
  // An orb spawned by name has no place on the strip to take its looks from, so it shows what its
  // cell holds.
  if (const auto orb = mount.symbol.As<SkdSymbol>()) orb->UpdateLockedSymbol(reelIndex, false);
}

void SkdReel::SpawnSymbol(MountedSymbol& mount, int symbolReelStripIndex) {
  Reel::SpawnSymbol(mount, symbolReelStripIndex);
  const auto orb = mount.symbol.As<SkdSymbol>();
  if (!orb) return;
  // First dressed by its place on the strip. The symbol at the known stop is then changed below to
  // show the cell's own content.
  orb->UpdateReelStopIndex(reelIndex, symbolReelStripIndex);
  // One that stays shows what it is worth, not what it might be.
  const bool stays = reelStopIndexSet && GetSafeReelStripIndex(symbolReelStripIndex) == reelStopIndex;
  if (stays) orb->UpdateLockedSymbol(reelIndex, false);
}

// All cells

void SkdReelContainer::Describe(Fields& fields) {
  HeldReelContainer::Describe(fields);
  fields(NAMED(symbolWindowForwarder, reelShakeDelay));
  fields("reelClickSound", reelStopSound);
}

void SkdReelContainer::UpdateAvailableSymbols(SymbolList& triggeringSymbolList, const std::string& gameName,
                                              const SymbolNames& reelStrips, int reelHeight) {
  const auto pool = symbolPool.As<SkdSymbolPool>();
  if (!pool) return;
  // Only a change of game needs new symbols. The old ones leave the reels before the pool's list
  // is replaced, and clearing initialized lets Initialize run again.
  if (gameName != triggeringGameName) {
    triggeringGameName = gameName;
    rowCount = reelHeight;
    for (const auto& reel : reels) {
      for (const int mount : reel->MountIndices()) reel->RemoveCurrentSymbol(mount, "");
    }
    pool->UpdateSymbolList(triggeringSymbolList);
    initialized = false;
  }
  // Set before the event, because SymbolListUpdated answers it with Initialize, which would
  // otherwise refuse.
  symbolsInitialized = true;
  SymbolListUpdatedEvent(reelStrips);
}

// Until all of this is there, Initialize does nothing and can be tried again with later data. Once
// it has worked, further calls have no effect until another game's symbols come.
bool SkdReelContainer::CanInitialize(const SymbolNames& reelStrips, const SkdSymbolRecords& symbolData) const {
  return !initialized && symbolsInitialized && !reelStrips.empty() && symbolData.size() >= reels.size();
}

const std::vector<std::string>& SkdReelContainer::StripOf(const SkdSymbolData& symbol, int cell,
                                                          const SymbolNames& reelStrips) const {
  const auto strip = static_cast<size_t>(symbol.ReelStripIndex() < 0 ? ColumnOf(cell) : symbol.ReelStripIndex());
  // An index beyond the end falls back to the last strip: 7 with five strips gives strip 4. The
  // strips must not be empty, which CanInitialize has checked.
  return reelStrips[std::min(strip, reelStrips.size() - 1)];
}

void SkdReelContainer::ShowOrb(int cell, const SkdSymbolData& symbol, const SymbolNames& reelStrips) {
  reels[cell]->Initialize(symbol.ReelStop, *symbolPool, StripOf(symbol, cell, reelStrips), allowSlamQueue);
  // Put over the symbol that the reel's setup has placed, so the orb shows whatever the strip
  // holds at that stop.
  reels[cell]->SpawnSymbol(0, orbName);
  if (const auto orb = Cell(cell) ? Cell(cell)->Orb() : nullptr) orb->AnimateOrbLoop();
}

void SkdReelContainer::Initialize(const SymbolNames& reelStrips, const SkdSymbolRecords& symbolData,
                                  const std::vector<int>& coldStops) {
  if (!CanInitialize(reelStrips, symbolData)) return;
  const auto stopAt = [&](int place) {
    // A missing stop becomes 0, so a short or empty list still sets up all cells.
    return place < static_cast<int>(coldStops.size()) ? coldStops[static_cast<size_t>(place)] : 0;
  };
  int turned = 0;  // stops of cells that are behind us
  for (int i = 0; i < ReelCount(); ++i) {
    const SkdSymbolData& symbol = symbolData[static_cast<size_t>(i)];
    reels[i]->locked = symbol.Locked;
    if (symbol.Locked) {
      // An orb that landed in this spin was turning and has used up a stop, while one held before
      // has none. If cell 0 was held, cell 1 has just landed and cell 2 is open, cell 2 takes the
      // stop at index 1.
      turned += symbol.LockedThisSpin && !symbol.IsTriggeringSymbol;
      ShowOrb(i, symbol, reelStrips);
      continue;
    }
    const bool isOfTriggeringGame = symbol.ReelStripIndex() < 0;
    // The triggering game gives one stop for each column, to which the row is added: with three
    // rows, cell 7 takes its column's stop plus 1. The bonus gives one for each cell that turned,
    // in order.
    const int stop = isOfTriggeringGame ? stopAt(ColumnOf(i)) + i % std::max(1, rowCount) : stopAt(turned);
    reels[i]->Initialize(stop, *symbolPool, StripOf(symbol, i, reelStrips), allowSlamQueue);
    ++turned;
  }
  initialized = true;
}

// For replies with wheel wins, where the window and not the stops tells what is shown. Open cells
// start at stop 0 and get their visible symbol from the window; where that has no entry, the
// strip's symbol stays.
void SkdReelContainer::Initialize(const SymbolNames& reelStrips, const SkdSymbolRecords& symbolData,
                                  const SymbolNames& symbolWindow) {
  if (!CanInitialize(reelStrips, symbolData)) return;
  for (int i = 0; i < ReelCount(); ++i) {
    const SkdSymbolData& symbol = symbolData[static_cast<size_t>(i)];
    reels[i]->locked = symbol.Locked;
    if (symbol.Locked) {
      ShowOrb(i, symbol, reelStrips);
      continue;
    }
    reels[i]->Initialize(0, *symbolPool, StripOf(symbol, i, reelStrips), allowSlamQueue);
    const auto column = static_cast<size_t>(ColumnOf(i)), row = static_cast<size_t>(i % std::max(1, rowCount));
    if (column < symbolWindow.size() && row < symbolWindow[column].size()) {
      reels[i]->SpawnSymbol(0, symbolWindow[column][row]);
    }
  }
  initialized = true;
}

void SkdReelContainer::UpdateLockedStates(const SkdSymbolRecords& symbolData) {
  for (size_t i = 0; i < std::min(reels.size(), symbolData.size()); ++i) reels[i]->locked = symbolData[i].Locked;
}

void SkdReelContainer::SetReelStrips(const SkdSymbolRecords& symbolData, const SymbolNames& reelStrips) {
  for (size_t i = 0; i < std::min(reels.size(), symbolData.size()); ++i) {
    const auto cell = Cell(static_cast<int>(i));
    const int strip = symbolData[i].ReelStripIndex();
    const bool exists = strip >= 0 && strip < static_cast<int>(reelStrips.size());
    // Held cells keep their strip, and so do open ones whose strip index is negative or beyond the
    // list.
    if (cell && !cell->locked && exists) cell->SetReelStrip(reelStrips[static_cast<size_t>(strip)]);
  }
}

void SkdReelContainer::SetReelStops(const std::vector<int>& newReelStops) {
  // Expects one stop for each open cell, in the order of the cells. Another number is refused with
  // a warning.
  if (GiveStops(UnlockedCells(), newReelStops)) return;
  Platform::Log::Warning("Error: Invalid number of reel stops: " + std::to_string(newReelStops.size()));
}

// The spin

void SkdReelContainer::PrepareSpin() {
  // Comes first, so that extra time from a former spin is not added a second time.
  RestoreSpinDurations();
  const std::vector<int> open = UnlockedCells();
  int column = -1;
  // With more than two open cells the list is empty and no spin is lengthened.
  for (const int cell : open.size() <= 2 ? open : std::vector<int>()) {
    // Skips a cell in the same column as the one before, so each column is lengthened once, at its
    // first open cell.
    if (std::exchange(column, ColumnOf(cell)) == ColumnOf(cell)) continue;
    // Two open cells in different columns get 1 and 2.5 seconds more, so that they land one after
    // the other. A single one gets 2.5.
    const float longer = open.size() == 2 && lengthened.empty() ? 1.0f : 2.5f;
    lengthened[cell] = reels[cell]->SpinDuration();
    reels[cell]->SetSpinDuration(lengthened[cell] + longer);
  }
  HeldReelContainer::PrepareSpin();
}

void SkdReelContainer::RestoreSpinDurations() {
  // The map is emptied as it is read, so a second call changes nothing.
  for (const auto& [cell, seconds] : std::exchange(lengthened, {})) reels[cell]->SetSpinDuration(seconds);
}

void SkdReelContainer::Spin() {
  stoppedColumns.clear();
  slammed = false;
  HeldReelContainer::Spin();
}

void SkdReelContainer::Slam() {
  // Set before the base class acts, so that a landing during that call already counts as slammed.
  slammed = true;
  ReelContainer::Slam();
}

void SkdReelContainer::CancelSpin() {
  HeldReelContainer::CancelSpin();
  RestoreSpinDurations();
}

void SkdReelContainer::IndividualReelStoppedHandler(int reelIndex) {
  const bool isLast = std::ranges::all_of(reels, [](const auto& reel) { return reel->IsIdle(); });
  // Done before the base class is told of the stop, so a spin begun in answer finds the normal
  // durations.
  if (isLast) RestoreSpinDurations();
  HeldReelContainer::IndividualReelStoppedHandler(reelIndex);
}

// Asks the reply's window and not the reel, so it knows of an orb while its cell still turns.
// Without a forwarder the answer is no.
bool SkdReelContainer::WillShowOrb(int cell) const {
  const SymbolNames& window = symbolWindowForwarder ? symbolWindowForwarder->SymbolWindow() : SymbolNames();
  const auto column = static_cast<size_t>(ColumnOf(cell)), row = static_cast<size_t>(cell % std::max(1, rowCount));
  return column < window.size() && row < window[column].size() && window[column][row] == orbName;
}

void SkdReelContainer::GreetOrb(SkdSymbol& orb) {
  orb.PlayOrbSmartSound();
  reelShakeDelay->PerformDelayAction({});
}

// A column makes one sound: that of its orb, if one lands there. After a slam one is enough for all.
void SkdReelContainer::IndividualReelBouncedHandler(int reelIndex) {
  const int column = ColumnOf(reelIndex);
  const auto orb = Cell(reelIndex) ? Cell(reelIndex)->Orb() : nullptr;
  const auto landsToo = [&](int cell) { return cell == reelIndex || reels[cell]->IsSpinning(); };
  // The first landing after a slam speaks for the whole grid. Marking all columns silences the
  // later ones, then the first orb landing now is greeted.
  if (slammed && !stoppedColumns.contains(column)) {
    for (int i = 0; i < ReelCount(); ++i) stoppedColumns.insert(ColumnOf(i));
    for (int i = 0; i < ReelCount(); ++i) {
      if (!landsToo(i) || !WillShowOrb(i)) continue;
      if (const auto first = Cell(i) ? Cell(i)->Orb() : nullptr) {
        GreetOrb(*first);
      } else {
        stoppedColumns.erase(ColumnOf(i));  // slammed before the reply: it is greeted when it comes
      }
      break;
    }
  }
  if (orb) {
    orb->AnimateOrbSmart();
    // The insertion succeeds once for each column, so a second orb there is animated without a
    // sound.
    if (stoppedColumns.insert(column).second) GreetOrb(*orb);
  } else if (!stoppedColumns.contains(column)) {
    // A plain cell stays silent while an orb is still to land in its column. If row 0 lands plain
    // and row 2 brings an orb, only the orb is heard.
    bool orbIsToCome = false;
    for (int i = 0; i < ReelCount(); ++i) {
      orbIsToCome |= i != reelIndex && ColumnOf(i) == column && reels[i]->IsSpinning() && WillShowOrb(i);
    }
    if (!orbIsToCome) {
      stoppedColumns.insert(column);
      PlayReelStopSound();
    }
  }
  ReelContainer::IndividualReelBouncedHandler(reelIndex);
}

// What the server says

void SkdReelController::Describe(Fields& fields) {
  fields(NAMED(skdDataForwarder, reelStripsForwarder, reelContainer, reelStopsDataForwarder, symbolWindowForwarder));
}

void SkdReelController::OnCreated() {
  reelStopsDataForwarder->DataReceived.Add(this, &SkdReelController::ReelStopsReceived);
  reelContainer->SymbolListUpdatedEvent.Add(this, &SkdReelController::SymbolListUpdated);
  reelContainer->AllReelsStopped.Add(this, &SkdReelController::HandleAllReelsStopped);
}

bool SkdReelController::IsSpinning() const {
  const ReelState state = reelContainer->State();
  return !Is(state, ReelState::Stopped) && !Is(state, ReelState::None);
}

void SkdReelController::Spin() {
  // Has to come before Spin, as it sets how long the reels turn.
  reelContainer->PrepareSpin();
  reelContainer->Spin();
}

bool SkdReelController::Slam() {
  if (!IsSpinning()) return false;
  reelContainer->Slam();
  return true;
}

void SkdReelController::AllDataForwarded(const std::string& command) {
  const bool isMachineInfo = command == ServerCommands::GetMachineInfo;
  // Remembered for SymbolListUpdated, which may come later and must not set up reels from data
  // that is not there yet.
  gotMachineInfo |= isMachineInfo;
  const SkdSymbolRecords& symbols = skdDataForwarder->SymbolData();
  const SymbolNames& strips = reelStripsForwarder->ReelStrips();
  // A reply with wheel wins turns no cells, so reels in play are left as they are. Only machine
  // info uses its window, to set the grid up.
  if (skdDataForwarder->IsWheelResponse) {
    if (isMachineInfo) reelContainer->Initialize(strips, symbols, symbolWindowForwarder->SymbolWindow());
    return;
  }
  if (symbols.empty()) return;
  if (isMachineInfo || !reelContainer->Initialized()) {
    reelContainer->Initialize(strips, symbols, currentReelStops.value_or(std::vector<int>()));
  } else if (IsSpin(command)) {
    reelContainer->SetReelStrips(symbols, strips);
  }
  // If the setup was refused, the stops stay stored for SymbolListUpdated.
  if (reelContainer->Initialized()) SetReelStops();
}

void SkdReelController::SetReelStops() {
  // Taken out whatever happens, so stops are used once at most. Five stops for nine open cells are
  // dropped here without reaching the container's warning.
  const auto stops = std::exchange(currentReelStops, {});
  if (stops && static_cast<int>(stops->size()) == reelContainer->GetNumberOfUnlockedReels()) {
    reelContainer->SetReelStops(*stops);
  }
}

void SkdReelController::SymbolListUpdated(const SymbolNames& triggeringStrips) {
  if (!gotMachineInfo) return;
  const SkdSymbolRecords& symbols = skdDataForwarder->SymbolData();
  const SymbolNames& strips = reelStripsForwarder->ReelStrips();
  if (skdDataForwarder->IsWheelResponse) {
    return reelContainer->Initialize(strips, symbols, symbolWindowForwarder->SymbolWindow());
  }
  const bool isUnderWay = skdDataForwarder->IsHoldAndRespin;
  // In the bonus its own strips apply. Before it, the grid shows the triggering game, whose strips
  // came with the event.
  reelContainer->Initialize(isUnderWay ? strips : triggeringStrips, symbols,
                            currentReelStops.value_or(std::vector<int>()));
  // Stops of the triggering game belong to its columns and must not be left for the cells of the
  // first turn.
  isUnderWay ? SetReelStops() : currentReelStops.reset();
}

void SkdReelController::HandleAllReelsStopped() {
  // New locks take effect only when all cells have landed, and before listeners are told, so they
  // already see the new number of open cells.
  reelContainer->UpdateLockedStates(skdDataForwarder->SymbolData());
  AllReelsStopped();
}

// The last cells

void SkdReelAnticipationController::OnCreated() {
  symbolWindowForwarder->SymbolWindowChanged.Add(this, &SkdReelAnticipationController::WindowReceived);
  reelContainer->FirstReelStarted.Add(this, &SkdReelAnticipationController::FirstReelStarted);
  reelContainer->Slammed.Add(this, &SkdReelAnticipationController::ReelsSlammed);
  reelContainer->ReelBounced.Add(this, &SkdReelAnticipationController::ReelBounced);
}

void SkdReelAnticipationController::FirstReelStarted() {
  slammed = false;
  extendedReelSpins.clear();
}

void SkdReelAnticipationController::ReelsSlammed(int reelIndex) {
  // An index of 0 or more means a single reel, which leaves the others held.
  if (reelIndex >= 0) return;
  slammed = true;
  StopRoutines();
  // Stopping the routines also cuts off Hold before its release, so the cells have to be let go
  // here or they would turn on without end.
  for (int i = 0; i < reelContainer->ReelCount(); ++i) reelContainer->SpinForever(false, i);
}

void SkdReelAnticipationController::ReelBounced(int reelIndex) {
  if (slammed || reelContainer->GetNumberOfUnlockedReels() <= 2) return;  // those turn longer anyway
  const auto spins = [this](int cell) { return reelContainer->reels[cell]->IsSpinning(); };
  // Counts down from all cells by the orbs that have landed; one still turning counts as open. The
  // next column is the first other one that still spins.
  int open = reelContainer->ReelCount(), next = -1;
  for (int i = 0; i < reelContainer->ReelCount(); ++i) {
    const auto column = static_cast<size_t>(i / rows), row = static_cast<size_t>(i % rows);
    const bool showsOrb = column < lockedReels.size() && row < lockedReels[column].size() &&
                          lockedReels[column][row] == SkdReelContainer::orbName;
    open -= showsOrb && !spins(i);
    if (next < 0 && i / rows != reelIndex / rows && spins(i)) next = i / rows;
  }
  // Each column that lands can hold back the next one once per spin, and only when at most two
  // cells remain open.
  if (open > 2 || next < 0 || extendedReelSpins.contains(reelIndex / rows)) return;
  const bool isFirst = extendedReelSpins.empty();
  extendedReelSpins.insert(reelIndex / rows);
  // The first hold with two cells open lasts 1 second. Later ones, or one with fewer open, last
  // 2.5.
  StartRoutine(Hold(next, open == 2 && isFirst ? 1.0f : 2.5f));
}

Routine SkdReelAnticipationController::Hold(int column, float seconds) {
  std::vector<int> held;
  // Holds the column and all after it, so none lands out of turn: with three rows, column 3 means
  // cells 9 and up.
  for (int i = column * rows; i < reelContainer->ReelCount(); ++i) held.push_back(i);
  reelContainer->SpinForever(true, held);
  co_await Seconds(seconds);
  reelContainer->SpinForever(false, held);
}

}  // namespace Games::Shared
