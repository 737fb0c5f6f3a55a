/*
 * Fills two modules around a pet: one shows the active pet, its level and the next pet to unlock,
 * the other is a perk button with its tooltip. Data is pushed in through UpdatePetData and
 * SetData, and what is kept of it is the active pet's id or a copy of the perk. The time a perk
 * has left is worked out in Update against the server's clock.
 */
#include "PetPopupModules.h"

#include "casino/model/ICasinoModel.h"
#include "casino/views/Switch.h"
#include "foundation/formats/CasinoUtils.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

static const Registered<PetPopupActivePetModule> registeredPetPopupActivePetModule;
static const Registered<PetPopupPerkModule> registeredPetPopupPerkModule;

// The active pet

void PetPopupActivePetModule::Describe(Fields& fields) {
  fields(NAMED(petIconContainer, switchPetButton, petLevelBar, switchPetTooltip, switchPetTooltipText));
  fields(NAMED(tooltipCurrentPetIconContainer, nextPetLockedTooltip, lockedTooltipPetsAvailableState));
  fields(NAMED(lockedTooltipAllPetsUnlockedState, lockedTooltipText));
}

void PetPopupActivePetModule::OnCreated() {
  if (!switchPetButton) return;
  switchPetButton->ClickEvent.Add({this, [this](Foundation::IAnalyticButton&) {
                                     if (isEnabled) SwitchPetEvent();
                                   }});
}

void PetPopupActivePetModule::UpdatePetData(const std::vector<PetData>& petList) {
  const auto remains = [](const PetData& pet) { return !pet.Unlocked && !pet.ComingSoon; };
  // The first match in list order wins, not the lowest UnlockLevel, so the tooltip names the right
  // level if the list is sorted by it.
  const auto next = std::ranges::find_if(petList, remains);
  const bool isAnyLeft = next != petList.end();
  Switch(lockedTooltipPetsAvailableState, isAnyLeft);
  Switch(lockedTooltipAllPetsUnlockedState, !isAnyLeft);
  if (isAnyLeft && lockedTooltipText) {
    lockedTooltipText->SetText(Integration::CoinUtils::ConvertNumberToCoinString(next->UnlockLevel));
  }

  const auto active = std::ranges::find(petList, true, &PetData::Active);
  if (active == petList.end()) return;
  // The level bar comes before the early return below because the level can change while the pet
  // stays the same; pictures and name are redone when the id differs.
  if (petLevelBar) petLevelBar->SetData(*active, 0);
  if (std::exchange(activePetId, active->Id) == active->Id) return;
  for (const auto& place : {petIconContainer, tooltipCurrentPetIconContainer}) {
    if (place) BundledPicture::Show(*place, active->AssetList.MenuIcon);
  }
  if (switchPetTooltipText) switchPetTooltipText->SetText("%DT1%", active->Name, true);
}

void PetPopupActivePetModule::ShowPetSwitchedTooltip() {
  if (switchPetTooltip) switchPetTooltip->Show();
}

void PetPopupActivePetModule::ShowNextPetLockedTooltip() {
  if (nextPetLockedTooltip) nextPetLockedTooltip->Show();
}

// Perks

void PetPopupPerkModule::Describe(Fields& fields) {
  AnimatedButton::Describe(fields);
  fields(NAMED(activatedTooltipState, activatedPermanentTooltipState, deactivatedTooltipState, expiryTimeField));
  fields(NAMED(highlight, tooltip));
}

void PetPopupPerkModule::SetData(const Casino::PetItemData& data) {
  perk = data;
  Switch(highlight, perk.Enabled);
}

// The tooltip says what it is being switched to.
void PetPopupPerkModule::OnInputClick() {
  // Read before the base class handles the click, since whoever listens to it may call SetData and
  // flip the flag.
  const bool wasEnabled = perk.Enabled;
  AnimatedButton::OnInputClick();
  if (!EnabledState() || !tooltip) return;
  Switch(activatedTooltipState, !perk.PermanentlyActivated && !wasEnabled);
  Switch(activatedPermanentTooltipState, perk.PermanentlyActivated);
  Switch(deactivatedTooltipState, !perk.PermanentlyActivated && wasEnabled);
  tooltip->Show();
}

void PetPopupPerkModule::Update() {
  if (!tooltip || !tooltip->Owner().Active() || !perk.ExpirationTime || !expiryTimeField) return;
  const std::int64_t left = *perk.ExpirationTime - ICasinoModel::Instance()->ServerTime();
  // Once the time is up the field keeps its last text instead of counting below zero.
  if (left >= 0) expiryTimeField->SetText(TextOf(left));
}

std::string PetPopupPerkModule::TextOf(std::int64_t milliseconds) {
  const std::int64_t minutes = milliseconds / 60'000, hours = minutes / 60, days = hours / 24;
  const auto count = [](std::int64_t number, const std::string& unit) {
    return std::to_string(number) + " " + unit + (number == 1 ? "" : "s");
  };
  // The largest whole unit wins and the rest is cut off: 90,000,000 ms are 1500 minutes or 25
  // hours, which gives "1 day". From six full minutes on minutes are named; 5 minutes 59 seconds
  // still goes to AbbreviateTime.
  if (days >= 1) return count(days, "day");
  if (hours >= 1) return count(hours, "hour");
  if (minutes > 5) return count(minutes, "minute");
  return CasinoUtils::AbbreviateTime(static_cast<double>(milliseconds) / 1000, false, true);
}

}  // namespace Vorq::Casino
