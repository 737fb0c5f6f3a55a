#pragma once

#include "casino/icons/LockIcon.h"
#include "casino/popups/PopupComponent.h"
#include "foundation/buttons/SkinnableButton.h"
#include "integration/casino/CasinoStorePages.h"

namespace Vorq::Casino {

// A tab of the store. It may be locked until the player has come far enough, or closed for a while.
class CasinoStoreSectionButton final : public Foundation::ImageButton {
 public:
  void Describe(Fields& fields) override;

  Casino::CasinoStoreSection CasinoStoreSection() const {
    return CasinoStoreSections::ConvertCasinoStoreSectionStringToEnum(casinoStoreSection);
  }
  void SetLockedState(bool unlocked, std::optional<int> unlockLevel);
  void SetUnderMaintenanceState(bool underMaintenance);

 protected:
  void OnInputClick() override;

 private:
  void ShowState();

  std::string casinoStoreSection;
  Ref<LockIcon> lockedIcon;
  Ref<SceneObject> underMaintenanceIcon;
  bool maintenanceState = false;
  bool sectionUnlocked = true;
};

// The store: a tab for each section, and the section that is open.
class CasinoStorePopup final : public PopupComponent {
 public:
  void Describe(Fields& fields) override;

  Ref<SceneObject> StoreSectionContainer() const { return storeSectionContainer; }
  int ActiveCasinoStoreSectionButtons() const;
  void HandleBackKey() override;

  void SetSelectedSection(CasinoStoreSection section);
  void SetSectionLockedState(CasinoStoreSection section, bool unlocked, bool hidden, std::optional<int> unlockLevel);
  void SetSectionUnderMaintenance(CasinoStoreSection section, bool underMaintenance);

  // While the player is led by the hand, he can neither leave nor go to another section.
  void Enable(bool closeButtonOnly);
  void Disable();

  Event<CasinoStoreSection, std::optional<CasinoStorePage>> CasinoStoreSectionSelectedEvent;

 protected:
  void OnCreated() override;

 private:
  void SectionButtonClickHandler(Foundation::IAnalyticButton& button);
  CasinoStoreSectionButton* Find(CasinoStoreSection section) const;
  void DescribeVisit();

  std::vector<Ref<CasinoStoreSectionButton>> storeSectionButtons;
  Ref<SceneObject> storeSectionContainer;
  std::optional<CasinoStoreSection> currentSection;
  bool answersTabs = true;  // it may be told before it is first seen
};

}  // namespace Vorq::Casino
