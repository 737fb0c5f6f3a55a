/*
 * Draws the menu of tournaments and the state of each button in it. Refresh is the one place where
 * buttons take their configuration from the model; the model's events, a change of interaction and
 * folding all lead there. The menu decides nothing about entering or leaving: it passes taps on as
 * events and shows the outcome when the model reports it. The fold is kept in minimized, apart
 * from whether the menu as a whole is visible.
 */
#include "TournamentSelectMenu.h"

#include "casino/model/ICasinoModel.h"
#include "casino/views/Switch.h"

namespace Vorq::Casino {

static const Registered<TournamentSelectImageButton> registeredTournamentSelectImageButton;
static const Registered<TournamentSelectMenu> registeredTournamentSelectMenu;

void TournamentSelectImageButton::Describe(Fields& fields) {
  ImageButton::Describe(fields);
  fields(NAMED(tournamentId, lockedIcon, unlockLevelText, currentlyEnteredIcon, pausedIcon, underMaintenanceIcon));
}

void TournamentSelectImageButton::SetConfiguration(const TournamentConfiguration& configuration, bool isCurrent) {
  // Maintenance outranks the other states, so its icon stands alone. Such a button does not count
  // as locked and can still be tapped.
  const bool isOpen = !configuration.UnderMaintenance;
  const bool mayComeBack = isOpen && !isCurrent && configuration.CurrentlyEntered;
  isLocked = isOpen && !configuration.Unlocked;
  // For a tournament that was entered but is not current, with an expiration of 5000, the paused
  // icon stays until the server time reaches 5000; Update then removes it and sets 0, so that this
  // happens once.
  currentExpirationTime = mayComeBack ? configuration.EntryExpirationTime : 0;
  Switch(underMaintenanceIcon, !isOpen);
  Switch(lockedIcon, isLocked);
  Switch(currentlyEnteredIcon, isOpen && isCurrent);
  Switch(pausedIcon, mayComeBack);
  if (unlockLevelText) unlockLevelText->SetText(std::to_string(configuration.UnlockLevel));
}

void TournamentSelectImageButton::Update() {
  if (currentExpirationTime == 0 || ICasinoModel::Instance()->ServerTime() < currentExpirationTime) return;
  currentExpirationTime = 0;
  Switch(pausedIcon, false);
}

// The buttons, the scrolling menu and both animated parts are used without a null check, so the
// content has to supply them.
void TournamentSelectMenu::Describe(Fields& fields) {
  AnimatedComponent::Describe(fields);
  fields(NAMED(exitTournamentButton, minimizeMenuButton, openButton, openButtonContainer, subMenuAnimator));
  fields(NAMED(scrollingMenu, tournamentButtons, tournamentButtonGameObjects));
}

void TournamentSelectMenu::OnCreated() {
  exitTournamentButton->ClickEvent.Add(this, &TournamentSelectMenu::ExitClickHandler);
  minimizeMenuButton->ClickEvent.Add(this, &TournamentSelectMenu::MinimizeClickHandler);
  openButton->ClickEvent.Add(this, &TournamentSelectMenu::OpenClickHandler);
  for (const auto& button : tournamentButtons) {
    button->ClickEvent.Add(this, &TournamentSelectMenu::TournamentClickHandler);
  }
  AnimatedComponent::OnCreated();
}

void TournamentSelectMenu::OnEnabled() {
  AnimatedComponent::OnEnabled();
  // Refresh does nothing while the menu is not running, so what changed meanwhile is caught up
  // here.
  Refresh();
}

void TournamentSelectMenu::SetModel(const Ref<ITournamentModel>& model) {
  tournamentModel = model;
  model->DataUpdateEvent.AddUnique(this, &TournamentSelectMenu::Refresh);
  model->TournamentsExitedEvent.AddUnique(this, &TournamentSelectMenu::Refresh);
  model->TournamentUnlockedEvent.AddUnique(this, &TournamentSelectMenu::TournamentUnlockedHandler);
  Refresh();
}

void TournamentSelectMenu::UpdateTournamentAvailability(const std::vector<TournamentType>& availableTournaments) {
  // The content may list fewer surroundings than buttons. With three buttons and one entry, the
  // second and third slots become null, and the button's own object is switched instead.
  tournamentButtonGameObjects.resize(tournamentButtons.size());
  for (size_t i = 0; i < tournamentButtons.size(); ++i) {
    const auto& whole = tournamentButtonGameObjects[i];
    const TournamentType type = tournamentButtons[i]->TournamentType();
    const bool isAvailable = std::ranges::find(availableTournaments, type) != availableTournaments.end();
    (whole ? *whole : tournamentButtons[i]->Owner()).SetActive(isAvailable);
  }
}

void TournamentSelectMenu::Refresh() {
  if (!tournamentModel || !Running()) return;
  const auto current = tournamentModel->CurrentType();
  // Exit and minimize exclude each other: inside a tournament the player can leave it, outside he
  // can only fold the menu.
  exitTournamentButton->SetActive(current.has_value());
  minimizeMenuButton->SetActive(!current);
  for (const auto& button : tournamentButtons) {
    const TournamentType type = button->TournamentType();
    button->SetConfiguration(tournamentModel->GetTournamentConfigurationByType(type), current == type);
    // Both conditions are needed: a locked button stays off even when interaction is allowed.
    if (enabledState && button->LeadsSomewhere()) {
      button->Enable();
    } else {
      button->Disable();
    }
  }
}

void TournamentSelectMenu::EnableInteraction() {
  enabledState = true;
  scrollingMenu->EnableInteraction();
  for (const auto& button : {openButton, exitTournamentButton, minimizeMenuButton}) button->Enable();
  // Comes after enabledState is set, because the tournament buttons are switched on only by
  // Refresh.
  Refresh();
}

void TournamentSelectMenu::DisableInteraction() {
  enabledState = false;
  scrollingMenu->DisableInteraction();
  for (const auto& button : {openButton, exitTournamentButton, minimizeMenuButton}) button->Disable();
  Refresh();
}

void TournamentSelectMenu::TournamentClickHandler(Foundation::IAnalyticButton& button) {
  const auto chosen = dynamic_cast<TournamentSelectImageButton*>(&button);
  if (chosen) TournamentSelectedEvent(chosen->TournamentType());
}

// The menu and the button that opens it take turns.
void TournamentSelectMenu::Fold(bool minimize) {
  minimized = minimize;
  // Out of the scene the two parts are set without animation.
  if (!Owner().ActiveInScene()) return ShowFoldedAtOnce();
  (minimized ? openButtonContainer : subMenuAnimator)->Show();
  (minimized ? subMenuAnimator : openButtonContainer)->Hide();
  Refresh();
}

void TournamentSelectMenu::ShowFoldedAtOnce() {
  openButtonContainer->SetActive(minimized);
  subMenuAnimator->SetActive(!minimized);
}

void TournamentSelectMenu::SetActive(bool active) {
  AnimatedComponent::SetActive(active);
  // Switching the whole must not undo the fold, so both parts are set again from minimized.
  ShowFoldedAtOnce();
}

void TournamentSelectMenu::Show(bool autoHide) {
  AnimatedComponent::Show(autoHide);
  ShowFoldedAtOnce();
}

}  // namespace Vorq::Casino
