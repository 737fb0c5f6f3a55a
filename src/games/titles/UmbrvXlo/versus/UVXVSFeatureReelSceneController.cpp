/*
 * Runs the feature from the pick to the results as a chain of callbacks. VSPickSelected sends the
 * pick and starts its presentation, SpinAfterAnswer waits for the reply and spins the sections,
 * and when all have stopped, CompleteSpin either runs the respin flow, which ends in CompleteSpin
 * again, or presents the results. The field awaited names the request still open, so that AskAgain
 * knows what to repeat. A resumed game first restores the reels and indices, and later enters the
 * same chain at the step the player had reached.
 */
#include "UVXVSFeatureReelSceneController.h"

#include "UVXCoinPotController.h"
#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"
#include "games/core/flow/StaticObjectManager.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::UmbrvXlo {

using namespace DataForwarderUtility;
using Self = UVXVSFeatureReelSceneController;

static const Registered<UVXVSFeatureReelSceneController> registeredUVXVSFeatureReelSceneController;
static const Registered<UVXVSFeatureController> registeredUVXVSFeatureController;

void Self::Describe(Fields& fields) {
  SceneControllerBase::Describe(fields);
  fields(NAMED(pickPresentationDelay, respinFlow, presentResultsFlow, reelSlamDetector, listOfReelControllers,
               pickButtonContainer, featureDataForwarder, zoziduReelController, duvodReelController, trackerPanel,
               coinPotController));
  powerHit.Describe(fields, "powerHitGameLoadedDelay, powerHitGameControlDelay");
}

void Self::OnStarted() {
  SceneControllerBase::OnStarted();
  featureDataForwarder->DataReceived.Add(this, &Self::OnVSFeatureDataReceived);
}

// The pick

void Self::PerformSceneIntro(Ref<IScene> previousScene, const Event<>& transitionFinished) {
  AwaitPick();
  SceneControllerBase::PerformSceneIntro(previousScene, transitionFinished);
}

// AddUnique, since the scene's intro and a resumed game can both come here, and one pick must call
// VSPickSelected once.
void Self::AwaitPick() { pickButtonContainer->OnPickSelected.AddUnique(this, &Self::VSPickSelected); }

void Self::VSPickSelected(IPickButton& button) {
  // Removed at once, so that a second button can't change the choice. The index stays in
  // pickedIndex for AskAgain to send again.
  pickButtonContainer->OnPickSelected.Remove(this, &Self::VSPickSelected);
  pickedIndex = button.PickIndex();
  SendPick();
  pickPresentationDelay->PerformDelayAction({this, &Self::OnPickPresentationFinished});
}

void Self::SendPick() {
  awaited = Request::Pick;
  GameController::Instance()->RequestManager().SendPick(std::to_string(pickedIndex));
}

// The game asks one thing at a time, and the server may be slower than the presentation.
Routine Self::SpinAfterAnswer() {
  while (awaited == Request::Pick) co_await NextFrame();
  SendSpin();
  // This comes before the reels spin: a count left from an earlier feature would upset the check
  // for the last stop, and index -1 makes this spin 0 for those who look up its data.
  numberOfReelContainersStopped = 0;
  SetSpinIndices(-1);
  for (const auto& reels : listOfReelControllers) {
    reels->PrepareSpin();
    reels->reelContainer->AllReelsStopped.AddUnique(this, &Self::ReelController_AllReelsStopped);
  }
  for (const auto& reels : listOfReelControllers) reels->Spin();
  isSpinning = true;
}

// The request says that the first spin is over: whoever closes the app meanwhile goes on behind it. It also keeps the
// tracker and the pot, beside whatever else the game keeps.
void Self::SendSpin() {
  awaited = Request::Spin;
  // The new entry must exist before PowerhitData is read, so that the request already keeps a row
  // without wins, which the panel can fill when the player comes back.
  trackerPanel->AddEntry();
  if (!coinPotController) coinPotController = StaticObjectManager::GetObject<UVXCoinPotController>();
  auto kept = GameController::Instance()->RequestManager().AllPersistentData();
  kept.push_back(trackerPanel->PowerhitData());
  if (coinPotController) kept.push_back(coinPotController->CoinPowerhitData());
  PowerHitFlows::SendSpin({Integration::IntData(RESPINS_COMPLETE_POWERHIT, 0)},
                          PowerHitServerRequestData::PersistentPowerHitData(-1, std::move(kept)));
}

// The spins

void Self::SetSpinIndices(int respinIndex) {
  currentRespinIndex = respinIndex;
  currentSpinIndex = respinIndex + 1;
  CurrentRespinIndexUpdated(currentRespinIndex);
  CurrentSpinIndexUpdated(currentSpinIndex);
}

// From now on the reels can be slammed: they know where to stop.
void Self::OnVSFeatureDataReceived(const IVSFeatureParameters& data) {
  vsFeatureData = data;
  if (!reelSlamDetector || !isSpinning) return;
  reelSlamDetector->Initialize();
  reelSlamDetector->SlamInputReceived.AddUnique(this, &Self::OnReelSlamInput);
  reelSlamDetector->Enable(true);
}

void Self::OnReelSlamInput() {
  ReleaseSlamDetector();
  for (const auto& reels : listOfReelControllers) reels->Slam();
}

