#pragma once

#include <string>

namespace Integration {

// Where this casino is served from, and the keys with which it uses outside services. The app may bring its own when it
// starts. A service that has no key is not used.
struct Deployment {
  std::string GameServer;  // "wss://…"; without one, ./play brings a practice server
  std::string RestUrl = "https://api.quenbury.example";

  std::string AboutPageUrl = "https://www.quenbury.example/about";
  std::string PrivacyPageUrl = "https://www.quenbury.example/privacy";
  std::string TermsOfServicePageUrl = "https://www.quenbury.example/terms";
  std::string OptOutOfAdsUrl = "https://www.quenbury.example/adverts";
  std::string FanPageUrl = "https://social.quenbury.example/slots";
  std::string AppFanPageUrl = "social://page/quenbury.slots";  // the same page in the social network's own app
  std::string CasinoHostEmail = "host@quenbury.example";       // for the best players

  std::string AppsFlyerKey;  // attribution
  std::string AdKey;         // rewarded adverts
  // Error notices. In the address, {0} stands for the id and {1} for the key.
  std::string AirbrakeUrl;
  std::string AirbrakeId;
  std::string AirbrakeKey;
};

// What is fixed for this build of the app.
class AppSettings {
 public:
  static std::string ClientBuildVersion() { return "1.27.0"; }
  static std::string ClientBuildNumber() { return "17018248"; }
  static std::string Platform() { return "Android"; }
  static std::string Environment() { return "PROD"; }
  static std::string AppName() { return "Quenbury Slots"; }
  static std::string AppId() { return "example.quenbury.slots"; }
  static std::string StorePage() { return "market://details?id=" + AppId(); }  // where players get the app
  static bool AdsSupported() { return true; }

  static inline Deployment deployment;
  // Each version of the app has an address of its own at the game server.
  static std::string ServerUrl() { return deployment.GameServer + "/" + ClientBuildVersion() + "/application/connect"; }
};

}  // namespace Integration
