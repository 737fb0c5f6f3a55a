/*
 * Runs a pick game in which two picks of the same colour make a match and pay for that character.
 * OnPickButtonFlowComplete counts the colour and starts PickReveal for a first find or Match for a
 * repeated one. Both end in OnPickRevealComplete, which goes back to idle or, after the final
 * pick, on to the outro that shows the missed values dimmed. colorCounts decides between the two
 * ways and also picks the character's look, so a pick must be counted before its text is set. Taps
 * lead to the same results sooner, and a returning player has the picks replayed from
 * pickedIndices.
 */
#include "BQTHollywoodHTPickController.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::BramboQuist {

using namespace DataForwarderUtility;

static const Registered<BQTHollywoodHTPickController> registeredBQTHollywoodHTPickController;

void BQTHollywoodHTPickController::Describe(Fields& fields) {
  BQTTop5PickController::Describe(fields);
  fields(NAMED(FirstPickSound, MatchPickSound, MatchSound, ExtraPickSound, matchMade, finalCreditsText, creditsWonText,
               characterTexts, characterAnimations, characterYellowButtonClips, characterResetButtonClips,
               pressRevealButtonClips, matchRevealButtonClips, dimRevealButtonClips, idleButtonClip,
               extraPairButtonClip, extraPairDimButtonClip, matchButtonClip, resetButtonClip));
}

int BQTHollywoodHTPickController::GetColorIndex(const std::string& color) {
  // The order here is the index into the character texts, the animations and the clips by colour,
  // so those lists must follow it. Another colour gives -1 and is handled as an extra pair.
  static constexpr std::array colors = {"Blue", "Green", "Orange", "Purple", "Red"};
  const auto found = std::ranges::find(colors, color);
  return found == colors.end() ? -1 : static_cast<int>(found - colors.begin());
}

bool BQTHollywoodHTPickController::IncrementColorCount(const std::string& color) {
  const int index = GetColorIndex(color);
  // This counts as well as asks, so call it once per pick. It is true from the second find on, and
  // false for a colour without an index.
  return index >= 0 && ++colorCounts[static_cast<size_t>(index)] > 1;
}

Ref<Clip> BQTHollywoodHTPickController::GetButtonRevealClip(const Value& value, bool dim) const {
  const int index = GetColorIndex(value.Color);
  if (index >= 0) return At(dim ? dimRevealButtonClips : pressRevealButtonClips, index);
  // Asking for the bright clip also plays the sound of an extra pick, so this is more than a
  // lookup.
  if (!dim) Sound(ExtraPickSound);
  return dim ? extraPairDimButtonClip : extraPairButtonClip;
}

// Whoever comes back may have found somebody more often than there are looks for it.
void BQTHollywoodHTPickController::SetCharacterText(const std::string& color, std::int64_t newValue, bool snap) const {
  const int index = GetColorIndex(color);
  if (index < 0) return;
  const int looks = static_cast<int>(characterYellowButtonClips.size());
  // A count of 1 takes look 0. With two looks, a count of 3 is held at 2 and takes look 1.
  const auto look = At(characterYellowButtonClips, std::min(colorCounts[static_cast<size_t>(index)], looks) - 1);
  snap ? ShowClip(At(characterAnimations, index), look) : void(PlayFromStart(At(characterAnimations, index), look));
  Write(At(characterTexts, index), Format("{0:n0}", newValue));
}

// Adds up the picks of one colour made so far and appends their buttons: 100 and 150 give 250 and
// two entries. The list is not cleared here, so callers pass an empty one.
std::int64_t BQTHollywoodHTPickController::GetMatchedColorInfo(const std::string& color,
                                                               std::vector<int>& matchedButtons) const {
  std::int64_t total = 0;
  for (const int picked : pickedIndices) {
    const Value* const value = ValueOf<Value>(picked);
    if (!value || value->Color != color) continue;
    matchedButtons.push_back(picked);
    total += value->Value;
  }
  return total;
}

void BQTHollywoodHTPickController::TellMatch(std::int64_t characterTotal) const {
  Write(creditsWonText, CoinsWon(characterTotal));
}

