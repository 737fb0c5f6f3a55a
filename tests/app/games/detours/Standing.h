/*
 * Tallies what a scene tree shows over many looks and describes how two such tallies differ.
 * LookAt goes down from a root through See, which passes over hidden, tiny and exempt objects and
 * adds what it finds to one Seen for each path: texts and pictures, and rounded values for place,
 * size, angle and colour. ComparedTo then goes through the paths of both tallies and names what
 * was frequent in one and absent from the other. Write and Read carry a tally from one process to
 * another as text, so they must agree on every field and its order.
 */
#pragma once

#include <fmt/format.h>

#include <array>
#include <cmath>
#include <istream>
#include <map>
#include <set>
#include <string>

#include "engine/Engine.h"
#include "engine/animation/Skeleton.h"
#include "engine/bodies/Body.h"
#include "foundation/formats/CoinUtils.h"
#include "games/core/media/DiffersEachTime.h"
#include "games/core/reels/IReel.h"
#include "games/core/reels/symbols/Symbol.h"
#include "integration/progressives/IProgressiveManager.h"

// How scenes stand while somebody looks at them now and then: each text and picture by its path, what it shows, where
// it lies, and how often it was so.
class Standing {
 public:
  using When = Games::Shared::DiffersEachTime::When;

  static constexpr auto advice = "What is meant to differ says so, by a Games.Shared.DiffersEachTime in its scene.";

  // Reels come and go meanwhile. What differs at such a time is left out.
  explicit Standing(bool withReels = true, When when = When::Always) : withReels(withReels), when(when) {}

  // Whether to look in this frame: now and then, but in no beat in which anything there might move.
  bool IsDue() { return std::fmod(0.618 * ++frames, 1) < 0.15; }
  // However many scenes come in one call, it counts as one look. Their roots need different names,
  // because the name is the start of each path below.
  template <class Scene>
  void LookAt(const std::vector<Scene*>& scenes) {
    ++looks;
    for (const auto* scene : scenes) See(scene->Owner(), scene->Owner().name, scene->Owner().localPosition);
  }
  void LookAt(const SceneObject& place) {
    ++looks;
    See(place, place.name, place.localPosition);
  }
  void Note(const std::string& name, const std::string& text) {
    // The quotation marks make it a text like that of a label, so that IsSame may take it for an
    // amount. No values are counted here, so only the text can differ later.
    Seen& seen = places[name];
    ++seen.looks;
    ++seen.shows["\"" + text + "\""];
  }
  // Whether that was the same, most of the time.
  bool NotesTheSame(const Standing& other, const std::string& name) const {
    // The name must have been noted in both, as at throws for an unknown one. Of equally frequent
    // texts the first in the order of the map is taken.
    const auto most = [&](const Standing& standing) {
      const auto& shows = standing.places.at(name).shows;
      return std::ranges::max_element(shows, {}, [](const auto& each) { return each.second; })->first;
    };
    return Seen::IsSame(most(*this), most(other));
  }
  int Looks() const { return looks; }

  // What was so at least that often, and never the other time: a line for each, but only one for what was missing as a
  // whole. What drifts slowly seems to stand for a while.
  std::string ComparedTo(const Standing& other, int least, int leastStill) const {
    // Stands for no path yet. An empty string would not do, for each path starts with it and all
    // would be skipped.
    std::string differences, missing = "\n";
    std::set<std::string> all;
    for (const auto* standing : {this, &other}) {
      for (const auto& [path, seen] : standing->places) all.insert(path);
    }
    for (const auto& path : all) {
      if (path.starts_with(missing)) continue;
      const auto here = places.find(path), there = other.places.find(path);
      if (here == places.end() || there == other.places.end()) {
        // The slash keeps a neighbour from being taken for a part: when Row1 is missing, Row1/Star
        // is skipped but Row10 is not.
        missing = path + "/";
        const bool isNew = here != places.end();
        // See keeps a place that shows nothing only for something below it, and the map has that
        // further on, so the search for the first thing to see comes to an end.
        auto shown = isNew ? here : there;
        // As the path is already remembered as missing, what lies below a place seen too rarely is
        // passed over with it.
        if (shown->second.looks < least) continue;
        while (shown->second.shows.empty()) ++shown;  // the first thing there that one sees
        differences += shown->first + (isNew ? ": is new\n" : ": is missing\n");
      } else {
        differences += here->second.ComparedTo(there->second, path, least, leastStill);
      }
    }
    return differences;
  }

