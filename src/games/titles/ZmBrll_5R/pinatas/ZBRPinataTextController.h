#pragma once

#include "games/bonuses/picks/rounds/PickControllerBase.h"
#include "games/core/meters/RollupMeterBase.h"
#include "games/core/steps/Step.h"

namespace Games::ZmBrll_5R {

using namespace Games::Shared;

// What the party says above the piñatas, one thing at a time, and how many swings are left.
class ZBRPinataTextController final : public Component, public virtual ICleanup {
 public:
  enum class ZBRPinataTextType {
    None,
    CharacterPick,
    PicksWon,
    MorePicks,
    CoinsWon,
    PinataPick,
    MasPinatas,
    ExtraRound,
    GoodLuck,
    PickCoin,
    Congrats
  };

  void Describe(Fields& fields) override;

  void SetGamesRemainingText(std::int64_t gamesRemaining);
  // The count of a prize: from the sum before it to the sum with it. That of the coin game isn't in the sum yet.
  void SetCoinTextRollupValues(std::int64_t value, bool coinRollup);
  // The number belongs to the texts that have one.
  void SetDisplayingText(ZBRPinataTextType type, std::int64_t value = -1, bool coinRollup = false);
  void ResetText(bool resetCoinRollup);
  void Cleanup() override { ResetText(true); }

  Ref<IPickController> mainPickController;  // knows the sum
  Ref<Label> picksRemainingText;
  Ref<SceneObject> characterPick, picksWonParent, morePicksParent, coinsWonParent, pinataPick, masPinatas, extraRound,
      goodLuck, pickCoin, congrats;
  Ref<Label> picksWonValueText, morePicksValueText;
  Ref<RollupMeterBase> coinsWonRollupMeter;

 private:
  std::int64_t Total() const { return mainPickController ? mainPickController->TotalPickSum() : 0; }
  void SetMeter(std::int64_t from, std::int64_t to) const;
  Ref<SceneObject> ObjectOf(ZBRPinataTextType type) const;
  // By turns with the other one, if there is any.
  Routine Flash(Ref<SceneObject> text, Ref<SceneObject> other);
};

// A step that says something.
class ZBRDelayedSetPinataText final : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(textController, type)); }
  void Cleanup() override;

  Ref<ZBRPinataTextController> textController;
  ZBRPinataTextController::ZBRPinataTextType type = {};

 protected:
  void Perform() override;
};

}  // namespace Games::ZmBrll_5R
