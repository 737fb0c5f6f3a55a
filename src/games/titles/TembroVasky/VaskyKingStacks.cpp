/*
 * Puts king stacks into the reel strips, from base game or free games data. The controller keeps
 * data only from the forwarder that fits the current mode, and applies it once all data of a reply
 * has been forwarded. The storage step keeps a copy of the base game data and hands it to the
 * controller when it is performed, so both ways end in PutIntoStrips.
 */
#include "VaskyKingStacks.h"

#include "base/commands/play/Machines.h"

namespace Games::TembroVasky {

static const Registered<VaskyKingStackController> registeredVaskyKingStackController;
static const Registered<VaskyKingStackDataStorage> registeredVaskyKingStackDataStorage;

void VaskyKingStackController::Describe(Fields& fields) {
  KingStackController::Describe(fields);
  fields(NAMED(freeGamesKingStackForwarder, freeGamesStartedCondition));
}

void VaskyKingStackController::OnCreated() {
  KingStackController::OnCreated();
  if (!freeGamesKingStackForwarder) return;
  freeGamesKingStackForwarder->onDataReceived.AddUnique(this,
                                                        &VaskyKingStackController::OnFreeGamesKingStackDataUpdated);
}

void VaskyKingStackController::OnKingStackDataUpdated(const ForwarderData& newData) {
  if (!FreeGamesStarted()) currentData = newData;
}

void VaskyKingStackController::OnFreeGamesKingStackDataUpdated(const ForwarderData& newData) {
  if (FreeGamesStarted()) currentData = newData;
}

void VaskyKingStackController::AllDataForwarded(const std::string& command) {
  if (command == ServerCommands::PresentationComplete) return;
  // Taking the data out means it serves one reply only. A reply that brings none resets the
  // strips.
  PutIntoStrips(std::exchange(currentData, {}));
}

void VaskyKingStackController::EvaluateWithData(const std::optional<ForwarderData>& updatedData) {
  PutIntoStrips(updatedData && updatedData->Valid() ? updatedData : std::nullopt);
}

void VaskyKingStackController::PutIntoStrips(const std::optional<ForwarderData>& data) {
  // The old info is cleared first, because without data EvaluateKingStacks doesn't run to replace
  // it. Listeners are told in both cases.
  kingStackInfo = {};
  for (const auto& reel : reels) {
    if (reel) data ? reel->UpdateKingStacks(*data) : reel->ResetReelStrip();
  }
  if (data) EvaluateKingStacks();
  FireOnKingStacksUpdated();
}

void VaskyKingStackDataStorage::OnCreated() {
  if (!baseGameKingStackForwarder) return;
  baseGameKingStackForwarder->onDataReceived.AddUnique(this, &VaskyKingStackDataStorage::OnKingStackDataUpdated);
}

void VaskyKingStackDataStorage::PreDataForwarded(const std::string& command) {
  // A new reply drops the stored stacks, while PresentationComplete leaves them for Perform.
  if (command != ServerCommands::PresentationComplete) baseGameKingStackData.reset();
}

void VaskyKingStackDataStorage::Perform() {
  if (kingStackController) kingStackController->EvaluateWithData(baseGameKingStackData);
  Finish();
}

}  // namespace Games::TembroVasky
