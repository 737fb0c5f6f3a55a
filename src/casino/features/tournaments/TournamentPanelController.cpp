/*
 * Fills the left column with one of two views: the panel of the tournament being played, or the
 * menu of those the room offers. The model's asset data and the room's types decide which, and the
 * choice is kept in currentlyShownComponent, from which NeedsRoom tells whether the column takes
 * room. Come makes the choice, PanelActive brings it up through Turn, and later the player's taps
 * and the model's events change it by way of Turn too. The flags for interaction and suppression
 * are kept here as well, because panels are made late and used again.
 */
#include "TournamentPanelController.h"

#include "casino/lobby/ICarouselModel.h"
#include "casino/model/ICasinoModel.h"
#include "casino/model/features/IPetModel.h"
#include "integration/INetworkManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/games/IGameLayer.h"
#include "network/requests/game/ExitTournamentRequest.h"
#include "network/requests/pets/PetRequest.h"

namespace Vorq::Casino {

using Foundation::ComponentState;

static Ref<ITournamentModel> Model() { return ICasinoModel::Instance()->TournamentModel(); }

// The menu stays null when its view cannot be made, so the other methods check it before use.
void TournamentPanelController::InitializeController() {
  SideColumnController::InitializeController();
  if (const auto menu = CreateView("casino_tournaments/Tournament_Panel_Menu", *componentContainer)) {
    tournamentSelectMenu = menu->Get<TournamentSelectMenu>();
    tournamentSelectMenu->SetActive(false);
    tournamentSelectMenu->SetModel(Model());
    tournamentSelectMenu->ComponentHiddenEvent.Add(this, &TournamentPanelController::ComponentHiddenHandler);
    tournamentSelectMenu->ExitTournamentButtonClickedEvent.Add(this, &TournamentPanelController::ExitTournamentHandler);
    tournamentSelectMenu->TournamentSelectedEvent.Add(this, &TournamentPanelController::TournamentSelectedHandler);
  }

  const auto overlay = IAnimationOverlayController::Instance();
  overlay->StreamAnimationStartedEvent.Add(this, &TournamentPanelController::StreamAnimationStartedHandler);
  overlay->StreamAnimationEndPointReachedEvent.Add(this,
                                                   &TournamentPanelController::StreamAnimationEndPointReachedHandler);
  Integration::IGameLayer::Instance()->FinishedUnloading.Add(this, &TournamentPanelController::GameUnloadedHandler);
  Model()->TournamentsExitedEvent.Add(this, &TournamentPanelController::TournamentsExitedHandler);
  Model()->UserChangedTournamentEvent.Add(this, &TournamentPanelController::UserChangedTournamentHandler);
  ICasinoModel::Instance()->PetModel()->PetPowerUpContributeEvent.Add(
      this, &TournamentPanelController::PetPowerUpContributeHandler);
}

// Which of the two is there

std::vector<TournamentType> TournamentPanelController::TypesOfThisRoom() const {
  const auto room = ICasinoModel::Instance()->CarouselModel()->CurrentRoomData().RoomType;
  return Model()->GetAvailableTournamentTypesForRoom(room);
}

// A panel comes before the menu, and the menu before nothing. With neither a panel nor a type for
// this room the choice is empty, and NeedsRoom turns false.
void TournamentPanelController::CheckModelForActiveTournament() {
  const auto available = TypesOfThisRoom();
  if (tournamentSelectMenu) tournamentSelectMenu->UpdateTournamentAvailability(available);
  const auto asset = Model()->TournamentPanelAssetData();
  currentTournamentPanel = asset ? CreateTournamentPanel(*asset) : nullptr;
  if (currentTournamentPanel) {
    // A menu that the player opened over his tournament stays the choice when SetActive comes
    // through here; Come overrides that afterwards.
    if (currentlyShownComponent != tournamentSelectMenu) currentlyShownComponent = currentTournamentPanel;
  } else if (!available.empty() && tournamentSelectMenu) {
    currentlyShownComponent = tournamentSelectMenu;
    // The exchange returns the old flag and sets it. On the first pass after a game was unloaded
    // it gives false and the menu unfolds; on the next it gives true, and the menu stays folded or
    // open as it was.
    if (!std::exchange(selectMenuShownSinceLastGameUnload, true)) tournamentSelectMenu->MaximizeMenu();
  } else {
    currentlyShownComponent = nullptr;
    if (tournamentSelectMenu) tournamentSelectMenu->SetActive(false);
  }
  for (const auto& [id, panel] : tournamentPanelLookup) {
    if (panel != currentTournamentPanel) panel->SetActive(false);
  }
}

// Empty when the content has no such panel. What was made once is kept.
Ref<TournamentPanel> TournamentPanelController::CreateTournamentPanel(const Integration::AssetData& assetData) {
  Ref<TournamentPanel>& panel = tournamentPanelLookup[assetData.AssetId()];
  // The handlers are added only when the panel is made, so one that is taken from the lookup again
  // does not report twice.
  if (!panel) {
    const Ref<SceneObject> object = CreateView(assetData.AssetId(), *componentContainer);
    if (!object) return {};
    panel = object->Get<TournamentPanel>();
    panel->SetActive(false);
    panel->SetModel(Model());
    panel->ComponentHiddenEvent.Add(this, &TournamentPanelController::ComponentHiddenHandler);
    panel->ShowTournamentInfoEvent.Add({this, [this] { ShowTournamentInfoEvent(); }});
    panel->ShowTournamentSelectMenuEvent.Add(this, &TournamentPanelController::ShowTournamentSelectMenuHandler);
  }
  panel->Owner().SetSiblingIndex(0);  // the menu lies over it
  // Changes of interaction and suppression reach only the current panel, so one that comes back
  // from the lookup may hold old settings and gets the present ones here.
  if (enabledState) {
    panel->EnableInteraction();
  } else {
    panel->DisableInteraction();
  }
  panel->SuppressLeaderboardUpdates(isSuppressed);
  return panel;
}

// An empty view hides both and shows nothing.
void TournamentPanelController::Turn(const View& view) {
  currentlyShownComponent = view;
  for (const View& other : {View(tournamentSelectMenu), View(currentTournamentPanel)}) {
    if (other && other != view) other->Hide();
  }
  // While the remote is off or the side is hidden, the choice is only remembered. PanelActive
  // calls Turn again with it.
  if (view && PanelRemote->IsPoweredOn() && !IsSideHidden()) view->Show();
}

// Coming and going

void TournamentPanelController::Show() {
  isWanted = true;
  isSuppressed = false;  // a game that was left in the middle can't say so any more
  Come();
}

void TournamentPanelController::Hide() {
  isWanted = false;
  Go();
}

void TournamentPanelController::Come() {
  isLeaving = false;
  CheckModelForActiveTournament();
  // Whoever comes back to the game sees his tournament first, even if the menu was open when he
  // left.
  if (currentTournamentPanel) currentlyShownComponent = currentTournamentPanel;
  // CreateTournamentPanel has already passed the flag on. This call also registers where the
  // player's points are, when nothing is suppressed.
  SuppressLeaderboardUpdates(isSuppressed);
  CasinoComponentController::Show();
}

void TournamentPanelController::PanelActive() {
  isLeaving = false;
  FitToScreen();
  Turn(currentlyShownComponent);
}

void TournamentPanelController::SetActive(bool active) {
  isLeaving = !active;
  CheckModelForActiveTournament();
  if (currentlyShownComponent) currentlyShownComponent->SetActive(active);
  // When switched off, the column itself stays active for as long as KeepsItsRoom says so,
  // although the view in it is already off.
  CasinoComponentController::SetActive(active || KeepsItsRoom());
}

void TournamentPanelController::Go() {
  isLeaving = true;
  for (const View& view : {View(tournamentSelectMenu), View(currentTournamentPanel)}) {
    if (view) view->Hide();
  }
  // ComponentHiddenHandler calls this again when a view has finished hiding. The call here serves
  // the case in which there was no view to hide.
  GiveRoomBack();
}

// A view that is still on its way out counts as in sight; one that was never made counts as gone.
bool TournamentPanelController::IsOutOfSight() const {
  const auto isGone = [](const View& view) { return !view || view->VisualState() == ComponentState::Hidden; };
  return isGone(tournamentSelectMenu) && isGone(currentTournamentPanel);
}

void TournamentPanelController::EnableInteraction() {
  enabledState = true;
  if (tournamentSelectMenu) tournamentSelectMenu->EnableInteraction();
  if (currentTournamentPanel) currentTournamentPanel->EnableInteraction();
}

void TournamentPanelController::DisableInteraction() {
  enabledState = false;
  if (tournamentSelectMenu) tournamentSelectMenu->DisableInteraction();
  if (currentTournamentPanel) currentTournamentPanel->DisableInteraction();
}

// What the player wants

void TournamentPanelController::TournamentSelectedHandler(TournamentType type) {
  // Another type, or no current one, only raises the event: the column changes later, in
  // UserChangedTournamentHandler. The player's own type just leads back from the menu to his
  // panel.
  if (Model()->CurrentType() != type) return ChangeTournamentEvent(type);
  if (currentTournamentPanel) Turn(currentTournamentPanel);
}

void TournamentPanelController::ShowTournamentSelectMenuHandler() {
  if (!tournamentSelectMenu) return;
  Turn(tournamentSelectMenu);
  tournamentSelectMenu->MaximizeMenu();
}

// The result says whether something was closed. Without a tournament the menu has no panel to give
// way to, so it stays and the answer is false. Otherwise an open menu gives way to the panel, and
// without one the panel's drawer is tried.
bool TournamentPanelController::CloseMenu() {
  if (!currentTournamentPanel) return false;
  if (!tournamentSelectMenu || !tournamentSelectMenu->ShownOrShowing()) return currentTournamentPanel->CloseDrawer();
  Turn(currentTournamentPanel);
  return true;
}

// The pet need not help meanwhile.
void TournamentPanelController::ExitTournamentHandler() {
  using enum PetPowerUpType;
  // The panel stays until TournamentsExitedHandler runs; nothing is hidden on sending.
  Integration::INetworkManager::Send(Integration::ExitTournamentRequest());
  const PetData pet = ICasinoModel::Instance()->PetModel()->CurrentPetData();
  const auto& help = pet.CurrentPowerUp;
  // The pause is sent only for a power-up that is running and adds tournament points; another kind
  // goes on working.
  if (!help || help->Paused || help->PowerUpType != IncreasedTournamentPoints) return;
  Integration::INetworkManager::Send(Integration::PetPowerUpPauseRequest(pet.Id, IncreasedTournamentPoints));
}

// What the server says to it

void TournamentPanelController::TournamentsExitedHandler() {
  // Turn hides only the menu and the current panel. Once the member is cleared it no longer knows
  // this one, so it is hidden by hand.
  const View panel = std::exchange(currentTournamentPanel, nullptr);
  if (panel) panel->Hide();
  if (tournamentSelectMenu) tournamentSelectMenu->MinimizeMenu();
  if (!isWanted) return;
  Turn(TypesOfThisRoom().empty() ? View() : View(tournamentSelectMenu));
  FitToScreen();
}

void TournamentPanelController::UserChangedTournamentHandler() {
  // Without an open game or a bound remote nothing is done, since Come reads the model afresh.
  if (!isWanted || !PanelRemote->IsBound()) return;
  const auto asset = Model()->TournamentPanelAssetData();
  const View before = currentTournamentPanel;
  currentTournamentPanel = asset ? CreateTournamentPanel(*asset) : nullptr;
  // Two tournaments may share a template and so the same panel, which then must not be hidden just
  // before it is shown.
  if (before && before != currentTournamentPanel) before->Hide();
  if (!currentTournamentPanel) return;
  Turn(currentTournamentPanel);
  FitToScreen();
}

// While the reels turn

void TournamentPanelController::PausePositionNotificationAnimation(bool pause) {
  if (currentTournamentPanel) currentTournamentPanel->PausePositionNotificationAnimation(pause);
}

void TournamentPanelController::ShowDefaultTournamentPanel() {
  if (!PanelRemote->IsBound() || IsSideHidden()) return;
  // A panel that is hidden or going is brought back, and Turn sends the menu away. Otherwise an
  // open menu is only folded.
  if (currentTournamentPanel && currentTournamentPanel->HiddenOrHiding()) {
    Turn(currentTournamentPanel);
  } else if (tournamentSelectMenu && tournamentSelectMenu->ShownOrShowing()) {
    tournamentSelectMenu->MinimizeMenu();
  }
}

void TournamentPanelController::SuppressLeaderboardUpdates(bool suppress) {
  isSuppressed = suppress;  // the player may change his tournament during a spin
  if (!currentTournamentPanel) return;
  currentTournamentPanel->SuppressLeaderboardUpdates(suppress);
  // This comes after the panel has been released, so that the bounds are measured on the rows as
  // they stand then.
  if (!suppress) RegisterPlayerScore();
}

// What the pet adds flies to the player's points.

void TournamentPanelController::RegisterPlayerScore() {
  IAnimationOverlayController::Instance()->RegisterUiAnimationPoint(
      UIAnimationPoint::TournamentPanelPlayerScore, currentTournamentPanel->PlayerLeaderboardEntryBounds());
}

void TournamentPanelController::PetPowerUpContributeHandler(PetPowerUpType type, std::int64_t) {
  if (type == PetPowerUpType::IncreasedTournamentPoints && currentTournamentPanel) RegisterPlayerScore();
}

void TournamentPanelController::StreamAnimationStartedHandler(AnimationOverlayType type) {
  const bool isIt = type == AnimationOverlayType::PetPowerUpIncreasedTournamentPoints;
  // The list turns to the places near the player, so that his row can be there when the stream
  // arrives.
  if (isIt && currentTournamentPanel) currentTournamentPanel->ShowPlayerPosition();
}

void TournamentPanelController::StreamAnimationEndPointReachedHandler(AnimationOverlayType type,
                                                                      std::optional<UIAnimationPoint>) {
  if (type != AnimationOverlayType::PetPowerUpIncreasedTournamentPoints || !currentTournamentPanel) return;
  RegisterPlayerScore();
  currentTournamentPanel->PlayPetPowerUpAnimation();
}

}  // namespace Vorq::Casino
