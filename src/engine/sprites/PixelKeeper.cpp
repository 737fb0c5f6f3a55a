#include "PixelKeeper.h"

#include "engine/routines/Clock.h"

namespace Engine {

// Whoever only takes a picture of the screen now and then has all its pictures sharp.
void PixelKeeper::ForgetUnseen() {
  static constexpr long between = 60, kept = 30 * 60;  // frames
  static long first = 0, last = 0;                     // of those that were drawn one after another
  const long frame = Clock::Frame();
  if (frame > last + 1) first = frame;
  last = frame;
  if (frame % between != 0 || frame - kept < first) return;
  for (PixelKeeper* const each : all) each->Forget(frame - kept);
}

}  // namespace Engine
