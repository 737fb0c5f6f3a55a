#include "Password.h"

#include <fmt/format.h>
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include <array>
#include <stdexcept>

namespace Practice {

static constexpr int rounds = 100'000;  // so that trying out many takes long
static constexpr size_t saltLength = 32;

// The same password gives another text with another salt.
static std::string Hash(const std::string& salt, const std::string& password) {
  std::array<unsigned char, 32> hash;
  const auto* const bytes = reinterpret_cast<const unsigned char*>(salt.data());
  if (PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()), bytes, static_cast<int>(salt.size()),
                        rounds, EVP_sha256(), static_cast<int>(hash.size()), hash.data()) != 1) {
    throw std::runtime_error("a password cannot be hashed");
  }
  std::string text = salt;
  for (const unsigned char byte : hash) text += fmt::format("{:02x}", byte);
  return text;
}

std::string Password::Keep(const std::string& password) {
  std::array<unsigned char, saltLength / 2> random;
  if (RAND_bytes(random.data(), static_cast<int>(random.size())) != 1) throw std::runtime_error("there is no chance");
  std::string salt;
  for (const unsigned char byte : random) salt += fmt::format("{:02x}", byte);
  return Hash(salt, password);
}

bool Password::Matches(const std::string& kept, const std::string& password) {
  if (kept.size() <= saltLength) return false;
  const std::string hash = Hash(kept.substr(0, saltLength), password);
  return hash.size() == kept.size() && CRYPTO_memcmp(hash.data(), kept.data(), kept.size()) == 0;
}

}  // namespace Practice
