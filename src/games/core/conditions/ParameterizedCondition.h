#pragma once

#include "IConditional.h"

namespace Games::Shared {

// A condition on something that its user names first, such as a reel by its number.
template <class T>
class ParameterizedCondition : public Component, public virtual IParameterizedCondition<T> {
 public:
  void Describe(Fields& fields) override { fields(NAMED(invertCondition, parameter)); }

  void SetParameter(T value) override {
    const bool before = Passes();
    parameter = std::move(value);
    const bool now = Passes();
    if (now != before) this->ConditionChangedEvent(now);
  }
  bool Passes() const override { return IsConditionPassing() != invertCondition; }

  bool invertCondition = false;
  T parameter{};

 protected:
  virtual bool IsConditionPassing() const = 0;
};

}  // namespace Games::Shared
