#include "base/commands/players/Account.h"

#include <openssl/rand.h>

#include <algorithm>

#include "base/commands/players/Outreach.h"
#include "platform/LowerCase.h"
#include "practice/server/Feature.h"
#include "practice/server/Password.h"

namespace Practice {

using namespace ServerCommands;

// Who the player says he is, how he proves it on another device, and how he leaves for a while or for good.
class Account : public Feature {
 public:
  Account() {
    On(UpdateProfile, &Account::KeepProfile);
    On(RateApp, &Account::TakeNote);
    On(IDFAOptIn, &Account::TakeNote);
    On(PrivacyTermsAccepted, &Account::TakeNote);
    On(ServerCommands::CheckEmail, &Account::CheckEmail);
    On(ServerCommands::AddEmail, &Account::AddEmail);
    On(ResendVerificationEmail, &Account::SendLink);
    On(ForgotPassword, &Account::SendPassword);
    On(UpdatePassword, &Account::ChangePassword);
    On(ValidateSms, &Account::CheckNumber);
    On(AddSms, &Account::SendCode);
    On(VerifySms, &Account::CheckCode);
    On(SmsPromotions, &Account::AllowPromotions);
    On(SelfExclude, &Account::Exclude);
    On(DeleteAccount, &Account::Delete);
  }

  void SigningIn(Player& player, Json& answer) override {
    const Json& own = std::as_const(player["account"]);
    Json& told = answer["player"];
    told["extension"]["profile"].Lay(own["profile"]);
    if (own["email"]) told["loginEmail"] = own["email"];
    told["emailVerified"] = own["isVerified"].Bool();
    told["alreadyMerged"] = own["isConnected"].Bool();
    told["extension"]["facebook"]["facebookRewardClaimed"] = own["isConnected"].Bool();
    if (own["phone"]["isVerified"].Bool()) told["extension"]["sms"] = PhoneOf(own);
  }
  void SignedIn(Player& player) override {
    if (IsExcluded(player)) player.Update(PlayerSelfExcluded, {{"excludedUntil", player["account"]["excludedUntil"]}});
    if (IsToBeThanked(player["account"])) player.MayHearOneMore();  // he waits for it
  }
  void CameBack(Player& player) override { SignedIn(player); }  // the answer to his wish may have got lost

  Turn TurnFor(Player&) override { return Turn::Won; }
  // Whoever has connected his account with the social network gets something for it, once.
  void SettledInLobby(Player& player) override {
    Json& own = player["account"];
    if (!IsToBeThanked(own)) return;
    own["isThanked"] = true;
    player.Give({{"Coins", {{"amount", table["connectionReward"]}}}});
    player.EventUntilSeen(AccountMergedReward, {{"coins", table["connectionReward"]}});
  }

  Player* Recognize(const Json& request) override {
    Player* const owner = OwnerOf(request["email"].Text());
    return owner && Knows(*owner, request["password"].Text()) ? owner : nullptr;
  }
  bool IsExcluded(Player& player) override {
    const Json& until = std::as_const(player["account"])["excludedUntil"];
    return until && (until.Long() < 0 || until.Long() > server->Now());
  }
  void LinkOpened(const std::string& link) override;

 private:
  static bool IsToBeThanked(const Json& own) { return own["isConnected"].Bool() && !own["isThanked"].Bool(); }
  static constexpr size_t shortestPassword = 6;
  static constexpr int triesWithACode = 3;

  static std::string RandomText(size_t length, std::string_view letters);
  Player* OwnerOf(const std::string& email);
  static bool Knows(Player& player, const std::string& password);
  static std::string FormattedNumber(const Json& request);

  void KeepProfile(Player& player, const Json& request) {
    for (const char* part : {"firstName", "lastName", "birthday", "address"}) {
      player["account"]["profile"][part] = request[part];
    }
  }
  void TakeNote(Player&, const Json&) {}

  void CheckEmail(Player& player, const Json& request) {
    player.Answer({{"available", OwnerOf(request["email"].Text()) == nullptr}});
  }
  void AddEmail(Player& player, const Json& request);
  void SendLink(Player& player, const Json&);
  void SendPassword(Player&, const Json& request);
  void ChangePassword(Player&, const Json& request);

