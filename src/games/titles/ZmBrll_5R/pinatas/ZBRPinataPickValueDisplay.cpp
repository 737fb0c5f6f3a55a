/*
 * Shows what the piñatas hold, with one ZBRPinataPickDisplay for each and a
 * ZBRPinataPickValueDisplay that directs them. Award updates bring the amounts to the displays,
 * and these must be there before an amount is revealed. Reveals, shakes and the flag run as
 * routines on currentPickDisplay and end in Done, which clears it and passes the callback on. The
 * snapping and slamming methods stop the routines and set a resting picture instead; the callback
 * is then lost, so their caller has to continue by itself.
 */
#include "ZBRPinataPickValueDisplay.h"

#include "engine/scenes/Switch.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/data/ShortCoins.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::ZmBrll_5R {

using AnimationExtensions::Play;
using enum ZBRPinataPickType;
using TextType = ZBRPinataTextController::ZBRPinataTextType;

static const Registered<ZBRPinataPickDisplay> registeredZBRPinataPickDisplay;
static const Registered<ZBRPinataPickValueDisplay> registeredZBRPinataPickValueDisplay;

static constexpr float TIME_BEFORE_HIT_REVEAL = 2;  // the guest has to get there first

// Freezes the player at one moment of the clip without letting it run. If the clip cannot be
// ensured on the player, nothing changes.
static void Pose(const Ref<ClipPlayer>& player, const Ref<Clip>& clip, float time = 0) {
  if (!AnimationExtensions::EnsureClip(player, clip)) return;
  player->Stop();
  AnimationExtensions::SampleAnimationWithoutPlaying(player, clip, time);
}
// Clips are reused in turn when there are fewer than piñatas: with three clips, index 7 gets clip
// 1. An empty list or a negative index gives none.
static Ref<Clip> ClipFor(const ZBRPinataPickValueDisplay::Clips& clips, int pickIndex) {
  return clips.empty() || pickIndex < 0 ? nullptr : clips[static_cast<size_t>(pickIndex) % clips.size()];
}

// One piñata

void ZBRPinataPickDisplay::Describe(Fields& fields) {
  fields(NAMED(pickIndex, creditTextParent, rollupMeter, dimText, dimBoard, pinata, pinataAnimation, pinataStroke, coin,
               dimCoin, flag, dimFlag, bigFlag, pickAward));
}

void ZBRPinataPickDisplay::OnCreated() {
  if (!flag) return;
  for (SpriteRenderer* renderer : flag->Owner().AllBelow<SpriteRenderer>(true)) flagSpriteRenderers.push_back(renderer);
  // Kept so that ResetFlagSprites can put the first renderer back to the sprite it began with.
  if (!flagSpriteRenderers.empty()) defaultFlagSprite = flagSpriteRenderers.front()->sprite;
}

// The animation stops first, so that it does not go on changing the objects that are switched
// here.
void ZBRPinataPickDisplay::EnableStroke() {
  if (pinataAnimation) pinataAnimation->Stop();
  Switch(pinata, false);
  Switch(pinataStroke, true);
}

void ZBRPinataPickDisplay::DisablePinataObjects() {
  if (pinataAnimation) pinataAnimation->Stop();
  Switch(pinata, false);
  Switch(pinataStroke, false);
}

void ZBRPinataPickDisplay::ResetFlagSprites(bool enable) {
  if (flagSpriteRenderers.empty()) return;
  flagSpriteRenderers.front()->sprite = defaultFlagSprite;
  // At most the first two renderers are switched; further ones under the flag keep their state.
  for (size_t i = 0; i < std::min<size_t>(2, flagSpriteRenderers.size()); ++i) flagSpriteRenderers[i]->SwitchOn(enable);
}

// Stores the amount that DisplayText shows later. A value below 1, as for a piñata without a
// prize, leaves the dim text empty.
void ZBRPinataPickDisplay::SetText(std::int64_t value, const std::string& numberFormat) {
  pickValue = value;
  if (dimText) dimText->text = value < 1 ? "" : Format(numberFormat, ShortCoins(value));
  if (rollupMeter) rollupMeter->SetValue(pickValue);
}

