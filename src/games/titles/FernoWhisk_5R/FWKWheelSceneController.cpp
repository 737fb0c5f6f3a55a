/*
 * Runs a wheel bonus from the gem picks to the summary. Once the picks are done, one spin request
 * brings the whole result, which is then played round by round: StartPrespin, SpinWheel, the
 * post-spin delay, StartRollups and OnRollupComplete, which either starts the next round or leads
 * to the dim meters and the summary. The round number is kept in roundsWheelParametersForwarder
 * and nearly every step reads it from there. Wins of rounds not yet played are withheld from the
 * balance. After a power hit, OnPowerHitGameLoaded must rebuild this state before
 * OnPowerHitGameReceivedControl lets the flow go on.
 */
#include "FWKWheelSceneController.h"

#include "base/commands/play/Machines.h"
#include "engine/scenes/Switch.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/data/ShortCoins.h"
#include "games/core/flow/GameController.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::FernoWhisk_5R {

using namespace DataForwarderUtility;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<FWKWheelSceneController> registeredFWKWheelSceneController;

void FWKWheelSceneController::Describe(Fields& fields) {
  SceneControllerBase::Describe(fields);
  fields(NAMED(wheel, preSpinDelay, postSpinDelay, powerHitOnLoadDelay, powerHitOnControlDelay, wheelBonusSummaryDelay,
               dashButtonController, roundsWheelParametersForwarder, bonusInitiationsForwarder, featureName,
               timeBetweenDimReveal, subBonusPickHolder, gemPickDataHolder, subBonusPickPresentation,
               gemPickPresentation, wheelPointerController, subBonusWonConditional, wheelWedgeMeters,
               wheelWedgeDimMeters, subBonusCoins, subBonusDimCoins, dimCreditAudioDelay));
}

void FWKWheelSceneController::OnStarted() {
  SceneControllerBase::OnStarted();
  // This subscription stays for good, unlike those to the pick presentations, which are added for
  // one run and removed when it completes.
  wheel->WheelSpinComplete.Add(this, &FWKWheelSceneController::OnWheelSpinComplete);
  bonusInitiations.Listen(*this, bonusInitiationsForwarder, "Initiations");
}

// Before any parameters have come, a shared default object is handed out, so callers can read
// rounds and wins without a null check.
const FWKWheelBonusParameters& FWKWheelSceneController::WheelData() const {
  static const FWKWheelBonusParameters none;
  const auto& data = roundsWheelParametersForwarder->Parameters();
  return data ? *data : none;
}

// Gives nullptr for a place outside the list, and so also for a negative gem index. A list of 12
// answers to 0 through 11. Callers check the result or pass it on to Switch.
template <class T>
static Ref<T> At(const std::vector<Ref<T>>& all, int place) {
  return place >= 0 && place < static_cast<int>(all.size()) ? all[static_cast<size_t>(place)] : nullptr;
}

Ref<RollupMeterBase> FWKWheelSceneController::MeterOfGem() const {
  return At(wheelWedgeMeters, wheelPointerController->CurrentGemIndex());
}

// Callers pass the whole sum still to be shown, not a difference. With rounds of 100, 50 and 20
// that is 170 when the reply comes, then 70, 20 and 0 as the rollups start.
static void Withhold(std::int64_t coins) {
  Integration::ICasinoManager::Instance()->WithholdCoinsFromPlayerBalance(coins);
}

// The next step may run later than this call, so nothing after a Continue may count on its work
// being done.
void FWKWheelSceneController::Continue(Handler next) { GameLoadUtility::RunAfterGameReceivesControl({this, next}); }

// The scene

void FWKWheelSceneController::ShowScene() {
  SceneControllerBase::ShowScene();
  // -1 stands for no round yet. StartPrespin adds one before each spin, so the first round is 0.
  roundsWheelParametersForwarder->SetCurrentRound(-1);
  roundsWheelParametersForwarder->CurrentWedgeIndex = -1;
  // Flags left from an earlier visit would do harm: with summaryStarted still up, StartSummary
  // would return early and the scene would never finish.
  awaitsReply = rollingUp = summaryStarted = false;
  ResetMeters();
  wheel->ResetWheelThrowValues();
}

