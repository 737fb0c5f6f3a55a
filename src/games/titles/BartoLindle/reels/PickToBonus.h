/*
 * Declares the data and the drawings for a pick whose tags hide small numbers. The forwarder keeps
 * the last reply for those who ask and raises events for those who listen. The text controller
 * joins the two lists set in the scene: the buttons by tag, and the drawings by the number they
 * show.
 */
#pragma once

#include "games/bonuses/picks/flows/PickBonusDataForwarder.h"
#include "games/core/data/IDataForwardedListener.h"

// Price tags without a price: under one of them is written how many things the player may take.
namespace Games::BartoLindle {

using namespace Shared;

class BartoLindlePickToBonusForwarder : public Component, public virtual IPickBonusDataForwarder {
 public:
  struct PickToBonusAmountData {
    std::vector<int> pickValues;  // by the tag
  };

  void ForwardData(const INetworkData& networkData) override;
  // Empty before the first reply and after an empty one, so test it before use.
  const std::optional<IPickBonusData>& Data() const override { return data; }
  const PickToBonusAmountData& AmountData() const { return amountData; }
  std::int64_t BaseGameWin() const { return baseGameWin; }  // before the pick

  Event<const PickToBonusAmountData&> OnAmountDataReceived;

 protected:
  virtual void InvokeDataReceivedEvent();
  // Listeners get a temporary copy. One who needs it after the call must copy it, not keep the
  // reference.
  virtual void InvokeAmountsReceived() { OnAmountDataReceived(PickToBonusAmountData(amountData)); }

 private:
  void ExtractPickData(const INetworkData& networkData);
  void ExtractPickAmounts(const INetworkData& networkData);

  std::optional<IPickBonusData> data;
  PickToBonusAmountData amountData;
  std::int64_t baseGameWin = 0;
};

class PickToBonusButtonPresentation : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(amountRenderers, dimAmountRenderers)); }
  void SetupRevealText(const Ref<Sprite>& pickAmountSprite, const Ref<Sprite>& dimSprite) const;

  // All renderers of one list get the same drawing, one list for the normal look and one for the
  // dim.
  std::vector<Ref<SpriteRenderer>> amountRenderers, dimAmountRenderers;
};

// The numbers are drawings.
class PickToBonusTextController : public Component, public virtual IAllDataForwardedListener {
 public:
  struct PickAmountSprite {
    void Describe(Fields& fields) { fields(NAMED(amount, sprite, dimSprite)); }

    // Has to be written just as std::to_string writes the number, without signs or spaces around
    // it.
    std::string amount;
    Ref<Sprite> sprite, dimSprite;
  };

  void Describe(Fields& fields) override { fields(NAMED(dataForwarder, pickButtons, pickAmounts)); }
  void AllDataForwarded(const std::string& command) override;
  void SetPickValue(int pickIndex, const std::string& pickDisplay);

  Ref<BartoLindlePickToBonusForwarder> dataForwarder;
  std::vector<Ref<PickToBonusButtonPresentation>> pickButtons;
  std::vector<PickAmountSprite> pickAmounts;
};

}  // namespace Games::BartoLindle
