#include "ClipPlayer.h"

#include <algorithm>
#include <span>

namespace Engine {

static const Registered<ClipPlayer> registeredClipPlayer;

void ClipPlayer::Describe(Fields& fields) { fields(NAMED(clips, defaultClip, playOnEnable)); }

void ClipPlayer::OnEnabled() {
  if (playOnEnable) Play();
}

void ClipPlayer::OnDisabled() { Stop(); }

bool ClipPlayer::Play() {
  if (defaultClip && !State(defaultClip->name)) Add(defaultClip);
  return defaultClip && Play(defaultClip->name);
}

bool ClipPlayer::Play(std::string_view name) {
  const Ref<ClipState> state = State(name);
  if (!state || !state->clip || !SwitchedOn() || !Owner().ActiveInScene()) return false;
  std::vector<Ref<ClipState>> cutOff;
  for (const auto& other : States()) {
    if (other.get() == state.Get() || other->layer != state->layer) continue;
    if (other->isPlaying && other->speed != 0) cutOff.push_back(other);
    Stop(*other);
  }
  if (!std::exchange(state->isPlaying, true)) {
    if (state->speed < 0 && state->time <= 0) state->time = state->Length();
    state->Begin();
  }
  for (const auto& other : cutOff) {
    if (other && state) other->GiveWay(*state, Owner(), other->speed < 0);
  }
  return true;
}

void ClipPlayer::Stop(ClipState& state) {
  state.isPlaying = false;
  state.time = 0;
}

void ClipPlayer::Stop() {
  for (const auto& state : States()) Stop(*state);
}

void ClipPlayer::Stop(std::string_view name) {
  if (const auto state = State(name)) Stop(*state);
}

void ClipPlayer::Rewind(std::string_view name) {
  if (const auto state = State(name)) state->time = 0;
}

bool ClipPlayer::IsPlaying(std::string_view name) const {
  const auto state = State(name);
  return state && state->isPlaying;
}

bool ClipPlayer::IsPlaying() const {
  for (const auto& state : std::span(States())) {
    if (state->isPlaying) return true;
  }
  return false;
}

void ClipPlayer::Animate() {
  if (!IsPlaying()) return;
  std::vector<ClipRun::Passed> passed;
  std::vector<Ref<ClipState>> finished;
  for (const auto& state : States()) {
    if (!state->isPlaying) continue;
    if (!state->Advance(double(Clock::FrameTime()) * state->speed, passed)) finished.push_back(state);
  }
  Sample();
  for (const auto& state : finished) {
    if (state) Stop(*state);
  }
  ClipRun::Call(*this, passed);
}

void ClipPlayer::Sample() {
  std::vector<Ref<ClipState>> playing;
  for (const auto& state : States()) {
    if (state->isPlaying) playing.push_back(state);
  }
  std::stable_sort(playing.begin(), playing.end(),
                   [](const auto& one, const auto& other) { return one->layer < other->layer; });
  for (const auto& state : playing) {
    if (state) state->Show(Owner());
  }
}

void ClipPlayer::Pose(std::string_view name, float time) {
  if (!IsPlaying(name)) Play(name);
  const Ref<ClipState> state = State(name);
  if (!state) return;
  const bool loops = std::exchange(state->loops, false);
  state->isPlaying = true;
  state->time = time < 0 ? state->Length() : time;
  state->Begin();  // somebody may have changed meanwhile what it shows
  Sample();
  if (!state) return;
  Stop(*state);
  state->loops = loops;
}

const std::vector<Owned<ClipState>>& ClipPlayer::States() const {
  for (size_t i = knownClips; i < clips.size(); ++i) {
    if (clips[i]) states.push_back(Make<ClipState>(clips[i]));
  }
  knownClips = clips.size();
  return states;
}

Ref<ClipState> ClipPlayer::State(std::string_view name) const {
  for (const auto& state : States()) {
    if (state->name == name) return state;
  }
  return nullptr;
}

Ref<Clip> ClipPlayer::Find(std::string_view name) const {
  const auto state = State(name);
  return state ? state->clip : nullptr;
}

void ClipPlayer::Add(Ref<Clip> clip) {
  Remove(clip->name);
  clips.push_back(clip);
}

void ClipPlayer::Remove(std::string_view name) {
  States();
  std::erase_if(states, [&](const auto& state) { return state->name == name; });
  std::erase_if(clips, [&](const Ref<Clip>& clip) { return clip && clip->name == name; });
  knownClips = clips.size();
}

}  // namespace Engine
