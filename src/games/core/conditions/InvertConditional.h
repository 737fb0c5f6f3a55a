#pragma once

#include "IDataParsingConditional.h"

namespace Games::Shared {

// Passes while another condition fails.
class InvertConditional : public Component, public virtual IConditional, public virtual IDataParsingConditionalHolder {
 public:
  void Describe(Fields& fields) override { fields("conditionalToInvertMono", conditionalToInvert); }

  bool Passes() const override { return !conditionalToInvert || !conditionalToInvert->Passes(); }
  std::vector<Ref<IDataParsingConditional>> Conditions() const override {
    return FindParsingConditionals({conditionalToInvert});
  }

  ConditionObject conditionalToInvert;  // a missing one counts as failing

 protected:
  void OnCreated() override;

 private:
  void ConditionalToInvert_ConditionChangedEvent(bool) { ConditionChangedEvent(Passes()); }
};

}  // namespace Games::Shared
