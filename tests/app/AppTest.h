#pragma once

#include <cstdlib>

#include "LineInMemory.h"
#include "LogTest.h"
#include "TemporaryFolder.h"
#include "app/CasinoApp.h"
#include "casino/model/ICasinoModel.h"
#include "casino/model/IDialogController.h"
#include "engine/drawing/Picture.h"
#include "foundation/audio/AudioManager.h"
#include "foundation/formats/CoinUtils.h"
#include "games/core/steps/Step.h"
#include "games/core/wins/WinCycleSteps.h"
#include "integration/INetworkManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"
#include "integration/games/IGameLayer.h"
#include "network/requests/game/ReturnToLobby.h"
#include "platform/Workers.h"
#include "platform/device/WallClock.h"
#include "platform/sound/AudioOutput.h"
#include "practice/server/PracticeServer.h"
#include "practice/session/Bonuses.h"
#include "practice/session/Lobby.h"

// The whole app, as a player sees it, on a device that can close it and start it again. The casino behind it goes on
// meanwhile. Whatever a test does goes the same way each time: nothing in it depends on how quickly something is done.
class AppTest : public LogTest {
 protected:
  AppTest() {
    Platform::AudioOutput::isSilent = true;
    server.SetTalkative(true);  // nobody waits so long for what he tests
  }
  ~AppTest() override {
    if (world && HasFailure()) {
      const std::string name = testing::UnitTest::GetInstance()->current_test_info()->name();
      Look(name);
      std::printf("How it looked in the end: build/road/%s.png\n", name.c_str());
    }
    Kill();
  }

  void Start() {
    world.emplace();
    app.emplace(App::CasinoApp::Options{.data = folder.path,
                                        .gameServer = server.Url(),
                                        .asksForPayment = asksForPayment,
                                        .hasDebugPanel = hasDebugPanel});
    player.emplace(*world);
    app->Start();
  }
  // As when the battery is empty: nobody is asked.
  void Kill() {
    player.reset();
    world.reset();
    app.reset();
  }
  void Quit() {
    world->Quit();
    Kill();
  }

