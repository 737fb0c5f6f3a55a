/*
 * Holds the games in two forms: AvailableGamesData as it lies in the bundle, with groups referred
 * to by name, and the finished list in AvailableGames, where each game has its bundles written
 * out. The second is built from the first when loading succeeds.
 */
#pragma once

#include "integration/bundles/IAssetBundleManager.h"
#include "integration/games/IAvailableGames.h"

namespace Vorq::Network {

// The list as content has it.
class AvailableGamesData : public DataAsset {
 public:
  struct GameBundleGroup {
    std::string groupName;
    std::vector<std::string> bundles;
    void Describe(Fields& fields) { fields(NAMED(groupName, bundles)); }
  };
  struct Game {
    std::string workingName;
    // Stays in force for a game whose data sets no other scene.
    std::string mainScene = "BaseGame";
    std::vector<std::string> bundles, bundleGroups;
    void Describe(Fields& fields) { fields(NAMED(workingName, mainScene, bundles, bundleGroups)); }
  };

  void Describe(Fields& fields) override { fields(NAMED(games, gameBundleGroups, universalBundles)); }

  std::vector<Game> games;
  std::vector<GameBundleGroup> gameBundleGroups;
  std::vector<std::string> universalBundles;
};

// Loads the list once and keeps it.
class AvailableGames : public Object, public virtual Integration::IAvailableGames {
 public:
  void Init(const Event<>& readyEvent) override;
  bool IsReady() const override { return status == Status::Loaded; }
  // Hands out a copy, which the caller may change freely.
  std::vector<Integration::AvailableGame> AllGames() const override { return games; }
  // Null if no game has that name; otherwise it points into the list kept here, so it must not
  // outlive this object.
  const Integration::AvailableGame* Find(const std::string& gameName) const override;

 private:
  enum class Status { Uninitialized, Loading, Loaded, Error };

  void Load();
  void BundleLoadedHandler(const std::string& bundle, bool success);
  void Take(const AvailableGamesData& data);

  Status status = Status::Uninitialized;
  // Counts the attempt under way as well.
  int retriesLeft = 0;
  std::vector<Integration::AvailableGame> games;
};

}  // namespace Vorq::Network
