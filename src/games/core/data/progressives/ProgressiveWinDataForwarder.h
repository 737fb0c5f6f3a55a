#pragma once

#include "games/core/data/IDataForwarder.h"
#include "games/core/data/IDataReceived.h"

namespace Games::Shared {

// One level of a jackpot: "Mini", "Grand".
struct IProgressiveData {
  std::int64_t BaseAmount = 0;
  std::string LevelName;
  std::int64_t GrowthPerHour = 0;
  std::int64_t Increment = 0;  // what it has grown by
  bool Triggered = false;      // won by this spin
  std::int64_t WinAmount = 0;
};

using ProgressiveLevels = std::vector<IProgressiveData>;

// Tells which jackpots a spin has won, and how much.
class ProgressiveWinDataForwarder : public Component,
                                    public virtual IDataForwarder,
                                    public virtual IDataReceived<ProgressiveLevels> {
 public:
  // Who lets the jackpots go: the game, the casino, or a module of the casino whose part of the reply this is.
  enum class TriggerStyle { GameTriggered, CasinoTriggered, Module };

  void Describe(Fields& fields) override { fields(NAMED(ProgressiveTriggerStyle)); }

  void ForwardData(const INetworkData& networkData) override;

  const ProgressiveLevels& GetProgressiveLevelData() const { return progressiveLevelsData; }

  TriggerStyle ProgressiveTriggerStyle = TriggerStyle::GameTriggered;

 private:
  ProgressiveLevels progressiveLevelsData;
};

}  // namespace Games::Shared
