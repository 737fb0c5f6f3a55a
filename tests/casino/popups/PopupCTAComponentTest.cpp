#include "FromJson.h"
#include "TestClips.h"
#include "TestOutsideServices.h"
#include "WorldTest.h"
#include "casino/events/LaunchPopupEvent.h"
#include "casino/model/ICasinoModel.h"
#include "casino/popups/PopupCTAComponent.h"
#include "engine/input/Input.h"
#include "engine/input/PointerDispatcher.h"

namespace Vorq::Casino {
namespace {

class TestClock : public Object, public virtual ICasinoModel {
 public:
  std::int64_t ServerTime() const override { return static_cast<std::int64_t>(Clock::Now() * 1000); }
  bool ShareFlag() const override { return shares; }
  void SetShareFlag(bool share) override { shares = share; }
  static inline bool shares = true;
};

class TestWin : public ShareableEventData {
 public:
  std::string Type() const override { return "Win"; }
  float Priority() const override { return 0; }
  bool ConsolidateEvent(const INetworkData&) override { return false; }
};

// An offer with everything that such popups can have.
class PopupCTAComponentTest : public WorldTest {
 protected:
  PopupCTAComponentTest() {
    ICasinoModel::Use<TestClock>();
    IExternalServicesManager::Use<TestOutsideServices>();
    World::Instance().Root().AddChild("Camera").Add<Camera>();
    stage.Add<Canvas>();
    SceneObject& object = stage.AddChild("Offer");
    object.Load(R"({
      "components": [ { "Engine.Animator": { "controller": "test_clips/View" } }, { "Vorq.Casino.PopupCTAComponent": {
          "ComponentAnimator": ".", "CloseButton": "Close", "CloseButtonAnimator": "Close", "CloseButtonShowDelay": 3,
          "CTAButton": "Buy", "TallyMeter": "Coins", "AnimateBalance": true, "CountdownClock": "Time", "CloseOnExpiration": true,
          "ShareCheckbox": "Share", "watchAdButton": "Watch", "watchAdText": "Watch", "watchAdUnavailableContainer": "Nothing",
          "TextKeys": ["Price", "Level", "Nothing"], "TextValues": ["Price", "Level"], "TextContainers": ["Price", "Level", "Level"] } } ],
      "children": [
        { "name": "Close", "components": [ { "Foundation.ImageButton": {} }, { "Engine.Animator": { "controller": "test_clips/View" } } ] },
        { "name": "Buy", "rect": { "sizeDelta": [200, 80] }, "position": [100, 0], "components": [ { "Foundation.ImageButton": {} } ] },
        { "name": "Price", "components": [ { "Engine.Label": {} }, { "Vorq.Casino.CasinoTextFieldTMP": {} },
                                           { "Vorq.Casino.PlaceholderText": { "textfield": ".", "initialText": "Only %DT%!" } } ] },
        { "name": "Level", "components": [ { "Engine.Label": {} }, { "Vorq.Casino.CasinoTextFieldTMP": {} },
                                           { "Vorq.Casino.PlaceholderText": { "textfield": ".", "initialText": "%DT% of %DT2%" } } ] },
        { "name": "Coins", "components": [ { "Engine.Label": {} }, { "Vorq.Casino.CasinoTextFieldTMP": {} }, { "Vorq.Casino.TallyMeter": { "balanceText": "." } } ] },
        { "name": "Share", "components": [ { "Vorq.Casino.Checkbox": {} } ] }, { "name": "Nothing" },
        { "name": "Watch", "components": [ { "Foundation.ImageButton": {} }, { "Engine.Label": {} }, { "Vorq.Casino.CasinoTextFieldTMP": {} },
                                           { "Vorq.Casino.PlaceholderNumberText": { "textfield": ".", "initialText": "+%DT%" } } ] },
        { "name": "Time", "components": [ { "Engine.Label": {} }, { "Vorq.Casino.CasinoTextFieldTMP": {} }, { "Vorq.Casino.CountdownClock": {} } ] } ] })");
    Frames(1);
    popup = object.Get<PopupCTAComponent>();
  }

  std::string TextOf(const char* child) { return popup->Owner().Child(child)->Get<Label>()->text; }
  bool CanBeClosed() { return popup->Owner().Child("Close")->Get<Foundation::AnalyticButton>()->EnabledState(); }
  void Touch() {
    Input::Press(0, {5, 5});
    Frames(1);
    Input::Release(0, {5, 5});
    Frames(1);
  }

