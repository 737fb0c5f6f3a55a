#pragma once

#include "../wilds/UVXJumpingWildsController.h"
#include "games/core/flow/scenes/ReelSceneController.h"

namespace Games::UmbrvXlo {

using namespace Shared;

// Adds to a scene with reels that it spins both sections as one.
template <class Scene>
class WithReelSections : public Scene {
 public:
  void Describe(Fields& fields) override {
    Scene::Describe(fields);
    fields(NAMED(listOfReelControllers));
  }

  std::vector<Ref<IReelController>> listOfReelControllers;  // the zozidu's first

 protected:
  std::vector<Ref<IReelController>> ReelControllers() const override { return listOfReelControllers; }

  void PreSpinDelayFinished(IDelayElement& step) override {
    if (const auto wilds = UVXJumpingWildsController::Instance()) wilds->HideJumpingWilds();
    Scene::PreSpinDelayFinished(step);
  }
};

class UVXReelSceneController : public WithReelSections<ReelSceneController> {};

}  // namespace Games::UmbrvXlo
