// The plainest layouts that hold these messages' fields; a true one can replace any of them here.
#include "protocol/account.h"
#include "protocol/chat.h"
#include "protocol/session.h"
#include "protocol/sign_in.h"

void Request_Account_Push_Info::Layout(Codec& io) {
  io(pushKey, pushAgreement);
}

void Receive_ChatChannelChange::Layout(Codec& io) {
  io(result);
}

// The lists sit between and after plain fields, so the place of attribute depends on how many
// random options the item has.
void CSPACKET_EQUIP_ITEM::Layout(Codec& io) {
  io(uniqueID, itemID, quality_grade, level, list_random_option, attribute, list_jewel);
}

void Receive_ChatCharacterInfo::Layout(Codec& io) {
  io(user_nickname, character_index, level, battle_power, listEquipItem, isGuildMember, gradeInGuild,
     guild_name, guild_mark_id);
}

void Request_AccountCheckIn::Layout(Codec& io) {
  io(accountID, tokenKey, reconnect);
}

// Starts with the same three fields as Request_AccountCheckIn and adds dungeonType at the end.
void Request_WEBLobby_CheckIn::Layout(Codec& io) {
  io(accountID, tokenKey, reconnect, dungeonType);
}

void Receive_Map_Web_Enter::Layout(Codec& io) {
  io(regionCode, pos);
}

void Receive_Account_login_unity::Layout(Codec& io) {
  io(tokenID, userID, referralInputAvailable);
}

// Keeps the order of the declarations in the struct. The two addresses have the same type, so
// swapping them would compile and send the client to the wrong server.
void Receive_World_Connect_info::Layout(Codec& io) {
  io(cookie, accountIdx, tokenId, worldAddress, chatAddress, userId, worldType);
}
