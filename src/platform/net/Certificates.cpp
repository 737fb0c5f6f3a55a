/*
 * Keeps one certificate store for the whole program, built at the first call and again when
 * NetSettings::certificateFile has changed.
 */
#include "Certificates.h"

#include <openssl/x509_vfy.h>

#include "NetSettings.h"

namespace Platform {

x509_store_st* TrustedAuthorities() {
  static x509_store_st* authorities = nullptr;
  static std::string file;
  if (!authorities || file != NetSettings::certificateFile) {
    // Drops only this reference; contexts that took their own keep the old store.
    X509_STORE_free(authorities);
    authorities = X509_STORE_new();
    file = NetSettings::certificateFile;
    if (file.empty()) {
      X509_STORE_set_default_paths(authorities);
    } else {
      X509_STORE_load_file(authorities, file.c_str());
    }
  }
  return authorities;
}

}  // namespace Platform
