#pragma once

#include "engine/Engine.h"

namespace Vorq::Cabinet {

// Marks where on the dash something may be laid over a button, such as a hand that points at it.
class DashCustomContent : public Component {
 public:
  enum class CustomDashPositions { Spin, MaxBet, IncreaseBet, DecreaseBet, GameRules };
  struct CustomDashInfo {
    CustomDashPositions positionType = CustomDashPositions::Spin;
    Ref<SceneObject> position;
    void Describe(Fields& fields) { fields(NAMED(positionType, position)); }
  };

  void Describe(Fields& fields) override { fields(NAMED(customDashPositions)); }
  // Empty where the dash has no such place.
  Ref<SceneObject> GetPositionObject(CustomDashPositions type) const;

 private:
  std::vector<CustomDashInfo> customDashPositions;
};

}  // namespace Vorq::Cabinet
