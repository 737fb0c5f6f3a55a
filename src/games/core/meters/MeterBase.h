#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// A number that a game shows in its scene: the win of a bonus, collected coins, a jackpot.
class MeterBase : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(useCommaSeparation)); }

  // Shows the value at once.
  virtual void SetValue(std::int64_t value) = 0;
  // The value to go to. Meters that don't roll show it at once.
  virtual void ChangeValue(std::int64_t value) = 0;

  virtual std::int64_t CurrentDisplayValue() const { return currentDisplayValue; }
  virtual void SetCurrentDisplayValue(std::int64_t value) { currentDisplayValue = value; }

  bool useCommaSeparation = false;  // 1,234,567

 protected:
  void OnEnabled() override { SetValue(CurrentDisplayValue()); }

  std::string Write(std::int64_t value) const { return FormatNumber(value, useCommaSeparation ? "n0" : ""); }

 private:
  std::int64_t currentDisplayValue = 0;
};

}  // namespace Games::Shared
