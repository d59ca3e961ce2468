#pragma once
#include <cstddef>
#include <cstdint>
#include <map>
#include <vector>

class Component;

// The components that have one of the frame's hooks, sorted by the order of their kinds. Components may be
// added and removed while the list runs. New ones run the next time.
class HookList {
 public:
  // Returns the component's position, which is needed to remove it.
  std::int32_t Join(Component& component, int order) {
    auto& members = groups[order].members;
    members.push_back(&component);
    return static_cast<std::int32_t>(members.size() - 1);
  }

  void Leave(std::int32_t place, int order) {
    Group& group = groups[order];
    group.members[static_cast<std::size_t>(place)] = nullptr;
    ++group.gaps;
  }

  // Calls `run(component)` for each component. Calls `moved(component, place)` if a component
  // gets another position.
  template <class Run, class Moved>
  void Walk(const Run& run, const Moved& moved) {
    for (auto& [order, group] : groups) group.CloseGaps(moved);
    for (auto& [order, group] : groups) {
      for (std::size_t i = 0; i < group.turn; ++i) {
        if (Component* component = group.members[i]) run(*component);
      }
    }
  }

 private:
  struct Group {
    std::vector<Component*> members; // null where a component was removed
    std::size_t gaps = 0;
    // Number of members when the present call of Walk began; later ones run the next time.
    std::size_t turn = 0;

    template <class Moved>
    void CloseGaps(const Moved& moved) {
      if (gaps != 0) {
        std::size_t next = 0;
        for (Component* component : members) {
          if (!component) continue;
          moved(*component, static_cast<std::int32_t>(next));
          members[next++] = component;
        }
        members.resize(next);
        gaps = 0;
      }
      turn = members.size();
    }
  };

  std::map<int, Group> groups;
};
