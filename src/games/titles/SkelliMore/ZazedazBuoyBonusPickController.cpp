/*
 * Runs a bonus in which the picked buoys give up their values one at a time. Server data fill
 * availablePicks and pickCount, picks gather in pickedIndices, and CalculateWin turns the values
 * of the picked buoys into one shuffled list, pickRevealOrder. The reveal loop walks that list
 * through the handlers added in OnCreated, and its end leads to SetupOutro and the base outro. The
 * picks and displayIndex are saved, so a returning player goes on at the same piece, which needs
 * the same list in the same order.
 */
#include "ZazedazBuoyBonusPickController.h"

#include <charconv>

#include "foundation/formats/NumberAbbreviationUtility.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/data/ShortCoins.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::SkelliMore {

using namespace DataForwarderUtility;
using Integration::NumberAbbreviationUtility;

static const Registered<ZazedazBuoyBonusPickController> registeredZazedazBuoyBonusPickController;

static constexpr char PICKED_INDICES_NAME[] = "PickIndices";
static constexpr char DISPLAY_INDEX_NAME[] = "DisplayIndex";

BuoyValues::BuoyValues(const std::vector<std::string>& entries, std::int64_t betMultiplier) {
  for (const std::string& entry : entries) {
    std::int64_t value = 0;
    const char* const end = entry.data() + entry.size();
    const auto [last, fault] = std::from_chars(entry.data(), end, value);
    // The text has to be a number to its very end. With a multiplier of 5, "20", "x" and "3" give
    // 100, 0 and 15, and totalWin is 115. The 0 keeps its entry and so gets a reveal of its own.
    winValues.push_back(fault == std::errc() && last == end ? value * betMultiplier : 0);
    totalWin += winValues.back();
  }
}

void ZazedazBuoyBonusPickController::Describe(Fields& fields) {
  PickControllerWithIdleButtonsBase::Describe(fields);
  reveals.Describe(fields, "slamDetector, buoyRevealIntroDelay, buoyRevealDelay");
  fields(NAMED(rng, pickDisplay, boatValueDisplay, summaryValueDisplays, buoyActionDelay, ferrickAnimationDelay,
               creditValueInfoText, buoySelectedAudio, allPicksMadeCondition, buoys));
}

void ZazedazBuoyBonusPickController::OnCreated() {
  // Buoy() takes a pick index as a position in this list, which holds as long as the indices run
  // 0, 1, 2 without gaps and no entry is empty.
  std::ranges::stable_sort(buoys, {}, [](const auto& buoy) { return buoy ? buoy->PickIndex() : -1; });
  reveals.Showing.Add(this, &ZazedazBuoyBonusPickController::StartNextBuoyReveal);
  reveals.HasSeen.Add(this, &ZazedazBuoyBonusPickController::OnBuoyRevealComplete);
  reveals.Slammed.Add(this, &ZazedazBuoyBonusPickController::OnSlamInputReceived);
  reveals.Complete.Add(this, &ZazedazBuoyBonusPickController::SetupOutro);
}

Ref<BuoyBonusBuoy> ZazedazBuoyBonusPickController::Buoy(int pickIndex) const {
  return pickIndex >= 0 && pickIndex < static_cast<int>(buoys.size()) ? buoys[pickIndex] : nullptr;
}

bool ZazedazBuoyBonusPickController::FinalPickSelected() const {
  // Without this check a pickCount of 0 would count as done before anything was picked.
  if (pickedIndices.empty()) return false;
  return static_cast<int>(pickedIndices.size()) >= pickCount || pickButtons->AvailablePickButtons().empty();
}

// The server

void ZazedazBuoyBonusPickController::Initialize() {
  PickControllerWithIdleButtonsBase::Initialize();
  // Cleanup sets pickCount to 0 but leaves grantedPicks, so a number granted by an earlier reply
  // lives until here. It is used up once.
  if (grantedPicks > 0) pickCount = std::exchange(grantedPicks, 0);
  TellPicks();
}

