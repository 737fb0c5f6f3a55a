#pragma once

#include "CatchAnimation.h"
#include "FishingRecord.h"
#include "games/bonuses/picks/cycles/PickDataHolder.h"

// Bears, wolves and eagles: what they have in common.
namespace Games::MarrelOzzo {

// Saves the picks among the animals along with what the player has left at the lake.
class BobberSubBonusPickDataHolder : public PickDataHolder {
 public:
  void Describe(Fields& fields) override;

  std::string location, mainBonusLocation;

 protected:
  Items GeneratePowerHitData(bool startSummary) const override;
  bool ParsePowerhitData(const INetworkData& gameData) override;
  // Where the player comes back to.
  virtual void SetLocationViaCycleData(MarrelOzzoPowerHitData& record, const IPickCycleData& cycle,
                                       bool startSummary) const;
};

// The angler has something to say of each pick, by its size.
class BobberSubBonusPickReactionController : public Step,
                                             public virtual IPickValueDataListener<std::int64_t>,
                                             public virtual IPickedIndicesListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(betForwarder, reactionThresholds)); }
  void UpdatePickValueData(const Picks& picksData) override { values = picksData; }
  void UpdatedPickedIndices(const std::vector<int>& picked) override { lastPick = picked.empty() ? -1 : picked.back(); }

  Ref<IBetInfoForwarder> betForwarder;  // without one, the thresholds are in coins
  std::vector<WinThreshold> reactionThresholds;

 protected:
  void Perform() override;
  void Rest() override { std::exchange(reaction, {})->InterruptReset(false); }
  // In bets on a line, or in coins.
  virtual std::int64_t CurrentWin() const;
  // Behind the last pick, not behind what the player has left alone.
  std::int64_t LastValue() const;

 private:
  void ReactionOver(IDelayElement&);

  Picks values;
  int lastPick = -1;
  DelayObject reaction;
};

// What the lake has brought before.
class FishingSubBonusWinMeterDisplay : public Component, public virtual IDataForwarder {
 public:
  void Describe(Fields& fields) override { fields(NAMED(totalWinText)); }
  void ForwardData(const INetworkData& result) override;

  Ref<Label> totalWinText;

 protected:
  void Write(std::int64_t win) const;
};

}  // namespace Games::MarrelOzzo
