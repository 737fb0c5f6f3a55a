/*
 * Carries out the four stages of a free game, which share their state through data: picks, spins
 * left, and what the floats have brought. PrepareLoad sets a stage up before the camera comes,
 * Perform runs it through flows and routines, and the last callback ends in InvokeComplete. A spin
 * puts into force what was won before, sends its request and holds the reels back while there is
 * something to expect. The reveal then shows the new catch, and the win cycle counts extra games
 * and announces what the next game gets. On a return, HandlePowerhitLoad rebuilds the view before
 * either of the other two is called.
 */
#include "MRZ2Stages.h"

#include "games/core/WriteInto.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"
#include "games/core/media/animation/AnimationExtensions.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::MarrOzzo_5R_720W {

using namespace DataForwarderUtility;
using namespace AnimationExtensions;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<MRZ2PickSelection> registeredMRZ2PickSelection;
static const Registered<MRZ2KingStacksMessage> registeredMRZ2KingStacksMessage;
static const Registered<MRZ2Spin> registeredMRZ2Spin;
static const Registered<MRZ2PickReveal> registeredMRZ2PickReveal;
static const Registered<MRZ2WinCycle> registeredMRZ2WinCycle;

// Whoever comes back sees at once what he has won.
static void ShowWinAtOnce() {
  ICabinetManager::Instance()->PlayWinRollupAnimation();
  ICabinetManager::Instance()->SlamRollup();
}

// The picks

void MRZ2PickSelection::Describe(Fields& fields) {
  MRZ2BonusStage::Describe(fields);
  fields(NAMED(buttons, bobbers, introFlow, outroFlow, idleFlow, stopIdleFlow, pickSelectedAudioFlow, counterObject,
               counterText));
}

void MRZ2PickSelection::OnStarted() { buttons->OnPickSelected.Add(this, &MRZ2PickSelection::PickSelected); }

// Reads the picks from data, so a new pick has to be recorded there first. The counter goes away
// with the last pick.
void MRZ2PickSelection::UpdateCounter() {
  if (counterObject) counterObject->SetActive(PicksLeft() > 0);
  WriteInto(counterText, std::to_string(PicksLeft()));
}

void MRZ2PickSelection::Cleanup() {
  for (const auto& bobber : bobbers) bobber->ResetDisplay(true);
  for (const auto& bobber : bobbers) bobber->StartPickingIdle();
}

void MRZ2PickSelection::PrepareLoad(bool isPowerhit) {
  UpdateCounter();
  // On a return HandlePowerhitLoad has already marked the picked buttons, and a cleanup here would
  // undo it.
  if (!isPowerhit) buttons->CleanupAll();
}

void MRZ2PickSelection::Perform(bool isPowerhit) {
  // Who comes back in the middle of picking gets neither the intro nor a new start of the
  // selection, and goes on with the buttons that are left.
  if (isPowerhit) return EnterIdle();
  data->HandlePickSelectionStarting();
  introFlow->PerformDelayAction({this, &MRZ2PickSelection::IntroComplete});
}

void MRZ2PickSelection::EnterIdle() {
  idleFlow->PerformDelayAction({});
  for (const auto& button : buttons->PickButtons()) button->Enable(!IsPicked(button->PickIndex()));
}

void MRZ2PickSelection::PickSelected(IPickButton& button) {
  const int index = button.PickIndex();
  // Recorded first, as the counter and IsPicked below go by what data holds.
  const bool isLast = data->HandleBobberPicked(index);
  UpdateCounter();
  button.Enable(false);
  if (index < static_cast<int>(bobbers.size())) bobbers[index]->DisplayHighlight(true);
  pickSelectedAudioFlow->PerformDelayAction({});
  idleFlow->InterruptReset(false);
  stopIdleFlow->PerformDelayAction({});
  // While picks are left the idle starts afresh after each one; the last pick leaves it stopped
  // and closes all buttons, whether picked or not.
  if (!isLast) return idleFlow->PerformDelayAction({});
  buttons->EnableAll(false);
  for (int i = 0; i < static_cast<int>(bobbers.size()); ++i) {
    IsPicked(i) ? bobbers[i]->PlaySelected() : bobbers[i]->PlayNotSelected();
  }
  outroFlow->PerformDelayAction({this, &MRZ2PickSelection::OutroComplete});
}

