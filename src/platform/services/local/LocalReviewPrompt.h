/*
 * Counts the calls of Show() and passes the callback on to be answered without delay; the player
 * sees nothing.
 */
#pragma once

#include "StandIn.h"
#include "platform/services/ReviewPrompt.h"

namespace Platform {

// Asks nobody.
class LocalReviewPrompt final : public ReviewPrompt, public StandIn<LocalReviewPrompt> {
 public:
  void Show(std::function<void()> finished) override {
    ++timesShown;
    answers.After(0, std::move(finished));
  }

  int timesShown = 0;
};

}  // namespace Platform
