#pragma once

#include "casino/icons/NotificationCount.h"
#include "casino/model/features/ICardCollectModel.h"
#include "casino/views/Switch.h"
#include "foundation/buttons/SkinnableButton.h"

namespace Vorq::Casino {

// A card, wherever one is seen. Its picture shows once the player has it.
class CardCollectCard final : public Foundation::AnimatedButton {
 public:
  // A new view of a card in that place. Empty when there is no template for it.
  static Ref<CardCollectCard> CreateIn(SceneObject& place);

  void Describe(Fields& fields) override;
  void Enable() override;
  void Disable() override;

  void SetData(const CardCollectCardData& card);
  const CardCollectCardData& Data() const { return data; }
  // A card that the player lacks shows that he could have it now.
  void SetWildcardAvailable(bool available);

  void ConfigureForAwardSequence();
  void ConfigureForPendingRewardPopup();

 protected:
  void OnEnabled() override;

 private:
  void ShowPicture();
  void ShowHighlight() { Switch(wildcardHighlight, wildcardAvailable && data.CollectCount == 0); }

  Ref<SceneObject> cardImageContainer, newCardFlag, wildcardHighlight, wildcardClickToOpenBadge;
  KeptState collectedState, promoState;
  Ref<NotificationCount> duplicateNotification;
  Ref<Foundation::TextFieldWrapper> nameText;
  std::vector<Ref<SceneObject>> rarityStates;  // from the commonest on

  CardCollectCardData data;
  Ref<SceneObject> picture;
  Integration::AssetData pictured;
  bool wildcardAvailable = false;
};

// The packs of one size: how many the player has. All of them beat in time.
class CardCollectBoosterPack final : public Component {
 public:
  void Describe(Fields& fields) override;

  // The pack may show the promotion under which it was found.
  void SetData(int count, const std::string& promotion = {});

 protected:
  void OnCreated() override;
  void OnEnabled() override;

 private:
  void ShowCount() const;

  Ref<NotificationCount> notificationCount;
  Ref<Animator> countStateAnimator;
  KeptState promoState;
  std::string countState;
};

}  // namespace Vorq::Casino
