#pragma once

#include "Leaderboard.h"
#include "PaytableDrawer.h"
#include "casino/texts/CountdownClock.h"

namespace Vorq::Casino {

// The tournament in which the player is, beside the reels: how long it runs, what it pays, and who is where. While the
// judges count, and until the next one begins, it says so.
class TournamentPanel final : public Foundation::AnimatedComponent {
 public:
  void Describe(Fields& fields) override;

  void SetModel(const Ref<ITournamentModel>& model);
  void EnableInteraction();
  void DisableInteraction();

  using AnimatedComponent::Show;
  void Show(bool autoHide) override;

  // While it is set, the rows say what they said before: nobody learns there what the reels are about to show.
  void SuppressLeaderboardUpdates(bool suppress);
  // The notice of a paid place does not go by itself meanwhile.
  void PausePositionNotificationAnimation(bool paused);
  // False when it is not open.
  bool CloseDrawer();
  void ShowPlayerPosition() { UpdateLeaderboardState(LeaderboardState::Nearby); }
  // Where the player's points are, in the world; the whole panel when they cannot be seen.
  Rect PlayerLeaderboardEntryBounds() const;
  void PlayPetPowerUpAnimation();

  Event<> ShowTournamentInfoEvent;
  Event<> ShowTournamentSelectMenuEvent;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void ComponentHidden() override;

 private:
  enum class LeaderboardState { Leaders, Nearby };

  void InfoClickHandler(Foundation::IAnalyticButton&) { ShowTournamentInfoEvent(); }
  void MenuClickHandler(Foundation::IAnalyticButton&) { ShowTournamentSelectMenuEvent(); }
  void LeadersClickHandler(Foundation::IAnalyticButton&) { UpdateLeaderboardState(LeaderboardState::Leaders); }
  void NearbyClickHandler(Foundation::IAnalyticButton&) { UpdateLeaderboardState(LeaderboardState::Nearby); }
  void PaytableClickHandler(Foundation::IAnalyticButton&);
  void DrawerHidingHandler(Foundation::IVisualComponent&);
  void DrawerHiddenHandler(Foundation::IVisualComponent&);

  void TournamentModelUpdateHandler();
  void TournamentClockExpiredHandler();
  void IntermissionClockExpiredHandler();
  void TournamentPositionChangedHandler(bool inPayingPosition);
  void TournamentResultProcessedHandler(const TournamentResult& result);

  void UpdateTournamentState();
  void ShowRunning();
  void ShowOnly(const Ref<SceneObject>& group);
  void UpdateTournamentStats();
  Routine RollupPrizePoolBalance(std::int64_t startBalance, std::int64_t endBalance, float duration);

  void UpdateLeaderboardState(LeaderboardState state);
  void RenderLeaderboard();
  void TellPaidPosition();
  Routine HidePositionNotification();
  void PutAwayPositionNotification();

  TournamentType tournamentType = TournamentType::BrimVolt;
  Ref<Foundation::AnalyticButton> menuButton, infoButton, leaderButton, nearbyButton;
  Ref<SceneObject> activeContainer, calculatingResultsContainer, intermissionContainer;
  Ref<CountdownClock> tournamentEndClock, tournamentStartClock;
  Ref<Foundation::TextFieldWrapper> entrantsText, prizePoolText;
  Ref<SceneObject> leaderboardContainer, leaderboardPrefab;
  Ref<PaytableButton> paytableButton;
  Ref<PaytableDrawer> paytableDrawer;
  Ref<Animator> positionNotification;
  float positionNotificationAutoClose = 4.5f;  // seconds
  Ref<TournamentResultInfo> lastTournamentResult;

  Ref<ITournamentModel> tournamentModel;
  bool isSuppressed = false;
  std::string currentTournamentId;  // the last one that was seen running
  TournamentState currentPanelState = TournamentState::Idle;
  LeaderboardState leaderboardState = LeaderboardState::Nearby;
  std::vector<TournamentLeaderboardEntry> leaders, nearby;  // as the player has last seen them
  std::vector<Ref<LeaderboardEntry>> leaderboardEntries;
  Ref<LeaderboardEntry> playerEntry;  // that shows the player, when one does
  RoutineHandle rollup, notificationTimer;
  bool positionNotificationQueued = false;
  bool positionNotificationShown = false;  // since the player has come into the paid places
  bool positionNotificationOpen = false;   // now
};

}  // namespace Vorq::Casino
