#include "PickControllerBase.h"

#include "base/commands/play/Machines.h"
#include "games/bonuses/picks/AwaitsReply.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GoOnWithoutAnswer.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<PickControllerForwarder> registeredPickControllerForwarder;

void PickControllerBase::Describe(Fields& fields) {
  fields(NAMED(featureName, allowServerRequests, introDelay, outroDelay, powerhitLoadFlow, powerhitControlFlow));
}

bool PickControllerBase::EnsureData() {
  const bool asks = !HasRequiredData() && allowServerRequests;
  if (asks && AwaitsReply()) {
    StartRoutine(AskLater());
  } else if (asks) {
    OnServerDataNeeded(*this);
  }
  return HasRequiredData();
}

// The reply that is awaited may bring the data, too.
Routine PickControllerBase::AskLater() {
  co_await Until([this] { return HasRequiredData() || !AwaitsReply(); });
  EnsureData();
}

// The way in is shown while the data is on its way.
void PickControllerBase::Play() {
  EnsureData();
  PlayIntro();
}

void PickControllerBase::PlayIntro() { introDelay->PerformDelayAction({this, &PickControllerBase::IntroShown}); }

void PickControllerBase::PlayOutro() { outroDelay->PerformDelayAction({this, &PickControllerBase::OutroShown}); }

void PickControllerBase::OnActivePowerhitLoad() {
  EnsureData();
  powerhitLoadFlow->PerformDelayAction({});
}

// The server

void PickControllerForwarder::OnStarted() {
  if (!pickController) return;
  pickController->OnPowerhitDataChanged.Add(this, &PickControllerForwarder::SavePowerhitData);
  pickController->OnServerDataNeeded.Add(this, &PickControllerForwarder::RequestData);
}

void PickControllerForwarder::AllDataForwarded(const std::string& command) {
  const INetworkData data = std::exchange(receivedData, {});
  if (command == ServerCommands::GetMachineInfo) {
    machineInfoResponse = data;
  } else if (Integration::IsSpin(command)) {
    machineInfoResponse = {};
    const bool isAnswer = std::exchange(hasAsked, false);
    if (data && pickController) pickController->HandleServerData(data);
    if (!isAnswer || !pickController || pickController->HasRequiredData()) return;
    StartRoutine(GoOnWithoutAnswer(*this, {this, [this] { pickController->OnPresentationComplete(*pickController); }}));
  }
}

std::vector<INetworkData> PickControllerForwarder::GameData() const {
  std::vector<INetworkData> items = {pickController->PowerhitData()};
  if (powerhitRNG) items.push_back(powerhitRNG->PowerhitData());
  return items;
}

void PickControllerForwarder::SavePowerhitData(IPickController&) { PowerHitFlows::Save(GameData()); }

void PickControllerForwarder::RequestData(IPickController&) {
  if (powerhitRNG && !powerhitRNG->Initialized()) powerhitRNG->SetSeed();
  hasAsked = true;
  GameController::Instance()->RequestManager().SendPick(PowerHitFlows::WithNextId(GameData()));
}

void PickControllerForwarder::OnPowerHitGameLoaded(const std::string& powerhitFeature, const INetworkData& powerhitData,
                                                   const INetworkData&) {
  if (!pickController || !pickController->IsActiveOnFeature(powerhitFeature)) return;
  const INetworkData gameData = powerhitData["GameData"];
  if (powerhitRNG) powerhitRNG->SetSeed(gameData);
  const auto controller = pickController;
  controller->Initialize();
  controller->HandleServerData(machineInfoResponse);
  controller->HandlePowerhitData(Find(gameData, controller->FeatureName(), DataType::Object));
  controller->OnActivePowerhitLoad();
}

void PickControllerForwarder::OnPowerHitGameReceivedControl(const std::string& powerhitFeature, const INetworkData&,
                                                            const INetworkData&) {
  if (pickController && pickController->IsActiveOnFeature(powerhitFeature)) pickController->OnActivePowerhitControl();
}

}  // namespace Games::Shared
