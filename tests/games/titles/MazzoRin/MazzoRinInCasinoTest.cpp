#include "games/core/media/AudioHolder.h"
#include "games/titles/TitleInCasino.h"

class MazzoRinInCasinoTest : public TitleInCasino {};

TEST_F(MazzoRinInCasinoTest, TheChiefHasForgottenItWithTheNextSpin) {
  Open("MazzoRin");
  const auto touch = [this] {
    const SceneObject& chief = *player->Find("Beside/chief");
    const glm::vec2 place(Canvas::Above(chief)->ViewCamera()->WorldToScreen(chief.WorldPosition()));
    Input::Press(0, place);
    player->Watch(0.1f);
    Input::Release(0, place);
    player->Watch(0.1f);
    const bool growls = player->Find("Patience/Growl")->Get<Games::Shared::AudioHolder>()->isPlaying;
    player->Watch(2);
    return growls;
  };
  for (int spin = 0; spin < 2; ++spin) {
    EXPECT_FALSE(touch());
    EXPECT_FALSE(touch());
    EXPECT_TRUE(touch()) << "enough is enough";
    Spin("loss");
  }
}
