#pragma once

#include "CardCollectCard.h"
#include "casino/buttons/BackKey.h"
#include "casino/popups/PopupCTAComponent.h"

// How the player is shown what his cards have brought.
namespace Vorq::Casino {

// Holds one card while it flies in.
class DuplicateCardContainer final : public Foundation::AnimatedComponent {
 public:
  void Describe(Fields& fields) override;

  // The cards lie like a loose pile.
  Ref<CardCollectCard> SetCard(const CardCollectCardData& card);

 private:
  Ref<SceneObject> cardContainer;
};

// The spare cards that were traded fly in one after the other, while their coins are counted. A tap ends that.
class DuplicateCardsAwardSequencePopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override;

  void SetCardCollectDuplicateCardsSequence(const std::vector<CardCollectCardData>& cards, std::int64_t reward);

  using PopupCTAComponent::Show;
  void Show(bool autoHide) override;
  void HandleBackKey() override {
    if (!ClickByBackKey(collectButton)) ClickByBackKey(skipButton);
  }

 protected:
  void OnCreated() override;
  void Update() override;

 private:
  void PlaySequence();
  void Skip();
  Routine ShowCard(Ref<DuplicateCardContainer> card, float delay);
  Routine StartTally();
  void CardShownHandler(Foundation::IVisualComponent& card);
  void BalanceSetHandler();
  void CollectClickHandler(Foundation::IAnalyticButton&) { Hide(); }
  void SkipClickHandler(Foundation::IAnalyticButton&) { Skip(); }

  Ref<SceneObject> cardCollectDuplicateCardsContainer;
  Ref<Foundation::AnalyticButton> collectButton, skipButton;
  float showCardStartDelay = 1, showCardDelay = 0.5f, tallyStartDelay = 0.75f, tallyLinger = 2;  // seconds
  Ref<TallyMeter> tallyMeter;

  std::vector<CardCollectCardData> duplicateCards;
  std::int64_t tallyAmount = 0;
  bool isCardCollectDuplicateCardsSequence = false;
  bool stopAnimation = false;  // all is counted
  std::vector<Ref<DuplicateCardContainer>> cardContainers;
};

// The card that a wildcard has become.
class CardCollectWildCardUsedAwardSequence final : public Foundation::AnimatedComponent, public virtual IBackKeyView {
 public:
  void Describe(Fields& fields) override;

  void SetData(const CardCollectCardData& card);
  const CardCollectCardData& CardData() const { return cardData; }

  using AnimatedComponent::Show;
  void Show(bool autoHide) override;
  void Hide() override;
  void HandleBackKey() override { ClickByBackKey(collectButton); }

 protected:
  void OnCreated() override;

 private:
  void CollectClickHandler(Foundation::IAnalyticButton&) { Hide(); }

  Ref<ScreenDim> background;
  Ref<CardCollectCard> card;
  Ref<Foundation::AnalyticButton> collectButton;
  CardCollectCardData cardData;
};

// A set or an album is complete, and its coins wait for the player.
class CardCollectPendingRewardPopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override;

  void SetActivePromotion(std::optional<CardCollectPromoType> type);
  using PopupCTAComponent::SetData;
  void SetData(const CardCollectAlbumData& album);
  void SetData(const CardCollectAlbumSetData& cardSet);

  // Which of them it is about.
  const std::optional<CardCollectAlbumData>& Album() const { return albumData; }
  const std::optional<CardCollectAlbumSetData>& Set() const { return setData; }

 protected:
  void OnEnabled() override;

 private:
  SceneObject* IconContainer(int index) const;

  std::vector<Ref<SceneObject>> iconContainers;
  KeptState promoState;
  std::optional<CardCollectAlbumData> albumData;
  std::optional<CardCollectAlbumSetData> setData;
};

}  // namespace Vorq::Casino
