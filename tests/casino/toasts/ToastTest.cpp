#include <fmt/format.h>

#include "base/commands/play/Jackpots.h"
#include "casino/hud/HudTest.h"
#include "casino/model/IAnimationOverlayController.h"
#include "casino/model/features/IBingoModel.h"
#include "casino/popups/TestOutsideServices.h"
#include "casino/toasts/LevelUpToast.h"
#include "casino/toasts/ToastController.h"
#include "casino/toasts/ToastKinds.h"
#include "casino/toasts/ToastQueueModel.h"
#include "integration/services/IFacebookSession.h"

namespace Vorq::Casino {

// A toast whose picture never comes.
class SlowToast : public ToastBase {
 public:
  void SetDataModel(const ToastData& toastData) override {
    ToastBase::SetDataModel(toastData);
    isReady = false;
  }
};
const Registered<SlowToast> registeredSlowToast;

namespace {

using Integration::CabinetInterface::GamePanelDisplayMode;

class TestFacebook : public Object, public virtual Integration::IFacebookSession {
 public:
  bool LoggedIn() const override { return loggedIn; }
  std::string UserAccessToken() const override { return {}; }
  static inline bool loggedIn = false;
};

class ToastTest : public HudTest {
 protected:
  ToastTest() {
    const Rect coins{{100, 700}, {140, 740}};
    IAnimationOverlayController::Instance()->RegisterUiAnimationPoint(UIAnimationPoint::TopHudCoinBalance, coins);
    toasts->ToastClickEvent.Add({toasts.get(), [this](const ToastData& toast) { told += toast.Type + " clicked "; }});
    toasts->ToastHiddenEvent.Add({toasts.get(), [this](const ToastData& toast) { told += toast.Type + " over "; }});
  }
  static void LevelUp(int level, int coins) {
    Receive(fmt::format(R"({{"type": "NOTIFICATION", "command": "LevelUp",
                             "data": {{"id": "{0}", "endLevel": {0}, "totalCoinRewards": {1}, "totalVIPXPRewards": 5}}}})",
                        level, coins));
  }
  // The level that the toast on the screen tells; 0 while there is none.
  static int Shown() {
    const auto toast = World::Instance().Root().GetBelow<LevelUpToast>();
    return toast ? toast->DataModel().Data.As<LevelUpToastData>()->Level : 0;
  }
  std::string Told() { return std::exchange(told, ""); }

  Owned<ToastController> toasts = Make<ToastController>();
  std::string told;
};

}  // namespace

