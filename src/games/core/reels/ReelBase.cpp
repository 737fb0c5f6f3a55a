#include "ReelBase.h"

namespace Games::Shared {

Routine ReelBase::PlayClip(std::string clip, float speed, float startTime) {
  const Ref<ClipState> state = Clips() ? Clips()->State(clip) : nullptr;
  if (!state || speed <= 0) co_return;
  state->speed = speed;
  state->time = startTime;
  Clips()->Play(clip);
  co_await Seconds(state->Length() / speed - startTime);
  while (state->IsPlaying()) co_await NextFrame();
  Clips()->Pose(clip);
}

}  // namespace Games::Shared
