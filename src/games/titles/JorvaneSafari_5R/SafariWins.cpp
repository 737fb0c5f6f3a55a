/*
 * Keeps the line away from jackpot wins, and finds the frame on a wild while starting its clip.
 */
#include "SafariWins.h"

namespace Games::JorvaneSafari_5R {

static const Registered<JorvaneSWinCycleController> registeredJorvaneSWinCycleController;
static const Registered<JorvaneSProgPaylineContainer> registeredJorvaneSProgPaylineContainer;

void JorvaneSWinCycleController::Describe(Fields& fields) {
  WinCycleController::Describe(fields);
  fields(NAMED(ignoreWait));
}

bool JorvaneSWinCycleController::HasPayline(const PatternCycleItem& win) const {
  // The text may stand anywhere in the name. A bonus win that has it is no jackpot here and is
  // left to the base rule.
  const bool isJackpot = !IsBonusWin(win) && win.name.find("Prog") != std::string::npos;
  return !isJackpot && WinCycleController::HasPayline(win);
}

void JorvaneSProgPaylineContainer::Describe(Fields& fields) {
  WildFramePaylines::Describe(fields);
  fields(NAMED(animationName, wildObjectName));
}

Ref<SpriteRenderer> JorvaneSProgPaylineContainer::FrameOf(const Symbol& wild) {
  const auto player = wild.Get<ClipPlayer>();
  if (!player) return {};
  // Asking for the frame also starts the clip, so the call is more than a lookup. A wild without a
  // player gets neither.
  player->Play(animationName);
  const SceneObject& object = wild.Owner();
  if (wildObjectName.empty()) return object.Children().empty() ? nullptr : object.Children()[0]->Get<SpriteRenderer>();
  return FindFrame(object, wildObjectName);
}

}  // namespace Games::JorvaneSafari_5R
