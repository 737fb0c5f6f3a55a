/*
 * Answers questions about the installation from public fields, which are empty at first, and notes
 * what it is told.
 */
#pragma once

#include "StandIn.h"
#include "platform/services/Attribution.h"

namespace Platform {

// Knows nothing and says nothing.
class LocalAttribution final : public Attribution, public StandIn<LocalAttribution> {
 public:
  void Start(const std::string&, const std::string&) override {}
  void Stop(bool stopped) override { isStopped = stopped; }
  std::string InstallId() const override { return installId; }
  void SetUninstallToken(const std::string& pushToken) override { uninstallToken = pushToken; }
  void AskAdvertisingId(std::function<void(const std::string&)> answer) override { Answer(advertisingId, answer); }
  void AskInstallReferrer(std::function<void(const std::string&)> answer) override { Answer(installReferrer, answer); }

  std::string installId, advertisingId, installReferrer;
  std::string uninstallToken;
  bool isStopped = false;

 private:
  void Answer(const std::string& text, const std::function<void(const std::string&)>& answer) {
    // An empty text means that no answer comes at all, so callers must not wait for one. The text
    // is copied now: a later change of the field does not reach an answer under way.
    if (!text.empty()) answers.After(0, [text, answer] { answer(text); });
  }
};

}  // namespace Platform
