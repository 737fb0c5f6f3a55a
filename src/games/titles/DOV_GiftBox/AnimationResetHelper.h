#pragma once

#include "games/core/media/animation/AnimationPlayers.h"

namespace Games::DOV_GiftBox {

// Puts something back to where its clips begin, so that a parcel that is shown again is closed.
class AnimationResetHelper : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(resetOnEnable, resetOnAwake, resetOnStart, clipsToReset)); }

  bool resetOnEnable = false;
  bool resetOnAwake = false;
  bool resetOnStart = false;
  std::vector<Ref<Clip>> clipsToReset;  // of the animation player beside it

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnStarted() override;

 private:
  void Reset();
};

}  // namespace Games::DOV_GiftBox
