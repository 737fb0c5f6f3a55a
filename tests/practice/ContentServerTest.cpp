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
