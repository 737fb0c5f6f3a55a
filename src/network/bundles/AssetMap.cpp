#include "AssetMap.h"

namespace Vorq::Network {

using Integration::DataType;

static bool Is(const INetworkData& value, DataType type) { return value && value.DataType() == type; }

static std::optional<int> Number(const INetworkData& value) {
  if (!Is(value, DataType::Int)) return {};
  const std::int64_t number = value.GetLongData();
  return number == static_cast<int>(number) ? std::optional(static_cast<int>(number)) : std::nullopt;
}

AssetMap AssetMap::Parse(const INetworkData& assetMapContent) {
  AssetMap map;
  if (!Is(assetMapContent, DataType::Object)) return map;
  const INetworkData timestamp = assetMapContent["assetMapTimestamp"];
  if (Is(timestamp, DataType::String)) map.assetMapTimestamp = timestamp.GetStringData();
  const INetworkData clear = assetMapContent["clearBundles"];
  for (const INetworkData& name : Is(clear, DataType::StringArray) ? clear.ChildData() : std::vector<INetworkData>()) {
    if (Is(name, DataType::String)) map.clearBundles.push_back(name.GetStringData());
  }
  map.stallErrorLimit = Number(assetMapContent["stallErrorLimit"]);
  map.maxSimultaneousDownloads = Number(assetMapContent["maxSimultaneousDownloads"]);

  const INetworkData mappings = assetMapContent["map"];
  if (!Is(mappings, DataType::ObjectArray)) return map;
  for (const INetworkData& mapping : mappings.ChildData()) {
    const INetworkData entry = Is(mapping, DataType::Object) ? mapping : INetworkData();
    const INetworkData location = entry["location"], fileName = entry["fileName"], hash = entry["hash"];
    if (!Is(location, DataType::String) || !Is(fileName, DataType::String)) {
      map.assetMappings.clear();
      return map;
    }
    auto version = Is(hash, DataType::String) ? Platform::Hash128::Parse(hash.GetStringData()) : std::nullopt;
    if (version && version->IsZero()) version.reset();
    AssetMapping list{location.GetStringData(), fileName.GetStringData(), version};
    std::erase_if(map.assetMappings, [&](const AssetMapping& earlier) { return earlier.Url() == list.Url(); });
    map.assetMappings.push_back(std::move(list));
  }
  return map;
}

}  // namespace Vorq::Network
