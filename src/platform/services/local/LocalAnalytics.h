/*
 * Keeps the logged events in memory, in the order of the calls, for whoever wants to look at them.
 */
#pragma once

#include "StandIn.h"
#include "platform/services/Analytics.h"

namespace Platform {

// Writes down what it is told.
class LocalAnalytics final : public Analytics, public StandIn<LocalAnalytics> {
 public:
  void Start(std::function<void(const std::string&)> finished) override {
    // The fault is read when the answer runs, so one set after Start() still counts.
    answers.After(0, [this, finished = std::move(finished)] { finished(fault); });
  }
  void Log(const std::string& event, const Parameters& parameters) override { events.push_back({event, parameters}); }
  void SetCollection(bool enabled) override { isCollecting = enabled; }

  std::string fault;
  std::vector<std::pair<std::string, Parameters>> events;
  bool isCollecting = true;
};

}  // namespace Platform
