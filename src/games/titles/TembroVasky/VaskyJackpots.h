#pragma once

#include "games/bonuses/jackpotmarks/legacy/LegacyMarksOnDemand.h"

namespace Games::TembroVasky {

using namespace Shared;

// Marks give way to a king stack for a while.
class VaskyDelayedGmjFadeController : public TimedStep {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<ClipPlayer>> overlayAnimations;
  Ref<KingStackController> kingStackController;
  std::string gmj_fade_animation_name, gmj_reset_animation_name;

 protected:
  Routine DelayForTime() override { return PlayFadeOutAnimations(); }
  void Rest() override;

 private:
  Routine PlayFadeOutAnimations();
};

}  // namespace Games::TembroVasky
