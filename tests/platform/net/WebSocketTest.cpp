/*
 * Tests the client's WebSocket against a LocalServer whose talks write the greeting and the frames
 * byte by byte. The fixture's callbacks add what they are told to one string, heard, and Expect
 * compares the whole sequence, so order and repetition count too. Callbacks are awaited by running
 * frames in the test's thread, while talks run in threads of the server. What a talk changes for
 * the test is therefore atomic or read after the server has gone.
 */
#include <openssl/evp.h>
#include <openssl/sha.h>

#include "NetTest.h"
#include "platform/net/RetryPause.h"
#include "platform/net/WebAddress.h"
#include "platform/net/WebSocket.h"

using Platform::NetSettings;
using Platform::RetryPause;
using Platform::Time;
using Platform::WebSocket;

using Visitor = LocalServer::Visitor;

// The server's part of the greeting.
static void Greet(Visitor& visitor) {
  const std::string head = visitor.ReadHead();
  // 19 is the length of the text searched for, so this is where the value starts; it ends before
  // the next carriage return.
  const size_t key = head.find("Sec-WebSocket-Key: ") + 19;
  const std::string text = head.substr(key, head.find('\r', key) - key) + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
  unsigned char digest[SHA_DIGEST_LENGTH], answer[40];
  SHA1(reinterpret_cast<const unsigned char*>(text.data()), text.size(), digest);
  // 20 bytes of digest become 28 characters and a closing zero, which the conversion to a string
  // below needs.
  EVP_EncodeBlock(answer, digest, sizeof digest);
  visitor.Send(
      "HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Accept: " +
      std::string(reinterpret_cast<char*>(answer)) + "\r\n\r\n");
}

// The low bits are the kind of frame, and last is the bit that ends a text. A whole text is last |
// text = 0x81; one in parts starts with text, goes on with moreFollows and ends with last alone.
constexpr int moreFollows = 0, text = 1, closing = 8, ping = 9, last = 0x80;

static std::string Frame(int kind, std::string_view content) {
  std::string frame{static_cast<char>(kind), 127};
  // The long form has the mark 127 and then the size in eight bytes, highest first: 3'000'000 ends
  // in 2D C6 C0. Below 126 the next line replaces it with a header of two bytes.
  for (int shift = 56; shift >= 0; shift -= 8) frame.push_back(static_cast<char>(content.size() >> shift));
  if (content.size() < 126) frame = {static_cast<char>(kind), static_cast<char>(content.size())};
  return frame + std::string(content);
}

// A short frame of the client, which are all masked.
static std::string ReadFrame(Visitor& visitor) {
  // One byte for the kind, one for the size with the mask bit on top, and four for the mask. This
  // holds for contents up to 125 bytes. An empty result means the end of the connection or an
  // empty frame.
  const std::string start = visitor.Read(6);
  if (start.size() < 6) return "";
  std::string content = visitor.Read(start[1] & 127);
  for (size_t i = 0; i < content.size(); ++i) content[i] = static_cast<char>(content[i] ^ start[2 + i % 4]);
  return content;
}

class WebSocketTest : public NetTest {
 protected:
  void Make(const std::string& url) {
    socket = WebSocket::Make(url);
    socket->onOpen = [this] { Heard("open"); };
    socket->onText = [this](const std::string& words) { Heard(words.size() < 100 ? words : "long"); };
    socket->onClosed = [this](int code, const std::string& why) { Heard("closed " + std::to_string(code) + why); };
    socket->onError = [this](const std::string& description) {
      // By the time an error is told, the socket must already count as closed.
      EXPECT_FALSE(socket->IsOpen());
      Heard("error");
      error = description;
    };
  }
  void Open(const LocalServer& server) {
    Make("ws://" + server.Address());
    socket->Open();
  }
  void Heard(const std::string& what) { heard += (heard.empty() ? "" : ", ") + what; }
  // Waits until so much has been heard, and then a little whether there is more.
  void Expect(const std::string& all) {
    // Comparing lengths also ends the wait when something wrong but long enough was heard; the
    // comparison below then shows it. Too little runs into the time limit of Until.
    Until([&] { return heard.size() >= all.size(); });
    Frames(20);
    EXPECT_EQ(heard, all) << error;
  }

  std::unique_ptr<WebSocket> socket;
  std::string heard;
  std::string error;
};

// Some servers turn away whoever calls them by the port that everybody uses.
TEST_F(WebSocketTest, NamesOnlyAnUnusualPort) {
  // 443 is the usual port of wss, so it is left out even if the address spells it out, while 8443
  // stays.
  for (const auto& [url, header] : {std::pair("wss://play.example/1.27.0/application/connect", "play.example"),
                                    {"wss://play.example:443/", "play.example"},
                                    {"wss://play.example:8443/", "play.example:8443"}}) {
    EXPECT_EQ(Platform::WebAddress(url, "ws").HostHeader(), header) << url;
  }
}

