#pragma once

#include "ICasinoLoader.h"
#include "network/bundles/CasinoAssetBundles.h"
#include "platform/net/RetryPause.h"

namespace Vorq::Casino {

// The way from the server's first message to a casino that can be entered: the player is signed in, the bundles of the
// lobby and of its first games are there, and the cabinet stands. Messages and bundles may come in any order. What
// fails is tried again, after a while by itself or when the player says so.
class CasinoStartUp : public Component {
 public:
  void Begin(Ref<ICasinoLoader> loadingScreen);

  void MessageReceived(const INetworkData& message);
  void RequestFailed(const INetworkData& message);
  // What the server has said so far, for the models to hear once everything is there.
  std::vector<INetworkData> TakeHeldMessages() { return std::exchange(heldMessages, {}); }

  Event<> CompletedEvent;
  Event<const INetworkData&> TerminatedEvent;  // the server lets nobody in

 private:
  // Something that has to be loaded first: a group of bundles, or a game.
  struct Load {
    enum State { Wanted, Loading, Loaded, Failed };
    State state = Wanted;
    std::vector<std::string> bundles;
    bool isGame = false;
    bool isTriedAgain = false;
  };

  void TakeSplashScreen(const INetworkData& data);
  void TakeLoginReply(const INetworkData& data);
  void TakeCarousel(const INetworkData& carouselData);
  void LoginAndLoadCoreAssets();
  Routine AskForWhatIsMissing();
  void LoginAsGuest();
  Routine LoginAfterThePause(bool hasSession);

  void Start(const std::string& name);
  void StartWhatCan();
  void Ended(const std::string& name, bool success);
  void Check();
  void NoteFailure();
  void AskToTryAgain();

  void GroupLoadedHandler(const std::string& groupName, bool success) { Ended(groupName, success); }
  void GameLoadedHandler(const std::string& gameId) { Ended(gameId, true); }
  void GameFailedHandler(const std::string& gameId) { Ended(gameId, false); }
  void AssetMapErrorHandler(const std::string& error);
  void AvailableGamesErrorHandler();
  Routine LoadAvailableGamesAgain();
  void AutoLoginAttemptedHandler(bool autoLoggedIn);
  void CabinetReadyHandler();
  void CabinetFailedHandler();
  Routine InitCabinetAgain();
  void TryAgainConfirmedHandler();
  void TryAgainHandler();

  Ref<ICasinoLoader> loader;
  std::vector<INetworkData> heldMessages;
  std::map<std::string, Load> loads;
  Network::CasinoAssetBundles::GameBundles gameBundles;
  bool hasCarousel = false;
  bool isLoggedIn = false;
  bool isOver = false;
  bool isAsking = false;  // whether to try again
  Platform::RetryPause loginPause{"login"};
  RoutineHandle nextLogin;  // waits for the end of the pause
  std::optional<double> failingSince;
};

}  // namespace Vorq::Casino
