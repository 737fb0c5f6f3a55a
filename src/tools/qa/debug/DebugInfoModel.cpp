/*
 * Gathers what the testers' panel shows: versions, memory, frame rate and a menu made of pages. A
 * menu update from the server replaces the commands, while a debugId in another message adds a
 * link. The list of a page is shared between its node in the tree and debugMenuPageLookup, through
 * which pages are found by id. So a list has to be changed in place, and a page that leaves the
 * tree has to leave the lookup, too.
 */
#include "DebugInfoModel.h"

#include "base/AppSettings.h"
#include "base/commands/Session.h"
#include "casino/model/ICasinoModel.h"
#include "platform/device/Device.h"
#include "tools/qa/LabelPath.h"

namespace Vorq::Casino::Debug {

using Integration::AppSettings;

static const ModelFor<IDebugInfoModel, DebugInfoModel> debugInfoModel;

static constexpr size_t MaxIdCount = 5;  // links on one page
static constexpr float TargetFrameRate = 30;
static constexpr std::int64_t megabyte = 1024 * 1024;

void DebugInfoModel::OnCreated() {
  DataUpdateModel::OnCreated();
  root = {MakeCounted<std::vector<DebugMenuNodeData>>(), "Root", "Root", DebugMenuNodeType::Menu};
  debugMenuPageLookup.emplace(root.Id, root);
  commands = Open(root.Children, "Commands", "Commands", DebugMenuNodeType::Menu);
  links = Open(root.Children, "Data", "Data", DebugMenuNodeType::Menu);
  Open(root.Children, "Log", "Session Log", DebugMenuNodeType::Menu);
}

std::string DebugInfoModel::ClientBuild() const { return AppSettings::ClientBuildNumber(); }
std::string DebugInfoModel::ClientVersion() const { return AppSettings::ClientBuildVersion(); }
std::string DebugInfoModel::Environment() const { return AppSettings::Environment(); }
std::string DebugInfoModel::ServerVersion() const { return ICasinoModel::Instance()->ServerVersion(); }

std::int64_t DebugInfoModel::CalculateAllocatedMemory() { return Platform::Device::MemoryOfApp().reserved / megabyte; }
std::int64_t DebugInfoModel::CalculateTotalUsedMemory() { return Platform::Device::MemoryOfApp().used / megabyte; }

DebugMenuNodeType DebugInfoModel::ConvertDebugMenuStringToDebugMenuNodeType(std::string_view text) {
  if (text == "Command") return DebugMenuNodeType::Command;
  return text == "Data" ? DebugMenuNodeType::Data : DebugMenuNodeType::Menu;
}

// The menu

void DebugInfoModel::UpdateData(const INetworkData& message) {
  const INetworkData data = message["data"];
  const std::string command = TextOf(message["command"]);
  if (command == ServerCommands::DebugMenuUpdate) return UpdateMenu(data);
  if (const INetworkData link = data["debugId"]) AddLink(command, TextOf(link));
}

void DebugInfoModel::UpdateMenu(const INetworkData& data) {
  TakeValue(data["assetResolution"], assetResolution);
  if (data["commands"]) {
    // Emptied and not replaced, since the node under the root shares this list. The subpages leave
    // the lookup because Open does not overwrite an entry, and a click would still show their old
    // lists.
    commands->clear();
    for (const std::string& page : std::exchange(commandPages, {})) debugMenuPageLookup.erase(page);
    for (const INetworkData& each : ChildrenOf(data["commands"])) {
      AddCommand(TextOf(each["label"]), TextOf(each["command"]));
    }
    // The clearing has taken these away as well, so they go in again behind those of the server.
    for (const auto& [label, command] : ownCommands) AddCommand(label, command);
  }
  DispatchDataUpdateEvent();
}

void DebugInfoModel::AddOwnCommand(const std::string& label, const std::string& command) {
  ownCommands.emplace_back(label, command);
  AddCommand(label, command);
}

// "Coins.1000 more" stands on the page "Coins".
void DebugInfoModel::AddCommand(const std::string& label, const std::string& command) {
  Page page = commands;
  std::string path;
  std::vector<std::string> names = NamesIn(label);
  const std::string name = names.back();
  names.pop_back();
  for (const std::string& menu : names) {
    // The whole path is the id, because two menus may have pages of the same name. "Coins.Big.1000
    // more" opens "Coins", then "Coins.Big", and puts "1000 more" there.
    path += path.empty() ? menu : "." + menu;
    if (!debugMenuPageLookup.contains(path)) commandPages.push_back(path);
    page = Open(page, path, menu, DebugMenuNodeType::Menu);
  }
  Open(page, command, name, DebugMenuNodeType::Command);
}

// The first few of each command stay.
void DebugInfoModel::AddLink(const std::string& command, const std::string& link) {
  const Page page = Open(links, command, command, DebugMenuNodeType::Menu);
  if (page->size() < MaxIdCount) page->push_back({{}, link, link, DebugMenuNodeType::Data});
  DispatchDataUpdateEvent();
}

DebugInfoModel::Page DebugInfoModel::Open(const Page& page, const std::string& id, const std::string& label,
                                          DebugMenuNodeType type) {
  // An id is looked for on this page alone, and the first entry wins: a second label with the same
  // command is not added.
  const auto known = std::ranges::find(*page, id, &DebugMenuNodeData::Id);
  if (known != page->end()) return known->Children;
  const DebugMenuNodeData& added =
      page->emplace_back(DebugMenuNodeData{MakeCounted<std::vector<DebugMenuNodeData>>(), id, label, type});
  if (type == DebugMenuNodeType::Menu) debugMenuPageLookup.emplace(id, added);
  return added.Children;
}

// The frame rate

void DebugInfoModel::Update() { frameTime += Clock::RealFrameTime(); }

int DebugInfoModel::FrameRate() {
  // Takes the time since the last call and counts it as 30 frames, so the rate holds when that
  // many lie between two calls: 0.8 seconds give 1 / (0.8 / 30) = 37.5, cut to 37. A second call
  // before the next Update finds 0 and returns the former rate, which also keeps a division by
  // zero away.
  const float passed = std::exchange(frameTime, 0.0f);
  if (passed > 0 && passed != std::exchange(lastFrameTime, passed)) {
    frameRate = static_cast<int>(1 / (passed / TargetFrameRate));
  }
  return frameRate;
}

}  // namespace Vorq::Casino::Debug
