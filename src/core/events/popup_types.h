#pragma once
#include <cstdint>

// The variants of the common popups.

// How a price is paid.
enum class CostType : std::int32_t { WEALTH, MATERIALITEM, CASH, RESTORE_ITEM };

// Services of an NPC.
enum class ButtonType : std::int32_t {
  All,
  Smithy,
  BossInfo,
  Storage,
  PotionStore,
  EquipmentStore,
  GoldStore,
  GuildStore,
};

enum class eTitlePopupTwoBtn_Type : std::int32_t {
  DEFAULT,
  INPUTPARTY,
  INPUTCOUPON,
  MAKE_ITEM,
  ENCHANT_ONE,
  ENCHANT_TWO,
  INPUTREFERRER,
  INPUTEMAIL,
  INPUTREPORT,
};

// Says how an open question reacts to the back key.
enum class BackKey : std::uint8_t {
  SaysNo,
  SaysYes, // for questions about leaving, because pressing the key once more means "leave"
  Closes, // gives no answer, because both answers do something that the player may not want
  AsksForTap, // leaves the question open, because even a no costs the player something
};

enum class eTitlePopupTwoBtnWithItem_Type : std::int32_t { DEFAULT, INPUTPARTY, INPUTCOUPON, MAKE_ITEM };

enum class ePopupSelectItemType : std::int32_t { USE, SELL };

// Reason for showing the name of a place.
enum class NameType : std::int32_t { NONE, MOVE_REGION, MOVE_AREA };

enum class DialogType : std::int32_t { DIALOG_SINGLE, DIALOG_MMO };
