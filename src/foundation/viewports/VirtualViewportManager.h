#pragma once

#include "IVirtualRenderer.h"

namespace Foundation {

class VirtualViewport;

// Brings viewports and those who follow their numbers together, across all scenes. Where several viewports have one
// number, the first that was ready leads until it leaves.
class VirtualViewportManager {
 public:
  static void AddRenderer(const Ref<IVirtualRenderer>& renderer);
  static void RemoveRenderer(const Ref<IVirtualRenderer>& renderer);
  // The viewport has come or gone, or covers another area.
  static void UpdateRenderers(VirtualViewport& viewport);

 private:
  struct Link {
    std::vector<Ref<VirtualViewport>> viewports;
    std::vector<Ref<IVirtualRenderer>> renderers;
  };
  static void Update(const VirtualViewport& viewport, IVirtualRenderer& renderer);

  static inline std::map<int, Link> links;  // by viewport number
};

}  // namespace Foundation
