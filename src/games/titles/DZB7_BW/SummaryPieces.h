#pragma once

#include "engine/Engine.h"

// What the summary of the wheel is put together from. Each pointer wins on a segment of its own, and the sums below
// grow with it. Whatever plays something says how many seconds that takes.
namespace Games::DZB7_BW {

// By how many of the wins are jackpots.
enum class SummaryType {
  NoProgressives,
  ProgressiveOnly,
  MixedOneProgressive,
  MixedTwoProgressives,
  ZorbixOneProgressive,
  ZorbixTwoProgressives
};

// What a pointer has won.
struct WheelWin {
  bool IsProgressive() const { return !progressiveName.empty(); }

  std::int64_t amount = 0;  // whole bets, or the coins of a jackpot
  int wheelStop = 0;        // the wedge
  int progressiveIndex = -1;
  std::string progressiveName;
};

// How the summary begins.
struct SummaryIntro {
  void Describe(Fields& fields) { fields(NAMED(type, animation, clip, enabledObject, disabledObjects)); }

  float Duration() const { return animation && clip ? clip->length : 0; }
  float Play() const;
  void Slam() const;

  SummaryType type = SummaryType::NoProgressives;
  Ref<ClipPlayer> animation;
  Ref<Clip> clip;
  std::vector<Ref<SceneObject>> enabledObject, disabledObjects;

 private:
  void ShowObjects() const;
};

struct SummarySegment {
  void Describe(Fields& fields) {
    fields(NAMED(animation, introClip, valueDisplay, progressiveLabel, progressiveObjects, defaultObjects));
  }

  float Duration() const { return introClip ? introClip->length : 0; }
  float Display() const;
  void Slam() const;

  // Each takes the colour of a wedge.
  void SetProgressiveDisplay(const Ref<Sprite>& progressiveLabelSprite, const Ref<Clip>& colorAnimation) const;
  void SetZorbixDisplay(const Ref<Clip>& colorAnimation, std::int64_t winAmount) const;
  void SetDefaultDisplay(const Ref<Clip>& colorAnimation, std::int64_t value) const;

  Ref<ClipPlayer> animation;
  Ref<Clip> introClip;
  Ref<Label> valueDisplay;
  Ref<SpriteRenderer> progressiveLabel;
  std::vector<Ref<SceneObject>> progressiveObjects, defaultObjects;

 private:
  void Dress(bool isProgressive, bool hasValue, const Ref<Clip>& colorAnimation) const;
};

// The segments side by side, for one number of wins.
struct SegmentGrouping {
  void Describe(Fields& fields) { fields(NAMED(parentObject, segments)); }

  int Count() const { return static_cast<int>(segments.size()); }
  const SummarySegment& operator[](int index) const { return segments.at(static_cast<size_t>(index)); }
  float Duration(int index) const { return index < Count() ? (*this)[index].Duration() : 0; }
  float DisplaySegment(int index) const;
  void Slam() const;

  Ref<SceneObject> parentObject;
  std::vector<SummarySegment> segments;
};

struct SummarySegmentContainer {
  struct ProgressiveLabel {
    void Describe(Fields& fields) { fields(NAMED(name, display)); }

    std::string name;
    Ref<Sprite> display;
  };

  void Describe(Fields& fields) { fields(NAMED(segmentGroups, segmentColorAnimations, progressiveLabels)); }

  // Those for so many wins, if there are any.
  const SegmentGrouping* operator[](int winCount) const;
  void SetupSegment(const SummarySegment& segment, const WheelWin& win, bool zorbixTriggered) const;
  void HideOthers(const SegmentGrouping* shown) const;
  void Slam(const std::vector<WheelWin>& wins, bool zorbixTriggered) const;

  std::vector<SegmentGrouping> segmentGroups;
  std::vector<Ref<Clip>> segmentColorAnimations;  // for each wedge; jackpots and Zorbix have that of the first
  std::vector<ProgressiveLabel> progressiveLabels;

 private:
  Ref<Clip> ColorOf(int wedge) const;
};

// The sums. One that is 0 is not shown.
struct SummaryTextAreas {
  struct LevelToDisplayMapping {
    void Describe(Fields& fields) { fields(NAMED(levelName, displayName)); }

    std::string levelName, displayName;
  };
  using Texts = std::vector<Ref<Label>>;

  void Describe(Fields& fields);

  void UpdateText(std::int64_t multiplierAwared, std::int64_t totalBetAmount,
                  const std::vector<std::int64_t>& progressiveWins, std::int64_t zorbixWin) const;
  void UpdateProgressiveText(const std::vector<std::int64_t>& progressiveWins, std::int64_t zorbixWin) const;
  void UpdateDisplayNames(int progIndex, const std::string& levelName) const;

  Texts multiplierTexts, lineBetTexts, multiplerWinTexts;
  Texts progressive1Text, progressive1DisplayNames, progressive2Text, progressive2DisplayNames;
  Texts zorbixText, totalWinTexts;
  std::vector<LevelToDisplayMapping> levelToDisplayNames;

 private:
  static void UpdateTextGroup(const Texts& texts, std::int64_t amount);
  static void UpdateTextGroup(const Texts& texts, const std::string& text);
};

// How the sums make room for the next win, and grow with it.
struct SummaryTextAnimations {
  using Players = std::vector<Ref<ClipPlayer>>;

  void Describe(Fields& fields);

  float PlayFirstAnimation(bool progWin) const;
  // A jackpot comes in meanwhile, which may take longer.
  float PlayScaleDown(bool progWin, int progIndex, float& progressiveInTime) const;
  float PlayZorbixScaleDown(float& progressiveInTime) const;
  float PlayScaleUp(bool progWin) const;
  void Slam() const;

  float Duration(const std::vector<WheelWin>& wheelWins, int index) const;
  float DefaultDuration(bool playDown) const;
  float ProgressiveDuration() const { return LengthOf(progressiveScaleUpAnimation); }
  float ZorbixDuration() const { return std::max(DefaultDuration(true), ProgressiveDuration()); }

  Ref<Clip> firstScaleAnimation, valueScaleDownAnimation, valueScaleUpAnimation;
  Ref<Clip> progressiveScaleUpAnimation, zorbixScaleUpAnimation;
  Players defaultScaleComponents, progressiveScaleComponents;
  Players progressive1UpAnimations, progressive2UpAnimation, zorbixTextAnimations;

 private:
  static float LengthOf(const Ref<Clip>& clip) { return clip ? clip->length : 0; }
  static float PlayScaleAnimation(const Players& players, const Ref<Clip>& clip, bool enableObjects);
  static void SampleAnimation(const Players& players, const Ref<Clip>& clip, float sampleTime, bool enableObjects);
};

}  // namespace Games::DZB7_BW
