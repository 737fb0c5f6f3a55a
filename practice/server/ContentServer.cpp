#include "ContentServer.h"

#include <fmt/format.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>
#include <sstream>

#include "SvgLetters.h"
#include "engine/text/Format.h"
#include "platform/Log.h"
#include "platform/LowerCase.h"
#include "platform/MainThread.h"
#include "platform/bundles/BundleArchive.h"
#include "platform/bundles/Hash128.h"

namespace Practice {

using Platform::BundleArchive;
using Platform::Hash128;

static const std::string manifestName = "manifest";

ContentFolders::ContentFolders(const std::filesystem::path& content) {
  std::error_code isMissing;  // then there is nothing to serve
  const auto add = [&](const std::filesystem::path& below, const std::string& game) {
    for (const auto& folder : std::filesystem::directory_iterator(below, isMissing)) {
      const std::string name = folder.path().filename();
      if (!folder.is_directory()) continue;
      if (name.find(game) == name.npos) {
        Platform::Log::Error(folder.path().string() + " lacks \"" + game + "\" in its name");
      }
      bundles[name] = folder.path();
    }
  };
  add(content, "");
  if (!bundles.erase("games")) return;
  for (const auto& folder : std::filesystem::directory_iterator(content / "games")) {
    if (!folder.is_directory()) continue;
    const std::string game = folder.path().filename(), id = Platform::LowerCase(game);
    if (game != "$Game") games[id] = game;
    add(folder.path(), id);
  }
}

static std::string Named(std::string_view text, const std::string& id, const std::string& game) {
  return Engine::ReplaceAll(Engine::ReplaceAll(text, "$Game", game), "$game", id);
}

// What a list has for "$Game" it then has for each of them.
static std::string WithEntriesForEach(const std::map<std::string, std::string>& games, std::string_view text) {
  const size_t name = games.empty() ? text.npos : text.find("$Game");
  if (name == text.npos) return std::string(text);
  std::vector<size_t> entries;  // where that of each open list begins; none for an object
  for (size_t i = 0; i < name; ++i) {
    if (text[i] == '[' || text[i] == '{') entries.push_back(text[i] == '[' ? i + 1 : text.npos);
    if (text[i] == ']' || text[i] == '}') entries.pop_back();
    if (text[i] == ',' && !entries.empty() && entries.back() != text.npos) entries.back() = i + 1;
  }
  int depth = 0;  // within the entry
  for (; !entries.empty() && entries.back() == text.npos; ++depth) entries.pop_back();
  if (entries.empty()) throw std::runtime_error("$Game stands in no list");
  const size_t begin = entries.back();
  size_t end = name;
  for (; depth > 0 || (text[end] != ',' && text[end] != ']'); ++end) {
    depth += text[end] == '[' || text[end] == '{';
    depth -= text[end] == ']' || text[end] == '}';
  }
  std::string all;
  for (const auto& [id, game] : games)
    all += (all.empty() ? "" : ",") + Named(text.substr(begin, end - begin), id, game);
  return std::string(text.substr(0, begin)) + all + std::string(text.substr(end));
}

ContentBundle::ContentBundle(const ContentFolders& folders, const std::string& name) {
  const auto folder = folders.bundles.find(name);
  const bool hasFolder = folder != folders.bundles.end(),
             hasNotes = hasFolder && exists(folder->second / "bundle.json");
  const Json says = hasNotes ? Json::Read(folder->second / "bundle.json") : Json();
  const auto forAllGames = [&](const std::string& id) { return Engine::ReplaceAll(name, id, "$game"); };
  std::string game;
  for (const auto& [id, each] : folders.games) {
    if (forAllGames(id) != name && folders.bundles.contains(forAllGames(id))) game = each;
  }
  if (!game.empty()) {
    const std::string id = Platform::LowerCase(game);
    const ContentBundle all(folders, forAllGames(id));
    for (const auto& [file, content] : all.files) files[Named(file, id, game)] = Named(content, id, game);
    for (const std::string& needed : all.dependencies) dependencies.push_back(Named(needed, id, game));
  }
  if (hasFolder) {
    const BundleArchive own(BundleArchive::Pack(folder->second));
    for (const auto& [file, content] : own.Contents()) {
      files[file] = name.find("$game") == name.npos ? WithEntriesForEach(folders.games, content) : content;
      if (file.ends_with(".svg")) files[file] = WithOutlines(std::move(files[file]));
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

// The disk may be full.
static std::FILE* OpenFileInMemory() { return fdopen(memfd_create("practice content", MFD_CLOEXEC), "w+"); }

void ContentServer::PackAside() {
  packed.reset(OpenFileInMemory());
  const std::unique_ptr<std::FILE, int (*)(std::FILE*)> list(OpenFileInMemory(), &std::fclose);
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

// In a thread of its own: small devices have a single worker, and the first sounds wait for that.
std::jthread ContentServer::PackMeanwhile() {
  isReady = false;
  return std::jthread([this](const std::stop_token& end) {
    try {
      Pack(end);
    } catch (const std::exception&) {
      bundles.clear();  // who asks for it tries again, and hears why
    }
    Platform::PostToMainThread([this] { isReady = true; });
  });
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

void ContentServer::WriteTo(const std::filesystem::path& place) {
  if (bundles.empty()) Pack();
  create_directories(place);
  for (const auto& [name, bundle] : bundles) {
    std::ofstream file(place / name, std::ios::binary);
    if (!(file << *File(name) << std::flush)) throw std::runtime_error((place / name).string() + " cannot be written");
  }
}

void ContentServer::Pack(const std::stop_token& end) {
  if (!packed) packed.reset(OpenFileInMemory());
  if (!packed) throw std::runtime_error("there is no room to pack the practice content");
  const ContentFolders folders(folder);
  std::set<std::string> names;
  for (const auto& [name, place] : folders.bundles) {
    if (name.find("$game") == name.npos) {
      names.insert(name);
    } else {
      for (const auto& [id, game] : folders.games) names.insert(Engine::ReplaceAll(name, "$game", id));
    }
  }
  for (const std::string& name : names) {
    if (end.stop_requested()) return bundles.clear();
    const ContentBundle content(folders, name);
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
