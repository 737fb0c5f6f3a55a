#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "ContentValue.h"

namespace Engine {

// Content that is laid over other content and says only how it differs. Records are joined member by member, the
// components of an object by their class and its children by their name. Other values take the place of those below:
//
//   "delayElements": [ { "delayElement": "Own" } ]                      // a list of its own
//   "delayElements": [ "...", { "delayElement": "Own" } ]               // all that lies below, and one more
//   "delayElements": [ "...All", { "delayElement": "Own" }, "..." ]     // what lies below up to "All", then the rest
//   "components": [ { "Games.Shared.SymbolAnimationPlayer": null } ]    // takes it away
//   "components": [ { "Games.Blaze.Reels : Games.Shared.ReelContainer": { "heat": 1 } } ]
//
// The last one puts a class of the game's own in the place of a shared one, with all that is set there and all that
// refers to it. Where several children or components have the same name, they are changed in turn.
class ContentLayers {
 public:
  ContentLayers();
  ~ContentLayers();

  // What comes of it lasts as long as this.
  ContentValue LayOver(const ContentValue& below, const ContentValue& above);

  // Whether a layer has written null there.
  static bool IsTakenAway(const ContentValue& value);

  // The classes in the name of a component, from the one it has to the first one whose place it has taken.
  static std::vector<std::string_view> ClassNames(std::string_view component);

  // The children that a list stands for. One with "copies" is several, side by side around its place:
  //
  //   { "name": "Reel", "copies": 5, "step": [170, 0] }           // Reel0 to Reel4
  //   { "name": "Reel0", "active": false }                        // changes the first of them
  //   { "name": "Box", "copies": [5, 3], "step": [170, -150] }    // Box00, Box01 to Box42, column by column
  //   { "copies": [ "M1", "M2", "WD" ] }                          // with names of their own
  //
  // "{copy}" is the number of each, from 0 on. Within a longer text it is the end of its name: "../Reel{copy}",
  // "../Box42".
  std::vector<ContentValue> Children(const ContentValue& list);

 private:
  struct Memory;
  std::vector<ContentValue> Copies(const ContentValue& original);

  std::unique_ptr<Memory> memory;
};

}  // namespace Engine
