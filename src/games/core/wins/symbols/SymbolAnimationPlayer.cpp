/*
 * Plays clips on symbols and brings the symbols back to a rest pose, at once or by a short glide.
 * PerformAnimation and BasicStopAnimation look up the symbol's clip player and go through the
 * virtual PlayAnimation, which starts a clip or only poses the symbol on a frame. Stopping may
 * start Settle, which blends scale and rotation over several frames; settling lists the glides
 * under way so that OnDisabled can end them. The synced variant overrides PlayAnimation and
 * BasicStopAnimation and keeps a list whose first entry lends its time to the others.
 */
#include "SymbolAnimationPlayer.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::Shared {

static const Registered<SymbolAnimationPlayer> registeredSymbolAnimationPlayer;
static const Registered<SyncedSymbolAnimationPlayer> registeredSyncedSymbolAnimationPlayer;

void SymbolAnimationPlayer::Describe(Fields& fields) {
  fields(NAMED(symbolAnimation, symbolPlayType, resetAnimation, resetPlayType, playbackSpeed,
               resetAnimationComponentOnPlay, applyAnimationOffset, symbolAnimationOffset, settleDuration));
}

Ref<ClipPlayer> SymbolAnimationPlayer::GetAnimationFromSymbol(const Symbol& symbol) const {
  // Without this check two empty clips would match the first clip player found, since an empty
  // clip counts as present below.
  if (!symbolAnimation && !resetAnimation) return nullptr;
  for (ClipPlayer* component : symbol.Owner().AllBelow<ClipPlayer>()) {
    const auto has = [&](const Ref<Clip>& clip) { return !clip || component->State(clip->name); };
    if (has(symbolAnimation) && has(resetAnimation)) return component;
  }
  return nullptr;
}

void SymbolAnimationPlayer::PerformAnimation(Symbol& symbol) {
  const Ref<ClipPlayer> component = GetAnimationFromSymbol(symbol);
  if (!component || !symbolAnimation) return;
  component->Stop();
  PlayAnimation(component, symbolAnimation, symbolPlayType);
}

std::optional<float> SymbolAnimationPlayer::DurationOn(Symbol& symbol) const {
  // Zero makes the caller report at once, as a pose takes no time. An empty result stands for a
  // looping clip, whose end is never reported.
  if (!symbolAnimation || symbolPlayType != PlayType::Normal || !GetAnimationFromSymbol(symbol)) return 0;
  return symbolAnimation->loops ? std::optional<float>() : symbolAnimation->length;
}

void SymbolAnimationPlayer::PlayAnimation(const Ref<ClipPlayer>& component, const Ref<Clip>& clip, PlayType playType) {
  if (!component || !clip) return;
  if (resetAnimationComponentOnPlay) {
    component->SwitchOn(false);
    component->SwitchOn(true);
  }
  if (playType == PlayType::Normal) {
    const Ref<ClipState> state = component->State(clip->name);
    if (!state) return;
    state->speed = playbackSpeed;
    // Played backwards, a clip of 2 seconds starts at 2 and runs towards 0.
    state->time = playbackSpeed < 0 ? clip->length : 0;
    if (applyAnimationOffset) component->Owner().localPosition = {0, 0, -symbolAnimationOffset};
    component->Play(clip->name);
  } else {
    const float time = playType == PlayType::FirstFrame ? 0 : clip->length;
    AnimationExtensions::SampleAnimationWithoutPlaying(component, clip, time);
  }
}

void SymbolAnimationPlayer::BasicStopAnimation(Symbol& symbol) {
  const Ref<ClipPlayer> component = GetAnimationFromSymbol(symbol);
  if (!component) return;
  const bool movesOtherwise = symbolAnimation && component->IsPlaying() && !component->IsPlaying(symbolAnimation->name);
  if (movesOtherwise) return;  // it has landed, and dances by now
  SceneObject& object = component->Owner();
  // Read before Stop and the pose below, which may change them: a glide starts from these values.
  const auto scale = object.localScale;
  const auto rotation = object.localRotation;
  component->Stop();
  if (applyAnimationOffset) object.localPosition = {};
  if (resetAnimation) {
    PlayAnimation(component, resetAnimation, resetPlayType);
  } else {
    PlayAnimation(component, symbolAnimation, PlayType::LastFrame);
  }
  const bool isAtRest = object.localScale == scale && object.localRotation == rotation;
  if (settleDuration > 0 && !isAtRest) StartRoutine(Settle(component, scale, rotation));
}

// From where the symbol was to where it is now. It may move again meanwhile, or leave the reel.
Routine SymbolAnimationPlayer::Settle(Ref<ClipPlayer> component, glm::vec3 scale, glm::quat rotation) {
  SceneObject& object = component->Owner();
  const SceneObject* const place = object.Parent();
  const auto restScale = object.localScale;
  const auto restRotation = object.localRotation;
  const double begin = Clock::Now();
  settling.push_back(component);
  // An empty component ends the loop before object is read. A new clip or another parent ends it
  // too, and the symbol then keeps the pose it has.
  while (component && !component->IsPlaying() && object.Parent() == place) {
    // With a settleDuration of 0.5, 0.2 seconds give a share of 0.4. The cap makes the last share
    // exactly 1, so the rest pose is reached and the check below ends the loop.
    const float share = std::min(1.0f, static_cast<float>(Clock::Now() - begin) / settleDuration);
    object.localScale = glm::mix(scale, restScale, share);
    object.localRotation = glm::slerp(rotation, restRotation, share);
    if (share == 1) break;
    co_await NextFrame();
  }
  std::erase(settling, component);
}

void SymbolAnimationPlayer::OnDisabled() {
  for (const auto& component : std::exchange(settling, {})) {
    if (component) PlayAnimation(component, resetAnimation ? resetAnimation : symbolAnimation, PlayType::LastFrame);
  }
}

// In step

void SyncedSymbolAnimationPlayer::PlayAnimation(const Ref<ClipPlayer>& component, const Ref<Clip>& clip,
                                                PlayType playType) {
  SymbolAnimationPlayer::PlayAnimation(component, clip, playType);
  if (!component || !clip || playType != PlayType::Normal) return;
  const auto isThis = [&](const TimeReference& each) { return each.component == component; };
  const Ref<ClipState> state = component->State(clip->name);
  auto& references = animationTimeReferences;
  if (std::none_of(references.begin(), references.end(), isThis)) references.push_back({component, state});
  if (!state || !references.front().state) return;
  // A symbol that joins when the first one is at 0.7 seconds jumps from its own start to 0.7.
  state->time = references.front().state->time;
  component->Sample();
}

void SyncedSymbolAnimationPlayer::BasicStopAnimation(Symbol& symbol) {
  // Has to come first: a reset clip played normally enters the list through PlayAnimation, and the
  // erase below takes it out again. If the first entry goes, the next one sets the time.
  SymbolAnimationPlayer::BasicStopAnimation(symbol);
  const Ref<ClipPlayer> component = GetAnimationFromSymbol(symbol);
  std::erase_if(animationTimeReferences,
                [&](const TimeReference& each) { return !each.component || each.component == component; });
}

}  // namespace Games::Shared
