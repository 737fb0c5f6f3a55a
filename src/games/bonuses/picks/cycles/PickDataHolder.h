#pragma once

#include "PickDataSender.h"
#include "games/core/conditions/IConditional.h"
#include "games/core/data/IDataForwarder.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"
#include "games/core/flow/powerhit/PowerhitRNG.h"

namespace Games::Shared {

// What a pick presentation asks of the data behind it.
class IPickDataHolder {
 public:
  virtual ~IPickDataHolder() = default;

  virtual bool IsFinalCycle() const = 0;
  virtual void SavePickedIndex(int pickIndex) = 0;
  virtual void DeSelectPickIndex(int pickIndex) = 0;
  // Finds out what the picks have won: from what is known, or from the server.
  virtual void RequestPickData() = 0;
  // Takes up a bonus that was left.
  virtual void RequestPowerhitData(const INetworkData& powerhitData) = 0;
  virtual void SetAvailablePickIndices(const std::vector<int>& pickIndices, int cycle) = 0;  // -1: in all cycles
  // False when there is none, or picks are left in this one. The summary comes then.
  virtual bool StartNextCycle() = 0;
  virtual void ResetData() = 0;

  Event<> NothingCame;  // from the server, which was asked what the picks have won
};

// Keeps the course of a pick bonus: which buttons the player has picked in each cycle, whether their values are known,
// and on the server how far he has come. As a condition it passes when the picks of the cycle are resolved. Every coin
// comes from the server.
class PickDataHolder : public Component,
                       public virtual IPickDataHolder,
                       public virtual IAllDataForwardedListener,
                       public virtual IDataForwarder,
                       public virtual IConditional {
 public:
  void Describe(Fields& fields) override;

  bool IsFinalCycle() const override { return static_cast<int>(pickCycleData.size()) == currentCycle + 1; }
  void SavePickedIndex(int pickIndex) override;
  void DeSelectPickIndex(int pickIndex) override;
  void RequestPickData() override;
  void RequestPowerhitData(const INetworkData& powerhitData) override;
  void SetAvailablePickIndices(const std::vector<int>& pickIndices, int cycle) override;
  bool StartNextCycle() override;
  void ResetData() override;

  void ForwardData(const INetworkData& resultData) override;
  void AllDataForwarded(const std::string& command) override;

  bool Passes() const override { return passes; }
  Counted<IPickCycleData> CurrentCycleData() { return GetCycleData(currentCycle); }

  Ref<IPickValueDataHolder> pickValueDataHolder;
  Ref<PickDataSender> dataSender;
  std::string pickCountName = "PicksPerCycle";
  bool isSinglePick = false;  // one in each cycle
  std::string featureName;
  bool sendExpectedGameData = false;
  bool sendPickIndex = false;

 protected:
  using Items = PowerHitFlows::Items;

  virtual Counted<IPickCycleData> CreateNewCycleData() const { return MakeCounted<IPickCycleData>(); }
  // Makes the cycles up to that one. Nothing below 0.
  virtual Counted<IPickCycleData> GetCycleData(int cycle);
  virtual void SavePowerHitData(bool startSummary) { PowerHitFlows::Save(GeneratePowerHitData(startSummary)); }
  virtual Items GeneratePowerHitData(bool startSummary) const;
  // False when nothing was saved.
  virtual bool ParsePowerhitData(const INetworkData& gameData);
  virtual void ParseCyclePickData(int cycle, const INetworkData& data);
  virtual void ForwardAllData();
  virtual void ForwardResetData();
  virtual void ForwardPicksMadeData();
  virtual void SetCurrentCycleValue(int cycle);
  // Once the cycle is finished.
  std::optional<std::vector<int>> GenerateNonPickedIndicesList(int cycle) const;
  void SetPasses(bool value);
  // Whether the picks of the cycle have their values. Then it also knows its win.
  bool Resolve(int cycle);
  // Comes before the values of a reply are read.
  void BeginReading();
  virtual void SendPickRequest();
  // What the server keeps with the pick, for a player who leaves; it may be nothing.
  virtual INetworkData PickState() const { return PowerHitFlows::WithNextId(GeneratePowerHitData(false)); }

  std::vector<Counted<IPickCycleData>> pickCycleData;
  int currentCycle = 0;
  bool newPickDataReceived = false;  // with the reply that is being read
  bool waitingForPickData = false;
  size_t picksAskedFor = 0;  // in this cycle, or known without asking

 private:
  Routine AskLater();

  std::optional<std::vector<int>> defaultAvailablePickIndices;
  bool passes = false;
};

// Also keeps the random choices of the presentation, so that the bonus looks the same when the player comes back.
class PowerhitRNGPickDataHolder : public PickDataHolder {
 public:
  void Describe(Fields& fields) override;

  void ResetData() override;

  Ref<PowerhitRNG> rng;

 protected:
  Items GeneratePowerHitData(bool startSummary) const override;
  bool ParsePowerhitData(const INetworkData& gameData) override;
};

}  // namespace Games::Shared
