/*
 * Ties the pet's panel to the spins, the pet model, the network and the hub. Begin subscribes to
 * them, and PanelCreatedHandler takes hold of the panel once there is one and answers its events.
 * Handlers that play something on the panel first ask whether it is the current one. Experience
 * and power-up contributions gather in fields during play, until StartQueuedPetAwardAnimations
 * sends them off and resets them. The flag isQuiet keeps the panel from coming forward by itself,
 * and the next spin lifts it.
 */
#include "PetWidgetPanel.h"
#include "base/commands/play/Jackpots.h"
#include "base/commands/play/Machines.h"
#include "base/commands/rewards/Presents.h"
#include "casino/features/Feature.h"
#include "casino/features/pets/PetEvents.h"
#include "casino/features/pets/common/PetCare.h"
#include "casino/features/pets/common/PetStreams.h"
#include "casino/features/rewards/AwardSequenceEvent.h"
#include "casino/widgets/IWidgetControllers.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/games/IGameLayer.h"

namespace Vorq::Casino {

using Integration::IGameLayer;
using Integration::CabinetInterface::ICabinetManager;

// Stands behind the panel of the pet: does what the player wishes there, brings it forward when the pet has something
// to say, and lets it live along with the game.
class PetPanelKeeper final : public Component {
 public:
  void Begin(CasinoHub& casino) {
    // Set before a listener is added, because the handlers use the hub without checking it.
    hub = &casino;
    const auto widgets = ICasinoWidgetController::Instance();
    // Subscribing and then looking for an existing panel covers both orders: a panel made earlier
    // is found below, a later one comes by the event.
    widgets->WidgetPanelCreatedEvent.Add(this, &PetPanelKeeper::PanelCreatedHandler);
    // The server may have named it with the lobby.
    if (const auto early = widgets->FindPanel(WidgetType::Pet)) PanelCreatedHandler(*early);
    const auto cabinet = ICabinetManager::Instance();
    cabinet->StartSpinEvent.Add(this, &PetPanelKeeper::StartSpinHandler);
    cabinet->SpinButtonIdleAnimationStartedEvent.Add(this, &PetPanelKeeper::SpinButtonIdleHandler);
    cabinet->WinRollupStartedEvent.Add(this, &PetPanelKeeper::WinRollupStartedHandler);
    IGameLayer::Instance()->AllPlayElementsFinished.Add(this, &PetPanelKeeper::SpinShownHandler);
    Pets().PetResourceWarningThresholdMetEvent.Add(this, &PetPanelKeeper::ListenToPet);
    Pets().PetExperienceEarnedEvent.Add(this, &PetPanelKeeper::ExperienceEarnedHandler);
    Pets().PetPowerUpContributeEvent.Add(this, &PetPanelKeeper::PowerUpContributeHandler);
    hub->SpinAwardsEvent.Add(this, &PetPanelKeeper::StartQueuedPetAwardAnimations);
    ICasinoModel::Instance()->NetworkDataReceivedEvent.Add(this, &PetPanelKeeper::NetworkDataReceivedHandler);
  }

  // Opens the panel, where the pet does what the animation says.
  void Show(const std::string& animationId) const {
    ICasinoWidgetController::Instance()->ShowWidgetPanel(WidgetType::Pet, true);
    // Checked after the call above, as the panel is known only once PanelCreatedHandler has run.
    // An empty id just opens the panel.
    if (panel && !animationId.empty()) panel->PlayPetAnimation(animationId);
  }

 private:
  static IPetModel& Pets() { return *ICasinoModel::Instance()->PetModel(); }
  static IApplicationStateModel& State() { return *ICasinoModel::Instance()->ApplicationStateModel(); }
  static IEventQueueModel& EventQueue() { return *ICasinoModel::Instance()->EventQueueModel(); }
  // The panel may exist while another widget's panel is the current one, so a set pointer alone
  // does not mean open.
  bool IsOpen() const { return panel && ICasinoWidgetController::Instance()->CurrentPanel().Get() == panel.Get(); }

