/*
 * Puts what the picked floats have brought in order, reveals it piece by piece and writes it on
 * the board of its float. Credits are left to the base class, with one win meter shared by the
 * displays. Any other award starts a timed routine for the board and Ozzo's celebration side by
 * side; if the last celebration ends first, the board is filled at once. A snap stops the routine
 * and shows the end result directly. Ozzo's part sets nets, symbols, texts and sounds for the
 * award before it hands back the reveal to be played.
 */
#include "MRZ2FreeGamesRevealController.h"

#include "engine/scenes/Switch.h"

namespace Games::MarrOzzo_5R_720W {

static const Registered<MRZ2FreeGamesRevealController> registeredMRZ2FreeGamesRevealController;
static const Registered<FGOzzoController> registeredFGOzzoController;

static constexpr float DEFAULT_DISPLAY_WAIT = 2;
static constexpr float FREE_GAMES_DISPLAY_WAIT = 4;
// How many symbols a wild stack covers, by the index of its reel.
static constexpr std::array reelSymbolCounts = {3, 4, 5, 4, 3};
// The position in this list is what Ozzo gets as the value of a stack, and it picks the object in
// his kingStackSymbols. Both have to keep the same order.
static constexpr std::array<std::string_view, 9> kingStackSymbolValues = {"F5", "F6", "F7", "F8", "F9",
                                                                          "M1", "M2", "M3", "M4"};

void MRZ2FreeGamesRevealController::Describe(Fields& fields) {
  MRZ2BobberRevealController::Describe(fields);
  fields(NAMED(troutClip, kingStackClip));
}

// The order

static bool IsWild(const Counted<MRZ2PickValue>& value) {
  return value->Type == MRZ2PickValueType::WildSingle || value->Type == MRZ2PickValueType::WildStack;
}
static bool IsCredit(const Counted<MRZ2PickValue>& value) { return value->Type == MRZ2PickValueType::Credit; }
static bool IsFreeSpins(const Counted<MRZ2PickValue>& value) { return value->Type == MRZ2PickValueType::FreeSpins; }

void MRZ2FreeGamesRevealController::Arrange(MRZ2TotalBobberValue::Values& reveals, bool isLastSpin) {
  const auto wilds = std::ranges::count_if(reveals, IsWild), games = std::ranges::count_if(reveals, IsFreeSpins);
  if (wilds > 1 || games > 1) {
    for (size_t i = 0; i + 1 < reveals.size(); ++i) {
      // Parts two neighbours of a kind by swapping the first of them with the first credit in the
      // list. Wild, wild, credit becomes credit, wild, wild at the first step and wild, credit,
      // wild at the second. Without a credit the order stays.
      const bool isTwice =
          (IsWild(reveals[i]) && IsWild(reveals[i + 1])) || (IsFreeSpins(reveals[i]) && IsFreeSpins(reveals[i + 1]));
      const auto credit = std::ranges::find_if(reveals, IsCredit);
      if (isTwice && credit != reveals.end()) std::swap(reveals[i], *credit);
    }
  }
  const auto more = std::ranges::find_if(reveals, IsFreeSpins);
  if (!isLastSpin || more == reveals.end()) return;
  // On the last spin the extra games change places with the nearest award before them that is no
  // credit: stack, credit, games becomes games, credit, stack. If only credits come before,
  // nothing moves.
  for (auto modifier = more; modifier != reveals.begin();) {
    if (IsCredit(*--modifier)) continue;
    return std::swap(*modifier, *more);
  }
}

void MRZ2FreeGamesRevealController::GenerateRevealList(bool isLastSpin) {
  // The base class has to fill the list before it can be arranged.
  MRZ2BobberRevealController::GenerateRevealList(isLastSpin);
  Arrange(reveals, isLastSpin);
}

// One after another

void MRZ2FreeGamesRevealController::BeginBobberReveals(const BobberValues& newBobberValues, bool isLastSpin,
                                                       int newPickCount) {
  // Forgotten before the base class begins, so that this round takes the meter of its own first
  // credit and not that of the round before.
  firstActiveBobberMeter = {};
  MRZ2BobberRevealController::BeginBobberReveals(newBobberValues, isLastSpin, newPickCount);
}

void MRZ2FreeGamesRevealController::StartNextBobberReveal() {
  const Counted<MRZ2PickValue> next = reveals.at(revealsCompleted);
  if (IsCredit(next)) {
    const auto display = Display(next->BobberIndex);
    // The float of the first credit lends its meter, and it is handed to all displays before the
    // base class plays the credit, so later credits use the same one.
    if (!firstActiveBobberMeter && display) firstActiveBobberMeter = display->WinMeterPlayer();
    for (const auto& each : bobberDisplays) {
      if (each) each->ActiveWinMeter = firstActiveBobberMeter;
    }
    return MRZ2BobberRevealController::StartNextBobberReveal();
  }
  const auto number = next.As<MRZ2IntPickValue>();
  float wait = DEFAULT_DISPLAY_WAIT;
  // An award that carries no number counts as 1.
  std::int64_t value = number ? number->PickValue : 1;
  switch (next->Type) {
    case MRZ2PickValueType::WildStack: {
      const auto reel = static_cast<size_t>(value);
      // Reel 2 gives 5 symbols. A reel of -1 turns into a huge index in the cast, fails the check
      // and gives 1.
      value = reel < reelSymbolCounts.size() ? reelSymbolCounts[reel] : 1;
      break;
    }
    case MRZ2PickValueType::FreeSpins:
      wait = FREE_GAMES_DISPLAY_WAIT;
      break;
    case MRZ2PickValueType::Multiplier:
      if (troutClip) wait = troutClip->length;
      break;
    case MRZ2PickValueType::KingStacks: {
      if (kingStackClip) wait = kingStackClip->length;
      const auto stack = next.As<MRZ2KingStackPickValue>();
      const auto symbol = std::ranges::find(kingStackSymbolValues, stack ? stack->StackSymbol : "");
      // F7 gives 2. An unknown symbol gives -1, at which ShowOnly() leaves all the symbols off.
      value = symbol == kingStackSymbolValues.end() ? -1 : symbol - kingStackSymbolValues.begin();
      break;
    }
    default:
      break;
  }
  // Started before the celebration, so that OnIndividualRevealComplete() finds the routine of this
  // award even if the celebration ends at once.
  awardDisplay = StartRoutine(DisplayAward(wait, next));
  Celebrate(next->Type, value);
}

// The award is taken by value because the routine goes on after its caller has returned; a
// reference might no longer be valid after the wait.
Routine MRZ2FreeGamesRevealController::DisplayAward(float wait, Counted<MRZ2PickValue> award) {
  co_await Seconds(wait);
  PutOnBoard(award);
}

void MRZ2FreeGamesRevealController::PutOnBoard(const Counted<MRZ2PickValue>& award) {
  const auto display = Display(award->BobberIndex);
  if (!display) return;
  if (IsWild(award)) display->DisplayWild();
  if (const auto stack = award.As<MRZ2KingStackPickValue>()) display->DisplayKingStack(stack->StackSymbol);
  const auto number = award.As<MRZ2IntPickValue>();
  if (number && number->Type == MRZ2PickValueType::FreeSpins) display->DisplayFreeGames(number->PickValue);
  if (number && number->Type == MRZ2PickValueType::Multiplier) display->DisplayMultiplier(number->PickValue);
}

// What he has celebrated last may still be on its way to the board.
void MRZ2FreeGamesRevealController::OnIndividualRevealComplete() {
  if (revealsCompleted == static_cast<int>(reveals.size()) - 1 && awardDisplay) {
    // Stopped first, or the routine would put the same award on the board again later.
    awardDisplay.Stop();
    PutOnBoard(reveals.back());
  }
  MRZ2BobberRevealController::OnIndividualRevealComplete();
}

void MRZ2FreeGamesRevealController::SnapAllReveals(const BobberValues& newBobberValues, int newPickCount) {
  // A routine still waiting would otherwise write its award on a board that already shows the end
  // result.
  awardDisplay.Stop();
  MRZ2BobberRevealController::SnapAllReveals(newBobberValues, newPickCount);
}

void MRZ2FreeGamesRevealController::SnapBobberDisplays(int bobberIndex, bool lit) {
  const auto display = Display(bobberIndex);
  if (!display) return;
  // Only lit floats share the meter, and whichever is snapped first provides it if no reveal has
  // done so yet.
  if (lit) {
    if (!firstActiveBobberMeter) firstActiveBobberMeter = display->WinMeterPlayer();
    display->ActiveWinMeter = firstActiveBobberMeter;
  }
  MRZ2BobberRevealController::SnapBobberDisplays(bobberIndex, lit);
  const MRZ2TotalBobberValue* value = ValueOf(bobberIndex);
  if (!value) return;
  // Floats that are not lit show their awards too, and lit tells the display which look to use. A
  // multiplier of 1, an empty stack and 0 games stand for nothing won.
  if (value->Multiplier > 1) display->DisplayMultiplier(value->Multiplier, lit);
  if (!value->KingStack.empty()) display->DisplayKingStack(value->KingStack, lit);
  if (value->ExtraSpins > 0) display->DisplayFreeGames(value->ExtraSpins, lit);
  if (value->HasWilds()) display->DisplayWild(lit);
}

// Ozzo

void FGOzzoController::Describe(Fields& fields) {
  OzzoController::Describe(fields);
  fields("_extraFreeGamesRevealAudio, _multiplierRevealAudio, _wildExtraReveal", extraFreeGamesRevealAudio,
         multiplierRevealAudio, wildExtraReveal);
  fields(NAMED(extraFreeGamesReveal, multiplierReveal, wildReveal, kingStacksReveal, extraGamesTextAreas,
               x3MultiplierNet, x5MultilplierNet, wildExtraRevealCondition, kingStackSymbols));
}

static void ShowOnly(const std::vector<Ref<SceneObject>>& objects, std::int64_t index) {
  // Goes through the whole list, so what an earlier award has shown is switched off. An index
  // outside the list shows nothing.
  for (size_t i = 0; i < objects.size(); ++i) Switch(objects[i], static_cast<std::int64_t>(i) == index);
}

DelayObject FGOzzoController::GetOzzoReveal(MRZ2PickValueType awardType, std::int64_t awardValue) {
  const auto tell = [](const Ref<IParameterizedDelayElement<int>>& step, std::int64_t value) {
    if (step) step->SetParameter(static_cast<int>(value));
  };
  switch (awardType) {
    case MRZ2PickValueType::Multiplier:
      // Any value other than 3 gets the x5 net and the second sound.
      Switch(x3MultiplierNet, awardValue == 3);
      Switch(x5MultilplierNet, awardValue != 3);
      tell(multiplierRevealAudio, awardValue == 3 ? 0 : 1);
      return multiplierReveal;
    case MRZ2PickValueType::KingStacks:
      ShowOnly(kingStackSymbols, awardValue);
      return kingStacksReveal;
    case MRZ2PickValueType::FreeSpins:
      // The texts start at one game, so 1 shows the first of them. The sound only tells one game
      // (0) from several (1).
      ShowOnly(extraGamesTextAreas, awardValue - 1);
      tell(extraFreeGamesRevealAudio, awardValue == 1 ? 0 : 1);
      return extraFreeGamesReveal;
    case MRZ2PickValueType::WildSingle:
    case MRZ2PickValueType::WildStack:
      // The value is the number of wild symbols. A stack on reel 2 comes with 5 and passes the
      // condition for the extra reveal; a value of 1 does not.
      tell(wildExtraReveal, awardValue);
      if (wildExtraRevealCondition) wildExtraRevealCondition->SetPasses(awardValue > 1);
      return wildReveal;
    default:
      return OzzoController::GetOzzoReveal(awardType, awardValue);
  }
}

}  // namespace Games::MarrOzzo_5R_720W
