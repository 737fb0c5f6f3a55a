#pragma once

#include "games/core/anticipation/presentations/SmartAnimationPresentation.h"

namespace Games::YorrinDl_5R {

using namespace Shared;

// Symbols that have landed move while more of them may come. When a reel lands without one, they give up. The second
// and the fourth reel never have any, so nobody is disappointed by these.
class YorrinDellSmartAnimationPresentation : public SmartAnimationPresentation {
 public:
  void Describe(Fields& fields) override;

  Ref<Clip> smartResetClip;

 protected:
  bool PerformSmarts(const Ref<IAnticipationPattern>& anticipationPattern, int stoppedReel) override;

 private:
  static constexpr std::array ineligibleReels{1, 3};
};

}  // namespace Games::YorrinDl_5R
