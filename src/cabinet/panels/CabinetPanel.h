#pragma once

#include "engine/ui/LayoutElement.h"
#include "integration/cabinet/PanelRemotes.h"

namespace Vorq::Cabinet {

class PanelRemote;

// A place in the layout of the screen, by its name: "UI_Bottom" holds the lobby's footer or a game's dash. It shows the
// content of one client at a time; the others wait for their turn.
class NamedCabinetPanel : public Component {
 public:
  void Describe(Fields& fields) override;

  std::string panelName;

  Ref<PanelRemote> Client() const { return client; }
  // Shows this client, as soon as those before it have left.
  void Admit(PanelRemote& remote);
  void Leave(PanelRemote& remote);
  // Hands all clients over to the panel that takes this one's place.
  void MoveClientsTo(NamedCabinetPanel& other);

  // The sizes that the client wishes. Without one those of the layout hold.
  void Adjust(const Integration::CabinetInterface::LayoutAdjustment& adjustment);
  void HideLayout(bool hide);
  LayoutElement& Layout();

 protected:
  void OnCreated() override;

 private:
  struct Sizes {
    float minWidth, minHeight, preferredWidth, preferredHeight, flexibleWidth, flexibleHeight;
    int priority;
  };
  Sizes CurrentSizes();
  void SetSizes(const Sizes& sizes);
  void ServeNext();

  Ref<PanelRemote> client;
  std::vector<Ref<PanelRemote>> waiting;
  std::optional<Sizes> initialSizes, sizesWhileHidden;
};

}  // namespace Vorq::Cabinet
