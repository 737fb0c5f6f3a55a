/*
 * Draws a sprite into its rectangle, whole or in part. Draw settles the area and the patch, then
 * hands over to DrawClock for a hand that is still turning, or to DrawSlices for the rest. Both
 * describe places as shares of the rectangle from 0 to 1, so the same numbers lead to the picture.
 */
#include "Image.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/constants.hpp>

#include "engine/drawing/Brush.h"

namespace Engine {

static const Registered<Image> registeredImage;

void Image::Describe(Fields& fields) {
  Graphic::Describe(fields);
  fields(NAMED(sprite, fillDirection, fillAmount, border, preserveAspect));
}

void Image::Draw(Brush& brush) const {
  Rect area = Area();
  if (!sprite || fillAmount <= 0) return;
  if (preserveAspect) {
    const glm::vec2 fits = area.Size() / sprite->Size();
    const glm::vec2 half = sprite->Size() * std::min(fits.x, fits.y) * 0.5f;
    area = {area.Center() - half, area.Center() + half};
  }
  if (!brush.Sees(area)) return;
  const bool isSliced = border != Rect();
  // With a border the picture is asked for at the sprite's own size, since its corners aren't
  // stretched; without one, at the size it fills.
  const Patch& patch = sprite->PatchFor((isSliced ? sprite->Size() : area.Size()) * brush.PixelsPerUnit());
  // The comparison needs both clock directions to stand last in Fill. A full clock is drawn as a
  // plain picture.
  if (fillDirection >= Fill::Clockwise && fillAmount < 1) return DrawClock(brush, patch, area);
  DrawSlices(brush, patch, area);
}

// The part of the rectangle that the fill has reached.
static Rect Filled(const Rect& area, Image::Fill direction, float amount) {
  if (amount >= 1) return area;
  switch (direction) {
    case Image::Fill::Right:
      return {area.min, area.At({amount, 1})};
    case Image::Fill::Left:
      // A bar that grows to the left stands at the right edge: an amount of 0.25 covers the shares
      // from 0.75 to 1.
      return {area.At({1 - amount, 0}), area.max};
    case Image::Fill::Up:
      return {area.min, area.At({1, amount})};
    default:
      return {area.At({0, 1 - amount}), area.max};
  }
}

// Corners, edges and middle: three by three pieces, or one when there is no border.
void Image::DrawSlices(Brush& brush, const Patch& patch, const Rect& area) const {
  // Borders of 30 and 30 in a width of 40 shrink by 40 / 60 to 20 each and leave no middle. The
  // 0.001 keeps a missing border from dividing by zero.
  const glm::vec2 fits = glm::min(area.Size() / glm::max(border.min + border.max, 0.001f), 1.0f);
  const glm::vec2 edges[] = {area.min, area.min + border.min * fits, area.max - border.max * fits, area.max};
  const glm::vec2 shares[] = {{0, 0}, border.min / sprite->Size(), 1.0f - border.max / sprite->Size(), {1, 1}};
  const Rect filled = Filled(area, fillDirection, fillAmount);
  for (int x = 0; x < 3; ++x) {
    for (int y = 0; y < 3; ++y) {
      const Rect piece{{edges[x].x, edges[y].y}, {edges[x + 1].x, edges[y + 1].y}};
      const Rect part{{shares[x].x, shares[y].y}, {shares[x + 1].x, shares[y + 1].y}};
      const Rect shown = piece.Overlap(filled);
      if (!shown.Overlaps(piece)) continue;
      // The picture is cut with the fill, not squeezed: without a border, a quarter filled to the
      // right shows its shares from 0 to 0.25.
      brush.Draw(patch, shown, color, {part.At(piece.ShareOf(shown.min)), part.At(piece.ShareOf(shown.max))});
    }
  }
}

// Like the hand of a clock that starts at the top.
void Image::DrawClock(Brush& brush, const Patch& patch, const Rect& area) const {
  std::vector<Brush::Corner> corners;
  const auto add = [&](glm::vec2 share) { corners.push_back({area.At(share), share, color}); };
  const auto addAt = [&](float turn) {
    const float angle = turn * glm::two_pi<float>();
    glm::vec2 hand(std::sin(angle), std::cos(angle));
    if (fillDirection == Fill::Counterclockwise) hand.x = -hand.x;
    // Dividing by the longer part pushes the hand from the circle out to the edge: an eighth of a
    // turn gives (1, 1), the upper right corner.
    add(0.5f + 0.5f * hand / std::max(std::abs(hand.x), std::abs(hand.y)));
  };
  add({0.5f, 0.5f});
  addAt(0);
  // The rectangle's corners lie at 1/8, 3/8, 5/8 and 7/8 of a turn; those already passed must be
  // added, or the outline would cut across them.
  for (float corner = 0.125f; corner < fillAmount; corner += 0.25f) addAt(corner);
  addAt(fillAmount);
  std::vector<int> triangles;
  for (int i = 2; i < static_cast<int>(corners.size()); ++i) triangles.insert(triangles.end(), {0, i - 1, i});
  brush.Draw(patch, corners, triangles);
}

}  // namespace Engine
