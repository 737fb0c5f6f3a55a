#pragma once

#include <typeindex>

namespace Integration {

// Who acts on a dash button: the cabinet, which owns them all, or the loaded game, which may claim single ones.
struct CabinetLayerCategory {};
struct GameLayerCategory {};

using ControlCategory = std::type_index;  // of one of these

}  // namespace Integration
