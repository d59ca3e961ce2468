/*
 * Fills a pooled floating number with its value, colours, icon and description, and gives it back
 * when its clip has ended. SetDamage takes the kind of number, which decides whether the text
 * comes from the kind, from the template or gives way to a race's icon. The same kind is kept in
 * _temptype and later names the pool for the release. Because objects are reused, SetDamage must
 * set the look again for each number.
 */
#include "hud/ui_damage.h"

#include <tuple>

#include "core/settings/edition.h"
#include "engine/animation/clip_player.h"
#include "hud/hud_widgets.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/status_option_type.h"
#include "tables/rows/status_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_Damage);

using enum E_PoolObjectType;

namespace {

struct Weakness {
  E_PoolObjectType overHero, overMonster;
  Color color;
  StatusOptionType attribute;
  std::string_view key;
};

// One row ties together all that belongs to a race: its two kinds of number, its colour and its
// attribute. The lookups below search this table in both directions, from kind to row and from
// attribute to kind.
constexpr Weakness weaknesses[] = {
    {UI_WEAKNESS_HUMAN, UI_WEAKNESS_HUMAN_MONSTER, FromRgb(255, 161, 71),
     StatusOptionType::ATTRIBUTE_HUMAN_ATT, "IDS_Status_HUMAN_ATTACK_Font"},
    {UI_WEAKNESS_DRAGON, UI_WEAKNESS_DRAGON_MONSTER, FromRgb(255, 220, 116),
     StatusOptionType::ATTRIBUTE_DRAGON_ATT, "IDS_Status_DRAGON_ATTACK_Font"},
    {UI_WEAKNESS_DEMON, UI_WEAKNESS_DEMON_MONSTER, FromRgb(172, 57, 167),
     StatusOptionType::ATTRIBUTE_DEMON_ATT, "IDS_Status_DEMON_ATTACK_Font"},
    {UI_WEAKNESS_TAOIST, UI_WEAKNESS_TAOIST_MONSTER, FromRgb(171, 220, 101),
     StatusOptionType::ATTRIBUTE_TAOIST_ATT, "IDS_Status_TAOIST_ATTACK_Font"},
};

const Weakness* WeaknessOf(E_PoolObjectType kind) {
  for (const Weakness& weakness : weaknesses) {
    if (kind == weakness.overHero || kind == weakness.overMonster) return &weakness;
  }
  return nullptr;
}

// Numbers for a race's weakness share the pools of the general kinds.
E_PoolObjectType PoolOf(E_PoolObjectType kind) {
  const Weakness* weakness = WeaknessOf(kind);
  if (!weakness) return kind;
  // For example, UI_WEAKNESS_DEMON goes to UI_RACE and UI_WEAKNESS_DEMON_MONSTER to
  // UI_RACE_MONSTER.
  return kind == weakness->overHero ? UI_RACE : UI_RACE_MONSTER;
}

std::string_view KeyOf(E_PoolObjectType kind, std::string_view otherwise) {
  switch (kind) {
    case UI_BLEEDINGDAMAGE:
    case UI_BLEEDINGDAMAGE_MONSTER:
      return "IDS_Status_Bleeding_Font";
    case UI_POSIONDAMAGE:
    case UI_POSIONDAMAGE_MONSTER:
      return "IDS_Status_Poison_Font";
    case UI_ELECTRICDAMAGE:
    case UI_ELECTRICDAMAGE_MONSTER:
      return "IDS_Status_Electric_Font";
    case UI_FREEZDAMAGE:
    case UI_FREEZDAMAGE_MONSTER:
      return "IDS_Status_Freeze_Font";
    case UI_RACE:
    case UI_RACE_MONSTER:
      return "IDS_Indun_Kind0001";
    default:
      return otherwise;
  }
}

bool EditionHidesNumbers() {
  constexpr std::int32_t showNumbersCommand = 78;
  // In other editions the numbers stay visible whatever the command table holds.
  if (!IsKwEdition()) return false;
  return CommandNumber(showNumbersCommand) == 0;
}

} // namespace

