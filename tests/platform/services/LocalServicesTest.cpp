/*
 * Checks the local social network and the local rewarded ads, both of which answer through
 * callbacks as time passes. The callbacks write into calls; Seconds advances the clock by tenths,
 * runs posted work and hands the words over, so the checks cover order as well as timing.
 */
#include <gtest/gtest.h>

#include "platform/Time.h"
#include "platform/services/local/LocalRewardedAds.h"
#include "platform/services/local/LocalSocialNetwork.h"

using namespace Platform;

class LocalServicesTest : public testing::Test {
 protected:
  std::string Seconds(double seconds) {
    for (int i = 0; i < seconds * 10; ++i) {
      Time::Advance(0.1);
      RunPosted();
    }
    return std::exchange(calls, "");
  }

  std::string calls;
};

// Nobody gets past the loading screen when the network never says that it has started.
TEST_F(LocalServicesTest, TheSocialNetworkAlwaysStarts) {
  const auto network = SocialNetwork::Make();
  network->Start([&] { calls += network->IsStarted() ? "started " : "failed "; });
  // Start itself must not call back; the answer comes with a later frame.
  EXPECT_EQ(calls, "");
  EXPECT_EQ(Seconds(0.5), "started ");
  EXPECT_FALSE(network->IsLoggedIn());

  const auto logIn = [&] {
    network->LogIn({"email"}, [&](const SocialNetwork::LoginResult& result) {
      // The token is read only after a login that was not cancelled.
      calls += result.cancelled ? "cancelled " : network->Token()->text;
    });
  };
  logIn();
  EXPECT_EQ(Seconds(0.5), "cancelled ");
  // Until an account is set, a login ends as cancelled.
  LocalSocialNetwork::InUse().account = {"token", 0};
  logIn();
  EXPECT_EQ(Seconds(0.5), "token");
  network->LogOut();
  EXPECT_FALSE(network->IsLoggedIn());
}

TEST_F(LocalServicesTest, AFilmPaysBeforeItCloses) {
  const auto ads = RewardedAds::Make();
  ads->onAvailabilityChanged = [&](bool available) { calls += available ? "ready " : "empty "; };
  ads->onRewarded = [&](const std::string& placement) { calls += placement + " "; };
  ads->onClosed = [&] { calls += "closed "; };
  ads->onShowFailed = [&](int code, const std::string&) { calls += std::to_string(code); };
  LocalRewardedAds::tellServer = [&](const std::string&, const auto& parameters) { calls += parameters.at("giftId"); };
  EXPECT_FALSE(ads->IsReady());
  ads->Start("key");
  EXPECT_EQ(Seconds(0.5), "ready ");
  // The blank belongs to the value and separates it from the next word in calls.
  ads->SetServerParameters({{"giftId", "7 "}});
  ads->Show("Gift");
  EXPECT_EQ(Seconds(1.5), "");
  // The film is still running after 1.5 seconds and over by 2.5. The server hears of the gift
  // first, then the game gets its reward, and the closing comes last.
  EXPECT_EQ(Seconds(1), "7 Gift closed ");
  LocalRewardedAds::InUse().failure = 509;
  ads->Show("Gift");
  // A failed show tells its code and nothing else, neither a reward nor a closing.
  EXPECT_EQ(Seconds(0.5), "509");
}
