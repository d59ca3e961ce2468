#pragma once
#include <array>

#include "ui/popups/popup.h"

class GridLayout;
class ScaleTween;
class ScrollView;
class UI_PanelSelectGuardian;
struct CharacterStatus;

// A row for a hero who could be the partner.
class UI_ScrollItemSelectGuardian : public Component {
 public:
  struct ScrollItemSelectGuardianParam {
    Ref<UI_PanelSelectGuardian> panel_parent;
    bool is_my_character = false; // shows the name of his class instead of his own
    int level = 0;
    std::string nick_name;
    int combat_power = 0;
    std::int32_t leader_character = 0; // class of the hero
    int index = 0;
    std::array<std::int32_t, 5> skill_ids{};
    std::int64_t guid = 0;
  };

  static void Describe(Kind<UI_ScrollItemSelectGuardian>& kind);
  void SetScrollItem(const ScrollItemSelectGuardianParam& info);
  void SetSelectedEffect(bool clicked);

  std::int64_t char_guid = 0;

 private:
  void ShowSkills(const ScrollItemSelectGuardianParam& info);
  void Clicked();

  Ref<UI_PanelSelectGuardian> panelParent;
  int index = 0;
};

// Lets the player pick the partner for a stage of the story among his other heroes.
class UI_PanelSelectGuardian : public Popup {
 public:
  static void Describe(Kind<UI_PanelSelectGuardian>& kind);
  void OnCreate() override;

  void ClickedOpenButton();
  // Selects a row. If the row is selected already, selects none.
  void SelectedItem(int index);

 private:
  static constexpr int none = -1;

  void ConstituteScrollView(const std::vector<const CharacterStatus*>& friendList);
  void SelectedItemEffect(int index);
  void ClickedDecisionButton();
  void ClickedCloseButton() { CloseOwn(byCloseEvent); }
  void CloseEvent();

  Ref<ScaleTween> frameScale;
  Ref<ScrollView> scrollView;
  Ref<GridLayout> grid;
  std::string rowTemplate;
  std::vector<Ref<UI_ScrollItemSelectGuardian>> scrollItems;
  int selectedScrollItemIndex = none;
};
