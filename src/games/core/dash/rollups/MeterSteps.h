#pragma once

#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/meters/MeterBase.h"
#include "games/core/steps/Step.h"

// Steps that tell the meters of a game their values.
namespace Games::Shared {

// The value to go to. The meters get there when they are performed.
class DelayedChangeMeterValues : public Step, public virtual IDataListener<ForwarderData> {
 public:
  void Describe(Fields& fields) override;
  void UpdateData(const ForwarderData& newData) override;

  Ref<GenericDataForwarder> genericDataForwarder;
  std::string genericDataName;
  bool useLong = false;  // the reply's value has 64 bits
  std::vector<Ref<MeterBase>> meters;
  std::int64_t changeValue = 0;  // until a reply has another one

 protected:
  void OnStarted() override;
  void Perform() override;
};

// The value to show at once: that of the reply, or an authored one.
class DelayedSetMeterValues : public Step {
 public:
  void Describe(Fields& fields) override;

  Ref<GenericDataForwarder> genericDataForwarder;
  std::string genericDataName;
  std::int64_t meterValue = 0;
  std::vector<Ref<MeterBase>> meters;

 protected:
  void OnStarted() override;
  void Perform() override;

 private:
  void DataReceivedHandler(const ForwarderData& newData);

  std::int64_t setValue = 0;
};

// Counts on, also when the flow passes over this step.
class DelayedIncrementMeterValue : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(meters, incrementAmount)); }

  std::vector<Ref<MeterBase>> meters;
  int incrementAmount = 1;

 protected:
  void Perform() override { Finish(); }
  void Rest() override;
};

}  // namespace Games::Shared