// A picked amount appears on the rollup meter, an unpicked one as dim text on its board. The
// return value is the number of seconds to wait for the rollup, 0 if nothing rolls. Switching off
// also forgets the amount, so a new award update must come before the next display.
float ZBRPinataPickDisplay::DisplayText(bool enable, bool picked, bool rollup) {
  Switch(creditTextParent, enable);
  Switch(dimBoard, enable && !picked);
  if (dimText) dimText->Owner().SetActive(enable && !picked);
  if (rollupMeter) rollupMeter->Owner().SetActive(enable && picked);
  if (!enable) {
    if (rollupMeter) rollupMeter->SetValue(0);
    pickValue = 0;
  }
  if (!enable || !picked || !rollupMeter) return 0;
  if (!rollup) {
    rollupMeter->SetValue(pickValue);
    return 0;
  }
  // Set to 0 first, so that the amount counts up from nothing: 500 rolls from 0 to 500.
  rollupMeter->SetValue(0);
  rollupMeter->ChangeValue(pickValue);
  return rollupMeter->RollupToChangedValue();
}

void ZBRPinataPickDisplay::EnableCoinWinnings() {
  if (coin) coin->Stop();
  Switch(coin, false);
  DisplayText(true, true, false);
}

// All of them

void ZBRPinataPickValueDisplay::Describe(Fields& fields) {
  fields(NAMED(pickController, numberFormat, textController, displays, pinataPickedAudio, pinataShakeAudio,
               pickAwardAudio, coinRevealAudio, flagInAudio, pinataFallAudioHolders, masPinatasPlayAgainVO,
               masPinatasVO, lowWinNarrationHolders, mediumWinNarrationHolders, highWinNarrationHolders));
  fields(NAMED(pinataShakeAnimations, pinataResetAnimations, pinataFallAnimations, flagScaleUpAnimations,
               pinataIdleOnAnimation, pinataIdleOffAnimation, pickAwardAnimation, coinIdleAnimation, flagInAnimation,
               bigFlagScaleOutAnimation, bigFlagMorePicksExtraRoundAnimation, bigFlagMorePicksInAnimation,
               moreGamesTextValues));
}

void ZBRPinataPickValueDisplay::OnStarted() {
  if (pickController) pickController->OnAwardUpdated.Add(this, &ZBRPinataPickValueDisplay::UpdateDisplays);
}

// Searches by the display's own pickIndex, so the order of the list does not matter and gaps in it
// are allowed.
Ref<ZBRPinataPickDisplay> ZBRPinataPickValueDisplay::DisplayOf(int pickIndex) const {
  const auto found =
      std::ranges::find_if(displays, [&](const Display& each) { return each && each->pickIndex == pickIndex; });
  return found == displays.end() ? nullptr : *found;
}

// Gives null when the controller holds no such prizes or the prize there is of another type, so
// callers check before they use it.
Counted<ZBRPinataPickValue> ZBRPinataPickValueDisplay::PrizeAt(int pickIndex) const {
  const auto prizes = pickController.As<IPickValueHolder<BasicPickValue>>();
  return prizes ? prizes->GetPickValue(pickIndex).As<ZBRPinataPickValue>() : nullptr;
}

void ZBRPinataPickValueDisplay::UpdateDisplays(IPickController&) {
  for (const Display& display : displays) {
    if (!display) continue;
    const auto prize = PrizeAt(display->pickIndex);
    display->SetText(prize ? prize->Value : 0, numberFormat);
    display->CoinWon = prize && prize->PinataPickType == CoinBonus;
  }
}

void ZBRPinataPickValueDisplay::Say(TextType text, std::int64_t value) const {
  if (textController) textController->SetDisplayingText(text, value);
}

// Hitting 7 after 4 shows the stroke on 7, hides 4 and turns the idle animation of the others off.
// With -1 there is no sound, both are hidden and the others idle again, ready for a pick.
void ZBRPinataPickValueDisplay::SetPinataStrokes(const std::vector<int>& pickedIndices, int lastPickedIndex) {
  if (lastPickedIndex >= 0) PlayAudio(pinataPickedAudio, false);
  for (const Display& display : displays) {
    if (!display) continue;
    if (display->pickIndex == lastPickedIndex) {
      display->EnableStroke();
    } else if (std::ranges::count(pickedIndices, display->pickIndex) > 0) {
      display->DisablePinataObjects();
    } else {
      Play(display->pinataAnimation, lastPickedIndex < 0 ? pinataIdleOnAnimation : pinataIdleOffAnimation);
    }
  }
}

