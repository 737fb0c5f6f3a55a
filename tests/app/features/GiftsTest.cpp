#include <fmt/format.h>

#include "FromJson.h"
#include "Interpreter.h"
#include "app/AppTest.h"
#include "casino/features/gifts/GiftRows.h"
#include "casino/model/features/IGiftingModel.h"
#include "casino/toasts/IToastController.h"
#include "casino/toasts/ToastKinds.h"
#include "integration/INetworkManager.h"
#include "network/requests/gifts/SendInvitesRequest.h"
#include "platform/device/Device.h"
#include "platform/services/local/LocalRewardedAds.h"
#include "platform/services/local/LocalSocialNetwork.h"

using namespace Vorq::Casino;

// The player among his friends, as the practice server has made them up.
class GiftsTest : public AppTest {
 protected:
  static Ref<IGiftingModel> Gifts() { return ICasinoModel::Instance()->GiftingModel(); }

  void OpenGifts() {
    ASSERT_TRUE(player->Tap("Footer_Gifting(Clone)"));
    ASSERT_TRUE(player->WaitFor("Popup_Gifting(Clone)"));
    player->Watch(0.7f);
  }
  void Connect() {
    Start();
    EnterTheLobby();
    CloseAllPopups();
    auto& network = Platform::LocalSocialNetwork::InUse();
    network.hasFriends = true;
    network.account = {"me", std::numeric_limits<std::int64_t>::max()};
    OpenGifts();
    Look("gifts-alone");
    const std::int64_t before = server.Coins();
    ASSERT_TRUE(player->Tap("Banner_FacebookConnect"));
    ASSERT_TRUE(player->WaitFor("Dialog_Processing_LoggingIn(Clone)"));
    EXPECT_TRUE(player->Find("Popup_Gifting(Clone)")) << "he may still give up";
    ASSERT_TRUE(player->WaitUntil([] { return !Gifts()->SendGiftList().empty() && Gifts()->AvailableGifts() > 2; }));
    ASSERT_TRUE(player->WaitUntil([&] { return server.Coins() > before; }, 20)) << "thanks for connecting";
    CloseAllPopups();
    OpenGifts();
  }
  ~GiftsTest() override { Platform::LocalSocialNetwork::hasFriends = false; }

  // The button of the first row of a kind.
  bool TapRow(const std::string& kind, std::string_view button = "Button_CTA") {
    SceneObject* const row = player->Find("Row_" + kind + "(Clone)");
    SceneObject* const part = row ? row->Child(button) : nullptr;
    return part && player->Tap(*part);
  }
  int Count(const GiftList& list, GiftListItemType type) {
    return static_cast<int>(std::ranges::count_if(list, [&](const auto& item) { return item->Type == type; }));
  }
  int Waiting(GiftListItemType type) { return Count(Gifts()->CollectGiftList(), type); }
};

TEST_F(GiftsTest, CollectsSendsAsksAndHelps) {
  using enum GiftListItemType;
  Connect();
  Look("gifts");
  const std::int64_t before = server.Coins();
  ASSERT_TRUE(TapRow("FriendGift"));
  EXPECT_TRUE(player->WaitUntil([&] { return Waiting(CollectFriendGift) == 1; }, 5));
  EXPECT_EQ(server.Coins(), before + 500);
  Look("gifts-one-collected");
  ASSERT_TRUE(player->Tap("All"));
  EXPECT_TRUE(player->WaitUntil([&] { return Waiting(CollectFriendGift) == 0; }, 5));
  EXPECT_EQ(server.Coins(), before + 500 + 500 + 2000) << "a friend and the casino itself";
  player->Watch(1);
  Look("gifts-all-collected");
  EXPECT_FALSE(player->Find("All")->Get<Foundation::AnalyticButton>()->EnabledState()) << "there is no more";

  ASSERT_TRUE(player->Tap("Help"));
  player->Watch(0.5f);
  Look("gifts-help");
  const int asked = Count(Gifts()->HelpList(), AskForHelp);
  ASSERT_TRUE(TapRow("HelpRequest"));
  EXPECT_TRUE(player->WaitUntil([&] { return Count(Gifts()->HelpList(), SendHelp) == 0; }, 5));
  ASSERT_TRUE(TapRow("HelpGift"));
  EXPECT_TRUE(player->WaitUntil([&] { return Count(Gifts()->HelpList(), CollectHelp) == 0; }, 5));
  player->Watch(0.3f);
  ASSERT_TRUE(TapRow("Ask"));
  EXPECT_TRUE(player->WaitUntil([&] { return Count(Gifts()->HelpList(), AskForHelp) == asked - 1; }, 5));

  ASSERT_TRUE(player->Tap("Send"));
  player->Watch(0.5f);
  ASSERT_TRUE(TapRow("Send"));
  EXPECT_TRUE(player->WaitUntil([] { return !Gifts()->SendGiftList()[0]->CanSelect; }, 5));
  ASSERT_TRUE(player->Tap("Select"));
  player->Watch(0.3f);
  Look("gifts-send");
  ASSERT_TRUE(player->Tap("All"));
  EXPECT_TRUE(player->WaitUntil([] { return !Gifts()->SendGiftList().back()->CanSelect; }, 5));
  Look("gifts-sent");
  ASSERT_TRUE(player->Tap("Invite"));
  player->Watch(0.5f);
  Look("gifts-invite");
  for (const auto& [button, letter] : {std::pair("Invite/Mail", "mailto:?"), {"Invite/Phone", "sms:?"}}) {
    ASSERT_TRUE(player->Tap(button));
    EXPECT_TRUE(Platform::Device::requests.link.starts_with(letter)) << Platform::Device::requests.link;
  }
  ASSERT_TRUE(player->Tap("All"));
  EXPECT_EQ(Platform::LocalSocialNetwork::InUse().request.message, "Come and spin the reels with me!");

  server.PassTime(430);
  EXPECT_TRUE(player->WaitUntil([&] { return Waiting(CollectFriendGift) == 7; }, 15)) << "all but one are glad";
  EXPECT_EQ(Count(Gifts()->HelpList(), CollectHelp), 1);
  ASSERT_TRUE(player->Tap("Close"));
  player->Watch(1);
  Look("gifts-footer");
  ExpectTheBalanceOfTheServer();
}

