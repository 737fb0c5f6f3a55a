#include "Figure.h"

#include <fmt/format.h>

#include <algorithm>
#include <exception>
#include <optional>
#include <stdexcept>

#include "SvgText.h"
#include "platform/Workers.h"

namespace Engine {

namespace {

// One tag of a drawing, and the part to which it belongs; -1 for what stands still.
struct Tag {
  std::string_view text;
  int part;
};

std::vector<float> Numbers(std::string_view text) {
  std::vector<float> numbers;
  while (text.find_first_of("0123456789") != text.npos) {
    const size_t before = text.size();
    numbers.push_back(NumberAt(text));
    if (text.size() == before) throw std::runtime_error("a number is damaged");
  }
  return numbers;
}

// The drawing taken apart.
class Cutter {
 public:
  explicit Cutter(std::string_view svg) {
    std::vector<Tag> open;  // the groups that are not closed yet
    bool isDefinition = false;
    for (size_t at = svg.find("<svg"); at != svg.npos; at = svg.find('<', at)) {
      const bool isComment = svg.substr(at).starts_with("<!--");
      const size_t end = svg.find(isComment ? "-->" : ">", at);
      if (end == svg.npos) throw std::runtime_error("it ends within a tag");
      const std::string_view text = svg.substr(at, end + 1 - at);
      at = end;
      if (isComment) continue;
      const int current = open.empty() ? -1 : open.back().part;
      const bool isGroup = text.starts_with("<g ") || text.starts_with("<g>");
      if (text.starts_with("<svg")) {
        header = text;
      } else if (text.starts_with("</svg")) {
        break;
      } else if (isDefinition || text.starts_with("<defs")) {
        isDefinition = !text.starts_with("</defs") && !text.starts_with("<defs/");
        definitions += text;
      } else if (isGroup && !text.ends_with("/>")) {
        const std::string_view id = Attribute(text, " id=\"");
        if (!id.empty()) {
          names.push_back({std::string(id), current, Numbers(Attribute(text, " transform-origin=\"")), open});
        }
        open.push_back({text, id.empty() ? current : static_cast<int>(names.size()) - 1});
        tags.push_back(open.back());
      } else if (text.starts_with("</g")) {
        if (open.empty()) throw std::runtime_error("a group ends that has not begun");
        tags.push_back({text, current});
        open.pop_back();
      } else {
        tags.push_back({text, current});
      }
    }
    const std::vector<float> size{NumberOf(" width=\""), NumberOf(" height=\"")};
    box = Numbers(Attribute(header, " viewBox=\""));
    if (box.size() != 4) box = {0, 0, size[0], size[1]};
    if (!(box[2] > 0 && box[3] > 0)) throw std::runtime_error("it has no size");
    scale = size[0] > 0 ? size[0] / box[2] : 1;
  }

  struct Piece {
    std::string drawing;  // empty when there is nothing to see
    glm::vec2 middle{0};
    std::optional<glm::vec2> joint = {};
  };

  // What stands still, and then all parts. Each is drawn to find out where it lies, by all processors together.
  std::vector<Piece> CutAll() const {
    std::vector<Piece> pieces(names.size() + 1);
    std::vector<std::exception_ptr> faults(pieces.size());
    Platform::Workers::Share(static_cast<int>(pieces.size()), [&](int part) {
      const auto place = static_cast<size_t>(part);
      try {
        pieces[place] = Cut(part - 1);
        if (part > 0) pieces[place].joint = JointOf(part - 1);
      } catch (...) {
        faults[place] = std::current_exception();
      }
    });
    for (const std::exception_ptr& fault : faults) {
      if (fault) std::rethrow_exception(fault);
    }
    return pieces;
  }

  struct Name {
    std::string name;
    int parent;
    std::vector<float> joint;
    std::vector<Tag> around;  // the groups in which it lies
  };
  std::vector<Name> names;

 private:
  // Only what belongs to that part, in place, cut off around it.
  Piece Cut(int part) const {
    const std::vector<Tag> around = part < 0 ? std::vector<Tag>() : names[static_cast<size_t>(part)].around;
    std::string drawing = definitions + Opening(around);
    bool isEmpty = true;
    for (const Tag& tag : tags) {
      if (tag.part != part) continue;
      drawing += tag.text;
      isEmpty &= tag.text.starts_with("<g") || tag.text.starts_with("</g");
    }
    if (isEmpty) return {};
    for (size_t i = 0; i < around.size(); ++i) drawing += "</g>";
    const Rect all{{box[0], box[1]}, {box[0] + box[2], box[1] + box[3]}};
    const Rect seen = SeenIn(drawing, all, 200);
    if (!(seen.Size().x > 0 && seen.Size().y > 0)) return {};
    return {Frame(drawing, seen), FromMiddle((seen.min + seen.max) / 2.0f)};
  }

