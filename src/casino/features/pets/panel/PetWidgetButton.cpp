/*
 * Shows the pet's widget button as locked or unlocked and picks the one tooltip that is worth
 * showing. Model events lead to a refresh, but an unlock that is not forced waits until the button
 * is enabled, and a new pet's icon waits until the pet has been presented. Tooltips go through
 * News, which reads the tutorial state and may find nothing to tell.
 */
#include "casino/features/Feature.h"
#include "casino/model/features/IPetModel.h"
#include "casino/widgets/CasinoWidgetButton.h"
#include "casino/widgets/ModelWidget.h"
#include "foundation/texts/PlaceholderText.h"

namespace Vorq::Casino {

// Leads to the pet, which looks out of it. Before there is one it says at which level it comes.
class PetWidgetButton final : public ModelWidget<CasinoWidgetButton, IPetModel> {
 public:
  void Describe(Fields& fields) override {
    CasinoWidgetButton::Describe(fields);
    fields(NAMED(lockIcon, lockedStateContainer, unlockedStateContainer, unlockLevelTexts, petIds, petIcons));
    fields(NAMED(tooltipLockedState, tooltipFreeItem, tooltipToysMenu, tooltipTricksMenu, tooltipStore));
  }

  bool HasTooltip() const override {
    // Says only that there may be a tooltip. Whether one is due is decided in ShowTooltip, which
    // reports itself as hidden if News returns nothing.
    return (model && !model->Unlocked()) || tooltipFreeItem || tooltipToysMenu || tooltipTricksMenu || tooltipStore;
  }
  void ShowTooltip() override {
    // Switched off first, so that the tooltip of an earlier call does not stay beside the new one.
    for (const auto& each : {tooltipLockedState, tooltipFreeItem, tooltipToysMenu, tooltipTricksMenu, tooltipStore}) {
      Switch(each, false);
    }
    const Ref<SceneObject> news = model ? News() : nullptr;
    if (!news) return TooltipHiddenEvent(*this);  // others have their turn
    news->SetActive(true);
    CasinoWidgetButton::ShowTooltip();
  }
  bool OpensPanel() const override { return model && model->Unlocked(); }
  void Enable() override {
    CasinoWidgetButton::Enable();
    // Catches up on an unlock that came without forceUpdate. The exchange makes this happen once.
    if (std::exchange(queuedPetFeatureUnlocked, false)) Refresh();
  }

 protected:
  void ListenTo(IPetModel& pets) override {
    pets.ActivePetChangedEvent.AddUnique(this, &PetWidgetButton::ActivePetChangedHandler);
    pets.ActivePetPowerUpStateChangedEvent.AddUnique(this, &PetWidgetButton::PowerUpStateChangedHandler);
    pets.PetLockedStateChangedEvent.AddUnique(this, &PetWidgetButton::PetLockedStateChangedHandler);
    pets.UnlockedPetPresentationCompleteEvent.AddUnique(this, &PetWidgetButton::Refresh);
  }
  void ModelUpdateHandler() override {
    // Without a level the texts keep what they have.
    if (const auto level = model->UnlockLevel()) {
      for (const auto& text : unlockLevelTexts) text->SetText(std::to_string(*level));
    }
    const bool unlocked = model->Unlocked();
    Switch(lockIcon, !unlocked);
    Switch(lockedStateContainer, !unlocked);
    Switch(unlockedStateContainer, unlocked);
    const std::string current = model->CurrentPetData().Id;
    // Ids and icons belong together by position. The shorter list sets the limit: with 3 ids and 2
    // icons, only the first 2 pairs are looked at.
    for (size_t i = 0; unlocked && i < std::min(petIds.size(), petIcons.size()); ++i) {
      Switch(petIcons[i], petIds[i] == current);
    }
  }
  void OnInputClick() override {
    // A locked button opens no panel, so a tap explains when the pet comes, unless a tooltip is
    // already there.
    if (enabledState && model && !model->Unlocked() && !TooltipShowing()) ShowTooltip();
    CasinoWidgetButton::OnInputClick();
  }

 private:
  void ActivePetChangedHandler(const PetData&) { ShowWhoComesAlong(); }
  void PowerUpStateChangedHandler(const PetPowerUpData&) { ShowWhoComesAlong(); }  // that pet does
  // Until the pet is presented, the old one stays.
  void ShowWhoComesAlong() {
    // Nothing is lost by skipping this, because UnlockedPetPresentationCompleteEvent refreshes the
    // button later.
    if (!model->PetUnlockPresentationQueued()) Refresh();
  }
  void PetLockedStateChangedHandler(bool forceUpdate) {
    // A forced change also clears an unlock that was waiting, as the refresh below already covers
    // it.
    queuedPetFeatureUnlocked = !forceUpdate;
    if (forceUpdate) Refresh();
  }

  // What the player has not seen yet, and has not been told today.
  Ref<SceneObject> News() const {
    if (!model->Unlocked()) return tooltipLockedState;
    const PetTutorialStateData seen = model->TutorialState();
    // The session flags stop the chain, so that a later hint does not follow an earlier one in the
    // same session. If the free item was announced in this session, the toys wait. With no session
    // flag set, the store page seen and the toy menu not, the result is the toy tooltip; once that
    // menu has been seen too, it is the one for tricks.
    if (seen.SessionFreeItemTooltipShown) return {};
    if (!seen.PetStoreCosmeticsPageShown && tooltipFreeItem) return tooltipFreeItem;
    if (seen.SessionToyMenuTooltipShown) return {};
    if (!seen.ToyMenuShown && tooltipToysMenu) return tooltipToysMenu;
    return !seen.TrickMenuShown && !seen.SessionTrickMenuTooltipShown ? tooltipTricksMenu : nullptr;
  }

  Ref<SceneObject> lockIcon, lockedStateContainer, unlockedStateContainer;
  std::vector<Ref<PlaceholderText>> unlockLevelTexts;
  std::vector<std::string> petIds;
  std::vector<Ref<SceneObject>> petIcons;
  Ref<SceneObject> tooltipLockedState, tooltipFreeItem, tooltipToysMenu, tooltipTricksMenu, tooltipStore;
  bool queuedPetFeatureUnlocked = false;
};
static const Registered<PetWidgetButton> registeredPetWidgetButton;

}  // namespace Vorq::Casino
