#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "ClipRun.h"
#include "engine/objects/Owned.h"
#include "engine/scenes/Component.h"

namespace Engine {

// One clip of a player. What is set here holds for the running clip, and for the next time it is played:
//
//   const auto bounce = clips->State("ReelBounce");
//   bounce->speed = 2;
//   bounce->time = bounce->Length() / 2;
//   clips->Play("ReelBounce");
class ClipState final : public Object, public ClipRun {
 public:
  explicit ClipState(Ref<Clip> clip) : ClipRun(clip), name(clip->name) {}

  const std::string name;
  float speed = 1;  // 0 holds the clip, below 0 it runs backwards
  int layer = 0;    // where two clips move the same thing, the one on the higher layer wins
  bool IsPlaying() const { return isPlaying; }

 private:
  friend class ClipPlayer;
  bool isPlaying = false;
};

// Plays the clips of a scene object by name: reels, symbols, the presentations of games. A clip starts where its state
// stands, which is at its beginning unless somebody has set another time, and one that runs out stands at its beginning
// again. Its last pose stays.
//
// When player or object are switched off, all clips stop.
class ClipPlayer final : public Component {
 public:
  void Describe(Fields& fields) override;

  Ref<Clip> defaultClip;
  bool playOnEnable = false;  // the default clip

  // Stops what plays on the same layer. False when there is no such clip, or the object is switched off. A clip that
  // plays goes on.
  bool Play(std::string_view name);
  bool Play();
  void Stop(std::string_view name);
  void Stop();
  void Rewind(std::string_view name);
  bool IsPlaying(std::string_view name) const;
  bool IsPlaying() const;

  // Shows at once what the playing clips have for their times.
  void Sample();
  // Shows the clip at a time, or at its end, and leaves it stopped. Also on an object that is switched off.
  void Pose(std::string_view name, float time = -1);

  // Empty for an unknown name.
  Ref<ClipState> State(std::string_view name) const;
  Ref<Clip> Find(std::string_view name) const;
  const std::vector<Owned<ClipState>>& States() const;
  // In place of one that has the same name.
  void Add(Ref<Clip> clip);
  void Remove(std::string_view name);

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void Animate() override;

 private:
  static void Stop(ClipState& state);

  std::vector<Ref<Clip>> clips;
  mutable std::vector<Owned<ClipState>> states;  // made when first asked for
  mutable size_t knownClips = 0;
};

}  // namespace Engine
