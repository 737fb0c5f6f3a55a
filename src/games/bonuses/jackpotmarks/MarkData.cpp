/*
 * Turns the server's replies into placements by reel, a level and whether the jackpot is won. Both
 * readers look into the GMJ module, store through JackpotMarkData and raise
 * GrommundDataReceivedEvent after storing, so that listeners can read the new state at once. They
 * differ in what a missing part means and in where Win comes from.
 */
#include "MarkData.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<GrommundDataForwarder> registeredGrommundDataForwarder;
static const Registered<LegacyGrommundJackpotDataForwarder> registeredLegacyGrommundJackpotDataForwarder;

// A reel out of range counts as one without a mark, so -1 may be asked for.
OverlayPlacement JackpotMarkData::PlacementOn(int reel) const {
  const bool isKnown = reelPositionInfo && reel >= 0 && reel < static_cast<int>(reelPositionInfo->size());
  return isKnown ? static_cast<OverlayPlacement>((*reelPositionInfo)[reel]) : OverlayPlacement::NoOverlay;
}

bool JackpotMarkData::ClearProgressiveData() {
  SetReelPositionInfo({});
  SetLevel({});
  return false;
}

static std::string LastCharacter(const std::string& text) { return text.empty() ? "" : text.substr(text.size() - 1); }

std::optional<std::string> JackpotMarkData::ReadLevel(const INetworkData& module) {
  const std::string name = LastCharacter(TextAt(module, "Level"));
  return name.empty() ? std::nullopt : std::optional(name);
}

// For the extension

void GrommundDataForwarder::ForwardData(const INetworkData& data) {
  if (!data) return;
  ReadModule(data);
  const INetworkData jackpots = data["casinoModuleMachineInfo"]["Levels"];
  if (data.Name() != "data" || !jackpots) return;
  levels.clear();
  int place = 0;
  for (const INetworkData& each : jackpots.ChildData()) {
    ++place;
    const std::string name = TextAt(each, "");
    // A mere list has them in their order.
    const bool isNamed = jackpots.DataType() == DataType::Object;
    // In an object the key Level3 gives 3; in a list the third entry gives 3, even if one before
    // it had no name.
    if (!name.empty()) levels[name] = isNamed ? LastCharacter(each.Name()) : std::to_string(place);
  }
  // With a last spin the count stays as ReadModule left it and no event follows from here.
  if (data["lastSpin"]) return;
  numActiveLevels = jackpots.ChildCount();
  GrommundDataReceivedEvent();
}

std::string GrommundDataForwarder::LevelCalled(const std::string& name) const {
  const auto found = levels.find(name);
  return found == levels.end() ? "" : found->second;
}

void GrommundDataForwarder::ReadModule(const INetworkData& spin) {
  if (!spin["Modules"]) {
    ClearProgressiveData();
    return;
  }
  const INetworkData module = spin["Modules"]["GMJ"];
  // Modules without GMJ leave all as it was, whereas a reply without Modules forgets the marks.
  if (!module) return;
  if (const INetworkData jackpots = module["Progressives"]) {
    const std::vector<INetworkData> all = jackpots.ChildData();
    numActiveLevels = static_cast<int>(all.size());
    // One jackpot triggered is enough. Without Progressives win keeps its value.
    win = std::ranges::any_of(all, [](const INetworkData& each) {
      return Is(each["Triggered"], DataType::Bool) && each["Triggered"].GetBoolData();
    });
  }
  if (!module["Presence"]) {
    ClearProgressiveData();
    return;
  }
  SetLevel(ReadLevel(module));
  SetReelPositionInfo(module["Presence"].GetIntArrayData());
  GrommundDataReceivedEvent();
}

// For games that have them in their own scene

void LegacyGrommundJackpotDataForwarder::UpdateData(const INetworkData& spin) {
  if (!spin) return;
  const INetworkData module = spin["Modules"]["GMJ"];
  if (!IsValidJackpotData(module)) return;
  // Missing marks leave the former ones in place, while the level is replaced in any case.
  if (const INetworkData marks = module["Presence"]) SetReelPositionInfo(marks.GetIntArrayData());
  SetLevel(ReadLevel(module));
  if (Level() && ReelPositionInfo()) GrommundDataReceivedEvent();
}

void LegacyGrommundJackpotDataForwarder::SetReelPositionInfo(std::optional<Marks> marks) {
  if (marks && std::ranges::any_of(*marks, [](int mark) { return mark > 0; })) SpinResultHasOverlayEvent();
  JackpotMarkData::SetReelPositionInfo(std::move(marks));
}

bool LegacyGrommundJackpotDataForwarder::Win() const {
  // 1, 1, 0 wins; 1, 0, 1 does not, nor does 1, 2, as a half stop does not count.
  static constexpr auto both = [](int mark, int next) { return mark == 1 && next == 1; };
  return ReelPositionInfo() && std::ranges::adjacent_find(*ReelPositionInfo(), both) != ReelPositionInfo()->end();
}

}  // namespace Games::Shared
