#pragma once
#include <functional>

// What the client calls back, by what it hands over and takes.
using VoidVoidDelegate = std::function<void()>;
template <class... Params>
using VoidPDelegate = std::function<void(Params...)>;

// The buttons of the common popups.
using OnClickConfirm = VoidVoidDelegate;
using OnClickCancel = VoidVoidDelegate;
