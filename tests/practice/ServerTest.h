#pragma once

#include "LogTest.h"
#include "practice/server/GameServer.h"

namespace Practice {

// A player who talks to the game server, with no network between them.
class ServerTest : public LogTest {
 protected:
  explicit ServerTest(const std::filesystem::path& data = "practice/server/data") : server(data, 1) {
    server.send = [this](GameServer::Client to, const std::string& text) {
      const Json frame = Json::Parse(text);
      const std::string& command = frame["command"].Text();
      (command == asked ? answer : heard[to][command]) = frame;
      if (const std::string& event = frame["passThrough"].Text(); !event.empty()) unseen.emplace_back(to, event);
    };
    server.describeContent = [] { return Json(); };
    server.isTalkative = true;
    // It is always the middle of a Sunday, with the same challenges and offers.
    const std::int64_t day = server.Today() / 42 * 42 + 24;
    server.PassTime(static_cast<double>(server.EndOf(day) - GameServer::day / 2 - server.Now()) / 1000);
    SignIn("phone");
  }

  // On a connection of its own.
  void SignIn(const std::string& device) {
    server.Greet(++client);
    SignInWith("guest", {{"uniqueDeviceId", device}});
  }
  const Json& SignInWith(const std::string& service, const Json& proof) {
    token = Ask("account/login/" + service, proof)["data"]["appToken"].Text();
    return answer;
  }
  // Gives back the whole answer.
  const Json& Ask(const std::string& command, Json params = {}) {
    SeeEvents();
    asked = command;
    Send(client, command, std::move(params));
    return answer;
  }
  // As his app does when it shows them.
  void SeeEvents() {
    for (const auto& [to, event] : std::exchange(unseen, {})) Send(to, "event/acknowledge", {{"passThrough", event}});
  }
  Player& Me() { return *server.LastPlayer(); }
  // Shares out what there is for pets, and looks at the rooms. Until then he is asked at each visit.
  void AnswerWhatIsAsked() {
    Me().Take("PetPowerUp", Me().Has("PetPowerUp"));
    Me()["seen"]["Tutorial"]["rooms"] = true;
  }

  GameServer server;
  int client = 0;
  std::map<int, std::map<std::string, Json>> heard;  // what else the server has said last, by client and command
  Json answer;
  std::vector<std::pair<int, std::string>> unseen;  // events, by client

 private:
  void Send(int from, const std::string& command, Json params) {
    params["appToken"] = token;
    const Json request = {{"command", command}, {"requestId", std::to_string(++requests)}, {"params", params}};
    server.Hear(from, request.Write());
  }

  std::string token, asked;
  int requests = 0;
};

}  // namespace Practice
