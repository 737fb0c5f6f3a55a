#include "PracticeServer.h"

#include <fmt/format.h>

#include <fstream>
#include <sstream>

#include "ContentServer.h"
#include "Feature.h"
#include "GameServer.h"
#include "platform/Log.h"
#include "web/WebServer.h"

namespace Practice {

static constexpr std::string_view bundleFolder = "/bundles/";
static constexpr std::string_view letterFolder = "/letters/";  // the links in the casino's letters
static constexpr std::string_view pictureFolder = "/people/";  // of those who play here, too

struct PracticeServer::Servers {
  Servers(const std::filesystem::path& folder, std::uint64_t seed)
      : content(ContentServer::Of(folder / "content")),
        people(folder / "server/people"),
        game(folder / "server/data", seed) {
    game.address = fmt::format("http://127.0.0.1:{}", web->Port());
    game.describeContent = [this] { return content.Describe(game.address + std::string(bundleFolder)); };
    game.send = [this](WebServer::Player player, const std::string& text) {
      if (isSilent) return;
      const auto isNext = [&](std::string& command) {
        const bool is = !command.empty() && text.find("\"" + command + "\"") != std::string::npos;
        if (is) command.clear();
        return is;
      };
      if (isNext(damagedCommand)) return web->Send(player, text.substr(0, text.size() / 2));
      web->Send(player, isNext(distortion.command) ? Distort(text) : text);
    };
    web->onGet = [this](const std::string& path) { return Download(path); };
    web->onOpen = [this](WebServer::Player player) { game.Greet(player); };
    web->onClose = [this](WebServer::Player player) { game.Leave(player); };
    web->onText = [this](WebServer::Player player, const std::string& text) {
      try {
        game.Hear(player, text);
      } catch (const std::exception& fault) {
        Platform::Log::Warning(std::string("The practice server does not understand a client: ") + fault.what());
      }
    };
  }

  std::string Distort(const std::string& text) const {
    Json message = Json::Parse(text);
    Json* place = &message;
    std::istringstream names(distortion.path);
    for (std::string name; std::getline(names, name, '.');) {
      place = place->IsList() ? &(*place)[std::stoi(name)] : &(*place)[name];
    }
    *place = Json::Parse("{\"value\": " + distortion.value + "}")["value"];
    return message.Write();
  }

  std::shared_ptr<const std::string> Download(const std::string& path) {
    if (path.starts_with(letterFolder)) {
      game.OpenLink(path.substr(letterFolder.size()));
      return std::make_shared<std::string>("Thank you. You can go back to the casino now.");
    }
    if (path.starts_with(pictureFolder)) {
      const std::filesystem::path picture = people / std::filesystem::path(path).filename();
      std::ifstream file(picture, std::ios::binary);
      return file ? std::make_shared<std::string>(std::istreambuf_iterator(file), std::istreambuf_iterator<char>())
                  : nullptr;
    }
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

  ContentServer& content;
  std::filesystem::path people;
  GameServer game;
  bool isSilent = false;
  std::string damagedCommand, failingDownload, damagedDownload;
  struct {
    std::string command, path, value;
  } distortion;
  const std::unique_ptr<WebServer> web = WebServer::Make();
};

PracticeServer::PracticeServer(const std::filesystem::path& folder, std::uint64_t seed)
    : servers(std::make_unique<Servers>(folder, seed)), poller([this] {
        if (!servers->content.IsReady()) return;
        servers->web->Poll();
        servers->game.PassTime(0);
      }) {}

PracticeServer::~PracticeServer() = default;

std::string PracticeServer::Url() const { return fmt::format("ws://127.0.0.1:{}", servers->web->Port()); }

std::int64_t PracticeServer::Coins() const {
  const Player* const player = servers->game.LastPlayer();
  return player ? player->Has("Coins") : 0;
}
PracticeServer::Won PracticeServer::WonAt(const std::string& machine) const {
  Player* const player = servers->game.LastPlayer();
  if (!player) return {};
  const Json seat = (*player)["machines"]["seats"][machine];
  const std::string& last = seat["lastSpin"]["Location"]["Game"].Text();
  const std::string& part = last == "Base" ? seat["lastSpin"]["NextLocation"]["Game"].Text() : last;
  const std::int64_t inAll = seat["inAll"].Long();
  return {inAll, inAll - (part == "Base" ? 0 : seat["parts"][part]["won"].Long())};
}
void PracticeServer::SetCoins(std::int64_t coins) { Give("Coins", coins - Coins()); }
void PracticeServer::Give(const std::string& kind, std::int64_t amount) {
  Player* const player = servers->game.LastPlayer();
  if (!player) throw std::logic_error("nobody has signed in yet who could be given " + kind);
  player->Give({{kind, {{"amount", amount}}}});
}

void PracticeServer::CountSpins(const std::string& machine, int count, std::int64_t win) {
  Player* const player = servers->game.LastPlayer();
  if (!player) return;
  Json panels;
  const Json spin = {{"SpinResult", {{"Winnings", {{"Total", win}}}}}};
  servers->game.Tell([&](Feature& feature) {
    feature.InGame(*player, machine, panels);
    for (int i = 0; i < count; ++i) feature.SpinPlayed(*player, spin);
  });
}

void PracticeServer::DealNext(const std::vector<std::string>& outcomes) {
  servers->game.nextOutcomes.assign(outcomes.begin(), outcomes.end());
}
void PracticeServer::DealLineWinsBesides(bool besides) { servers->game.dealsLineWins = besides; }
void PracticeServer::DealAlways(const std::string& outcome) { servers->game.usualOutcome = outcome; }
void PracticeServer::Seed(std::uint64_t seed) { servers->game.random = Engine::Random(seed); }
void PracticeServer::PassTime(double seconds) {
  servers->web->Poll();  // who has gone meanwhile misses it
  servers->game.PassTime(seconds);
}
void PracticeServer::RefuseNext(const std::string& command) { servers->game.refusedCommands.insert(command); }
void PracticeServer::DamageNextAnswer(const std::string& command) { servers->damagedCommand = command; }
void PracticeServer::DistortNext(const std::string& command, const std::string& path, const std::string& value) {
  servers->distortion = {command, path, value};
}
void PracticeServer::FailNextDownload(const std::string& bundle) { servers->failingDownload = bundle; }
void PracticeServer::DamageNextDownload(const std::string& bundle) { servers->damagedDownload = bundle; }
int PracticeServer::Acknowledged(const std::string& passThrough) const {
  const auto known = servers->game.acknowledged.find(passThrough);
  return known == servers->game.acknowledged.end() ? 0 : static_cast<int>(known->second.size());
}
void PracticeServer::ReadLetters(std::function<void(const std::string& to, const std::string& text)> reader) {
  servers->game.onLetter = std::move(reader);
}
void PracticeServer::FollowLink(const std::string& letter) {
  const size_t link = letter.find(letterFolder);
  if (link != letter.npos) servers->Download(letter.substr(link));
}
void PracticeServer::AdWatched(const std::string& placement, const std::string& machine) {
  servers->game.AdWatched(placement, machine);
}
void PracticeServer::SetTalkative(bool talkative) { servers->game.isTalkative = talkative; }
void PracticeServer::SetSilent(bool silent) { servers->isSilent = silent; }
void PracticeServer::DropConnections() { servers->web->DropAll(); }

void PracticeServer::EndSessions(const std::string& reason) {
  servers->game.Announce(reason);
  servers->web->CloseAll();
}

}  // namespace Practice