// What comes out

void ZBRPinataPickValueDisplay::Done(const Event<>& callback) {
  // Cleared before the callback, which may start the next reveal or shake and set it again.
  currentPickDisplay = {};
  GameLoadUtility::RunAfterGameReceivesControl(callback);
}

void ZBRPinataPickValueDisplay::RevealPick(int pickIndex, const Event<>& callback) {
  currentPickDisplay = DisplayOf(pickIndex);
  // The callback comes even if there is nothing to show; otherwise the round would wait for it
  // forever.
  if (!currentPickDisplay || !Running()) return Done(callback);
  StartRoutine(Reveal(callback));
}

// The callback is taken by value because a reference could be gone by the time the routine
// resumes. A fallen piñata plays its fall first, while a hit one waits for the guest; after that
// both open in the same way.
Routine ZBRPinataPickValueDisplay::Reveal(Event<> callback) {
  const Display display = currentPickDisplay;
  const auto prize = PrizeAt(display->pickIndex);
  const Ref<Clip> fall = ClipFor(pinataFallAnimations, display->pickIndex);
  if (prize && prize->PinataFell) {
    // Each five piñatas share a fall sound, and the last one serves all further rows: index 7
    // gives 1, while 10 and above give 2.
    const auto row = static_cast<size_t>(std::min(display->pickIndex / 5, 2));
    if (row < pinataFallAudioHolders.size()) PlayAudio(pinataFallAudioHolders[row], false);
    co_await Seconds(Play(display->pinataAnimation, fall));
  } else {
    co_await Seconds(TIME_BEFORE_HIT_REVEAL);
  }
  display->DisablePinataObjects();
  PlayAudio(pickAwardAudio, false);
  co_await Seconds(Play(display->pickAward, pickAwardAnimation));
  Pose(display->pinataAnimation, fall);
  // Hidden a second time, as posing the fall clip may have changed the piñata's objects.
  display->DisablePinataObjects();
  if (!prize) co_return Done(callback);

  // Each kind of prize sets how long the round waits for it: the flag its animation, coins the
  // length of their sound, credits their rollup. A missing sound means no wait.
  float seconds = 0;
  if (prize->PinataPickType == MasPinatas) {
    display->ResetFlagSprites(true);
    seconds = Play(display->flag, flagInAnimation);
    Say(TextType::MasPinatas);
    PlayAudio(flagInAudio, false);
    PlayAudio(masPinatasVO, true);
  } else if (prize->PinataPickType == CoinBonus) {
    Switch(display->coin, true);
    Play(display->coin, coinIdleAnimation);
    Say(TextType::GoodLuck);
    PlayAudio(coinRevealAudio, false);
    if (coinRevealAudio && coinRevealAudio->clip) seconds = coinRevealAudio->clip->Length();
  } else {
    Say(TextType::CoinsWon, display->pickValue);
    PlayWinVoiceOver();
    seconds = display->DisplayText(true, true, true);
  }
  co_await Seconds(seconds);
  Done(callback);
}

void ZBRPinataPickValueDisplay::ShakePinata(int pickIndex, const Event<>& callback) {
  currentPickDisplay = DisplayOf(pickIndex);
  if (!currentPickDisplay || !Running()) return Done(callback);
  StartRoutine(Shake(callback));
}

Routine ZBRPinataPickValueDisplay::Shake(Event<> callback) {
  const int pickIndex = currentPickDisplay->pickIndex;
  PlayAudio(pinataShakeAudio, false);
  co_await Seconds(Play(currentPickDisplay->pinataAnimation, ClipFor(pinataShakeAnimations, pickIndex)));
  // Looked up after the shake. The controller records a fall before it calls for the shake, so a
  // falling piñata already has its prize here; one that stays up normally has none marked as
  // fallen and ends at once.
  const auto prize = PrizeAt(pickIndex);
  if (prize && prize->PinataFell) {
    StartRoutine(Reveal(callback));
  } else {
    Done(callback);
  }
}

