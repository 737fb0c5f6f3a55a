/*
 * Plays a whole game through the app as a player would, and counts the overlays on the reels after
 * spins, a resize, a restart and free games. Each test names the outcome with DealNext before it
 * taps Spin, so that the reply to that spin is known. The first test uses the fixture's own
 * server; the second builds a changed casino on disk and starts a server and an app of its own on
 * it.
 */
#include <fmt/format.h>
#include <fmt/ranges.h>

#include <fstream>
#include <set>

#include "app/AppTest.h"
#include "games/bonuses/overlays/Overlay.h"
#include "games/core/media/AudioHolder.h"

// The embers of a game, as its players see them. Pictures are in build/road.
class OverlaysInGameTest : public AppTest {
 protected:
  void OpenTheGameWithEmbers() {
    EnterTheLobby();
    OpenTheGame("KlVnr_5R");
  }
  // How many embers lie on the reels.
  size_t Embers() { return player->Find("Reels")->AllBelow<Games::Shared::Overlay>().size(); }
  // Waits for the end of the spin, and tells which of their sounds have played.
  std::string ListenToTheSpin() {
    // A set holds each name once and in sorted order, so the joined text doesn't depend on which
    // sound came first.
    std::set<std::string> heard;
    EXPECT_TRUE(player->WaitUntil([&] {
      // The sounds are looked up beside Sound0, under the same parent, each time the condition is
      // tried. One that starts and ends between two tries is missed.
      for (const auto* sound : player->Find("Sound0")->Parent()->AllBelow<Games::Shared::AudioHolder>()) {
        if (sound->isPlaying) heard.insert(sound->Owner().name);
      }
      // Asked after the sounds, so that those of the last moment still count.
      return !State()->SpinActive();
    }));
    return fmt::format("{}", fmt::join(heard, " "));
  }
};

TEST_F(OverlaysInGameTest, StayUntilTheNextSpin) {
  Start();
  OpenTheGameWithEmbers();
  EXPECT_EQ(Embers(), 0);
  for (const bool slammed : {false, true}) {
    SCOPED_TRACE(slammed);
    server.DealNext({"embers"});
    ASSERT_TRUE(player->Tap("Spin"));
    // The second tap on the same button, 0.3 seconds into the spin, slams the reels.
    if (slammed) {
      player->Watch(0.3f);
      player->Tap("Spin");
    }
    EXPECT_TRUE(ListenToTheSpin().starts_with("Sound0")) << "the first to land; the others depend on where they do";
    player->Watch(0.5f);
    // In the second round three embers already lay there. Three, not six, shows that the old ones
    // went.
    EXPECT_EQ(Embers(), 3);
    Look(slammed ? "embers-slammed" : "embers");
  }
  ExpectTheBalanceOfTheServer();
  Screen::Set({2048, 1536});
  player->Watch(0.5f);
  Look("embers-resized");
  EXPECT_EQ(Embers(), 3);

  // The game opens as it was left.
  Kill();
  // The screen size was changed above and is set back before the app starts again.
  Screen::Set({1334, 750});
  Start();
  OpenTheGameWithEmbers();
  EXPECT_EQ(Embers(), 3);
  Look("embers-again");
  Spin("loss");
  EXPECT_EQ(Embers(), 0);
  ExpectTheBalanceOfTheServer();
}

namespace fs = std::filesystem;

// The practice casino, in which the game with embers has free games, and an outcome that brings both.
static fs::path CasinoWithEmbersAndFreeGames() {
  // Static, so that the folder outlives this call and the server can read from it for the rest of
  // the run.
  static const TemporaryFolder home;
  const fs::path casino = home.path / "embers", games = casino / "content/games",
                 game = games / "KlVnr_5R/game_klvnr_5r";
  const fs::path machines = casino / "server/data/machines";
  // Making the game's folder first also makes content/games a real folder. The loop below skips
  // what exists, so these two are not linked to the practice content, while their neighbours are.
  fs::create_directories(game);
  fs::create_directories(casino / "server");
  for (const fs::path folder : {"", "games"}) {
    for (const auto& each : fs::directory_iterator("practice/content" / folder)) {
      const fs::path copy = casino / "content" / folder / each.path().filename();
      if (!exists(copy)) fs::create_symlink(fs::absolute(each.path()), copy);
    }
  }
  // A real copy, because files in it are renamed and rewritten below. Through a link that would
  // change the practice content itself.
  fs::copy("practice/content/games/KlVnr_5R", games / "KlVnr_5R", fs::copy_options::recursive);
  fs::copy("practice/server/data", casino / "server/data", fs::copy_options::recursive);
  // The old machine lives on under another name, so that the new file of the old name can extend
  // it and bring its own outcomes. In "both", embers lie on reel 0, row 1 and on reel 3, row 0,
  // which makes the two that the test counts.
  fs::rename(machines / "KlVnr_5R.json", machines / "Embers.json");
  std::ofstream(machines / "KlVnr_5R.json") << R"({ "extends": "Embers", "outcomes": [
      { "name": "both", "weight": 1, "stops": "losing", "feature": "FreeGames", "then": [ { "stops": "losing" } ],
        "SpinResult": { "Overlays": { "MathPosition": { "0": [ [], ["Ember"] ], "3": [ ["Ember"] ] } } } },
      { "name": "loss", "weight": 1, "stops": "losing" } ] })";
  // The same trick for the scene: the old one becomes a template, and the new one adds the list of
  // scenes to load, with the free games and the transitions.
  fs::rename(game / "BaseGame.scene.json", game / "Embers.prefab.json");
  std::ofstream(game / "BaseGame.scene.json") << R"({ "template": "Embers", "children": [ { "name": "GameController",
      "components": [ { "Games.Shared.LoadedScenesManager": { "scenesToLoad": [ "BaseGame", "FreeGames", "Transitions" ] } } ] } ] })";
  std::ofstream(game / "FreeGames.scene.json")
      << R"({ "children": [ { "name": "FreeGames", "template": "games_shared/FreeGames",
      "children": [ { "name": "Machine", "template": "games_shared/FourRows" }, { "name": "Symbols", "children": [ { "name": "Symbol",
          "copies": [ "M1", "M2", "M3", "M4", "F1", "F2", "F3", "F4", "WD", "SC" ] } ] } ] } ] })";
  std::ofstream(game / "Transitions.scene.json") << R"({ "template": "games_shared/Transitions" })";
  return casino;
}

// Start is not called here, since the app has to be given the address of this casino's server. The
// world comes first, because the player is made from it.
TEST_F(OverlaysInGameTest, AreStillThereAfterFreeGames) {
  Practice::PracticeServer casino{CasinoWithEmbersAndFreeGames()};
  world.emplace();
  app.emplace(App::CasinoApp::Options{.data = folder.path, .gameServer = casino.Url()});
  player.emplace(*world);
  app->Start();
  OpenTheGameWithEmbers();
  casino.DealNext({"both"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitFor("Curtain"));
  // Counted as the curtain appears and again after the way home, so that embers lost on either
  // side of the free games would show.
  EXPECT_EQ(Embers(), 2);
  ComeHome();
  EXPECT_EQ(Embers(), 2);
  Look("embers after free games");
  casino.DealNext({"loss"});
  ASSERT_TRUE(player->Tap("Spin"));
  AwaitTheEndOfTheSpin();
  EXPECT_EQ(Embers(), 0);
}