  void PanelCreatedHandler(CasinoWidgetPanel& created) {
    // The event is about widget panels in general, and the cast picks out the pet's.
    const auto pet = dynamic_cast<PetWidgetPanel*>(&created);
    if (!pet) return;
    panel = pet;
    pet->ComponentShowingEvent.Add(this, &PetPanelKeeper::PanelShowingHandler);
    pet->ComponentHidingEvent.Add(this, &PetPanelKeeper::PanelHidingHandler);
    pet->HideButtonClickEvent.Add({this, [this](CasinoWidgetPanel&) { isQuiet = true; }});
    pet->InteractionEnabledEvent.Add(this, &PetPanelKeeper::ListenToPet);
    pet->PanelCollapsedEvent.Add(this, &PetPanelKeeper::PanelCollapsedHandler);
    pet->PetActionTriggeredEvent.Add(this, &PetPanelKeeper::PetActionTriggeredHandler);
    // The pet's id is read at the click and not here, so the popup follows a change of pet.
    pet->LaunchPetPopupEvent.Add(
        {this, [this] { hub->Queue(MakeCounted<TriggerPetPopupEvent>(Pets().CurrentPetData().Id, false, true)); }});
    pet->LaunchPetProgressPopupEvent.Add({this, [this] { hub->Queue(MakeCounted<TriggerPetProgressPopupEvent>()); }});
    pet->LaunchPetStorePopupEvent.Add(
        {this, [this](std::optional<CasinoStorePage> page) {
           hub->Queue(MakeCounted<TriggerCasinoStorePopupEvent>(CasinoStoreSection::PetStore, page));
         }});
    pet->ToysButtonClickedEvent.Add({this, [this] { TellDash(ShowPetDashMenuEvent::ToyMenu); }});
    pet->TricksButtonClickedEvent.Add({this, [this] { TellDash(ShowPetDashMenuEvent::TrickMenu); }});
    TellDash(ShowPetDashMenuEvent::DashPetAnimator);  // the pet may have been in the panel of the last game
  }

  // The pet on the dash

  void TellDash(const char* menu) const { hub->Queue(MakeCounted<ShowPetDashMenuEvent>(menu)); }

  // There is only one pet: while it is in the panel it is not on the dash.
  void PanelShowingHandler(Foundation::IVisualComponent&) {
    TellDash(ShowPetDashMenuEvent::HiddenDashPetAnimator);
    PetTutorialStateData seen = Pets().TutorialState();
    // The exchange marks the local copy and returns the old value, so only the first showing goes
    // on. The state is stored before the panel is asked to show again, and a showing event raised
    // by that call therefore ends here.
    if (std::exchange(seen.PetWidgetPanelShownAfterFeatureUnlocked, true)) return;
    Pets().UpdateTutorialStateData(seen, true);
    ICasinoWidgetController::Instance()->ShowWidgetPanel(WidgetType::Pet, true);
  }
  void PanelHidingHandler(Foundation::IVisualComponent&) {
    // While the pet's panel is still the current one, the pet does not go back to the dash.
    if (!IsOpen()) TellDash(ShowPetDashMenuEvent::DashPetAnimator);
  }

  // What the features have to say has waited for that.
  void PanelCollapsedHandler() {
    if (IsOpen() && panel->ShownOrShowing()) ICasinoWidgetController::Instance()->CheckForAndShowQueuedTooltips();
  }

  // What the player wishes

  void PetActionTriggeredHandler(PetActionType action, const std::string& itemId) {
    const PetData pet = Pets().CurrentPetData();
    // Two wishes can end elsewhere than with the pet: a whistle that WhistleForPet turns down
    // leads to a purchase popup, and feeding with no food left opens the food menu on the dash.
    // Everything else goes to AskOfPet together with the toy or trick.
    if (action == PetActionType::Whistle) {
      if (!WhistleForPet()) hub->Launch("TriggerPetPurchaseSuperWhistlePopup");
    } else if (action == PetActionType::Feed && pet.FoodData.AvailableCount < 1) {
      TellDash(ShowPetDashMenuEvent::PurchaseFoodMenu);
    } else {
      AskOfPet(pet, action, itemId);
    }
  }

