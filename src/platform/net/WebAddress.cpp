/*
 * Takes an address apart with curl's parser and throws unless it is encrypted or leads to this
 * machine. The constructor fills in the usual port where none is given, so HostHeader() can
 * compare and leave it out.
 */
#include "WebAddress.h"

#include <curl/curl.h>

#include <memory>
#include <stdexcept>

namespace Platform {

// The library that sends the requests also reads the addresses, so that both see the same host.
static std::string Part(CURLU* address, CURLUPart which) {
  char* text = nullptr;
  curl_url_get(address, which, &text, 0);
  const std::string part = text ? text : "";
  curl_free(text);
  return part;
}

static const char* UsualPort(bool isSecure) { return isSecure ? "443" : "80"; }

WebAddress::WebAddress(const std::string& url, const std::string& scheme) {
  const std::unique_ptr<CURLU, void (*)(CURLU*)> address(curl_url(), &curl_url_cleanup);
  // The flag lets through schemes that curl may not transfer itself, such as ws; the check below
  // decides on them.
  if (curl_url_set(address.get(), CURLUPART_URL, url.c_str(), CURLU_NON_SUPPORT_SCHEME) != CURLUE_OK) {
    throw std::runtime_error("this is no web address");
  }
  host = Part(address.get(), CURLUPART_HOST);
  isSecure = Part(address.get(), CURLUPART_SCHEME) == scheme + "s";
  isThisMachine = host == "localhost" || host == "127.0.0.1";
  if (!isSecure && !(isThisMachine && Part(address.get(), CURLUPART_SCHEME) == scheme)) {
    throw std::runtime_error(host + " may only be reached by " + scheme + "s");
  }
  port = Part(address.get(), CURLUPART_PORT);
  if (port.empty()) port = UsualPort(isSecure);
  target = Part(address.get(), CURLUPART_PATH);
  // Only a query that is not empty brings back its question mark, which curl leaves out of the
  // part.
  if (const std::string query = Part(address.get(), CURLUPART_QUERY); !query.empty()) target += "?" + query;
}

std::string WebAddress::HostHeader() const { return port == UsualPort(isSecure) ? host : host + ":" + port; }

}  // namespace Platform
