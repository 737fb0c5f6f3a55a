#include <fmt/ranges.h>

#include "FromJson.h"
#include "TemporaryFolder.h"
#include "WorldTest.h"
#include "engine/sprites/PictureFile.h"
#include "platform/Files.h"
#include "platform/LowerCase.h"
#include "platform/bundles/BundleArchive.h"
#include "platform/bundles/Hash128.h"
#include "practice/server/ContentServer.h"
#include "practice/server/SvgLetters.h"

using Integration::NetworkUtils;
using Practice::ContentServer;

class ContentServerTest : public WorldTest {};

TEST_F(ContentServerTest, ListsBundlesWithAllThatTheyNeed) {
  const std::filesystem::path folder = testing::TempDir() + "ContentServerTest";
  std::filesystem::remove_all(folder);
  Platform::WriteFile(folder / "game/bundle.json", R"({"dependencies": ["symbols"]})");
  Platform::WriteFile(folder / "symbols/bundle.json", R"({"dependencies": ["shared", "game"]})");
  Platform::WriteFile(folder / "shared/coin.svg", "<svg/>");

  ContentServer server(folder);
  const std::filesystem::path published = testing::TempDir() + "ContentServerTestPublished";
  server.WriteTo(published);
  const Practice::Json map = server.Describe("http://here/")["map"][0];
  const auto manifest = server.File(map["fileName"].Text());
  EXPECT_EQ(Platform::Hash128::Of(*manifest).Text(), map["hash"].Text());

  EXPECT_EQ(Platform::ReadFile(published / map["fileName"].Text()), *manifest);
  const Platform::BundleArchive archive(*manifest);
  const std::string list(archive.Contents().begin()->second);
  std::string needs;
  for (const auto& bundle : FromJson(list)["bundles"].ChildData()) {
    const std::string name = bundle["name"].GetStringData();
    EXPECT_EQ(Platform::Hash128::Of(*server.File(name)).Text(), bundle["hash"].GetStringData());
    EXPECT_EQ(Platform::ReadFile(published / name), *server.File(name));
    needs += name + ":";
    for (const std::string& needed : bundle["all"].GetStringArrayData()) needs += " " + needed;
    needs += "\n";
  }
  EXPECT_EQ(needs, "game: shared symbols\nshared:\nsymbols: game shared\n");
  EXPECT_FALSE(server.File("../ContentServerTest/game"));
}

// Whoever closes the app while it starts ends the work in the middle.
TEST_F(ContentServerTest, CanBeStoppedWhileItPacks) {
  const std::filesystem::path folder = testing::TempDir() + "ContentServerTestStopped";
  std::filesystem::remove_all(folder);
  for (const char* bundle : {"coins", "shared", "symbols"}) Platform::WriteFile(folder / bundle / "coin.svg", "<svg/>");
  ContentServer server(folder);
  {
    const std::jthread packing = server.PackMeanwhile();
    EXPECT_FALSE(server.IsReady());
  }
  Frames(1);
  EXPECT_TRUE(server.IsReady());
  EXPECT_TRUE(server.File("symbols")) << "half of the bundles are none";
}

