// Components without a function. A layout uses them to say what an object is.
#include "engine/scene/kind.h"
#include "engine/widgets/sprite.h"

namespace {

struct Marker : Component {
  static void Describe(auto& /*kind*/) {}
};

} // namespace

struct UI_StageComplete : Marker {};
struct UI_StageIcon : Marker {};
struct UI_StatusLevelUp : Marker {};
struct UI_SelectCharacterItem : Marker {};
struct UI_SelectMainCharacterItem : Marker {};
struct UI_SelectMainCharacterManager : Marker {};
struct UI_WeaponSkillLevelUp : Marker {};

struct UI_StageRewardItem : Component {
  static void Describe(Kind<UI_StageRewardItem>& kind) {
    kind.Member("itemIcon", &UI_StageRewardItem::itemIcon);
  }

  Ref<Sprite> itemIcon; // nothing reads this
};

COMPONENT(UI_StageComplete);
COMPONENT(UI_StageIcon);
COMPONENT(UI_StatusLevelUp);
COMPONENT(UI_SelectCharacterItem);
COMPONENT(UI_SelectMainCharacterItem);
COMPONENT(UI_SelectMainCharacterManager);
COMPONENT(UI_WeaponSkillLevelUp);
COMPONENT(UI_StageRewardItem);
