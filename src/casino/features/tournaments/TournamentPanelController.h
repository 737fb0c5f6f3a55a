#pragma once

#include "TournamentPanel.h"
#include "TournamentSelectMenu.h"
#include "casino/model/IAnimationOverlayController.h"
#include "casino/model/ITournamentPanelController.h"
#include "casino/panels/SideColumnController.h"
#include "integration/casino/PetPowerUpType.h"

namespace Vorq::Casino {

// The left side of the screen. It shows the tournament in which the player is, or the menu of those that he may enter,
// and takes no room where there are none.
class TournamentPanelController : public SideColumnController, public virtual ITournamentPanelController {
 public:
  TournamentPanelController() : SideColumnController(Side::Left) {}

  void Show() override;
  void Hide() override;
  void SetActive(bool active) override;
  void EnableInteraction() override;
  void DisableInteraction() override;

  void PausePositionNotificationAnimation(bool pause) override;
  void ShowDefaultTournamentPanel() override;
  void SuppressLeaderboardUpdates(bool suppress) override;
  bool CloseMenu() override;

 protected:
  const char* PanelId() const override { return "UI_LeftSide"; }
  void InitializeController() override;
  void PanelActive() override;
  bool NeedsRoom() const override { return bool(currentlyShownComponent); }
  bool IsOutOfSight() const override;
  bool IsWanted() const override { return isWanted; }
  void Come() override;
  void Go() override;

 private:
  using View = Ref<Foundation::AnimatedComponent>;

  std::vector<TournamentType> TypesOfThisRoom() const;
  void CheckModelForActiveTournament();
  Ref<TournamentPanel> CreateTournamentPanel(const Integration::AssetData& assetData);
  // One of the two comes, and the other one goes.
  void Turn(const View& view);
  void RegisterPlayerScore();

  void ComponentHiddenHandler(Foundation::IVisualComponent&) { GiveRoomBack(); }
  void TournamentSelectedHandler(TournamentType type);
  void ExitTournamentHandler();
  void ShowTournamentSelectMenuHandler();
  void TournamentsExitedHandler();
  void UserChangedTournamentHandler();
  void StreamAnimationStartedHandler(AnimationOverlayType type);
  void StreamAnimationEndPointReachedHandler(AnimationOverlayType type, std::optional<UIAnimationPoint> point);
  void PetPowerUpContributeHandler(PetPowerUpType type, std::int64_t amount);
  void GameUnloadedHandler(const std::string&) { selectMenuShownSinceLastGameUnload = false; }

  Ref<TournamentSelectMenu> tournamentSelectMenu;
  std::map<std::string, Ref<TournamentPanel>> tournamentPanelLookup;  // by the template
  Ref<TournamentPanel> currentTournamentPanel;                        // of the tournament in which the player is
  View currentlyShownComponent;
  bool enabledState = false;
  bool selectMenuShownSinceLastGameUnload = false;
  bool isWanted = false;      // a game is open
  bool isSuppressed = false;  // the leaderboard tells nothing before the reels do
};

}  // namespace Vorq::Casino
