#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// Lets a clip change the picture of an object: the clip moves the index, and the picture of that place is shown.
class SpriteIndexRenderer : public Component {
 public:
  void Describe(Fields& fields) override;

  int SpriteIndex() const { return spriteIndex; }
  void SetSpriteIndex(int index);
  bool SpriteIndexValid() const { return spriteIndex >= 0 && spriteIndex < static_cast<int>(spritesToRender.size()); }
  // Chooses the nearest that there is, or none.
  void SetSpriteIndexValid(bool valid);

  std::vector<Ref<Sprite>> spritesToRender;

 protected:
  void OnCreated() override;
  void OnAnimated() override { Apply(); }

  // Where the object has its picture; nullptr when it has none.
  virtual Ref<Sprite>* Shown() const = 0;

 private:
  void Apply();

  int spriteIndex = -1;
  int lastSpriteIndex = -1;
};

// The picture of a sprite renderer.
class SpriteAnimationRenderer final : public SpriteIndexRenderer {
 protected:
  Ref<Sprite>* Shown() const override;
};

// The picture of an image.
class ImageAnimationRenderer final : public SpriteIndexRenderer {
 protected:
  Ref<Sprite>* Shown() const override;
};

}  // namespace Games::Shared
