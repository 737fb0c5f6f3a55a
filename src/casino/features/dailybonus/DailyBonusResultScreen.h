#pragma once

#include "casino/buttons/Checkbox.h"
#include "casino/icons/VipIcon.h"
#include "casino/model/features/IDailyBonusModel.h"
#include "foundation/buttons/AnalyticButton.h"
#include "foundation/texts/TallyMeter.h"
#include "foundation/views/AnimatedComponent.h"

namespace Vorq::Casino {

// One of the reasons why the wheel has paid more than its wedge says.
class DailyBonusResultScreenModule : public Component {
 public:
  void Describe(Fields& fields) override;
  virtual void SetResultData(const DailyBonusResultData& result) = 0;

 protected:
  void SetCoinsAwarded(double coins);

 private:
  Ref<Foundation::TextFieldWrapper> coinAwardTextField, noCoinAwardTextField;
  std::string initialCoinAwardText, initialNoCoinAwardText;  // "+%DT%"
};

// Many days in a row.
class DailyBonusResultScreenStreakModule final : public DailyBonusResultScreenModule {
 public:
  void Describe(Fields& fields) override;
  void SetResultData(const DailyBonusResultData& result) override;

 private:
  Ref<Foundation::TextFieldWrapper> currentStreakText, maximumStreakText, maximumStreakDisclaimerText;
  std::string initialMaximumStreakDisclaimerText;
};

class DailyBonusResultScreenVipModule final : public DailyBonusResultScreenModule {
 public:
  void Describe(Fields& fields) override;
  void SetResultData(const DailyBonusResultData& result) override;

 private:
  Ref<Foundation::TextFieldWrapper> bonusPercentText;
  std::string initialBonusPercent;
  std::vector<Ref<VipIcon>> vipIcons;
};

// Friends who play here, too. Whoever is not connected with them may do it now.
class DailyBonusResultScreenFriendModule final : public DailyBonusResultScreenModule {
 public:
  void Describe(Fields& fields) override;
  void SetResultData(const DailyBonusResultData& result) override;

  Event<> FacebookConnectEvent;

 protected:
  void OnEnabled() override;

 private:
  void ConnectClickHandler(Foundation::IAnalyticButton&);

  Ref<SceneObject> facebookConnectedContainer, facebookNotConnectedContainer;
  Ref<Foundation::TextFieldWrapper> playingFriendsText, maximumPlayingFriendsText, coinsPerFriendText;
  std::string initialMaximumPlayingFriendsText, initialCoinsPerFriendText;
  Ref<Foundation::AnalyticButton> facebookConnectButton;
};

// Counts up what the wheel has brought, and says why.
class DailyBonusResultScreen final : public Foundation::AnimatedComponent {
 public:
  void Describe(Fields& fields) override;

  void SetDailyBonusResult(const DailyBonusResultData& result);
  Rect CollectButtonBounds() const { return collectButton->Owner().EnsureRect().WorldRect(); }

  Event<> CollectBonusEvent;
  Event<> FacebookConnectEvent;

 protected:
  void OnEnabled() override;

 private:
  void FacebookConnectHandler() { FacebookConnectEvent(); }
  // Its clip says when.
  void StartTallyTotalAmount();
  void CollectClickHandler(Foundation::IAnalyticButton&);
  bool Share();
  void ContentSharedHandler(const std::string&);

  Ref<Foundation::AnalyticButton> collectButton;
  Ref<TallyMeter> tallyMeter;
  Ref<Checkbox> shareCheckbox;
  Ref<DailyBonusResultScreenStreakModule> streakModule;
  Ref<DailyBonusResultScreenVipModule> vipModule;
  Ref<DailyBonusResultScreenFriendModule> friendModule;
  DailyBonusResultData dailyBonusResultData;
};

}  // namespace Vorq::Casino
