/*
 * Small calls that do nothing when the scene object they need is missing, so the callers can do
 * without their own tests. At does the same for lists.
 */
#pragma once

#include "engine/scenes/Switch.h"
#include "engine/text/Label.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/data/ShortCoins.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/media/animation/AnimationExtensions.h"

// What the stories of this newspaper do all the time, with things that a scene may leave out.
namespace Games::BramboQuist {

using namespace Games::Shared;
using AnimationExtensions::PlayFromStart;

inline std::string CoinsWon(std::int64_t amount) { return ShortCoins(amount) + " COINS WON!"; }

inline void Write(const Ref<Label>& label, const std::string& text) {
  if (label) label->text = text;
}
inline void Tell(const Ref<SetableCondition>& condition, bool passes) {
  if (condition) condition->SetPasses(passes);
}

inline void Sound(const Ref<AudioHolder>& sound) {
  if (sound) sound->PlayOneShot();
}
inline void BeginSound(const Ref<AudioHolder>& sound) {
  if (sound) sound->Play();
}
inline void EndSound(const Ref<AudioHolder>& sound) {
  if (sound) sound->StopAll(true);
}

inline void ShowClip(const Ref<ClipPlayer>& player, const Ref<Clip>& clip, float time = -1) {
  if (!AnimationExtensions::EnsureClip(player, clip)) return;
  // Ends what is playing before the pose is set, so that the clip stands still at that time.
  player->Stop();
  player->Pose(clip->name, time);
}

// Returns a copy, or an empty T for an index outside the list: a null Ref, a 0, an empty list.
// That is why calls can be nested, as in At(At(wins, round), i).
template <class T>
T At(const std::vector<T>& list, int index) {
  return index >= 0 && index < static_cast<int>(list.size()) ? list[static_cast<size_t>(index)] : T();
}

}  // namespace Games::BramboQuist