void ZazedazBuoyBonusPickController::HandleServerData(const INetworkData& data) {
  if (data) {
    SetTotalPickSum(LongAt(data, "BuoyBonusTotalWin"));
    for (const Ref<Label>& label : summaryValueDisplays) {
      if (label) label->text = Format("{0:N0}", TotalPickSum());
    }
    const INetworkData rounds = Find(data, "Rounds");
    const INetworkData round = rounds && rounds.ChildCount() > 0 ? rounds.ChildData().front() : INetworkData();
    if (const INetworkData picks = Find(round, "AvailablePicks", DataType::Array)) {
      // Pick values come in bets on a line and are multiplied by this, while BuoyBonusTotalWin
      // above is taken as it stands.
      const std::int64_t line =
          Integration::CabinetInterface::ICabinetManager::Instance()->GetCurrentDashConfiguration().WagerPerLine;
      pickCount = static_cast<int>(LongAt(round, "PicksPerCycle", pickCount));
      availablePicks.clear();
      for (const INetworkData& pick : picks.ChildData()) {
        availablePicks.push_back(MakeCounted<BuoyValues>(pick.GetStringArrayData(), line));
      }
    } else if (const auto granted = static_cast<int>(LongAt(data, "BonusInitValue")); granted > 0) {
      pickCount = grantedPicks = granted;
    }
  }
  TellPicks();
  PickControllerWithIdleButtonsBase::HandleServerData(data);
}

INetworkData ZazedazBuoyBonusPickController::PowerhitData() const {
  std::vector<INetworkData> items = {Integration::IntArrayData(PICKED_INDICES_NAME, pickedIndices)};
  if (FinalPickSelected()) items.push_back(Integration::IntData(DISPLAY_INDEX_NAME, displayIndex));
  return Integration::ObjectData(featureName, items);
}

// Picks

void ZazedazBuoyBonusPickController::TellPicks() {
  if (pickDisplay) pickDisplay->text = std::to_string(pickCount - static_cast<int>(pickedIndices.size()));
}

void ZazedazBuoyBonusPickController::OnPickSelected(IPickButton& pick) {
  PickControllerWithIdleButtonsBase::OnPickSelected(pick);
  if (allPicksMadeCondition) allPicksMadeCondition->SetPasses(FinalPickSelected());
  TellPicks();
  if (const Ref<BuoyBonusBuoy> buoy = Buoy(pick.PickIndex())) buoy->EnableOutline(true);
  if (buoySelectedAudio) buoySelectedAudio->PlayOneShot();
}

void ZazedazBuoyBonusPickController::EnterIdle() {
  PickControllerWithIdleButtonsBase::EnterIdle();
  for (const Ref<BuoyBonusBuoy>& buoy : buoys) {
    if (buoy) buoy->PlayAnimation(BuoyAnimationClipType::Idle, false);
  }
}

void ZazedazBuoyBonusPickController::CalculateWin() {
  // Pieces go in by the order of the picks, then of the values: buoy 4 with 10 and 20, then buoy 1
  // with 5, gives (4, 10), (4, 20), (1, 5). The shuffle starts from this list, so building it
  // differently would change the order even with the same seed, and a saved displayIndex would
  // point to another place.
  std::vector<Catch> order;
  for (const int index : pickedIndices) {
    const Counted<BuoyValues> values = GetPickValue(index);
    if (!values) continue;
    for (const std::int64_t value : values->winValues) order.push_back({index, value});
  }
  if (rng) {
    // A generator that is already set up keeps its seed, so that the order comes out as it was
    // before the player left.
    if (!rng->Initialized()) rng->SetSeed();
    rng->ShuffleList(order, 0);
  }
  pickRevealOrder = Catches(std::move(order));
}

// What they hold

void ZazedazBuoyBonusPickController::PlayOutro() { reveals.Start(pickRevealOrder.Count(), displayIndex); }

void ZazedazBuoyBonusPickController::TellTotal(std::int64_t total, bool shortened) {
  if (!creditValueInfoText) return;
  creditValueInfoText->SetParameter(NumberAbbreviationUtility::GetAbbreviatedNumber(total, 4, shortened, "0.#", false));
}

void ZazedazBuoyBonusPickController::StartNextBuoyReveal(int index) {
  const Catch& next = pickRevealOrder[index];
  const Ref<BuoyBonusBuoy> buoy = Buoy(next.holder);
  if (buoy) buoy->UpdateValue(next.total);
  if (boatValueDisplay) boatValueDisplay->text = ShortCoins(next.amount);
  // The index counts from 0 but Total takes a number of pieces, so index + 1 takes in the one that
  // comes up now.
  TellTotal(pickRevealOrder.Total(index + 1), index == 0);
  if (buoyActionDelay) buoyActionDelay->SetParameter(buoy);
  if (ferrickAnimationDelay) ferrickAnimationDelay->SetParameter(next.amount);
}

