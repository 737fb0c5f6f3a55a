/*
 * Shows the player's tournament in one of three groups: running, counting results, or waiting for
 * the next start. Model events and the panel's two clocks drive it, and UpdateTournamentState
 * chooses the group while UpdateTournamentStats fills in the pool, entrants and paytable. For a
 * running tournament RenderLeaderboard then draws the rows and finds the player's own, at which
 * the notice of a paid place points. The model has to be set before the panel is enabled, since
 * OnEnabled subscribes to it and draws the first state.
 */
#include "TournamentPanel.h"

#include "casino/icons/IProfileImageManager.h"
#include "casino/model/ICasinoModel.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

using Integration::CoinUtils;
using ClockState = CountdownClock::ClockState;
using enum TournamentState;

static const Registered<TournamentPanel> registeredTournamentPanel;

void TournamentPanel::Describe(Fields& fields) {
  AnimatedComponent::Describe(fields);
  fields(NAMED(tournamentType, menuButton, infoButton, leaderButton, nearbyButton));
  fields(NAMED(activeContainer, calculatingResultsContainer, intermissionContainer));
  fields(NAMED(tournamentEndClock, tournamentStartClock, entrantsText, prizePoolText));
  fields(NAMED(leaderboardContainer, leaderboardPrefab, paytableButton, paytableDrawer));
  fields(NAMED(positionNotification, positionNotificationAutoClose, lastTournamentResult));
}

// An upper bound for RowCount, because only this many row objects are ever created.
static constexpr size_t mostRows = 5;

// As many rows as fit beside the reels on this screen. It may change, as a window does.
static size_t RowCount() {
  const float shape = std::nearbyint(Screen::AspectRatio() * 1000) / 1000;
  // A 16:9 screen gives 1.778 and three rows, 16:10 gives 1.6 and four, 4:3 gives 1.333 and five.
  // Rounding to three decimals keeps a tiny float error from moving a screen across a limit.
  return shape >= 1.77f ? 3 : shape > 1.59f ? 4 : mostRows;
}

void TournamentPanel::OnCreated() {
  // The full number is made once, as the shape of the screen can change later. RenderLeaderboard
  // hides the rows that do not fit.
  for (size_t row = 0; row < mostRows; ++row) {
    leaderboardEntries.push_back(leaderboardPrefab->Copy(*leaderboardContainer).Get<LeaderboardEntry>());
  }
  entrantsText->SetText("");
  prizePoolText->SetText("");
  infoButton->ClickEvent.Add(this, &TournamentPanel::InfoClickHandler);
  menuButton->ClickEvent.Add(this, &TournamentPanel::MenuClickHandler);
  leaderButton->ClickEvent.Add(this, &TournamentPanel::LeadersClickHandler);
  nearbyButton->ClickEvent.Add(this, &TournamentPanel::NearbyClickHandler);
  paytableButton->ClickEvent.Add(this, &TournamentPanel::PaytableClickHandler);
  paytableDrawer->ComponentHidingEvent.Add(this, &TournamentPanel::DrawerHidingHandler);
  paytableDrawer->ComponentHiddenEvent.Add(this, &TournamentPanel::DrawerHiddenHandler);
  tournamentEndClock->TimeExpiredEvent.Add(this, &TournamentPanel::TournamentClockExpiredHandler);
  tournamentStartClock->TimeExpiredEvent.Add(this, &TournamentPanel::IntermissionClockExpiredHandler);
  AnimatedComponent::OnCreated();
}

void TournamentPanel::SetModel(const Ref<ITournamentModel>& model) {
  tournamentModel = model;
  // Subscribed here and not in OnEnabled, and left in place by OnDisabled, so a result that comes
  // while the panel is disabled is still taken.
  model->TournamentResultProcessedEvent.AddUnique(this, &TournamentPanel::TournamentResultProcessedHandler);
}

void TournamentPanel::OnEnabled() {
  AnimatedComponent::OnEnabled();
  if (!tournamentModel) return;
  tournamentModel->DataUpdateEvent.AddUnique(this, &TournamentPanel::TournamentModelUpdateHandler);
  tournamentModel->TournamentPositionChangedEvent.AddUnique(this, &TournamentPanel::TournamentPositionChangedHandler);
  UpdateTournamentState();  // first, as another one begins with a smaller pool
  UpdateTournamentStats();
}

void TournamentPanel::OnDisabled() {
  AnimatedComponent::OnDisabled();
  PutAwayPositionNotification();
  if (!tournamentModel) return;
  tournamentModel->DataUpdateEvent.Remove(this, &TournamentPanel::TournamentModelUpdateHandler);
  tournamentModel->TournamentPositionChangedEvent.Remove(this, &TournamentPanel::TournamentPositionChangedHandler);
}

