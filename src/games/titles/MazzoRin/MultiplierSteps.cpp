/*
 * Reduces the wins of a spin to their greatest multiplier, on which a condition and some texts
 * depend, and adds small steps for messages, touch sounds and dimmed overlays. The condition and
 * the text step both listen to the wins forwarder, so the wins must have arrived before either is
 * used for a spin. Each step calls Finish at the end of Perform, also when it had nothing to do.
 */
#include "MultiplierSteps.h"

namespace Games::MazzoRin {

static const Registered<MultiplierActiveConditional> registeredMultiplierActiveConditional{
    "Games.MazzoRin.Shared_BG_FG.Control.WildStacks.MultiplierActiveConditional"};
static const Registered<DelayedUpdateMultiplierText> registeredDelayedUpdateMultiplierText{
    "Games.MazzoRin.Shared_BG_FG.Control.WildStacks.DelayedUpdateMultiplierText"};
static const Registered<DelayedCleanUpMultiplierMessage> registeredDelayedCleanUpMultiplierMessage{
    "Games.MazzoRin.Shared_BG_FG.Control.DelayedCleanUpMultiplierMessage"};
static const Registered<MZRSymbolTouchSoundDelay> registeredMZRSymbolTouchSoundDelay{
    "Games.MazzoRin.BaseGame.Control.MZRSymbolTouchSoundDelay"};
static const Registered<MZRDelayedDimFLPOverlays> registeredMZRDelayedDimFLPOverlays{
    "Games.MazzoRin.BaseGame.Control.MZRDelayedDimFLPOverlays"};

std::int64_t GreatestMultiplier(const Shared::WinList& wins) {
  // Starting at 1 covers an empty list and wins with smaller multipliers.
  std::int64_t greatest = 1;
  for (const auto& win : wins) greatest = std::max(greatest, win->PayMultiplier);
  return greatest;
}

void MultiplierActiveConditional::WinsForwarded(const Shared::WinList& wins) {
  const std::int64_t multiplier = GreatestMultiplier(wins);
  const bool isOdd = multiplier % 2 == 1;
  // A multiplier of 3 passes for Active and ActiveAndOdd, 4 for Active and ActiveAndEven, and 1
  // for none of them.
  SetPasses(multiplier > 1 && (activeTypeCheck == ActiveTypeCheck::Active ||
                               isOdd == (activeTypeCheck == ActiveTypeCheck::ActiveAndOdd)));
}

void DelayedUpdateMultiplierText::OnStarted() {
  // Perform overwrites the texts, so the patterns are kept here, in the same order as
  // textComponents, to be filled in afresh each time.
  for (const auto& text : textComponents) originalFormatting.push_back(text->text);
  winsForwarder->ForwardWins.Add(
      {this, [this](const Shared::WinList& wins) { multiplerValue = GreatestMultiplier(wins); }});
}

void DelayedUpdateMultiplierText::Perform() {
  for (size_t i = 0; i < originalFormatting.size(); ++i) {
    textComponents[i]->text = Format(originalFormatting[i], multiplerValue);
  }
  Finish();
}

void DelayedCleanUpMultiplierMessage::Perform() {
  // If the cycle has already moved on to another message, it is left alone.
  if (cycleManager->CurrentDelayIndex() == indexToLookFor) {
    cycleManager->SetNextMessage(cycleManager->NextDelayIndex(), true, false);
  }
  Finish();
}

void MZRSymbolTouchSoundDelay::Perform() {
  if (!touchSound->isPlaying && !annoyedSound->isPlaying) {
    // Touches during either sound do not count. With a limit of 3 the first two are normal, the
    // third is annoyed, and from the fourth on, where the count stays at 4, chance decides.
    touchCount = std::min(touchCount + 1, annoyedTouchCount + 1);
    const bool isAnnoyed =
        touchCount > annoyedTouchCount ? Random::Shared().Range(0, 2) == 1 : touchCount == annoyedTouchCount;
    (isAnnoyed ? annoyedSound : touchSound)->Play();
  }
  Finish();
}

void MZRSymbolTouchSoundDelay::Cleanup() {
  // The count starts over in any case, but sounds are cut off only if stopSoundsOnCleanup is set.
  touchCount = 0;
  for (const auto& sound : {touchSound, annoyedSound}) {
    if (stopSoundsOnCleanup && sound->isPlaying) sound->Stop(true);
  }
}

void MZRDelayedDimFLPOverlays::Perform() {
  if (progressiveAvailableCondition && progressiveAvailableCondition->Passes()) {
    for (const auto& each : {overlay1, overlay2, overlayFlame1, overlayFlame2}) {
      if (each) dim ? each->ApplyDim() : each->ResetDim();
    }
    // The flip-books stop while dimmed and play again afterwards; a flame without a player is
    // passed over.
    for (const auto& flame : {overlayFlame1, overlayFlame2}) {
      const auto flames = flame ? flame->Get<Shared::SpriteSequencePlayer>() : nullptr;
      if (flames) dim ? flames->Stop(false) : void(flames->Play());
    }
  }
  Finish();
}

}  // namespace Games::MazzoRin
