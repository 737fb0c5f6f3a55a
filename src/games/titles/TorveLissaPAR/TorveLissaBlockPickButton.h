#pragma once

#include "TorveLissaBlockPickHelper.h"
#include "games/bonuses/picks/buttons/PickButton.h"
#include "games/bonuses/picks/rounds/SinglePickController.h"

namespace Games::TorveLissaPAR {

// What a block holds: coins, and maybe a key to one more room.
struct TorveLissaBlockPickValue : BasicPickValue {
  TorveLissaBlockPickValue(std::int64_t value, std::int64_t totalAward, std::int64_t pickSum, bool isMultiplier,
                           bool nextRoundAwarded)
      : BasicPickValue(value, isMultiplier),
        NextRoundAwarded(nextRoundAwarded),
        TotalAward(totalAward),
        PickSum(pickSum) {}

  bool NextRoundAwarded;
  std::int64_t TotalAward;  // that the bonus has won with this block
  std::int64_t PickSum;     // its coins, multiplied by the room
};

// A block of stone that the player breaks. First it shows what it holds, then the room multiplies that. Whoever slams
// sees how it ends.
class TorveLissaBlockPickButton : public PickButton {
 public:
  void Describe(Fields& fields) override;

  Ref<Collider2D> TVLCollider() const { return Collider(); }
  void EnterIdle() override;
  void ExitIdle() override;
  // It waits for its turn.
  void PlaySelectedAnimation() { Play(TvLiPresType::BlockSelect); }

  void SetPickValues(const Counted<TorveLissaBlockPickValue>& pickValue, int multiplier);
  // The callback comes once, when all has been seen.
  void RevealPickedValues(const Event<>& callback, const Counted<TorveLissaBlockPickValue>& pickValue, int multiplier);
  // These say how many seconds it takes. Slammed, it shows the end at once.
  float DisplayKey(bool slammed);
  float DisplayCreditsValue(bool slammed);
  float PlayFadeOut(bool slammed);

  Ref<ClipPlayer> blockAnimation;
  Ref<RollupMeterBase> valueLitRollupMeter;
  Ref<Label> valueDimText;  // what the player has missed
  Ref<SceneObject> valueParent, keyParent;

 protected:
  void OnEnabled() override;

 private:
  static constexpr int any = TorveLissaBlockPickHelper::any, noSound = -3;

  Ref<TorveLissaBlockPickHelper> BlockHelper();
  float Play(TvLiPresType type, int clip = any, int audio = noSound);
  void ShowAs(TvLiPresType type, int clip, float time = -1);
  bool IsKey() const { return currentPickValue && currentPickValue->NextRoundAwarded; }

  Routine WaitForCallback(Event<> callback, float waitTime);
  void OnKeyBrickReveal();
  void OnKeyRevealComplete();
  void OnCreditValueTeaseComplete();
  Routine RollupCredits();
  void OnRevealComplete();
  void SnapMeters(bool setWinMeter);

  Event<> queuedCallback;
  int roundMultiplier = 1;
  Counted<TorveLissaBlockPickValue> currentPickValue;
  Ref<TorveLissaBlockPickHelper> blockHelper;
};

}  // namespace Games::TorveLissaPAR
