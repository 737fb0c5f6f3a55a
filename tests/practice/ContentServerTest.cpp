#include <fmt/ranges.h>

#include "WorldTest.h"
#include "base/NetworkUtils.h"
#include "platform/Files.h"
#include "platform/bundles/BundleArchive.h"
#include "platform/bundles/Hash128.h"
#include "practice/server/ContentServer.h"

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
  const Practice::Json map = server.Describe("http://here/")["map"][0];
  const auto manifest = server.File(map["fileName"].Text());
  EXPECT_EQ(Platform::Hash128::Of(*manifest).Text(), map["hash"].Text());

  const Platform::BundleArchive archive(*manifest);
  const std::string list(archive.Contents().begin()->second);
  std::string needs;
  for (const auto& bundle : NetworkUtils::TransformResponseData(list)["bundles"].ChildData()) {
    const std::string name = bundle["name"].GetStringData();
    EXPECT_EQ(Platform::Hash128::Of(*server.File(name)).Text(), bundle["hash"].GetStringData());
    needs += name + ":";
    for (const std::string& needed : bundle["all"].GetStringArrayData()) needs += " " + needed;
    needs += "\n";
  }
  EXPECT_EQ(needs, "game: shared symbols\nshared:\nsymbols: game shared\n");
  EXPECT_FALSE(server.File("../ContentServerTest/game"));
}

TEST_F(ContentServerTest, FillsInTheNamesOfGames) {
  const std::filesystem::path folder = testing::TempDir() + "ContentServerTestGames";
  std::filesystem::remove_all(folder);
  Platform::WriteFile(folder / "lobby_$game_now/bundle.json", R"({"dependencies": ["art_$game", "shared"]})");
  Platform::WriteFile(folder / "lobby_$game_now/Tile_$Game.json", "$game $Game");
  Platform::WriteFile(folder / "lobby_$game_now/sky.svg", "blue");
  Platform::WriteFile(folder / "lobby_sevens_5r_now/bundle.json", R"({"game": "SevenS_5R", "dependencies": ["fire"]})");
  Platform::WriteFile(folder / "lobby_sevens_5r_now/sky.svg", "red");

  const Practice::ContentBundle bundle(folder / "lobby_sevens_5r_now");
  EXPECT_EQ(bundle.files.at("Tile_SevenS_5R.json"), "sevens_5r SevenS_5R");
  EXPECT_EQ(bundle.files.at("sky.svg"), "red");
  EXPECT_EQ(fmt::format("{}", fmt::join(bundle.dependencies, " ")), "art_sevens_5r shared fire");
  for (const std::string& needed : bundle.dependencies) Platform::WriteFile(folder / needed / "coin.svg", "<svg/>");
  ContentServer server(folder);
  EXPECT_EQ(*server.File("lobby_sevens_5r_now"), bundle.Pack());
  EXPECT_FALSE(server.File("lobby_$game_now"));  // it is no bundle itself
}
