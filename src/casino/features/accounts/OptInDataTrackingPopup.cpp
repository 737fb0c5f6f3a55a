#include "base/commands/players/Account.h"
#include "casino/features/Feature.h"
#include "casino/services/proxies/IIntegratedAdsProxy.h"
#include "casino/views/ScreenDim.h"
#include "engine/text/Format.h"
#include "integration/INetworkManager.h"
#include "network/requests/account/IDFAOptInRequest.h"

namespace Vorq::Casino {

static const PlainServerEvent question(ServerCommands::TriggerIdfaOptInPopup,
                                       {.priority = EventPriority::TriggerIdfaOptInPopup,
                                        .view = "casino_mobile/Popup_Onboarding_OptInDataTracking"});

// Explains on a few pages what adverts are made for, and asks whether they may go by what the player does.
class OptInDataTrackingPopup final : public PopupComponent {
 public:
  void Describe(Fields& fields) override {
    PopupComponent::Describe(fields);
    fields(NAMED(continueButton, imInterestedButton, maybeLaterButton, noThanksButton, tutorialButtons));
    fields(NAMED(tutorialAnimator, optInDataTrackingDialog, screenDim));
  }

  Event<IDFAActionType> SendIDFAOptInRequest;

 protected:
  using Button = Foundation::IAnalyticButton;

  void OnCreated() override {
    PopupComponent::OnCreated();
    continueButton->ClickEvent.Add(this, &OptInDataTrackingPopup::ContinueHandler);
    imInterestedButton->ClickEvent.Add(this, &OptInDataTrackingPopup::InterestedHandler);
    maybeLaterButton->ClickEvent.Add(this, &OptInDataTrackingPopup::MaybeLaterHandler);
    noThanksButton->ClickEvent.Add(this, &OptInDataTrackingPopup::NoThanksHandler);
    for (const auto& button : tutorialButtons) {
      const std::string& name = button->Owner().name;
      if (!name.starts_with(pageButton)) continue;
      const int page = std::atoi(name.c_str() + pageButton.size());
      button->ClickEvent.Add({this, [this, page](Button&) { Play(page); }});
    }
    optInDataTrackingDialog->SetActive(false);
    optInDataTrackingDialog->ComponentHidingEvent.Add(this, &OptInDataTrackingPopup::DialogHidingHandler);
    optInDataTrackingDialog->ComponentHiddenEvent.Add(this, &OptInDataTrackingPopup::DialogHiddenHandler);
    if (screenDim) screenDim->SetActive(false);
  }
  void CloseClickHandler(Button& button) override {
    SendIDFAOptInRequest(IDFAActionType::MaybeLater);
    PopupComponent::CloseClickHandler(button);
  }

 private:
  static constexpr int LastTutorialIndex = 4;
  static constexpr std::string_view pageButton = "Button_Pagination";  // with the number of the page behind it

  void Play(int page) {
    tutorialIndex = page + 1;
    const auto& animator = tutorialAnimator ? tutorialAnimator : componentAnimator;
    if (animator) animator->Play("Tutorial0" + std::to_string(page));
  }
  void Answer(IDFAActionType answer) {
    SendIDFAOptInRequest(answer);
    Hide();
  }
  void ContinueHandler(Button&) {
    if (tutorialIndex <= LastTutorialIndex) return Play(tutorialIndex);
    if (screenDim) screenDim->Show();
    optInDataTrackingDialog->Show();
  }
  // The device would ask now. This one has nothing to ask.
  void InterestedHandler(Button&) { Hide(); }
  void MaybeLaterHandler(Button&) { Answer(IDFAActionType::MaybeLater); }
  void NoThanksHandler(Button&) { Answer(IDFAActionType::OptOut); }
  void DialogHidingHandler(Foundation::IVisualComponent&) {
    if (screenDim) screenDim->Hide();
  }
  void DialogHiddenHandler(Foundation::IVisualComponent&) { Hide(); }

  Ref<Foundation::AnalyticButton> continueButton, imInterestedButton, maybeLaterButton, noThanksButton;
  std::vector<Ref<Foundation::AnalyticButton>> tutorialButtons;  // each leads to the page that its name says
  Ref<Animator> tutorialAnimator;                                // the popup's own, when there is none
  Ref<UserPromptDialog> optInDataTrackingDialog;
  Ref<ScreenDim> screenDim;
  int tutorialIndex = 1;  // the page that comes next
};
static const Registered<OptInDataTrackingPopup> registeredOptInDataTrackingPopup;

class OptInDataTrackingPopupController final : public PopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override {
    PopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
    const auto popup = popupComponent.As<OptInDataTrackingPopup>();
    if (!popup) return LogIncompatibleComponentError();
    popup->SendIDFAOptInRequest.Add(this, &OptInDataTrackingPopupController::AnswerHandler);
  }

 private:
  void AnswerHandler(IDFAActionType answer) {
    Integration::INetworkManager::Send(Integration::IDFAOptInRequest(answer));
    const auto adverts = IIntegratedAdsProxy::Instance();
    if (answer == IDFAActionType::OptOut && adverts) adverts->SetAdvertiserTracking(false);
  }
};
static const PopupControllerFor<OptInDataTrackingPopupController> tracking(PopupLayerComponentType::OptInDataTracking);

}  // namespace Vorq::Casino
