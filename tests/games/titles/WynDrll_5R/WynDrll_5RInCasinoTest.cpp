#include "../TitleInCasino.h"
#include "engine/ui/CanvasPoint.h"
#include "games/bonuses/picks/buttons/PickButton.h"

namespace Games::WynDrll_5R {

class WynDrll_5RInCasinoTest : public TitleInCasino {
 protected:
  static constexpr const char* spots = "Stage/Spots/";
  Shared::PickButton& Spot(const char* name) {
    return *player->Find(std::string(spots) + name)->Get<Shared::PickButton>();
  }
  // On the screen.
  static glm::vec2 PlaceOf(const Component& spot, float right = 0) {
    return glm::vec2(Canvas::Above(spot.Owner())->ViewCamera()->WorldToScreen(spot.Owner().ToWorld({right, 0, 0})));
  }
  void TapOnce(const Component& spot) {
    Input::Press(0, PlaceOf(spot));
    player->Frame();
    Input::Release(0, PlaceOf(spot));
    player->Frame();
  }
};

// A finger rubs one spot free, and taps on two others before its animal has come out. To be looked at:
// build/road/card *.png.
TEST_F(WynDrll_5RInCasinoTest, ScratchesTheCardAsFastAsTheFinger) {
  Deal("WynDrll_5R", "scratch card with pigs");
  ASSERT_TRUE(player->WaitUntil([&] { return player->Find("Stage/Spots/Spot00") && Spot("Spot00").Enabled(); }, 30));
  auto& first = Spot("Spot00");
  Input::Press(0, PlaceOf(first, -50));
  for (int stroke = 0; stroke < 30 && !first.Picked(); ++stroke) {
    player->Frame();
    Input::Move(0, PlaceOf(first, -50 * std::cos(static_cast<float>(stroke) / 2)));
    if (stroke == 7) Look("card is rubbed");
  }
  EXPECT_TRUE(first.Picked());
  Input::Release(0, PlaceOf(first));
  player->Frame();
  for (const char* next : {"Spot11", "Spot22"}) {
    EXPECT_FALSE(Spot(next).Enabled()) << "the first animal comes out";
    TapOnce(Spot(next));
  }
  EXPECT_TRUE(player->WaitUntil([&] { return Spot("Spot11").Picked() && Spot("Spot22").Picked(); }, 6));
  EXPECT_FALSE(Spot("Spot01").Picked());
  player->Watch(1);
  Look("card is scratched");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// Silver lies over the reels, and a finger rubs it off. When nobody does, a hen can't wait any longer. To be looked at:
// build/road/silver *.png.
TEST_F(WynDrll_5RInCasinoTest, RubsSilverOffTheReels) {
  const auto silver = [&] { return player->Find("Window/Silver"); };
  const auto place = [&](float x, float y) {
    return glm::vec2(Canvas::Above(*silver())->ViewCamera()->WorldToScreen(silver()->ToWorld({x, y, 0})));
  };
  Deal("WynDrll_5R", "silver");
  ASSERT_TRUE(player->WaitUntil([&] { return silver() != nullptr; }, 10));
  player->Watch(3);
  Input::Press(0, place(-400, 210));
  for (int stroke = 0; stroke < 20 && silver(); ++stroke) {
    player->Frame();
    Input::Move(0, place(stroke % 2 ? -400.0f : 400.0f, 210 - 25 * static_cast<float>(stroke)));
    if (stroke == 6) Look("silver is rubbed off");
  }
  player->Frame();
  Input::Release(0, {});
  EXPECT_TRUE(player->WaitUntil([&] { return !silver(); }, 1)) << "the rest falls by itself";
  player->Watch(5);
  ExpectTheBalanceOfTheServer();

  server.DealNext({"silver"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitFor("Silver/Claw", 15));
  Look("silver and an impatient hen");
  EXPECT_TRUE(player->WaitUntil([&] { return !silver(); }, 3));
  player->Watch(5);
  ExpectTheBalanceOfTheServer();

  server.DealNext({"loss"});
  ASSERT_TRUE(player->Tap("Spin"));
  EXPECT_FALSE(player->WaitUntil([&] { return silver() != nullptr; }, 2)) << "it comes now and then";
}

}  // namespace Games::WynDrll_5R
