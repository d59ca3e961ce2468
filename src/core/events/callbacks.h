#pragma once
#include <functional>

// Types of callbacks, by their results and parameters.
using VoidVoidDelegate = std::function<void()>;
template <class... Params>
using VoidPDelegate = std::function<void(Params...)>;

// Callbacks for the buttons of the common popups.
using OnClickConfirm = VoidVoidDelegate;
using OnClickCancel = VoidVoidDelegate;
