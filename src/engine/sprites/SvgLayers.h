#pragma once

#include <string>
#include <vector>

namespace Engine {

struct SvgLayer {
  std::string svg;
  std::string shape;  // an SVG of what is seen of it; empty for all
};

// SDL_image draws also what lies beyond a clip-path. So a picture with <g clip-path="url(#frame)"> becomes several, one
// over the other, and whoever draws them cuts that group out. One within another group is left as it is.
std::vector<SvgLayer> SvgLayers(std::string svg);

}  // namespace Engine
