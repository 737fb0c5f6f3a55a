#pragma once

#include "EventData.h"

namespace Vorq::Casino {

// Places before and behind everything that has a priority of its own. Of those at the start the newest comes first.
struct EventPriority {
  static float StartOfQueue() { return static_cast<float>(startOfQueue--); }
  static float EndOfQueue() { return static_cast<float>(endOfQueue++); }

 private:
  static inline int startOfQueue = -10000, endOfQueue = 10000;
};

// An event that only says which popup is wanted. For most kinds the view and the priority are known.
class LaunchPopupEvent : public EventData {
 public:
  explicit LaunchPopupEvent(const std::string& type, const std::optional<Integration::AssetData>& view = {},
                            std::optional<float> wantedPriority = {});

  std::string Type() const override { return type; }
  float Priority() const override { return priority; }
  bool ConsolidateEvent(const INetworkData&) override { return consolidate; }
  void ParseData(const INetworkData&) override {}

 private:
  std::string type;
  float priority = 0;
  bool consolidate = true;
};

// An award that the player may share with friends.
class ShareableEventData : public EventData {
 public:
  void ParseData(const INetworkData& data) override;
  const std::string& ShareUrl() const { return shareUrl; }

 private:
  std::string shareUrl;
};

// Something to be read. Two of them are never made one.
class TriggerMessageEvent : public EventData {
 public:
  const std::string& Message() const { return message; }
  bool ConsolidateEvent(const INetworkData&) override { return false; }

 protected:
  std::string message;
};

}  // namespace Vorq::Casino
