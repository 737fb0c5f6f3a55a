/*
 * Shows the points of the free games on a small clock, one step at a time, and looks after Zorbix,
 * the summary texts and the music. The three clock steps share one path: data fills clock and sets
 * the count of shown points to 0, Perform counts one more and shows it, and Redraw draws the
 * totals when the scene opens or the flow is interrupted. Data has to come first, since both ways
 * of drawing read clock.
 */
#include "FreeGamesWheel.h"

#include "games/bonuses/wheels/WheelMusic.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::DZB7_BW {

static const Registered<FreeGamesWheelController> registeredFreeGamesWheelController{
    "Games.DZB7_BW.FreeGames.Control.FreeGamesWheelController"};
static const Registered<DZB7_ZorbixController> registeredDZB7_ZorbixController{
    "Games.DZB7_BW.FreeGames.Control.DZB7_ZorbixController"};
static const Registered<DZB7WheelZorbixController> registeredDZB7WheelZorbixController{
    "Games.DZB7_BW.WheelBonus.Control.DZB7WheelZorbixController"};
static const Registered<SummaryTextHelper> registeredSummaryTextHelper{
    "Games.DZB7_BW.FreeGames.Control.SummaryTextHelper"};
static const Registered<FreeGamesMusicController> registeredFreeGamesMusicController{
    "Games.DZB7_BW.FreeGames.Control.FreeGamesMusicController"};

// Each point

void ClockPointStep::OnWheelDataReceived(const ForwarderData& data) {
  clock.Read(data);
  numSectionsAdded = 0;
  // The symbols are tested first, so data without any leaves the owed redraw standing for a later
  // delivery.
  if (clock.triggeringSymbols > 0 && std::exchange(updateOnDataReceived, false)) Redraw();
}

void ClockPointStep::OnEnabled() {
  if (clock.triggeringSymbols == 0) {
    updateOnDataReceived = true;
  } else {
    Redraw();
  }
}

void ClockPointStep::Perform() {
  // Counted before it is shown, because the steps add this number to PointsBefore(): with 5 points
  // before, the first step shows the sixth.
  ++numSectionsAdded;
  ShowNextPoint();
  if (numSectionsAdded >= clock.pointsForSpin) numSectionsAdded = 0;
  // The base version is called on purpose. The override would set the count back and draw all the
  // points of the spin at once.
  Step::InterruptReset(true);  // it is over, and nobody has interrupted it
}

void ClockPointStep::InterruptReset(bool callDelayFinished) {
  numSectionsAdded = 0;
  if (clock.triggeringSymbols > 0) Redraw();
  Step::InterruptReset(callDelayFinished);
}

// The pointers

void FreeGamesWheelController::Describe(Fields& fields) {
  ClockPointStep::Describe(fields);
  fields(NAMED(pointers, particles, partialFillAudio, pointerFilledAudio));
}

void FreeGamesWheelController::UpdatePointers() {
  // Pointer 0 is left alone. With four points to a pointer, totalPointers 2 and 6 points, pointer
  // 1 is full, pointer 2 shows 6 % 4 = 2 quarters and those after it are empty.
  for (int i = 1; i < Count(); ++i) {
    const int quarters = i == clock.totalPointers ? clock.totalPoints % ClockPoints::POINTS_PER_POINTER : 0;
    UpdatePointer(i, i < clock.totalPointers ? ClockPoints::POINTS_PER_POINTER : quarters);
  }
}

void FreeGamesWheelController::UpdatePointer(int pointerIndex, int numSectionsFilled) {
  const auto& sections = pointers.at(static_cast<size_t>(pointerIndex)).sections;
  // The sections are whole pictures, not layers, so just the one with this index is on.
  for (size_t i = 0; i < sections.size(); ++i) {
    if (sections[i]) sections[i]->SetActive(static_cast<int>(i) == numSectionsFilled);
  }
}

