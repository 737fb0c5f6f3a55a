/*
 * Reads a pick reply, then turns its numbers into drawings on the tags. The forwarder replaces its
 * pick data and amounts before it tells its listeners. The text controller takes the amounts by
 * position, looks up the drawing for each, and hands it to the button at the same position.
 */
#include "PickToBonus.h"

#include "games/core/data/AnyLongAt.h"

namespace Games::BartoLindle {

using namespace DataForwarderUtility;

static const Registered<BartoLindlePickToBonusForwarder> registeredBartoLindlePickToBonusForwarder;
static const Registered<PickToBonusButtonPresentation> registeredPickToBonusButtonPresentation;
static const Registered<PickToBonusTextController> registeredPickToBonusTextController;

void BartoLindlePickToBonusForwarder::ForwardData(const INetworkData& networkData) {
  ExtractPickData(networkData);
  ExtractPickAmounts(networkData);
  // Both parts are read before either event, so a listener to the first one already finds the
  // amounts of the same reply.
  InvokeDataReceivedEvent();
  InvokeAmountsReceived();
}

void BartoLindlePickToBonusForwarder::InvokeDataReceivedEvent() {
  if (data) OnPickBonusDataReceived(IPickBonusData(*data));
}

void BartoLindlePickToBonusForwarder::ExtractPickData(const INetworkData& networkData) {
  // Without a reply the data stays empty and its event is not raised, while baseGameWin keeps its
  // last value.
  data.reset();
  if (!networkData) return;
  // A reply without PickedIndex gives a list with one -1 in it, not an empty list.
  data = {.PreviousPickedIndices = {static_cast<int>(AnyLongAt(networkData, "PickedIndex", -1))},
          .PicksRemaining = static_cast<int>(AnyLongAt(networkData, "PicksRemaining")),
          .TotalBonusWin = AnyLongAt(networkData, "TotalPickBonusWin")};
  baseGameWin = AnyLongAt(networkData, "TotalBaseGameWin");
}

void BartoLindlePickToBonusForwarder::ExtractPickAmounts(const INetworkData& networkData) {
  // If the amounts are missing the list stays empty, and the amounts event is still raised with
  // it.
  amountData.pickValues.clear();
  const INetworkData amounts = Find(networkData, "AvailablePicks", DataType::IntArray);
  if (amounts) amountData.pickValues = amounts.GetIntArrayData();
}

void PickToBonusButtonPresentation::SetupRevealText(const Ref<Sprite>& pickAmountSprite,
                                                    const Ref<Sprite>& dimSprite) const {
  for (const Ref<SpriteRenderer>& renderer : amountRenderers) {
    if (renderer && pickAmountSprite) renderer->sprite = pickAmountSprite;
  }
  for (const Ref<SpriteRenderer>& renderer : dimAmountRenderers) {
    if (renderer && dimSprite) renderer->sprite = dimSprite;
  }
}

void PickToBonusTextController::AllDataForwarded(const std::string&) {
  if (!dataForwarder) return;
  const std::vector<int>& amounts = dataForwarder->AmountData().pickValues;
  for (int i = 0; i < std::ssize(amounts); ++i) SetPickValue(i, std::to_string(amounts[static_cast<size_t>(i)]));
}

void PickToBonusTextController::SetPickValue(int pickIndex, const std::string& pickDisplay) {
  if (pickIndex < 0 || pickIndex >= std::ssize(pickButtons)) return;
  // The match is by text, so 3 finds an entry written "3" but not "03". Without a match the tag
  // keeps its sprites.
  const auto found = std::ranges::find(pickAmounts, pickDisplay, &PickAmountSprite::amount);
  const auto& button = pickButtons[static_cast<size_t>(pickIndex)];
  if (found != pickAmounts.end() && button) button->SetupRevealText(found->sprite, found->dimSprite);
}

}  // namespace Games::BartoLindle