void MRZ2PickSelection::HandlePowerhitLoad(const INetworkData&, const Ref<MRZ2BonusStage>&) {
  UpdateCounter();
  buttons->CleanupAll();
  // With 3 picks due and 3 saved, PicksLeft is 0: all buttons are disabled and the floats take
  // their final look. With 2 saved, just those two are disabled and highlighted.
  const bool isOver = PicksLeft() <= 0;
  for (int i = 0; i < static_cast<int>(bobbers.size()); ++i) {
    const auto button = buttons->Item(i);
    if (button && (isOver || IsPicked(i))) button->Enable(false);
    if (button && IsPicked(i)) button->SetPicked(true);
    if (!isOver) {
      if (IsPicked(i)) bobbers[i]->DisplayHighlight(true);
      continue;
    }
    // The picking is over, so each float is snapped to its result instead of playing PlaySelected
    // or PlayNotSelected again.
    bobbers[i]->StopIdle();
    bobbers[i]->StartPickingIdle();
    if (IsPicked(i)) {
      bobbers[i]->SnapSelected(false);
      bobbers[i]->StartRevealingIdle();
    } else {
      bobbers[i]->SnapNotSelected();
    }
  }
}

// Stacks

void MRZ2KingStacksMessage::Play(const Ref<Clip>& clip) {
  if (EnsureClip(canvasAnimator, clip)) canvasAnimator->Play(clip->name);
}

void MRZ2KingStacksMessage::Show(const std::string& symbol) {
  for (const MRZ2SymbolObject& each : symbols) each.CheckEnable(symbol);
  Owner().SetActive(true);
}

void MRZ2KingStacksMessage::StopLoop() {
  // Holds the loop at its first frame, so the message stays readable while the floats take over.
  if (Owner().ActiveInScene()) SampleAnimationWithoutPlaying(canvasAnimator, loopAnimation, 0);
}

void MRZ2KingStacksMessage::Hide(bool playReset) {
  if (playReset) SampleAnimationWithoutPlaying(canvasAnimator, resetAnimation);
  Owner().SetActive(false);
}

// With reels

void MRZ2ReelState::Describe(Fields& fields) {
  MRZ2BonusStage::Describe(fields);
  fields(NAMED(gamesPlayedText, gamesRemainingText, wildFish, mult3xLoop, mult5xLoop, nextGameMessage,
               currentGameMessage));
}

void MRZ2ReelState::ShowCounters(int played, int remaining) {
  if (gamesPlayedText) gamesPlayedText->text = std::to_string(played);
  if (gamesRemainingText) gamesRemainingText->text = std::to_string(remaining);
}

// Starts a loop for 3 and 5 alone; for other values nothing starts, and the false tells the caller
// to do something else.
bool MRZ2ReelState::ShowMultiplier(int multiplier) {
  if (multiplier == 5) mult5xLoop->PerformDelayAction({});
  if (multiplier == 3) mult3xLoop->PerformDelayAction({});
  return multiplier == 5 || multiplier == 3;
}

void MRZ2ReelState::ShowNextKingStack() {
  const std::string stack = KingStackOf(data->Current());
  // Without a new stack the current message is left as it is; with one, the next message takes its
  // place.
  if (stack.empty()) return nextGameMessage->Hide(false);
  nextGameMessage->Show(stack);
  nextGameMessage->PlayIntro();
  currentGameMessage->Hide(false);
}

// The spin

void MRZ2Spin::Describe(Fields& fields) {
  MRZ2ReelState::Describe(fields);
  fields(NAMED(reels, rng, slamButton, multResetDelay, pickInitiationFlow, reelGlowAnimation, yellowGlowClip,
               pinkGlowClip, greenGlowClip, orangeGlowClip, resetGlowClip, reelExtendTime, drumRoll, drumRollTerm,
               wildPikeOutro));
}

