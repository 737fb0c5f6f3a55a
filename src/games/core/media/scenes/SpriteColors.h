#pragma once

#include "games/core/media/ISetColor.h"

namespace Games::Shared {

// Takes light off the sprite beside it and gives it back. Who takes it twice gives it back twice.
class SpriteDimEffect : public Component {
 public:
  void Describe(Fields& fields) override;

  void ApplyDim();
  void ResetDim();

  float dimAmount = 0.5f;  // how much of the light is left

 protected:
  void OnCreated() override { Initialize(); }
  virtual void Initialize();

 private:
  Ref<SpriteRenderer> spriteRenderer;
  std::vector<Color> previousColors;  // the one to go back to last
  Color brightColor;
};

// Gives several sprites the same colour.
class SetSpriteRendererColor final : public Component, public virtual ISetColor {
 public:
  void Describe(Fields& fields) override { fields(NAMED(spriteRenderers)); }
  void SetColor(Color color) override;

  std::vector<Ref<SpriteRenderer>> spriteRenderers;
};

}  // namespace Games::Shared