  void CheckNumber(Player& player, const Json& request) {
    FormattedNumber(request);
    player.Answer({{"isoCode", IsAtHome(request) ? "US" : ""}});
  }
  static std::string CountryCode(const Json& request) {
    const std::string& typed = request["countryCode"].Text();
    return typed.starts_with('+') ? typed : "+" + typed;
  }
  static bool IsAtHome(const Json& request) { return CountryCode(request) == "+1"; }
  void SendCode(Player& player, const Json& request);
  void TakeForeignNumber(Player& player, const std::string& number);
  void CheckCode(Player& player, const Json& request);
  void NumberIsRight(Player& player);
  void AllowPromotions(Player& player, const Json& request) {
    player["account"]["promotions"] = request["sendPromotions"];
    Json told = player.Summary();
    told["extension"]["sms"] = PhoneOf(player["account"]);
    player.Answer({{"player", told}});
  }
  static Json PhoneOf(const Json& own) {
    return {{"smsNumber", own["phone"]["number"]}, {"sendPromotions", own["promotions"].Bool()}};
  }

  void Exclude(Player& player, const Json& request) {
    const std::int64_t duration = request["duration"].Long();
    player["account"]["excludedUntil"] = duration > 0 ? server->Now() + duration : -1;
    player.Answer({{"excludedUntil", player["account"]["excludedUntil"]}});
  }
  // Whoever has shut himself out stays out, as it was promised.
  void Delete(Player& player, const Json&) {
    player.Answer();
    const Json until = std::as_const(player["account"])["excludedUntil"];
    server->Forget(player);
    if (until) player["account"]["excludedUntil"] = until;
  }
};

static const NewFeature<Account> account("account");

std::string Account::RandomText(size_t length, std::string_view letters) {
  std::string text(length, ' ');
  for (char& letter : text) {
    unsigned char chance;
    do {
      if (RAND_bytes(&chance, 1) != 1) throw std::runtime_error("there is no chance");
    } while (chance >= 256 / letters.size() * letters.size());
    letter = letters[chance % letters.size()];
  }
  return text;
}

// E-mail and password

Player* Account::OwnerOf(const std::string& email) {
  const std::string wanted = Platform::LowerCase(email);
  for (auto& [device, player] : server->Players()) {
    const std::string& own = std::as_const(player["account"])["email"].Text();
    if (!own.empty() && Platform::LowerCase(own) == wanted) return &player;
  }
  return nullptr;
}

// The old one stays good until the one from the letter was used. Else anybody could take it away.
bool Account::Knows(Player& player, const std::string& password) {
  const Json& own = std::as_const(player["account"]);
  return Password::Matches(own["password"].Text(), password) || Password::Matches(own["sentPassword"].Text(), password);
}

void Account::AddEmail(Player& player, const Json& request) {
  const std::string &email = request["email"].Text(), &password = request["password"].Text();
  Player* const owner = OwnerOf(email);
  if (owner && owner != &player) throw Refusal("EmailExists");
  if (email.find('@') == std::string::npos || password.size() < shortestPassword) throw Refusal("MissingInput");
  Json& own = player["account"];
  own["email"] = email;
  own["password"] = Password::Keep(password);
  own["isVerified"] = false;
  own["link"] = {};
  SendLink(player, {});
  player.Answer({{"email", email}});
}

// Whoever asks for another letter may still open the first one.
void Account::SendLink(Player& player, const Json&) {
  Json& own = player["account"];
  if (!own["email"]) throw Refusal("EmailNotFound");
  if (!own["link"]) own["link"] = RandomText(24, "0123456789abcdef");
  server->Write(own["email"].Text(),
                "Welcome! Use this link to confirm your address:\n" + server->LinkTo(own["link"].Text()));
}

void Account::LinkOpened(const std::string& link) {
  for (auto& [device, player] : server->Players()) {
    Json& own = player["account"];
    if (link.empty() || own["link"].Text() != link) continue;
    const bool isNew = !own["isVerified"].Bool(), isFirst = isNew && !own["isRewarded"].Bool();
    const Json& reward = table["emailReward"];
    own["isVerified"] = true;
    if (isFirst) player.Give({{"Coins", {{"amount", reward}}}});
    if (isFirst) own["isRewarded"] = true;
    player.Event(EmailVerified,
                 {{"type", isNew ? "Verified" : "AlreadyVerified"}, {"coinReward", isFirst ? reward : Json(0)}});
  }
}

void Account::SendPassword(Player&, const Json& request) {
  Player* const owner = OwnerOf(request["email"].Text());
  if (!owner) throw Refusal("EmailNotFound");
  const std::string password = RandomText(10, "abcdefghijkmnpqrstuvwxyz23456789");
  (*owner)["account"]["sentPassword"] = Password::Keep(password);
  server->Write(request["email"].Text(), "Your new password is " + password);
}

void Account::ChangePassword(Player&, const Json& request) {
  const std::string& password = request["newPassword"].Text();
  Player* const owner = Recognize(request);
  Player* const changed = owner ? nullptr : OwnerOf(request["email"].Text());
  if (changed && Knows(*changed, password)) return;  // whose answer got lost asks again
  if (!owner) throw Refusal("PasswordIncorrect");
  if (password.size() < shortestPassword) throw Refusal("MissingInput");
  (*owner)["account"]["password"] = Password::Keep(password);
  (*owner)["account"]["sentPassword"] = {};
}

// Phone

std::string Account::FormattedNumber(const Json& request) {
  if (request["formattedNumber"]) return request["formattedNumber"].Text();
  const std::string code = CountryCode(request), &number = request["inputNumber"].Text();
  const bool areDigits = std::ranges::all_of(number, [](char letter) { return letter >= '0' && letter <= '9'; });
  if (code.size() < 2 || number.size() < 7 || !areDigits) throw Refusal("PhoneParseError");
  return code + " " + number;
}

// Codes are only sent within the country. Whoever lives elsewhere confirms his e-mail address, and then his number
// counts as it is.
void Account::TakeForeignNumber(Player& player, const std::string& number) {
  Json& own = player["account"];
  Json answer = {{"formatted", number}};
  if (own["isVerified"].Bool()) {
    own["phone"]["number"] = number;
    NumberIsRight(player);
  } else {
    answer["nextStep"] = own["email"] ? "EmailVerify" : "EmailSignUp";
  }
  player.Answer(answer);
}

void Account::SendCode(Player& player, const Json& request) {
  const std::string number = FormattedNumber(request);
  if (!number.starts_with("+1 ")) return TakeForeignNumber(player, number);
  Json& phone = player["account"]["phone"];
  // The last one is still on its way to whoever has gone back and asks again. Another number gets its own.
  if (phone["number"] != Json(number) || phone["nextCodeAt"].Long() <= server->Now()) {
    const std::string code = RandomText(6, "0123456789");
    phone["number"] = number;
    phone["code"] = Password::Keep(code);
    phone["tries"] = triesWithACode;
    phone["isCodeUsed"] = false;
    phone["nextCodeAt"] = server->Now() + table["secondsBetweenCodes"].Long() * 1000;
    server->Write(number, "Your code is " + code);
  }
  player.Answer({{"formatted", number}, {"nextCodeRequestTime", phone["nextCodeAt"]}, {"nextStep", "SmsCodeEntry"}});
}

void Account::CheckCode(Player& player, const Json& request) {
  Json& own = player["account"];
  Json& phone = own["phone"];
  // Whose answer got lost asks again.
  if (phone["isCodeUsed"].Bool() && Password::Matches(phone["code"].Text(), request["code"].Text())) return;
  // With a new code he can try again, and need not wait for tomorrow.
  if (phone["tries"].Long() <= 0 || !Password::Matches(phone["code"].Text(), request["code"].Text())) {
    phone["tries"] += -1;
    throw Refusal("CodeInvalidCanRetry");
  }
  phone["tries"] = 0;
  phone["isCodeUsed"] = true;
  NumberIsRight(player);
}

void Account::NumberIsRight(Player& player) {
  Json& phone = player["account"]["phone"];
  if (!phone["isVerified"].Bool()) player.Give({{"Coins", {{"amount", table["phoneReward"]}}}});
  phone["isVerified"] = true;
}

}  // namespace Practice
