#pragma once

#include "CardCollectCard.h"
#include "CardCollectThumbnails.h"
#include "foundation/views/AnimatedComponent.h"

namespace Vorq::Casino {

// The page of a set: its cards, and what they are worth together. A tap brings a card to the front, where the player
// reads what it says, or how to get it.
class CardCollectPopupSet final : public Component {
 public:
  static constexpr char animationShow[] = "Show";
  static constexpr char animationHide[] = "Hide";

  void Describe(Fields& fields) override;

  void SetData(const CardCollectAlbumSetData& cardSet);
  const CardCollectAlbumSetData& Data() const { return data; }
  // One card has changed, and shows it now.
  void UpdateCardData(const CardCollectCardData& card);
  void SetWildcardAvailable(bool available);
  void SetActivePromotion(std::optional<CardCollectPromoType> type);
  // The way in or out. One that it hears while it is switched off follows as soon as it is on.
  void PlayTransitionAnimation(const std::string& name);
  // The card in front goes back to the others first.
  void HandleBackKey() const;

  Event<> CloseSetEvent;
  Event<CardCollectPopupSet&> SetHiddenEvent;
  Event<int /*setIndex*/, int /*cardIndex*/> UseWildCardEvent;

 protected:
  void OnCreated() override;
  void OnEnabled() override;

 private:
  void ShowPrize();
  void ShowCard(CardCollectCardData card);
  // What the card in front offers.
  void ShowDetail(const CardCollectCardData& card);
  void RefreshDetail();
  Ref<CardCollectCard> CardAt(int index) const;
  void HideAnimationComplete() { SetHiddenEvent(*this); }

  void CardClickHandler(Foundation::IAnalyticButton& button);
  void DetailCloseClickHandler(Foundation::IAnalyticButton&);
  void CloseClickHandler(Foundation::IAnalyticButton&) { CloseSetEvent(); }
  void UseWildCardClickHandler(Foundation::IAnalyticButton&);

  Ref<Foundation::AnalyticButton> closeButton, cardDetailCloseButton, useWildCardButton;
  Ref<Animator> transitionAnimator;
  Ref<CardCollectSetThumbnail> headerThumbnail;
  KeptState prizeState, promoState;
  Ref<Foundation::TextFieldWrapper> coinAwardRegularText, coinAwardText, cardDetailDescription;
  Ref<Foundation::AnimatedComponent> cardDetailAnimator;
  Ref<SceneObject> cardDetailDescriptionContainer, cardDetailInstructionsContainer;
  std::vector<Ref<Animator>> cardContainers;  // by the index of the card

  CardCollectAlbumSetData data;
  std::vector<Ref<CardCollectCard>> cards;  // likewise
  std::optional<int> currentCardIndex;      // of the card in front
  std::string queuedTransition;
  bool wildCardAvailable = false;
};

}  // namespace Vorq::Casino
