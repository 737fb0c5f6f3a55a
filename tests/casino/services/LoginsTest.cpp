#include "ServicesTest.h"
#include "engine/input/Input.h"
#include "platform/device/Device.h"
#include "platform/services/local/LocalAttribution.h"
#include "platform/services/local/LocalPushNotifications.h"

namespace Vorq::Casino {

using Platform::LocalPushNotifications;
using Platform::LocalSocialNetwork;

using LoginsTest = ServicesTest;

TEST_F(LoginsTest, TheLinkThatOpenedTheAppReachesTheServerOnce) {
  const auto tap = [] { LocalPushNotifications::InUse().onClicked({{"offer", R"(the "big" one)"}}); };
  const std::string link = R"({"offer":"the \"big\" one"})";
  tap();
  EXPECT_EQ(Server().TakeRequests(), "");
  Services().GuestLogin(false);
  EXPECT_EQ(Asked("account/login/guest")["deeplink"].GetStringData(), link);
  LogIn();
  Server().Send(R"({"command": "account/authenticate", "data": {}})");
  EXPECT_EQ(Server().TakeRequests(), "");

  tap();
  EXPECT_EQ(Asked("application/deeplink")["deeplink"].GetStringData(), link);
  Server().TakeRequests();
  Server().SetReady(false);
  tap();
  EXPECT_EQ(Server().TakeRequests(), "");
  Server().SetReady(true);
  Server().Send(R"({"command": "account/authenticate", "data": {}})");
  EXPECT_EQ(Server().TakeRequests(), "application/deeplink");

  // The one through which the player came to install the app goes along with his first login.
  Platform::LocalAttribution::InUse().onConversionData("campaign=7");
  Services().GuestLogin(true);
  EXPECT_EQ(Asked("account/login/guest")["deeplink"].GetStringData(), "campaign=7");
  LogIn();
  Server().SetReady(false);
  tap();
  Server().SetReady(true);
  Services().GuestLogin(true);  // nothing is known of how he came to install it
  EXPECT_EQ(Asked("account/login/guest")["deeplink"].GetStringData(), link);
}

// The service that reads it may need as long as the sign-in.
TEST_F(LoginsTest, ALinkThatComesDuringTheSignInFollowsIt) {
  const std::pair<std::string, std::function<void()>> ways[] = {
      {"offer=7", [] { Platform::LocalAttribution::InUse().onAppOpened("offer=7"); }},
      {R"({"offer":"8"})", [] {
         LocalPushNotifications::InUse().onClicked({{"offer", "8"}});
       }}};
  for (const auto& [link, come] : ways) {
    Services().GuestLogin(false);
    come();
    Server().TakeRequests();
    Server().Send(R"({"command": "account/login/guest", "data": {"appToken": "t", "player": {"accountId": "7"}}})");
    EXPECT_EQ(Asked("application/deeplink")["deeplink"].GetStringData(), link);
    Server().SetReady(false);
    Server().SetReady(true);
  }
}

TEST_F(LoginsTest, TheServerHearsWhenThePlayerAllowsNotifications) {
  LocalPushNotifications::areAvailable = true;
  LogIn();
  Services().AllowPushNotifications();
  Frames(20);
  EXPECT_TRUE(Asked("account/push/enabled")["pushNotificationsEnabled"].GetBoolData());
}

TEST_F(LoginsTest, ALoginAtTheSocialNetworkEndsWhenTheServerRefusesIt) {
  int failed = 0, loggedOut = 0;
  Services().FacebookLoginFailedEvent.Add({&stage, [&] { ++failed; }});
  Services().FacebookLoggedOutEvent.Add({&stage, [&] { ++loggedOut; }});
  Services().FacebookLogin(false, false);  // the player gives up
  Frames(3);
  EXPECT_EQ(failed, 1);
  EXPECT_EQ(Asked("account/login/facebook"), nullptr);

  LocalSocialNetwork::InUse().account = {"friend", std::numeric_limits<std::int64_t>::max()};
  Services().FacebookLogin(false, false);
  Frames(3);
  EXPECT_EQ(Asked("account/login/facebook")["userAccessToken"].GetStringData(), "friend");
  EXPECT_EQ(Integration::IFacebookSession::Instance()->UserAccessToken(), "friend");
  Server().TakeRequests();
  Services().FacebookLogin(false, false);  // he is on his way already
  EXPECT_EQ(Server().TakeRequests(), "");
  Server().Refuse(R"({"command": "account/login/facebook", "success": false})");
  EXPECT_EQ(Server().TakeRequests(), "account/logout/facebook");
  EXPECT_EQ(loggedOut, 1);
}

// He comes back from its page, and the line has not yet, or his answer gets lost with it.
TEST_F(LoginsTest, ALoginAtTheSocialNetworkOutlivesTheLine) {
  LocalSocialNetwork::InUse().account = {"friend", std::numeric_limits<std::int64_t>::max()};
  Server().SetReady(false);
  Services().FacebookLogin(false, false);
  Frames(3);
  for (int breaks = 0; breaks < 2; ++breaks) {
    Server().TakeRequests();
    Server().SetReady(true);
    Server().Send(R"({"command": "account/authenticate", "data": {}})");
    EXPECT_EQ(Server().TakeRequests(), "account/login/facebook");
    Server().SetReady(false);
  }
  Server().SetReady(true);
  LogIn("", "facebook");
  Server().Send(R"({"command": "account/authenticate", "data": {}})");
  EXPECT_EQ(Server().TakeRequests(), "") << "he is in";
}

