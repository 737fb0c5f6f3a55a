#include "BrokkaLende.h"

#include "games/core/WriteInto.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::NkrLuneMFG_5R {

using DataForwarderUtility::LongAt;

static const Registered<NLMFGBonusPickDataHolder> registeredNLMFGBonusPickDataHolder;
static const Registered<BrokkaLendePickButtonTextController> registeredBrokkaLendePickButtonTextController;

// The pick

Counted<IPickCycleData> NLMFGBonusPickDataHolder::GetCycleData(int cycle) {
  const auto data = PickDataHolder::GetCycleData(cycle);
  if (data) data->PicksPerCycle = 1;
  return data;
}

// The server has to hear which offer it is, whatever content says. The unknown number of coins takes its time, in which
// the player may leave.
void NLMFGBonusPickDataHolder::RequestPickData() {
  sendPickIndex = true;
  sendExpectedGameData = false;
  PickDataHolder::RequestPickData();
  const auto& picked = CurrentCycleData()->PreviouslyPickedIndices;
  if (!picked.empty() && picked.back() == 0) SavePowerHitData(false);
}

void NLMFGBonusPickDataHolder::RequestPowerhitData(const INetworkData& powerhitData) {
  GetCycleData(0);
  PickDataHolder::RequestPowerhitData(powerhitData);
}

bool NLMFGBonusPickDataHolder::StartNextCycle() {
  const auto data = CurrentCycleData();
  const bool goesOn = data && data->PicksRemaining() <= 0 && currentCycle + 1 < int(pickCycleData.size());
  if (goesOn) {
    SetCurrentCycleValue(currentCycle + 1);
    ForwardAllData();
  }
  return goesOn;
}

// The offers

void BrokkaLendePickButtonTextController::Describe(Fields& fields) {
  fields(NAMED(brokkaLendeDataForwarder, freeGamesDataForwarder, betInfoForwarder, freeGamesButtons, buttonValueText,
               buttonValueRemainderText, buttonFreeGamesAtText, mysteryButtonValueText, FreeGamesMultiplier,
               FreeGamesNumSpins, FreeGamesNumSpinsLabel));
}

void BrokkaLendePickButtonTextController::OnCreated() {
  using Self = BrokkaLendePickButtonTextController;
  if (brokkaLendeDataForwarder) brokkaLendeDataForwarder->onDataReceived.Add(this, &Self::OnChoiceData);
  if (freeGamesDataForwarder) freeGamesDataForwarder->onDataReceived.Add(this, &Self::OnFreeGamesData);
  if (betInfoForwarder) betInfoForwarder->ForwardBetInfo.Add(this, &Self::OnBetInfo);
}

void BrokkaLendePickButtonTextController::AllDataForwarded(const std::string&) {
  if (const auto data = std::exchange(currentPickData, {})) {
    if (const auto choice = data->FetchData<INetworkData>("BonusChoiceParameters")) bonusChoiceParameters = *choice;
    if (const auto bet = data->FetchData<INetworkData>("BetInfo")) {
      creditsPerLine = LongAt(*bet, "CreditsPerLine", creditsPerLine);
    }
    if (bonusChoiceParameters) WriteOffers();
  }
  if (const auto data = std::exchange(currentFreeGamesData, {})) {
    if (const auto games = data->FetchData<INetworkData>("FreeGamesParameters")) freeGamesParameters = *games;
    if (freeGamesParameters) WriteFreeGames();
  }
}

static void Write(const std::vector<Ref<Label>>& texts, size_t place, const std::string& text) {
  if (place < texts.size() && texts[place]) texts[place]->text = text;
}

static std::string GamesWord(std::int64_t count) { return count == 1 ? "FREE GAME" : "FREE GAMES"; }

void BrokkaLendePickButtonTextController::WriteOffers() {
  basicSpins = int(LongAt(bonusChoiceParameters, "NumBasicSpins", -1));
  Write(buttonValueText, 0, Format("{0:n0}", basicSpins));
  Write(buttonFreeGamesAtText, 0, GamesWord(basicSpins) + "\nAT");
  for (const size_t offer : {1, 2, 3}) WriteOffer(offer, 2 << offer);
  WriteMystery();
}

// All offers are worth the same: half of the games pay twice as much.
void BrokkaLendePickButtonTextController::WriteOffer(size_t offer, int multiplier) {
  const int spins = 2 * basicSpins / multiplier, remainder = basicSpins % (multiplier / 2);
  for (const size_t form : {offer, offer + 3}) Write(buttonValueText, form, Format("{0:n0}", spins));
  Write(buttonFreeGamesAtText, offer, GamesWord(spins) + "\nAT");
  Write(buttonFreeGamesAtText, offer + 3, GamesWord(spins));
  if (remainder != 0) Write(buttonValueRemainderText, offer - 1, Format("{0:n0}", remainder));
  for (const size_t form : {2 * offer - 2, 2 * offer - 1}) {
    const bool showsRemainder = form % 2 == 1;
    if (form < freeGamesButtons.size() && freeGamesButtons[form]) {
      freeGamesButtons[form]->SetActive(showsRemainder == (remainder != 0));
    }
  }
}

// Both have to be known, whichever comes first.
void BrokkaLendePickButtonTextController::WriteMystery() {
  if (basicSpins < 0 || creditsPerLine <= 0) return;
  Write(mysteryButtonValueText, 0, FormatNumber(creditsPerLine * basicSpins * 4, "n0"));
  Write(mysteryButtonValueText, 1, FormatNumber(creditsPerLine * basicSpins * 600, "n0"));
}

void BrokkaLendePickButtonTextController::OnBetInfo(const IBetInfo& bet) {
  creditsPerLine = bet.CreditsPerLine;
  WriteMystery();
}

void BrokkaLendePickButtonTextController::WriteFreeGames() {
  if (const auto times = LongAt(freeGamesParameters, "FreeGamesMultiplier", -1); times >= 0) {
    WriteInto(FreeGamesMultiplier, std::to_string(times) + "x");
  }
  const auto spins = LongAt(freeGamesParameters, "NumAvailableSpins", -1);
  if (spins < 0) return;
  WriteInto(FreeGamesNumSpins, std::to_string(spins));
  if (FreeGamesNumSpinsLabel) FreeGamesNumSpinsLabel->text = GamesWord(spins);
}

}  // namespace Games::NkrLuneMFG_5R
