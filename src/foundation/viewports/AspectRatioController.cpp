/*
 * Chooses one framing to render for each viewport and keeps the others off. OnCreated sorts the
 * framings into groups by viewport, with the ratios that the subclass supplies, and the controller
 * is registered with the VirtualViewportManager while it is enabled. UpdateRenderArea runs Choose,
 * which may ask for the top panel, and Select, which switches the rendering, before the chosen
 * framing gets the area. The two subclasses differ in where the ratios come from and what they are
 * compared with.
 */
#include "AspectRatioController.h"

#include "VirtualViewportManager.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Foundation {

static const Registered<ScreenAspectRatioController> registeredScreenAspectRatioController;
static const Registered<ViewportAspectRatioController> registeredViewportAspectRatioController;

// Width to height, up to which the top of the screen needs padding, and how much of the height that is.
static constexpr float topPaddingAspectRatio = 1.48f;
static constexpr float topPaddingShare = 0.23f;

void AspectRatioController::Describe(Fields& fields) { fields(NAMED(paddingAdjustedVirtualObject)); }

void AspectRatioController::OnCreated() {
  InitVirtualRendererLookup();
  if (VirtualRenderGroup* group = Take(paddingAdjustedVirtualObject)) {
    group->paddingAdjusted = paddingAdjustedVirtualObject;
  }
}

AspectRatioController::VirtualRenderGroup* AspectRatioController::Take(const Ref<VirtualObject>& framing) {
  if (!framing || !framing->IsValid()) return nullptr;
  // The framing is to follow this controller alone, and stays off until Select picks it.
  framing->DisableVirtualViewportManagerRegistration();
  framing->SetRendering(false);
  return &groups[framing->Viewport()];
}

void AspectRatioController::AddRenderer(float aspectRatio, const Ref<VirtualObject>& framing) {
  if (VirtualRenderGroup* group = Take(framing)) group->framings.push_back({aspectRatio, framing});
}

void AspectRatioController::OnEnabled() { VirtualViewportManager::AddRenderer(this); }

void AspectRatioController::OnDisabled() {
  VirtualViewportManager::RemoveRenderer(this);
  for (auto& [viewport, group] : groups) {
    // Clears the selection as well: if it stayed, Select would return early after the next
    // enabling and the framing would remain off.
    Select(group, nullptr);
    ReleasePadding(group);
  }
}

std::vector<int> AspectRatioController::HandledViewports() const {
  std::vector<int> viewports;
  for (const auto& [viewport, group] : groups) viewports.push_back(viewport);
  return viewports;
}

const AspectRatioController::VirtualRenderGroup* AspectRatioController::Find(const ViewportSetup& setup) const {
  const auto found = groups.find(setup.index);
  return found == groups.end() ? nullptr : &found->second;
}

float AspectRatioController::GetFixedCameraAspectRatio(const ViewportSetup& setup) const {
  const VirtualRenderGroup* group = Find(setup);
  // Asks GetClosest and not Choose, because a query must not request or release the panel. The
  // padded framing is thus not considered while the group has others.
  const Ref<VirtualObject> framing = group ? GetClosest(*group, setup) : nullptr;
  return framing ? framing->GetFixedCameraAspectRatio(setup) : 0;
}

glm::vec3 AspectRatioController::GetOverscan(const ViewportSetup& setup) const {
  const VirtualRenderGroup* group = Find(setup);
  const Ref<VirtualObject> framing = group ? GetClosest(*group, setup) : nullptr;
  return framing ? framing->Overscan() : glm::vec3(0);
}

void AspectRatioController::UpdateRenderArea(const Rect& renderRect, const ViewportSetup& setup) {
  const auto group = groups.find(setup.index);
  if (group == groups.end()) return;
  Select(group->second, Choose(group->second, setup));
  if (group->second.selected) group->second.selected->UpdateRenderArea(renderRect, setup);
}

