#pragma once

#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/ReplyValueForwarders.h"
#include "games/core/flow/steps/WinReactionDelay.h"

namespace Games::SkelliMore {

using namespace Shared;

// Ferrick looks at what has come up, and says what he thinks of it. Testers can have him say certain things, by the
// name of the outcome that they ask for.
class DelayedFerrickAnimation final : public WinReactionDelay, public virtual IPreDataForwardedListener {
 public:
  static const std::string ALL_JUNK_CHEAT, ZAZEDAZS1_CHEAT, ZAZEDAZS2_CHEAT;

  void Describe(Fields& fields) override;
  void PreDataForwarded(const std::string& command) override;

  Ref<CheatNameForwarder> cheatNameForwarder;

 protected:
  void OnStarted() override;
  DelayObject GetDelayForThreshold() override;

 private:
  void CheatNameReceived(const std::string& cheatName);
  std::vector<DelayObject> NonJunkDelays() const;

  std::vector<DelayObject> cheatDelays;  // the last one comes first
};

}  // namespace Games::SkelliMore
