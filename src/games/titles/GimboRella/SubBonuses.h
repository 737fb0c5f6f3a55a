#pragma once

#include "games/bonuses/picks/buckets/BucketBonusData.h"
#include "games/bonuses/picks/cycles/PickBonusPresentationBase.h"
#include "games/core/conditions/SetableCondition.h"

// What can be played inside of a bucket: the menu, the crabs, the boats. Each is a pick bonus of its own, about which
// the server has told everything with the bucket.
namespace Games::GimboRella {

using namespace Shared;

class GimboRellaSubBonusDataSender final : public PickDataSenderBase {
 public:
  void ForwardAllData(const std::optional<SubBonusData>& subBonus, const std::vector<int>& availablePickIndices) const;

 private:
  void ForwardValueData(const SubBonusPickData& picks, const std::vector<int>& availablePickIndices) const;
};

// Keeps the picks of one of them where those of the buckets are kept.
class GimboRellaSubBonusDataHolder final : public Component, public virtual IPickDataHolder {
 public:
  void Describe(Fields& fields) override { fields(NAMED(bonus, mainDataHolder, mainDataSender, dataSender)); }

  bool IsFinalCycle() const override { return true; }
  void SavePickedIndex(int pickIndex) override;
  void DeSelectPickIndex(int) override {}
  void RequestPickData() override;
  void RequestPowerhitData(const INetworkData&) override { RequestPickData(); }
  void SetAvailablePickIndices(const std::vector<int>& pickIndices, int) override {
    availablePickIndices = pickIndices;
  }
  bool StartNextCycle() override { return false; }
  void ResetData() override { availablePickIndices.clear(); }

  BucketSubBonus bonus = BucketSubBonus::ShrimpShack;
  Ref<BucketBonusPickDataHolder> mainDataHolder;
  Ref<BucketBonusDataSender> mainDataSender;
  Ref<GimboRellaSubBonusDataSender> dataSender;

 private:
  std::vector<int> availablePickIndices;
};

// Takes up the one in which the player has left.
class GimboRellaSubBonusPickPresentation final : public Component,
                                                 public virtual IPowerHitPresentingPickIndexListener,
                                                 public virtual IPickPresentationOrderListener {
 public:
  struct SubBonusPresentation {
    void Describe(Fields& fields) { fields(NAMED(subBonus, subBonusPresentation)); }
    BucketSubBonus subBonus = BucketSubBonus::ShrimpShack;
    Ref<SequentialPickBonusPresentation> subBonusPresentation;
  };

  void Describe(Fields& fields) override { fields(NAMED(pickPresentations, powerhitIntoSummary)); }

  void UpdatePowerHitPresentationIndex(int index, bool completed, std::optional<BucketSubBonus> subBonus) override;
  void UpdatePickPresentationOrder(const std::vector<PresentingPick>& picks) override;
  void InitializeOnPowerHit();

  std::vector<SubBonusPresentation> pickPresentations;
  Ref<SetableCondition> powerhitIntoSummary;  // there is nothing left to be shown

 private:
  std::optional<BucketSubBonus> powerHittingSubBonus;
  int powerhitIndex = 0;
  bool powerhitPresentationCompleted = false;
};

class BucketBonusPickPresentation final : public SimultaneousPickBonusPresentation {
 public:
  void Describe(Fields& fields) override;

  Ref<GimboRellaSubBonusPickPresentation> subBonusPickPresentation;

 protected:
  void OnPowerhitLoadFlowComplete(IDelayElement& delay) override;
};

}  // namespace Games::GimboRella
