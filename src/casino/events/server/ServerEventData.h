#pragma once

#include "casino/events/EventQueueModel.h"

namespace Vorq::Casino {

// What an event that waits does when the server sends another one of its kind.
enum class Repeat {
  Renews,          // takes the news over
  RenewsAndStays,  // takes them over, and the other one waits as well
  IsAbsorbed,      // nothing changes
  Stays            // both wait
};

// Most of what the server has the casino present differs only in its name, its place in the queue, and what it says.
// An event lists the latter in ParseData, and calls its base first:
//
//   TriggerSaleEvent() : ServerEventData(ServerCommands::TriggerSalePopup, EventPriority::TriggerSalePopup) {}
class ServerEventData : public ShareableEventData {
 public:
  std::string Type() const override { return type; }
  float Priority() const override { return priority; }
  std::int64_t TotalCoinsAwarded() const override { return totalCoinsAwarded; }
  void ParseData(const INetworkData& data) override;
  bool ConsolidateEvent(const INetworkData& data) override {
    if (repeat == Repeat::Renews || repeat == Repeat::RenewsAndStays) ParseData(data);
    return repeat == Repeat::Renews || repeat == Repeat::IsAbsorbed;
  }

  std::int64_t ExpiryTime = 0;  // of what it tells of, which nobody hears of afterwards. 0 without an end
  bool IsInBalance = false;     // of a win whose coins the game has counted

 protected:
  ServerEventData(const char* type, float priority, Repeat repeat = Repeat::Renews)
      : type(type), priority(priority), repeat(repeat) {}
  void SetView(const std::string& assetId) { assetData = Integration::AssetData::FromId(assetId); }
  // The server names some views by the bundle in which they once were.
  void SetBundle(const std::string& bundleId) {
    if (assetData) assetData->BundleId = bundleId;
  }

  const std::string type;
  float priority;
  std::int64_t totalCoinsAwarded = 0;

 private:
  const Repeat repeat;
};

// One that is for the lobby alone.
class LobbyEventData : public ServerEventData {
 public:
  bool ShowInGame() const override { return false; }

 protected:
  using ServerEventData::ServerEventData;
};

// The coins that a promotion has brought in the end. The latest word counts.
class PromoRewardEvent : public ServerEventData {
 public:
  void ParseData(const INetworkData& data) override {
    ServerEventData::ParseData(data);
    totalCoinsAwarded = ValueOr(data["coinReward"], std::int64_t{0});
  }

 protected:
  using ServerEventData::ServerEventData;
};

// One that says no more than which view it wants needs no class:
//
//   static const PlainServerEvent unlocked(ServerCommands::TriggerPetUnlockedPopup,
//                                          {.priority = EventPriority::TriggerFeatureUnlockPopup,
//                                           .view = "casino_pet/Popup_Onboarding_AdditionalPet"});
class PlainServerEvent {
 public:
  struct Properties {
    float priority = 0;
    const char* view = nullptr;  // "bundle/template", whatever the server says
    Repeat repeat = Repeat::Renews;
    bool showInGame = true;
  };

  PlainServerEvent(const char* command, const Properties& properties);
};

}  // namespace Vorq::Casino
