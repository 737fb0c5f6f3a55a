#include "InputUtility.h"

#include "engine/input/Touch.h"
#include "integration/games/IGameLayer.h"

namespace Games::Shared::InputUtility {

using Integration::GameLayerCategory;
using Integration::IGameLayer;
using namespace Integration::CabinetInterface;

static const Integration::ControlCategory gameLayer = typeid(GameLayerCategory);

bool ControlReference::Enabled() const {
  const auto dash = ICabinetManager::Instance()->DashButtons();
  const auto buttons = dash ? dash->GetButtons(type) : std::vector<Ref<IDashButton>>();
  return !buttons.empty() &&
         std::all_of(buttons.begin(), buttons.end(), [](const auto& button) { return button->Enabled(); });
}

void ControlReference::DisableButton() {
  if (const auto dash = ICabinetManager::Instance()->DashButtons()) dash->DisableButtons(gameLayer, {type});
}

void ControlReference::RequestDirectControl() {
  ICabinetManager::Instance()->SetGameControlledBehavior(gameLayer, type, false);
}

void ControlReference::ReleaseDirectControl() {
  ICabinetManager::Instance()->SetGameControlledBehavior(gameLayer, type, std::nullopt);
}

void ControlReference::ReSkinDirectControl(const std::vector<MediaContainer>& media) {
  ICabinetManager::Instance()->SetGameControlledSkin(gameLayer, type, media);
}

void ControlReference::SetButtonSkin(const std::string& skinName) {
  ICabinetManager::Instance()->SetDashButtonSkin(gameLayer, type, skinName);
}

namespace {

// The references of all kinds of buttons, for the whole run. Who listens to them goes with the game.
class ControlReferences : public Object {
 public:
  static ControlReferences& Instance() {
    if (!instance) instance = &World::Instance().MakePermanent<ControlReferences>();
    return *instance;
  }

  ControlReference& Select(DashButtonType type) {
    auto& reference = references[type];
    if (!reference) reference = Make<ControlReference>(type);
    return *reference;
  }
  // A touch that has brought this about isn't meant for the button.
  void ButtonLit(DashButtonType type) {
    if (Touch::IsUsed()) touchesBefore[type] = Touch::Current();
  }

 protected:
  void OnCreated() override {
    ICabinetManager::Instance()->GameControlInvokedEvent.Add(this, &ControlReferences::GameControlInvokedHandler);
    ICabinetManager::Instance()->EnablingControlEvent.Add(this, &ControlReferences::EnablingControlHandler);
    IGameLayer::Instance()->FinishedUnloading.Add(this, &ControlReferences::GameFinishedUnloading);
  }

 private:
  void GameControlInvokedHandler(DashButtonType type) {
    if (Touch::Current() != 0 && touchesBefore[type] == Touch::Current()) return;
    ControlReference& reference = Select(type);
    reference.ControlTriggered(type);
    reference.Triggered();
  }
  void EnablingControlHandler(DashButtonType type) {
    ControlReference& reference = Select(type);
    reference.ControlCasinoReactivating(type);
    reference.CasinoReactivating();
  }
  void GameFinishedUnloading(const std::string&) {
    for (const auto& [type, reference] : references) {
      reference->ControlTriggered = reference->ControlCasinoReactivating = {};
      reference->Triggered = reference->CasinoReactivating = {};
    }
  }

  std::map<DashButtonType, Owned<ControlReference>> references;
  std::map<DashButtonType, int> touchesBefore;

  static inline Ref<ControlReferences> instance;
};

}  // namespace

void ControlReference::EnableButton() {
  ControlReferences::Instance().ButtonLit(type);
  if (const auto dash = ICabinetManager::Instance()->DashButtons()) dash->EnableButtons(gameLayer, {type});
}

Ref<ControlReference> SelectControl(DashButtonType type) { return &ControlReferences::Instance().Select(type); }

}  // namespace Games::Shared::InputUtility
