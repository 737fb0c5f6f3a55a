#pragma once

#include "ContentBundles.h"
#include "TestContent.h"
#include "casino/TestScreen.h"
#include "casino/lobby/CarouselController.h"
#include "casino/lobby/CarouselModel.h"
#include "casino/model/ICasinoModel.h"
#include "casino/model/state/ApplicationStateModel.h"
#include "integration/INetworkManager.h"
#include "integration/games/IGameLayer.h"

namespace Vorq::Casino {

// Knows which games are on this device, and plays none.
class TestGameLayer : public Object, public virtual Integration::IGameLayer {
 public:
  bool Loaded() const override { return false; }
  bool Loading() const override { return false; }
  bool Unloading() const override { return false; }
  bool GameHasControl() const override { return false; }
  bool HasFinishedLoading() const override { return false; }
  std::string GameName() const override { return {}; }
  bool Preload(const std::string&) override { return false; }
  bool Load(const std::string&, const std::vector<INetworkData>&) override { return false; }
  bool Unload() override { return false; }
  bool AreAssetsAvailable(const std::string&) const override { return false; }
  bool AwaitsPlay() const override { return false; }
  bool PerformPlay(const Integration::CabinetInterface::DashConfiguration&, bool) override { return false; }
  void ShowCurrentScene(bool) override {}
  bool AllowGameExit() const override { return true; }
  bool RegisterLoadingGame(Integration::IGameController&, int) override { return false; }
  bool RegisterLoadingScene(Integration::IScene&) override { return false; }
  Ref<Integration::IGameController> GameController() const override { return {}; }
  std::string LastLoadedGameName() const override { return {}; }
  void FireSidePanelAnimationFinished() override {}
};

// A game server that takes what it is told and says nothing.
class TestLobbyServer : public Object,
                        public virtual Integration::INetworkManager,
                        public virtual Integration::IServerProxy {
 public:
  void Init() override {}
  Ref<IServerProxy> SelectProxy(Integration::ServerProxy) const override { return const_cast<TestLobbyServer*>(this); }
  Integration::ServerProxyState State() const override { return Integration::ServerProxyState::Ready; }
  bool MaintainsConnection() const override { return true; }
  void Connect() override {}
  void CallServer(const INetworkData&) override {}
  bool CancelServerRequest(const std::string&) override { return false; }
};

// What the lobby needs to know of the casino.
class TestLobbyModel : public Object,
                       public virtual ICasinoModel,
                       public virtual IPlayerModel,
                       public virtual IEventQueueModel {
 public:
  Ref<ICarouselModel> CarouselModel() const override { return carousel; }
  Ref<IPlayerModel> PlayerModel() const override { return const_cast<TestLobbyModel*>(this); }
  Ref<IEventQueueModel> EventQueueModel() const override { return const_cast<TestLobbyModel*>(this); }
  Ref<IApplicationStateModel> ApplicationStateModel() const override { return state; }
  int Level() const override { return level; }
  void NetworkDataReceivedHandler(const INetworkData& message) override {
    carousel->UpdateData(message);
    NetworkDataReceivedEvent(message);
  }

  static inline int level = 5;

 protected:
  void OnCreated() override { carousel = &World::Instance().MakePermanent<Casino::CarouselModel>(); }

 private:
  Ref<ICarouselModel> carousel;
  const Owned<Casino::ApplicationStateModel> state = Make<Casino::ApplicationStateModel>();
};

}  // namespace Vorq::Casino
