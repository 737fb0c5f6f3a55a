#pragma once

#include "CarouselItem.h"

namespace Vorq::Casino {

// Makes the tile for a record. While its pictures are still on their way, a placeholder takes its place: one of the
// lobby, with the suffix for its size. Empty when the content has no such tile.
Ref<CarouselItem> CreateCarouselItem(const Counted<CarouselItemData>& data, SceneObject& below,
                                     const std::string& placeholderSuffix,
                                     const std::string& placeholder = "casino_carousel/Carousel_Placeholder");

// Puts the real tile in the place of one that waited for this bundle. Empty when it did not.
Ref<CarouselItem> ReplaceLoadingItem(const CarouselItem& loading, const std::string& bundleId);

}  // namespace Vorq::Casino
