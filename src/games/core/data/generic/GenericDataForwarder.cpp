/*
 * Runs each reply through a fixed cycle: read the pieces, copy their values into data, log
 * failures, reset the pieces, then tell the listeners and raise the event. The pieces come from
 * DataPieces, so subclasses decide what is read. Data that lacks something required is kept for
 * LastData but not told.
 */
#include "GenericDataForwarder.h"

#include "games/core/TellEach.h"
#include "platform/Log.h"

namespace Games::Shared {

static const Registered<GenericDataForwarder> registeredGenericDataForwarder;

void GenericDataForwarderBase::Describe(Fields& fields) { fields(NAMED(dataListeners, operateIfInactive, debugMode)); }

void GenericDataForwarderBase::ForwardData(const INetworkData& networkData) {
  // Returning here leaves the data of the previous reply.
  if (!networkData || (!operateIfInactive && !Owner().ActiveInScene())) return;
  std::vector<DataPiece>& pieces = DataPieces();
  for (DataPiece& piece : pieces) piece.Read(networkData);
  data = ForwarderData(pieces, debugMode != DebugMode::None, Owner().name);
  LogFailedDataPaths();
  // Has to follow both the copy and the log, because it clears failedPaths and, without
  // maintainOldData, the value.
  for (DataPiece& piece : pieces) piece.Reset();
  if (!data.Valid()) return;
  const ForwarderData told = data;  // a listener may bring the next reply
  InvokeDataReceived(told);
}

void GenericDataForwarderBase::InvokeDataReceived(const ForwarderData& received) {
  TellEach(dataListeners, "UpdateData", [&](auto& listener) { listener.UpdateData(received); });
  onDataReceived(received);
}

// Listeners are told here too if the data is valid; the caller gets the whole ForwarderData either
// way.
std::any GenericDataForwarderBase::ExtractData(const INetworkData& networkData, const DataPiece*) {
  ForwardData(networkData);
  return data;
}

void GenericDataForwarderBase::LogFailedDataPaths() {
  if (debugMode == DebugMode::None) return;
  for (const DataPiece& piece : DataPieces()) {
    // With maintainOldData an old value hides a miss, except in AllMissedData, which looks at
    // hasFreshData as well.
    const bool missed = !piece.value.has_value() || (debugMode == DebugMode::AllMissedData && !piece.hasFreshData);
    if (!missed || piece.failedPaths.empty()) continue;
    std::string text = "The data forwarder \"" + Owner().name + "\" could not find the data '" + piece.name +
                       "'.  Here is where the data path(s) failed:";
    for (const std::string& failed : piece.failedPaths) text += "\n" + failed;
    Platform::Log::Warning(text);
  }
}

void GenericDataForwarder::Describe(Fields& fields) {
  GenericDataForwarderBase::Describe(fields);
  fields(NAMED(dataPieces));
}

}  // namespace Games::Shared