void FWKWheelSceneController::HideScene() {
  // Ends a reveal that is still waiting between two meters; it would otherwise go on to start the
  // summary of a hidden scene.
  StopRoutines();
  TakeButton();
  // A rollup completion that arrives after this finds the flag down and does no more than
  // unsubscribe.
  rollingUp = false;
  gemPickPresentation->Cleanup();
  wheelPointerController->Cleanup();
  FWKBonusPickDataHolder::ForgetPowerhitData();
  SceneControllerBase::HideScene();
}

void FWKWheelSceneController::ExitSceneMidTransition() {
  ResetMeters();
  summaryStarted = false;
  SceneControllerBase::ExitSceneMidTransition();
}

void FWKWheelSceneController::ResetMeters() {
  for (const Ref<RollupMeterBase>& meter : wheelWedgeMeters) {
    if (!meter) continue;
    meter->SetValue(0);
    // Being active is also a mark: RevealNext takes a place with an active meter for one that was
    // played and skips it. A meter left on here would keep a dim value from being shown.
    meter->Owner().SetActive(false);
  }
  for (const Ref<Label>& meter : wheelWedgeDimMeters) {
    if (!meter) continue;
    meter->text.clear();
    meter->Owner().SetActive(false);
  }
  for (const auto* coins : {&subBonusCoins, &subBonusDimCoins}) {
    for (const Ref<SceneObject>& coin : *coins) Switch(coin, false);
  }
}

void FWKWheelSceneController::GiveButton(Handler pressed) {
  // The former handler goes first, so one press never sets off two actions.
  TakeButton();
  if (!dashButtonController) return;
  // Kept because TakeButton must remove exactly the handler that was added. Without a dash
  // controller it stays null, and TakeButton then has nothing to undo.
  buttonPressed = pressed;
  dashButtonController->ButtonPressedEvent.Add(this, pressed);
  dashButtonController->TakeControl(true);
  dashButtonController->Enable(true);
}

void FWKWheelSceneController::TakeButton() {
  // The handler is forgotten as it is read, so a second call does nothing. That is why every path
  // may call this without asking whether the button was given, and control is released only if it
  // was taken.
  const Handler pressed = std::exchange(buttonPressed, nullptr);
  if (!dashButtonController || !pressed) return;
  dashButtonController->ButtonPressedEvent.Remove(this, pressed);
  dashButtonController->Enable(false);
  dashButtonController->ReleaseControl();
}

// The gems

void FWKWheelSceneController::OnTransitionInFlowComplete(IDelayElement& step) {
  SceneControllerBase::OnTransitionInFlowComplete(step);
  gemPickPresentation->Initialize();
  // Listening starts before the presentation does, so a completion raised during the start is
  // heard too.
  gemPickPresentation->AllPicksComplete.AddUnique(this, &FWKWheelSceneController::OnGemPicksComplete);
  gemPickPresentation->StartPresentation();
}

void FWKWheelSceneController::OnGemPicksComplete() {
  gemPickPresentation->AllPicksComplete.Remove(this, &FWKWheelSceneController::OnGemPicksComplete);
  RequestBonus();
}

void FWKWheelSceneController::RequestBonus() {
  // Comes from the end of the picks or, after an error, from the button. Taking the button away
  // keeps a second press from sending a second request.
  TakeButton();
  // Set before sending, so that an error raised during the call already counts as the answer to
  // this request.
  awaitsReply = true;
  GameController::Instance()->RequestManager().SendSpin();
}

// The player may ask once more.
void FWKWheelSceneController::ProcessError(const INetworkData& error) {
  // Errors of other commands, or those that come when no request is open, don't bring up the
  // button.
  if (!awaitsReply || !Integration::IsSpin(TextAt(error, "command"))) return;
  awaitsReply = false;
  GiveButton(&FWKWheelSceneController::RequestBonus);
}