TEST_F(GiftsTest, AsksEverybodyAndNeedNotHelp) {
  using enum GiftListItemType;
  Connect();
  ASSERT_TRUE(player->Tap("Help"));
  player->Watch(0.5f);
  ASSERT_TRUE(TapRow("HelpRequest", "Button_X"));
  EXPECT_EQ(Count(Gifts()->HelpList(), SendHelp), 0);
  EXPECT_GT(Count(Gifts()->HelpList(), AskForHelp), 1);
  ASSERT_TRUE(player->Tap("All"));
  EXPECT_TRUE(player->WaitUntil([&] { return Count(Gifts()->HelpList(), AskForHelp) == 0; }, 5));
  ASSERT_TRUE(player->Tap("Buttons/Store")) << "he may also buy them";
  EXPECT_TRUE(player->WaitFor("Store_Default(Clone)", 5));
}

TEST_F(GiftsTest, SaysWhenTheMysteryPrizeCanBeHad) {
  Connect();
  const std::int64_t now = ICasinoModel::Instance()->ServerTime();
  ICasinoModel::Instance()->NetworkDataReceivedHandler(FromJson(fmt::format(
      R"({{"command": "GiftingUpdate", "data": {{"gifting": {{"maxCollectsPerDay": 30, "numAllowedToCollect": 30,
          "numCasinoGifts": 0, "gifts": [{{"id": "prize", "type": "MysteryBonus", "coins": 5000, "collectTime": {}, "expiryTime": {}}},
            {{"id": "win", "type": "ReferralRewardAccepted", "message": "ShareWin", "coins": 700}}]}}}}}})",
      now + 4000, now + 3'600'000)));
  player->Watch(0.5f);
  Look("gifts-mystery");
  const auto mayCollect = [&] {
    return player->Find("Row_Mystery(Clone)/Button_CTA")->Get<Foundation::AnalyticButton>()->EnabledState();
  };
  EXPECT_FALSE(mayCollect());
  EXPECT_NE(TextOf("SimpleTextField_CoinAmount").find("700"), std::string::npos);
  EXPECT_TRUE(player->WaitUntil(mayCollect, 8));
}

TEST_F(GiftsTest, AFriendBringsAVipWhatTheInvitationPromises) {
  Connect();
  server.Give("VIPXP", 3000);
  server.PassTime(1);
  ASSERT_TRUE(player->WaitUntil([] { return Player()->InviteBonus() == 30000; }, 5));
  Integration::INetworkManager::Send(Integration::SendInvitesRequest("", {"juno"}));
  player->Watch(0.5f);
  server.PassTime(25);
  const auto reward = [] {
    const GiftList& gifts = Gifts()->CollectGiftList();
    const auto found = std::ranges::find(gifts, GiftListItemType::CollectInviteAcceptedReward,
                                         [](const auto& item) { return item->Type; });
    return found == gifts.end() ? 0 : (*found)->Coins;
  };
  EXPECT_TRUE(player->WaitUntil([&] { return reward() == 30000; }, 5)) << reward();
}

