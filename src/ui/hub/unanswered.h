#pragma once
#include <memory>
#include <utility>
#include <vector>

#include "engine/scene/component.h"
#include "ui/hub/opening.h"

class Popup;
struct EscapeData;
template <class T>
class Kind;

// Closes the topmost window or popup if it has opened by itself and the player is away. Otherwise the hero
// would stand there until the player comes back. Belongs to the object of the `SupportManager`.
class UnansweredWindows : public Component {
 public:
  static void Describe(Kind<UnansweredWindows>&) {}
  void OnFrame() override;

 private:
  using Entry = std::shared_ptr<const EscapeData>;

  const Opening& OpeningOf(const Entry& entry);
  void CountDown(Ref<Popup> popup, double left); // shows the last seconds, if the popup has a label for them

  std::vector<std::pair<std::weak_ptr<const EscapeData>, Opening>> openings;
  Ref<Popup> counting; // the popup that shows its last seconds
};
