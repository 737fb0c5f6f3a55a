/*
 * Keeps the list of feature results, shows it row by row and hands it over for saving. AddEntry
 * opens an entry without wins at the front when the spin is asked for; the forwarders store both
 * totals, and AllDataForwarded then has UpdateData write them into that entry. On a resumed game
 * the list is read back first, and the same UpdateData completes an entry that was saved while
 * still open. SetDisplays redraws the labels from the list.
 */
#include "UVXvsTrackerPanel.h"

#include "UVXCoinPotController.h"
#include "base/commands/play/Machines.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/WriteInto.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/data/ShortCoins.h"
#include "games/core/flow/GameController.h"
#include "games/core/flow/StaticObjectManager.h"

namespace Games::UmbrvXlo {

using namespace DataForwarderUtility;

static const Registered<UVXvsTrackerPanel> registeredUVXvsTrackerPanel;

static constexpr const char* ZOZIDU_WIN_NAME = "ZoziduWin";
static constexpr const char* DUVOD_WIN_NAME = "DuvodWin";
static constexpr const char* NO_ENTRY_TITLE = "PREVIOUS\nGAMES PLAYED";
static constexpr const char* SINGLE_ENTRY_TITLE = "PREVIOUS\nGAME PLAYED";
static constexpr const char* MULTIPLE_ENTRY_TITLE = "PREVIOUS\n{0} GAMES PLAYED";

void UVXvsTrackerPanel::Describe(Fields& fields) {
  fields(NAMED(zoziduWinsForwarder, duvodWinsForwarder, colors, displays, titleDisplays, coinPotController));
}

void UVXvsTrackerPanel::OnStarted() {
  // Both forwarders are needed for a result: without one of them its total stays -1 and UpdateData
  // writes nothing down.
  if (zoziduWinsForwarder) zoziduWinsForwarder->ForwardWins.Add(this, &UVXvsTrackerPanel::ZoziduWinDataReceived);
  if (duvodWinsForwarder) duvodWinsForwarder->ForwardWins.Add(this, &UVXvsTrackerPanel::DuvodWinDataReceived);
}

// The entries

void UVXvsTrackerPanel::AddEntry() {
  const bool isWaiting = !data.empty() && !data.front().IsKnown();  // the server has refused the last request
  if (!isWaiting) data.insert(data.begin(), TrackerData());
  // The oldest entries are at the back: with five rows, a sixth entry pushes out the last one.
  if (data.size() > displays.size()) data.resize(displays.size());
  OnDataUpdated(*this);
}

void UVXvsTrackerPanel::AllDataForwarded(const std::string& command) {
  if (Integration::IsSpin(command)) UpdateData();
}

// False when there is nothing to write down. The reply to the pick, too, brings wins, which belong to no entry.
bool UVXvsTrackerPanel::UpdateData() {
  const TrackerData stored{storedZoziduWin, storedDuvodWin};
  if (!stored.IsKnown()) return false;
  // Cleared whether or not an entry is open, so that the pick's wins can't be taken for those of
  // the spin that follows.
  storedZoziduWin = storedDuvodWin = -1;
  if (!data.empty() && !data.front().IsKnown()) {
    data.front() = stored;
    // UpdateData can run while a resumed game is still loading, so the save waits until the game
    // has control.
    GameLoadUtility::RunAfterGameReceivesControl({this, &UVXvsTrackerPanel::SaveData});
    OnDataUpdated(*this);
  }
  SetDisplays();
  return true;
}

// What the server keeps

INetworkData UVXvsTrackerPanel::PowerhitData() const {
  std::vector<INetworkData> entries;
  for (const TrackerData& entry : data) {
    // An open entry goes out as -1 and -1 and comes back as unknown, so a reply can still fill it.
    entries.push_back(Integration::ObjectData("NA", {Integration::LongData(ZOZIDU_WIN_NAME, entry.ZoziduWin),
                                                     Integration::LongData(DUVOD_WIN_NAME, entry.DuvodWin)}));
  }
  return Integration::ObjectArrayData(TRACKER_DATA_NAME, std::move(entries));
}

void UVXvsTrackerPanel::SaveData() {
  if (!coinPotController) coinPotController = StaticObjectManager::GetObject<UVXCoinPotController>();
  std::vector<INetworkData> items = {PowerhitData()};
  if (coinPotController) items.push_back(coinPotController->CoinPowerhitData());
  GameController::Instance()->RequestManager().SendPersistentPowerHitRequest(UVXCoinPotController::PERSISTENT_DATA_KEY,
                                                                             true, std::move(items));
}

void UVXvsTrackerPanel::OnPowerHitGameLoaded(const std::string&, const INetworkData&,
                                             const INetworkData& persistentData) {
  data.clear();
  const INetworkData game = Find(persistentData, "GameData", DataType::Object);
  const INetworkData saved = game[UVXCoinPotController::PERSISTENT_DATA_KEY][TRACKER_DATA_NAME];
  for (const INetworkData& entry :
       Is(saved, DataType::ObjectArray) ? saved.GetObjectArrayData() : std::vector<INetworkData>()) {
    // A missing value reads as -1, which makes the whole entry unknown rather than a win of 0.
    data.push_back({LongAt(entry, ZOZIDU_WIN_NAME, -1), LongAt(entry, DUVOD_WIN_NAME, -1)});
  }
  // UpdateData has already redrawn the labels when it returns true.
  if (!UpdateData()) SetDisplays();
  // Set before the event, so that a listener who asks Initialized gets true.
  initialized = true;
  OnInitialized(*this);
}

// What the player sees

void UVXvsTrackerPanel::SetDisplays() const {
  const std::string title = data.empty()       ? NO_ENTRY_TITLE
                            : data.size() == 1 ? SINGLE_ENTRY_TITLE
                                               : Format(MULTIPLE_ENTRY_TITLE, data.size());
  WriteInto(titleDisplays, title);
  for (size_t row = 0; row < displays.size(); ++row) {
    // Rows past the end of the list get a default entry, whose -1 values hide them.
    displays[row].SetDisplays(row < data.size() ? data[row] : TrackerData(), colors);
  }
}

static void Show(const std::vector<Ref<Label>>& labels, std::int64_t win, Color color) {
  for (const auto& label : labels) {
    if (!label) continue;
    label->text = ShortCoins(win);
    label->color = color;
  }
}

void UVXvsTrackerPanel::TrackerDisplay::SetDisplays(const TrackerData& entry, const TrackerColors& colors) const {
  EnableDisplays(entry.IsKnown());
  if (!entry.IsKnown()) return;
  // Each side is measured against the other: 500 to 300 gives winColor and loseColor, 400 to 400
  // gives drawColor twice.
  const auto colorOf = [&](std::int64_t own, std::int64_t other) {
    return own == other ? colors.drawColor : own > other ? colors.winColor : colors.loseColor;
  };
  Show(zoziduWinDisplays, entry.ZoziduWin, colorOf(entry.ZoziduWin, entry.DuvodWin));
  Show(duvodWinDisplays, entry.DuvodWin, colorOf(entry.DuvodWin, entry.ZoziduWin));
}

void UVXvsTrackerPanel::TrackerDisplay::EnableDisplays(bool enable) const {
  for (const auto& label : zoziduWinDisplays) {
    if (label) label->Owner().SetActive(enable);
  }
  for (const auto& label : duvodWinDisplays) {
    if (label) label->Owner().SetActive(enable);
  }
}

}  // namespace Games::UmbrvXlo
