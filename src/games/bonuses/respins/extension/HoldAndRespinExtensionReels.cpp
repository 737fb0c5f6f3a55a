/*
 * Shows the cells over the reels, turns the open ones and writes on symbols what they are worth. A
 * reply that comes while the cells rest makes the reel controller switch them on and initialize
 * them. A spin first gives the open cells their strips, then prepares and turns them, and
 * SetReelStops hands out the stops once the reply is in. By then the cells that turn are in the
 * forwarder's previous lists, not the current ones. An amount travels as one number: coins from
 * zero up, a jackpot level below zero.
 */
#include "HoldAndRespinExtensionReels.h"

#include "base/commands/play/Machines.h"
#include "games/core/WriteInto.h"
#include "games/core/data/ShortCoins.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "platform/Log.h"

namespace Games::Shared {

static const Registered<CreditSymbol> registeredCreditSymbol;
static const Registered<CreditSymbolReel> registeredCreditSymbolReel;
static const Registered<KingStackCreditSymbolReel> registeredKingStackCreditSymbolReel;
static const Registered<CreditSymbolInitializer> registeredCreditSymbolInitializer;
static const Registered<DynamicExtension::HoldAndRespinReelContainer> registeredExtensionHoldAndRespinReelContainer;
static const Registered<FLPHoldAndRespinReelContainer> registeredFLPHoldAndRespinReelContainer;
static const Registered<ReelLockStatusController> registeredReelLockStatusController;
static const Registered<HoldAndRespinReelController> registeredHoldAndRespinReelController;

// Symbols with an amount

void CreditSymbol::Describe(Fields& fields) {
  Symbol::Describe(fields);
  fields(NAMED(respinDataForwarder, creditAmountDataForwarder, creditText, progressiveLabels));
}

// An award of 2 gives -2, and without an award the value goes out as it is. SetSymbolText tells
// the two apart by the sign.
static std::int64_t DisplayValueOf(const IHoldAndRespinSymbolInfo& cell) {
  return cell.ProgressiveAward >= 1 ? -cell.ProgressiveAward : cell.Value;
}

void CreditSymbol::UpdateReelStopIndex(int reelPosition, int symbolIndex) {
  int strip = reelPosition;
  if (respinDataForwarder) {
    // A cell that was held before the last reply has not turned, so its symbol keeps the text it
    // has.
    if (std::ranges::count(respinDataForwarder->PreviousLockedReels(), reelPosition)) return;
    // Amounts are looked up by strip, and a cell's strip need not have the number of its position.
    // Without this forwarder the reel's own number serves.
    strip = respinDataForwarder->GetReelIndexAtPosition(reelPosition);
    // What has been caught is worth what the server says, whatever its strip might have brought.
    const auto* const cell = respinDataForwarder->CellAt(reelPosition);
    // The stop has to match as well, or other symbols that pass through this cell would get the
    // caught amount.
    const bool isCaught = cell && cell->Locked && (cell->Value > 0 || cell->ProgressiveAward >= 1) &&
                          (cell->ReelStop == symbolIndex || cell->FinalReelStop == symbolIndex);
    if (isCaught) return SetSymbolText(DisplayValueOf(*cell));
  }
  if (creditText.empty() || !creditAmountDataForwarder) return;
  // A stop without an entry gets a made-up amount, drawn anew at each call.
  const ISymbolCreditAmountData* const there = creditAmountDataForwarder->ValueAt(strip, symbolIndex);
  SetSymbolText(there ? there->DisplayValue() : creditAmountDataForwarder->DefaultDisplayAmount());
}

void CreditSymbol::SetSymbolText(std::int64_t value) {
  const Ref<SceneObject>* label = nullptr;
  for (const ProgressiveLabel& each : progressiveLabels) {
    // All labels go off in the loop and the match goes on after it, so an object that two levels
    // share ends up on.
    if (each.labelObject) each.labelObject->SetActive(false);
    if (!label && each.progLevel == -value) label = &each.labelObject;
  }
  WriteInto(creditText, ShortCoins(std::abs(value)));
  for (const Ref<Label>& text : creditText) {
    // For -2 the text is written but hidden, and the label of level 2 shows in its place. 0 counts
    // as coins.
    if (text) text->Owner().SetActive(value >= 0);
  }
  if (value < 0 && label && *label) (*label)->SetActive(true);
}

// Writes the amounts on symbols that are in the window when the game opens, and leaves later
// replies alone. Held cells take theirs from the respin data, the symbols of the usual reels from
// the list by reel and stop.
void CreditSymbolInitializer::AllDataForwarded(const std::string& command) {
  if (command != ServerCommands::GetMachineInfo || !reelContainer) return;
  const auto window = reelContainer->DisplayingSymbols();
  if (holdAndRespinDataForwarder) {
    for (const int position : holdAndRespinDataForwarder->LockedReels()) {
      const bool shows = position >= 0 && position < static_cast<int>(window.size()) && !window[position].empty();
      const auto symbol = shows ? window[position].front().As<CreditSymbol>() : nullptr;
      const auto* const cell = holdAndRespinDataForwarder->CellAt(position);
      if (symbol && cell) symbol->SetSymbolText(DisplayValueOf(*cell));
    }
  }
  if (!reelStopsDataForwarder || !creditAmountDataForwarder) return;
  const std::vector<int>& stops = reelStopsDataForwarder->ReelStops();
  for (size_t reel = 0; reel < window.size() && reel < stops.size(); ++reel) {
    for (size_t row = 0; row < window[reel].size(); ++row) {
      const auto symbol = window[reel][row].As<CreditSymbol>();
      if (!symbol || symbol->symbolName != "HR") continue;
      // The stop of a reel belongs to row 0, so with a stop of 40 the symbol in row 2 is looked up
      // at 42. Without an entry its text stays.
      const auto* const there =
          creditAmountDataForwarder->ValueAt(static_cast<int>(reel), stops[reel] + static_cast<int>(row));
      if (there) symbol->SetSymbolText(there->DisplayValue());
    }
  }
}

// The cells

namespace DynamicExtension {

void HoldAndRespinReelContainer::Describe(Fields& fields) {
  HeldReelContainer::Describe(fields);
  fields(NAMED(dataForwarder));
}

void HoldAndRespinReelContainer::OnEnabled() {
  HeldReelContainer::OnEnabled();
  if (dataForwarder) dataForwarder->DataReceivedEvent.AddUnique(this, &HoldAndRespinReelContainer::DataReceived);
}

void HoldAndRespinReelContainer::OnDisabled() {
  HeldReelContainer::OnDisabled();
  if (dataForwarder) dataForwarder->DataReceivedEvent.Remove(this, &HoldAndRespinReelContainer::DataReceived);
}

// {-1, 7, 3} gives 7. Only -1 counts as unknown, so the blank stop of -10 comes through.
static int FirstKnown(std::initializer_list<int> numbers) {
  const auto* const known = std::ranges::find_if(numbers, [](int number) { return number != -1; });
  return known == numbers.end() ? -1 : *known;
}

void HoldAndRespinReelContainer::ShowCells(bool asTheyStopped) {
  constexpr int blank = -10;  // the cell shows nothing
  if (!dataForwarder || !symbolPool) return;
  const SymbolNames& strips = dataForwarder->ActiveReelStrips();
  for (const IHoldAndRespinSymbolInfo& cell : dataForwarder->AllCells()) {
    const int stop = FirstKnown({cell.FinalReelStop, cell.ReelStop});
    // For cells as they stopped, the strip they ended on goes first, otherwise the one for the
    // next spin. The others stand in where that is unknown.
    const int strip = asTheyStopped ? FirstKnown({cell.FinalReelIndex, cell.ReelIndex, cell.NextSpinReelIndex})
                                    : FirstKnown({cell.NextSpinReelIndex, cell.FinalReelIndex, cell.ReelIndex});
    const bool exists = cell.Position >= 0 && cell.Position < ReelCount();
    if (!exists || stop == -1 || strip < 0 || strip >= static_cast<int>(strips.size())) continue;
    Shared::Reel& reel = *reels[cell.Position];
    // -10 is no place on a strip, so a blank cell is set up at 0 and "BN" is spawned afterwards.
    reel.Initialize(stop == blank ? 0 : stop, *symbolPool, strips[strip], allowSlamQueue);
    if (stop == blank) reel.SpawnSymbol(0, "BN");
    // It may be the same symbol as in the last feature.
    const auto caught = cell.Locked ? reel.GetSymbol(0).As<CreditSymbol>() : nullptr;
    if (caught && DisplayValueOf(cell) != 0) caught->SetSymbolText(DisplayValueOf(cell));
  }
  if (reelAudioPlayer) reelAudioPlayer->Init(this, {});
}

// The reply to this spin is still to come, so the current list names the cells to turn. Held ones
// are left alone.
void HoldAndRespinReelContainer::PrepareSpin() {
  for (const int cell : dataForwarder ? dataForwarder->UnlockedReels() : std::vector<int>()) {
    if (cell >= 0 && cell < ReelCount()) reels[cell]->PrepareSpin();
  }
}

// The stops passed in are ignored, and those of the forwarder are taken by cell. The reply has
// moved the lists by now, so the cells that turn are the previous unlocked ones.
void HoldAndRespinReelContainer::SetReelStops(const std::vector<int>&) {
  const std::vector<int> turned = dataForwarder ? dataForwarder->PreviousUnlockedReels() : std::vector<int>();
  if (turned.empty()) return;
  const size_t count = dataForwarder->GetReelStops().size();
  // If three cells have turned and the reply has stops for two, it is refused whole and no cell
  // gets a stop.
  if (count != turned.size()) {
    Platform::Log::Warning("Invalid number of reel stops: " + std::to_string(count));
    return;
  }
  std::vector<int> stops;  // a reply may name the cells in another order than the one before
  for (const int cell : turned) stops.push_back(dataForwarder->GetReelStop(cell));
  GiveStops(turned, stops);
}

}  // namespace DynamicExtension

void FLPHoldAndRespinReelContainer::OnHoldAndRespinDataReceived(bool isMachineInfo) {
  const auto locations = GameLocationManager::Instance();
  const bool diceRoll = locations && locations->Data() && IsPartOf(locations->Data()->CurrentLocation, "Flambrel");
  // Data that comes during the dice roll goes no further, so the container does not react to it.
  if (!diceRoll) HoldAndRespinReelContainer::OnHoldAndRespinDataReceived(isMachineInfo);
}

void ReelLockStatusController::OnCreated() {
  if (!holdAndRespinDataForwarder) return;
  holdAndRespinDataForwarder->DataReceivedEvent.Add(this, &ReelLockStatusController::LockReels);
}

void ReelLockStatusController::LockReels(bool) {
  for (int i = 0; reelContainer && i < reelContainer->ReelCount(); ++i) {
    // Each flag is written, whether true or false, so cells that are no longer held come free
    // again.
    reelContainer->reels[i]->locked = holdAndRespinDataForwarder->IsLocked(i);
  }
}

// Their controller

void HoldAndRespinReelController::OnEnabled() {
  if (dataForwarder) dataForwarder->DataReceivedEvent.AddUnique(this, &HoldAndRespinReelController::DataReceived);
}

void HoldAndRespinReelController::OnDisabled() {
  if (dataForwarder) dataForwarder->DataReceivedEvent.Remove(this, &HoldAndRespinReelController::DataReceived);
}

bool HoldAndRespinReelController::IsSpinning() const {
  const ReelState state = reelContainer->State();
  return !Is(state, ReelState::Stopped) && !Is(state, ReelState::None);
}

// What comes while the cells turn is for them. What comes while they rest leads here.
void HoldAndRespinReelController::DataReceived(bool isMachineInfo) {
  // For the reply that opens the game, OnPowerHitGameLoaded and Initialize set the cells up
  // instead.
  if (isMachineInfo || IsSpinning()) return;
  EnableReelContainer(true);
  reelContainer->Initialize();
}

void HoldAndRespinReelController::PrepareNextSpin() {
  const SymbolNames& strips = dataForwarder->ActiveReelStrips();
  for (const int position : dataForwarder->UnlockedReels()) {
    const auto reel = reelContainer->Reel(position).As<CreditSymbolReel>();
    const int strip = dataForwarder->GetNextSpinReelIndex(position);
    // A next strip of -1 is unknown, and the cell keeps the strip it has.
    if (reel && strip >= 0 && strip < static_cast<int>(strips.size())) {
      reel->SetReelStrip(strips[strip]);
    }
  }
}

void HoldAndRespinReelController::PrepareSpin() {
  // The strips have to be in place before the cells get ready to turn on them.
  PrepareNextSpin();
  reelContainer->PrepareSpin();
}

void HoldAndRespinReelController::Spin() {
  PrepareSpin();
  reelContainer->Spin();
}

bool HoldAndRespinReelController::Slam() {
  if (!IsSpinning()) return false;
  reelContainer->Slam();
  return true;
}

void HoldAndRespinReelController::Initialize(bool firstPlay) {
  if (firstPlay) reelContainer->Initialize();
}

void HoldAndRespinReelController::EnableReelContainer(bool enable) {
  reelContainer->Owner().SetActive(enable);
  for (int i = 0; i < reelContainer->ReelCount(); ++i) {
    // A cell in neither list, or held without a stop, stays hidden, so nothing covers the reels
    // there. Once the lists are emptied at the end, this goes for all cells.
    const bool isOpen = std::ranges::count(dataForwarder->UnlockedReels(), i) > 0;
    const bool holdsSomething =
        dataForwarder->IsLocked(i) && (dataForwarder->GetReelStop(i) != -1 || dataForwarder->GetFinalReelStop(i) != -1);
    reelContainer->reels[i]->Owner().SetActive(enable && (isOpen || holdsSomething));
  }
}

void HoldAndRespinReelController::OnPowerHitGameLoaded(const std::string& featureName, const INetworkData&,
                                                       const INetworkData&) {
  // The name may have a scene in front, as in "Base.HoldAndRespin", so a part of it is enough.
  if (!IsPartOf(featureName, "HoldAndRespin")) return;
  EnableReelContainer(true);
  const auto locations = GameLocationManager::Instance();
  const bool wasHere = locations && locations->Data() && locations->Data()->PreviousLocation == "HoldAndRespin";
  wasHere ? reelContainer->InitializeAfterPowerhit() : reelContainer->Initialize();
}

}  // namespace Games::Shared
