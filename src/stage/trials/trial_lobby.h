#pragma once
#include "engine/base/color.h"
#include "engine/scene/kind.h"

class EntryButton;
class Label;
class Sprite;
class UI_TopMenu;
struct EntryPayment;

// What the lobbies of tower, weekly trials and sealed memories share. A touch changes the content's data, and
// the lobby shows them anew.
class TrialLobby : public Component {
 public:
  static void Describe(Kind<TrialLobby>& kind);

 protected:
  // Without a key the page keeps its name.
  void Open(std::string_view pageNameKey, int tutorial);
  static void PlayMusic();
  virtual void SetBackButtonToLobby();

  Ref<UI_TopMenu> top_menu;
};

// False, with the fault in the place of the price, when the tables lack the ticket.
bool ShowEntry(const EntryButton& button, const EntryPayment& payment);

// Compares the hero's level with that of a stage: easy, normal or hard.
class LevelGrade : public Component {
 public:
  static void Describe(Kind<LevelGrade>& kind);
  // 0 easy, 1 normal, 2 hard.
  static int GradeOf(int heroLevel, int stageLevel);

  void Show(std::int32_t stageId) const;

 private:
  static constexpr int grade_count = 3;

  Ref<Label> gradeLabel, heroLevelLabel, stageLevelLabel;
  Color color_easy, color_normal, color_hard;
  std::string sprite_none, sprite_easy, sprite_normal, sprite_hard;
};
