#include "DrawnPaylines.h"

namespace Games::Shared {

static const Registered<DrawnPaylines> registeredDrawnPaylines;

void DrawnPaylines::Describe(Fields& fields) {
  PaylineContainer::Describe(fields);
  fields(NAMED(paylinesForwarder, winBoxes, line));
}

void DrawnPaylines::OnCreated() {
  if (paylinesForwarder) paylinesForwarder->PaylinesChanged.Add(this, &DrawnPaylines::PaylinesChangedHandler);
}

void DrawnPaylines::PaylinesChangedHandler(const PaylinePatterns& patterns) {
  for (size_t i = 0; i < patterns.size(); ++i) {
    if (i == paylines.size()) {
      SceneObject& copy = line->Owner().Copy(Owner());
      copy.name = line->Owner().name + std::to_string(i);
      paylines.push_back(copy.Get<Payline>());
    }
    paylines[i]->paylineNumber = static_cast<int>(i);
    Draw(*paylines[i], PointsOf(patterns[i]));
  }
}

void DrawnPaylines::Draw(Payline& payline, const std::vector<glm::vec2>& points) const {
  for (LineRenderer* each : payline.Owner().AllBelow<LineRenderer>(true)) each->points = points;
}

// Through the middles of its boxes, and from one edge of the reels to the other.
std::vector<glm::vec2> DrawnPaylines::PointsOf(const std::vector<int>& rows) const {
  std::vector<glm::vec2> points;
  for (size_t reel = 0; reel < rows.size(); ++reel) {
    if (rows[reel] < 0 || rows[reel] >= winBoxes->reelHeight) continue;  // a damaged line takes no others along
    const auto& box = winBoxes->winBoxes.at(reel * winBoxes->reelHeight + rows[reel]);
    points.push_back(Owner().ToLocal(box->Owner().WorldPosition()));
  }
  if (points.size() < 2) return points;
  const glm::vec2 toEdge((points[1].x - points[0].x) / 2, 0);
  points.insert(points.begin(), points.front() - toEdge);
  points.push_back(points.back() + toEdge);
  return points;
}

}  // namespace Games::Shared
