/*
 * Acts as the layer between the casino and one game whose scenes exist from the start. The game
 * and its scenes register in either order; when the expected number is there, the scenes are
 * handed to the controller. After that the layer passes calls down to the controller and its
 * events up. Loading and unloading do nothing but report success.
 */
#pragma once

#include "integration/games/IGameLayer.h"

namespace Integration {

// Hosts a game that is tested on its own. The scenes stand there already, they only have to report in.
class TestGameLayer : public Object, public virtual IGameLayer {
 public:
  bool Loaded() const override { return HasFinishedLoading(); }
  bool Loading() const override { return !Loaded(); }
  bool Unloading() const override { return false; }
  // The queries of the loading state can be asked before a game has registered and answer false
  // then. PerformPlay, AdditionalSpinRequestData, ShowCurrentScene and AllowGameExit use the
  // controller unchecked and need it to be there.
  bool GameHasControl() const override { return controller && controller->HasControl(); }
  bool HasFinishedLoading() const override { return controller && controller->HasFinishedLoading(); }
  std::string GameName() const override { return HasFinishedLoading() ? controller->GameName() : ""; }
  bool Preload(const std::string&) override { return true; }
  bool Load(const std::string&, const std::vector<INetworkData>&) override { return true; }
  bool Unload() override { return true; }
  bool AreAssetsAvailable(const std::string&) const override { return true; }
  bool PerformPlay() override { return controller->PerformPlay(); }
  std::vector<INetworkData> AdditionalSpinRequestData() const override {
    return controller->AdditionalSpinRequestData();
  }
  void ShowCurrentScene(bool show) override { controller->ShowCurrentScene(show); }
  bool AllowGameExit() const override { return controller->AllowGameExit(); }

  bool RegisterLoadingGame(IGameController& game, int scenes) override {
    controller = &game;
    expectedScenes = scenes;
    // Subscribed before HandOver(), which may complete the registration at once, so that events
    // raised during it are passed on.
    controller->FinishedLoading.Add(this, &TestGameLayer::FinishedLoadingHandler);
    controller->TakingControl.Add(this, &TestGameLayer::TakingControlHandler);
    return HandOver();
  }
  bool RegisterLoadingScene(IScene& scene) override {
    // Kept by name: a second scene of the same name replaces the first and does not raise the
    // count.
    scenes[scene.SceneName()] = &scene;
    return HandOver();
  }
  Ref<IGameController> GameController() const override { return controller; }
  std::string LastLoadedGameName() const override { return "TestGame"; }
  void FireSidePanelAnimationFinished() override {}

 private:
  // True while scenes are outstanding, since waiting is no failure. Once the number fits, the
  // controller's own answer counts.
  bool HandOver() { return int(scenes.size()) != expectedScenes || controller->RegisterGameScenes(scenes, {}); }
  void FinishedLoadingHandler(const std::string& game) { FinishedLoading(game); }
  void TakingControlHandler(const std::string& game, bool first) { GameReceivedControl(game, first); }

  Ref<IGameController> controller;
  std::map<std::string, Ref<IScene>> scenes;
  // No number of scenes equals -1, so scenes that report before the game are only collected.
  int expectedScenes = -1;
};

}  // namespace Integration
