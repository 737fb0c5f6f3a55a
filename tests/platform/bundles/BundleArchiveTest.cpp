#include <gtest/gtest.h>

#include <fstream>

#include "platform/bundles/BundleArchive.h"
#include "platform/bundles/Hash128.h"

using Platform::BundleArchive;
using Platform::Hash128;

static const BundleArchive::Files files = {
    {"Reel.prefab.json", "{}"}, {"symbols/Größe 1.svg", "<svg/>"}, {"empty.txt", ""}};

TEST(BundleArchiveTest, GivesBackWhatWasPacked) {
  const BundleArchive archive(BundleArchive::Pack(files));
  EXPECT_EQ(archive.Contents(), files);
  EXPECT_TRUE(BundleArchive(BundleArchive::Pack(BundleArchive::Files())).Contents().empty());
}

TEST(BundleArchiveTest, OpensAFolderAsIfItWerePacked) {
  const std::filesystem::path folder = testing::TempDir() + "BundleArchiveTest";
  std::filesystem::remove_all(folder);
  std::filesystem::create_directories(folder / "symbols");
  for (const auto& [name, bytes] : files) std::ofstream(folder / std::filesystem::path(name)) << bytes;
  std::ofstream(folder / ".hidden") << "left by an editor";

  EXPECT_EQ(BundleArchive::Load(folder)->Contents(), files);
  EXPECT_EQ(BundleArchive::Pack(folder), BundleArchive::Pack(files));
  std::ofstream(folder.string() + ".bundle") << BundleArchive::Pack(folder);
  EXPECT_EQ(BundleArchive::Load(folder.string() + ".bundle")->Contents(), files);
  EXPECT_THROW(BundleArchive::Load(folder / "missing"), std::exception);
}

// Also with the sanitizers watching, whatever is damaged is either noticed or still lies within the archive.
TEST(BundleArchiveTest, RefusesWhatIsDamaged) {
  const std::string whole = BundleArchive::Pack(files);
  for (size_t size = 0; size < whole.size(); ++size) {
    EXPECT_THROW(BundleArchive(whole.substr(0, size)), std::exception) << size;
  }
  EXPECT_THROW(BundleArchive(whole + "more"), std::exception);
  for (size_t place = 0; place < whole.size(); ++place) {
    std::string damaged = whole;
    damaged[place] = static_cast<char>(damaged[place] ^ 0xff);
    try {
      const BundleArchive archive(damaged);
      size_t size = 0;
      for (const auto& [name, bytes] : archive.Contents()) size += name.size() + std::string(bytes).size();
      EXPECT_LT(size, whole.size());
    } catch (const std::runtime_error&) {
    }
  }
}

TEST(BundleArchiveTest, RefusesNamesThatLeaveTheBundle) {
  for (const char* name :
       {"", "/etc/passwd", "../up", "a/../../up", "a//b", "a/", "a\\b", "c:file", "line\nbreak", "."}) {
    EXPECT_THROW(BundleArchive::Pack(BundleArchive::Files{{name, ""}}), std::exception) << name;
  }
  std::string archive = BundleArchive::Pack(BundleArchive::Files{{"ab/up", ""}});
  archive.replace(archive.find("ab/up"), 2, "..");
  EXPECT_THROW(BundleArchive{archive}, std::exception);
}

TEST(Hash128Test, IsTheBeginningOfTheDigest) {
  const Hash128 hash = Hash128::Of("abc");
  EXPECT_EQ(hash.Text(), "ba7816bf8f01cfea414140de5dae2223");
  EXPECT_EQ(Hash128::Parse(hash.Text()), hash);
  EXPECT_EQ(Hash128::Parse("BA7816BF8F01CFEA414140DE5DAE2223"), hash);
  EXPECT_TRUE(Hash128::Parse(std::string(32, '0'))->IsZero());
  for (const char* text : {"", "ba7816bf", "ba7816bf8f01cfea414140de5dae222", "ba7816bf8f01cfea414140de5dae222g",
                           "-a7816bf8f01cfea414140de5dae2223", "ba7816bf8f01cfea414140de5dae22230"}) {
    EXPECT_EQ(Hash128::Parse(text), std::nullopt) << text;
  }
}
