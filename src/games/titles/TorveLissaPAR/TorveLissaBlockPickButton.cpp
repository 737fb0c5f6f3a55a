/*
 * Shows what one block holds, from the untouched stone to the fade-out. For a picked block,
 * RevealPickedValues keeps the value and a callback, then a chain of timed routines plays the
 * clip, flies the key if there is one and rolls up the coins. Both the end of that chain and the
 * slam button lead to OnRevealComplete, which snaps everything to its end and calls back. Blocks
 * that weren't picked only play a dim clip, with no timers and no callback.
 */
#include "TorveLissaBlockPickButton.h"

#include "engine/scenes/Switch.h"
#include "games/core/data/ShortCoins.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::TorveLissaPAR {

using enum TvLiPresType;

static const Registered<TorveLissaBlockPickButton> registeredTorveLissaBlockPickButton;

void TorveLissaBlockPickButton::Describe(Fields& fields) {
  PickButton::Describe(fields);
  fields(NAMED(blockAnimation, valueLitRollupMeter, valueDimText, valueParent, keyParent));
}

Ref<TorveLissaBlockPickHelper> TorveLissaBlockPickButton::BlockHelper() {
  // Asked for again as long as none has been found.
  if (!blockHelper) blockHelper = TorveLissaBlockPickHelper::Instance();
  return blockHelper;
}

float TorveLissaBlockPickButton::Play(TvLiPresType type, int clip, int audio) {
  const auto helper = BlockHelper();
  const Ref<Clip> chosen = helper ? helper->GetAnimationClip(type, audio != noSound, clip, audio) : nullptr;
  return AnimationExtensions::Play(blockAnimation, chosen);
}

void TorveLissaBlockPickButton::ShowAs(TvLiPresType type, int clip, float time) {
  const auto helper = BlockHelper();
  const Ref<Clip> chosen = helper ? helper->GetAnimationClip(type, false, clip) : nullptr;
  if (!AnimationExtensions::EnsureClip(blockAnimation, chosen)) return;
  blockAnimation->Stop();
  blockAnimation->Pose(chosen->name, time);
}

// Nobody has touched it

void TorveLissaBlockPickButton::OnEnabled() {
  roundMultiplier = 1;
  queuedCallback = {};
  if (valueLitRollupMeter) {
    valueLitRollupMeter->SetValue(0);
    valueLitRollupMeter->Owner().SetActive(false);
  }
  if (valueDimText) valueDimText->Owner().SetActive(false);
  Switch(valueParent, false);
  Switch(keyParent, false);
  Play(IdleComplete);
}

void TorveLissaBlockPickButton::EnterIdle() {
  if (!picked) Play(IdleFlash);
}

void TorveLissaBlockPickButton::ExitIdle() {
  if (!picked) Play(IdleComplete, any, any);
}

// What it holds

void TorveLissaBlockPickButton::SetPickValues(const Counted<TorveLissaBlockPickValue>& pickValue, int multiplier) {
  currentPickValue = pickValue;
  roundMultiplier = multiplier;
  if (!pickValue) return;
  if (picked && valueLitRollupMeter) valueLitRollupMeter->ChangeValue(pickValue->Value);
  if (!picked && valueDimText) {
    // What was missed is shown already multiplied: 200 in a room of 3 is written as 600. A picked
    // block starts with the bare value, for the rollup raises it later.
    valueDimText->text = ShortCoins(pickValue->Value * roundMultiplier, true);
  }
}

void TorveLissaBlockPickButton::RevealPickedValues(const Event<>& callback,
                                                   const Counted<TorveLissaBlockPickValue>& pickValue, int multiplier) {
  SetPickValues(pickValue, multiplier);
  queuedCallback = callback;
  // If nothing can be shown, the callback comes at once; otherwise the controller would wait for
  // this block forever.
  if (!currentPickValue || !BlockHelper() || !Running()) return queuedCallback.Take()();
  if (IsKey()) {
    BlockHelper()->IncrementKeysAwarded(false);
    DisplayKey(false);
  } else {
    DisplayCreditsValue(false);
  }
}

float TorveLissaBlockPickButton::DisplayKey(bool slammed) {
  Switch(keyParent, true);
  if (slammed) {
    // The timed steps still waiting must not run on over the final picture.
    StopRoutines();
    SnapMeters(false);
    picked ? ShowAs(KeyValueSnap, 0, 0) : ShowAs(KeyRevealDim, 1);
    return 0;
  }
  if (!picked) return Play(KeyRevealDim, 0, any);
  const float length = Play(KeyReveal, any, TorveLissaBlockPickHelper::all);
  BlockHelper()->EnableSlamButton(true, {this, &TorveLissaBlockPickButton::OnRevealComplete});
  StartRoutine(WaitForCallback({this, &TorveLissaBlockPickButton::OnKeyBrickReveal}, length));
  return length;
}