// Also ends a reveal that grew out of the shake. The piñata goes back to the start of its shake
// clip, so that it does not stay tilted halfway.
void ZBRPinataPickValueDisplay::StopShake() {
  StopRoutines();
  if (const Display display = std::exchange(currentPickDisplay, {})) {
    Pose(display->pinataAnimation, ClipFor(pinataShakeAnimations, display->pickIndex));
  }
}

// Shows the final picture of one piñata at once. Picked prizes appear bright and others dim, and
// picked coins turn into their amount when coinBonusComplete is set. All routines and sounds of
// this object stop, not just those of this piñata.
void ZBRPinataPickValueDisplay::SnapReveals(int pickIndex, bool picked, bool coinBonusComplete) {
  StopRoutines();
  const Display display = DisplayOf(pickIndex);
  const auto prize = PrizeAt(pickIndex);
  if (display) {
    Pose(display->pickAward, pickAwardAnimation);
    Pose(display->pinataAnimation, ClipFor(pinataFallAnimations, pickIndex));
    // Coins and flags are cleared first, so that nothing of a half-played reveal remains beside
    // the final picture.
    ResetCoin(*display);
    ResetFlags(*display);
    display->DisablePinataObjects();
  }
  if (display && prize) {
    if (prize->PinataPickType == MasPinatas) {
      display->ResetFlagSprites(picked);
      if (picked) Pose(display->flag, flagInAnimation, -1);
      Switch(display->dimFlag, !picked);
    } else if (prize->PinataPickType == Credit || (picked && coinBonusComplete)) {
      display->DisplayText(true, picked, false);
    } else if (picked) {
      Switch(display->coin, true);
      Play(display->coin, coinIdleAnimation);
    } else {
      Switch(display->dimCoin, true);
    }
  }
  StopAudio();
}

// After the last pick the untouched piñatas get the leftover prizes as well, so CoinWon alone does
// not tell which coins were won; the piñata must be gone, too.
void ZBRPinataPickValueDisplay::DisplayCoinWinValue() {
  // One that still hangs there may hold coins, too.
  const auto found = std::ranges::find_if(
      displays, [](const Display& each) { return each && each->CoinWon && !(each->pinata && each->pinata->Active()); });
  if (found == displays.end()) return;
  const Display display = *found;
  if (textController) textController->SetCoinTextRollupValues(display->pickValue, true);
  display->EnableCoinWinnings();
}

// One more round

void ZBRPinataPickValueDisplay::PlayFlagAnimation(int pickIndex, int pickCount, const Event<>& callback) {
  currentPickDisplay = DisplayOf(pickIndex);
  for (const Ref<Label>& text : moreGamesTextValues) {
    if (text) text->text = std::to_string(pickCount);
  }
  if (!currentPickDisplay || !Running()) return Done(callback);
  StartRoutine(WaveBigFlag(pickCount, callback));
}

Routine ZBRPinataPickValueDisplay::WaveBigFlag(int pickCount, Event<> callback) {
  const Display display = currentPickDisplay;
  const Ref<Clip> grows = ClipFor(flagScaleUpAnimations, display->pickIndex);
  PlayAudio(masPinatasPlayAgainVO, true);
  co_await Seconds(Play(display->flag, grows));
  Switch(display->bigFlag, true);
  // The length is kept and waited for further down, so the small flag is put back in its place
  // while the big one is already moving.
  const float seconds = Play(display->bigFlag, bigFlagMorePicksExtraRoundAnimation);
  Pose(display->flag, grows);
  Pose(display->flag, flagInAnimation, -1);
  display->ResetFlagSprites(true);
  co_await Seconds(seconds);
  co_await Seconds(0.5f);
  co_await Seconds(Play(display->bigFlag, bigFlagMorePicksInAnimation));
  Say(TextType::MorePicks, pickCount);
  co_await Seconds(1);
  co_await Seconds(Play(display->bigFlag, bigFlagScaleOutAnimation));
  HideBigFlag(*display);
  Done(callback);
}

