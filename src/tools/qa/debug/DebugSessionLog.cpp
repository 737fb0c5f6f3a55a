/*
 * Lets one button start and stop the session log, and shows the log's id while it runs. Whether it
 * runs is looked up in the settings each time.
 */
#include "DebugSessionLog.h"

#include "base/ErrorLogger.h"
#include "platform/storage/Settings.h"

namespace Vorq::Casino::Debug {

using Integration::ErrorLogger;

static const Registered<DebugSessionLog> registeredDebugSessionLog;

static bool IsLogging() { return Platform::Settings::Has("logSessionId"); }

void DebugSessionLog::OnCreated() {
  UpdateView();
  logButton->ClickEvent.Add(this, &DebugSessionLog::LogButtonOnClickEvent);
}

void DebugSessionLog::UpdateView() {
  IsLogging() ? logButton->SetData("Stop Log", "Stop") : logButton->SetData("Create Session", "Start");
  sessionId->SetText(IsLogging() ? ErrorLogger::Instance().CurrentLogSessionId() : "");
  sessionId->Owner().SetActive(IsLogging());
}

void DebugSessionLog::LogButtonOnClickEvent(IAnalyticButton&) {
  IsLogging() ? ErrorLogger::Instance().StopSessionLog() : ErrorLogger::Instance().StartSessionLog();
  // Comes after the switch, because the labels and the id are read afresh from the new state.
  UpdateView();
}

}  // namespace Vorq::Casino::Debug
