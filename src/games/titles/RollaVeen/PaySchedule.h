/*
 * Brings the pays and the bet stops from the network data to the board of hands. The forwarder
 * keeps both and offers each as an event of its own; the controller holds the labels, its own copy
 * of the pay table, and the bet index and bet per line that go with it.
 */
#pragma once

#include "games/core/data/IDataForwarder.h"

// What each hand pays, on a board beside the dice.
namespace Games::RollaVeen {

// For each bet on a line, and what there is to bet.
class RollaVeenPaysForwarder : public Component, public virtual Shared::IDataForwarder {
 public:
  using PayTable = std::map<std::string, int>;

  void ForwardData(const Integration::INetworkData& networkData) override;

  Event<const PayTable&> PokerPaysBaseValuesUpdated;
  Event<const std::vector<std::int64_t>&> BetStopsUpdated;

 private:
  PayTable pokerPayTable;
  std::vector<std::int64_t> betStops;  // for each line
};

// The board.
class RollaVeenPaysController : public Component {
 public:
  struct RollaVeenPay {
    void Describe(Fields& fields) { fields(NAMED(name, payValueText)); }
    // Writes whole coins only, without decimals. The label has to be set before, as it is used
    // without a check.
    void SetPayValue(std::int64_t coins) { payValueText->text = Format("{0:n0}", coins); }

    std::string name;  // of the hand
    Ref<Label> payValueText;
  };

  void Describe(Fields& fields) override { fields(NAMED(rollaVeenPays, betAmountChiclets, rollaVeenPaysForwarder)); }

  std::int64_t CurrentBetPerLine() const { return currentBetPerLine; }
  void SetCurrentBetPerLine(std::int64_t coins);

  std::vector<RollaVeenPay> rollaVeenPays;
  std::vector<Ref<Label>> betAmountChiclets;
  Ref<RollaVeenPaysForwarder> rollaVeenPaysForwarder;

 protected:
  void OnCreated() override;

 private:
  void RollaVeenPaysForwarder_PokerPaysBaseValuesUpdated(const RollaVeenPaysForwarder::PayTable& payTable) {
    // The table is only kept here, as a copy that outlives the event. No label changes in this
    // handler.
    pokerPayTable = payTable;
  }
  void BetStopDataReceived(const std::vector<std::int64_t>& betStopData);
  void Instance_BetIndexChangedEvent(int index, bool);
  void SetBetAmountChiclets();
  void SetRollaVeenPaySchedule();

  int betIndex = 0;
  // Until a bet is set, CurrentBetPerLine() answers 1 and not 0.
  std::int64_t currentBetPerLine = 1;
  RollaVeenPaysForwarder::PayTable pokerPayTable;
};

}  // namespace Games::RollaVeen
