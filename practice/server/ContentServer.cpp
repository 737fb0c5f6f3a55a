#include "ContentServer.h"

#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <sstream>

#include "SvgLetters.h"
#include "engine/text/Format.h"
#include "platform/Log.h"
#include "platform/LowerCase.h"
#include "platform/bundles/BundleArchive.h"
#include "platform/bundles/Hash128.h"

namespace Practice {

using Platform::BundleArchive;
using Platform::Hash128;

static const std::string manifestName = "practice_manifest";

static Json NotesIn(const std::filesystem::path& folder) {
  const std::filesystem::path file = folder / "bundle.json";
  return std::filesystem::exists(file) ? Json::Read(file) : Json();
}

ContentBundle::Games ContentBundle::GamesIn(const std::filesystem::path& content) {
  Games games;
  std::error_code isMissing;
  for (const auto& folder : std::filesystem::directory_iterator(content, isMissing)) {
    const std::string name = folder.path().filename().string();
    if (!name.starts_with("game_") || name == "game_$game") continue;
    const std::string game = NotesIn(folder)["game"].Text(), id = Platform::LowerCase(game);
    if (name != "game_" + id) {
      Platform::Log::Error(name + "/bundle.json does not say which game that is, as in {\"game\": \"IvrKss_5R\"}");
    } else {
      games[id] = game;
    }
  }
  return games;
}

static std::string Named(std::string_view text, const std::string& id, const std::string& game) {
  return Engine::ReplaceAll(Engine::ReplaceAll(text, "$Game", game), "$game", id);
}

static std::string WithLinesForEach(const ContentBundle::Games& games, std::string_view text) {
  if (games.empty() || text.find("$Game") == text.npos) return std::string(text);
  std::string lines;
  while (!text.empty()) {
    const std::string_view line = text.substr(0, std::min(text.find('\n'), text.size() - 1) + 1);
    text.remove_prefix(line.size());
    if (line.find("$Game") == line.npos) {
      lines += line;
    } else {
      for (const auto& [id, game] : games) lines += Named(line, id, game);
    }
  }
  return lines;
}

ContentBundle::ContentBundle(const std::filesystem::path& folder, const Games& games) {
  const Json says = NotesIn(folder);
  const auto forAllGames = [&](const std::string& id) {
    return folder.parent_path() / Engine::ReplaceAll(folder.filename().string(), id, "$game");
  };
  std::string game = says["game"].Text();
  for (const auto& [id, name] : games) {
    if (game.empty() && forAllGames(id) != folder && std::filesystem::exists(forAllGames(id))) game = name;
  }
  if (!game.empty()) {
    const std::string id = Platform::LowerCase(game);
    if (forAllGames(id) == folder) throw std::runtime_error(folder.string() + " does not belong to the game " + game);
    const ContentBundle all(forAllGames(id), {});
    for (const auto& [name, content] : all.files) files[Named(name, id, game)] = Named(content, id, game);
    for (const std::string& needed : all.dependencies) dependencies.push_back(Named(needed, id, game));
  }
  if (std::filesystem::exists(folder)) {
    const BundleArchive own(BundleArchive::Pack(folder));
    for (const auto& [name, content] : own.Contents()) {
      files[name] = WithLinesForEach(games, content);
      if (name.ends_with(".svg")) files[name] = WithOutlines(std::move(files[name]));
    }
  }
  for (const Json& needed : says["dependencies"].Items()) dependencies.push_back(needed.Text());
}

std::string ContentBundle::Pack() const {
  return BundleArchive::Pack(BundleArchive::Files(files.begin(), files.end()));
}

ContentServer& ContentServer::Of(const std::filesystem::path& folder) {
  static std::map<std::filesystem::path, ContentServer> all;
  return all.try_emplace(folder, folder).first->second;
}

void ContentServer::PackAside() {
  packed.reset(std::tmpfile());
  const std::unique_ptr<std::FILE, int (*)(std::FILE*)> list(std::tmpfile(), &std::fclose);
  if (!packed || !list) return;  // then each packs for itself
  const pid_t other = fork();
  if (other == 0) {
    Pack();
    for (const auto& [name, bundle] : bundles) {
      fmt::print(list.get(), "{} {} {} {}\n", name, bundle.begin, bundle.size, bundle.hash);
    }
    std::fflush(list.get());
    _exit(0);
  }
  waitpid(other, nullptr, 0);
  std::rewind(list.get());
  for (char line[1024]; std::fgets(line, sizeof line, list.get());) {
    std::istringstream words(line);
    std::string name;
    Bundle bundle;
    words >> name >> bundle.begin >> bundle.size >> bundle.hash;
    bundles[name] = bundle;
  }
}

Json ContentServer::Describe(const std::string& location) {
  if (bundles.empty()) Pack();
  const Json manifest = {{"location", location}, {"fileName", manifestName}, {"hash", bundles.at(manifestName).hash}};
  return {{"maxSimultaneousDownloads", 6}, {"stallErrorLimit", 3}, {"map", Json::List{manifest}}};
}

std::shared_ptr<const std::string> ContentServer::File(const std::string& name) {
  if (bundles.empty()) Pack();
  const auto found = bundles.find(name);
  if (found == bundles.end()) return nullptr;
  const auto bytes = std::make_shared<std::string>(found->second.size, '\0');
  for (size_t done = 0; done < bytes->size();) {  // without a place in the file, which copies of this program share
    const ssize_t read = pread(fileno(packed.get()), bytes->data() + done, bytes->size() - done,
                               found->second.begin + static_cast<long>(done));
    if (read <= 0) throw std::runtime_error("the packed bundle " + name + " cannot be read");
    done += static_cast<size_t>(read);
  }
  return bytes;
}

void ContentServer::Pack() {
  if (!packed) packed.reset(std::tmpfile());
  if (!packed) throw std::runtime_error("there is no room to pack the practice content");
  const ContentBundle::Games games = ContentBundle::GamesIn(folder);
  std::set<std::string> names;
  std::error_code isMissing;  // then there is nothing to serve
  for (const auto& bundle : std::filesystem::directory_iterator(folder, isMissing)) {
    const std::string name = bundle.path().filename().string();
    if (!bundle.is_directory()) continue;
    if (name.find("$game") == name.npos) {
      names.insert(name);
    } else {
      for (const auto& [id, game] : games) names.insert(Engine::ReplaceAll(name, "$game", id));
    }
  }
  for (const std::string& name : names) {
    const ContentBundle content(folder / name, games);
    Add(name, content.Pack(), content.dependencies);
  }
  Add(manifestName, BundleArchive::Pack({{"AssetBundleManifest.json", MakeManifest()}}), {});
}

void ContentServer::Add(const std::string& name, const std::string& bytes,
                        const std::vector<std::string>& dependencies) {
  const long begin = std::ftell(packed.get());
  if (std::fwrite(bytes.data(), 1, bytes.size(), packed.get()) != bytes.size() || std::fflush(packed.get()) != 0) {
    throw std::runtime_error("there is no room to pack the practice content");
  }
  bundles[name] = {begin, bytes.size(), Hash128::Of(bytes).Text(), dependencies};
}

std::string ContentServer::MakeManifest() const {
  Json manifest = {{"bundles", Json::List()}};
  for (const auto& [name, bundle] : bundles) {
    std::set<std::string> all;
    CollectDependencies(name, all);
    all.erase(name);
    manifest["bundles"].Add({{"name", name},
                             {"hash", bundle.hash},
                             {"direct", bundle.dependencies},
                             {"all", std::vector(all.begin(), all.end())}});
  }
  return manifest.Write();
}

void ContentServer::CollectDependencies(const std::string& name, std::set<std::string>& all) const {
  if (!bundles.contains(name)) return;
  for (const std::string& needed : bundles.at(name).dependencies) {
    if (!bundles.contains(needed)) Platform::Log::Error(name + " needs the bundle " + needed + ", which is not there");
    if (all.insert(needed).second) CollectDependencies(needed, all);
  }
}

}  // namespace Practice