  // What the pet has to say

  bool MaySpeak() const {
    const auto cabinet = ICabinetManager::Instance();
    const auto open = ICasinoWidgetController::Instance()->CurrentPanel();
    // All of this must hold at once. The last condition lets the pet take the place of another
    // panel only if that one is not focused; its own panel may be focused or not.
    return panel && panel->IsEnabled() && !isQuiet && State().CurrentScene() == ApplicationScene::Game &&
           !State().SpinActive() && !State().CurrentGameState().IsInBonus() &&
           !cabinet->GetCurrentDashConfiguration().FreePlay && !cabinet->Transitioning() &&
           !ICasinoModel::Instance()->WidgetModel()->TooltipQueuePaused() &&
           (!open || open.Get() == panel.Get() || !open->FocusedState());
  }

  // The panel comes forward and says it by itself.
  void ListenToPet() {
    // Reached when a resource meets its warning threshold and when the panel's interaction is
    // enabled again, so the state of the game is checked anew each time.
    if (!Pets().Unlocked() || !MaySpeak()) return;
    std::vector<PetPrompt> due = DuePetPrompts(Pets());
    // Its power-up goes on while it sleeps, and the player may look at something else.
    if (Pets().CurrentPetData().CurrentPowerUp) std::erase(due, PetPrompt::WakePet);
    if (due.empty()) return;
    // Copied before the panel is shown, because showing it can change the tutorial state, and the
    // choice below needs the state as it was.
    const PetTutorialStateData known = Pets().TutorialState();
    if (IsOpen()) {
      panel->Show();
    } else {
      ICasinoWidgetController::Instance()->ShowWidgetPanel(WidgetType::Pet, false);
    }
    // A prompt is news as long as its tutorial has not been accepted. Waking and the power-up
    // share one flag, while AskForLove, AskForFood and Purchase have none and give false.
    const auto isNews = [&](PetPrompt prompt) {
      if (prompt == PetPrompt::FoodTooltip) return !known.FoodTooltipAccepted;
      if (prompt == PetPrompt::LoveTooltip) return !known.LoveTooltipAccepted;
      return (prompt == PetPrompt::WakePet || prompt == PetPrompt::UsePowerUp) && !known.PowerUpTooltipAccepted;
    };
    // Asked again, since the call above may have made the panel the current one. With a skipped
    // popup tutorial, a due FoodTooltip that was not accepted unfolds the panel; a due Purchase
    // alone does not.
    if (IsOpen() && known.PetPopupTutorialSequenceSkipped && std::ranges::any_of(due, isNews)) panel->ExpandPanel();
  }

  void NetworkDataReceivedHandler(const INetworkData& message) {
    const std::string command = Integration::TextOf(message["command"]);
    // The flag is exchanged only when the command matches, so just the first machine info counts.
    // With a session count of 1 it makes the pet quiet, and a second game does not do so again.
    // The |= keeps a silence that was there before.
    if (command == ServerCommands::GetMachineInfo && !std::exchange(hasSeenGame, true)) {
      isQuiet |= ICasinoModel::Instance()->PlayerModel()->DailySessionCount() == 1;
    }
    // Only an open panel welcomes the purchase here; the dash listens to the same command by
    // itself.
    if (command != ServerCommands::TriggerAwardSequencePresentationEvent || !IsOpen()) return;
    TriggerAwardSequencePresentationEvent award;
    award.ParseData(message["data"]);
    panel->QueuePurchasePresentation(award.Deliverables);
  }

  // Along with the game

