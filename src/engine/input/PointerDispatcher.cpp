/*
 * Turns the pointer steps of a frame into calls on the components of the objects that were hit.
 * Deliver takes each step from Input, finds the foremost object under it through the views of the
 * cameras, and drops the hit of a press that was meant for something else. A Pointer for each id
 * then remembers who got the press and sends down, up, click and drag to the nearest object
 * upwards that hears them. Pointer 0 also drives the ColliderPointer, which tells only the hit
 * object itself. The receivers are chosen at the press and kept until the release.
 */
#include "PointerDispatcher.h"

#include <initializer_list>
#include <map>

#include "AfterPause.h"
#include "Collider2D.h"
#include "IColliderHandler.h"
#include "Input.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/View.h"
#include "engine/routines/Clock.h"
#include "engine/scenes/SceneObject.h"
#include "engine/screen/Screen.h"
#include "engine/ui/LongList.h"

namespace Engine {

static const Registered<AfterPause> registeredAfterPause;

std::vector<Ref<SceneObject>> PointerDispatcher::ObjectsAt(glm::vec2 position) {
  std::vector<Ref<SceneObject>> objects;
  const std::vector<Camera*> cameras = Camera::InOrder();
  // Cameras and things are both listed from back to front, so both loops run backwards to put the
  // foremost object first.
  for (size_t camera = cameras.size(); camera-- > 0;) {
    const View view(*cameras[camera]);
    for (size_t i = view.Size(); i-- > 0;) {
      const View::Thing& thing = view[i];
      // The clip is compared in screen pixels, the shape in the object's own space.
      const bool isHit = thing.clip.Contains(position) && thing.drawable->Covers(thing.ToLocal(position));
      if (isHit) objects.push_back(&thing.drawable->Owner());
    }
  }
  return objects;
}

static bool Hears(const SceneObject& object, PointerHook hook) {
  const auto& components = object.Components();
  return std::any_of(components.begin(), components.end(),
                     [&](const auto& component) { return component->Running() && component->HasPointerHook(hook); });
}

// The object that an event goes to.
static Ref<SceneObject> Receiver(const Ref<SceneObject>& hit, std::initializer_list<PointerHook> hooks) {
  for (SceneObject* object = hit.Get(); object; object = object->Parent()) {
    // An object is asked for all of the hooks before its parent is, so a near object with one of
    // them wins over a farther one with another.
    for (const PointerHook hook : hooks) {
      if (Hears(*object, hook)) return object;
    }
  }
  return nullptr;
}

bool PointerDispatcher::Send(const Ref<SceneObject>& object, PointerHook hook, const PointerEvent& event) {
  using Method = void (IPointerHandler::*)(const PointerEvent&);
  // In the order of PointerHook, whose value is the index; the two must change together.
  static constexpr Method methods[] = {&IPointerHandler::OnPointerDown,  &IPointerHandler::OnPointerUp,
                                       &IPointerHandler::OnPointerClick, &IPointerHandler::OnPointerEnter,
                                       &IPointerHandler::OnPointerExit,  &IPointerHandler::OnBeginDrag,
                                       &IPointerHandler::OnDrag,         &IPointerHandler::OnEndDrag};
  bool isHeard = false;
  // The object and the number of its components are looked at anew in each round, because a
  // handler may destroy the one or change the other.
  for (size_t i = 0; object && i < object->Components().size(); ++i) {
    Component& component = *object->Components()[i];
    if (!component.Running() || !component.HasPointerHook(hook)) continue;
    isHeard = true;
    auto& handler = dynamic_cast<IPointerHandler&>(component);
    const Method method = methods[static_cast<size_t>(hook)];
    Guard(component, "pointer event", [&] { (handler.*method)(event); });
  }
  return isHeard;
}

using ColliderHook = void (IColliderHandler::*)();

static void Tell(const Ref<SceneObject>& object, ColliderHook hook) {
  for (size_t i = 0; object && i < object->Components().size(); ++i) {
    Component& component = *object->Components()[i];
    const auto handler = component.Running() ? dynamic_cast<IColliderHandler*>(&component) : nullptr;
    if (handler) Guard(component, "collider event", [&] { (handler->*hook)(); });
  }
}

bool PointerDispatcher::Touch(const Ref<SceneObject>& object) {
  const PointerEvent event{.pressObject = object};
  bool isHeard = false;
  for (const PointerHook hook : {PointerHook::Down, PointerHook::Up, PointerHook::Click}) {
    // The receiver is looked up again for each hook: down may belong to one object and click to
    // its parent, and an earlier handler may have changed both.
    isHeard |= Send(Receiver(object, {hook}), hook, event);
  }
  const auto collider = object ? object->Get<Collider2D>() : nullptr;
  if (!collider || !collider->Running()) return isHeard;
  for (const ColliderHook hook :
       {&IColliderHandler::OnColliderDown, &IColliderHandler::OnColliderUp, &IColliderHandler::OnColliderClick}) {
    Tell(object, hook);
  }
  return true;
}

namespace {

// The mouse or a finger, and who hears of it.
class Pointer {
 public:
  // Whoever taps on and on doesn't mean what appears below his finger: he would buy what lies behind a popup that he
  // has closed, or in the next one. After a second he has seen it, but what has an AfterPause waits until he pauses.
  // Rows of one list may follow each other sooner.
  bool IsEcho(const Ref<SceneObject>& hit, glm::vec2 position);
  void Enter(const Ref<SceneObject>& hit, PointerEvent event);
  void Press(const Ref<SceneObject>& hit, PointerEvent event);
  void Move(PointerEvent event);
  void Release(const Ref<SceneObject>& hit, PointerEvent event);

