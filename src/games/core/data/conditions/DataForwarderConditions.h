#pragma once

#include "games/core/conditions/ComparisonTypes.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/data/IDataForwarder.h"

// Conditions that stand among the forwarders of a scene and judge the value that they are given.
namespace Games::Shared {

// A value of another type leaves the answer as it was.
template <class T>
class DataForwarderConditionBase : public ConditionalBase, public virtual IDataForwarder {
 public:
  void ForwardData(const INetworkData& networkData) override {
    if (DataForwarderUtility::Is(networkData, DataType())) SetPasses(CheckValue(ExtractData(networkData)));
  }

 protected:
  virtual Integration::DataType DataType() const = 0;
  virtual T ExtractData(const INetworkData& data) const = 0;
  virtual bool CheckValue(T value) const = 0;
};

// Compares a whole number.
template <class T>
class NumberDataForwarderCondition : public DataForwarderConditionBase<T> {
 public:
  void Describe(Fields& fields) override { fields(NAMED(comparisionValue, comparisonType)); }

  T comparisionValue = 0;
  ComparisonTypes comparisonType = ComparisonTypes::Equal;

 protected:
  Integration::DataType DataType() const override { return Integration::DataType::Int; }
  bool CheckValue(T value) const override {
    return ComparisonTypeUtils::Compare(comparisonType, value, comparisionValue);
  }
};

class IntDataForwarderCondition : public NumberDataForwarderCondition<int> {
 protected:
  int ExtractData(const INetworkData& data) const override { return data.GetIntData(); }
};

class LongDataForwarderCondition : public NumberDataForwarderCondition<std::int64_t> {
 protected:
  std::int64_t ExtractData(const INetworkData& data) const override { return data.GetLongData(); }
};

// Passes when the value has a child of one of the names, or none.
class DataExistsConditional : public ConditionalBase, public virtual IDataForwarder {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dataPaths, checkExists)); }

  void ForwardData(const INetworkData& networkData) override;

  std::vector<std::string> dataPaths;
  bool checkExists = true;
};

}  // namespace Games::Shared
