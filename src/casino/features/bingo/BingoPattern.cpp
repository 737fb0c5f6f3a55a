/*
 * Draws a grid of squares from pattern data, plain for a pattern and with numbers, highlights and
 * stamps for the card. SetData() walks the grid, makes squares that are not there yet and passes
 * each to the virtual SetSquare(), where the card adds its own part. Data comes in two kinds: the
 * card's own state, and patterns that take turns through SetRotatingData() and Rotate(). The
 * latter change only the marks of eligible squares, so the card can show them over its stamps.
 */
#include "BingoPattern.h"

#include "foundation/views/AnimatorSynchronizer.h"

namespace Vorq::Casino {

using Utils::AnimatorSynchronizer;

static const Registered<BingoPatternSquare> registeredBingoPatternSquare;
static const Registered<BingoCardSquare> registeredBingoCardSquare;
static const Registered<BingoPattern> registeredBingoPattern;
static const Registered<BingoCard> registeredBingoCard;

// The squares register under this one key, which is what lets their highlights loop in step.
static constexpr char highlightAnimationId[] = "BingoCardSquare_Highlight", loopAnimation[] = "Loop";

static Animator* AnimatorOf(const Ref<SceneObject>& object) { return object ? object->Get<Animator>() : nullptr; }

// Squares

void BingoPatternSquare::Describe(Fields& fields) {
  fields("EligibleMarkContainer, EligibleMark", eligibleMarkContainer, eligibleMark);
}

void BingoPatternSquare::SetEligibleMarkAsset(const Ref<SceneObject>& mark) {
  // Only the first call counts, even one with a null mark. The assets may be handed over again at
  // each update, and without this each call would copy the mark anew and hide it.
  if (std::exchange(initialized, true)) return;
  if (eligibleMark) eligibleMark->Destroy();
  eligibleMark = mark && eligibleMarkContainer ? &mark->Copy(*eligibleMarkContainer) : nullptr;
  ShowEligibleMark(false);
}

void BingoPatternSquare::ShowEligibleMark(bool show) {
  if (eligibleMarkContainer) eligibleMarkContainer->SetActive(show);
}

void BingoCardSquare::Describe(Fields& fields) {
  BingoPatternSquare::Describe(fields);
  fields("DauberMarkContainer, HighlightContainer", dauberMarkContainer, highlightContainer);
  fields("NonContributingTooltipHighlight", nonContributingTooltipHighlight);
  fields("SquareNumberText", squareNumberText);
}

void BingoCardSquare::OnCreated() {
  BingoPatternSquare::OnCreated();
  if (highlightContainer) {
    AnimatorSynchronizer::Instance().RegisterAnimator(highlightAnimationId, highlightContainer, loopAnimation);
  }
}

void BingoCardSquare::ShowHighlight(bool show) {
  if (!highlightContainer) return;
  highlightContainer->SetActive(show);
  if (Animator* const animator = show ? AnimatorOf(highlightContainer) : nullptr) {
    // Starts at the shared time and not at 0, so a square lit later falls in with those already
    // lit.
    animator->Play(loopAnimation, AnimatorSynchronizer::Instance().GetSynchronizedPlaybackTime(highlightAnimationId));
  }
}

void BingoCardSquare::SetDauberMarkAssets(const Ref<Foundation::RandomSpineAnimatedComponent>& hitStamp) {
  if (hitDauberMark) hitDauberMark->Owner().Destroy();
  hitDauberMark = nullptr;
  if (!hitStamp || !dauberMarkContainer) return;
  const glm::vec3 scale = hitStamp->Owner().localScale;
  dauberMarkScale = {scale.x, scale.y, 1};
  hitDauberMark = hitStamp->Owner().Copy(*dauberMarkContainer).Get<Foundation::RandomSpineAnimatedComponent>();
  // A new stamp takes over the state of the old one, so a stamped square stays stamped when the
  // asset changes.
  ShowDauberMark(isStamped);
}

void BingoCardSquare::ShowDauberMark(bool show) {
  // Kept even when there is no stamp to show, as SetDauberMarkAssets() reads it when one comes
  // later. Hiding is done by a scale of 0, which leaves the object active.
  isStamped = show;
  if (hitDauberMark) hitDauberMark->Owner().localScale = show ? dauberMarkScale : glm::vec3(0);
}

void BingoCardSquare::PlayDauberMarkAnimation() {
  ShowEligibleMark(false);
  // The stamp may be at scale 0 until now, and its animation would not be seen.
  ShowDauberMark(true);
  if (hitDauberMark) hitDauberMark->Play();
}

// Undoes the "Hide" clips of HideNonContributingMarks(). Whether a mark is seen at all is still up
// to ShowDauberMark() and ShowEligibleMark(). A square that is not active in the scene is left as
// it is.
void BingoCardSquare::ResetMarks() {
  if (!Owner().ActiveInScene()) return;
  if (const auto stamp = hitDauberMark ? hitDauberMark->Get<Animator>() : nullptr) stamp->Play("Show");
  if (const auto mark = AnimatorOf(eligibleMark)) mark->Play("Show");
}

void BingoCardSquare::HideNonContributingMarks() {
  if (const auto stamp = hitDauberMark ? hitDauberMark->Get<Animator>() : nullptr) {
    // The clip hides only the looks, and isStamped stays as it was. Without an animator,
    // ShowDauberMark(false) clears it, too.
    stamp->Play("Hide");
  } else {
    ShowDauberMark(false);
  }
  if (const auto mark = AnimatorOf(eligibleMark)) {
    mark->Play("Hide");
  } else {
    ShowEligibleMark(false);
  }
}

void BingoCardSquare::ClearSquare() {
  ShowHighlight(false);
  HideNonContributingMarks();
  BingoPatternSquare::ClearSquare();
}

// Patterns

void BingoPattern::Describe(Fields& fields) {
  fields("Columns, Rows, Container, CycleInterval", columns, rows, container, cycleInterval);
  fields("Square, PatternNameText", squareTemplate, patternNameText);
}

BingoPatternSquare* BingoPattern::SquareAt(int column, int row) const {
  // Squares lie column by column: with 5 rows, column 2 and row 3 give 13. The row needs its own
  // check below, since row 5 of column 0 would otherwise find row 0 of column 1. A column too far
  // right fails against the size.
  const auto index = static_cast<size_t>(column * rows + row);
  return column >= 0 && row >= 0 && row < rows && index < squares.size() ? squares[index].Get() : nullptr;
}

void BingoPattern::ForEach(const BingoPatternData& pattern,
                           const std::function<void(BingoPatternSquare&, const BingoSquareData&)>& show) const {
  for (size_t column = 0; column < pattern.BingoSquares.size(); ++column) {
    for (size_t row = 0; row < pattern.BingoSquares[column].size(); ++row) {
      BingoPatternSquare* const square = SquareAt(static_cast<int>(column), static_cast<int>(row));
      // Data larger than the grid is passed over here.
      if (square) show(*square, pattern.BingoSquares[column][row]);
    }
  }
}

void BingoPattern::ClearPattern() {
  for (const auto& square : squares) square->ClearSquare();
}

// What a smaller one lacks stays empty.
void BingoPattern::SetData(const BingoPatternData::Squares& data, bool isRotatingData) {
  size_t index = 0;
  for (size_t column = 0; column < static_cast<size_t>(columns); ++column) {
    for (size_t row = 0; row < static_cast<size_t>(rows); ++row, ++index) {
      const bool isThere = column < data.size() && row < data[column].size();
      const BingoSquareData square = isThere ? data[column][row] : BingoSquareData();
      // Squares are made the first time only and reused after that. They are added in the order
      // that SquareAt() counts on.
      if (index == squares.size()) squares.push_back(CreateSquare(square));
      SetSquare(*squares[index], square, isRotatingData);
    }
  }
}

Ref<BingoPatternSquare> BingoPattern::CreateSquare(const BingoSquareData&) {
  SceneObject& object = squareTemplate->Owner().Copy(*container);
  object.SetActive(true);
  const Ref<BingoPatternSquare> square = object.Get<BingoPatternSquare>();
  // A square takes its mark only once, so a null one must not be handed over here: it would shut
  // out the real one that comes later.
  if (highlightAsset) square->SetEligibleMarkAsset(highlightAsset);
  return square;
}

void BingoPattern::SetSquare(BingoPatternSquare& square, const BingoSquareData& data, bool) {
  square.ShowEligibleMark(data.PatternEligible);
}

void BingoPattern::SetHighlightAsset(const Ref<SceneObject>& mark) {
  // Kept for the squares that SetData() has yet to make.
  highlightAsset = mark;
  for (const auto& square : squares) square->SetEligibleMarkAsset(mark);
}

void BingoPattern::SetPatternName(const std::string& name) {
  if (patternNameText) patternNameText->SetText(name);
}

void BingoPattern::SetRotatingData(const std::vector<BingoPatternData>& patterns) {
  patternDataArray = patterns;
  // The old routine must not go on with the new list: an empty one would make it divide by 0 in
  // its modulo. An empty list leaves the last picture standing, and a single pattern needs no
  // routine.
  rotation.Stop();
  if (!patterns.empty()) SetData(patterns[0].BingoSquares, true);
  if (patterns.size() > 1 && Owner().ActiveInScene()) rotation = StartRoutine(Rotate());
}

Routine BingoPattern::Rotate() {
  // Starts at 1, as SetRotatingData() has already shown pattern 0. With three patterns it goes on
  // with 1, 2, 0, 1. It has no end of its own and runs until it is stopped.
  for (size_t index = 1;; ++index) {
    co_await Seconds(cycleInterval);
    SetData(patternDataArray[index % patternDataArray.size()].BingoSquares, true);
    co_await NextFrame();
  }
}

void BingoPattern::ShowHighlights(const BingoPatternData& pattern) {
  // Paused first, or the next turn of the rotation would draw over this.
  PauseShowNextPattern();
  SetData(pattern.BingoSquares, false);
}

void BingoPattern::ShowWinningHighlights(const BingoPatternData& pattern) {
  PauseShowNextPattern();
  // Goes by Highlighted and not by PatternEligible, so the marks now show the squares that won.
  ForEach(pattern,
          [](BingoPatternSquare& square, const BingoSquareData& data) { square.ShowEligibleMark(data.Highlighted); });
}

glm::vec3 BingoPattern::GetSquareGlobalPosition(int column, int row) const {
  BingoPatternSquare* const square = SquareAt(column, row);
  // Without such a square the middle of nothing can be given, so the pattern's own position stands
  // in.
  return square ? glm::vec3(square->Owner().EnsureRect().WorldRect().Center(), 0) : Owner().WorldPosition();
}

// The card

Ref<BingoPatternSquare> BingoCard::CreateSquare(const BingoSquareData& data) {
  const Ref<BingoPatternSquare> square = BingoPattern::CreateSquare(data);
  if (const auto own = square.As<BingoCardSquare>()) own->SetDauberMarkAssets(hitStamp);
  return square;
}

// The patterns do not know what is stamped. The card does.
void BingoCard::SetSquare(BingoPatternSquare& square, const BingoSquareData& data, bool isRotatingData) {
  const auto own = dynamic_cast<BingoCardSquare*>(&square);
  if (own && !isRotatingData) {
    own->ShowHighlight(data.Highlighted);
    own->SetSquareNumber(data.DisplayName);
    // A stamped square outside the pattern shows no stamp, and counts as not stamped for the
    // rotating patterns.
    own->ShowDauberMark(data.PatternEligible && data.Stamped);
  }
  // While patterns rotate, a stamped square gets no mark, so the marks show what is still open.
  // With the card's own data, an eligible square has its mark whether it is stamped or not.
  square.ShowEligibleMark(data.PatternEligible && !(isRotatingData && own && own->IsStamped()));
  // Brings back marks that ShowWinningHighlights() had hidden by their clips, as squares are
  // reused for the next card.
  if (own) own->ResetMarks();
}

void BingoCard::ShowHighlights(const BingoPatternData& pattern) {
  ForEach(pattern, [](BingoPatternSquare& square, const BingoSquareData& data) {
    if (const auto own = dynamic_cast<BingoCardSquare*>(&square)) own->ShowHighlight(data.Highlighted);
  });
}

void BingoCard::ShowWinningHighlights(const BingoPatternData& pattern) {
  PauseShowNextPattern();
  ForEach(pattern, [](BingoPatternSquare& square, const BingoSquareData& data) {
    const auto own = dynamic_cast<BingoCardSquare*>(&square);
    if (!own) return;
    own->ShowHighlight(data.Highlighted);
    // What did not win steps back, stamps included, and the winning squares keep theirs.
    if (!data.Highlighted) own->HideNonContributingMarks();
  });
}

void BingoCard::StampBingoSquare(int column, int row) {
  // A place outside the grid gives null, the cast passes it on, and nothing is stamped.
  if (const auto own = dynamic_cast<BingoCardSquare*>(SquareAt(column, row))) own->PlayDauberMarkAnimation();
}

void BingoCard::ShowNonContributingTooltipHighlight(int column, int row) {
  if (const auto own = dynamic_cast<BingoCardSquare*>(SquareAt(column, row))) {
    own->ShowNonContributingTooltipHighlight(true);
  }
}

void BingoCard::HideNonContributingTooltipHighlights() {
  for (const auto& square : squares) {
    if (const auto own = square.As<BingoCardSquare>()) own->ShowNonContributingTooltipHighlight(false);
  }
}

}  // namespace Vorq::Casino
