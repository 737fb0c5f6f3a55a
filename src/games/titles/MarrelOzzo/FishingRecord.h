#pragma once

#include "games/core/flow/powerhit/PowerHitFlows.h"

namespace Games::MarrelOzzo {

using namespace Shared;

// How far the player has come at a lake and with its animals. All of these bonuses save the same record.
struct MarrelOzzoPowerHitData {
  MarrelOzzoPowerHitData() = default;
  explicit MarrelOzzoPowerHitData(const INetworkData& gameData);

  // What is saved.
  PowerHitFlows::Items NetworkData() const;
  // The player was last seen with that animal: "Bear", "Wolf" or "Eagle".
  bool IsWith(std::string_view animal) const { return Location.find(animal) != std::string::npos; }

  std::vector<int> MainBonusPickedIndices;
  std::vector<std::int64_t> MainBonusBobberValues;  // of each bobber; below 0 with a trophy
  int MainBonusPickRevealCount = -1;
  bool StartSummary = false;
  std::string Location;
  std::string NextLocation;
  std::vector<int> SubBonusPickedIndices;
  int RandomSeed = 0;
};

// Keeps the record while the game is open.
class MarrelOzzoPowerHitDataController final : public Component {
 public:
  static void CleanupData();
  // A new one where nothing has been saved.
  static MarrelOzzoPowerHitData& DataOrNew();

  static inline Counted<MarrelOzzoPowerHitData> Data;
  static inline bool PowerhitInSubBonus = false;  // the game has opened with the animals, and the lake has yet to hear

 protected:
  void OnCreated() override { CleanupData(); }
  void OnDestroyed() override { CleanupData(); }
};

// A lake that several ways have won pays for each of them. There is always one.
int NumInitiationsIn(const INetworkData& parameters);

// Large amounts in short, as they fit on a float: 1.5K.
std::string InShort(std::int64_t amount, bool shortIdentifier = true);
std::string InShortCapitals(std::int64_t amount, bool shortIdentifier);

}  // namespace Games::MarrelOzzo
