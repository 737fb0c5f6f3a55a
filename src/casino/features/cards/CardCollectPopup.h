/*
 * Declares the popup as a view with two directions of traffic: setters bring in albums, promotion,
 * packs and wildcards, and events carry out what the player wants. currentAlbum and currentSet
 * tell which pages are open, and most handlers work on them. SetData has to come first, since it
 * creates the first album page, and without one wildcards count as unavailable. What pages created
 * later will need, such as the promotion and the wildcard count, is kept in fields here.
 */
#pragma once

#include "CardAwards.h"
#include "CardCollectFreeCoins.h"
#include "CardCollectPopupAlbum.h"
#include "CardCollectPopupSet.h"
#include "integration/casino/ProductTypes.h"

namespace Vorq::Casino {

// The player's albums: one of them with its sets, the page of a set when one is open, and over them what packs,
// wildcards and spare cards are good for. It asks for everything by its events.
class CardCollectPopup final : public PopupComponent {
 public:
  void Describe(Fields& fields) override;
  bool HasMusic() const override { return true; }
  void HandleBackKey() override;

  // May be called again and again. It takes the current album even while an archived one is on
  // screen, and sorts out which pages are concerned.
  void SetData(const CardCollectAlbumData& currentAlbum, const std::vector<CardCollectAlbumData>& archivedAlbums,
               std::int64_t nextTrade, bool wildCardTooltipWasShown);
  void SetActivePromotion(std::optional<CardCollectPromoType> type, std::optional<std::int64_t> end);
  void SetAvailableBoosterPacks(const ICardCollectModel::BoosterPacks& packs, bool storeHasPacks);
  // The number is shown as it is, but the button is active only with a count above 0 and an album
  // that is not archived.
  void SetAvailableWildcardCount(int count);
  void SetPauseViewUpdateOnTradeDuplicatesPopup(bool pause);
  // A celebration that is still there from an earlier card is replaced.
  void ShowWildCardUsedPresentation(const CardCollectCardData& card);
  void ResetAfterAlbumCollected(const CardCollectAlbumData& album);
  void ResetAfterSetCollected(const CardCollectAlbumSetData& cardSet);
  void HideAllOverlays();

  // Sent whenever the player picks a set, also when it has no new cards, so the listener has to
  // sort that out.
  Event<const std::string& /*albumId*/, int /*setIndex*/> ClearNewCardsEvent;
  Event<> LaunchCoinStoreEvent;
  Event<ProductDeliverableType, int /*count*/> OpenBoosterPackEvent;  // the player may have none of that size
  // An event in spite of its name: it reports that the tooltip has appeared, so that the listener
  // can remember it.
  Event<> SetWildCardTooltipShown;
  Event<const std::string& /*albumId*/> TradeDuplicateCardsEvent;
  Event<const std::string& /*albumId*/, int /*setIndex*/, int /*cardIndex*/> UseWildCardEvent;
  // Sent when the celebration is fully hidden. Only then should the album be refreshed, because
  // SetData passes over the open set while it runs.
  Event<> UseWildCardPresentationCompleteEvent;

 protected:
  void OnCreated() override;
  void ComponentShown() override;

 private:
  using Button = Ref<Foundation::AnalyticButton>;
  // The size is fixed from the start, the button and the counter are filled by Describe, and the
  // count by SetAvailableBoosterPacks.
  struct Pack {
    ProductDeliverableType size;
    Button open = {};
    Ref<CardCollectBoosterPack> counter = {};
    int count = 0;
  };

  // HideAllOverlays closes exactly these. A new overlay has to be added here, with the size of the
  // array, or it would stay open over the album.
  std::array<Ref<PopupComponent>, 5> Overlays() const {
    return {albumSelectPopup, boosterPackPopup, infoPopup, tradeDuplicatesPopup, wildcardInfoPopup};
  }

  // Pages

  bool ShowsAlbum(const std::string& albumId) const { return currentAlbum && currentAlbum->Data().Id == albumId; }
  // Returns null without an album id, a container or a prefab, so callers must check the result.
  Ref<CardCollectPopupAlbum> CreateAlbumPage(const CardCollectAlbumData& album);
  void ShowAlbum(const CardCollectAlbumData& album);
  void LoadAlbum(const CardCollectAlbumData& album);
  void BundleLoadedHandler(const std::string& bundleId, bool loaded);
  void AlbumHiddenHandler(Foundation::IVisualComponent& page);
  void ShowSetHandler(int setIndex);
  Ref<CardCollectPopupSet> CreateSetPage(const CardCollectAlbumSetData& cardSet);
  void HideSetPage();
  void SetHiddenHandler(CardCollectPopupSet& page);
  void CloseSetHandler();

