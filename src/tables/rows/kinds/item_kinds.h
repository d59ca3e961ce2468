#pragma once
#include <cstdint>

#include "engine/base/enum_names.h"

enum class ProductType : std::int32_t;

// The compartments of the inventory.
NAMED_ENUM(ItemCategory, std::int32_t, NONE, ARMS, PROTECTOR, ACCESSORY, GEM, STONE, CONSUM, ETC,
           COSTUME_ARMS, COSTUME_HEAD, COSTUME_ARMOR, COSTUME_CLOAK, COSTUME_PAYMENT, UNLOCKED_NFT, MAX)

// The use of a piece of equipment: to be worn, to give experience to other equipment, or to be sold.
NAMED_ENUM(ItemVariety, std::int32_t, NONE, NORMAL, LEVLE, SELL, CANNOTEQUIP)

// The kind of an item; for equipment, the part of the body on which it is worn.
NAMED_ENUM(ItemKind, std::int32_t, HEAD, ARMOR, CLOAK, WEAPON, RING, NECKACE, BOOTS, HANDS, MAPAE,
           Q_SCROLL = 10, Q_SCROLL_PARTY, STONE, GEM, SKILL_BOOK, POTION_DOT, POTION_INSTANT, TALISMAN,
           MATERIAL, WARUNIT_MERC, WARUNIT_BOSS, WARUNIT_TOWER, GOODS, TICKET_ENTER, TICKET_WEALTH, JOURNAL,
           REWARD_BUFF, STELE_RAIDSLATE, ITEM_BOX, TICKET_RAIDSLATE = 30, MAKEITEM_RUNE, ENCHANT_SCROLL,
           ENCHANT_PROTECT_SCROLL, ENCHANT_RATE_SCROLL, ENCHANT_GUARD_SCROLL, UPGRADE_SUB_STONE,
           TRANSCENDENCE_RATE_SCROLL, TRANSCENDENCE_PROTECT_SCROLL, TRANSCENDENCE_ENCHANT_SCROLL,
           GUILD_POINT_ITEM, ITEM_RESTORE_TICKET, SUMMON_ITEM = 50, SUMMON_LEVELUP, TICKET_SELECT_ITEM_A,
           TICKET_SELECT_ITEM, INVEN_EXPEND_TICKET, TICKET_NAME_TITLE, SKILL_BOOK_MATERIAL,
           PAYMENTCOSTUME_ENCHANT_SCROLL, COSTUME_ENCHANT_SCROLL = 57, STORAGE_EXPAND_TICKET = 60,
           STATUS_POTION = 70, COSTUME_HEAD = 100, COSTUME_ARMOR, COSTUME_CLOAK, COSTUME_WEAPON,
           PAYMENT_COSTUME_RING, PAYMENT_COSTUME_NECKLACE, PAYMENT_COSTUME_SHOES, PAYMENT_COSTUME_GLOVES, MAX)

// The kind of an item, by the range that contains its id; MAX for an unknown id.
ProductType ProductTypeById(std::int32_t tableId);

// The equipment set that holds the worn costumes.
inline constexpr std::int32_t costumeSet = 10;

constexpr bool IsCostume(ItemKind kind) {
  return kind >= ItemKind::COSTUME_HEAD && kind <= ItemKind::PAYMENT_COSTUME_GLOVES;
}
