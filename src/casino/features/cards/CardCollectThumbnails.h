#pragma once

#include "casino/icons/NotificationCount.h"
#include "casino/model/features/ICardCollectModel.h"
#include "casino/views/Switch.h"
#include "foundation/buttons/SkinnableButton.h"

namespace Vorq::Casino {

// The way to a set of cards on the page of its album, and the head of the set's own page.
class CardCollectSetThumbnail final : public Foundation::AnimatedButton {
 public:
  // A new one in that place, from the album's own bundle. Empty when it has none for that set.
  static Ref<CardCollectSetThumbnail> CreateIn(SceneObject& place, const std::string& albumBundle, int setIndex);

  void Describe(Fields& fields) override;

  void SetData(const CardCollectAlbumSetData& cardSet);
  const CardCollectAlbumSetData& Data() const { return data; }
  // The state in which it shows a promotion. Empty for none. A set that pays no more has none.
  void SetPromoId(const std::string& id) {
    promoState.Set(id.empty() || data.Complete || data.Archived ? "Default" : id);
  }
  void ConfigureForPendingRewardPopup();

 protected:
  void OnEnabled() override;

 private:
  Ref<NotificationCount> collectCount;
  Ref<SceneObject> completeStateOverlay;
  Ref<Foundation::TextFieldWrapper> setNameText, cardsCollectedText;
  KeptState promoState;
  CardCollectAlbumSetData data;
};

// An album among those that the player may look at.
class CardCollectAlbumThumbnail final : public Foundation::AnimatedButton {
 public:
  void Describe(Fields& fields) override;

  void SetData(const CardCollectAlbumData& album);
  const CardCollectAlbumData& Data() const { return data; }

 private:
  Ref<NotificationCount> completeCount;
  CardCollectAlbumData data;
};

}  // namespace Vorq::Casino
