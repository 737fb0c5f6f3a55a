/*
 * Lets the player open one trap, which shows a number and pays nothing itself. Server data fill
 * availablePicks; a pick turns pickNotMadeCondition off, and RevealAmounts lights the number on
 * the opened trap and dims those on the others. The one picked index is saved, and on return
 * RevealAmounts builds the same picture again, with a different flow for the traps that were left
 * shut.
 */
#include "ZazedazPreBonusPickController.h"

#include <charconv>

#include "games/core/data/DataForwarderUtility.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::SkelliMore {

using namespace DataForwarderUtility;
using Integration::ICasinoManager;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<ZazedazSymbolPickButton> registeredZazedazSymbolPickButton;
static const Registered<ZazedazPreBonusPickController> registeredZazedazPreBonusPickController;

static constexpr char PICKED_INDEX_NAME[] = "PickedIndex";

// A trap

void PickAmountDisplay::Enable(int amount, bool dim) const {
  // At most one of the two pictures is on. A display for 3 that is given 3 and dim shows the dim
  // one; given 5 it shows neither.
  if (litDisplay) litDisplay->SetActive(amount == pickAmount && !dim);
  if (dimDisplay) dimDisplay->SetActive(amount == pickAmount && dim);
}

void ZazedazSymbolPickButton::Describe(Fields& fields) {
  SymbolPickButton::Describe(fields);
  fields(NAMED(pickAmounts, powerhitUnpickedFlow));
}

// The pool lends it again: shut, and nobody may open it.
void ZazedazSymbolPickButton::Cleanup() {
  SymbolPickButton::Cleanup();
  // An amount of 0 shuts the displays because none is meant to match it; one whose pickAmount were
  // left at 0 would light up here.
  DisplayPickAmount(0, false);
}

void ZazedazSymbolPickButton::DisplayPickAmount(int amount, bool dim) {
  for (const PickAmountDisplay& display : pickAmounts) display.Enable(amount, dim);
}

// All of them

void ZazedazPreBonusPickController::Describe(Fields& fields) {
  PickControllerWithIdleButtonsBase::Describe(fields);
  fields(NAMED(pickNotMadeCondition));
}

void ZazedazPreBonusPickController::HandleServerData(const INetworkData& data) {
  const INetworkData rounds = Find(data, "Rounds");
  const INetworkData round = rounds && rounds.ChildCount() > 0 ? rounds.ChildData().front() : INetworkData();
  if (const INetworkData picks = Find(round, "AvailablePicks", DataType::Array)) {
    // The old numbers go when new ones have come; a reply without AvailablePicks leaves them.
    availablePicks.clear();
    for (const INetworkData& pick : picks.ChildData()) {
      const std::vector<std::string> texts = pick.GetStringArrayData();
      int amount = 0;
      if (texts.empty()) continue;
      const char* const end = texts[0].data() + texts[0].size();
      const auto [last, fault] = std::from_chars(texts[0].data(), end, amount);
      // Just the first text counts, and it has to be a number to its end: "12" gives 12, while
      // "12x" adds nothing.
      if (fault == std::errc() && last == end) availablePicks.push_back(MakeCounted<int>(amount));
    }
  }
  PickControllerWithIdleButtonsBase::HandleServerData(data);
}

void ZazedazPreBonusPickController::PlayIntro() {
  ICabinetManager::Instance()->DisableDash();
  PickControllerWithIdleButtonsBase::PlayIntro();
}

void ZazedazPreBonusPickController::OnPickSelected(IPickButton& pick) {
  // The base goes first, because RevealAmounts asks IsPicked which trap to light.
  PickControllerWithIdleButtonsBase::OnPickSelected(pick);
  if (pickNotMadeCondition) pickNotMadeCondition->SetPasses(false);
  RevealAmounts(false);
}

void ZazedazPreBonusPickController::RevealAmounts(bool comesBack) {
  const IPickButtonContainer::Buttons buttons = pickButtons->PickButtons();
  for (const Ref<IPickButton>& each : buttons) {
    const auto button = each.As<ZazedazSymbolPickButton>();
    const Counted<int> amount = button ? GetPickValue(button->PickIndex()) : nullptr;
    // A button of another kind, or one without a value, is passed over.
    if (!amount) continue;
    const bool isPicked = IsPicked(button->PickIndex());
    button->DisplayPickAmount(*amount, !isPicked);
    if (!isPicked) comesBack ? button->RunPowerhitUnpickedFlow() : button->PlayUnpickedRevealFlow();
  }
}

// The player comes back

INetworkData ZazedazPreBonusPickController::PowerhitData() const {
  if (pickedIndices.empty()) return {};
  return Integration::ObjectData(featureName, {Integration::IntData(PICKED_INDEX_NAME, pickedIndices.front())});
}

void ZazedazPreBonusPickController::HandlePowerhitData(const INetworkData& data) {
  // Cleared first, so that data without a saved index mean that no trap is open and the condition
  // passes.
  pickedIndices.clear();
  if (const INetworkData saved = Find(data, PICKED_INDEX_NAME, DataType::Int)) pickedIndices = {saved.GetIntData()};
  if (pickNotMadeCondition) pickNotMadeCondition->SetPasses(pickedIndices.empty());
  PickControllerWithIdleButtonsBase::HandlePowerhitData(data);
}

void ZazedazPreBonusPickController::OnActivePowerhitLoad() {
  PickControllerWithIdleButtonsBase::OnActivePowerhitLoad();
  // OnDisabled switches the HUD on again.
  ICasinoManager::Instance()->EnableCasinoHud(false, true);
  if (FinalPickSelected()) RevealAmounts(true);
}

void ZazedazPreBonusPickController::OnActivePowerhitControl() {
  PickControllerWithIdleButtonsBase::OnActivePowerhitControl();
  // PlayIntro does the same for a player who enters the bonus by its intro.
  ICabinetManager::Instance()->DisableDash();
}

void ZazedazPreBonusPickController::Cleanup() {
  PickControllerWithIdleButtonsBase::Cleanup();
  availablePicks.clear();
  // Back to the state before a pick, so that the next round does not start with the condition of
  // the last one.
  if (pickNotMadeCondition) pickNotMadeCondition->SetPasses(true);
}

void ZazedazPreBonusPickController::OnDisabled() { ICasinoManager::Instance()->EnableCasinoHud(true, true); }

}  // namespace Games::SkelliMore
