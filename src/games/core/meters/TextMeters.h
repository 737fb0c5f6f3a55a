#pragma once

#include "RollupMeterBase.h"

namespace Games::Shared {

// Meters that write their value into texts: those that they are given, or else the one beside them.

class TextRollupMeter : public RollupMeterBase {
 public:
  void Describe(Fields& fields) override;

  void SetValue(std::int64_t value) override;

  std::vector<Ref<Label>> textComponents;
  bool updateRollupValuesInSet = true;  // the next count begins at the value that was set

 protected:
  void OnCreated() override;
  void ValueChanged(std::int64_t newMeterValue) override;
  virtual void UpdateTextValue(std::int64_t value, bool keepZeros);
};
class RichTextRollupMeter : public TextRollupMeter {};

// Also writes into the text beside it when it is given others.
class PlainTextRollupMeter : public TextRollupMeter {
 protected:
  void OnCreated() override;
};

// Without a count.
class TextBasicMeter : public MeterBase {
 public:
  void Describe(Fields& fields) override;

  void SetValue(std::int64_t value) override;
  void ChangeValue(std::int64_t value) override { SetValue(value); }

  Ref<Label> textComponent;

 protected:
  void OnCreated() override;
};
class RichTextBasicMeter : public TextBasicMeter {};
class PlainTextBasicMeter : public TextBasicMeter {};

class RichTextIncrementalRollupMeter : public IncrementalRollupMeterBase {
 public:
  void Describe(Fields& fields) override;

  void SetValue(std::int64_t value) override;

  Ref<Label> textComponent;
  int fixedIncrementAmount = 0;

 protected:
  void OnCreated() override;
  int IncrementAmount() const override { return fixedIncrementAmount; }
  void ValueChanged(std::int64_t newMeterValue) override;

 private:
  void Show(std::int64_t value, bool keepZeros);
};

}  // namespace Games::Shared
