#pragma once
#include "engine/base/color.h"
#include "engine/scene/kind.h"

class EntryButton;
class Label;
class Sprite;
class UI_TopMenu;
struct EntryPayment;

// Base of the lobbies of the tower, the weekly trials and the sealed memories. A touch changes the data of
// the game mode, and then the lobby shows the data again.
class TrialLobby : public Component {
 public:
  static void Describe(Kind<TrialLobby>& kind);

 protected:
  // If the key is empty, the page keeps its name.
  void Open(std::string_view pageNameKey, int tutorial);
  static void PlayMusic();
  virtual void SetBackButtonToLobby();

  Ref<UI_TopMenu> top_menu;
};

// Shows how the entry is paid. If the tables don't have the ticket, shows the error in place of the price and
// returns false.
bool ShowEntry(const EntryButton& button, const EntryPayment& payment);

// Dims and disables an arrow at the end of its list.
void ShowArrow(const SceneObject& arrow, bool leadsOn);

// Compares the hero's level with that of a stage: easy, normal or hard.
class LevelGrade : public Component {
 public:
  static void Describe(Kind<LevelGrade>& kind);
  void Show(std::int32_t stageId) const;

 private:
  static constexpr int grade_count = 3;

  Ref<Label> gradeLabel, heroLevelLabel, stageLevelLabel;
  Color color_easy, color_normal, color_hard;
  std::string sprite_none, sprite_easy, sprite_normal, sprite_hard;
};
