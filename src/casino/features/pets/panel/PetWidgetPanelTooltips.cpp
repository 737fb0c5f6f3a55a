/*
 * Chooses which reminder or lesson the panel shows next and records what the player has seen.
 * CheckForAndShowTooltips takes the first due prompt while no tooltip is open, and Present plays
 * an animation or opens a tooltip for it. For the hints, HintFor supplies the tooltips and the
 * state flags that belong together; ShowHint remembers the prompt in shownPrompt, and
 * HintHidingHandler uses it to set the flags once the tooltip goes. The purchase tooltips take
 * their own way and lead to the store.
 */
#include "PetWidgetPanel.h"
#include "casino/model/ICasinoModel.h"

// What the pet reminds of and teaches: one thing at a time, and each once while the app runs.
namespace Vorq::Casino {

using Foundation::AnimatedComponent;
using Foundation::IVisualComponent;
using State = PetTutorialStateData;

// Whoever has skipped the tour of the pet's home is told in more words, until he says that he has understood.
PetWidgetPanel::Hint PetWidgetPanel::HintFor(PetPrompt prompt) const {
  const std::optional<std::int64_t> whistle = model->WhistleAvailableTime();
  // The whistle rests while its time still lies ahead. With 1200 as its time, a server time of
  // 1000 picks superWhistleTooltip, and 1200 picks whistleTooltip.
  const bool whistleRests = whistle && *whistle > ICasinoModel::Instance()->ServerTime();
  // In each list of flags the last must be the one for the tooltip itself, because ShowHint sets
  // just that one through back(). Waking the pet shares the longer tooltip and the accepted flag
  // with the power-up, so accepting either settles both.
  switch (prompt) {
    case PetPrompt::LoveTooltip:
      return {loveMeterTooltip,
              loveMeterTutorialTooltip,
              &State::LoveTooltipAccepted,
              {&State::SessionAskForLoveAnimationShown, &State::SessionLoveTooltipShown}};
    case PetPrompt::FoodTooltip:
      return {foodMeterTooltip,
              foodMeterTutorialTooltip,
              &State::FoodTooltipAccepted,
              {&State::SessionAskForFoodAnimationShown, &State::SessionFoodTooltipShown}};
    case PetPrompt::UsePowerUp:
      return {powerUpMeterTooltip,
              powerUpMeterTutorialTooltip,
              &State::PowerUpTooltipAccepted,
              {&State::SessionUsePowerUpTooltipShown}};
    default:
      return {whistleRests ? superWhistleTooltip : whistleTooltip,
              powerUpMeterTutorialTooltip,
              &State::PowerUpTooltipAccepted,
              {&State::SessionWakePetTooltipShown}};
  }
}

std::vector<Ref<AnimatedComponent>> PetWidgetPanel::TutorialTooltips() const {
  std::vector<Ref<AnimatedComponent>> all{
      foodMeterTooltip,     foodMeterTutorialTooltip,    loveMeterTooltip, loveMeterTutorialTooltip,
      powerUpMeterTooltip,  powerUpMeterTutorialTooltip, purchaseTooltip,  purchaseToyTooltip,
      purchaseTrickTooltip, superWhistleTooltip,         whistleTooltip};
  // Tooltips missing from the panel are dropped here, so callers may use each entry without a null
  // check.
  std::erase_if(all, [](const auto& tooltip) { return !tooltip; });
  return all;
}

void PetWidgetPanel::HideTutorialTooltips() {
  for (const auto& tooltip : TutorialTooltips()) tooltip->Hide();
}

void PetWidgetPanel::CheckForAndShowTooltips() {
  if (!model || !enabledState || !Running() || HiddenOrHiding()) return;
  // One open tooltip holds back everything else, the asking animations included.
  if (std::ranges::any_of(TutorialTooltips(), [](const auto& tooltip) { return tooltip->ShownOrShowing(); })) return;
  const std::vector<PetPrompt> due = DuePetPrompts(*model);
  if (!due.empty()) Present(due.front());
}

void PetWidgetPanel::Present(PetPrompt prompt) {
  const bool isAboutLove = prompt == PetPrompt::LoveTooltip || prompt == PetPrompt::AskForLove;
  const bool isAboutFood = prompt == PetPrompt::FoodTooltip || prompt == PetPrompt::AskForFood;
  // A collapsed panel brings the meter in question forward first, so that the player sees what the
  // pet is speaking of.
  if (!expandedState && (isAboutLove || isAboutFood)) PutForward(isAboutLove ? loveMeter.Get() : foodMeter.Get());
  switch (prompt) {
    case PetPrompt::AskForLove:
      ChangeTutorialState([](State& state) { state.SessionAskForLoveAnimationShown = true; });
      return PlayPetAnimation("AskForLove");
    case PetPrompt::AskForFood:
      ChangeTutorialState([](State& state) { state.SessionAskForFoodAnimationShown = true; });
      return PlayPetAnimation("AskForFood");
    case PetPrompt::Purchase:
      return ShowPurchaseTooltip();
    default:
      return ShowHint(prompt);
  }
}

void PetWidgetPanel::ShowHint(PetPrompt prompt) {
  const Hint hint = HintFor(prompt);
  const State state = model->TutorialState();
  // The longer tooltip needs three things: the tour was skipped, its hint is not yet accepted, and
  // the panel has such a tooltip. Otherwise the short one serves.
  const bool isTaught = state.PetPopupTutorialSequenceSkipped && !(state.*hint.accepted) && hint.prompt;
  const Ref<AnimatedComponent> tooltip = isTaught ? Ref<AnimatedComponent>(hint.prompt) : hint.tooltip;
  // Love and food are not spoken of again even when the player leaves in between.
  if (prompt == PetPrompt::LoveTooltip || prompt == PetPrompt::FoodTooltip || !tooltip) {
    // A missing tooltip must be noted here as well, since it will never hide and so never reach
    // HintHidingHandler.
    ChangeTutorialState([&](State& changed) { changed.*hint.shown.back() = true; });
  }
  if (!tooltip) return;
  // Stored before Show, because HintHidingHandler learns from it which flags to set.
  shownPrompt = prompt;
  tooltip->ComponentHidingEvent.AddUnique(this, &PetWidgetPanel::HintHidingHandler);
  tooltip->Show();
}

void PetWidgetPanel::HintHidingHandler(IVisualComponent& tooltip) {
  // ShowHint subscribes anew each time, so the handler leaves the tooltip as soon as it has been
  // called.
  tooltip.ComponentHidingEvent.Remove(this, &PetWidgetPanel::HintHidingHandler);
  preventCollapseThisFrame = true;
  if (!model) return;
  // The whistle may have become ready since the tooltip opened, which changes the tooltip HintFor
  // picks but not the flags, and just those are used here.
  const Hint hint = HintFor(shownPrompt);
  const auto prompt = dynamic_cast<UserPromptTooltip*>(&tooltip);
  const bool isAccepted = prompt && prompt->UserConfirmed();
  ChangeTutorialState(
      [&](State& state) {
        for (const auto flag : hint.shown) state.*flag = true;
        // A plain tooltip is no UserPromptTooltip and so cannot accept anything. The |= keeps an
        // acceptance given earlier.
        state.*hint.accepted |= isAccepted;
      },
      isAccepted);
}

// Toys and tricks

void PetWidgetPanel::ShowPurchaseTooltip() {
  const PetData pet = Pet();
  // Toys are looked at first: whoever owns one is told of tricks, even if he has some already.
  // Tricks without toys lead to the toy tooltip, and neither to the general one.
  const auto& tooltip = OwnsAny(pet.ToyItemsData)     ? purchaseTrickTooltip
                        : OwnsAny(pet.TrickItemsData) ? purchaseToyTooltip
                                                      : purchaseTooltip;
  for (const Button& button : purchaseTooltipOpenStoreButtons) {
    if (button) button->ClickEvent.AddUnique(this, &PetWidgetPanel::OpenStoreFromTooltip);
  }
  ChangeTutorialState([](State& state) { state.SessionPurchaseTooltipShown = true; });
  if (tooltip) tooltip->Show();
}

void PetWidgetPanel::OpenStoreFromTooltip(Foundation::IAnalyticButton&) {
  const auto isOpen = [](const Ref<AnimatedComponent>& tooltip) { return tooltip && tooltip->ShownOrShowing(); };
  // Read before the loop below hides the tooltips, as afterwards nothing would tell which page was
  // meant. The general tooltip leads to the toys.
  const bool isAboutToys = isOpen(purchaseTooltip) || isOpen(purchaseToyTooltip);
  const bool isAboutTricks = isOpen(purchaseTrickTooltip);
  for (const auto& tooltip : {purchaseTooltip, purchaseToyTooltip, purchaseTrickTooltip}) {
    if (tooltip) tooltip->Hide();
  }
  if (isAboutToys || isAboutTricks) {
    LaunchPetStorePopupEvent(isAboutToys ? CasinoStorePage::PetToys : CasinoStorePage::PetTricks);
  }
}

// What the player has cut short counts as said.
void PetWidgetPanel::ForceUpdateTutorialStateAfterPresentationCutShort() {
  if (!model) return;
  const std::vector<PetPrompt> due = DuePetPrompts(*model);
  if (due.empty()) return;
  // Every due prompt is settled in one change of state, not just the first as when they are
  // presented.
  ChangeTutorialState([&](State& state) {
    for (const PetPrompt prompt : due) {
      switch (prompt) {
        case PetPrompt::LoveTooltip:
        case PetPrompt::AskForLove:
          state.SessionAskForLoveAnimationShown = state.SessionLoveTooltipShown = true;
          break;
        case PetPrompt::FoodTooltip:
          state.SessionAskForFoodAnimationShown = state.SessionFoodTooltipShown = true;
          break;
        case PetPrompt::AskForFood:
          state.SessionAskForFoodAnimationShown = true;
          break;
        case PetPrompt::UsePowerUp:
          state.SessionUsePowerUpTooltipShown = true;
          break;
        case PetPrompt::WakePet:
          // Being told to wake the pet also counts as having heard of the power-up.
          state.SessionWakePetTooltipShown = state.SessionUsePowerUpTooltipShown = true;
          break;
        case PetPrompt::Purchase:
          state.SessionPurchaseTooltipShown = true;
          break;
      }
    }
  });
}

}  // namespace Vorq::Casino
