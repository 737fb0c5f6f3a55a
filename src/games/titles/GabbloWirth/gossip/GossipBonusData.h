#pragma once

#include "games/core/data/BetInfoForwarder.h"
#include "games/core/data/IDataReceived.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"

// Gossip goes round a ring of neighbours. The player says who begins; each one calls the next, until nobody has
// anything left to tell, and the last one calls whoever began.
namespace Games::GabbloWirth {

using namespace Shared;

// Where somebody stands in the ring.
namespace GossipBonusUtilities {

inline int GetNextCharacterIndex(int characterIndex, int maxCharacterCount) {
  return maxCharacterCount == 0 ? characterIndex + 1 : (characterIndex + 1) % maxCharacterCount;
}
inline int GetPreviousCharacterIndex(int characterIndex, int maxCharacterCount) {
  return characterIndex > 0 ? characterIndex - 1 : characterIndex - 1 + maxCharacterCount;
}
inline int GetIndexAfterCalls(int startingIndex, int calls, int maxCharacterCount) {
  return maxCharacterCount == 0 ? startingIndex + calls : (startingIndex + calls) % maxCharacterCount;
}

}  // namespace GossipBonusUtilities

enum class GossipBonusAwardType { Credits, Multiplier, CallsAndCredits };

// What the neighbours have to tell. Where a list has one entry for each of them, the ring's order is its own.
struct IGossipBonusParameters {
  int PickedIndex = 0;                             // who begins
  int TotalCalls = 0;                              // with those that neighbours have added
  std::vector<std::int64_t> CharacterAwardValues;  // coins, or how many times all of them pay
  std::vector<int> ExtraCalls;
  std::vector<GossipBonusAwardType> AwardTypes;
  std::int64_t TotalGossipBonusWin = 0;

  int Characters() const { return static_cast<int>(AwardTypes.size()); }
  // Who makes a call, the first being 0.
  int CallerOf(int call) const { return GossipBonusUtilities::GetIndexAfterCalls(PickedIndex, call, Characters()); }
  // How many of them get to say something. The gossip may pass some twice.
  int Callers() const { return std::min(TotalCalls, Characters()); }
};

// Reads from the reply to the player's pick what each neighbour is good for: "500", "3X", or "500_2" with two more
// calls.
class GossipBonusParametersForwarder : public Component, public virtual IDataForwarder {
 public:
  using GossipBonusParameters = IGossipBonusParameters;

  void Describe(Fields& fields) override;

  void ForwardData(const INetworkData& node) override;

  std::vector<Ref<IDataListener<IGossipBonusParameters>>> dataListeners;

 protected:
  virtual std::optional<GossipBonusParameters> ExtractData(const INetworkData& node) const;
  virtual void UpdateInternalData(int initialCalls, const std::vector<std::string>& callValues,
                                  GossipBonusParameters& parameters) const;
  virtual void UpdateTotalCalls(int initialCalls, GossipBonusParameters& parameters) const;
};

// Counts the calls. The server keeps the count, so that who comes back hears only what is left.
class CurrentCallData : public Component,
                        public virtual IDataListener<IGossipBonusParameters>,
                        public virtual IPowerhitListener {
 public:
  void UpdateData(const IGossipBonusParameters& data) override;
  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  // Who makes the current call, or -1.
  int CurrentCallIndex() const;
  int CallsPresented() const { return iteration; }
  // What the neighbours have told by the end of the current call, and before it.
  std::int64_t CurrentCallTotalBonusValue() const { return TotalAfter(iteration); }
  std::int64_t PreviousCallTotalBonusValue() const { return TotalAfter(iteration - 1); }

  void IncrementCurrentCall();
  void ClearData() { iteration = -1; }

 private:
  std::int64_t TotalAfter(int call) const;

  int iteration = -1;  // the calls that have been shown
  int initialCallIndex = -1;
  int numberOfCharacterSlots = 0;
  std::vector<std::int64_t> callTotalBonusValues;  // one for each call, as somebody may call twice
};

// How long coins are counted: by how many bets they are worth.
class GossipThresholdValues : public Component {
 public:
  struct ThresholdInspectorValues {
    void Describe(Fields& fields) { fields(NAMED(baseCreditValue, rollupDuration)); }

    int baseCreditValue = 0;  // in whole bets
    float rollupDuration = 0;
  };

  void Describe(Fields& fields) override { fields(NAMED(betInfoForwarder, thresholdValues)); }

  // An award between two of them takes as long as the smallest.
  float FindRollupDuration(std::int64_t awardAmount) const;

  Ref<BetInfoForwarder> betInfoForwarder;
  std::vector<ThresholdInspectorValues> thresholdValues;

 protected:
  void OnCreated() override;

 private:
  void BetInfoForwarder_ForwardBetInfo(const IBetInfo& betInfo) { totalWager = betInfo.TotalWager; }

  std::int64_t totalWager = 0;
};

}  // namespace Games::GabbloWirth
