#include "PaymentSheet.h"

#include "casino/model/ICasinoModel.h"
#include "casino/model/features/IPiggyBankModel.h"
#include "engine/input/Input.h"
#include "foundation/formats/CoinUtils.h"

namespace App {

using namespace Vorq::Casino;

static const Registered<PaymentSheet> registeredPaymentSheet;

// "18 Bingo Balls", "Piggy Bank"
static std::string NameOf(const ProductDeliverableData& goods, ProductDeliverableType type) {
  std::string name = goods.Value > 1 ? Integration::CoinUtils::ConvertNumberToCoinString(goods.Value) : "";
  for (const char letter : ProductDeliverableTypes::ConvertProductDeliverableTypeEnumToString(type)) {
    if (letter >= 'A' && letter <= 'Z' && !name.empty()) name += ' ';
    name += letter;
  }
  return name;
}

void PaymentSheet::OnCreated() {
  payButton->ClickEvent.Add(this, &PaymentSheet::PayHandler);
  cancelButton->ClickEvent.Add(this, &PaymentSheet::CancelHandler);
}

void PaymentSheet::Ask(const std::string& storeId, Answer whoAsks) {
  answer = std::move(whoAsks);
  // A real app store has a catalogue of its own. It says the same. What is in the piggy bank only its model knows.
  const ProductData bank = ICasinoModel::Instance()->PiggyBankModel()->ProductData();
  const ProductData* const offered = bank.StoreId == storeId ? &bank : ProductData::Offered(storeId);
  price->text = offered ? offered->Price : "";
  product->text = storeId;
  if (offered && !offered->Deliverables.empty()) {
    // What the pack is called after: the coins, not the cards that come along.
    const auto& [type, goods] =
        *std::ranges::max_element(offered->Deliverables, {}, [](const auto& each) { return each.second.Value; });
    product->text = NameOf(goods, type);
  }
  Owner().SetActive(true);
}

// Late in the frame, so that all others who hear the back key still find the purchase open, and leave it to the sheet.
void PaymentSheet::LateUpdate() {
  if (Input::Pressed(Key::Escape)) Close(false);
}

void PaymentSheet::Close(bool pays) {
  Owner().SetActive(false);
  if (const Answer asked = std::exchange(answer, nullptr)) asked(pays);
}

}  // namespace App
