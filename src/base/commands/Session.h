#pragma once

#include <string_view>

// Signing in and out, and what keeps a session going.
namespace ServerCommands {

// What the client asks. The answer has the same name.
inline constexpr char LoginApple[] = "account/login/apple";
inline constexpr char LoginAuto[] = "account/login/auto";
inline constexpr char LoginEmail[] = "account/login/email";
inline constexpr char LoginFacebook[] = "account/login/facebook";
inline constexpr char LoginGuest[] = "account/login/guest";
inline constexpr char LogoutApple[] = "account/logout/apple";
inline constexpr char LogoutFacebook[] = "account/logout/facebook";
inline constexpr char AcknowledgeEvent[] = "event/acknowledge";
inline constexpr char AuthenticateUser[] = "account/authenticate";
inline constexpr char Ping[] = "application/ping";
inline constexpr char GetAssetMap[] = "application/assetMap";
inline constexpr char SendAnalytic[] = "analytics/event";
inline constexpr char DebugCommand[] = "debug/command";

// What has happened, and is not shown by itself.
inline constexpr char ConcurrencyError[] = "ConcurrencyError";
inline constexpr char GameLoading[] = "GameLoading";
inline constexpr char IdleError[] = "IdleError";
inline constexpr char PreloadAssets[] = "PreloadAssets";
inline constexpr char SplashScreenEvent[] = "SplashScreenEvent";

// New values.
inline constexpr char AccountConfigUpdate[] = "GenericAccountConfig";
inline constexpr char DebugMenuUpdate[] = "DebugMenuUpdate";

}  // namespace ServerCommands

namespace Integration {

// Whether the command is that of a login, whichever way the player takes. "account/login/collect" is none.
constexpr bool IsLogin(std::string_view command) {
  using namespace ServerCommands;
  return command == LoginApple || command == LoginAuto || command == LoginEmail || command == LoginFacebook ||
         command == LoginGuest;
}

}  // namespace Integration
