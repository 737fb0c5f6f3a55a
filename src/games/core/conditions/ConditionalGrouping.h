#pragma once

#include "ConditionalBase.h"
#include "IDataParsingConditional.h"

namespace Games::Shared {

// Several conditions taken as one.
class ConditionalGrouping : public ConditionalBase, public virtual IDataParsingConditionalHolder {
 public:
  enum class GroupingPassRequirement { All, Any, None };

  void Describe(Fields& fields) override;

  // Asks the members anew. Some of them never tell that they have changed, so the group may notice and tell it here.
  bool Passes() const override;
  std::vector<Ref<IDataParsingConditional>> Conditions() const override { return FindParsingConditionals(conditions); }

  GroupingPassRequirement groupingPassRequirement = GroupingPassRequirement::All;
  std::vector<ConditionObject> conditions;  // a group without any passes

 protected:
  void OnCreated() override { Passes(); }
  virtual bool GetGroupingResult() const;

 private:
  void ListenToMembers();
  void Conditional_ConditionChangedEvent(bool) { Passes(); }

  bool listening = false;
  mutable bool lastResult = false;
};

}  // namespace Games::Shared
