#include "CommunityOutreachPopup.h"

#include "base/ServerTexts.h"
#include "base/commands/players/Outreach.h"
#include "casino/features/Feature.h"
#include "integration/INetworkManager.h"
#include "network/requests/account/CommunityOutreachSubmitPollRequest.h"
#include "platform/device/Device.h"

namespace Vorq::Casino {

using Kind = TriggerCommunityOutreachPopupEvent::Kind;

static const ServerEvent<TriggerCommunityOutreachPopupEvent> outreach(ServerCommands::TriggerCommunityOutreachPopup);

TriggerCommunityOutreachPopupEvent::TriggerCommunityOutreachPopupEvent()
    : ServerEventData(ServerCommands::TriggerCommunityOutreachPopup, EventPriority::StartOfQueue(), Repeat::Stays) {}

void TriggerCommunityOutreachPopupEvent::ParseData(const INetworkData& data) {
  static constexpr std::string_view kinds[] = {"", "Information", "InfoWithArtWork", "GraphicPoll", "RadioButtonsPoll"};
  SetView("casino_onboarding_communityoutreach/Popup_CommunityOutreach");
  TakeValue(data["actionUrl"], ActionUrl);
  TakeValue(data["messageText"], BodyText);
  TakeValue(data["ctaButtonText"], ButtonText);
  TakeValue(data["titleText"], TitleText);
  CommunityOutreachType = Integration::FromServerText(kinds, TextOf(data["configuration"]), Kind::None);
  if (CommunityOutreachType == Kind::InformationalWithArtwork) TakeValue(data["titleImage"], Image);
  if (CommunityOutreachType < Kind::PollAudienceGraphic) return;
  TakeValue(data["pollData"]["id"], PollId);
  for (const INetworkData& option : ChildrenOf(data["pollData"]["options"])) {
    PollItems.push_back({ValueOr(option["optionId"], 0), TextOf(option["optionImage"]), TextOf(option["optionText"])});
  }
}

static const Registered<InformationalPopup> registeredInformationalPopup;
static const Registered<PollAudiencePopup> registeredPollAudiencePopup;
static const Registered<CommunityOutreachPopup> registeredCommunityOutreachPopup;

static void Write(const Ref<Foundation::TextFieldWrapper>& field, const std::string& text) {
  if (field) field->SetText(text);
}

// News

void InformationalPopup::Describe(Fields& fields) { fields(NAMED(titleText, bodyText, okButtonText, image, okButton)); }

void InformationalPopup::OnCreated() {
  if (okButton) okButton->ClickEvent.Add({this, [this](Foundation::IAnalyticButton& button) { ClosePopup(button); }});
}

void InformationalPopup::Fill(const TriggerCommunityOutreachPopupEvent& message) {
  if (message.CommunityOutreachType == Kind::InformationalOnly) Write(titleText, message.TitleText);
  Write(bodyText, message.BodyText);
  if (!message.ButtonText.empty()) Write(okButtonText, message.ButtonText);
  if (image && !message.Image.empty()) image->SetImage(message.Image);
}

// Questions

void PollAudiencePopup::Describe(Fields& fields) { fields(NAMED(bodyText, pollButtons, pollImages, pollTexts)); }

void PollAudiencePopup::OnCreated() {
  for (size_t i = 0; i < pollButtons.size(); ++i) {
    pollButtons[i]->ClickEvent.Add({this, [this, i](Foundation::IAnalyticButton&) { AnswerClickHandler(i); }});
  }
}

void PollAudiencePopup::Fill(const TriggerCommunityOutreachPopupEvent& poll) {
  Write(bodyText, poll.BodyText);
  pollId = poll.PollId;
  answers.clear();
  for (const auto& answer : poll.PollItems) answers.push_back(answer.ItemId);
  for (size_t i = 0; i < pollButtons.size(); ++i) {
    pollButtons[i]->SetActive(i < answers.size() && Show(i, poll.PollItems[i]));
  }
}

// False when there is nothing to be seen of it.
bool PollAudiencePopup::Show(size_t place, const TriggerCommunityOutreachPopupEvent::PollItem& answer) {
  if (!answer.Image.empty() && place < pollImages.size()) {
    pollImages[place]->SetImage(answer.Image);
    return true;
  }
  if (answer.Text.empty() || place >= pollTexts.size()) return false;
  pollTexts[place]->SetText(answer.Text);
  return true;
}

void PollAudiencePopup::AnswerClickHandler(size_t place) {
  if (place < answers.size() && !std::exchange(isAnswered, true)) SubmitPollAnswer(pollId, answers[place]);
}

// The popup

void CommunityOutreachPopup::Describe(Fields& fields) {
  PopupComponent::Describe(fields);
  fields(NAMED(informationalOnly, informationalWithArtwork, pollAudienceGraphic, pollAudienceRadioButtons,
               thankYouDialog));
}

void CommunityOutreachPopup::OnCreated() {
  for (const auto& news : {informationalOnly, informationalWithArtwork}) {
    if (news) news->ClosePopup.Add(this, &CommunityOutreachPopup::AcknowledgeHandler);
  }
  for (const auto& poll : {pollAudienceGraphic, pollAudienceRadioButtons}) {
    if (poll) poll->SubmitPollAnswer.Add(this, &CommunityOutreachPopup::SubmitPollAnswerHandler);
  }
  if (thankYouDialog) {
    thankYouDialog->ComponentHiddenEvent.Add(this, &CommunityOutreachPopup::ThankYouDialogHiddenHandler);
  }
  PopupComponent::OnCreated();
}

void CommunityOutreachPopup::SetData(const TriggerCommunityOutreachPopupEvent& message) {
  actionUrl = message.ActionUrl;
  const auto fill = [&](const auto& view, Kind kind) {
    if (!view) return;
    view->Owner().SetActive(message.CommunityOutreachType == kind);
    if (message.CommunityOutreachType == kind) view->Fill(message);
  };
  fill(informationalOnly, Kind::InformationalOnly);
  fill(informationalWithArtwork, Kind::InformationalWithArtwork);
  fill(pollAudienceGraphic, Kind::PollAudienceGraphic);
  fill(pollAudienceRadioButtons, Kind::PollAudienceRadioButtons);
}

void CommunityOutreachPopup::AcknowledgeHandler(Foundation::IAnalyticButton& button) {
  if (!actionUrl.empty()) Platform::Device::OpenLink(actionUrl);
  CloseClickHandler(button);
}

void CommunityOutreachPopup::SubmitPollAnswerHandler(const std::string& poll, int answer) {
  SubmitPollAnswer(poll, answer);
  if (!thankYouDialog) return Hide();
  thankYouDialog->Show();
}

class CommunityOutreachPopupController final : public PopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override {
    PopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
    const auto popup = popupComponent.As<CommunityOutreachPopup>();
    const auto message = eventData.As<TriggerCommunityOutreachPopupEvent>();
    if (!popup || !message) return;
    popup->SubmitPollAnswer.Add({this, [](const std::string& poll, int answer) {
                                   Integration::INetworkManager::Send(
                                       Integration::CommunityOutreachSubmitPollRequest(poll, answer));
                                 }});
    popup->SetData(*message);
  }
};
static const PopupControllerFor<CommunityOutreachPopupController> controller(
    PopupLayerComponentType::CommunityOutreach);

}  // namespace Vorq::Casino
