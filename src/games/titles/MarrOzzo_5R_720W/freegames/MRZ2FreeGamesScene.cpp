/*
 * Drives a free game as a chain of four stages: each raises OnStageComplete, and the handler here
 * chooses what follows. The next stage is prepared first, then the camera sweeps to its place, and
 * the end of the sweep performs it. The floats are picked once; after that spin, reveal and win
 * cycle go round until no spins are left, with the reveal left out when no pick was triggered. For
 * a player who comes back, the stage is worked out from stateData and the saved data, first to set
 * up the scene and again when control arrives.
 */
#include "MRZ2FreeGamesScene.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::MarrOzzo_5R_720W {

using namespace DataForwarderUtility;

static const Registered<MRZ2FreeGamesScene> registeredMRZ2FreeGamesScene;

void MRZ2FreeGamesScene::Describe(Fields& fields) {
  SceneControllerBase::Describe(fields);
  fields(NAMED(stateData, cameraSweep, pickSelection, spin, pickReveal, winCycle, powerhitLoadedFlow));
}

void MRZ2FreeGamesScene::OnStarted() {
  for (const auto& stage : Stages()) stage->OnStageComplete.Add(this, &MRZ2FreeGamesScene::OnBonusStageComplete);
  SceneControllerBase::OnStarted();
}

// The way in and out

void MRZ2FreeGamesScene::EnterSceneMidTransition() {
  SceneControllerBase::EnterSceneMidTransition();
  stateData->Cleanup();
  for (const auto& stage : Stages()) stage->Cleanup();
  cameraSweep->SnapToState(MRZ2CameraState::Bobbers);
  pickSelection->PrepareLoad(false);
}

void MRZ2FreeGamesScene::OnTransitionInFlowComplete(IDelayElement& step) {
  SceneControllerBase::OnTransitionInFlowComplete(step);
  pickSelection->Perform(false);
}

void MRZ2FreeGamesScene::OnTransitionOutFlowComplete(IDelayElement& step) {
  stateData->Cleanup();
  SceneControllerBase::OnTransitionOutFlowComplete(step);
}

// From one stage to the next

void MRZ2FreeGamesScene::OnBonusStageComplete(MRZ2BonusStage& stage) {
  const Ref<MRZ2BonusStage> over = &stage;
  if (over == pickReveal) return TransitionStages(winCycle);
  if (over == pickSelection) return TransitionStages(spin);
  if (over == spin) return TransitionStages(stateData->PicksTriggered() ? pickReveal : winCycle);
  stateData->AllSpinsComplete() ? InvokeAllPlayElementsFinished() : TransitionStages(spin);
}

void MRZ2FreeGamesScene::TransitionStages(const Ref<MRZ2BonusStage>& next) {
  // Kept before the sweep starts, as SweepComplete gets no argument and has to find it here.
  nextStage = next;
  next->PrepareLoad(false);
  cameraSweep->SweepToState(next->CameraState(), {this, &MRZ2FreeGamesScene::SweepComplete});
}

// Emptied before Perform runs, as a stage that completes at once sets the next one from inside
// that call.
void MRZ2FreeGamesScene::SweepComplete() { std::exchange(nextStage, {})->Perform(false); }

// The player comes back

static constexpr char freeGames[] = "FreeGames";  // whatever the scene is called

Ref<MRZ2BonusStage> MRZ2FreeGamesScene::DeterminePowerhitState(const INetworkData& gameData) const {
  // With 3 picks due and 2 made, the player goes on picking.
  if (static_cast<int>(stateData->PickIndices.size()) < stateData->PickCount) return pickSelection;
  // A missing mark counts as not yet revealed.
  const INetworkData revealed = Find(gameData, "BobberRevealComplete", DataType::Bool);
  if (stateData->PicksTriggered() && !(revealed && revealed.GetBoolData())) return pickReveal;
  // Null means that nothing is left to play; both callers check for it.
  return stateData->AllSpinsComplete() ? Ref<MRZ2BonusStage>() : spin;
}

void MRZ2FreeGamesScene::OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                                              const INetworkData&) {
  if (featureName != freeGames) return;
  savedGameData = powerhitData["GameData"];
  powerhitLoadedFlow->PerformDelayAction({this, &MRZ2FreeGamesScene::LoadedFlowComplete});
}

void MRZ2FreeGamesScene::LoadedFlowComplete(IDelayElement&) {
  const Ref<MRZ2BonusStage> current = DeterminePowerhitState(savedGameData);
  const INetworkData spinData = Find(savedGameData, "SpinData", DataType::Object);
  // Has to come before PrepareLoad, which on a return leaves alone what is set up here, such as
  // the pick buttons.
  for (const auto& stage : Stages()) stage->HandlePowerhitLoad(spinData, current);
  cameraSweep->SnapToState(current ? current->CameraState() : MRZ2CameraState::Reels);
  if (current) current->PrepareLoad(true);
}

void MRZ2FreeGamesScene::OnPowerHitGameReceivedControl(const std::string& featureName, const INetworkData& powerhitData,
                                                       const INetworkData&) {
  if (featureName != freeGames) return;
  const Ref<MRZ2BonusStage> current = DeterminePowerhitState(powerhitData["GameData"]);
  current ? current->Perform(true) : InvokeAllPlayElementsFinished();
}

}  // namespace Games::MarrOzzo_5R_720W