void ZBRPinataPickValueDisplay::SlamFlagAnimation() {
  // The stopped routine no longer reaches Done. The small flag is therefore put in place and the
  // big one hidden here, and the controller goes on by itself.
  StopRoutines();
  const Display display = std::exchange(currentPickDisplay, {});
  if (!display) return;
  Pose(display->flag, ClipFor(flagScaleUpAnimations, display->pickIndex));
  Pose(display->flag, flagInAnimation, -1);
  display->ResetFlagSprites(true);
  HideBigFlag(*display);
}

void ZBRPinataPickValueDisplay::HideBigFlag(ZBRPinataPickDisplay& entry) {
  // Posed just while it is active, and before it is switched off, so that the next wave begins
  // from the start of the clip.
  if (entry.bigFlag && entry.bigFlag->Owner().Active()) Pose(entry.bigFlag, bigFlagMorePicksExtraRoundAnimation);
  Switch(entry.bigFlag, false);
}

// Sounds

void ZBRPinataPickValueDisplay::PlayAudio(const Ref<AudioHolder>& audioHolder, bool isVoiceOver) {
  Ref<AudioHolder>& current = isVoiceOver ? currentVOHolder : currentAudioHolder;
  if (current && current->isPlaying) current->Stop(true);
  current = audioHolder;
  if (audioHolder) audioHolder->Play();
}

void ZBRPinataPickValueDisplay::StopAudio() {
  // Goes through pointers to the two fields, so that each is emptied itself and not a copy of it.
  for (Ref<AudioHolder>* const current : {&currentAudioHolder, &currentVOHolder}) {
    if (const auto holder = std::exchange(*current, {}); holder && holder->isPlaying) holder->Stop(true);
  }
}

// The same one is never heard twice in a row.
void ZBRPinataPickValueDisplay::PlayWinVoiceOver() {
  const auto prize = currentPickDisplay ? PrizeAt(currentPickDisplay->pickIndex) : nullptr;
  if (!prize) return;
  Sounds voices = prize->PickValueRank > 9   ? highWinNarrationHolders
                  : prize->PickValueRank > 1 ? mediumWinNarrationHolders
                                             : lowWinNarrationHolders;
  // Removed from a copy, so the full list is there next time. If the last voice was the only one,
  // this win stays without one.
  std::erase(voices, lastWinVO);
  if (voices.empty()) return;
  lastWinVO = voices[static_cast<size_t>(Random::Shared().Range(0, static_cast<int>(voices.size())))];
  PlayAudio(lastWinVO, true);
}

// Everything back

void ZBRPinataPickValueDisplay::ResetCoin(ZBRPinataPickDisplay& entry) {
  if (entry.coin && entry.coin->Owner().Active()) Pose(entry.coin, coinIdleAnimation);
  Switch(entry.coin, false);
  Switch(entry.dimCoin, false);
}

void ZBRPinataPickValueDisplay::ResetFlags(ZBRPinataPickDisplay& entry) {
  Pose(entry.flag, flagInAnimation);
  entry.ResetFlagSprites(false);
  HideBigFlag(entry);
  Switch(entry.dimFlag, false);
}

// Hangs all piñatas up again and takes away awards, coins, flags and amounts. The stored amounts
// go back to 0, too, until the next award update.
void ZBRPinataPickValueDisplay::ResetAll() {
  for (const Display& display : displays) {
    if (!display) continue;
    Pose(display->pickAward, pickAwardAnimation);
    Switch(display->pinataStroke, false);
    Switch(display->pinata, true);
    Pose(display->pinataAnimation, ClipFor(pinataResetAnimations, display->pickIndex), -1);
    ResetCoin(*display);
    ResetFlags(*display);
    display->DisplayText(false, false, false);
  }
}

void ZBRPinataPickValueDisplay::Cleanup() {
  // Routines stop before the reset; one still running could otherwise open a piñata that has just
  // been hung up again.
  StopRoutines();
  ResetAll();
  StopAudio();
  // Forgotten, so that the next round may begin with any voice.
  lastWinVO = {};
}

}  // namespace Games::ZmBrll_5R
