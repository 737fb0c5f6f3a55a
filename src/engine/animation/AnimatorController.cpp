/*
 * Loads animator controllers from their JSON files, with each nested type naming the fields it
 * reads, and answers questions about their parameters and clips.
 */
#include "AnimatorController.h"

#include <algorithm>

#include "engine/content/Fields.h"

namespace Engine {

static std::unique_ptr<Asset> ReadController(const AssetFile& file) {
  auto controller = std::make_unique<AnimatorController>();
  const SceneLoader loader(file.bundle, file.name);
  loader.Read(file.bytes, [&](const ContentValue& content) { LoadField(*controller, content, loader); });
  return controller;
}
static const AssetClass controllerFiles(".animator.json", &ReadController);

// The keys in the files are the names of these members, so renaming a member here or in the other
// lists changes what a file must say.
void AnimatorController::Parameter::Describe(Fields& fields) { fields(NAMED(name, value, isTrigger)); }

void AnimatorController::Condition::Describe(Fields& fields) { fields(NAMED(parameter, is, value)); }

void AnimatorController::Transition::Describe(Fields& fields) { fields(NAMED(to, exitTime, conditions)); }

void AnimatorController::State::Describe(Fields& fields) {
  fields(NAMED(name, clip, speed, speedParameter, transitions));
}

void AnimatorController::Describe(Fields& fields) { fields(NAMED(states, parameters, transitions)); }

// Compares the text itself, not the hashes that Animator uses.
bool AnimatorController::HasParameter(std::string_view name) const {
  return std::any_of(parameters.begin(), parameters.end(), [&](const Parameter& each) { return each.name == name; });
}

std::vector<Ref<Clip>> AnimatorController::Clips() const {
  std::vector<Ref<Clip>> clips;
  for (const State& state : states) {
    // States without a clip are skipped, and the order is that of first use: A, none, B, A gives
    // A, B.
    if (state.clip && std::find(clips.begin(), clips.end(), state.clip) == clips.end()) clips.push_back(state.clip);
  }
  return clips;
}

}  // namespace Engine
