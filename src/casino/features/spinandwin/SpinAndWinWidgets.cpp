#include "casino/features/Feature.h"
#include "casino/model/features/IPromoSpinAndWinModel.h"
#include "casino/views/BaseProgressBar.h"
#include "casino/widgets/CasinoWidgetButton.h"
#include "casino/widgets/CasinoWidgetPanel.h"
#include "casino/widgets/ModelWidget.h"
#include "engine/text/Format.h"

namespace Vorq::Casino {

// Counts the spins up to the next prize.
class PromoSpinAndWinWidgetButton final : public ModelWidget<CasinoWidgetButton, IPromoSpinAndWinModel> {
 public:
  void Describe(Fields& fields) override {
    CasinoWidgetButton::Describe(fields);
    fields(NAMED(progressText, tooltipCountdownClock));
  }

  void ShowTooltip() override {
    if (!model) return;
    CountDown(tooltipCountdownClock, model->PromotionExpiryTime());
    ShowProgress();
    CasinoWidgetButton::ShowTooltip();
  }
  bool AnswerClick() override {
    ShowTooltip();
    return false;
  }

 protected:
  void ModelUpdateHandler() override {
    if (const auto expiry = model->PromotionExpiryTime()) SetCountdownTime(*expiry);
    ShowProgress();
  }

 private:
  void ShowProgress() {
    progressText->SetText(std::to_string(model->SpinCount()) + "/" + std::to_string(model->SpinTarget()));
  }

  Ref<Foundation::TextFieldWrapper> progressText;
  Ref<CountdownClock> tooltipCountdownClock;
};
static const Registered<PromoSpinAndWinWidgetButton> registeredPromoSpinAndWinWidgetButton;

// The same as a bar that each spin fills a little further.
class PromoSpinAndWinWidgetPanel final : public ModelWidget<CasinoWidgetPanel, IPromoSpinAndWinModel> {
 public:
  void Describe(Fields& fields) override {
    CasinoWidgetPanel::Describe(fields);
    fields(NAMED(progressAnimator, progressBar, progressText, initialProgressText));
  }

 protected:
  void ModelUpdateHandler() override {
    const int spins = model->SpinCount(), target = model->SpinTarget();
    progressBar->SetProgressBar(model->CurrentProgress(), 0.1f, true);
    const std::string text = ReplaceAll(initialProgressText, "%DT1%", std::to_string(spins));
    progressText->SetText(ReplaceAll(ReplaceAll(text, "%DT2%", std::to_string(target)), "\\n", "\n"));
    if (spins > 0) progressAnimator->Play(spins == 1 ? "FirstSpin" : spins == target ? "SpinsFull" : "SpinAdded");
  }

 private:
  Ref<Animator> progressAnimator;
  Ref<BaseProgressBar> progressBar;
  Ref<Foundation::TextFieldWrapper> progressText;
  std::string initialProgressText;  // "%DT1%" of "%DT2%" spins
};
static const Registered<PromoSpinAndWinWidgetPanel> registeredPromoSpinAndWinWidgetPanel;

}  // namespace Vorq::Casino
