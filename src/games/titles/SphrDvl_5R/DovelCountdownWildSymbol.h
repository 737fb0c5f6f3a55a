#pragma once

#include "CountdownWildData.h"
#include "games/core/reels/symbols/Symbol.h"
#include "games/core/steps/DelayObject.h"

namespace Games::SphrDvl_5R {

// A wild with a counter that lies over one cell of the reels. It says in how many more spins it will be there, and may
// multiply its wins. Symbols on the reels that take its place in a win have one, too.
class DovelCountdownWildSymbol : public Symbol {
 public:
  void Describe(Fields& fields) override;

  // It has been there all the time, unless it comes with a sound. One that is there only learns its numbers.
  void InitializeWilds(const DovelCountdownWildData& newData, bool playAudio);
  void SetupSwapWilds(const DovelCountdownWildData& newData);
  // What the server says of it now. True when it has been wound up again: it still shows the old number.
  bool UpdateWilds(const DovelCountdownWildData& newData);

  void SetCounterValue(int value);
  // One turn more. False when it is wound up fully.
  bool IncrementWild();
  // One spin less. After the last one it is no longer active.
  void DecrementWild();
  void SetActive(bool active);
  void EnableMultiplier(int multValue, bool active);

  // Seconds that the clip takes.
  float PlayWildMovie(const std::string& movieName);
  void PlayCounterMovie(const std::string& movieName);
  // It rests afterwards. Seconds until then.
  float PlayNonIdleAnimation(const std::string& animationName);
  void IntroWild() { PlayNonIdleAnimation("CW_Intro"); }

  bool CheckActive() const { return wildActive; }
  int GetCounterValue() const { return SpinsRemaining; }
  int GetMutltiplier() const { return Multiplier; }
  const DovelCountdownWildData& GetWildData() const { return currentCountdownWildData; }
  SymbolLocation Location() const;

  Ref<ClipPlayer> counter;  // with the clips of the number
  std::vector<Ref<Label>> counterValue;
  Ref<ClipPlayer> countdownWild;     // with those of the wild
  std::vector<int> displayLocation;  // reel and row
  Ref<SceneObject> wildText;
  Ref<SceneObject> MultText_2x, MultText_3x;
  DelayObject audioDelay;

 protected:
  void OnEnabled() override;

 private:
  Routine NonIdleAnimation(std::string animationName);
  const char* IdleMovie() const { return SpinsRemaining == 0 ? "CW_Final" : "CW_Idle"; }

  bool wildActive = false;
  int SpinsRemaining = 0;
  int Multiplier = 0;
  int MaxLifeTime = 0;
  DovelCountdownWildData currentCountdownWildData;
  RoutineHandle moving;
};

// Those of one reel, from the top row down.
class DovelCountdownWildSymbolContainer : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(wildGridReel)); }

  Ref<DovelCountdownWildSymbol> GetSymbol(int row) const {
    return row >= 0 && row < static_cast<int>(wildGridReel.size()) ? wildGridReel[static_cast<size_t>(row)] : nullptr;
  }

  // To those that do not know it.
  void TellPlaces(int reel) const {
    for (int row = 0; const auto& wild : wildGridReel) {
      if (wild && wild->displayLocation.empty()) wild->displayLocation = {reel, row};
      ++row;
    }
  }

  std::vector<Ref<DovelCountdownWildSymbol>> wildGridReel;
};

}  // namespace Games::SphrDvl_5R