  // Where a part hangs, if that is said. When a group around it is moved, a dot is drawn there and looked for.
  std::optional<glm::vec2> JointOf(int part) const {
    const Name& name = names[static_cast<size_t>(part)];
    if (name.joint.size() != 2) return {};
    const auto isMoved = [](const Tag& group) { return !Attribute(group.text, " transform=\"").empty(); };
    if (std::none_of(name.around.begin(), name.around.end(), isMoved)) {
      return FromMiddle({name.joint[0], name.joint[1]});
    }
    std::string drawing = Opening(name.around) +
                          fmt::format(R"(<circle cx="{}" cy="{}" r="{}"/>)", name.joint[0], name.joint[1], box[2] / 50);
    for (size_t i = 0; i < name.around.size(); ++i) drawing += "</g>";
    const glm::vec2 corner(box[0], box[1]), size(box[2], box[3]);
    const Rect seen = SeenIn(drawing, {corner - size, corner + 2.0f * size}, 600);
    return FromMiddle((seen.min + seen.max) / 2.0f);
  }

  // From the places in the drawing to units from its middle, upwards.
  glm::vec2 FromMiddle(glm::vec2 place) const {
    const glm::vec2 away = place - glm::vec2(box[0] + box[2] / 2, box[1] + box[3] / 2);
    return glm::vec2(away.x, -away.y) * scale;
  }

  static std::string Opening(const std::vector<Tag>& groups) {
    std::string text;
    for (const Tag& group : groups) text += group.text;  // they may colour what is in them, or move it
    return text;
  }

  float NumberOf(std::string_view attribute) const {
    const std::string_view text = Attribute(header, attribute);
    const std::vector<float> numbers = Numbers(text);
    return numbers.empty() || text.ends_with('%') ? 0 : numbers.front();
  }

  std::string Frame(const std::string& drawing, const Rect& area) const {
    const glm::vec2 size = area.Size();
    return fmt::format(
        R"(<svg xmlns="http://www.w3.org/2000/svg" width="{}" height="{}" viewBox="{} {} {} {}">{}</svg>)",
        size.x * scale, size.y * scale, area.min.x, area.min.y, size.x, size.y, drawing);
  }

  // Where a pixel is not transparent, and one around it.
  Rect SeenIn(const std::string& drawing, const Rect& area, float most) const {
    const PictureFile file(Frame(drawing, area));
    const float pixelsPerUnit = most / std::max(area.Size().x, area.Size().y);
    const PictureFile::Pixels picture = file.Load(file.PixelsFor(area.Size() * pixelsPerUnit));
    glm::ivec2 min = picture.size, max(0);
    for (int y = 0; y < picture.size.y; ++y) {
      for (int x = 0; x < picture.size.x; ++x) {
        if (picture.pixels[static_cast<size_t>(y * picture.size.x + x)].a == 0) continue;
        min = glm::min(min, glm::ivec2(x, y));
        max = glm::max(max, glm::ivec2(x + 1, y + 1));
      }
    }
    if (min.x >= max.x) return {};
    const glm::vec2 pixel = area.Size() / glm::vec2(picture.size);
    return {area.min + glm::vec2(min - 1) * pixel, area.min + glm::vec2(max + 1) * pixel};
  }

  std::string_view header;
  std::string definitions;
  std::vector<Tag> tags;
  std::vector<float> box;
  float scale = 1;
};

}  // namespace

Figure::Figure(const std::string& svg) {
  const Cutter cutter(svg);
  const auto pieces = cutter.CutAll();
  const auto picture = [](const Cutter::Piece& piece, glm::vec2 joint) {
    auto sprite = piece.drawing.empty() ? nullptr : Make<Sprite>(piece.drawing);
    if (sprite) sprite->middle = piece.middle - joint;
    return sprite;
  };
  if (auto still = picture(pieces[0], {0, 0})) parts.push_back({"", -1, {0, 0}, std::move(still)});
  const int before = static_cast<int>(parts.size());
  for (size_t i = 0; i < cutter.names.size(); ++i) {
    const Cutter::Name& name = cutter.names[i];
    const Cutter::Piece& piece = pieces[i + 1];
    const glm::vec2 joint = piece.joint.value_or(piece.middle);
    parts.push_back({name.name, name.parent < 0 ? -1 : name.parent + before, joint, picture(piece, joint)});
  }
}

}  // namespace Engine
