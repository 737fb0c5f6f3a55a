#include "NMLFGMysteryCreditsRollupDelay.h"

#include "engine/math/Random.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/data/ShortCoins.h"

namespace Games::NkrLuneMFG_5R {

static const Registered<NMLFGMysteryCreditsRollupDelay> registeredNMLFGMysteryCreditsRollupDelay;

static constexpr char celebration[] = "MysteryCredits_Celebration";
static constexpr char layout[] = "BKL_MysteryCredits_Rollup_";
enum Sign : size_t { Point = 5, Comma = 6 };  // behind the animators of the places

void NMLFGMysteryCreditsRollupDelay::Describe(Fields& fields) {
  fields(NAMED(timeBetweenRandomValues, digitSpinTime, digitRestTime, makeRoom, rollupBlipNewDigit, rollupBlip,
               rollupTerminators, rollupCelebrationSounds, dataHolder, rollupAnimator, positionAnimators, Pos0Digits,
               Pos1Digits, Pos2Digits, Pos3Digits, Pos4Digits));
}

// The number

int NMLFGMysteryCreditsRollupDelay::GlyphOf(char character, size_t length) const {
  if (character >= '0' && character <= '9') return character - '0';
  const size_t letter = std::string_view("MKBTQ").find(character);
  return letter == std::string_view::npos ? -1 : int(letter) + (length == 5 ? 0 : 10);
}

void NMLFGMysteryCreditsRollupDelay::CalculateAndFillAwardValue() {
  std::string text = std::to_string(totalWin);
  if (text.size() > 4) {
    text = ShortCoins(totalWin);
  }
  containsDecimal = std::erase(text, '.') > 0;
  containsLetter = text.find_first_of("MKBTQ") != std::string::npos;
  awardValueSplit.clear();
  for (const char character : text) awardValueSplit.push_back(GlyphOf(character, text.size()));
}

const std::vector<Ref<SceneObject>>& NMLFGMysteryCreditsRollupDelay::DigitsAt(size_t position) const {
  const std::vector<Ref<SceneObject>>* const places[] = {&Pos4Digits, &Pos3Digits, &Pos2Digits, &Pos1Digits,
                                                         &Pos0Digits};
  return *places[std::min(position, std::size(places) - 1)];
}

void NMLFGMysteryCreditsRollupDelay::ShowOnly(size_t position, int glyph) const {
  const auto& digits = DigitsAt(position);
  for (int i = 0; i < int(digits.size()); ++i) {
    if (digits[i]) digits[i]->SetActive(i == glyph);
  }
}

// How it comes to light

void NMLFGMysteryCreditsRollupDelay::ShowOthers(bool areSeen) const {
  for (const Ref<SceneObject>& other : makeRoom) {
    if (other) other->SetActive(areSeen);
  }
}

Ref<ClipPlayer> NMLFGMysteryCreditsRollupDelay::Animator(size_t position) const {
  return position < positionAnimators.size() ? positionAnimators[position] : nullptr;
}

void NMLFGMysteryCreditsRollupDelay::BringToLight(size_t position) const {
  const auto animator = Animator(position);
  if (!animator) return;
  animator->Owner().SetActive(true);
  animator->Pose(celebration, 0);
}

void NMLFGMysteryCreditsRollupDelay::Sound(const std::vector<Ref<AudioHolder>>& sounds, size_t which, bool plays) {
  if (which >= sounds.size() || !sounds[which]) return;
  plays ? sounds[which]->Play() : sounds[which]->Stop(false);
}

bool NMLFGMysteryCreditsRollupDelay::ReadWin() {
  totalWin = dataHolder ? DataForwarderUtility::LongAt(dataHolder->BonusChoiceParameters(), "TotalBonusChoiceWin") : 0;
  if (totalWin > 0) CalculateAndFillAwardValue();
  return totalWin > 0;
}

void NMLFGMysteryCreditsRollupDelay::Perform() {
  isShown = false;
  if (!ReadWin()) return Finish();
  ShowOthers(false);
  TimedStep::Perform();
}

void NMLFGMysteryCreditsRollupDelay::PlayLayout(size_t position, int digit) const {
  const size_t length = awardValueSplit.size();
  std::string clip = layout + std::to_string(digit);
  if (containsDecimal && containsLetter) {
    if (position == length - 2) clip = std::string(layout) + "Decimal_" + std::to_string(digit);
    if (position == length - 1) clip = std::string(layout) + "Decimal_End_" + std::to_string(digit - 1);
    if (digit > 1) BringToLight(Point);
  } else if (!containsLetter && position == 3) {
    clip = std::string(layout) + "4_Comma";
    BringToLight(Comma);
  }
  if (rollupAnimator) rollupAnimator->Play(clip);
}

Routine NMLFGMysteryCreditsRollupDelay::SingleDigitPresentation() {
  int digit = 1;
  for (size_t position = 0; position < awardValueSplit.size(); ++position) {
    if (awardValueSplit[position] < 0) continue;
    PlayLayout(position, digit);
    co_await SpinDigit(position);
    const size_t sound = position + 1 == awardValueSplit.size();
    Sound(rollupCelebrationSounds, sound, true);
    co_await Seconds(digitRestTime);
    Sound(rollupCelebrationSounds, sound, false);
    digit = std::min(digit + 1, 5);
  }
  co_await Seconds(1);
}

Routine NMLFGMysteryCreditsRollupDelay::SpinDigit(size_t position) {
  const int glyph = awardValueSplit[position];
  const int first = glyph >= 10 ? 10 : 0, end = glyph >= 10 ? 15 : position == 4 ? 4 : 10;
  Sound(rollupTerminators, position, true);
  for (float time = 0; time < digitSpinTime; time += timeBetweenRandomValues) {
    ShowOnly(position, Random::Shared().Range(first, end));
    BringToLight(position);
    if (rollupBlip) rollupBlip->Play();
    co_await Seconds(timeBetweenRandomValues);
    if (rollupBlip) rollupBlip->Stop(false);
  }
  if (rollupBlipNewDigit) rollupBlipNewDigit->Stop(false);
  Sound(rollupTerminators, position, false);
  if (const auto animator = Animator(position)) animator->Play("MysteryCredits_CreditLand");
  ShowOnly(position, glyph);
}

// The end

void NMLFGMysteryCreditsRollupDelay::Celebrate() const {
  const auto celebrate = [&](size_t which) {
    BringToLight(which);
    if (const auto animator = Animator(which)) animator->Play(celebration);
  };
  for (size_t position = 0; position < awardValueSplit.size(); ++position) {
    ShowOnly(position, awardValueSplit[position]);
    if (awardValueSplit[position] >= 0) celebrate(position);
  }
  const std::string length = std::to_string(awardValueSplit.size());
  std::string clip = layout + length;
  if (containsDecimal) {
    clip = std::string(layout) + "Decimal_End_" + std::to_string(awardValueSplit.size() - 1);
    celebrate(Point);
  } else if (!containsLetter && awardValueSplit.size() > 3) {
    clip = std::string(layout) + "4_Comma";
    celebrate(Comma);
  }
  if (rollupAnimator) rollupAnimator->Play(clip);
  Sound(rollupCelebrationSounds, 2, true);
}

// Shows the whole number, also when the player cuts it short, or what comes before it.
void NMLFGMysteryCreditsRollupDelay::Rest() {
  TimedStep::Rest();
  if (isShown || !ReadWin()) return;
  isShown = true;
  ShowOthers(false);
  Celebrate();
}

void NMLFGMysteryCreditsRollupDelay::Cleanup() {
  StopRoutines();
  ShowOthers(true);
  isShown = false;
  for (size_t position = 0; position < awardValueSplit.size(); ++position) ShowOnly(position, -1);
  for (const Ref<ClipPlayer>& animator : positionAnimators) {
    if (!animator) continue;
    animator->Stop();
    animator->Owner().SetActive(false);
  }
}

}  // namespace Games::NkrLuneMFG_5R