// Returns a copy, and a default one when there is no manager or no data, so callers can compare
// locations directly.
static GameLocationData WhereWeAre() {
  const Ref<GameLocationManager> locations = GameLocationManager::Instance();
  return locations && locations->Data() ? *locations->Data() : GameLocationData();
}

void FWKWheelSceneController::AllDataForwarded(const std::string& command) {
  if (Integration::IsSpin(command) && WhereWeAre().CurrentLocation == featureName) {
    awaitsReply = false;
    // The reply already holds every round, so the full sum is held back before the wheel first
    // turns. StartRollups frees it round by round.
    Withhold(WinsFrom(0));
    Continue(WheelData().TotalRounds > 0 ? &FWKWheelSceneController::StartPrespin
                                         : &FWKWheelSceneController::SetupDimMeters);
  }
  SceneControllerBase::AllDataForwarded(command);
}

// One spin of the wheel

void FWKWheelSceneController::StartPrespin() {
  // The round has to move on first: the request, the gem and later the wheel stop are all looked
  // up by Round().
  roundsWheelParametersForwarder->SetCurrentRound(Round() + 1);
  roundsWheelParametersForwarder->CurrentWedgeIndex = 0;
  // Sent with false before the wheel moves. OnPostSpinDelayComplete sends it again with true for
  // the same round once a sub-bonus is over.
  FWKBonusPickDataHolder::SendRazazeWheelPowerHitRequest(Round(), false);
  StopRoutines();
  wheelPointerController->SetGemIndex(WheelData().GemOf(Round()));
  preSpinDelay->PerformDelayAction({this, [this](IDelayElement&) { Continue(&FWKWheelSceneController::SpinWheel); }});
}

void FWKWheelSceneController::SpinWheel() { wheel->SpinWheel(SegmentOffset()); }

// The wedge comes to lie in front of the gem. There are two wedges from one gem to the next.
int FWKWheelSceneController::SegmentOffset() const {
  // With a wheel stop of 10 and the arm at gem 3 the offset is 10 - 6 + 7 = 11. The arm must
  // already be at the gem of this round, which StartPrespin and SnapRollups see to. A round
  // without a wedge uses the general stop index unchanged.
  static constexpr int wedges = 24, toTheFirstGem = 7;
  const WheelBonusWedgeData* const wedge = WheelData().FirstWedge(Round());
  if (!wedge) return WheelData().WheelStopIndex;
  return (wedge->WheelStopIndex - 2 * wheelPointerController->CurrentGemIndex() + toTheFirstGem) % wedges;
}

void FWKWheelSceneController::OnWheelSpinComplete() {
  if (WheelData().HasSubBonus(Round())) {
    if (subBonusPickHolder) subBonusPickHolder->ParseSavedCycleData(false);
    // Marks the round as having a sub-bonus until OnPostSpinDelayComplete lowers the mark. The
    // pick data is parsed before that, so whoever reacts to the condition finds it ready.
    if (subBonusWonConditional) subBonusWonConditional->SetPasses(true);
  }
  Continue(&FWKWheelSceneController::StartPostSpinDelay);
}

void FWKWheelSceneController::StartPostSpinDelay() {
  postSpinDelay->PerformDelayAction({this, [this](IDelayElement&) { OnPostSpinDelayComplete(); }});
}

void FWKWheelSceneController::OnPostSpinDelayComplete() {
  if (subBonusWonConditional && subBonusWonConditional->Passes()) {
    FWKBonusPickDataHolder::SendRazazeWheelPowerHitRequest(Round(), true);
    Switch(At(subBonusCoins, wheelPointerController->CurrentGemIndex()));
    // Lowered here, or the next round would be taken for one with a sub-bonus.
    subBonusWonConditional->SetPasses(false);
  }
  Continue(&FWKWheelSceneController::StartRollups);
}

