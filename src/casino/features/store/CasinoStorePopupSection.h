#pragma once

#include <deque>

#include "casino/icons/VipIcon.h"
#include "casino/menus/CarouselMenu.h"
#include "casino/menus/ScrollingMenu.h"
#include "casino/shelves/CasinoStoreSaleConfiguration.h"
#include "casino/shelves/CasinoStoreStickerCardModule.h"
#include "engine/ui/GridLayoutGroup.h"
#include "foundation/layout/GridLayoutCellSizeAdjuster.h"
#include "foundation/texts/TallyMeter.h"
#include "foundation/views/AnimatedComponent.h"

namespace Vorq::Casino {

class StoreKeeper;

// One part of the store: a page of packs, a menu with the other pages, and what there is to say of a sale.
//
// The packs of a page are kept when the player turns to another one, and used again.
class CasinoStorePopupSection : public Component {
 public:
  void Describe(Fields& fields) override;

  // The page has to be shown again for the packs to change.
  void SetData(const CasinoStoreSectionData& data);
  const CasinoStoreSectionData& SectionData() const { return sectionData; }
  // Without animate the menu turns to it, too.
  virtual void ShowStoreSectionPage(CasinoStorePage page, bool animate);
  std::optional<CasinoStorePage> CurrentPage() const { return currentPage; }
  virtual void ShowLevelTooltip();
  // Nullptr where there is no more to do than to sell packs.
  virtual StoreKeeper* Keeper() { return nullptr; }
  // The back key puts away what lies over the page. False when nothing does.
  virtual bool StepBack() { return false; }
  // How many tabs stand above the section.
  void ConfigureForTopHudSectionCount(int count);
  void SetDiamondBalance(std::int64_t balance, float duration);
  void EnableScroll();
  void DisableScroll();

  // Takes the place of another one. Empty when there is no such view.
  Ref<CasinoStoreSaleMarquee> AddPromotionMarquee(const Integration::AssetData& marqueeAssetData);
  void RemovePromotionMarquee();
  const Ref<CasinoStoreSaleMarquee>& CurrentSaleMarquee() const { return currentSaleMarquee; }

  void SetStickerCard(const StickerCardData& card);
  const Ref<CasinoStoreStickerCardModule>& StickerCardModule() const { return stickerCardModule; }

  // From where diamonds fly, and to where. In the world.
  Rect DiamondBalanceBounds() const;
  const Rect& LastClickedBuyButtonBounds() const { return lastClickedBuyButtonBounds; }

  Event<CasinoStoreSection, CasinoStorePage> PageChangedEvent;  // by the player
  Event<const ProductData&, CasinoStorePopupSection&> PurchaseProductEvent;
  Event<> ShowStickerCardProgressEvent;

 protected:
  void OnCreated() override;
  void OnEnabled() override;

  virtual void CasinoStoreThumbnailClickHandler(Foundation::IAnalyticButton& button);
  virtual void CarouselMenuItemSelectedHandler(const std::string& pageId);
  virtual void ClearCurrentThumbnails(bool addToObjectPool);
  virtual void CreatePageThumbnails();
  virtual void LayoutThumbnailGrid();

  struct CasinoStorePageConfiguration : CasinoStorePageLook {
    Ref<CarouselMenuItem> MenuItem;
    int GridColumnCount = 1;
    glm::vec2 GridCellAspectRatio{1};
    void Describe(Fields& fields);
  };
  const CasinoStorePageConfiguration* FindConfiguration(CasinoStorePage page) const;

  // Without a background that of the template is seen.
  Ref<CasinoStoreThumbnail> CreateThumbnail(const Ref<CasinoStoreThumbnail>& thumbnail, SceneObject& container,
                                            const ProductData& product, const Ref<SceneObject>& background = {});
  // As many tiles beside each other, of that shape.
  void ShapeThumbnailGrid(int columns, glm::vec2 cellAspectRatio);

  Ref<SceneObject> productListContainer, marqueeContainer;
  Ref<CarouselMenu> carouselMenu;
  Rect lastClickedBuyButtonBounds;
  std::vector<Ref<CasinoStoreThumbnail>> currentThumbnails;
  std::optional<CasinoStorePage> currentPage;
  int currentlyShownGridThumbnailCount = 0;

 private:
  void ShowTabs();
  void ShowLevel();
  void SelectTab();
  void StickerCardButtonClickedHandler(Foundation::IAnalyticButton&);
  void ShowSaleMarquee();
  void ShowMarquee(const Ref<CasinoStoreSaleMarquee>& marquee);
  void ClearAllThumbnails();
  Routine LayOutAtEndOfFrame();
  Routine LayOutOnNextFrame();

  Ref<SceneObject> primaryProductContainer, secondaryProductContainer;
  Ref<TallyMeter> diamondMeter;
  Ref<VerticalScrollingMenu> scrollRect;
  std::vector<CasinoStorePageConfiguration> pageConfigurations;
  Ref<SceneObject> twoTabBackground, threeTabBackground, fourTabBackground;
  Ref<Animator> storeSectionLevelAnimator;
  Ref<Foundation::AnimatedComponent> storeSectionLevelTooltip;
  Ref<PlaceholderText> storeSectionLevelText;
  std::vector<Ref<PlaceholderText>> storeSectionLevelNextUnlockText;

  Ref<CasinoStoreStickerCardModule> stickerCardModule;
  Ref<Foundation::AnalyticButton> stickerCardButton;

  CasinoStoreSectionData sectionData;
  Ref<CasinoStoreSaleConfiguration> currentSaleConfiguration;
  Ref<CasinoStoreSaleMarquee> currentSaleMarquee;
  std::map<std::string, std::deque<Ref<CasinoStoreThumbnail>>> thumbnailObjectPool;  // by the names of the tiles
  bool clearThumbnailObjectPoolOnNextPageSwitch = false;                             // they look like a sale
};

// The coins. Whoever is in the VIP programme gets more of them.
class CasinoStorePopupSectionCoins final : public CasinoStorePopupSection {
 public:
  void Describe(Fields& fields) override;
  void UpdatePlayerVipLevel(VipLevel vipLevel) {
    if (vipIcon) vipIcon->SetVipLevel(vipLevel);
  }

 private:
  Ref<VipIcon> vipIcon;
};

}  // namespace Vorq::Casino
