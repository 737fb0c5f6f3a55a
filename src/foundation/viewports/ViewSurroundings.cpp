/*
 * Each frame shows the surroundings only while there is a main camera whose viewport differs from
 * the whole screen.
 */
#include "ViewSurroundings.h"

namespace Foundation {

static const Registered<ViewSurroundings> registeredViewSurroundings;

void ViewSurroundings::Update() {
  const Camera* const main = Camera::Main();
  if (surroundings) surroundings->SetActive(main && main->viewport != Rect{{0, 0}, {1, 1}});
}

}  // namespace Foundation