TEST_F(ToastTest, EntersStaysAndLeavesAndThenComesTheNext) {
  Receive(R"({"command": "account/authenticate", "data": {"player": {"coins": 100000}}})");
  LevelUp(6, 5000);
  LevelUp(7, 6000);
  EXPECT_EQ(Model()->GetVisibleCoinBalance(), 89'000) << "the coins come with their toasts";
  Seconds(1);
  EXPECT_EQ(Shown(), 0) << "the lobby is not there yet";
  toasts->ResumeQueue(false);
  EXPECT_EQ(Model()->GetVisibleCoinBalance(), 94'000);
  Seconds(0.15f);
  Look("toast-entering");
  Seconds(1);
  Look("toast");
  EXPECT_EQ(Shown(), 6);
  Seconds(1.5f);
  EXPECT_EQ(Shown(), 6);
  Seconds(1.5f);
  EXPECT_EQ(Shown(), 7);
  Seconds(4);
  EXPECT_EQ(Shown(), 0);
  EXPECT_EQ(Model()->GetVisibleCoinBalance(), 100'000);
}

TEST_F(ToastTest, TellsBillionsInFull) {
  toasts->ResumeQueue(true);
  LevelUp(6, 1'234'567'890);
  Seconds(0.5f);
  Look("toast-billions");
  EXPECT_TRUE(player.Find("Toast_LevelUp(Clone)/Amount")->Get<Label>()->text.ends_with("+1,234,567,890"));
}

TEST_F(ToastTest, ALevelMayBringNoCoins) {
  toasts->ResumeQueue(true);
  LevelUp(6, 0);
  Seconds(1);
  EXPECT_EQ(Shown(), 6);
  EXPECT_FALSE(player.Find("Toast_LevelUp(Clone)/Amount"));
  EXPECT_FALSE(IAnimationOverlayController::Instance()->IsAnimationPlaying({AnimationOverlayType::CoinStream}));
}

TEST_F(ToastTest, APlaceInATournamentMayBringNoCoins) {
  IExternalServicesManager::Use<TestOutsideServices>();
  toasts->ResumeQueue(true);
  for (const auto& [reward, text] : {std::pair(0, ""), {70, "+70 coins"}}) {
    Receive(fmt::format(R"({{"type": "NOTIFICATION", "command": "TournamentComplete",
                             "data": {{"id": "1", "type": "Default",
                                       "assetId": "casino_elements_1/Toast_Tournament_Win",
                                       "playerResult": {{"rank": 8, "score": 9, "reward": {}}}}}}})",
                        reward));
    Seconds(1);
    EXPECT_EQ(player.Find("Toast_Tournament_Win(Clone)/Text")->Get<Label>()->text, text);
    Seconds(5);
  }
}

TEST_F(ToastTest, StaysWhileAPopupIsOpenAndReportsOneTap) {
  toasts->ResumeQueue(true);
  LevelUp(6, 0);
  Seconds(1);
  toasts->PauseQueue(false);
  Told();
  Seconds(10);
  EXPECT_EQ(Shown(), 6);
  EXPECT_EQ(Told(), "LevelUp over ") << "popups wait no longer than a moment";
  player.Tap("Toast_LevelUp(Clone)");
  player.Tap("Toast_LevelUp(Clone)");
  EXPECT_EQ(Told(), "LevelUp clicked ");
  LevelUp(7, 0);
  EXPECT_EQ(Shown(), 6) << "it goes when it may";
  toasts->ResumeQueue(false);
  Seconds(0.5f);
  EXPECT_EQ(Shown(), 7);
  toasts->PauseQueue(false);
  Receive(
      R"({"type": "RESPONSE", "command": "gift/collect", "data": {"results": [{"giftId": "7", "success": true}]}})");
  Seconds(0.5f);
  EXPECT_EQ(Shown(), 0) << "the popup in front of it has settled it";
  toasts->ResumeQueue(false);
  LevelUp(8, 0);
  Seconds(1);
  EXPECT_EQ(Shown(), 8);
  toasts->PauseQueue(false);
  for (const char* const account : {"7", "8"}) {
    Receive(
        fmt::format(R"({{"command": "account/authenticate", "data": {{"player": {{"accountId": "{}"}}}}}})", account));
  }
  Seconds(0.5f);
  EXPECT_EQ(Shown(), 0) << "somebody else has signed in there";
}

TEST_F(ToastTest, MakesRoomForAGame) {
  const auto state = Model()->ApplicationStateModel();
  toasts->ResumeQueue(true);
  LevelUp(6, 0);
  Seconds(0.3f);
  EXPECT_TRUE(state->BlockingAnimationPlaying());
  ChangeDisplayMode(GamePanelDisplayMode::InvisibleRightHud);
  EXPECT_FALSE(state->BlockingAnimationPlaying());
  LevelUp(7, 0);
  toasts->ResumeQueue(true);
  Seconds(2);
  EXPECT_EQ(Shown(), 0);
  EXPECT_EQ(Told(), "") << "what was taken away is not over";
  ChangeDisplayMode(GamePanelDisplayMode::Default);
  EXPECT_EQ(Shown(), 7);
}

TEST_F(ToastTest, WaitsAMomentForAPicture) {
  const std::string view = R"({ "components": [ { "Engine.Animator": { "controller": "application/Still" } },
                                                { "Vorq.Casino.SlowToast": { "ComponentAnimator": "." } } ] })";
  const Bundle bundle("slow", {{"Slow.prefab.json", view}});
  const auto model = Model()->ToastQueueModel();
  toasts->ResumeQueue(true);
  model->AddToastDataToQueue({{"slow", "None"}, MakeCounted<GenericToastData>(), "None"});
  EXPECT_EQ(TakeLog(), "Unable to find toast with assetId slow/None\n");
  model->AddToastDataToQueue({{"slow", "Slow"}, MakeCounted<GenericToastData>(), "Slow"});
  const auto isShown = [] { return World::Instance().Root().GetBelow<SlowToast>() != nullptr; };
  Seconds(0.4f);
  EXPECT_FALSE(isShown());
  Seconds(0.2f);
  EXPECT_TRUE(isShown());
}

