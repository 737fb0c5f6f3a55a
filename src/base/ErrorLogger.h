#pragma once

#include <deque>
#include <set>

#include "engine/Engine.h"
#include "errors/ErrorNotice.h"
#include "errors/SessionLog.h"
#include "platform/Log.h"
#include "platform/services/ShareSheet.h"

namespace Integration {

// Hears of everything that goes wrong, and sends each fault once as an error notice, if the deployment has a service
// that collects them. While a tester keeps a session log, everything else is written down, too.
//
// Errors in the log are reported by themselves:  Platform::Log::Error("The reel has no symbols")
class ErrorLogger : public Component {
 public:
  static ErrorLogger& Instance();

  // Writes to the log and reports the text whatever its level.
  void Log(const std::string& message, Platform::LogLevel type);
  // Notes in the session log what the player does: "Click", "Open" or "Close".
  void LogAnalytic(const std::string& type, const std::string& description, const std::string& scene,
                   const std::string& uniqueId, const std::string& value, const std::string& extraParameter);

  // What the notices say besides the fault.
  void SetPlayerProperties(const std::string& id, std::int64_t coins, bool fbConnected, bool firstSession, int level,
                           float levelProgress, const std::string& name, const std::string& vipLevel);
  void SetVersion(const std::string& version);  // of the content: "Android-HD-1.27.0.17018248"
  void SetCurrentGameId(const std::string& game) { context.currentGameId = game; }
  void SetCurrentScene(const std::string& scene) { context.currentScene = scene; }
  void SetGameBonusResultsQueued(bool queued) { context.gameBonusResultsQueued = queued; }
  void SetIdle(bool idle) { context.idle = idle; }
  void AddPreloadedAssets(const std::vector<std::string>& assets);
  // The last data of a command. It goes along when there is room for it.
  void AddSticky(const std::string& command, const std::string& data);
  // What has led to the fault, step by step. Returns the step's place, to which one may go back.
  int AddToStackTrace(const std::string& note);
  void SetStackTracePointer(int place);
  void AddDataToStackTrace(const INetworkData& data) { context.lastServerData = data; }

  // A session log goes on through restarts of the app until it is stopped. Then the tester may send its file to
  // somebody.
  void StartSessionLog();
  void StopSessionLog();
  std::string CurrentLogSessionId() const { return sessionLog.Id(); }
  Event<const std::string&> SessionLogStartedEvent;   // its id
  Event<const std::string&> SessionLogStoppingEvent;  // its id

 protected:
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void Hear(Platform::LogLevel type, const std::string& message);
  void Report(Platform::LogLevel type, const std::string& message, const std::string& stackTrace);
  void CheckQueue();
  Routine Upload(std::string notice);

  std::optional<Platform::Log::Listener> listener;
  ErrorContext context;
  std::deque<Fault> queue;
  std::set<std::string> reported;  // in this run
  RoutineHandle upload;
  SessionLog sessionLog;
  std::unique_ptr<Platform::ShareSheet> sheet;
};

}  // namespace Integration
