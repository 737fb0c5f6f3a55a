#include "ShrinkToFit.h"

#include "engine/scenes/RectTransform.h"

namespace Foundation {

static const Registered<ShrinkToFit> registeredShrinkToFit;

void ShrinkToFit::LateUpdate() {
  const auto label = Get<Label>();
  if (label && label->text != fittedText) Fit();
}

void ShrinkToFit::Fit() {
  const auto label = Get<Label>();
  if (!label || !Owner().Rect()) return;
  fittedText = label->text;
  if (fullSize == 0) fullSize = label->fontSize;
  label->fontSize = fullSize;
  const float width = label->TextBounds().Size().x, room = Owner().Rect()->Size().x;
  if (width > room) label->fontSize *= room / width;
}

}  // namespace Foundation
