#pragma once

#include "PanelRemote.h"

namespace Vorq::Cabinet {

// Hands out the panels of the screen's layout to the views of the casino and the cabinet.
class PanelLayoutManager : public Object, public virtual Integration::CabinetInterface::IPanelLayoutManager {
 public:
  void Init();
  // Puts another layout in place of the present one. Its panels take over the clients of those of the same name.
  void SwitchPanelLayouts(const SceneObject& layoutTemplate);

  Ref<IBoundPanelRemote> RequestControl(const std::string& panelIdentifier,
                                        Ref<IPanelRemote> existingPanelRemote) override;
  Ref<IUnboundPanelRemote> RequestUnboundControl() override;
  void ClearLostContentCache() override;
  void ForceClearLayout() override;

 private:
  PanelRemote& NewRemote();

  Ref<SceneObject> cabinetRoot, outOfSight;
  Ref<SceneObject> panelLayout;
  std::map<std::string, Ref<NamedCabinetPanel>, std::less<>> panels;
  std::vector<Owned<PanelRemote>> remotes;
  Owned<NullRemote> nullRemote = Make<NullRemote>();
};

}  // namespace Vorq::Cabinet
