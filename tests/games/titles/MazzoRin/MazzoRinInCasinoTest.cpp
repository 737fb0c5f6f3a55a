#include "games/core/media/AudioHolder.h"
#include "games/core/reels/IReel.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/reels/symbols/Symbol.h"
#include "games/titles/TitleInCasino.h"

class MazzoRinInCasinoTest : public TitleInCasino {};

// A server may tell how the reels have landed, and not how they have burnt.
TEST_F(MazzoRinInCasinoTest, BurnsAlsoWhereNothingWinsBeforeTheFire) {
  Open("MazzoRin");
  server.DistortNext("machine/spin", "data.spinResult.SpinResult.SymbolWindow.1", R"(["JP", "JP", "JP", "JP"])");
  Spin("the second reel burns");
  const auto* const reels = player->Find("Machine/Window/Reels")->Get<Games::Shared::IReelContainer>();
  for (const auto& symbol : reels->Reel(1)->DisplayingSymbols()) EXPECT_EQ(symbol->symbolName, "WW");
}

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
