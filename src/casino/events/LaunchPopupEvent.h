#pragma once

#include "EventData.h"
#include "EventPriority.h"

namespace Vorq::Casino {

// What it means to ask for a popup by its name alone. The feature's .cpp has one:
//
//   static const NamedPopup progress("TriggerChallengesProgressPopup",
//                                    {.view = "casino_dailychallenges/Popup_Challenges_Progress", .priority = 1});
class NamedPopup {
 public:
  struct Properties {
    std::string view = {};                                         // "bundle/template"
    std::optional<Integration::AssetData> (*viewNow)() = nullptr;  // in its place, where it depends on the moment
    std::optional<float> priority = {};                            // at the start of the queue, where there is none
    bool mayBeWished = false;                                      // whoever asks may name another priority
    bool consolidates = true;                                      // a second one becomes part of the first
  };

  NamedPopup(const std::string& type, const Properties& properties);
};

// An event that only says which popup is wanted.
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
