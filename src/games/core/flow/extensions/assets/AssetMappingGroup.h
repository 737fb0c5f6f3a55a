#pragma once

#include "AssetMappings.h"

namespace Games::Shared {

// All mappings of a game for an extension, or those of the extension.
class AssetMappingGroup : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(assetMaps)); }

  int Count() const { return static_cast<int>(assetMaps.size()); }
  // Empty for an index that there isn't.
  Ref<IAssetMapping> operator[](int index) const;

  void CopyTo(AssetMappingGroup& destinationGroup) const;
  void RemoveAllAssets();
  void RemoveAllComponents();

  std::vector<Ref<IAssetMapping>> assetMaps;
};

}  // namespace Games::Shared
