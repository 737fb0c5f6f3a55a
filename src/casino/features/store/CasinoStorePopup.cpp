#include "CasinoStorePopup.h"

#include "CasinoStorePopupSection.h"

namespace Vorq::Casino {

using Foundation::IAnalyticButton;

static const Registered<CasinoStoreSectionButton> registeredCasinoStoreSectionButton;
static const Registered<CasinoStorePopup> registeredCasinoStorePopup;

// The tabs

void CasinoStoreSectionButton::Describe(Fields& fields) {
  ImageButton::Describe(fields);
  fields(NAMED(casinoStoreSection, lockedIcon, underMaintenanceIcon));
}

void CasinoStoreSectionButton::SetLockedState(bool unlocked, std::optional<int> unlockLevel) {
  sectionUnlocked = unlocked;
  ShowState();
  if (!lockedIcon) return;
  lockedIcon->SetLockType(LockIcon::LockType::Level);
  if (!unlocked && unlockLevel) lockedIcon->SetLevel(std::to_string(*unlockLevel));
}

void CasinoStoreSectionButton::SetUnderMaintenanceState(bool underMaintenance) {
  maintenanceState = underMaintenance;
  ShowState();
}

void CasinoStoreSectionButton::ShowState() {
  if (underMaintenanceIcon) underMaintenanceIcon->SetActive(maintenanceState);
  if (lockedIcon) lockedIcon->Owner().SetActive(!sectionUnlocked && !maintenanceState);
}

void CasinoStoreSectionButton::OnInputClick() {
  if (maintenanceState) return;
  if (sectionUnlocked) return ImageButton::OnInputClick();
  if (lockedIcon) lockedIcon->PlayLockedAnimation();
}

// The popup

void CasinoStorePopup::Describe(Fields& fields) {
  PopupComponent::Describe(fields);
  fields(NAMED(storeSectionButtons, storeSectionContainer));
}

void CasinoStorePopup::OnCreated() {
  PopupComponent::OnCreated();
  for (const auto& tab : storeSectionButtons) {
    tab->ClickEvent.Add(this, &CasinoStorePopup::SectionButtonClickHandler);
  }
  DescribeVisit();
}

void CasinoStorePopup::SectionButtonClickHandler(IAnalyticButton& button) {
  const auto tab = dynamic_cast<CasinoStoreSectionButton*>(&button);
  if (tab && answersTabs) {
    CasinoStoreSectionSelectedEvent(tab->CasinoStoreSection(), std::nullopt);
  }
}

CasinoStoreSectionButton* CasinoStorePopup::Find(CasinoStoreSection section) const {
  const auto found =
      std::ranges::find_if(storeSectionButtons, [&](const auto& tab) { return tab->CasinoStoreSection() == section; });
  return found == storeSectionButtons.end() ? nullptr : found->Get();
}

int CasinoStorePopup::ActiveCasinoStoreSectionButtons() const {
  return static_cast<int>(
      std::ranges::count_if(storeSectionButtons, [](const auto& tab) { return tab->Owner().Active(); }));
}

void CasinoStorePopup::SetSelectedSection(CasinoStoreSection section) {
  currentSection = section;
  for (const auto& tab : storeSectionButtons) {
    if (tab->CasinoStoreSection() == section) {
      tab->Disable();
    } else {
      tab->Enable();
    }
  }
  DescribeVisit();
}

void CasinoStorePopup::HandleBackKey() {
  auto* const section = storeSectionContainer->GetBelow<CasinoStorePopupSection>();
  if (!section || !section->StepBack()) PopupComponent::HandleBackKey();
}

void CasinoStorePopup::DescribeVisit() {
  if (!currentSection) return;
  const std::string name = CasinoStoreSections::ConvertCasinoStoreSectionEnumToString(*currentSection);
  if (const auto analytic = Get<Integration::OpenAnalytic>()) analytic->parameters.Description = name;
  if (const auto analytic = Get<Integration::CloseAnalytic>()) analytic->parameters.Description = name;
}

void CasinoStorePopup::SetSectionLockedState(CasinoStoreSection section, bool unlocked, bool hidden,
                                             std::optional<int> unlockLevel) {
  CasinoStoreSectionButton* const tab = Find(section);
  if (!tab) return;
  tab->SetActive(!hidden);
  if (!hidden) tab->SetLockedState(unlocked, unlockLevel);
}

void CasinoStorePopup::SetSectionUnderMaintenance(CasinoStoreSection section, bool underMaintenance) {
  if (CasinoStoreSectionButton* const tab = Find(section)) tab->SetUnderMaintenanceState(underMaintenance);
}

void CasinoStorePopup::Enable(bool closeButtonOnly) {
  if (closeButton) closeButton->Enable();
  if (!closeButtonOnly) answersTabs = true;
}

void CasinoStorePopup::Disable() {
  if (closeButton) closeButton->Disable();
  answersTabs = false;
}

}  // namespace Vorq::Casino
