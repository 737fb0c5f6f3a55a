/*
 * Loads the list of games from a bundle and works out which bundles each game needs. Init starts
 * the load, BundleLoadedHandler tries again or finishes it, and Take fills the list that Find
 * searches. The status decides whether a caller of Init is answered at once, waits or sets off a
 * new load.
 */
#include "AvailableGames.h"

namespace Vorq::Network {

using namespace Integration;

static constexpr char bundleName[] = "application_appsettings";

static const RegisteredData<AvailableGamesData> registeredAvailableGamesData;

void AvailableGames::Init(const Event<>& readyEvent) {
  Ready.Remove(readyEvent);
  Ready.Add(readyEvent);
  if (status == Status::Loaded) {
    Ready.Take()();
  } else if (status != Status::Loading) {
    // Three attempts in all: failures take this to 2, then 1, and at 0 the error is raised. A
    // later Init starts again with 3.
    retriesLeft = 3;
    Load();
  }
}

void AvailableGames::Load() {
  status = Status::Loading;
  IAssetBundleManager::Instance()->LoadAssetBundle(bundleName, {this, &AvailableGames::BundleLoadedHandler});
}

void AvailableGames::BundleLoadedHandler(const std::string&, bool success) {
  const auto bundle = success ? IAssetBundleManager::Instance()->FetchAssetBundle(bundleName) : Ref<Bundle>();
  if (bundle) {
    if (const auto data = bundle->Get<AvailableGamesData>("AvailableGames")) Take(*data);
    // Set before the listeners are called, so that they find IsReady true.
    status = Status::Loaded;
    Ready.Take()();
  } else if (--retriesLeft > 0) {
    Load();
  } else {
    status = Status::Error;
    Error.Take()();
  }
}

void AvailableGames::Take(const AvailableGamesData& data) {
  for (const auto& game : data.games) {
    // The bundles for everyone come first, then the game's own, then those of its groups; repeated
    // names are kept.
    AvailableGame& listed = games.emplace_back(AvailableGame{game.workingName, game.mainScene, data.universalBundles});
    std::vector<std::string>& bundles = listed.AssetBundles;
    bundles.insert(bundles.end(), game.bundles.begin(), game.bundles.end());
    // Of groups with the same name the last one counts.
    for (const std::string& wanted : game.bundleGroups) {
      const auto& groups = data.gameBundleGroups;
      const auto group =
          std::find_if(groups.rbegin(), groups.rend(), [&](const auto& each) { return each.groupName == wanted; });
      // A group that is not in the data adds nothing.
      if (group != groups.rend()) bundles.insert(bundles.end(), group->bundles.begin(), group->bundles.end());
    }
  }
}

const AvailableGame* AvailableGames::Find(const std::string& gameName) const {
  const auto isIt = [&](const AvailableGame& game) { return game.WorkingName == gameName; };
  const auto found = std::find_if(games.begin(), games.end(), isIt);
  return found == games.end() ? nullptr : &*found;
}

}  // namespace Vorq::Network
