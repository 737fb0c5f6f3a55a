#pragma once

#include "engine/Engine.h"
#include "platform/Log.h"

namespace Foundation {

// Notes on what the program does, for those who read its log. However bad they sound, nobody is sent a report of them.
class VorqLogTracer {
 public:
  // With the object that it is about, if there is one.
  static void Log(const std::string& message, const SceneObject* context = nullptr) {
    Platform::Log::Write(Platform::LogLevel::Log, context ? message + " (" + context->name + ")" : message);
  }
  static void LogWarning(const std::string& message, const SceneObject* context = nullptr) { Log(message, context); }
  static void LogError(const std::string& message, const SceneObject* context = nullptr) { Log(message, context); }
  static void LogAssertion(const std::string& message, const SceneObject* context = nullptr) { Log(message, context); }
  static void LogException(const std::exception& exception, const SceneObject* context = nullptr) {
    Log(exception.what(), context);
  }
};

}  // namespace Foundation