void Self::ReleaseSlamDetector() {
  if (!reelSlamDetector) return;
  reelSlamDetector->SlamInputReceived.Remove(this, &Self::OnReelSlamInput);
  reelSlamDetector->Enable(false);
  reelSlamDetector->Cleanup();
}

void Self::ReelController_AllReelsStopped() {
  // With two sections the first call makes the count 1 and returns, the second makes it 2 and goes
  // on. The handlers are then removed, so that the stops of the respins aren't counted here.
  if (++numberOfReelContainersStopped != listOfReelControllers.size()) return;
  ReleaseSlamDetector();
  isSpinning = false;
  for (const auto& reels : listOfReelControllers) {
    reels->reelContainer->AllReelsStopped.Remove(this, &Self::ReelController_AllReelsStopped);
  }
  CompleteSpin();
}

// With NumberOfRespins 2 the index goes from -1 to 0 after the first spin and a respin follows,
// then to 1 and another, then to 2, where the results come: three spins. The index must move
// before Respin, because the respin step reads CurrentSpinIndex to choose its stops.
void Self::CompleteSpin() {
  SetSpinIndices(currentRespinIndex + 1);
  PowerHitFlows::Save({Integration::IntData(RESPINS_COMPLETE_POWERHIT, currentRespinIndex)});
  if (vsFeatureData && currentRespinIndex < vsFeatureData->NumberOfRespins) {
    Respin();
  } else {
    PresentResults();
  }
}

void Self::OnPresentResultsFlowComplete(IDelayElement&) {
  const auto locations = GameLocationManager::Instance();
  const bool leadsToFreeGames = vsFeatureData && vsFeatureData->InitiatedFromFreeGames;
  if (leadsToFreeGames && locations && locations->Data() && locations->Data()->NextLocation != "FreeGames") {
    locations->SetNextLocation("FreeGames", false);
  }
  InvokeAllPlayElementsFinished();
}

void Self::AllDataForwarded(const std::string& command) {
  // Nothing else sets this back to None, and SpinAfterAnswer waits for as long as it is Pick, so
  // the pick's reply has to pass here too.
  if (Integration::IsSpin(command)) awaited = Request::None;
  SceneControllerBase::AllDataForwarded(command);
}

// Nobody but the scene can ask again: the player has made his choice, and the dash stays closed.
void Self::ProcessError(const INetworkData& error) {
  if (!Integration::IsSpin(TextAt(error, "command"))) return;
  for (const auto& reels : listOfReelControllers) reels->CancelSpin();
  isSpinning = false;
  if (awaited == Request::None) return;
  Integration::CabinetInterface::ICabinetManager::Instance()->DisableDash();
  StartRoutine(AskAgain());
}

// An answer may come during the three seconds, so awaited is read only after them. A refused pick
// is just sent again, as its presentation leads to SpinAfterAnswer by itself. A refused spin needs
// the whole routine, since ProcessError has cancelled the reels.
Routine Self::AskAgain() {
  co_await Seconds(3);
  if (awaited == Request::Pick) {
    SendPick();
  } else if (awaited == Request::Spin) {
    StartRoutine(SpinAfterAnswer());
  }
}

// A player who comes back

void Self::OnPowerHitGameLoaded(const std::string&, const INetworkData& powerhitData, const INetworkData&) {
  powerHit.ShowAsItStood();
  if (!vsFeatureData) {
    powerhitResumeState = PowerhitResumeState::PickSelection;
    return AwaitPick();
  }
  const INetworkData saved = Find(powerhitData, std::string("GameData\\") + RESPINS_COMPLETE_POWERHIT, DataType::Int);
  // What was saved may be of an earlier feature of the same free games.
  const bool hasSpun = saved && vsFeatureData->VSGamesRemaining == 0;
  // At -1 the first spin has yet to come: the indices stay untouched and the sections show their
  // cold stops. With two respins, a saved 1 shows the stops of list 1, makes spin 2 the next one
  // and resumes with a respin, while a saved 2 goes to the summary.
  const int respinsCompleted = hasSpun ? saved.GetIntData() : -1;
  pickedIndex = vsFeatureData->SelectionIndex;
  if (hasSpun) SetSpinIndices(respinsCompleted);
  zoziduReelController->SetupReelsOnPowerhit(hasSpun, respinsCompleted);
  duvodReelController->SetupReelsOnPowerhit(hasSpun, respinsCompleted);
  powerhitResumeState = !hasSpun                                            ? PowerhitResumeState::InitialSpin
                        : respinsCompleted < vsFeatureData->NumberOfRespins ? PowerhitResumeState::Respin
                                                                            : PowerhitResumeState::Summary;
}

void Self::OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) {
  powerHit.GoOn({this, &Self::OnPowerHitControlFlowCompleted});
}

void Self::OnPowerHitControlFlowCompleted(IDelayElement& step) {
  switch (powerhitResumeState) {
    case PowerhitResumeState::PickSelection:
      return;
    case PowerhitResumeState::InitialSpin:
      return OnPickPresentationFinished(step);
    case PowerhitResumeState::Respin:
      return Respin();
    case PowerhitResumeState::Summary:
      return PresentResults();
  }
}

}  // namespace Games::UmbrvXlo
