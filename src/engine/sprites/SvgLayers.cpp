#include "SvgLayers.h"

#include <fmt/format.h>

#include <map>

#include "SvgText.h"

namespace Engine {

// The shapes by their names. They leave the picture, or would be drawn as well.
static std::map<std::string, std::string> TakeShapes(std::string& svg) {
  static constexpr std::string_view close = "</clipPath>";
  std::map<std::string, std::string> shapes;
  for (size_t at; (at = svg.find("<clipPath id=\"")) != svg.npos;) {
    const size_t inside = svg.find('>', at) + 1, end = svg.find(close, at);
    if (end == svg.npos || inside > end) break;
    shapes.emplace(Attribute(std::string_view(svg).substr(at), " id=\""), svg.substr(inside, end - inside));
    svg.erase(at, end + close.size() - at);
  }
  return shapes;
}

struct Group {
  size_t begin, end;
};

// Those that stand in no other.
static std::vector<Group> Groups(const std::string& svg) {
  std::vector<Group> groups;
  int depth = 0;
  for (size_t at = svg.find("<"); at != svg.npos; at = svg.find("<", at + 1)) {
    const auto is = [&](std::string_view tag) { return svg.compare(at, tag.size(), tag) == 0; };
    const size_t end = svg.find('>', at);
    if (end == svg.npos) break;
    if (is("</g>")) {
      if (--depth < 0) return {};
      if (depth == 0) groups.back().end = end + 1;
    } else if ((is("<g ") || is("<g>")) && svg[end - 1] != '/' && depth++ == 0) {
      groups.push_back({at, svg.npos});
    }
  }
  return depth == 0 ? groups : std::vector<Group>();
}

std::vector<SvgLayer> SvgLayers(std::string svg) {
  static constexpr std::string_view cut = "<g clip-path=\"url(#";
  if (svg.find(cut) == svg.npos) return {{std::move(svg), ""}};
  const auto shapes = TakeShapes(svg);
  const size_t begin = svg.find('>', svg.find("<svg")) + 1, end = std::max(begin, svg.rfind("</svg>"));
  const std::string head = svg.substr(0, begin);
  // The colours may be defined anywhere, so the others are there, unseen.
  const auto only = [&](size_t from, size_t to) {
    return fmt::format(R"({}<g display="none">{}</g>{}<g display="none">{}</g></svg>)", head,
                       svg.substr(begin, from - begin), svg.substr(from, to - from), svg.substr(to, end - to));
  };
  std::vector<SvgLayer> layers;
  size_t done = begin;
  for (const auto& [from, to] : Groups(svg)) {
    if (svg.compare(from, cut.size(), cut) != 0) continue;
    const size_t name = from + cut.size();
    const auto shape = shapes.find(svg.substr(name, svg.find(')', name) - name));
    if (shape == shapes.end()) continue;
    layers.push_back({only(done, from), ""});
    layers.push_back({only(from, to), head + shape->second + "</svg>"});
    done = to;
  }
  layers.push_back({only(done, end), ""});
  return layers;
}

}  // namespace Engine
