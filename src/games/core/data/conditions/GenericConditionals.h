#pragma once

#include "games/core/conditions/ComparisonTypes.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/data/IDataReceived.h"
#include "games/core/data/generic/ForwarderData.h"

// Conditions on one of the values that a generic forwarder picks out of a reply. They keep their answer when a reply
// lacks it.
namespace Games::Shared {

class GenericBooleanConditional : public ConditionalBase, public virtual IDataListener<ForwarderData> {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dataName)); }

  void UpdateData(const ForwarderData& data) override;

  std::string dataName;
};

class GenericIntegerConditional : public SetableCondition, public virtual IDataListener<ForwarderData> {
 public:
  void Describe(Fields& fields) override;

  void UpdateData(const ForwarderData& data) override;

  std::string dataName;
  int comparisionValue = 0;
  ComparisonTypes comparisonType = ComparisonTypes::Equal;
};

class GenericStringConditional : public ConditionalBase, public virtual IDataListener<ForwarderData> {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dataName, desiredString)); }

  void UpdateData(const ForwarderData& data) override;

  std::string dataName;
  std::string desiredString;
};

}  // namespace Games::Shared
