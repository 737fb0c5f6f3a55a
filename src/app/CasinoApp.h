#pragma once

#include <random>

#include "PaymentSheet.h"
#include "practice/server/PracticeServer.h"

namespace App {

// The whole casino, put together: where it keeps its files, which server it plays on, which class stands behind each
// contract, and the scene with which it starts.
class CasinoApp {
 public:
  struct Options {
    std::filesystem::path data = {};    // where it keeps what it remembers; nowhere, when there is none
    std::string gameServer = {};        // "wss://…"; a practice server in the same program, when there is none
    std::string practice = "practice";  // the folder with its content
    std::string game = {};              // which opens by itself
    bool asksForPayment = false;        // as an app store does; otherwise every purchase is paid for at once
    std::string outcome = {};           // of all its spins, by its name in the machine's table; drawn without one
    std::uint64_t luck = std::random_device()();  // the same brings the same spins again
    bool hasDebugPanel = false;                   // for testers
  };
  explicit CasinoApp(const Options& options);
  ~CasinoApp();

  // Nullptr when it plays on another server.
  Practice::PracticeServer* Server() { return server ? &*server : nullptr; }
  // Loads the first scene. Before, the window has to be there, if there is one.
  void Start();

 private:
  // Parts of the app itself: nobody downloads them.
  static std::unique_ptr<Bundle> OpenBundle(const std::filesystem::path& content, const std::string& name);
  void OpenGameAfterSignIn();
  // Above the app, as when a device says that a message has come. It stays until the player has read it.
  void Tell(const std::string& title, const std::string& text, std::function<void()> read = {});
  void AskForPayment(const std::string& storeId, std::function<void(bool pays)> answer);

  const std::string game;
  const bool hasDebugPanel;
  std::optional<Practice::PracticeServer> server;
  std::unique_ptr<Bundle> settings, application;
  Ref<PaymentSheet> paymentSheet;
};

}  // namespace App
