#pragma once

#include "engine/Engine.h"

namespace Integration {

// A game that this app can host.
struct AvailableGame {
  std::string WorkingName;  // by which lobby and server know it
  std::string MainScene;
  std::vector<std::string> AssetBundles;  // all that it needs
};

// The list of games that this app can host.
class IAvailableGames : public Single<IAvailableGames> {
 public:
  virtual ~IAvailableGames() = default;

  // Calls back once the list is there: at once when it is already.
  virtual void Init(const Event<>& readyEvent) = 0;
  virtual bool IsReady() const = 0;
  virtual std::vector<AvailableGame> AllGames() const = 0;
  // Nullptr when the list is not there yet or does not have that game.
  virtual const AvailableGame* Find(const std::string& gameName) const = 0;
  bool IsSupported(const std::string& gameName) const { return Find(gameName) != nullptr; }

  // Raised once for each load; nobody is called twice.
  Event<> Ready;
  Event<> Error;
};

}  // namespace Integration