void UI_Damage::Describe(Kind<UI_Damage>& kind) {
  kind.Widget("Number", &UI_Damage::damageLabel);
  kind.Widget("Number/Words", &UI_Damage::descLabel);
  kind.Widget("Number/Icon", &UI_Damage::iconSprite);
  kind.Member("localize", &UI_Damage::localize);
  kind.Member("others", &UI_Damage::others);
  kind.Operation("AutoRelease", &UI_Damage::AutoRelease); // no layout calls this
}

void UI_Damage::OnCreate() {
  // Must be read before the first SetDamage, which overwrites the gradient in the label's style.
  own = {damageLabel->style.gradientTop, damageLabel->style.gradientBottom};
}

void UI_Damage::SetDamage(int damage, E_PoolObjectType damtype, bool immune, bool isUser) {
  _temptype = damtype;
  // Resets the gradient that an earlier use may have left. This has to precede SetColor, which
  // paints over it for a race's weakness.
  if (others.size() == 2)
    std::tie(damageLabel->style.gradientTop, damageLabel->style.gradientBottom) =
        isUser ? own : std::pair(others[0], others[1]);
  // A hit of 0 never counts as a weakness, so it gets no race colour or icon and is described as
  // immune or invincible instead.
  const bool isWeakness = damage != 0 && WeaknessOf(damtype);
  if (isWeakness) SetColor(damtype);
  SetWeankeesIcon(isWeakness, damtype);

  const std::string_view unhurt = immune ? "IDS_Battle_Immune" : "IDS_Font_Invincible";
  const std::string_view key = damage == 0 ? unhurt : KeyOf(damtype, localize);
  // A weakness is told by its icon, so its description stays empty. An empty key also gives no
  // text and isn't looked up.
  SetDamage(isWeakness || key.empty() ? "" : Text(key), damage);
}

void UI_Damage::SetDamage(std::string_view damageDesc, int damageValue) {
  damageLabel->SetText(std::to_string(damageValue));
  descLabel->SetText(damageDesc);
  // Scales the number to nothing instead of deactivating the object.
  if (EditionHidesNumbers()) Object().SetLocalScale(Vec3(0));
}

E_PoolObjectType UI_Damage::KindOfRace(std::int32_t attribute, bool overMonster) {
  // Searches by the attribute column. An attribute without a row falls back to the general race
  // kind for the same side.
  const auto weakness = std::ranges::find(weaknesses, StatusOptionType{attribute}, &Weakness::attribute);
  if (weakness == std::end(weaknesses)) return overMonster ? UI_RACE_MONSTER : UI_RACE;
  return overMonster ? weakness->overMonster : weakness->overHero;
}

void UI_Damage::Paint(const Color& color) {
  damageLabel->style.gradientTop = damageLabel->style.gradientBottom = color;
}

void UI_Damage::SetColor(E_PoolObjectType type) {
  if (const Weakness* weakness = WeaknessOf(type)) Paint(weakness->color);
}

void UI_Damage::SetWeankeesIcon(bool enabled, E_PoolObjectType damtype) {
  if (!enabled) return SetShown(iconSprite, false);
  const Weakness* weakness = WeaknessOf(damtype);
  // The attribute's enum value is also the row's id in the attribute table, which names the icon.
  const auto* attribute =
      weakness
          ? TableManager::instance->tableDataAttribute.GetData(static_cast<std::int32_t>(weakness->attribute))
          : nullptr;
  if (!attribute) return;
  SetShown(iconSprite, true);
  CommonMethod::SetSprite(iconSprite, attribute->icon);
}

void UI_Damage::AutoRelease() {
  if (Object().Shown()) StartRoutine(AutoReleaseRoutine());
}

Routine UI_Damage::AutoReleaseRoutine() {
  const Ref<ClipPlayer> clip = damageLabel->Object().Get<ClipPlayer>();
  if (!clip) co_return;
  while (clip->Playing()) co_await NextFrame();
  // The kinds for a single race have no pool of their own, so the kind is translated before the
  // release. General kinds pass through unchanged.
  _temptype = PoolOf(_temptype);
  if (PoolManager::instance) PoolManager::instance->Release(_temptype, Object());
}
