#include "../TitleInCasino.h"
#include "base/TakeValue.h"
#include "foundation/buttons/AnalyticButton.h"
#include "games/bonuses/cascades/CascadingWinController.h"
#include "games/bonuses/massiveways/MassiveWaysReel.h"
#include "integration/INetworkManager.h"

namespace Games::GlmBrsk {

using namespace Shared;
using Integration::INetworkData;

class GlmBrskInCasinoTest : public TitleInCasino {
 protected:
  // Spins, and keeps what the server says of it.
  void Deal(const std::string& outcome) {
    using namespace Integration;
    INetworkManager::Instance()
        ->SelectProxy(ServerProxy::RGS)
        ->ServerMessageEvent.Add({&listener, [this](const INetworkData& message) {
                                    const INetworkData spin = message["data"]["spinResult"]["SpinResult"];
                                    if (!spin) return;
                                    reply = spin;
                                    ++replies;
                                  }});
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
  }
  std::int64_t Win() {
    const Ref<Label> meter = player->Find("Win")->Child("Amount")->Get<Label>();
    return meter->color.a > 0 ? Integration::CoinUtils::ConvertCoinStringToNumber(meter->text) : 0;
  }
  CascadingWinController& Falls() { return *player->FindAll<CascadingWinController>().front(); }
  bool MayLeave() { return player->Find("Home")->Get<Foundation::AnalyticButton>()->EnabledState(); }
  // What the server has said that the reels show in the end.
  void ExpectTheLastWindow() {
    const INetworkData falls = reply["CascadingReels"];
    const INetworkData last = falls[std::to_string(falls.ChildCount() - 1)]["NewSymbolWindow"];
    for (const auto* reel : player->FindAll<MassiveWaysReel>()) {
      std::vector<std::string> shown;
      for (const auto& symbol : reel->DisplayingSymbols()) shown.push_back(symbol->symbolName);
      EXPECT_EQ(shown, last[std::to_string(reel->ReelIndex())].GetStringArrayData()) << reel->ReelIndex();
      EXPECT_EQ(reel->ReelHeight(), reply["ReelHeights"][reel->ReelIndex()].GetIntData());
    }
  }

  Object listener;
  INetworkData reply;
  int replies = 0;
};

// To be looked at: build/road/fall *.png.
TEST_F(GlmBrskInCasinoTest, ComesDownUntilNothingWins) {
  Open("GlmBrsk");
  player.emplace(*world);
  Deal("huge win");
  std::vector<std::int64_t> wins;
  Falls().OnCascadeIndexChanged.Add({&listener, [&](int fall) {
                                       if (fall >= 0) wins.push_back(Win());
                                     }});
  ASSERT_TRUE(player->WaitUntil([&] { return wins.size() == 2; }));
  EXPECT_FALSE(MayLeave()) << "he would come back to other symbols";
  for (int picture = 0; picture < 8; ++picture) {
    Look("fall " + std::to_string(picture));
    player->Watch(0.08f);
  }
  ComeHome();
  EXPECT_TRUE(player->WaitUntil([&] { return MayLeave(); }, 5));
  ASSERT_GE(wins.size(), 4);
  for (size_t fall = 1; fall + 1 < wins.size(); ++fall) EXPECT_GT(wins[fall], wins[fall - 1]) << fall;
  ExpectTheLastWindow();
  EXPECT_EQ(Win(), reply["Winnings"]["Total"].GetLongData());
  ExpectTheBalanceOfTheServer();

  // The next day the mountain is as it was.
  Kill();
  Open("GlmBrsk");
  ExpectTheLastWindow();
  Look("fall again");
}

TEST_F(GlmBrskInCasinoTest, CanBeHurriedAtAnyMoment) {
  Open("GlmBrsk");
  for (const float moment : {0.1f, 0.35f, 0.6f, 1.1f}) {
    SCOPED_TRACE(moment);
    Deal("big win");
    int falls = 0;
    Falls().OnCascadeIndexChanged.Add({&listener, [&](int fall) { falls = fall + 1; }});
    ASSERT_TRUE(player->WaitUntil([&] { return falls > 0; }));
    for (int taps = 0; taps < 100 && !Practice::ComeHome(*player, moment); ++taps) {
      if (Falls().CurrentCascadeIndex() < static_cast<int>(reply["CascadingReels"].ChildCount()) - 1)
        player->Tap("Spin");
    }
    ExpectTheLastWindow();
    EXPECT_EQ(Win(), reply["Winnings"]["Total"].GetLongData());
    ExpectTheBalanceOfTheServer();
  }
}

// Auto-play waits for the last fall.
TEST_F(GlmBrskInCasinoTest, GoesOnByItself) {
  Open("GlmBrsk");
  Deal("loss");
  ComeHome();
  replies = 0;
  server.DealNext({"win", "coins", "small win", "loss", "good win"});
  ASSERT_TRUE(player->Tap("Spin", 1.5f));
  ASSERT_TRUE(player->WaitUntil([&] { return replies == 5; }, 120)) << replies;
  ASSERT_TRUE(player->Tap("Spin"));
  ComeHome();
  EXPECT_EQ(replies, 5);
  ExpectTheLastWindow();
  EXPECT_EQ(Win(), reply["Winnings"]["Total"].GetLongData());
  ExpectTheBalanceOfTheServer();
}

}  // namespace Games::GlmBrsk
