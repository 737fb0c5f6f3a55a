/*
 * Moves a badge to another row when a second set of marks has come to the same reel. Each delivery
 * of data replaces tempData through MarksIn; RowFor later asks HasMark and, for a marked reel,
 * takes the row from SecondBestRow instead of the base class's. The marks therefore have to arrive
 * before the rows are chosen. The second controller reuses this path and changes how the list is
 * read.
 */
#include "OverlaysBesideModule.h"

namespace Games::Shared {

static const Registered<FishingLinesProgressiveOverlayController> registeredFishingLinesProgressiveOverlayController;
static const Registered<FishingFLPProgressiveOverlayController> registeredFishingFLPProgressiveOverlayController;

// The lowest int, so that no priority can lie below it.
static constexpr int none = std::numeric_limits<int>::min();

void FishingLinesProgressiveOverlayController::Describe(Fields& fields) {
  FishingProgressiveOverlayController::Describe(fields);
  fields(NAMED(OverlayPositions_));
}

void FishingLinesProgressiveOverlayController::OnCreated() {
  FishingProgressiveOverlayController::OnCreated();
  // Without a forwarder tempData stays empty, no reel counts as marked, and the base class's rows
  // stand.
  if (!OverlayPositions_) return;
  OverlayPositions_->onDataReceived.Add(this, &FishingLinesProgressiveOverlayController::MarksReceived);
}

std::optional<std::vector<int>> FishingLinesProgressiveOverlayController::MarksIn(const ForwarderData& data) const {
  if (const auto presence = data.FetchData<std::vector<int>>("Presence")) return presence;
  std::vector<int> marks(5);
  const auto inTheMiddle = data.FetchData<std::vector<int>>("FLGDOverlays").value_or(std::vector<int>());
  // The three middle reels are shifted by one into a list of five: 1, 0, 3 becomes 0, 1, 0, 3, 0.
  // Further entries are dropped, and a missing list leaves five zeros.
  std::copy_n(inTheMiddle.begin(), std::min<size_t>(inTheMiddle.size(), 3), marks.begin() + 1);
  return marks;
}

bool FishingLinesProgressiveOverlayController::HasMark(int reel) const {
  return tempData && reel < std::ssize(*tempData) && ((*tempData)[reel] == 1 || (*tempData)[reel] == 3);
}

int FishingLinesProgressiveOverlayController::RowFor(int reel) const {
  const int best = FishingProgressiveOverlayController::RowFor(reel);
  return HasMark(reel) ? SecondBestRow(reel).value_or(best) : best;
}

std::vector<int> FishingLinesProgressiveOverlayController::Priorities(int reel) const {
  std::vector<int> priorities;
  int highest = none;
  for (const std::string& symbol : symbolWindow[reel]) {
    const auto found = priorityDictionary.find(symbol);
    // An unknown symbol repeats the highest priority so far: 5, unknown, 7 gives 5, 5, 7. At the
    // top of the reel it gets none.
    priorities.push_back(found == priorityDictionary.end() ? highest : found->second);
    highest = std::max(highest, priorities.back());
  }
  return priorities;
}

std::optional<int> FishingLinesProgressiveOverlayController::SecondBestRow(int reel) const {
  int best = none, bestRow = 0, second = none;
  std::optional<int> secondRow;
  int row = 0;
  for (const int priority : Priorities(reel)) {
    if (priority > best) {
      secondRow = bestRow;
      best = priority, bestRow = row;
    } else if (priority == best || priority > second) {
      // A later symbol as good as the best lands here too: 7, 7, 2 ends with row 1.
      second = priority, secondRow = row;
    }
    ++row;
  }
  return secondRow;
}

void FishingFLPProgressiveOverlayController::Describe(Fields& fields) {
  // Skips the direct base class on purpose: that one would describe the same field under its own
  // name as well.
  FishingProgressiveOverlayController::Describe(fields);
  fields("FLPOverlayPositions", OverlayPositions_);
}

std::optional<std::vector<int>> FishingFLPProgressiveOverlayController::MarksIn(const ForwarderData& data) const {
  return data.FetchData<std::vector<int>>("Presence");
}

bool FishingFLPProgressiveOverlayController::HasMark(int reel) const {
  // Entry 0 belongs to reel 1, so 0, 1, 0, 0 marks reel 2. Here every positive value counts as a
  // mark.
  return tempData && reel >= 1 && reel <= std::ssize(*tempData) && (*tempData)[reel - 1] > 0;
}

}  // namespace Games::Shared
