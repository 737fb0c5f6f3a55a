#pragma once

#include "engine/Engine.h"
#include "engine/scenes/RectTransform.h"

namespace Integration::CabinetInterface {

// Places of the casino to which a game's animation may fly, or beside which a game's panel may stand.
enum class CrossLayerAnimationId {
  Undefined,
  ProgressivePanelMeterContainer,
  GameTriggeredProgressiveMenuIcon,
  GameTriggeredProgressivePanel,
  QuarroJackpotsMenuIcon,
  QuarroJackpotsPanel
};

// Marks such a place. The latest one with an id counts.
//
//   if (const auto target = CrossLayerAnimationTransform::Find(CrossLayerAnimationId::QuarroJackpotsPanel))
//     FlyTo(*target);
class CrossLayerAnimationTransform : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(transformId)); }

  static Ref<RectTransform> Find(CrossLayerAnimationId id);

  static inline Event<CrossLayerAnimationId, const Ref<RectTransform>&> TransformRegistered;
  static inline Event<CrossLayerAnimationId> TransformUnregistered;

 protected:
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  CrossLayerAnimationId transformId = CrossLayerAnimationId::Undefined;
};

}  // namespace Integration::CabinetInterface
