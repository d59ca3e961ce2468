#pragma once
#include <map>
#include <vector>

#include "engine/base/date.h"
#include "protocol/field/field_dungeons.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"

template <class T>
class Kind;
class Label;
class ScrollView;
class UI_GradeGuideWindow;
struct TableDataGradeGuide;

// A tab of a guide.
class UI_GradeGuideTab : public Component {
 public:
  static void Describe(Kind<UI_GradeGuideTab>& kind);

  void SetTabItem(Ref<UI_GradeGuideWindow> guide, const TableDataGradeGuide& row, bool isChosen,
                  bool hasRedDot);
  void OnClick_Tab();

 private:
  Ref<Label> tabNameLabel;
  Ref<SceneObject> onSprite, redDotSprite;
  Ref<UI_GradeGuideWindow> guide;
  std::int32_t tabGroupId = 0;
};

// Row of a guide: a destination, and how often the hero can still enter it today, or that it fits his level.
class UI_GradeGuideListItem : public Component {
 public:
  static void Describe(Kind<UI_GradeGuideListItem>& kind);

  void SetTabInfoItem(Ref<UI_GradeGuideWindow> guide, const TableDataGradeGuide& row, std::string_view note,
                      bool hasRedDot);
  void OnClick_InfoButton();

 private:
  Ref<Label> infoLabel, countLabel;
  Ref<SceneObject> redDotSprite;
  Ref<UI_GradeGuideWindow> guide;
  const TableDataGradeGuide* row = nullptr;
};

// Base of both guides, which have tabs, and rows that lead to a destination. The destination that opens next
// stands first, by the server's time at which the guide was opened.
class UI_GradeGuideWindow : public Component {
 public:
  using Row = const TableDataGradeGuide*;

  static inline Ref<UI_GradeGuideWindow> instance; // the open guide; only one can be open at a time

  static void Describe(Kind<UI_GradeGuideWindow>& kind);
  void OnLateFrame() override;

  void Set_TabInfoScrollView(std::int32_t group);
  void Go(const TableDataGradeGuide& row);
  void OnClick_Close() { backEntry.Close(); }
  void OnClickItemGuide();

 protected:
  void Open(const std::vector<Row>& rows, UI_POPUP_STATE state);
  void ShowRows();
  // How often the hero may still enter a row's destination today. `nullopt` if it has no limit.
  struct Entries {
    int left, most;
  };
  virtual std::optional<Entries> EntriesOf(const TableDataGradeGuide& /*row*/) const { return {}; }
  virtual void GoElsewhere(const TableDataGradeGuide& row);
  virtual void GoWithoutTicket(const TableDataGradeGuide& row) { TeleportByTicket(row); }
  void FreeMoveBaseMapObject(const TableDataGradeGuide& row);
  static void LeaveForWarp(); // closes the guide once the server has allowed the warp

 private:
  void ShowTabs();
  void TeleportByTicket(const TableDataGradeGuide& row);
  void ShowHero() const;
  void CloseEvent();

  Ref<Label> nameLabel, levelLabel, powerLabel;
  Ref<SceneObject> tabGrid, rowGrid, arrowObject;
  Ref<ScrollView> tabInfoScroll;
  std::map<std::int32_t, std::vector<Row>> groups;
  std::int32_t currTabNum = 0;
  DateTime openedAt{}; // server time that decides about the rows' order and red dots
  RowPool<UI_GradeGuideTab> tabs;
  RowPool<UI_GradeGuideListItem> items;
  BackEntry backEntry;
};

// Guide to places where a hero grows stronger.
class UI_GradeGuide : public UI_GradeGuideWindow {
 public:
  static void Describe(Kind<UI_GradeGuide>& kind);
  static void OpenGradeGuide();
};

// Guide to the places of the bosses.
class UI_BossGuide : public UI_GradeGuideWindow {
 public:
  static void Describe(Kind<UI_BossGuide>& kind);
  static void OpenGradeGuide(const Receive_FieldPlayInfo& reply);

 private:
  std::optional<Entries> EntriesOf(const TableDataGradeGuide& row) const override;
  void GoElsewhere(const TableDataGradeGuide& row) override;
  void GoWithoutTicket(const TableDataGradeGuide& row) override;

  std::vector<CSPACKET_FIELDPLAY_INFO> playInfos;
};
