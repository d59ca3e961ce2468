#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/kind.h"

class Button;
class TouchArea;
enum class WorldMap_CM_Protocol : std::uint32_t;

// A button that is disabled, under a dim cover, while its rule returns false, or while one of its requests is
// unanswered. Include UI/Parts/DimButton, and name the requests in it:
//   <DimButton asks="CM_VEHICLE_LEVELUP, CM_VEHICLE_UPGRADE"/>
// If the button costs something and stays under the finger, also set `pause`. Otherwise a double tap pays
// twice, and the player doesn't see the first result.
class DimButton : public Component {
 public:
  static void Describe(Kind<DimButton>& kind);
  void OnEnable() override { Show(); }
  void OnFrame() override { Show(); }

  // The rule is called in every frame, so keep it cheap. If the player touches the disabled button, he is
  // shown the text of the key `whyNot`.
  void AllowWhile(std::function<bool()> holds, std::string_view whyNot = {});
  void Allow(bool allowed, std::string_view whyNot = {});
  // Disables the button while the function returns a text. If the player touches it, he is shown that text.
  void AllowUnless(std::function<std::string()> reason);
  bool IsAllowed() const;

 private:
  void Show() const;
  TouchArea& Cover();
  void Explain(std::function<std::string()> reason);
  void ShowReason() const;

  Ref<SceneObject> cover;
  std::vector<WorldMap_CM_Protocol> asks;
  float pause = 0; // seconds for which the button stays disabled after an answer
  std::function<bool()> rule;
  std::function<std::string()> whyNot;
  bool tellsWhy = false;
};

// Enables or disables a button whose template has no DimButton. `whyNot` is the key of the text that a touch
// shows.
void AllowTouch(const Button& button, bool allowed, std::string_view whyNot);
