#pragma once

struct x509_store_st;

namespace Platform {

// The authorities that may vouch for a server. Sockets and requests share them, because reading them takes longer than
// a frame.
x509_store_st* TrustedAuthorities();

}  // namespace Platform
