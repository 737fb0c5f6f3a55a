#pragma once

#include <cstdio>
#include <filesystem>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <thread>
#include <vector>

#include "Json.h"

namespace Practice {

// The folders of the practice content. Each is a bundle, and has its name. Those of a game stand together in one that
// is called as its machine's table: "games/KlVnr_5R/game_klvnr_5r/".
struct ContentFolders {
  explicit ContentFolders(const std::filesystem::path& content);

  std::map<std::string, std::filesystem::path> bundles;
  std::map<std::string, std::string> games;  // by their names in small letters
};

// Others that a bundle needs are named in its "bundle.json":
//
//   {"dependencies": ["casino_shared_sprites"]}
//
// What every game's has stands in "games/$Game/", in the folder with "$game" in the place of the game's name: a file
// there has the name wherever it says "$Game", or "$game" in small letters. The game's own files go first. It needs no
// folder of its own for a bundle that has nothing but these.
//
// In the other bundles an entry of a list with "$Game" is there once for each game.
class ContentBundle {
 public:
  ContentBundle(const ContentFolders& folders, const std::string& name);
  std::string Pack() const;

  std::map<std::string, std::string> files;
  std::vector<std::string> dependencies;
};

// Serves the bundles of practice/content/, and the list of them all.
class ContentServer {
 public:
  explicit ContentServer(std::filesystem::path folder) : folder(std::move(folder)) {}
  // The one for all practice servers of this program, so that they pack the content only once.
  static ContentServer& Of(const std::filesystem::path& folder);

  // Packs the content in another process, so that copies of this one don't carry what is left of the work. Only as long
  // as there is one thread.
  void PackAside();
  // Packs the content while a screen shows that something is done. Nobody may ask for anything until it IsReady. The
  // work ends with its thread, which must not outlive main: it needs what the program frees after that.
  [[nodiscard]] std::jthread PackMeanwhile();
  bool IsReady() const { return isReady; }

  // Tells a client where everything is. "location" is the address that the files are below.
  Json Describe(const std::string& location);
  // Nothing when there is no such bundle.
  std::shared_ptr<const std::string> File(const std::string& name);
  // All that it serves, for a web server.
  void WriteTo(const std::filesystem::path& place);

 private:
  struct Bundle {
    long begin = 0;  // in the file that holds them all
    size_t size = 0;
    std::string hash;
    std::vector<std::string> dependencies;
  };

  void Pack(const std::stop_token& end = {});
  void Add(const std::string& name, const std::string& bytes, const std::vector<std::string>& dependencies);
  std::string MakeManifest() const;
  void CollectDependencies(const std::string& name, std::set<std::string>& all) const;

  std::filesystem::path folder;
  bool isReady = true;
  std::map<std::string, Bundle> bundles;  // packed when first asked for
  // Not in the program's own memory, which each test copies and searches for leaks.
  std::unique_ptr<std::FILE, int (*)(std::FILE*)> packed{nullptr, &std::fclose};
};

}  // namespace Practice
