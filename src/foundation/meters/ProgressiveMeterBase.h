#pragma once

#include "integration/progressives/IProgressiveManager.h"

namespace Integration::ProgressiveInterface {

// A meter that shows one jackpot, wherever it stands: on a tile of the lobby, above the reels. It is kept up to date
// while it is switched on.
class ProgressiveMeterBase : public Component,
                             public virtual IProgressiveMeter,
                             public virtual IProgressiveAvailability {
 public:
  void Describe(Fields& fields) override;

  void SetAvailability(bool) override {}

  const std::string& GameName() const { return gameName; }
  const std::string& ProgressiveName() const { return progressiveName; }
  // Shows another jackpot from now on.
  void SetProgressive(const std::string& game, const std::string& progressive);
  // Shows what it holds at this bet from now on, whatever the player bets.
  void SetBetStop(int stop);

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

  std::string gameName;  // as the server calls it; the loaded game's, when there is none
  std::string progressiveName;
  ProgressiveTriggerType triggerType = ProgressiveTriggerType::GameTriggered;
  BetLevelType betLevel = BetLevelType::CurrentBet;
  int betStop = -1;  // where the bet level is Fixed

 private:
  void Change(const std::function<void()>& change);

  std::optional<int> progressiveIdentifier;  // under which it is registered
};

}  // namespace Integration::ProgressiveInterface
