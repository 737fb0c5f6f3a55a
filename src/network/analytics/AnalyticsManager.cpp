#include "AnalyticsManager.h"

#include "base/ErrorLogger.h"
#include "base/TextOrNull.h"
#include "integration/INetworkManager.h"
#include "integration/games/IGameLayer.h"
#include "network/requests/AnalyticsRequest.h"

namespace Integration {

static constexpr char sceneGame[] = "slot_game";
static constexpr char sceneLobby[] = "lobby";

static std::string CurrentScene() {
  const auto games = IGameLayer::Instance();
  return games && games->Loaded() ? sceneGame : sceneLobby;
}

static void Send(const char* type, const char* name, std::vector<INetworkData> parameters) {
  INetworkManager::Send(AnalyticsRequest(type, name, std::move(parameters)));
}

void AnalyticsManager::SendEvent(const ClickParameters& parameters) {
  const auto& [description, id, value] = parameters;
  ErrorLogger::Instance().LogAnalytic("Click", description, CurrentScene(), id, value, "");
  Send("user_interface", "ui_clicked",
       {TextOrNull("ui_id", id), TextOrNull("scene", CurrentScene()), TextOrNull("value", value),
        TextOrNull("description", description)});
}

void AnalyticsManager::SendEvent(const CloseParameters& parameters) {
  static constexpr const char* exits[] = {"auto", "closed", "cta"};
  const auto& [description, id, value, exitCondition] = parameters;
  const std::string exit = exitCondition ? exits[static_cast<int>(*exitCondition)] : "";
  ErrorLogger::Instance().LogAnalytic("Close", description, CurrentScene(), id, value, exit);
  Send("user_interface", "ui_closed",
       {TextOrNull("ui_id", id), TextOrNull("scene", CurrentScene()), TextOrNull("exit_condition", exit),
        TextOrNull("description", description), TextOrNull("value", value)});
}

void AnalyticsManager::SendEvent(const OpenParameters& parameters) {
  const auto& [description, id, value, isAuto] = parameters;
  ErrorLogger::Instance().LogAnalytic("Open", description, CurrentScene(), id, value, isAuto ? "True" : "False");
  Send("user_interface", "ui_opened",
       {TextOrNull("ui_id", id), TextOrNull("scene", CurrentScene()), BoolData("auto_open", isAuto),
        TextOrNull("description", description), TextOrNull("value", value)});
}

void AnalyticsManager::SendLoadIntervalEvent(const std::string& id, int progress) {
  Send("loading", "load_interval", {TextOrNull("type", id), IntData("percent", progress)});
}

void AnalyticsManager::SendLobbyLoadedEvent() { Send("loading", "scene_loaded", {TextOrNull("scene", sceneLobby)}); }

void AnalyticsManager::SendGameLoadedEvent(const std::string& gameId) {
  Send("loading", "scene_loaded", {TextOrNull("scene", sceneGame), TextOrNull("content_id", gameId)});
}

void AnalyticsManager::SendFileDownloadStalledEvent(const std::string& fileUrl) {
  ErrorLogger::Instance().LogAnalytic("File Download Stalled: " + fileUrl, "", "", "", "", "");
  Send("loading", "file_download_stalled", {TextOrNull("file_url", fileUrl)});
}

static void SendLoginResult(const char* name, bool success, const std::string& message) {
  Send("external_login_result", name,
       {ServerRequest::StartupToken(), BoolData("success", success), TextOrNull("message", message)});
}

void AnalyticsManager::SendExternalLoginResultFacebook(bool success, const std::string& message) {
  SendLoginResult("login_facebook", success, message);
}

void AnalyticsManager::SendExternalLoginResultApple(bool success, const std::string& message) {
  SendLoginResult("login_apple", success, message);
}

void AnalyticsManager::SendPlayerAttribute(const std::vector<std::pair<std::string, std::string>>& attributes) {
  std::vector<INetworkData> parameters;
  for (const auto& [name, value] : attributes) parameters.push_back(StringData(name, value));
  Send("player_attribute", "player_attribute", std::move(parameters));
}

std::string AnalyticsManager::FormatNameString(const std::string& name) {
  const auto isUpper = [](char letter) { return letter >= 'A' && letter <= 'Z'; };
  const auto endsWord = [](char letter) {
    return (letter >= 'a' && letter <= 'z') || (letter >= '0' && letter <= '9');
  };
  std::string result;
  for (size_t i = 0; i < name.size(); ++i) {
    if (i > 0 && isUpper(name[i]) && endsWord(name[i - 1])) result += '_';
    result += isUpper(name[i]) ? static_cast<char>(name[i] - 'A' + 'a') : name[i];
  }
  return result;
}

}  // namespace Integration
