/*
 * Plays SgrBx_15 in the app and compares the scene with the server's replies. A listener notes
 * which cells were eaten and what a swallowed box is worth. The first two tests wait for the
 * tongue or the parcel and check the cells before and after, once in peace and once hurried by a
 * second tap. The third follows the bonus and notes the boxes in the order in which their lids
 * come off.
 */
#include "app/AppTest.h"
#include "games/bonuses/respins/HoldAndRespinReels.h"
#include "games/core/data/ShortCoins.h"
#include "integration/INetworkManager.h"

namespace Games::SgrBx_15 {

using namespace Shared;

class SgrBx_15InCasinoTest : public AppTest {
 protected:
  void StartInTheGame() {
    Start();
    EnterTheLobby();
    OpenTheGame("SgrBx_15");
    Integration::INetworkManager::Instance()
        ->SelectProxy(Integration::ServerProxy::RGS)
        ->ServerMessageEvent.Add({&listener, [this](const Integration::INetworkData& reply) {
                                    const auto& result = reply["data"]["spinResult"]["SpinResult"];
                                    const auto& sweets = result["EatenSweets"];
                                    // Replies without eaten sweets, such as those of other spins,
                                    // leave both members as they were.
                                    if (!sweets) return;
                                    for (const auto& box : result["SwallowedBox"].ChildData()) {
                                      givenBack = box["Value"].GetLongData();
                                    }
                                    eaten.clear();
                                    for (const auto& each : sweets.ChildData()) {
                                      const std::vector<int> place = each["Loc"].GetIntArrayData();
                                      // Turns reel and row into a cell, three rows to a reel: reel
                                      // 2, row 1 is cell 2 * 3 + 1 = 7.
                                      eaten.push_back(place[0] * 3 + place[1]);
                                    }
                                  }});
  }
  int Lollipops() {
    const auto* const cells = player->Find("Reels")->Get<ReelContainer>();
    return static_cast<int>(
        std::ranges::count_if(eaten, [&](int cell) { return cells->Reel(cell)->GetSymbol(0)->symbolName == "WD"; }));
  }

