/*
 * Takes released objects back into the per-class lists from which CreateObject reuses them, and
 * hides scene objects while they wait.
 */
#include "core/pools/memory_pool.h"

#include <algorithm>

#include "core/helpers/log_mgr.h"

void MemoryPool::Release(std::type_index type, const Pooled& object) {
  const auto list = objects.find(type);
  if (list == objects.end())
    return LogMgr::LogError(LogEnum::Default, "List that put the releasing object don't exist");
  // A second entry would let two callers receive the same object.
  if (std::ranges::find(list->second, object) != list->second.end())
    return LogMgr::LogError(LogEnum::Default, "Releasing object is aleady exist in the list");
  if (const auto* inScene = std::get_if<Ref<SceneObject>>(&object); inScene && *inScene)
    (*inScene)->SetActive(false);
  list->second.push_back(object);
}