  // For a copy of the program, which tells its original so.
  std::string Write() const {
    // Each list has its length before it, so that Read knows how many entries to take. What is
    // shown may contain spaces and therefore fills the rest of its line.
    std::string text = fmt::format("{} {}\n", looks, places.size());
    for (const auto& [path, seen] : places) {
      text += fmt::format("{}\n{} {}\n", path, seen.looks, seen.shows.size());
      for (const auto& [what, count] : seen.shows) text += fmt::format("{} {}\n", count, what);
      for (const auto& values : seen.values) {
        text += fmt::format("{} ", values.size());
        for (const auto& [value, count] : values) text += fmt::format("{} {} ", value, count);
      }
      text += "\n";
    }
    return text;
  }
  static Standing Read(std::istream& text) {
    Standing standing;
    size_t paths = 0;
    text >> standing.looks >> paths >> std::ws;
    for (std::string path; paths > 0 && std::getline(text, path); --paths) {
      Seen& seen = standing.places[path];
      size_t all = 0;
      text >> seen.looks >> all;
      for (; all > 0; --all) {
        int count = 0;
        std::string what;
        text >> count;
        // Takes just the one space behind the count. std::ws would also swallow a space that
        // belongs to the text, such as the one before the first symbol of a reel.
        text.ignore();
        std::getline(text, what);
        seen.shows[what] = count;
      }
      for (auto& values : seen.values) {
        int value = 0;
        for (text >> all; all > 0; --all) {
          text >> value;
          text >> values[value];
        }
      }
      // Write leaves a space and a line break after the values, which getline would otherwise take
      // for the next path.
      text >> std::ws;
    }
    return standing;
  }

 private:
  // What one sees: two units, two hundredths of a size, two degrees, a tenth of a colour.
  struct Aspect {
    const char* name;
    // Values are kept as whole multiples of this: an x of 7 becomes lround(7 / 2) = 4 and is
    // reported as 8.
    float step;
  };
  // The order is that of the values which See hands to Count. Colours stand last, so that they can
  // be left out together where an object shows nothing itself.
  static constexpr std::array<Aspect, 9> aspects = {{{"x", 2},
                                                     {"y", 2},
                                                     {"width", 0.02f},
                                                     {"height", 0.02f},
                                                     {"angle", 2},
                                                     {"red", 0.1f},
                                                     {"green", 0.1f},
                                                     {"blue", 0.1f},
                                                     {"opacity", 0.1f}}};
  static constexpr size_t firstColour = 5;

  // What was counted for one path: in how many looks it was seen, how often each thing was shown,
  // and for each aspect how often each rounded value came.
  struct Seen {
    std::string ComparedTo(const Seen& other, const std::string& path, int least, int leastStill) const {
      std::string differences;
      // Finds the most frequent entry that the other side does not have, or nothing. The limit
      // starts one lower because the count must exceed it: with a least of 5, times is 4 and a
      // count of 5 is enough.
      const auto often = [&](const auto& all, float step, const auto& isThere) {
        std::string most;
        int times = (step > 0 ? leastStill : least) - 1;
        for (const auto& [what, count] : all) {
          if (count > times && !isThere(what)) most = fmt::format("{}", what), times = count;
        }
        return most;
      };
      const auto compare = [&](const auto& now, const auto& before, const auto& isIn, const char* name, float step) {
        if (now.empty() || before.empty()) return;  // it comes and goes, or has no colour
        std::string here = often(now, step, [&](const auto& what) { return isIn(before, what); });
        std::string there = often(before, step, [&](const auto& what) { return isIn(now, what); });
        if (here.empty() && there.empty()) return;
        const auto usual = [](const auto& all) {
          return fmt::format("{}",
                             std::ranges::max_element(all, {}, [](const auto& each) { return each.second; })->first);
        };
        // When only one side has something of its own, the other is described by what it had most
        // often.
        if (here.empty()) here = usual(now);
        if (there.empty()) there = usual(before);
        if (step > 0) {
          here = fmt::format("{:.4g}", std::stof(here) * step);
          there = fmt::format("{:.4g}", std::stof(there) * step);
        }
        differences += fmt::format("{}: {}{} instead of {}\n", path, name, here, there);
      };
      const auto isShown = [](const auto& all, const std::string& what) {
        return std::ranges::any_of(all, [&](const auto& each) { return IsSame(each.first, what); });
      };
      // A step of 0 means texts and pictures: least applies instead of leastStill, and nothing is
      // multiplied.
      compare(shows, other.shows, isShown, "", 0);
      // A neighbouring step counts as the same, since rounding can part close values: an x of 2.9
      // is kept as 1 and one of 3.1 as 2.
      const auto isNear = [](const auto& all, int value) {
        const auto next = all.lower_bound(value - 1);
        return next != all.end() && next->first <= value + 1;
      };
      for (size_t i = 0; i < aspects.size(); ++i) {
        compare(values[i], other.values[i], isNear, fmt::format("{} ", aspects[i].name).c_str(), aspects[i].step);
      }
      return differences;
    }
    // A jackpot has grown a little meanwhile.
    static bool IsSame(const std::string& text, const std::string& other) {
      if (text == other) return true;
      const auto amount = [](const std::string& shown) {
        return static_cast<double>(
            Integration::CoinUtils::ConvertCoinStringToNumber(shown.substr(1, shown.size() - 2)));
      };
      // Both must be texts before amount may cut off their quotation marks. 1000500 against
      // 1000000 is off by 0.0005 and the same, 1002000 is off by 0.002 and is not.
      return text.starts_with("\"") && other.starts_with("\"") && amount(text) > 1000 &&
             std::abs(amount(text) / amount(other) - 1) < 0.001;
    }
    void Count(size_t aspect, float value) {
      ++values[aspect][static_cast<int>(std::lround(value / aspects[aspect].step))];
    }

