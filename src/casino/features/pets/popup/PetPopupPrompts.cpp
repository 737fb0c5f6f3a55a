/*
 * Decides what the popup tells the player next and records that it was told.
 * CheckTutorialStateAndShowPresentation is the hub: it is called again when a hint goes away, when
 * the short briefing ends and when a popup in front is gone. It tries the tour first, then
 * ShowHint, which ends in ShowNeeds, and last PromptForPerks. What has been seen is read from the
 * pet model through Seen, and changes go out through TutorialStateChangedEvent.
 */
#include "PetPopup.h"
#include "casino/model/ICasinoModel.h"

// What the player is told in the home of the pets. One thing at a time: the tour, a hint, what the pet needs, a perk
// that runs out.
namespace Vorq::Casino {

using Foundation::ComponentState;

PetTutorialStateData PetPopup::Seen() { return ICasinoModel::Instance()->PetModel()->TutorialState(); }

// The event carries a copy of the whole state, not the one flag. Two notes in a row keep both
// flags only if the listener has stored the first before the second reads Seen.
void PetPopup::Note(bool PetTutorialStateData::*flag, bool writeToServer) {
  PetTutorialStateData seen = Seen();
  seen.*flag = true;
  TutorialStateChangedEvent(seen, writeToServer);
}

bool PetPopup::IsTourOver() const {
  const PetTutorialStateData seen = Seen();
  return seen.PetPopupTutorialSequenceStarted || seen.PetPopupTutorialSequenceSkipped;
}

void PetPopup::ListenToTour() {
  if (!tutorialOverlay) return;
  tutorialOverlay->TutorialSequenceStartedEvent.Add(
      {this, [this] {
         Note(&PetTutorialStateData::SessionPetPopupTutorialSequenceStarted, false);
         Note(&PetTutorialStateData::PetPopupTutorialSequenceStarted, true);
       }});
  tutorialOverlay->TutorialSequenceCompleteEvent.Add({this, [this](bool skipped) {
                                                        PetTutorialStateData seen = Seen();
                                                        seen.PetPopupTutorialSequenceSkipped = skipped;
                                                        // Nor does he want lessons over the reels.
                                                        seen.LoveTooltipAccepted |= skipped;
                                                        // With |= a finished tour, where skipped is false,
                                                        // leaves lessons accepted earlier as they are.
                                                        seen.FoodTooltipAccepted |= skipped;
                                                        seen.PowerUpTooltipAccepted |= skipped;
                                                        TutorialStateChangedEvent(seen, true);
                                                      }});
  tutorialOverlay->SkippedTutorialSequenceCompleteEvent.Add(this, &PetPopup::CheckTutorialStateAndShowPresentation);
  tutorialOverlay->SecondaryTooltipHidingEvent.Add(this, &PetPopup::CheckTutorialStateAndShowPresentation);
}

// Another popup is in front, or was.
void PetPopup::PreventSecondaryTutorialTooltipsFromRendering(bool prevent) {
  // Both flags must be set before the check below, which reads them through MayPrompt and would
  // otherwise still find itself blocked.
  preventTutorialTooltipsFromRendering = prevent;
  if (tutorialOverlay) tutorialOverlay->PreventSecondaryTooltipsFromRendering(prevent);
  if (!prevent) CheckTutorialStateAndShowPresentation();
}

void PetPopup::ExternalTutorialStepComplete() {
  if (tutorialOverlay && tutorialOverlay->TutorialSequenceActive()) tutorialOverlay->ExternalTutorialStepComplete();
}

// Needs currentItem and tutorialOverlay to be set; CheckTutorialStateAndShowPresentation makes
// sure of both before it asks.
bool PetPopup::MayPrompt() const {
  return !preventTutorialTooltipsFromRendering && !currentItem->NameplateShowing() &&
         !tutorialOverlay->TutorialSequenceActive() && !tutorialOverlay->SecondaryTooltipShowing();
}

void PetPopup::CheckTutorialStateAndShowPresentation() {
  if (!currentItem || currentItem->UnlockAnimationPlaying() || !tutorialOverlay) return;
  if (VisualState() != ComponentState::Shown) return;
  // A line that breaks before its first step counts it as over, but nothing else would bring the menus.
  const bool isTour = tutorialOverlay->TutorialSequenceActive();
  // Pressing start already makes IsTourOver true, so the running tour has to be asked for
  // separately, or hints would cut into it.
  if ((isTour || !IsTourOver()) && ShownPet().Active) {
    const bool isUnderWay =
        isTour && tutorialOverlay->CurrentTutorialStep() != PetPopupTutorialOverlay::PetTutorialStep::Uninitialized;
    // A tour that waits for the nameplate is active but still Uninitialized, so it is started
    // again here; one that has reached a step is left alone.
    if (!isUnderWay) tutorialOverlay->StartTutorialSequence();
    return;
  }
  const auto isOpen = [](const auto& menu) { return menu && menu->ShownOrShowing(); };
  if (menus->AnyMenuOpen() || isOpen(switchPetMenu) || isOpen(settingsMenu)) return;
  if (MayPrompt() && ShowHint()) return;
  // Asked a second time because the line above also falls through when prompting isn't allowed.
  if (MayPrompt()) PromptForPerks();
}

// True when that is enough for now.
bool PetPopup::ShowHint() {
  using Flags = PetTutorialStateData;
  // One snapshot serves the whole method, because the branches that change the state return right
  // after.
  Flags seen = Seen();
  if (std::exchange(queuedPetSwitchedTooltip, false)) {
    activePetModule->ShowPetSwitchedTooltip();
    seen.LastDailySessionSwitchPetTooltipShown = seen.DailySessionsSinceFeatureUnlock;
    TutorialStateChangedEvent(seen, true);
    return true;
  }
  // True although nothing was shown: for a pet that isn't the active one, neither its needs nor
  // its perks are to be brought up.
  if (!ShownPet().Active) return true;
  if (!seen.PetStoreCosmeticsPageShown && !seen.SessionFreeItemTooltipShown) {
    Note(&Flags::SessionFreeItemTooltipShown, false);
    tutorialOverlay->ShowCollectFreeItemTooltip();
    return true;
  }
  // The carousel hint waits for a reason to browse: a second unlocked pet, level 4, or a third
  // daily session in which the free item hint hasn't come up. With one pet at level 2 in session 2
  // it stays away.
  const bool hasTimeForMore = !seen.SessionFreeItemTooltipShown && seen.DailySessionsSinceFeatureUnlock > 2;
  const bool wantsMore =
      std::ranges::count(petList, true, &PetData::Unlocked) > 1 || hasTimeForMore || ShownPet().CurrentLevel >= 4;
  if (!seen.PetPopupCarouselTooltipShown && wantsMore) {
    Note(&Flags::SessionCarouselTooltipShown, false);
    Note(&Flags::PetPopupCarouselTooltipShown, true);
    UpdatePetCarouselArrows();
    tutorialOverlay->ShowCarouselTooltip();
    return true;
  }
  const bool hasHeardEnough = seen.SessionFreeItemTooltipShown || seen.SessionCarouselTooltipShown;
  if (!hasHeardEnough && !seen.ToyMenuShown && !seen.SessionToyMenuTooltipShown) {
    Note(&Flags::SessionToyMenuTooltipShown, false);
    tutorialOverlay->ShowToyMenuTooltip();
    return true;
  }
  // The toy hint goes first and blocks this one for the session, so the two menus are introduced
  // in different sessions.
  if (!hasHeardEnough && !seen.TrickMenuShown && !seen.SessionTrickMenuTooltipShown &&
      !seen.SessionToyMenuTooltipShown) {
    Note(&Flags::SessionTrickMenuTooltipShown, false);
    tutorialOverlay->ShowTrickMenuTooltip();
    return true;
  }
  return ShowNeeds();
}

bool PetPopup::ShowNeeds() {
  using Flags = PetTutorialStateData;
  const Flags seen = Seen();
  const PetData pet = ShownPet();
  const std::int64_t now = ICasinoModel::Instance()->ServerTime();
  // A sleeping pet asks for nothing but to be woken. When that was said already, false lets the
  // perks have their turn.
  if (!pet.Awake) {
    if (seen.SessionWakePetTooltipShown) return false;
    Note(&Flags::SessionWakePetTooltipShown, false);
    tutorialOverlay->ShowWakePetTooltip();
  } else if (!seen.SessionLoveTooltipShown && now >= pet.LoveData.ReminderTimeTooltip) {
    Note(&Flags::SessionLoveTooltipShown, false);
    // The tooltip counts as the animation, too, so the pet doesn't beg for the same thing
    // afterwards. It doesn't work the other way round: after the animation the tooltip can still
    // come when its own time is reached.
    Note(&Flags::SessionAskForLoveAnimationShown, false);
    tutorialOverlay->ShowLovePetTooltip();
  } else if (!seen.SessionFoodTooltipShown && now >= pet.FoodData.ReminderTimeTooltip) {
    Note(&Flags::SessionFoodTooltipShown, false);
    Note(&Flags::SessionAskForFoodAnimationShown, false);
    tutorialOverlay->ShowFeedPetTooltip();
  } else if (!seen.SessionAskForLoveAnimationShown && now >= pet.LoveData.ReminderTimeAnimation) {
    Note(&Flags::SessionAskForLoveAnimationShown, false);
    PerformPetAnimation("AskForLove");
  } else if (!seen.SessionAskForFoodAnimationShown && now >= pet.FoodData.ReminderTimeAnimation) {
    Note(&Flags::SessionAskForFoodAnimationShown, false);
    PerformPetAnimation("AskForFood");
  } else {
    return false;
  }
  return true;
}

// Once in a run for each perk: a day before it runs out, and when it has.
void PetPopup::PromptForPerks() {
  static constexpr std::int64_t day = 24 * 60 * 60 * 1000;
  const std::int64_t now = ICasinoModel::Instance()->ServerTime();
  PetTutorialStateData seen = Seen();
  for (PetItemData perk : ShownPet().PerkItemsData) {
    if (std::ranges::count(seen.SessionPerkPurchasePromptsShown, perk.Id) > 0) continue;
    const bool isAtWork = perk.Enabled && perk.ExpirationTime && *perk.ExpirationTime > now;
    // With 30 hours left (108,000,000 ms) the perk is passed over, with 20 hours (72,000,000 ms)
    // it is brought up.
    if (isAtWork && *perk.ExpirationTime - now >= day) continue;
    // A perk that is switched off or has no end also lands here, so it takes an entry in
    // ExpiredPerks to prompt for it.
    if (!isAtWork && std::ranges::count(ShownPet().ExpiredPerks, perk.Id) == 0) continue;
    if (isAtWork) perk.Description = "This item will expire soon! Extend your time by 30 days.";
    // Noted before the menu opens. The loop then ends, and further perks wait for a later check.
    seen.SessionPerkPurchasePromptsShown.push_back(perk.Id);
    TutorialStateChangedEvent(seen, false);
    menus->ShowPurchaseItemMenu(perk);
    PurchasePerkMenuShownEvent(perk.Id);
    return;
  }
  currentItem->UpdatePerkModules(false);
}

}  // namespace Vorq::Casino
