#pragma once

#include "CarouselItem.h"

namespace Vorq::Casino {

// Makes the tile for a record. While its pictures are still on their way, one that says so takes its place; the suffix
// names the size of that. Empty when the content has no such tile.
Ref<CarouselItem> CreateCarouselItem(const Counted<CarouselItemData>& data, SceneObject& below,
                                     const std::string& placeholderSuffix);

// Puts the real tile in the place of one that waited for this bundle. Empty when it did not.
Ref<CarouselItem> ReplaceLoadingItem(const CarouselItemLoading& loading, const std::string& bundleId);

}  // namespace Vorq::Casino
