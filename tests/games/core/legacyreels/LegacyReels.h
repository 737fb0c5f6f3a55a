/*
 * Builds the stage for tests of legacy reels: three reels of five places each, turned by a looping
 * clip that is generated as text. The constructor wires reels, places and clips while the
 * container is inactive. Begin() then activates it, shows the first stops and starts the diary.
 * Seen() reads the result back from the positions of the places rather than from the reels' own
 * data.
 */
#pragma once

#include <fmt/format.h>

#include "games/core/legacyreels/LegacyReelContainer.h"
#include "games/core/reels/ReelArea.h"

namespace Games::Shared {

// Lets five places go round in half a second, one position after another.
inline std::string RingClip() {
  std::string tracks;
  for (int place = 0; place < 5; ++place) {
    // The moment at which a place jumps from the bottom, -350, to the top, 150. Place 0 starts at
    // 100, falls 450 in about 0.45 seconds, jumps, and is back at 100 at 0.5, so the loop has no
    // seam. Place 4 jumps first, at 0.05.
    const double turns = (4.5 - place) / 10;
    tracks += fmt::format(R"({}"Place{}": {{ "position.y": [ [0, {}], [{}, -350], [{}, 150], [0.5, {}] ] }})",
                          place ? ", " : "", place, 100 - place * 100, turns - 0.001, turns, 100 - place * 100);
  }
  return R"({ "loops": true, "tracks": { )" + tracks + " } }";
}

// Three reels of three rows over a strip from A to G, which a clip turns.
template <class T = LegacyReel>
class LegacyReels : public ReelArea {
 protected:
  LegacyReels() {
    reels.symbolPool = &pool;
    for (int i = 0; i < 3; ++i) {
      SceneObject& object = stage.AddChild("Reel");
      object.Add<ClipPlayer>();
      auto& reel = object.Add<T>();
      for (int place = 0; place < 5; ++place) {
        reel.symbolMountPoints.push_back(&object.AddChild("Place" + std::to_string(place)));
      }
      reel.symbolMountStopIndex = 1;
      auto& settings = reels.reels.emplace_back();
      settings.reelReference = &reel;
      settings.spinAnimation = clips.Get<Clip>("Ring");
    }
  }

  void Begin(const std::vector<int>& stops = {0, 0, 0}) {
    reels.Owner().SetActive(true);
    Frames(1);
    reels.Initialize(3, {strip, strip, strip}, {}, stops);
    // Comes last, so that the expected events begin with the spin and not with the setup.
    KeepDiary(reels);
  }
  LegacyReel& ReelAt(int index) { return *reels.reels[index].reelReference; }
  // What the player sees, from the top, by where it is.
  std::string Seen(int index, const std::string& between = "") {
    std::map<float, std::string> byHeight;
    for (const auto& place : ReelAt(index).symbolMountPoints) {
      const Symbol* const symbol = place->template GetBelow<Symbol>();
      // The height is negated because the map sorts upwards and the topmost place must come first.
      // A place without a symbol shows as "-".
      byHeight[-std::round(place->localPosition.y)] = symbol ? symbol->symbolName : "-";
    }
    std::string seen;
    for (const auto& [height, name] : byHeight) seen += name + between;
    return seen;
  }

  // Must stay above clips, whose initializer reads it. The constructor body may use clips and
  // reels because all members are initialized before it runs.
  const std::string ring = RingClip();
  const Bundle clips{"ring",
                     {{"Ring.clip.json", ring},
                      {"Wind.clip.json", R"({ "length": 0.25 })"},
                      {"Bounce.clip.json", R"({ "length": 0.25 })"}}};
  LegacyReelContainer& reels = stage.AddChild("Reels", false).Add<LegacyReelContainer>();
};

}  // namespace Games::Shared
