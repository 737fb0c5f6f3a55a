/*
 * Plays several pick presentations one after another within a single scene, and hands everything
 * to PickBonusSceneController when the list is empty. Each presentation that completes starts the
 * next, and the last one ends the scene's play. A returning player gets finished presentations
 * restored, and play goes on at the first with picks left. The data holders of the picks share one
 * helper, in which each keeps its state under its object's name, so that a save by one carries the
 * state of the others too.
 */
#include "PickScreen.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::SorelLinne {

using Integration::ObjectData;

static const Registered<FreeGamesPickBonusSceneController> registeredFreeGamesPickBonusSceneController;
static const Registered<SorelLinnePickPowerhitHelper> registeredSorelLinnePickPowerhitHelper;
static const Registered<MultiPowerhitPickDataHolder> registeredMultiPowerhitPickDataHolder;

// The stall

void FreeGamesPickBonusSceneController::Describe(Fields& fields) {
  PickBonusSceneController::Describe(fields);
  fields(NAMED(MultiplePickPresentations));
}

void FreeGamesPickBonusSceneController::ShowScene() {
  // With several presentations PickBonusSceneController is passed over and its own base is called
  // directly, here and in the methods below, because its handling belongs to the single usual
  // presentation.
  IsAlone() ? PickBonusSceneController::ShowScene() : SceneControllerBase::ShowScene();
}

void FreeGamesPickBonusSceneController::HideScene() {
  if (IsAlone()) return PickBonusSceneController::HideScene();
  // The whole list is cleaned up, including presentations that were not reached.
  for (const auto& presentation : MultiplePickPresentations) presentation->Cleanup();
  SceneControllerBase::HideScene();
}

void FreeGamesPickBonusSceneController::OnTransitionInFlowComplete(IDelayElement& step) {
  if (IsAlone()) return PickBonusSceneController::OnTransitionInFlowComplete(step);
  PlayPickPresentation(0);
  SceneControllerBase::OnTransitionInFlowComplete(step);
}

void FreeGamesPickBonusSceneController::PerformSceneOutro(Ref<IScene> nextScene, const Event<>& transitionFinished) {
  if (IsAlone()) return PickBonusSceneController::PerformSceneOutro(nextScene, transitionFinished);
  // IsAlone has been ruled out above, so the list has a last element.
  MultiplePickPresentations.back()->StopPresentation();
  SceneControllerBase::PerformSceneOutro(nextScene, transitionFinished);
}

bool FreeGamesPickBonusSceneController::PlayPickPresentation(int pickPresentationIndex) {
  // With three presentations the indices 0 to 2 play and 3 gives false. Nothing is changed in that
  // case, so the caller can take false as the sign that all are done.
  if (pickPresentationIndex >= static_cast<int>(MultiplePickPresentations.size())) return false;
  playingPickPresentationIndex = pickPresentationIndex;
  const auto presentation = MultiplePickPresentations[static_cast<size_t>(pickPresentationIndex)];
  presentation->Initialize();
  // The handler must be there before the start, or a presentation that completes at once would go
  // unheard. Adding it uniquely keeps a repeated start from moving on twice.
  presentation->AllPicksComplete.AddUnique(this, &FreeGamesPickBonusSceneController::PickPresentationComplete);
  presentation->StartPresentation();
  return true;
}

void FreeGamesPickBonusSceneController::PickPresentationComplete() {
  // Fetched before PlayPickPresentation moves the index on; afterwards the index would point at
  // the next presentation and the handler would be taken from the wrong one.
  const auto finished = MultiplePickPresentations[static_cast<size_t>(playingPickPresentationIndex)];
  finished->AllPicksComplete.Remove(this, &FreeGamesPickBonusSceneController::PickPresentationComplete);
  if (!PlayPickPresentation(playingPickPresentationIndex + 1)) InvokeAllPlayElementsFinished();
}

// The player comes back

void FreeGamesPickBonusSceneController::OnPowerHitLoadFlowComplete(IDelayElement& step) {
  if (IsAlone()) PickBonusSceneController::OnPowerHitLoadFlowComplete(step);
}

void FreeGamesPickBonusSceneController::OnPowerHitControlFlowComplete(IDelayElement& step) {
  if (IsAlone()) PickBonusSceneController::OnPowerHitControlFlowComplete(step);
}

