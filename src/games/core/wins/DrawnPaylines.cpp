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
    Draw(*paylines[i], winBoxes->LineAlong(patterns[i], Owner()));
  }
}

void DrawnPaylines::Draw(Payline& payline, const std::vector<glm::vec2>& points) const {
  for (LineRenderer* each : payline.Owner().AllBelow<LineRenderer>(true)) each->points = points;
}

}  // namespace Games::Shared
