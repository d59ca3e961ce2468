#pragma once
#include <utility>

template <class Signature>
class Hook;

// A function that a lower directory calls and a higher one defines. It returns a default value until it is
// defined.
//   inline constinit Hook<bool()> IsWindowOpen;                // in the lower directory
//   const DefineHook windows(IsWindowOpen, [] { return ...; }); // in the higher directory
template <class Result, class... Params>
class Hook<Result(Params...)> {
 public:
  using Function = Result (*)(Params...);

  Result operator()(Params... params) const {
    return function ? function(std::forward<Params>(params)...) : Result();
  }

  Function function = nullptr;
};

template <class Result, class... Params>
struct DefineHook {
  DefineHook(Hook<Result(Params...)>& hook, typename Hook<Result(Params...)>::Function function) {
    hook.function = function;
  }
};
