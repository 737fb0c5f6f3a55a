#pragma once

#include "games/core/conditions/IConditional.h"

namespace Games::Shared {

// Puts an object of the UI where the last condition that began to pass wants it: a meter that stands elsewhere during
// free games.
class ConditionalObjectPositioner final : public Component {
 public:
  struct ConditionalPosition {
    Ref<IConditional> conditional;
    glm::vec3 position{0};
    glm::vec3 scale{1};

    void Describe(Fields& fields) { fields(NAMED(conditional, position, scale)); }
    bool UsePosition() const { return conditional && conditional->Passes(); }
  };

  void Describe(Fields& fields) override { fields(NAMED(positions, controlObject)); }

  std::vector<ConditionalPosition> positions;
  Ref<SceneObject> controlObject;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Use(const ConditionalPosition& position);

  std::vector<Event<bool>> listeners;  // one for each position
};

}  // namespace Games::Shared