void ZazedazBuoyBonusPickController::OnBuoyRevealComplete(int seen) {
  displayIndex = seen;
  InvokePowerhitDataChanged();
}

void ZazedazBuoyBonusPickController::OnSlamInputReceived() {
  if (boatValueDisplay) boatValueDisplay->Owner().SetActive(false);
}

void ZazedazBuoyBonusPickController::SetupOutro() {
  for (const Ref<BuoyBonusBuoy>& buoy : buoys) {
    const Counted<BuoyValues> values = buoy ? GetPickValue(buoy->PickIndex()) : nullptr;
    if (!values) continue;
    // The final amounts are set outright, whether or not the reveals have shown them. Buoys that
    // were not picked get their total too, but are not told to display it.
    buoy->SetTotalValue(values->totalWin);
    if (buoy->Picked()) buoy->DisplayValue();
  }
  TellTotal(TotalPickSum());
  if (creditValueInfoText) creditValueInfoText->PerformDelayAction({});
  PickControllerWithIdleButtonsBase::PlayOutro();
}

// The player comes back

void ZazedazBuoyBonusPickController::HandlePowerhitData(const INetworkData& data) {
  if (const INetworkData saved = Find(data, PICKED_INDICES_NAME, DataType::IntArray)) {
    const std::vector<int> picked = saved.GetIntArrayData();
    // Too many picks are refused as a whole: with 3 allowed, a saved list of 4 is dropped. So
    // pickCount has to be set before the saved data are handled.
    if (static_cast<int>(picked.size()) <= pickCount) pickedIndices = picked;
  }
  if (allPicksMadeCondition) allPicksMadeCondition->SetPasses(FinalPickSelected());
  TellPicks();
  PickControllerWithIdleButtonsBase::HandlePowerhitData(data);
  if (!FinalPickSelected()) return;
  const std::int64_t seen = LongAt(data, DISPLAY_INDEX_NAME);
  // Held within the list: with 7 pieces a saved 9 becomes 7, and -1 becomes 0.
  displayIndex = static_cast<int>(std::clamp<std::int64_t>(seen, 0, pickRevealOrder.Count()));
}

void ZazedazBuoyBonusPickController::OnActivePowerhitLoad() {
  PickControllerWithIdleButtonsBase::OnActivePowerhitLoad();
  // With the last pick made but no reveal over yet, the buoys still look as they do while picking,
  // with outlines on the picked ones.
  const bool isHauling = FinalPickSelected() && displayIndex > 0;
  for (const Ref<BuoyBonusBuoy>& buoy : buoys) {
    if (!buoy) continue;
    if (isHauling) {
      buoy->PlayAnimation(buoy->Picked() ? BuoyAnimationClipType::Silhouette : BuoyAnimationClipType::Dim, false);
    } else if (buoy->Picked()) {
      buoy->EnableOutline(true);
    }
  }
  if (!FinalPickSelected()) return;
  // Brings back the totals of buoys that have had something revealed; picked ones whose turn has
  // not come stay silhouettes.
  for (const auto& [holder, latest] : pickRevealOrder.Latest(displayIndex)) {
    const Ref<BuoyBonusBuoy> buoy = Buoy(holder);
    if (!buoy) continue;
    buoy->SetTotalValue(latest.total);
    buoy->DisplayValue();
  }
  TellTotal(pickRevealOrder.Total(displayIndex));
}

void ZazedazBuoyBonusPickController::Cleanup() {
  // The loop stops first, since a further reveal would index into pickRevealOrder, which is
  // emptied below.
  reveals.Stop();
  PickControllerWithIdleButtonsBase::Cleanup();
  assignedPicks.clear();
  availablePicks.clear();
  pickCount = displayIndex = 0;
  pickRevealOrder = {};
  if (rng) rng->Cleanup();
  if (allPicksMadeCondition) allPicksMadeCondition->SetPasses(false);
}

}  // namespace Games::SkelliMore
