#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/kind.h"
#include "player/account/nick_title_data.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/cui_list_view.h"
#include "ui/widgets/countdown.h"

class Label;
class UI_InvenTap;
struct Receive_TitleInfo;

// The window of titles, sorted by grade, highest first. Shows which titles the hero has, the conditions of
// the others, and what the chosen title gives.
class UI_NickNameTitle : public Component {
 public:
  using Title = std::shared_ptr<NickTitleInfo>;

  static inline Ref<UI_NickNameTitle> instance;
  static constexpr int GRADE_COUNT = 8;

  static void Describe(Kind<UI_NickNameTitle>& kind);
  void OnCreate() override { instance = *this; }

  static void Ask(); // requests the titles; the answer opens the window
  static void Handle(const Receive_TitleInfo& received); // also called while the window is open
  void UpdateNickNameTitleData(); // call when the hero has won titles
  void SetEquip(int id);
  void SetUnEquip(int id);

  void SelectSlot(int id); // `id` 0: selects no title
  void ClearSelect() { SelectSlot(0); } // nothing calls this
  int Selected() const { return selectId; }
  // Returns the conditions of a title and the hero's progress (title_conditions.cpp).
  static std::string GetNickNeedCondition(const NickTitleInfo& data);
  TimeLeft GetRemainTime(int titleId) const; // for titles that expire

  void OnClick_Tab(int tab);
  void OnClick_Tab_7(); // for a lesson that points at this tab
  void BackButtonClick() { backEntry.Close(); }

 private:
  void LoadTableData();
  void OpenNickNameTitle();
  static int GetTabGrade(int tab) { return GRADE_COUNT - 1 - tab; }

  void CloseEvent();
  void InitData();
  void InitTimeTitle();
  void InitList();
  void UpdateNewMark();
  void SetSelectInfo();
  void ShowOptions(const NickTitleInfo& title);
  Title Find(int id) const;

  Ref<UI_InvenTap> invenTab;
  Ref<SceneObject> optionObject, list;
  Ref<Label> mainInfoNameLabel, mainInfoNeedConditionLabel, optionFrameNameLabel, optionFrameDescLabel,
      timeDescLabel;
  std::vector<Ref<Label>> arrSelectTitleOption;
  CUIListView listView;
  int tabIndex = 0;
  std::map<int, std::vector<Title>> titleData; // by grade
  int selectId = 0;
  std::map<int, DateTime> timeTitles; // time when the title expires, by the server's clock
  BackEntry backEntry;
};
