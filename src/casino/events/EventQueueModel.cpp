#include "EventQueueModel.h"

#include "base/commands/Session.h"
#include "base/commands/play/Carousel.h"
#include "base/commands/play/Jackpots.h"
#include "base/commands/players/Account.h"
#include "base/commands/rewards/DailyBonus.h"
#include "casino/model/ICasinoModel.h"
#include "casino/model/Registry.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "integration/games/IGameLayer.h"
#include "platform/Log.h"
#include "server/MessageEvents.h"

namespace Vorq::Casino {

static const ModelFor<IEventQueueModel, EventQueueModel> eventQueue;

namespace {

struct KnownEvent {
  EventQueueModel::MakeEvent make;
  bool staysApart;
};

// A function, because events register before main begins.
auto& ServerEvents() {
  static Registry<std::string, KnownEvent> events;
  return events;
}

}  // namespace

void EventQueueModel::RegisterServerEvent(const std::string& command, MakeEvent make, bool staysApart) {
  ServerEvents().Add(command, {std::move(make), staysApart});
}

bool EventQueueModel::Knows(const std::string& command) { return ServerEvents().Find(command) != nullptr; }

void EventQueueModel::OnCreated() {
  DataUpdateModel::OnCreated();
  const auto games = Integration::IGameLayer::Instance();
  if (games) games->FinishedUnloading.Add(this, &EventQueueModel::GameFinishedUnloadingHandler);
}

void EventQueueModel::GameFinishedUnloadingHandler(const std::string&) {
  RemoveEventsOfType(ServerCommands::TriggerProgressiveBetSelectorPopup);
}

static ApplicationScene CurrentScene() { return ICasinoModel::Instance()->ApplicationStateModel()->CurrentScene(); }

static bool IsOver(const IEventData& event) {
  const auto* const news = dynamic_cast<const ServerEventData*>(&event);
  return news && news->ExpiryTime > 0 && news->ExpiryTime <= ICasinoModel::Instance()->ServerTime();
}

bool EventQueueModel::IsEligible(const IEventData& event) {
  if (IsOver(event)) return false;
  switch (CurrentScene()) {
    case ApplicationScene::Lobby:
      return event.ShowInLobby();
    case ApplicationScene::Game:
      return event.ShowInGame() && (!event.ExitScene() || Integration::IGameLayer::Instance()->AllowGameExit());
    default:
      return false;
  }
}

// Not every casino has the views of all features.
static bool HasItsView(const IEventData& event) {
  const auto view = event.AssetData();
  if (!view || view->BundleId == "application" || !dynamic_cast<const ServerEventData*>(&event)) return true;
  const auto bundles = Integration::ICasinoAssetBundleManager::Instance();
  return bundles->CheckBundleLoadedStatus(view->BundleId) != Integration::AssetBundleStatus::Unknown;
}

// What the server sent along goes back to it when the event is shown.
static void TakePassThrough(const INetworkData& message, IEventData& event) {
  const INetworkData passThrough = message["passThrough"];
  if (!passThrough) return;
  if (passThrough.DataType() == Integration::DataType::Object) event.AddServerCallback(passThrough);
  if (passThrough.DataType() == Integration::DataType::String) event.AddServerCallback(passThrough.GetStringData());
}

// The others need not wait for it. The server is told nothing, and may say it once more to an app that can show it.
void EventQueueModel::PassOver(const std::string& command, const std::string& reason) {
  if (passedOver.insert(command).second) Platform::Log::Warning("Passing over the event " + command + ": " + reason);
}

// Whether it asks the player for what he has just done.
static bool Asks(const IEventData& event, const std::string& answer) {
  const auto* const onboarding = dynamic_cast<const TriggerOnboardingPopupEvent*>(&event);
  return onboarding && ((answer == ServerCommands::LoginFacebook && onboarding->Feature == "AddFacebook") ||
                        (answer == ServerCommands::AddEmail && onboarding->Feature == "AddEmail"));
}

void EventQueueModel::UpdateData(const INetworkData& message) {
  const std::string command = TextOf(message["command"]);
  if (Integration::IsLogin(command) && command != ServerCommands::LoginAuto) {
    const std::string account = ICasinoModel::Instance()->PlayerModel()->AccountId();
    Drop([&](const IEventData& event) { return event.AccountId() != account || Asks(event, command); });
  } else if (command == ServerCommands::AddEmail) {
    Drop([&](const IEventData& event) { return Asks(event, command); });
  } else if (command == ServerCommands::ConcurrencyError || command == ServerCommands::IdleError) {
    RemoveEventsOfType(ServerCommands::TriggerDailyBonus);
  } else if (command == ServerCommands::DeeplinkIntoLocation && CurrentScene() == ApplicationScene::Game) {
    return;
  }
  EndPeace(command, message["data"]);
  leftOut = nullptr;
  if (TextOf(message["type"]) != "EVENT") return;
  const KnownEvent* const known = ServerEvents().Find(command);
  if (!known) {  // most of these are for others
    if (command.ends_with("Popup")) PassOver(command, "nothing shows it yet");
    return;
  }
  const std::string id = TextOf(message["requestId"]);
  if (!id.empty() && ids.contains(id)) return void(leftOut = ids[id]);
  const INetworkData data = message["data"];
  const std::string accountId = TextOf(data["accountId"]);
  Drop(IsOver);
  if (!known->staysApart && Consolidate(message, command, accountId)) return;

  const Counted<IEventData> event = known->make(data);
  if (!event) {
    if (ValueOr(data["suppressPopup"], false)) return;  // it is shown where it happens
    return Platform::Log::Write(Platform::LogLevel::Log, "The event " + command + " is not for this player");
  }
  event->ParseData(data);
  if (!HasItsView(*event)) return PassOver(command, "there is no bundle " + event->AssetData()->BundleId);
  TakePassThrough(message, *event);
  event->SetAccountId(accountId);
  event->SetId(id);
  event->SetCameUnasked(true);
  Admit(event);
}

void EventQueueModel::Admit(const Counted<IEventData>& event) {
  if (!LeavesInPeace(event)) return void(leftOut = event);
  Insert(event);
  DispatchDataUpdateEvent();
}

bool EventQueueModel::Consolidate(const INetworkData& message, const std::string& command,
                                  const std::string& accountId) {
  const auto takesIn = [&](const Counted<IEventData>& waiting) {
    if (waiting->Type() != command || waiting->AccountId() != accountId) return false;
    if (!waiting->ConsolidateEvent(message["data"])) return false;
    TakePassThrough(message, *waiting);
    ids[TextOf(message["requestId"])] = waiting;
    return true;
  };
  const auto sameType = eventsByType.find(command);
  if (sameType != eventsByType.end() && std::ranges::any_of(sameType->second, takesIn)) return true;
  // What was put off comes with the new word of it, and not once more after that. Each award comes by itself.
  const auto late = std::ranges::find_if(
      lateEvents, [&](const auto& event) { return event->TotalCoinsAwarded() == 0 && takesIn(event); });
  if (late == lateEvents.end()) return false;
  const Counted<IEventData> event = *late;
  lateEvents.erase(late);
  Admit(event);
  return true;
}

// The server may repeat it meanwhile.
void EventQueueModel::PutOff(const Counted<IEventData>& eventData) {
  ids[eventData->Id()] = eventData;
  lateEvents.push_back(eventData);
}

std::vector<Counted<IEventData>> EventQueueModel::TakeLateEvents() {
  for (const auto& event : lateEvents) ForgetIdsOf(event);
  return std::exchange(lateEvents, {});
}

void EventQueueModel::Insert(const Counted<IEventData>& event) {
  eventQueue.push_back(event);
  isSorted = false;
  ids[event->Id()] = event;
  eventsByType[event->Type()].push_back(event);
  const auto view = event->AssetData();
  if (!view || view->BundleId == "application") return;
  // One that is there would be reported at once, and the event presented before the other models have heard of it.
  using enum Integration::AssetBundleStatus;
  const auto bundles = Integration::ICasinoAssetBundleManager::Instance();
  const auto status = bundles->CheckBundleLoadedStatus(view->BundleId);
  if (status != Unknown && status != Loaded) bundles->ImmediatelyLoadAssetBundle(view->BundleId);
}

template <class Condition>
EventQueueModel::Events EventQueueModel::Take(Condition condition) {
  Sorted();
  Events taken;
  std::erase_if(eventQueue, [&](const Counted<IEventData>& event) {
    if (!condition(*event)) return false;
    taken.push_back(event);
    return true;
  });
  for (const auto& event : taken) {
    ForgetIdsOf(event);
    const auto sameType = eventsByType.find(event->Type());
    std::erase(sameType->second, event);
    if (sameType->second.empty()) eventsByType.erase(sameType);
  }
  return taken;
}

template <class Condition>
void EventQueueModel::Drop(Condition condition) {
  Take(condition);
  for (Events* const waiting : {&heldEvents, &lateEvents}) {
    std::erase_if(*waiting, [&](const Counted<IEventData>& event) {
      const bool isTaken = condition(*event);
      if (isTaken) ForgetIdsOf(event);
      return isTaken;
    });
  }
}

const EventQueueModel::Events& EventQueueModel::Sorted() const {
  if (!std::exchange(isSorted, true)) {
    std::stable_sort(eventQueue.begin(), eventQueue.end(),
                     [](const auto& one, const auto& other) { return one->Priority() < other->Priority(); });
  }
  return eventQueue;
}

// What the app itself changes is known at once.
void EventQueueModel::AddClientEventToQueue(const Counted<IEventData>& event, bool preventDuplicateEventTypes) {
  if (preventDuplicateEventTypes) {
    Take([&](const IEventData& queued) { return queued.Type() == event->Type(); });
    event->SetCameUnasked(false);  // buttons lead to what the server has sent before
  }
  for (Events* const waiting : {&heldEvents, &lateEvents}) std::erase(*waiting, event);
  // What only comes back keeps its id, by which the server may repeat it.
  if (preventDuplicateEventTypes || event->Id().empty()) {
    ForgetIdsOf(event);
    event->SetId(std::to_string(ICasinoModel::Instance()->ServerTime()));
  }
  Insert(event);
  DataUpdateEvent();
}

void EventQueueModel::RemoveEventsOfType(const std::string& type) {
  Drop([&](const IEventData& event) { return event.Type() == type; });
  DataUpdateEvent();
}

// Drops what can be shown only there.
void EventQueueModel::ClearEvents(ApplicationScene scene) {
  Drop([&](const IEventData& event) {
    const bool inLobby = event.ShowInLobby(), inGame = event.ShowInGame();
    return (scene == ApplicationScene::Lobby && inLobby && !inGame) ||
           (scene == ApplicationScene::Game && inGame && !inLobby);
  });
  DataUpdateEvent();
}

Counted<IEventData> EventQueueModel::FirstEligible() const {
  for (const auto& event : Sorted()) {
    if (IsEligible(*event)) return event;
  }
  return nullptr;
}

bool EventQueueModel::NextEventIsPopup() const {
  const auto next = FirstEligible();
  return next && next->IsPopup();
}

bool EventQueueModel::PopupEventsQueued() const {
  return std::ranges::any_of(Sorted(), [](const auto& event) { return event->IsPopup() && IsEligible(*event); });
}

std::string EventQueueModel::ListOfQueuedEventsWithTotalCoins() const {
  std::string list;
  for (const auto& event : Sorted()) list += event->Type() + "=" + std::to_string(event->TotalCoinsAwarded()) + "||";
  return list;
}

std::int64_t EventQueueModel::TotalCoinsFromQueuedEvents() const {
  std::int64_t coins = 0;
  for (const auto& event : eventQueue) coins += event->TotalCoinsAwarded();
  for (const auto& event : lateEvents) coins += event->TotalCoinsAwarded();
  return coins;
}

bool EventQueueModel::CheckEventQueueForType(const std::string& type) const {
  if (!eventsByType.contains(type)) return false;
  const bool anywhere = CurrentScene() == ApplicationScene::Login;
  return std::any_of(eventQueue.begin(), eventQueue.end(),
                     [&](const auto& event) { return event->Type() == type && (anywhere || IsEligible(*event)); });
}

Counted<IEventData> EventQueueModel::GetNextQueuedEvent(bool removeFromQueue) {
  const Counted<IEventData> next = FirstEligible();
  if (next && removeFromQueue) Take([&](const IEventData& event) { return &event == &*next; });
  return next;
}

Counted<IEventData> EventQueueModel::GetQueuedEventByType(const std::string& type, bool removeFromQueue) {
  for (const auto& event : Events(Sorted())) {
    if (event->Type() != type) continue;
    if (removeFromQueue) {
      Take([&](const IEventData& queued) { return &queued == &*event; });
      DataUpdateEvent();
    }
    return event;
  }
  return leftOut && leftOut->Type() == type ? leftOut : nullptr;
}

std::vector<Counted<IEventData>> EventQueueModel::GetQueuedEventsByType(const std::string& type, bool removeFromQueue) {
  if (removeFromQueue) return Take([&](const IEventData& event) { return event.Type() == type; });
  Events found;
  for (const auto& event : Sorted()) {
    if (event->Type() == type) found.push_back(event);
  }
  return found;
}

}  // namespace Vorq::Casino