// The server may know more kinds than this app.
TEST_F(ToastTest, GoesOnAfterOneThatHasNoView) {
  LevelUp(6, 5000);
  Receive(R"({"type": "NOTIFICATION", "command": "CrashOut", "data": {"assetId": "casino_toasts/Toast_Unheard"}})");
  LevelUp(7, 6000);
  toasts->ResumeQueue(false);
  EXPECT_EQ(Shown(), 6);
  Seconds(6);
  EXPECT_EQ(Shown(), 7);
  TakeLog();
}

TEST_F(ToastTest, StretchesAJackpotOverTheHeightOfTheTiles) {
  const std::string view = R"({ "rect": { "anchorMin": [1, 1], "anchorMax": [1, 1], "sizeDelta": [200, 50] },
                                "components": [ { "Engine.Animator": { "controller": "application/Still" } },
                                                { "Vorq.Casino.ToastBase": { "ComponentAnimator": "." } } ] })";
  const Bundle bundle("jackpots", {{"Tall.prefab.json", view}});
  const Rect tiles{{200, 120}, {1300, 620}};
  toasts->SetCustomBoundsForVerticalToasts(tiles);
  toasts->ResumeQueue(true);
  Model()->ToastQueueModel()->AddToastDataToQueue(
      {{"jackpots", "Tall"}, MakeCounted<GenericToastData>(), ServerCommands::ProgressiveJackpotWinner});
  Frames(2);
  const Rect toast = World::Instance().Root().GetBelow<ToastBase>()->Owner().Rect()->WorldRect();
  EXPECT_NEAR(toast.min.y, tiles.min.y, 0.5f);
  EXPECT_NEAR(toast.max.y, tiles.max.y, 0.5f);
}

TEST_F(ToastTest, TellsWhatTheServerTells) {
  Integration::IFacebookSession::Use<TestFacebook>();
  const auto model = Model()->ToastQueueModel();
  const auto queued = [&](const std::string& command, const std::string& data) {
    Receive(R"({"type": "NOTIFICATION", "command": ")" + command + R"(", "data": )" + data + "}");
    std::string views;
    while (const auto toast = model->GetNextToastData()) {
      views += fmt::format("{} {} ", toast->AssetData.AssetId(), toast->Data->CoinsToAward());
    }
    return views;
  };
  EXPECT_EQ(queued("LevelUp", R"({"endLevel": 6, "totalCoinRewards": 50, "totalVIPXPRewards": 0})"),
            "casino_toasts/Toast_LevelUp 50 ");
  EXPECT_EQ(queued("TournamentComplete", R"({"assetId": "casino_elements_1/Toast_Gold",
                                             "playerResult": {"rank": 1, "score": 9, "reward": 70}})"),
            "casino_toasts/Toast_Gold 70 ");
  EXPECT_EQ(queued("TournamentComplete", R"({"playerResult": {"rank": 1, "score": 9, "reward": 70}})"), "");
  EXPECT_EQ(queued("ReferralRewardReceived", R"({"coins": 30})"), "casino_toasts/Toast_ShareAWin 0 ");
  const std::string blackout =
      R"({"machineId": "TB_Black_Out", "assetId": "casino_bingo_blackout/Toast_Blackout_Winner",
                                   "winnerAvatarUrl": "", "winnerLevel": 3, "winnerName": "Ada", "winnerVIPLevel": "Gold"})";
  Receive(R"({"command": "BingoCardUpdate", "data": {"blackoutInfo": {"isBlackout": true}}})");
  EXPECT_EQ(queued("ProgressiveJackpotWinner", blackout), "casino_bingo_blackout/Toast_Blackout_Winner 0 ");
  Engine::Object hall;
  Model()->BingoModel()->BlackoutJackpotWon.Add({&hall, [](const auto&, const auto&) {}});
  EXPECT_EQ(queued("ProgressiveJackpotWinner", blackout), "") << "the hall itself tells of it";
  EXPECT_EQ(queued("PiggyBankCapped", "{}"), "casino_toasts/Toast_PiggyBank_Full_Default 0 ");
  EXPECT_EQ(queued("SomethingElse", "{}"), "");
  EXPECT_EQ(queued("HelpRequestReceived", "{}"), "") << "only friends ask for help";
  EXPECT_EQ(queued("GiftReceived", "{}"), "");
  EXPECT_EQ(queued("GiftReceived", R"({"type": "Invite"})"), "casino_toasts/Toast_Gifting_GiftReceived 0 ");
  TestFacebook::loggedIn = true;
  EXPECT_EQ(queued("HelpRequestReceived", R"({"id": "a"})"), "casino_toasts/Toast_Gifting_HelpFriend 0 ");
  EXPECT_EQ(queued("LevelUp", R"({"endLevel": 6})"), "");
  EXPECT_NE(TakeCaught().find("ToastQueueModel"), std::string::npos) << "half a notice is none";
}

