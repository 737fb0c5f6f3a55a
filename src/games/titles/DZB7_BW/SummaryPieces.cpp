/*
 * Dresses, plays and finishes the parts of the wheel's summary: the intro, a segment for each win,
 * and the sums with their movement. What is playing is not kept here, so the caller has to time
 * the steps by the seconds that the playing methods return. The segments are chosen by the number
 * of wins and dressed before they are displayed. Each Slam skips the playing and puts its part at
 * the end of its clips, so that an interrupted summary can still look finished.
 */
#include "SummaryPieces.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::DZB7_BW {

using Shared::AnimationExtensions::EnsureClip;
using Shared::AnimationExtensions::SampleAnimationWithoutPlaying;

static void EnableObjects(const std::vector<Ref<SceneObject>>& objects, bool enable) {
  for (const auto& object : objects) {
    if (object) object->SetActive(enable);
  }
}

// The default time of -1 stands for the end of the clip, which is how the Slam methods get their
// final look.
static void Pose(const Ref<ClipPlayer>& animation, const Ref<Clip>& clip, float time = -1) {
  if (EnsureClip(animation, clip)) SampleAnimationWithoutPlaying(animation, clip, time);
}

// The beginning

void SummaryIntro::ShowObjects() const {
  // In this order, an object that is in both lists ends up off.
  EnableObjects(enabledObject, true);
  EnableObjects(disabledObjects, false);
}

float SummaryIntro::Play() const {
  ShowObjects();
  if (EnsureClip(animation, clip)) animation->Play(clip->name);
  return Duration();
}

void SummaryIntro::Slam() const {
  ShowObjects();
  // Stopped first, or the running clip would go on moving what is posed next.
  if (animation) animation->Stop();
  Pose(animation, clip);
}

// A segment

float SummarySegment::Display() const {
  if (!animation) return 0;
  animation->Owner().SetActive(true);
  animation->Stop();
  if (!EnsureClip(animation, introClip)) return 0;
  // Posed at the beginning before it plays, so that the look left by the colour clip or an earlier
  // summary does not show first.
  Pose(animation, introClip, 0);
  animation->Play(introClip->name);
  return introClip->length;
}

void SummarySegment::Slam() const {
  if (!animation) return;
  animation->Owner().SetActive(true);
  animation->Stop();
  Pose(animation, introClip);
}

// The two flags are independent: a jackpot has only the progressive objects, a plain win only the
// default ones, and Zorbix has both. The colour is posed on the same player that plays the intro,
// so this has to come before Display or Slam.
void SummarySegment::Dress(bool isProgressive, bool hasValue, const Ref<Clip>& colorAnimation) const {
  EnableObjects(defaultObjects, hasValue);
  EnableObjects(progressiveObjects, isProgressive);
  Pose(animation, colorAnimation);
}

void SummarySegment::SetProgressiveDisplay(const Ref<Sprite>& progressiveLabelSprite,
                                           const Ref<Clip>& colorAnimation) const {
  Dress(true, false, colorAnimation);
  if (!progressiveLabel || !progressiveLabelSprite) return;
  // Turned on again, because SetZorbixDisplay may have turned it off on this segment before.
  progressiveLabel->Owner().SetActive(true);
  progressiveLabel->sprite = progressiveLabelSprite;
}

void SummarySegment::SetZorbixDisplay(const Ref<Clip>& colorAnimation, std::int64_t winAmount) const {
  Dress(true, true, colorAnimation);
  // Zorbix shares the progressive objects with the jackpots but has no name to show, only an
  // amount.
  if (progressiveLabel) progressiveLabel->Owner().SetActive(false);
  if (valueDisplay) valueDisplay->text = FormatNumber(winAmount);
}

void SummarySegment::SetDefaultDisplay(const Ref<Clip>& colorAnimation, std::int64_t value) const {
  Dress(false, true, colorAnimation);
  if (valueDisplay) valueDisplay->text = FormatNumber(value);
}

// All of them

float SegmentGrouping::DisplaySegment(int index) const {
  if (parentObject) parentObject->SetActive(true);
  // An index past the end throws here, whereas Duration(index) gives 0 for it.
  return (*this)[index].Display();
}

void SegmentGrouping::Slam() const {
  if (parentObject) parentObject->SetActive(true);
  for (const SummarySegment& segment : segments) segment.Slam();
}

const SegmentGrouping* SummarySegmentContainer::operator[](int winCount) const {
  // The number has to match exactly: with groups of 1, 2 and 4 segments, 3 wins find none and the
  // caller gets null. The pointer leads into segmentGroups and holds only while that vector is
  // unchanged.
  const auto found = std::ranges::find(segmentGroups, winCount, &SegmentGrouping::Count);
  return found == segmentGroups.end() ? nullptr : &*found;
}

