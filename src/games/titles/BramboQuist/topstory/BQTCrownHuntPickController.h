#pragma once

#include "BQTTop5PickController.h"
#include "games/core/meters/TextMeters.h"

namespace Games::BramboQuist {

struct BQTCrownHuntPickValue : BasicPickValue {
  BQTCrownHuntPickValue(std::int64_t multiplier, bool hasCrown)
      : BasicPickValue(multiplier, true), HasCrown(hasCrown) {}

  const bool HasCrown;
};

// The crown is missing. The longer the player looks for it, the more it multiplies.
class BQTCrownHuntPickController final : public BQTTop5PickController {
 public:
  void Describe(Fields& fields) override;

  void Initialize() override;
  void HandlePowerhitData(const INetworkData& node) override;
  void OnActivePowerhitLoad() override;

  Ref<AudioHolder> buttonPressed, squareSound, revealXSound, crownSound, multSound;
  std::vector<Ref<ClipPlayer>> buttonAnimations;
  Ref<Clip> revealXClip, revealCrownClip;
  std::vector<Ref<ClipPlayer>> multiplierAnimations;  // the ladder, from 2x on
  Ref<Clip> multIdleAnimation, multResetAnimation;
  Ref<Label> multiplierText, baseCreditsText, finalCreditsText;
  Ref<TextRollupMeter> rollupInfoText;

 protected:
  void OnPickSelected(IPickButton& button) override;
  void EnterIdle() override;
  void ParseBonusData(const INetworkData& node) override;

 private:
  // Below 1 there is none yet.
  void SetTextAreas(std::int64_t multiplier) const;
  void SetSlammed() { isSlammed = true; }
  // False when it is lit already.
  bool Light(int entry);
  int EntryOfLastPick() const;
  Routine CycleLadder(int stopEntry);
  Routine RevealSounds(bool isFinal);

  int litEntry = -1;
  bool isSlammed = false;
};

}  // namespace Games::BramboQuist
