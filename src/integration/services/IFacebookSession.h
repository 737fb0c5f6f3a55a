#pragma once

#include "engine/Engine.h"

namespace Integration {

// Whether the player is logged in at the social network. The game server is told when he comes back after a lost
// connection.
class IFacebookSession : public Single<IFacebookSession> {
 public:
  virtual ~IFacebookSession() = default;

  virtual bool LoggedIn() const = 0;
  virtual std::string UserAccessToken() const = 0;
};

}  // namespace Integration