// The last wheel may have had more pointers, or fewer.
void SummarySegmentContainer::HideOthers(const SegmentGrouping* shown) const {
  for (const SegmentGrouping& group : segmentGroups) {
    for (const SummarySegment& segment : group.segments) {
      // This goes for the segments of the shown group too. Its parent stays on, and Display then
      // brings them in one by one.
      if (segment.animation) segment.animation->Owner().SetActive(false);
    }
    if (group.parentObject) group.parentObject->SetActive(&group == shown);
  }
}

Ref<Clip> SummarySegmentContainer::ColorOf(int wedge) const {
  return wedge >= 0 && wedge < std::ssize(segmentColorAnimations) ? segmentColorAnimations[static_cast<size_t>(wedge)]
                                                                  : nullptr;
}

void SummarySegmentContainer::SetupSegment(const SummarySegment& segment, const WheelWin& win,
                                           bool zorbixTriggered) const {
  // A jackpot is asked for first, so it keeps its label even when Zorbix has been triggered. An
  // unknown name gives no sprite. Only a plain win takes the colour of its own wedge.
  if (win.IsProgressive()) {
    const auto label = std::ranges::find(progressiveLabels, win.progressiveName, &ProgressiveLabel::name);
    segment.SetProgressiveDisplay(label == progressiveLabels.end() ? nullptr : label->display, ColorOf(0));
  } else if (zorbixTriggered) {
    segment.SetZorbixDisplay(ColorOf(0), win.amount);
  } else {
    segment.SetDefaultDisplay(ColorOf(win.wheelStop), win.amount);
  }
}

void SummarySegmentContainer::Slam(const std::vector<WheelWin>& wins, bool zorbixTriggered) const {
  const SegmentGrouping* const group = (*this)[static_cast<int>(wins.size())];
  // The group was found by the number of wins, so one index is good for both in the loop. Other
  // groups are left as they are; HideOthers deals with those.
  if (wins.empty() || !group) return;
  for (int i = 0; i < group->Count(); ++i) SetupSegment((*group)[i], wins[static_cast<size_t>(i)], zorbixTriggered);
  group->Slam();
}

// The sums

void SummaryTextAreas::Describe(Fields& fields) {
  fields(NAMED(multiplierTexts, lineBetTexts, multiplerWinTexts, progressive1Text, progressive1DisplayNames,
               progressive2Text, zorbixText, progressive2DisplayNames, totalWinTexts, levelToDisplayNames));
}

void SummaryTextAreas::UpdateTextGroup(const Texts& texts, std::int64_t amount) {
  UpdateTextGroup(texts, FormatNumber(amount, "n0"));
  // The amount decides whether the text is seen. The overload for strings leaves that alone, so
  // names do not appear or vanish through it.
  for (const auto& text : texts) {
    if (text) text->Owner().SetActive(amount > 0);
  }
}

void SummaryTextAreas::UpdateTextGroup(const Texts& texts, const std::string& text) {
  for (const auto& each : texts) {
    if (each) each->text = text;
  }
}

void SummaryTextAreas::UpdateText(std::int64_t multiplierAwared, std::int64_t totalBetAmount,
                                  const std::vector<std::int64_t>& progressiveWins, std::int64_t zorbixWin) const {
  const std::int64_t multiplierWin = multiplierAwared * totalBetAmount;
  UpdateTextGroup(multiplierTexts, multiplierAwared);
  UpdateTextGroup(lineBetTexts, totalBetAmount);
  UpdateTextGroup(multiplerWinTexts, multiplierWin);
  UpdateProgressiveText(progressiveWins, zorbixWin);
  // Every jackpot counts here, even one that has no text of its own. With a multiplier of 5, a bet
  // of 200, jackpots of 100, 300 and 900 and no Zorbix, the texts show 100 and 900, and the total
  // is 1300 + 1000 = 2300.
  UpdateTextGroup(totalWinTexts,
                  std::accumulate(progressiveWins.begin(), progressiveWins.end(), zorbixWin) + multiplierWin);
}

void SummaryTextAreas::UpdateProgressiveText(const std::vector<std::int64_t>& progressiveWins,
                                             std::int64_t zorbixWin) const {
  UpdateTextGroup(progressive1Text, progressiveWins.empty() ? 0 : progressiveWins[0]);
  // There is room for two. Of more, that is the greatest, whose name stands there.
  UpdateTextGroup(progressive2Text, progressiveWins.size() < 2 ? 0 : progressiveWins.back());
  UpdateTextGroup(zorbixText, zorbixWin);
}

