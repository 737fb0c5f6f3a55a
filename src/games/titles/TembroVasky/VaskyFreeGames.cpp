/*
 * Serves the free games with sounds, texts and a change of scenery. The counter starts one sound
 * and swaps it for another when the count is complete. The messaging controller listens only while
 * it is enabled, and writes the parameters it receives into labels. The toggle step switches one
 * list of objects off and another on.
 */
#include "VaskyFreeGames.h"

#include "games/core/TellEach.h"
#include "games/core/WriteInto.h"

namespace Games::TembroVasky {

static const Registered<VaskyFreeGamesCounter> registeredVaskyFreeGamesCounter;
static const Registered<VaskyBonusMessagingController> registeredVaskyBonusMessagingController;
static const Registered<DelayedToggleGameObjects> registeredDelayedToggleGameObjects;

void VaskyFreeGamesCounter::Describe(Fields& fields) {
  FreeGamesCounter::Describe(fields);
  fields(NAMED(incrementTermAudio));
}

void VaskyFreeGamesCounter::PlayIncrementAudio(int games) {
  // Only a count of 1 starts the sound. Counts of 2, 3 and so on leave it running instead of
  // starting it anew.
  if (incrementAudio && games == 1) incrementAudio->Play();
}

void VaskyFreeGamesCounter::PlayCompleteAudio(int) {
  // Without incrementAudio the closing sound stays out too, even if incrementTermAudio is set.
  if (!incrementAudio) return;
  incrementAudio->Stop(true);
  if (incrementTermAudio) incrementTermAudio->Play();
}

void VaskyBonusMessagingController::Describe(Fields& fields) {
  fields(NAMED(freeGamesDataForwarder, freeGamesAwardedTextInputs, bonusCompleteTextInputs,
               freeGamesLimitAwardedTextInputs));
}

void VaskyBonusMessagingController::OnEnabled() {
  if (!freeGamesDataForwarder) return;
  freeGamesDataForwarder->DataReceived.Add(this, &VaskyBonusMessagingController::FreeGamesDataForwarder_DataReceived);
}

void VaskyBonusMessagingController::OnDisabled() {
  if (!freeGamesDataForwarder) return;
  freeGamesDataForwarder->DataReceived.Remove(this,
                                              &VaskyBonusMessagingController::FreeGamesDataForwarder_DataReceived);
}

void VaskyBonusMessagingController::FreeGamesDataForwarder_DataReceived(const IFreeGamesParameters& parameters) {
  WriteInto(freeGamesAwardedTextInputs, "1");
  // A win of 0 isn't written, so the labels keep the text they had.
  if (parameters.TotalBonusWin > 0) {
    WriteInto(bonusCompleteTextInputs, UpdateCompleteTextWithCommas(parameters.TotalBonusWin));
  }
  WriteInto(freeGamesLimitAwardedTextInputs, std::to_string(parameters.FreeGamesAwarded));
}

std::string VaskyBonusMessagingController::UpdateCompleteTextWithCommas(std::int64_t totalBonusWin) {
  return FormatNumber(totalBonusWin, "n0");
}

void DelayedToggleGameObjects::ToggleObjects() {
  // Switching off comes first, so an object that is in both lists ends up active.
  TellEach(objectsToDisable, "SetActive", [](SceneObject& object) { object.SetActive(false); });
  TellEach(objectsToEnable, "SetActive", [](SceneObject& object) { object.SetActive(true); });
}

}  // namespace Games::TembroVasky
