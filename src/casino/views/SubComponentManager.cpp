#include "SubComponentManager.h"

#include "network/analytics/CloseAnalytic.h"
#include "network/analytics/OpenAnalytic.h"

namespace Vorq::Casino {

using Foundation::ComponentState;
using Foundation::IVisualComponent;

Ref<Integration::OpenAnalytic> SubComponentManager::OpenAnalytic() const {
  return currentSubComponent ? currentSubComponent->OpenAnalytic() : nullptr;
}

Ref<Integration::CloseAnalytic> SubComponentManager::CloseAnalytic() const {
  return currentSubComponent ? currentSubComponent->CloseAnalytic() : nullptr;
}

ComponentState SubComponentManager::VisualState() const {
  return currentSubComponent ? currentSubComponent->VisualState() : ComponentState::Hidden;
}

void SubComponentManager::Show(bool) {
  SetActive(bool(currentSubComponent));
  if (!currentSubComponent) return ComponentHiddenEvent(*this);
  currentSubComponent->ComponentShowingEvent.AddUnique(this, &SubComponentManager::SubComponentShowingHandler);
  currentSubComponent->ComponentShownEvent.AddUnique(this, &SubComponentManager::SubComponentShownHandler);
  HearEnd(true);
  currentSubComponent->Show(false);
}

void SubComponentManager::Hide() {
  if (currentSubComponent) currentSubComponent->Hide();
}

void SubComponentManager::HearEnd(bool hears) {
  auto& hiding = currentSubComponent->ComponentHidingEvent;
  auto& hidden = currentSubComponent->ComponentHiddenEvent;
  hiding.Remove(this, &SubComponentManager::SubComponentHidingHandler);
  hidden.Remove(this, &SubComponentManager::SubComponentHiddenHandler);
  if (!hears) return;
  hiding.Add(this, &SubComponentManager::SubComponentHidingHandler);
  hidden.Add(this, &SubComponentManager::SubComponentHiddenHandler);
}

void SubComponentManager::SubComponentShowingHandler(IVisualComponent& component) {
  component.ComponentShowingEvent.Remove(this, &SubComponentManager::SubComponentShowingHandler);
  ComponentShowingEvent(*this);
}

void SubComponentManager::SubComponentShownHandler(IVisualComponent& component) {
  component.ComponentShownEvent.Remove(this, &SubComponentManager::SubComponentShownHandler);
  ComponentShownEvent(*this);
}

void SubComponentManager::SubComponentHidingHandler(IVisualComponent& component) {
  component.ComponentHidingEvent.Remove(this, &SubComponentManager::SubComponentHidingHandler);
  ComponentHidingEvent(*this);
}

void SubComponentManager::SubComponentHiddenHandler(IVisualComponent& component) {
  component.ComponentShowingEvent.Remove(this, &SubComponentManager::SubComponentShowingHandler);
  component.ComponentShownEvent.Remove(this, &SubComponentManager::SubComponentShownHandler);
  HearEnd(false);
  SetActive(false);
  ComponentHiddenEvent(*this);
}

Routine SubComponentManager::ChainSubComponents(Ref<IVisualComponent> queuedComponent, bool autoHide) {
  if (currentSubComponent) {
    HearEnd(false);
    currentSubComponent->Hide();
    while (currentSubComponent && currentSubComponent->VisualState() != ComponentState::Hidden) co_await NextFrame();
  }
  currentSubComponent = queuedComponent;
  HearEnd(true);
  currentSubComponent->Show(autoHide);
}

}  // namespace Vorq::Casino