void SummaryTextAreas::UpdateDisplayNames(int progIndex, const std::string& levelName) const {
  const auto name = std::ranges::find(levelToDisplayNames, levelName, &LevelToDisplayMapping::levelName);
  // A level without a mapping leaves the old name standing. Any index other than 0 writes to the
  // second place, so the last call decides what is read there.
  if (name == levelToDisplayNames.end()) return;
  UpdateTextGroup(progIndex == 0 ? progressive1DisplayNames : progressive2DisplayNames, name->displayName);
}

// How they move

void SummaryTextAnimations::Describe(Fields& fields) {
  fields(NAMED(firstScaleAnimation, valueScaleDownAnimation, valueScaleUpAnimation, progressiveScaleUpAnimation,
               zorbixScaleUpAnimation, defaultScaleComponents, progressiveScaleComponents, progressive1UpAnimations,
               progressive2UpAnimation, zorbixTextAnimations));
}

float SummaryTextAnimations::PlayScaleAnimation(const Players& players, const Ref<Clip>& clip, bool enableObjects) {
  float length = 0;
  for (const auto& player : players) {
    if (!EnsureClip(player, clip)) continue;
    if (enableObjects) player->Owner().SetActive(true);
    // The players run side by side, so the length counts once however many there are. If none
    // starts, the result is 0 and there is nothing to wait for.
    if (player->Play(clip->name)) length = clip->length;
  }
  return length;
}

void SummaryTextAnimations::SampleAnimation(const Players& players, const Ref<Clip>& clip, float sampleTime,
                                            bool enableObjects) {
  for (const auto& player : players) {
    if (!player) continue;
    if (enableObjects) player->Owner().SetActive(true);
    player->Stop();
    Pose(player, clip, sampleTime);
  }
}

float SummaryTextAnimations::PlayFirstAnimation(bool progWin) const {
  const float jackpot = progWin ? PlayScaleAnimation(progressive1UpAnimations, progressiveScaleUpAnimation, true) : 0;
  // Both start together, and the longer one counts: 1.5 seconds for the jackpot and 1 for the rest
  // make 1.5.
  return std::max(jackpot, PlayScaleAnimation(defaultScaleComponents, firstScaleAnimation, true));
}

float SummaryTextAnimations::PlayScaleDown(bool progWin, int progIndex, float& progressiveInTime) const {
  // Without a jackpot progressiveInTime is not written, so the caller must give it a value
  // beforehand. With one, both clips start at once, and the result is only the time of the
  // shrinking.
  if (!progWin) return PlayScaleAnimation(defaultScaleComponents, valueScaleDownAnimation, false);
  const Players& jackpot = progIndex == 0 ? progressive1UpAnimations : progressive2UpAnimation;
  progressiveInTime = PlayScaleAnimation(jackpot, progressiveScaleUpAnimation, true);
  return PlayScaleAnimation(progressiveScaleComponents, valueScaleDownAnimation, false);
}

float SummaryTextAnimations::PlayZorbixScaleDown(float& progressiveInTime) const {
  progressiveInTime = PlayScaleAnimation(zorbixTextAnimations, zorbixScaleUpAnimation, true);
  return PlayScaleAnimation(progressiveScaleComponents, valueScaleDownAnimation, false);
}

float SummaryTextAnimations::PlayScaleUp(bool progWin) const {
  return PlayScaleAnimation(progWin ? progressiveScaleComponents : defaultScaleComponents, valueScaleUpAnimation, true);
}

void SummaryTextAnimations::Slam() const {
  // These four groups are turned on whatever has been won, so anything that is to stay hidden must
  // be turned off after this.
  SampleAnimation(defaultScaleComponents, valueScaleUpAnimation, -1, true);
  SampleAnimation(progressive1UpAnimations, progressiveScaleUpAnimation, -1, true);
  SampleAnimation(progressive2UpAnimation, progressiveScaleUpAnimation, -1, true);
  SampleAnimation(zorbixTextAnimations, zorbixScaleUpAnimation, -1, true);
}

float SummaryTextAnimations::Duration(const std::vector<WheelWin>& wheelWins, int index) const {
  // The first win has nothing to make room for, so it skips the way down. With 0.5 seconds each
  // way and 2 for a jackpot, a plain win takes 0.5 at index 0 and 1 after that, and a jackpot
  // takes 2 at either.
  const float usual = DefaultDuration(index > 0);
  return wheelWins.at(static_cast<size_t>(index)).IsProgressive() ? std::max(usual, ProgressiveDuration()) : usual;
}

float SummaryTextAnimations::DefaultDuration(bool playDown) const {
  return (playDown ? LengthOf(valueScaleDownAnimation) : 0) + LengthOf(valueScaleUpAnimation);
}

}  // namespace Games::DZB7_BW
