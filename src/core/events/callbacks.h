#pragma once
#include <functional>

// What the client calls back, by what it hands over and takes.
using VoidVoidDelegate = std::function<void()>;
template <class... Params>
using VoidPDelegate = std::function<void(Params...)>;
template <class Result, class Param>
using RPDelegate = std::function<Result(Param)>;
template <class Result>
using RVoidDelegate = std::function<Result()>;

// The buttons of the common popups.
using OnClickConfirm = VoidVoidDelegate;
using OnClickCancel = VoidVoidDelegate;
