#include "DataForwardingManager.h"

#include <fmt/format.h>

#include "base/commands/play/Machines.h"
#include "engine/Contains.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/data/IToldOnlyWhenNamed.h"
#include "games/core/data/ServerCommandSelection.h"
#include "games/core/data/conditions/ReplyConditions.h"
#include "games/core/flow/scenes/IGameScene.h"
#include "integration/games/IScene.h"
#include "platform/Log.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<DataForwardingManager> registeredDataForwardingManager;

void DataForwardingManager::Describe(Fields& fields) {
  DataForwardingManagerBase::Describe(fields);
  fields(NAMED(debug, preDataForwardedListeners, allDataForwardedListeners, dataForwarderHolders, tellsUnnamed));
}

// What a spin says is known before anybody else hears his part, who may ask for it.
const std::vector<DataForwardingManager::Holder>& DataForwardingManager::Holders() const {
  if (holders.empty()) {
    for (const auto& condition : Unnamed<SpinSaysCondition>({})) {
      holders.push_back({condition, condition->ForwarderSettings()});
    }
    for (const auto& forwarder : dataForwarderHolders) {
      const auto isForwarder = [&](const Holder& holder) { return holder.forwarder == forwarder; };
      if (forwarder && std::ranges::none_of(holders, isForwarder))
        holders.push_back({forwarder, forwarder->ForwarderSettings()});
    }
  }
  return holders;
}

bool DataForwardingManager::ValidataCommand(const std::string& command) const {
  using namespace ServerCommands;
  for (const char* known : {GetMachineInfo, GetSpinResult, GetCheatSpinResult, PresentationComplete}) {
    if (command == known) return true;
  }
  const auto asksForIt = [&](const DataForwardingSetting& setting) { return setting.Command == command; };
  return std::any_of(Holders().begin(), Holders().end(), [&](const Holder& holder) {
    return std::any_of(holder.settings.begin(), holder.settings.end(), asksForIt);
  });
}

// Those that no list names would wait for ever, and nobody would notice. A scene within the scene has its own manager.
template <class Listener>
std::vector<Ref<Listener>> DataForwardingManager::Unnamed(const std::vector<Ref<Listener>>& named) const {
  std::vector<Ref<Listener>> unnamed;
  for (Listener* const each : Owner().Parent()->AllBelow<Listener>(true)) {
    const Ref<Listener> listener(each);
    const SceneObject& object = dynamic_cast<const Component&>(*each).Owner();
    if (!Contains(named, listener) && ManagerOf(object) == this) unnamed.push_back(listener);
  }
  return unnamed;
}

// Whom any list of the scene names. He hears from its manager, or as the last.
template <class Holder>
static auto NamedAnywhere(const SceneObject& object) {
  const SceneObject* scene = &object;
  while (scene->Parent() && scene->Parent()->Parent()) scene = scene->Parent();
  decltype(std::declval<Holder>().Listeners()) named;
  for (const Holder* list : scene->AllBelow<Holder>(true)) {
    for (const auto& listener : list->Listeners()) named.push_back(listener);
    if constexpr (requires { list->SceneController(); }) named.push_back(list->SceneController());
  }
  return named;
}

std::vector<Ref<IPreDataForwardedListener>> DataForwardingManager::PreDataForwardedListeners() const {
  auto listeners = preDataForwardedListeners ? preDataForwardedListeners->Listeners()
                                             : std::vector<Ref<IPreDataForwardedListener>>();
  if (!tellsUnnamed) return listeners;
  if (!unnamedPreListeners) {
    unnamedPreListeners = Unnamed(NamedAnywhere<PreDataForwardedListenersHolder>(Owner()));
    std::erase_if(*unnamedPreListeners, [](const auto& each) { return bool(each.template As<IToldOnlyWhenNamed>()); });
  }
  listeners.insert(listeners.end(), unnamedPreListeners->begin(), unnamedPreListeners->end());
  return listeners;
}

