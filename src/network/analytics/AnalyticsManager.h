#pragma once

#include "engine/Engine.h"

namespace Integration {

// Tells the game server what players do and how long they wait. Nobody waits for an answer, and what is told while
// there is no connection is not told again.
class AnalyticsManager {
 public:
  // How a view has closed: by itself, with its close button, or because the player took what it offers.
  enum class UIExitCondition { Auto, CloseButton, CTA };

  // What is known of a view or button.
  struct ClickParameters {
    std::string Description, UniqueId, Value;
  };
  struct CloseParameters {
    std::string Description, UniqueId, Value;
    std::optional<UIExitCondition> ExitCondition;
  };
  struct OpenParameters {
    std::string Description, UniqueId, Value;
    bool Auto = false;  // it was not the player who opened it
  };

  static void SendEvent(const ClickParameters& parameters);
  static void SendEvent(const CloseParameters& parameters);
  static void SendEvent(const OpenParameters& parameters);

  // How far something has come that the player waits for, in percent or whatever it counts in.
  static void SendLoadIntervalEvent(const std::string& id, int progress);
  static void SendLobbyLoadedEvent();
  static void SendGameLoadedEvent(const std::string& gameId);
  static void SendFileDownloadStalledEvent(const std::string& fileUrl);
  static void SendExternalLoginResultFacebook(bool success, const std::string& message);
  static void SendExternalLoginResultApple(bool success, const std::string& message);
  static void SendPlayerAttribute(const std::vector<std::pair<std::string, std::string>>& attributes);

  // A name of the code as analytics write it: "Tab2Collect" becomes "tab2_collect".
  static std::string FormatNameString(const std::string& name);
};

}  // namespace Integration
