#include <gtest/gtest.h>
#include <pwd.h>
#include <unistd.h>

#include <cmath>
#include <cstdlib>

#include "TemporaryFolder.h"
#include "platform/Files.h"
#include "platform/Log.h"
#include "platform/device/Device.h"
#include "platform/storage/Folders.h"
#include "platform/storage/Settings.h"

using Platform::Settings;

class SettingsTest : public testing::Test {
 protected:
  std::string log;
  const Platform::Log::Listener listener{Platform::Log::Written,
                                         [this](Platform::LogLevel, const std::string& text) { log += text + "\n"; }};
  const TemporaryFolder folder;
};

TEST_F(SettingsTest, SurviveARestart) {
  Settings::Load();
  EXPECT_EQ(Settings::GetText("LastAssetMapTimestamp", "0"), "0");
  Settings::Set("appVolume", 1.0f);
  Settings::Set("iOSPromptProjected", 1);
  Settings::Set("logSessionId", "a \"quoted\"\n\u20ac");
  Settings::Set("broken", INFINITY);
  Settings::Set("productId", "coins");
  Settings::Delete("productId");
  Platform::Device::Paused(true);  // the player turns away, and the app is never seen again
  Settings::Load();
  EXPECT_EQ(Settings::GetFloat("appVolume"), 1.0f);
  EXPECT_EQ(Settings::GetInt("iOSPromptProjected"), 1);
  EXPECT_EQ(Settings::GetText("iOSPromptProjected", "no text"), "no text");
  EXPECT_EQ(Settings::GetText("logSessionId"), "a \"quoted\"\n\u20ac");
  EXPECT_EQ(Settings::GetFloat("broken"), INFINITY);
  EXPECT_FALSE(Settings::Has("productId"));
  EXPECT_EQ(log, "");
}

// Or a stranger would have it as soon as somebody tries out his server.
TEST_F(SettingsTest, ALoginBelongsToTheServerThatGaveIt) {
  const auto loginOn = [&](const char* server, const char* device) {
    Platform::Folders::data = Platform::Folders::Of(server, folder.path / device);
    Settings::Load();
    return Settings::GetText("PreviousSessionToken");
  };
  const auto signIn = [](const char* token) {
    Settings::Set("PreviousSessionToken", token);
    Settings::Save();
  };
  EXPECT_EQ(loginOn("", "new"), "");
  signIn("practice");
  EXPECT_EQ(loginOn("wss://casino.example", "new"), "");

  Platform::Folders::data = folder.path / "old";  // from when all servers shared one folder
  signIn("casino");
  EXPECT_EQ(loginOn("", "old"), "casino");
  signIn("practice");
  EXPECT_EQ(loginOn("wss://casino.example", "old"), "casino");
  EXPECT_EQ(loginOn("wss://stranger.example", "old"), "");
  signIn("stranger");
  EXPECT_EQ(loginOn("wss://casino.example", "old"), "casino");
  EXPECT_EQ(loginOn("", "old"), "practice");
}

TEST_F(SettingsTest, AFullDiskLosesNothing) {
  Settings::Load();
  Settings::Set("appVolume", 0.5f);
  Settings::Save();
  const std::string before = Platform::ReadFile(folder.path / "settings.json");

  std::filesystem::create_symlink("/dev/full", folder.path / "settings.json.new");
  Settings::Set("appVolume", 1.0f);
  Settings::Save();
  EXPECT_NE(log, "");
  EXPECT_EQ(Platform::ReadFile(folder.path / "settings.json"), before);
  EXPECT_EQ(Settings::GetFloat("appVolume"), 1.0f);

  Settings::Save();  // there is room again
  Settings::Load();
  EXPECT_EQ(Settings::GetFloat("appVolume"), 1.0f);
}

TEST_F(SettingsTest, DownloadsMakeRoomForThem) {
  Platform::Folders::cache = folder.path / "cache";
  Platform::WriteFile(Platform::Folders::cache / "bundle", "much");
  Settings::Load();
  Settings::Set("appVolume", 0.5f);
  std::filesystem::create_symlink("nowhere/at/all", folder.path / "settings.json.new");
  Settings::Save();
  EXPECT_TRUE(exists(Platform::Folders::cache)) << "it is not room that is missing";
  std::filesystem::create_symlink("/dev/full", folder.path / "settings.json.new");
  Settings::Save();
  Settings::Load();
  EXPECT_EQ(Settings::GetFloat("appVolume"), 0.5f);
  EXPECT_FALSE(exists(Platform::Folders::cache));
}

TEST_F(SettingsTest, ADamagedFileCountsAsNone) {
  for (const std::string& file : {std::string(R"({"appVolume":0.5,"productId")"), std::string(200'000, '[')}) {
    log.clear();
    Platform::WriteFile(folder.path / "settings.json", file);
    Settings::Load();
    EXPECT_FALSE(Settings::Has("appVolume"));
    EXPECT_NE(log, "");
  }
}

// Whoever has the token plays as this player.
TEST_F(SettingsTest, TheLoginIsKeptSecret) {
  Settings::Load();
  Settings::Set("PreviousSessionToken", "c0ffee");
  Settings::Save();
  for (const auto& file : std::filesystem::directory_iterator(folder.path)) {
    EXPECT_EQ(Platform::ReadFile(file).find("c0ffee"), std::string::npos) << file.path();
    EXPECT_EQ(file.status().permissions(), std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
  }
  Settings::Load();
  EXPECT_EQ(Settings::GetText("PreviousSessionToken"), "c0ffee");

  Platform::Log::Error(R"(Sending {"appToken":"c0ffee"})");
  EXPECT_EQ(log, "Sending {\"appToken\":\"***\"}\n");

  // Whoever has only that file has nothing. The player logs in again.
  remove(folder.path / "key");
  Settings::Load();
  EXPECT_FALSE(Settings::Has("PreviousSessionToken"));
}

// The player has started the app twice.
TEST_F(SettingsTest, AFolderBelongsToOneApp) {
  EXPECT_TRUE(Platform::Folders::Claim(folder.path));
  EXPECT_FALSE(Platform::Folders::Claim(folder.path));
  EXPECT_TRUE(Platform::Folders::Claim("/dev/null/unwritable")) << "nothing is overwritten there";
}

// Elsewhere another user could have put it there before.
TEST_F(SettingsTest, TheAccountLiesWithThePlayersOwnFiles) {
  const std::filesystem::path own = getpwuid(getuid())->pw_dir;
  const auto homeWith = [](const char* data, const char* home) {
    for (const auto& [name, value] : {std::pair("XDG_DATA_HOME", data), {"HOME", home}}) {
      value ? setenv(name, value, 1) : unsetenv(name);
    }
    return Platform::Folders::Home();
  };
  EXPECT_EQ(homeWith("/data", "/home/ann"), "/data");
  EXPECT_EQ(homeWith(nullptr, "/home/ann"), "/home/ann/.local/share");
  EXPECT_EQ(homeWith("", "/home/ann"), "/home/ann/.local/share");
  EXPECT_EQ(homeWith(nullptr, nullptr), own / ".local/share");
  EXPECT_EQ(homeWith("", ""), own / ".local/share");
}
