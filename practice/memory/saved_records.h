#pragma once
#include "protocol/wire/codec.h"

struct CSPACKET_CNPKRANK_BASIC;
struct CSPACKET_CNRANK_BASIC;
struct CSPACKET_EQUIPITEMINFO;
struct CSPACKET_EVENT_MISSION;
struct CSPACKET_Guild_Char_Unit_Injection;
struct CSPACKET_Guild_Grow_Target;
struct CSPACKET_Guild_War_History;
struct CSPACKET_Guild_War_Setting;
struct CSPACKET_Guild_War_Unit;
struct CSPACKET_INVEN_COUNT_INFO;
struct CSPACKET_MONSTERBOOKINFO;
struct CSPACKET_PK_HISTROY;
struct CSPACKET_POST_INFO;
struct CSPACKET_QUESTSCROLLINFO;
struct CSPACKET_QUESTVALUE;
struct CSPACKET_SKILLBOOKITEMINFO;
struct CSPACKET_SKILLINFO;
struct CSPACKET_VEHICLE;
struct vector2;

namespace practice {

// List the fields that the server saves of a message's record. The message itself can change, and old saves
// stay readable. Add new fields at the end of a list, and don't change the types of the others.
void SavedFields(Codec& io, CSPACKET_CNPKRANK_BASIC& rank);
void SavedFields(Codec& io, CSPACKET_CNRANK_BASIC& rank);
void SavedFields(Codec& io, CSPACKET_EQUIPITEMINFO& piece);
void SavedFields(Codec& io, CSPACKET_EVENT_MISSION& mission);
void SavedFields(Codec& io, CSPACKET_Guild_Char_Unit_Injection& given);
void SavedFields(Codec& io, CSPACKET_Guild_Grow_Target& target);
void SavedFields(Codec& io, CSPACKET_Guild_War_History& war);
void SavedFields(Codec& io, CSPACKET_Guild_War_Setting& setting);
void SavedFields(Codec& io, CSPACKET_Guild_War_Unit& unit);
void SavedFields(Codec& io, CSPACKET_INVEN_COUNT_INFO& stack);
void SavedFields(Codec& io, CSPACKET_MONSTERBOOKINFO& entry);
void SavedFields(Codec& io, CSPACKET_PK_HISTROY& kill);
void SavedFields(Codec& io, CSPACKET_POST_INFO& post);
void SavedFields(Codec& io, CSPACKET_QUESTSCROLLINFO& scroll);
void SavedFields(Codec& io, CSPACKET_QUESTVALUE& quest);
void SavedFields(Codec& io, CSPACKET_SKILLBOOKITEMINFO& book);
void SavedFields(Codec& io, CSPACKET_SKILLINFO& skill);
void SavedFields(Codec& io, CSPACKET_VEHICLE& mount);
void SavedFields(Codec& io, vector2& position);

// A record of a message that a state can contain.
template <class T>
concept SavedRecord = requires(Codec& io, T& record) { SavedFields(io, record); };

} // namespace practice
