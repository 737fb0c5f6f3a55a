/*
 * Runs a reel whose number of rows can change, also during a spin. Its mounts form a pool: those
 * in use have a row and a height, the others are parked. Rows run from -1 above the window to
 * maxMountIndex below it. In a spin each frame moves the mounts down, parks those that have left
 * and spawns new ones on top, until StartReelSplice feeds in the symbols of the stop. Cascades
 * draw on the same pool and keep the drop in progress in cascadePositions. InitializeReelHeights
 * must run before the first spin, as it sets the sizes and the speed.
 */
#include "MassiveWaysReel.h"

#include "platform/Log.h"

namespace Games::Shared {

static const Registered<MassiveWaysReel> registeredMassiveWaysReel;

static constexpr float parkedHeight = 1000;

void MassiveWaysReel::Describe(Fields& fields) {
  Reel::Describe(fields);
  fields(NAMED(cascadeCompleteAnimations, landingDuration));
}

// The base would take every place for a row.
void MassiveWaysReel::OnCreated() {
  const int authoredHeight = visibleReelHeight;
  Reel::OnCreated();
  if (authoredHeight > 0) visibleReelHeight = authoredHeight;
  // No mount has a row from here on, until InitializeReelHeights or SnapToStop hands rows out.
  for (MountedSymbol& mount : symbolMounts) Park(mount);
}

// The places

void MassiveWaysReel::Park(MountedSymbol& mount) {
  if (mount.symbol) RemoveCurrentSymbol(mount, "");
  mount.mountIndex = UNUSED_MOUNT_INDEX;
  mount.symbolReelStripIndex = -1;
  if (!mount.mountPoint) return;
  mount.mountPoint->localPosition.y = parkedHeight;
  mount.mountPoint->SetActive(false);
}

// Marks the first free mount with the given index and switches it on. Its height is still the
// parked one, so the caller has to set it. Gives null when the pool is used up, which callers must
// expect.
Reel::MountedSymbol* MassiveWaysReel::TakeParked(int mountIndex) {
  for (MountedSymbol& mount : symbolMounts) {
    if (mount.mountIndex != UNUSED_MOUNT_INDEX || !mount.mountPoint) continue;
    mount.mountIndex = mountIndex;
    mount.mountPoint->SetActive(true);
    return &mount;
  }
  Platform::Log::Error("UNUSED SYMBOL NOT FOUND");
  return nullptr;
}

void MassiveWaysReel::PlaceRows(float size) {
  // Cleared first, or rows of a taller reel would stay in the map after it shrinks.
  defaultMountPointPositions.clear();
  for (int row = minMountIndex; row <= maxMountIndex; ++row) defaultMountPointPositions[row] = RowCenter(row, size);
}

void MassiveWaysReel::InitializeReelHeights(int newHeight, float windowHeight, float topPosition,
                                            int reelHeightForSpeedCalculation) {
  // Ends a drop in progress, whose end positions were worked out with the old symbol size.
  SetFinalSymbolPositions();
  reelWindowHeight = windowHeight;
  reelTopPosition = topPosition;
  minMountIndex = -1;
  maxMountIndex = newHeight;
  // newHeight must be at least 1, as it divides here. SetReelsToFinalHeight copies this size into
  // symbolSize, so it has to be set before that call.
  newSymbolSize = windowHeight / static_cast<float>(newHeight);
  SetReelsToFinalHeight(newHeight);
  PlaceRows(newSymbolSize);
  topSymbolPosition = defaultMountPointPositions[minMountIndex];
  for (MountedSymbol& mount : symbolMounts) {
    // The place in the list gives the row: with newHeight 4, the first six mounts take rows -1 to
    // 4 and the rest are parked.
    const int row = static_cast<int>(&mount - symbolMounts.data()) - 1;
    if (row > newHeight) {
      Park(mount);
      continue;
    }
    mount.mountIndex = row;
    mount.mountPoint->localPosition.y = defaultMountPointPositions[row];
    mount.mountPoint->SetActive(true);
  }
  // One rotation is the window plus two cells of the height given for the speed, not of this
  // reel's own height. A window of 8 with 4 rows gives 8 + 4 = 12, so one rotation a second is a
  // speed of -12.
  const float further = 2 * windowHeight / static_cast<float>(std::max(1, reelHeightForSpeedCalculation));
  defaultSpinSpeed = -rotationsPerSecond * (windowHeight + further);
}

void MassiveWaysReel::InitializeMountPoints() {
  // Measures only once; later calls would read heights that a spin has moved.
  if (std::exchange(mountPointsInitialized, true)) return;
  minMountIndex = -1;
  bool isFirst = true;
  int used = 0;
  for (const MountedSymbol& mount : symbolMounts) {
    if (!IsInUse(mount)) continue;
    const float height = mount.mountPoint->localPosition.y;
    defaultMountPointPositions[mount.mountIndex] = height;
    topSymbolPosition = isFirst ? height : std::max(topSymbolPosition, height);
    bottomSymbolPosition = isFirst ? height : std::min(bottomSymbolPosition, height);
    maxMountIndex = isFirst ? mount.mountIndex : std::max(maxMountIndex, mount.mountIndex);
    isFirst = false;
    ++used;
  }
  // Six mounts between heights 10 and 0 have five gaps, which makes a size of 2.
  symbolSize = (topSymbolPosition - bottomSymbolPosition) / static_cast<float>(std::max(1, used - 1));
}

std::vector<Ref<Symbol>> MassiveWaysReel::DisplayingSymbolsWithHalfStops() const {
  std::vector<Ref<Symbol>> symbols;
  // The row above the window comes first, so entry 0 is row -1 and entry 1 is the top visible row.
  for (int row = minMountIndex; row <= maxMountIndex; ++row) symbols.push_back(GetSymbol(row));
  return symbols;
}

// The spin

float MassiveWaysReel::SpinSpeed() const {
  return defaultSpinSpeed * spinSpeedModifier * (Is(reelState, ReelState::Splicing) ? landingPace : 1);
}

float MassiveWaysReel::GetSpliceDuration() const {
  // Agrees with SpinSpeed: landingPace is chosen so that the way takes landingDuration, and
  // spinSpeedModifier then shortens it.
  if (landingDuration > 0) return landingDuration / spinSpeedModifier;
  const auto used = std::ranges::count_if(symbolMounts, [](const auto& mount) { return IsInUse(mount); });
  // With maxMountIndex 4 and six mounts in use this is 4.5 / 6 = 0.75 of a rotation; at 3
  // rotations a second the splice takes 0.25 seconds.
  const float windows =
      (static_cast<float>(maxMountIndex) + 0.5f) / static_cast<float>(std::max<std::ptrdiff_t>(1, used));
  return windows / (rotationsPerSecond * spinSpeedModifier);
}

// The base may land at once, when the player has slammed the reels already.
void MassiveWaysReel::StartSpinProcess() {
  if (!locked && Has(reelState, ReelState::PreparedForSpin)) {
    SetFinalSymbolPositions();
    // Has to precede the base call: if that lands through SnapToStop, the final height is set
    // there, and a swap afterwards would overwrite it with 1.
    previousReelHeight = std::exchange(visibleReelHeight, 1);
  }
  Reel::StartSpinProcess();
}

void MassiveWaysReel::SetReelStop(int stopIndex) {
  // The window that a cascade left belongs to the earlier stop. Once it is forgotten, CancelSpin
  // has no window to put back.
  lastWindow.clear();
  Reel::SetReelStop(stopIndex);
}

// Also what has fallen is back.
void MassiveWaysReel::CancelSpin() {
  if (IsIdle()) return;
  const std::vector<std::string> window = lastWindow;
  // Taken before the base call, which may change these fields. If the reel landed on 20 and two
  // symbols have fallen, reelStopIndex is 18 and fallen is -2, so SnapSymbolWindow comes back to
  // 20 - 2 = 18.
  const int stopBefore = landedStop, fallen = reelStopIndex - landedStop;
  Reel::CancelSpin();
  if (window.empty()) return;
  landedStop = stopBefore;
  SnapSymbolWindow(window, fallen);
}

// The reply may be there before the reels start.
void MassiveWaysReel::SetNewReelHeights(int newHeight) {
  const int oldHeight = ReelHeight();
  if (newHeight < 1 || (newHeight == oldHeight && newHeight == maxMountIndex)) return;
  newSymbolSize = reelWindowHeight / static_cast<float>(newHeight);
  maxMountIndex = newHeight;
  PlaceRows(newSymbolSize);
  // Counts the mounts that still have the old size. IncrementSymbolPositions takes one off for
  // each that leaves, and at 0 the new height becomes final.
  remainingOldSizedSymbols = oldHeight + NOT_VISIBLE_MOUNT_COUNT;
  topSymbolPosition = defaultMountPointPositions[minMountIndex];
  // Tells the next spawn that it stands on a symbol of the old size.
  forceOldSymbolSize = true;
  if (reelIndex == 0) AdjustSpinDurationForSplice();
}

void MassiveWaysReel::SetReelsToFinalHeight(int reelHeight) {
  visibleReelHeight = reelHeight;
  previousReelHeight = -1;
  // Any value but 0 will do to keep IncrementSymbolPositions from coming here again each frame.
  remainingOldSizedSymbols = -1;
  forceOldSymbolSize = false;
  symbolSize = newSymbolSize;
  bottomSymbolPosition = RowCenter(reelHeight, symbolSize);
}

void MassiveWaysReel::IncrementSymbolPositions() {
  const float shift = -std::abs(Clock::FrameTime() * SpinSpeed());
  const MountedSymbol* reference = nullptr;
  int missing = 0;
  for (MountedSymbol& mount : symbolMounts) {
    if (!IsInUse(mount)) continue;
    float& height = mount.mountPoint->localPosition.y;
    height += shift;
    if (mount.mountIndex == minMountIndex) {
      const float passed = SpawnTrigger() - height;
      if (passed < 0) continue;
      // A long frame can leave room for several symbols: 5 past the trigger with a size of 2 needs
      // 3. Exactly on the trigger still needs one.
      missing = std::max(1, static_cast<int>(std::ceil(passed / newSymbolSize)));
      reference = &mount;
    } else if (mount.mountIndex >= 1 && !ValidateSymbolMount(mount)) {
      // Happens before new mounts are taken below, so one that leaves can return on top in the
      // same frame.
      Park(mount);
      if (remainingOldSizedSymbols > 0) --remainingOldSizedSymbols;
    }
  }
  if (remainingOldSizedSymbols == 0) SetReelsToFinalHeight(maxMountIndex);
  std::vector<MountedSymbol*> queued;
  for (; missing > 0; --missing) {
    // The queued index keeps the next TakeParked from handing out the same mount again.
    MountedSymbol* const mount = TakeParked(QUEUED_MOUNT_INDEX);
    if (!mount) break;
    queued.push_back(mount);
  }
  AdjustInvalidMountPoints(queued, reference);
}

// Each stands on the one before it, whatever the size of that is.
void MassiveWaysReel::AdjustInvalidMountPoints(const std::vector<MountedSymbol*>& mounts,
                                               const MountedSymbol* validMount) {
  if (mounts.empty() || !validMount) return;
  // Neighbours of different size are half of each apart. On an old symbol of size 2 at height 10,
  // a new one of size 1 belongs at 11.5: 10 + 0.5 here, and 1 more in the loop.
  float height = validMount->mountPoint->localPosition.y + (forceOldSymbolSize ? symbolSize - newSymbolSize : 0) / 2;
  for (MountedSymbol* mount : mounts) {
    SpawnSpinningSymbol(*mount);
    if (!IsSpinning()) return;  // whoever saw the symbol arrive has slammed or cancelled the spin
    mount->mountPoint->localPosition.y = height += newSymbolSize;
  }
  // The last symbol of the stop is in, so the reel bounces.
  if (Is(reelState, ReelState::Splicing) && splicingSpawnCount < 1) return PlayBounceAnimation(true);
  forceOldSymbolSize = false;
}

void MassiveWaysReel::SpawnSpinningSymbol(MountedSymbol& mount) {
  for (MountedSymbol& other : symbolMounts) {
    // All rows move down by one first, which frees minMountIndex for the new mount.
    if (IsInUse(other)) ++other.mountIndex;
  }
  mount.mountIndex = minMountIndex;
  SetDepths();
  const int spawned = nextSymbolSpawnReelStripIndex;
  // The strip is read backwards, as symbols enter from above. Index and count move on before the
  // symbol shows, because its arrival may slam the reel, and writing them afterwards would spoil
  // what SnapToStop has set.
  nextSymbolSpawnReelStripIndex = GetSafeReelStripIndex(spawned - 1);
  --splicingSpawnCount;
  ShowByIndex(mount, spawned);
}

void MassiveWaysReel::StartReelSplice() {
  if (!Is(reelState, ReelState::Spinning) || !reelStopIndexSet) return;
  // The first symbol enters at the trigger and each further one needs a symbol's height. Four rows
  // of size 2 make 8, plus 0.5 that the top mount still has to go: 8.5. In 0.5 seconds that is a
  // speed of 17, so with a default of -12 the pace is about 1.42.
  float way = static_cast<float>(maxMountIndex) * newSymbolSize;  // until the last one is in
  for (const MountedSymbol& mount : symbolMounts) {
    if (mount.mountIndex == minMountIndex) way += std::max(0.0f, mount.mountPoint->localPosition.y - SpawnTrigger());
  }
  landingPace = landingDuration > 0 && defaultSpinSpeed < 0 ? way / landingDuration / -defaultSpinSpeed : 1;
  SetState(ReelState::Splicing);
  // One more than the visible rows. For height 4 and stop 10 the strip gives 13, 12, 11, 10 and 9,
  // the last of which ends up above the window.
  splicingSpawnCount = maxMountIndex - minMountIndex;
  nextSymbolSpawnReelStripIndex = GetSafeReelStripIndex(reelStopIndex + maxMountIndex - 1);
  OnReelSpliceBegin(reelIndex);
}

void MassiveWaysReel::SnapToStop(int stopIndex) {
  if (reelStrip.empty()) return;
  // SetNewReelHeights may have changed the size without all old symbols having left, so the change
  // is finished here before rows are placed.
  SetReelsToFinalHeight(maxMountIndex);
  reelStopIndex = landedStop = GetSafeReelStripIndex(stopIndex);
  reelStopIndexSet = true;
  lastWindow.clear();
  // Dropped without landing clips. A Drop that still runs finds nothing left to move.
  cascadePositions.clear();
  int row = minMountIndex;
  // Rows are dealt out anew in list order, whatever row a mount had during the spin.
  for (MountedSymbol& mount : symbolMounts) {
    if (row > maxMountIndex) {
      Park(mount);
      continue;
    }
    mount.mountIndex = row;
    mount.mountPoint->SetActive(true);
    mount.mountPoint->localPosition.y = defaultMountPointPositions[row];
    ShowByIndex(mount, reelStopIndex + row++);
  }
  SetDepths();
  SetNextSpawnSymbolByReelStop();
}

// A game's own symbol may fail. The reel lands all the same.
void MassiveWaysReel::ShowByIndex(MountedSymbol& mount, int symbolReelStripIndex) {
  Guard(*this, "SpawnSymbol", [&] { SpawnSymbol(mount, symbolReelStripIndex); });
}

void MassiveWaysReel::ShowByName(MountedSymbol& mount, const std::string& symbolName) {
  // The symbol comes from a window and not from a place on the strip, so no index is kept.
  mount.symbolReelStripIndex = -1;
  Guard(*this, "SpawnSymbol", [&] { SpawnSymbol(mount, symbolName); });
}

void MassiveWaysReel::SpawnSymbol(MountedSymbol& mount, const std::string& symbolName) {
  if (!symbolPool) throw std::logic_error("The Symbol Pool Cannot be null.");
  if (!mount.mountPoint) throw std::invalid_argument("A valid mount point is needed to spawn a symbol.");
  mount.SpawnedBeforeStopSet = !reelStopIndexSet;
  // False when the mount already shows that symbol, which then stays and is only told the new
  // height.
  const bool isNew = RemoveCurrentSymbol(mount, symbolName);
  if (isNew) {
    mount.symbol = symbolPool->GetSymbol(symbolName, *mount.mountPoint, true);
    if (mount.symbol) mount.symbol->Owner().SetLayer(Owner().Layer());
  }
  if (!mount.symbol) return;
  const auto symbol = mount.symbol.As<MassiveWaysSymbol>();
  if (!symbol) {
    if (isNew) mount.symbol->Arrive();
  } else {
    Guard(*symbol, "OnSpawn", [&] { isNew ? symbol->OnSpawn(maxMountIndex) : symbol->SetReelHeight(maxMountIndex); });
  }
}

// What falls

void MassiveWaysReel::SnapSymbolWindow(const std::vector<std::string>& symbolWindow, int aboveReelStopOffset) {
  if (IsIdle()) StopRoutines();
  SetFinalSymbolPositions();
  // Counted from landedStop and not from the current stop, so calling this twice with the same
  // offset doesn't shift the reel twice.
  reelStopIndex = GetSafeReelStripIndex(landedStop + aboveReelStopOffset);
  lastWindow = symbolWindow;
  for (MountedSymbol& mount : symbolMounts) {
    if (!IsInUse(mount)) continue;
    // Names cover the window from row 0 on. The row above it is read from the strip, and rows past
    // the end of the list keep what they show.
    if (mount.mountIndex < 0) {
      ShowByIndex(mount, reelStopIndex + mount.mountIndex);
    } else if (mount.mountIndex < static_cast<int>(symbolWindow.size())) {
      ShowByName(mount, symbolWindow[static_cast<size_t>(mount.mountIndex)]);
    }
  }
  if (!reelStrip.empty()) SetNextSpawnSymbolByReelStop();
}

void MassiveWaysReel::PerformCascade(const std::vector<std::string>& newSymbolWindow,
                                     const std::vector<int>& removedSymbols, float cascadeDuration,
                                     float cascadeDelayTime) {
  // Ends an earlier drop first, so that this one starts from mounts at rest.
  SlamCascade();
  const int rows = visibleReelHeight;
  const std::set<int> removed(removedSymbols.begin(), removedSymbols.end());
  // The set counts a row named twice once, and rows outside the window don't count.
  const int count = static_cast<int>(std::ranges::count_if(removed, [&](int row) { return row >= 0 && row < rows; }));
  if (count == 0 || reelStrip.empty()) return;
  int drop = 0;
  // From the bottom up, so each mount moves to a row that is already free. With 4 rows and 1 and 3
  // removed, row 2 goes to 3, row 0 to 2, and the new ones from -1 and -2 go to 1 and 0.
  for (int row = rows - 1; row >= -count; --row) {
    MountedSymbol* mount = GetSymbolMount(row);
    if (row >= 0 && removed.contains(row)) {
      if (mount) Park(*mount);
      ++drop;
      continue;
    }
    if (!mount) {
      mount = TakeParked(row);
      if (!mount) continue;
      mount->mountPoint->localPosition.y = RowCenter(row, symbolSize);
    }
    // Nobody has seen yet what comes from above.
    const auto to = static_cast<size_t>(row + drop);
    if (row < 0 && to < newSymbolWindow.size()) ShowByName(*mount, newSymbolWindow[to]);
    mount->mountIndex = row + drop;
    const glm::vec3 start = mount->mountPoint->localPosition;
    cascadePositions.push_back({mount->mountPoint, start, {start.x, RowCenter(row + drop, symbolSize), start.z}});
  }
  reelStopIndex = GetSafeReelStripIndex(reelStopIndex - count);
  lastWindow = newSymbolWindow;
  // The mount above the window has fallen in, so another takes row -1. It stands still and isn't
  // part of the drop.
  if (MountedSymbol* const above = TakeParked(-1)) {
    above->mountPoint->localPosition.y = RowCenter(-1, symbolSize);
    ShowByIndex(*above, reelStopIndex - 1);
  }
  SetDepths();
  SetNextSpawnSymbolByReelStop();
  const bool isSeen = cascadeDuration > 0 && Running();
  // Without a duration, or when the reel isn't running, the symbols are put in place at once,
  // landing clips included.
  if (!isSeen) return SetFinalSymbolPositions();
  StartRoutine(Drop(cascadeDuration, cascadeDelayTime));
}

Routine MassiveWaysReel::Drop(float duration, float delay) {
  if (delay > 0) co_await Seconds(delay);
  for (float elapsed = 0; elapsed < duration;) {
    co_await NextFrame();
    elapsed += Clock::FrameTime();
    const float passed = std::clamp(elapsed / duration, 0.0f, 1.0f);
    for (const CascadePositionData& each : cascadePositions) {
      if (each.mountTransform) {
        // The square makes the fall speed up: after half the time a quarter of the way is done.
        // The clamp above keeps a long last frame from overshooting.
        each.mountTransform->localPosition = glm::mix(each.startPosition, each.endPosition, passed * passed);
      }
    }
  }
  SetFinalSymbolPositions();
}

void MassiveWaysReel::SlamCascade() {
  if (cascadePositions.empty()) return;
  // Stopped before the mounts are placed, so Drop can't move them again.
  StopRoutines();
  SetFinalSymbolPositions();
}

void MassiveWaysReel::SetFinalSymbolPositions() {
  // The list is emptied before any clip plays, so each drop is finished only once, even if this is
  // called again meanwhile.
  for (const CascadePositionData& each : std::exchange(cascadePositions, {})) {
    if (!each.mountTransform) continue;
    each.mountTransform->localPosition = each.endPosition;
    if (each.startPosition != each.endPosition) PlayLandingClip(*each.mountTransform);
  }
}

void MassiveWaysReel::PlayLandingClip(const SceneObject& mount) const {
  const size_t height = static_cast<size_t>(std::max(1, ReelHeight())), count = cascadeCompleteAnimations.size();
  // With a clip for each height, height 4 takes the fourth. A single clip serves all heights,
  // while three clips at height 4 give none.
  const Ref<Clip> clip = count >= height ? cascadeCompleteAnimations[height - 1]
                         : count == 1    ? cascadeCompleteAnimations.front()
                                         : nullptr;
  if (!clip) return;
  for (ClipPlayer* player : mount.AllBelow<ClipPlayer>()) {
    // Only the first player that knows the clip plays it.
    if (!player->State(clip->name)) continue;
    player->Play(clip->name);
    return;
  }
}

}  // namespace Games::Shared