void TournamentPanel::Show(bool autoHide) {
  AnimatedComponent::Show(autoHide);
  PutAwayPositionNotification();
}

void TournamentPanel::ComponentHidden() {
  AnimatedComponent::ComponentHidden();
  IProfileImageManager::Instance()->ClearImageCache();
}

// The leader and nearby buttons are left out on purpose: UpdateLeaderboardState keeps exactly one
// of them enabled, and enabling both here would break that.
void TournamentPanel::EnableInteraction() {
  infoButton->Enable();
  menuButton->Enable();
  paytableButton->Enable();
}

void TournamentPanel::DisableInteraction() {
  infoButton->Disable();
  menuButton->Disable();
  paytableButton->Disable();
}

// What it says

void TournamentPanel::TournamentModelUpdateHandler() {
  const TournamentState state = tournamentModel->CurrentState();
  // Clearing both flags lets the notice be given once more in the next tournament.
  if (state == Idle || state == Intermission) positionNotificationQueued = positionNotificationShown = false;
  if (state != Active) prizePoolText->SetText("0");
  // What the player sees ends with its own clock, not a moment before.
  const bool waitsForStart = state == Active && currentPanelState == Intermission &&
                             tournamentStartClock->CurrentState() == ClockState::Running;
  const bool waitsForEnd =
      state == Intermission && currentPanelState == Active && tournamentEndClock->CurrentState() == ClockState::Running;
  // The change is only put off: the two clock handlers call this method again when the time is up.
  // A hidden panel has nothing on view to protect and changes at once.
  if ((waitsForStart || waitsForEnd) && ShownOrShowing()) return;
  if (state != Idle) UpdateTournamentState();
  UpdateTournamentStats();
}

void TournamentPanel::TournamentClockExpiredHandler() {
  if (paytableDrawer->ShownOrShowing()) paytableDrawer->Hide();
  PutAwayPositionNotification();
  // The model may have reached Intermission while the update was held back for this clock, and
  // then it is carried out now.
  if (tournamentModel->CurrentState() == Intermission) return TournamentModelUpdateHandler();
  // The panel goes over to counting by its own clock, without waiting for the server to say so.
  ShowOnly(calculatingResultsContainer);
  currentPanelState = CalculatingResults;
  for (const auto& entry : leaderboardEntries) entry->ResetProfileImage();
}

void TournamentPanel::IntermissionClockExpiredHandler() {
  if (tournamentModel->CurrentState() == Active) TournamentModelUpdateHandler();
}

// Only ShowRunning writes currentTournamentId. A late update that still calls the same tournament
// active therefore cannot bring the list back once the panel is counting.
void TournamentPanel::UpdateTournamentState() {
  // The judges of a tournament count until there is another one.
  if (currentPanelState == CalculatingResults && currentTournamentId == tournamentModel->Id()) return;
  const TournamentState state = tournamentModel->CurrentState();
  if (state == Active) {
    // While updates are suppressed the panel keeps its old group. SuppressLeaderboardUpdates calls
    // this method again when it lifts the block.
    if (!isSuppressed) ShowRunning();
  } else if (state == CalculatingResults) {
    ShowOnly(calculatingResultsContainer);
    currentPanelState = state;
  } else if (state == Intermission) {
    // He may have left during another one.
    const auto start = tournamentModel->NextStartTime();
    // The clock is set only for a different start time, so repeated updates do not restart a
    // countdown that is already right.
    if (start && *start != tournamentStartClock->ExpirationTime()) CountDown(tournamentStartClock, start);
    ShowOnly(intermissionContainer);
    currentPanelState = state;
  }
}

void TournamentPanel::ShowRunning() {
  const auto end = tournamentModel->ExpiryTime();
  if (end && *end != tournamentEndClock->ExpirationTime()) CountDown(tournamentEndClock, end);
  // He may have left during the last one.
  const bool isAnother = std::exchange(currentTournamentId, tournamentModel->Id()) != tournamentModel->Id();
  // The old text would otherwise be the starting point of the rollup for the new pool. From "0",
  // UpdateTournamentStats begins at 90 percent instead.
  if (isAnother) prizePoolText->SetText("0");
  // The exchange stands left of the || so that it always runs. On the right it would be skipped
  // for another tournament, and the panel state would stay behind.
  const bool isNew = std::exchange(currentPanelState, Active) != Active || isAnother;
  ShowOnly(activeContainer);
  if (!isNew) return RenderLeaderboard();
  lastTournamentResult->Owner().SetActive(false);
  // Passes the present choice again, which sets the two buttons to match it and draws the rows.
  UpdateLeaderboardState(leaderboardState);
}

