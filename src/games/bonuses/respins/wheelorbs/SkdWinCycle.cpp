/*
 * Presents the locked cells of the bonus one after another and brings their values into the win
 * meter. NextCell, CellFinished and MeterFinished hand over to one another through step callbacks,
 * until no cell is left and Finish tells those who wait. The presenting reel of the scene is the
 * shared state: it says how far the cycle is, which amount the sender passes on and where a player
 * who comes back goes on. Inside a cell, one step chooses between wheel, jackpot and credit, and
 * another finds the jackpot's own presentation by its level.
 */
#include "SkdWinCycle.h"

#include "games/core/TellEach.h"
#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

static const Registered<SkdWinCycleDelay> registeredSkdWinCycleDelay;
static const Registered<OrbSymbolWinDelay> registeredOrbSymbolWinDelay;
static const Registered<SkdProgressiveWinDelay> registeredSkdProgressiveWinDelay;
static const Registered<SkdPresentingWinSender> registeredSkdPresentingWinSender;

// All cells

void SkdWinCycleDelay::Describe(Fields& fields) {
  fields(NAMED(skdDataForwarder, sceneController, winMeter, slamInputDetector, updateWinMeterFlow, lightningFlashClip,
               reelWinDelay, summaryLightning, winnerLightning));
}

void SkdWinCycleDelay::PerformDelayAction(const DelayCallback& delayFinished) {
  delayComplete.Add(delayFinished);
  NextCell();
}

// The step is stored before it starts. A step that finishes at once calls the next method from
// inside PerformDelayAction, and storing it afterwards would overwrite the step that method has
// begun.
void SkdWinCycleDelay::Run(const DelayObject& step, void (SkdWinCycleDelay::*then)(IDelayElement&)) {
  currentDelay = step;
  step->PerformDelayAction({this, then});
}

void SkdWinCycleDelay::NextCell() {
  currentDelay = {};
  const int cells = static_cast<int>(reelWinDelay.size());
  do {
    // The meter is set before the move, so it holds all that is paid up to the previous cell and
    // the new orb can add to it. With the presenting reel at -1 that is just the blackout win.
    winMeter->SetValue(sceneController->CurrentTotalWin());
    sceneController->SetPresentingReel(sceneController->PresentingReel() + 1);
  } while (sceneController->PresentingReel() < cells && !(Presented() && Presented()->Locked));
  if (sceneController->PresentingReel() >= cells) return Finish();

  // The loop ends below the cell count only on a symbol that exists and is locked, so Presented()
  // can be dereferenced here.
  const bool hasWheel = Presented()->HasWheel;
  const bool isProgressive = skdDataForwarder->IsPresentedAsProgressive(*Presented());
  // Saving with the presenting reel already on this cell means that a return goes on behind it.
  // For a wheel nothing is saved here, so this method leaves the last save in front of the wheel.
  if (!hasWheel) sceneController->SavePowerhitData(false);
  AllowSlam(!hasWheel);
  if (hasWheel || isProgressive) Flash(winnerLightning, lightningFlashClip ? lightningFlashClip->length : 0.5f);
  Run(reelWinDelay[static_cast<size_t>(sceneController->PresentingReel())], &SkdWinCycleDelay::CellFinished);
}

void SkdWinCycleDelay::CellFinished(IDelayElement&) {
  Flash(summaryLightning, 0.8f);
  if (Presented() && Presented()->HasWheel) AllowSlam(true);
  // The presenting reel still stands on this cell, so the total now includes it and the meter
  // moves by just what this cell pays.
  winMeter->ChangeValue(sceneController->CurrentTotalWin());
  updatesMeter = true;
  Run(updateWinMeterFlow, &SkdWinCycleDelay::MeterFinished);
}

void SkdWinCycleDelay::MeterFinished(IDelayElement&) {
  updatesMeter = false;
  EndLightning();
  NextCell();
}

void SkdWinCycleDelay::Finish() {
  // The next location is set and saved before the callbacks run, because they may lead straight on
  // to the summary and out of the bonus.
  sceneController->SetNextLocation();
  sceneController->SavePowerhitData(true);
  AllowSlam(false);
  FlowUtility::ProcessDelayFinishedEvent(*this, delayComplete, true);
}

void SkdWinCycleDelay::InterruptReset(bool) {
  EndLightning();
  if (!currentDelay) return;
  const auto canBeSkipped = [](const SkdSymbolData& symbol) {
    return !symbol.HasWheel && symbol.ProgressiveLevel() < 0;
  };
  // A wheel or jackpot that is still being presented goes on. Once its value is running into the
  // meter, updatesMeter is true and the press cuts that short, whatever the cell holds.
  if (!updatesMeter && Presented() && !canBeSkipped(*Presented())) return;
  updatesMeter = false;
  std::exchange(currentDelay, {})->InterruptReset(false);
  const int last = static_cast<int>(reelWinDelay.size()) - 1;
  int cell = sceneController->PresentingReel();
  // Moves over the coins that follow directly and stops in front of a wheel, a jackpot or a cell
  // without a symbol. With coins in 3, 4 and 5, a wheel in 6 and cell 3 presented, cell becomes 5;
  // NextCell then sets the meter to the total through 5 and presents 6.
  while (cell < last && skdDataForwarder->SymbolAt(cell + 1) && canBeSkipped(*skdDataForwarder->SymbolAt(cell + 1))) {
    ++cell;
  }
  sceneController->SetPresentingReel(cell);
  sceneController->SavePowerhitData(false);
  NextCell();
}

// The lightning

