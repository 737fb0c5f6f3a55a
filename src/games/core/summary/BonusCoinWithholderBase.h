#pragma once

#include "games/core/data/IDataReceived.h"

namespace Games::Shared {

// Hears what a bonus will pay, so that these coins are held back from the balance until the player has won them.
template <class T>
class BonusCoinWithholderBase : public Component {
 public:
  void Describe(Fields& fields) override { fields("dataReceived", bonusParametersReceived); }

  Ref<IDataReceived<T>> bonusParametersReceived;

 protected:
  void OnStarted() override {
    if (!bonusParametersReceived) return;
    bonusParametersReceived->DataReceived.Add(this, &BonusCoinWithholderBase::BonusParametersReceived_DataReceived);
  }

  virtual void BonusParametersReceived_DataReceived(DataArgument<T>) {}
};

}  // namespace Games::Shared
