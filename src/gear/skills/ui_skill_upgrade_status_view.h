#pragma once
#include "engine/scene/kind.h"

class Label;
struct TableDataBaseRune;

// Compares the main value of a skill or rune with that of the next level. At the highest level, shows only
// one value.
class UI_SkillUpgradeStatusView : public Component {
 public:
  static void Describe(Kind<UI_SkillUpgradeStatusView>& kind);

  void InitStatusView_ActiveDamage(std::int32_t id, int level);
  void InitStatusView_Passive(std::int32_t passiveId, int level);
  void InitStatusView_Rune(std::int32_t runeId, int runeLevel);

 private:
  struct Figure {
    int level = 0;
    float value = 0;
    std::int32_t stat = 0;
  };

  static Figure Of(const TableDataBaseRune& rune, int level);
  // `next` is null at the highest level. `becomesAnother`: the skill then awakens into another one.
  void Show(std::string_view name, const Figure& now, const Figure* next, bool becomesAnother);
  static void Write(Label& level, Label& number, const Figure& figure);

  Ref<Label> statusNameLabel, beforeLevelLabel, afterLevelLabel, beforeNumLabel, afterNumLabel, maxLevelLabel,
      maxNumLabel;
  Ref<SceneObject> infoNotMaxObject, infoMaxObject, infoAfterSkillObject, infoUpgradeSkillObject;
};