void TournamentPanel::ShowOnly(const Ref<SceneObject>& group) {
  for (const auto& each : {activeContainer, calculatingResultsContainer, intermissionContainer}) {
    each->SetActive(each == group);
  }
}

// It stays until the next tournament has begun: there it would lie over the places.
void TournamentPanel::TournamentResultProcessedHandler(const TournamentResult& result) {
  // A result that arrives after the next tournament has begun has a different id and is ignored.
  // One for the tournament still on view is accepted.
  const bool isNextRunning = currentPanelState == Active && currentTournamentId != result.TournamentId;
  if (result.Type != tournamentType || isNextRunning) return;
  lastTournamentResult->Owner().SetActive(true);
  lastTournamentResult->SetResult(result);
}

// The prizes

// The pool grows in front of the player until the tournament is over.
void TournamentPanel::UpdateTournamentStats() {
  const std::int64_t pool = tournamentModel->PrizePool();
  entrantsText->SetText(std::to_string(tournamentModel->PlayerCount()));
  // Two rollups at once would write different amounts into the same text.
  rollup.Stop();
  if (const auto end = tournamentModel->ExpiryTime()) {
    // Going on from the amount on view avoids a jump at each update. With 950 shown and a pool of
    // 1000 it starts at 950. With 0 shown, or more than the pool, it starts at 900.
    std::int64_t shown = CoinUtils::ConvertCoinStringToNumber(prizePoolText->GetText());
    if (shown == 0 || shown > pool) shown = std::llrint(static_cast<double>(pool) * 0.9);
    // After the end this is zero or negative, and the rollup then goes straight to the final
    // amount.
    const std::int64_t seconds = (*end - ICasinoModel::Instance()->ServerTime()) / 1000;
    rollup = StartRoutine(RollupPrizePoolBalance(shown, pool, static_cast<float>(seconds)));
  } else {
    prizePoolText->SetText(CoinUtils::ConvertNumberToCoinString(pool));
  }
  paytableDrawer->SetPaytableData(tournamentModel->Paytable());
}

Routine TournamentPanel::RollupPrizePoolBalance(std::int64_t startBalance, std::int64_t endBalance, float duration) {
  const auto change = static_cast<double>(endBalance - startBalance);
  const double begin = Clock::Now();
  for (double time = 0; time < duration; time = Clock::Now() - begin) {
    const double left = 1 - time / duration;
    // Fast at first and slower towards the end. From 900,000 to 1,000,000, half the time gives
    // left = 0.5 and a factor of about 0.866, so about 986,600 is shown.
    const double balance = static_cast<double>(startBalance) + change * std::sqrt(1 - left * left);
    prizePoolText->SetText(CoinUtils::ConvertNumberToCoinString(balance));
    co_await NextFrame();
  }
  // The loop stops short of the exact pool, and with a duration of zero or less it does not run at
  // all, so the final amount is written here.
  prizePoolText->SetText(CoinUtils::ConvertNumberToCoinString(endBalance));
}

void TournamentPanel::PaytableClickHandler(Foundation::IAnalyticButton&) {
  if (paytableDrawer->ShownOrShowing()) return;
  paytableButton->SetButtonSkin(PaytableButton::PaytableButtonSkin::Close);
  paytableDrawer->Show();
}

// The result tells the caller whether there was an open drawer to close. A drawer already on its
// way out gives false.
bool TournamentPanel::CloseDrawer() {
  if (!paytableDrawer->ShownOrShowing()) return false;
  paytableDrawer->Hide();
  return true;
}

// Restoring the button here covers every way of closing, whether by CloseDrawer or by the end of
// the tournament.
void TournamentPanel::DrawerHidingHandler(Foundation::IVisualComponent&) {
  paytableButton->SetButtonSkin(PaytableButton::PaytableButtonSkin::Open);
}

void TournamentPanel::DrawerHiddenHandler(Foundation::IVisualComponent&) {
  if (tournamentModel->CurrentState() == Intermission) IProfileImageManager::Instance()->ClearImageCache();
}

// The leaderboard

void TournamentPanel::SuppressLeaderboardUpdates(bool suppress) {
  isSuppressed = suppress;
  if (suppress || !Running()) return;
  // Catches up on a change of group held back meanwhile, before the rows are drawn from fresh
  // data.
  UpdateTournamentState();
  RenderLeaderboard();
}

void TournamentPanel::UpdateLeaderboardState(LeaderboardState state) {
  const bool isNearby = state == LeaderboardState::Nearby;
  (isNearby ? leaderButton : nearbyButton)->Enable();
  (isNearby ? nearbyButton : leaderButton)->Disable();
  // Stored before drawing, because RenderLeaderboard chooses its list by it.
  leaderboardState = state;
  RenderLeaderboard();
}