  const Bundle& clips = TestClips();
  Ref<PopupCTAComponent> popup;
};

}  // namespace

TEST_F(PopupCTAComponentTest, CanBeClosedOnceThePlayerHasLeftItAloneForAWhile) {
  popup->Show();
  Frames(60);
  Touch();
  Frames(88);
  Touch();
  Frames(170);
  EXPECT_FALSE(CanBeClosed());
  Frames(20);
  EXPECT_TRUE(CanBeClosed());
  Touch();
  EXPECT_TRUE(CanBeClosed()) << "it stays so";
}

TEST_F(PopupCTAComponentTest, FillsItsTextsByTheirKeys) {
  popup->SetText("Price", "$ 2.99");
  popup->SetText("Level", "%DT%", "3", true);
  popup->SetText("Level", "%DT2%", "7", false);
  EXPECT_EQ(TextOf("Price"), "Only $ 2.99!");
  EXPECT_EQ(TextOf("Level"), "3 of 7");
  popup->ShowText("Price", false);
  EXPECT_FALSE(popup->Owner().Child("Price")->Active());
  popup->SetText("Nothing", "1");
  EXPECT_EQ(TakeLog(), "");
  popup->SetText("Nothing", "1", true);
  EXPECT_EQ(TakeLog(), "Unable to SetText(Nothing, 1)\n");
}

TEST_F(PopupCTAComponentTest, ItsButtonAwaitsAnAnswerButNotForEver) {
  const auto mayTap = [&] { return popup->Owner().Child("Buy")->Get<Foundation::AnalyticButton>()->EnabledState(); };
  popup->Owner().Child("Close")->SetActive(false);
  popup->Show();
  EXPECT_TRUE(popup->RestUntilAnswered("gift/collect"));
  EXPECT_FALSE(popup->RestUntilAnswered("gift/collect")) << "it has asked already";
  EXPECT_FALSE(mayTap());
  Frames(11, 1);
  EXPECT_TRUE(mayTap());
  EXPECT_TRUE(popup->RestUntilAnswered("gift/collect"));
}

// A popup may come up where the player is just tapping.
TEST_F(PopupCTAComponentTest, SellsNothingWhileItComesUp) {
  int clicks = 0;
  popup->CTAClickEvent.Add({popup.Get(), [&](PopupCTAComponent&) { ++clicks; }});
  const auto tap = [&] { PointerDispatcher::Send(popup->Owner().Child("Buy"), PointerHook::Click); };
  ProductData offer;
  offer.ProductId = "coins_small";
  popup->SetProductData(offer);
  popup->Owner().Child("Share")->Get<Checkbox>()->SetCheckedState(false);
  popup->Show();
  Frames(1);
  tap();
  EXPECT_EQ(clicks, 0);
  Frames(90);
  tap();
  EXPECT_EQ(clicks, 1);
}

TEST_F(PopupCTAComponentTest, CountsItsCoinsWhenItIsShown) {
  popup->SetCoinAwardAmount(5000);
  popup->Show();
  Frames(30);
  const std::string counting = TextOf("Coins");
  EXPECT_NE(counting, "0");
  EXPECT_NE(counting, "5,000");
  Frames(120);
  EXPECT_EQ(TextOf("Coins"), "5,000");
}

TEST_F(PopupCTAComponentTest, ShowsAllItsCoinsToWhoeverLeavesEarly) {
  popup->SetCoinAwardAmount(5000);
  popup->Show();
  Frames(30);
  ASSERT_TRUE(popup->CountsCoins());
  popup->Hide();
  Frames(1);
  EXPECT_TRUE(popup->Owner().Active());
  EXPECT_EQ(TextOf("Coins"), "5,000");
}

TEST_F(PopupCTAComponentTest, AnOfferGoesWhenItsTimeIsOver) {
  int expired = 0;
  popup->CountdownExpiredEvent.Add({popup.Get(), [&] { ++expired; }});
  popup->SetExpirationTime(static_cast<std::int64_t>(Clock::Now() * 1000) + 3000);
  popup->Show();
  Frames(90);
  EXPECT_EQ(TextOf("Time"), "00:01");
  EXPECT_TRUE(popup->ShownOrShowing());
  Frames(100);
  EXPECT_EQ(expired, 1);
  EXPECT_FALSE(popup->ShownOrShowing());
}

