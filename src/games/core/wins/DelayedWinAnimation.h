#pragma once

#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/media/animation/DelayedAnimation.h"

namespace Games::Shared {

// Plays a clip only after spins that have won something in particular, and the next time the clip that ends it.
class DelayedWinAnimation : public DelayedAnimation {
 public:
  void Describe(Fields& fields) override;
  void InterruptReset(bool callDelayFinished) override;

  Ref<Clip> outroClip;
  Ref<WinsForwarder> winsForwarder;
  WinType winType = WinType::Unknown;
  std::string winName;

 protected:
  void OnCreated() override;
  // Chooses what comes next: the first clip, the one that ends it, or nothing.
  virtual void SetAnimation(std::optional<bool> useIntroClip);
  virtual void ProcessWins(const WinList& winList);

 private:
  Ref<Clip> introClip;
  std::string introAnimationName;
  std::string outroAnimationName;
};

}  // namespace Games::Shared
