/*
 * Fits a label's font size to its rectangle whenever the text or the rectangle changes, and can
 * then bring a group to its smallest size.
 */
#include "ShrinkToFit.h"

#include <algorithm>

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
  // Taken only once, since later the label holds a reduced size. Each fit starts from it, so a
  // shorter text grows back.
  if (fullSize == 0) fullSize = label->fontSize;
  label->fontSize = fullSize;
  const glm::vec2 room = Owner().Rect()->Size();
  const auto size = [&] { return label->TextBounds().Size(); };
  // Size 40 with a text 500 wide in a room of 400 becomes 32.
  if (size().x > room.x) label->fontSize *= room.x / size().x;
  // The space around the lines may lie outside. Smaller letters also break into fewer lines.
  while (label->wraps && size().y - label->fontSize / 2 > room.y && label->fontSize > 1) label->fontSize *= 0.95f;
  fittingSize = label->fontSize;
  if (!alike) return;
  auto all = alike->AllBelow<ShrinkToFit>();
  // A text not yet measured has 0 and would otherwise win as the smallest.
  std::erase_if(all, [](const ShrinkToFit* each) { return each->fittingSize == 0 || !each->Get<Label>(); });
  if (all.empty()) return;
  const auto smallest = std::ranges::min_element(all, {}, &ShrinkToFit::fittingSize);
  for (const ShrinkToFit* each : all) each->Get<Label>()->fontSize = (*smallest)->fittingSize;
}

}  // namespace Foundation
