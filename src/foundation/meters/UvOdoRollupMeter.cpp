/*
 * Draws the whole odometer as one mesh. PlaceWheels builds a quad for each wheel and then one for
 * each separator, and UpdateDigitUVs writes the texture coordinates in the same order, because a
 * coordinate belongs to the vertex with its index. Turning wheels change only the coordinates; the
 * quads are rebuilt when the row is laid out or rescaled.
 */
#include "UvOdoRollupMeter.h"

namespace Integration::ProgressiveInterface {

static const Registered<UvOdoRollupMeter> registeredUvOdoRollupMeter;

void UvOdoRollupMeter::Describe(Fields& fields) {
  RollingMeter::Describe(fields);
  fields("MeterDimensions, SeparatorDimensions, SeparatorUvs, SeparatorVerticalOffset", meterDimensions,
         separatorDimensions, separatorUvs, separatorVerticalOffset);
  fields(NAMED(digitObjectTemplate));
}

void UvOdoRollupMeter::OnCreated() { mesh = Get<MeshRenderer>(); }

void UvOdoRollupMeter::AddQuad(const Rect& area) {
  const int first = static_cast<int>(mesh->vertices.size());
  for (const glm::vec2 corner : {area.min, {area.min.x, area.max.y}, area.max, {area.max.x, area.min.y}}) {
    mesh->vertices.emplace_back(corner, 0);
  }
  for (const int corner : {0, 1, 2, 2, 3, 0}) mesh->triangles.push_back(first + corner);
}

void UvOdoRollupMeter::PlaceWheels() {
  mesh->vertices.clear();
  mesh->triangles.clear();
  const float bottom = -meterDimensions.y / 2, top = meterDimensions.y / 2;
  const float wheelWidth = WheelWidth() * currentScale;
  for (const float x : wheelPlaces) AddQuad({{x, bottom}, {x + wheelWidth, top}});
  // Only the width follows currentScale, as with the wheels. A separator of 20 by 19 at a natural
  // scale of 0.5 and a currentScale of 0.8 becomes 8 by 9.5.
  const glm::vec2 separator = separatorDimensions * NaturalScale() * glm::vec2(currentScale, 1);
  for (const float x : separatorPlaces) {
    const glm::vec2 corner(x, bottom + separatorVerticalOffset);
    AddQuad({corner, corner + separator});
  }
}

void UvOdoRollupMeter::UpdateDigitUVs() {
  mesh->uv.clear();
  const auto show = [&](const Rect& part) {
    // The corners must come in the order of AddQuad, or the picture would be turned or mirrored.
    mesh->uv.insert(mesh->uv.end(), {part.min, {part.min.x, part.max.y}, part.max, {part.max.x, part.min.y}});
  };
  for (const Wheel& wheel : wheels) show(digitObjectTemplate->Window(wheel.numeral, wheel.turned));
  for (size_t i = 0; i < separatorPlaces.size(); ++i) show(separatorUvs);
}

}  // namespace Integration::ProgressiveInterface
