/*
 * Switches off the skeleton parts that worn attachments cover.
 */
#include "AttachmentConflictResolver.h"

namespace Vorq::Casino {

static const Registered<AttachmentConflictResolver> registeredAttachmentConflictResolver;

void AttachmentConflictResolver::Resolve(const Skeleton& skeleton, const std::set<std::string>& worn) {
  std::set<std::string> concerned, hidden;
  for (const Conflict& conflict : conflicts) {
    // Parts of conflicts that are not worn count too, so they come back once the attachment is
    // gone; slots that no conflict names stay untouched.
    concerned.insert(conflict.hides.begin(), conflict.hides.end());
    if (worn.contains(conflict.attachment)) hidden.insert(conflict.hides.begin(), conflict.hides.end());
  }
  for (const Ref<SceneObject>& slot : skeleton.slots) {
    if (slot && concerned.contains(slot->name)) slot->SetActive(!hidden.contains(slot->name));
  }
}

}  // namespace Vorq::Casino
