/*
 * Runs the wheel bonus from its entrance to its summary. A press of the button moves currentSpin
 * on and starts the wheel; the first one asks the server, and later ones find their result in
 * spinData. Once the wheel stands, the award is presented, and then comes either the idle state or
 * the summary that ends the scene. After a reload, the saved index and seed together with the
 * server's results rebuild the same state. Both currentSpin and spinData have to fit each other,
 * as the current wedge is looked up from the two.
 */
#include "MarrelOzzoWheelScene.h"

#include "base/commands/play/Machines.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/WriteInto.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"

namespace Games::MarrOzzo_5R_720W {

using namespace DataForwarderUtility;
using WedgeType = MarrelOzzoWheelWedgeType;

static const Registered<MarrelOzzoWheelScene> registeredMarrelOzzoWheelScene;

static constexpr char CURRENT_SPIN_POWERHIT_ID[] = "CurrentSpinIndex";
// A wedge of the wheel, not a stop: by the formula in GetWedgeIndexFromStop, 1 + 3 * 8 - 1 = 24 is
// the middle wedge of stop 8.
static constexpr int DEFAULT_WHEEL_STOP = 24;
static constexpr int WEDGES_PER_STOP = 3;
static constexpr int MONSTER_STOP = 6;
// Added to the counter when such a wedge is presented and taken off again when a reload works out
// the total, so both places need the same number.
static constexpr int ADDITIONAL_SPINS = 2;

// Counters

void WheelSpinCounter::Initialize(int current, int total) {
  currentSpin = current;
  totalSpins = total;
  WriteInto(currentTexts, std::to_string(current));
  WriteInto(totalTexts, std::to_string(total));
}

// At 0 everything is hidden, at 1 the text for one is shown, and from 2 on the text for several.
// Objects that aren't set are skipped.
void BonusTriggerCounter::Set(int count) {
  const auto show = [](const Ref<SceneObject>& object, bool isShown) {
    if (object) object->SetActive(isShown);
  };
  bonusCount = count;
  show(parentObject, count > 0);
  show(singleInitiationText, count == 1);
  show(multiInitiationText, count > 1);
  WriteInto(counters, std::to_string(count));
}

// The scene

void MarrelOzzoWheelScene::Describe(Fields& fields) {
  SceneControllerBase::Describe(fields);
  // These two are bound by names with a leading underscore, unlike the members, so NAMED is not
  // used for them.
  fields("_dashSpinButton, _winningWedgeDelay", dashSpinButton, winningWedgeDelay);
  fields(NAMED(wheel, wheelSpinButton, wheelForwarder, rng, rollupMeter, bobberBonusTriggeredCondition, wheelAnimations,
               spinCounter, bonusCounter, summaryFlow, idleFlow, stopIdleFlow, powerhitLoadedFlow, powerhitControlFlow,
               powerhitLastSpinLoadedFlow, powerhitLastSpinControlFlow, monsterSummaryValues, minorSummaryValues));
}

void MarrelOzzoWheelScene::OnStarted() {
  wheelForwarder->DataReceived.Add(this, &MarrelOzzoWheelScene::DataArrived);
  wheelSpinButton->ButtonPressEvent.Add(this, &MarrelOzzoWheelScene::OnSpinButtonPressed);
  wheelSpinButton->WheelGrabbedEvent.Add(this, &MarrelOzzoWheelScene::ExitIdle);
  wheel->WheelSpinStarted.Add(this, &MarrelOzzoWheelScene::SpinStarted);
  wheel->WheelSpinComplete.Add(this, &MarrelOzzoWheelScene::SpinComplete);
  if (dashSpinButton) dashSpinButton->SlamInputReceived.Add(this, &MarrelOzzoWheelScene::DashPressed);
  rollupMeter->SetValue(0);
  rollupMeter->Owner().SetActive(false);
  SceneControllerBase::OnStarted();
}

void MarrelOzzoWheelScene::EnterSceneMidTransition() {
  currentSpin = -1;
  wheel->Snap(DEFAULT_WHEEL_STOP);
  // A new seed for each visit. It is saved with every spin, so that a reload can draw the same
  // thirds again.
  rng->Cleanup();
  rng->SetSeed();
  bonusCounter.Clear();
  spinCounter.Initialize(0, wheelForwarder->SpinData() ? wheelForwarder->SpinData()->TotalSpinCount : 0);
  SceneControllerBase::EnterSceneMidTransition();
}

void MarrelOzzoWheelScene::PerformSceneIntro(Ref<IScene> previousScene, const Event<>& transitionFinished) {
  if (bobberBonusTriggeredCondition && bobberBonusTriggeredCondition.Passes()) bonusCounter.Set(1);
  SceneControllerBase::PerformSceneIntro(previousScene, transitionFinished);
}

void MarrelOzzoWheelScene::OnTransitionInFlowComplete(IDelayElement& step) {
  SceneControllerBase::OnTransitionInFlowComplete(step);
  currentSpin = -1;
  EnterIdle();
}

void MarrelOzzoWheelScene::HideScene() {
  // Results left over here would give the next bonus a wedge for its first spin, and the server
  // would never be asked.
  spinData.reset();
  rollupMeter->SetValue(0);
  rollupMeter->Owner().SetActive(false);
  SceneControllerBase::HideScene();
}

// A spin that the server has refused has not been one.
void MarrelOzzoWheelScene::ProcessError(const INetworkData& error) {
  if (!Owner().ActiveInScene() || !Integration::IsSpin(DataForwarderUtility::TextAt(error, "command"))) return;
  // Only a spin without a result is taken back. The press has raised currentSpin and the start of
  // the wheel has raised the counter, so after a refused first spin they go from 0 and 1 back to
  // -1 and 0. PresentAward finds no wedge then and presents nothing.
  if (wheel->Spinning() && !CurrentWedge()) {
    --currentSpin;
    spinCounter.Initialize(currentSpin + 1, spinCounter.totalSpins);
    wheel->SetWheelStop(DEFAULT_WHEEL_STOP);
    wheel->Slam();
  }
  wheel->Snap(DEFAULT_WHEEL_STOP);
  EnterIdle();
}

// Stops the opposite flow before starting its own, as ExitIdle does the other way round, so that
// the two don't run together. Only here is the button switched on.
void MarrelOzzoWheelScene::EnterIdle() {
  stopIdleFlow->InterruptReset(false);
  idleFlow->PerformDelayAction({});
  wheelSpinButton->SwitchOn(true);
}

void MarrelOzzoWheelScene::ExitIdle() {
  idleFlow->InterruptReset(false);
  stopIdleFlow->PerformDelayAction({});
}

// A spin

std::vector<INetworkData> MarrelOzzoWheelScene::PowerhitData() const {
  return {Integration::IntData(CURRENT_SPIN_POWERHIT_ID, currentSpin), rng->PowerhitData()};
}

void MarrelOzzoWheelScene::OnSpinButtonPressed(const SpinButtonPressedEventArgs& spin) {
  // Comes first, since the saved data, the wedge and its third all depend on the new index.
  ++currentSpin;
  ExitIdle();
  wheelSpinButton->SwitchOn(false);
  wheelAnimations.WheelSpinStart->PerformDelayAction({});
  // Only the size of the speed is clamped, as the direction is passed separately: -500 becomes
  // 360, and 20 becomes 60.
  wheel->Spin(std::clamp(std::abs(spin.WheelSpeed), 60.0f, 360.0f), spin.WheelRotation);
  const MarrelOzzoWedgeData* wedge = CurrentWedge();
  // Without a result the wheel keeps turning until DataArrived gives it a stop. With one, the stop
  // is set at once and the progress is merely saved.
  if (!wedge) return PowerHitFlows::SendSpin(PowerhitData());
  SetSpinStop(*wedge);
  PowerHitFlows::Save(PowerhitData());
  ListenToDash(true);
}

void MarrelOzzoWheelScene::DataArrived(const MarrelOzzoWheelData& data) {
  // A reply without rounds only announces the bonus. Keeping it would make spinData look like
  // results.
  if (!data.HasSpins()) return;
  spinData = data;
  const MarrelOzzoWedgeData* wedge = CurrentWedge();
  // The results are stored even if the wheel isn't waiting for them. A stop is set only while it
  // turns without one.
  if (!wheel->Spinning() || !wheel->SpinningForever() || !wedge) return;
  SetSpinStop(*wedge);
  ListenToDash(true);
}

// The three wedges of a stop lie around its middle: stop 2 has 5, 6 and 7. For stop 0 the first
// would be -1, which wraps round to the last wedge of the wheel. The third drawn is handed back in
// rngAddition.
int MarrelOzzoWheelScene::GetWedgeIndexFromStop(int wheelSpin, int stopIndex, int& rngAddition) const {
  rngAddition = rng->GetRandomValue(0, WEDGES_PER_STOP, std::max(0, wheelSpin));
  const int index = rngAddition + WEDGES_PER_STOP * stopIndex - 1;
  return index < 0 ? index + wheel->wedgeCount : index;
}

// Near an edge it stops as near as it may: the player holds his breath.
void MarrelOzzoWheelScene::SetSpinStop(const MarrelOzzoWedgeData& wedge) {
  int third = 0;
  const float middle = wheel->GetAngleFromWedge(GetWedgeIndexFromStop(currentSpin, wedge.StopIndex(), third));
  const auto random = [](float from, float to) { return Random::Shared().Range(from, to); };
  float angle = middle;
  // The outer thirds are shifted by a few degrees, depending on the direction. With a middle of
  // 100, the first third ends at 96 to 96.25 clockwise and at 105 to 105.5 the other way. The
  // middle third isn't shifted.
  if (third == 0) angle = wheel->Clockwise() ? middle - random(3.75f, 4) : middle + random(5, 5.5f);
  if (third == 2) angle = wheel->Clockwise() ? middle - random(5, 5.5f) : middle + random(3.5f, 4);
  // A shift that leaves the range from 0 to 360 is dropped: a middle of 2 less 3.9 would be
  // negative, so 2 is used.
  wheel->SetWheelStop(angle < 0 || angle > 360 ? middle : angle);
}

void MarrelOzzoWheelScene::ListenToDash(bool listen) {
  if (!dashSpinButton) return;
  if (listen) {
    dashSpinButton->Initialize();
    dashSpinButton->Enable(true);
  } else {
    dashSpinButton->Enable(false);
    dashSpinButton->Cleanup();
  }
}

// One input with two uses: while the wheel turns it brings it to its stop, and when it stands it
// cuts the presentation of the award short. Without a result there is no stop to go to, and the
// press is ignored.
void MarrelOzzoWheelScene::DashPressed() {
  if (!wheel->Spinning()) {
    if (winningWedgeDelay) winningWedgeDelay->InterruptReset(true);
    return;
  }
  const MarrelOzzoWedgeData* wedge = CurrentWedge();
  if (!wedge) return;
  int third = 0;
  wheelAnimations.WheelSpinStart->InterruptReset(false);
  // Goes to the wedge itself, without the shift of SetSpinStop, but asks for the third with the
  // same spin index.
  wheel->SetWheelStop(GetWedgeIndexFromStop(currentSpin, wedge->StopIndex(), third));
  wheel->Slam();
}

// What it has won

void MarrelOzzoWheelScene::SpinComplete(Wheel_Gen2&) {
  ListenToDash(false);
  StartRoutine(PresentAward());
}

Routine MarrelOzzoWheelScene::PresentAward() {
  const MarrelOzzoWedgeData* const found = CurrentWedge();
  if (!found) co_return;
  // A copy, because the pointer leads into spinData, which HideScene or a new reply may replace
  // during the wait below.
  const MarrelOzzoWedgeData wedge = *found;
  if (wedge.Type() == WedgeType::BobberInitiation) bonusCounter.Increment();
  if (wedge.Type() == WedgeType::AdditionalSpins) spinCounter.AddSpins(ADDITIONAL_SPINS);
  // The current spin counts as completed, hence the 1: at index 0 the meter goes to the win of one
  // spin.
  rollupMeter->ChangeValue(spinData->GetPartialWin(currentSpin + 1));
  if (wedge.Type() == WedgeType::Progressive) {
    WriteInto(wedge.StopIndex() == MONSTER_STOP ? monsterSummaryValues : minorSummaryValues,
              FormatNumber(wedge.Award(), "N0"));
  }
  // SpinComplete has stopped listening, so a press within this gap doesn't cut the presentation
  // short.
  co_await Seconds(0.2f);
  ListenToDash(true);
  const DelayCallback presented(this, &MarrelOzzoWheelScene::AwardPresented);
  if (winningWedgeDelay) {
    // The stop has to be set before the flow starts, since it chooses by it what to present.
    winningWedgeDelay->SetParameter(wedge.StopIndex());
    winningWedgeDelay->PerformDelayAction(presented);
  } else {
    DelayObject()->PerformDelayAction(presented);
  }
}

void MarrelOzzoWheelScene::AwardPresented(IDelayElement&) {
  ListenToDash(false);
  if (IsLastSpin()) return summaryFlow->PerformDelayAction({this, &MarrelOzzoWheelScene::SummaryShown});
  wheelAnimations.WheelSpinToIdle->PerformDelayAction({this, &MarrelOzzoWheelScene::WheelIsIdle});
}

void MarrelOzzoWheelScene::WheelIsIdle(IDelayElement&) {
  // Further spins, like the end of the scene, wait until the game has control.
  GameLoadUtility::RunAfterGameReceivesControl({this, &MarrelOzzoWheelScene::EnterIdle});
}

void MarrelOzzoWheelScene::SummaryShown(IDelayElement&) {
  GameLoadUtility::RunAfterGameReceivesControl({this, &MarrelOzzoWheelScene::End});
}

// The player comes back

// Once the wheel has been spun, the server no longer says so. But they come next, and no wedge has led to them.
bool MarrelOzzoWheelScene::BobbersCameBefore() const {
  // Needs spinData. All spins are counted, even those still to be shown, because any of them could
  // be the reason for the next location. The result counts as 0 or 1 where it is added.
  const auto locations = GameLocationManager::Instance();
  const bool areNext = locations && locations->Data() && locations->Data()->NextLocation == "BonusChoice";
  return areNext && spinData->GetBobberInitiations(spinData->TotalSpinCount) == 0;
}

void MarrelOzzoWheelScene::OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                                                const INetworkData&) {
  if (featureName != sceneName) return;
  const INetworkData gameData = powerhitData["GameData"];
  // The seed has to be back before the wheel is snapped below, or the third drawn could differ
  // from the one shown before.
  rng->SetSeed(gameData);
  currentSpin = static_cast<int>(LongAt(gameData, CURRENT_SPIN_POWERHIT_ID, -1));
  spinData = wheelForwarder->SpinData();
  if (spinData && !spinData->HasSpins()) spinData.reset();
  // One that was asked for in vain is still to come.
  if (!spinData) currentSpin = -1;
  int third = 0;
  const MarrelOzzoWedgeData* wedge = CurrentWedge();
  wheel->Snap(wedge ? GetWedgeIndexFromStop(currentSpin, wedge->StopIndex(), third) : DEFAULT_WHEEL_STOP);
  if (!spinData) {
    const auto& announced = wheelForwarder->SpinData();
    // Without an announcement, or with a count below 1, the counter still offers one spin.
    spinCounter.Initialize(0, announced ? std::max(1, announced->TotalSpinCount) : 1);
    rollupMeter->Owner().SetActive(false);
    bonusCounter.Set(announced ? announced->GetBobberInitiations(0) : 0);
    return powerhitLoadedFlow->PerformDelayAction({});
  }
  int total = spinData->TotalSpinCount;
  // The total includes all added spins, but the counter may show only those already won. With 7
  // spins, of which indices 1 and 4 add two each, a return at index 1 gives 7 - 2 = 5, so it reads
  // 2 of 5.
  for (int i = currentSpin + 1; i < static_cast<int>(spinData->spins.size()); ++i) {
    if (spinData->spins[i].Type() == WedgeType::AdditionalSpins) total -= ADDITIONAL_SPINS;
  }
  spinCounter.Initialize(currentSpin + 1, total);
  const std::int64_t won = spinData->GetPartialWin(currentSpin + 1);
  rollupMeter->SetValue(won);
  rollupMeter->Owner().SetActive(won > 0);
  // Wedges up to the current spin count, plus one if the floats were won before the wheel.
  bonusCounter.Set(spinData->GetBobberInitiations(currentSpin + 1) + BobbersCameBefore());
  (IsLastSpin() ? powerhitLastSpinLoadedFlow : powerhitLoadedFlow)->PerformDelayAction({});
}

void MarrelOzzoWheelScene::OnPowerHitGameReceivedControl(const std::string& featureName, const INetworkData&,
                                                         const INetworkData&) {
  if (featureName != sceneName) return;
  // After the last spin there is nothing left to turn, so the summary follows and SummaryShown
  // ends the scene.
  if (IsLastSpin()) {
    return powerhitLastSpinControlFlow->PerformDelayAction({this, &MarrelOzzoWheelScene::SummaryShown});
  }
  powerhitControlFlow->PerformDelayAction({});
  EnterIdle();
}

}  // namespace Games::MarrOzzo_5R_720W
