#include "casino/features/OffersTest.h"
#include "casino/features/outreach/CommunityOutreachPopup.h"
#include "casino/model/IAnimationOverlayController.h"
#include "platform/device/Device.h"
#include "platform/services/local/LocalPushNotifications.h"
#include "platform/services/local/LocalSocialNetwork.h"

// What players are told, asked and given for being here.
class OnboardingTest : public OffersTest {};

TEST_F(OnboardingTest, SaysWhatTheButtonDoes) {
  Platform::LocalPushNotifications::areAvailable = true;
  const struct {
    const char* feature;
    const char* view;
    const char* texts;
  } cases[] = {
      {"VIPBenefits", "Popup_Onboarding_VipBenefits",
       "VIP CLUB|You're a member!|Earn VIP points and move up to better benefits!|SHOW ME"},
      {"CasinoHost", "Popup_Onboarding_CasinoHost",
       "YOUR HOST|Your personal host|Questions? Ideas? Write to|TELL ME MORE|host@quenbury.example"},
      {"AddEmail", "Popup_Onboarding_IncentivizeEmail",
       "KEEP YOUR COINS|+10,000|Add your email address, and your coins are safe on every device.|ADD MY ADDRESS"},
      {"AddFacebookEmail", "Popup_Onboarding_FacebookPermissions_Email",
       "ONE QUICK THING|Can we email you?|Share your email with us, and never miss a gift.|YES, PLEASE"},
      {"AddFriendsPermission", "Popup_Onboarding_FacebookPermissions_Friends",
       "BETTER TOGETHER|Who plays with you?|Let us see your friends, and send each other gifts.|FIND MY FRIENDS"},
      {"AddFacebook", "Popup_Onboarding_FacebookRewardsIncentivize",
       "BETTER TOGETHER|+10,000|Connect your account, and play with your friends.|CONNECT"},
      {"FacebookLike", "Popup_Onboarding_FacebookLikeUs",
       "COME SAY HI|See you on our page!|Find new games, news, and other players there.|TAKE ME THERE|"
       "I'm already a fan"},
      {"PushNotificationsIncentive", "Popup_Onboarding_PushIncentivize",
       "DON'T MISS OUT|Want a heads-up?|We'll tell you when your wheel or a present is ready.|YES, PLEASE"},
      {"PiggyBankBreak", "Popup_Onboarding_PiggyBankBreak",
       "YOUR PIGGY BANK|It eats coins!|Each spin adds coins to your piggy bank. Buy it to get them all.|TAKE A "
       "LOOK"},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.feature);
    Say("EVENT", "TriggerOnboardingPopup", fmt::format(R"({{"type": "{}"}})", c.feature));
    const std::string view = std::string(c.view) + "(Clone)";
    ASSERT_TRUE(player->WaitFor(view));
    player->Watch(0.5f);
    EXPECT_EQ(TextsIn(view), c.texts);
    LookOnScreens(std::string("onboarding-") + c.feature, view);
    ASSERT_TRUE(player->Tap("Close"));
    ASSERT_TRUE(player->WaitUntil([&] { return !player->Find(view); }));
  }
}

TEST_F(OnboardingTest, ABetterCasinoPaysOnce) {
  server.Give("PlayerLevel", 3);
  Say("EVENT", "TriggerOnboardingEconomyUpdatePopup",
      R"({"previousLevel": 12, "updatedLevel": 15, "coinReward": 5000})");
  ASSERT_TRUE(player->WaitFor("Popup_Onboarding_EconomyUpdate(Clone)"));
  player->Watch(1);
  LookOnScreens("economy", "Popup_Onboarding_EconomyUpdate(Clone)");
  int streams = 0;
  Vorq::Casino::IAnimationOverlayController::Instance()->StreamAnimationStartedEvent.Add(
      {&*player->Find("Popup_Onboarding_EconomyUpdate(Clone)"),
       [&](Vorq::Casino::AnimationOverlayType) { ++streams; }});
  ASSERT_TRUE(player->Tap("Button"));
  player->Watch(0.3f);
  LookOnScreens("economy-collected", "Popup_Onboarding_EconomyUpdate(Clone)");
  EXPECT_EQ(streams, 1);
  ASSERT_TRUE(player->Tap("Button"));
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("Popup_Onboarding_EconomyUpdate(Clone)"); }));
  CloseAllPopups();
  EXPECT_TRUE(player->WaitUntil([&] { return TextOf("Badge") == std::to_string(Player()->Level()); }))
      << TextOf("Badge") << ", not " << Player()->Level();
}

