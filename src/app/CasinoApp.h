#pragma once

#include <filesystem>

#include "PaymentSheet.h"

namespace App {

// The whole casino, put together: where it keeps its files, which server it plays on, which class stands behind each
// contract, and the scene with which it starts.
class CasinoApp {
 public:
  struct Options {
    std::filesystem::path data = {};    // where it keeps what it remembers; nowhere, when there is none
    std::string gameServer = {};        // "wss://…"
    std::string practice = "practice";  // the folder with its content
    std::string game = {};              // which opens by itself
    bool asksForPayment = false;        // as an app store does; otherwise every purchase is paid for at once
    bool hasDebugPanel = false;         // for testers
  };
  explicit CasinoApp(const Options& options);
  ~CasinoApp();

  // Loads the first scene. Before, the window has to be there, if there is one.
  void Start();

 protected:
  // Above the app, as when a device says that a message has come. It stays until the player has read it.
  void Tell(const std::string& title, const std::string& text, std::function<void()> read = {});

 private:
  // Parts of the app itself: nobody downloads them.
  static std::unique_ptr<Bundle> OpenBundle(const std::filesystem::path& content, const std::string& name);
  void OpenGameAfterSignIn();
  void AskForPayment(const std::string& storeId, std::function<void(bool pays)> answer);

  const std::string game;
  const bool hasDebugPanel;
  std::unique_ptr<Bundle> settings, application;
  Ref<PaymentSheet> paymentSheet;
};

}  // namespace App
