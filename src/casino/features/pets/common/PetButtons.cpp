/*
 * Turns pet data into what three controls switch on and off. The whistle keeps two flags, one for
 * the pet being awake and one for the running countdown, and a change of either ends in
 * UpdateButtonState. The select menu keeps the Ids of the unlocked pets in list order. Its arrows
 * only raise an event, and the picture changes when UpdatePetData comes back with the new Id. The
 * button for one pet keeps a copy of its data and answers a tap on a locked pet by itself.
 */
#include "PetButtons.h"

#include "casino/icons/BundledPicture.h"
#include "casino/model/ICasinoModel.h"
#include "casino/views/Switch.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

static const Registered<PetWhistleButton> registeredPetWhistleButton;
static const Registered<PetSelectMenu> registeredPetSelectMenu;
static const Registered<SwitchPetMenuButton> registeredSwitchPetMenuButton;

// The whistle

void PetWhistleButton::Describe(Fields& fields) {
  AnimatedButton::Describe(fields);
  fields("enabledState", readyState);
  fields(NAMED(disabledState, activeStateParticleSystem, countdownClock, superWhistleAnimator));
  fields(NAMED(tooltip, superWhistleTooltip, wakePetUpTooltip));
}

void PetWhistleButton::UpdateActiveState(bool currentlyShownPetAwake) {
  currentPetAwake = currentlyShownPetAwake;
  UpdateButtonState();
}

void PetWhistleButton::UpdateCountdown(std::optional<std::int64_t> whistleActiveTime) {
  // No time, or one that has been reached, means no countdown: at server time 100, a time of 100
  // gives false and 101 gives true.
  countdownActive = whistleActiveTime && ICasinoModel::Instance()->ServerTime() < *whistleActiveTime;
  if (countdownClock) countdownClock->TimeExpiredEvent.AddUnique(this, &PetWhistleButton::TimeExpiredHandler);
  CountDown(countdownClock, whistleActiveTime);
  UpdateButtonState();
}

void PetWhistleButton::TimeExpiredHandler() {
  countdownActive = false;
  UpdateButtonState();
}

void PetWhistleButton::UpdateButtonState() {
  Switch(disabledState, countdownActive);
  Switch(readyState, !countdownActive);
  // The particles need both a ready whistle and a sleeping pet.
  Switch(activeStateParticleSystem, !countdownActive && !currentPetAwake);
  if (!countdownActive || !superWhistleAnimator) return;
  superWhistleAnimator->Play(currentPetAwake ? "WhistleDefault" : "WhistleCycle");
  superWhistleAnimator->Evaluate();
}

void PetWhistleButton::OnEnabled() {
  AnimatedButton::OnEnabled();
  UpdateButtonState();
}

void PetWhistleButton::ShowWakeUpTooltip() {
  if (currentPetAwake) return;
  const auto& hint = countdownActive ? superWhistleTooltip : wakePetUpTooltip;
  if (hint) hint->Show();
}

void PetWhistleButton::OnInputClick() {
  AnimatedButton::OnInputClick();
  if (currentPetAwake && tooltip) tooltip->Show();
}

// From pet to pet

void PetSelectMenu::UpdatePetData(const std::vector<PetData>& petDataList, const std::string& currentPetId) {
  availablePets.clear();
  for (const PetData& pet : petDataList) {
    if (pet.ComingSoon || !pet.Unlocked) continue;
    availablePets.push_back(pet.Id);
    if (pet.Id != currentPetId) continue;
    // The picture is asked for only when the pet changes, so frequent updates with the same Id
    // don't load it again.
    if (iconContainer && currentPet != pet.Id) BundledPicture::Show(*iconContainer, pet.AssetList.MenuIcon);
    // If the given Id is not among the unlocked pets, the former one stays. Step then does nothing
    // should that one have left the list.
    currentPet = pet.Id;
  }
  Owner().SetActive(availablePets.size() > 1);
}

void PetSelectMenu::OnCreated() {
  if (leftArrow) leftArrow->ClickEvent.Add(this, &PetSelectMenu::LeftArrowClickHandler);
  if (rightArrow) rightArrow->ClickEvent.Add(this, &PetSelectMenu::RightArrowClickHandler);
}

void PetSelectMenu::Enable() {
  if (leftArrow) leftArrow->Enable();
  if (rightArrow) rightArrow->Enable();
}

void PetSelectMenu::Disable() {
  if (leftArrow) leftArrow->Disable();
  if (rightArrow) rightArrow->Disable();
}

void PetSelectMenu::Step(int by) {
  const int count = static_cast<int>(availablePets.size());
  const auto shown = std::ranges::find(availablePets, currentPet);
  if (count < 2 || shown == availablePets.end()) return;
  // Adding count keeps a step to the left from going below zero. With 3 pets, index 0 by -1 gives
  // (0 - 1 + 3) % 3 = 2, and index 2 by 1 gives 0.
  const int next = (static_cast<int>(shown - availablePets.begin()) + by + count) % count;
  // A copy is handed out, because a handler may call UpdatePetData, which clears the list that the
  // Id stands in.
  PetSelectedEvent(std::string(availablePets[static_cast<size_t>(next)]));
}

// One pet

void SwitchPetMenuButton::Describe(Fields& fields) {
  AnalyticButton::Describe(fields);
  fields(NAMED(activeState, avatarLocked, avatarUnlocked, lockIcon, lockedTooltip, lockedTooltipText));
}

void SwitchPetMenuButton::SetData(const Casino::PetData& petData) {
  PetData = petData;
  Switch(avatarLocked, !petData.Unlocked);
  Switch(avatarUnlocked, petData.Unlocked);
  Switch(activeState, petData.Unlocked && petData.Active);
  const std::string level = Integration::CoinUtils::ConvertNumberToCoinString(petData.UnlockLevel);
  if (lockIcon) {
    lockIcon->SetLevel(level);
    lockIcon->Owner().SetActive(!petData.Unlocked);
  }
  if (lockedTooltipText) lockedTooltipText->SetText(level);
}

void SwitchPetMenuButton::OnInputClick() {
  AnalyticButton::OnInputClick();
  if (PetData.Unlocked) return;
  if (lockedTooltip) lockedTooltip->Show();
  if (lockIcon) lockIcon->PlayLockedAnimation();
}

}  // namespace Vorq::Casino
