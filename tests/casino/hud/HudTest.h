#pragma once

#include "FromJson.h"
#include "TestContent.h"
#include "WorldTest.h"
#include "casino/TestScreen.h"
#include "casino/hub/CasinoModel.h"
#include "casino/lobby/ContentBundles.h"
#include "casino/lobby/LobbyTest.h"
#include "casino/model/TimeManager.h"
#include "casino/overlay/AnimationOverlayController.h"
#include "engine/drawing/Picture.h"
#include "practice/session/PracticePlayer.h"

namespace Vorq::Casino {

// The panels of the casino on a screen, with the content of the practice server and the casino's own models.
class HudTest : public WorldTest {
 protected:
  HudTest() {
    Screen::Set({1334, 750});
    Integration::ICasinoAssetBundleManager::Use<ContentBundles>();
    Integration::IGameLayer::Use<TestGameLayer>();
    Integration::INetworkManager::Use<TestLobbyServer>();
    Integration::CabinetInterface::ICabinetManager::Use<TestScreen>();
    IAnimationOverlayController::Use<AnimationOverlayController>();
    ICasinoModel::Use<CasinoModel>();
    World::Instance().Root().AddChild("Camera").Add<Camera>();
    World::Instance().MakePermanent<TimeManager>();
    ICasinoModel::Instance();
    Frames(1);
  }

  static Ref<ICasinoModel> Model() { return ICasinoModel::Instance(); }
  static void Receive(const std::string& message) { Model()->NetworkDataReceivedHandler(FromJson(message)); }
  void Seconds(float seconds) { Frames(static_cast<int>(seconds * 60)); }
  static void ChangeDisplayMode(Integration::CabinetInterface::GamePanelDisplayMode mode) {
    Integration::CabinetInterface::ICabinetManager::Instance()->GamePanelManager()->ChangeDisplayMode(
        mode, Integration::CabinetInterface::DisplayModeChangeBehavior::Animate);
  }
  static void Look(const std::string& name) { Picture::OfScreen().Save("build/" + name + ".png"); }

  const Bundle settings = LoadContent("settings"), application = LoadContent("application"),
               sprites = LoadContent("casino_shared_sprites"), audio = LoadContent("casino_shared_audio"),
               fonts = LoadContent("casino_shared_fonts"), animation = LoadContent("casino_shared_animation"),
               prefabs = LoadContent("casino_shared_prefabs"), topHudBundle = LoadContent("casino_tophud"),
               toastsBundle = LoadContent("casino_toasts");
  Practice::PracticePlayer player{World::Instance()};
};

}  // namespace Vorq::Casino