void BQTHollywoodHTPickController::ParseBonusData(const INetworkData& node) {
  const INetworkData round = Find(node, "Rounds\\0");
  pickCount = static_cast<int>(LongAt(round, "PicksPerCycle"));
  if (const INetworkData picks = Find(round, "AvailablePicks", DataType::ObjectArray)) {
    for (const INetworkData& pick : picks.GetObjectArrayData()) {
      availablePicks.push_back(MakeCounted<Value>(LongAt(pick, "PickValue"), TextAt(pick, "Color")));
    }
  }
  Write(finalCreditsText, Format("{0:n0}", bonusTotalValue));
}

void BQTHollywoodHTPickController::Initialize() {
  BQTTop5PickController::Initialize();
  colorCounts = {};
}

void BQTHollywoodHTPickController::EnterIdle() {
  BQTTop5PickController::EnterIdle();
  // A finished pair goes back to 0, so the next pick of that colour is shown as a first find. A
  // count of 1 stays and waits for its partner.
  std::ranges::replace(colorCounts, 2, 0);
  PlayOnAvailable(idleButtonClip);
}

// A pick

void BQTHollywoodHTPickController::OnPickButtonFlowComplete(IPickButton& button) {
  PlayOnAvailable(resetButtonClip);
  const Value* const value = ValueOf<Value>(button.PickIndex());
  if (!value) return;
  // Counting comes before the routines start, since SetCharacterText reads the new count when the
  // clip has run out.
  const bool matched = IncrementColorCount(value->Color);
  const float length = PlayFromStart(ButtonAnimation(button.PickIndex()), GetButtonRevealClip(*value, false));
  if (matched) {
    Sound(MatchPickSound);
    Sound(MatchSound);
    RegisterSlamButton({this, &BQTHollywoodHTPickController::OnMatchPresentationSlammed});
    StartRoutine(Match(length, value->Color));
  } else {
    Sound(FirstPickSound);
    RegisterSlamButton({this, &BQTHollywoodHTPickController::OnPickRevealSlammed});
    StartRoutine(PickReveal(length, value->Color, value->Value));
  }
}

// The colour is taken by value because the routine outlives the call that starts it. A reference
// could be gone after the wait.
Routine BQTHollywoodHTPickController::PickReveal(float waitTime, std::string color, std::int64_t value) {
  co_await Seconds(waitTime);
  SetCharacterText(color, value, false);
  OnPickRevealComplete();
}

Routine BQTHollywoodHTPickController::Match(float waitTime, std::string color) {
  co_await Seconds(waitTime);
  std::vector<int> matched;
  const std::int64_t total = GetMatchedColorInfo(color, matched);
  SetCharacterText(color, total, false);
  for (const auto& clip : {matchButtonClip, At(matchRevealButtonClips, GetColorIndex(color))}) {
    float length = 0;
    // The matched buttons play together, and the wait follows the length of the last one. The
    // second clip starts after that.
    for (const int button : matched) length = PlayFromStart(ButtonAnimation(button), clip);
    co_await Seconds(length);
  }
  // After the final pick the match is not announced, because OnPickRevealComplete writes the whole
  // win to the same label.
  if (!FinalPickSelected()) {
    TellMatch(total);
    Tell(matchMade, true);
  }
  OnPickRevealComplete();
}

// In the end the sign says what all of them have paid.
void BQTHollywoodHTPickController::OnPickRevealComplete() {
  // A tap can arrive while Match is still waiting. Without this stop the routine would go on and
  // complete the same pick a second time.
  StopRoutines();
  UnregisterSlamButton();
  if (!FinalPickSelected()) return EnterIdle();
  Write(creditsWonText, CoinsWon(bonusTotalValue));
  PlayOutro();
}

void BQTHollywoodHTPickController::OnPickRevealSlammed() {
  const Value* const value = LastPick();
  if (!value) return;
  // Only the picture jumps ahead here. PickReveal keeps its wait and is the one that completes the
  // pick.
  SetCharacterText(value->Color, value->Value, true);
  ShowClip(ButtonAnimation(pickedIndices.back()), GetButtonRevealClip(*value, false));
}