TEST_F(WebSocketTest, CarriesTextsBothWays) {
  const std::string large(3'000'000, 'x');
  LocalServer server([&](Visitor& visitor) {
    Greet(visitor);
    // The ping comes between the parts of a text. It has to be answered without spoiling the text,
    // which arrives as "in three parts".
    visitor.Send(Frame(text, "in ") + Frame(last | ping, "?") + Frame(moreFollows, "three ") + Frame(last, "parts"));
    EXPECT_EQ(ReadFrame(visitor), "?");
    visitor.Send(Frame(last | text, large));
    // Two frames in the order they were sent, so the echo must be "ök".
    std::string answer = ReadFrame(visitor);
    answer += ReadFrame(visitor);
    visitor.Send(Frame(last | text, answer));
    // The content starts with the code, high byte first: 0x03E9 is 1001. The literal is split
    // because the "b" and "e" of "bye" would otherwise be read as more hex digits.
    visitor.Send(Frame(last | closing,
                       "\x03\xe9"
                       "bye"));
  });
  Open(server);
  // Not open yet, so this must be dropped. Sent later, it would turn up where the server expects
  // the answer to its ping or the echo.
  socket->Send("too early");
  const auto heardBefore = socket->onText;
  // Replies from within the callback, at the moment when the server waits for two frames after the
  // large text.
  socket->onText = [&](const std::string& words) {
    heardBefore(words);
    if (words != large) return;
    EXPECT_TRUE(socket->IsOpen());
    socket->Send("ö");
    socket->Send("k");
  };
  Expect("open, in three parts, long, ök, closed 1001bye");
  EXPECT_FALSE(socket->IsOpen());
}

TEST_F(WebSocketTest, TakesLeaveOnceAllIsSaid) {
  // Outlives the server, whose destructor joins the thread that writes to it, so the check at the
  // end reads it without a race.
  std::string last;
  {
    LocalServer server([&](Visitor& visitor) {
      Greet(visitor);
      for (std::string next; !(next = ReadFrame(visitor)).empty();) last += next;
    });
    Open(server);
    Until([&] { return socket->IsOpen(); });
    for (const char* word : {"thank ", "you ", "and ", "bye"}) socket->Send(word);
    socket->Close();
    socket.reset();
    // The socket object is gone already. These frames give what it still had to send time to leave
    // before the server cuts the connection.
    Frames(20);
  }
  // 0x03E8 is 1000, the code in the client's closing frame, which the loop above adds like a text.
  // It must come after all four words.
  EXPECT_EQ(last, "thank you and bye\x03\xe8");
}

TEST_F(WebSocketTest, EveryFaultIsToldOnce) {
  // The server that never answers leaves it to the client to give up, which has to happen before
  // Until does.
  NetSettings::connectSeconds = 0.3;
  const struct {
    const char* name;
    LocalServer::Talk talk;
    const char* heard;
  } faults[] = {
      {"hangs up at once", [](auto&) {}, "error"},
      {"never answers", [](auto& visitor) { visitor.WaitUntilGone(); }, "error"},
      {"does not know the way",
       [](auto& visitor) {
         visitor.ReadHead();
         visitor.Send("HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n");
       },
       "error"},
      {"breaks off within a frame",
       [](auto& visitor) {
         Greet(visitor);
         // The second frame is 12 bytes long, a header of two and ten of text. Six are sent, so
         // the header promises ten and "half" is all that comes.
         visitor.Send(Frame(last | text, "whole") + Frame(last | text, "half of it").substr(0, 6));
       },
       "open, whole, error"},
      {"sends 50 MB of garbage",
       [](auto& visitor) {
         const std::string garbage(1 << 20, '\xff');
         // Send fails once the client has hung up, which ends the loop early.
         for (int i = 0; i < 50 && visitor.Send(garbage); ++i) {
         }
       },
       "error"},
      {"sends 50 MB of garbage later",
       [](auto& visitor) {
         Greet(visitor);
         const std::string garbage(1 << 20, '\xff');
         for (int i = 0; i < 50 && visitor.Send(garbage); ++i) {
         }
       },
       "open, error"},
      {"sends too long a text",
       [](auto& visitor) {
         Greet(visitor);
         // 17 << 20 is 17'825'792 bytes. The 3'000'000 of the test above must pass, so the limit
         // lies somewhere between.
         visitor.Send(Frame(last | text, std::string(17 << 20, 'x')));
       },
       "open, error"},
      {"sends too long a text in parts",
       [](auto& visitor) {
         Greet(visitor);
         visitor.Send(Frame(text, "x"));
         // Each part is small enough by itself; the client has to add them up to notice.
         const std::string part = Frame(moreFollows, std::string(1 << 20, 'x'));
         for (int i = 0; i < 17 && visitor.Send(part); ++i) {
         }
       },
       "open, error"},
  };
  for (const auto& fault : faults) {
    SCOPED_TRACE(fault.name);
    heard.clear();
    LocalServer server(fault.talk);
    Open(server);
    Expect(fault.heard);
    EXPECT_FALSE(socket->IsOpen());
    EXPECT_NE(error, "");
  }

  // The server is destroyed at the end of this statement, so nobody listens at the address any
  // more.
  const std::string left = LocalServer([](auto&) {}).Address();
  for (const std::string& url : {"ws://" + left, std::string("ws://example.com/"), std::string("nonsense")}) {
    SCOPED_TRACE(url);
    heard.clear();
    Make(url);
    socket->Open();
    Expect("error");
  }
}

