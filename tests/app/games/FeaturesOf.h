#pragma once

#include <cctype>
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

// Those, and all small words with which a table says what happens on the way.
inline std::set<std::string> WordsOf(const Practice::Json& outcome) {
  std::set<std::string> words = FeaturesOf(outcome);
  for (const auto& [name, value] : outcome.Members()) {
    if (name == "stops" || name == "SpinResult") continue;
    if (std::islower(static_cast<unsigned char>(name[0]))) words.insert(name);
    words.merge(WordsOf(value));
  }
  for (const auto& each : outcome.Items()) words.merge(WordsOf(each));
  return words;
}