void BQTHollywoodHTPickController::OnMatchPresentationSlammed() {
  if (const Value* const value = LastPick()) {
    std::vector<int> matched;
    const std::int64_t total = GetMatchedColorInfo(value->Color, matched);
    SetCharacterText(value->Color, total, true);
    TellMatch(total);
    for (const int button : matched) {
      PlayFromStart(ButtonAnimation(button), At(matchRevealButtonClips, GetColorIndex(value->Color)));
    }
  }
  if (!FinalPickSelected()) Tell(matchMade, true);
  // Unlike a tap on a first find, this ends the pick at once and stops the Match routine on the
  // way.
  OnPickRevealComplete();
}

// What was missed

void BQTHollywoodHTPickController::PlayOutro() {
  RegisterSlamButton({this, &BQTHollywoodHTPickController::OnUnpickedRevealsSlammed});
  // The flag lets the base outro start once per game. Cleanup clears it for the next one.
  if (!std::exchange(outroPlayed, true)) BQTTop5PickController::PlayOutro();
}

Routine BQTHollywoodHTPickController::RevealUncpickedValues() {
  bool isFirst = true;
  for (const Ref<IPickButton>& button : IPickButtonContainer::Buttons(pickButtons->PickButtons())) {
    const Value* value = button && !IsPicked(button->PickIndex()) ? ValueOf<Value>(button->PickIndex()) : nullptr;
    if (!value) continue;
    // The pause falls between two reveals, not before the first. With a timing of 0 all missed
    // values appear together.
    if (!std::exchange(isFirst, false) && unpickedRevealTiming > 0) co_await Seconds(RevealPause());
    PlayFromStart(ButtonAnimation(button->PickIndex()), GetButtonRevealClip(*value, true));
  }
  UnregisterSlamButton();
  PlayOutroFlow();
}

void BQTHollywoodHTPickController::OnUnpickedRevealsSlammed() {
  StopRoutines();
  UnregisterSlamButton();
  // Goes over all unpicked buttons, including those already revealed, so the result is the same at
  // whatever point the tap came. The stopped routine can no longer start the outro flow, so it is
  // started below.
  for (const Ref<IPickButton>& button : pickButtons->PickButtons()) {
    if (!button || IsPicked(button->PickIndex())) continue;
    const Value* const value = ValueOf<Value>(button->PickIndex());
    if (value) ShowClip(ButtonAnimation(button->PickIndex()), GetButtonRevealClip(*value, true));
  }
  PlayOutroFlow();
}

// The player comes back

void BQTHollywoodHTPickController::OnActivePowerhitLoad() {
  BQTTop5PickController::OnActivePowerhitLoad();
  for (const int picked : pickedIndices) {
    const Value* const value = ValueOf<Value>(picked);
    if (!value) continue;
    // Replays the picks in order to rebuild the counts. For Red 100, Blue 50 and Red 150, the
    // first two are shown as single finds and the third makes the count 2, so Red shows 250 and
    // both its buttons get the match clip.
    if (!IncrementColorCount(value->Color)) {
      SetCharacterText(value->Color, value->Value, true);
      ShowClip(ButtonAnimation(picked), GetButtonRevealClip(*value, false));
      continue;
    }
    std::vector<int> matched;
    const std::int64_t total = GetMatchedColorInfo(value->Color, matched);
    const int character = GetColorIndex(value->Color);
    SetCharacterText(value->Color, total, true);
    // A match on the very last pick keeps its character lit and is not announced, as in Match.
    if (!FinalPickSelected() || picked != pickedIndices.back()) {
      Tell(matchMade, true);
      TellMatch(total);
      PlayFromStart(At(characterAnimations, character), At(characterResetButtonClips, character));
    }
    for (const int button : matched) ShowClip(ButtonAnimation(button), At(matchRevealButtonClips, character));
  }
}

void BQTHollywoodHTPickController::Cleanup() {
  BQTTop5PickController::Cleanup();
  Tell(matchMade, false);
  colorCounts = {};
  outroPlayed = false;
  PlayOnAll(resetButtonClip);
  for (int i = 0; i < static_cast<int>(characterAnimations.size()); ++i) {
    PlayFromStart(At(characterAnimations, i), At(characterResetButtonClips, i));
  }
  for (const Ref<Label>& text : characterTexts) Write(text, "0");
}

}  // namespace Games::BramboQuist
