#pragma once

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <functional>
#include <ranges>
#include <source_location>
#include <span>
#include <thread>

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/ui/ClipRect.h"
#include "platform/net/HttpRequest.h"

namespace Practice {

// An object that the player looked for, if it was there. Whoever follows it and finds nothing hears what was missing.
struct Found {
  operator SceneObject*() const { return object; }
  SceneObject* operator->() const { return &**this; }
  SceneObject& operator*() const {
    if (object) return *object;
    throw std::runtime_error(fmt::format("{}:{}: there is no {}", where.file_name(), where.line(), name));
  }

  SceneObject* object;
  std::string name;
  std::source_location where;
};

// Plays the app without a window, as somebody in front of it would: waits until things can be seen, and taps on them.
class PracticePlayer {
 public:
  using Seen = std::function<bool()>;

  // A test says so, in which everything is heard at once.
  static inline bool waitsForTheLine = true;

  explicit PracticePlayer(World& world, float frameTime = 1 / 60.0f) : world(world), frameTime(frameTime) {}

  void Frame() {
    world.Step(frameTime);
    if (!waitsForTheLine) return;
    // What comes from the server takes its time, however quickly the app's passes.
    std::this_thread::sleep_for(std::chrono::microseconds(Platform::HttpRequest::AnyUnderway() ? 500 : 50));
  }
  void Watch(float seconds) {
    for (float time = 0; time < seconds; time += frameTime) Frame();
  }
  // False when it is not there after that time, as the app counts it. Whoever has much to look at looks now and then.
  bool WaitUntil(const Seen& seen, float seconds = 30, float between = 0) {
    for (float time = 0; time < seconds; time += std::max(between, frameTime)) {
      if (seen()) return true;
      Watch(std::max(between, frameTime));
    }
    return seen();
  }

  // The first object of that name that is switched on; nullptr when there is none. "Popup_Store(Clone)/Close" is the
  // first Close somewhere in the store, as others may have one, too.
  Found Find(std::string_view name, std::source_location where = std::source_location::current()) {
    return {Find(world.Root(), name), std::string(name), where};
  }
  static SceneObject* Find(SceneObject& below, std::string_view path) {
    if (!below.Active()) return nullptr;
    const std::string_view name = path.substr(0, path.find('/'));
    if (below.name == name) {
      if (name == path) return &below;
      path.remove_prefix(name.size() + 1);
    }
    for (const auto& child : std::span(below.Children())) {
      if (SceneObject* const found = Find(*child, path)) return found;
    }
    return nullptr;
  }
  // All components of a kind, or with a contract, on what is switched on.
  template <class T>
  std::vector<T*> FindAll() {
    return world.Root().AllBelow<T>();
  }
  bool WaitFor(std::string_view name, float seconds = 30) {
    return WaitUntil([&] { return Find(name) != nullptr; }, seconds);
  }

  // Touches an object of the UI in its middle, for so long. False when it isn't there, or a list has scrolled it away.
  bool Tap(std::string_view name, float seconds = 0.1f) {
    SceneObject* const object = Find(name);
    return object && Tap(*object, seconds);
  }
  // The one that lies over the others of that name, as the buttons of the last popup.
  bool TapTop(std::string_view name) {
    SceneObject* const object = FindTop(world.Root(), name);
    return object && Tap(*object);
  }
  bool Tap(SceneObject& object, float seconds = 0.1f) {
    Canvas* const canvas = Canvas::Above(object);
    Camera* const camera = canvas ? canvas->ViewCamera() : nullptr;
    if (!camera || !object.Rect() || IsCutOff(object)) return false;
    const glm::vec2 place(camera->WorldToScreen({object.Rect()->WorldRect().Center(), 0}));
    Input::Press(0, place);
    Watch(seconds);
    Input::Release(0, place);
    Watch(0.1f);
    return true;
  }
  // Draws a finger over the middle of the screen, as one turns a page.
  void Swipe(glm::vec2 way) {
    static constexpr float seconds = 0.15f;
    const glm::vec2 from = (glm::vec2(Screen::Size()) - way) / 2.0f;
    Input::Press(0, from);
    for (float time = 0; time < seconds; time += frameTime) {
      Frame();
      Input::Move(0, from + way * std::min(1.0f, (time + frameTime) / seconds));
    }
    Frame();
    Input::Release(0, from + way);
    Watch(0.5f);
  }
  // The back key of a phone.
  void GoBack() {
    Input::Press(Key::Escape);
    Frame();
    Input::Release(Key::Escape);
  }

 private:
  static bool IsCutOff(const SceneObject& object) {
    const glm::vec2 middle = object.Rect()->WorldRect().Center();
    for (const SceneObject* above = object.Parent(); above; above = above->Parent()) {
      if (above->Get<ClipRect>() && above->Rect() && !above->Rect()->WorldRect().Contains(middle)) return true;
    }
    return false;
  }
  static SceneObject* FindTop(SceneObject& below, std::string_view name) {
    if (!below.Active()) return nullptr;
    for (const auto& child : std::span(below.Children()) | std::views::reverse) {
      if (SceneObject* const found = FindTop(*child, name)) return found;
    }
    return below.name == name && below.Rect() ? &below : nullptr;  // steps of a game may be called so, too
  }

  World& world;
  float frameTime;
};

}  // namespace Practice
