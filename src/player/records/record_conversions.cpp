/*
 * Builds mail and guild records from protocol packets, mostly by copying members one to one and
 * turning timestamps into DateTime.
 */
#include "core/helpers/dates.h"
#include "player/records/mail_records.h"
#include "player/records/ranking_records.h"
#include "protocol/guild/guild_strength.h"
#include "protocol/social/mail.h"

// Takes regDate from the clock, not from the packet, so converting the same mail twice can give
// two dates. sendIdx, guildIdx, guildName, guildMarkId, charId and isNew aren't set here.
RES_PostEntity::RES_PostEntity(const CSPACKET_POST_INFO& mail)
    : postIdx(mail.nPostIdx),
      senderNick(mail.wstrSendernickName),
      senderCharType(mail.nSenderCharType),
      postType(mail.nPostType),
      postTextIdx(mail.nPostTextIdx),
      message(mail.wstrMessage),
      regDate(UniversalNow()),
      expireDate(CommonMethod::ConvertTimeStampToDateTime(mail.nExpireDateUnix)),
      itemType(mail.nItemType),
      itemId(mail.nItemID),
      itemValue(mail.nItemValue),
      postRead(mail.nPostRead) {}

// Replaces the text alone; postRead stays as it was.
void RES_PostEntity::Set(const Receive_Post_Read& read) {
  message = read.sInfo.wstrFullMessage;
}

RES_PostTypeCountEntity::RES_PostTypeCountEntity(const CSPACKET_POST_NEW_INFO& box)
    : postType(box.nPostType), totCount(box.nPostQty) {}

// Leaves postTypeCountList unset.
RES_PostDataContainer::RES_PostDataContainer(const Receive_Post_List& page)
    : postTypeNotReadCountList(page.lstNewPost.begin(), page.lstNewPost.end()),
      nExistReward(page.nExistReward),
      nExistPaid(page.nExistPaid),
      nExistMessage(page.nExistMessage) {
  // Each mail becomes a shared object of its own, in the order of the packet.
  for (const auto& mail : page.listPost) postList.push_back(std::make_shared<RES_PostEntity>(mail));
}

// charIdx isn't set and stays 0.
RES_CharacterInjectionEntity::RES_CharacterInjectionEntity(const CSPACKET_Guild_Char_Unit_Injection& given)
    : mercValue(given.mercValue),
      mercBossValue(given.mercBossValue),
      towerValue(given.towerValue),
      lastDate(CommonMethod::ConvertTimeStampToDateTime(given.lastDate)) {}
