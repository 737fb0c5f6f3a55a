#pragma once

#include "engine/Engine.h"

namespace Foundation {

// In place of VorqLogTracer for notes that nobody is to read for now: they stay in the code, and out of the log.
class Tracer {
 public:
  static void Log(const std::string&, const SceneObject* = nullptr) {}
  static void LogWarning(const std::string&, const SceneObject* = nullptr) {}
  static void LogError(const std::string&, const SceneObject* = nullptr) {}
  static void LogAssertion(const std::string&, const SceneObject* = nullptr) {}
  static void LogException(const std::exception&, const SceneObject* = nullptr) {}
};

}  // namespace Foundation
