/*
 * Declares the overloads of ListFields, which give plain structs a list of JSON fields without
 * needing a Fields method of their own.
 */
#pragma once

// The JSON form of heroes and items in the results of web commands.

class JsonFields;
// Names are enough here because the overloads take references. Code that creates one of these
// structs or reads its members needs the full definition.
struct BaseEquipItem;
struct BaseItem;
struct CSkillV;
struct CharacterStatus;
struct IValueInfo;
struct QuickUseItemInfo;
struct RStatV;
struct SecretBook;
struct StatV;
struct VInfo;
struct VInfoInt;

void ListFields(JsonFields& io, VInfo& info);
void ListFields(JsonFields& io, VInfoInt& info);
void ListFields(JsonFields& io, IValueInfo& info);
void ListFields(JsonFields& io, StatV& stat);
void ListFields(JsonFields& io, BaseItem& item);
void ListFields(JsonFields& io, SecretBook& book);
void ListFields(JsonFields& io, RStatV& option);
void ListFields(JsonFields& io, BaseEquipItem& item);
void ListFields(JsonFields& io, QuickUseItemInfo& slot);
void ListFields(JsonFields& io, CSkillV& skill);
void ListFields(JsonFields& io, CharacterStatus& hero);
