#pragma once

#include "IReelContainer.h"

namespace Games::Shared {

// The reels as their scene drives them. Where they stop they learn from the server's reply by themselves.
class IReelController {
 public:
  virtual ~IReelController() = default;

  virtual Ref<IReelContainer> ReelContainer() const = 0;
  virtual bool IsSpinning() const = 0;  // any of them is not at rest
  virtual bool WillLand() const = 0;    // they spin, and all know where to stop
  // The server has yet to describe them. Until then they stay empty, and no spin moves them.
  virtual bool AwaitsStrips() const { return false; }

  virtual void PrepareSpin() = 0;
  virtual void Spin() = 0;
  // Lands all reels as soon as possible. False when nothing spins.
  virtual bool Slam() = 0;
  // Puts the reels back to where they were before the spin, without any event.
  virtual void CancelSpin() = 0;
};

}  // namespace Games::Shared
