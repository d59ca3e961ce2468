#include "engine/scene/kind.h"

#include <algorithm>

namespace {

struct Registered {
  const KindInfo& (*kind)();
};

std::map<std::string, Registered, std::less<>>& ByClassName() {
  static std::map<std::string, Registered, std::less<>> kinds;
  return kinds;
}

// Includes the names that classes have set for templates. Filled at the first call, when all
// classes are registered.
const std::map<std::string, const KindInfo*, std::less<>>& ByAnyName() {
  static const auto kinds = [] {
    std::map<std::string, const KindInfo*, std::less<>> names;
    for (const auto& [name, registered] : ByClassName()) {
      const KindInfo& kind = registered.kind();
      names.emplace(name, &kind);
      names.emplace(kind.name, &kind);
    }
    return names;
  }();
  return kinds;
}

} // namespace

bool KindInfo::Register(std::string name, const KindInfo& (*kind)()) {
  return ByClassName().emplace(std::move(name), Registered{kind}).second;
}

const KindInfo* KindInfo::Find(std::string_view name) {
  const auto found = ByAnyName().find(name);
  return found == ByAnyName().end() ? nullptr : found->second;
}

std::vector<const KindInfo*> KindInfo::All() {
  std::vector<const KindInfo*> all;
  for (const auto& [name, registered] : ByClassName()) all.push_back(&registered.kind());
  return all;
}

std::unique_ptr<Component> KindInfo::Make() const {
  auto component = make();
  component->kind = this;
  return component;
}

const Field* KindInfo::FindField(std::string_view field) const {
  // Search from the end, because a class may describe a field of its base class again.
  for (auto i = fields.rbegin(); i != fields.rend(); ++i) {
    if ((*i)->name == field) return i->get();
  }
  return nullptr;
}

void KindInfo::SortOperations() {
  std::stable_sort(operations.begin(), operations.end(),
                   [](const Operation& a, const Operation& b) { return a.hash < b.hash; });
}

const KindInfo::Operation* KindInfo::FindOperation(std::string_view operation, std::size_t hash,
                                                   const Value& argument) const {
  auto i = std::lower_bound(operations.begin(), operations.end(), hash,
                            [](const Operation& entry, std::size_t value) { return entry.hash < value; });
  const Operation* best = nullptr;
  int bestRank = 0;
  for (; i != operations.end() && i->hash == hash; ++i) {
    if (i->name != operation) continue;
    // Prefer an exact parameter to one that needs a conversion. Operations without a
    // parameter accept any call.
    const int rank = !i->fit ? 1 : argument.None() ? 0 : 2 * static_cast<int>(i->fit(argument));
    // If two operations fit equally well, use the later one, which belongs to the derived class.
    if (rank != 0 && rank >= bestRank) {
      best = &*i;
      bestRank = rank;
    }
  }
  return best;
}

bool KindInfo::HasOperation(std::string_view operation) const {
  return std::any_of(operations.begin(), operations.end(),
                     [operation](const Operation& entry) { return entry.name == operation; });
}
