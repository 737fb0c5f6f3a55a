/*
 * Sets up a pick bonus whose values carry a colour beside their coins, so that picks can be
 * compared by colour. The value type passes its amount to BasicPickValue and marks it as no
 * multiplier. The controller hooks into BQTTop5PickController through overrides and keeps five
 * counters and an outro flag between calls.
 */
#pragma once

#include "BQTTop5PickController.h"

namespace Games::BramboQuist {

struct BQTHollywoodHTPickValue : BasicPickValue {
  BQTHollywoodHTPickValue(std::int64_t value, std::string color)
      : BasicPickValue(value, false), Color(std::move(color)) {}

  const std::string Color;  // of the heart-throb to whom it belongs
};

// Heart-throbs in pairs: whoever is found twice pays for both.
class BQTHollywoodHTPickController final : public BQTTop5PickController {
 public:
  void Describe(Fields& fields) override;

  void Initialize() override;
  void OnActivePowerhitLoad() override;
  void Cleanup() override;

  Ref<AudioHolder> FirstPickSound, MatchPickSound, MatchSound, ExtraPickSound;
  Ref<SetableCondition> matchMade;
  Ref<Label> finalCreditsText, creditsWonText;
  // Blue, green, orange, purple and red.
  std::vector<Ref<Label>> characterTexts;
  std::vector<Ref<ClipPlayer>> characterAnimations;
  std::vector<Ref<Clip>> characterYellowButtonClips;  // by how many of him are found
  std::vector<Ref<Clip>> characterResetButtonClips, pressRevealButtonClips, matchRevealButtonClips,
      dimRevealButtonClips;
  Ref<Clip> idleButtonClip, extraPairButtonClip, extraPairDimButtonClip, matchButtonClip, resetButtonClip;

 protected:
  void PlayOutro() override;
  void OnPickButtonFlowComplete(IPickButton& button) override;
  void EnterIdle() override;
  Routine RevealUncpickedValues() override;
  void ParseBonusData(const INetworkData& node) override;

 private:
  using Value = BQTHollywoodHTPickValue;

  static int GetColorIndex(const std::string& color);
  bool IncrementColorCount(const std::string& color);
  Ref<Clip> GetButtonRevealClip(const Value& value, bool dim) const;
  void SetCharacterText(const std::string& color, std::int64_t newValue, bool snap) const;
  std::int64_t GetMatchedColorInfo(const std::string& color, std::vector<int>& matchedButtons) const;
  void TellMatch(std::int64_t characterTotal) const;
  // Gives null while nothing is picked, so check the result; otherwise it looks up the value of
  // the newest entry in pickedIndices.
  const Value* LastPick() const { return pickedIndices.empty() ? nullptr : ValueOf<Value>(pickedIndices.back()); }
  // The colour comes by value because a coroutine keeps its own copy of such a parameter; a
  // reference could dangle once the routine waits and the caller's string is gone.
  Routine PickReveal(float waitTime, std::string color, std::int64_t value);
  Routine Match(float waitTime, std::string color);
  void OnPickRevealComplete();
  void OnPickRevealSlammed();
  void OnMatchPresentationSlammed();
  void OnUnpickedRevealsSlammed();

  // The empty braces start all five counts at zero.
  std::array<int, 5> colorCounts{};
  bool outroPlayed = false;
};

}  // namespace Games::BramboQuist
