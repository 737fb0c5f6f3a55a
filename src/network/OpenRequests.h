#pragma once

#include <deque>

#include "base/INetworkData.h"

namespace Vorq::Network {

using Integration::INetworkData;

// Nothing goes on without their answers.
bool OpensTheSession(const std::string& command);

// The requests whose answers somebody waits for. Each is a state machine, and an answer ends it in any state:
//
//   Waiting -> Sent             the server knows who plays
//   Sent, GivenUp -> Waiting    a new line: it is asked again
//   Sent -> Lost                a new line, but it may leave only once. It counts as refused when the player is back
//   Sent -> GivenUp             silence on a second line, too. It counts as refused, though the answer may still come
class OpenRequests {
 public:
  // What is sent now, or as soon as there is a line. False when it was asked for before.
  bool Add(const INetworkData& request, bool isSent, double now);
  // False when nobody wants to hear it any more.
  bool TakeAnswer(const INetworkData& message);
  // A message was damaged, and may have been any of the answers.
  void DoubtAnswers();
  // The server talks, but maybe not of everything. The refusal of one request that now counts as refused, if any does.
  INetworkData GiveUp(double now);
  // The server gets all its time once more.
  void WaitAnew(double now);

  void BeginLine();
  void BeginSession();
  void ChangePlayer();
  void LeaveGame();

  std::vector<INetworkData> Waiting() const;
  bool Contain(bool (*isSuch)(const std::string& command)) const;
  // Whether an answer is missing that may come on a new line. A busy server has more time to open the session.
  bool NeedNewLine(double now, int patience) const;

 private:
  enum class Treatment {
    None,         // there is no record of it
    Repeated,     // until it is answered
    SentOnce,     // it would spend or give something each time
    OpensSession  // ends with its line: on the next one the app signs in anew
  };
  enum class State { Waiting, Sent, Lost, GivenUp };
  struct Request {
    INetworkData data;
    Treatment treatment;
    State state = State::Waiting;
    double since = 0;   // when it was sent
    int doubtedOn = 0;  // the line on which its answer may have got lost. For its sake there is one more, and no third
    bool isRefusalTold = false;
  };

  static Treatment TreatmentOf(const std::string& command);

  std::vector<Request> requests;     // in the order in which they were first asked
  std::deque<std::string> answered;  // the last ones: what else answers them is a repetition
  int line = 1;
};

}  // namespace Vorq::Network