TEST_F(PopupCTAComponentTest, ThePlayerMayShareItFirst) {
  int clicks = 0;
  popup->CTAClickEvent.Add({popup.Get(), [&](PopupCTAComponent&) { ++clicks; }});
  const auto win = MakeCounted<TestWin>();
  win->ParseData(FromJson(R"({"shareUrl": "https://win.example/7"})"));
  popup->SetData(win);
  popup->Show();
  Frames(70);
  const auto click = [&] {
    popup->Owner().Child("Buy")->Get<Foundation::AnalyticButton>()->ClickEvent(
        *popup->Owner().Child("Buy")->Get<Foundation::AnalyticButton>());
  };
  click();
  EXPECT_EQ(TestOutsideServices::diary, "share https://win.example/7\n");
  EXPECT_EQ(clicks, 0) << "it waits until the player is back";
  IExternalServicesManager::Instance()->ShareProxy()->ContentSharedEvent("https://win.example/7");
  EXPECT_EQ(clicks, 1);

  popup->Owner().Child("Share")->Get<Checkbox>()->ChangeCheckboxState(false);
  EXPECT_FALSE(TestClock::shares) << "the choice holds for the next popup, too";
  popup->Owner().Child("Share")->Get<Checkbox>()->SetCheckedState(false);
  click();
  EXPECT_EQ(clicks, 2);
}

TEST_F(PopupCTAComponentTest, OffersAnAdvertAsLongAsThereIsOne) {
  const SceneObject &offer = *popup->Owner().Child("Watch"), &nothing = *popup->Owner().Child("Nothing");
  const auto adverts = IExternalServicesManager::Instance()->IntegratedAdsProxy();
  popup->Show();
  popup->ShowWatchAd(true);
  EXPECT_TRUE(offer.Active());
  EXPECT_FALSE(nothing.Active());
  EXPECT_EQ(TextOf("Watch"), "+2500");
  TestOutsideServices::hasAdverts = false;
  adverts->AdAvailabilityChanged();
  EXPECT_FALSE(offer.Active());
  EXPECT_TRUE(nothing.Active());
  TestOutsideServices::hasAdverts = true;
  adverts->AdAvailabilityChanged();
  EXPECT_FALSE(offer.Active()) << "it does not come and go";
}

TEST(PopupLayerComponentTypesTest, KnowsTheNamesThatTemplatesUse) {
  const auto typeOf = &PopupLayerComponentTypes::ConvertComponentTypeStringToEnum;
  EXPECT_EQ(typeOf("CasinoStorePopup"), PopupLayerComponentType::CasinoStore);
  EXPECT_EQ(typeOf("UnderMaintenance"), PopupLayerComponentType::UnderMaintenance);
  EXPECT_EQ(typeOf("ExtraChanceOfferPopup"), PopupLayerComponentType::BingoExtraChanceOffer);
  EXPECT_EQ(typeOf("ChallengesProgressPopup"), PopupLayerComponentType::DailyChallengesProgress);
  EXPECT_EQ(typeOf("CardCollectActivatedPopup"), PopupLayerComponentType::PromoCardCollectActivated);
  for (const char* unknown : {"", "BingoExtraChanceOffer", "casinostorepopup", "CasinoStore"}) {
    EXPECT_EQ(typeOf(unknown), PopupLayerComponentType::GenericCallToAction) << unknown;
  }
}

// It may be laid out for two buttons, and the coins are the player's already.
TEST_F(PopupCTAComponentTest, TheNewsOfAnAddressHaveOneButton) {
  SceneObject& object = stage.AddChild("News");
  object.Load(R"({
    "components": [ { "Engine.Animator": { "controller": "test_clips/View" } }, { "Vorq.Casino.EmailVerifiedPopup": {
        "ComponentAnimator": ".", "CTAButton": "Collect", "collectButton": "Collect", "dismissButton": "Dismiss" } } ],
    "children": [ { "name": "Collect", "components": [ { "Foundation.ImageButton": {} } ] },
                  { "name": "Dismiss", "active": false, "components": [ { "Foundation.ImageButton": {} } ] } ] })");
  Frames(1);
  int clicks = 0;
  const auto news = object.Get<PopupCTAComponent>();
  news->SetCoinAwardAmount(100);
  news->Show();
  Frames(70);
  news->CTAClickEvent.Add({&stage, [&](PopupCTAComponent&) { ++clicks; }});
  auto& dismiss = *object.Child("Dismiss")->Get<Foundation::AnalyticButton>();
  dismiss.ClickEvent(dismiss);
  EXPECT_EQ(clicks, 1);
  EXPECT_FALSE(object.Child("Collect")->Active());
  EXPECT_TRUE(dismiss.Owner().Active());
}

}  // namespace Vorq::Casino