// Around the player there is one more row behind his own, unless he is the last.
static size_t FirstNearby(const std::vector<TournamentLeaderboardEntry>& rows, size_t views) {
  const auto player = std::ranges::find_if(rows, &TournamentLeaderboardEntry::CurrentPlayer);
  const auto place = player == rows.end() ? 0 : static_cast<size_t>(player - rows.begin()) + 1;
  const size_t end = std::min(place + 1, rows.size());
  return end - std::min(end, views);
}

void TournamentPanel::RenderLeaderboard() {
  if (!ShownOrShowing() || tournamentModel->CurrentState() != Active) return;
  // While suppressed, the lists taken last are drawn again, so switching between leaders and
  // nearby still works but shows nothing new.
  if (!isSuppressed) {
    leaders = tournamentModel->TopUsers();
    nearby = tournamentModel->NearbyUsers();
    paytableDrawer->SetLeaderData(leaders);
  }
  const bool isNearby = leaderboardState == LeaderboardState::Nearby;
  auto rows = isNearby ? nearby : leaders;
  // Done before FirstNearby, since an empty row may still carry the CurrentPlayer flag of an
  // earlier update.
  std::erase_if(rows, [](const auto& row) { return row.Type == row.Empty; });
  playerEntry = nullptr;
  const size_t first = isNearby ? FirstNearby(rows, RowCount()) : 0;
  size_t row = first;
  for (const auto& entry : leaderboardEntries) {
    // With six rows, a first of 3 and room for four, the first three entries show rows 3 to 5 and
    // the other two are hidden.
    const bool isSomebody = row < std::min(rows.size(), first + RowCount());
    entry->Owner().SetActive(isSomebody);
    if (isSomebody) entry->UpdateEntry(rows[row]);
    if (isSomebody && rows[row].CurrentPlayer) playerEntry = entry;
    ++row;
  }
  // The notice waits for this point because it needs the playerEntry found in the loop.
  if (positionNotificationQueued && !isSuppressed) TellPaidPosition();
}

// If the player has no row on view, the bounds of the whole panel are given instead.
Rect TournamentPanel::PlayerLeaderboardEntryBounds() const {
  return (playerEntry ? playerEntry->Owner() : Owner()).EnsureRect().WorldRect();
}

void TournamentPanel::PlayPetPowerUpAnimation() {
  if (playerEntry) playerEntry->PlayPetPowerUpAnimation();
}

// The notice that the player's place is paid

void TournamentPanel::TournamentPositionChangedHandler(bool inPayingPosition) {
  if (inPayingPosition) {
    // The notice is only queued, and the next RenderLeaderboard gives it. Repeated news of a paid
    // place does not bring it up again until the place is lost or the tournament is over.
    positionNotificationQueued = !positionNotificationShown;
  } else {
    positionNotificationQueued = positionNotificationShown = false;
    PutAwayPositionNotification();  // it says that he is winning
  }
}

// It points at his row.
void TournamentPanel::TellPaidPosition() {
  // The player is not among the leaders drawn. The queue flag stays set on this way out, so a
  // later draw comes back here.
  if (!playerEntry && leaderboardState == LeaderboardState::Leaders) return ShowPlayerPosition();
  positionNotificationQueued = false;
  positionNotificationShown = true;
  // Without a row in the nearby list there is nothing to point at, and the notice counts as given.
  if (!playerEntry) return;
  positionNotification->Owner().SetActive(true);
  positionNotification->Play("Show");
  positionNotificationOpen = true;
  // A timer left from an earlier notice would close this one too soon.
  notificationTimer.Stop();
  notificationTimer = StartRoutine(HidePositionNotification());
}

Routine TournamentPanel::HidePositionNotification() {
  co_await Seconds(positionNotificationAutoClose);
  positionNotification->Play("Hide");
  positionNotificationOpen = false;
}

// Resuming starts the full wait again, not the rest of it: with five seconds set and a pause after
// three, the notice stays another five. If it has closed, no timer starts.
void TournamentPanel::PausePositionNotificationAnimation(bool paused) {
  notificationTimer.Stop();
  if (!paused && positionNotificationOpen) notificationTimer = StartRoutine(HidePositionNotification());
}

void TournamentPanel::PutAwayPositionNotification() {
  // Stopped first, or the routine would later play the hiding animation on an inactive object. The
  // queue flag is not touched, so a notice still waiting can be given afterwards.
  notificationTimer.Stop();
  positionNotificationOpen = false;
  positionNotification->Owner().SetActive(false);
}

}  // namespace Vorq::Casino