TEST_F(GiftsTest, TheLastOfTheDayIsInTheBalanceAtOnce) {
  Connect();
  ExpectTheBalanceOfTheServer();
  server.DistortNext("gift/collect", "data.numAllowedToCollect", "0");
  ASSERT_TRUE(TapRow("FriendGift"));
  player->Watch(1);
  ExpectTheBalanceOfTheServer();
  EXPECT_TRUE(player->Find("Popup_Gifting(Clone)"));
}

// As the button of its toast says.
TEST_F(GiftsTest, ATapOnTheToastOfAGiftGivesSomethingBack) {
  using enum GiftListItemType;
  Connect();
  const auto gift = std::ranges::find_if(Gifts()->CollectGiftList(),
                                         [](const auto& item) { return item->Type == CollectFriendGift; });
  const std::string notice = fmt::format(R"({{"id": "{}", "fromFbId": "lola", "canGift": true}})", (*gift)->ItemId);
  const auto toast = MakeCounted<ReceivedToastData>(FromJson(notice));
  IToastController::Instance()->ToastClickEvent({{}, toast, "GiftReceived"});
  EXPECT_TRUE(player->WaitUntil([&] { return Waiting(CollectFriendGift) == 1; }, 5));
  server.PassTime(15);
  EXPECT_TRUE(player->WaitUntil([&] { return Waiting(CollectFriendGift) == 2; }, 5)) << "Lola is glad";
}

// A film makes more of a gift. What it has brought is shown over the popup.
TEST_F(GiftsTest, AFilmDoublesAGift) {
  Connect();
  std::string watched;
  Platform::LocalRewardedAds::tellServer = [&](const std::string&, const auto& parameters) {
    watched = parameters.at("giftId");
  };
  const std::int64_t before = server.Coins();
  auto& films = Platform::LocalRewardedAds::InUse();
  for (const bool isReady : {false, true}) {
    films.SetReady(isReady);
    player->Watch(0.1f);
    EXPECT_EQ(player->Find("Row_FriendGift(Clone)/Button_Watch") != nullptr, isReady);
  }
  films.failure = 520;
  server.SetSilent(true);  // it doesn't hear of it, and says nothing that would show the gifts anew
  ASSERT_TRUE(TapRow("FriendGift", "Button_Watch"));
  ASSERT_TRUE(player->WaitFor("Dialog_Message_IntegratedRewardsAdsFailure(Clone)", 5));
  TakeLog();  // it says why
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Cancel"));
  player->Watch(1);
  films.failure.reset();
  ASSERT_TRUE(TapRow("FriendGift", "Button_Watch")) << "he may try again";
  server.SetSilent(false);
  ASSERT_TRUE(player->WaitUntil([&] { return !watched.empty(); }, 10));
  player->Watch(2);
  for (auto* row : player->FindAll<GenericFriendListItem>()) {
    const bool isOffered = row->Owner().Child("Button_Watch")->ActiveInScene();
    EXPECT_EQ(isOffered, row->ItemId() != watched) << "the server has still to hear of it";
  }
  server.AdWatched("Gifts", watched);
  EXPECT_TRUE(player->WaitFor("Popup_IntegratedRewardsAds_Reward(Clone)", 10));
  player->Watch(1);
  Look("gifts-film");
  EXPECT_EQ(server.Coins(), before + 1000);
  EXPECT_EQ(Waiting(GiftListItemType::CollectFriendGift), 1);
  EXPECT_EQ(Gifts()->GiftsCollected(), 1);
  ASSERT_TRUE(player->Tap("Popup_IntegratedRewardsAds_Reward(Clone)/Button"));
  ExpectTheBalanceOfTheServer();
}

// Each gift pays once, whatever becomes of the answers, and a new day begins under the player's eyes.
TEST_F(GiftsTest, OutliveLostAnswersAndMidnight) {
  using enum GiftListItemType;
  Connect();
  const std::int64_t before = server.Coins();
  server.RefuseNext("gift/collect");
  ASSERT_TRUE(TapRow("FriendGift"));
  player->Watch(0.5f);
  EXPECT_EQ(Waiting(CollectFriendGift), 2);
  server.SetSilent(true);
  ASSERT_TRUE(TapRow("FriendGift"));
  player->Watch(0.5f);
  server.SetSilent(false);
  const auto lost = Gifts()->CollectGiftList()[1];
  EXPECT_FALSE(lost->CanSelect);
  // Meanwhile a friend may send another.
  const auto isGone = [id = lost->ItemId] {
    return std::ranges::none_of(Gifts()->CollectGiftList(), [&](const auto& item) { return item->ItemId == id; });
  };
  ASSERT_TRUE(player->WaitUntil([&] { return lost->CanSelect; }, 15));
  player->Watch(0.5f);
  ASSERT_TRUE(TapRow("FriendGift"));
  EXPECT_TRUE(player->WaitUntil(isGone, 5)) << "he has it already";
  EXPECT_EQ(server.Coins(), before + 500);
  ASSERT_TRUE(player->Tap("All"));
  EXPECT_TRUE(player->WaitUntil([&] { return Waiting(CollectFriendGift) == 0; }, 5));

  server.PassTime(24 * 60 * 60);
  EXPECT_TRUE(player->WaitUntil([&] { return Waiting(CollectFriendGift) >= 2; }, 5));
  EXPECT_EQ(Gifts()->GiftsCollected(), 0);
  EXPECT_TRUE(Gifts()->CollectGiftList()[0]->CanSelect);
}