 private:
  void BeginDrag(const PointerEvent& event);

  glm::vec2 pressPosition{};
  Ref<SceneObject> entered, pressObject, pressed, clicked, dragged;
  bool isDragging = false;

  struct Tapping {
    Ref<SceneObject> object;
    glm::vec2 position{};
    double lastTouch = -1;
    bool isHeard = false;
    Ref<SceneObject> newcomer;
    double firstTouch = -1;  // of the newcomer
    double began = -1;
  };
  Tapping tapping;
};

// What the colliders hear of the primary pointer.
class ColliderPointer {
 public:
  void Enter(const Ref<SceneObject>& hit);
  void Press() { Tell(pressed = entered, &IColliderHandler::OnColliderDown); }
  void Release();
  void Hold() const { Tell(pressed, &IColliderHandler::OnColliderDrag); }

 private:
  Ref<SceneObject> entered, pressed;
};

}  // namespace

static bool AreNear(glm::vec2 one, glm::vec2 other, float distance) {
  // With 320 dots to an inch, a distance of 10 allows just under 20 pixels, as 20 * 160 equals 10
  // * 320.
  return glm::distance(one, other) * 160 < distance * Screen::Dpi();  // pixels on a screen that has 160 to an inch
}

static Ref<SceneObject> ButtonOf(const Ref<SceneObject>& hit) {
  return Receiver(hit, {PointerHook::Down, PointerHook::Click});
}

// A button on the hit object or above it comes first. Otherwise the hit object counts itself if it
// has a collider handler, and if not, there is nothing to tap.
static Ref<SceneObject> TapReceiver(const Ref<SceneObject>& hit) {
  const Ref<SceneObject> button = ButtonOf(hit);
  return button || !hit || !hit->Get<IColliderHandler>() ? button : hit;
}

static Ref<SceneObject> ObjectAt(glm::vec2 position) {
  const auto objects = PointerDispatcher::ObjectsAt(position);
  return objects.empty() ? nullptr : objects.front();
}

static Ref<SceneObject> ListAround(const Ref<SceneObject>& hit) {
  SceneObject* object = hit.Get();
  while (object && !object->Get<IFlyingList>()) object = object->Parent();
  return object;
}

// True means that the press is to be ignored. Say a button is tapped at 10.0 and vanishes, and
// another lies there from then on. Taps at 10.4, 10.8 and 11.2 are echoes, as less than a second
// has passed since 10.4, the newcomer's first touch; one at 11.5 is heard. With an AfterPause that
// second doesn't help: only a gap of at least 0.6 seconds, or a tap farther off, ends the series.
bool Pointer::IsEcho(const Ref<SceneObject>& hit, glm::vec2 position) {
  const Ref<SceneObject> object = TapReceiver(hit), list = ListAround(object);
  const AfterPause* const awaitsPause = object ? object->Get<AfterPause>() : nullptr;
  const bool isNextRow = !awaitsPause && list && list == ListAround(tapping.object);
  // The time is stored for ignored presses too, so tapping on without a pause keeps the series
  // alive.
  const double now = Clock::RealNow(), since = now - std::exchange(tapping.lastTouch, now);
  const bool goesOn = since >= 0 && since < (isNextRow ? 0.3 : 0.6) && AreNear(position, tapping.position, 40);
  // Leaves the rest of the series as it was, so began still holds the time of the first tap on
  // nothing.
  if (goesOn && !object) return false;  // something may still come there
  // When the last target is still in its place, the finger has moved over to a neighbour, which is
  // no newcomer.
  const bool isThere = tapping.object && TapReceiver(ObjectAt(tapping.position)) == tapping.object;
  // What is picked through its collider may take the place of the last pick: no offer hides among them.
  const bool isNew = goesOn && object != tapping.object && !isThere && ButtonOf(hit);
  // Taps on nothing are meant for whatever comes there, or for what is close by.
  const bool hasComeUp = awaitsPause && awaitsPause->CameUpAt() > tapping.began;
  const bool isLate = isNew && (tapping.isHeard || hasComeUp);
  // The second is counted from the first touch of this newcomer; another one in its place starts
  // it again.
  if (isLate && std::exchange(tapping.newcomer, object) != object) tapping.firstTouch = now;
  if (isLate && (awaitsPause || now - tapping.firstTouch < 1)) return true;
  // A press that is let through becomes the start that the next ones are measured against.
  tapping = {object, position, now, bool(object), {}, -1, now};
  return false;
}

void Pointer::Enter(const Ref<SceneObject>& hit, PointerEvent event) {
  event.pressObject = pressObject;
  // Looked up for both hooks at once, so that whoever hears the enter is also the one to get the
  // exit. Moving between two children without these hooks changes nothing for their parent.
  const Ref<SceneObject> next = Receiver(hit, {PointerHook::Enter, PointerHook::Exit});
  if (next == entered) return;
  // The new object is stored before anybody is told, so a handler that leads back here finds the
  // state up to date.
  PointerDispatcher::Send(std::exchange(entered, next), PointerHook::Exit, event);
  PointerDispatcher::Send(next, PointerHook::Enter, event);
}

void Pointer::Press(const Ref<SceneObject>& hit, PointerEvent event) {
  Release(nullptr, event);  // mouse and finger are one pointer, and may be down at the same time
  event.pressObject = pressObject = hit;
  pressPosition = event.position;
  isDragging = false;
  // Either hook is enough: an object that hears only the up must be remembered from the press on.
  pressed = Receiver(hit, {PointerHook::Down, PointerHook::Up});
  clicked = Receiver(hit, {PointerHook::Click});
  dragged = Receiver(hit, {PointerHook::BeginDrag, PointerHook::Drag, PointerHook::EndDrag});
  PointerDispatcher::Send(pressed, PointerHook::Down, event);
}

void Pointer::Move(PointerEvent event) {
  if (!dragged) return;
  event.pressObject = pressObject;
  // Small tremors stay a click. Once the drag has begun, coming back near the start doesn't end
  // it.
  if (!isDragging && !AreNear(event.position, pressPosition, 10)) BeginDrag(event);
  if (isDragging) PointerDispatcher::Send(dragged, PointerHook::Drag, event);
}

void Pointer::BeginDrag(const PointerEvent& event) {
  isDragging = true;
  tapping = {};  // whoever leafs through a list quickly has other rows under his finger each time
  // An object that hears both drag and click keeps its click, if the release still leads to it.
  if (clicked != dragged) clicked = nullptr;
  if (pressed != dragged) PointerDispatcher::Send(std::exchange(pressed, nullptr), PointerHook::Up, event);
  PointerDispatcher::Send(dragged, PointerHook::BeginDrag, event);
}

// The press is over before anybody hears of it, because a handler may send events itself.
void Pointer::Release(const Ref<SceneObject>& hit, PointerEvent event) {
  event.pressObject = std::exchange(pressObject, nullptr);
  const Ref<SceneObject> up = std::exchange(pressed, nullptr), moved = std::exchange(dragged, nullptr);
  const Ref<SceneObject> click = std::exchange(clicked, nullptr);
  // Compares the receivers, not the hits: pressing the label of a button and releasing on its icon
  // is a click. It is settled before the up is sent, whose handler may change what lies there.
  // After a release without a hit there is none, as a null object hears nothing.
  const bool wasClicked = click == Receiver(hit, {PointerHook::Click});
  PointerDispatcher::Send(up, PointerHook::Up, event);
  if (wasClicked) PointerDispatcher::Send(click, PointerHook::Click, event);
  if (std::exchange(isDragging, false)) PointerDispatcher::Send(moved, PointerHook::EndDrag, event);
}

void ColliderPointer::Enter(const Ref<SceneObject>& hit) {
  const auto collider = hit ? hit->Get<Collider2D>() : nullptr;
  // No parent is searched here: the collider must be on the hit object and running.
  const Ref<SceneObject> next = collider && collider->Running() ? hit : nullptr;
  if (next == entered) return;
  Tell(std::exchange(entered, next), &IColliderHandler::OnColliderExit);
  Tell(next, &IColliderHandler::OnColliderEnter);
}

void ColliderPointer::Release() {
  const Ref<SceneObject> released = std::exchange(pressed, nullptr);
  Tell(released, &IColliderHandler::OnColliderUp);
  // Enter has already run for this step, so entered is what lies under the pointer at the release.
  if (released == entered) Tell(released, &IColliderHandler::OnColliderClick);
}

static std::vector<std::pair<Ref<Component>, double>> renewed;  // each with its time

void PointerDispatcher::Renew(const Ref<Component>& changed) { renewed.emplace_back(changed, Clock::RealNow()); }

static bool IsJustRenewed(const Ref<SceneObject>& hit) {
  // Entries are cleared out only here, when a press is checked: those whose component is gone, and
  // those older than 0.6 seconds.
  std::erase_if(renewed, [](const auto& each) { return !each.first || Clock::RealNow() - each.second > 0.6; });
  return std::ranges::any_of(renewed, [&](const auto& each) {
    // A renewed component covers its whole subtree, so a press on a child of its object counts as
    // well.
    const SceneObject* object = hit.Get();
    while (object && object != &each.first->Owner()) object = object->Parent();
    return object != nullptr;
  });
}

// A list that flies catches the touch itself.
static Ref<SceneObject> CaughtByList(const Ref<SceneObject>& hit) {
  for (SceneObject* object = hit.Get(); object; object = object->Parent()) {
    const auto* const list = object->Get<IFlyingList>();
    if (list && list->IsFlying()) return object;
  }
  return hit;
}

void PointerDispatcher::Deliver() {
  static std::map<int, Pointer> pointers;
  static ColliderPointer colliders;
  static Ref<SceneObject> root;
  if (!root) {  // the app has started anew
    pointers.clear();
    root = &World::Instance().Root();
  }
  for (const auto& [action, id, position] : Input::BeginFrame()) {
    // Searched again for each step, because the handlers of the one before may have moved or
    // closed something.
    const auto objects = ObjectsAt(position);
    const PointerEvent event{id, position, {}};
    Pointer& pointer = pointers[id];
    Ref<SceneObject> hit = objects.empty() ? nullptr : objects.front();
    // Without a hit, Press finds no receivers, so the moves and the release that follow have
    // nobody to tell either.
    if (action == Input::Action::Press && (pointer.IsEcho(hit, position) || IsJustRenewed(hit))) hit = nullptr;
    // Only the press is redirected. A release over a row with its own click leads to that row and
    // not to what the list gave, so neither is clicked.
    if (action == Input::Action::Press) hit = CaughtByList(hit);
    // Comes before the action: the colliders take their press from what was entered, and judge the
    // click by it.
    pointer.Enter(hit, event);
    if (id == 0) colliders.Enter(hit);
    switch (action) {
      case Input::Action::Press:
        pointer.Press(hit, event);
        if (id == 0) colliders.Press();
        break;
      case Input::Action::Move:
        pointer.Move(event);
        break;
      case Input::Action::Release:
        pointer.Release(hit, event);
        if (id == 0) colliders.Release();
        break;
    }
  }
  // Once a frame and not for each move, so a pointer that is held still goes on being reported.
  colliders.Hold();
}

}  // namespace Engine
