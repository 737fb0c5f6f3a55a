#pragma once

#include <unordered_map>
#include <unordered_set>

#include "LaunchPopupEvent.h"
#include "casino/model/CoinTicket.h"
#include "casino/model/DataUpdateModel.h"
#include "casino/model/IEventQueueModel.h"

namespace Vorq::Casino {

// Turns the server's events into records and keeps them, with those of the app, in the order of their priorities.
class EventQueueModel : public DataUpdateModel, public virtual IEventQueueModel {
 public:
  void UpdateData(const INetworkData& message) override;

  bool EventsQueued() const override { return bool(FirstEligible()); }
  bool PopupEventsQueued() const override;
  bool NextEventIsPopup() const override;
  std::vector<Counted<IEventData>> EventQueue() const override { return Sorted(); }
  std::string ListOfQueuedEventsWithTotalCoins() const override;
  std::int64_t TotalCoinsFromQueuedEvents() const override;

  void AddClientEventToQueue(const Counted<IEventData>& eventData, bool preventDuplicateEventTypes) override;
  void PutOff(const Counted<IEventData>& eventData) override;
  std::vector<Counted<IEventData>> TakeLateEvents() override;
  void ClearEvents(ApplicationScene scene) override;
  void RemoveEventsOfType(const std::string& type) override;

  bool CheckEventQueueForType(const std::string& type) const override;
  Counted<IEventData> GetNextQueuedEvent(bool removeFromQueue) override;
  Counted<IEventData> GetQueuedEventByType(const std::string& type, bool removeFromQueue) override;
  std::vector<Counted<IEventData>> GetQueuedEventsByType(const std::string& type, bool removeFromQueue) override;

  // Makes the record for a server command. Empty when the event is not for this player.
  using MakeEvent = std::function<Counted<IEventData>(const INetworkData& data)>;
  // Events of some kinds always stay apart, so nobody has to ask those that wait already.
  static void RegisterServerEvent(const std::string& command, MakeEvent make, bool staysApart = false);
  static bool Knows(const std::string& command);

 protected:
  void OnCreated() override;

 private:
  using Events = std::vector<Counted<IEventData>>;

  bool Consolidate(const INetworkData& message, const std::string& command, const std::string& accountId);
  void PassOver(const std::string& command, const std::string& reason);
  // What the server has said just now.
  void Admit(const Counted<IEventData>& event);
  void Insert(const Counted<IEventData>& eventData);
  void ForgetIdsOf(const Counted<IEventData>& event) {
    std::erase_if(ids, [&](const auto& known) { return known.second == event; });
  }
  // Takes out all records for which that holds, and returns them.
  template <class Condition>
  Events Take(Condition condition);
  // The same for good: nor do those come back whose pictures are still on their way.
  template <class Condition>
  void Drop(Condition condition);
  const Events& Sorted() const;
  // Whether the event may be shown where the player is now.
  static bool IsEligible(const IEventData& event);
  Counted<IEventData> FirstEligible() const;
  void GameFinishedUnloadingHandler(const std::string& gameId);

  // TournamentPeace.cpp

  // False when the event has to wait until the tournament is over, or is of no use then.
  bool LeavesInPeace(const Counted<IEventData>& event);
  void EndPeace(const std::string& command, const INetworkData& data);

  mutable Events eventQueue;
  mutable bool isSorted = true;
  Events lateEvents;
  Events heldEvents;            // until the tournament is over
  Counted<IEventData> leftOut;  // of the last message: not queued, or not again, but a button may lead to it
  std::unordered_map<std::string, Counted<IEventData>> ids;  // also of messages that have become part of an event
  std::unordered_set<std::string> passedOver;                // the log says it once
  std::unordered_map<std::string, Events> eventsByType;
  const CoinTicket coins{[this] { return TotalCoinsFromQueuedEvents(); }};
};

// Says which record a command of the server makes. The record's .cpp has one:
//
//   static const ServerEvent<BigWinEvent> bigWin(ServerCommands::BigWin);
//   static const ServerEvent<TriggerSaleEvent> sale(ServerCommands::TriggerSalePopup);
//
// A popup that needs no more than its name is a LaunchPopupEvent.
template <class T>
class ServerEvent {
 public:
  // Some events do not concern every player.
  using Condition = bool (*)(const INetworkData& data);

  explicit ServerEvent(const std::string& command, Condition concerns = nullptr) {
    const auto make = [=](const INetworkData& data) -> Counted<IEventData> {
      if (concerns && !concerns(data)) return {};
      if constexpr (std::same_as<T, LaunchPopupEvent>) {
        return MakeCounted<T>(command);
      } else {
        return MakeCounted<T>();
      }
    };
    EventQueueModel::RegisterServerEvent(command, make, std::derived_from<T, TriggerMessageEvent>);
  }
};

}  // namespace Vorq::Casino
