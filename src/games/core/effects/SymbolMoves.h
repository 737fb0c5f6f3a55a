#pragma once

#include "games/core/media/animation/AnimationExtensions.h"
#include "games/core/media/sprites/SpriteSequencePlayer.h"
#include "games/core/reels/symbols/Symbol.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// What moves a symbol: a player of its own, else that of a part which has the symbol's name.
template <class Player>
Player* PlayerOf(const Symbol& symbol) {
  if (Player* const own = symbol.Get<Player>()) return own;
  const auto parts = symbol.Owner().AllBelow<Player>();
  const auto named = std::ranges::find(parts, symbol.symbolName, [](const Player* each) { return each->Owner().name; });
  return named == parts.end() ? nullptr : *named;
}

// Symbols move when their reel has landed: a scatter flashes, a wild settles. As a step of a flow it waits for them. A
// subclass says which symbol plays what. They do so with clips or flip-books, which is what the player plays.
template <class Player>
class SymbolMovesBase : public Step {
 protected:
  void Perform() override;
  // Brings all of them to the end of what they play.
  void Rest() override;
  virtual void ReelsStarted() { InterruptReset(false); }
  // Waits for what plays now, and leaves it to itself then.
  virtual Routine MonitorSmartAnimationClips();

  // False when the symbol cannot play that, or plays it already.
  bool Play(const Symbol& symbol, const std::string& name);
  // How long they still take. Forgets those that have ended.
  float TimeLeft();

  // Who plays what, since the reels have started.
  std::vector<std::pair<Ref<Player>, std::string>> playingAnimations;
};

// The same words for clips and flip-books. One that repeats itself has no end that anybody could wait for.
inline bool StartMove(ClipPlayer& player, const std::string& clip) {
  return !player.IsPlaying(clip) && player.Play(clip);
}
inline void EndMove(ClipPlayer& player, const std::string& clip) { player.Pose(clip); }
inline float LongestMove(const ClipPlayer& player, const std::string& clip, float longestSoFar) {
  const auto state = player.State(clip);
  return state->loops ? longestSoFar : std::max(longestSoFar, state->Length() - static_cast<float>(state->time));
}

inline bool StartMove(SpriteSequencePlayer& player, const std::string& sequence) { return player.Play(sequence); }
inline void EndMove(SpriteSequencePlayer& player, const std::string&) { player.Stop(false); }
// The last one counts.
inline float LongestMove(const SpriteSequencePlayer& player, const std::string&, float longestSoFar) {
  return player.currentSequence->loop ? longestSoFar : player.currentSequence->Duration();
}

template <class Player>
bool SymbolMovesBase<Player>::Play(const Symbol& symbol, const std::string& name) {
  Player* const player = PlayerOf<Player>(symbol);
  if (!player || !StartMove(*player, name)) return false;
  playingAnimations.emplace_back(player, name);
  return true;
}

template <class Player>
float SymbolMovesBase<Player>::TimeLeft() {
  std::erase_if(playingAnimations,
                [](const auto& playing) { return !playing.first || !playing.first->IsPlaying(playing.second); });
  float longest = 0;
  for (const auto& [player, name] : playingAnimations) longest = LongestMove(*player, name, longest);
  return longest;
}

template <class Player>
void SymbolMovesBase<Player>::Perform() {
  if (playingAnimations.empty()) return Finish();
  StopRoutines();
  StartRoutine(MonitorSmartAnimationClips());
}

template <class Player>
Routine SymbolMovesBase<Player>::MonitorSmartAnimationClips() {
  const float seconds = TimeLeft();
  if (!playingAnimations.empty()) co_await Seconds(seconds);
  playingAnimations.clear();
  Finish();
}

template <class Player>
void SymbolMovesBase<Player>::Rest() {
  StopRoutines();
  for (const auto& [player, name] : std::exchange(playingAnimations, {})) {
    if (player) EndMove(*player, name);
  }
}

}  // namespace Games::Shared
