/*
 * Points the Make function of each service at an instance of MakeLocal(), which creates the local
 * implementation. Callers see only the interface, and another function assigned to Make takes
 * effect from the next call on.
 */
#include "LocalAnalytics.h"
#include "LocalAttribution.h"
#include "LocalCrashReports.h"
#include "LocalPurchases.h"
#include "LocalPushNotifications.h"
#include "LocalReviewPrompt.h"
#include "LocalRewardedAds.h"
#include "LocalShareSheet.h"
#include "LocalSocialNetwork.h"

namespace Platform {

// Both types are named because Make needs a function that returns exactly a
// std::unique_ptr<Service>; a pointer to one that returns std::unique_ptr<Local> would not
// convert.
template <class Service, class Local>
static std::unique_ptr<Service> MakeLocal() {
  return std::make_unique<Local>();
}

// Who serves until the app names somebody else.
std::unique_ptr<Analytics> (*Analytics::Make)() = &MakeLocal<Analytics, LocalAnalytics>;
std::unique_ptr<Attribution> (*Attribution::Make)() = &MakeLocal<Attribution, LocalAttribution>;
std::unique_ptr<CrashReports> (*CrashReports::Make)() = &MakeLocal<CrashReports, LocalCrashReports>;
std::unique_ptr<Purchases> (*Purchases::Make)() = &MakeLocal<Purchases, LocalPurchases>;
std::unique_ptr<PushNotifications> (*PushNotifications::Make)() = &MakeLocal<PushNotifications, LocalPushNotifications>;
std::unique_ptr<ReviewPrompt> (*ReviewPrompt::Make)() = &MakeLocal<ReviewPrompt, LocalReviewPrompt>;
std::unique_ptr<RewardedAds> (*RewardedAds::Make)() = &MakeLocal<RewardedAds, LocalRewardedAds>;
std::unique_ptr<ShareSheet> (*ShareSheet::Make)() = &MakeLocal<ShareSheet, LocalShareSheet>;
std::unique_ptr<SocialNetwork> (*SocialNetwork::Make)() = &MakeLocal<SocialNetwork, LocalSocialNetwork>;

}  // namespace Platform
