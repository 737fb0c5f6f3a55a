#pragma once

#include "foundation/views/IVisualComponent.h"

namespace Vorq::Casino {

// Stands for one of several views at a time. To others it looks like a single one, even while one follows another.
class SubComponentManager : public Component, public virtual Foundation::IVisualComponent {
 public:
  Ref<Integration::OpenAnalytic> OpenAnalytic() const override;
  Ref<Integration::CloseAnalytic> CloseAnalytic() const override;
  bool HasMusic() const override { return currentSubComponent && currentSubComponent->HasMusic(); }
  Foundation::ComponentState VisualState() const override;
  bool ShownOrShowing() const override { return currentSubComponent && currentSubComponent->ShownOrShowing(); }
  bool HiddenOrHiding() const override { return !ShownOrShowing(); }
  void SetActive(bool active) override { Owner().SetActive(active); }
  void Show() override { Show(false); }
  // Only a view that follows another may hide by itself.
  void Show(bool autoHide) override;
  void Hide() override;

 protected:
  virtual void SubComponentShowingHandler(Foundation::IVisualComponent& component);
  virtual void SubComponentShownHandler(Foundation::IVisualComponent& component);
  virtual void SubComponentHidingHandler(Foundation::IVisualComponent& component);
  virtual void SubComponentHiddenHandler(Foundation::IVisualComponent& component);

  // Shows the next view once the current one is gone.
  Routine ChainSubComponents(Ref<Foundation::IVisualComponent> queuedComponent, bool autoHide);

  Ref<Foundation::IVisualComponent> currentSubComponent;

 private:
  void HearEnd(bool hears);
};

}  // namespace Vorq::Casino
