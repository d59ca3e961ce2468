#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/kind.h"

class Button;
class TouchArea;
enum class WorldMap_CM_Protocol : std::uint32_t;

// A button that lies under a dim cover while its rule doesn't hold, and while a request that it sends is
// unanswered. Include UI/Parts/DimButton, and name those requests in it:
//   <DimButton asks="CM_VEHICLE_LEVELUP, CM_VEHICLE_UPGRADE"/>
class DimButton : public Component {
 public:
  static void Describe(Kind<DimButton>& kind);
  void OnEnable() override { Show(); }
  void OnFrame() override { Show(); }

  // The rule is asked in every frame, so keep it cheap. While the button rests, a touch tells the player why:
  // the text of that key.
  void AllowWhile(std::function<bool()> holds, std::string_view whyNot = {});
  void Allow(bool allowed, std::string_view whyNot = {});
  // The same with a rule that gives its reason, a text: while there is one the button rests.
  void AllowUnless(std::function<std::string()> reason);
  bool IsAllowed() const;

 private:
  void Show() const;
  TouchArea& Cover();
  void Explain(std::function<std::string()> reason);
  void ShowReason() const;

  Ref<SceneObject> cover;
  std::vector<WorldMap_CM_Protocol> asks;
  std::function<bool()> rule;
  std::function<std::string()> whyNot;
  bool tellsWhy = false;
};

// The same for a button that was made without one.
void AllowTouch(const Button& button, bool allowed, std::string_view whyNot);
