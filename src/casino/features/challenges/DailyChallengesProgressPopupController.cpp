/*
 * Connects the popup with the challenges' model and with the server. Init binds the popup, marks
 * it open in the model and subscribes to both; presses then go through Guarded to the model, which
 * picks the next animation state, and where needed to a network request. The model's pause flag is
 * shared by all this: a skip raises it, and a data update, a dialog closed without a purchase, the
 * end of the queued popups or the controller's destruction lowers it. OnDestroyed leaves the model
 * ready for the next opening.
 */
#include "DailyChallengesProgressPopup.h"
#include "base/commands/play/Challenges.h"
#include "casino/features/Feature.h"
#include "integration/INetworkManager.h"
#include "network/requests/rewards/DailyChallengeCollectRequest.h"
#include "network/requests/rewards/DailyChallengesCollectRequest.h"

namespace Vorq::Casino {

using Integration::INetworkManager;

// Keeps the challenges' popup in step with the model, and the player from doing two things at once.
class DailyChallengesProgressPopupController final : public PurchasePopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override;
  void HandleDialogClosed(DialogType dialogType) override;
  bool OutlastsPurchases() const override { return true; }

 protected:
  Ref<SceneObject> OverlayContainer() const override { return popup ? popup->OverlayContainer() : nullptr; }
  void ChildEventPopupQueueExhausted(const std::vector<Counted<IEventData>>& shown) override;
  void OnDestroyed() override;

 private:
  static Ref<IDailyChallengesModel> Model() { return ICasinoModel::Instance()->DailyChallengesModel(); }
  // Runs unless something has to come from the server first.
  template <class... Args>
  Event<Args...> Guarded(std::type_identity_t<std::function<void(Args...)>> action) {
    // The conditions are tested at each call, not when the handler is added. An action may
    // therefore use popup and the current state without checking them. A press made during a pause
    // is dropped, not kept for later.
    return {this, [this, action](Args... args) {
              if (popup && !Model()->PauseInteraction() && Model()->CurrentAnimationState()) action(args...);
            }};
  }

  void ListenToPopup();
  void ListenToModel();
  // Needs a current state. Callers come through Guarded or have just set the hiding state.
  void PlayCurrent() { popup->PlayAnimation(*Model()->CurrentAnimationState()); }
  void PlayCollect();
  void ShowOrHide(bool show);
  void CollectChallengeReward(const std::string& taskId);
  void CollectSetReward();
  void PlayGame(const std::string& gameId);
  void SkipChallenge(const ProductData& product);
  void ShowWhatHasCome();
  void DataUpdateHandler();

  Ref<DailyChallengesProgressPopup> popup;
};
static const PopupControllerFor<DailyChallengesProgressPopupController> controller(
    PopupLayerComponentType::DailyChallengesProgress);

void DailyChallengesProgressPopupController::Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup,
                                                  Counted<IEventData> eventData) {
  PurchasePopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
  // With a component of another type popup stays null, yet the model is still marked and listened
  // to. Handlers of the model must therefore check popup, by themselves or through Guarded.
  popup = popupComponent.As<DailyChallengesProgressPopup>();
  if (popup) {
    popup->Init(*Model());
    ListenToPopup();
  } else {
    LogIncompatibleComponentError();
  }
  Model()->SetIsPopupOpen(true);
  // In a game the news of them waits for the lobby. There it would cover the room to which they lead.
  ICasinoModel::Instance()->EventQueueModel()->RemoveEventsOfType(ServerCommands::DailyChallengesPopup);
  ListenToModel();
}

void DailyChallengesProgressPopupController::ListenToPopup() {
  popup->CollectChallengeReward.Add(
      Guarded<const std::string&>([this](const std::string& taskId) { CollectChallengeReward(taskId); }));
  popup->CollectSetReward.Add(Guarded<>([this] { CollectSetReward(); }));
  popup->CompleteChallenges.Add(Guarded<>([] { Model()->CompletedDailyChallenges(); }));
  popup->IncreaseStreak.Add(Guarded<>([this] { ShowOrHide(false); }));
  // Not guarded, because ShowOrHide must work during a pause and supplies a state itself where
  // there is none.
  popup->PlayAnimationEvent.Add(this, &DailyChallengesProgressPopupController::ShowOrHide);
  popup->PlayGame.Add(Guarded<const std::string&>([this](const std::string& gameId) { PlayGame(gameId); }));
  popup->SetShowAnimationState.Add({this, [] { Model()->SetShowAnimationState(); }});
  popup->ShowClipLoaded.Add(Guarded<>([] { Model()->ClearInitialLoad(); }));
  popup->ShowInfoPopupEvent.Add(Guarded<>([this] { popup->ShowInfoPopup(); }));
  popup->SkipChallenge.Add(this, &DailyChallengesProgressPopupController::SkipChallenge);
  popup->VisitLocation.Add({this, [](DailyChallengeVisitLocation location) { Model()->VisitLocation(location); }});
}

void DailyChallengesProgressPopupController::ListenToModel() {
  Model()->CollectedEvent.Add(Guarded<std::int64_t>([this](std::int64_t) { ShowWhatHasCome(); }));
  // This handler ends the pause, so Guarded would drop the very update that is awaited. It is
  // added as a member function so that PlayGame can remove it again.
  Model()->DataUpdateEvent.Add(this, &DailyChallengesProgressPopupController::DataUpdateHandler);
  Model()->PlayAnimationEvent.Add(Guarded<>([this] { PlayCurrent(); }));
  Model()->ResetChallengesExpired.Add(
      Guarded<>([this] { popup->PlayBannerAnimation(Model()->ExtraDailyChallengesBannerState()); }));
}

