#pragma once

#include "RollingMeter.h"

namespace Integration::ProgressiveInterface {

// Keeps meters that stand together, such as the steps of a jackpot's ladder, at one scale: the smallest that any of
// them needs.
class MeterScaleController : public Component {
 public:
  struct OdoMeters {
    std::vector<Ref<RollingMeter>> meters;
    std::map<RollingMeter*, float> scales = {};  // of those that have said what they need
    void Describe(Fields& fields) { fields(NAMED(meters)); }
  };

  void Describe(Fields& fields) override { fields(NAMED(rollupMeters)); }

  std::vector<OdoMeters> rollupMeters;  // a meter may belong to several

 protected:
  void OnCreated() override;

 private:
  void OdoRollupMeter_ScalingAdjusted(RollingMeter& sender, float newScale);
};

// The same, as content for meters with pictures calls it.
class UvMeterScaleController : public MeterScaleController {};

}  // namespace Integration::ProgressiveInterface
