#pragma once

#include "BobberBonusPickDataHolder.h"
#include "games/core/conditions/ConditionObject.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/media/ParameterizedTextArea.h"
#include "games/core/meters/MeterBase.h"
#include "games/core/steps/Step.h"

// What there is to know of a lake while the fish come up, and who writes it down.
namespace Games::MarrelOzzo {

class BobberPresentationHelper final : public Component,
                                       public PresentingPickListener,
                                       public virtual IPickValueDataListener<BobberBonusPickValueData>,
                                       public virtual IDataForwarder,
                                       public virtual IPickedIndicesListener,
                                       public virtual IPickInitiationsListener,
                                       public virtual IAllPickDataUpdatedListener {
 public:
  void Describe(Fields& fields) override;

  void UpdatePickValueData(const Picks& picksData) override { pickData = {picksData.begin(), picksData.end()}; }
  void ForwardData(const INetworkData& result) override;
  void UpdatedPickedIndices(const std::vector<int>& pickedIndices) override { pickedBobberIndices = pickedIndices; }
  void UpdateBonusInitiations(int initiations) override { numInitiations = std::max(1, initiations); }
  void AllPickdataUpdated() override;

  // What comes up right now; nullptr outside of the haul.
  const PresentingBobberPick* Presenting() const { return CurrentPick(); }
  int PresentingPickIndex() const { return currentPick; }
  const std::vector<PresentingBobberPick>& Order() const { return presentingPicks; }
  std::int64_t GetFinalWinForBobber(int bobber) const;
  std::int64_t GetTotalWinForBobber(int bobber, bool includeCurrentWin) const;
  // A player who is to be surprised hears of it only when all has come up.
  bool BobberHasTrophy(int bobber, bool respectPickOrder) const;
  std::int64_t TotalWin() const;

  ConditionObject returnedFromBonusCondition;  // the animals have given something for the trophy
  Ref<MeterBase> totalWinMeter;                // what the lake had brought before the last reply
  std::vector<Ref<Label>> totalBonusWinTextAreas;
  Ref<Label> preMultiplyWinText, initiationsTextArea;

 private:
  std::map<int, BobberBonusPickValueData> pickData;
  std::vector<int> pickedBobberIndices;
  int numInitiations = 1;
  bool inEagleBonus = false;
  std::int64_t pickWin = 0, totalBonusWin = 0;
};

// Says what has come up, and how much that makes by now.
class SetFishValueDelay final : public Step {
 public:
  void Describe(Fields& fields) override;

  Ref<BobberPresentationHelper> bobberHelper;
  Ref<MeterBase> fishMeter;
  Ref<ParameterizedTextArea> totalCoinText;
  bool shortIdentifer = false;
  bool abbreviate = false;

 protected:
  void Perform() override;
};

class BobberHasTrophyCondition final : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(bobberHelper, bobberIndex, respectPickOrder)); }
  bool Passes() const override { return bobberHelper && bobberHelper->BobberHasTrophy(bobberIndex, respectPickOrder); }
  void SetPasses(bool) override {}

  Ref<BobberPresentationHelper> bobberHelper;
  int bobberIndex = 0;
  bool respectPickOrder = false;
};

// The trophy comes up right now, or was the last to do so.
class PresentingPickBonusCondition final : public ConditionalBase, public PresentingPickListener {
 public:
  void UpdatePresentingPick(int index) override;
};

}  // namespace Games::MarrelOzzo
