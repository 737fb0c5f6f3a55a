#pragma once

#include "SimpleTextFieldCharPool.h"

namespace Vorq::Casino {

// A single line of pictures, one for each letter. It begins, ends or has its middle where its object stands, and scales
// the object so that it is neither too wide nor too high.
class SimpleTextField : public Component {
 public:
  void Describe(Fields& fields) override;

  const std::string& Text() const { return text; }
  void SetText(const std::string& value);
  // White leaves the letters as they are, until there has been another colour.
  Engine::Color Color() const { return textColor; }
  void SetColor(Engine::Color value);
  void PrecacheDynamicValue(const std::string& value);
  // Holds from the next text on.
  void SetMaxHeight(float height) { maxHeight = height; }

 protected:
  void OnCreated() override;
  void OnAnimated() override { SetColor(textColor); }

  virtual glm::vec2 SizeOf(SceneObject& letter) const = 0;
  virtual void Place(SceneObject& letter, float left) const = 0;
  // From what all letters measure together.
  virtual void Scale(glm::vec2 size);

 private:
  enum class Alignment { LEFT, RIGHT, CENTER };

  void Init();

  std::string glyphs;
  std::vector<Ref<SceneObject>> definitions;  // one for each of the glyphs
  std::string text;
  Engine::Color textColor;
  Alignment textAlign = Alignment::CENTER;
  float textKerning = 0;
  float maxWidth = 0, maxHeight = 0;  // 0 is no limit
  bool cacheOn = false;

  SimpleTextFieldCharPool pool;
  bool initialized = false;
  std::vector<Ref<SceneObject>> letters;
  std::optional<Engine::Color> shownColor;
};

// On a canvas, with images.
class SimpleTextFieldUI final : public SimpleTextField {
 public:
  void Describe(Fields& fields) override;

 protected:
  glm::vec2 SizeOf(SceneObject& letter) const override;
  void Place(SceneObject& letter, float left) const override;
  void Scale(glm::vec2 size) override;

 private:
  float forceScale = 0;  // whatever the text measures; 0 leaves it to the limits
};

// In a scene, with sprites.
class SimpleTextFieldSprite final : public SimpleTextField {
 protected:
  glm::vec2 SizeOf(SceneObject& letter) const override;
  void Place(SceneObject& letter, float left) const override;
};

}  // namespace Vorq::Casino
