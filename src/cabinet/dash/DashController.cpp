/*
 * Puts the dash into its panel on the screen, shows and hides it, and manages its tooltips. Init
 * comes before any Show or Hide: it completes the parts, connects the handlers and gets the remote
 * of the panel. Show takes the panel and waits until it has power, while hiding gives it back in
 * the steps ComponentHiding and ComponentHidden. The display mode bears on all of this, because an
 * invisible dash keeps its panel where a hidden one gives it up. Tooltips and the bet-up message
 * take turns, as far as showPopups allows them.
 */
#include "DashController.h"

#include "integration/ICasinoAssetBundleManager.h"

// How the dash comes on the screen and goes.
namespace Vorq::Cabinet {

static const Registered<DashController> registeredDashController;

void DashController::Describe(Fields& fields) {
  AnimatedComponent::Describe(fields);
  fields(NAMED(dashLayoutPanelName, dashReferenceWidth, hideBehavior, dashButtonManager, winMeter, betMeterAnimator,
               maxBetTooltip, maxSuperBetTooltip, nextBetUnlockTooltip, notification, betUpMessage, superBet, wagerText,
               spinNowAnimation, externalModuleAnimator, externalModuleContainer, dashCustomContent));
  fields(NAMED(winText, winMeterAnimator, defaultWinThresholds, winMeterContainer, notificationContainer));
  // Of a sound only the clip is described, under the name of the sound.
  fields("changeBetAudio", changeBetAudio.clip);
  fields("maxBetAudio", maxBetAudio.clip);
  fields("repeatBetAudio", repeatBetAudio.clip);
}

// Afterwards winMeter is set, and Init and Hide use it without a check. The notification may stay
// empty, so Hide tests it.
void DashController::MakeMissingParts() {
  if (!winMeter) {
    winMeter = &Owner().Add<DashWinMeter>();
    winMeter->SetParts(winText, winMeterContainer, winMeterAnimator, defaultWinThresholds);
  }
  if (notification || !notificationContainer) return;
  const auto view = Integration::ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle<DashNotification>(
      {"cabinet_configuration_default", "Dash_Notification"});
  if (view) notification = view->Owner().Copy(*notificationContainer).Get<DashNotification>();
}

void DashController::Init() {
  MakeMissingParts();
  const auto cabinet = ICabinetManager::Instance();
  cabinet->GamePanelManager()->DisplayModeChanged.Add(this, &DashController::DisplayModeChangedHandler);
  cabinet->DisablePopupsEvent.Add(this, &DashController::DisablePopups);
  cabinet->StartSpinEvent.Add(this, &DashController::StartSpinHandler);
  dashButtonManager->DefaultBehaviorRestored.Add(this, &DashController::DefaultBehaviorRestoredHandler);
  dashButtonManager->DefaultBehaviorRemoved.Add(this, &DashController::DefaultBehaviorRemovedHandler);
  winMeter->RollupStartedEvent.Add(this, &DashController::RollupStartedHandler);
  winMeter->RollupCompleteEvent.Add(this, &DashController::RollupCompleteHandler);
  if (betUpMessage) betUpMessage->OnPlay.Add(this, &DashController::BetUpMessagePlayedHandler);
  for (const Ref<Foundation::AnimatedComponent>& tooltip : std::initializer_list<Ref<Foundation::AnimatedComponent>>{
           maxBetTooltip, maxSuperBetTooltip, nextBetUnlockTooltip}) {
    if (tooltip) tooltip->ComponentHiddenEvent.Add(this, &DashController::TooltipHiddenHandler);
  }
  if (spinNowAnimation) spinNowAnimation->SetActive(false);

  Owner().EnsureRect().SetPivot({0.5f, 0.5f});
  // The frame goes between the dash and its former parent. Parent() has to be read before
  // SetParent moves the dash, and from then on the remote carries the frame with the dash in it.
  SceneObject& frame = Owner().Parent()->AddChild("DashScaler");
  dashScaler = &frame.Add<Foundation::RectTransformWidthScaler>();
  dashScaler->SetReferenceSize(dashReferenceWidth);
  dashScaler->ScaleFactorUpdated.Add(this, &DashController::ScaleFactorUpdatedHandler);
  Owner().SetParent(frame);
  dashRemote = cabinet->PanelLayoutManager()->RequestUnboundControl();
  dashRemote->AddContent(frame);
  Owner().SetActive(false);
}

void DashController::OnEnabled() {
  AnimatedComponent::OnEnabled();
  // Empty until Init has run.
  if (dashRemote) dashRemote->RestoreLayout();
  const auto listen = [this](DashButtonType type, auto clicked, auto pressed) {
    for (const auto& button : dashButtonManager->Buttons(type)) {
      // OnDisabled removes no handlers, so after the dash was enabled a second time a plain Add
      // would make one click count twice.
      button->ClickEvent.AddUnique(this, clicked);
      // For nullptr this has to vanish at compile time, since there is no handler to add.
      if constexpr (!std::is_null_pointer_v<decltype(pressed)>) button->DownEvent.AddUnique(this, pressed);
    }
  };
  using enum DashButtonType;
  listen(DecreaseBet, &DashController::DecreaseBetButtonClickHandler, &DashController::DecreaseBetButtonDownHandler);
  listen(IncreaseBet, &DashController::IncreaseBetButtonClickHandler, &DashController::IncreaseBetButtonDownHandler);
  listen(MaxBet, &DashController::MaxBetButtonClickHandler, &DashController::MaxBetButtonDownHandler);
  listen(Info, &DashController::InfoButtonClickHandler, nullptr);
  listen(NextBetUnlock, &DashController::NextBetUnlockButtonClickHandler, nullptr);
  listen(Spin, &DashController::SpinButtonClickHandler, nullptr);
  for (const auto& button : dashButtonManager->Buttons<SpinButton>(Spin)) {
    button->LongPressEvent.AddUnique(this, &DashController::SpinButtonLongPressHandler);
    if (button->idleNudge) {
      button->idleNudge->AnimationStartedEvent.AddUnique(this, &DashController::SpinButtonIdleAnimationStartedHandler);
    }
  }
  for (Foundation::Sound* sound : {&changeBetAudio, &maxBetAudio, &repeatBetAudio}) sound->Load();
  // The 1 stands for the end of the animation, as in ShowExternalModule, so the module is at once
  // as it was left.
  if (externalModuleAnimator) externalModuleAnimator->Play(externalModuleShown ? "Show" : "Hide", 1);
  UpdateSpinButtonSkin();
}

void DashController::OnDisabled() {
  AnimatedComponent::OnDisabled();
  // An invisible dash keeps its room in the layout.
  if (dashRemote && !Has(displayMode, GamePanelDisplayMode::InvisibleBottomHud)) dashRemote->HideLayout();
  for (Foundation::Sound* sound : {&changeBetAudio, &maxBetAudio, &repeatBetAudio}) sound->Unload();
}

void DashController::Show(bool autoHide) {
  if (dashRemote->IsBound()) return AnimatedComponent::Show(autoHide);
  // PanelPoweredOnHandler takes no argument, so the wish is kept here until the panel has power.
  autoHideOnceShown = autoHide;
  TakePanel();
  dashRemote->AddPoweredOnHandler({this, &DashController::PanelPoweredOnHandler});
}

void DashController::TakePanel() {
  // The old remote is handed in and replaced by the one that comes back, so handlers for the panel
  // must be added after this call.
  dashRemote = ICabinetManager::Instance()->PanelLayoutManager()->RequestControl(dashLayoutPanelName, dashRemote);
}

void DashController::PanelPoweredOnHandler() {
  // The panel gets its size before the dash starts to appear.
  AdjustPanel();
  AnimatedComponent::Show(autoHideOnceShown);
}

void DashController::Hide() {
  if (spinNowAnimation) spinNowAnimation->SetActive(false);
  if (notification) notification->Hide();
  if (betUpMessage) betUpMessage->Hide(false);
  if (winMeter->winMeterAnimator) winMeter->winMeterAnimator->StopWinAnimation();
  for (const auto& button : dashButtonManager->Buttons<SpinButton>(DashButtonType::Spin)) button->StopIdleAnimation();
  const bool keepsPlace = Has(displayMode, GamePanelDisplayMode::InvisibleBottomHud);
  // Covers a dash that is hidden or on its way out while it still holds the panel. The panel is
  // then given back at once.
  if (HiddenOrHiding() && dashRemote->IsBound() && !keepsPlace)
    dashRemote = dashRemote->UnBind(UnbindBehavior::PowerOff);
  AnimatedComponent::Hide();
}

void DashController::ComponentShown() {
  AnimatedComponent::ComponentShown();
  // PlaySpinNowAnimation only sets the flag while the dash is not shown, and here the wish is made
  // good.
  if (spinNowAnimationQueued) PlaySpinNowAnimation();
  ShowPaylines();
}

void DashController::ComponentHiding() {
  AnimatedComponent::ComponentHiding();
  // The first of two steps: the panel is let go with hideBehavior as the dash begins to leave, and
  // ComponentHidden powers it off at the end. UnBind returns the remote to go on with, so its
  // result must be kept.
  if (!Has(displayMode, GamePanelDisplayMode::InvisibleBottomHud)) dashRemote = dashRemote->UnBind(hideBehavior);
}

void DashController::ComponentHidden() {
  AnimatedComponent::ComponentHidden();
  if (!Has(displayMode, GamePanelDisplayMode::InvisibleBottomHud)) {
    dashRemote = dashRemote->UnBind(UnbindBehavior::PowerOff);
  }
}

void DashController::DisplayModeChangedHandler(GamePanelDisplayMode mode, DisplayModeChangeBehavior behavior) {
  // Stored first, because Hide, OnDisabled and the hiding steps read it to decide whether the
  // panel is kept.
  displayMode = mode;
  const bool isGone =
      Has(mode, GamePanelDisplayMode::HideBottomHud) || Has(mode, GamePanelDisplayMode::MinimalBottomHud);
  const bool isInvisible = Has(mode, GamePanelDisplayMode::InvisibleBottomHud);
  const bool isInstant = behavior == DisplayModeChangeBehavior::Instant;
  // Without one of the three flags the dash is shown. InvisibleBottomHud with Instant switches it
  // off but restores the layout, while HideBottomHud with Instant only switches it off. A change
  // that is not instant goes through Show or Hide.
  if (!isGone && !isInvisible) {
    if (showPopups) ResumeBetUpMessage();
    if (!isInstant) return Show();
    // The instant way does not pass through PanelPoweredOnHandler, so it takes the panel and
    // adjusts it by itself.
    if (!dashRemote->IsBound()) TakePanel();
    SetActive(true);
    return AdjustPanel();
  }
  if (betUpMessage) betUpMessage->Pause();
  if (!isInstant) return Hide();
  SetActive(false);
  if (!isGone) dashRemote->RestoreLayout();
}

// The panel gets the height that the dash has at this width of the screen.
void DashController::AdjustPanel() {
  // A dash of 1920 by 200 at a scale factor of 0.5 asks for a panel of 960 by 100.
  const glm::vec2 size = Owner().Rect()->Size() * dashScaler->ScaleFactor();
  dashRemote->AdjustLayout({.preferredHeight = size.y, .preferredWidth = size.x});
}

void DashController::ShowExternalModule(bool show, bool animate) {
  // The exchange stores the new state and returns the old one. A second call with the same value
  // is therefore no change and plays nothing, unless animate is false, which puts the module at
  // the end of its animation in any case.
  const bool isChange = std::exchange(externalModuleShown, show) != show;
  if (externalModuleAnimator && (isChange || !animate)) {
    externalModuleAnimator->Play(show ? "Show" : "Hide", animate ? 0.0f : 1.0f);
    externalModuleAnimator->Evaluate();  // what comes can be spoken to at once
  }
}

void DashController::SetDashFont(DashTextField field, const MediaContainer& media) {
  const auto set = [&media](const Ref<Label>& label) {
    if (!label) return;
    // The asset may be a font or sprite glyphs; where a cast fails, that part of the label stays
    // as it was.
    if (const auto font = media.MediaAsset.As<Font>()) label->font = font;
    if (const auto glyphs = media.MediaAsset.As<SpriteGlyphs>()) label->glyphs = glyphs;
  };
  using enum DashTextField;
  for (const Ref<MaxBetTooltip>& tooltip : {maxBetTooltip, maxSuperBetTooltip}) {
    if (tooltip && field == MaxBetTooltipCoinAmount) set(tooltip->coinAmountText);
    if (tooltip && field == MaxBetTooltipDescription) set(tooltip->descriptionText);
  }
  // The fields from here on all belong to this tooltip.
  if (!nextBetUnlockTooltip) return;
  if (field == NextBetStopTooltipCoinAmount) set(nextBetUnlockTooltip->nextBetStopCoinAmount);
  if (field == NextBetStopTooltipDescription) set(nextBetUnlockTooltip->nextBetStop);
  if (field == PaylineTooltipCoinAmount) set(nextBetUnlockTooltip->perLineText);
  if (field == PaylineTooltipPlayingLines) set(nextBetUnlockTooltip->numLinesText);
}

// Tooltips and messages

void DashController::DisablePopups() {
  // Has to be false before the tooltips hide. Their ComponentHiddenEvent leads to
  // ResumeBetUpMessage, which would otherwise bring the message back, even after the Pause below
  // if a tooltip takes its time to go.
  showPopups = false;
  HideTooltips();
  if (betUpMessage) betUpMessage->Pause();
}

void DashController::EnablePopups() {
  // Set before the call, which does nothing while popups are off. Tooltips that were hidden do not
  // come back by themselves.
  showPopups = true;
  ResumeBetUpMessage();
}

void DashController::ResumeBetUpMessage() {
  // AutoPlayEnabled puts the game's setting above the player's, so if the game has set false, the
  // message resumes even while the player's own flag is on.
  if (betUpMessage && showPopups && !AutoPlayEnabled()) betUpMessage->Resume();
}

void DashController::HideTooltips() {
  if (maxBetTooltip) maxBetTooltip->Hide();
  if (maxSuperBetTooltip) maxSuperBetTooltip->Hide();
  if (nextBetUnlockTooltip) nextBetUnlockTooltip->Hide();
}

void DashController::BetUpMessagePlayedHandler() {
  if (nextBetUnlockTooltip) nextBetUnlockTooltip->Hide();
}

// Once for each machine the player is shown how it pays.
void DashController::ShowPaylines() {
  if (AutoPlayEnabled() || !showPopups || !showPaylineTooltip) return;
  if (!nextBetUnlockTooltip || !nextBetUnlockTooltip->HasPayline()) return;
  // Cleared only when the tooltip really comes, so a call that fails one of the checks above
  // leaves it for the next one.
  showPaylineTooltip = false;
  // The message returns through TooltipHiddenHandler once the tooltip is gone.
  if (betUpMessage) betUpMessage->Pause();
  nextBetUnlockTooltip->Show();
}

void DashController::ShowTooltipsOnGameControl() {
  // Nothing is lost while the dash is not yet shown, since ComponentShown takes the same two
  // steps.
  if (VisualState() != Foundation::ComponentState::Shown) return;
  if (spinNowAnimationQueued) PlaySpinNowAnimation();
  ShowPaylines();
}

void DashController::NextBetUnlockButtonClickHandler(Foundation::IAnalyticButton&) {
  // NextBetButtonHasUse must be asked first: it also makes sure that the tooltip exists, which the
  // second condition relies on.
  if (!NextBetButtonHasUse() || nextBetUnlockTooltip->ShownOrShowing() || !showPopups) return;
  if (betUpMessage) betUpMessage->Pause();
  nextBetUnlockTooltip->Show();
}

void DashController::InfoButtonClickHandler(Foundation::IAnalyticButton&) {
  for (const auto& button : dashButtonManager->Buttons(DashButtonType::Info)) button->ResetTexture();
  InfoButtonClickedEvent();
}

}  // namespace Vorq::Cabinet
