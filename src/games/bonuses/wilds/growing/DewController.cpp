/*
 * Keeps the sets of growing wilds on each reel in step with the server's replies, and turns them
 * into real symbols once the reels stand. A reply is stored in nextData; EndLastSpin lets the old
 * sets grow and takes out those that can't, and ShowReply then matches the rest with the new data
 * and has them present it. A counter of open presentations leads to Finish, which waits for the
 * reels, swaps the symbols and raises OnPresentationComplete. Rest and bet changes build the sets
 * anew instead, from dewData or from what the forwarder has kept for the bet.
 */
#include "DewController.h"

#include "DewSteps.h"
#include "base/commands/play/Machines.h"
#include "games/core/steps/DelayAccessor.h"
#include "platform/Log.h"

namespace Games::Shared {

static const Registered<DewController> registeredDewController{"Games.HathRn_5R.DewController"};

void DewController::Describe(Fields& fields) {
  LastingWilds::Describe(fields);
  fields(NAMED(dewDataForwarder, betInfoForwarder, overlayController, dewTemplate, dewParents,
               preSwapBetStopChangedDealy, postSwapBetStopChangedDealy, onPresentationCompleteDelay, dimInvalidDews));
}

void DewController::OnCreated() {
  LastingWilds::OnCreated();
  // Both forwarders may be missing, but reelContainer has to be there.
  if (dewDataForwarder) dewDataForwarder->SpinResultDataReceived.Add(this, &DewController::OnSpinResult);
  if (betInfoForwarder) betInfoForwarder->ForwardBetInfo.Add(this, &DewController::OnBetInfo);
  reelContainer->ReelStopped.Add(this, &DewController::OnReelStopped);
  reelContainer->Slammed.Add(this, &DewController::OnSlammed);
}

void DewController::ForSets(const std::function<void(DewSetController&)>& what, int reel) const {
  // The calls go over a copied list, as they may change the map or the vectors in it. Each
  // reference is tested again just before its call, because an earlier call may have ended that
  // set.
  std::vector<Ref<DewSetController>> sets;  // some may leave meanwhile
  for (const auto& [index, ofReel] : activeDewSetsPerReel) {
    for (const auto& set : ofReel) {
      if (reel < 0 || reel == index) sets.push_back(set.get());
    }
  }
  for (const auto& set : sets) {
    if (set) what(*set);
  }
}

// What there is

void DewController::OnSpinResult(const DewSets& sets) {
  nextData = sets;
  isTold = true;
  TakeReply();
}

// Bonuses and free games say nothing of the drops here, which wait for the player meanwhile. Nor do dice that are
// thrown over resting reels.
void DewController::AllDataForwarded(const std::string& command) {
  LastingWilds::AllDataForwarded(command);
  // Taken back before the command is looked at, so that what one reply has told never counts for
  // the next.
  const bool isNew = std::exchange(isTold, false);
  if (!Integration::IsSpin(command)) return;
  const bool isHere = reelContainer->Owner().ActiveInScene();
  const bool isStill = Is(reelContainer->State(), ReelState::Stopped) || Is(reelContainer->State(), ReelState::None);
  // Set when a spin turns these reels but its reply names no sets. ShowAtRest reads it later and
  // drops the sets that have stopped growing.
  isPassedOver = !isNew && isHere && !isStill;
  // A reply that turns no reels, as that of dice, may name their stops once more. The wilds are symbols on them.
  if (!isNew && isHere && isStill) SetDewObjectStatus();
  if (isNew && canChangeBetStop && dewDataForwarder) {
    dewDataForwarder->Keep(spinResponseBetStop, dewDataForwarder->DewData());
  }
}

// The server names the sets of a reel in the order in which they have come. Those that it no longer names are gone.
void DewController::InitilizeSetsForData(const DewSets& newData) {
  dewData = newData;
  for (auto& [reel, sets] : activeDewSetsPerReel) {
    const auto found = newData.find(reel);
    const size_t left = found == newData.end() ? 0 : found->second.size();
    // Sets are matched by their place in the list. If a reel shows one set and the data names two,
    // the first gets new data and the second is added; if it shows three and the data names one,
    // the last two go. This fits only when EndLastSpin has taken out those that no longer grow, or
    // when nothing is shown yet.
    while (sets.size() > left) {
      sets.back()->DeleteSet();
      sets.pop_back();
    }
  }
  for (const auto& [reel, sets] : newData) {
    // Reels without places in dewParents are skipped, which also keeps the index in AddSet within
    // range.
    if (reel < 0 || reel >= static_cast<int>(dewParents.size())) continue;
    for (size_t i = 0; i < sets.size(); ++i) {
      if (i < activeDewSetsPerReel[reel].size()) {
        activeDewSetsPerReel[reel][i]->SetDewData(sets[i]);
      } else {
        AddSet(reel, sets[i]);
      }
    }
  }
}

void DewController::AddSet(int reel, const IDewSet& set) {
  auto& added = activeDewSetsPerReel[reel].emplace_back(Make<DewSetController>());
  // Listens before Begin, so that nothing the set raises from there on is missed.
  added->PresentationComplete.Add(this, &DewController::OnSetComplete);
  added->StartingPostExpansionFlow.Add(this, &DewController::OnPostExpansion);
  added->Begin(dewParents[static_cast<size_t>(reel)].list, *dewTemplate, set);
}

void DewController::DeleteItems() {
  // Stopped first, or a waiting Finish would still announce a presentation whose sets are gone.
  finishing.Stop();
  setPresentationsRemaining = 0;
  presentationInProgress = false;
  ForSets([](DewSetController& set) { set.DeleteSet(); });
  for (const auto& set : setsToRemove) set->DeleteSet();
  activeDewSetsPerReel.clear();
  setsToRemove.clear();
  dewData.clear();
}

// The spin

void DewController::CoverReels() {
  ForSets([](DewSetController& set) { set.SetOverlaysActive(set.DewData().Grows()); });
}

static ExpandTypes TypeOf(const IDewSet& set, const std::vector<Owned<DewSetController>>& ofReel) {
  bool crosses = false, overlaps = false;
  for (const auto& other : ofReel) {
    const IDewSet& there = other->DewData();
    // A set is told from the others by its address, so the caller has to pass the data held by the
    // set itself and not a copy.
    if (&there == &set || !there.Grows()) continue;
    // One that grows from row 1 to 2 crosses another that grows from 2 to 1, and overlaps with one
    // that grows from 3 to 2. With all three on a reel both hold for the first, which is logged
    // and treated as crossing.
    crosses |= there.EpandingFromRow == set.NextRow && set.EpandingFromRow == there.NextRow;
    overlaps |= there.NextRow == set.NextRow;
  }
  if (crosses && overlaps) {
    Platform::Log::Error("DEW sets should never 'Cross' and 'Overlap' on the same expand.");
  }
  return crosses ? ExpandTypes::Crossing : overlaps ? ExpandTypes::Overlapping : ExpandTypes::Normal;
}

void DewController::EndLastSpin() {
  // Slamming may complete the last sets and so start Finish, which is why the routine is stopped
  // after it and not before.
  SlamInProgressPresentation();
  finishing.Stop();
  for (const auto& set : std::exchange(setsToRemove, {})) set->DeleteSet();
  for (auto& [reel, sets] : activeDewSetsPerReel) {
    std::vector<std::pair<Ref<DewSetController>, ExpandTypes>> growing;
    // All types are found before the first set is told to grow, so that each is judged by the same
    // state of the reel.
    for (const auto& set : sets) growing.emplace_back(set.get(), TypeOf(set->DewData(), sets));
    for (const auto& [set, type] : growing) set->HandleNewSpin(type);
    for (auto& set : sets) {
      // These stay until the next spin deletes them above. Moving them out leaves empty entries,
      // which are erased after the loop, since it still runs over the vector.
      if (!set->DewData().Grows()) setsToRemove.push_back(std::move(set));
    }
    std::erase(sets, nullptr);
  }
}

void DewController::ShowReply() {
  InitilizeSetsForData(nextData);
  setPresentationsRemaining = 0;
  presentationInProgress = false;
  // Counts everything before anything is presented. With two sets, one that completes at once
  // brings the counter from 2 to 1; counting and presenting in one pass would bring it to 0 and
  // finish too early.
  ForSets([this](DewSetController& set) {
    presentationInProgress = true;
    setPresentationsRemaining += set.WillPresent();
  });
  if (!presentationInProgress) return;
  // Sets with nothing to present still have to become symbols, so Finish runs for them as well.
  // Without any set there is no completion event at all.
  if (setPresentationsRemaining == 0) return FinishWhenReelsStand();
  ForSets([](DewSetController& set) { set.PresentData(); });
}

void DewController::OnReelStopped(int reel) {
  ForSets([](DewSetController& set) { set.PresentInitialLand(); }, reel);
}

void DewController::OnSlammed(int reel) {
  ForSets([](DewSetController& set) { set.SlamExpandingOutward(), set.SlamExpandedIn(); }, reel);
}

// Another one that lies there makes way for the one that arrives.
void DewController::OnPostExpansion(DewSetController& set, int rowAdded) {
  for (const auto& [reel, sets] : activeDewSetsPerReel) {
    // The set doesn't know its reel here, so the reel is found by looking for the set itself.
    const auto isIt = [&](const auto& each) { return each.get() == &set; };
    if (std::ranges::none_of(sets, isIt)) continue;
    for (const auto& other : sets) {
      if (!isIt(other)) other->HideOverlay(rowAdded);
    }
  }
}

void DewController::OnSetComplete(DewSetController&) {
  // A completion that comes after the counter was reset to 0 is ignored, so it can't go below 0 or
  // finish twice.
  if (setPresentationsRemaining > 0 && --setPresentationsRemaining == 0) FinishWhenReelsStand();
}

void DewController::FinishWhenReelsStand() {
  finishing.Stop();
  finishing = StartRoutine(Finish());
}

Routine DewController::Finish() {
  while (!Is(reelContainer->State(), ReelState::Stopped)) co_await NextFrame();
  // The symbols are in place and the flag is down before anyone is told, so a listener that asks
  // PresentationInProgress gets false.
  SetDewObjectStatus();
  presentationInProgress = false;
  onPresentationCompleteDelay->PerformDelayAction({});
  OnPresentationComplete();
}

void DewController::SlamInProgressPresentation() {
  ForSets([](DewSetController& set) { set.SlamInProgressPresentation(); });
}

// At rest

// After a refused spin also those are back that have left with it.
void DewController::ShowAtRest() {
  // A copy, since DeleteItems clears dewData. EndLastSpin leaves dewData as it was, so it still
  // names the sets that were taken out.
  DewSets shown = dewData;
  if (std::exchange(isPassedOver, false)) {
    for (auto& [reel, sets] : shown) std::erase_if(sets, [](const IDewSet& set) { return !set.Grows(); });
    if (canChangeBetStop && dewDataForwarder) dewDataForwarder->Keep(spinResponseBetStop, shown);
  }
  DeleteItems();
  InitilizeSetsForData(shown);
  SetupOverlays();
}

void DewController::SetupOverlays() {
  finishing.Stop();
  setPresentationsRemaining = 0;
  presentationInProgress = false;
  SetDewObjectStatus();
  ForSets([](DewSetController& set) { set.StayAsTheyAre(); });
}

// The wilds are symbols on the reels now. Nothing has to cover these any more.
void DewController::SetDewObjectStatus() {
  for (const auto& [reel, sets] : activeDewSetsPerReel) {
    for (const auto& set : sets) {
      for (const IDewSet::Wild& wild : set->DewData().ActiveWilds) {
        const Ref<Symbol> shown = SymbolAt(reel, wild.first);
        // Symbols that already bear the right name are left alone, so this can be called
        // repeatedly.
        if (!shown || shown->symbolName == wild.second) continue;
        const auto accessor = shown->Get<DelayAccessor>();
        const bool moves = shown->symbolName == "SC" || shown->symbolName == "WA" || shown->symbolName == "BN";
        // These three may be in the middle of a movement, so their Reset step, if they have one,
        // is played before they are replaced.
        if (moves && accessor && accessor->DelayMappings().contains("Reset")) {
          accessor->DelayMappings().at("Reset")->PerformDelayAction({});
        }
        SpawnSwappedSymbol(reel, wild, *shown);
      }
      set->SetOverlaysActive(false);
    }
  }
}

void DewController::SpawnSwappedSymbol(int reel, const IDewSet::Wild& wild, Symbol& currentSymbol) {
  const auto& [row, name] = wild;
  const Ref<OverlaySymbol> holder = currentSymbol.Owner().GetBelow<OverlaySymbol>();
  const Ref<Overlay> overlay = holder && overlayController ? holder->OverlayObject() : nullptr;
  // The name is read before the overlay is removed, as it is what the new one on the wild is made
  // from.
  const std::string overlayName = overlay ? overlay->OverlayName() : "";
  if (overlay) overlayController->RemoveOverlayFromSymbol(reel, row, true);
  LeaveOnReel(reel, row, name);
  if (overlay) overlayController->PlaceOverlayOnReel(reel, row, overlayName, true, false);
}

void DewController::FadeOverlays(const SymbolLocation& location) {
  ForSets([&](DewSetController& set) { set.FadeOverlay(location.row); }, location.reel);
}

void DewController::SlamFadeOverlays(const SymbolLocation& location) {
  ForSets([&](DewSetController& set) { set.SlamFadeOverlay(location.row); }, location.reel);
}

void DewController::ShowBet(int betStop) {
  SlamInProgressPresentation();
  finishing.Stop();
  preSwapBetStopChangedDealy->PerformDelayAction({});
  DeleteItems();
  ShowLeft(postSwapBetStopChangedDealy);
}

// The step may light up symbols that are to be dim.
void DewController::ShowLeft(const DelayObject& afterwards) {
  // Null where nothing is kept for this bet: no sets are built then, but the step is still played
  // and DimInvalid still gets the null.
  const DewSets* const left = dewDataForwarder ? dewDataForwarder->StateAt(BetStop()) : nullptr;
  if (left) {
    InitilizeSetsForData(*left);
    SetupOverlays();
  }
  afterwards->PerformDelayAction({});
  if (dimInvalidDews) dimInvalidDews->DimInvalid(left);
}

}  // namespace Games::Shared
