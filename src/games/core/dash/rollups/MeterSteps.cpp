/*
 * Takes values from received data and gives them to a list of meters when the step is performed.
 * The handlers only store a value, and Perform passes on the last one stored. The counting step
 * needs no data and works from what each meter shows.
 */
#include "MeterSteps.h"

#include "games/core/TellEach.h"

namespace Games::Shared {

static const Registered<DelayedChangeMeterValues> registeredDelayedChangeMeterValues;
static const Registered<DelayedSetMeterValues> registeredDelayedSetMeterValues;
static const Registered<DelayedIncrementMeterValue> registeredDelayedIncrementMeterValue;

void DelayedChangeMeterValues::Describe(Fields& fields) {
  fields(NAMED(genericDataName, genericDataForwarder, useLong, meters, changeValue));
}

void DelayedChangeMeterValues::OnStarted() {
  if (genericDataForwarder) genericDataForwarder->onDataReceived.Add(this, &DelayedChangeMeterValues::UpdateData);
}

void DelayedChangeMeterValues::UpdateData(const ForwarderData& newData) {
  if (useLong) {
    // A reply without the value keeps the last one: after 500 it stays 500.
    changeValue = newData.FetchData<std::int64_t>(genericDataName).value_or(changeValue);
  } else {
    changeValue = newData.FetchData<std::int32_t>(genericDataName).value_or(0);
  }
}

void DelayedChangeMeterValues::Perform() {
  TellEach(meters, "ChangeValue", [this](MeterBase& meter) { meter.ChangeValue(changeValue); });
  Finish();
}

void DelayedSetMeterValues::Describe(Fields& fields) {
  fields(NAMED(genericDataForwarder, genericDataName));
  fields("MeterValue", meterValue);
  fields("Meters", meters);
}

void DelayedSetMeterValues::OnStarted() {
  if (genericDataForwarder) genericDataForwarder->onDataReceived.Add(this, &DelayedSetMeterValues::DataReceivedHandler);
}

void DelayedSetMeterValues::DataReceivedHandler(const ForwarderData& newData) {
  setValue = newData.FetchData<std::int64_t>(genericDataName).value_or(setValue);
}

void DelayedSetMeterValues::Perform() {
  // The presence of a forwarder decides, not whether data has come. Before the first value
  // setValue is 0, and meterValue counts only without a forwarder.
  const std::int64_t value = genericDataForwarder ? setValue : meterValue;
  TellEach(meters, "SetValue", [value](MeterBase& meter) { meter.SetValue(value); });
  Finish();
}

void DelayedIncrementMeterValue::Rest() {
  // A meter that shows 7 goes to 8 with an amount of 1. Perform only finishes, so the count is
  // made here alone.
  TellEach(meters, "SetValue",
           [this](MeterBase& meter) { meter.SetValue(meter.CurrentDisplayValue() + incrementAmount); });
}

}  // namespace Games::Shared
