/*
 * Works out where orbs lie on the base game's reels, shows their values and animates them. Locked
 * orbs from the server become OverlayData at once, whereas those printed on strips wait until
 * strips and stops are known and their strip positions can be turned into rows. The overlay
 * controller then looks up values by cell, or by strip position while a reel spins. Each symbol's
 * orb component remembers whether its orb has shrunk or faded, which decides what it plays next.
 * At the end, the orbs' win is added to the total of a bonus.
 */
#include "BaseGameOrbs.h"

#include <charconv>

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::Shared {

using namespace AnimationExtensions;
using namespace DataForwarderUtility;

static const Registered<GrandaVeloRespinsOverlayDataForwarder> registeredGrandaVeloRespinsOverlayDataForwarder;
static const Registered<IndividualReelsGVRDataForwarder> registeredIndividualReelsGVRDataForwarder;
static const Registered<HoldAndRespinIndividualReelsSymbolValuesForwarder>
    registeredHoldAndRespinIndividualReelsSymbolValuesForwarder;
static const Registered<GrandaVeloRespinsOverlay> registeredGrandaVeloRespinsOverlay;
static const Registered<GrandaVeloRespinsOverlayController> registeredGrandaVeloRespinsOverlayController;
static const Registered<DelayedHoldAndRespinEnableBaseGameOverlays>
    registeredDelayedHoldAndRespinEnableBaseGameOverlays;
static const Registered<HoldAndRespinOverlaySymbol> registeredHoldAndRespinOverlaySymbol;
static const Registered<HoldAndRespinBaseGameOverlayController> registeredHoldAndRespinBaseGameOverlayController;
static const Registered<GrandaVeloRespinsDashDataUpdater> registeredGrandaVeloRespinsDashDataUpdater;

// Where the server has put orbs

void GrandaVeloRespinsOverlayDataForwarder::Describe(Fields& fields) {
  OverlayDataForwarderBase::Describe(fields);
  fields(NAMED(baseGameReelStopForwarder, baseGameReelContainer, kingStackController));
}

void GrandaVeloRespinsOverlayDataForwarder::OnStarted() {
  OverlayDataForwarderBase::OnStarted();
  // Without this controller there is nothing to wait for, and AllDataForwarded starts the
  // calculation instead.
  if (!kingStackController) return;
  kingStackController->OnKingStacksUpdated.Add(this, &GrandaVeloRespinsOverlayDataForwarder::OnKingStacksUpdated);
}

Counted<IOverlayDataParameters> GrandaVeloRespinsOverlayDataForwarder::ExtractData(const INetworkData& node) {
  if (!Is(node, DataType::Object)) return {};
  // Every object that arrives replaces the printed orbs, so one without NonLockingOrbs leaves
  // none. Data that isn't an object has returned above and changes nothing.
  NonLockingOrbSymbols.clear();
  const INetworkData printed = Find(node, "NonLockingOrbs", DataType::Object);
  if (printed && !overlayDataReceived) ReadPrintedOrbs(printed);  // they pass by before the others land, too
  const INetworkData positions = Find(node, "WindowPositions", DataType::ObjectArray);
  // An empty result doesn't mean that there are no orbs. Printed ones may be pending, and
  // CalculateNonLockingOrbPositions raises DataReceived for them later.
  if (!positions) return {};
  ReadLockedOrbs(positions);
  return OverlayData;
}

void GrandaVeloRespinsOverlayDataForwarder::ReadLockedOrbs(const INetworkData& positions) {
  // A new object is made rather than the old one emptied, because listeners such as the symbol
  // values forwarder hold on to the one they were given.
  OverlayData = MakeCounted<IOverlayDataParameters>();
  for (const INetworkData& each : positions.ChildData()) {
    const INetworkData locked = Find(each, "Locked", DataType::Bool);
    // An entry without the Locked field is treated like one that isn't locked.
    if (!locked || !locked.GetBoolData()) continue;
    const INetworkData place = Find(each, "Location", DataType::IntArray);
    // The first number is the column and the second the row. If there are fewer than two, both
    // become -1: the orb stays in the list, but no cell on the reels matches it.
    const std::vector<int> cell = place && place.ChildCount() > 1 ? place.GetIntArrayData() : std::vector{-1, -1};
    OverlayData->OverlaySymbols.push_back(CreateSymbolInfo(true, static_cast<int>(LongAt(each, "ProgIndex", -1)),
                                                           LongAt(each, "CreditValue"), cell[0], cell[1]));
  }
  overlayDataReceived = true;
  // Locked orbs take precedence. ReadPrintedOrbs may have set this flag a moment ago, and leaving
  // it set would let the printed orbs replace OverlayData once all data is forwarded.
  calculateNonLockingOrbPositions = false;
  SetOverlayPositions();
}

void GrandaVeloRespinsOverlayDataForwarder::ReadPrintedOrbs(const INetworkData& reels) {
  for (const INetworkData& reel : reels.ChildData()) {
    const std::string name = reel.Name();
    int index = -1;
    // Each reel's node is named by its index, so "3" gives 3. A name that doesn't begin with a
    // number leaves index at -1, and the reel is skipped.
    std::from_chars(name.data(), name.data() + name.size(), index);
    if (index < 0 || !Is(reel, DataType::ObjectArray)) continue;
    for (const INetworkData& orb : reel.ChildData()) {
      NonLockingOrbSymbols.push_back({static_cast<int>(LongAt(orb, "ProgIndex", -1)), LongAt(orb, "CreditValue"),
                                      static_cast<int>(LongAt(orb, "StripPositionIndex")), index});
    }
  }
  calculateNonLockingOrbPositions = true;
}

void GrandaVeloRespinsOverlayDataForwarder::AllDataForwarded(const std::string& command) {
  // With a king stack controller the work is left to OnKingStacksUpdated, since rows found before
  // the strips change would be wrong. The GetMachineInfo command is the exception and is handled
  // at once.
  if (!kingStackController || command == ServerCommands::GetMachineInfo) CalculateNonLockingOrbPositions();
}

void GrandaVeloRespinsOverlayDataForwarder::CalculateNonLockingOrbPositions() {
  const bool isOpening = HoldAndRespinBaseGameObjectContainer::StripLength(baseGameReelContainer, 0) == 0;
  if (isOpening) return;  // the reels have no strips yet, and this is asked again when they have
  // The flag is cleared only after the check for strips, so the early return above leaves the work
  // pending. Once it is cleared, further calls do nothing until printed orbs are read again.
  if (!std::exchange(calculateNonLockingOrbPositions, false)) return;
  OverlayData = MakeCounted<IOverlayDataParameters>();
  for (const GrandaVeloRespinsNonLockingOrbInfo& orb : NonLockingOrbSymbols) {
    // Most strip positions can be out of view, and their rows would lie beyond the window, so they
    // are dropped before a row is asked for.
    if (!NonLockingOrbOnSymbolWindow(orb.ReelIndex, orb.ReelStripPosition)) continue;
    const int row = GetSymbolRowIndex(orb.ReelIndex, orb.ReelStripPosition);
    OverlayData->OverlaySymbols.push_back(
        CreateSymbolInfo(false, orb.ProgressiveLevel, orb.CreditValue, orb.ReelIndex, row));
  }
  overlayDataReceived = true;
  SetOverlayPositions();
  // ExtractData returned long before these rows were known, so listeners are told from here.
  DataReceived(OverlayData);
}

// -1 when it lies outside of what the reel shows.
static int RowOf(const Ref<IReelContainer>& reels, const Ref<ReelStopsDataForwarder>& stops, int reel, int position) {
  // The row is counted from the stop and wraps at the end of the strip. With 30 positions and a
  // stop at 28, position 29 is row 1 and position 1 is 1 - 28 + 30 = row 3. The height isn't
  // checked here: position 10 gives row 12, which the caller must reject. A missing strip or stop,
  // or a negative stop, gives -1.
  const int length = HoldAndRespinBaseGameObjectContainer::StripLength(reels, reel);
  if (length == 0 || !stops || reel >= static_cast<int>(stops->ReelStops().size())) return -1;
  const int row = position - stops->ReelStops()[reel];
  return stops->ReelStops()[reel] < 0 ? -1 : row < 0 ? row + length : row;
}

bool GrandaVeloRespinsOverlayDataForwarder::NonLockingOrbOnSymbolWindow(int reelIndex, int reelStripPosition) const {
  const int row = RowOf(baseGameReelContainer, baseGameReelStopForwarder, reelIndex, reelStripPosition);
  // The test for -1 comes first, so the reel is asked for its height only when RowOf has found a
  // strip and a stop.
  return row >= 0 && row < baseGameReelContainer->Reel(reelIndex)->ReelHeight();
}

int GrandaVeloRespinsOverlayDataForwarder::GetSymbolRowIndex(int reelIndex, int reelStripPosition) const {
  return RowOf(baseGameReelContainer, baseGameReelStopForwarder, reelIndex, reelStripPosition);
}

// Whether the orb is locked makes no difference here, as column and row already name a cell on the
// reels. The override for single-cell reels depends on it.
Counted<IOverlaySymbolInfo> GrandaVeloRespinsOverlayDataForwarder::CreateSymbolInfo(bool, int progressiveLevel,
                                                                                    std::int64_t creditValue,
                                                                                    int column, int row) const {
  return MakeCounted<GrandaVeloRespinsOverlaySymbolInfo>(progressiveLevel, creditValue, column, row);
}

Counted<GrandaVeloRespinsOverlayDataForwarder::GrandaVeloRespinsOverlaySymbolInfo>
GrandaVeloRespinsOverlayDataForwarder::GetOverlayInfoForSymbol(int reel, int row) const {
  if (!OverlayData) return {};
  for (const auto& overlay : OverlayData->OverlaySymbols) {
    // Column and Row are compared, which address the reels, not WindowColumn and WindowRow. If two
    // orbs share a cell, the first one is returned.
    if (overlay->Column == reel && overlay->Row == row) return overlay.As<GrandaVeloRespinsOverlaySymbolInfo>();
  }
  return {};
}

const GrandaVeloRespinsOverlayDataForwarder::GrandaVeloRespinsNonLockingOrbInfo*
GrandaVeloRespinsOverlayDataForwarder::GetNonLockingOrbInfo(int reelIndex, int reelStop) const {
  const auto found = std::ranges::find_if(NonLockingOrbSymbols, [&](const auto& orb) {
    return orb.ReelIndex == reelIndex && orb.ReelStripPosition == reelStop;
  });
  // The pointer leads into NonLockingOrbSymbols and is valid only until ExtractData next clears
  // that list, so callers shouldn't keep it.
  return found == NonLockingOrbSymbols.end() ? nullptr : &*found;
}

void IndividualReelsGVRDataForwarder::Describe(Fields& fields) {
  GrandaVeloRespinsOverlayDataForwarder::Describe(fields);
  fields(NAMED(reelHeights));
}

// An orb that stays is named by its place in the window, one that is printed on a strip by the reel of its cell.
Counted<IOverlaySymbolInfo> IndividualReelsGVRDataForwarder::CreateSymbolInfo(bool locked, int progressiveLevel,
                                                                              std::int64_t creditValue, int column,
                                                                              int row) const {
  int reel = column, windowColumn = column, windowRow = row;
  if (locked) {
    // Cells are numbered down each column in turn. With heights 3, 4 and 3, column 1 and row 2
    // become reel 2 + 3 = 5.
    reel = row;
    for (int i = 0; i < column && i < static_cast<int>(reelHeights.size()); ++i) {
      reel += reelHeights[i];
    }
  } else {
    // This is the same count backwards, and the row passed in isn't used. With heights 3, 4 and 3,
    // reel 5 loses the 3 of column 0 and ends at column 1, row 2.
    windowColumn = 0;
    windowRow = reel;
    while (windowColumn < static_cast<int>(reelHeights.size()) && windowRow >= reelHeights[windowColumn]) {
      windowRow -= reelHeights[windowColumn++];
    }
    // The reel lies past the last column, such as reel 10 with heights 3, 4 and 3, so it has no
    // place in the window.
    if (windowColumn == static_cast<int>(reelHeights.size())) windowColumn = windowRow = -1;
  }
  // The row is 0 because each reel shows a single cell. Overlays are looked up by this reel and
  // row, while ReelLocationHasValue compares the window's column and row set below.
  auto info = MakeCounted<GrandaVeloRespinsOverlaySymbolInfo>(progressiveLevel, creditValue, reel, 0);
  info->WindowColumn = windowColumn;
  info->WindowRow = windowRow;
  return info;
}

void HoldAndRespinIndividualReelsSymbolValuesForwarder::Describe(Fields& fields) {
  HoldAndRespinSymbolValuesForwarder::Describe(fields);
  fields(NAMED(overlayDataForwarder));
}

void HoldAndRespinIndividualReelsSymbolValuesForwarder::OnStarted() {
  HoldAndRespinSymbolValuesForwarder::OnStarted();
  if (!overlayDataForwarder) return;
  overlayDataForwarder->DataReceived.Add(this, &HoldAndRespinIndividualReelsSymbolValuesForwarder::OverlaysReceived);
}

bool HoldAndRespinIndividualReelsSymbolValuesForwarder::ReelLocationHasValue(int reelIndex, int rowIndex) const {
  // Until the first overlays have been received, the answer is false for every cell. Callers ask
  // by column and row of the window, even though each cell is its own reel.
  return overlayDataParameters && std::ranges::any_of(overlayDataParameters->OverlaySymbols, [&](const auto& overlay) {
           return overlay->WindowColumn == reelIndex && overlay->WindowRow == rowIndex;
         });
}

// The orbs themselves

void GrandaVeloRespinsOverlay::Describe(Fields& fields) {
  Overlay::Describe(fields);
  face.Describe(fields);
  fields(NAMED(DimFlow, JackpotAvailabilityCondition));
}

void GrandaVeloRespinsOverlay::OnStarted() {
  Overlay::OnStarted();
  if (!JackpotAvailabilityCondition) return;
  JackpotAvailabilityCondition->ConditionChangedEvent.Add(
      this, &GrandaVeloRespinsOverlay::JackpotAvailabilityConditionChanged);
}

void GrandaVeloRespinsOverlay::OnEnabled() {
  Overlay::OnEnabled();
  // An overlay may be used again after the condition has changed, so it is dimmed or lit anew
  // whenever it is enabled. Changes while it is shown arrive through the event.
  PlayDimFlow();
}

Ref<GrandaVeloRespinsOverlayDataForwarder> GrandaVeloRespinsOverlayController::Forwarder() const {
  return overlayDataForwarder.As<GrandaVeloRespinsOverlayDataForwarder>();
}

void GrandaVeloRespinsOverlayController::SetOverlayValue(const Ref<Overlay>& overlay, int reel, int row) const {
  const auto orb = overlay.As<GrandaVeloRespinsOverlay>();
  const auto forwarder = Forwarder();
  const auto info = forwarder ? forwarder->GetOverlayInfoForSymbol(reel, row) : nullptr;
  // When the cell has no info, or the overlay is of another kind, it keeps what it shows.
  if (orb && info) orb->SetSymbolValue(info->CreditValue, info->ProgressiveLevel);
}

Ref<Overlay> GrandaVeloRespinsOverlayController::PlaceOverlayOnReel(int reel, int row, const std::string& overlayName,
                                                                    bool instant, bool slammed) {
  const Ref<Overlay> overlay = OverlayController::PlaceOverlayOnReel(reel, row, overlayName, instant, slammed);
  SetOverlayValue(overlay, reel, row);
  return overlay;
}

Ref<Overlay> GrandaVeloRespinsOverlayController::PlaceOverlayOnSpawnedSymbol(const SymbolSpawnEventArgs& spawnArgs) {
  const Ref<Overlay> overlay = OverlayController::PlaceOverlayOnSpawnedSymbol(spawnArgs);
  // The value belongs to the row in which the symbol spawned, so it is looked up by the spawn's
  // own reel and row.
  SetOverlayValue(overlay, spawnArgs.ReelIndex, spawnArgs.GetSymbolRowIndex());
  return overlay;
}

// Those that are printed on the strip scroll past with it.
void GrandaVeloRespinsOverlayController::ReelSymbolSpawned(const SymbolSpawnEventArgs& spawnArgs) {
  OverlayController::ReelSymbolSpawned(spawnArgs);
  const auto forwarder = Forwarder();
  // Printed orbs are added here only while the reel spins. In other states this method adds
  // nothing to what the base class has done.
  if (!forwarder || !HasAny(spawnArgs.ReelState, ReelState::Spinning | ReelState::SpinForever)) return;
  const auto* const printed = forwarder->GetNonLockingOrbInfo(spawnArgs.ReelIndex, spawnArgs.CurrentReelStripIndex);
  const auto symbol = printed ? GetOverlaySymbol(spawnArgs.SymbolReference) : nullptr;
  if (!symbol || !overlayPool) return;
  // An overlay is taken from the pool only after every check has passed, so none is taken without
  // being placed.
  Overlay& overlay = overlayPool->GetOverlay();
  symbol->PlaceOverlayOnSymbol(overlay, "", true, false);
  // The symbol looks for its orb among the objects below it, so the overlay has to be placed
  // first.
  if (const auto orb = spawnArgs.SymbolReference->Get<HoldAndRespinOverlaySymbol>()) orb->SetHoldAndRespinOrbOverlay();
  if (auto* const orb = dynamic_cast<GrandaVeloRespinsOverlay*>(&overlay)) {
    orb->SetSymbolValue(printed->CreditValue, printed->ProgressiveLevel);
  }
  activeOverlaySymbols.push_back(symbol);
}

void DelayedHoldAndRespinEnableBaseGameOverlays::Perform() {
  if (overlayController) {
    // Overlays still on the reels are removed first, so that a symbol doesn't end up with two. The
    // step finishes even without a controller, and the flow goes on.
    overlayController->RemoveOverlaysFromReels(true);
    overlayController->AddOverlaysToReels(instant);
  }
  Finish();
}

// The orb on a symbol

void HoldAndRespinOverlaySymbol::Describe(Fields& fields) {
  fields(NAMED(shrinkAnimationClip, growAnimationClip, fadeOutAnimationClip, fadeInAnimationClip,
               smallFadeOutAnimationClip, smallFadeInAnimationClip, idleAnimationClip, winAnimationClip));
}

Ref<HoldAndRespinOverlaySymbol> HoldAndRespinOverlaySymbol::At(const Ref<IReelContainer>& reels,
                                                               const SymbolLocation& place) {
  const auto symbols = reels ? reels->DisplayingSymbols() : std::vector<std::vector<Ref<Symbol>>>();
  // Places come from wins and from server data, so both indexes are checked. With five reels, -1
  // and 5 both give null.
  if (place.reel < 0 || place.reel >= static_cast<int>(symbols.size())) return nullptr;
  const auto& column = symbols[place.reel];
  const bool isThere = place.row >= 0 && place.row < static_cast<int>(column.size()) && column[place.row];
  return isThere ? column[place.row]->Get<HoldAndRespinOverlaySymbol>() : nullptr;
}

bool HoldAndRespinOverlaySymbol::SetHoldAndRespinOrbOverlay() {
  // The other methods call this before they touch the orb, because overlays come and go and an
  // earlier result may no longer be the one on the symbol.
  holdAndRespinOverlay = Owner().GetBelow<HoldAndRespinOrbSymbol>(true);
  return bool(holdAndRespinOverlay);
}

void HoldAndRespinOverlaySymbol::SetSymbolValue(const IHoldAndRespinSymbolData& symbolInfo) {
  if (SetHoldAndRespinOrbOverlay()) holdAndRespinOverlay->SetSymbolValue(symbolInfo);
}

void HoldAndRespinOverlaySymbol::EnableOverlay(bool enable) {
  if (SetHoldAndRespinOrbOverlay()) holdAndRespinOverlay->Owner().SetActive(enable);
}

bool HoldAndRespinOverlaySymbol::OverlayEnabled() {
  return SetHoldAndRespinOrbOverlay() && holdAndRespinOverlay->Owner().Active();
}

float HoldAndRespinOverlaySymbol::ResetOverlayAnimation() {
  if (SetHoldAndRespinOrbOverlay()) holdAndRespinOverlay->ResetOrbAniamtion();
  hasShrunk = false;
  // A reset takes no time. It returns 0 so that callers can treat it like the animations that have
  // a length.
  return 0;
}

float HoldAndRespinOverlaySymbol::Animate(const Ref<Clip>& clip, bool snap) {
  // Callers must have found the orb with SetHoldAndRespinOrbOverlay first, as it isn't checked
  // again here.
  const Ref<ClipPlayer> animation = holdAndRespinOverlay->Get<ClipPlayer>();
  if (!EnsureClip(animation, clip)) return 0;
  // Whatever is still running is stopped before the new clip is played or sampled. A snap sets the
  // pose without playing, so there is nothing to wait for and the length is 0.
  animation->Stop();
  if (snap) {
    SampleAnimationWithoutPlaying(animation, clip);
    return 0;
  }
  return AnimationExtensions::Play(animation, clip);
}

float HoldAndRespinOverlaySymbol::ShrinkOrbOverlay(bool snap) {
  const Ref<Clip> clip = ShrinkClip();
  // A second call changes nothing: if the clip lasts 0.4 seconds, the first call returns 0.4 and
  // the next 0. Without an orb or a clip, hasShrunk stays false, so a later call can still
  // succeed.
  if (!SetHoldAndRespinOrbOverlay() || hasShrunk || !clip) return 0;
  hasShrunk = true;
  return Animate(clip, snap);
}

float HoldAndRespinOverlaySymbol::GrowOrbOverlay(bool snap) {
  const Ref<Clip> clip = GrowClip();
  if (!SetHoldAndRespinOrbOverlay() || !clip) return 0;
  // Only an orb that has shrunk plays the clip, and one at full size is just set to its pose. The
  // exchange stands to the left of the || so that it runs even when snap is true. In the other
  // order, a snapped orb would still count as shrunk.
  return Animate(clip, !std::exchange(hasShrunk, false) || snap);
}

float HoldAndRespinOverlaySymbol::FadeOutOrb(bool snap) {
  // The clip must suit the size at which the orb is now, so hasShrunk decides it. The fadedOut
  // flag keeps an orb that is already gone from fading a second time.
  const Ref<Clip> clip = hasShrunk ? smallFadeOutAnimationClip : fadeOutAnimationClip;
  if (!SetHoldAndRespinOrbOverlay() || fadedOut || !clip) return 0;
  fadedOut = true;
  return Animate(clip, snap);
}

float HoldAndRespinOverlaySymbol::FadeInOrb(bool snap) {
  const Ref<Clip> clip = hasShrunk ? smallFadeInAnimationClip : fadeInAnimationClip;
  // Only an orb that FadeOutOrb has hidden can fade in, so a call for a visible one returns 0 and
  // leaves it alone.
  if (!SetHoldAndRespinOrbOverlay() || !fadedOut || !clip) return 0;
  fadedOut = false;
  return Animate(clip, snap);
}

float HoldAndRespinOverlaySymbol::PlayIdleAnimation() {
  ResetOverlayAnimation();  // it may have made room for what lies beneath it
  return SetHoldAndRespinOrbOverlay() ? Animate(idleAnimationClip, false) : 0;
}

void HoldAndRespinOverlaySymbol::PlayOrbWinAnimation() {
  if (SetHoldAndRespinOrbOverlay()) Animate(winAnimationClip, false);
}

void HoldAndRespinOverlaySymbol::OnDisabled() {
  EnableOverlay(false);
  // The symbol may be enabled again elsewhere, and must then start with an orb at full size that
  // isn't faded. Otherwise its first shrink or fade would be ignored.
  hasShrunk = fadedOut = false;
}

// The reels of the base game

void HoldAndRespinBaseGameOverlayController::OnStarted() {
  if (!baseGameObjects || !baseGameObjects->BaseGameReelContainer) return;
  baseGameObjects->BaseGameReelContainer->FirstReelStarted.Add(
      this, &HoldAndRespinBaseGameOverlayController::ResetAllVisibleOrbs);
}

void HoldAndRespinBaseGameOverlayController::ResetAllVisibleOrbs() {
  // OnStarted subscribes this only when the container is there. Anyone who calls it directly must
  // make sure of that too, as nothing is checked here.
  for (const auto& reel : baseGameObjects->BaseGameReelContainer->DisplayingSymbols()) {
    for (const Ref<Symbol>& symbol : reel) {
      const Ref<HoldAndRespinOverlaySymbol> orb = symbol ? symbol->Get<HoldAndRespinOverlaySymbol>() : nullptr;
      if (orb && orb->OverlayEnabled()) orb->ResetOverlayAnimation();
    }
  }
}

void HoldAndRespinBaseGameOverlayController::UpdateOverlayValue(const SymbolLocation& location) {
  const auto [reel, row] = location;
  std::optional<IHoldAndRespinSymbolData> worth;
  // A locked orb's own data comes first. The symbol values are used only when no reel is left
  // unlocked, and if neither source has a value, the symbol stays as it is.
  if (holdAndRespinDataForwarder && holdAndRespinDataForwarder->OrbExistsAndLockedAtBaseGamePosition(reel, row)) {
    worth = holdAndRespinDataForwarder->GetInfoForBaseGameSymbol(reel, row, true);
  } else if (holdAndRespinDataForwarder && holdAndRespinDataForwarder->GetNumberOfUnlockedReels() == 0 &&
             holdAndRespinSymbolValuesForwarder &&
             holdAndRespinSymbolValuesForwarder->ReelLocationHasValue(reel, row)) {
    worth = holdAndRespinSymbolValuesForwarder->GetReelSymbolData(reel, row);
  }
  const auto orb = worth && baseGameObjects
                       ? HoldAndRespinOverlaySymbol::At(baseGameObjects->BaseGameReelContainer, location)
                       : nullptr;
  if (!orb) return;
  // The value is set before the overlay is enabled, so that it doesn't appear with an old one.
  orb->SetSymbolValue(*worth);
  orb->EnableOverlay(true);
}

// What the bonus has paid

void GrandaVeloRespinsDashDataUpdater::Describe(Fields& fields) {
  BonusCompleteDashDataUpdater::Describe(fields);
  fields(NAMED(GrandaVeloRespinsWinName));
}

double GrandaVeloRespinsDashDataUpdater::GetBonusTotalWin(const std::string& bonusWinName) const {
  const double total = CustomTotal(bonusWinName);
  const bool orbsHaveWon = std::ranges::any_of(
      currentWinsData, [this](const Counted<IWinData>& win) { return win->WinName == GrandaVeloRespinsWinName; });
  // The orbs' win is added once at most. If the bonus has won 50 and the orbs 20, the bonus gives
  // 70, but a question about the orbs themselves gives 20 and not 40. Without an orb win among the
  // current wins, the bonus gives 50.
  const bool countsThem = bonusWinName == GrandaVeloRespinsWinName || !orbsHaveWon;
  return countsThem ? total : total + CustomTotal(GrandaVeloRespinsWinName);
}

}  // namespace Games::Shared