void FWKWheelSceneController::StartRollups() {
  // In the second of three rounds worth 100, 50 and 20, win is 50 and later is 20. The cabinet is
  // told a total of 170 - 20 = 150 and a spin win of 50.
  const std::int64_t win = WinOf(Round()), later = WinsFrom(Round() + 1);
  const auto cabinet = ICabinetManager::Instance();
  Withhold(later);
  cabinet->SetSpinResult({.TotalWinnings = static_cast<double>(WheelData().TotalBonusWin - later),
                          .SpinWinnings = static_cast<double>(win)});
  const Ref<RollupMeterBase> meter = MeterOfGem();
  if (meter) {
    meter->Owner().SetActive(true);
    // Adds to what the meter shows, because a gem can have several spins and its meter gathers
    // them all.
    meter->ChangeValue(meter->CurrentDisplayValue() + win);
  }
  // Must be up before either way on, since OnRollupComplete ignores calls without it. A round
  // without a win has nothing to roll and completes right here.
  rollingUp = true;
  if (win <= 0) return OnRollupComplete(false);
  cabinet->WinRollupCompleteEvent.AddUnique(this, &FWKWheelSceneController::OnRollupComplete);
  GiveButton(&FWKWheelSceneController::OnRollupSlammed);
  const float duration = cabinet->PlayWinRollupAnimation();
  // The completion event may already have come while the animation was being started. The meter is
  // settled then and must not be set rolling again.
  if (rollingUp && meter) meter->RollupToChangedValue(duration);
}

void FWKWheelSceneController::OnRollupSlammed() {
  // The slam itself doesn't move the flow on; that is left to OnRollupComplete, as for a rollup
  // that runs its full time.
  TakeButton();
  ICabinetManager::Instance()->SlamRollup();
}

void FWKWheelSceneController::OnRollupComplete(bool) {
  ICabinetManager::Instance()->WinRollupCompleteEvent.Remove(this, &FWKWheelSceneController::OnRollupComplete);
  // Lets one completion through for each rollup. A second one would skip a round.
  if (!std::exchange(rollingUp, false)) return;
  TakeButton();
  if (const Ref<RollupMeterBase> meter = MeterOfGem()) meter->InterruptReset(true);
  // With three rounds, rounds 0 and 1 lead to another spin and round 2 to the dim meters.
  const bool goesOn = Round() < WheelData().TotalRounds - 1;
  if (!goesOn) wheel->ResetWheelThrowValues();
  Continue(goesOn ? &FWKWheelSceneController::StartPrespin : &FWKWheelSceneController::SetupDimMeters);
}

// What the other gems would have brought

void FWKWheelSceneController::SetupDimMeters() {
  const auto& gems = WheelData().gemData;
  nextDimPlace = 0;
  // Counts on gems with spins standing ahead of those without. If gems 0 to 2 were played, the dim
  // values start at gem 3. If all were played, this is the size of the list and RevealNext shows
  // nothing.
  nextDimGem =
      static_cast<int>(std::ranges::find_if(gems, [](const auto& gem) { return gem.spins.empty(); }) - gems.begin());
  // Given before the routine starts, because a reveal with nothing to show may reach StartSummary
  // at once, which takes the button back.
  GiveButton(&FWKWheelSceneController::OnMeterRevealSlammed);
  StartRoutine(Reveal());
}

Routine FWKWheelSceneController::Reveal() {
  while (RevealNext()) {
    if (dimCreditAudioDelay) dimCreditAudioDelay->PerformDelayAction({});
    co_await Seconds(timeBetweenDimReveal);
  }
  StartSummary();
}

