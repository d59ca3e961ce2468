#pragma once
#include <recastnavigation/DetourNavMesh.h>

#include <memory>

template <class T, void (*release)(T*)>
struct Release {
  void operator()(T* memory) const { release(memory); }
};
// Owns an object that a C library has allocated.
template <class T, void (*release)(T*)>
using Owned = std::unique_ptr<T, Release<T, release>>;

// Builds the mesh from the map's surfaces in the scene. Returns null if nobody can walk on any of them.
Owned<dtNavMesh, dtFreeNavMesh> BuildNavigationMesh();
