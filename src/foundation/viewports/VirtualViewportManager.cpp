/*
 * Keeps, for each viewport number, the ready viewports in order of arrival and the renderers that
 * follow them. Whichever side arrives or changes, the leading viewport's area is worked out with
 * the renderer's own overscan and ratio and handed to that renderer.
 */
#include "VirtualViewportManager.h"

#include "VirtualViewport.h"

namespace Foundation {

void VirtualViewportManager::AddRenderer(const Ref<IVirtualRenderer>& renderer) {
  for (const int number : renderer->HandledViewports()) {
    Link& link = links[number];
    // Erasing first keeps a renderer that is added twice from being listed twice.
    std::erase(link.renderers, renderer);
    link.renderers.push_back(renderer);
    // Without a viewport the renderer waits until UpdateRenderers is called for one.
    if (!link.viewports.empty()) Update(*link.viewports.front(), *renderer);
  }
}

void VirtualViewportManager::RemoveRenderer(const Ref<IVirtualRenderer>& renderer) {
  for (const int number : renderer->HandledViewports()) std::erase(links[number].renderers, renderer);
}

void VirtualViewportManager::UpdateRenderers(VirtualViewport& viewport) {
  Link& link = links[viewport.ViewportNumber()];
  const Ref<VirtualViewport> changed = &viewport;
  const bool isListed = std::find(link.viewports.begin(), link.viewports.end(), changed) != link.viewports.end();
  if (!viewport.IsReady()) {
    std::erase(link.viewports, changed);
  } else if (!isListed) {
    link.viewports.push_back(changed);
  }
  // When the last viewport has left, the renderers keep the area they had.
  if (link.viewports.empty()) return;
  const Ref<VirtualViewport> leading = link.viewports.front();
  // Goes through a copy, since a renderer may add or remove renderers while it takes its area.
  for (const auto& renderer : std::vector(link.renderers)) {
    if (renderer && leading) Update(*leading, *renderer);
  }
}

void VirtualViewportManager::Update(const VirtualViewport& viewport, IVirtualRenderer& renderer) {
  const ViewportSetup setup = viewport.DisplayingViewportSetup();
  const glm::vec3 overscan = renderer.GetOverscan(setup);
  const float ratio = renderer.GetFixedCameraAspectRatio(setup);
  renderer.UpdateRenderArea(viewport.CalculateRenderRectangle(overscan, ratio), setup);
}

}  // namespace Foundation
