#pragma once

#include "FishingRecord.h"
#include "games/bonuses/picks/buckets/BobberBonusData.h"
#include "games/core/flow/powerhit/PowerhitDataForwarder.h"

namespace Games::MarrelOzzo {

// A text that several parts of a lake share: the lake's own name, or that of its animals.
class BobberBonusStringPrefabHelper final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(value)); }
  const std::string& Value() const { return value; }

  std::string value;
};

class IPickInitiationsListener {
 public:
  virtual ~IPickInitiationsListener() = default;
  virtual void UpdateBonusInitiations(int initiations) = 0;  // so many ways have won the bonus
};

// The player is back, and has seen the catches up to that one; -1 for none.
class IPowerhitPickListener {
 public:
  virtual ~IPowerhitPickListener() = default;
  virtual void UpdatePowerhitPick(int pickIndex) = 0;
};

class BobberBonusDataSender final : public BucketBonusDataSender {
 public:
  void ForwardInitiations(int initiations) const;
  void ForwarderPowerhitPickIndex(int index) const;
};

// The bobbers of a lake, what bites on them, and what the animals give for the trophy.
class BobberBonusPickDataHolder final : public Shared::BobberBonusPickDataHolder {
 public:
  void Describe(Fields& fields) override;

  void ResetData() override;
  void ForwardData(const INetworkData& node) override;
  std::int64_t CalculateTotalWin() const override { return totalPickBonusWin; }

  // Decides who bites when. It is drawn once for each visit to a lake.
  int RandomSeed() const;

  Ref<BobberBonusStringPrefabHelper> location, subBonusLocation;

 protected:
  int SeedOf(int) const override { return RandomSeed(); }
  void ForwardAllData() override;
  Items GeneratePowerHitData(bool startSummary) const override;
  bool ParsePowerhitData(const INetworkData& gameData) override;

 private:
  Counted<BobberBonusPickCycleData> Round() const;
  Ref<BobberBonusDataSender> Sender() const { return dataSender.As<BobberBonusDataSender>(); }
  void TakeSubBonusWin();
  static void RebuildValues(BobberBonusPickCycleData& round, const MarrelOzzoPowerHitData& record);

  std::int64_t totalPickBonusWin = 0;
  std::int64_t subBonusWin = 0;  // for one way
  int bonusInitiations = 1;
  mutable std::optional<int> randomSeed;
};

// Also hears what was saved at the places that its helpers name.
class BobberBonusPowerhitForwarder final : public PowerhitDataForwarder {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<BobberBonusStringPrefabHelper>> prefabStrings;

 protected:
  void OnCreated() override;
};

}  // namespace Games::MarrelOzzo
