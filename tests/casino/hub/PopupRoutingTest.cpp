#include "HubTest.h"
#include "casino/events/ClientEvents.h"
#include "casino/hub/Routes.h"
#include "casino/lobby/CarouselRoom.h"
#include "casino/popups/PopupCTAComponent.h"

using namespace Vorq::Casino;

// How popups close, and where their buttons lead. Pictures are in build/road.
class PopupRoutingTest : public HubTest {
 protected:
  void Open(const Counted<IEventData>& event) {
    ICasinoModel::Instance()->EventQueueModel()->AddClientEventToQueue(event, true);
    ASSERT_TRUE(player->WaitUntil([&] { return Popup() != nullptr; }));
    player->Watch(1);
  }
  void OpenMessage() { Open(MakeCounted<TriggerUnderMaintenanceEvent>("We are polishing the bell.")); }
  PopupLayerComponent* Popup() { return world->Root().GetBelow<PopupLayerComponent>(); }
};

TEST_F(PopupRoutingTest, TheBackKeyClosesWhatIsInFront) {
  OpenMessage();
  player->Tap("Shade");
  player->Watch(1);
  EXPECT_NE(Popup(), nullptr) << "a hasty tap takes nothing away unread";
  PressBackKey();
  EXPECT_EQ(Popup(), nullptr);

  Open(MakeCounted<LaunchPopupEvent>("TriggerCrashoutPopup"));
  Look("out-of-coins");
  PressBackKey();
  EXPECT_EQ(Popup(), nullptr);

  IDialogController::Instance()->ShowDialog(DialogType::PurchaseFailure);
  player->Watch(1);
  PressBackKey();
  EXPECT_EQ(Dialog(), DialogType::None);
  PressBackKey();
  EXPECT_EQ(Dialog(), DialogType::CloseApplicationPrompt);
  PressBackKey();
  EXPECT_EQ(Dialog(), DialogType::None);
  EXPECT_TRUE(player->Tap("Settings"));
}

// An offer may end before its turn, and with the session all that waits. Nothing closes then, to light the screen.
TEST_F(PopupRoutingTest, ThePlayerGoesOnWhenTheNextPopupIsTakenBack) {
  const auto queue = ICasinoModel::Instance()->EventQueueModel();
  const auto next = MakeCounted<TriggerUnderMaintenanceEvent>("One moment, please.");
  for (const bool lineBreaks : {false, true}) {
    SCOPED_TRACE(lineBreaks);
    OpenMessage();
    queue->AddClientEventToQueue(next, true);
    ASSERT_TRUE(player->Tap("Okay"));
    if (lineBreaks) {
      IDialogController::Instance()->ShowDialog(DialogType::Reconnecting);
      player->Watch(1);
    }
    queue->RemoveEventsOfType(next->Type());
    IDialogController::Instance()->HideDialog(DialogType::Reconnecting);
    player->Watch(1);
    EXPECT_EQ(Popup(), nullptr);
    ASSERT_TRUE(player->Tap("Settings"));
    EXPECT_TRUE(player->WaitFor("Entries", 2));
    PressBackKey();
  }
}

class DamagedEvent : public ClientEvent {
 public:
  std::string Type() const override { return "Damaged"; }
  bool IsPopup() const override { return false; }
};
static const EventRoute<DamagedEvent> nowhere([](CasinoHub&, const DamagedEvent&) {
  throw std::runtime_error("It leads nowhere");
});

TEST_F(PopupRoutingTest, ThePlayerGoesOnWhenWhatFollowsFails) {
  OpenMessage();
  ICasinoModel::Instance()->EventQueueModel()->AddClientEventToQueue(MakeCounted<DamagedEvent>(), true);
  ASSERT_TRUE(player->Tap("Okay"));
  player->Watch(1);
  EXPECT_NE(TakeCaught().find("It leads nowhere"), std::string::npos);
  ASSERT_TRUE(player->Tap("Settings"));
  EXPECT_TRUE(player->WaitFor("Entries", 2));
}

TEST_F(PopupRoutingTest, TheBackKeyEndsTheTourOfTheRooms) {
  const auto lobby = ICarouselController::Instance();
  lobby->StartCarouselTutorial();
  player->Watch(1);
  EXPECT_TRUE(lobby->TutorialActive());
  PressBackKey();
  EXPECT_FALSE(lobby->TutorialActive());
  EXPECT_EQ(Dialog(), DialogType::None) << "nobody wanted to leave the casino";
}

// Popups would wait for its end in there, and the next spin for them.
TEST_F(PopupRoutingTest, TheTourOfTheRoomsEndsWithTheWayIntoAGame) {
  const auto lobby = ICarouselController::Instance();
  lobby->StartCarouselTutorial();
  player->Watch(1);
  ASSERT_TRUE(lobby->TutorialActive());
  lobby->SetActive(false);
  EXPECT_FALSE(lobby->TutorialActive());
}

// The player comes home, and the line is lost on his way.
TEST_F(PopupRoutingTest, TheTourOfTheRoomsCanBeSeenWhenItBeginsBeforeTheLobbyIsThere) {
  const auto lobby = ICarouselController::Instance();
  lobby->SetActive(false);
  lobby->StartCarouselTutorial();
  lobby->SetActive(true);
  player->Watch(2);
  EXPECT_TRUE(player->Tap("NotNow"));
  player->Watch(1);
  EXPECT_FALSE(lobby->TutorialActive());
}

// What it offers has been bought.
TEST_F(PopupRoutingTest, AnOfferGoesWithThePurchase) {
  OpenMessage();
  IDialogController::Instance()->ShowDialog(DialogType::PurchaseSuccess);
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Accept"));
  player->Watch(1);
  EXPECT_EQ(Popup(), nullptr);
  EXPECT_TRUE(player->Tap("Settings"));
}

TEST_F(PopupRoutingTest, EachButtonLeadsSomewhereOrSaysSo) {
  const struct {
    const char *kind, *next, *word;
  } cases[] = {{"VipBenefitsPopup", "Popup_VipRewards(Clone)", ""},
               {"TournamentResultPopup", "", "Handling CTAClickEvent for invalid popup type: TournamentResult"},
               {"UnderMaintenance", "", ""}};
  for (const auto& [kind, next, word] : cases) {
    OpenMessage();
    auto& popup = dynamic_cast<PopupCTAComponent&>(*Popup());
    popup.componentType = kind;
    popup.CTAClickEvent(popup);
    player->Watch(1.5f);
    EXPECT_EQ(Popup() ? Popup()->Owner().name : "", next) << kind;
    if (*next) PressBackKey();
    const std::string log = TakeLog();
    EXPECT_TRUE(*word ? log.find(word) != std::string::npos : log.empty()) << kind << ": " << log;
  }
  EXPECT_TRUE(player->Tap("Settings"));
}

TEST_F(PopupRoutingTest, ANewRoomIsOneTapAway) {
  Hear(R"({"type": "EVENT", "command": "RoomUnlocked", "success": true, "data": {"room": "high_roller"}})");
  ASSERT_TRUE(player->WaitFor("Popup_Onboarding_HighLimitRoom(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Button"));
  player->Watch(3);
  Look("hub-new room");
  const auto rooms = world->Root().AllBelow<CarouselRoom>();
  ASSERT_EQ(rooms.size(), 1) << "one is to be seen";
  EXPECT_EQ(rooms[0]->RoomType(), CarouselRoomType::HighLimit);
}
