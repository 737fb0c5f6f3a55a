#pragma once

#include "engine/text/Label.h"
#include "games/bonuses/wheels/WheelBonusParametersForwarder.h"

namespace Games::FernoWhisk_5R {

using namespace Shared;

// One of the gems that are for sale. Those that the player has picked come first.
struct FWKGemData {
  std::vector<int> spins;  // of the wheel, that pay for it
  bool subBonusTriggered = false;
  std::int64_t totalValue = 0;
};

// All spins of the wheel, and what they pay for.
struct FWKWheelBonusParameters : IWheelBonusParameters {
  // Nothing for a spin that there isn't.
  std::int64_t WinOf(int round, int initiations) const;
  std::int64_t WinsFrom(int round, int initiations) const;  // of that spin and all behind it
  const WheelBonusWedgeData* FirstWedge(int round) const;
  bool HasSubBonus(int round) const;
  // Which of the gems a spin pays for, or -1.
  int GemOf(int round) const;

  std::vector<FWKGemData> gemData;
};

// Reads that out of the one reply that brings all of it, and knows which spin the player sees.
class FWKWheelBonusParametersForwarder : public WheelBonusParametersForwarder {
 public:
  void Describe(Fields& fields) override;

  // Those of the last reply that had some.
  const std::optional<FWKWheelBonusParameters>& Parameters() const { return parameters; }

  int CurrentRound() const { return currentRound; }  // -1 before the first
  void SetCurrentRound(int round);

  std::string bonusParametersName = "WheelBonusParameters";
  Ref<Label> totalWinValue;
  int TotalRounds = 0;
  int CurrentWedgeIndex = 0;

 protected:
  std::optional<IWheelBonusParameters> ExtractWheelDataFromSpin(const INetworkData& spinResult) override;

 private:
  std::optional<FWKWheelBonusParameters> parameters;
  int currentRound = 0;
};

// The server counts the spins by their names: "2" comes before "10".
std::vector<INetworkData> InOrderOfTheirNumbers(const INetworkData& spins);

}  // namespace Games::FernoWhisk_5R
