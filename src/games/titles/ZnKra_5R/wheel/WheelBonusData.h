#pragma once

#include "games/bonuses/wheels/WheelBonusParametersForwarder.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/IDataForwardedListener.h"

// What the server says of the wheel: what its wedges are worth, and what a spin has won.
namespace Games::ZnKra_5R {

using namespace Shared;

struct IZnkWheelBonusParameters : IWheelBonusParameters {
  std::int64_t InitiatingFreeGameWin = -1;  // of the free game that led to the wheel; -1 when the reply doesn't say
};

// Tells the summaries what a spin of the wheel has won, as soon as both parts of that have been read.
class ZnkWheelBonusParametersForwarder : public Component,
                                         public virtual IDataForwarder,
                                         public virtual IDataReceived<IZnkWheelBonusParameters>,
                                         public virtual IPreDataForwardedListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(wheelBonusParametersForwarder, operateIfInactive)); }

  void PreDataForwarded(const std::string& command) override;
  void ForwardData(const INetworkData& reply) override;

  Ref<WheelBonusParametersForwarder> wheelBonusParametersForwarder;
  bool operateIfInactive = false;

 protected:
  void OnCreated() override;

 private:
  void WheelParametersReceived(const IWheelBonusParameters& parameters);
  void TellWhenComplete();

  // Of the current reply.
  std::optional<IWheelBonusParameters> wheelBonusParameters;
  std::optional<std::int64_t> initiatingFreeGameWin;
};

// Writes on the wedges how many coins they pay.
class WheelBonusValuePopulator : public Component, public virtual IDataForwarder {
 public:
  struct CreditWedge {
    std::vector<Ref<Label>> textAreas;
    void Describe(Fields& fields) { fields(NAMED(textAreas)); }
  };

  void Describe(Fields& fields) override { fields(NAMED(creditWedges)); }

  // Takes the wheels of the machine, of which there is one: a list of wedges, each with a "Type" and a "Value".
  void ForwardData(const INetworkData& wheels) override;
  void SetWedgeValues(std::int64_t multiplier);

  std::vector<CreditWedge> creditWedges;  // in the order of the wheel

 private:
  std::vector<int> wedgeValues;  // none before the first reply
};

// The wedges pay so many times the bet on a line.
class ZenKoraBetMultiplierDataForwarder : public Component, public virtual IDataForwarder {
 public:
  void Describe(Fields& fields) override { fields(NAMED(wedgePopulator)); }

  void ForwardData(const INetworkData& betInformation) override;

  Ref<WheelBonusValuePopulator> wedgePopulator;
};

// Passes when the last spin has set off the multipliers of these symbols.
class ActiveMultiplierTypeCondition : public ConditionalBase {
 public:
  enum class ActiveMultiplierWedgeTypes { All, M1F4, M2F5, M3F6 };  // All: any but the three pairs

  void Describe(Fields& fields) override { fields(NAMED(amWedgeType)); }

  // The names of the symbols in one word; empty when there are none.
  void UpdateWedgeType(const std::string& activatedMultipliers);

  ActiveMultiplierWedgeTypes amWedgeType = ActiveMultiplierWedgeTypes::All;
};

class ActiveMultiplierTypeForwarder : public Component, public virtual IDataForwarder {
 public:
  void Describe(Fields& fields) override { fields(NAMED(conditions)); }

  void ForwardData(const INetworkData& spinResult) override;

  std::vector<Ref<ActiveMultiplierTypeCondition>> conditions;
};

}  // namespace Games::ZnKra_5R
