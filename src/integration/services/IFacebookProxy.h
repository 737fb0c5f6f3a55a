#pragma once

#include "engine/Engine.h"

namespace Integration {

// The social network in which the player may have an account.
class IFacebookProxy : public Single<IFacebookProxy> {
 public:
  virtual ~IFacebookProxy() = default;

  virtual bool LoggedIn() const = 0;
  // With which the game server recognises him there.
  virtual std::string UserAccessToken() const = 0;
};

}  // namespace Integration
