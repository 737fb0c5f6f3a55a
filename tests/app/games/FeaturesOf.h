#pragma once

#include <set>
#include <string>

#include "practice/server/Json.h"

// The features to which an outcome leads, also those within others.
inline std::set<std::string> FeaturesOf(const Practice::Json& outcome) {
  std::set<std::string> features;
  for (const auto& [name, value] : outcome.Members()) {
    if (name == "feature") features.insert(value.Text());
    features.merge(FeaturesOf(value));
  }
  for (const auto& each : outcome.Items()) features.merge(FeaturesOf(each));
  return features;
}