// Scenes come last.
std::vector<Ref<IAllDataForwardedListener>> DataForwardingManager::AllDataForwardedListeners() const {
  auto listeners = allDataForwardedListeners ? allDataForwardedListeners->Listeners()
                                             : std::vector<Ref<IAllDataForwardedListener>>();
  if (!tellsUnnamed) return listeners;
  if (!unnamedAllListeners) {
    unnamedAllListeners = Unnamed(NamedAnywhere<AllDataForwardedListenersHolder>(Owner()));
    std::erase_if(*unnamedAllListeners, [](const auto& each) {
      return each.template As<Integration::IScene>() || each.template As<IServerInitializedScene>();
    });
  }
  listeners.insert(listeners.end(), unnamedAllListeners->begin(), unnamedAllListeners->end());
  return listeners;
}

void DataForwardingManager::AllManagersForwarded(const std::string& command) {
  if (!allDataForwardedListeners) return;
  if (const auto scene = allDataForwardedListeners->SceneController()) scene->AllDataForwarded(command);
}

std::vector<Ref<IDataParsingConditional>> DataForwardingManager::ParsingConditions() const {
  std::vector<ConditionObject> conditions;
  for (const Holder& holder : Holders()) {
    for (const DataForwardingSetting& setting : holder.settings) conditions.push_back(setting.ForwardingCondition);
  }
  return FindParsingConditionals(conditions);
}

void DataForwardingManager::UpdateForwarders(const std::string& command, const INetworkData& message) {
  for (const Holder& holder : Holders()) {
    if (!holder.forwarder) continue;
    Guard(dynamic_cast<const Object&>(*holder.forwarder), "forwarding", [&] { Forward(holder, command, message); });
  }
}

void DataForwardingManager::Forward(const Holder& holder, const std::string& command, const INetworkData& message) {
  bool asked = false;
  bool forwarded = false;
  for (const DataForwardingSetting& setting : holder.settings) {
    if (setting.Command != command) continue;
    asked = true;
    const auto note = [&](const char* outcome, const std::string& reason) {
      if (debug) Note(holder, outcome, fmt::format("Path: \"{}\"\n{}", setting.Path, reason));
    };
    const bool isFromHere = setting.Path.starts_with(pathFromHere);
    const auto sources = isFromHere ? OutcomesHere(message) : std::vector{message};
    const std::string path = setting.Path.substr(isFromHere ? pathFromHere.size() : 0);
    if (sources.empty()) note("FAILED", "Reason: It was spun in another scene.\n");
    for (const INetworkData& source : sources) {
      const INetworkData data = Find(source, path);
      if (!data) {
        note("FAILED", fmt::format("Reason: Path failed at \"{}\"\n", FailedPath(source, path)));
      } else if (!setting.ForwardingCondition.Passes()) {
        note("FAILED", "Reason: Attached condition did not pass.\n");
      } else {
        forwarded = true;
        Guard(dynamic_cast<const Object&>(*holder.forwarder), "ForwardData",
              [&] { holder.forwarder->ForwardData(data); });
        note("PASSED", "");
      }
    }
  }
  if (debug && !asked) {
    Note(holder, "FAILED", fmt::format("Reason: No setting to forward data for server command \"{}\"\n", command));
  }
  if (forwarded) return;
  if (const auto failable = holder.forwarder.As<IFailableDataForwarder>()) failable->OnDataPathFailed(command);
}

// A game that opens is told of the last spin of all, and of the last one in each place that is waiting for the player.
std::vector<INetworkData> DataForwardingManager::OutcomesHere(const INetworkData& message) const {
  std::vector<INetworkData> outcomes;
  if (const INetworkData states = Find(message, "data\\machineStates", DataType::Object)) {
    for (const std::string& place : states.Keys()) outcomes.push_back(Find(states[place], "data"));
  }
  for (const char* path : {"data\\lastSpin", "data\\spinResult"}) outcomes.push_back(Find(message, path));
  const auto* const scene = Owner().GetAbove<Integration::IScene>();
  std::erase_if(outcomes,
                [&](const INetworkData& each) { return !scene || SceneOf(each["Location"]) != scene->SceneName(); });
  return outcomes;
}

void DataForwardingManager::Note(const Holder& holder, const char* outcome, const std::string& details) const {
  const auto component = holder.forwarder.As<Component>();
  Platform::Log::Write(Platform::LogLevel::Log, fmt::format("FORWARDER {}: \"{}\"\n\n{}", outcome,
                                                            component ? component->Owner().name : "", details));
}

}  // namespace Games::Shared
