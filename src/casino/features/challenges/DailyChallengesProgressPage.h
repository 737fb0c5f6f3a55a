#pragma once

#include "DailyChallengeViews.h"

namespace Vorq::Casino {

// The challenges of one set, with their chest and the days in a row.
class DailyChallengesProgressPage final : public Component {
 public:
  void Describe(Fields& fields) override;

  void Init(const IDailyChallengesModel& model);
  void UpdateView(const IDailyChallengesModel& model);
  // Every view has started, and can be seen.
  bool IsInitialized() const { return isInitialized; }

  void PlayChestAnimation(const std::string& stateName, std::optional<std::int64_t> coinAmount);
  void SetBalance(std::int64_t coinAmount) { chest->SetBalance(coinAmount); }
  void ShowTooltip() { dailyChallengeStreak->ShowTooltip(); }

  Event<const std::string& /*taskId*/> OnChallengeCollect;
  Event<> OnCollect;
  Event<const Rect&> OnCollectButtonBounds, OnSkipButtonBounds;
  Event<> OnOk;
  Event<const std::string& /*gameId*/> OnPlayGame;
  Event<DailyChallengeVisitLocation> OnVisitLocation;
  Event<const ProductData&> SkipChallenge;

 protected:
  void OnCreated() override;

 private:
  // A view for each challenge, as many as there are places.
  void BuildMissingItems(const IDailyChallengesModel& model);
  void ItemInitializedHandler();
  void ItemCollectHandler(const std::string& taskId, DailyChallengeItem& item);
  void ItemSkipHandler(const ProductData& product, DailyChallengeItem& item);
  void CollectHandler(Foundation::IAnalyticButton& button);
  void OkHandler() { OnOk(); }

  std::vector<Ref<SceneObject>> dailyChallengeContainers;
  DailyChallengeSetType dailyChallengeSetType = DailyChallengeSetType::Original;
  Ref<DailyChallengeStreak> dailyChallengeStreak;
  Ref<DailyChallengesProgressChest> chest;
  Ref<DailyChallengesProgressCompleteMessage> completeMessage;
  Ref<Foundation::AnalyticButton> collectButton;

  std::vector<Ref<DailyChallengeItem>> dailyChallengeItems;
  size_t challengesInitialized = 0;
  bool isInitialized = false;
};

}  // namespace Vorq::Casino
