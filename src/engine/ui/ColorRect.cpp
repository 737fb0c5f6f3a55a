/*
 * Hands the brush a white patch, the object's rectangle and the colour.
 */
#include "ColorRect.h"

#include "engine/drawing/Brush.h"

namespace Engine {

static const Registered<ColorRect> registeredColorRect;

void ColorRect::Draw(Brush& brush) const { brush.Draw(Patch::White(), Area(), color); }

}  // namespace Engine