void FreeGamesPickBonusSceneController::OnPowerHitGameLoaded(const std::string& powerhitFeature,
                                                             const INetworkData& powerhitData,
                                                             const INetworkData& persistentData) {
  if (IsAlone()) {
    return PickBonusSceneController::OnPowerHitGameLoaded(powerhitFeature, powerhitData, persistentData);
  }
  if (!IsHere(powerhitFeature)) return;
  // All presentations get their data before the second loop asks for remaining picks, since that
  // answer depends on what has been restored.
  for (const auto& presentation : MultiplePickPresentations) {
    presentation->Initialize();
    presentation->HandlePowerHitData(powerhitData);
  }
  powerHit.ShowAsItStood();
  for (const auto& each : MultiplePickPresentations) {
    const auto presentation = each.As<PickBonusPresentationBase>();
    if (!presentation) continue;
    // Only the finished ones at the front are shown as done. If the first is finished and the
    // second is not, the first is loaded and the loop ends, leaving the second and those behind it
    // for OnPowerHitGameReceivedControl.
    if (presentation->PicksRemaining()) break;
    presentation->LoadOnPowerHit();
  }
}

void FreeGamesPickBonusSceneController::OnPowerHitGameReceivedControl(const std::string& powerhitFeature,
                                                                      const INetworkData& powerhitData,
                                                                      const INetworkData& persistentData) {
  if (IsAlone()) {
    return PickBonusSceneController::OnPowerHitGameReceivedControl(powerhitFeature, powerhitData, persistentData);
  }
  if (!IsHere(powerhitFeature)) return;
  powerHit.GoOn();
  // Walks the list as the loading did: finished presentations are run through until one has picks
  // left. That one is played from its index, and PickPresentationComplete leads on to those behind
  // it. When none has picks left, the end of play is reported below.
  for (size_t i = 0; i < MultiplePickPresentations.size(); ++i) {
    const auto presentation = MultiplePickPresentations[i].As<PickBonusPresentationBase>();
    if (!presentation) continue;
    if (presentation->PicksRemaining()) {
      PlayPickPresentation(static_cast<int>(i));
      return;
    }
    presentation->RunOnPowerHit();
  }
  InvokeAllPlayElementsFinished();
}

// What the server keeps

void SorelLinnePickPowerhitHelper::AddPowerhitData(const std::string& name, Items networkData) {
  const auto entry = std::find_if(powerhitNetworkData.begin(), powerhitNetworkData.end(),
                                  [&](const auto& each) { return each.first == name; });
  if (entry == powerhitNetworkData.end()) {
    powerhitNetworkData.emplace_back(name, std::move(networkData));
  } else {
    // A known name is overwritten where it stands, so saving again neither duplicates an entry nor
    // changes the order.
    entry->second = std::move(networkData);
  }
}

auto SorelLinnePickPowerhitHelper::GeneratePowerHitData() const -> Items {
  Items all;
  // Each pick becomes one object bearing its name, which is the form ParsePowerhitData looks up
  // again.
  for (const auto& [name, items] : powerhitNetworkData) all.push_back(ObjectData(name, items));
  return all;
}

void SorelLinnePickPowerhitHelper::ResetPowerHitData(const std::string& name) {
  std::erase_if(powerhitNetworkData, [&](const auto& each) { return each.first == name; });
}

void MultiPowerhitPickDataHolder::Describe(Fields& fields) {
  PickDataHolder::Describe(fields);
  fields(NAMED(PickPowerhitHelper));
}

// The other picks of the stall stay.
void MultiPowerhitPickDataHolder::ResetData() {
  PickDataHolder::ResetData();
  if (PickPowerhitHelper) PickPowerhitHelper->ResetPowerHitData(Owner().name);
}

auto MultiPowerhitPickDataHolder::StateOfAll(bool startSummary) const -> Items {
  // The own entry is brought up to date before the whole is built, or the result would hold this
  // pick's previous state. Although the method is const, it changes the shared helper, and so does
  // PickState through it.
  PickPowerhitHelper->AddPowerhitData(Owner().name, GeneratePowerHitData(startSummary));
  return PickPowerhitHelper->GeneratePowerHitData();
}

void MultiPowerhitPickDataHolder::SavePowerHitData(bool startSummary) { PowerHitFlows::Save(StateOfAll(startSummary)); }

INetworkData MultiPowerhitPickDataHolder::PickState() const { return PowerHitFlows::WithNextId(StateOfAll(false)); }

bool MultiPowerhitPickDataHolder::ParsePowerhitData(const INetworkData& gameData) {
  const INetworkData own = DataForwarderUtility::Find(gameData, Owner().name, Integration::DataType::Object);
  // Missing or empty data leaves the helper untouched.
  if (!own || own.ChildData().empty()) return false;
  // The restored items go back into the helper at once. Otherwise the next save by another pick
  // would leave this one out.
  PickPowerhitHelper->AddPowerhitData(Owner().name, own.ChildData());
  // The base sees only this pick's part, not the object that holds them all.
  return PickDataHolder::ParsePowerhitData(own);
}

}  // namespace Games::SorelLinne
