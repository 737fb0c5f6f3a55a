#include "PracticeServer.h"

#include <fmt/format.h>

#include "ContentServer.h"
#include "GameServer.h"
#include "WebServer.h"
#include "platform/Log.h"

namespace Practice {

static constexpr std::string_view bundleFolder = "/bundles/";

struct PracticeServer::Servers {
  Servers(const std::filesystem::path& folder, std::uint64_t seed)
      : content(folder / "content"), game(folder / "server/data", seed) {
    game.describeContent = [this](Message& assetMap) {
      content.Describe(assetMap, fmt::format("http://127.0.0.1:{}{}", web.Port(), bundleFolder));
    };
    web.onGet = [this](const std::string& path) { return Download(path); };
    web.onOpen = [this](WebServer::Player player) { Send(player, game.Greet()); };
    web.onText = [this](WebServer::Player player, const std::string& text) {
      try {
        Send(player, game.Answer(text));
      } catch (const std::exception& fault) {
        Platform::Log::Warning(std::string("The practice server does not understand a client: ") + fault.what());
      }
    };
  }

  void Send(WebServer::Player player, const GameServer::Texts& texts) {
    if (isSilent) return;
    for (const std::string& text : texts) web.Send(player, text);
  }

  std::shared_ptr<const std::string> Download(const std::string& path) {
    if (!path.starts_with(bundleFolder)) return nullptr;
    const std::string name = path.substr(bundleFolder.size());
    if (name == failingDownload) {
      failingDownload.clear();
      throw std::runtime_error("this download is to fail");
    }
    const auto file = content.File(name);
    if (name != damagedDownload) return file;
    damagedDownload.clear();
    return std::make_shared<std::string>(*file, 0, file->size() / 2);
  }

  ContentServer content;
  GameServer game;
  bool isSilent = false;
  std::string failingDownload, damagedDownload;
  WebServer web;
};

PracticeServer::PracticeServer(const std::filesystem::path& folder, std::uint64_t seed)
    : servers(std::make_unique<Servers>(folder, seed)), poller([this] { servers->web.Poll(); }) {}

PracticeServer::~PracticeServer() = default;

std::string PracticeServer::Url() const { return fmt::format("ws://127.0.0.1:{}", servers->web.Port()); }
std::int64_t PracticeServer::Coins() const { return servers->game.Coins(); }
void PracticeServer::SetCoins(std::int64_t coins) { servers->game.SetCoins(coins); }

void PracticeServer::DealNext(const std::vector<std::string>& outcomes) {
  servers->game.nextOutcomes.assign(outcomes.begin(), outcomes.end());
}
void PracticeServer::RefuseNext(const std::string& command) { servers->game.refusedCommand = command; }
void PracticeServer::FailNextDownload(const std::string& bundle) { servers->failingDownload = bundle; }
void PracticeServer::DamageNextDownload(const std::string& bundle) { servers->damagedDownload = bundle; }
void PracticeServer::AdWatched(const std::string& placement) {
  for (const std::string& text : servers->game.AdWatched(placement)) servers->web.SendAll(text);
}
void PracticeServer::SetSilent(bool silent) { servers->isSilent = silent; }
void PracticeServer::DropConnections() { servers->web.DropAll(); }

void PracticeServer::EndSessions(const std::string& reason) {
  servers->web.SendAll(servers->game.Event(reason));
  servers->web.CloseAll();
}

}  // namespace Practice