TEST_F(ContentServerTest, FillsInTheNamesOfGames) {
  const std::filesystem::path folder = testing::TempDir() + "ContentServerTestGames";
  std::filesystem::remove_all(folder);
  Platform::WriteFile(folder / "games/$Game/lobby_$game_now/bundle.json",
                      R"({"dependencies": ["art_$game", "shared"]})");
  Platform::WriteFile(folder / "games/$Game/lobby_$game_now/Tile_$Game.json", "$game $Game");
  Platform::WriteFile(folder / "games/$Game/lobby_$game_now/sky.svg", "blue");
  Platform::WriteFile(folder / "games/SevenS_5R/lobby_sevens_5r_now/bundle.json", R"({"dependencies": ["fire"]})");
  Platform::WriteFile(folder / "games/SevenS_5R/lobby_sevens_5r_now/sky.svg", "red");

  const Practice::ContentBundle bundle(Practice::ContentFolders(folder), "lobby_sevens_5r_now");
  EXPECT_EQ(bundle.files.at("Tile_SevenS_5R.json"), "sevens_5r SevenS_5R");
  EXPECT_EQ(bundle.files.at("sky.svg"), "red");
  EXPECT_EQ(fmt::format("{}", fmt::join(bundle.dependencies, " ")), "art_sevens_5r shared fire");
  for (const std::string& needed : bundle.dependencies) Platform::WriteFile(folder / needed / "coin.svg", "<svg/>");
  ContentServer server(folder);
  EXPECT_EQ(*server.File("lobby_sevens_5r_now"), bundle.Pack());
  EXPECT_FALSE(server.File("lobby_$game_now"));  // it is no bundle itself
}

// A game needs no folder for what it has in common with all others.
TEST_F(ContentServerTest, ListsItsGames) {
  const TemporaryFolder folder;
  Platform::WriteFile(folder.path / "games/SevenS_5R/game_sevens_5r/coin.svg", "<svg/>");
  Platform::WriteFile(folder.path / "games/Tides/lobby_tides/sky.svg", "blue");
  Platform::WriteFile(folder.path / "games/$Game/lobby_$game/Tile_$Game.json", "$Game");
  Platform::WriteFile(folder.path / "games/README.md", "no game");
  Platform::WriteFile(folder.path / "settings/games.json",
                      R"({ "games": [ "all", { "name": "$Game", "bundles": [ "game_$game" ] } ] })");

  ContentServer server(folder.path);
  const auto contents = [&](const char* bundle) {
    std::string all;
    const Platform::BundleArchive archive(*server.File(bundle));
    for (const auto& [name, content] : archive.Contents()) all += name + ": " + std::string(content) + " ";
    return all;
  };
  EXPECT_EQ(contents("lobby_sevens_5r"), "Tile_SevenS_5R.json: SevenS_5R ");
  EXPECT_EQ(contents("lobby_tides"), "Tile_Tides.json: Tides sky.svg: blue ");
  EXPECT_EQ(contents("settings"),
            R"(games.json: { "games": [ "all", { "name": "SevenS_5R", "bundles": [ "game_sevens_5r" ] } ,)"
            R"( { "name": "Tides", "bundles": [ "game_tides" ] } ] } )");
}

TEST_F(ContentServerTest, DrawsTheWordsInPictures) {
  const std::string picture = R"(<svg width="100" height="100"><g><text x="50" y="90" font-size="100" fill="#FF0000")"
                              R"( text-anchor="middle">H</text></g></svg>)";
  const auto drawn = PictureFile(Practice::WithOutlines(picture)).Load({100, 100});
  const auto at = [&](int x, int y) { return drawn.pixels[static_cast<size_t>(y) * 100 + x]; };
  EXPECT_EQ(at(50, 55).r, 255) << "the bar of the H";
  EXPECT_EQ(at(50, 80).a, 0) << "below it";
  int left = 0, right = 99;
  while (at(left, 55).a == 0) ++left;
  while (at(right, 55).a == 0) --right;
  EXPECT_NEAR(left, 99 - right, 3);
  EXPECT_GT(right - left, 50);
  const auto outlined = PictureFile(Practice::WithOutlines(R"(<svg width="100" height="100"><text x="50" y="80")"
                                                           R"( font-size="80" text-anchor="middle" stroke="#FF0000")"
                                                           R"( stroke-width="20">I</text></svg>)"))
                            .Load({100, 100});
  const auto isDrawn = [&](int x, int y) { return outlined.pixels[static_cast<size_t>(y) * 100 + x].a != 0; };
  int side = 0, foot = 99;
  while (!isDrawn(side, 50)) ++side;
  while (!isDrawn(50, foot)) --foot;
  EXPECT_FALSE(isDrawn(side + 1, foot - 1)) << "corners are round";
}
