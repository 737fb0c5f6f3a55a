#pragma once

#include "base/INetworkData.h"
#include "engine/Engine.h"

namespace Games::Shared::UnitTesting {

using Integration::INetworkData;

// The hand and the eyes of whatever plays a game by itself: it finds things in the scenes, spins, takes what the game
// offers, and knows how its spins may end.
class UnitTestUtility {
 public:
  // Also what is switched off.
  template <class T>
  static std::vector<T*> FindObjectsInScenes() {
    return World::Instance().Root().AllBelow<T>(true);
  }
  template <class T>
  static std::vector<T*> FindObjectsInScene(const SceneObject& scene) {
    return scene.AllBelow<T>(true);
  }
  // The scenes of the open game, and no other.
  static std::vector<SceneObject*> GameScenes();
  static SceneObject& SceneOf(const Component& component);

  // Presses the button, whatever lies over it. False when there is none.
  static bool HandleSpin();
  // The next spin ends so.
  static void HandleCheat(int cheatIndex);
  // Touches the first thing that the game waits for: something to pick, a wheel, an offer to take. Objects with the
  // ignored names are left alone. False when there is none.
  static bool TakeOffer(const std::vector<std::string>& ignored = {});
  // Presses the first of these buttons in the popup that is open. False when there is none. "Popup(Clone)/Share" is the
  // one that stands in such an object. The last is pressed only where there is no other: beside one it may buy
  // something.
  static bool PutPopupAside(const std::vector<std::string>& buttons);

  // The outcomes of the machine by their names, as its "machine/info" lists them. Each has the code that a spin may ask
  // for. None when the server does not tell.
  static std::map<std::string, int> ParseCheats(const INetworkData& networkData);
  // Those that lead somewhere, each with the place: {"free games", "FreeGames"}.
  using CheatList = std::vector<std::pair<std::string, std::string>>;
  static CheatList CheatsToBonuses(const INetworkData& networkData);
};

}  // namespace Games::Shared::UnitTesting
