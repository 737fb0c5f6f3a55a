#pragma once

#include <set>

#include "engine/animation/Skeleton.h"

namespace Vorq::Casino {

// What a pet wears may cover parts of it: a hood has no room for ears.
class AttachmentConflictResolver final : public Component {
 public:
  struct Conflict {
    std::string attachment;
    std::vector<std::string> hides;  // the names of the parts
    void Describe(Fields& fields) { fields(NAMED(attachment, hides)); }
  };

  void Describe(Fields& fields) override { fields(NAMED(conflicts)); }
  void Resolve(const Skeleton& skeleton, const std::set<std::string>& worn);

 private:
  std::vector<Conflict> conflicts;
};

}  // namespace Vorq::Casino
