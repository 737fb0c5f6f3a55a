#include "PanelRemote.h"

namespace Vorq::Cabinet {

PanelRemote::PanelRemote(SceneObject& outOfSight) : outOfSight(&outOfSight) {
  static int count = 0;
  holder = &outOfSight.AddChild("CachePanel(" + std::to_string(++count) + ")");
  holder->EnsureRect().StretchToParent();
}

void PanelRemote::Bind(NamedCabinetPanel& newPanel) {
  if (panel.Get() == &newPanel) return;
  LeavePanel();
  panel = &newPanel;
  newPanel.Admit(*this);
}

void PanelRemote::MoveTo(NamedCabinetPanel& otherPanel) {
  isPoweredOn = false;
  panel = &otherPanel;
  otherPanel.Admit(*this);
}

void PanelRemote::PowerOnIn(SceneObject& panelObject) {
  holder->SetParent(panelObject);
  holder->EnsureRect().StretchToParent();
  isPoweredOn = true;
  panel->Adjust(wishes);
  poweredOn.Take()();
}

void PanelRemote::LeavePanel() {
  isPoweredOn = false;
  holder->SetParent(*outOfSight);
  if (const auto left = std::exchange(panel, nullptr)) left->Leave(*this);
}

void PanelRemote::AddPoweredOnHandler(const PoweredOn& handler) {
  if (isPoweredOn) {
    handler();
  } else if (IsValid()) {
    poweredOn.Add(handler);
  }
}

void PanelRemote::AddInvalidatedHandler(const Invalidated& handler) {
  if (IsValid()) {
    invalidated.Add(handler);
  } else {
    handler({});
  }
}

PanelContents PanelRemote::InvalidateRemote(bool destroyContent) {
  if (!IsValid()) return {};
  const PanelContents contents = GetContents();
  LeavePanel();
  for (const Ref<SceneObject>& content : contents) {
    if (!destroyContent) content->SetParent(*outOfSight);
  }
  holder->Destroy();
  holder = nullptr;
  invalidated.Take()(destroyContent ? PanelContents() : contents);
  return contents;
}

bool PanelRemote::AddContent(SceneObject& content) {
  if (IsValid()) content.SetParent(*holder);
  return IsValid();
}

bool PanelRemote::RemoveContent(SceneObject& content) {
  if (!IsValid() || content.Parent() != holder.Get()) return false;
  content.SetParent(*outOfSight);
  return true;
}

PanelContents PanelRemote::GetContents() const {
  PanelContents contents;
  for (const auto& child : holder->Children()) contents.emplace_back(child.get());
  return contents;
}

bool PanelRemote::AddContentAndAdjustSize(SceneObject& content) {
  if (!AddContent(content)) return false;
  const glm::vec2 size = content.EnsureRect().Size() * glm::vec2(content.localScale);
  LayoutAdjustment adjustment;
  if (!HasFlexibleHeight()) adjustment.preferredHeight = size.y;
  if (!HasFlexibleWidth()) adjustment.preferredWidth = size.x;
  AdjustLayout(adjustment);
  return true;
}

Rect PanelRemote::CurrentRect() const { return IsValid() ? holder->Rect()->LocalRect() : Rect(); }

bool PanelRemote::HasFlexibleHeight() const { return panel && panel->Layout().FlexibleHeight() > 0; }

bool PanelRemote::HasFlexibleWidth() const { return panel && panel->Layout().FlexibleWidth() > 0; }

bool PanelRemote::AdjustLayout(const LayoutAdjustment& adjustment) {
  if (!IsValid()) return false;
  Wish(adjustment);
  if (IsInPanel()) panel->Adjust(adjustment);
  return true;
}

void PanelRemote::Wish(const LayoutAdjustment& adjustment) {
  wishes.unsetMissingSizes |= adjustment.unsetMissingSizes;
  for (const auto size : {&LayoutAdjustment::preferredHeight, &LayoutAdjustment::preferredWidth,
                          &LayoutAdjustment::minimumHeight, &LayoutAdjustment::minimumWidth}) {
    if (adjustment.*size || adjustment.unsetMissingSizes) wishes.*size = adjustment.*size;
  }
  if (adjustment.priority) wishes.priority = adjustment.priority;
}

bool PanelRemote::HideLayout() {
  if (IsInPanel()) panel->HideLayout(true);
  return IsInPanel();
}

bool PanelRemote::RestoreLayout() {
  if (IsInPanel()) panel->HideLayout(false);
  return IsInPanel();
}

Ref<IUnboundPanelRemote> PanelRemote::UnBind(UnbindBehavior behavior) {
  if (!IsValid() || (IsFloating() && behavior != UnbindBehavior::PowerOff)) return this;
  const bool floats = behavior == UnbindBehavior::FloatBehind || behavior == UnbindBehavior::FloatInFront;
  if (!floats || !IsInPanel()) {
    LeavePanel();
    return this;
  }
  // It never leaves the screen, so that its animations go on.
  const auto left = std::exchange(panel, nullptr);
  const RectTransform& beside = *left->Owner().Rect();
  Float(beside, left->Owner().SiblingIndex() + (behavior == UnbindBehavior::FloatInFront ? 1 : 0));
  left->Leave(*this);
  return this;
}

// Stays where the panel is, however the layout changes that now.
void PanelRemote::Float(const RectTransform& beside, int siblingIndex) {
  const SceneObject& panelObject = beside.Owner();
  holder->SetParent(*panelObject.Parent());
  holder->SetSiblingIndex(siblingIndex);
  holder->Ensure<LayoutElement>().ignoreLayout = true;
  RectTransform& rect = *holder->Rect();
  rect.SetAnchors(beside.Pivot(), beside.Pivot());
  rect.SetPivot(beside.Pivot());
  rect.SetSize(beside.Size());
  holder->localPosition = panelObject.localPosition;
  holder->localScale = panelObject.localScale;
  isPoweredOn = true;
}

void PanelRemote::AdjustFloatingAnchor(bool anchorToParentWidth, bool anchorToParentHeight) {
  if (!IsFloating()) return;
  RectTransform& rect = *holder->Rect();
  const RectTransform* parent = holder->Parent()->Rect();
  glm::vec2 min = rect.Pivot(), max = rect.Pivot(), sizeDelta = rect.Size();
  const bool follows[] = {anchorToParentWidth, anchorToParentHeight};
  for (int axis = 0; axis < 2; ++axis) {
    if (!follows[axis]) continue;
    const float room = parent ? parent->Size()[axis] : 0;
    const float ratio = room > 0 ? rect.Size()[axis] / room : 1;
    min[axis] = rect.Pivot()[axis] * (1 - ratio);
    max[axis] = min[axis] + ratio;
    sizeDelta[axis] = 0;
  }
  rect.SetAnchors(min, max);
  rect.SetSizeDelta(sizeDelta);
  rect.SetAnchoredPosition({0, 0});
}

}  // namespace Vorq::Cabinet