TEST_F(WebSocketTest, BelievesOnlyTheRightCertificate) {
  const auto talk = [](Visitor& visitor) {
    Greet(visitor);
    visitor.Send(Frame(last | text, "secret"));
    visitor.WaitUntilGone();
  };
  LocalServer right(talk, "IP:127.0.0.1"), wrong(talk, "DNS:example.com");
  Make("wss://" + right.Address());
  socket->Open();
  Expect("error");  // nobody knows who signed it

  heard.clear();
  NetSettings::certificateFile = wrong.CertificateFile();
  Make("wss://" + wrong.Address());
  socket->Open();
  Expect("error");

  heard.clear();
  NetSettings::certificateFile = right.CertificateFile();
  Make("wss://" + right.Address());
  socket->Open();
  Expect("open, secret");
}

TEST_F(WebSocketTest, SaysNothingAfterItsOwnEnd) {
  std::atomic<int> gone = 0;
  LocalServer server([&](Visitor& visitor) {
    Greet(visitor);
    // Both texts leave in one go, so "b" may have arrived already when "a" ends the socket. It
    // must not be heard even then.
    visitor.Send(Frame(last | text, "a") + Frame(last | text, "b"));
    visitor.WaitUntilGone();
    ++gone;
  });
  const std::function<void()> ends[] = {[&] { socket->Close(); }, [&] { socket->Abort(); }, [&] { socket.reset(); }};
  for (const auto& end : ends) {
    for (const std::string when : {"", "open", "open, a"}) {  // while it connects, and from within its callbacks
      heard.clear();
      Open(server);
      const auto hear = [&](const std::string& what) {
        Heard(what);
        // Nothing may follow end(), which can destroy the socket whose callback is running.
        if (heard == when) end();
      };
      socket->onOpen = [&] { hear("open"); };
      socket->onText = hear;
      Frames(1);
      if (when.empty()) end();
      Until([&] { return heard == when && gone == server.VisitorCount(); });
      Frames(20);
      EXPECT_EQ(heard, when);
    }
  }
  // Three ways to end at three moments make nine attempts. The six that were heard to open
  // certainly reached the server; the three ended while connecting may not have.
  EXPECT_GE(gone, 6);
}

TEST_F(WebSocketTest, LeavesAFailingServerInPeaceForLongerEachTime) {
  std::atomic<bool> isWell = false;
  LocalServer server([&](Visitor& visitor) {
    Greet(visitor);
    // A well server holds the connection until the client sends something; otherwise the talk
    // returns after the greeting, and the client hears "open, error".
    if (isWell) visitor.Read(1);
  });
  const auto reopen = [&] {
    heard.clear();
    Open(server);
  };
  reopen();
  Expect("open, error");
  // After the first failure the next attempt is free, then the pause doubles from 1 to 4 and stays
  // there. For 4, nobody may call at 3.9 seconds, and the last 0.1 lets the attempt through.
  for (const double pause : {0, 1, 2, 4, 4, 4}) {
    const int visitors = server.VisitorCount();
    reopen();
    if (pause > 0) {
      Time::Advance(pause - 0.1);
      Frames(5);
      EXPECT_EQ(server.VisitorCount(), visitors) << pause;
      Time::Advance(0.1);
    }
    Expect("open, error");
  }
  isWell = true;
  reopen();
  RetryPause::EndAll();
  Until([&] { return socket->IsOpen(); });
  // Five seconds open, longer than the longest pause, make the earlier failures forgotten. The
  // last reopen therefore connects without another Time::Advance.
  Time::Advance(5);
  socket->Send("end");
  Expect("open, error");
  reopen();  // it had stood for a while
  Until([&] { return socket->IsOpen(); });
}
