#pragma once

#include "ProgressiveMeterBase.h"

namespace Integration::ProgressiveInterface {

// Shows a jackpot as a plain text.
class SimpleProgressiveMeter : public ProgressiveMeterBase {
 public:
  void Describe(Fields& fields) override;

  void SetMeter(std::int64_t resetAmount) override;
  void ChangeMeter(std::int64_t currentAmount, float, std::int64_t) override { SetMeter(currentAmount); }

 protected:
  void OnCreated() override;

 private:
  std::string formatString = "N0";
  Ref<Label> tmpReference;  // the label beside the meter, when there is none
};

}  // namespace Integration::ProgressiveInterface
