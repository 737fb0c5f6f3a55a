#pragma once

#include "casino/features/Feature.h"
#include "casino/model/features/IVipRewardsModel.h"
#include "casino/views/BaseProgressBar.h"
#include "foundation/views/ReversableAnimatedComponent.h"

namespace Vorq::Casino::Vip {

// Explanations behind small buttons. One is open at a time, until the player touches something else.
class ToolTips final : public Component {
 public:
  void Describe(Fields& fields) override;

  void HideTips(const Foundation::AnimatedComponent* except = nullptr);

 protected:
  void OnCreated() override;
  void Update() override;

 private:
  void DownHandler(Foundation::AnimatedComponent& tip);
  void ClickHandler(const Foundation::AnimatedComponent& tip);
  Routine HideLater();

  std::vector<Ref<Foundation::AnalyticButton>> buttons;
  std::vector<Ref<Foundation::AnimatedComponent>> tips;  // one for each of them
  int timeToHideTip = 6;                                 // seconds
  bool shownThisFrame = false;
  RoutineHandle hiding;
};

// Where the player stands on his way to the next tier.
class Status final : public Component {
 public:
  void Describe(Fields& fields) override;

  void SetVipProgress(VipLevel vipLevel, std::int64_t currentVipPoints, std::int64_t nextLevelVipPoints);

  Event<> OnCoinOffer;
  Event<> OnSeeYourBenefits;

 protected:
  void OnCreated() override;

 private:
  void ShowCoinOffers();

  Ref<BaseProgressBar> progressBar;
  Ref<PlaceholderText> totalPoints;  // of those who have nothing more to reach
  Ref<Foundation::AnalyticButton> seeYourBenefits;
  std::vector<Ref<SceneObject>> vipStatusItems;  // one for each tier
  std::vector<Ref<Foundation::AnalyticButton>> coinOffers;
};

// What one tier is worth.
class VipTier final : public Component {
 public:
  void Describe(Fields& fields) override;

  void SetVipTier(const VipLevelData& levelData);
  // It is the player's own.
  void ShowHighlight(bool show);

 private:
  std::vector<Ref<SceneObject>> highlights;
  Ref<Foundation::TextFieldWrapper> coinPackagesText, inviteBonusText, vipPointsText, emailGiftsText;
  Ref<Foundation::TextFieldWrapper> friendsGiftsText, dailyBonusText, freeCoinBonusText, fanPageBonusText;
};

// The table of all tiers, a few on each page.
class Rewards final : public Component {
 public:
  void Describe(Fields& fields) override;

  void SetVipLevel(VipLevel level);
  void SetVipRewardsData(const IVipRewardsModel& model);
  void GoToPage(int page);

 protected:
  void OnCreated() override;
  void OnEnabled() override;

 private:
  Ref<SceneObject> blackDiamondMask;  // over what only the very best may see
  Ref<Animator> pageAnimator;         // "VipRewards_Page1" and so on
  std::vector<Ref<Foundation::AnalyticButton>> pager;
  Ref<Foundation::AnalyticButton> pagerNext, pagerPrevious;
  Ref<ToolTips> toolTips;
  std::vector<Ref<VipTier>> vipTiers;
  int currentPage = 0;
  VipLevel currentVipLevel = VipLevel::Bronze;
};

// The best players have somebody of their own to write to.
class CasinoHost final : public Component {
 public:
  void Describe(Fields& fields) override;

  void SetVipLevel(VipLevel level);
  static void Write();

 protected:
  void OnCreated() override;

 private:
  Ref<Foundation::AnalyticButton> emailCasinoHost;
  Ref<Foundation::TextFieldWrapper> emailCasinoHostText;
  Ref<SceneObject> diamond, blackDiamond;
};

// All about the VIP programme, on three tabs.
class VipRewardsPopup final : public PopupComponent {
 public:
  void Describe(Fields& fields) override;

  Event<> CoinOfferClickEvent;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void StatusTabClickHandler();
  void RewardsTabClickHandler();
  void CasinoHostTabClickHandler();
  void Open(const Component& view);
  void PlayerModelUpdateHandler();
  void VipRewardsUpdateHandler();

  Ref<CasinoHost> casinoHost;
  Ref<Rewards> rewards;
  Ref<Status> status;
  Ref<Foundation::AnalyticButton> casinoHostTab, rewardsTab, statusTab;
  Ref<ToolTips> casinoHostTabLock;
  Ref<IPlayerModel> playerModel;
  Ref<IVipRewardsModel> vipRewardsModel;
};

}  // namespace Vorq::Casino::Vip