  void EnterTheLobby() {
    ASSERT_TRUE(player->WaitFor("TopHud(Clone)"));
    ASSERT_TRUE(player->WaitUntil([&] { return player->Find("LoadingScreen") == nullptr; }));
  }
  // Presents, offers and news that wait for the player, also for his next visits.
  void CloseAllPopups() {
    for (int visits = 0; visits < 20 && CloseThoseOfThisVisit(); ++visits) {
      if (State()->CurrentScene() == Vorq::Casino::ApplicationScene::Lobby) ComeHomeAgain();
    }
  }
  bool CloseThoseOfThisVisit() {
    const auto casino = Integration::ICasinoManager::Instance();
    const auto isOpen = [&] { return casino->PopupActive() || casino->PopupQueued(); };
    server.PassTime(4);  // they come when he has looked around
    int popup = 0;
    for (; popup < 60 && player->WaitUntil(isOpen, 1.5f); ++popup) {
      Practice::PutsAside(*player);
      player->Watch(1);
      server.PassTime(1);
    }
    EXPECT_FALSE(isOpen());
    // The walk through the rooms and the word where diamonds are counted are no popups, but come before anything else.
    const bool isAsked = player->Tap("NotNow") || player->Tap("DiamondsHere");
    if (isAsked) player->Watch(1);
    return popup > 0 || isAsked;
  }
  // He hears of two things at each visit. As if he had been at a game since.
  void ComeHomeAgain() {
    Integration::INetworkManager::Send(Integration::ReturnToLobby());
    player->Watch(0.5f);
    server.PassTime(4);
    player->Watch(0.5f);
  }
  // Others may come first, and this one on a later visit.
  bool CloseUntil(const std::string& popup) {
    for (int others = 0; others < 60 && !player->Find(popup); ++others) {
      const bool isCovered = player->Tap("NotNow") || Integration::ICasinoManager::Instance()->PopupActive();
      if (isCovered) {
        Practice::PutsAside(*player);
      } else {
        ComeHomeAgain();
      }
      player->Watch(1);
      server.PassTime(1);
    }
    return player->Find(popup) != nullptr;
  }
  // Wherever the lobby has its tile. Whoever wants to be in the game takes the next one.
  bool TapTheGame(const std::string& game = "IvrKss_5R", float seconds = 30) {
    return Practice::TapTheGame(*player, game, seconds);
  }
  void OpenTheGame(const std::string& game = "IvrKss_5R") {
    const std::string tile = Practice::TileOf(game);
    Vorq::Casino::ICarouselController::Instance()->MoveTo(game, false);
    player->Watch(1);
    ASSERT_TRUE(player->WaitFor(tile));
    // Who has reached level 6 is offered a walk through the rooms, and an album for cards.
    const auto casino = Integration::ICasinoManager::Instance();
    const auto isLoaded = [] { return Integration::IGameLayer::Instance()->Loaded(); };
    const auto putAside = [&] {
      return player->Tap("NotNow") || (casino->PopupActive() && Practice::PutsAside(*player));
    };
    bool isOpen = false;
    for (int tries = 0; tries < 20 && !isOpen; ++tries) {
      for (int popup = 0; popup < 60 && putAside(); ++popup) player->Watch(1);
      player->Tap(tile);
      isOpen = player->WaitUntil(isLoaded, 3);
    }
    if (!isOpen) Look("in the way of " + game);
    ASSERT_TRUE(isOpen);
    // It has been covered while it was loading, and may ask for a bet. Some popups show how to close them only when
    // nobody has tapped for a moment.
    const bool isSeen = player->WaitUntil([&] {
      if (casino->PopupActive() && Practice::PutsAside(*player)) player->Watch(1);
      return Practice::HasCollected(*player) && !casino->PopupActive();
    });
    if (!isSeen) Look("in the way of " + game);
    ASSERT_TRUE(isSeen);
    player->Watch(1.5f);
  }
  void PressBackKey() {
    Input::Press(Key::Escape);
    player->Frame();
    Input::Release(Key::Escape);
    player->Watch(1);
  }
  // With the page of the account.
  void OpenSettings() {
    ASSERT_TRUE(player->Tap("Settings"));
    ASSERT_TRUE(player->WaitFor("Entries"));
    player->Watch(0.5f);
    ASSERT_TRUE(player->Tap("Account"));
    ASSERT_TRUE(player->WaitFor("Popup_Settings(Clone)"));
    player->Watch(1);
  }
  void GoHome() {
    ASSERT_TRUE(player->Tap("Home"));
    ASSERT_TRUE(player->WaitUntil([] { return !Integration::IGameLayer::Instance()->Loaded(); }));
    player->Watch(2);
    ExpectAllIsGivenBack();
  }
  // Until the next spin is possible.
  void AwaitTheEndOfTheSpin() {
    ASSERT_TRUE(player->WaitUntil([&] { return !State()->SpinActive() && Practice::HasCollected(*player); }))
        << AwaitedSteps();
  }
  // A button beside the game. A panel may stand in its place, or it is further up or down.
  bool TapBeside(const std::string& button) {
    for (int tries = 0; tries < 12; ++tries) {
      SceneObject* const back = player->Find("Body/Hide");
      if (!back && player->Tap(button)) return true;
      SceneObject* const object = player->Find(button);
      if (back) {
        player->Tap(*back);
      } else if (object) {
        player->Tap(object->Rect()->WorldRect().Center().y > 0 ? "Up" : "Down");
      }
      player->Watch(1);
    }
    return false;
  }
  // From the touch to the moment when the next spin is possible.
  void Spin(const std::string& outcome) {
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
    AwaitTheEndOfTheSpin();
  }