void SkdWinCycleDelay::Flash(const std::vector<Ref<SceneObject>>& lightning, float seconds) {
  const auto cell = static_cast<size_t>(sceneController->PresentingReel());
  if (cell < lightning.size() && lightning[cell]) StartRoutine(FlashRoutine(lightning[cell], seconds));
}

// The Ref is taken by value because the routine outlives the call that starts it, and it is tested
// again after the wait because the object may be gone by then.
Routine SkdWinCycleDelay::FlashRoutine(Ref<SceneObject> lightning, float seconds) {
  lightning->SetActive(true);
  co_await Seconds(seconds);
  if (lightning) lightning->SetActive(false);
}

void SkdWinCycleDelay::EndLightning() {
  // A stopped FlashRoutine never reaches the line that switches its lightning off, so everything
  // is switched off by hand below.
  StopRoutines();
  for (const auto* const all : {&summaryLightning, &winnerLightning}) {
    for (const auto& each : *all) {
      if (each) each->SetActive(false);
    }
  }
}

void SkdWinCycleDelay::AllowSlam(bool allow) {
  if (!slamInput && slamInputDetector) slamInput = slamInputDetector->Get<ISlamInputDetector>();
  if (!slamInput) return;
  if (!allow) {
    slamInput->Cleanup();
    slamInput->SlamInputReceived.Remove(this, &SkdWinCycleDelay::Slam);
    return;
  }
  slamInput->Initialize();
  // This runs again for one cell after another, and AddUnique keeps a single subscription, so one
  // press skips once.
  slamInput->SlamInputReceived.AddUnique(this, &SkdWinCycleDelay::Slam);
  slamInput->Enable(true);
}

// One cell

void OrbSymbolWinDelay::Perform() {
  SkdSymbolData* const symbol = skdDataForwarder->SymbolAt(reel->ReelIndex());
  if (!symbol || !symbol->Locked) return Finish();
  const bool isProgressive = skdDataForwarder->IsPresentedAsProgressive(*symbol);
  // An orb without a wheel counts as presented as soon as it starts; one with a wheel only when
  // its step has finished or been interrupted.
  if (!symbol->HasWheel) symbol->HasPresented = true;
  currentDelay = symbol->HasWheel ? wheelDelay : isProgressive ? progressiveDelay : creditDelay;
  currentDelay->PerformDelayAction({this, &OrbSymbolWinDelay::CellFinished});
}

void OrbSymbolWinDelay::CellFinished(IDelayElement&) {
  currentDelay = {};
  ShowAsPresented();
  Finish();
}

void OrbSymbolWinDelay::Rest() {
  // CellFinished has cleared currentDelay when the cell ended by itself, so only a presentation
  // cut short is interrupted and marked here.
  if (!currentDelay) return;
  std::exchange(currentDelay, {})->InterruptReset(false);
  ShowAsPresented();
}

void OrbSymbolWinDelay::ShowAsPresented() {
  const int cell = reel->ReelIndex();
  if (SkdSymbolData* const symbol = skdDataForwarder->SymbolAt(cell)) symbol->HasPresented = true;
  if (const auto orb = reel->GetSymbol(0).As<SkdSymbol>()) orb->UpdateLockedSymbol(cell, false);
}

// A jackpot

void SkdProgressiveWinDelay::Perform() {
  const SkdSymbolData* const symbol = dataForwarder->SymbolAt(sceneController->PresentingReel());
  // Without a symbol the search is for -1. A level that has no entry ends the step at once, with
  // no sound to fade and no press to listen for.
  const auto found =
      std::ranges::find(progressiveDelays, symbol ? symbol->ProgressiveLevel() : -1, &ProgressiveDelay::level);
  if (found == progressiveDelays.end()) return Finish();
  if (!slamInput && inputDetector) slamInput = inputDetector->Get<ISlamInputDetector>();
  if (slamInput) {
    slamInput->Initialize();
    slamInput->SlamInputReceived.AddUnique(this, &SkdProgressiveWinDelay::End);
    slamInput->Enable(true);
  }
  currentDelay = found->delay;
  fadeAudio = found->fadeAudioDelay;
  currentDelay->PerformDelayAction({this, &SkdProgressiveWinDelay::DelayFinished});
}

// Reached both by the player's press and by the end of the presentation, so the sound fades either
// way. Nothing waits for the fade.
void SkdProgressiveWinDelay::End() {
  fadeAudio->PerformDelayAction({});
  Finish();
}

void SkdProgressiveWinDelay::Rest() {
  std::exchange(currentDelay, {})->InterruptReset(false);
  if (!slamInput) return;
  slamInput->SlamInputReceived.Remove(this, &SkdProgressiveWinDelay::End);
  slamInput->Cleanup();
}

// What it pays

void SkdPresentingWinSender::OnStarted() {
  sceneController->PresentingReelUpdated.Add(this, &SkdPresentingWinSender::UpdateListeners);
}

// Runs on every change of the presenting reel, also for the open cells that NextCell passes over.
// Where there is no symbol, the blackout win is sent instead.
void SkdPresentingWinSender::UpdateListeners(int cell) {
  const SkdSymbolData* const symbol = dataForwarder->SymbolAt(cell);
  const std::int64_t amount = symbol ? symbol->Value : dataForwarder->BlackoutProgressiveWin;
  TellEach(listeners, "UpdateData", [amount](SceneObject& object) {
    if (auto* const listener = object.Get<IDataListener<std::int64_t>>()) listener->UpdateData(amount);
  });
  DataReceived(amount);
}

}  // namespace Games::Shared