void MRZ2Spin::OnStarted() {
  const auto container = reels->ReelContainer();
  container->AllReelsStopped.Add(this, &MRZ2Spin::SpinComplete);
  container->ReelStopped.Add(this, &MRZ2Spin::ReelStopped);
  wildFish->OnAllFishToReelsComplete.Add(this, &MRZ2Spin::FishComplete);
}

void MRZ2Spin::Cleanup() {
  multResetDelay->PerformDelayAction({});
  nextGameMessage->Hide(true);
  currentGameMessage->Hide(true);
}

void MRZ2Spin::PrepareLoad(bool isPowerhit) {
  ShowCounters(GamesPlayed(), data->SpinsRemaining);
  // The win cycle may have queued these pike without aiming them. They are cleaned up and queued
  // again, this time with a flight to their overlays.
  if (data->PicksTriggered()) {
    wildFish->Cleanup();
    wildFish->SetupForSpin(*data, true);
  }
  if (isPowerhit) ShowWinAtOnce();
}

// The greatest thing that the player may expect.
Ref<Clip> MRZ2Spin::Glow() const {
  for (const auto& bobber : data->Current()) {
    if (bobber.Multiplier == 5) return pinkGlowClip;
    if (bobber.Multiplier == 3) return yellowGlowClip;
    if (!bobber.KingStack.empty()) return orangeGlowClip;
    if (bobber.HasWilds()) return greenGlowClip;
  }
  // Null means nothing to wait for: Perform then lets the reels stop without any anticipation.
  return {};
}

void MRZ2Spin::Perform(bool) {
  // The answer is not here yet, so the new game is counted by hand. After game 4 with 6 left, the
  // labels go to 5 and 5.
  ShowCounters(GamesPlayed() + 1, data->SpinsRemaining - 1);
  const Ref<Clip> glow = Glow();
  if (EnsureClip(reelGlowAnimation, glow)) reelGlowAnimation->Play(glow->name);
  // Two flags hold the reels back, this one for the drum roll and wildFishComplete for the pike.
  // Each starts out true when there is nothing of its kind to wait for.
  anticipationComplete = !glow;
  isSpinning = true;
  reels->PrepareSpin();
  reels->Spin();
  wildFishComplete = !wildFish->Perform();
  if (glow) {
    StartRoutine(Anticipate());
    // The reels can't stop by themselves from here on, even if the answer comes early;
    // ReleaseReels or Slam has to let them go.
    reels->SpinForever(true);
  }
  if (!ShowMultiplier(MultiplierOf(data->Current()))) multResetDelay->PerformDelayAction({});
  // What was announced for the next game is now in force, so the stack moves from one message to
  // the other.
  nextGameMessage->Hide(false);
  if (const std::string stack = KingStackOf(data->Current()); !stack.empty()) {
    currentGameMessage->Show(stack);
    currentGameMessage->PlayLoop();
  } else {
    currentGameMessage->Hide(true);
  }
  rng->Cleanup();
  rng->SetSeed();
  // Set before the request goes out, so that an answer finds it set.
  waitingForSpinResponse = true;
  PowerHitFlows::SendSpin({rng->PowerhitData(), MRZ2BonusData::BonusStartedPowerhit(), data->PowerhitData()});
}

Routine MRZ2Spin::Anticipate() {
  if (drumRoll) drumRoll->Play();
  co_await Seconds(reelExtendTime);
  anticipationComplete = true;
  ReleaseReels();
}

// Called at the end of the drum roll and of the pike, and the later one lets the reels go. With
// the roll over after 3 seconds and the pike after 4, the first call does nothing and the second
// releases them.
void MRZ2Spin::ReleaseReels() {
  if (anticipationComplete && wildFishComplete) reels->SpinForever(false);
}

void MRZ2Spin::FishComplete() {
  if (wildPikeOutro) wildPikeOutro->Play();
  wildFishComplete = true;
  ReleaseReels();
}

void MRZ2Spin::AllDataForwarded(const std::string&) {
  // Data may be forwarded for other commands too; only the first time after a spin request opens
  // the slam button.
  if (std::exchange(waitingForSpinResponse, false)) EnableSlam(true);
}

