/*
 * Lays out a text, places it in the label's area and draws it in layers. Layout keeps its last
 * result with all that it was made from, and works anew only when something of that differs.
 * TextBounds calls Layout, and Draw calls TextBounds first, which is why Draw and DrawLayer may
 * read laid directly. The scale and frame of the last drawing tell the font whether the text is
 * changing its size.
 */
#include "Label.h"

#include "TextLayout.h"
#include "engine/drawing/Brush.h"
#include "engine/drawing/DrawingSettings.h"

namespace Engine {

static const Registered<Label> registeredLabel;

struct Label::Laid {
  std::string text;
  TextLayout::Style style;
  bool isEven;
  TextLayout layout;
};

Label::Label() { raycastTarget = false; }
Label::~Label() = default;

void Label::Describe(Fields& fields) {
  Graphic::Describe(fields);
  fields(NAMED(text, hasTags, font, glyphs, fontSize, wraps, alignment, verticalAlignment));
}

// Breaks a centred text where its lines become about equally long: a single word below them looks lost.
static TextLayout LayOutEvenly(std::string_view text, TextLayout::Style style) {
  TextLayout layout(text, style);
  const size_t lines = layout.Lines().size();
  // A width of 0 stands for a text that does not wrap.
  if (style.width <= 0 || lines < 2) return layout;
  // Halves the range between a width that fails and one that serves, and keeps the layout of the
  // narrowest that served. From 400 with letters of 40 it tries 200 first and stops after six
  // steps, when the range is 6.25 and so no more than 10.
  float tooNarrow = 0, wideEnough = style.width;
  while (wideEnough - tooNarrow > style.size / 4) {
    style.width = (tooNarrow + wideEnough) / 2;
    TextLayout narrower(text, style);
    // The count of lines alone is not enough: a line may also stick out of the width.
    const bool fits = narrower.Lines().size() == lines && narrower.Bounds().Size().x <= style.width;
    (fits ? wideEnough : tooNarrow) = style.width;
    if (fits) layout = std::move(narrower);
  }
  return layout;
}

// Code and clips may write any field at any time, so what has changed is found out when the text is needed.
const TextLayout& Label::Layout() const {
  const Ref<Engine::Font> usual = DrawingSettings::Current().font;
  const Ref<Engine::Font> used = font ? font : usual ? usual : &Engine::Font::Placeholder();
  // The area's width counts only when the text wraps, so resizing other labels does not lay them
  // out again.
  const TextLayout::Style style{used, glyphs, fontSize, wraps ? Area().Size().x : 0, hasTags};
  const bool isEven = alignment == Alignment::Center;
  if (!laid || laid->text != text || laid->style != style || laid->isEven != isEven) {
    laid =
        std::make_unique<Laid>(Laid{text, style, isEven, isEven ? LayOutEvenly(text, style) : TextLayout(text, style)});
  }
  return laid->layout;
}

Rect Label::TextBounds() const {
  const Rect bounds = Layout().Bounds(), area = Area();
  // Negative when the text is larger than the area. A centred text then sticks out equally on both
  // sides.
  const glm::vec2 room = area.Size() - bounds.Size();
  // The alignments serve as numbers: 1 takes half the room, so 200 in an area of 300 starts at 50.
  // The vertical one counts from the top while heights count from the bottom, hence the 1 minus.
  const glm::vec2 corner =
      area.min + room * glm::vec2(static_cast<float>(alignment) / 2, 1 - static_cast<float>(verticalAlignment) / 2);
  return {corner, corner + bounds.Size()};
}

void Label::Draw(Brush& brush) const {
  const Rect bounds = TextBounds();
  // The margin of one font size leaves room for ink outside the bounds, such as edges and shadows.
  if (text.empty() || color.a <= 0 || !brush.Sees({bounds.min - fontSize, bounds.max + fontSize})) return;
  const float scale = brush.PixelsPerUnit().y;
  // Only a label drawn in the frame before can be changing. One that has just appeared gets
  // letters of its exact size at once.
  const bool isChanging = scale != drawnScale && drawnFrame == Clock::Frame() - 1;
  drawnScale = scale;
  drawnFrame = Clock::Frame();
  using enum Engine::Font::Layer;
  for (const auto layer : {Shadow, Outline, Face}) {
    if (laid->style.font->Has(layer)) DrawLayer(brush, layer, bounds, isChanging);
  }
}

void Label::DrawLayer(Brush& brush, Engine::Font::Layer layer, const Rect& bounds, bool isChanging) const {
  Engine::Font& used = *laid->style.font;
  const TextLayout& layout = laid->layout;
  for (const TextLayout::Line& line : layout.Lines()) {
    // A line shorter than the longest one is shifted within the block by the same share as the
    // block within the area.
    const float indent = (bounds.Size().x - line.width) * static_cast<float>(alignment) / 2;
    const glm::vec2 start = bounds.min - layout.Bounds().min + glm::vec2(indent, line.y);
    for (size_t i = line.begin; i < line.end; ++i) {
      const TextLayout::Letter& letter = layout.Letters()[i];
      const glm::vec2 place = start + glm::vec2(letter.x, 0);
      const Color faded{1, 1, 1, color.a};
      if (letter.picture && layer == Engine::Font::Layer::Face) {
        // Centres the picture on the height of the capitals: with capitals 28 high, one of 20
        // stands 4 above the line.
        const glm::vec2 corner = place + glm::vec2(0, (used.CapitalHeight() * letter.size - letter.pictureSize.y) / 2);
        brush.Draw(*letter.picture, {corner, corner + letter.pictureSize}, faded);
      } else if (!letter.picture) {
        // A letter with a colour of its own takes only the opacity of the label's, so that it
        // fades along.
        used.Draw(brush, layer, {letter.character, place, letter.size, letter.color ? *letter.color * faded : color},
                  isChanging);
      }
    }
  }
}

}  // namespace Engine
