#pragma once

#include "games/core/anticipation/legacy/AnticipationSmartAnimation.h"
#include "games/core/reels/IReelController.h"

namespace Games::Vesk7_Kaldora {

// The first symbol of a near win is always greeted on the first reel.
class Vesk7AnticipationSmartAnimation : public Shared::AnticipationSmartAnimation {
 public:
  void Describe(Fields& fields) override;

  Ref<Shared::IReelController> reelController;

 protected:
  bool PlaySymbolAnimation(const Shared::AnticipationStatus& status, const Ref<Shared::Symbol>& symbol) override;
};

}  // namespace Games::Vesk7_Kaldora