  Object listener;
  std::vector<int> eaten;      // cells
  std::int64_t givenBack = 0;  // coins
};

TEST_F(SgrBx_15InCasinoTest, AuntEaterLeavesALollipopForEachSweet) {
  StartInTheGame();
  const auto* const cells = player->Find("Reels")->Get<ReelContainer>();
  for (const bool isHurried : {false, true}) {
    SCOPED_TRACE(isHurried);
    server.DealNext({"two sweets in the way"});
    ASSERT_TRUE(player->Tap("Spin"));
    SceneObject* const tongue = player->Find("Aunt")->Child("Tongue");
    // Once the tongue is out the reply is in and the reels stand, so the eaten cells are known
    // while none has its lollipop yet.
    ASSERT_TRUE(player->WaitUntil([&] { return tongue->Active(); }));
    EXPECT_EQ(cells->State(), ReelState::Stopped);
    ASSERT_EQ(eaten.size(), 2u);
    EXPECT_EQ(Lollipops(), 0);
    player->Watch(0.3f);
    Look(isHurried ? "aunt eater in a hurry" : "aunt eater");
    if (isHurried) {
      // The tap cuts the meal short: a tenth of a second later both lollipops lie there and the
      // tongue is gone.
      ASSERT_TRUE(player->Tap("Spin"));
      player->Watch(0.1f);
      EXPECT_FALSE(tongue->Active());
      EXPECT_EQ(Lollipops(), 2);
    }
    EXPECT_TRUE(player->WaitUntil([&] { return Lollipops() == 2 && !tongue->Active(); }));
    // Lets the rest play out, so that the next tap starts a spin and doesn't hurry this one.
    player->Watch(6);
  }
}

// On the reels as well as under a slam, the box is back with twice what stood on it.
TEST_F(SgrBx_15InCasinoTest, AuntEaterGivesABoxBackDoubled) {
  StartInTheGame();
  const auto* const cells = player->Find("Reels")->Get<ReelContainer>();
  SceneObject* const parcel = player->Find("Aunt")->Child("Parcel");
  for (const bool isHurried : {false, true}) {
    SCOPED_TRACE(isHurried);
    server.DealNext({"she eats a box"});
    ASSERT_TRUE(player->Tap("Spin"));
    ASSERT_TRUE(player->WaitUntil([&] { return parcel->Active(); }));
    // Read while the parcel is out, as it may be put away before the comparison.
    const std::string lettering = parcel->GetBelow<Label>(true)->text;
    const auto boxes = [&] {
      std::vector<std::string> seen;
      for (int cell = 0; cell < 15; ++cell) {
        const auto* const box = cells->Reel(cell)->GetSymbol(0)->Owner().GetBelow<HoldAndRespinOrbSymbol>();
        if (box && box->Owner().ActiveInScene()) seen.push_back(box->face.ValueObjects.at(0)->text);
      }
      return seen;
    };
    EXPECT_TRUE(boxes().empty());
    if (isHurried) {
      ASSERT_TRUE(player->Tap("Spin"));
      player->Watch(0.1f);
      EXPECT_FALSE(parcel->Active());
    }
    ASSERT_TRUE(player->WaitUntil([&] { return !boxes().empty(); }));
    // The reply holds the doubled value: with 200 in it, the parcel must have read 100 and the box
    // must read 200.
    EXPECT_EQ(lettering, ShortCoins(givenBack / 2, true));
    EXPECT_EQ(boxes().front(), ShortCoins(givenBack, true));
    Look(isHurried ? "a box is back in a hurry" : "a box is back");
    player->Watch(6);
  }
}

// Nobody sees what is in a box before its lid comes off. The heaviest one is gone meanwhile.
TEST_F(SgrBx_15InCasinoTest, TheHeaviestBoxIsSwallowedAndOpenedLast) {
  StartInTheGame();
  server.DealNext({"seven boxes"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return player->Find("SugarBoxesBonus") != nullptr; }, 20));
  struct Opened {
    std::int64_t value;
    bool holdsCoins;
  };
  std::vector<Opened> opened;
  std::vector<const HoldAndRespinReel*> seen;
  // Runs again at each look of WaitUntil and takes down a cell once, when its box is visible
  // without a lid. Boxes opened between two looks are noted in the order in which FindAll gives
  // them.
  const auto watch = [&] {
    for (const auto* cell : player->FindAll<HoldAndRespinReel>()) {
      const Ref<HoldAndRespinOrbSymbol> box = cell->Orb();
      if (!box || !box->Owner().ActiveInScene() || std::ranges::count(seen, cell) > 0) continue;
      if (box->Owner().Child("Body")->Child("Lid")->Active()) continue;
      seen.push_back(cell);
      const auto info = cell->holdAndRespinDataForwarder->GetInfoForSymbol(cell->reelIndex, true);
      // A negative ProgressiveAward means that the box holds coins.
      opened.push_back({info.Value, info.ProgressiveAward < 0});
      if (opened.size() == 10) Look("the last box but one");
    }
    return opened.size() == 11;
  };
  EXPECT_TRUE(player->WaitUntil(watch, 60)) << opened.size();
  ASSERT_FALSE(opened.empty());
  const Opened last = opened.back();
  opened.pop_back();
  EXPECT_TRUE(last.holdsCoins);
  // The boxes before the last must rise in value, equal ones allowed. The last has to beat those
  // with coins; one with a progressive award may be worth more.
  EXPECT_TRUE(std::ranges::is_sorted(opened, {}, &Opened::value));
  for (const Opened& each : opened) EXPECT_TRUE(!each.holdsCoins || each.value < last.value);
}

}  // namespace Games::SgrBx_15
