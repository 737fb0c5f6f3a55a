/*
 * Puts a win on the cabinet's meter, counting up or at its final value at once, and fades music
 * frame by frame.
 */
#include "GiftBoxScreenBase.h"

namespace Games::Shared {

void GiftBoxScreenBase::SetWinMeter(bool rollup, std::int64_t value) {
  if (value == 0) return Cabinet().ClearWinMeter();
  const auto win = static_cast<double>(value == -1 ? giftBoxDataForwarder->Data().TotalOfWins() : value);
  Cabinet().SetSpinResult({.TotalWinnings = win, .SpinWinnings = win, .FreePlay = true, .WinThreshold = 1});
  Cabinet().SetRollupEnabled(rollup);
  Cabinet().PlayWinRollupAnimation();
  // The rollup is started in either case; without counting it is slammed straight to its end.
  if (!rollup) Cabinet().SlamRollup();
}

Routine FadingMusic::Fade(float duration, float startVolume, float endVolume) {
  for (float time = 0; time < duration; time += Clock::FrameTime()) {
    SetVolume(glm::mix(startVolume, endVolume, time / duration));
    co_await NextFrame();
  }
  // The last frame falls short of the full duration, so the end volume is set exactly. A duration
  // of 0 comes straight here.
  SetVolume(endVolume);
  if (startVolume > endVolume) StopAll();
}

}  // namespace Games::Shared
