#pragma once

#include "IDataForwardedListener.h"
#include "ServerCommandSelection.h"
#include "games/core/conditions/ConditionObject.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// Starts a step whenever a reply has been forwarded. Nobody waits for it.
class AllDataForwardedDelayController : public Component, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;

  void AllDataForwarded(const std::string& command) override;

  // Which replies; all of them when neither list has an entry.
  std::vector<ServerCommandSelection> serverCommands;
  std::vector<std::string> otherCommands;
  DelayObject onAllDataForwarded;
  ConditionObject processDataCondition;
  bool checkEnabled = false;  // not while it is switched off
};

// The same before the reply is forwarded.
class PreDataForwardedDelayController : public Component, public virtual IPreDataForwardedListener {
 public:
  void Describe(Fields& fields) override;

  void PreDataForwarded(const std::string& command) override;

  std::vector<ServerCommandSelection> serverCommands;
  std::vector<std::string> otherCommands;
  DelayObject preDataForwardedDelay;
  bool checkEnabled = false;
};

}  // namespace Games::Shared
