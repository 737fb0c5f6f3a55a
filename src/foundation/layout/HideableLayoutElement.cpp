/*
 * Copies an element's sizes out and back in, so that they can be stored, restored or taken over
 * from another element.
 */
#include "HideableLayoutElement.h"

namespace Foundation {

static const Registered<HideableLayoutElement> registeredHideableLayoutElement;

HideableLayoutElement::Sizes HideableLayoutElement::SizesOf(const LayoutElement& element) {
  // The qualified calls pass by the override, which gives empty sizes while hidden. Otherwise
  // storing or replicating a hidden element would lose its real sizes.
  return {element.LayoutElement::SizeAlong(0), element.LayoutElement::SizeAlong(1)};
}

void HideableLayoutElement::SetSizes(const Sizes& sizes) {
  SetMinWidth(sizes[0].minimum);
  SetMinHeight(sizes[1].minimum);
  SetPreferredWidth(sizes[0].preferred);
  SetPreferredHeight(sizes[1].preferred);
  SetFlexibleWidth(sizes[0].flexible);
  SetFlexibleHeight(sizes[1].flexible);
}

void HideableLayoutElement::SetOriginalLayout() { originalLayout = SizesOf(*this); }

void HideableLayoutElement::ResetLayout() { SetSizes(originalLayout); }

void HideableLayoutElement::ReplicateLayout(const LayoutElement& other) {
  SetSizes(SizesOf(other));
  layoutPriority = other.layoutPriority;
  // From a plain LayoutElement only sizes and priority come over; hidden and originalLayout stay
  // as they were.
  if (const auto hideable = dynamic_cast<const HideableLayoutElement*>(&other)) {
    hidden = hideable->hidden;
    originalLayout = hideable->originalLayout;
  }
}

}  // namespace Foundation
