/*
 * Places the marks of all reels in one go when Play is called and then shows them together, since
 * the bounce of a reel places nothing here. LegacyMarksAppear is the step that sets this off: the
 * celebration first, if wanted, then the marks. It finishes without waiting for either, and
 * Cleanup stops both.
 */
#include "LegacyMarksOnDemand.h"

#include "games/core/TellEach.h"

namespace Games::Shared {

static const Registered<LegacyMarksOnDemand> registeredLegacyMarksOnDemand{
    "Games.TembroVasky.VaskyLegacyGrommundJackpotOverlayController"};
static const Registered<LegacyMarksAppear> registeredLegacyMarksAppear{
    "Games.TembroVasky.VaskyBonusCompleteGMJOverlayDisplay", "Games.QuintAral.QTABonusCompleteGMJOverlayDisplay"};

void LegacyMarksOnDemand::Describe(Fields& fields) {
  LegacyGrommundJackpotOverlayController::Describe(fields);
  fields(NAMED(numberOfReels));
}

void LegacyMarksOnDemand::Play(bool) {
  for (int reel = 0; reel < numberOfReels; ++reel) ApplyOverlay(dataForwarder->PlacementOn(reel), reel, true);
  TellEach(overlaysOnReels, "Show", [](JackpotMark& mark) { mark.Show(true); });
}

void LegacyMarksOnDemand::ApplyOverlay(OverlayPlacement placement, int reelIndex, bool) {
  Ref<JackpotMark> mark = GetMatchingOverlay(reelIndex);
  if (!mark) return;
  mark->ReelNumber = reelIndex;
  ApplyOverlayPosition(placement, mark);
  // A mark that is placed again stays listed once, so that Play doesn't tell it twice to show
  // itself.
  if (mark && std::ranges::find(overlaysOnReels, mark) == overlaysOnReels.end()) overlaysOnReels.push_back(mark);
}

void LegacyMarksAppear::Perform() {
  if (celebrationController && PlayCelebration) celebrationController->Play();
  if (overlayController) overlayController->Play(PlayCelebration);
  Finish();
}

void LegacyMarksAppear::Cleanup() {
  if (celebrationController) celebrationController->Stop();
  if (overlayController) overlayController->Stop();
}

}  // namespace Games::Shared
