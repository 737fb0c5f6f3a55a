#include "FromJson.h"
#include "LineInMemory.h"
#include "PictureSheet.h"
#include "WorldTest.h"
#include "base/TakeValue.h"
#include "casino/TestFit.h"
#include "casino/events/ClientEvents.h"
#include "casino/hub/CasinoController.h"
#include "casino/loading/LoadScreenController.h"
#include "casino/lobby/ICarouselModel.h"
#include "casino/model/ICasinoModel.h"
#include "casino/model/IDialogController.h"
#include "casino/popups/CTAPopupController.h"
#include "casino/popups/PopupControllerFor.h"
#include "integration/INetworkManager.h"
#include "practice/app/PracticeApp.h"
#include "practice/session/Lobby.h"

namespace Vorq::Casino {
namespace {

// Something that was bought.
class TestAward : public TriggerUnderMaintenanceEvent {
 public:
  TestAward() : TriggerUnderMaintenanceEvent("Here are your 5,000 coins!") {}
  std::string Type() const override { return "TriggerAwardSequencePresentationEvent"; }
};

// Where more than one thing can be bought.
class TestShop : public CTAPopupController {
 public:
  bool OutlastsPurchases() const override { return true; }
};

// Popups and dialogs in the whole app, from the queue to the screen and back. Pictures are in build/popups-….png.
class LoadingNoticeTest : public WorldTest {
 protected:
  LoadingNoticeTest() {
    Screen::Set({1334, 750});
    app.Start();
  }

  const LineInMemory line;
  Practice::PracticeApp app{{}, 1};
  Practice::PracticePlayer player{World::Instance()};
};

class PopupRoadTest : public LoadingNoticeTest {
 protected:
  void SetUp() override {
    ASSERT_TRUE(player.WaitFor("TopHud(Clone)"));
    ASSERT_TRUE(player.WaitUntil([&] { return player.Find("LoadingScreen") == nullptr; }));
    player.Watch(1);
    auto* const hub = World::Instance().Root().GetBelow<CasinoController>();
    hub->SendServerRequestEvent.Add({hub, [this](const INetworkData& request) {
                                       if (Integration::TextOf(request["command"]) == "event/acknowledge")
                                         ++acknowledged;
                                     }});
  }

  // An event as the server would send it, to be acknowledged when it is shown.
  template <class T, class... Arguments>
  void Queue(const char* callback, Arguments... arguments) {
    const Counted<T> event = MakeCounted<T>(arguments...);
    event->AddServerCallback(callback);
    ICasinoModel::Instance()->EventQueueModel()->AddClientEventToQueue(event, false);
  }
  int Popups() const { return static_cast<int>(World::Instance().Root().AllBelow<PopupLayerComponent>().size()); }

  int acknowledged = 0;
};

}  // namespace

TEST_F(PopupRoadTest, PopupsComeOneAfterAnotherAndAreAcknowledgedOnce) {
  Queue<TriggerUnderMaintenanceEvent>("one", "We are polishing the bell.");
  Queue<TriggerUnderMaintenanceEvent>("two", "We are still polishing it.");
  ASSERT_TRUE(player.WaitFor("Popup_UnderMaintenance(Clone)"));
  player.Watch(1);
  EXPECT_EQ(Popups(), 1);
  EXPECT_EQ(acknowledged, 1);
  EXPECT_EQ(player.Find("Message")->GetBelow<Label>()->text, "We are polishing the bell.");
  ASSERT_TRUE(player.Tap("Okay"));
  player.Watch(1);
  EXPECT_EQ(Popups(), 1);
  EXPECT_EQ(acknowledged, 2);
  ASSERT_TRUE(player.Tap("Okay"));
  player.Watch(1);
  EXPECT_EQ(Popups(), 0);
  EXPECT_EQ(acknowledged, 2);
  ICasinoModel::Instance()->CarouselModel()->FindGame("KlVnr_5R")->State =
      CarouselLockableItemData::StateUnderMaintenance;
  ASSERT_TRUE(Practice::TapTheGame(player, "KlVnr_5R"));
  EXPECT_TRUE(player.WaitFor("Popup_UnderMaintenance(Clone)")) << "the lobby answers again";
}

// The server may ask again for what the player has not been through.
TEST_F(PopupRoadTest, WhatOnlyBeginsIsNotAcknowledged) {
  const auto hear = [&](const std::string& command) {
    Integration::INetworkManager::Instance()
        ->SelectProxy(Integration::ServerProxy::RGS)
        ->ServerMessageEvent(FromJson(R"({"type":"EVENT","command":")" + command +
                                      R"(","passThrough":{"eventId":"1"},"data":{"type":"Expired"}})"));
    player.Watch(1);
    EXPECT_FALSE(ICasinoModel::Instance()->EventQueueModel()->CheckEventQueueForType(command));
    return acknowledged;
  };
  EXPECT_EQ(hear("TriggerRateUsPopup"), 0);
  EXPECT_EQ(hear("PromoLinkError"), 1);
}

