/*
 * Lays marks on the reels as these bounce, following the placements that dataForwarder has read
 * from the server. Those laid are kept in overlaysOnReels, on which the celebration, the dimming
 * and the clearing work. In a spin, Stop comes first, then the reply, which is passed on to spin
 * if it told of marks, then the bounces, each of which may lay a mark. Machine info lays the marks
 * of an earlier spin without sound or animation.
 */
#include "JackpotMarkController.h"

#include "base/commands/play/Machines.h"
#include "games/core/TellEach.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

using Integration::CabinetInterface::ICabinetManager;

void JackpotMarkController::Describe(Fields& fields) {
  fields(NAMED(dataForwarder, availabilityMonitor, allowOverlaysOnGhosts));
}

// The reel container, the data forwarder and the others must be set before this runs: one that is
// null is passed over here.
void JackpotMarkController::Listen() {
  if (reelContainer) {
    spin->Follow(*reelContainer);
    spin->LastSpinEnds.Add(this, &JackpotMarkController::SpinStartedHandler);
    spin->ReplyIsDue.Add(this, &JackpotMarkController::ReplyHandler);
    reelContainer->ReelStarted.Add(this, &JackpotMarkController::ReelStartedHandler);
    reelContainer->ReelBounced.Add(this, &JackpotMarkController::BounceHandler);
  }
  if (dataForwarder) dataForwarder->GrommundDataReceivedEvent.Add(this, &JackpotMarkController::ToldOfMarks);
  if (gameRulesController) gameRulesController->Opened.Add(this, &JackpotMarkController::RulesOpenedHandler);
  if (availabilityMonitor) {
    availabilityMonitor->AvailabilityUpdatedEvent.Add(this, &JackpotMarkController::AvailabilityHandler);
  }
  ICabinetManager::Instance()->WinRollupCompleteEvent.Add(this, &JackpotMarkController::RollupHandler);
}

// From spin to spin

void JackpotMarkController::AllDataForwarded(const std::string& command) {
  // Dice that are thrown over the reels are answered as well, and say nothing of marks.
  const bool isNews = std::exchange(isTold, false) || !dataForwarder;
  // Each command clears isTold, whatever it is, so news from one reply cannot be taken for news in
  // the next. Without a dataForwarder each spin reply counts as news.
  if (Integration::IsSpin(command)) return isNews ? spin->TakeReply() : void();
  if (command != ServerCommands::GetMachineInfo || !dataForwarder || !dataForwarder->ReelPositionInfo()) return;
  const int reels = static_cast<int>(dataForwarder->ReelPositionInfo()->size());
  for (int reel = 0; reel < reels; ++reel) ApplyOverlay(dataForwarder->PlacementOn(reel), reel, false);
  // It keeps Celebrates false until the next spin starts, so that a win which comes back with the
  // machine info is not played again.
  dataFromMachineInfo = true;
}

void JackpotMarkController::ReplyHandler() {
  if (Celebrates()) AddRollupSounds();
}

// It leaves with its symbol.
void JackpotMarkController::ReelStartedHandler(int reelIndex) {
  if (const auto mark = GetOverlayOnReelIndex(ColumnOf(reelIndex))) mark->Show(false);
}

void JackpotMarkController::OnReelSpinStarted() {
  Stop();
  dataFromMachineInfo = false;
}

void JackpotMarkController::Stop() {
  // The list is emptied before the marks are told, so whatever they set off finds none lying
  // there.
  TellEach(std::exchange(overlaysOnReels, {}), "Stop", [](JackpotMark& mark) {
    mark.Stop();
    mark.Show(false);
    mark.ReelNumber = -1;
  });
}

void JackpotMarkController::OnReelBounceStarted(int reelIndex) {
  const int column = ColumnOf(reelIndex);
  if (dataForwarder) ApplyOverlay(dataForwarder->PlacementOn(column), column, true);
}

// One mark

