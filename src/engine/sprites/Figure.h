#pragma once

#include <string>
#include <vector>

#include "Sprite.h"
#include "engine/objects/Owned.h"

namespace Engine {

// A drawing that can move. Whoever draws it gives names to the groups that move, and that is all there is to do:
//
//   <svg width="160" height="160">
//     <path .../>                                        what stands in no group stands still
//     <g id="bird" transform-origin="80 140">            turns about its feet
//       <path .../>
//       <g id="wing" transform-origin="96 70"> ... </g>  goes along with the bird, and turns about its shoulder
//     </g>
//   </svg>
//
// A group without an origin turns about its middle. A Skeleton makes the figure move.
class Figure {
 public:
  struct Part {
    std::string name;
    int parent = -1;        // its place in the list
    glm::vec2 joint{0};     // as seen from the middle of the drawing, upwards
    Owned<Sprite> picture;  // empty for a group of nothing but groups
  };

  explicit Figure(const PictureFile& drawing);

  std::vector<Part> parts;  // first what stands still, and each after its parent; none when no group has a name
};

}  // namespace Engine
