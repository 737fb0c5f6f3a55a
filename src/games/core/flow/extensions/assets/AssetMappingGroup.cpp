/*
 * Passes copying and removal on to a list of mappings, so that a whole set can be handled with one
 * call.
 */
#include "AssetMappingGroup.h"

#include "games/core/TellEach.h"

namespace Games::Shared {

static const Registered<AssetMappingGroup> registeredAssetMappingGroup;

Ref<IAssetMapping> AssetMappingGroup::operator[](int index) const {
  // The test for a negative index must come before the cast, which would turn -1 into a huge
  // size_t.
  return index < 0 || index >= Count() ? Ref<IAssetMapping>() : assetMaps[static_cast<size_t>(index)];
}

void AssetMappingGroup::CopyTo(AssetMappingGroup& destinationGroup) const {
  // There is no pairing here: each own mapping is offered to each one of the destination, and its
  // CopyTo turns down those that don't match.
  TellEach(assetMaps, "CopyTo", [&](IAssetMapping& own) {
    for (const auto& its : destinationGroup.assetMaps) {
      if (its) own.CopyTo(*its);
    }
  });
}

void AssetMappingGroup::RemoveAllAssets() {
  TellEach(assetMaps, "RemoveAssets", [](IAssetMapping& each) { each.RemoveAssets(); });
}

void AssetMappingGroup::RemoveAllComponents() {
  TellEach(assetMaps, "RemoveComponents", [](IAssetMapping& each) { each.RemoveComponents(); });
}

}  // namespace Games::Shared
