#pragma once

#include "StickerCardTheme.h"
#include "casino/model/features/IStickerCardModel.h"
#include "casino/popups/PopupComponent.h"
#include "casino/texts/CountdownClock.h"
#include "casino/views/Switch.h"
#include "foundation/texts/PlaceholderText.h"
#include "foundation/texts/TallyMeter.h"

namespace Vorq::Casino {

// The player's card of stickers. The clip that shows it calls TriggerStickers, and those that are new are stuck on
// before his eyes.
class StickerCardPopup final : public PopupComponent {
 public:
  void Describe(Fields& fields) override;

  void SetData(const StickerCardData& card, int pending, int acquiredInLastPurchase, bool isRootPopup);

  enum class StickerCardState { Complete, Login, NoStickers, Prize };
  void SetState(StickerCardState state);

  void Hide() override;

  Event<> CollectEvent;
  Event<> OpenCoinStore;

 protected:
  void OnCreated() override;
  // A full card is not closed, but collected.
  void CloseClickHandler(Foundation::IAnalyticButton& button) override;

 private:
  // What the meter shows from then on; without an amount, what the card is worth.
  struct Prize {
    std::int64_t prize = -1;
    float delay = 0;  // seconds
    bool animate = false;
    void Describe(Fields& fields) { fields(NAMED(prize, delay, animate)); }
  };

  void SetPrize(Prize step);
  Routine ShowPrize(Prize step);
  void SetStickerCard(const Integration::AssetData& theme);
  void TriggerStickers();
  Routine Complete(float delay);
  bool IsFull() const { return card.StickerCount >= card.RequiredStickersToComplete; }

  void CompleteClickHandler(Foundation::IAnalyticButton&);
  void OpenStoreClickHandler(Foundation::IAnalyticButton&);

  Ref<Foundation::AnalyticButton> completeButton, openStoreButton;
  Ref<CountdownClock> countdownClock;
  Ref<TallyMeter> prizeText;
  Ref<PlaceholderNumberText> stickerReset;
  Ref<SceneObject> countdownContainer, noStickersContainer, openStoreContainer, stickersContainer;
  Ref<SceneObject> stickerCardContainer;
  float revealStickerDelay = 1, showStickerDelay = 2, tallyLinger = 2;  // seconds

  StickerCardData card;
  int pendingStickerCount = 0, stickersAcquired = 0;
  Ref<StickerCardTheme> stickerCard;
  RoutineHandle completion, prizeRoutine;
};

}  // namespace Vorq::Casino
