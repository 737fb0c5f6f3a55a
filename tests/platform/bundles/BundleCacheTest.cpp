#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>

#include "platform/Files.h"
#include "platform/Log.h"
#include "platform/bundles/BundleCache.h"

using Platform::BundleCache;
using Platform::Hash128;

using Names = std::vector<std::string>;

class BundleCacheTest : public testing::Test {
 protected:
  ~BundleCacheTest() override { std::filesystem::remove_all(home); }

  void Store(const std::string& name, const std::string& bytes) const { cache.Store(name, Hash128::Of(bytes), bytes); }
  bool Has(const std::string& name, const std::string& bytes) const { return cache.Has(name, Hash128::Of(bytes)); }
  Names Stored() const {
    Names names = cache.Names();
    std::sort(names.begin(), names.end());
    return names;
  }

  const std::filesystem::path home = testing::TempDir() + "BundleCacheTest" + std::to_string(getpid());
  const BundleCache cache{home / "cache"};
};

TEST_F(BundleCacheTest, KeepsAndClearsBundles) {
  EXPECT_EQ(Stored(), Names());
  EXPECT_EQ(cache.Load("pets", Hash128::Of("old")), std::nullopt);
  for (const char* name : {"pets", "bingo", "hud~hd"}) {
    Store(name, "old");
    Store(name, "new");
  }
  EXPECT_EQ(Stored(), Names({"bingo", "hud~hd", "pets"}));
  EXPECT_EQ(cache.Load("pets", Hash128::Of("old")), "old");

  cache.ClearOthers("pets", Hash128::Of("new"));
  EXPECT_TRUE(Has("pets", "new") && !Has("pets", "old") && Has("bingo", "old"));
  cache.Clear("bingo");
  EXPECT_EQ(Stored(), Names({"hud~hd", "pets"}));
  EXPECT_TRUE(cache.ClearAll());
  EXPECT_EQ(Stored(), Names());
  Store("pets", "again");
  EXPECT_TRUE(Has("pets", "again"));
}

TEST_F(BundleCacheTest, AFolderThatCannotBeReadIsEmpty) {
  std::filesystem::create_directories(home);
  std::filesystem::create_directory_symlink(home / "cache", home / "cache");
  EXPECT_FALSE(Has("pets", "old"));
  EXPECT_EQ(cache.Load("pets", Hash128::Of("old")), std::nullopt);
  EXPECT_THROW(Store("pets", "old"), std::exception);
}

TEST_F(BundleCacheTest, NamesFromServersStayInsideTheCache) {
  std::string log;
  const Platform::Log::Listener listener(Platform::Log::Written,
                                         [&](Platform::LogLevel, const std::string& text) { log += text; });
  const Hash128 version = Hash128::Of("secret");
  Platform::WriteFile(home / "outside" / version.Text(), "secret");
  Store("pets", "old");
  for (const std::string& name :
       {std::string("../outside"), (home / "outside").string(), std::string(".."), std::string("."), std::string(),
        std::string("pets/../../outside"), std::string("..\\outside"), std::string("..\0x", 4)}) {
    log.clear();
    EXPECT_FALSE(cache.Has(name, version));
    EXPECT_EQ(cache.Load(name, version), std::nullopt);
    EXPECT_THROW(cache.Store(name, version, "secret"), std::exception);
    cache.ClearOthers(name, Hash128());
    cache.Clear(name);
    EXPECT_NE(log, "");
  }
  EXPECT_EQ(Platform::ReadFile(home / "outside" / version.Text()), "secret");
  EXPECT_TRUE(Has("pets", "old"));
}
