#include "ServicesTest.h"
#include "engine/input/Input.h"
#include "foundation/audio/AudioManager.h"
#include "platform/services/local/LocalRewardedAds.h"

namespace Vorq::Casino {

using Platform::LocalRewardedAds;

class IntegratedAdsProxyTest : public ServicesTest {
 protected:
  IntegratedAdsProxyTest() {
    ads->AdOpened.Add({&stage, [this] { calls += "opened "; }});
    ads->AdClosed.Add({&stage, [this] { calls += "closed "; }});
    ads->AdFailed.Add({&stage, [this] { calls += "failed "; }});
  }
  void Offer() {
    Server().Send(R"({"command": "IntegratedAdButton", "data": {"buttonDetails": [
        {"advertisementId": "Gifts", "active": true},
        {"advertisementId": "GameUnlock", "active": true, "duration": 60000},
        {"advertisementId": "Bingo", "location": "BingoStore", "active": false, "reward": 5},
        {"advertisementId": "Unheard", "active": true}]}})");
  }
  static std::string WhereThereIsOne() {
    std::string places;
    for (const AdType type : IntegratedAdsUtils::ALL_AD_TYPES) {
      if (Services().IntegratedAdsProxy()->CheckAvailability(type)) places += std::string(NameOf(type)) + " ";
    }
    return places;
  }

  const Ref<IIntegratedAdsProxy> ads = Services().IntegratedAdsProxy();
  std::string calls;
};

TEST_F(IntegratedAdsProxyTest, ThereIsAFilmWhereTheServerOffersOne) {
  Offer();
  EXPECT_EQ(WhereThereIsOne(), "") << "nobody is logged in";
  LogIn(R"("flags": {"ironSourceAvailable": true}, )");
  EXPECT_EQ(WhereThereIsOne(), "DailyChallenge GameUnlock GiftCollect ");
  EXPECT_EQ(ads->GetAdRewardAmount(AdType::GiftCollect), 1);
  EXPECT_EQ(ads->GetAdRewardAmount(AdType::GameUnlock), 60000);
  EXPECT_EQ(ads->GetAdRewardAmount(AdType::BingoStore), 5);
  EXPECT_EQ(ads->GetAdRewardAmount(AdType::CrashOut), -1);
  LogIn();
  EXPECT_NE(WhereThereIsOne(), "");
  Server().Send(R"({"command": "account/login/email", "data": {"appToken": "t", "player": {"accountId": "8"}}})");
  EXPECT_EQ(WhereThereIsOne(), "") << "it would pay the last player";
  LogIn();
  LocalRewardedAds::InUse().capped = {"Gifts"};
  EXPECT_EQ(WhereThereIsOne(), "DailyChallenge GameUnlock ");
  LocalRewardedAds::InUse().SetReady(false);
  Frames(2);
  EXPECT_EQ(WhereThereIsOne(), "");
}

TEST_F(IntegratedAdsProxyTest, AFilmIsWatchedInSilenceAndPaysThroughTheServer) {
  Offer();
  LogIn(R"("flags": {"ironSourceAvailable": true}, )");
  std::string paid;
  LocalRewardedAds::tellServer = [&](const std::string& placement, const auto& parameters) {
    paid = placement + parameters.at("machineId");
  };
  ads->ShowRewardAd(AdType::GameUnlock, {{"machineId", "7"}});
  EXPECT_EQ(calls, "opened ");
  EXPECT_EQ(Foundation::AudioManager::GetMasterVolume(), 0);
  ads->ShowRewardAd(AdType::GiftCollect, {});
  EXPECT_EQ(calls, "opened failed ") << "one at a time";
  Frames(4, 1);
  EXPECT_EQ(calls, "opened failed closed ");
  EXPECT_EQ(Foundation::AudioManager::GetMasterVolume(), 1);
  EXPECT_EQ(paid, "GameUnlock7");

  LocalRewardedAds::InUse().failure = 509;
  ads->ShowRewardAd(AdType::GiftCollect, {});
  Frames(2);
  EXPECT_EQ(calls, "opened failed closed opened failed closed ");
  EXPECT_EQ(Foundation::AudioManager::GetMasterVolume(), 1);
  EXPECT_EQ(TakeLog(), "Ad Failed Event (NoAdsAvailable): the film cannot be shown\n");
  Server().Send(R"({"command": "IntegratedAdReward", "data": {"state": "Denied", "advertisementId": "Gifts"}})");
  EXPECT_EQ(calls, "opened failed closed opened failed closed failed ");
}

// Whoever leaves a film early may watch another one. Some services tell only afterwards that he has seen its end.
TEST_F(IntegratedAdsProxyTest, AFilmCountsOnceItWasWatchedToItsEnd) {
  Offer();
  LogIn(R"("flags": {"ironSourceAvailable": true}, )");
  ads->AdWatched.Add({&stage, [this] { calls += "watched "; }});
  const auto watch = [&] {
    ads->ShowRewardAd(AdType::GiftCollect, {});
    Frames(4, 1);
    return std::exchange(calls, "");
  };
  EXPECT_EQ(watch(), "opened closed watched ");
  const auto reward = std::exchange(LocalRewardedAds::InUse().onRewarded, nullptr);
  EXPECT_EQ(watch(), "opened closed ");
  reward("Gifts");
  EXPECT_EQ(calls, "watched ");
}

// Nothing else is shown while a film plays, and there is no sound.
TEST_F(IntegratedAdsProxyTest, AFilmIsOverWhereTheAppCanBeTouched) {
  Offer();
  LogIn(R"("flags": {"ironSourceAvailable": true}, )");
  const auto close = std::exchange(LocalRewardedAds::InUse().onClosed, nullptr);  // the device forgets to say it
  ads->ShowRewardAd(AdType::GiftCollect, {});
  const auto touch = [&] {
    Input::Press(0, {1, 1});
    Frames(1);
    Input::Release(0, {1, 1});
    Frames(1);
  };
  touch();
  EXPECT_TRUE(ads->IsPlaying()) << "it is about to come";
  Frames(60, 1);
  EXPECT_TRUE(ads->IsPlaying());
  touch();
  EXPECT_FALSE(ads->IsPlaying());
  EXPECT_EQ(calls, "opened closed ");
  EXPECT_EQ(Foundation::AudioManager::GetMasterVolume(), 1);

  ads->ShowRewardAd(AdType::GiftCollect, {});
  Frames(60, 1);
  close();
  touch();
  Frames(4, 1);
  EXPECT_EQ(calls, "opened closed opened closed ") << "once, also for who touches its last picture";
}

}  // namespace Vorq::Casino
