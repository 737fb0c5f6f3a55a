#include <gtest/gtest.h>

#include "platform/Secrets.h"

TEST(SecretsTest, AreMaskedWhereverAMessageIsQuoted) {
  const struct {
    const char *text, *masked;
  } cases[] = {
      {R"({"email":"a@b.c","coins":7})", R"({"email":"***","coins":7})"},
      {R"(5" deep: "password" : "x\"y,\\" , "token":null})", R"(5" deep: "password" : "***" , "token":"***"})"},
      {R"({"appToken":"t","data":{"receipt":"cut off)", R"({"appToken":"***","data":{"receipt":"***")"},
      {R"(the "email" field of "mail":"x")", R"(the "email" field of "mail":"x")"},
      {R"("uniqueDeviceId":"g","loginEmail":"a@b.c","emailReferralLink":"l","coins":7)",
       R"("uniqueDeviceId":"***","loginEmail":"***","emailReferralLink":"***","coins":7)"},
      {R"("firstName":"Ann","birthday":{"year":"1990","day":"3"},"zipCode":"12345","level":3)",
       R"("firstName":"***","birthday":"***","zipCode":"***","level":3)"},
      {R"("smsNumber":"+1 555","smsReferralLink":"l","number":"555","code":"1234","numberOfSpins":5,"errorCode":"x")",
       R"("smsNumber":"***","smsReferralLink":"***","number":"***","code":"***","numberOfSpins":5,"errorCode":"x")"},
      {R"("tokens":["a",{"b":"c]"}],"coins":7,"password":{"a":{"b":"c"},"d":"e"},"level":3)",
       R"("tokens":"***","coins":7,"password":"***","level":3)"},
      {R"(From https://a.example/?accessToken=t%3D&page=7#code=8 "x://y?z&email=a@b.c")",
       R"(From https://a.example/?accessToken=***&page=7#code=*** "x://y?z&email=***")"},
      {R"("password":)", R"("password":"***")"},
      {R"("password)", R"("password)"},
  };
  for (const auto& c : cases) EXPECT_EQ(Platform::MaskSecrets(c.text), c.masked);
}
