#include "SessionLog.h"

#include <algorithm>

#include "base/NetworkUtils.h"
#include "platform/Files.h"
#include "platform/Log.h"
#include "platform/Secrets.h"
#include "platform/Time.h"
#include "platform/device/Guid.h"
#include "platform/device/WallClock.h"
#include "platform/storage/Folders.h"

namespace Integration {

static std::string DateAndTime() {
  const std::tm now = Platform::WallClock::LocalTime(Platform::WallClock::Now());
  char text[80];
  std::strftime(text, sizeof text, "%A, %B %-d, %Y %-I:%M:%S %p", &now);
  return text;
}

void SessionLog::Start(const std::string& newId) {
  id = newId;
  contextIsNew = true;
}

void SessionLog::Stop() {
  Write();
  id.clear();
}

void SessionLog::SetContext(const std::string& newAccountId, const std::string& newVersion) {
  contextIsNew |= accountId != newAccountId || version != newVersion;
  accountId = newAccountId;
  version = newVersion;
}

void SessionLog::AddEntry(const ObjectData& entry) {
  entries += (entries.empty() ? "" : ",") + NetworkUtils::TransformRequestData(entry);
}

void SessionLog::Add(const std::string& message, const std::string& stackTrace, const std::string& level) {
  if (id.empty()) return;
  std::string stack = Platform::MaskSecrets(stackTrace);
  std::erase(stack, '"');
  AddEntry(ObjectData(
      "", {StringData("StacktraceId", Platform::NewGuid()), StringData("Message", Platform::MaskSecrets(message)),
           StringData("When", DateAndTime()), StringData("StackTrace", stack), StringData("LogType", level)}));
  if (std::exchange(contextIsNew, false)) {
    AddEntry(ObjectData("", {StringData("SessionId", id), StringData("AccountId", accountId),
                             StringData("Environment", "production"), StringData("Version", version)}));
  }
  if (Platform::Time::Now() > lastWrite + 1) Write();
}

std::filesystem::path SessionLog::File() const { return Platform::Folders::data / (id + ".json"); }

void SessionLog::Write() {
  lastWrite = Platform::Time::Now();
  if (entries.empty() || Platform::Folders::data.empty()) return;
  try {
    std::string text = std::filesystem::exists(File()) ? Platform::ReadFile(File()) : "";
    text = text.size() > 2 && text.back() == ']' ? text.substr(0, text.size() - 1) + "," : "[";
    Platform::WriteFile(File(), text + entries + "]");
    entries.clear();
  } catch (const std::exception& fault) {
    Platform::Log::Warning(fault.what());
  }
}

}  // namespace Integration
