#pragma once

#include "ConditionObject.h"
#include "base/INetworkData.h"

namespace Games::Shared {

// A condition on the server's reply itself. It is asked before anything of the reply is forwarded, so that it can
// decide what is.
class IDataParsingConditional : public virtual IConditional {
 public:
  // Where in the message the values lie: "data\\spinResult\\NextLocation\\Game".
  virtual std::vector<std::string> DataPaths() const = 0;
  // One value for each path; empty where the message has none.
  virtual void ParseData(const std::vector<Integration::INetworkData>& data) = 0;
};

// A condition made of others, some of which may read replies.
class IDataParsingConditionalHolder {
 public:
  virtual ~IDataParsingConditionalHolder() = default;
  virtual std::vector<Ref<IDataParsingConditional>> Conditions() const = 0;
};

// Those of the given conditions that read replies, and those that they are made of.
std::vector<Ref<IDataParsingConditional>> FindParsingConditionals(const std::vector<ConditionObject>& conditions);

}  // namespace Games::Shared
