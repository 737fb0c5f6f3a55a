#pragma once

#include "BucketContents.h"
#include "games/bonuses/picks/cycles/PickDataHolder.h"
#include "games/core/data/ReplyValueForwarders.h"

// The player picks some buckets in each round. What is in them comes out one by one, in an order that nobody knows.
namespace Games::Shared {

struct GimboRellaPickCycleData : IPickCycleData {
  // Of what has come out by now.
  std::int64_t Win() const override;
  void SetWin(std::int64_t) override {}
  std::int64_t GetMultiplier() const;

  // All coins, shuffled, then what is to be played, and another round last. The same seed brings the same order.
  virtual void DeterminePresentationOrder(int seed);
  void SetPicksRevealedCount(int picksMade);
  int GetPicksRevealedCount() const;
  // Nothing when that bucket isn't one of the player's.
  BucketBonusPickValueData* ValuesOf(int bucketIndex);
  // Of the first bucket that has one, with what there is to pick in it.
  std::optional<SubBonusData> SubBonusWithPicks() const;

  std::string CheatName;  // which outcome a tester has asked for
  std::vector<PresentingPick> PickIndexRevealOrder;
  std::vector<BucketBonusPickValueData> PickValues;  // of the player's buckets by their picks, then of the others

 protected:
  virtual std::vector<int> GenerateRandomBucketIndices(int seed) const;
  // So many of the player's buckets have told what is in them.
  int Known() const { return static_cast<int>(std::min(PreviouslyPickedIndices.size(), PickValues.size())); }
};

class BucketBonusDataSender : public PickDataSender {
 public:
  void ForwardCurrentPresentingIndex(int index) const;
  void ForwardPresentatinoPickOrder(const std::vector<PresentingPick>& order) const;
  void ForwardTotalPickMultiplier(std::int64_t multiplier) const;
  void ForwardPowerHitPresentationIndex(int index, bool indexComplete, std::optional<BucketSubBonus> subBonus) const;
};

// The first pick brings all that there is to know. From then on the server only keeps how far the player has come.
class BucketBonusPickDataHolder : public PickDataHolder,
                                  public virtual IPickValueDataHolder,
                                  public virtual IPreDataForwardedListener {
 public:
  static constexpr int MAX_ROUNDS = 4;

  void Describe(Fields& fields) override;

  void ResetData() override;
  bool HasData() const override;
  void ParseCycleData(int cycle, const INetworkData& cycleData) override;
  bool RequestDataForPicks(int cycle, const std::vector<int>& pickedIndices,
                           const std::optional<std::vector<int>>& nonPickedIndices) override;
  void ForwardPickValueData(int cycle, const std::vector<Ref<SceneObject>>& pickValueInfoListeners) override;
  std::int64_t CalculateCycleWin(int cycle) const override;
  std::int64_t CalculateTotalWin() const override;
  std::int64_t CalculateTotalMultiplier() const;
  void PreDataForwarded(const std::string&) override { cheatName.clear(); }
  void AllDataForwarded(const std::string& command) override;

  // That one comes out of its bucket.
  void StartPickReveal(int index);
  std::optional<SubBonusData> FindSubBonusData(BucketSubBonus bonus) const;
  void SaveSubBonusPickedIndices(BucketSubBonus bonus, int pickIndex);

  Ref<CheatNameForwarder> cheatNameForwarder;

 protected:
  void OnCreated() override;
  Counted<IPickCycleData> CreateNewCycleData() const override { return MakeCounted<GimboRellaPickCycleData>(); }
  void ForwardAllData() override;
  Items GeneratePowerHitData(bool startSummary) const override;
  bool ParsePowerhitData(const INetworkData& gameData) override;
  // One for each round. They are drawn when they are first needed, and saved with the bonus.
  virtual int SeedOf(int cycle) const;

 private:
  // Nothing where there is none.
  Counted<GimboRellaPickCycleData> Round(int cycle) const;
  Ref<BucketBonusDataSender> Sender() const { return dataSender.As<BucketBonusDataSender>(); }
  void CheatNameReceived(const std::string& name) { cheatName = name; }
  const std::vector<int>& GenerateRandomSeeds() const;

  mutable std::vector<int> randomSeeds;
  std::string cheatName;
};

}  // namespace Games::Shared