// False when there is nothing left to be seen.
bool FWKWheelSceneController::RevealNext() {
  const auto& gems = WheelData().gemData;
  // Places and gems advance separately. If meters 1 and 3 are active and gem 2 is the first
  // without spins, place 0 shows gem 2, place 2 gem 3 and place 4 gem 4. An empty entry ends the
  // loop just as the end of the list does, so the dim meters must have no gaps.
  while (const Ref<Label> meter = At(wheelWedgeDimMeters, nextDimPlace)) {
    const int place = nextDimPlace++;
    const Ref<RollupMeterBase> own = At(wheelWedgeMeters, place);
    if (own && own->Owner().Active()) continue;
    if (nextDimGem >= static_cast<int>(gems.size())) return false;
    const FWKGemData& gem = gems[static_cast<size_t>(nextDimGem++)];
    meter->text = ShortCoins(gem.totalValue);
    meter->Owner().SetActive(true);
    if (gem.subBonusTriggered) Switch(At(subBonusDimCoins, place));
    return true;
  }
  return false;
}

void FWKWheelSceneController::OnMeterRevealSlammed() {
  // Stops the timed reveal before finishing its work. Both share nextDimPlace and nextDimGem, so
  // the loop goes on where the routine left off and shows nothing twice.
  StopRoutines();
  while (RevealNext()) {
  }
  StartSummary();
}

void FWKWheelSceneController::StartSummary() {
  TakeButton();
  // The timed reveal and the slam both end here, but the summary may run only once per visit.
  if (std::exchange(summaryStarted, true)) return;
  wheelBonusSummaryDelay->PerformDelayAction({this, &FWKWheelSceneController::OnBonusSummaryCompleted});
}

void FWKWheelSceneController::OnBonusSummaryCompleted(IDelayElement&) {
  gemPickPresentation->Cleanup();
  InvokeAllPlayElementsFinished();
}

// The player comes back

void FWKWheelSceneController::OnPowerHitGameLoaded(const std::string& location, const INetworkData& powerhitData,
                                                   const INetworkData&) {
  if (location != featureName) return;
  gemPickPresentation->Initialize();
  const INetworkData saved = Find(powerhitData, "GameData", DataType::Object);
  if (saved) {
    gemPickPresentation->HandlePowerHitData(saved["GemPickDataHolder"]);
    FWKBonusPickDataHolder::SetPowerHitData(saved);
  }
  const INetworkData spin = Find(saved, "WheelParameters\\CurrentWheelSpin", DataType::Int);
  // A previous location equal to this one means that the wheel was already under way; otherwise
  // the picks come first. OnPowerHitControlFlowComplete draws the same line.
  if (spin && WhereWeAre().PreviousLocation == location) {
    const INetworkData complete = Find(saved, "WheelParameters\\SubBonusComplete", DataType::Bool);
    ResumeWheel(spin.GetIntData(), complete && complete.GetBoolData(), saved["SubBonusPickDataHolder"]);
  } else {
    SnapRollups(true);
  }
  powerHitOnLoadDelay->PerformDelayAction({this, &FWKWheelSceneController::OnPowerHitLoadFlowComplete});
}

void FWKWheelSceneController::ResumeWheel(int round, bool subBonusComplete, const INetworkData& subBonusPicks) {
  roundsWheelParametersForwarder->SetCurrentRound(round);
  roundsWheelParametersForwarder->CurrentWedgeIndex = 0;
  // A sub-bonus that was won but not finished. The condition carries this to the load and control
  // steps, which run later and have no access to the saved data.
  const bool isPending = WheelData().HasSubBonus(round) && !subBonusComplete;
  if (subBonusWonConditional) subBonusWonConditional->SetPasses(isPending);
  if (isPending && subBonusPickPresentation && subBonusPickHolder) {
    subBonusPickPresentation->Initialize();
    subBonusPickHolder->ParseSavedCycleData(false);
    subBonusPickPresentation->HandlePowerHitData(subBonusPicks);
  }
  // With picks still open, the win of this round stays out, since StartRollups will roll it up
  // after them.
  SnapRollups(!isPending);
  // Has to follow SnapRollups, which moves the arm to the gem that SegmentOffset reads.
  wheel->SnapWheel(SegmentOffset());
}