// Quarters are counted from the first of the fixed pointer on.
void FreeGamesWheelController::IncrementPointerSegment() {
  constexpr int whole = ClockPoints::POINTS_PER_POINTER;
  const int before = whole * (clock.triggeringSymbols - ClockPoints::TRIGGER_TO_POINTER_DIFFERENCE);
  const int quarter = before + clock.PointsBefore() + numSectionsAdded;
  if (clock.triggeringSymbols == 0 || quarter < 1) return;
  // Taking 1 off keeps the last quarter in its own pointer: at four to a pointer, quarter 8 is
  // pointer 1, level 4, and quarter 9 is pointer 2, level 1.
  const int pointer = (quarter - 1) / whole, level = (quarter - 1) % whole + 1;
  if (pointer == Count()) UpdatePointers();
  if (pointer < Count()) {
    if (level >= std::ssize(pointers[static_cast<size_t>(pointer)].sections)) return;
    UpdatePointer(pointer, level);
    PlayParticles(pointer, level);
  }
  PlayPointerAudio(level, pointer);
}

void FreeGamesWheelController::PlayParticles(int currentPointerIndex, int) {
  if (currentPointerIndex >= std::ssize(particles)) return;
  if (const auto& burst = particles[static_cast<size_t>(currentPointerIndex)]) burst->Play();
}

void FreeGamesWheelController::PlayPointerAudio(int currentSegmentIndex, int currentPointerIndex) {
  // The last section is the full look: with five of them, the empty one included, level 4 gets the
  // sound of a full pointer.
  const bool isFull = currentPointerIndex < ClockPoints::MOST_POINTERS && !pointers.empty() &&
                      currentSegmentIndex == std::ssize(pointers.back().sections) - 1;
  const auto& sound = isFull ? pointerFilledAudio : partialFillAudio;
  if (sound) sound->PerformDelayAction({});
}

// Zorbix

void DZB7_ZorbixController::Describe(Fields& fields) {
  ClockPointStep::Describe(fields);
  fields(NAMED(zorbixAssets, audioPlayer));
}

void DZB7_ZorbixController::ShowNextPoint() {
  // Goes by the points shown so far, not by the total, so that he does not come ahead of the point
  // that brings him.
  if (ShouldUpdateZorbix()) Show(true);
}

// New free games begin without him.
void DZB7_ZorbixController::Show(bool comes) {
  if (zorbixAssets) zorbixAssets->SetActive(comes);
  // The exchange notes the new state and yields the old, so the sound plays when he appears and
  // not again on later points; Show(false) makes it ready once more.
  if (std::exchange(zorbixSoundPlayed, comes) || !comes || !audioPlayer) return;
  audioPlayer->PerformDelayAction({});
}

void DZB7WheelZorbixController::Describe(Fields& fields) {
  ClockPointStep::Describe(fields);
  fields(NAMED(zorbixAnimation, zorbixClip));
}

void DZB7WheelZorbixController::UpdateZorbixStatus() {
  if (!Shared::AnimationExtensions::EnsureClip(zorbixAnimation, zorbixClip)) return;
  Shared::AnimationExtensions::SampleAnimationWithoutPlaying(zorbixAnimation, zorbixClip, ZorbixTriggered() ? -1 : 0);
}

// The summary

void SummaryTextHelper::DataForwarder_onDataReceived(const ForwarderData& data) {
  const int triggered = data.FetchData<int>(DZB7FreeGamesData::TriggeredSymbols).value_or(0);
  if (triggerPointers) triggerPointers->text = std::to_string(triggered - ClockPoints::TRIGGER_TO_POINTER_DIFFERENCE);
  if (pointersFromFreeGames) pointersFromFreeGames->text = std::to_string(GetPointersFromFreeGamesValue(data));
}

// Together with those that were there from the beginning they are no more than the wheel has room for.
int SummaryTextHelper::GetPointersFromFreeGamesValue(const ForwarderData& data) const {
  const int triggered = data.FetchData<int>(DZB7FreeGamesData::TriggeredSymbols).value_or(0);
  const int earned = data.FetchData<int>(DZB7FreeGamesData::WheelPoints).value_or(0) / ClockPoints::POINTS_PER_POINTER;
  if (triggered < 3 || triggered > 5) return earned;
  return std::min(earned, ClockPoints::MOST_POINTERS + ClockPoints::TRIGGER_TO_POINTER_DIFFERENCE - triggered);
}

// The music

void FreeGamesMusicController::OnEnabled() {
  Shared::GameLoadUtility::RunAfterGameLoaded({this, &FreeGamesMusicController::AfterGameLoaded});
}

void FreeGamesMusicController::AfterGameLoaded() {
  // Loading may end after this component has stopped running, so that is asked only now.
  if (Running()) Shared::WheelMusicController::PlayMusic(bonusMusic, true, 1);
}

}  // namespace Games::DZB7_BW
