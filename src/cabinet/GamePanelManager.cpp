#include "GamePanelManager.h"

#include "integration/cabinet/ICabinetManager.h"

namespace Vorq::Cabinet {

using Integration::CabinetInterface::ICabinetManager;
using Integration::CabinetInterface::UnbindBehavior;

static const Registered<FauxCabinetElement> registeredFauxCabinetElement;
static const RegisteredData<FauxCabinetConfiguration> registeredFauxCabinetConfiguration;

void GamePanelManager::Init() {
  if (!remote) remote = ICabinetManager::Instance()->PanelLayoutManager()->RequestUnboundControl();
}

void GamePanelManager::SetGamePanel(const SceneObject& gamePanelTemplate) {
  SceneObject& panel = gamePanelTemplate.Copy(World::Instance().Root());
  AddToPanel(panel);
  if (gamePanel) gamePanel->Destroy();
  gamePanel = &panel;
  SetCurrentGame(currentGame);
}

void GamePanelManager::SetCurrentGame(const std::string& gameId) {
  currentGame = gameId;
  if (gamePanel) {
    for (IGameVariantContent* content : gamePanel->AllBelow<IGameVariantContent>(true)) content->SetGameId(gameId);
  }
  SetFauxBackgroundVisible(fauxBackgroundVisible);
}

void GamePanelManager::SetFauxBackgroundVisible(bool visible) {
  fauxBackgroundVisible = visible;
  if (!gamePanel) return;
  for (FauxCabinetElement* element : gamePanel->AllBelow<FauxCabinetElement>(true)) element->Show(visible);
}

void GamePanelManager::ChangeDisplayMode(GamePanelDisplayMode mode, DisplayModeChangeBehavior behavior) {
  displayMode = mode;
  displayModeChangedBehavior = behavior;
  DisplayModeChanged(mode, behavior);
}

bool GamePanelManager::QueuePanel() {
  if (remote->IsPoweredOn()) return false;
  if (remote->IsBound()) return true;
  remote = ICabinetManager::Instance()->PanelLayoutManager()->RequestControl("UI_Main", remote);
  remote->AddPoweredOnHandler({this, &GamePanelManager::PoweredOnHandler});
  return true;
}

bool GamePanelManager::DequeuePanel() {
  if (!remote->IsPoweredOn()) return false;
  remote = remote->UnBind(UnbindBehavior::PowerOff);
  VisiblilityChanged(false);
  return true;
}

const FauxCabinetConfiguration::GameConfiguration* FauxCabinetConfiguration::Find(const std::string& gameId) const {
  const auto found = std::find_if(gameConfigurations.rbegin(), gameConfigurations.rend(),
                                  [&](const GameConfiguration& each) { return each.gameId == gameId; });
  return found == gameConfigurations.rend() ? nullptr : &*found;
}

void FauxCabinetElement::Show(bool show) {
  const auto* game = show && configuration ? configuration->Find(gameId) : nullptr;
  if (game && adjustColor) {
    if (const auto graphic = Get<Graphic>()) graphic->color = game->cabinetColor;
  }
  Owner().SetActive(game != nullptr);
}

}  // namespace Vorq::Cabinet
