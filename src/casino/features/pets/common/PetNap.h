#pragma once

#include "casino/model/features/IPetModel.h"

namespace Vorq::Casino {

// When a pet that takes a nap has nothing left of its food and love.
inline constexpr std::int64_t neverNeeded = 9'000'000'000'000'000'000;

inline bool IsNapping(const PetResourceData& resource) { return resource.ExpirationTime >= neverNeeded; }

}  // namespace Vorq::Casino
