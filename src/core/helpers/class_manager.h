#pragma once
#include <memory>

// The pool of plain objects.
// Not built yet.
class ClassManager {
 public:
  // Keeps only objects of a class that has been fetched before; so far nobody fetches.
  template <class T>
  static void Release(std::shared_ptr<T>& object) {
    object.reset();
  }
};