// What a purchase brings waits for the popup in which it was made, and is shown over it. A dialog lies in front of
// both.
TEST_F(PopupRoadTest, AChildPopupLiesOverItsParentAndADialogInFrontOfBoth) {
  const PopupControllerFor<TestShop> shop(PopupLayerComponentType::UnderMaintenance);
  Queue<TriggerUnderMaintenanceEvent>("parent", "We are polishing the bell.");
  ASSERT_TRUE(player.WaitFor("Popup_UnderMaintenance(Clone)"));
  player.Watch(1);
  Queue<TestAward>("child");
  player.Watch(1);
  EXPECT_EQ(Popups(), 1) << "nothing has been bought yet";

  const auto dialogs = IDialogController::Instance();
  dialogs->ShowDialog(DialogType::PurchaseSuccess);
  player.Watch(1);
  ASSERT_TRUE(player.Tap("Accept"));
  player.Watch(1);
  ASSERT_EQ(Popups(), 2);
  EXPECT_EQ(player.Find("Overlay")->Child("Popup_UnderMaintenance(Clone)")->Get<PopupLayerComponent>()->VisualState(),
            Foundation::ComponentState::Shown);

  std::vector<IDialogController::Answer> answers;
  Object listener;
  dialogs->DialogHiddenEvent.Add({&listener, [&](DialogType, auto answer) { answers.push_back(answer); }});
  for (const glm::ivec2 size : {glm::ivec2(1334, 750), {2048, 1536}, {2960, 1440}}) {
    Screen::Set(size / 2);
    player.Watch(0.2f);
    for (const auto* const popup : World::Instance().Root().AllBelow<PopupLayerComponent>()) {
      ExpectToBeLegible(popup->Owner());
    }
    PictureSheet pictures(2);
    pictures.Add();
    dialogs->ShowDialog(DialogType::CloseApplicationPrompt);
    player.Watch(1);
    pictures.Add();
    pictures.Save("build/popups-" + std::to_string(size.x) + "x" + std::to_string(size.y) + ".png");
    ASSERT_TRUE(player.Tap("Cancel"));
    player.Watch(1);
  }
  EXPECT_EQ(answers, std::vector<IDialogController::Answer>(3, false));
  EXPECT_EQ(Popups(), 2);
}

// The loading screen has such popups of its own. To be looked at: build/popups-loading.png
TEST_F(LoadingNoticeTest, ThePlayerIsToldWhatIsWrong) {
  player.Watch(0.3f);
  auto& loading = *World::Instance().Root().GetBelow<LoadScreenController>();
  PictureSheet sheet(2);
  const auto look = [&](const char* popup) {
    player.Watch(1);
    ASSERT_TRUE(player.Find(popup));
    ExpectToFit(*player.Find(popup));
    sheet.Add();
  };
  loading.SetState(CasinoLoadingState::AppAssetsFailedToLoad);
  look("AssetsFailed");
  ASSERT_TRUE(player.Tap("Button"));
  loading.SetForcedUpdatePopup(FromJson(
      R"({"data": {"assetId": "casino_offers/Popup_Message",
                   "message": "There is a new version of the casino.\nPlease get it first.", "cta": "GET IT"}})"));
  look("Popup_Message");
  sheet.Save("build/popups-loading.png");
}

}  // namespace Vorq::Casino