void MRZ2Spin::EnableSlam(bool enable) {
  if (!slamButton) return;
  // Removed even before adding, so that enabling twice doesn't make one press count twice.
  slamButton->SlamInputReceived.Remove(this, &MRZ2Spin::Slam);
  if (enable) {
    slamButton->Initialize();
    slamButton->SlamInputReceived.Add(this, &MRZ2Spin::Slam);
    slamButton->Enable(true);
  } else {
    slamButton->Enable(false);
    slamButton->Cleanup();
  }
}

void MRZ2Spin::Slam() {
  // Ends Anticipate, which would otherwise run on and release the reels again later.
  StopRoutines();
  EnableSlam(false);
  if (wildFish->IsPerforming) wildFish->Slam();
  // A slam of the pike raises no completion event, so both flags are set by hand.
  anticipationComplete = wildFishComplete = true;
  reels->SpinForever(false);
  reels->Slam();
}

void MRZ2Spin::ReelStopped(int reel) {
  // Ignores reels that stop outside a spin of this stage.
  if (!isSpinning) return;
  // Slamming a pike switches its overlay on, and the swap then hides it and puts the real symbol
  // there. The other way round the overlay would stay over the stopped reel.
  wildFish->SlamFishOnReel(reel);
  wildFish->SwapReelSymbols(*data, reel);
}

void MRZ2Spin::SpinComplete() {
  // A second report of the same stop would otherwise complete the stage twice.
  if (!std::exchange(isSpinning, false)) return;
  EnableSlam(false);
  wildFish->SwapReelSymbols(*data);
  // The closing sound belongs to a roll that is cut off; one that has run out gets none.
  if (drumRoll && drumRoll->isPlaying) {
    drumRoll->Stop(true);
    if (drumRollTerm) drumRollTerm->Play();
  }
  SampleAnimationWithoutPlaying(reelGlowAnimation, resetGlowClip);
  if (!data->PicksTriggered()) return InvokeComplete();
  currentGameMessage->StopLoop();
  pickInitiationFlow->PerformDelayAction({this, &MRZ2Spin::InitiationShown});
}

void MRZ2Spin::HandlePowerhitLoad(const INetworkData& powerhitData, const Ref<MRZ2BonusStage>& currentStage) {
  const bool isBeforeReveal = currentStage.As<MRZ2PickReveal>() != nullptr;
  // SpinsRemaining already holds the games won by this spin. Before the reveal they must not be
  // given away: with 8 remaining and 3 of them new, the label says 5.
  ShowCounters(GamesPlayed(), data->SpinsRemaining - (isBeforeReveal ? data->AdditionalSpins() : 0));
  // Multiplier and stack come from the saved spin, as they belong to the game already played and
  // not to what its floats have just brought.
  ShowMultiplier(static_cast<int>(LongAt(powerhitData, "MultReelModifierData")));
  const std::string stack = TextAt(powerhitData, "KSReelModifierData");
  if (stack.empty()) return;
  currentGameMessage->Show(stack);
  currentGameMessage->PlayLoop();
}

// What has bitten

void MRZ2PickReveal::Describe(Fields& fields) {
  MRZ2BonusStage::Describe(fields);
  fields(NAMED(bobberReveal, winsForwarder));
}

void MRZ2PickReveal::OnStarted() {
  winsForwarder->ForwardWins.Add(this, &MRZ2PickReveal::WinsReceived);
  bobberReveal->OnBobberRevealsComplete.Add(this, &MRZ2PickReveal::RevealsComplete);
}

void MRZ2PickReveal::WinsReceived(const WinList& wins) {
  // Each forwarding replaces the sum of the one before.
  currentWin = 0;
  for (const auto& win : wins) currentWin += win->AwardValue;
}

// The meter first stands where it was before this game, and knows what it will count.
void MRZ2PickReveal::PrepareLoad(bool isPowerhit) {
  bobberReveal->Cleanup(false);
  if (!isPowerhit) return;
  // With a total of 1000, 200 from the reels and 300 from the floats, now is 500. The meter is
  // first brought to the 500 from before, and then gets a result of 1000 with 500 to count.
  std::int64_t now = currentWin;
  for (const auto& bobber : data->Current()) now += bobber.TotalCredits;
  const auto cabinet = ICabinetManager::Instance();
  const auto before = static_cast<double>(data->TotalWin - now);
  cabinet->SetSpinResult({.TotalWinnings = before, .SpinWinnings = before, .FreePlay = true});
  ShowWinAtOnce();
  cabinet->SetSpinResult({.TotalWinnings = static_cast<double>(data->TotalWin),
                          .SpinWinnings = static_cast<double>(now),
                          .FreePlay = true});
}

