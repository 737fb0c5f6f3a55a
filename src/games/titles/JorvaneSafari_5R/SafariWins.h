#pragma once

#include "games/bonuses/kingstacks/progressives/WildFrames.h"
#include "games/core/wins/legacy/WinCycleController.h"

namespace Games::JorvaneSafari_5R {

using namespace Shared;

// Jackpots have frames instead of a line: they are named "Prog…".
class JorvaneSWinCycleController : public WinCycleController {
 public:
  void Describe(Fields& fields) override;

  bool ignoreWait = false;  // one win follows the other at once

 protected:
  bool HasPayline(const PatternCycleItem& win) const override;
  bool WaitsBetweenWins() const override { return !ignoreWait; }
};

// A wild on a line plays a clip, in a frame of its own. Other wins have plain frames.
class JorvaneSProgPaylineContainer : public WildFramePaylines {
 public:
  void Describe(Fields& fields) override;

  std::string animationName;
  std::string wildObjectName;  // of the frame; without a name it is the first thing on the wild

 protected:
  Ref<SpriteRenderer> FrameOf(const Symbol& wild) override;
};

}  // namespace Games::JorvaneSafari_5R
