#pragma once

#include "ObjectSteps.h"
#include "engine/drawing/Material.h"

namespace Games::Shared {

// Moves objects to another layer, so that other cameras see them.
class DelayedSetObjectLayer final : public EffectStep {
 public:
  void Describe(Fields& fields) override { fields(NAMED(newLayer, setChildObjects, sceneObjects)); }

  int newLayer = 0;
  bool setChildObjects = true;
  std::vector<Ref<SceneObject>> sceneObjects;

 protected:
  void Rest() override;
};

// Brings pictures in front of others, or behind them.
class DelayedSetSortingOrder : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(renderersToUpdate, newOrder)); }

  std::vector<Ref<Renderer>> renderersToUpdate;
  int newOrder = 0;

 protected:
  void Perform() override;
};

// The same for groups.
class DelayedSetSortingGroupOrder final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(newOrder, groups)); }

  int newOrder = 0;
  std::vector<Ref<SortingGroup>> groups;

 protected:
  void Perform() override;
};

class DelayedSetSprite final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(newSprite, spriteRenderers)); }

  Ref<Sprite> newSprite;
  std::vector<Ref<SpriteRenderer>> spriteRenderers;

 protected:
  void Perform() override;
};

class DelayedSetMaterial final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(newMaterial, spriteRenderers)); }

  Ref<Material> newMaterial;
  std::vector<Ref<Renderer>> spriteRenderers;

 protected:
  void Perform() override;
};

// Gives an image another colour: when the step runs, or only when its flow is interrupted.
class DelayedSetImageColor final : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override { fields(NAMED(imageToSet, colorToSnapTo, performInInterrupt)); }

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  Ref<Image> imageToSet;
  Color colorToSnapTo;
  bool performInInterrupt = false;
};

// Takes the light off sprites, so that others stand out, until the clean-up.
class DelayedSpriteDimEffect final : public TimedStep, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dimAmount, fadeDuration, renderers)); }
  void Cleanup() override;

  float dimAmount = 0;  // how much of the light is left
  float fadeDuration = -1;
  std::vector<Ref<SpriteRenderer>> renderers;

 protected:
  void Perform() override;
  Routine DelayForTime() override;
  void Rest() override;

 private:
  void RecordColors();
  void SetLight(float share);

  std::vector<Color> initialColors;
};

}  // namespace Games::Shared
