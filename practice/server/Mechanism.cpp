#include "Mechanism.h"

namespace Practice {

std::map<std::string, std::unique_ptr<const Mechanism>>& Mechanism::All() {
  static std::map<std::string, std::unique_ptr<const Mechanism>> all;
  return all;
}

std::map<std::string, std::string, std::less<>>& Mechanism::Words() {
  static std::map<std::string, std::string, std::less<>> words;
  return words;
}

}  // namespace Practice
