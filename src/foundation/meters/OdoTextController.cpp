/*
 * Writes the three faces when the numeral changes and sets the clip to the time that matches the
 * turn.
 */
#include "OdoTextController.h"

namespace Integration::ProgressiveInterface {

static const Registered<OdoTextController> registeredOdoTextController;

void OdoTextController::Describe(Fields& fields) { fields(NAMED(rollupClip, faces, textObjects, maxParentWidth)); }

void OdoTextController::Show(int numeral, float turned) {
  if (std::exchange(currentValue, numeral) != numeral) {
    for (size_t i = 0; i < textObjects.size(); ++i) {
      // Adding 9 and dropping the tens gives the numeral before: 0 shows 0, 1 and 9.
      static constexpr int ahead[] = {0, 1, 9};
      textObjects[i]->text = std::to_string((numeral + ahead[i]) % 10);
    }
  }
  const bool isNew = !run;
  if (isNew) run.emplace(rollupClip);
  // A new run is shown even if its time already matches.
  if (std::exchange(run->time, turned) != turned || isNew) run->Show(*faces);
}

}  // namespace Integration::ProgressiveInterface
