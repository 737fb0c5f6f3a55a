/*
 * Shows one power-up in the menu: frames tell whether it runs, rests or is the page being looked
 * at, and a text counts down its time. SetData, SetAsCurrentlySelectedPage and OnEnabled all end
 * in UpdateRotatingCountAnimationState, which picks the animation state, while Update rewrites the
 * text alone.
 */
#include "PetPowerUpProgressMenuItem.h"

#include "casino/features/pets/common/PetMinutes.h"
#include "casino/model/ICasinoModel.h"
#include "foundation/formats/CasinoUtils.h"

namespace Vorq::Casino {

static const Registered<PetPowerUpProgressMenuItem> registeredPetPowerUpProgressMenuItem;

void PetPowerUpProgressMenuItem::Describe(Fields& fields) {
  PetResourceThumbnail::Describe(fields);
  fields(NAMED(frameActive, framePause, frameSelected, timeAnimator, timeActiveText));
}

void PetPowerUpProgressMenuItem::SetData(const Casino::PetPowerUpData& powerUp) {
  PetResourceThumbnail::SetData(powerUp);
  Switch(frameActive, powerUp.AssignedToPet && !powerUp.Paused);
  Switch(framePause, powerUp.AssignedToPet && powerUp.Paused);
  UpdateRotatingCountAnimationState();
}

void PetPowerUpProgressMenuItem::SetAsCurrentlySelectedPage(bool selected) {
  currentlySelectedPage = selected;
  Switch(frameSelected, selected);
  UpdateRotatingCountAnimationState();
}

void PetPowerUpProgressMenuItem::OnEnabled() {
  PetResourceThumbnail::OnEnabled();
  UpdateRotatingCountAnimationState();
}

void PetPowerUpProgressMenuItem::ShowTimeLeft() {
  if (!PetPowerUpData() || !PetPowerUpData()->AssignedToPet) return;
  const Casino::PetPowerUpData& powerUp = *PetPowerUpData();
  // Times are in milliseconds. A paused one has its rest stored; a running one is measured against
  // the server's clock and stays at 0 once it has expired.
  const std::int64_t left =
      powerUp.Paused ? powerUp.TimeRemaining
                     : std::max<std::int64_t>(0, powerUp.ExpirationTime - ICasinoModel::Instance()->ServerTime());
  // With a TimePerUse of 300000, 90000 left is written as a time of 90 seconds, and 300000 or more
  // in minutes.
  Write(timeActiveText, left < powerUp.TimePerUse ? CasinoUtils::AbbreviateTime(static_cast<double>(left) / 1000)
                                                  : PetMinutes(left) + " mins");
}

// The time of the one that runs takes turns with what the player has left of it.
void PetPowerUpProgressMenuItem::UpdateRotatingCountAnimationState() {
  if (!PetPowerUpData()) return;
  const Casino::PetPowerUpData& powerUp = *PetPowerUpData();
  const bool hasMore = powerUp.AvailableCount > 0;
  const char* state = hasMore ? "Default" : "Deactive";
  if (powerUp.AssignedToPet) {
    ShowTimeLeft();
    // The selected item stays on Default or Deactive even while its power-up runs, so the turns
    // are taken only on the others.
    if (!currentlySelectedPage) state = hasMore ? "ActiveCycle" : "Active";
  }
  if (timeAnimator) timeAnimator->Play(state);
}

}  // namespace Vorq::Casino
