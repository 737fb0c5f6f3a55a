#pragma once

#include "casino/model/features/IBingoModel.h"
#include "foundation/texts/TextFieldWrapper.h"
#include "foundation/views/SpineAnimatedComponent.h"

namespace Vorq::Casino {

// One square of a pattern. A mark says that it counts.
class BingoPatternSquare : public Component {
 public:
  void Describe(Fields& fields) override;

  virtual void ClearSquare() { ShowEligibleMark(false); }
  // Only the first one stays.
  virtual void SetEligibleMarkAsset(const Ref<SceneObject>& mark);
  virtual void ShowEligibleMark(bool show);

 protected:
  Ref<SceneObject> eligibleMarkContainer, eligibleMark;

 private:
  bool initialized = false;
};

// One square of the card: its number, the light on it, and the stamp that the dauber leaves.
class BingoCardSquare final : public BingoPatternSquare {
 public:
  void Describe(Fields& fields) override;

  void ClearSquare() override;
  void SetDauberMarkAssets(const Ref<Foundation::RandomSpineAnimatedComponent>& hitStamp);
  void SetSquareNumber(const std::string& text) {
    if (squareNumberText) squareNumberText->SetText(text);
  }
  // All lights pulse together.
  void ShowHighlight(bool show);
  void ShowNonContributingTooltipHighlight(bool show) {
    if (nonContributingTooltipHighlight) nonContributingTooltipHighlight->SetActive(show);
  }
  void ShowDauberMark(bool show);
  void PlayDauberMarkAnimation();
  bool IsStamped() const { return isStamped; }
  void ResetMarks();
  void HideNonContributingMarks();

 protected:
  void OnCreated() override;

 private:
  Ref<SceneObject> dauberMarkContainer, highlightContainer, nonContributingTooltipHighlight;
  Ref<Foundation::TextFieldWrapper> squareNumberText;
  Ref<Foundation::RandomSpineAnimatedComponent> hitDauberMark;
  glm::vec3 dauberMarkScale{1};
  bool isStamped = false;
};

// Shows what has to be filled. Where several patterns will do, they take turns.
class BingoPattern : public Component {
 public:
  void Describe(Fields& fields) override;

  virtual void ClearPattern();
  // Of a pattern that takes its turn only the marks are shown.
  virtual void SetData(const BingoPatternData::Squares& squares, bool isRotatingData);
  // The mark on squares that count, also on those that are still to be made.
  virtual void SetHighlightAsset(const Ref<SceneObject>& mark);
  virtual void SetPatternName(const std::string& name);
  virtual void SetRotatingData(const std::vector<BingoPatternData>& patterns);
  virtual void ShowHighlights(const BingoPatternData& pattern);
  virtual void ShowWinningHighlights(const BingoPatternData& pattern);

  glm::vec3 GetSquareGlobalPosition(int column, int row) const;
  void PauseShowNextPattern() { rotation.Stop(); }

 protected:
  virtual Ref<BingoPatternSquare> CreateSquare(const BingoSquareData& data);
  virtual void SetSquare(BingoPatternSquare& square, const BingoSquareData& data, bool isRotatingData);
  // Nullptr beyond the edge.
  BingoPatternSquare* SquareAt(int column, int row) const;
  void ForEach(const BingoPatternData& pattern,
               const std::function<void(BingoPatternSquare&, const BingoSquareData&)>& show) const;

  std::vector<Ref<BingoPatternSquare>> squares;  // column by column

 private:
  Routine Rotate();

  int columns = 5, rows = 5;
  Ref<SceneObject> container;
  Ref<BingoPatternSquare> squareTemplate;
  Ref<Foundation::TextFieldWrapper> patternNameText;
  float cycleInterval = 2;  // seconds for each pattern
  Ref<SceneObject> highlightAsset;
  std::vector<BingoPatternData> patternDataArray;
  RoutineHandle rotation;
};

// The player's card.
class BingoCard final : public BingoPattern {
 public:
  // For the squares that are still to be made.
  void SetDauberAssets(const Ref<Foundation::RandomSpineAnimatedComponent>& hit) { hitStamp = hit; }
  // The light on each square; everything else stays as it is.
  void ShowHighlights(const BingoPatternData& pattern) override;
  // The line that has won; the marks on all other squares go.
  void ShowWinningHighlights(const BingoPatternData& pattern) override;
  void StampBingoSquare(int column, int row);
  void ShowNonContributingTooltipHighlight(int column, int row);
  void HideNonContributingTooltipHighlights();

 protected:
  Ref<BingoPatternSquare> CreateSquare(const BingoSquareData& data) override;
  void SetSquare(BingoPatternSquare& square, const BingoSquareData& data, bool isRotatingData) override;

 private:
  Ref<Foundation::RandomSpineAnimatedComponent> hitStamp;
};

}  // namespace Vorq::Casino
