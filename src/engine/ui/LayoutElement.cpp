/*
 * Describes the sizes and hands them to the layout group one axis at a time; a size left at -1
 * says nothing there.
 */
#include "LayoutElement.h"

namespace Engine {

static const Registered<LayoutElement> registeredLayoutElement;

void LayoutElement::Describe(Fields& fields) {
  fields(NAMED(minWidth, minHeight, preferredWidth, preferredHeight, flexibleWidth, flexibleHeight, ignoreLayout,
               layoutPriority));
}

LayoutSize LayoutElement::SizeAlong(int axis) const {
  return axis == 0 ? LayoutSize{minWidth, preferredWidth, flexibleWidth}
                   : LayoutSize{minHeight, preferredHeight, flexibleHeight};
}

}  // namespace Engine
