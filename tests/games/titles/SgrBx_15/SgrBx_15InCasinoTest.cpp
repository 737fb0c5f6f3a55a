#include "app/AppTest.h"
#include "games/bonuses/respins/HoldAndRespinReels.h"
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
                                    const auto& sweets = reply["data"]["spinResult"]["SpinResult"]["EatenSweets"];
                                    if (!sweets) return;
                                    eaten.clear();
                                    for (const auto& each : sweets.ChildData()) {
                                      const std::vector<int> place = each["Loc"].GetIntArrayData();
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
  std::vector<int> eaten;  // cells
};

TEST_F(SgrBx_15InCasinoTest, AuntEaterLeavesALollipopForEachSweet) {
  StartInTheGame();
  const auto* const cells = player->Find("Reels")->Get<ReelContainer>();
  for (const bool isHurried : {false, true}) {
    SCOPED_TRACE(isHurried);
    server.DealNext({"two sweets in the way"});
    ASSERT_TRUE(player->Tap("Spin"));
    SceneObject* const tongue = player->Find("Aunt")->Child("Tongue");
    ASSERT_TRUE(player->WaitUntil([&] { return tongue->Active(); }));
    EXPECT_EQ(cells->State(), ReelState::Stopped);
    ASSERT_EQ(eaten.size(), 2u);
    EXPECT_EQ(Lollipops(), 0);
    player->Watch(0.3f);
    Look(isHurried ? "aunt eater in a hurry" : "aunt eater");
    if (isHurried) {
      ASSERT_TRUE(player->Tap("Spin"));
      player->Watch(0.1f);
      EXPECT_FALSE(tongue->Active());
      EXPECT_EQ(Lollipops(), 2);
    }
    EXPECT_TRUE(player->WaitUntil([&] { return Lollipops() == 2 && !tongue->Active(); }));
    player->Watch(6);
  }
}

// Nobody sees what is in a box before its lid comes off.
TEST_F(SgrBx_15InCasinoTest, TheHeaviestBoxIsOpenedLast) {
  StartInTheGame();
  server.DealNext({"seven boxes"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return player->Find("SugarBoxesBonus") != nullptr; }, 20));
  std::vector<std::int64_t> opened;
  std::vector<const HoldAndRespinReel*> seen;
  const auto watch = [&] {
    for (const auto* cell : player->FindAll<HoldAndRespinReel>()) {
      const Ref<HoldAndRespinOrbSymbol> box = cell->Orb();
      if (!box || !box->Owner().ActiveInScene() || std::ranges::count(seen, cell) > 0) continue;
      if (box->Owner().Child("Body")->Child("Lid")->Active()) continue;
      seen.push_back(cell);
      opened.push_back(cell->holdAndRespinDataForwarder->GetInfoForSymbol(cell->reelIndex, true).Value);
      if (opened.size() == 10) Look("the last box but one");
    }
    return opened.size() == 11;
  };
  EXPECT_TRUE(player->WaitUntil(watch, 60)) << opened.size();
  EXPECT_TRUE(std::ranges::is_sorted(opened));
}

}  // namespace Games::SgrBx_15