void FWKWheelSceneController::SnapRollups(bool includeCurrentSpin) {
  const int round = Round();
  const std::int64_t all = WheelData().TotalBonusWin;
  std::int64_t later = wheelPointerController->CurrentGemIndex() < 0 ? WinsFrom(0) : 0, won = all - later;
  // Take rounds of 100, 50 and 20, stopped in round 1. With the current spin, 20 is withheld, the
  // total is 150 and the spin win 50. Without it, 70 is withheld, and both total and spin win are
  // 100, the win of round 0.
  if (round >= 0) {
    later = WinsFrom(includeCurrentSpin ? round + 1 : round);
    won = includeCurrentSpin ? WinOf(round) : round >= 1 ? WinOf(round - 1) : all - later;
  }
  // Plays all rounds up to this one again without delay, since a gem may have gathered several
  // wins. The arm moves even for a round that is left out, and so ends at the current gem.
  for (int spin = 0; spin <= round; ++spin) {
    wheelPointerController->SetGemIndex(WheelData().GemOf(spin));
    wheelPointerController->InterruptReset(false);
    const Ref<RollupMeterBase> meter = MeterOfGem();
    if (!meter || (spin == round && !includeCurrentSpin)) continue;
    meter->Owner().SetActive(true);
    meter->SetValue(meter->CurrentDisplayValue() + WinOf(spin));
    if (WheelData().HasSubBonus(spin)) Switch(At(subBonusCoins, wheelPointerController->CurrentGemIndex()));
  }
  Withhold(later);
  const auto cabinet = ICabinetManager::Instance();
  cabinet->SetIncrementScore(true);
  cabinet->SetSpinResult({.TotalWinnings = static_cast<double>(all - later), .SpinWinnings = static_cast<double>(won)});
  cabinet->SlamRollup();
}

void FWKWheelSceneController::OnPowerHitLoadFlowComplete(IDelayElement&) {
  if (subBonusWonConditional && subBonusWonConditional->Passes()) subBonusPickPresentation->LoadOnPowerHit();
  gemPickPresentation->LoadOnPowerHit();
}

void FWKWheelSceneController::OnPowerHitGameReceivedControl(const std::string& location, const INetworkData&,
                                                            const INetworkData&) {
  if (location != featureName) return;
  if (subBonusWonConditional && subBonusWonConditional->Passes()) {
    // Subscribed before the picks run, because their completion is what resumes the flow.
    subBonusPickPresentation->AllPicksComplete.AddUnique(this,
                                                         &FWKWheelSceneController::OnSubBonusPowerHitPicksComplete);
    subBonusPickPresentation->RunOnPowerHit();
  }
  powerHitOnControlDelay->PerformDelayAction({this, &FWKWheelSceneController::OnPowerHitControlFlowComplete});
}

void FWKWheelSceneController::OnPowerHitControlFlowComplete(IDelayElement&) {
  if (WhereWeAre().PreviousLocation != featureName) {
    gemPickPresentation->AllPicksComplete.AddUnique(this, &FWKWheelSceneController::OnGemPicksComplete);
    return gemPickPresentation->RunOnPowerHit();
  }
  // With a sub-bonus open, OnSubBonusPowerHitPicksComplete carries on instead.
  if (subBonusWonConditional && subBonusWonConditional->Passes()) return;
  // The win was already put on the meters by SnapRollups. Raising the flag lets OnRollupComplete
  // pass its guard and choose between the next round and the dim meters.
  rollingUp = true;
  OnRollupComplete(false);
}

void FWKWheelSceneController::OnSubBonusPowerHitPicksComplete() {
  subBonusPickPresentation->AllPicksComplete.Remove(this, &FWKWheelSceneController::OnSubBonusPowerHitPicksComplete);
  subBonusPickPresentation->Cleanup();
  // Joins the normal flow behind the post-spin delay, which shows the coin, reports the sub-bonus
  // as done and rolls up the win that was left out.
  OnPostSpinDelayComplete();
}

}  // namespace Games::FernoWhisk_5R