void JackpotMarkController::ApplyOverlay(OverlayPlacement placement, int reelIndex, bool playSmarts) {
  if (placement == OverlayPlacement::NoOverlay) return;
  Ref<JackpotMark> mark = GetMatchingOverlay(reelIndex);
  if (!mark) return;
  // LieOn looks up the reel by ReelNumber, so this comes before the positioning.
  mark->ReelNumber = reelIndex;
  ApplyOverlayPosition(placement, mark);
  // ApplyOverlayPosition gets the mark by reference and may have cleared it.
  if (!mark) return;
  mark->Show(true);
  if (placement == OverlayPlacement::OverlayIneligible || placement == OverlayPlacement::HalfStopIneligible) {
    mark->Dim();
  } else {
    mark->ResetDim();
    if (playSmarts && placement == OverlayPlacement::Overlay) PlayOverlaySmartSound(mark);
  }
  if (playSmarts) PlayOverlaySmartAnimation(mark);
  if (std::ranges::find(overlaysOnReels, mark) == overlaysOnReels.end()) overlaysOnReels.push_back(mark);
}

Ref<JackpotMark> JackpotMarkController::GetMatchingOverlay(int reelIndex) {
  if (dataForwarder->PlacementOn(reelIndex) == OverlayPlacement::NoOverlay) return {};
  const int reels = static_cast<int>(dataForwarder->ReelPositionInfo()->size());
  const int last = lastEligibleIndexOverride < 0 ? reels - 1 : lastEligibleIndexOverride;
  // With five reels and no override, last is 4: a first mark on reels 0 to 3 gets level 0, but one
  // on reel 4 gets the server's level. If the server named none, the text is empty and no mark
  // matches.
  const std::string level = IsFirstReel(reelIndex) && reelIndex < last ? "0" : dataForwarder->Level().value_or("");
  const std::vector<Ref<JackpotMark>> all = AllMarks();
  const auto found = std::ranges::find_if(
      all, [&](const Ref<JackpotMark>& mark) { return mark && std::to_string(mark->Level()) == level; });
  return found == all.end() ? nullptr : *found;
}

// With placements 0, 1, 1 it is true for reel 1 and false for reel 2. It does not ask whether
// reelIndex itself has a mark; GetMatchingOverlay has done so before.
bool JackpotMarkController::IsFirstReel(int reelIndex) const {
  for (int reel = 0; reel < reelIndex; ++reel) {
    if (dataForwarder->PlacementOn(reel) != OverlayPlacement::NoOverlay) return false;
  }
  return true;
}

// On a place without a symbol it lies in the middle.
void JackpotMarkController::LieOn(const Ref<SceneObject>& place, OverlayPlacement placement,
                                  JackpotMark& overlay) const {
  if (!place) return;
  const bool isHalfStop = placement == OverlayPlacement::HalfStop || placement == OverlayPlacement::HalfStopIneligible;
  const auto reel = reelContainer ? reelContainer->Reel(overlay.ReelNumber) : nullptr;
  // The symbol is asked for at RowNumber - 1, so ReelNumber and RowNumber must both be set before.
  const bool isGhost = allowOverlaysOnGhosts && !isHalfStop && reel && !reel->GetSymbol(overlay.RowNumber - 1);
  overlay.LieOn(place, {overlay.symbolOffsetX, isGhost ? 0 : overlay.symbolOffsetY});
}

void JackpotMarkController::PlayOverlaySmartSound(Ref<JackpotMark>& overlay) {
  // A mark of level 0 sounds wherever it lands, any other only when the jackpot is won.
  if (overlay->Level() == 0 || dataForwarder->Win()) overlay->PlaySmartSound();
}

Ref<JackpotMark> JackpotMarkController::GetOverlayOnReelIndex(int reelIndex) const {
  const auto found = std::ranges::find_if(overlaysOnReels, [&](const Ref<JackpotMark>& mark) {
    return mark && mark->ReelNumber == reelIndex && mark->Owner().ActiveInScene();
  });
  return found == overlaysOnReels.end() ? nullptr : *found;
}

// All of them

void JackpotMarkController::Play() {
  if (!Celebrates()) return;
  TellEach(overlaysOnReels, "Play", [](JackpotMark& mark) {
    mark.PlaySparkleAnimation();
    mark.PlayWinSound();
  });
  PlayVoiceOver();
}

void JackpotMarkController::StopLoopAnimations() {
  TellEach(overlaysOnReels, "StopLoopAnimation", [](JackpotMark& mark) { mark.StopLoopAnimation(); });
}

void JackpotMarkController::OnAvailabilityUpdated(bool available) {
  // It changes marks that lie there already; later ones get their look from their placement in
  // ApplyOverlay.
  TellEach(overlaysOnReels, "Dim", [&](JackpotMark& mark) { available ? mark.ResetDim() : mark.Dim(); });
}

}  // namespace Games::Shared
