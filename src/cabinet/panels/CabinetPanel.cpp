#include "CabinetPanel.h"

#include "PanelRemote.h"

namespace Vorq::Cabinet {

static const Registered<NamedCabinetPanel> registeredNamedCabinetPanel;

void NamedCabinetPanel::Describe(Fields& fields) { fields(NAMED(panelName)); }

void NamedCabinetPanel::OnCreated() {
  Component::OnCreated();
  initialSizes = CurrentSizes();
}

LayoutElement& NamedCabinetPanel::Layout() { return Owner().Ensure<LayoutElement>(); }

NamedCabinetPanel::Sizes NamedCabinetPanel::CurrentSizes() {
  const LayoutElement& layout = Layout();
  return {layout.MinWidth(),      layout.MinHeight(),      layout.PreferredWidth(), layout.PreferredHeight(),
          layout.FlexibleWidth(), layout.FlexibleHeight(), layout.layoutPriority};
}

void NamedCabinetPanel::SetSizes(const Sizes& sizes) {
  LayoutElement& layout = Layout();
  layout.SetMinWidth(sizes.minWidth);
  layout.SetMinHeight(sizes.minHeight);
  layout.SetPreferredWidth(sizes.preferredWidth);
  layout.SetPreferredHeight(sizes.preferredHeight);
  layout.SetFlexibleWidth(sizes.flexibleWidth);
  layout.SetFlexibleHeight(sizes.flexibleHeight);
  layout.layoutPriority = sizes.priority;
}

void NamedCabinetPanel::Admit(PanelRemote& remote) {
  if (client && client.Get() != &remote) {
    waiting.push_back(&remote);
    return;
  }
  client = &remote;
  remote.PowerOnIn(Owner());
}

void NamedCabinetPanel::Leave(PanelRemote& remote) {
  std::erase(waiting, Ref<PanelRemote>(&remote));
  if (client.Get() != &remote) return;
  client = nullptr;
  HideLayout(false);
  if (initialSizes) SetSizes(*initialSizes);  // none where the layout has switched it off
  ServeNext();
}

void NamedCabinetPanel::ServeNext() {
  while (!client && !waiting.empty()) {
    const Ref<PanelRemote> next = waiting.front();
    waiting.erase(waiting.begin());
    if (next) Admit(*next);
  }
}

void NamedCabinetPanel::MoveClientsTo(NamedCabinetPanel& other) {
  std::vector<Ref<PanelRemote>> all = std::exchange(waiting, {});
  if (client) all.insert(all.begin(), std::exchange(client, nullptr));
  for (const Ref<PanelRemote>& remote : all) {
    if (remote) remote->MoveTo(other);
  }
}

// A hidden panel has the sizes when it is restored.
void NamedCabinetPanel::Adjust(const Integration::CabinetInterface::LayoutAdjustment& adjustment) {
  Sizes sizes = sizesWhileHidden ? *sizesWhileHidden : CurrentSizes();
  const auto adjust = [&](float& size, const std::optional<float>& wanted) {
    if (wanted || adjustment.unsetMissingSizes) size = wanted.value_or(-1.0f);
  };
  adjust(sizes.minHeight, adjustment.minimumHeight);
  adjust(sizes.minWidth, adjustment.minimumWidth);
  adjust(sizes.preferredHeight, adjustment.preferredHeight);
  adjust(sizes.preferredWidth, adjustment.preferredWidth);
  if (adjustment.priority) sizes.priority = *adjustment.priority;
  if (sizesWhileHidden) {
    sizesWhileHidden = sizes;
  } else {
    SetSizes(sizes);
  }
}

void NamedCabinetPanel::HideLayout(bool hide) {
  if (hide && !sizesWhileHidden) {
    sizesWhileHidden = CurrentSizes();
    SetSizes({0, 0, 0, 0, 0, 0, sizesWhileHidden->priority});
  } else if (!hide && sizesWhileHidden) {
    SetSizes(*std::exchange(sizesWhileHidden, std::nullopt));
  }
}

}  // namespace Vorq::Cabinet
