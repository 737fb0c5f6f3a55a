#include "PictureSteps.h"

#include "games/core/TellEach.h"

namespace Games::Shared {

static const Registered<DelayedSetObjectLayer> registeredDelayedSetObjectLayer;
static const Registered<DelayedSetSortingOrder> registeredDelayedSetSortingOrder;
static const Registered<DelayedSetSortingGroupOrder> registeredDelayedSetSortingGroupOrder;
static const Registered<DelayedSetSprite> registeredDelayedSetSprite;
static const Registered<DelayedSetMaterial> registeredDelayedSetMaterial;
static const Registered<DelayedSetImageColor> registeredDelayedSetImageColor;
static const Registered<DelayedSpriteDimEffect> registeredDelayedSpriteDimEffect;

void DelayedSetObjectLayer::Rest() {
  TellEach(sceneObjects, "SetLayer", [this](SceneObject& object) { object.SetLayer(newLayer, setChildObjects); });
}

void DelayedSetSortingOrder::Perform() {
  TellEach(renderersToUpdate, "sorting order", [this](Renderer& each) { each.sortingOrder = newOrder; });
  Finish();
}

void DelayedSetSortingGroupOrder::Perform() {
  TellEach(groups, "sorting order", [this](SortingGroup& each) { each.sortingOrder = newOrder; });
  Finish();
}

void DelayedSetSprite::Perform() {
  TellEach(spriteRenderers, "sprite", [this](SpriteRenderer& each) { each.sprite = newSprite; });
  Finish();
}

void DelayedSetMaterial::Perform() {
  TellEach(spriteRenderers, "material", [this](Renderer& each) { each.material = newMaterial; });
  Finish();
}

void DelayedSetImageColor::PerformDelayAction(const DelayCallback& delayFinished) {
  if (!performInInterrupt && imageToSet) imageToSet->color = colorToSnapTo;
  delayFinished(*this);
}

void DelayedSetImageColor::InterruptReset(bool) {
  if (performInInterrupt && imageToSet) imageToSet->color = colorToSnapTo;
}

void DelayedSpriteDimEffect::Perform() {
  RecordColors();
  fadeDuration > 0 ? TimedStep::Perform() : Finish();
}

Routine DelayedSpriteDimEffect::DelayForTime() {
  for (float elapsed = 0; elapsed < fadeDuration;) {
    co_await NextFrame();
    elapsed += Clock::FrameTime();
    SetLight(1 - elapsed * (1 - dimAmount) / fadeDuration);
  }
}

void DelayedSpriteDimEffect::Rest() {
  StopRoutines();
  SetLight(dimAmount);
}

void DelayedSpriteDimEffect::Cleanup() {
  StopRoutines();
  SetLight(1);
}

void DelayedSpriteDimEffect::RecordColors() {
  if (initialColors.size() == renderers.size()) return;
  initialColors.clear();
  for (const auto& each : renderers) initialColors.push_back(each ? each->color : Color());
}

void DelayedSpriteDimEffect::SetLight(float share) {
  RecordColors();
  for (size_t i = 0; i < renderers.size(); ++i) {
    if (renderers[i]) renderers[i]->color = initialColors[i] * Color{share, share, share, 1};
  }
}

}  // namespace Games::Shared
