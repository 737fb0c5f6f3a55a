#pragma once

#include "WinEvents.h"
#include "casino/features/Feature.h"
#include "network/analytics/ClickAnalytic.h"
#include "platform/services/ShareSheet.h"

namespace Vorq::Casino {

// Offers to tell friends of a win, and says what it is worth.
class ShareWinButton final : public Component {
 public:
  void Describe(Fields& fields) override;
  void SetData(const WinEvent& win);

  Ref<Integration::ClickAnalytic> ClickAnalytic() const;
  Event<> Share;

 protected:
  void OnCreated() override;

 private:
  void ShareHandler(Foundation::IAnalyticButton&) { Share(); }

  Ref<SceneObject> shareContainer;
  Ref<Foundation::AnalyticButton> shareButton;
  Ref<PlaceholderText> shareText;
};

// The step from a win to the device's own way of sharing. Friends who come with the player's code get coins.
class ShareWinOverlay final : public PopupComponent {
 public:
  void Describe(Fields& fields) override;

  void SetData(const WinEvent& win);
  void SetShareUrl(const std::string& url) { shareUrl = url; }
  void SetDisclaimerText(int level);

  // The server has made out a code. Opens the share sheet with it.
  void ShowOverlay(const std::string& link, const std::string& referralCode, std::int64_t reward);

  Event<const std::string& /*shareUrl*/, const std::string& /*imageUrl*/> GenerateReferralCode;
  Event<> Share;  // the player has come back, whether he has shared it or not

 protected:
  void OnCreated() override;

 private:
  void ShareHandler(Foundation::IAnalyticButton&);
  void SetReward(std::int64_t amount);
  void ShareResultHandler(const std::string& result, const std::string& target);

  Ref<PlaceholderText> coinAwardText, disclaimerText;
  Ref<Foundation::TextFieldWrapper> referralCodeText;
  Ref<Foundation::AnalyticButton> shareButton;
  std::unique_ptr<Platform::ShareSheet> sheet;
  std::int64_t coinAmount = 0;
  std::string imageUrl, shareUrl;
};

}  // namespace Vorq::Casino
