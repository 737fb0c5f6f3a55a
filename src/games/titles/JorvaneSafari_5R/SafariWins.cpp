#include "SafariWins.h"

#include "platform/Log.h"

namespace Games::JorvaneSafari_5R {

static const Registered<JorvaneSWinCycleController> registeredJorvaneSWinCycleController;
static const Registered<JorvaneSProgPaylineContainer> registeredJorvaneSProgPaylineContainer;

void JorvaneSWinCycleController::Describe(Fields& fields) {
  WinCycleController::Describe(fields);
  fields(NAMED(ignoreWait));
}

bool JorvaneSWinCycleController::HasPayline(const PatternCycleItem& win) const {
  const bool isJackpot = !IsBonusWin(win) && win.name.find("Prog") != std::string::npos;
  return !isJackpot && WinCycleController::HasPayline(win);
}

void JorvaneSProgPaylineContainer::Describe(Fields& fields) {
  WildFramePaylines::Describe(fields);
  fields(NAMED(animationName, wildObjectName));
}

static Ref<SpriteRenderer> FindFrame(const SceneObject& wild, const std::string& name) {
  for (SpriteRenderer* const picture : wild.AllBelow<SpriteRenderer>(true)) {
    if (picture->Owner().name == name) return picture;
  }
  return {};
}

Ref<SpriteRenderer> JorvaneSProgPaylineContainer::FrameOf(const Symbol& wild) {
  const auto player = wild.Get<ClipPlayer>();
  if (!player) return {};
  player->Play(animationName);
  const SceneObject& object = wild.Owner();
  if (wildObjectName.empty()) return object.Children().empty() ? nullptr : object.Children()[0]->Get<SpriteRenderer>();
  auto frame = FindFrame(object, wildObjectName);
  if (!frame) frame = FindFrame(object, "WMWinBox");
  if (!frame) Platform::Log::Warning("Missing Wild Win Box!");
  return frame;
}

}  // namespace Games::JorvaneSafari_5R
