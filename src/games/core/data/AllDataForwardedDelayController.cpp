#include "AllDataForwardedDelayController.h"

namespace Games::Shared {

static const Registered<AllDataForwardedDelayController> registeredAllDataForwardedDelayController;
static const Registered<PreDataForwardedDelayController> registeredPreDataForwardedDelayController;

void AllDataForwardedDelayController::Describe(Fields& fields) {
  fields(NAMED(serverCommands, otherCommands, processDataCondition, checkEnabled));
  fields("onAllDataForwardedMono", onAllDataForwarded);
}

void AllDataForwardedDelayController::AllDataForwarded(const std::string& command) {
  if ((checkEnabled && !Running()) || !processDataCondition.Passes()) return;
  if (!ServerCommandSelectionHelper::Validate(serverCommands, otherCommands, command)) return;
  onAllDataForwarded->PerformDelayAction({});
}

void PreDataForwardedDelayController::Describe(Fields& fields) {
  fields(NAMED(serverCommands, otherCommands, preDataForwardedDelay, checkEnabled));
}

void PreDataForwardedDelayController::PreDataForwarded(const std::string& command) {
  if (checkEnabled && !Running()) return;
  if (!ServerCommandSelectionHelper::Validate(serverCommands, otherCommands, command)) return;
  preDataForwardedDelay->PerformDelayAction({});
}

}  // namespace Games::Shared
