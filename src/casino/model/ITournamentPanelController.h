#pragma once

#include "casino/model/features/ITournamentModel.h"
#include "casino/panels/ICasinoComponentController.h"

namespace Vorq::Casino {

// The column on the left of every game: the tournament in which the player is, or those that he may enter.
class ITournamentPanelController : public virtual ICasinoComponentController,
                                   public Single<ITournamentPanelController> {
 public:
  // A notice that goes by itself waits while something covers it.
  virtual void PausePositionNotificationAnimation(bool pause) = 0;
  // A spin begins: the player wants to see how he does.
  virtual void ShowDefaultTournamentPanel() = 0;
  // Nobody learns from the leaderboard what the reels are about to show.
  virtual void SuppressLeaderboardUpdates(bool suppress) = 0;
  // The drawer with the prizes, or the menu that lies over a tournament. False when neither is open.
  virtual bool CloseMenu() = 0;

  Event<> ShowTournamentInfoEvent;              // the player wants to read the rules
  Event<TournamentType> ChangeTournamentEvent;  // he wants to play in another one
};

}  // namespace Vorq::Casino