TEST_F(ToastTest, SaysWhatFriendsHaveDone) {
  const struct {
    const char *notice, *data, *text;
  } cases[] = {
      {"InviteRewardReceived", R"({"id": "a", "fromName": "Ada", "type": "Invite"})", "Sent you\nan invite gift!"},
      {"InviteRewardReceived", R"({"id": "b", "fromName": "Ada", "type": "InviteAccepted"})", "Accepted\nyour invite!"},
      {"ReferralRewardReceived", R"({"coins": 3000})", "+3,000 coins"}};
  toasts->ResumeQueue(true);
  for (const auto& [notice, data, text] : cases) {
    Receive(fmt::format(R"({{"type": "NOTIFICATION", "command": "{}", "data": {}}})", notice, data));
    Seconds(1);
    SceneObject* const line = player.Find("Body/Text");
    ASSERT_TRUE(line) << notice;
    EXPECT_EQ(line->Get<Label>()->text, text);
    Seconds(4);
  }
}

// The game on which somebody has won may never have been seen on this device.
TEST_F(ToastTest, ShowsTheGameOfAJackpotWhenItsPictureHasCome) {
  toasts->ResumeQueue(true);
  Receive(R"({"type": "NOTIFICATION", "command": "ProgressiveJackpotWinner", "data": {
              "machineId": "Far", "winnerName": "Ada", "winnerLevel": 3, "winnerVIPLevel": "Gold",
              "byTrigger": {"GameTriggered": {"Grand": {"amount": 9000}}}}})");
  Seconds(1);
  const std::string picture = "ToastItem_Game_Far(Clone)", bundle = "casino_games_far";
  EXPECT_FALSE(player.Find(picture));
  const Bundle far(bundle, {{"ToastItem_Game_Far.prefab.json", "{}"}, {"ToastItem_Jackpot_Far.prefab.json", "{}"}});
  const auto& loaded = Integration::ICasinoAssetBundleManager::Instance()->ImmediateAssetBundleLoadCompleteEvent;
  loaded("casino_games_near", true);
  EXPECT_FALSE(player.Find(picture));
  loaded(bundle, true);
  EXPECT_TRUE(player.Find(picture));
  EXPECT_TRUE(player.Find("ToastItem_Jackpot_Far(Clone)"));
}

TEST_F(ToastTest, DropsWhatIsOutOfDate) {
  const auto model = Model()->ToastQueueModel();
  const auto add = [&](const char* type, const char* id) {
    const auto toast = MakeCounted<GenericToastData>();
    toast->Id = id;
    model->AddToastDataToQueue({{}, toast, type});
  };
  const auto left = [&] {
    std::string ids;
    while (const auto toast = model->GetNextToastData()) ids += toast->Data->Id;
    return ids;
  };
  add("InviteRewardReceived", "a");
  add("InviteRewardReceived", "b");
  add("InviteRewardReceived", "");
  add("ProgressiveJackpotWinner", "c");
  Receive(R"({"type": "RESPONSE", "command": "gift/collect",
              "data": {"results": [{"giftId": "a", "success": true}, {"giftId": "b", "success": false}, {"success": true}]}})");
  Receive(R"({"type": "NOTIFICATION", "command": "ProgressiveJackpotWinner", "data": {"id": "d",
              "winnerLevel": 3, "winnerName": "Ada", "winnerVIPLevel": "Gold", "byTrigger": {"CasinoTriggered": {"Grand": {"amount": 9}}}}})");
  EXPECT_EQ(left(), "bd") << "only the newest winner counts";

  add("GiftReceived", "e");
  add("LevelUp", "f");
  add("CrashOut", "g");
  Receive(R"({"type": "EVENT", "command": "PurchaseValidationSuccess", "data": {}})");
  Receive(R"({"command": "account/authenticate", "data": {"player": {"coins": 1}}})");
  Frames(1);
  EXPECT_EQ(left(), "f") << "without friends there are no gifts, and who has bought coins is not out of them";
}

}  // namespace Vorq::Casino
