#pragma once

#include "casino/dialogs/GenericDialog.h"
#include "casino/events/server/ServerEventData.h"
#include "casino/popups/PopupComponent.h"
#include "casino/views/UrlImageLoader.h"

namespace Vorq::Casino {

// Words and a picture, or a question with several answers.
class TriggerCommunityOutreachPopupEvent final : public ServerEventData {
 public:
  enum class Kind { None, InformationalOnly, InformationalWithArtwork, PollAudienceGraphic, PollAudienceRadioButtons };
  struct PollItem {
    int ItemId = 0;
    std::string Image, Text;
  };

  TriggerCommunityOutreachPopupEvent();
  void ParseData(const INetworkData& data) override;

  Kind CommunityOutreachType = Kind::None;
  std::string ActionUrl, BodyText, ButtonText, Image, TitleText;
  std::string PollId;
  std::vector<PollItem> PollItems;
};

// Something to read, maybe with a picture.
class InformationalPopup final : public Component {
 public:
  void Describe(Fields& fields) override;

  // What it has no place for is left out.
  void Fill(const TriggerCommunityOutreachPopupEvent& message);

  Event<Foundation::IAnalyticButton&> ClosePopup;

 protected:
  void OnCreated() override;

 private:
  Ref<Foundation::TextFieldWrapper> titleText, bodyText, okButtonText;
  Ref<UrlImageLoader> image;
  Ref<Foundation::AnalyticButton> okButton;
};

// A question with several answers, in words or pictures. It is answered once.
class PollAudiencePopup final : public Component {
 public:
  void Describe(Fields& fields) override;

  void Fill(const TriggerCommunityOutreachPopupEvent& poll);

  Event<const std::string& /*poll*/, int /*answer*/> SubmitPollAnswer;

 protected:
  void OnCreated() override;

 private:
  bool Show(size_t place, const TriggerCommunityOutreachPopupEvent::PollItem& answer);
  void AnswerClickHandler(size_t place);

  Ref<Foundation::TextFieldWrapper> bodyText;
  std::vector<Ref<Foundation::AnalyticButton>> pollButtons;  // a picture or a text belongs to each
  std::vector<Ref<UrlImageLoader>> pollImages;
  std::vector<Ref<Foundation::TextFieldWrapper>> pollTexts;

  std::string pollId;
  std::vector<int> answers;  // by their ids
  bool isAnswered = false;
};

// What the casino wants its players to know, or to know from them.
class CommunityOutreachPopup final : public PopupComponent {
 public:
  void Describe(Fields& fields) override;

  void SetData(const TriggerCommunityOutreachPopupEvent& message);

  Event<const std::string& /*poll*/, int /*answer*/> SubmitPollAnswer;

 protected:
  void OnCreated() override;

 private:
  void AcknowledgeHandler(Foundation::IAnalyticButton& button);
  void SubmitPollAnswerHandler(const std::string& poll, int answer);
  void ThankYouDialogHiddenHandler(Foundation::IVisualComponent&) { Hide(); }

  Ref<InformationalPopup> informationalOnly, informationalWithArtwork;
  Ref<PollAudiencePopup> pollAudienceGraphic, pollAudienceRadioButtons;
  Ref<UserPromptDialog> thankYouDialog;
  std::string actionUrl;
};

}  // namespace Vorq::Casino