  // Albums to choose from

  void FillAlbumList(const CardCollectAlbumData& currentAlbumData,
                     const std::vector<CardCollectAlbumData>& archivedAlbums);
  void AlbumClickHandler(Foundation::IAnalyticButton& button);

  // The bar

  bool WildcardAvailable() const;
  // Has to run after a change of the wildcard count or of the album shown, since WildcardAvailable
  // depends on both.
  void UpdateWildcardButtonState();
  void ShowWildCardTooltip();
  void ShowPackState();
  void InfoClickHandler(Foundation::IAnalyticButton&) { infoPopup->Show(); }
  void SwitchAlbumClickHandler(Foundation::IAnalyticButton&) { albumSelectPopup->Show(); }
  void TradeDuplicatesClickHandler(Foundation::IAnalyticButton&) { tradeDuplicatesPopup->Show(); }
  void WildcardInfoClickHandler(Foundation::IAnalyticButton&) { wildcardInfoPopup->Show(); }
  void BoosterPackClickHandler(Foundation::IAnalyticButton&);
  void OpenPackClickHandler(Foundation::IAnalyticButton& button);
  void OpenStoreClickHandler(Foundation::IAnalyticButton&) { LaunchCoinStoreEvent(); }
  void ConvertCardsHandler(const std::string& albumId) { TradeDuplicateCardsEvent(albumId); }
  void UseWildCardHandler(int setIndex, int cardIndex);
  void WildCardTooltipShownHandler(Foundation::IVisualComponent&) { SetWildCardTooltipShown(); }
  void WildCardHidingHandler(Foundation::IVisualComponent&);
  void WildCardHiddenHandler(Foundation::IVisualComponent&) { UseWildCardPresentationCompleteEvent(); }

  Ref<SceneObject> albumContainer, setContainer, albumSelectPopupThumbnailContainer;
  Button infoButton, openBoosterPackButton, switchAlbumButton, tradeDuplicatesButton, wildcardInfoButton;
  Ref<NotificationCount> openBoosterPackButtonNotification, tradeDuplicatesButtonNotification, wildcardNotification;
  Ref<Foundation::AnimatedComponent> wildCardTooltip, loadingSpinner;
  Ref<PopupComponent> infoPopup, wildcardInfoPopup, boosterPackPopup, albumSelectPopup;
  Ref<NotificationCount> wildcardInfoPopupNotification;
  Ref<SceneObject> boosterPackPopupStoreAvailableContainer, boosterPackPopupStoreUnavailableContainer;
  Ref<Animator> boosterPackPopupStoreStateAnimator;
  Button boosterPackPopupOpenStoreButton;
  // The order matters for the names in Describe, which go by position. Everything else looks a
  // pack up by its size or its button.
  std::array<Pack, 3> packs = {Pack{ProductDeliverableType::CardCollectBoosterPackSmall},
                               Pack{ProductDeliverableType::CardCollectBoosterPackMedium},
                               Pack{ProductDeliverableType::CardCollectBoosterPackLarge}};
  Ref<CardCollectFreeCoins> tradeDuplicatesPopup;
  Button tradeDuplicatesPopupCTAButton;  // which the popup listens to itself

  // After a change of album this is already the new page. The old one is reached only through its
  // hidden event, which destroys it.
  Ref<CardCollectPopupAlbum> currentAlbum;
  // Filled from the opening of a set until its page has finished hiding, so it can still point to
  // a page that is on its way out.
  Ref<CardCollectPopupSet> currentSet;
  // The first place is for the current album, the next ones for the archived albums, and the rest
  // for placeholders. A place is null while its prefab could not be loaded.
  std::vector<Ref<SceneObject>> albumTiles;
  std::optional<CardCollectAlbumData> queuedAlbum;  // until its bundle is there
  std::optional<CardCollectPromoType> activePromotionType;
  std::optional<std::int64_t> activePromotionEnd;
  int availableWildcardCount = 0;
  // May still be set after the celebration is over, so SetData asks whether it is shown and does
  // not go by the reference alone.
  Ref<CardCollectWildCardUsedAwardSequence> wildCardUsedAwardSequence;
  // Changes only through SetData, which brings the answer from outside.
  bool wildCardTooltipShown = false;
};

}  // namespace Vorq::Casino
