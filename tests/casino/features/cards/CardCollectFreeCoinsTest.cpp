/*
 * Checks that the trade button and the countdown swap visibility once the hour given with the
 * album data has passed, by loading a small scene from JSON, handing it one album and moving the
 * clock.
 */
#include "casino/features/PromotionsTest.h"
#include "casino/features/cards/CardCollectFreeCoins.h"

namespace Vorq::Casino {

class CardCollectFreeCoinsTest : public PromotionsTest {};

TEST_F(CardCollectFreeCoinsTest, OpensWhileThePlayerWaitsForIt) {
  SceneObject& market = stage.AddChild("Market");
  market.Load(R"({ "components": [ { "Vorq.Casino.CardCollectFreeCoins": { "convertNowButton": "Trade",
                       "countdownToAvailability": "Wait", "countdownToAvailabilityContainer": "Wait" } } ],
                   "children": [ { "name": "Trade", "components": [ { "Foundation.AnalyticButton": {} } ] },
                                 { "name": "Wait", "components": [ { "Engine.Label": {} }, { "Vorq.Casino.CasinoTextFieldTMP": {} },
                                                                   { "Vorq.Casino.CountdownClock": {} } ] } ] })");
  market.SetActive(true);
  CardCollectAlbumData album;
  album.DuplicateCardCount = 1;
  market.Get<CardCollectFreeCoins>()->SetData(album, hour);
  // The waits name points on the server's clock, not lengths: one minute before the hour, then one
  // minute after it.
  Wait(hour - minute);
  EXPECT_FALSE(market.Child("Trade")->Active());
  EXPECT_TRUE(market.Child("Wait")->Active());
  Wait(hour + minute);
  EXPECT_TRUE(market.Child("Trade")->Active());
  EXPECT_FALSE(market.Child("Wait")->Active());
}

}  // namespace Vorq::Casino
