#include "Figure.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "Svg.h"
#include "platform/Workers.h"

namespace Engine {

namespace {

// A copy of the drawing without what belongs to other parts than one.
class Piece {
 public:
  Piece(const PictureFile& drawing, int part) : size(drawing.Size()), tree(drawing.Bytes()), part(part) {
    LeaveOut(tree.Root(), 0);
  }

  std::vector<Figure::Part> parts = std::vector<Figure::Part>(1);  // all, without their pictures

  struct Cutting {
    std::string drawing;  // empty when there is nothing to see
    glm::vec2 middle{0}, joint{0};
  };
  // Cut off around what is to be seen.
  Cutting Cut() const {
    const SvgDrawing drawing(tree.Text());
    const Rect seen = SeenIn(drawing.Draw(glm::max(glm::round(size * (200 / std::max(size.x, size.y))), 1.0f)));
    const glm::vec2 area = seen.Size(), middle = FromMiddle(seen.Center());
    const glm::vec2 joint = hasJoint ? FromMiddle(drawing.MiddleOf(jointId)) : middle;
    if (area == glm::vec2(0)) return {"", middle, joint};
    tree.Root().Set(
        {{"width", fmt::format("{}", size.x)}, {"height", fmt::format("{}", size.y)}, {"overflow", "visible"}});
    static constexpr const char* page =
        R"(<svg xmlns="http://www.w3.org/2000/svg" width="{0}" height="{1}" viewBox="{2} {3} {0} {1}">{4}</svg>)";
    return {fmt::format(page, area.x, area.y, seen.min.x, seen.min.y, tree.Text()), middle, joint};
  }

 private:
  static constexpr const char* jointId = "transform-origin";

  // Drawing programs number the groups to which nobody has given a name: g107.
  static bool IsName(const std::string& id) {
    return id.find_first_not_of("0123456789", id.starts_with('g') ? 1 : 0) != id.npos;
  }

  void LeaveOut(const SvgNode& around, int current) {
    static const std::set<std::string> definitions{"defs",   "style",   "linearGradient", "radialGradient", "mask",
                                                   "filter", "pattern", "clipPath",       "marker",         "symbol"};
    for (const SvgNode& each : around.Children()) {
      const std::string element = each.Name();
      if (definitions.contains(element)) continue;
      int own = current;
      if (element == "g") {
        SvgNode::Attributes says = each.All();
        if (IsName(says["id"])) {
          own = static_cast<int>(parts.size());
          parts.push_back({says["id"], current > 0 ? current : -1, {}, nullptr});
          if (own == part) MarkJoint(each, says["transform-origin"]);
        }
      }
      LeaveOut(each, own);
      if (own != part && each.Children().empty()) each.Remove();
    }
  }

  // With a dot that nobody sees, as groups around it may be moved.
  void MarkJoint(const SvgNode& group, const std::string& place) {
    const size_t gap = place.find_first_of(" ,");
    hasJoint = gap != place.npos;
    if (!hasJoint) return;
    const std::string x = place.substr(0, gap), y = place.substr(gap + 1);
    group.InsertBefore("circle",
                       {{"id", jointId}, {"cx", x}, {"cy", y}, {"r", "1"}, {"fill", "none"}, {"stroke", "none"}});
  }

  Rect SeenIn(const PictureFile::Pixels& picture) const {
    glm::ivec2 min = picture.size, max(0);
    for (int y = 0; y < picture.size.y; ++y) {
      for (int x = 0; x < picture.size.x; ++x) {
        if (picture.pixels[static_cast<size_t>(y * picture.size.x + x)].a == 0) continue;
        min = glm::min(min, glm::ivec2(x, y));
        max = glm::max(max, glm::ivec2(x + 1, y + 1));
      }
    }
    if (min.x >= max.x) return {size / 2.0f, size / 2.0f};
    const glm::vec2 pixel = size / glm::vec2(picture.size);
    return {glm::vec2(min - 1) * pixel, glm::vec2(max + 1) * pixel};
  }

  // Units from the middle of the drawing, upwards.
  glm::vec2 FromMiddle(glm::vec2 place) const { return (place - size / 2.0f) * glm::vec2(1, -1); }

  glm::vec2 size;
  SvgTree tree;
  int part;
  bool hasJoint = false;
};

}  // namespace

Figure::Figure(const PictureFile& drawing) : parts(Piece(drawing, 0).parts) {
  if (parts.size() == 1) parts.clear();
  std::vector<Piece::Cutting> cuttings(parts.size());
  Platform::Workers::Share(static_cast<int>(parts.size()),
                           [&](int i) { cuttings[static_cast<size_t>(i)] = Piece(drawing, i).Cut(); });
  for (size_t i = 0; i < parts.size(); ++i) {
    const auto& [piece, middle, joint] = cuttings[i];
    if (i > 0) parts[i].joint = joint;
    if (piece.empty()) continue;
    parts[i].picture = Make<Sprite>(piece);
    parts[i].picture->middle = middle - parts[i].joint;
  }
}

}  // namespace Engine
