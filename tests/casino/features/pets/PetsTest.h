/*
 * Joins the client's casino models to a practice server in one process, so that a pet test can
 * play both sides. What the server sends is not delivered at once: it gathers in `said`, and
 * Talk() hands it to the models after taking their queued requests to the server, round after
 * round until no request is left. Ask() speaks to the server past the models, so they learn of its
 * outcome with the next Talk().
 */
#pragma once

#include "FromJson.h"
#include "TestCasinoBundles.h"
#include "base/NetworkUtils.h"
#include "base/ServerRequest.h"
#include "casino/hub/CasinoModel.h"
#include "casino/model/features/IPetModel.h"
#include "games/core/GameTest.h"
#include "platform/Files.h"
#include "practice/server/GameServer.h"

// The casino's models, and the practice server that they talk to. There is no network between them.
class PetsTest : public Games::Shared::GameTest {
 protected:
  PetsTest() : server("practice/server/data", 1) {
    Integration::ICasinoAssetBundleManager::Use<TestCasinoBundles>();
    Vorq::Casino::ICasinoModel::Use<Vorq::Casino::CasinoModel>();
    server.send = [this](Practice::GameServer::Client, const std::string& text) { said.push_back(text); };
    server.describeContent = [] { return Practice::Json(); };
    server.Greet(1);
    Ask("account/login/guest", {{"uniqueDeviceId", "phone"}});
    // The token must be known before anything else is asked, because Ask() puts it into its
    // params. `said` is read but not emptied, so the models still get the login answer from Talk()
    // below.
    for (const std::string& text : said) {
      const Practice::Json token = Practice::Json::Parse(text)["data"]["appToken"];
      if (token) Integration::ServerRequest::SetAppToken(token.Text());
    }
    Talk();
  }

  static Vorq::Casino::ICasinoModel& Casino() { return *Vorq::Casino::ICasinoModel::Instance(); }
  static Vorq::Casino::IPetModel& Pets() { return *Casino().PetModel(); }
  static Vorq::Casino::PetData Pet() { return Pets().CurrentPetData(); }
  Practice::Player& Me() { return *server.LastPlayer(); }

  void Ask(const std::string& command, Practice::Json params) {
    params["appToken"] = Integration::ServerRequest::AppToken();
    const Practice::Json request = {{"command", command}, {"requestId", std::to_string(++asked)}, {"params", params}};
    server.Hear(1, request.Write());
  }
  // Until nobody has anything more to say. Gives back what the app has asked for in the name of a pet.
  std::string Talk() {
    std::string commands;
    Casino().UpdateServerTime(server.Now());
    do {
      // The queue is emptied before the loop, so requests that the models make while they handle
      // the answers wait for the next round.
      for (const Integration::INetworkData& request : std::exchange(Server().requests, {})) {
        const std::string command = request["command"].GetStringData();
        if (command.starts_with("pet/")) commands += (commands.empty() ? "" : " ") + command;
        server.Hear(1, Integration::NetworkUtils::TransformRequestData(request));
      }
      const auto isAnswer = [](const std::string& text) { return text.find(R"("type":"RESPONSE")") != text.npos; };
      // The partition is stable: answers move ahead of news, but within both groups the order of
      // sending stays.
      if (answersFirst) std::ranges::stable_partition(said, isAnswer);
      for (const std::string& text : std::exchange(said, {})) {
        const Integration::INetworkData message = FromJson(text);
        // A message without "success" counts as a success; one that says false never reaches the
        // models.
        if (Integration::ValueOr(message["success"], true)) Casino().NetworkDataReceivedHandler(message);
      }
    } while (!Server().requests.empty());
    return commands;
  }
  // The time passes for everybody.
  std::string PassTime(double hours) {
    // The server is told seconds: half an hour is 0.5 * 60 * 60 = 1800.
    server.PassTime(hours * 60 * 60);
    Casino().UpdateServerTime(server.Now());
    Frames(2);
    return Talk();
  }
  void Spin(int times = 1, const std::string& outcome = "loss") {
    for (; times > 0; --times) {
      server.nextOutcomes = {outcome};
      Ask("machine/spin", {{"machineId", "KlVnr_5R"}});
      Talk();
    }
  }

  Practice::GameServer server;
  bool answersFirst = false;  // and then the news of what has come of it

 private:
  std::vector<std::string> said;
  int asked = 0;
};
