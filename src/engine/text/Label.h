#pragma once

#include <memory>

#include "Font.h"
#include "SpriteGlyphs.h"
#include "engine/ui/Graphic.h"

namespace Engine {

class Brush;
class TextLayout;

// A text in a rectangle, on a canvas or anywhere in a scene, where a SortingGroup says what it lies in front of.
// Touches go through it, unless raycastTarget is set.
//
//   { "Engine.Label": { "text": "<sprite name=\"Coin\"> 1,500", "font": "WinFont", "fontSize": 48 } }
class Label final : public Graphic {
 public:
  Label();
  ~Label() override;
  void Describe(Fields& fields) override;

  std::string text;          // TextLayout lists the tags that it may have
  bool hasTags = true;       // off for what players write, such as names
  Ref<Engine::Font> font;    // the project's, when there is none
  Ref<SpriteGlyphs> glyphs;  // pictures among the letters
  float fontSize = 36;
  bool wraps = true;  // at blanks, to stay within the width of the rectangle

  enum class Alignment { Left, Center, Right };
  Alignment alignment = Alignment::Center;
  enum class VerticalAlignment { Top, Middle, Bottom };
  VerticalAlignment verticalAlignment = VerticalAlignment::Middle;

  // What the text takes up in the object's own space, as everything stands now.
  Rect TextBounds() const;

  void Draw(Brush& brush) const override;

 private:
  struct Laid;

  const TextLayout& Layout() const;
  void DrawLayer(Brush& brush, Engine::Font::Layer layer, const Rect& bounds, bool isChanging) const;

  mutable std::unique_ptr<Laid> laid;
  mutable float drawnScale = 0;
  mutable long drawnFrame = 0;
};

}  // namespace Engine