// Whoever leaves its page may never be heard of again, or much later.
TEST_F(LoginsTest, ALoginAtASilentSocialNetworkEndsAfterAMinute) {
  int failed = 0;
  Services().FacebookLoginFailedEvent.Add({&stage, [&] { ++failed; }});
  auto& network = LocalSocialNetwork::InUse();
  network.isDeserted = true;
  Services().FacebookLogin(false, false);
  network.onAppVisible(false);
  Frames(50, 1);
  EXPECT_EQ(failed, 0);
  Frames(20, 1);
  EXPECT_EQ(failed, 1);
  Input::Press(0, {1, 1});
  Frames(1);
  Input::Release(0, {1, 1});
  EXPECT_EQ(Clock::TimeScale(), 1) << "the game goes on for whoever can touch it";
  network.isDeserted = false;
  Services().FacebookLogin(false, false);
  Frames(3);
  EXPECT_EQ(failed, 2) << "he is asked again, and gives up";
  Frames(70, 1);
  EXPECT_EQ(failed, 2);
}

// Some devices say that the player has turned to the network's page, and that he is done there, and some say nothing.
TEST_F(LoginsTest, WhatIsSharedIsToldOnce) {
  std::string told;
  const auto sharing = Services().ShareProxy();
  sharing->ContentSharedEvent.Add({&stage, [&](const std::string& url) { told += url + " "; }});
  sharing->ShareContent("https://a.b/1");
  World::Instance().SetFocused(false);
  World::Instance().SetFocused(true);
  Frames(3);
  EXPECT_EQ(told, "https://a.b/1 ");
  LocalSocialNetwork::InUse().isDeserted = true;
  sharing->ShareContent("https://a.b/2");
  Frames(50, 1);
  EXPECT_EQ(told, "https://a.b/1 ");
  Frames(20, 1);
  EXPECT_EQ(told, "https://a.b/1 https://a.b/2 ") << "the popup that asked for it can be closed";
}

TEST_F(LoginsTest, FriendsGetGiftsAndInvitations) {
  LogIn(R"("gifting": {"pendingInvites": ["ann"]}, "stringConstants": {"sendGiftBackMessage": "Thanks!"}, )",
        "facebook");
  auto& network = LocalSocialNetwork::InUse();
  const auto friends = Services().FacebookProxy();
  int failed = 0;
  friends->GiftFailedEvent.Add({&stage, [&] { ++failed; }});
  friends->SendGifts({}, false);
  friends->SendGifts({"bob"}, true);
  Frames(3);
  EXPECT_EQ(network.request.message, "Thanks!");
  EXPECT_EQ(failed, 1);

  network.requestResult.raw = {{"request", "5"}, {"to[0]", "bob"}, {"to[1]", "eve"}};
  friends->SendHelpRequests({"bob", "eve"});
  Frames(3);
  EXPECT_EQ(Asked("gift/ask")["ids"].GetStringArrayData(), (std::vector<std::string>{"bob", "eve"}));
  for (const std::vector<std::string>& invited : {std::vector<std::string>{"ann"}, {"ann", "bob", "eve"}}) {
    friends->SendInvites();
    EXPECT_EQ(network.request.excluded, invited);
    Frames(3);
  }
  EXPECT_EQ(Asked("invite/send")["requestId"].GetStringData(), "5");

  Server().Send(R"({"command": "account/login/facebook", "data": {"appToken": "t", "player": {"accountId": "8"},
                    "gifting": {"pendingInvites": ["dan"]}}})");
  friends->SendInvites();
  EXPECT_EQ(network.request.excluded, std::vector<std::string>{"dan"}) << "the others were invited by somebody else";
}

TEST_F(LoginsTest, MailsAndMessagesBeginWithTheServersWords) {
  LogIn(R"("stringConstants": {"feedbackAddress": "help@a.b", "feedbackSubject": "Hi & ", "inviteSubject": "Play",
                               "inviteBody": "Come"}, )");
  const std::string& link = Platform::Device::requests.link;
  Services().EmailClientProxy()->SendFeedbackEmail();
  EXPECT_EQ(link, "mailto:help@a.b?subject=Hi%20%26%20PLAYER%20ID%3A%207&body=PLAYER%20ID%3A%207");
  Services().EmailClientProxy()->SendInviteEmail();
  EXPECT_EQ(link, "mailto:?subject=Play&body=Come%20%0A%0A");
  Services().SmsClientProxy()->SendInviteSms();
  EXPECT_EQ(link,
            "sms:?body=Hi%21%20Play%20with%20me%20and%20win%20big%20at%20Quenbury%20Slots.%20%0A%0Ahttps%3A%2F%2Fa.b%"
            "2Fc%3Fd%3De");
}

}  // namespace Vorq::Casino
