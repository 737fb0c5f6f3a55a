#pragma once

#include "CasinoStoreSaleMarquee.h"
#include "CasinoStoreThumbnail.h"

namespace Vorq::Casino {

// How the packs of one page look. The first two may have places of their own; the others stand in a grid and take the
// templates in turn.
struct CasinoStorePageLook {
  std::string PageIdString;  // the server's name for the page
  Ref<CasinoStoreThumbnail> PrimaryThumbnailTemplate, SecondaryThumbnailTemplate;
  Ref<SceneObject> PrimaryThumbnailBackgroundTemplate, SecondaryThumbnailBackgroundTemplate;
  std::vector<Ref<CasinoStoreThumbnail>> ListThumbnailTemplates;
  std::vector<Ref<SceneObject>> ListThumbnailBackgroundTemplates;

  void Describe(Fields& fields);
  Casino::CasinoStorePage CasinoStorePage() const {
    return CasinoStorePages::ConvertCasinoStoreSectionStringToEnum(PageIdString);
  }
};

// What a part of the store looks like during a sale. The server names it with the sale.
class CasinoStoreSaleConfiguration final : public Component {
 public:
  void Describe(Fields& fields) override;

  // Nullptr when the sale leaves the page as it is.
  const CasinoStorePageLook* FindPage(CasinoStorePage page) const;
  const Ref<Casino::CasinoStoreSaleMarquee>& CasinoStoreSaleMarquee() const { return saleMarqueeTemplate; }
  const Ref<ProductDetailsSecondaryDeliverablesModule>& SecondaryDeliverableModuleTemplate() const {
    return secondaryDeliverableModuleOverride;
  }

  // The pack that players are offered who are out of coins: in a popup, or in a toast beside the game. During a sale it
  // looks like one.
  enum class CrashOutBundle { Popup, Toast };
  static Ref<CasinoStoreThumbnail> CrashOutTemplate(const CasinoStoreSectionData& coinStore, CrashOutBundle place);

 private:
  Ref<Casino::CasinoStoreSaleMarquee> saleMarqueeTemplate;
  Ref<ProductDetailsSecondaryDeliverablesModule> secondaryDeliverableModuleOverride;
  Ref<CasinoStoreThumbnail> crashOutPopupBundleTemplate, crashOutToastBundleTemplate;
  std::vector<CasinoStorePageLook> pageConfigurations;
};

}  // namespace Vorq::Casino
