#pragma once
#include <cstdint>

#include "engine/component.h"

template <class T>
class Kind;

class NetworkManager : public Component {
 public:
  enum class WorldType : std::int32_t { Normal, HardCore, HardCoreKW };

  // The one there is, made when there is none.
  static NetworkManager& Instance();
  static void Describe(Kind<NetworkManager>&) {}

  WorldType worldType = WorldType::Normal; // of the world that the player entered
};
