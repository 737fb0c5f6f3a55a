/*
 * Moves and scales one object when a condition starts to pass. Enabling hooks one listener to each
 * position's condition and also applies those that pass already; disabling unhooks them. When a
 * condition stops passing, the object stays where it is.
 */
#include "ConditionalObjectPositioner.h"

#include "engine/scenes/RectTransform.h"

namespace Games::Shared {

static const Registered<ConditionalObjectPositioner> registeredConditionalObjectPositioner;

void ConditionalObjectPositioner::OnEnabled() {
  for (size_t i = 0; i < positions.size(); ++i) {
    // Holds the index, so it reads the position as it is when the condition changes.
    listeners.push_back({this, [this, i](bool passes) {
                           if (passes) Use(positions[i]);
                         }});
    if (positions[i].conditional) positions[i].conditional->ConditionChangedEvent.Add(listeners[i]);
    // Later entries overwrite earlier ones: if the first and third pass now, the third stays.
    if (positions[i].UsePosition()) Use(positions[i]);
  }
}

void ConditionalObjectPositioner::OnDisabled() {
  for (size_t i = 0; i < listeners.size(); ++i) {
    if (positions[i].conditional) positions[i].conditional->ConditionChangedEvent.Remove(listeners[i]);
  }
  listeners.clear();
}

void ConditionalObjectPositioner::Use(const ConditionalPosition& position) {
  RectTransform& rect = controlObject->EnsureRect();
  rect.SetAnchoredPosition(position.position);
  controlObject->localPosition.z = position.position.z;
  controlObject->localScale = position.scale;
}

}  // namespace Games::Shared
