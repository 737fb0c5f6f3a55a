/*
 * Encrypts texts with a key that is worked out anew on each call, from a secret in a kept file and
 * the machine's id. Seal puts nonce, encrypted text and tag in a row, and Unseal takes them apart
 * by their fixed sizes. If the secret or the id changes, older texts no longer open and the device
 * gets another name.
 */
#include "Seal.h"

#include <openssl/evp.h>
#include <openssl/rand.h>
#include <openssl/sha.h>

#include <fstream>
#include <memory>

#include "KeptFile.h"
#include "platform/bundles/Hash128.h"

namespace Platform {

// AES-256-GCM: the nonce, the text, and a tag that shows whether anything was changed.
static constexpr size_t nonceSize = 12, tagSize = 16, keySize = 32;

static unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
static const unsigned char* Bytes(const std::string& text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}

static std::string RandomBytes(size_t count) {
  std::string bytes(count, '\0');
  if (RAND_bytes(Bytes(bytes), static_cast<int>(count)) != 1) throw std::runtime_error("There are no random numbers");
  return bytes;
}

static std::string Key() {
  const KeptFile file("key");
  std::string secret = file.Read();
  // A secret of any other length, also the empty one of a first start, is replaced by a new one.
  if (secret.size() != keySize) file.Write(secret = RandomBytes(keySize));
  std::string device;
  std::getline(std::ifstream("/etc/machine-id") >> std::ws, device);
  secret += device;
  std::string key(SHA256_DIGEST_LENGTH, '\0');
  SHA256(Bytes(secret), secret.size(), Bytes(key));
  return key;
}

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

std::string Seal(const std::string& text) {
  const Cipher cipher(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
  // GCM must not use a nonce twice with the same key, so the same text looks different each time
  // it is sealed.
  const std::string nonce = RandomBytes(nonceSize), key = Key();
  std::string sealed(text.size(), '\0'), tag(tagSize, '\0');
  int size = 0;
  EVP_EncryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, Bytes(key), Bytes(nonce));
  EVP_EncryptUpdate(cipher.get(), Bytes(sealed), &size, Bytes(text), static_cast<int>(text.size()));
  EVP_EncryptFinal_ex(cipher.get(), Bytes(sealed) + size, &size);
  // The tag exists only after the final step. A text of 5 bytes ends up as 12 + 5 + 16 = 33.
  EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, tagSize, Bytes(tag));
  return nonce + sealed + tag;
}

std::string Unseal(const std::string& sealed) {
  // An empty text seals to 28 bytes, so anything shorter, such as a missing file, cannot be one.
  if (sealed.size() < nonceSize + tagSize) return {};
  const Cipher cipher(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
  const std::string key = Key();
  std::string tag = sealed.substr(sealed.size() - tagSize);
  std::string text(sealed.size() - nonceSize - tagSize, '\0');
  int size = 0;
  EVP_DecryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, Bytes(key), Bytes(sealed));
  EVP_DecryptUpdate(cipher.get(), Bytes(text), &size, Bytes(sealed) + nonceSize, static_cast<int>(text.size()));
  // Has to be set before the final step, which compares it.
  EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, tagSize, Bytes(tag));
  const bool isGenuine = EVP_DecryptFinal_ex(cipher.get(), Bytes(text) + size, &size) == 1;
  // The text was decrypted before the tag was checked, so it is dropped when that fails.
  return isGenuine ? text : "";
}

std::string NameOfDevice() { return Hash128::Of("name " + Key()).Text(); }

}  // namespace Platform
