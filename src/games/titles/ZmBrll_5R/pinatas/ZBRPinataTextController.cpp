/*
 * Switches between the texts above the piñatas and drives the meter for the coins won.
 * SetDisplayingText first clears everything through ResetText, then sets numbers, shows the object
 * and starts a count or a flashing routine. The sum is read from the pick controller each time, so
 * nothing here keeps its own copy. ZBRDelayedSetPinataText does the same as a step and clears the
 * text in Cleanup.
 */
#include "ZBRPinataTextController.h"

#include "engine/scenes/Switch.h"

namespace Games::ZmBrll_5R {

using TextType = ZBRPinataTextController::ZBRPinataTextType;

static const Registered<ZBRPinataTextController> registeredZBRPinataTextController;
static const Registered<ZBRDelayedSetPinataText> registeredZBRDelayedSetPinataText;

static void Write(const Ref<Label>& label, const std::string& text) {
  if (label) label->text = text;
}

void ZBRPinataTextController::Describe(Fields& fields) {
  fields(NAMED(mainPickController, picksRemainingText, characterPick, picksWonParent, picksWonValueText,
               morePicksParent, morePicksValueText, coinsWonParent, coinsWonRollupMeter, pinataPick, masPinatas,
               extraRound, goodLuck, pickCoin, congrats));
}

Ref<SceneObject> ZBRPinataTextController::ObjectOf(ZBRPinataTextType type) const {
  switch (type) {
    case TextType::CharacterPick:
      return characterPick;
    case TextType::PicksWon:
      return picksWonParent;
    case TextType::MorePicks:
      return morePicksParent;
    case TextType::CoinsWon:
      return coinsWonParent;
    case TextType::PinataPick:
      return pinataPick;
    case TextType::MasPinatas:
      return masPinatas;
    case TextType::ExtraRound:
      return extraRound;
    case TextType::GoodLuck:
      return goodLuck;
    case TextType::PickCoin:
      return pickCoin;
    case TextType::Congrats:
      return congrats;
    default:
      return nullptr;
  }
}

void ZBRPinataTextController::SetGamesRemainingText(std::int64_t gamesRemaining) {
  Write(picksRemainingText, std::to_string(gamesRemaining));
}

void ZBRPinataTextController::SetCoinTextRollupValues(std::int64_t value, bool coinRollup) {
  // With a sum of 500 and a prize of 200 the meter goes from 300 to 500, as the sum already holds
  // the prize. For the coin game it goes from 500 to 700.
  const std::int64_t from = coinRollup ? Total() : Total() - value;
  SetMeter(from, from + value);
}

void ZBRPinataTextController::SetMeter(std::int64_t from, std::int64_t to) const {
  if (!coinsWonRollupMeter) return;
  // This only sets both ends of the count. RollupToChangedValue starts it later.
  coinsWonRollupMeter->SetValue(from);
  coinsWonRollupMeter->ChangeValue(to);
}

void ZBRPinataTextController::ResetText(bool resetCoinRollup) {
  // Ends a running Flash, which would otherwise switch its texts on again.
  StopRoutines();
  // Relies on Congrats being the last type in the enum. A type added after it would stay on
  // screen.
  for (int type = 0; type <= static_cast<int>(TextType::Congrats); ++type) Switch(ObjectOf(TextType(type)), false);
  Write(picksWonValueText, "");
  Write(morePicksValueText, "");
  const std::int64_t shown = resetCoinRollup ? 0 : Total();
  SetMeter(shown, shown);
}

void ZBRPinataTextController::SetDisplayingText(ZBRPinataTextType type, std::int64_t value, bool coinRollup) {
  ResetText(false);
  if (type == TextType::PicksWon || type == TextType::MorePicks) {
    SetGamesRemainingText(value);
    Write(type == TextType::PicksWon ? picksWonValueText : morePicksValueText, std::to_string(value));
  }
  // ResetText has left the meter at the full sum, so a prize has to move it back before the count.
  if (type == TextType::CoinsWon && value > 0) SetCoinTextRollupValues(value, coinRollup);
  Switch(ObjectOf(type));
  if (type == TextType::CoinsWon && coinsWonRollupMeter) coinsWonRollupMeter->RollupToChangedValue();
  if (type == TextType::CharacterPick) StartRoutine(Flash(characterPick, {}));
  // Once something has been won, the prompt takes turns with the sum, which ResetText has just put
  // on the meter.
  if (type == TextType::PinataPick) StartRoutine(Flash(pinataPick, Total() > 0 ? coinsWonParent : Ref<SceneObject>()));
}

Routine ZBRPinataTextController::Flash(Ref<SceneObject> text, Ref<SceneObject> other) {
  // Has no end of its own: it swaps the two every second until StopRoutines.
  for (bool isShown = true;; isShown = !isShown) {
    Switch(text, isShown);
    Switch(other, !isShown);
    co_await Seconds(1);
  }
}

void ZBRDelayedSetPinataText::Perform() {
  if (textController) textController->SetDisplayingText(type);
  Finish();
}

void ZBRDelayedSetPinataText::Cleanup() {
  if (textController) textController->ResetText(false);
}

}  // namespace Games::ZmBrll_5R
