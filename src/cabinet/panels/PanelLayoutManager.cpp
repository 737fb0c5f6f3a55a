#include "PanelLayoutManager.h"

namespace Vorq::Cabinet {

void PanelLayoutManager::Init() {
  if (cabinetRoot) return;
  cabinetRoot = &Scenes::Instance().Create("CabinetScene").AddChild("Cabinet");
  outOfSight = &Scenes::Instance().Create("CabinetCacheScene").AddChild("CachedPanels", false);
}

void PanelLayoutManager::SwitchPanelLayouts(const SceneObject& layoutTemplate) {
  SceneObject& newLayout = layoutTemplate.Copy(*cabinetRoot);
  const auto oldPanels = std::exchange(panels, {});
  for (NamedCabinetPanel* panel : newLayout.AllBelow<NamedCabinetPanel>(true)) panels[panel->panelName] = panel;
  for (const auto& [name, old] : oldPanels) {
    const auto successor = panels.find(name);
    if (old && successor != panels.end()) old->MoveClientsTo(*successor->second);
  }
  if (panelLayout) panelLayout->Destroy();
  panelLayout = &newLayout;
}

PanelRemote& PanelLayoutManager::NewRemote() {
  std::erase_if(remotes, [](const auto& remote) { return !remote->IsValid(); });
  return *remotes.emplace_back(Make<PanelRemote>(*outOfSight));
}

Ref<IBoundPanelRemote> PanelLayoutManager::RequestControl(const std::string& panelIdentifier,
                                                          Ref<IPanelRemote> existingPanelRemote) {
  const auto panel = panels.find(panelIdentifier);
  if (panel == panels.end() || !panel->second) return nullRemote;
  const auto existing = existingPanelRemote.As<PanelRemote>();
  PanelRemote& remote = existing && existing->IsValid() ? *existing : NewRemote();
  remote.Bind(*panel->second);
  return &remote;
}

Ref<IUnboundPanelRemote> PanelLayoutManager::RequestUnboundControl() {
  if (!outOfSight) return nullRemote;
  return &NewRemote();
}

// What lies out of sight without a remote belongs to nobody any more.
void PanelLayoutManager::ClearLostContentCache() {
  for (const auto& child : outOfSight->Children()) {
    if (!child->name.starts_with("CachePanel(")) child->Destroy();
  }
}

void PanelLayoutManager::ForceClearLayout() {
  for (size_t i = 0; i < remotes.size(); ++i) {
    if (!remotes[i]->IsPoweredOn()) remotes[i]->InvalidateRemote(false);
  }
}

}  // namespace Vorq::Cabinet
