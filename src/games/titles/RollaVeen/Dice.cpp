/*
 * Brings the cards of a throw from the server onto the dice and moves the dice. The forwarder
 * reads the symbol window and raises PokerWindowChanged, the controller stores the window and sets
 * DataReceived, and the roll step waits for that flag before it has the faces drawn. Storing and
 * drawing are separate, so new data doesn't alter the dice until SetRollaVeen is called. Falling
 * and turning only play clips and don't touch the cards.
 */
#include "Dice.h"

#include "games/core/data/DataForwarderUtility.h"
#include "games/core/media/animation/AnimationExtensions.h"
#include "platform/Log.h"

namespace Games::RollaVeen {

using namespace Shared::DataForwarderUtility;

static const Registered<RollaVeenWindowForwarder> registeredRollaVeenWindowForwarder{
    "Games.RollaVeen.BaseGame.Control.RollaVeenWindowForwarder"};
static const Registered<RollaVeenController> registeredRollaVeenController{
    "Games.RollaVeen.BaseGame.Control.RollaVeenController"};
static const Registered<RollaVeenRollController> registeredRollaVeenRollController{
    "Games.RollaVeen.BaseGame.Control.RollaVeenRollController"};
static const Registered<DiceFall> registeredDiceFall;
static const Registered<RollaVeenRandomDieDelayedAnimation> registeredRollaVeenRandomDieDelayedAnimation{
    "Games.RollaVeen.BaseGame.Control.RollaVeenRandomDieDelayedAnimation"};

void RollaVeenWindowForwarder::ForwardData(const Integration::INetworkData& spinResultRoot) {
  // A result without a window changes nothing and raises no event, so the last throw stays.
  const Integration::INetworkData window = Find(spinResultRoot, "SpinResult\\SymbolWindow");
  if (!window) return;
  // Starts with empty columns, so one that the result leaves out doesn't keep its cards from the
  // throw before.
  rollaVeenWindow.assign(pokerWindowDimensions.size(), {});
  for (size_t reel = 0; reel < rollaVeenWindow.size(); ++reel) {
    const Integration::INetworkData cards = Find(window, std::to_string(reel), Integration::DataType::IntArray);
    if (cards) rollaVeenWindow[reel] = cards.GetIntArrayData();
  }
  PokerWindowChanged(rollaVeenWindow);
}

// All dice

std::map<int, std::pair<int, int>> RollaVeenController::DeckOfCards() {
  static constexpr int cards = 52, cardsOfSuit = 13;
  std::map<int, std::pair<int, int>> deck;
  // Card 27 is 27 / 13 = suit 2 and 27 % 13 = value 1. The sprite lists must follow the same
  // order, with 4 suits and 13 values.
  for (int card = 0; card < cards; ++card) deck[card] = {card / cardsOfSuit, card % cardsOfSuit};
  return deck;
}

void RollaVeenController::OnCreated() {
  if (!rollaVeenWindowForwarder) return;
  rollaVeenWindowForwarder->PokerWindowChanged.Add(this,
                                                   &RollaVeenController::RollaVeenWindowForwarder_PokerWindowChanged);
}

void RollaVeenController::RollaVeenWindowForwarder_PokerWindowChanged(const DiceWindow& rollaVeenWindow) {
  currentDiceWindow = rollaVeenWindow;
  DataReceived = true;
}

void RollaVeenController::SetRollaVeen() {
  size_t number = 0;
  for (const auto& reel : currentDiceWindow) {
    for (const int card : reel) {
      // The number runs on across the columns: with 2 and 3 cards they fill dice 0 to 1 and 2 to
      // 4. One card too many ends it here, with the earlier faces already set and without
      // RollaVeenValuesUpdated.
      if (number == rollaVeen.size()) return Platform::Log::Error("There are more cards than dice.");
      ShowCard(rollaVeen[number++], card);
    }
  }
  RollaVeenValuesUpdated();
}

// A die keeps its face when the server names a card that doesn't exist.
void RollaVeenController::ShowCard(RollaVeenDie& die, int card) {
  // Has to come before the lookup, since at() throws for a card that isn't in the deck.
  if (!pokerDeck.contains(card)) return Platform::Log::Error("There is no card " + std::to_string(card) + ".");
  const auto& [suit, value] = GetPokerCardValues(card);
  die.SetDieFrontFace(diceSuits.at(static_cast<size_t>(suit)), diceValues.at(static_cast<size_t>(value)),
                      suit == 0 || suit == 3);
}

void RollaVeenController::RollaVeenDie::SetDieFrontFace(const Ref<Sprite>& suit, const Ref<Sprite>& value,
                                                        bool blackValue) {
  suitFront->sprite = suit;
  valueFront->sprite = value;
  valueFront->color = blackValue ? Color{0, 0, 0, 1} : Color{1, 0, 0, 1};
}

void RollaVeenController::RollaVeenDie::Play(const std::string& clip) {
  if (dieAnimationComponent) dieAnimationComponent->Play(clip);
}

// A throw

void RollaVeenRollController::Perform() {
  // Ends a wait that is still running, otherwise two routines would both draw the dice and finish
  // the step.
  StopRoutines();
  StartRoutine(WaitForDiceData());
}

Routine RollaVeenRollController::WaitForDiceData() {
  while (!rollaVeenController->DataReceived) co_await NextFrame();
  // The flag isn't cleared here. If it is still set at the next Perform, that one goes on without
  // waiting.
  rollaVeenController->SetRollaVeen();
  Finish();
}

Routine DiceFall::FallAll() {
  for (size_t i = 0; i < rollaVeenController->rollaVeen.size(); ++i) {
    auto& die = rollaVeenController->rollaVeen[i];
    isFallOut ? die.PlayDieFallOutAnimation(clipName) : die.PlayDieFallInAnimation(clipName);
    // There may be fewer turns than dice; the remaining dice just fall.
    if (i < turns.size()) turns[i]->PerformDelayAction({});
    if (timeBetween > 0) co_await Seconds(timeBetween);
  }
  // Only the last die is waited for, as it starts last. With 5 dice and 0.1 seconds between them
  // it starts after 0.4 seconds. Without dice there is nothing to wait for and the step finishes.
  const auto last =
      rollaVeenController->rollaVeen.empty() ? nullptr : rollaVeenController->rollaVeen.back().dieAnimationComponent;
  while (last && last->IsPlaying(clipName)) co_await NextFrame();
  Finish();
}

void RollaVeenRandomDieDelayedAnimation::Describe(Fields& fields) {
  DelayedAnimationBase::Describe(fields);
  fields(NAMED(animationComponent, dieAnimationClips));
}

bool RollaVeenRandomDieDelayedAnimation::EnsureAnimationPresent() {
  if (!animationComponent || dieAnimationClips.empty()) return false;
  // Loop, Duration and the poses read currentClip, so it needs a clip before the first random
  // choice is made.
  currentClip = dieAnimationClips.front();
  return bool(animationComponent->State(currentClip->name));
}

bool RollaVeenRandomDieDelayedAnimation::PlayAnimation() {
  const int count = static_cast<int>(dieAnimationClips.size());
  // Chosen anew for each play, and the same clip may come twice in a row. From here on Loop,
  // Duration and IsPlaying answer for this one.
  currentClip = dieAnimationClips[static_cast<size_t>(RollaVeenController::RandomDieGenerator().Range(0, count))];
  return animationComponent->Play(currentClip->name);
}

}  // namespace Games::RollaVeen
