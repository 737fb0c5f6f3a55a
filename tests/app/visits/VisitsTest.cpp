#include "app/AppTest.h"
#include "casino/popups/PopupLayerComponent.h"

using namespace Vorq::Casino;

// What a player meets when he comes into the lobby, at his first start and after his games.
class VisitsTest : public AppTest {
 protected:
  struct Visit {
    int level;
    const char* meets;  // in this order, whatever he then does with it
    bool isNextDay = false;
  };

  void Open() {
    server.SetTalkative(false);
    Start();
    player.emplace(*world, 1 / 20.0f);
    EnterTheLobby();
  }
  void PlayAndComeHome(int level) {
    OpenTheGame();
    if (level > Player()->Level()) server.Give("PlayerLevel", level - Player()->Level());
    Spin("loss");
    GoHome();
  }
  void Come(const Visit& visit) {
    if (world && !visit.isNextDay) return PlayAndComeHome(visit.level);
    if (world) Quit();
    if (visit.isNextDay) server.PassTime(24 * 60 * 60);
    Open();
  }

  // Whatever opens by itself, until nothing more comes.
  std::string Meet(const std::string& visit) {
    std::string met;
    int count = 0;
    const auto meet = [&](const std::string& name) {
      met += (met.empty() ? "" : " ") + name;
      Look("visit " + visit + "-" + std::to_string(++count));
    };
    const PopupLayerComponent* last = nullptr;
    const auto casino = Integration::ICasinoManager::Instance();
    server.PassTime(4);
    for (float rest = 0; rest < 3; rest += 0.25f) {
      player->Watch(0.25f);
      server.PassTime(0.25);
      const auto popups = player->FindAll<PopupLayerComponent>();
      const PopupLayerComponent* const popup = popups.empty() ? nullptr : popups.front();
      if (player->Find("ShowRooms")) {
        player->Watch(1);
        meet("Rooms");
        player->Tap("NotNow");
      } else if (popup) {
        player->Watch(1);
        const std::string name = popup->Owner().name.substr(0, popup->Owner().name.find('('));
        if (std::exchange(last, popup) != popup) meet(name);
        Answer(name);
      } else if (!casino->PopupQueued() && !player->Tap("DiamondsHere")) {
        continue;
      }
      rest = 0;
    }
    return met;
  }
  void Answer(const std::string& popup) {
    if (popup != "DailyBonus" || !player->Tap("Turn")) {
      Practice::PutsAside(*player);
      return;
    }
    player->WaitFor("Result", 25);
    player->Watch(2.5f);
    player->Tap("Button");
  }

  void ExpectVisits(const std::string& who, std::initializer_list<Visit> visits) {
    int number = 0;
    for (const Visit& visit : visits) {
      Come(visit);
      const std::string name = who + " " + std::to_string(++number);
      const std::string met = Meet(name);
      EXPECT_EQ(met, visit.meets) << name << " at level " << visit.level;
    }
  }
};

// What was one too many comes later, a gift before news, and last of all what is for sale.
TEST_F(VisitsTest, WhoeverRisesFastIsStoppedOnEveryOtherWayHome) {
  ExpectVisits("fast", {{5, ""},
                        {12, "Popup_CardCollect_FeatureUnlocked"},
                        {12, "DailyBonus Popup_Onboarding_UserRetention", true},
                        {15, ""},
                        {15, "Popup_Onboarding_DiamondCurrency"},
                        {25, ""},
                        {25, "Popup_Message"},
                        {25, ""},
                        {25, "Popup_Message_Game"},
                        {25, ""},
                        {25, "Popup_Welcome_Vip"},
                        {25, ""},
                        {25, "Popup_Welcome"}});
}

TEST_F(VisitsTest, ANewPlayerIsLeftInPeaceButForGifts) {
  ExpectVisits("new", {{5, ""},
                       {6, "Popup_CardCollect_FeatureUnlocked"},
                       {7, ""},
                       {7, "DailyBonus Popup_Onboarding_UserRetention", true},
                       {8, ""},
                       {9, "Popup_Onboarding_DiamondCurrency"}});
}
