/*
 * Puts values into objects that share the base WrapBase. A list also releases its elements when it
 * is released.
 */
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "core/helpers/class_manager.h"

template <class T>
struct Wrap : WrapBase {
  T resource{};
};

using WrapString = Wrap<std::string>;

template <class T>
struct WrapList : Wrap<std::vector<std::shared_ptr<T>>> {
  void Release() override {
    /* The elements go to ClassManager before clear() drops the list's pointers to them. `this->`
       is needed because the base class depends on T. */
    for (auto& element : this->resource) ClassManager::Release(element);
    this->resource.clear();
  }
};
