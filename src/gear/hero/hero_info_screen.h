#pragma once
#include <map>
#include <vector>

#include "core/events/event_manager.h"
#include "engine/scene/event_listener.h"
#include "engine/scene/kind.h"
#include "gear/hero/hero_info_entries.h"
#include "ui/lists/row_pool.h"
#include "ui/popups/ui_status.h"

class Label;
class ScrollView;
class Sprite;

// The screen about heroes, their skills and runes, shown by the scene HeroInfo. Its parts communicate only by
// events. They use neither tables nor requests to the server.

NAMED_ENUM(ePanelHeroEvent, std::int32_t, PHE_OPEN_HERO_PANEL_TO_MANAGE, PHE_CLOSE_HERO_PANEL_TO_MANAGE,
           PHE_OPEN_HERO_PANEL, PHE_CLOSE_HERO_PANEL, PHE_OPEN_RUNE_PANEL, PHE_CLOSE_RUNE_PANEL,
           PHE_OPEN_SKILL_PANEL, PHE_CLOSE_SKILL_PANEL, PHE_OPEN_STATUS_PANEL, PHE_CLOSE_STATUS_PANEL,
           PHE_SET_RUNE_PANEL, PHE_SET_SKILL_PANEL, PHE_SET_RUNE_INFO, PHE_SET_SKILL_POINT,
           PHE_SET_SKILL_INFO, PHE_CHANGE_SKILL_PANEL, PCH_CLICKED_SKILL_INDEX_TO_PANEL,
           PCH_CLICKED_RUNE_INDEX_TO_PANEL, PCH_CLICKED_HERO_PANEL_SKILL_BUTTON,
           PCH_CLICKED_HERO_PANEL_RUNE_BUTTON, PCH_CLICKED_RUNE_INIT_BUTTON, PCH_CLICKED_SKILL_INIT_BUTTON)

// Base class of the screen's parts. They receive events even while they are hidden.
class HeroInfoPart : public Component, public EventListener {
 public:
  static void Raise(ePanelHeroEvent event, Value param = {});

 protected:
  void Listen(ePanelHeroEvent event, std::function<void()> handler);
  // Ignores events whose value has another type.
  template <class T>
  void ListenFor(ePanelHeroEvent event, std::function<void(const T&)> handler) {
    On(event, [handler = std::move(handler)](EventParam& payload) {
      if (payload.param.FitFor<T>() == Value::Fit::Exact) handler(payload.param.As<T>());
    });
  }

 private:
  void On(ePanelHeroEvent event, EventManager::EventFunc handler);
};

// Stores the records, and sends the panels what they show.
class UI_HeroInfoManager : public HeroInfoPart {
 public:
  static inline Ref<UI_HeroInfoManager> instance;

  static void Describe(Kind<UI_HeroInfoManager>&) {}
  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;

  void SetSkillInfo(const stSkillInfo& info, bool bCreateEvent);
  void SetRuneInfo(const stRuneInfo& info, bool bCreateEvent);
  void SetSelectedSkillPanel(std::int32_t id, bool bCreateEvent);
  void SetSelectedRunePanel(std::int32_t id, bool bCreateEvent);
  void SetSkillPoint(std::int32_t point, bool bCreateEvent);

 private:
  enum Panels { Runes, Skills, Status };

  void FillWithSamples();
  void EventOpenPanel();
  void EventClickedSkillItem(std::int32_t index);
  void ShowSkills() const { Raise(ePanelHeroEvent::PHE_SET_SKILL_PANEL, skillPanelInfo); }
  void ShowRunes() const { Raise(ePanelHeroEvent::PHE_SET_RUNE_PANEL, runePanelInfo); }

  std::map<std::int32_t, std::vector<stSkillInfo>> skillInfos; // by hero
  std::map<std::int32_t, std::vector<stRuneInfo>> runeInfos; // by skill
  std::int32_t selectedSkillInfoId = -1, selectedRuneInfoId = -1;
  stSkillPanelInfo skillPanelInfo;
  stRunePanelInfo runePanelInfo;
  UI_Status status; // panels that are visible when the screen opens
};

// A panel that is shown by one event and hidden by another.
class UI_HeroInfoPanel : public HeroInfoPart {
 public:
  static void Describe(Kind<UI_HeroInfoPanel>& kind);
  void OnCreate() override;

 private:
  ePanelHeroEvent opens{}, closes{};
};

// A button that raises an event when clicked. Other events switch its glow on and off.
class UI_HeroInfoButton : public HeroInfoPart {
 public:
  static void Describe(Kind<UI_HeroInfoButton>& kind);
  void OnCreate() override;
  void CreateEventOnClick() { Raise(raises); }

 private:
  ePanelHeroEvent raises{};
  std::vector<ePanelHeroEvent> lit, dimmed;
  Ref<SceneObject> SpriteOn;
};

// A row of the list of skills or of runes.
class UI_HeroInfoRow : public Component {
 public:
  static void Describe(Kind<UI_HeroInfoRow>& kind);
  void Show(int index, const stSkillInfo& skill);
  void Show(int index, const stRuneInfo& rune);
  void CreateEventOnClick();
  void Light(bool on) { effect->SetActive(on); }

 private:
  int index = 0; // index in the list, which the click's event contains
  ePanelHeroEvent reports{};
  Ref<Sprite> icon;
  Ref<SceneObject> effect;
  Ref<Label> title, desc;
};

// Lists the skills of the chosen hero.
class UI_SkillScrollView : public HeroInfoPart {
 public:
  static void Describe(Kind<UI_SkillScrollView>&) {}
  void OnCreate() override;

 private:
  void LightOnly(std::int32_t index);

  RowPool<UI_HeroInfoRow> rows;
};

// Lists the runes of the chosen skill, with the skill's name above them.
class UI_RuneScrollView : public HeroInfoPart {
 public:
  static void Describe(Kind<UI_RuneScrollView>& kind) {
    kind.Member("skillName", &UI_RuneScrollView::skillName);
  }
  void OnCreate() override;

 private:
  Ref<SceneObject> skillName;
  RowPool<UI_HeroInfoRow> rows;
};
