#pragma once

#include "CardCollectCard.h"
#include "casino/popups/PopupComponent.h"
#include "casino/texts/CountdownClock.h"

namespace Vorq::Casino {

// Trades all spare cards of the album for coins, now and then.
class CardCollectFreeCoins final : public PopupComponent {
 public:
  void Describe(Fields& fields) override;

  void SetData(const CardCollectAlbumData& album, std::int64_t nextTrade);
  // What is traded stays in sight until its coins are counted.
  void SetPauseViewUpdate(bool pause) { pauseViewUpdate = pause; }

  Event<const std::string& /*albumId*/> ConvertCardsToCoins;

 protected:
  void OnCreated() override;

 private:
  void ShowCards(const std::vector<CardCollectCardData>& duplicates);
  void ShowTime(std::int64_t nextTrade);
  void OpenTrade(bool isOpen);
  void ConvertClickHandler(Foundation::IAnalyticButton&);

  Ref<Foundation::AnalyticButton> convertNowButton;
  Ref<CountdownClock> countdownToAvailability;
  Ref<SceneObject> countdownToAvailabilityContainer, duplicatesAvailableContainer, duplicatesNotAvailableContainer;
  std::vector<Ref<SceneObject>> duplicateCardContainers;
  Ref<Foundation::TextFieldWrapper> duplicateCardsText;

  std::string currentAlbumId;
  std::vector<Ref<CardCollectCard>> cards;
  bool pauseViewUpdate = false;
};

}  // namespace Vorq::Casino
