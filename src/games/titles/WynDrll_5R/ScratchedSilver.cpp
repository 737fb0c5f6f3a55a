/*
 * Lets the player rub the silver off a spot, or tap it, and then clicks the spot's PickButton.
 * Update runs the whole course: it renews an untouched card, fades the traces with the cover,
 * follows the finger and passes the click on. FollowFinger and Rub communicate with it through
 * isOff.
 */
#include "ScratchedSilver.h"

#include "engine/input/Input.h"
#include "engine/input/PointerDispatcher.h"
#include "engine/ui/CanvasPoint.h"
#include "games/bonuses/picks/buttons/PickButton.h"
#include "games/core/GameLoadUtility.h"

namespace Games::WynDrll_5R {

static const Registered<ScratchedSilver> registeredScratchedSilver;

void ScratchedSilver::Describe(Fields& fields) { fields(NAMED(dataForwarder, spots, cover, traces, sound, toughness)); }

// Between two picks all spots are closed, but the card goes on.
void ScratchedSilver::Update() {
  auto* const button = Get<PickButton>();
  if (!button || !spots || !dataForwarder) return;
  const int picks = static_cast<int>(spots->PickedButtons().size());
  // A disabled button alone isn't enough to renew: between two picks it is disabled too, and the
  // traces must remain.
  if (picks == 0 && !button->Enabled()) return Renew();
  for (const auto& trace : traces) {
    if (trace && cover) trace->color.a = cover->color.a;
  }
  if (button->Picked() || picks >= dataForwarder->PicksPerCycle) return;
  if (GameLoadUtility::GameHasControl()) FollowFinger();
  // isOff stays set, so the click is repeated on later updates until the button counts as picked
  // or the card is full.
  if (isOff) button->OnColliderClick();
}

void ScratchedSilver::Renew() {
  for (const auto& trace : traces) {
    if (trace) trace->Owner().SetActive(false);
  }
  traceCount = 0;
  rubbed = 0;
  isPressed = isOff = false;
  lastPoint.reset();
}

// Whether something else lies over the card there: a popup.
static bool IsCovered(const SceneObject& spot, glm::vec2 screenPoint) {
  const auto objects = PointerDispatcher::ObjectsAt(screenPoint);
  Canvas* const front = objects.empty() ? nullptr : Canvas::Above(*objects.front());
  Canvas* const own = Canvas::Above(spot);
  // Compares the roots, so that a nested canvas belonging to the same screen doesn't count as
  // cover.
  return front && own && front->Root() != own->Root();
}

void ScratchedSilver::FollowFinger() {
  const auto area = Get<Collider2D>();
  // On release nothing is held any more, but the point is still needed to recognise a tap.
  const bool isTouched = Input::Held() || Input::Released();
  const glm::vec2 point = isTouched ? FromScreen(Input::Position(), Owner()) : glm::vec2(0);
  const bool isOver = isTouched && area && area->Covers(point) && !IsCovered(Owner(), Input::Position());
  // A tap must begin and end on the spot. Rubbing has no such condition: a finger sliding in from
  // outside also scratches.
  if (Input::Pressed()) isPressed = isOver;
  if (Input::Released() && isOver && isPressed) isOff = true;
  // Leaving the spot clears the point, so coming back elsewhere isn't counted as one long stroke.
  const auto before = std::exchange(lastPoint, isOver && Input::Held() ? std::optional(point) : std::nullopt);
  if (before && lastPoint) Rub(*before, point);
}

void ScratchedSilver::Rub(glm::vec2 from, glm::vec2 to) {
  rubbed += glm::distance(from, to);
  if (rubbed >= toughness) isOff = true;
  // Moving straight on in steps of 10 leaves traces at 10 and 40: at 30 the distance is 20, still
  // not above 22.
  const bool isNew = traceCount == 0 ? from != to : glm::distance(to, lastTrace) > 22;
  // When the traces are used up the rubbing still counts, because its length was added above.
  if (!isNew || traceCount >= traces.size()) return;
  lastTrace = to;
  const auto& trace = traces[traceCount++];
  if (!trace) return;
  trace->Owner().localPosition = {glm::clamp(to, glm::vec2(-42), glm::vec2(42)), 0};
  // The count has already gone up, so the first trace is turned by 67 degrees and the second by
  // 134.
  trace->Owner().SetLocalAngles({0, 0, 67.0f * static_cast<float>(traceCount)});
  trace->Owner().SetActive(true);
  if (sound) sound->Play();
}

}  // namespace Games::WynDrll_5R
