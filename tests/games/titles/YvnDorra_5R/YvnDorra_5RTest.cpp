#include "games/core/flow/PlayedGame.h"
#include "games/titles/YvnDorra_5R/YvanDorraReelSceneController.h"

namespace Games::YvnDorra_5R {

class YvnDorra_5RTest : public PlayedGame {};

// The free games were won by the same spin as the bonus from which the player comes back.
TEST_F(YvnDorra_5RTest, GoesOnToFreeGamesThatWait) {
  Open();
  auto& mine = stage.Add<YvanDorraReelSceneController>();
  const auto comesBack = [&](const std::string& next, GameControlReason reason) {
    ForwarderData place;
    place.AddData("Game", next);
    mine.UpdateData(place);
    mine.TakeControl({reason});
    mine.ReleaseControl(reason);
    return Shown();
  };
  EXPECT_EQ(comesBack("FreeGames", GameControlReason::InitialLoad), "BaseGame");
  EXPECT_EQ(comesBack("Base", GameControlReason::Transition), "BaseGame");
  EXPECT_EQ(comesBack("FreeGames", GameControlReason::Transition), "FreeGames Sky");
}

}  // namespace Games::YvnDorra_5R
