/*
 * Registers a game's own rollup sounds with the cabinet and takes them back. A helper keeps what
 * it has registered in its added list, which serves both for the removal and as the sign that the
 * sounds are in. The conditional step drives several helpers: the first reel stop of a spin picks
 * one by its condition, and all sets are cleared before another goes in.
 */
#include "CustomRollupHelpers.h"

#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

using Integration::CabinetInterface::CustomRollup;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<CustomRollupHelper> registeredCustomRollupHelper;
static const Registered<ConditionalCustomRollupHelper> registeredConditionalCustomRollupHelper;

void CustomRollupHelper::Rollup::Describe(Fields& fields) {
  fields(NAMED(priority));
  fields("winThreshold", WinThreshold);
  fields("rollupSounds", RollupSounds);
  fields("terminatorSounds", TerminatorSounds);
}

void CustomRollupHelper::AddRollupSounds() {
  if (SoundsAdded()) return;
  for (const Rollup& rollup : customRollups) {
    // The cabinet gets the same counted copy that is kept in the list, so the removal can name
    // exactly that object.
    ICabinetManager::Instance()->AddCustomRollupSound(added.emplace_back(MakeCounted<CustomRollup>(rollup)));
  }
}

void CustomRollupHelper::RemoveRollupSounds() {
  const auto cabinet = ICabinetManager::Instance();
  // The list is emptied before the loop, so SoundsAdded is false at once and a repeated call finds
  // nothing to do. Without a cabinet the entries are just dropped.
  for (const auto& rollup : std::exchange(added, {})) {
    if (cabinet) cabinet->RemoveCustomRollupSound(rollup);
  }
}

void CustomRollupHelper::OnEnabled() {
  if (addOnEnable) AddRollupSounds();
}

void CustomRollupHelper::OnStarted() {
  if (addOnStart) AddRollupSounds();
}

void CustomRollupHelper::OnDisabled() {
  // Without addOnEnable, sounds from the start or from Perform stay until Cleanup or destruction.
  if (addOnEnable) RemoveRollupSounds();
}

void CustomRollupHelper::Perform() {
  AddRollupSounds();
  Finish();
}

// Several sets

void ConditionalCustomRollupHelper::Describe(Fields& fields) {
  fields(NAMED(resetAfterRollupComplete, performDisabled, reelContainer, defaultHelper, rollupHelpers));
}

void ConditionalCustomRollupHelper::OnStarted() {
  if (reelContainer) reelContainer->ReelStopped.Add(this, &ConditionalCustomRollupHelper::ReelStoppedHandler);
  ICabinetManager::Instance()->WinRollupCompleteEvent.Add(this, &ConditionalCustomRollupHelper::RollupCompleteHandler);
}

void ConditionalCustomRollupHelper::OnEnabled() {
  if (!performDisabled) SetRollup(defaultHelper);
}

void ConditionalCustomRollupHelper::OnDisabled() {
  if (!performDisabled) Cleanup();
}

void ConditionalCustomRollupHelper::ReelStoppedHandler(int) {
  // Only the first stop gets through: five reels make one choice. The end of the rollup opens it
  // for the next spin.
  if (!std::exchange(rollupsSetForSpin, true)) SetRollupByCondition();
}

void ConditionalCustomRollupHelper::RollupCompleteHandler(bool) {
  rollupsSetForSpin = false;
  if (resetAfterRollupComplete && (Running() || performDisabled)) SetRollup(defaultHelper);
}

void ConditionalCustomRollupHelper::SetRollupByCondition() {
  const auto found = std::find_if(rollupHelpers.begin(), rollupHelpers.end(),
                                  [](const ConditionalRollup& each) { return each.condition.Passes(); });
  SetRollup(found == rollupHelpers.end() ? defaultHelper : found->rollupHelper);
}

void ConditionalCustomRollupHelper::SetRollup(const Ref<CustomRollupHelper>& rollupHelper) {
  // A set that is already in is left alone. A null helper goes on to Cleanup, which leaves no set
  // registered.
  if (rollupHelper && rollupHelper->SoundsAdded()) return;
  Cleanup();
  if (rollupHelper) rollupHelper->AddRollupSounds();
}

void ConditionalCustomRollupHelper::Cleanup() {
  // Goes over a copy, so the loop holds even if the list changes during a helper's Cleanup.
  for (const ConditionalRollup& each : std::vector(rollupHelpers)) {
    if (each.rollupHelper) each.rollupHelper->Cleanup();
  }
  if (defaultHelper) defaultHelper->Cleanup();
}

}  // namespace Games::Shared
