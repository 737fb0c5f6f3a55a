#pragma once

#include <cstdio>
#include <filesystem>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "Json.h"

namespace Practice {

// A folder of the practice content. Others that it needs are named in its "bundle.json":
//
//   {"dependencies": ["casino_shared_sprites"]}
//
// A bundle of a game, {"game": "IvrKss_5R"}, also has the files of the folder with "$game" in the place of its name,
// with the game's name wherever they say "$Game", or "$game" in small letters. Its own files go first. A game that has
// said so in its folder "game_ivrkss_5r" need not say it again in others, nor have them: then they are made of nothing
// but these files.
//
// In the other bundles a line with "$Game" is there once for each game.
class ContentBundle {
 public:
  // By their names in small letters.
  using Games = std::map<std::string, std::string>;
  static Games GamesIn(const std::filesystem::path& content);

  explicit ContentBundle(const std::filesystem::path& folder) : ContentBundle(folder, GamesIn(folder.parent_path())) {}
  ContentBundle(const std::filesystem::path& folder, const Games& games);
  std::string Pack() const;

  std::map<std::string, std::string> files;
  std::vector<std::string> dependencies;
};

// Serves every folder in practice/content/ as a bundle, and the list of them all.
class ContentServer {
 public:
  explicit ContentServer(std::filesystem::path folder) : folder(std::move(folder)) {}
  // The one for all practice servers of this program, so that they pack the content only once.
  static ContentServer& Of(const std::filesystem::path& folder);

  // Packs the content in another process, so that copies of this one don't carry what is left of the work. Only as long
  // as there is one thread.
  void PackAside();

  // Tells a client where everything is. "location" is the address that the files are below.
  Json Describe(const std::string& location);
  // Nothing when there is no such bundle.
  std::shared_ptr<const std::string> File(const std::string& name);

 private:
  struct Bundle {
    long begin = 0;  // in the file that holds them all
    size_t size = 0;
    std::string hash;
    std::vector<std::string> dependencies;
  };

  void Pack();
  void Add(const std::string& name, const std::string& bytes, const std::vector<std::string>& dependencies);
  std::string MakeManifest() const;
  void CollectDependencies(const std::string& name, std::set<std::string>& all) const;

  std::filesystem::path folder;
  std::map<std::string, Bundle> bundles;  // packed when first asked for
  // Not in the memory, which each test copies and searches for leaks.
  std::unique_ptr<std::FILE, int (*)(std::FILE*)> packed{nullptr, &std::fclose};
};

}  // namespace Practice