float TorveLissaBlockPickButton::DisplayCreditsValue(bool slammed) {
  Switch(valueParent, true);
  if (slammed) {
    StopRoutines();
    SnapMeters(false);
    ShowAs(picked ? CreditReveal : CreditRevealDim, any);
    return 0;
  }
  // A missed key block comes here a second time for its coins, and so stays with the key's clips.
  if (!picked) return IsKey() ? Play(KeyRevealDim, 1, any) : Play(CreditRevealDim, any, any);
  const float length = Play(CreditReveal, any, TorveLissaBlockPickHelper::all);
  BlockHelper()->EnableSlamButton(true, {this, &TorveLissaBlockPickButton::OnRevealComplete});
  // The coins break out one second before the clip ends: with 2.5 seconds, after 1.5.
  StartRoutine(WaitForCallback({this, &TorveLissaBlockPickButton::OnCreditValueTeaseComplete}, length - 1));
  return length;
}

Routine TorveLissaBlockPickButton::WaitForCallback(Event<> callback, float waitTime) {
  // A clip shorter than that second would give a negative wait.
  co_await Seconds(std::max(0.0f, waitTime));
  callback();
}

void TorveLissaBlockPickButton::OnKeyBrickReveal() {
  const auto helper = BlockHelper();
  helper->StopAudio(KeyReveal);
  helper->StartAudio(BlockBreak);
  helper->StartAudio(KeyRevealAudio);
  const float flight = picked ? helper->AnimateKeyToHUD(Owner()) : 0;
  StartRoutine(WaitForCallback({this, &TorveLissaBlockPickButton::OnKeyRevealComplete}, flight));
}

void TorveLissaBlockPickButton::OnKeyRevealComplete() {
  // Counted on the display only now, when the key's flight is over.
  BlockHelper()->DisplayKeysAwarded(false);
  Play(KeyValueSnap, 0);
  StartRoutine(RollupCredits());
}

void TorveLissaBlockPickButton::OnCreditValueTeaseComplete() {
  const auto helper = BlockHelper();
  helper->StopAudio(CreditReveal);
  helper->StartAudio(BlockBreak);
  helper->StartAudio(CreditRevealAudio);
  StartRoutine(RollupCredits());
}

Routine TorveLissaBlockPickButton::RollupCredits() {
  const auto helper = BlockHelper();
  // A credit block has switched valueParent on before this; a key block waits here until it is
  // active. Without a valueParent there is no wait.
  co_await Until([this] { return !valueParent || valueParent->ActiveInScene(); });
  helper->StartAudio(CreditWinRollup);
  if (valueLitRollupMeter) {
    valueLitRollupMeter->Owner().SetActive(true);
    valueLitRollupMeter->ChangeValue(currentPickValue->Value);
    valueLitRollupMeter->RollupToChangedValue(1);
  }
  co_await Seconds(1);
  helper->FadeOutSound(CreditWinRollup, 0.25f);
  co_await Seconds(0.25);
  // With a Value of 200 and a PickSum of 200 the room adds nothing, and the reveal is over. With a
  // PickSum of 600 the multiplier flies to the block and the meter rolls on from 200 to 600.
  if (currentPickValue->Value >= currentPickValue->PickSum) co_return OnRevealComplete();
  helper->StopAudio(CreditWinRollup);
  const float flight = helper->AnimateMultiplierToBlock(Owner());
  co_await Seconds(flight);
  Play(MultAdded, IsKey() ? 0 : 1, any);
  helper->StartAudio(CreditWinRollup);
  if (valueLitRollupMeter) {
    valueLitRollupMeter->ChangeValue(currentPickValue->PickSum);
    valueLitRollupMeter->RollupToChangedValue(1);
  }
  co_await Seconds(1);
  helper->FadeOutSound(CreditWinRollup, 0.25f);
  co_await Seconds(0.25);
  OnRevealComplete();
}

void TorveLissaBlockPickButton::OnRevealComplete() {
  const auto helper = BlockHelper();
  helper->EnableSlamButton(false);
  // After a slam this stops the chain, which would otherwise come here a second time.
  StopRoutines();
  SnapMeters(true);
  helper->StopAllAudio();
  helper->EndObjectMove();
  helper->DisplayKeysAwarded(true);
  helper->UpdateMessages(true, true);
  IsKey() ? DisplayKey(true) : DisplayCreditsValue(true);
  // Comes last, because the callback may go on to the next block, and this one has to be finished
  // by then.
  queuedCallback.Take()();
}

void TorveLissaBlockPickButton::SnapMeters(bool setWinMeter) {
  if (!currentPickValue) return;
  // Only OnRevealComplete asks for the win meter; blocks that are merely shown in their final
  // state leave it alone.
  if (setWinMeter && BlockHelper()) BlockHelper()->SnapWinRollupMeter(currentPickValue->TotalAward);
  if (valueLitRollupMeter) valueLitRollupMeter->SetValue(currentPickValue->PickSum);
}

float TorveLissaBlockPickButton::PlayFadeOut(bool slammed) {
  const TvLiPresType type = IsKey() ? FadeOutKey : FadeOutValue;
  // Clip 0 is for a picked block, clip 1 for a missed one.
  const int clip = picked ? 0 : 1;
  if (!slammed) return Play(type, clip, any);
  ShowAs(type, clip);
  return 0;
}

}  // namespace Games::TorveLissaPAR
