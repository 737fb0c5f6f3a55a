/*
 * Runs the silver layer over the reels as a timed step, until enough of its pieces are rubbed off.
 * OnEnabled lays the pieces back, then DelayForTime loops once a frame: FollowFinger rubs along
 * the touch, and after too long a quiet MoveClaw rubs along a fixed path as well. Both end in Rub,
 * which hides pieces, so a piece's active flag is the only record of progress and IsNearlyOff just
 * counts the flags.
 */
#include "SilverOverReels.h"

#include "engine/input/Input.h"
#include "engine/ui/CanvasPoint.h"
#include "games/core/GameLoadUtility.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::WynDrll_5R {

static const Registered<SilverOverReels> registeredSilverOverReels;

void SilverOverReels::Describe(Fields& fields) {
  fields(NAMED(pieces, fingerSize, enough, patience, nag, henBegins, claw, area, clawSpeed, sound));
}

// New silver has come.
void SilverOverReels::OnEnabled() {
  // Taken only once, because later the pieces have fallen and their positions are no longer the
  // original ones. Null pieces get an entry too, so that both lists share their indices.
  if (places.empty()) {
    for (const auto& piece : pieces) places.push_back(piece ? piece->localPosition : glm::vec3());
  }
  for (size_t i = 0; i < pieces.size(); ++i) {
    if (!pieces[i]) continue;
    pieces[i]->localPosition = places[i];
    pieces[i]->SetActive(true);
  }
  lastPoint.reset();
  clawWay = 0;
  if (claw) claw->SetActive(false);
}

Routine SilverOverReels::DelayForTime() {
  if (nag) nag->Nag(true);
  bool isHensTurn = false;
  const auto cabinet = Integration::CabinetInterface::ICabinetManager::Instance();
  const bool isPlayerAway = cabinet && cabinet->GetCurrentDashConfiguration().AutoPlayEnabled;
  // In auto play the quiet starts at the full patience, so the hen begins in the first pass unless
  // a finger is already rubbing.
  for (float quiet = isPlayerAway ? patience : 0; !IsNearlyOff();) {
    if (FollowFinger()) {
      quiet = 0;
      if (nag) nag->Nag(false);
    }
    // The exchange lets her begin only once. From then on finger and claw rub side by side.
    if (quiet >= patience && !std::exchange(isHensTurn, true)) {
      if (nag) nag->Nag(false);
      henBegins->PerformDelayAction({});
    }
    if (isHensTurn && !MoveClaw(clawSpeed * Clock::FrameTime())) break;
    co_await NextFrame();
    if (GameLoadUtility::GameHasControl()) quiet += Clock::FrameTime();  // else he can't touch it
  }
  if (claw) claw->SetActive(false);
  for (float seconds = 0; seconds < 0.45f; seconds += Clock::FrameTime()) {
    LetTheRestFall(seconds);
    co_await NextFrame();
  }
}

// Whoever can't wait sees at once what lies below.
void SilverOverReels::Rest() {
  TimedStep::Rest();
  if (nag) nag->Nag(false);
  Owner().SetActive(false);
}

bool SilverOverReels::FollowFinger() {
  // Lifting the finger or leaving the area forgets the last point, or the next touch would rub a
  // straight line across from the old one.
  if (!GameLoadUtility::GameHasControl() || !Input::Held()) {
    lastPoint.reset();
    return false;
  }
  const glm::vec2 point = FromScreen(Input::Position(), Owner());
  if (std::abs(point.x) > area.x / 2 || std::abs(point.y) > area.y / 2) {
    lastPoint.reset();
    return false;
  }
  Rub(lastPoint.value_or(point), point, fingerSize);
  lastPoint = point;
  return true;
}

void SilverOverReels::Rub(glm::vec2 from, glm::vec2 to, float size) {
  // Each piece is measured against the nearest point of the stretch, so a fast finger leaves no
  // gaps between frames. From (0, 0) to (100, 0), a piece at (50, 60) has share 5000 / 10000 = 0.5
  // and distance 60, which is within 66. Note that length is squared; at 0 the stretch is a single
  // point.
  const glm::vec2 way = to - from;
  const float length = glm::dot(way, way);
  bool isNew = false;
  for (const auto& piece : pieces) {
    if (!piece || !piece->Active()) continue;
    const glm::vec2 place = piece->localPosition;
    const float share = length > 0 ? glm::clamp(glm::dot(place - from, way) / length, 0.0f, 1.0f) : 0;
    if (glm::distance(place, from + way * share) > size) continue;
    piece->SetActive(false);
    isNew = true;
  }
  if (isNew && sound && !sound->isPlaying) sound->Play();
}

bool SilverOverReels::IsNearlyOff() const {
  const auto left = std::ranges::count_if(pieces, [](const auto& piece) { return piece && piece->Active(); });
  // With 101 pieces and 0.72, up to 28 may be left. Null pieces count as gone, and an empty list
  // is off at once.
  return static_cast<float>(left) <= (1 - enough) * static_cast<float>(pieces.size());
}

// To and fro, and down by the width of a claw.
bool SilverOverReels::MoveClaw(float distance) {
  constexpr float rows = 5;
  // With 850 by 528, a way of 1000 is row 1 and x 150; that row runs back, so the claw is at (275,
  // 105.6). Each row starts at the edge where the last one ended.
  const auto at = [this](float way) {
    const float row = std::floor(way / area.x), x = way - row * area.x;
    const bool isBack = static_cast<int>(row) % 2 == 1;
    return glm::vec2(isBack ? area.x / 2 - x : x - area.x / 2, area.y * (0.5f - (row + 0.5f) / rows));
  };
  const glm::vec2 before = at(clawWay);
  clawWay += distance;
  if (clawWay >= rows * area.x) return false;
  const glm::vec2 now = at(clawWay);
  // Half a row is 52.8, and the 8 on top makes neighbouring rows overlap.
  Rub(before, now, area.y / rows / 2 + 8);
  if (claw) {
    claw->localPosition = {now, claw->localPosition.z};
    claw->SetActive(true);
  }
  return true;
}

void SilverOverReels::LetTheRestFall(float seconds) {
  for (size_t i = 0; i < places.size(); ++i) {
    // The factor lies between 0.7 and 1.24: pieces 0, 1 and 2 get 0.7, 1.12 and 0.94. The height
    // is worked out anew from the resting place, so the frame rate doesn't change the fall.
    const float haste = 0.7f + 0.6f * static_cast<float>(i * 7 % 10) / 10;  // each its own
    if (pieces[i]) pieces[i]->localPosition.y = places[i].y - 3200 * haste * seconds * seconds;
  }
}

}  // namespace Games::WynDrll_5R
