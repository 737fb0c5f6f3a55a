/*
 * Gives a rectangle's two corners to Fields under their names.
 */
#include "Rect.h"

#include "engine/content/Fields.h"

namespace Engine {

void Rect::Describe(Fields& fields) { fields(NAMED(min, max)); }

}  // namespace Engine
