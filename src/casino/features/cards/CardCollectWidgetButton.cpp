#include "casino/features/Feature.h"
#include "casino/icons/NotificationCount.h"
#include "casino/model/features/ICardCollectModel.h"
#include "casino/widgets/CasinoWidgetButton.h"
#include "casino/widgets/ModelWidget.h"

namespace Vorq::Casino {

// Shows the album that the player fills, and what is new in it.
class CardCollectWidgetButton final : public ModelWidget<CasinoWidgetButton, ICardCollectModel> {
 public:
  void Describe(Fields& fields) override {
    CasinoWidgetButton::Describe(fields);
    fields(NAMED(albumThumbnailAnimator, notificationCount, tooltipUnlockLevelText, unlockLevelText));
    // As CardCollectWidgetTooltipMessage counts them, from its second on.
    fields("boosterPackMultipleTooltip, boosterPackSingleTooltip, cardPackBestChanceTooltip", tooltips[0], tooltips[1],
           tooltips[2]);
    fields("cardPackBetUpTooltip, duplicatesAvailableTooltip, featureLockedTooltip", tooltips[3], tooltips[4],
           tooltips[5]);
    fields("newCardsMultipleTooltip, newCardsSingleTooltip, whatsNewTooltip", tooltips[6], tooltips[7], tooltips[8]);
  }

  void ShowTooltip() override {
    if (!model) return;
    const int message = static_cast<int>(model->TooltipMessage());
    for (int i = 0; i < 9; ++i) Switch(tooltips[i], i + 1 == message);
    CasinoWidgetButton::ShowTooltip();
  }
  // Says at which level the album opens.
  bool AnswerClick() override {
    if (!OpensPanel()) ShowTooltip();
    return false;
  }
  bool OpensPanel() const override { return model && model->Unlocked(); }

 protected:
  void ModelUpdateHandler() override {
    if (notificationCount) notificationCount->SetCount(model->TooltipNotificationCount());
    const std::string level = std::to_string(model->CardCollectUnlockLevel()), album = model->CurrentAlbumData().Id;
    if (tooltipUnlockLevelText) tooltipUnlockLevelText->SetText(level);
    if (unlockLevelText) unlockLevelText->SetText(level);
    if (albumThumbnailAnimator) albumThumbnailAnimator->Play(model->Unlocked() && !album.empty() ? album : "Locked");
  }

 private:
  Ref<Animator> albumThumbnailAnimator;
  Ref<NotificationCount> notificationCount;
  Ref<PlaceholderText> tooltipUnlockLevelText;
  Ref<Foundation::TextFieldWrapper> unlockLevelText;
  std::array<Ref<SceneObject>, 9> tooltips;
};
static const Registered<CardCollectWidgetButton> registeredCardCollectWidgetButton;

}  // namespace Vorq::Casino