    int looks = 0;
    std::map<std::string, int> shows;
    std::array<std::map<int, int>, aspects.size()> values;
  };

  // Whether there is anything to see, there or below.
  bool See(const SceneObject& object, const std::string& path, glm::vec3 place) {
    // Whatever is left out here takes all its children with it, as they are not visited. The
    // product of both scales decides, so 0.05 by 0.1 is too small.
    if (!object.Active() || std::abs(object.localScale.x * object.localScale.y) < 0.01f || IsAnother(object))
      return false;
    std::string shows;
    Color color;
    for (const auto& component : object.Components()) {
      // Several components are joined into one string, while color stays that of the last visible
      // one.
      if (component->Running()) Describe(*component, shows, color);
    }
    bool isSeen = !shows.empty();
    // The places of a reel go round: its rows count.
    const auto* const reel = object.Get<Games::Shared::IReel>();
    if (reel && withReels) {
      int row = 0;
      for (const auto& symbol : reel->DisplayingSymbols()) {
        // isSeen was settled before, so these names alone do not make a reel seen. An empty place
        // is named too, so that the others keep their position in the string.
        shows += " " + (symbol ? symbol->Owner().name : "nothing");
        if (!symbol) continue;
        const glm::vec3 where = object.ToLocal(symbol->Owner().WorldPosition());
        isSeen |= See(symbol->Owner(), fmt::format("{}/Row{}", path, row++), where);
      }
    }
    std::map<std::string_view, int> namesakes;
    for (const auto& child : object.Children()) {
      // The second child called Star becomes "Star 2". Hidden ones are counted as well, so the
      // numbers stay when one of them disappears.
      const int number = ++namesakes[child->name];
      // Symbols on a reel are left to the rows above, and without withReels they are left out
      // altogether.
      if (child->Get<Games::Shared::Symbol>() && child->GetAbove<Games::Shared::IReel>()) continue;
      const std::string name = number > 1 ? fmt::format("{} {}", child->name, number) : child->name;
      isSeen |= See(*child, path + "/" + name, child->localPosition);
    }
    if (!isSeen) return false;
    Seen& seen = places[path];
    ++seen.looks;
    const glm::quat& turn = object.localRotation;
    const float angle = glm::degrees(2 * std::atan2(turn.z, turn.w));
    // Twice atan2 reaches from -360 to 360. This brings it to the nearest turn: 350 becomes 350 -
    // 360 * 1 = -10.
    const float around = angle - 360 * std::round(angle / 360);
    const float values[] = {place.x, place.y, object.localScale.x, object.localScale.y, around, color.r, color.g,
                            color.b, color.a};
    for (size_t i = 0; i < (shows.empty() ? firstColour : aspects.size()); ++i) seen.Count(i, values[i]);
    if (!shows.empty()) ++seen.shows[shows];
    return true;
  }

  // Jackpots grow, and coins fall as they like. All else says so itself.
  bool IsAnother(const SceneObject& object) const {
    // A mark for a certain time exempts its object only in a Standing made for that same time.
    const auto* const mark = object.Get<Games::Shared::DiffersEachTime>();
    return (mark && (mark->when == When::Always || mark->when == when)) || object.Get<Body>() ||
           object.Get<Integration::ProgressiveInterface::IProgressiveMeter>();
  }

  // Adds nothing and leaves the colour alone when the component has neither picture nor text, or
  // is nearly transparent. A text goes before a picture.
  static void Describe(const Component& component, std::string& shows, Color& color) {
    if (dynamic_cast<const Skeleton*>(&component)) shows += "a figure";
    const auto pictureOf = [](const auto* shown) { return shown && shown->sprite ? shown->sprite->name : ""; };
    std::string what = pictureOf(dynamic_cast<const Image*>(&component));
    if (what.empty()) what = pictureOf(dynamic_cast<const SpriteRenderer*>(&component));
    const auto* const label = dynamic_cast<const Label*>(&component);
    if (label && !label->text.empty()) what = "\"" + label->text + "\"";
    if (what.empty()) return;
    const auto* const graphic = dynamic_cast<const Graphic*>(&component);
    // What is no Graphic has to be a Renderer here, as the cast of a reference throws otherwise.
    const Color now = graphic ? graphic->color : dynamic_cast<const Renderer&>(component).color;
    if (now.a < 0.05f) return;
    // Write gives each shown thing one line, and Read would lose its place at a line break within.
    std::ranges::replace(what, '\n', '|');
    shows += what;
    color = now;
  }

  bool withReels;
  When when;
  // frames serves IsDue alone and is not written. looks also counts the looks that found nothing.
  int frames = 0, looks = 0;
  std::map<std::string, Seen> places;
};
