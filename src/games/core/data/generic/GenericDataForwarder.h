#pragma once

#include "ForwarderData.h"
#include "games/core/data/IDataForwarder.h"
#include "games/core/data/IDataReceived.h"

namespace Games::Shared {

// Picks values out of each reply and tells them on together. As an extractor it serves one inside another.
class GenericDataForwarderBase : public Component, public virtual IDataForwarder, public virtual IDataExtractor {
 public:
  // Which missing values are logged.
  enum class DebugMode { None, NullValuesOnly, AllMissedData };

  void Describe(Fields& fields) override;

  void ForwardData(const INetworkData& networkData) override;
  std::any ExtractData(const INetworkData& networkData, const DataPiece* dataPiece) override;

  // The last values, also when something required was missing.
  const ForwarderData& LastData() const { return data; }

  Event<const ForwarderData&> onDataReceived;

  std::vector<Ref<IDataListener<ForwarderData>>> dataListeners;  // told before the event is raised
  bool operateIfInactive = true;
  DebugMode debugMode = DebugMode::None;

 protected:
  virtual std::vector<DataPiece>& DataPieces() = 0;
  // Comes only when nothing required is missing.
  virtual void InvokeDataReceived(const ForwarderData& received);

 private:
  void LogFailedDataPaths();

  ForwarderData data;
};

// The values are listed in the scene.
class GenericDataForwarder : public GenericDataForwarderBase {
 public:
  void Describe(Fields& fields) override;

  std::vector<DataPiece> dataPieces;

 protected:
  std::vector<DataPiece>& DataPieces() override { return dataPieces; }
};

}  // namespace Games::Shared