// The next opening begins with something to see, and buttons that answer: nobody hears now when what was awaited comes.
void DailyChallengesProgressPopupController::OnDestroyed() {
  PurchasePopupComponentController::OnDestroyed();
  const auto casino = ICasinoModel::Instance();
  // Model() goes through the casino's instance, so that pointer has to be tested first.
  if (!casino || !Model()) return;
  Model()->SetShowAnimationState();
  Model()->SetIsPopupOpen(false);
  Model()->SetPauseInteraction(false);
}

void DailyChallengesProgressPopupController::DataUpdateHandler() {
  ICasinoModel::Instance()->WidgetModel()->RemoveWidgetTooltipFromQueue(WidgetType::DailyChallenges);
  // Lowered even if there is no popup or no state to draw.
  Model()->SetPauseInteraction(false);
  if (popup && Model()->CurrentAnimationState()) popup->UpdateView(*Model());
}

void DailyChallengesProgressPopupController::PlayCollect() {
  const DailyChallengeSet& set = Model()->Set();
  // Reads the state without a test, so it must be known to exist. The clip's number and the
  // chest's coins come from the same set.
  popup->PlayCollectAnimation(*Model()->CurrentAnimationState(), set.DailyChallengesCollected, set.CoinsInChest());
}

static bool IsCollecting(DailyChallengeAnimationState state) {
  return state == DailyChallengeAnimationState::Collect || state == DailyChallengeAnimationState::CollectExtra;
}

// Whatever has still to come from the server: a popup that neither opens nor closes would lock the player in.
void DailyChallengesProgressPopupController::ShowOrHide(bool show) {
  // Hiding picks its state first; only if there is still none does the showing state step in, and
  // after that the state can be read. Collecting states go to PlayCollect, as their clips need the
  // number collected.
  if (!show) Model()->SetHideAnimationState();
  if (!Model()->CurrentAnimationState()) Model()->SetShowAnimationState();
  const auto state = *Model()->CurrentAnimationState();
  if (show && IsCollecting(state)) return PlayCollect();
  popup->PlayAnimation(state);
  // The state was copied above, and the mark is cleared only once its animation has been asked
  // for.
  if (show && state == DailyChallengeAnimationState::ShowFirstTime) Model()->ClearFirstTime();
}

void DailyChallengesProgressPopupController::CollectChallengeReward(const std::string& taskId) {
  // The model decides whether the reward can be collected; if it refuses, neither animation nor
  // request follows. Otherwise the animation starts without waiting for the server's answer.
  if (!Model()->DailyChallengeCollect(taskId)) return;
  PlayCollect();
  INetworkManager::Send(Integration::DailyChallengeCollectRequest(taskId));
}

void DailyChallengesProgressPopupController::CollectSetReward() {
  if (Model()->DailyChallengesCollect()) INetworkManager::Send(Integration::DailyChallengesCollectRequest());
}

void DailyChallengesProgressPopupController::PlayGame(const std::string& gameId) {
  const bool isOpen = ICasinoModel::Instance()->ApplicationStateModel()->CurrentGameId() == gameId;
  Model()->SetHideAnimationState();
  // If the player is already in that game, it is enough to play the hiding animation.
  if (isOpen) return PlayCurrent();
  // From here on, updates no longer redraw the popup while the player is led to the game.
  Model()->DataUpdateEvent.Remove(this, &DailyChallengesProgressPopupController::DataUpdateHandler);
  Model()->PlayGame(gameId);
}

void DailyChallengesProgressPopupController::SkipChallenge(const ProductData& product) {
  // Raised before the purchase begins, so that guarded presses are ignored until it has an
  // outcome. The page has already sent the bounds used here.
  Model()->SetPauseInteraction(true);
  BuyForDiamonds(product, popup->DiamondBalanceBounds(), popup->SkipButtonBounds);
}

void DailyChallengesProgressPopupController::ShowWhatHasCome() { CheckForAndShowNextQueuedEvent(); }

void DailyChallengesProgressPopupController::HandleDialogClosed(DialogType dialogType) {
  PurchasePopupComponentController::HandleDialogClosed(dialogType);
  // After a purchase the pause stays, to be ended by the data update or by the end of the queued
  // popups.
  if (!EndsPurchase(dialogType)) Model()->SetPauseInteraction(false);  // nothing was bought
}

void DailyChallengesProgressPopupController::ChildEventPopupQueueExhausted(
    const std::vector<Counted<IEventData>>& shown) {
  PurchasePopupComponentController::ChildEventPopupQueueExhausted(shown);
  if (!popup) return;
  Model()->SetPauseInteraction(false);
  const auto state = Model()->CurrentAnimationState();
  if (!state) return;
  const DailyChallengeSet& set = Model()->Set();
  // The streak is written before the animation whose clip may raise it. With a count of 5 the
  // praise starts at 4. Unlike UpdateView, this does not call IncrementStreak, so that step is
  // left to the clip.
  popup->UpdateStreak(set.StreakCount, set.StreakIncreasedMessage, Model()->StreakLocation());
  if (IsCollecting(*state)) {
    PlayCollect();
  } else {
    popup->PlayAnimation(*state);
  }
}

}  // namespace Vorq::Casino