// Of two that are as close, the wider one.
Ref<VirtualObject> AspectRatioController::GetClosest(const VirtualRenderGroup& group,
                                                     const ViewportSetup& setup) const {
  const float ratio = AspectRatio(setup);
  const Framing* closest = nullptr;
  for (const Framing& each : group.framings) {
    const float difference = std::abs(each.aspectRatio - ratio);
    const float least = closest ? std::abs(closest->aspectRatio - ratio) : difference;
    // At a ratio of 1.5, framings of 1.25 and 1.75 are equally close and 1.75 is taken, while 1.3
    // would win against 1.8.
    if (!closest || difference < least || (difference == least && each.aspectRatio > closest->aspectRatio)) {
      closest = &each;
    }
  }
  // With no framings in its list the group falls back on the padded one, which may be null.
  return closest ? closest->object : group.paddingAdjusted;
}

// The framing that goes with the padding comes once the panel is there; until then the present one stays.
Ref<VirtualObject> AspectRatioController::Choose(VirtualRenderGroup& group, const ViewportSetup& setup) {
  // Goes by the screen in both subclasses. A 4:3 screen, about 1.33, gets the padding; a 16:9 one,
  // about 1.78, gives up the panel it may have had.
  if (!group.paddingAdjusted || setup.screenSize.x / setup.screenSize.y > topPaddingAspectRatio) {
    ReleasePadding(group);
    return GetClosest(group, setup);
  }
  if (group.topPadding && group.topPadding->IsValid()) return group.paddingAdjusted;
  ObtainPadding(group, setup.screenSize.y);
  // On the first call nothing is selected, so the padded framing is shown without waiting.
  return group.selected ? group.selected : group.paddingAdjusted;
}

void AspectRatioController::Select(VirtualRenderGroup& group, const Ref<VirtualObject>& framing) {
  if (group.selected == framing) return;
  if (group.selected) group.selected->SetRendering(false);
  group.selected = framing;
  if (framing) framing->SetRendering(true);
}

void AspectRatioController::ObtainPadding(VirtualRenderGroup& group, float screenHeight) {
  const auto cabinet = Integration::CabinetInterface::ICabinetManager::Instance();
  const auto panels = cabinet ? cabinet->PanelLayoutManager() : nullptr;
  // The group then has no panel, and Choose asks again at the next update.
  if (!panels) return;
  const Ref<Integration::CabinetInterface::IPanelRemote> remote = panels->RequestControl("UI_TopPadding", {});
  group.topPadding = remote;
  // A screen height of 768 gives 176.64, rounded to 177. The value is fixed now and applied when
  // the panel powers on.
  const float height = std::nearbyint(screenHeight * topPaddingShare);
  remote->AddPoweredOnHandler({this, [remote, height] { remote->AdjustLayout({.preferredHeight = height}); }});
}

void AspectRatioController::ReleasePadding(VirtualRenderGroup& group) {
  // The member is emptied first, so that repeated calls, one for each update on a wide screen, do
  // nothing more.
  if (const auto remote = std::exchange(group.topPadding, {})) remote->InvalidateRemote(true);
}

void ScreenAspectRatioController::Describe(Fields& fields) {
  AspectRatioController::Describe(fields);
  fields(NAMED(screenRatios));
}

void ScreenAspectRatioController::InitVirtualRendererLookup() {
  for (const ScreenRatio& each : screenRatios) AddRenderer(each.screenAspectRatio, each.virtualObject);
}

void ViewportAspectRatioController::Describe(Fields& fields) {
  AspectRatioController::Describe(fields);
  fields(NAMED(virtualObjects));
}

void ViewportAspectRatioController::InitVirtualRendererLookup() {
  for (const auto& each : virtualObjects) {
    // Checked here although Take checks too, since AspectRatio is asked before that.
    if (each && each->IsValid()) AddRenderer(each->AspectRatio(), each);
  }
}

}  // namespace Foundation
