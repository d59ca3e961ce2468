#pragma once
#include <recastnavigation/DetourNavMesh.h>

#include <memory>

template <class T, void (*release)(T*)>
struct Release {
  void operator()(T* memory) const { release(memory); }
};
// What a C library has allocated.
template <class T, void (*release)(T*)>
using Owned = std::unique_ptr<T, Release<T, release>>;

// Of the map's surfaces in the scene; none when nobody can walk on any.
Owned<dtNavMesh, dtFreeNavMesh> BuildNavigationMesh();