void MRZ2PickReveal::Perform(bool) {
  // Games just won are not known to the player yet, so the spin counts as the last when nothing
  // but them remains: 3 remaining with 3 new is last, 3 with none new is not.
  const bool isLastSpin = data->SpinsRemaining == data->AdditionalSpins();
  bobberReveal->BeginBobberReveals(data->CurrentSpin->BobberValues, isLastSpin, data->PickCount);
}

// The wins

void MRZ2WinCycle::Describe(Fields& fields) {
  MRZ2ReelState::Describe(fields);
  fields(
      NAMED(winCycleDelay, totalWinText, multiplierFlow3X, multiplierFlow5X, freeGamesIncrementSound, incrementTime));
}

void MRZ2WinCycle::ShowTotal() { WriteInto(totalWinText, FormatNumber(data->TotalWin, "N0")); }

void MRZ2WinCycle::PrepareLoad(bool isPowerhit) {
  if (isPowerhit) return ShowCounters(GamesPlayed(), data->SpinsRemaining - data->AdditionalSpins());
  if (!data->PicksTriggered()) return;
  // The pike for the next game show themselves now but aren't aimed; that happens when the spin is
  // prepared.
  wildFish->SetupForSpin(*data, false);
  // Saved before the wins are counted, together with the mark that the reveal is complete, so that
  // it needn't be shown again on a return.
  PowerHitFlows::Save(
      {MRZ2BonusData::BonusStartedPowerhit(), data->PowerhitData(), MRZ2BonusData::PickRevealCompletePowerhit()});
  // What was in force in this game is still seen, unless something new takes its place.
  if (MultiplierOf(data->Current()) == 1 && ShowMultiplier(MultiplierOf(data->Last()))) return;
  // The old stack goes on looping just when the new catch brings none.
  if (KingStackOf(data->Current()).empty() && !KingStackOf(data->Last()).empty()) currentGameMessage->PlayLoop();
}

void MRZ2WinCycle::Perform(bool) {
  const int multiplier = MultiplierOf(data->Current());
  // For 1x the flow is empty, and the count of games relies on it still calling back.
  const DelayObject flow = multiplier == 5 ? multiplierFlow5X : multiplier == 3 ? multiplierFlow3X : DelayObject();
  flow->PerformDelayAction({this, &MRZ2WinCycle::MultiplierShown});
  ShowNextKingStack();
}

Routine MRZ2WinCycle::CountGames() {
  // The new games are already in SpinsRemaining. With 8 remaining and 3 new, before is 5 and the
  // label goes 6, 7, 8, each step taking a third of incrementTime. With none new the loop is
  // skipped, and with it the division by zero.
  const int games = data->AdditionalSpins(), before = data->SpinsRemaining - games;
  for (int i = 1; i <= games; ++i) {
    co_await Seconds(incrementTime / static_cast<float>(games));
    if (gamesRemainingText) gamesRemainingText->text = std::to_string(before + i);
    if (!freeGamesIncrementSound) continue;
    // Stopped first, so that a sound longer than one step starts again from its beginning.
    freeGamesIncrementSound->Stop(true);
    freeGamesIncrementSound->Play();
  }
  winCycleDelay->PerformDelayAction({this, &MRZ2WinCycle::WinsShown});
}

void MRZ2WinCycle::WinsShown(IDelayElement&) {
  if (data->AllSpinsComplete()) ShowTotal();
  InvokeComplete();
}

void MRZ2WinCycle::HandlePowerhitLoad(const INetworkData&, const Ref<MRZ2BonusStage>&) {
  // While games are left the spin or reveal shows the win itself; this is for a player who comes
  // back after the last one.
  if (!data->AllSpinsComplete()) return;
  ShowTotal();
  ShowWinAtOnce();
}

}  // namespace Games::MarrOzzo_5R_720W