  void StartSpinHandler() {
    // Lifted before the check below, so that a spin ends the silence even while the panel is
    // closed.
    isQuiet = false;
    if (!IsOpen()) return;
    panel->CollapsePanel();
    panel->PlayPetAnimation("WatchReels");
  }
  void SpinButtonIdleHandler() {
    if (IsOpen() && Pets().CurrentPetData().Awake) panel->PlayPetAnimation("AskForSpin");
  }
  bool HasWon() const {
    // A queued big win or jackpot counts as a win even if the active spin shows no coins.
    return State().CoinsFromActiveSpin() > 0 || EventQueue().CheckEventQueueForType(ServerCommands::BigWin) ||
           EventQueue().CheckEventQueueForType(ServerCommands::ProgressiveJackpotHit);
  }
  void SpinShownHandler() { isGlad = HasWon(); }
  void WinRollupStartedHandler(float) {
    // Taken and cleared at once, so a win is celebrated at most once. If a contribution flies
    // instead, the celebration is dropped and not put off.
    const bool celebrates = std::exchange(isGlad, false);
    // These two kinds fly when the win starts to roll up. Others wait for SpinAwardsEvent, which
    // finds no contribution left once these have flown.
    if (contribution == PetPowerUpType::IncreasedTournamentPoints || contribution == PetPowerUpType::IncreasedWins) {
      StartQueuedPetAwardAnimations();
    } else if (celebrates && IsOpen() && Pets().CurrentPetData().Awake) {
      panel->PlayPetAnimation("SmallCelebrationAnimation");
    }
  }

  void ExperienceEarnedHandler(const std::string& petId, std::int64_t amount) {
    // Awards add up until the next flight: 20 and then 30 fly as 50, to the pet named last.
    experience += amount;
    experiencedPet = petId;
  }
  void PowerUpContributeHandler(PetPowerUpType type, std::int64_t amount) {
    // An empty contribution differs from every type, so the sum also starts afresh after a flight.
    // For one type, 5 and 3 make 8; once that has flown, a further 4 counts as 4.
    if (contribution != type) contributed = 0;
    contribution = type;
    contributed += amount;
  }

  // What the pet has learnt flies to it, and what it has added flies from it.
  void StartQueuedPetAwardAnimations() {
    // Returns before anything is reset, so the gathered amounts wait for a later call.
    if (State().GameSuppressingCoinMeterRollups()) return;
    const bool bringsBalls = contribution == PetPowerUpType::ExtraBingoBalls;
    const Rect pet = IsOpen() ? panel->AnimationTargetBounds() : Rect();
    // Contributions are shown on an open panel. With the panel closed, only the bingo balls still
    // fly, and they start from the pet on the dash.
    if (IsOpen() && contribution) {
      if (bringsBalls) StreamBalls({.StartBounds = pet});
      PetStreams::SendContribution(*contribution, contributed, pet);
      panel->PlayPowerUpContributeAnimation(*contribution, contributed, HasWon());
    } else if (bringsBalls) {
      StreamBalls({.StartPointId = UIAnimationPoint::PetAnimatorDash});
    }
    if (IsOpen() && experience > 0) PetStreams::BringExperience(experiencedPet, experience, pet);
    // Reset whether or not something was shown, so amounts from a time with a closed panel do not
    // pile up. The contributed sum is left to PowerUpContributeHandler, which clears it at the
    // next contribution.
    experience = 0;
    contribution.reset();
  }

  void StreamBalls(const AnimationProperties& start) const {
    ICasinoWidgetController::Instance()->StartPetBingoBallAnimation(static_cast<int>(contributed), start);
  }

  Ref<CasinoHub> hub;
  // Empty until the pet's panel has been created.
  Ref<PetWidgetPanel> panel;
  bool isQuiet = false;  // until the next spin: the player has put the panel away, or comes to his first game today
  bool hasSeenGame = false;
  bool isGlad = false;  // the last spin has won something
  std::int64_t experience = 0;
  std::string experiencedPet;
  std::optional<PetPowerUpType> contribution;
  std::int64_t contributed = 0;
};

static const Opening opening([](CasinoHub& hub) { hub.Owner().Add<PetPanelKeeper>().Begin(hub); });

static const EventRoute<ShowPetWidgetPanelEvent> petPanel([](CasinoHub& hub, const ShowPetWidgetPanelEvent& event) {
  // The keeper is found on the hub's owner, where the opening above puts it, so that opening has
  // to run first.
  hub.Owner().Get<PetPanelKeeper>()->Show(event.AnimationId);
  hub.GoOn();
});

}  // namespace Vorq::Casino