TEST_F(OnboardingTest, NewsAndPollsAreAnsweredOnce) {
  const auto tell = [](const std::string& kind, const std::string& more) {
    Say("EVENT", "TriggerCommunityOutreachPopup", fmt::format(R"({{"configuration": "{}", {}}})", kind, more));
  };
  const std::string view = "Popup_CommunityOutreach(Clone)";
  const auto isGone = [&] { return !player->Find(view); };

  tell("Information", R"("titleText": "NEWS", "messageText": "A new game is here.", "ctaButtonText": "SHOW ME",
                         "actionUrl": "https://www.quenbury.example/news")");
  ASSERT_TRUE(player->WaitFor(view));
  player->Watch(0.5f);
  LookOnScreens("outreach-news", view);
  ASSERT_TRUE(player->Tap("Button"));
  EXPECT_TRUE(player->WaitUntil(isGone));
  EXPECT_EQ(Platform::Device::requests.link, "https://www.quenbury.example/news");

  tell("RadioButtonsPoll", R"("messageText": "Which room do you like best?", "pollData": {"id": "room", "options": [
                              {"optionId": 7, "optionText": "The lobby"}, {"optionId": 9, "optionText": "High limit"}]})");
  ASSERT_TRUE(player->WaitFor(view));
  player->Watch(0.5f);
  LookOnScreens("outreach-poll", view);
  EXPECT_FALSE(player->Find("Answer2"));
  std::string answers;
  player->Find(view)->Get<Vorq::Casino::CommunityOutreachPopup>()->SubmitPollAnswer.Add(
      {&*player->Find(view),
       [&](const std::string& poll, int answer) { answers += fmt::format("{} {};", poll, answer); }});
  ASSERT_TRUE(player->Tap("Answer1"));
  player->Watch(0.5f);
  Look("outreach-thanks");
  ASSERT_TRUE(player->Tap("Okay"));
  EXPECT_TRUE(player->WaitUntil(isGone));
  EXPECT_EQ(answers, "room 9;");
}

// The picture that he taps is the one he has chosen. They are read line by line, and none is without a button.
TEST_F(OnboardingTest, PollsWithPicturesCountWhatIsSeen) {
  const std::string view = "Popup_CommunityOutreach(Clone)";
  Say("EVENT", "TriggerCommunityOutreachPopup",
      R"({"configuration": "GraphicPoll", "messageText": "Who shall be your host?", "pollData": {"id": "host", "options": [
          {"optionId": 1, "optionImage": "http://127.0.0.1:9/a.png"}, {"optionId": 2, "optionImage": "http://127.0.0.1:9/b.png"}]}})");
  ASSERT_TRUE(player->WaitFor(view));
  player->Watch(0.1f);
  int chosen = 0;
  player->Find(view)->Get<Vorq::Casino::CommunityOutreachPopup>()->SubmitPollAnswer.Add(
      {&*player->Find(view), [&](const std::string&, int answer) { chosen = answer; }});
  ASSERT_TRUE(player->Tap("Answer10"));
  EXPECT_EQ(chosen, 0) << "that was for a game of the lobby";
  player->Watch(0.7f);
  Look("outreach-pictures");
  ASSERT_TRUE(player->Tap("Answer10")) << "to the right of the first";
  EXPECT_EQ(chosen, 2);
}

TEST_F(OnboardingTest, AGivenGameIsCelebratedWithItsTile) {
  Say("EVENT", "TriggerAwardSequencePresentationEvent",
      R"({"deliverables": [{"type": "GameUnlock", "id": "CynDrsl_5R", "amount": 1}]})");
  ASSERT_TRUE(player->WaitFor("ItemCelebration_GameUnlock(Clone)"));
  EXPECT_TRUE(player->WaitFor("Carousel_TournamentGame_CynDrsl_5R(Clone)", 2));
  player->Watch(0.8f);
  Look("offer-a game");
}

// With the tier that he leaves, whatever comes along with the new one.
TEST_F(OnboardingTest, AGivenTierIsCelebrated) {
  const struct {
    const char* goods;
    const char* view;
    const char* tier;
  } cases[] = {
      {R"({"type": "VIPXP", "amount": 250})", "ItemCelebration_VIP(Clone)", "vip_bronze"},
      {R"({"type": "VIPLevel", "id": "Gold", "amount": 1})", "ItemCelebration_VIPUpgrade_Gold(Clone)", "vip_silver"},
      {R"({"type": "VIPLevel", "id": "Gold", "amount": 1}, {"type": "VIPXP", "amount": 250})",
       "ItemCelebration_VIP(Clone)", "vip_silver"},
  };
  for (const auto& c : cases) {
    Say("EVENT", "TriggerAwardSequencePresentationEvent", fmt::format(R"({{"deliverables": [{}]}})", c.goods));
    ASSERT_TRUE(player->WaitFor(c.view)) << c.view;
    player->Watch(1);
    EXPECT_EQ(player->Find(*player->Find(c.view), "Tier")->Get<Image>()->sprite->name, c.tier) << c.goods;
    Look(std::string("offer-") + c.view);
    ASSERT_TRUE(player->WaitUntil([&] { return !player->Find(c.view); }));
  }
}

TEST_F(OnboardingTest, LeadsToWhatItAsksFor) {
  auto& network = Platform::LocalSocialNetwork::InUse();
  network.account = {"me", std::numeric_limits<std::int64_t>::max()};
  const std::int64_t coins = server.Coins();
  Say("EVENT", "TriggerMarketingPopup", R"({"assetId": "casino_onboarding_facebooklogin/Popup_Onboarding_Login"})");
  ASSERT_TRUE(player->WaitFor("Popup_Onboarding_Login(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Popup_Onboarding_Login(Clone)/Button"));
  EXPECT_TRUE(player->WaitUntil([&] { return server.Coins() == coins + 10'000; }, 20)) << "he is connected";
  CloseAllPopups();
  Say("EVENT", "TriggerOnboardingPopup", R"({"type": "AddEmail"})");
  ASSERT_TRUE(player->WaitFor("Popup_Onboarding_IncentivizeEmail(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Popup_Onboarding_IncentivizeEmail(Clone)/Button"));
  EXPECT_TRUE(player->WaitFor("SignUp", 10));
}
