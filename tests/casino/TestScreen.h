#pragma once

#include "TestCabinet.h"
#include "cabinet/panels/PanelLayoutManager.h"

// A cabinet that has nothing but the places of the screen, for the casino's views to stand in.
class TestScreen : public Integration::CabinetInterface::TestCabinet {
 public:
  Ref<Integration::CabinetInterface::IPanelLayoutManager> PanelLayoutManager() const override { return panels.get(); }

  // The first view of that kind on the screen, hidden or not.
  template <class T>
  static T* Find() {
    return World::Instance().Root().GetBelow<T>(true);
  }

 protected:
  void OnCreated() override {
    panels->Init();
    SceneObject& layout = World::Instance().Root().AddChild("Templates", false).AddChild("Layout");
    layout.Add<Canvas>();
    for (const char* name : {"Fullscreen_BehindUI", "UI_Main", "UI_Bottom", "UI_Top", "UI_RightSide", "Toast", "Popup",
                             "ScreenSpace_Front", "Fullscreen_FrontOfPopups"}) {
      SceneObject& panel = layout.AddChild(name);
      panel.EnsureRect().StretchToParent();
      panel.Add<Vorq::Cabinet::NamedCabinetPanel>().panelName = name;
    }
    panels->SwitchPanelLayouts(layout);
  }

 private:
  Owned<Vorq::Cabinet::PanelLayoutManager> panels = Make<Vorq::Cabinet::PanelLayoutManager>();
};