// How often gifts are asked for.
class Collected final : public Interpreter {
 public:
  Collected() { onTheLine = this; }
  ~Collected() override { onTheLine = nullptr; }
  std::string Retell(const std::string& text) override { return text; }
  std::string AnswerTo(const std::string& text) override {
    times += text.find("\"gift/collect\"") != std::string::npos;
    return "";
  }

  int times = 0;
};

// He takes it, and does not want to send one back.
TEST_F(GiftsTest, AGiftIsTakenOnceThoughNothingGoesBack) {
  Connect();
  Collected collected;
  auto& network = Platform::LocalSocialNetwork::InUse();
  network.hasFriends = false;
  network.requestResult = {};
  server.SetSilent(true);
  const auto& gifts = Gifts()->CollectGiftList();
  const auto gift =
      *std::ranges::find(gifts, GiftListItemType::CollectFriendGift, [](const auto& each) { return each->Type; });
  ASSERT_TRUE(TapRow("FriendGift"));
  player->Watch(0.5f);
  EXPECT_FALSE(gift->CanSelect) << "it is on its way";
  ASSERT_TRUE(TapRow("FriendGift"));
  player->Watch(0.5f);
  EXPECT_EQ(collected.times, 1);
}

// Those whom he has ticked stay so, in sight or not.
TEST_F(GiftsTest, WhoCallsOffHisGiftsKeepsHisChoice) {
  Connect();
  ASSERT_TRUE(player->Tap("Send"));
  player->Watch(0.5f);
  ASSERT_TRUE(player->Tap("Select"));
  player->Watch(0.3f);
  const auto ticked = [] {
    return std::ranges::count_if(Gifts()->SendGiftList(), [](const auto& item) { return item->Selected; });
  };
  const auto all = ticked();
  EXPECT_GT(all, 1);
  Platform::LocalSocialNetwork::InUse().requestResult = {};
  Platform::LocalSocialNetwork::hasFriends = false;
  ASSERT_TRUE(player->Tap("All"));
  player->Watch(1);
  Look("gifts-cancelled");
  EXPECT_EQ(ticked(), all);
}

// However many gifts wait, there are only as many rows as can be seen.
TEST_F(GiftsTest, ScrollThroughAThousand) {
  Connect();
  std::string gifts;
  for (int i = 0; i < 1000; ++i) {
    gifts += fmt::format(R"({}{{"id": "g{}", "type": "Gift", "coins": {}, "fromName": "Friend {}", "fromFbId": "x"}})",
                         i == 0 ? "" : ",", i, 5000 - i, i);
  }
  ICasinoModel::Instance()->NetworkDataReceivedHandler(FromJson(
      R"({"command": "GiftingUpdate", "data": {"gifting": {"maxCollectsPerDay": 1000, "numAllowedToCollect": 1000,
          "numCasinoGifts": 0, "gifts": [)" +
      gifts + "]}}}"));
  player->Watch(0.5f);
  const auto rows = [&] { return player->Find("Rows")->Children().size(); };
  const size_t before = rows();
  Input::Press(0, {600, 200});
  const auto start = std::chrono::steady_clock::now();
  for (int i = 0; i < 60; ++i) {
    Input::Move(0, {600, 200 + 5 * i});
    player->Frame();
  }
  Input::Release(0, {600, 500});
  for (int i = 0; i < 60; ++i) player->Frame();
  const std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
  Look("gifts-thousand");
  EXPECT_LE(rows(), before + 2);
  Screen::Set({2048, 1536});
  player->Watch(0.5f);
  Look("gifts-tablet");
  RecordProperty("millisecondsPerFrame", std::to_string(time.count() / 120));
  std::cout << "a frame took " << time.count() / 120 << " ms\n";
}
