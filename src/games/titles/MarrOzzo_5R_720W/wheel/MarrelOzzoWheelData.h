#pragma once

#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/IBetInfoForwarder.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/IDataForwarderPathSettings.h"
#include "games/core/data/IDataReceived.h"
#include "games/core/media/VerticalText.h"

// What the server says of the wheel.
namespace Games::MarrOzzo_5R_720W {

using namespace Shared;

enum class MarrelOzzoWheelWedgeType { BobberInitiation, AdditionalSpins, Credits, Progressive };

class IMarrelOzzoWedgeData {
 public:
  virtual ~IMarrelOzzoWedgeData() = default;
  virtual int StopIndex() const = 0;
  virtual MarrelOzzoWheelWedgeType Type() const = 0;
  virtual std::int64_t Award() const = 0;  // in bets on a line; that of a jackpot in coins
};

class MarrelOzzoWedgeData final : public virtual IMarrelOzzoWedgeData {
 public:
  // One of those that stand on the wheel.
  MarrelOzzoWedgeData(int stopIndex, const INetworkData& wedge);
  // One at which it has stopped. A jackpot has the number of its level until somebody says what it has paid.
  explicit MarrelOzzoWedgeData(const INetworkData& spin);

  int StopIndex() const override { return stopIndex; }
  MarrelOzzoWheelWedgeType Type() const override { return type; }
  std::int64_t Award() const override { return award; }
  void SetAward(std::int64_t value) { award = value; }

 private:
  void ReadType(const std::string& name);

  int stopIndex = 0;
  MarrelOzzoWheelWedgeType type = MarrelOzzoWheelWedgeType::BobberInitiation;
  std::int64_t award = 0;
};

// All spins of one bonus. Before the first one only their number is known.
struct MarrelOzzoWheelData {
  MarrelOzzoWheelData() = default;
  explicit MarrelOzzoWheelData(const INetworkData& parameters);

  bool HasSpins() const { return !spins.empty(); }
  const MarrelOzzoWedgeData* GetSpinData(int spinIndex) const;  // nullptr where there is none
  std::int64_t GetPartialWin(int completedSpins) const;
  int GetBobberInitiations(int completedSpins) const;
  // The first hit of a jackpot pays what it has held, and any further one what it starts with.
  void FillJackpots(const INetworkData& jackpots);

  int TotalSpinCount = 0;
  std::int64_t TotalBaseGameWin = 0;
  std::int64_t TotalWheelAward = 0;
  bool bobberInitiatedInBase = false;
  std::vector<MarrelOzzoWedgeData> spins;
  std::int64_t betMultiplier = 1;
};

class MarrelOzzoWheelDataForwarder final : public Component,
                                           public virtual IDataForwarder,
                                           public virtual IDataForwarderPathSettings,
                                           public virtual IDataReceived<MarrelOzzoWheelData> {
 public:
  using Wedges = std::vector<Counted<IMarrelOzzoWedgeData>>;

  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& node) override;

  const std::optional<MarrelOzzoWheelData>& SpinData() const { return spinData; }
  const Wedges& WedgeValues() const { return wedgeValues; }

  Event<const Wedges&> WedgeValuesReceived;

 private:
  void ReadWedges(const INetworkData& wheels);

  std::optional<MarrelOzzoWheelData> spinData;
  Wedges wedgeValues;
};

// The spin that has led to the wheel has led to the floats, too: they come after it.
class BobbersToComeCondition final : public ConditionalBase {
 public:
  void Describe(Fields& fields) override;
  bool Passes() const override;

  Ref<MarrelOzzoWheelDataForwarder> wheelForwarder;
};

// Writes on the wedges what they pay at the player's bet.
class MarrelOzzoWheelTextController final : public Component, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(betInfoForwarder, wheelDataForwarder, texts)); }
  void AllDataForwarded(const std::string& command) override;

  Ref<IBetInfoForwarder> betInfoForwarder;
  Ref<MarrelOzzoWheelDataForwarder> wheelDataForwarder;
  std::vector<Ref<VerticalText>> texts;  // by stop

 protected:
  void OnStarted() override;

 private:
  void WedgesReceived(const MarrelOzzoWheelDataForwarder::Wedges& received) { wedges = received; }
  void BetReceived(const IBetInfo& bet) { betMultiplier = bet.CreditsPerLine; }

  MarrelOzzoWheelDataForwarder::Wedges wedges;
  std::int64_t betMultiplier = 1;
};

}  // namespace Games::MarrOzzo_5R_720W
