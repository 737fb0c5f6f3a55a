/*
 * Runs the popup with its two challenge pages and its praise for the streak by playing named
 * animator states. UpdateView picks the page and takes the next state from the model,
 * PlayAnimation turns that state into a name, and Play records the name in shownState or
 * hiddenState. When a clip ends, AnimationComplete compares the ended state with these records and
 * decides whether the popup is now shown, is hidden, or goes on to another clip. Events of both
 * pages are passed on as events of the popup.
 */
#include "DailyChallengesProgressPopup.h"

#include "integration/INetworkManager.h"
#include "network/requests/rewards/RefreshPromoRequest.h"

namespace Vorq::Casino {

static const Registered<DailyChallengesProgressStreakIncreased> registeredDailyChallengesProgressStreakIncreased;
static const Registered<DailyChallengesProgressStreakOnFire> registeredDailyChallengesProgressStreakOnFire;
static const Registered<DailyChallengesProgressPopup> registeredDailyChallengesProgressPopup;

// The pages of praise

void DailyChallengesProgressStreakPage::Describe(Fields& fields) {
  fields("StreakButton, StreakText", streakButton, streakText);
}

void DailyChallengesProgressStreakPage::OnCreated() {
  if (streakButton) streakButton->ClickEvent.Add(this, &DailyChallengesProgressStreakPage::StreakHandler);
}

void DailyChallengesProgressStreakPage::SetStreak(int streakCount) {
  streak = streakCount;
  if (!streakText) return;
  streakText->SetText("%DT%", std::to_string(streakCount), true);
  // A count of 1 gets no ending; other counts, 0 included, get an "s".
  streakText->SetText("%DT2%", streakCount == 1 ? "" : "s");
}

void DailyChallengesProgressStreakIncreased::Describe(Fields& fields) {
  DailyChallengesProgressStreakPage::Describe(fields);
  fields("StreakMessageText", streakMessageText);
}

void DailyChallengesProgressStreakIncreased::SetStreak(int streakCount, const std::string& message) {
  // With one argument this is the base class's SetStreak, which the using declaration keeps
  // visible beside this overload.
  SetStreak(streakCount);
  if (streakMessageText) streakMessageText->SetText(message);
}

void DailyChallengesProgressStreakOnFire::Describe(Fields& fields) {
  DailyChallengesProgressStreakPage::Describe(fields);
  fields("StreakOnFireContainer, StreakStillOnFireContainer", streakOnFireContainer, streakStillOnFireContainer);
}

void DailyChallengesProgressStreakOnFire::SetStreak(int streakCount) {
  DailyChallengesProgressStreakPage::SetStreak(streakCount);
  // The two limits leave exactly one container active: a count of 1 picks the first, a count of 2
  // the second.
  if (streakOnFireContainer) streakOnFireContainer->SetActive(streakCount < 2);
  if (streakStillOnFireContainer) streakStillOnFireContainer->SetActive(streakCount > 1);
}

// The popup

void DailyChallengesProgressPopup::Describe(Fields& fields) {
  PopupComponent::Describe(fields);
  fields("CornerStreak, DefaultChallenges, ExtraChallenges, InfoButton, InfoPopup", cornerStreak, defaultChallenges,
         extraChallenges, infoButton, infoPopup);
  fields("StreakIncreased, StreakOnFire, BannerAnimator, ResetChallengesButton", streakIncreased, streakOnFire,
         bannerAnimator, resetChallengesButton);
  fields("IncrementStreak", &DailyChallengesProgressPopup::IncrementStreak);
  fields("TriggerPlayBanner", &DailyChallengesProgressPopup::TriggerPlayBanner);
}

void DailyChallengesProgressPopup::OnCreated() {
  PopupComponent::OnCreated();
  // If UpdateView has already chosen a page, that choice stands.
  if (!currentPage) currentPage = defaultChallenges;
  for (const auto& page : {defaultChallenges, extraChallenges}) {
    if (!page) continue;
    page->OnChallengeCollect.Add({this, [this](const std::string& taskId) { CollectChallengeReward(taskId); }});
    page->OnCollect.Add({this, [this] { CollectSetReward(); }});
    page->OnCollectButtonBounds.Add({this, [this](const Rect& bounds) { CollectButtonBounds = bounds; }});
    page->OnSkipButtonBounds.Add({this, [this](const Rect& bounds) { SkipButtonBounds = bounds; }});
    page->OnOk.Add({this, [this] { CompleteChallenges(); }});
    page->OnPlayGame.Add({this, [this](const std::string& gameId) { PlayGame(gameId); }});
    page->SkipChallenge.Add({this, [this](const ProductData& product) { SkipChallenge(product); }});
    page->OnVisitLocation.Add({this, [this](DailyChallengeVisitLocation location) { VisitLocation(location); }});
  }
  if (infoButton) infoButton->ClickEvent.Add(this, &DailyChallengesProgressPopup::InfoHandler);
  if (resetChallengesButton) resetChallengesButton->ClickEvent.Add(this, &DailyChallengesProgressPopup::ResetHandler);
  if (streakIncreased) streakIncreased->OnStreak.Add(this, &DailyChallengesProgressPopup::StreakIncreasedHandler);
  if (streakOnFire) streakOnFire->OnStreak.Add(this, &DailyChallengesProgressPopup::StreakOnFireHandler);
}

void DailyChallengesProgressPopup::Init(const IDailyChallengesModel& model) {
  for (const auto& page : {defaultChallenges, extraChallenges}) {
    // The pages' own Init comes before the popup's UpdateView, which fills them a second time but
    // keeps the items it finds.
    if (page) page->Init(model);
  }
  UpdateView(model);
}

void DailyChallengesProgressPopup::UpdateView(const IDailyChallengesModel& model) {
  const DailyChallengeSet& set = model.Set();
  const bool isAdditional = set.IsAdditional();
  const auto& target = isAdditional ? extraChallenges : defaultChallenges;
  if (target != currentPage) {
    // On a change to the extra page the banner's name is stored until a clip calls
    // TriggerPlayBanner. A change back to the default page raises a flag instead, so that its
    // animation plays even if the state equals the last one.
    if (isAdditional) {
      playBannerAnimationOnShow = model.ExtraDailyChallengesBannerState();
    } else {
      forceSwitchPage = true;
    }
  } else if (isAdditional) {
    PlayBannerAnimation(model.ExtraDailyChallengesBannerState());
  }
  currentPage = target;
  if (cornerStreak) cornerStreak->SetData(model);
  for (const auto& page : {defaultChallenges, extraChallenges}) {
    if (page) page->UpdateView(model);
  }
  if (set.StreakCount != tempIncreasedStreak) {  // the server may count the day only when it has paid for it
    // The praise gets the count less one and then the count itself. When 3 becomes 4, it is set to
    // 3 and at once to 4, without waiting for a clip to call IncrementStreak.
    UpdateStreak(set.StreakCount, set.StreakIncreasedMessage, model.StreakLocation());
    IncrementStreak();
  }
  // What comes while it closes does not open it again: that the player is where a challenge has sent him, for example.
  const auto state = model.CurrentAnimationState();
  if (state && !HiddenOrHiding() && (forceSwitchPage || state != lastAnimationState)) {
    // The flag is spent only here, so it outlasts updates that come without a state or while the
    // popup closes. Clearing lastAnimationState gets an equal state past the check for repeats in
    // PlayAnimation.
    if (std::exchange(forceSwitchPage, false)) lastAnimationState.reset();
    PlayAnimation(*state);
  }
  totalChallengesCompleted = set.TotalChallengesCompleted;
}

void DailyChallengesProgressPopup::Show(bool autoHide) {
  // A second call replaces the first wait, so that two routines do not both open the popup.
  delayedShow.Stop();
  Owner().SetActive(true);
  delayedShow = StartRoutine(ShowLater(autoHide));
}

Routine DailyChallengesProgressPopup::ShowLater(bool autoHide) {
  do {
    // At least one frame passes even if the page is ready. currentPage is read anew on every turn,
    // as an update may change it meanwhile.
    co_await NextFrame();
  } while (!currentPage || !currentPage->IsInitialized());
  // PlayAnimation and Play both drop repeats. With these records cleared, the first animation of a
  // new opening is not taken for one.
  lastAnimationState.reset();
  lastShowAnimation.clear();
  PopupComponent::Show(autoHide);
}

// The animator's states, by those of the model. Those that collect have a number as well.
static std::string StateNameOf(DailyChallengeAnimationState state) {
  // The state's number is the index, so the order here must follow the enum, and a new state needs
  // its name at the same place.
  static constexpr const char* names[] = {"",
                                          "",
                                          "Collect_Extra_Finish",
                                          "Show_FirstTime_Extra",
                                          "Collect_Finish",
                                          "Hide_Complete",
                                          "Hide_Default",
                                          "Hide_Extra_Complete",
                                          "Hide_Extra_Default",
                                          "Hide_Extra_FirstTime",
                                          "Hide_FirstTime",
                                          "Show_Complete",
                                          "Show_Default",
                                          "Show_Extra_Complete",
                                          "Show_Extra_Default",
                                          "Show_FirstTime",
                                          "Show_FirstTime_Extra",
                                          "StreakIncreased_CelebrationShow",
                                          "StreakIncreased_CelebrationHide",
                                          "StreakOnFire_CelebrationShow",
                                          "StreakOnFire_CelebrationHide"};
  return names[static_cast<size_t>(state)];
}

void DailyChallengesProgressPopup::PlayAnimation(DailyChallengeAnimationState state) {
  // When the popup is not running, the state is not recorded either, so the same request can
  // succeed later.
  if (state == lastAnimationState || !Running()) return;
  lastAnimationState = state;
  const std::string name = StateNameOf(state);
  // "Hide_Default" and "StreakOnFire_CelebrationHide" count as hiding. The rest, "Collect_Finish"
  // among them, count as showing.
  const bool hides = name.starts_with("Hide") || name.ends_with("CelebrationHide");
  if (!name.empty()) Play(name, hides ? Kind::Hide : Kind::Show);
}

void DailyChallengesProgressPopup::Play(const std::string& name, Kind kind) {
  if (!Running() || !componentAnimator || name == lastShowAnimation) return;
  if (kind == Kind::Show) {
    shownState = lastShowAnimation = name;
  } else {
    hiddenState = name;
    // The ends of the two praises also set the record of what is shown. The first keeps its own
    // name, by which AnimationComplete knows it. The second sets "Show_Extra_Complete", so a later
    // request for that state is dropped as a repeat. Other hiding clips leave lastShowAnimation
    // alone.
    if (name == "StreakIncreased_CelebrationHide") shownState = lastShowAnimation = name;
    if (name == "StreakOnFire_CelebrationHide") shownState = lastShowAnimation = "Show_Extra_Complete";
  }
  componentAnimator->Play(name);
  componentAnimator->Evaluate();
}

void DailyChallengesProgressPopup::PlayCollectAnimation(DailyChallengeAnimationState state, int collected,
                                                        std::optional<std::int64_t> coinAmount) {
  using enum DailyChallengeAnimationState;
  const std::string count = std::to_string(collected);
  // With 2 collected, the popup plays "Collect_2" or "Collect_Extra_2" and the chest "Chest_2".
  // This goes past PlayAnimation, so lastAnimationState does not change. A current page must be
  // set by now.
  if (state == Collect) Play("Collect_" + count, Kind::Show);
  if (state == CollectExtra) Play("Collect_Extra_" + count, Kind::Show);
  currentPage->PlayChestAnimation("Chest_" + count, coinAmount);
}

void DailyChallengesProgressPopup::AnimationComplete() {
  using enum DailyChallengeAnimationState;
  // The order of the branches matters. The end of the streak's praise also equals hiddenState, and
  // the general branch further down would close the popup instead of going on to the next page.
  const NameHash ended = componentAnimator->CurrentState().name;
  if (lastShowAnimation == "StreakIncreased_CelebrationHide" && ended == hiddenState) {
    PlayAnimation(currentPage == extraChallenges ? ShowFirstTimeExtra : ShowComplete);
    SetShowAnimationState();
    if (HiddenOrHiding()) ComeBack();  // whoever closes the praise is shown what comes next
  } else if (lastShowAnimation == "Show_FirstTime_Extra" && ended == shownState) {
    // The introduction ends where the default view stands, so a later request for
    // "Show_Extra_Default" is dropped and does not play again.
    lastShowAnimation = "Show_Extra_Default";
    PopupComponent::ComponentShown();
  } else if (ended == hiddenState) {
    if (ShownOrShowing()) {  // the last button plays the clip by itself
      // The state is moved to Hiding first, so that ComponentHiding still runs before
      // ComponentHidden when nobody asked the popup itself to hide.
      visualState = Foundation::ComponentState::Hiding;
      ComponentHiding();
    }
    ComponentHidden();
  } else if (ended == shownState) {
    // Matches numbered clips and the finishing ones alike. The total is the one kept by the last
    // UpdateView.
    if (lastShowAnimation.find("Collect_") != std::string::npos && totalChallengesCompleted == 0) {
      PlayAnimation(ShowComplete);
      SetShowAnimationState();
    }
    ComponentShown();
  }
}

void DailyChallengesProgressPopup::ComeBack() {
  visualState = Foundation::ComponentState::Showing;
  AdjustComponentMusicVolume(1, 0.25f);
  ComponentShowing();
}

void DailyChallengesProgressPopup::OnShowClipLoaded(int clipIdentifier, bool loaded) {
  // Raised whether or not the clip was loaded; the result goes only to the base class.
  ShowClipLoaded();
  PopupComponent::OnShowClipLoaded(clipIdentifier, loaded);
}

// What stands around the pages

void DailyChallengesProgressPopup::UpdateStreak(int streakCount, const std::string& streakIncreasedMessage,
                                                DailyChallengeStreakLocation streakLocation) {
  // For a streak of 5 this page starts at 4 and the other praise shows 5 directly. The clip's call
  // to IncrementStreak then brings this page to 5.
  if (streakIncreased) streakIncreased->SetStreak(streakCount - 1, streakIncreasedMessage);
  if (streakOnFire) streakOnFire->SetStreak(streakCount);
  if (cornerStreak) cornerStreak->SetLocation(streakLocation);
  tempIncreasedStreak = streakCount;
}

void DailyChallengesProgressPopup::IncrementStreak() {
  // Writes the stored count and adds nothing, so a second call shows the same number.
  if (streakIncreased) streakIncreased->SetStreak(tempIncreasedStreak);
}

void DailyChallengesProgressPopup::ShowInfoPopup() {
  if (infoPopup) infoPopup->Show();
}

void DailyChallengesProgressPopup::ResetHandler(Foundation::IAnalyticButton&) {
  Integration::INetworkManager::Send(Integration::ResetChallengesRequest(true));
}

void DailyChallengesProgressPopup::PlayBannerAnimation(const std::string& name) {
  if (!bannerAnimator) return;
  // One name can wait in playBannerAnimationOnShow. If another comes while that place is taken, a
  // routine holds the newer one and replaces the routine before it.
  if (bannerAnimator->Running()) {
    bannerAnimator->Play(name);
  } else if (playBannerAnimationOnShow.empty()) {
    playBannerAnimationOnShow = name;
  } else if (Running()) {
    bannerWait.Stop();
    bannerWait = StartRoutine(AwaitBanner(name));
  }
}

// The name is taken by value because the routine lives on after the caller's string may be gone.
Routine DailyChallengesProgressPopup::AwaitBanner(std::string name) {
  while (!bannerAnimator->Running() && !canPlayBanner) co_await NextFrame();
  canPlayBanner = false;
  PlayBannerAnimation(name);
}

void DailyChallengesProgressPopup::TriggerPlayBanner() {
  canPlayBanner = true;
  // The stored name is taken out before the call. If the banner is still not running,
  // PlayBannerAnimation finds the place empty and can store the name again.
  if (const std::string name = std::exchange(playBannerAnimationOnShow, ""); !name.empty()) PlayBannerAnimation(name);
}

}  // namespace Vorq::Casino
