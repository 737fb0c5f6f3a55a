#pragma once

#include <fmt/format.h>

#include <map>
#include <set>
#include <string>

#include "engine/Engine.h"
#include "foundation/formats/CoinUtils.h"
#include "games/core/messages/MessageCycleManager.h"
#include "games/core/reels/IReel.h"
#include "games/core/reels/symbols/Symbol.h"
#include "integration/progressives/IProgressiveManager.h"

// What a player sees of a scene when it comes in: each text and picture by its path, and for how many frames it stood
// there so. Whatever moves or counts changes too fast to matter.
class FirstSight {
 public:
  bool IsOver() const { return frames == 40; }
  void Watch(const SceneObject& scene) {
    if (IsOver()) return;
    ++frames;
    See(scene, scene.name);
  }

  // What has been there before doesn't belong to it.
  void LeaveOut(const FirstSight& before) {
    for (const auto& [place, seen] : before.places) leftOut.insert(place);
  }

  // What stood there clearly longer than the other time, a line for each place. Whoever only passes through a scene
  // sees too little of it. A part of that name is to be another one.
  std::string ComparedTo(const FirstSight& other, const std::string& changing) const {
    if (!IsOver() || !other.IsOver()) return "";
    std::set<std::string> all;
    for (const auto* sight : {this, &other}) {
      for (const auto& [place, seen] : sight->places) all.insert(place);
    }
    std::string differences;
    for (const auto& place : all) {
      const bool isToChange = !changing.empty() && place.find("/" + changing) != std::string::npos;
      if (isToChange || leftOut.contains(place) || other.leftOut.contains(place)) continue;
      std::map<int, std::string> byTime;  // how much longer it was there
      Seen here = At(place), there = other.At(place);
      for (const auto& [what, time] : here) byTime[time - there[what]] = what;
      for (const auto& [what, time] : there) byTime[here[what] - time] = what;
      const auto& [longer, now] = *byTime.rbegin();
      if (longer >= 10 && !HasGrown(now, byTime.begin()->second))
        differences += fmt::format("{}: {} instead of {}\n", place, now, byTime.begin()->second);
    }
    return differences;
  }

 private:
  using Seen = std::map<std::string, int>;  // with the frames

  void See(const SceneObject& object, const std::string& path) {
    if (!object.Active() || std::abs(object.localScale.x * object.localScale.y) < 0.01f || IsAlwaysAnother(object))
      return;
    std::string what;
    for (const auto& component : object.Components()) {
      if (component->Running()) what += Describe(*component);
    }
    if (!what.empty()) ++places[path][what];
    std::map<std::string_view, int> namesakes;
    for (const auto& child : object.Children()) {
      const int number = ++namesakes[child->name];
      See(*child, path + "/" + child->name + (number > 1 ? " " + std::to_string(number) : ""));
    }
  }

  // A jackpot does so from one bet to the next.
  static bool HasGrown(const std::string& now, const std::string& before) {
    const auto amount = [](const std::string& text) {
      return static_cast<double>(Integration::CoinUtils::ConvertCoinStringToNumber(text.substr(1, text.size() - 2)));
    };
    return amount(before) > 0 && std::abs(amount(now) / amount(before) - 1) < 0.01;
  }

  // The reels stand where they have stopped, jackpots grow, and the messages above the reels take turns.
  static bool IsAlwaysAnother(const SceneObject& object) {
    const auto* const cycle = object.Parent()->Get<Games::Shared::MessageCycleManager>();
    const auto takesTurns = [&](const auto& message) { return message && &message->Owner() == &object; };
    const bool isOnReel = object.Get<Games::Shared::Symbol>() && object.GetAbove<Games::Shared::IReel>();
    return isOnReel || object.Get<Integration::ProgressiveInterface::IProgressiveMeter>() ||
           (cycle && std::ranges::any_of(cycle->messages, takesTurns));
  }

  static std::string Describe(const Component& component) {
    const auto pictureOf = [](const auto* shown) { return shown && shown->sprite ? shown->sprite->name : ""; };
    std::string what = pictureOf(dynamic_cast<const Image*>(&component));
    if (what.empty()) what = pictureOf(dynamic_cast<const SpriteRenderer*>(&component));
    const auto* const label = dynamic_cast<const Label*>(&component);
    if (label && !label->text.empty()) what = "\"" + label->text + "\"";
    if (what.empty()) return "";
    const auto* const graphic = dynamic_cast<const Graphic*>(&component);
    const Color color = graphic ? graphic->color : dynamic_cast<const Renderer&>(component).color;
    const auto share = [](float part) { return std::lround(part * 10) * 10; };
    if (share(color.a) == 0) return "";
    if (share(color.a) < 100) what += fmt::format(" at {} %", share(color.a));
    const glm::vec3 light(color.r, color.g, color.b);
    if (light != glm::vec3(1)) what += fmt::format(" in {} {} {}", share(light.r), share(light.g), share(light.b));
    return what;
  }

  Seen At(const std::string& place) const {
    const auto found = places.find(place);
    Seen seen = found == places.end() ? Seen() : found->second;
    int hidden = frames;
    for (const auto& [what, time] : seen) hidden -= time;
    seen["nothing"] = hidden;
    return seen;
  }

  int frames = 0;
  std::map<std::string, Seen> places;
  std::set<std::string> leftOut;
};
