/*
 * Runs a pick bonus from the intro through the player's picks and the reveal of the remaining
 * icons to the outro screen. restoredPicks is the shared state: its length says how many picks are
 * made and which awarded value comes next. Control moves by events, from the intro click through
 * the icons' animation events to the collect click. SetData has to run before Show, which needs
 * the icons and the stored picks.
 */
#include "BingoPickBonus.h"

#include "foundation/formats/NumberAbbreviationUtility.h"

namespace Vorq::Casino {

static const Registered<BingoPickBonusIcon> registeredBingoPickBonusIcon;
static const Registered<BingoPickBonus> registeredBingoPickBonus;

static constexpr float revealDelay = 0.2f;
static constexpr double secondsForNextCard = 10;

// Presents

void BingoPickBonusIcon::Describe(Fields& fields) {
  fields("IconAnimator, CoinAwardField, Picture, Looks", iconAnimator, coinAwardField, picture, looks);
  fields("AnimationShowComplete", &BingoPickBonusIcon::AnimationShowComplete);
  fields("AnimationRevealComplete", &BingoPickBonusIcon::AnimationRevealComplete);
}

// It stands in its first pose from the beginning.
void BingoPickBonusIcon::OnStarted() {
  // The index wraps round, so there may be more icons than looks: with 3 looks, icon 4 takes look
  // 1.
  if (picture && !looks.empty()) picture->sprite = looks[static_cast<size_t>(DisplayIndex) % looks.size()];
  iconAnimator->Advance(Clock::FrameTime());
}

void BingoPickBonusIcon::RevealPrizeAmount(std::int64_t amount, bool userSelected, bool animate) {
  using Integration::NumberAbbreviationUtility;
  // Set before the animation runs, so GoOnPicking, StartLoopAnimation and RevealAll treat the icon
  // as open at once.
  prizeRevealed = true;
  if (coinAwardField) {
    coinAwardField->SetText(
        amount < 1 ? "L" : NumberAbbreviationUtility::GetAbbreviatedNumber(amount, 999, true, "0.###", true, false));
  }
  iconAnimator->Play(userSelected ? "PickIcon_Hit" : "PickIcon_Reveal", animate ? 0.0f : 1.0f);
}

void BingoPickBonusIcon::StartLoopAnimation() {
  if (!prizeRevealed) iconAnimator->Play("PickIcon_Loop");
}

// The bonus

void BingoPickBonus::Describe(Fields& fields) {
  AnimatedComponent::Describe(fields);
  fields("IntroScreen, PickScreen, OutroScreen", introScreen, pickScreen, outroScreen);
  fields("PickPrompt, Icon, IconContainers, RevealAudioClip", pickPrompt, iconTemplate, iconContainers,
         revealAudio.clip);
}

void BingoPickBonus::OnCreated() {
  AnimatedComponent::OnCreated();
  revealAudio.Load();
  introScreen->ScreenClickedEvent.Add(this, &BingoPickBonus::IntroClickedHandler);
  outroScreen->CTAClickEvent.Add(this, &BingoPickBonus::CollectHandler);
}

void BingoPickBonus::OnDestroyed() {
  revealAudio.Unload();
  AnimatedComponent::OnDestroyed();
}

void BingoPickBonus::SetData(const BingoBonusGameData& bonusGameData) {
  bingoBonusGameData = bonusGameData;
  for (const auto& container : iconContainers) {
    SceneObject& object = iconTemplate->Owner().Copy(*container);
    object.SetActive(true);
    const Ref<BingoPickBonusIcon> icon = object.Get<BingoPickBonusIcon>();
    // The length before push_back is the icon's own position in iconList. Show relies on this when
    // it turns stored picks back into icons.
    icon->DisplayIndex = static_cast<int>(iconList.size());
    icon->IconSelectedEvent.Add(this, &BingoPickBonus::IconSelectedHandler);
    icon->IconShownEvent.Add(this, &BingoPickBonus::IconShownHandler);
    iconList.push_back(icon);
  }
  if (const INetworkData picks = bonusGameData.PowerHitData["displayIndices"]) restoredPicks = picks.GetIntArrayData();
  outroScreen->SetCoinAwardAmount(bonusGameData.CoinsAwarded);
  outroScreen->SetShareUrl(bonusGameData.ShareUrl);
}

// Who was interrupted finds open what he had opened.
void BingoPickBonus::Show(bool autoHide) {
  AnimatedComponent::Show(autoHide);
  if (restoredPicks.empty()) {
    introScreen->AllowClickToAdvance();
    return introScreen->Show();
  }
  pickScreen->SetActive(true);
  for (size_t i = 0; i < std::min(restoredPicks.size(), bingoBonusGameData.AwardedValues.size()); ++i) {
    const auto icon = static_cast<size_t>(restoredPicks[i]);
    // Pick i opens with value i, so the stored order matters. A negative index turns into a huge
    // size_t and is skipped here like any other that is out of range.
    if (icon < iconList.size()) iconList[icon]->RevealPrizeAmount(bingoBonusGameData.AwardedValues[i], true, false);
  }
  GoOnPicking();
}

void BingoPickBonus::IntroClickedHandler() {
  // Starts one below the number of icons: with 12 it is 11, and the eleventh shown event opens the
  // picking. The twelfth takes it to -1, which does nothing.
  iconsToShowCount = static_cast<int>(iconList.size()) - 1;
  introScreen->Hide();
  pickScreen->Show();
}

// The last one need not have arrived.
void BingoPickBonus::IconShownHandler() {
  if (--iconsToShowCount == 0) GoOnPicking();
}

void BingoPickBonus::GoOnPicking() {
  if (HasPickedAll()) return RevealTheRest();
  for (const auto& icon : iconList) {
    if (icon->PrizeRevealed()) continue;
    icon->Enable();
    icon->StartLoopAnimation();
  }
}

void BingoPickBonus::DisableAll() {
  for (const auto& icon : iconList) icon->Disable();
}

void BingoPickBonus::IconSelectedHandler(BingoPickBonusIcon& icon) {
  if (HasPickedAll()) return;
  icon.Disable();
  // The number of picks so far is the index of the next value, so this has to come before
  // push_back. After two picks, the third icon gets AwardedValues[2].
  icon.RevealPrizeAmount(bingoBonusGameData.AwardedValues[restoredPicks.size()], true, true);
  restoredPicks.push_back(icon.DisplayIndex);
  if (HasPickedAll()) {
    DisableAll();
    // The rest waits until the last picked icon has finished its own animation.
    icon.PrizeRevealedEvent.AddUnique(this, &BingoPickBonus::RevealTheRest);
  }
  BonusPickMade({Integration::IntArrayData("displayIndices", restoredPicks)});
}

void BingoPickBonus::RevealTheRest() {
  DisableAll();
  if (pickPrompt) pickPrompt->SetActive(false);
  reveal.Stop();
  reveal = StartRoutine(RevealAll());
}

// What the player has missed, one after the other.
Routine BingoPickBonus::RevealAll() {
  co_await Seconds(revealDelay);
  revealAudio.Play();
  std::vector<Ref<BingoPickBonusIcon>> closed;
  for (const auto& icon : iconList) {
    if (!icon->PrizeRevealed()) closed.push_back(icon);
  }
  if (closed.empty()) ShowResult();
  for (size_t i = 0; i < closed.size(); ++i) {
    const auto& values = bingoBonusGameData.RemainingValues;
    // The result waits for the animation of the last closed icon. With 9 closed, that one starts
    // about 0.2 + 8 * 0.2 = 1.8 seconds after the routine began.
    if (i + 1 == closed.size()) closed[i]->PrizeRevealedEvent.AddUnique(this, &BingoPickBonus::ShowResult);
    closed[i]->RevealPrizeAmount(i < values.size() ? values[i] : 0, false, true);
    co_await Seconds(revealDelay);
  }
}

void BingoPickBonus::ShowResult() {
  pickScreen->Hide();
  outroScreen->Show();
  BonusResultScreenShown();
}

void BingoPickBonus::CollectHandler(PopupCTAComponent&) {
  // A second click would start a second wait, so the handler is removed at the first.
  outroScreen->CTAClickEvent.Remove(this, &BingoPickBonus::CollectHandler);
  wait = StartRoutine(AwaitNextCard());
}

// Should none come, the player does not have to stay here.
Routine BingoPickBonus::AwaitNextCard() {
  // nextBingoRoundReady may be true already, and then the screens close without a wait.
  const double end = Clock::RealNow() + secondsForNextCard;
  while (!nextBingoRoundReady && Clock::RealNow() < end) co_await NextFrame();
  outroScreen->Hide();
  Hide();
}

}  // namespace Vorq::Casino
