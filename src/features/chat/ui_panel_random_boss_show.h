#pragma once
#include <string>

#include "ui/banners/banner.h"

class Label;
class Sprite;
class Tween;
struct EventParamRandomBoss;

// Shows a boss that has appeared somewhere, and takes the hero there for a ticket.
class UI_Panel_RandomBossShow : public Banner {
 public:
  static void Describe(Kind<UI_Panel_RandomBossShow>& kind);
  void OnFrame() override { YieldsToWindows(); }
  // Walks the hero to the boss if the boss is in sight, which costs no ticket. Returns false if the hero
  // doesn't set out.
  static bool WalkTo(std::int32_t boss);
  // Returns the question whether the player pays a ticket to go to the boss.
  static std::string WarpQuestion(std::int32_t boss);

 private:
  void RegisterEventObject() override;
  void EventOpenTooltip(const EventParamRandomBoss& param);
  void EventCloseTooltip();
  void CreateEventCloseTooltip(); // the player has tapped the cross
  void OnClick_Warp();
  void SendFieldRandomBossWarp();
  void SendLobbyRandomBossWarp();

  Ref<Tween> backgroundFade;
  Ref<Label> name;
  Ref<Sprite> thumbnail;
  std::int32_t bossId = -1;
};
