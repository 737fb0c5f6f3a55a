#pragma once

#include "games/core/data/IDataForwarder.h"

namespace Games::Shared {

// How a pick bonus stands after a reply that lists the picks made so far.
struct IPickBonusData {
  int CurrentPick() const { return PreviousPickedIndices.empty() ? -1 : PreviousPickedIndices.back(); }

  std::vector<int> PreviousPickedIndices;
  int PicksRemaining = -1;  // not told
  std::int64_t TotalBonusWin = 0;
};

class IPickBonusDataForwarder : public virtual IDataForwarder {
 public:
  virtual const std::optional<IPickBonusData>& Data() const = 0;  // nothing before the first reply

  Event<const IPickBonusData&> OnPickBonusDataReceived;
};

class PickBonusDataForwarder : public Component, public virtual IPickBonusDataForwarder {
 public:
  void ForwardData(const INetworkData& networkData) override;
  const std::optional<IPickBonusData>& Data() const override { return data; }

 protected:
  virtual void InvokeDataReceivedEvent();
  virtual void SavePickBonusData(const INetworkData& pickBonusData);
  virtual void SavePicksData(const INetworkData& picks);
  virtual void SavePickData(const INetworkData& pick);

  std::optional<IPickBonusData> data;
};

}  // namespace Games::Shared