  // The same for an outcome that leads elsewhere: picks what there is to pick, until the player is home again.
  void PlayToTheEnd(const std::string& outcome) {
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
    ComeHome();
  }
  void ComeHome() {
    const bool isHome = Practice::ComeHome(*player);
    if (!isHome) Look("far from home");
    ASSERT_TRUE(isHome) << AwaitedSteps();
    ExpectAllIsGivenBack();
  }
  // The server has taken no answer. The player is sent home, and the game opens anew.
  void ComeBackAfterARefusal() {
    ASSERT_TRUE(player->WaitFor("Accept"));
    player->Watch(1);
    ASSERT_TRUE(player->Tap("Accept"));
    ASSERT_TRUE(player->WaitUntil([] { return Integration::IGameLayer::Instance()->Loaded(); }));
  }
  // Popups, games and awards take from the casino what would disturb them, some for ten seconds after a spin.
  void ExpectAllIsGivenBack() {
    std::string missing;
    const auto isBack = [&] {
      missing = StillBorrowed();
      return missing.empty();
    };
    EXPECT_TRUE(player->WaitUntil(isBack, 12)) << "The casino is still without" << missing;
  }
  std::string StillBorrowed() {
    const auto casino = Integration::ICasinoManager::Instance();
    const bool isCovered =
        casino->PopupActive() || casino->PopupQueued() || Vorq::Casino::IDialogController::Instance()->DialogShown();
    if (isCovered) return "";  // again
    const bool isInLobby = State()->CurrentScene() == Vorq::Casino::ApplicationScene::Lobby;
    const auto canvases = world->Root().AllBelow<Canvas>(true);
    std::string missing;
    if (Clock::TimeScale() != 1) missing += " time";
    if (isInLobby && VolumeOf("casino_shared_audio/lobby_music") < 0.99f) missing += " its music";
    if (std::ranges::find(canvases, "Toasts", &Canvas::sortingLayer) == canvases.end()) missing += " toasts";
    if (!player->Find(isInLobby ? "TopHud(Clone)/Vip" : "TopHud(Clone)/Home")) missing += " the button of this place";
    return missing;
  }
  // Where a game doesn't go on, one of them has not said that it is over.
  std::string AwaitedSteps() {
    std::string steps = "Steps that have not ended:";
    for (const auto* step : player->FindAll<Games::Shared::Step>()) {
      if (step->IsAwaited()) steps += "\n  " + Identify(*step);
    }
    for (const auto* wins : player->FindAll<Games::Shared::WinCycleStepBase>()) {
      for (const auto& [element, win] : wins->PresentingElements()) {
        if (element) steps += "\n  " + Identify(dynamic_cast<const Object&>(*element)) + ", which shows a win";
      }
    }
    return steps;
  }
  std::vector<Practice::IPickButton*> OpenPicks() { return Practice::OpenPicks(*player); }

  // On the screen as in the model.
  void ExpectTheBalanceOfTheServer() {
    const auto isShown = [&] {
      return Integration::CoinUtils::ConvertCoinStringToNumber(TextOf("Coins")) == server.Coins();
    };
    EXPECT_TRUE(player->WaitUntil(isShown, 10)) << TextOf("Coins") << " instead of " << server.Coins();
    EXPECT_EQ(Player()->CoinBalance(), server.Coins());
  }

  static Ref<Vorq::Casino::IPlayerModel> Player() { return Vorq::Casino::ICasinoModel::Instance()->PlayerModel(); }
  static Ref<Vorq::Casino::IApplicationStateModel> State() {
    return Vorq::Casino::ICasinoModel::Instance()->ApplicationStateModel();
  }
  std::string TextOf(std::string_view name) {
    SceneObject* const object = player->Find(name);
    const Label* const label = object ? object->GetBelow<Label>() : nullptr;
    return label ? label->text : "";
  }
  // How loud a piece of music is heard.
  static float VolumeOf(const std::string& piece,
                        const Foundation::AudioGrouping& sounds = Foundation::AudioManager::GetGrouping()) {
    const size_t slash = piece.find('/');
    const int clip = Bundle::Loaded(piece.substr(0, slash))->Get<AudioClip>(piece.substr(slash + 1))->SoundId();
    const std::vector<int> playbacks = sounds.GetPlaybackInstances(clip);
    EXPECT_LE(playbacks.size(), 1u);
    return playbacks.empty() ? 0 : sounds.GetPlaybackVolume(clip, playbacks[0]);
  }
  // Paints the screen, and keeps it in build/road for whoever looks at it afterwards. In CI that is only somebody who
  // wonders why a test has failed.
  static void Look(const std::string& name) {
    const Picture screen = Picture::OfScreen();
    if (HasFailure() || !std::getenv("CI")) screen.Save("build/road/" + name + ".png");
  }

  // The server goes by it as well.
  struct SameEachTime {
    SameEachTime() {
      Platform::Workers::isInstant = true;
      Engine::Random::Shared() = Engine::Random(1);
      // The noon of a Saturday. Other promotions come back every 3 or every 7 days.
      static constexpr std::int64_t hour = 60 * 60 * 1000, day = 24 * hour;
      Platform::WallClock::stoppedAt = (21 * 1000 + 2) * day + 12 * hour;
    }
    const LineInMemory line;
  } const sameEachTime;
  const TemporaryFolder folder;
  Practice::PracticeServer server;
  std::optional<World> world;
  std::optional<App::CasinoApp> app;
  std::optional<Practice::PracticePlayer> player;
  bool asksForPayment = false, hasDebugPanel = false;  // from the next start on
};
