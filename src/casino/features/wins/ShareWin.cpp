#include "ShareWin.h"

#include "base/AppSettings.h"
#include "base/commands/players/Referrals.h"
#include "casino/buttons/RestingButton.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

using Integration::AnalyticsManager;
using Integration::CoinUtils;

// The button

static const Registered<ShareWinButton> registeredShareWinButton;

void ShareWinButton::Describe(Fields& fields) {
  fields("ShareContainer, ShareButton, ShareText", shareContainer, shareButton, shareText);
}

void ShareWinButton::OnCreated() {
  if (shareButton) shareButton->ClickEvent.Add(this, &ShareWinButton::ShareHandler);
}

Ref<Integration::ClickAnalytic> ShareWinButton::ClickAnalytic() const {
  return shareButton ? shareButton->Get<Integration::ClickAnalytic>() : nullptr;
}

void ShareWinButton::SetData(const WinEvent& win) {
  if (shareText) shareText->SetText(win.ShareButtonText);
  if (const auto analytic = ClickAnalytic()) analytic->parameters.Value = win.ShareButtonText;
  if (shareContainer) shareContainer->SetActive(win.ShowShare);
}

// The overlay

static const Registered<ShareWinOverlay> registeredShareWinOverlay;

static constexpr char nativeShareSubject[] = "Here are some free coins from me!";
static constexpr char nativeShareText[] =
    "This app is paying out BIG time, I've won %DT%! Spin in %DT5%* for %DT4% FREE coins! Play today with the below "
    "link.\n\nYour promo code is %DT2%\n\n%DT3%\n\n*Must be a new user to win bonus coins.";

void ShareWinOverlay::Describe(Fields& fields) {
  PopupComponent::Describe(fields);
  fields("CoinAwardText, DisclaimerText, ReferralCodeText, ShareButton", coinAwardText, disclaimerText,
         referralCodeText, shareButton);
}

void ShareWinOverlay::OnCreated() {
  PopupComponent::OnCreated();
  if (shareButton) shareButton->ClickEvent.Add(this, &ShareWinOverlay::ShareHandler);
}

// Each answer opens the device's way of sharing.
void ShareWinOverlay::ShareHandler(Foundation::IAnalyticButton&) {
  if (RestUntilAnswered(*shareButton, ServerCommands::ReferralCode)) GenerateReferralCode(shareUrl, imageUrl);
}

void ShareWinOverlay::SetData(const WinEvent& win) {
  coinAmount = win.CoinsWon();
  imageUrl = win.ImageUrl;
  SetReward(win.Reward);
}

void ShareWinOverlay::SetReward(std::int64_t amount) {
  if (coinAwardText) coinAwardText->SetText(CoinUtils::ConvertNumberToCoinString(amount));
}

void ShareWinOverlay::SetDisclaimerText(int level) {
  if (disclaimerText) disclaimerText->SetText(std::to_string(level));
}

void ShareWinOverlay::ShowOverlay(const std::string& link, const std::string& referralCode, std::int64_t reward) {
  SetReward(reward);
  if (referralCodeText) referralCodeText->SetText(referralCode);
  std::string text = nativeShareText;
  for (const auto& [token, value] :
       {std::pair<const char*, std::string>{"%DT%", CoinUtils::ConvertNumberToCoinString(coinAmount)},
        {"%DT2%", referralCode},
        {"%DT3%", link},
        {"%DT4%", CoinUtils::ConvertNumberToCoinString(reward)},
        {"%DT5%", Integration::AppSettings::AppName()}}) {
    text = ReplaceAll(text, token, value);
  }
  if (!sheet) sheet = Platform::ShareSheet::Make();
  sheet->ShareText(nativeShareSubject, text,
                   [self = Ref<ShareWinOverlay>(this)](const std::string& result, const std::string& target) {
                     if (self) self->ShareResultHandler(result, target);
                   });
}

void ShareWinOverlay::ShareResultHandler(const std::string& result, const std::string& target) {
  AnalyticsManager::CloseParameters parameters;
  parameters.UniqueId = Owner().name + "+ShareSheet";
  parameters.Value = result;
  parameters.Description = target;
  AnalyticsManager::SendEvent(parameters);
  Share();
}

}  // namespace Vorq::Casino
