#include "ErrorLogger.h"

#include "AppSettings.h"
#include "NetworkUtils.h"
#include "TakeValue.h"
#include "engine/text/Format.h"
#include "platform/CallStack.h"
#include "platform/Secrets.h"
#include "platform/device/Guid.h"
#include "platform/net/HttpRequest.h"
#include "platform/storage/Settings.h"

namespace Integration {

static const Registered<ErrorLogger> registeredErrorLogger;

static constexpr char sessionSetting[] = "logSessionId";
static constexpr size_t maxNotes = 100;
static constexpr size_t maxReports = 1000;  // a fault with a number in its text may come again and again

ErrorLogger& ErrorLogger::Instance() {
  static Ref<ErrorLogger> instance;
  if (!instance) instance = &World::Instance().MakePermanent<ErrorLogger>();
  return *instance;
}

void ErrorLogger::OnCreated() {
  Component::OnCreated();
  const std::string id = Platform::Settings::GetText(sessionSetting);
  if (Platform::IsGuid(id)) sessionLog.Start(id);  // it names a file
  listener.emplace(Platform::Log::Written,
                   [this](Platform::LogLevel type, const std::string& message) { Hear(type, message); });
}

void ErrorLogger::OnDestroyed() {
  listener.reset();
  sessionLog.Write();
  Component::OnDestroyed();
}

void ErrorLogger::Log(const std::string& message, Platform::LogLevel type) {
  Report(type, Platform::MaskSecrets(message), Platform::CallStack());
  Platform::Log::Write(type, message);
}

// The way to whoever has written to the log. How the text went on from there is the same for all. An exception is
// written by who has caught it.
static std::string CallStackOfWriter(Platform::LogLevel type) {
  if (type == Platform::LogLevel::Exception) return Platform::CallStackOfLastThrow();
  const std::string stack = Platform::CallStack();
  const size_t log = stack.rfind("Platform.Log.");
  return log == stack.npos ? stack : stack.substr(stack.find('\n', log) + 1);
}

void ErrorLogger::Hear(Platform::LogLevel type, const std::string& message) {
  const bool isFault = type != Platform::LogLevel::Warning && type != Platform::LogLevel::Log;
  if (!isFault && sessionLog.Id().empty()) return;
  const std::string stackTrace = CallStackOfWriter(type);
  sessionLog.Add(message, stackTrace, std::string(NameOf(type)));
  if (isFault) Report(type, message, stackTrace);
}

void ErrorLogger::Report(Platform::LogLevel type, const std::string& message, const std::string& stackTrace) {
  const Deployment& deployment = AppSettings::deployment;
  if (deployment.AirbrakeUrl.empty() || deployment.AirbrakeKey.empty()) return;
  if (reported.size() == maxReports || !reported.insert(message).second) return;
  queue.push_back({std::string(NameOf(type)), message, stackTrace});
  CheckQueue();
}

// One at a time, and described when its turn comes.
void ErrorLogger::CheckQueue() {
  if (upload || queue.empty()) return;
  const Fault fault = std::move(queue.front());
  queue.pop_front();
  context.logSessionId = sessionLog.Id();
  upload = StartRoutine(Upload(NetworkUtils::TransformRequestData(MakeErrorNotice(fault, context))));
}

Routine ErrorLogger::Upload(std::string notice) {
  const Deployment& deployment = AppSettings::deployment;
  const auto request =
      Platform::HttpRequest::Make(Format(deployment.AirbrakeUrl, deployment.AirbrakeId, deployment.AirbrakeKey));
  request->post = Platform::HttpRequest::Content{std::move(notice), "application/x-www-form-urlencoded"};
  request->Send();
  co_await Until([&] { return request->Response().isDone; });
  try {
    const std::string url = TextOf(NetworkUtils::TransformResponseData(request->Response().body)["url"]);
    if (!url.empty()) context.previousNotices.push_back(url);
  } catch (const NetworkDataError&) {
    // The service need not answer.
  }
  upload.Stop();
  CheckQueue();
}

void ErrorLogger::LogAnalytic(const std::string& type, const std::string& description, const std::string& scene,
                              const std::string& uniqueId, const std::string& value,
                              const std::string& extraParameter) {
  std::string details;
  const auto add = [&](const char* name, const std::string& text, const char* end = "\r\n") {
    if (!text.empty()) details += name + text + end;
  };
  add("Description: ", description);
  add("Scene: ", scene);
  add("UniqueId: ", uniqueId);
  add("Value: ", value);
  if (type == "Close") add("Exit Condition: ", extraParameter, "");
  if (type == "Open") add("Auto: ", extraParameter, "");
  sessionLog.Add(uniqueId.empty() ? type : type + " Analytic: " + uniqueId, details, "Analytic");
}

void ErrorLogger::SetPlayerProperties(const std::string& id, std::int64_t coins, bool fbConnected, bool firstSession,
                                      int level, float levelProgress, const std::string& name,
                                      const std::string& vipLevel) {
  context.accountId = id;
  context.userCoins = coins;
  context.userFacebookConnected = fbConnected;
  context.userFirstSession = firstSession;
  context.userLevel = level;
  context.userLevelProgress = levelProgress;
  context.userName = name;
  context.userVipLevel = vipLevel;
  sessionLog.SetContext(context.accountId, context.version);
}

void ErrorLogger::SetVersion(const std::string& version) {
  context.version = version;
  sessionLog.SetContext(context.accountId, context.version);
}

void ErrorLogger::AddPreloadedAssets(const std::vector<std::string>& assets) {
  context.preloadedAssets.insert(context.preloadedAssets.end(), assets.begin(), assets.end());
}

void ErrorLogger::AddSticky(const std::string& command, const std::string& data) {
  auto& stickies = context.stickies;
  const auto isIt = [&](const auto& sticky) { return sticky.first == command; };
  auto found = std::find_if(stickies.begin(), stickies.end(), isIt);
  if (found == stickies.end()) found = stickies.insert(found, {command, {}});
  found->second = Platform::MaskSecrets(data);
}

int ErrorLogger::AddToStackTrace(const std::string& note) {
  auto& notes = context.notes;
  if (notes.size() == maxNotes) notes.erase(notes.begin());
  notes.push_back(Platform::MaskSecrets(note));
  return static_cast<int>(notes.size()) - 1;
}

void ErrorLogger::SetStackTracePointer(int place) {
  if (place >= 0 && static_cast<size_t>(place) < context.notes.size()) context.notes.resize(place);
}

void ErrorLogger::StartSessionLog() {
  const std::string id = Platform::NewGuid();
  Platform::Settings::Set(sessionSetting, id);
  sessionLog.Start(id);
  SessionLogStartedEvent(id);
  LogAnalytic("Open", id, "", "Log SessionId: " + id, id, "");
}

void ErrorLogger::StopSessionLog() {
  const std::string id = sessionLog.Id();
  if (id.empty()) return;
  SessionLogStoppingEvent(id);
  LogAnalytic("Close", id, "", "Log SessionId: " + id, id, "");
  const std::filesystem::path file = sessionLog.File();
  sessionLog.Stop();
  Platform::Settings::Delete(sessionSetting);
  if (!sheet) sheet = Platform::ShareSheet::Make();
  sheet->ShareFile("SessionId: " + id, file);
}

}  // namespace Integration
