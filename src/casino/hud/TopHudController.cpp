#include "TopHudController.h"

#include "base/commands/offers/PiggyBank.h"
#include "casino/events/ClientEvents.h"
#include "casino/model/ICasinoModel.h"
#include "casino/model/features/ICasinoStoreModel.h"
#include "casino/model/features/IDealModel.h"
#include "integration/INetworkManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/games/IGameLayer.h"
#include "network/requests/game/DebugCommandRequest.h"

// The views, and where their buttons lead.
namespace Vorq::Casino {

// A view without its template is empty, but it is there.
template <class View>
Ref<View> TopHudController::CreateHudView(const std::string& name) {
  const Ref<View> view = CreateView<View>("casino_tophud/" + name);
  return view ? view : &Container->AddChild(name).Add<View>();
}

void TopHudController::InitializeController() {
  ScaleToWidth(1920);
  Container->EnsureRect().SetPivot({0.5f, 1});
  settingsMenu = CreateHudView<SettingsMenu>("SettingsMenu");
  topHud = CreateHudView<TopHud>("TopHud");
  globalCoinBalance = CreateHudView<GlobalPlayerCoinBalance>("GlobalPlayerBalance");
  ListenToTopHud();
  ListenToSettingsMenu();
  globalCoinBalance->RollupCompleteEvent.Add(this, &TopHudController::RollupCompleteHandler);
  globalCoinBalance->SetActive(false);
  SetGlobalCoinBalanceState(GlobalCoinBalanceState::Default, true);
  RegisterPoints();

  const auto overlay = IAnimationOverlayController::Instance();
  overlay->StreamAnimationStartedEvent.Add(this, &TopHudController::StreamStartedHandler);
  overlay->StreamAnimationEndPointReachedEvent.Add(this, &TopHudController::StreamEndPointReachedHandler);
  overlay->StreamAnimationCompleteEvent.Add(this, &TopHudController::StreamCompleteHandler);
  ICasinoModel::Instance()->NetworkDataReceivedEvent.Add(this, &TopHudController::NetworkDataReceivedHandler);
  Integration::IGameLayer::Instance()->FinishedUnloading.Add(this, &TopHudController::GameFinishedUnloadingHandler);
  Integration::CabinetInterface::ICabinetManager::Instance()->GamePanelManager()->DisplayModeChanged.Add(
      this, &TopHudController::CabinetDisplayModeChangedHandler);
}

void TopHudController::ListenToTopHud() {
  topHud->ComponentShownEvent.Add(this, &TopHudController::TopHudShownHandler);
  topHud->DealClickEvent.Add(this, &TopHudController::DealClickHandler);
  topHud->LaunchCasinoStoreEvent.Add(this, &TopHudController::LaunchCasinoStoreHandler);
  topHud->LobbyClickEvent.Add({this, [this] { ReturnToLobbyEvent(); }});
  topHud->PiggyBankClickEvent.Add(this, &TopHudController::PiggyBankClickHandler);
  topHud->SettingsClickEvent.Add(this, &TopHudController::SettingsClickHandler);
  topHud->VipClickEvent.Add(this, &TopHudController::VipClickHandler);
}

void TopHudController::ListenToSettingsMenu() {
  const auto opens = [this](SettingsPopupTab tab) {
    return Event<>{this, [this, tab] {
                     settingsMenu->Hide();
                     Queue(MakeCounted<TriggerSettingsPopupEvent>(tab));
                   }};
  };
  settingsMenu->CoinStoreClickEvent.Add(this, &TopHudController::CoinStoreClickHandler);
  settingsMenu->ContactClickEvent.Add(opens(SettingsPopupTab::Contact));
  settingsMenu->SettingsClickEvent.Add(opens(SettingsPopupTab::Settings));
  settingsMenu->SocialClickEvent.Add(opens(SettingsPopupTab::Social));
}

void TopHudController::LaunchCasinoStoreHandler(CasinoStoreSection section) {
  const auto store = ICasinoModel::Instance()->CasinoStoreModel();
  if (store->HasSection(section) || store->HasSection(CasinoStoreSection::CoinStore)) {
    Queue(MakeCounted<TriggerCasinoStorePopupEvent>(section));
  }
}

void TopHudController::DealClickHandler() {
  const auto deal = ICasinoModel::Instance()->DealModel()->DealPopupData().As<EventData>();
  if (!deal) return;
  deal->SetShowInGame(true);
  Queue(deal);
}

void TopHudController::PiggyBankClickHandler() {
  Queue(MakeCounted<LaunchPopupEvent>(ServerCommands::TriggerPiggyBankPopup));
}

void TopHudController::VipClickHandler() { Queue(MakeCounted<LaunchPopupEvent>("TriggerVipRewardsPopup")); }

void TopHudController::SettingsClickHandler() {
  if (settingsMenu->HiddenOrHiding()) settingsMenu->Show();
}

bool TopHudController::CloseMenu() {
  if (topHud->HideNextLevelRewards()) return true;
  if (!settingsMenu->ShownOrShowing()) return false;
  settingsMenu->Hide();
  return true;
}

// Whoever plays on and on can still switch the sound off.
void TopHudController::DisableInteraction() {
  topHud->EnableAllButtons(false);
  topHud->EnableButtons({TopHudButtonType::Settings}, ICasinoModel::Instance()->ApplicationStateModel()->SpinActive());
}

void TopHudController::EnableInteraction() { topHud->EnableAllButtons(true); }

void TopHudController::PanelActive() {
  PanelRemote->RestoreLayout();
  topHud->Show();
}

// A balance that a game has pinned stays on the screen without the bar.
void TopHudController::SetActive(bool active) {
  topHud->SetActive(active);
  if (active) return CasinoComponentController::SetActive(true);
  settingsMenu->SetActive(false);
  if (globalCoinBalanceState && !IsPinned(*globalCoinBalanceState)) {
    PanelRemote->HideLayout();
    return;
  }
  const auto floating = PanelRemote->UnBind(Integration::CabinetInterface::UnbindBehavior::FloatInFront);
  floating->AdjustFloatingAnchor(true, false);
  PanelRemote = floating;
}

void TopHudController::DebugInfoSendCommandHandler(const std::string& command) {
  Integration::INetworkManager::Send(Integration::DebugCommandRequest(command));
}

}  // namespace Vorq::Casino
