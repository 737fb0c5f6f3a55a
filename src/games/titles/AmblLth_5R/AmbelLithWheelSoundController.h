#pragma once

#include "games/bonuses/wheels/profiles/Wheel_Gen2.h"
#include "games/core/media/AudioHolder.h"

namespace Games::AmblLth_5R {

using namespace Shared;

// Clicks whenever a wedge of the wheel goes by, each time with another of its sounds.
class AmbelLithWheelSoundController : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(wheel, wheelClickSounds)); }

  static std::vector<float> GetWedgeAngles(int wedgeCount);
  void PlayWheelTickSounds(int wedgeCount);
  void StopWheelTickSounds();

  Ref<Wheel_Gen2> wheel;
  std::vector<Ref<AudioHolder>> wheelClickSounds;

 protected:
  void OnCreated() override;

 private:
  void WheelOnWheelSpinStarted(Wheel_Gen2& started) { PlayWheelTickSounds(started.wedgeCount); }
  void WheelOnWheelSpinComplete(Wheel_Gen2&) { StopWheelTickSounds(); }
  void WheelOnAngleReached(float angle);
  Ref<AudioHolder> GetNotPlayingClip();
  Routine WaitForCooldown(Ref<AudioHolder> holder, int id);

  std::map<int, std::vector<float>> wedgeAngles;  // for each number of wedges
  std::vector<Ref<AudioHolder>> notPlayingClips;
  std::vector<float> currentAngles;
  bool coolDown = false;
};

}  // namespace Games::AmblLth_5R
